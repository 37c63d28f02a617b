#pragma once
// The panels of bosses that all players of an event fight together: below the HP of the one that stands here lie those
// of all, as the server last told them, less what this battle has done since.
#include "game/battle/data/battle_entity.h"
#include "game/stage/panels/battle_hp_gauge_bar_component.h"
#include "game/stage/panels/battle_servant_param_component.h"

namespace game {
// What both kinds have in common.
class BattleServantBossParamComponent : public BattleServantParamComponent {
public:
    Ptr<BattleServantChangeBarComponent> changeGauge;
    Ptr<Label> stateLabel;

    void setData(In<BattleServantData> combatant) override;
    void changeHp(const Ref<BattleServantData>& combatant) override;
    void updateStateString();
    void setSplitHp(const List<int64_t>& split, int64_t maxHp);

protected:
    virtual BattleHpGaugeBarComponent& totalGauge() const = 0;
    virtual Label& totalLabel() const = 0;
    virtual bool isStateWithoutColons() const = 0; // the server's word stands alone
    virtual void showTotal() = 0;                  // once the server has told something
    void showRest(int64_t rest, int64_t maxHp);    // what others have done before is no loss that he sees

private:
    bool isNew_ = true;
};

class BattleServantRaidParamComponent : public BattleServantBossParamComponent {
public:
    Wired<BattleHpGaugeBarComponent> raidhpGauge;
    Wired<Label> raidhplabel;
    Ptr<Sprite> raidDownNormalSprite, raidDownLastSprite, raidDownEndSprite; // it has fallen, today, at last, once more

    void setData(In<BattleServantData> combatant) override;
    void setTypeDefeatCount(bool flg) { isDefeatCount = flg; }    // the event counts how often it falls
    void setTypeJumbleRaid(bool flg) { isJumbleRaid = flg; }      // one of several
    void updateRaidInfo(In<BattleRaidInfo> info, bool fixUpdate); // fixUpdate: shown at once
    void updateRaidHp();
    bool checkRaidUpdateHp() const { return flgUpdate; }
    int64_t getTurnSituationParam() const { return newinfo ? newinfo->totalDamage : 0; }
    COMPONENT(BattleServantRaidParamComponent)

private:
    BattleHpGaugeBarComponent& totalGauge() const override { return *raidhpGauge; }
    Label& totalLabel() const override { return *raidhplabel; }
    bool isStateWithoutColons() const override { return true; }
    void showTotal() override;
    Ref<BattleRaidInfo> newinfo, previnfo;
    bool flgUpdate = false, isDefeatCount = false, isJumbleRaid = false;
};

class BattleServantSuperBossParamComponent : public BattleServantBossParamComponent {
public:
    Wired<BattleHpGaugeBarComponent> superbosshpGauge;
    Wired<Label> superBosshplabel;

    void updateSuperBossInfo(In<BattleSuperBossInfo> info, bool fixUpdate);
    void updateSuperBossHp();
    COMPONENT(BattleServantSuperBossParamComponent)

private:
    BattleHpGaugeBarComponent& totalGauge() const override { return *superbosshpGauge; }
    Label& totalLabel() const override { return *superBosshplabel; }
    bool isStateWithoutColons() const override { return false; }
    void showTotal() override;
    Ref<BattleSuperBossInfo> newinfo, previnfo;
};
}
