#pragma once

/// Writes "ShotData.txt" to the data folder: an example of a file with strokes, still without strokes.
void CreateDump_Shot();
