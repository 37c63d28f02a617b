// An enemy that consists of several parts: its upper and lower part are actors of their own, which hang on the core's
// figure.
#include "engine/core/world.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_stage.h"

namespace game {
using Place = BattleData::MULTI_TARGET_POS;

void BattleStage::assembleParts() {
    if (fieldRoot()) run(PartsIntoTheBodyDelay());
}
Task BattleStage::PartsIntoTheBodyDelay() {
    co_await nextFrame();
    co_await untilReady();
    while (CheckActorAllParts()) co_await nextFrame();
    PartsIntoTheBody();
}
GameObject* BattleStage::GetPartsActor(Place place) {
    auto part = data->getPart(place);
    return part ? getServantGameObject(part->uniqueId) : nullptr;
}
bool BattleStage::CheckActorAllParts() {
    return std::ranges::any_of(std::array{Place::UP, Place::CORE, Place::UNDER},
                               [&](Place place) { return data->getPart(place) && !GetPartsActor(place); });
}
void BattleStage::PartsIntoTheBody() {
    auto core = GetPartsActor(Place::CORE);
    if (!core) return;
    core->parent(fieldRoot(), true); // where it stands: it may have arrived long ago
    for (auto place : {Place::UP, Place::UNDER}) { // one that hangs there already has such nodes, too
        if (auto part = GetPartsActor(place)) part->parent(fieldRoot());
    }
    for (auto [place, node] : {std::pair(Place::UP, BattleData::UP_PARTS_NODE_NAME),
                               std::pair(Place::UNDER, BattleData::UNDER_PARTS_NODE_NAME)}) {
        auto part = GetPartsActor(place);
        auto joint = FindTransformChild(*core, node);
        if (!part || !joint) continue;
        part->parent(joint);
        part->localPosition({});
        partJoined(*part);
    }
    bodyAssembled(*core);
}
// Of all below a node: its children before theirs.
GameObject* BattleStage::FindTransformChild(GameObject& node, std::string_view name) {
    for (auto child : node.children()) {
        if (child->name() == name) return child;
    }
    for (auto child : node.children()) {
        if (auto found = FindTransformChild(*child, name)) return found;
    }
    return nullptr;
}
}
