#!/usr/bin/env python3
"""Fails where a folder of src/ includes one that it should not know."""
import pathlib
import re
import sys

# The match and all around it know each other.
CIRCLE = "match ballplay fielding presentation hud teams shell"
# The ways to play: the match asks them where it needs an answer.
OWNERS = "economy modes auction pvp multiplayer contests devtools"

MAY_INCLUDE = {
    "engine": "",
    "core": "engine",
    **{folder: f"engine core {CIRCLE} {OWNERS}" for folder in CIRCLE.split()},
    "economy": f"engine core {CIRCLE}",
    "modes": f"engine core economy {CIRCLE}",
    "auction": f"engine core economy modes {CIRCLE}",
    "pvp": f"engine core economy {CIRCLE}",
    "multiplayer": f"engine core economy {CIRCLE}",
    "contests": f"engine core economy {CIRCLE}",
    "devtools": f"engine core {CIRCLE}",
    "app": f"engine core {CIRCLE} {OWNERS}",
}
# Older than the rule. This list only ever gets shorter.
STILL_THERE = {
    "core/analytics_event_system.cpp": "contests devtools match modes",
    "core/analytics_parameters.hpp": "economy teams",
    "core/auction_bundle_handler.cpp": "auction shell",
    "core/core_services.cpp": "shell",
    "core/gpg_login_manager.cpp": "modes shell",
    "core/my_debug.cpp": "devtools",
    "core/my_security.cpp": "economy",
    "core/no_internet_handler.cpp": "contests shell",
    "core/stadium_asset_bundles_handling.cpp": "presentation",
    "core/user_preferences.hpp": "match",
    "core/user_profile.cpp": "economy",
    "core/user_profile.hpp": "economy",
}

root = pathlib.Path(__file__).resolve().parent.parent / "src"
faults = []
gone = set(STILL_THERE)
for file in sorted(root.rglob("*.?pp")):
    name = str(file.relative_to(root))
    folder = name.split("/")[0]
    for other in re.findall(r'^#include "(\w+)/', file.read_text(), re.M):
        if other == folder or other in MAY_INCLUDE[folder].split():
            continue
        if other in STILL_THERE.get(name, "").split():
            gone.discard(name)
            continue
        faults.append(f"src/{name} includes {other}/, which {folder}/ must not know: "
                      "raise an event that it can join, or move the file up.")
faults += [f"src/{name} is clean now: take it off the list in tools/check_includes.py." for name in sorted(gone)]
print("\n".join(faults) or "The folders include only what they may.")
sys.exit(bool(faults))
