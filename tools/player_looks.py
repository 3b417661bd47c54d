"""Gives every cricketer a skin and a face that suit his name, and that differ from those of his team-mates."""

import re
import zlib
from pathlib import Path

from player_names import NAMES

SKIN = ["D8A486", "CC9674", "B88462", "A27252", "865D44", "6C4A37"]
# The faces that the game has, by name: hair, beard, mark, and colour of the hair.
FACES = {name: features for name, *features in re.findall(
    r'\{"([a-z]+\d+)", +(\w+), +B::(\w+), +M::(\w+), +k(\w+),',
    (Path(__file__).resolve().parent / "figure" / "heads.cpp").read_text())}
DARK_FACES, FAIR_FACES, COILED_FACES, PATKA_FACES = (
    [name for name in FACES if name.startswith(kind)] for kind in ("dark", "fair", "coil", "patka"))

# For countries with two groups of names: the lighter of the two skin tones of each group.
TONES_OF_GROUPS = {"SAF": (0, 4), "NAM": (0, 4), "ZIM": (4, 0)}
# The skin tone from which on people of a country have coiled hair.
COILED = {"WIN": 3, "SAF": 4, "ZIM": 4, "NAM": 4, "PNG": 3, "ENG": 4}
SIKHS = {"Ahluwalia", "Chandok", "Majithia", "Walia", "Sandhu"}


def suit_skin_to_name(player):
    look, country = player["look"], player["country"]
    if country in TONES_OF_GROUPS:
        group = 0 if player["shortname"] in NAMES[country][1].split() else 1
        look["tone"] = TONES_OF_GROUPS[country][group] + look["tone"] % 2


def faces_for(player):
    look = player["look"]
    if player["shortname"] in SIKHS:
        return PATKA_FACES
    if look["tone"] >= COILED.get(player["country"], 6):
        return COILED_FACES
    is_fair = look["face"] in FAIR_FACES or look["tone"] == 0 and player["country"] != "HK"
    return FAIR_FACES + DARK_FACES if is_fair and look["tone"] < 2 else DARK_FACES


def looks_too_old(face, player):
    hair, _, _, colour = FACES[face]
    return player["age"] < 30 and (hair == "receding" or colour == "Grey")


def from_afar(face):
    """What can be seen of a face from far away: outline and colour of the hair, beard and mark."""
    hair, beard, mark, colour = FACES[face]
    outline = "short" if hair in ("crop", "sides", "parting", "quiff", "curls", "waves") else hair
    colour = "Blond" if mark == "dyed" else "Black" if colour == "Dark" else colour
    beard = {"short_": "full", "long_": "full", "stubble": "shaven"}.get(beard, beard)
    return outline, colour, beard, mark


def likeness(face, other):
    outline, colour, beard, mark = (a == b for a, b in zip(from_afar(face), from_afar(other)))
    return outline * colour * (2 + 4 * beard + 4 * beard * mark) + (FACES[face][0] == FACES[other][0]) + beard * colour


def is_dyed(face):
    return FACES[face][2] == "dyed"


def tell_apart(players, mates, mates_in_eleven):
    """Gives each player a face that nobody else in his squad has. Players with the most team-mates choose first."""
    chosen = {}
    for player in sorted(players, key=lambda player: -len(mates_in_eleven[player["keyname"]])):
        suit_skin_to_name(player)
        key, look = player["keyname"], player["look"]
        taken = {chosen.get(mate) for mate in mates[key]}
        beside = [chosen[mate] for mate in mates_in_eleven[key] if mate in chosen]

        def drawback(face):
            # Dyed hair would look like natural fair hair on a light skin.
            is_odd = is_dyed(face) and (look["leads"] or 0 < look["tone"] < 3 or any(map(is_dyed, beside)))
            return (face in taken, looks_too_old(face, player) or is_odd,
                    sum(likeness(face, other) for other in beside) - (face == look["face"]),
                    zlib.crc32((face + key).encode()))

        look["face"] = chosen[key] = min(faces_for(player), key=drawback)


def fit_cut(player):
    """Cuts 3 and 7 have room for a belly, which a lean man does not need: he wears the usual cut."""
    bowls_fast = player["role"] == "BOWLER" and player["bowlingStyle"][1:2] in ("F", "M")
    if player["look"]["cut"] in (3, 7) and (bowls_fast or player["chest"] / 42 <= player["height"] / 70):
        player["look"]["cut"] -= 2


def look_strings(look, key):
    """The looks as the database stores them. The skin gets a slightly different shade for each player."""
    shade = 0.94 + zlib.crc32(key.encode()) % 100 / 900
    skin = "".join(f"{round(part * shade):02X}" for part in bytes.fromhex(SKIN[look["tone"]]))
    glasses = look["glasses"] and FACES[look["face"]][2] != "band"
    return {
        "face": f"M_{look['face']},T_{look['face']},XX,{skin},XX,F,T",
        "body": f"XX,XX,XX,{skin},XX,F,T",
        "cap": "XX,XX,XX,XX,XX,F,F",
        "sunglasses": f"XX,XX,XX,XX,XX,F,{'T' if glasses else 'F'}",
        "tshirt": f"M_{look['cut']:02},XX,XX,XX,XX,F,T",
    }
