#pragma once

/// Makes the local server answer what the core of the game asks: configuration, time and login.
void addLocalServices();
