#pragma once
// A part of the report that a raid's turn ends with: a text that tells the damage of all players, or a picture that
// belongs to one day's boss.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattlePerformanceTurnSituationComponent : public BaseMonoBehaviour {
public:
    enum class ComponentType : int32_t { NONE, LABEL, CHANGE_SPRITE, LABEL_WITH_RAIDNAME };
    struct Situation {
        int32_t type, day; // the quest's kind of report, the boss's day
        int64_t damage;
        std::optional<std::string> boss; // its name, if it is known
    };
    ComponentType componentType = ComponentType::NONE;
    int32_t changeSpriteId = 0; // the day

    void show(const Situation& situation);
    void setMessage(const std::string& message);
    void SetLabelWithRaidName(int32_t situationNo, const std::string& bossName, int64_t param);
    COMPONENT(BattlePerformanceTurnSituationComponent)
};
}
