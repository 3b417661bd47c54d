#!/usr/bin/env python3
"""Prints sides with their players in batting order, captain, keeper and bowling order: tools/show_side.py IND MI"""

import json
import sys
from pathlib import Path

DATA = Path(__file__).resolve().parent.parent / "resources" / "data"


def records(name):
    return json.loads((DATA / f"{name}.json").read_text())["results"]


def main():
    players = {player["keyname"]: player for player in records("PlayersData")}
    sides = {side["shortname"]: side for side in records("TeamsData")}
    if not sys.argv[1:]:
        print("Sides:", *sides)
    for code in sys.argv[1:]:
        side = sides[code]
        print(f"\n{side['name']} ({code}), number {side['rank']}, rivals: {side['archrivals']}")
        for i, key in enumerate(side["players"]):
            p = players[key]
            marks = " (c)" * (i == side["captain"]) + " +" * (i == side["keeper"])
            order = side["bowlingOrder"].index(key) + 1 if key in side["bowlingOrder"] else ""
            print(f"{i + 1:>3}  {p['fullname'] + marks:<28}"
                  f"{p['role']:<12}{'right' if p['isrighthanded'] else 'left':<7}bat {p['battingSkill']:>2}  "
                  f"bowl {p['bowlingSkill']:>2} {p['bowlingStyle']:<4}{p['maxBallSpeed']:>4} km/h  {order}")


if __name__ == "__main__":
    main()
