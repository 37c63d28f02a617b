#include "game/net/sealed_file.h"
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "game/common/android_util.h"
#include "game/net/wire/did_avi_zerev_evoz.h"

namespace game::sealed {
using engine::Value;

std::string path(DatFileName::FILE_NAME file) {
    return AndroidUtil::GetDatFileSavePath() + "/" + DatFileName::getFileName(file);
}
static std::string oldPath(DatFileName::FILE_NAME file) { // empty when there was no older installation
    auto folder = AndroidUtil::GetOldPersistentDataPath();
    return folder.empty() ? "" : folder + "/" + DatFileName::getFileNameNotConverted(file);
}

bool write(DatFileName::FILE_NAME file, const Value& content) {
    std::string json;
    engine::json::write(json, content);
    if (engine::files::write(path(file), DidAviZerevEvoz::KbgKwhj3(json, true))) return true;
    engine::log::warn("a file could not be stored: " + DatFileName::getFileNameNotConverted(file));
    return false;
}

Result read(DatFileName::FILE_NAME file, Value& content) {
    auto place = path(file);
    if (!std::filesystem::exists(place)) place = oldPath(file);
    if (place.empty() || !std::filesystem::exists(place)) return Result::None;
    auto text = engine::files::read(place);
    if (!text) return Result::ReadError;
    try {
        content = engine::json::parse(DidAviZerevEvoz::NggioCoid6(*text, true));
    } catch (const std::runtime_error&) {
        return Result::CryptError;
    }
    return content.isDictionary() ? Result::Ok : Result::JsonError;
}

void remove(DatFileName::FILE_NAME file) {
    engine::files::remove(path(file));
    if (auto old = oldPath(file); !old.empty()) engine::files::remove(old);
}
}
