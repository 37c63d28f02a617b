#pragma once
// What a table's readers can't understand is a SourceError with its place: numbers of things that don't exist, voices
// that no screen asks for, pictures and stories that lie nowhere, goods without a price, gifts of nothing, functions
// without numbers, quests that wait for each other, and what ends before it begins.
#include "content/samples/builder/companions.h"

namespace samples {
// The folder holds `tables`, `world` and `bundles`. What the tables of a small world don't have is not asked for.
void checkValues(const Sources& tables, const std::filesystem::path& samples);
}
