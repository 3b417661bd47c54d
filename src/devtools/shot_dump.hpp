#pragma once

/// Writes "ShotData.txt" in the data folder: what a file of strokes looks like, still without any.
void CreateDump_Shot();
