#pragma once

/// The core names nobody above it. Here stands who hears of a new profile, a login, a minute gone by, and in which
/// order.
void joinListeners();
