#pragma once
// The master data, made from rows that people write: content/samples/tables/mstSvt.json holds a list of rows with the
// columns of that table. What a row leaves out is 0 or empty. A second file, mstSvt.battle.json, adds rows to the same
// table. A column of JSON text may be written as plain JSON. One line can stand for all levels of a thing (levels.h),
// and a few words for a companion's figures (companions.h).
//
// A table, a column or a value that the schema does not know is a SourceError with the place where it stands; so is
// what nobody can get (promises.h), and what the game could not read (kinds.h, values.h).
#include "content/samples/builder/companions.h"
#include <filesystem>
#include <string>
#include <vector>

namespace samples {
Sources readTables(const std::filesystem::path& folder); // with all that follows from a row

std::string makeTables(const std::filesystem::path& folder); // all as one container, uncompressed

// Writes the container as the client downloads it, MasterDataCachesOutput/<version>/data.bin, with its number in the
// file "version". The number changes with the content. "later" holds a line for each one that takes its place one day:
// when, and its number.
void writeTables(const std::filesystem::path& folder, const std::filesystem::path& output);

void writeFile(const std::filesystem::path& file, std::string_view content);
}
