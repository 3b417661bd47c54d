"""Invents other people who play the game. They are the opponents where no server brings real players together."""

import random

from player_names import NAMES

# The pictures that players can choose: the sprites "profile pics/...".
PICTURES = ("ball bat stumps helmet gloves cap trophy lion tiger eagle elephant owl bull cobra shark fox parrot "
            "lightning flame star sunset mountain palm kite rocket crown guitar wave moon smile").split()
# How many of a hundred come from each country. Most are from those where cricket is popular.
HOMES = {"IND": 36, "PAK": 11, "BAN": 11, "SLK": 7, "ENG": 6, "AUS": 6, "SAF": 5, "WIN": 4, "AFG": 3, "NEP": 3,
         "NZL": 2, "IRE": 1, "ZIM": 1, "SCO": 1, "NL": 1, "NAM": 1, "UAE": 1, "OMA": 1}
LOVES = "Cover Yorker Googly Sixer Hook Doosra Swing Pull Gully Flick".split()
# The longest name that fits into the score bar.
MOST_LETTERS = 16


def names_of(country):
    """Pairs of lists: first names, and the surnames that go with them."""
    table = NAMES[country]
    if isinstance(table, str):
        names = [name.split() for name in table.split(",")]
        return [([first], [last]) for first, last in names]
    return [(first.split(), last.split()) for first, last in zip(table[::2], table[1::2])]


def call_himself(dice, first, last):
    """The name that a player gives himself. Some use their own name, the others a nickname."""
    number = dice.choice((7, 10, 11, 18, 22, 33, 45, 77, 99, dice.randint(60, 99)))
    return dice.choice((
        f"{first} {last}", f"{first} {last}", f"{first} {last}", f"{first} {last[0]}", first,
        f"{first}{number:02}", f"{last}_{number:02}", f"{first.lower()}.{last.lower()}", f"{first[0]}{last}",
        f"{dice.choice(LOVES)}{first}"))


def make_rivals(count, taken):
    """Invents `count` players. Their names are all different, and none is in `taken`."""
    dice = random.Random(1882)
    taken, rivals = set(taken), []
    while len(rivals) < count:
        country = dice.choices(list(HOMES), HOMES.values())[0]
        firsts, lasts = dice.choice(names_of(country))
        name = call_himself(dice, dice.choice(firsts), dice.choice(lasts))
        if len(name) > MOST_LETTERS or name in taken:
            continue
        taken.add(name)
        rivals.append({"name": name, "country": country, "picture": dice.choice(PICTURES)})
    return rivals


def make_bots(rivals, sides):
    """The computer's players in realtime matches. `sides` are the sides that can be chosen there, in their order. Each
    player prefers his own country, and then the most popular ones."""
    favourites = ("IND", "AUS", "PAK", "ENG", "SAF")
    return [{"profilePic": rival["picture"], "name": rival["name"], "userID": f"elsewhere{i:03}",
             "teamPreference": [sides.index(code) for code in
                                dict.fromkeys((rival["country"], *favourites[i % 5:], *favourites))][:3]}
            for i, rival in enumerate(rivals)]
