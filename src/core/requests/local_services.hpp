#pragma once

/// Lets the server inside the game answer what the core asks: configuration and time. Called once as the program
/// starts. A test that has put its own answers there calls it again at the end.
void addLocalServices();
