#pragma once
// A small enciphered JSON file in the game's data folder: login, sign-up, friend code, requests that must survive.
//
// It is written whole or not at all: a write that is cut off, or a full disk, leaves the old file. A damaged one costs
// only itself. One that is missing is looked for where an older installation kept it.
#include "engine/core/value.h"
#include "game/common/dat_file_name.h"

namespace game::sealed {
enum class Result : int32_t { Ok, None, ReadError, CryptError, JsonError }; // None: there is no such file

std::string path(DatFileName::FILE_NAME file);
bool write(DatFileName::FILE_NAME file, const engine::Value& content);
Result read(DatFileName::FILE_NAME file, engine::Value& content);
void remove(DatFileName::FILE_NAME file); // the older one and the copy, too

// For what nobody could make good: a copy stands in for the file when that is damaged.
bool writeTwice(DatFileName::FILE_NAME file, const engine::Value& content);
Result readEither(DatFileName::FILE_NAME file, engine::Value& content);
}
