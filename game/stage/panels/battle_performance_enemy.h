#pragma once
// The enemies' side of the screen: a panel for each slot, a mark over each figure, and a large panel for a boss that
// all players fight together. While a large one is there, the others stand lower.
#include "game/battle/data/battle_entity.h"
#include "game/stage/panels/battle_servant_head_up_component.h"
#include "game/stage/panels/battle_servant_param_component.h"

namespace game {
class BattleActorControl;
class BattleServantRaidParamComponent;
class BattleServantSuperBossParamComponent;

class BattlePerformanceEnemy : public BaseMonoBehaviour {
public:
    WiredList<BattleServantHeadUpComponent> svtHeadUpList{3};
    WiredList<BattleServantParamComponent> svtParamList{3};
    Wired<BattleServantRaidParamComponent> raidParam;
    Wired<BattleServantSuperBossParamComponent> superbossParam;
    Ptr<GameObject> nomalTr;             // holds the usual panels
    Ptr<GameObject> raidTr, superBossTr; // each holds a large one
    float raidY = -82;

    void Initialize(BattlePerformance& inperf);
    void setParam(int32_t index, In<BattleServantData> svtdata, GameObject* actor);
    void placeMark(int32_t index, BattleActorControl& actor); // again when he has grown, or somebody else's figure
    void deleteStatus(int32_t index);
    void setWinView();                             // nobody is left
    void setTarget(In<BattleServantData> svtData); // nothing: no mark
    void updateView();
    void setMode(BattleServantHeadUpComponent::MODE mode);
    void setTargetRoot(bool flg); // off while a skill plays
    void playAddition();
    void updateStateString(); // what a boss of all players is said to do
    BattleServantParamComponent* GetSvtParamComponent(int32_t uniqueId);

    // ---- what the server tells of all players' damage. fixUpdate: shown at once.
    void updateRaidInfos(const List<Ref<BattleRaidInfo>>& infos, bool fixUpdate);
    void updateSuperBossInfos(const List<Ref<BattleSuperBossInfo>>& infos, bool fixUpdate);
    bool checkRaidUpdateHp() const;
    void updateRaidHp();
    COMPONENT(BattlePerformanceEnemy)

private:
    std::vector<BattleServantParamComponent*> panels() const;
    void setParamPosition();
    Ptr<BattlePerformance> perf;
};
}
