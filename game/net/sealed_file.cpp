/*
 * Turns a dictionary into JSON text, enciphers it and stores it under a name, and undoes those
 * steps on reading, with a Result for where it stopped. Each place a file may lie in (current,
 * older, copy) goes through the same writeTo and readFrom, so the public functions differ in which
 * places they try and in what order.
 */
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

static std::string copyPath(DatFileName::FILE_NAME file) { return path(file) + ".copy"; }

static bool writeTo(const std::string& place, DatFileName::FILE_NAME file, const Value& content) {
    std::string json;
    engine::json::write(json, content);
    if (engine::files::write(place, DidAviZerevEvoz::KbgKwhj3(json, true))) return true;
    engine::log::warn("a file could not be stored: " + DatFileName::getFileNameNotConverted(file));
    return false;
}
bool write(DatFileName::FILE_NAME file, const Value& content) { return writeTo(path(file), file, content); }
bool writeTwice(DatFileName::FILE_NAME file, const Value& content) {
    // The copy is touched after the file itself is stored. When the first write fails, the earlier
    // copy stays as it was.
    return write(file, content) && writeTo(copyPath(file), file, content);
}

static Result readFrom(const std::string& place, Value& content) {
    std::error_code none;
    if (place.empty() || !std::filesystem::exists(place, none)) return Result::None;
    auto text = engine::files::read(place);
    if (!text) return Result::ReadError;
    // An exception from either step, deciphering or parsing, ends as CryptError. JsonError is left
    // for JSON that parses but has no dictionary at its top.
    try {
        content = engine::json::parse(DidAviZerevEvoz::NggioCoid6(*text, true));
    } catch (const std::exception&) {
        return Result::CryptError;
    }
    return content.isDictionary() ? Result::Ok : Result::JsonError;
}
Result read(DatFileName::FILE_NAME file, Value& content) {
    auto result = readFrom(path(file), content);
    // The older place is asked on None alone: a damaged current file is reported, not hidden
    // behind outdated content.
    return result == Result::None ? readFrom(oldPath(file), content) : result;
}
Result readEither(DatFileName::FILE_NAME file, Value& content) {
    auto result = read(file, content);
    // When the copy fails too, the first result stands: CryptError with no copy gives CryptError,
    // not None.
    return result == Result::Ok || readFrom(copyPath(file), content) != Result::Ok ? result : Result::Ok;
}

void remove(DatFileName::FILE_NAME file) {
    engine::files::remove(path(file));
    engine::files::remove(copyPath(file));
    if (auto old = oldPath(file); !old.empty()) engine::files::remove(old);
}
}
