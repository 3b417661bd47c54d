#pragma once

/// Lets the server inside the game keep accounts: login, economy and transactions, and the progress of the level
/// career. Called once as the program starts. A test that has put its own answers there calls it again at the end.
void addAccountServices();
