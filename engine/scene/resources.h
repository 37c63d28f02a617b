#pragma once
// What ships with the program under content/resources/, by path: "effect/ef_shadow01", "System/tips_back01".
//
// A missing one is nothing, and callers carry on. What was asked for stays until releaseUnused() finds that nobody has
// a Ptr to it.
#include "engine/core/asset.h"
#include "engine/core/object.h"

namespace engine {
class Resources {
public:
    // An object to copy with createObject(). It never wakes itself. What it shares with others in a scene (classes that
    // are onePerScene) each copy takes from its own.
    static GameObject* object(std::string_view path);
    template<class T> static T* asset(std::string_view path) { return static_cast<T*>(Asset::load(T::type_, path)); }
    static std::string text(std::string_view path);
    static std::vector<std::string> names(std::string_view folder); // paths below it, without their endings, sorted

    static size_t releaseUnused(); // says how many
};

// The same from any text, for those who keep their templates themselves. What lies beside it can be named in it, before
// what is built in.
std::unique_ptr<GameObject> buildTemplate(std::string_view text, const std::string& name,
                                          const std::vector<Ptr<Asset>>& beside = {});
}
