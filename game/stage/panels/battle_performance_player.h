#pragma once
// The party's side of the screen: a panel for each member, his details, and his skills from the tap to the rules.
//
// The state machine on this object leads through it; what it does and says to the master's is told in its layout.
#include "game/battle/battle_skill_info_data.h"
#include "game/stage/panels/battle_servant_param_component.h"

namespace engine {
class StateMachine;
}
namespace game {
class BattlePerformance;
class BattleServantConfConponent;
class BattleSkillConfComponent;

class BattlePerformancePlayer : public BaseMonoBehaviour {
public:
    Wired<StateMachine> myfsm;
    Ptr<StateMachine> otherFsm; // the master's
    WiredList<BattleServantParamComponent> list_param{3};
    Wired<BattleServantConfConponent> confwindowComp;
    Wired<BattleSkillConfComponent> skillConfWindow;

    void Initialize(BattlePerformance& inperf);
    void setParam(int32_t index, In<BattleServantData> svtdata);
    void deleteStatus(int32_t index);
    void startTac();
    void startCommand();
    void startSkill();
    void updateView();
    void playAttackEffect(int32_t uniqueID);
    bool showSideEffect(In<BattleActionData::BuffData> buffData);
    BattleServantParamComponent* panelOf(int32_t uniqueId) const;
    bool isOpenSvtConf() const;

    // ---- taps
    void onClickServant(int32_t uniqueID);
    void onClickConfClose();
    void onClickSkillIcon(In<BattleSkillInfoData> skillInfo, bool isLong);

    // ---- steps
    void modeTacPlayerStatus();
    void modeComPlayerStatus();
    void procSelectServant();
    void procCloseConf(bool flg);
    void procCloseAll();
    void checkSkipFlg();
    void procOpenSkillConf(bool cancelFlg);
    void procCloseSkillConf();
    void UseSkill(bool playSe);
    void checkTutorial();
    void procTurorial(int32_t param);
    void tutorialSetArrowIcon();
    COMPONENT(BattlePerformancePlayer)

private:
    void closeWindows();
    void showNobodysDetails();
    void tutorialSetSelect();
    void tutorialSetSelectSvt();
    void sendOther(const char* event);
    void showParty(bool isShown);
    Ptr<BattlePerformance> perf;
    Ref<BattleSkillInfoData> tapped, chosen; // the icon tapped last, and what is to be used
    int32_t tmp_uniqueId = -1, asked = 0;
    bool isLongTap = false;
};
}
