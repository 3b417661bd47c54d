#pragma once

/// Connects the events of the core with the systems above it, which the core does not know. The order of the
/// connections matters: it decides who is told first of a new profile, a login or a minute that has passed.
void joinListeners();
