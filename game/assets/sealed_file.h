#pragma once
// An enciphered bundle in the cache, of which only what somebody reads is deciphered. It stays as it was when it was
// opened, also once another version takes its place or the player clears the cache. Any thread may read.
#include "engine/device/files.h"

namespace game {
class SealedFile {
public:
    SealedFile(const engine::files::Path& file, std::string key) : file_(file), key_(std::move(key)) {}
    uint64_t size() const { return file_.size(); }
    uint32_t crc() const;                               // of the file as it lies there
    std::string read(uint64_t at, size_t length) const; // deciphered; fewer bytes where it ends or is damaged

private:
    engine::files::Reader file_;
    std::string key_; // empty: the built-in one
};
}
