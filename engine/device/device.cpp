#include "engine/device/device.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "engine/device/seal.h"
#include <SDL.h>
#include <cstdlib>
#include <openssl/rand.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <unistd.h>

extern char** environ;

namespace engine {
static std::unique_ptr<Device>& current() {
    static auto device = std::make_unique<Device>();
    return device;
}
Device& Device::get() { return *current(); }
void Device::use(std::unique_ptr<Device> other) { current() = other ? std::move(other) : std::make_unique<Device>(); }

std::string Device::model() const {
    auto name = files::read("/sys/devices/virtual/dmi/id/product_name").value_or("PC\n");
    return name.substr(0, name.find('\n'));
}
std::string Device::system() const {
    utsname names;
    return uname(&names) == 0 ? std::string(names.sysname) + " " + names.release : "unknown";
}
std::string Device::identifier() const {
    // Servers know the player by it, so a sealed copy makes good what happens to the file.
    auto file = files::dataFolder() / "device.id", copy = files::dataFolder() / "device.id.sealed";
    auto known = files::read(file), sealed = files::read(copy);
    if (sealed) sealed = seal::open(*sealed);
    if (sealed && sealed != known) files::write(file, *(known = sealed));
    if (known && known->size() == 32) {
        if (!sealed) files::write(copy, seal::close(*known));
        return *known;
    }
    unsigned char bytes[16] = {};
    RAND_bytes(bytes, sizeof bytes);
    std::string made;
    for (auto byte : bytes) {
        for (auto digit : {byte >> 4, byte & 15}) made += "0123456789abcdef"[digit];
    }
    files::write(file, made);
    files::write(copy, seal::close(made));
    return made;
}
int32_t Device::memoryMegabytes() const {
    return int32_t(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGE_SIZE) >> 20);
}
Device::Network Device::network() const { return Network::Local; }
std::string Device::language() const {
    auto name = std::getenv("LANG");
    std::string language = name ? std::string(name).substr(0, 5) : "";
    if (language.size() == 5) language[2] = '-';
    return language.size() == 5 ? language : "zh-TW";
}

void Device::openUrl(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://")) {
        log::warn("not a web address: " + address);
        return;
    }
    std::string program = "xdg-open", argument = address;
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t child;
    if (posix_spawnp(&child, "xdg-open", nullptr, nullptr, arguments, environ) != 0)
        log::warn("no browser to open " + address);
}
void Device::showMessage(const std::string& text) { log::info("message: " + text); }
std::string Device::clipboard() const {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return clipboard_; // without a window it is the game's own
    std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}
void Device::clipboard(const std::string& text) {
    clipboard_ = text;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}
int32_t Device::schedule(const Notice& notice) {
    notices_[++lastNotice_] = notice;
    log::info("notice at " + std::to_string(notice.at) + ": " + notice.title);
    return lastNotice_;
}
void Device::cancelNotice(int32_t number) { notices_.erase(number); }
void Device::cancelNotices() { notices_.clear(); }
Device::Permission Device::permission(const std::string&) const { return Permission::Denied; }
void Device::askPermission(const std::string&, std::function<void(bool)> answer) { answer(false); }
}
