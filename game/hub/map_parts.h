#pragma once
// What all things on the map of a war share: the atlases that their pictures come from, and the map's own layer.
#include "engine/view/atlas.h"
#include <vector>

namespace game {
using MapAtlases = std::vector<engine::Ptr<engine::Atlas>>; // in the order in which pictures are sought
inline engine::Atlas* atlasHolding(const MapAtlases& atlases, std::string_view spriteName) { // nothing when none has it
    for (auto& atlas : atlases) {
        if (atlas && atlas->has(spriteName)) return atlas;
    }
    return nullptr;
}
// A copy that is seen as its parent is; nothing for no template.
inline engine::GameObject* createOnMap(engine::GameObject* seed, engine::GameObject* parent) {
    auto object = engine::createObject(seed, parent);
    if (object) object->layerOfAll(parent->layer());
    return object;
}
}
