/*
 * Reads and unpacks an archive on a thread of its own, then answers lookups by name; these find
 * nothing until isDone has fetched the parts.
 */
#include "game/sound/archive_binder.h"
#include "engine/core/world.h"
#include "engine/device/files.h"

namespace game {
using namespace engine;

ArchiveBinder::ArchiveBinder(std::filesystem::path file) {
    reading_ = std::async(std::launch::async, [file = std::move(file)]() -> Parts {
        auto bytes = files::read(file);
        return bytes ? readZip(*bytes) : std::nullopt;
    });
    world().clock.hold();
}
ArchiveBinder::~ArchiveBinder() {
    // The clock's hold is released once: by isDone, whose get leaves the future invalid, or here
    // when the result was never fetched.
    if (reading_.valid()) world().clock.release();
}
bool ArchiveBinder::isDone() {
    if (!reading_.valid()) return true;
    if (reading_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    parts_ = reading_.get();
    world().clock.release();
    return true;
}
int64_t ArchiveBinder::size(std::string_view name) const {
    auto bytes = content(name);
    // A null pointer means no such file, so an empty one counts 0 bytes, not -1.
    return bytes.data() ? int64_t(bytes.size()) : -1;
}
std::string_view ArchiveBinder::content(std::string_view name) const {
    if (!parts_) return {};
    for (auto& part : *parts_) {
        if (part.name == name && part.content) return *part.content;
    }
    return {};
}
}
