#pragma once
// Copies of a manager's template, as all makers of figures and cards hand them out: at the parent's place, in its
// layer, with the template's own scale. The copy belongs to whoever asked.
#include "engine/core/object.h"

namespace game {
template<class T>
T& makeWidget(engine::Template<T>& prefab, engine::Component& manager, engine::GameObject* parent, std::string name) {
    auto& seed = prefab.seed(manager);
    auto& made = *engine::createObject(&seed, parent);
    made.name(std::move(name));
    made.localScale(seed.localScale());
    if (parent) made.layerOfAll(parent->layer());
    return made.template ensure<T>();
}
}
