#pragma once
// Scenes stand beside each other: each is one tree below its root, loaded, hidden and unloaded alone.
//
//     auto loading = Scenes::load("ShopScene");
//     co_await until([=] { return loading->isDone; });
//
// A scene is a text under content/scenes/; its root's class in the first line is enough. Where the text has no graph
// for the root and its class has an operation Init, the event "STARTUP" calls that.
#include "engine/core/object.h"

namespace engine {
class Scenes {
public:
    struct Loading : Record {
        std::string name;
        Ptr<GameObject> root; // nothing when there is no such scene
        bool isDone = false;
        bool isUnwanted = false; // set by whoever asked, when he goes before it is done: then nothing appears
        float progress = 0;
    };
    static Ref<Loading> load(std::string name);       // over several frames; its components wake in the last of them
    static GameObject* open(const std::string& name); // at once: for tools and tests
    static bool exists(const std::string& name);      // it is loaded, or can be

    static GameObject* find(std::string_view name); // a loaded one, shown or hidden
    static void unload(GameObject& root);           // at the end of the frame
};
}
