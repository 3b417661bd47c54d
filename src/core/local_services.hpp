#pragma once

/// Makes the local server answer what the core of the game asks: configuration and time. Done once as the
/// program starts; tests that answer otherwise put it back with this.
void addLocalServices();
