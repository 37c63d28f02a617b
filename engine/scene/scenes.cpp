/*
 * Turns scene texts into object trees and makes them roots of the world. open() reads, builds and
 * adds in one call, while load() spreads this over posted steps that share one Loading record.
 * Both go through build(), which logs and returns null for an empty text, and gives the root a
 * graph if it needs one.
 */
#include "engine/scene/scenes.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "engine/scene/layout.h"

namespace engine {
static void giveGraph(GameObject& root) {
    bool hasInit = std::ranges::any_of(root.components(), [](auto c) { return c->classType().has("Init", 0); });
    if (!hasInit) return;
    auto& machine = root.ensure<StateMachine>();
    // A graph that the text brought along stays; only a machine without one gets this.
    if (!machine.graph()) machine.graph(Graph::read("any: STARTUP > Run\nStart:\nRun: Init", root.name()));
}
static GameObject* build(const std::string& name, const std::string& text) {
    if (text.empty()) {
        log::error("there is no scene " + name);
        return nullptr;
    }
    auto& root = buildTree(readLayout(text, name + ".txt"), name);
    giveGraph(root);
    return &root;
}

GameObject* Scenes::open(const std::string& name) {
    auto root = build(name, readContent("scenes/" + name + ".txt"));
    return root ? &world().addRoot(root) : nullptr;
}
Ref<Scenes::Loading> Scenes::load(std::string name) {
    auto loading = make<Loading>();
    loading->name = std::move(name);
    // One step a frame: read, build, show.
    world().post([loading] {
        auto text = readContent("scenes/" + loading->name + ".txt");
        loading->progress = 0.3f;
        world().post([loading, text] {
            if (loading->isUnwanted) return;
            loading->root = build(loading->name, text);
            loading->progress = 0.9f;
            world().post([loading] {
                // The tree exists by now but is not yet a root of the world, so it has to be
                // destroyed here. The step before could simply return, as nothing was built.
                if (loading->isUnwanted) return destroy(loading->root.get());
                loading->progress = 1;
                // Set even when root is null, so that whoever waits for isDone also goes on when
                // the scene is missing.
                loading->isDone = true;
                if (loading->root) world().addRoot(loading->root);
            });
        });
    });
    return loading;
}
bool Scenes::exists(const std::string& name) { return find(name) || !readContent("scenes/" + name + ".txt").empty(); }
GameObject* Scenes::find(std::string_view name) {
    for (auto root : world().roots()) {
        if (root->name() == name) return root;
    }
    return nullptr;
}
void Scenes::unload(GameObject& root) { destroy(&root); }
}
