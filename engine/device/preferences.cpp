/*
 * Keeps two key-value stores in memory, one of them sealed on disk, and writes a store as a whole.
 * Getters and setters work on the map; setters mark it as changed, and save() or jot() later have
 * keep() turn it into JSON and write() replace the file. Beside the file lies an older one named
 * ".before", which read() falls back on. How far the file has got, in fileIs, decides when that
 * older one may be replaced.
 */
#include "engine/device/preferences.h"
#include "engine/core/log.h"
#include "engine/core/value.h"
#include "engine/device/files.h"
#include "engine/device/seal.h"
#include <map>

namespace engine {
struct Preferences::Store {
    bool isSealed;
    std::map<std::string, Value, std::less<>> values;
    bool isChanged = false, isBeforeOver = false;
    // What an earlier start left is read, but may never have reached the disk: that one may have been killed.
    enum { Unknown, OnItsWay, OnDisk } fileIs = Unknown;

    files::Path path() const { return files::dataFolder() / (isSealed ? "preferences.sealed" : "preferences.json"); }
    files::Path before() const { return path().string() + ".before"; }
    // A file that can't be read or unsealed gives an empty Value, which read() treats like any
    // other content that is no dictionary.
    Value readFrom(const files::Path& file) const {
        auto bytes = files::read(file);
        if (bytes && isSealed) bytes = seal::open(*bytes);
        return bytes ? json::parse(*bytes) : Value();
    }
    void read() {
        auto content = readFrom(path());
        // As long as this is Unknown, write() makes no link, so a damaged file can't take the
        // place of the whole one before.
        fileIs = Unknown;
        if (!content.isDictionary()) {
            std::error_code none;
            if (std::filesystem::exists(path(), none)) log::warn("damaged preferences: " + path().string());
            content = readFrom(before());
            if (!content.isDictionary()) return;
            isChanged = true; // so that they are whole again soon
        }
        for (auto& [key, value] : content.members()) values[key] = value;
    }
    void forgetBefore() { // once the file can do without it: on a full disk it may be the only whole one
        isBeforeOver = true;
        // With entries or an unsaved removal the file is written and awaited first; keep() then
        // removes the older one.
        if (!values.empty() || isChanged)
            keep(true);
        else
            removeBefore();
    }
    void removeBefore() {
        files::remove(before());
        fileIs = Unknown; // so that the next save doesn't bring it back
        isBeforeOver = false;
    }
    // The file itself is replaced, so its other name goes on meaning the old one: the last that has reached the disk.
    bool write(const std::string& bytes, bool isAwaited) {
        // The first write after a read waits for the disk, even from jot(): nothing is yet known
        // to be there to fall back on.
        isAwaited |= fileIs == Unknown;
        if (fileIs == OnDisk) {
            std::error_code failure;
            // A link can't be made over an existing name, so the older one goes first. After a
            // save(), the first jot() links the saved content; a second jot() finds OnItsWay and
            // leaves that link alone.
            std::filesystem::remove(before(), failure);
            std::filesystem::create_hard_link(path(), before(), failure);
            // Without the link there is no older file to fall back on, so this write has to be
            // awaited.
            isAwaited |= bool(failure);
        }
        files::Writer writer(path());
        if (!writer.write(bytes) || !(isAwaited ? writer.commit() : writer.commitSoon())) return false;
        fileIs = isAwaited ? OnDisk : OnItsWay;
        return true;
    }
    // Having no changes isn't enough: after a jot() the content may still be on its way, and
    // save() then writes it again and waits.
    bool isSettled() const { return !isChanged && (fileIs == OnDisk || values.empty()); }
    bool keep(bool isAwaited) {
        std::vector<Value::Member> members(values.begin(), values.end());
        std::string text;
        json::write(text, Value::dictionary(std::move(members)));
        if (!write(isSealed ? seal::close(text) : text, isAwaited)) {
            log::warn("preferences could not be stored");
            return false;
        }
        isChanged = false;
        // If the write in forgetBefore() fails, the flag stays, and the first later one that
        // reaches the disk does the removal.
        if (isBeforeOver && fileIs == OnDisk) removeBefore();
        return true;
    }
    // No kind is converted. The pointer leads into the map and holds until that entry is removed.
    const Value* find(std::string_view key, Value::Kind kind) const {
        auto found = values.find(key);
        return found != values.end() && found->second.kind() == kind ? &found->second : nullptr;
    }
    void set(std::string_view key, Value value) {
        values.insert_or_assign(std::string(key), std::move(value));
        isChanged = true;
    }
};

Preferences::Preferences(bool isSealed) : store_(new Store{isSealed, {}, false}) { store_->read(); }
Preferences& Preferences::plain() {
    static Preferences all(false);
    return all;
}
Preferences& Preferences::sealed() {
    static Preferences all(true);
    return all;
}

bool Preferences::has(std::string_view key) const { return store_->values.contains(key); }
int64_t Preferences::getInt(std::string_view key, int64_t fallback) const {
    auto value = store_->find(key, Value::Int);
    return value ? value->asInt() : fallback;
}
float Preferences::getFloat(std::string_view key, float fallback) const {
    if (auto whole = store_->find(key, Value::Int))
        return float(whole->asInt()); // a fraction is written as short as can be
    auto value = store_->find(key, Value::Double);
    return value ? float(value->asDouble()) : fallback;
}
std::string Preferences::getText(std::string_view key, std::string_view fallback) const {
    auto value = store_->find(key, Value::Text);
    return value ? value->asText() : std::string(fallback);
}
// What stays as it is needn't be written again.
void Preferences::setInt(std::string_view key, int64_t value) {
    // A value of another kind counts as unknown here and is replaced.
    auto known = store_->find(key, Value::Int);
    if (!known || known->asInt() != value) store_->set(key, value);
}
void Preferences::setFloat(std::string_view key, float value) { store_->set(key, double(value)); }
void Preferences::setText(std::string_view key, std::string_view value) {
    auto known = store_->find(key, Value::Text);
    if (!known || known->asText() != value) store_->set(key, value);
}
void Preferences::remove(std::string_view key) {
    auto found = store_->values.find(key);
    if (found == store_->values.end()) return;
    store_->values.erase(found);
    store_->isChanged = true;
}
void Preferences::removeAll(std::string_view prefix) {
    auto removed = std::erase_if(store_->values, [&](auto& entry) { return entry.first.starts_with(prefix); });
    store_->isChanged |= removed > 0;
}
// A key stays when it begins with at least one of the prefixes; an empty list removes every key.
void Preferences::removeAllBut(std::initializer_list<std::string_view> prefixes) {
    auto removed = std::erase_if(store_->values, [&](auto& entry) {
        return std::ranges::none_of(prefixes, [&](auto prefix) { return entry.first.starts_with(prefix); });
    });
    store_->isChanged |= removed > 0;
    // Both stores are written here and now, not just this one, without waiting for a save().
    for (auto store : {&plain(), &sealed()}) store->store_->forgetBefore(); // nothing of the one before stays
}
bool Preferences::save() { return store_->isSettled() || store_->keep(true); }
bool Preferences::jot() { return !store_->isChanged || store_->keep(false); }
void Preferences::reread() {
    store_->values.clear();
    store_->isChanged = false;
    store_->read();
}
}
