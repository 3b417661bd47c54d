#!/usr/bin/env python3
"""Fails if a folder of src/ includes another one that it must not know."""
import pathlib
import re
import sys

# The folders of the ways to play.
OWNERS = "economy modes auction pvp contests"
# The folders of the match, which may all include each other, and the ways to play that each includes all the same. What
# else a match must know of these it asks `PlayedMode`, so that this list does not grow.
OF_MATCH = {
    "match": "economy modes auction",
    "ballplay": "economy pvp",
    "fielding": "economy",
    "presentation": "economy auction",
    "hud": "economy pvp",
    "teams": "auction",
    "shell": OWNERS,
}
CIRCLE = " ".join(OF_MATCH)

MAY_INCLUDE = {
    "engine": "",
    "core": "engine",
    **{folder: f"engine core {CIRCLE} {owners}" for folder, owners in OF_MATCH.items()},
    "economy": f"engine core {CIRCLE}",
    "modes": f"engine core economy {CIRCLE}",
    "auction": f"engine core economy modes {CIRCLE}",
    "pvp": f"engine core economy modes {CIRCLE}",
    "multiplayer": f"engine core economy {CIRCLE}",
    "contests": f"engine core economy modes pvp {CIRCLE}",
    # The tools for developers may include everything, and only the program itself includes them.
    "devtools": f"engine core {CIRCLE} {OWNERS} multiplayer",
    "app": f"engine core {CIRCLE} {OWNERS} multiplayer devtools",
}
root = pathlib.Path(__file__).resolve().parent.parent / "src"
faults = []
for file in sorted(root.rglob("*.?pp")):
    name = str(file.relative_to(root))
    folder = name.split("/")[0]
    for other in re.findall(r'^#include "(\w+)/', file.read_text(), re.M):
        if other == folder or other in MAY_INCLUDE[folder].split():
            continue
        faults.append(f"src/{name} includes {other}/, which {folder}/ must not know: "
                      "raise an event that it can join, or move the file up.")
print("\n".join(faults) or "The folders include only what they may.")
sys.exit(bool(faults))
