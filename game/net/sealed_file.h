#pragma once
// A small enciphered JSON file in the game's data folder: login, sign-up, friend code, requests that must survive. It
// is named as DatFileName::getFileName() gives it.
//
// It is written whole or not at all: a write that is cut off, or a full disk, leaves the old file. A damaged one costs
// only itself.
#include "engine/core/value.h"

namespace game::sealed {
enum class Result : int32_t { Ok, None, ReadError, CryptError, JsonError }; // None: there is no such file

std::string path(const std::string& name);
bool write(const std::string& name, const engine::Value& content);
Result read(const std::string& name, engine::Value& content);
void remove(const std::string& name);
}
