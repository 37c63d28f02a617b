/*
 * Keeps one template per path in a map that lives as long as the program, and hands out raw
 * pointers into it. object() builds an entry on first use and stores nothing when asked() says no.
 * releaseUnused() drops the templates nobody holds before it turns to the assets, so those used
 * only by a dropped template can go too.
 */
#include "engine/scene/resources.h"
#include "engine/core/asked.h"
#include "engine/core/content.h"
#include "engine/core/free_memory.h"
#include "engine/scene/layout.h"
#include <algorithm>
#include <map>

namespace engine {
static auto& templates() {
    static std::map<std::string, std::unique_ptr<GameObject>, std::less<>> known;
    return known;
}
GameObject* Resources::object(std::string_view path) {
    auto known = templates().find(path);
    if (known != templates().end()) return known->second.get();
    auto text = layoutText(std::string(path));
    if (!asked("template", path, !text.empty())) return nullptr;
    return templates().emplace(path, buildTemplate(text, std::string(path))).first->second.get();
}
std::string Resources::text(std::string_view path) { return readContent("resources/" + std::string(path) + ".txt"); }
std::vector<std::string> Resources::names(std::string_view folder) {
    std::vector<std::string> names;
    for (auto& file : contentFiles("resources/" + std::string(folder))) {
        // sizeof counts the closing zero, so it gives 10, the length of "resources/":
        // "resources/sparks/spark.txt" becomes "sparks/spark".
        auto name = std::filesystem::path(file).replace_extension().generic_string().substr(sizeof "resources");
        if (names.empty() || names.back() != name) names.push_back(name); // an atlas is a picture and a text
    }
    return names;
}
size_t Resources::releaseUnused() {
    auto released = std::erase_if(templates(), [](auto& known) { return !known.second->isHeld(); });
    released += releaseUnusedAssets();
    giveBackFreeMemory();
    return released;
}
}
