#pragma once
// What the player himself and his outfit have learned: both gauges fill, then come the levels that were reached, the
// best damage of one turn, and a trial's record.
#include "game/stage/results/result_data.h"
#include "game/stage/results/result_page.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}
namespace game {
class BattleResultKnockdownComponent;
class BattleResultMasterUpStatusComponent;
class SePlayer;
class BattleData;
struct QuestKnockdownResult;

// One of the two: level, gain, what is missing, and the gauge.
class ResultExpBlock : public BaseMonoBehaviour {
public:
    Wired<Label> lvLabel, getexpLabel, atexpLabel;
    Wired<GameObject> nextSprite;
    Wired<ProgressBar> slider;
    // Between the totals at which the level began and ends; a highest level has no end.
    void show(const std::string& level, int64_t gained, int64_t exp, int64_t begin, std::optional<int64_t> end);
    COMPONENT(ResultExpBlock)
};

class BattleResultExpComponent : public ResultPage {
public:
    enum ParamList : int32_t { MASTER_LEVEL, AP, COST, FRIENDKEEP, FULL_AP };
    float time_exptotal = 1;
    Wired<GameObject> figureRoot;
    Wired<ResultExpBlock> master, equip;
    Wired<Label> mst_Title, equip_Title, equip_nameLabel;
    Wired<BattleWindowComponent> masterupwindow, equipupwindow, damageRecordWindow;
    Wired<Sprite> masterLevelwindowSprite, eqLevelwindowSprite; // as high as what they hold
    WiredList<BattleResultMasterUpStatusComponent> upParamList{5};
    WiredList<Sprite> lvUpRewardSpArray{2};
    WiredList<Label> lvUpRewardLabelArray{2};
    Wired<Label> equip_oldlevelLabel, equip_newlevelLabel, equip_confLabel, damage_recordLabel, damage_battleLabel;
    Wired<GameObject> damage_recordRenewalSp;
    Ptr<BattleResultKnockdownComponent> knockdownRecordWindow;

    void Init();
    void setResultData(const resultData& result, const BattleData& battle, const QuestKnockdownResult& knockdowns);
    void Open();
    void checkMasterLevelUp(); // ends the count, too
    void activeTouch();
    void closeMasterUp() { closeWindow(*masterupwindow); }
    void checkEquipLevelUp();
    void closeEquipUp() { closeWindow(*equipupwindow); }
    void checkDamageRecord();
    void closeDamageRecord() { closeWindow(*damageRecordWindow); }
    void checkOpenKnockdownRecord();
    void closeKnockdownRecord();
    void Close();
    void update() override;
    COMPONENT(BattleResultExpComponent)

private:
    Task bringMaster();
    void UpdateValue(double part);
    void layOutMasterRows(const List<Ref<MasterLvRewardInfo>>& rewards);
    void listEquipSkills();
    void openWindow(BattleWindowComponent& shown, std::function<void()> opened);
    void closeWindow(BattleWindowComponent& shown);
    Ref<UserGameEntity> oldGame, newGame;
    Ref<UserEquipEntity> oldEquip, newEquip;
    Ref<SePlayer> MeterSePlayer;
    int64_t bestTurnDamage = 0;
    int32_t genderType_ = 0;
    double countsSince_ = -1; // since when the gauges fill; below 0: they don't
    bool updateFlg = false;
};
}
