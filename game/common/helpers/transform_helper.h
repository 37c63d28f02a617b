#pragma once
// Finds the parts of models by name: "en_Head", "en_damage01".
//
// A battle actor's model can carry a part once for each stage of its looks: "en_Head_level_1_3" serves the stages 1 and
// 3, a plain "en_Head" those that have none of their own. Actors may hang below each other; each keeps its own parts.
#include "game/common/base_mono_behaviour.h"
#include "game/common/helpers/game_object_extensions.h"

namespace game {
// BattleActorControl is one: it knows which of its model's stages is shown.
class StagedActor : public BaseMonoBehaviour {
public:
    virtual int32_t LimitImageIndex() const = 0; // from 0
    COMPONENT(StagedActor)
};

inline GameObject* getNodeFromName(ObjectRef self, std::string_view nodename, bool includeInactive) {
    return FindDeep(self, nodename, includeInactive);
}
// The part of that stage, or `self` when there is none; level -1 means the stage that the actor on `self` shows. Active
// parts go before hidden ones, large before small. The new rule prefers numbered copies, "en_Head (2)", the old one
// avoids them.
GameObject& getNodeFromLvName(ObjectRef self, std::string_view nodename, int32_t level, bool useNewRule);

void DestroyChildren(ObjectRef self);
}
