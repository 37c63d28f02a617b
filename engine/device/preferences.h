#pragma once
// Options and small flags by key: whole numbers, fractions and texts. A key holds one value of one kind; asking for
// another kind gives the default.
//
// Changes last from save() on, or from the next pause or end of the game. A kill before that costs only what was not
// saved; the store itself stays whole. When its file is damaged, what was saved before the last time takes its place.
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {
class Preferences {
public:
    // The plain store, and one that is enciphered on the device, with a key that never leaves it.
    static Preferences& plain();
    static Preferences& sealed();

    bool has(std::string_view key) const;
    int64_t getInt(std::string_view key, int64_t fallback = 0) const;
    float getFloat(std::string_view key, float fallback = 0) const;
    std::string getText(std::string_view key, std::string_view fallback = {}) const;
    void setInt(std::string_view key, int64_t value);
    void setFloat(std::string_view key, float value);
    void setText(std::string_view key, std::string_view value);
    void remove(std::string_view key);
    void removeAll(std::string_view prefix = {}); // of the keys that begin so
    void removeAllBut(std::initializer_list<std::string_view> prefixes);
    bool save();   // false: the disk is full or gone; nothing to save is fine
    bool jot();    // the same for what changes all the time: quick, safe from a kill, though not from a power cut
    void reread(); // as the next start finds it: what wasn't saved is gone

private:
    explicit Preferences(bool isSealed);
    struct Store;
    Store* store_; // as long as the process
};
}
