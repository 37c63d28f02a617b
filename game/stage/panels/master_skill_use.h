#pragma once
// The master's skills, his boost and his command spells, from the tap to the rules: the steps of his panel's state
// machine between an icon and what it does.
#include "game/battle/battle_skill_info_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattlePerformanceMaster;

class MasterSkillUse : public BaseMonoBehaviour {
public:
    void clickSkillIcon(In<BattleSkillInfoData> skillInfo, bool isLong);
    void clickBoostSkillIcon(In<BattleSkillInfoData> skillInfo);
    void procUseCommandSpell(int32_t id);
    void forget(); // nobody waits for an answer any more

    void checkSkipFlg();
    void procOpenSkillConf();
    void procCloseSkillConf();
    void procOpenBoostSkillConf() { procOpenSkillConf(); }
    void procCloseBoostSkillConf() { procCloseSkillConf(); }
    void UseSkill(bool playSe);
    void checkCommandSpellTarget();
    COMPONENT(MasterSkillUse)

private:
    BattlePerformanceMaster& master() const;
    std::function<void(bool isUsed)> told();
    Ref<BattleSkillInfoData> tapped, chosen;
    int32_t tmp_commandSpellId = 0, asked = 0;
    bool isLongTap = false;
};
}
