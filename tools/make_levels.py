#!/usr/bin/env python3
"""Writes resources/levels.json, the level career, from the tables below. `build/nets levels` plays what comes of them."""
import json
import pathlib

# What the computer makes of so many overs when it chases; `build/nets levels` tells.
TYPICAL = {1: 8, 2: 15, 3: 23, 5: 39}

# A chapter of ten levels each: the player's side, how hard the computer plays, and how much of the typical runs is asked
# of him with the bat, and left to him with the ball.
CHAPTERS = [
    ("IND", "EASY",   0.60, 1.95),
    ("ENG", "EASY",   0.68, 1.85),
    ("AUS", "EASY",   0.75, 1.68),
    ("PAK", "MEDIUM", 0.75, 1.60),
    ("NZL", "MEDIUM", 0.82, 1.48),
    ("SAF", "MEDIUM", 0.90, 1.35),
    ("WIN", "HARD",   0.90, 1.32),
    ("SLK", "HARD",   0.98, 1.21),
]
OPPONENTS = ["AUS", "SLK", "WIN", "NZL", "BAN", "ENG", "PAK", "SAF", "AFG", "IRE", "IND", "ZIM"]
BOWLERS = ["Medium", "Spin", "Fast"]

# In the first chapter each of these brings one thing that the last has not had; later ones begin elsewhere.
#    mode  overs  down  fours sixes wickets
SITUATIONS = [
    ("bat",  2,     3,    1,    None, 3),
    ("bat",  2,     4,    2,    None, 3),
    ("bowl", 1,     4,    2,    None, 1),
    ("bat",  2,     5,    None, 1,    2),
    ("bowl", 2,     3,    None, 2,    1),
    ("bat",  3,     2,    2,    1,    None),
    ("bowl", 2,     5,    3,    None, 2),
    ("bat",  1,     7,    1,    None, 1),
    ("bowl", 3,     4,    4,    None, 2),
    ("bat",  5,     3,    4,    None, 2),
]
# By place in a chapter: the last one has a bag of cards. A game that has other levels fetches these by their version.
CHESTS = {0: "brnz_3", 4: "slvr_2", 9: "gld_1"}
# Runs an over of the play before the level begins; the innings had 20 overs in all.
EARLIER_RATE = 7.5


def level(number):
    chapter, place = divmod(number - 1, len(SITUATIONS))
    side, difficulty, to_score, to_defend = CHAPTERS[chapter]
    mode, overs, down, fours, sixes, wickets = SITUATIONS[(place + 3 * chapter) % len(SITUATIONS)]
    # What is asked grows within a chapter, too.
    share = to_score + place * 0.01 if mode == "bat" else to_defend - place * 0.01
    runs = round(TYPICAL[overs] * share)
    if mode == "bat" and fours:  # the match ends with the last run: who bats well has hit so many by then
        fours = max(1, min(fours + (chapter >= 3 and not sixes), runs // 10))
    score = round(EARLIER_RATE * (20 - overs)) + (number * 7) % 13 - 6
    others = [team for team in OPPONENTS if team != side]
    return {
        "objectiveId": f"{mode}_{number}",
        "mode": "BATTING" if mode == "bat" else "BOWLING",
        "chestId": CHESTS.get(place, ""),
        "objectiveDefinition": {
            "target": score + runs,
            "currentScore": score,
            "wicketsLost": down,
            "noOf4s": fours or -1,
            "noOf6s": sixes or -1,
            "allowedWicketToLose": (wickets or -1) if mode == "bat" else -1,
            "wicketToTake": (wickets or -1) if mode == "bowl" else -1,
            "wicketsAvailable": 10 - down,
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
path.write_text(f'{{\n "configVersion": "1.4",\n "Objective": {{\n{rows}\n }}\n}}\n')
print(f"{count} levels in {path}")
