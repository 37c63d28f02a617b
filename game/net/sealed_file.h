#pragma once
// A small enciphered JSON file in the game's data folder: login, sign-up, friend code, requests that must survive.
//
// It is written whole or not at all: a write that is cut off, or a full disk, leaves the old file. A damaged one costs
// only itself.
#include "engine/core/value.h"

namespace game::sealed {
enum class Result : int32_t { Ok, None, ReadError, CryptError, JsonError }; // None: there is no such file

std::string path(const std::string& plainName); // where the file of that plain name lies on the device
bool write(const std::string& plainName, const engine::Value& content);
Result read(const std::string& plainName, engine::Value& content);
void remove(const std::string& plainName);
}
