#pragma once
// A bundle: several named things of a game in one file, in an order that counts.
//
// It is a ZIP archive with its length in front, since whoever deciphers one gets zeros behind it. What a file's name
// ends in tells what it holds: ".png" and ".jpg" pictures, ".ogg" and ".wav" sounds, ".atlas" an atlas over the picture
// of the same name, or over the pictures in the folder of that name, ".template.txt" an object to copy, any other a
// text or bytes.
#include "engine/core/zip.h"
#include "engine/view/atlas.h"
#include "game/assets/asset_data.h"

namespace game {
struct AssetBundle {
    struct Part {
        std::string name;
        std::shared_ptr<const std::string> content; // nothing when it is damaged, or stays where it is stored
        engine::PictureSize size{};                 // of a picture that does: it is read when somebody sees it
        engine::PictureFile stored;
        engine::Atlas::Files pictures; // of an atlas that has a folder
    };
    using Parts = std::vector<Part>;
    std::vector<LoadedObject> objects;
    std::vector<std::unique_ptr<GameObject>> templates; // those among them that are objects to copy

    // The long half of the work, for any thread: `fetch` gives the bundle's bytes, also later, for as long as one of
    // its large pictures is used. Nothing for what is no bundle.
    static std::optional<Parts> unpack(uint64_t size, const engine::ZipArchive::Fetch& fetch);
    // Damaged parts are left out, with a line in the log.
    static AssetBundle read(const Parts& parts, const std::string& name);
};
// A thing from the bytes of a file with that ending; nothing for what can't be held.
engine::PtrBase readObject(std::string_view ending, std::string bytes, const std::string& name);
}
