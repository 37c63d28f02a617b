#pragma once
// The mark over an enemy on the field: the player aims at it, or it draws all attacks. Seen only while he chooses.
#include "game/battle/battle_servant_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleServantHeadUpComponent : public BaseMonoBehaviour {
public:
    enum class MODE : int32_t { NONE, WAVE_START, COMMAND, TAC, ACTION };
    Wired<GameObject> rootObject;
    Ptr<GameObject> targetRoot, targetMark, lockTargetMark;

    void setData(In<BattleServantData> combatant); // nothing: hidden
    void setMode(MODE mode);
    void setTargetRoot(bool flg); // off while a skill plays
    void updateView();
    void setTargetMark(int32_t uniqueId, const Ids& taunting);
    COMPONENT(BattleServantHeadUpComponent)

private:
    Ref<BattleServantData> data_;
    MODE mode = MODE::NONE;
};
}
