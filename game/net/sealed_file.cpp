#include "game/net/sealed_file.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "game/common/settings.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"

namespace game::sealed {
using engine::Value;

std::string path(const std::string& plainName) {
    engine::notBuilt("AndroidUtil.GetDatFileSavePath");
    return (engine::files::dataFolder() / wire::hex(wire::md5(plainName))).string();
}

bool write(const std::string& plainName, const Value& content) {
    std::string json;
    engine::json::write(json, content);
    if (engine::files::write(path(plainName), DidAviZerevEvoz::KbgKwhj3(json, true))) return true;
    engine::log::warn("a file could not be stored: " + plainName);
    return false;
}

Result read(const std::string& plainName, Value& content) {
    auto place = path(plainName);
    if (!std::filesystem::exists(place)) return Result::None;
    auto text = engine::files::read(place);
    if (!text) return Result::ReadError;
    try {
        content = engine::json::parse(DidAviZerevEvoz::NggioCoid6(*text, true));
    } catch (const std::runtime_error&) {
        return Result::CryptError;
    }
    return content.isDictionary() ? Result::Ok : Result::JsonError;
}

void remove(const std::string& plainName) { engine::files::remove(path(plainName)); }
}
