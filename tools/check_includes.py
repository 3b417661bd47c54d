#!/usr/bin/env python3
"""Fails if a folder of src/ includes another one that it must not know."""
import pathlib
import re
import sys

# The folders of the match, which may all include each other.
CIRCLE = "match ballplay fielding presentation hud teams shell"
# The folders of the ways to play. The match may include them to ask for their rules.
OWNERS = "economy modes auction pvp contests"

MAY_INCLUDE = {
    "engine": "",
    "core": "engine",
    **{folder: f"engine core {CIRCLE} {OWNERS}" for folder in CIRCLE.split()},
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
