#pragma once
// A bundle: several named things of a game in one file, in an order that counts.
//
// It is a ZIP archive with its length in front, since whoever deciphers one gets zeros behind it. What a file's name
// ends in tells what it holds: ".png" and ".jpg" pictures, ".ogg" and ".wav" sounds, ".atlas" an atlas over the picture
// of the same name, ".template.txt" an object to copy, any other a text or bytes.
#include "engine/core/object.h"
#include "engine/core/zip.h"
#include <functional>

namespace game {
struct LoadedObject {
    std::string name;
    engine::PtrBase object;
};
struct AssetBundle {
    using Parts = std::vector<engine::ZipPart>;
    std::vector<LoadedObject> objects;
    std::vector<std::unique_ptr<engine::GameObject>> templates; // those among them that are objects to copy

    // The long half of the work, for any thread. Nothing for bytes that are no bundle.
    static std::optional<Parts> unpack(std::string_view bytes);
    // Reads the stored file again, on any thread. Large pictures then stay there until they are decoded.
    using Stored = std::function<std::optional<Parts>()>;
    // Damaged parts are left out, with a line in the log.
    static AssetBundle read(const Parts& parts, const std::string& name, const Stored& stored = {});
};
// A thing from the bytes of a file with that ending; nothing for what can't be held.
engine::PtrBase readObject(std::string_view ending, std::string bytes, const std::string& name);
}
