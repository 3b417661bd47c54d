#pragma once

/// Makes the kits of `resources/data/kits.txt` and the gear known as textures; each is painted when it is first worn.
void registerKits();
