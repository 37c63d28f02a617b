#include "game/net/sealed_file.h"
#include "engine/core/log.h"
#include "game/common/settings.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"
#include <fstream>

namespace game::sealed {
using engine::Value;

std::string path(const std::string& plainName) {
    engine::notBuilt("AndroidUtil.GetDatFileSavePath");
    auto folder = std::getenv("CLIENT_DATA");
    return std::string(folder ? folder : ".") + "/" + wire::hex(wire::md5(plainName));
}

bool write(const std::string& plainName, const Value& content) {
    std::string json;
    engine::json::write(json, content);
    auto place = path(plainName), fresh = place + ".new";
    std::ofstream file(fresh, std::ios::binary);
    file << DidAviZerevEvoz::KbgKwhj3(json, true);
    file.close();
    std::error_code failure;
    if (file) std::filesystem::rename(fresh, place, failure);
    if (file && !failure) return true;
    std::filesystem::remove(fresh, failure);
    engine::log::warn("a file could not be stored: " + plainName);
    return false;
}

Result read(const std::string& plainName, Value& content) {
    auto place = path(plainName);
    if (!std::filesystem::exists(place)) return Result::None;
    std::ifstream file(place, std::ios::binary);
    std::string text(std::istreambuf_iterator<char>(file), {});
    if (!file) return Result::ReadError;
    try {
        content = engine::json::parse(DidAviZerevEvoz::NggioCoid6(text, true));
    } catch (const std::runtime_error&) {
        return Result::CryptError;
    }
    return content.isDictionary() ? Result::Ok : Result::JsonError;
}

void remove(const std::string& plainName) {
    std::error_code ignored;
    std::filesystem::remove(path(plainName), ignored);
}
}
