#!/usr/bin/env python3
"""Writes resources/levels.json, the level career, from the tables below. `build/nets levels` plays what comes of them."""
import json
import pathlib

# A chapter of ten levels each: the player's side, how hard the computer plays, and how much is asked.
#          side   difficulty  runs an over to score, and to defend
CHAPTERS = [
    ("IND", "EASY",   5.0,  15.0),
    ("ENG", "EASY",   6.0,  14.0),
    ("AUS", "EASY",   7.0,  13.0),
    ("PAK", "MEDIUM", 7.0,  13.0),
    ("NZL", "MEDIUM", 8.0,  12.0),
    ("SAF", "MEDIUM", 9.0,  11.0),
    ("WIN", "HARD",   9.0,  11.0),
    ("SLK", "HARD",   10.0, 10.0),
]
OPPONENTS = ["AUS", "SLK", "WIN", "NZL", "BAN", "ENG", "PAK", "SAF", "AFG", "IRE", "IND", "ZIM"]
BOWLERS = ["Medium", "Spin", "Fast"]

# The ten situations of a chapter. In the first one each of them brings one thing that the last has not had.
#    mode  overs  down  left  fours sixes wickets   chest
SITUATIONS = [
    ("bat",  1,     3,    5,    1,    None, 3,        ""),
    ("bat",  2,     4,    5,    2,    None, 3,        ""),
    ("bowl", 1,     4,    5,    3,    None, 1,        ""),
    ("bat",  2,     5,    4,    None, 1,    2,        ""),
    ("bowl", 2,     3,    6,    None, 2,    2,        "brnz_3"),
    ("bat",  3,     2,    6,    3,    1,    None,     ""),
    ("bowl", 2,     5,    4,    4,    None, 2,        ""),
    ("bat",  2,     7,    3,    None, 2,    2,        ""),
    ("bowl", 3,     4,    6,    5,    None, 3,        ""),
    ("bat",  5,     3,    6,    4,    None, 3,        "slvr_2"),
]
# Runs an over, and wickets, of the play before the level begins, which had 20 overs in all.
EARLIER_RATE = 7.5


def level(number):
    chapter, place = divmod(number - 1, len(SITUATIONS))
    side, difficulty, to_score, to_defend = CHAPTERS[chapter]
    mode, overs, down, left, fours, sixes, wickets, chest = SITUATIONS[place]
    # What is asked grows within a chapter, too.
    rate = to_score + place * 0.1 if mode == "bat" else to_defend - place * 0.1
    runs = max(4, round(rate * overs))
    score = round(EARLIER_RATE * (20 - overs)) + (number * 7) % 13 - 6
    others = [team for team in OPPONENTS if team != side]
    return {
        "objectiveId": f"{mode}_{number}",
        "mode": "BATTING" if mode == "bat" else "BOWLING",
        "chestId": chest,
        "objectiveDefinition": {
            "target": score + runs,
            "currentScore": score,
            "wicketsLost": down,
            "noOf4s": fours or -1,
            "noOf6s": sixes or -1,
            "allowedWicketToLose": (wickets or -1) if mode == "bat" else -1,
            "wicketToTake": (wickets or -1) if mode == "bowl" else -1,
            "wicketsAvailable": left,
            "overs": overs,
            "difficulty": difficulty,
            "yourTeam": side,
            "oppoTeam": others[(number - 1) // 2 % len(others)],
            "batsmanIndex": down,
            "runnerIndex": down + 1,
            "bowlerType": BOWLERS[number % len(BOWLERS)],
        },
    }


count = len(CHAPTERS) * len(SITUATIONS)
rows = ",\n".join(f'  "level{n}": {json.dumps(level(n))}' for n in range(1, count + 1))
path = pathlib.Path(__file__).resolve().parent.parent / "resources/levels.json"
path.write_text(f'{{\n "configVersion": "1.2",\n "Objective": {{\n{rows}\n }}\n}}\n')
print(f"{count} levels in {path}")
