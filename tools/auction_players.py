"""Chooses the players for the auction, with their grades and prices.

They are sorted like the sale and its panels: the best first, so that the user can skip the rest of a pool.
"""

import random

# For each grade: the number of players of each role, the first price, and the price for a franchise to keep a player.
# Prices are in lakh. These numbers decide how long an auction takes and who runs out of money: try a thousand auctions
# before you change them.
ROLES = ("BATSMAN", "BOWLER", "ALL_ROUNDER", "KEEPER")
GRADES = {
    "A": ((16, 10, 10, 6), 500, 800),
    "B": ((18, 12, 14, 8), 400, 550),
    "C": ((24, 16, 18, 12), 50, 80),
    "D": ((17, 16, 18, 13), 20, 40),
}
# The prices of the marquee players, the dearest first. Each franchise has one.
MARQUEE_PRICES = (500, 500, 500, 500, 450, 450, 450, 400, 400, 400)
# How many players of each franchise can be kept, and how many of them must at least be of each kind.
CANDIDATES = 10
KINDS = {"Capped": 1, "Uncapped": 2, "Overseas": 1}

ROLE_NAMES = {"ALL_ROUNDER": "ALL-ROUNDER", "KEEPER": "WICKETKEEPER"}
STYLES = {
    "RF": "Right-arm fast", "RFM": "Right-arm fast-medium", "RMF": "Right-arm medium-fast", "RM": "Right-arm medium",
    "LF": "Left-arm fast", "LFM": "Left-arm fast-medium", "LMF": "Left-arm medium-fast", "LM": "Left-arm medium",
    "OB": "Off break", "LB": "Leg break", "SLA": "Slow left-arm", "SLW": "Left-arm wrist spin",
}
MONTHS = "Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec".split()


def worth(player):
    """How good a player is for a franchise, up to about 100. Players of different roles can be compared by it."""
    bat, bowl = player["battingSkill"], player["bowlingSkill"]
    return {"BATSMAN": bat, "BOWLER": bowl + 3, "KEEPER": bat + 5, "ALL_ROUNDER": 0.62 * (bat + bowl)}[player["role"]]


def best_first(players):
    return sorted(players, key=lambda player: (-worth(player), player["keyname"]))


def careerlevel(player, internationals):
    if player["country"] != "IND":
        return "Overseas"
    return "Capped" if player["keyname"] in internationals else "Uncapped"


def choose_marquee(squads, level):
    """The best known player of each franchise, but never its only capped one, because it may want to keep him."""
    chosen = []
    for squad in squads.values():
        levels = [level[player["keyname"]] for player in squad]
        known = ("Capped", "Overseas") if levels.count("Capped") > 1 else ("Overseas",)
        chosen.append(next(player for player, his in zip(squad, levels) if his in known))
    return best_first(chosen)


def choose_candidates(squad, level):
    """The players whom a franchise may keep: its best ones, with enough of each kind."""
    sure = []
    for kind, count in KINDS.items():
        sure += [p for p in squad if level[p["keyname"]] == kind][:count]
    return sure + [p for p in squad if p not in sure][:CANDIDATES - len(sure)]


def fill_up(sale, others, marquee):
    """Adds the best players without a franchise until there are enough of each role. Indians come first."""
    for role, *counts in zip(ROLES, *(men for men, _, _ in GRADES.values())):
        there = sum(p["role"] == role for p in sale if p not in marquee)
        free = sorted((p for p in best_first(others) if p["role"] == role), key=lambda p: p["country"] != "IND")
        sale += free[:sum(counts) - there]


def grades_of(players):
    """The grade of each player, and his place in it from 0 for the best to 1. The best of each role are in A."""
    grade = {}
    for i, role in enumerate(ROLES):
        men = best_first(p for p in players if p["role"] == role)
        assert len(men) == sum(counts[i] for counts, _, _ in GRADES.values()), (role, len(men))
        for name, (counts, _, _) in GRADES.items():
            grade.update((p["keyname"], (name, place / counts[i])) for place, p in enumerate(men[:counts[i]]))
            men = men[counts[i]:]
    return grade


def make_auction(players, franchises, uncapped, internationals, countries):
    """All entries of the database of the auction's players."""
    dice = random.Random(2008)
    of_key = {player["keyname"]: player for player in players}
    squads = {side["shortname"]: best_first(of_key[key] for key in side["players"]) for side in franchises}
    home = {player["keyname"]: code for code, squad in squads.items() for player in squad}
    level = {player["keyname"]: careerlevel(player, internationals) for player in players}
    marquee = choose_marquee(squads, level)
    sale = [player for squad in squads.values() for player in squad] + uncapped
    fill_up(sale, [p for p in players if p["keyname"] in internationals and p not in sale], marquee)
    grade = grades_of([p for p in sale if p not in marquee])
    candidates = [player["keyname"] for squad in squads.values()
                  for player in choose_candidates([p for p in squad if p not in marquee], level)]

    def entry(player):
        key, age = player["keyname"], player["age"]
        is_marquee = player in marquee
        pool, place = grade.get(key, ("M", 0))
        _, base, kept = GRADES.get(pool, GRADES["A"])
        # The better a player is in his grade, the more it costs to keep him.
        kept = round(kept * (1.12 - 0.24 * place) / 5) * 5
        if is_marquee:
            base = MARQUEE_PRICES[marquee.index(player)]
        seasons = min(age - 19, 16) if key in home else min(age - 19, 6)
        return {
            "keyname": key, "fullname": player["fullname"],
            "isretentionplayer": "true" if key in candidates else "false",
            "ismarqueeplayer": "true" if is_marquee else "false",
            "pool": pool,
            "country": countries[player["country"]],
            "dob": f'{player["dobday"]} {MONTHS[player["dobmonth"] - 1]} {player["dobyear"]}', "age": age,
            "role": ROLE_NAMES.get(player["role"], player["role"]),
            "battingstyle": "Right-hand bat" if player["isrighthanded"] else "Left-hand bat",
            "bowlingstyle": "None" if player["role"] == "KEEPER" else STYLES[player["bowlingStyle"]],
            "t20caps": 0 if level[key] == "Uncapped" else round(max(1, age - 20) * dice.uniform(4, 9)),
            "iplmatches": round(max(0, seasons) * dice.uniform(5, 13)) if key in home else dice.randint(0, 12),
            "alliplteams": home.get(key, ""), "prevteam": home.get(key, "NA"),
            "careerlevel": level[key], "baseprice": base, "retentionprice": kept if key in home else 0,
        }

    entries = [entry(player) for player in best_first(p for p in sale if p not in marquee) + marquee]
    assert len({e["fullname"] for e in entries}) == len(entries)
    assert not any(mark in str(value) for e in entries for value in e.values() for mark in "~?!|;")
    return entries
