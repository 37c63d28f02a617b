#pragma once
// Everything that stands on the screen during a fight, behind one door: the rest of the battle tells the panels of
// changes only through this. It draws when it hears of one.
//
// Panels read BattleData, and hear a combatant's own notices (changeHp, changeNp, updateView …) as operations of the
// objects that were given to it with addParamObject(). What their player wants they tell the rules; they never touch
// actors.
#include "engine/core/event_list.h"
#include "game/battle/battle_data.h"
#include "game/stage/panels/battle_servant_param_component.h"

namespace engine {
class Label;
}
namespace game {
class BattleBuffConfWindowComponent;
class BattlePerformance;
class BattlePerformanceEnemy;
class BattlePerformanceEnemyMst;
class BattlePerformanceInfoComponent;
class BattlePerformanceMaster;
class BattlePerformancePlayer;
class DrumRollLabel;
class SkillTargets;

class BattlePerformanceStatus : public BaseMonoBehaviour {
public:
    Wired<BattlePerformancePlayer> playerPerf;
    Wired<BattlePerformanceMaster> masterPerf;
    Wired<SkillTargets> targets; // whom a skill is for
    Wired<BattlePerformanceEnemy> enemyPref;
    Wired<BattlePerformanceEnemyMst> enemyMasterPerf;
    Wired<BattlePerformanceInfoComponent> InfoComp; // waves, turns, drops
    Wired<BattleBuffConfWindowComponent> buffConfWindow;
    Wired<DrumRollLabel> criticalpointlabel;
    Wired<Label> totalCriticalpointlabel; // as many as the cards have got
    Wired<GameObject> criticalpointTr;    // the stars' counter
    // Built-in templates: stars come, stars go, stars have come.
    std::string effect_increaseGorgeousStar, effect_reduceGorgeousStar, effect_takecri;
    Ptr<GameObject> tapObject; // over the whole screen, while a tap means something there

    void Initialize(BattlePerformance& inperf);
    void initQuest();
    void loadEnemyMaster();
    bool isLoading() const; // a wave waits for it

    // ---- combatants, by slot
    void setPlayerParam(int32_t index, In<BattleServantData> svtdata);
    void setEnemyParam(int32_t index, In<BattleServantData> svtdata, GameObject* actor);
    void deletePlayerStatus(int32_t index);
    void deleteEnemyStatus(int32_t index);
    void setTargetParam(In<BattleServantData> svtdata); // the mark of the player's target; nothing: none
    void setOffTarget() { setTargetParam(nullptr); }
    void showSideEffect(In<BattleActionData::BuffData> buff); // on its target's panel
    BattleServantParamComponent* GetSvtParamComponent(int32_t uniqueId);

    // ---- phases
    void modeTactical(); // skills
    void modeCommand();  // cards
    void modeAction();   // the battle acts
    void showParty(bool isShown);
    bool isTactical() const { return isTactical_; }
    bool isOpenOrOpeningMainWindow() const;
    void OpenBuffConf(int32_t Id); // beside somebody's details; a second tap on the same one closes it
    void CloseBuffConf();
    void startSkill();
    void endSkill();

    // ---- what is read off the battle
    void updateView();
    // With the effect the stars that came or went since the last call are seen on their way.
    void updateCriticalPoint(int32_t maxLabelCont = -1, bool isUseEffect = false);
    void SetActiveTotalCriticalStar(bool value);
    void updateDropItemCount();
    void ChangeCriticalLabelColor(Colour colour);
    void gatherStars(); // those on the cards fly back to the counter, which has them until dealStars()
    void dealStars();
    void setShowWave(int32_t now, int32_t max);
    void setShowTurn(int32_t addturn);
    bool checkRaidHPUpdate() const; // all players' damage has changed since it was shown
    void updateRaidHp();
    GameObject* getCollectDropPoint() const;
    GameObject* getCollectStarPoint() const;
    void changeLayer(GameObject& obj); // from the ground to the same place on the screen

    // ---- taps anywhere: each calls the operations that were registered, in their order
    void setTouchOn(Component& target, const std::string& operation);
    void setTouchOff(Component& target, const std::string& operation);
    void actionTouchEvent();
    void start() override;
    COMPONENT(BattlePerformanceStatus)

private:
    bool isGathering_ = false;
    float ShowCriticalStarEffectForSkill(int32_t starCount); // gives the time of their flight
    Task takeStars(float waitTime);
    Ptr<BattlePerformance> perf;
    EventList tapEvent;
    int32_t lastTotalCriticalPoint = 0;
    bool isTactical_ = false, isTakingStars_ = false;
};
}
