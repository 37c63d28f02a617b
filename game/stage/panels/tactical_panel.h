#pragma once
// The player's time before he chooses cards: skills of his party and of the master, command spells, giving up, and the button that begins the attack. Whom a skill is for he is asked.
//
// Everything is taken only while it is his turn, once: what he began first counts.
#include "game/battle/battle_servant_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
}
namespace game {
class BattlePerformance;
class BattleSelectServantWindow;
class BattleServantSkillIConComponent;
class BattleSkillConfComponent;
class BattleSpellWindow;
struct CommandSpellEntity;

class TacticalPanel : public BaseMonoBehaviour {
public:
    WiredList<BattleServantSkillIConComponent> masterSkill{0};
    Wired<GameObject> choices, masterRoot; // what he can do now; what the master does, not in the first lesson
    Ptr<BattleSelectServantWindow> selectWindow;
    Ptr<BattleSpellWindow> spellWindow;
    Wired<BattleSkillConfComponent> skillConfWindow; // explains a skill before it is used

    void Initialize(BattlePerformance& inperf);
    void loadMasterSkills();
    void open();  // his turn begins
    void close(); // it is over; what was open closes
    bool isOpen() const { return isOpen_; }
    bool canUseSkill(const BattleSkillInfoData& skill) const;
    void clickSkill(In<BattleSkillInfoData> skill, bool isLong); // held: it is explained first in any case

    void OnClickAttack();
    void OnClickRetire();
    void OnClickSpell();
    COMPONENT(TacticalPanel)

private:
    void confirmSkill(Ref<BattleSkillInfoData> skill);
    void useSkill(In<BattleSkillInfoData> skill, int32_t targetId, int32_t reserveId = -1);
    void useSpell(const Ref<CommandSpellEntity>& spell);
    bool areSpellsAllowed() const;
    Servants standing(bool isToLeave = false) const; // of the party; who may be sent to the reserve
    void refuse(const std::string& text);            // tells him why not
    Ptr<BattlePerformance> perf;
    bool isOpen_ = false;
};
}
