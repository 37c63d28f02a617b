#include "game/net/sealed_file.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "game/common/android_util.h"
#include "game/net/wire/did_avi_zerev_evoz.h"

namespace game::sealed {
using engine::Value;

std::string path(const std::string& name) { return AndroidUtil::GetDatFileSavePath() + "/" + name; }

bool write(const std::string& name, const Value& content) {
    std::string json;
    engine::json::write(json, content);
    if (engine::files::write(path(name), DidAviZerevEvoz::KbgKwhj3(json, true))) return true;
    engine::log::warn("a file could not be stored: " + name);
    return false;
}

Result read(const std::string& name, Value& content) {
    auto place = path(name);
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

void remove(const std::string& name) { engine::files::remove(path(name)); }
}
