#pragma once
// From a skill or a command spell to the rules: whether it may be used, whom it is for, which card type it gives. The
// player's panel and the master's share the windows for it.
//
// Each call is answered once: whether the rules have got it.
#include "game/battle/battle_skill_info_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattlePerformance;
class BattleSelectCommandTypeWindow;
class BattleSelectMainSubServantWindow;
class BattleSelectServantWindow;

class SkillTargets : public BaseMonoBehaviour {
public:
    static constexpr int32_t OF_MASTER = 4; // what the log of actions holds beside the one whom a master's skill is for
    using Answer = std::function<void(bool isUsed)>;
    Wired<BattleSelectServantWindow> selectSvtWindow;
    Wired<BattleSelectMainSubServantWindow> selectMainSubSvtWindow;
    Wired<BattleSelectCommandTypeWindow> selectCommandTypeWindow;

    void Initialize(BattlePerformance& director);
    void useSkill(Ref<BattleSkillInfoData> skill, Answer answered);
    void useSpell(int32_t commandSpellId, Answer answered);
    void close(); // at once; whoever still waits hears that nothing was used
    bool isOpenOrOpening() const;
    COMPONENT(SkillTargets)

private:
    void want(In<BattleSkillInfoData> skill, int32_t target, int32_t second, const Answer& answered);
    void askType(Ref<BattleSkillInfoData> skill, Answer answered);
    void askExchange(Ref<BattleSkillInfoData> skill, Answer answered);
    void askServant(std::function<bool(BattleServantData&)> isAllowed, std::function<void(int32_t id)> chosen);
    void refuse(const std::string& text, const std::string& title = {}) const;
    Ptr<BattlePerformance> perf;
};
}
