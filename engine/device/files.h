#pragma once
// The game's own files. Everything lies in one data folder; CLIENT_DATA names another one (each test has its own).
//
// A file is written whole or not at all: whatever happens in the middle (a kill, a full disk), the old one stays. Names
// that come from outside can't leave the folder that they are meant for. Nothing here throws; failures are told.
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::files {
using Path = std::filesystem::path;

const Path& dataFolder();
// The path of `name` inside `folder`; empty when the name is empty, absolute or would lead out of it.
Path inside(const Path& folder, std::string_view name);

std::optional<std::string> read(const Path& file);    // nothing when it is missing or can't be read
bool write(const Path& file, std::string_view bytes); // makes the folders above it
bool remove(const Path& fileOrFolder);                // true also when there was none
bool rename(const Path& from, const Path& to);        // a folder where a file belongs is put aside, whatever it is
std::vector<Path> list(const Path& folder, std::string_view pattern = "*"); // sorted; * and ? stand for letters
int64_t freeSpace(const Path& folder);                                      // bytes; 0 when it can't be told
int64_t modifiedAt(const Path& file);                                       // seconds since 1970; 0 when missing

// Reads a file in parts, on any thread. It stays as it was when it was opened, also once it is replaced or removed.
class Reader {
public:
    explicit Reader(const Path& file);
    Reader(const Reader&) = delete;
    ~Reader();
    bool isOpen() const { return descriptor_ >= 0; }
    uint64_t size() const { return size_; }
    std::string read(uint64_t at, size_t length) const; // shorter where the file ends or can't be read

private:
    int descriptor_ = -1;
    uint64_t size_ = 0;
};

// What is read, changed and written anew is one's own meanwhile: another lock of the same name waits, in another game
// over this folder, too. The name is a file's that holds nothing else.
class Lock {
public:
    explicit Lock(const Path& name);
    Lock(const Lock&) = delete;
    ~Lock();

private:
    int descriptor_ = -1;
};

// Writes a large file in pieces. Without commit() nothing of it stays.
class Writer {
public:
    explicit Writer(Path file);
    Writer(const Writer&) = delete;
    ~Writer();
    bool write(std::string_view bytes); // false: the disk is full or gone
    bool commit();                      // false: the old one stays
    bool commitSoon(); // the same without waiting for the disk: safe from a kill, though not from a power cut

private:
    bool takeName();
    Path file_, fresh_;
    int descriptor_ = -1;
    bool isSound_ = true;
};
}
