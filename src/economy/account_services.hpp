#pragma once

/// Makes the local server keep accounts: login, economy and transactions, and the progress of the level career. Done
/// once as the program starts; tests that answer otherwise put it back with this.
void addAccountServices();
