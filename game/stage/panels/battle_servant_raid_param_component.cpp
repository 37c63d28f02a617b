/*
 * Shows what is left of a boss that many players fight, as a number and a bar, next to the usual
 * panel of the one standing here. A report from the server first waits in newinfo; updateRaidHp or
 * updateSuperBossHp moves it to previnfo, and showTotal draws from that alone. Changes of HP in
 * this battle come through changeHp and draw again with the same report, so the total also falls
 * between two reports. Until there is both a combatant and a report, showTotal does nothing.
 */
#include "game/stage/panels/battle_servant_raid_param_component.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/event/event_super_boss.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_servant_change_bar_component.h"

namespace game {
FIELDS(BattleServantRaidParamComponent, raidhpGauge, raidhplabel, raidDownNormalSprite, raidDownLastSprite,
       raidDownEndSprite, changeGauge, stateLabel)
FIELDS(BattleServantSuperBossParamComponent, superbosshpGauge, superBosshplabel, changeGauge, stateLabel)

// ---- what both share
// An event may give its bosses a bar and a colour of their own.
static int32_t dress(const BattleServantData& boss, Label& total) {
    // Raids and super bosses are numbered apart, so the look is sought by the event and whichever
    // number applies. Without a battle entity or an entry the boss keeps his own bar.
    auto battle = table<BattleMaster>().getSingleEntity();
    int32_t number = boss.isRaid ? boss.raidId : boss.superBossId;
    auto look =
        battle ? table<EventBossStatusUiMaster>().GetEntityFromEventIdAndIndex(battle->eventId, number) : nullptr;
    // Set in either case, so that a label used before for another boss doesn't keep that one's
    // colour.
    total.effectColour(look ? look->GetTextEffectColor() : Colour(0, 0, 0, 1));
    // An entry with a negative gauge changes the colour only.
    return look && look->GetGaugeId() >= 0 ? look->GetGaugeId() : boss.hpBarType;
}
// What the server says of it, between colons; a raid's may stand alone.
static std::string stateOf(const Ref<BattleServantData>& boss, bool isWholeAllowed) {
    if (!boss) return "";
    auto& told = boss->statestring;
    auto first = told.find(':');
    if (first == told.npos) return isWholeAllowed ? told : "";
    // With "a:b:c" the colons stand at 1 and 3, so one character from 2 is taken: "b". If the
    // second colon is missing, the length becomes huge and substr stops at the end: "a:b" gives
    // "b", too.
    return told.substr(first + 1, told.find(':', first + 1) - first - 1);
}
void BattleServantBossParamComponent::showRest(int64_t rest, int64_t maxHp) {
    // The first total after setData is put in place at once, later ones go through setValue. The
    // cast gives both branches the same type, void.
    std::exchange(isNew_, false) ? totalGauge().setInitValue(rest, maxHp) : void(totalGauge().setValue(rest, maxHp));
}
void BattleServantBossParamComponent::setData(In<BattleServantData> combatant) {
    // Raised before the base class takes the combatant, so that a total drawn from there on
    // already counts as the first.
    isNew_ = true;
    if (combatant) {
        int32_t bar = dress(*combatant, totalLabel());
        if (changeGauge) {
            changeGauge->cover(totalGauge());
            changeGauge->setBarType(bar, 0);
        }
    }
    BattleServantParamComponent::setData(combatant);
    updateStateString();
}
void BattleServantBossParamComponent::updateStateString() {
    if (!stateLabel) return;
    stateLabel->text(stateOf(data, isStateWithoutColons()));
    // The state stands 10 behind the short name: a name 80 wide puts it at 90. It must therefore
    // be placed again whenever the name changes, and after the name is set.
    if (shortNameLabel) stateLabel->gameObject().localPosition({shortNameLabel->printedSize().x + 10, 0, 0});
}
void BattleServantBossParamComponent::setSplitHp(const List<int64_t>& split, int64_t maxHp) {
    if (changeGauge) changeGauge->setSplitHp(split, maxHp);
}
void BattleServantBossParamComponent::changeHp(const Ref<BattleServantData>& combatant) {
    if (combatant) showTotal();
    BattleServantParamComponent::changeHp(combatant);
}

// ---- raids
void BattleServantRaidParamComponent::setData(In<BattleServantData> combatant) {
    if (combatant) {
        auto kind = std::to_string(combatant->hpBarType);
        // The marks follow the boss's own bar type, not the gauge an event may give him: type 2
        // takes "raid_down_last_2". They are hidden before the base class goes on, so that one lit
        // by showTotal afterwards isn't put out again.
        for (auto& [mark, name] :
             {std::pair{raidDownNormalSprite, "raid_down_normal_"}, std::pair{raidDownLastSprite, "raid_down_last_"},
              std::pair{raidDownEndSprite, "raid_down_end_"}}) {
            if (!mark) continue;
            mark->spriteName(name + kind);
            mark->gameObject().isActive(false);
        }
    }
    BattleServantBossParamComponent::setData(combatant);
}
void BattleServantRaidParamComponent::updateRaidInfo(In<BattleRaidInfo> info, bool fixUpdate) {
    // A report with an unchanged total is dropped, unless it is to be shown at once. Otherwise
    // flgUpdate tells the caller that updateRaidHp is due; until then getTurnSituationParam
    // already gives the new total while the panel shows the old one.
    if (!fixUpdate && newinfo && newinfo->totalDamage == info->totalDamage) return;
    newinfo = info;
    flgUpdate = true;
    if (fixUpdate) updateRaidHp();
}
void BattleServantRaidParamComponent::updateRaidHp() {
    flgUpdate = false;
    previnfo = newinfo;
    showTotal();
}
void BattleServantRaidParamComponent::showTotal() {
    if (!data || !previnfo) return;
    auto& boss = *data;
    int64_t rest = previnfo->maxHp - previnfo->totalDamage;
    // The report doesn't hold the damage done here since. With 1,000,000 in all, 400,000 reported
    // and the boss at 50,000 of 80,000, the rest is 600,000 - 30,000 = 570,000. Where defeats are
    // counted, HP lost here are no part of that count.
    if (!isDefeatCount) rest -= boss.getMaxHp() - boss.getNowHp();
    bool isStanding = rest > 0 || perf->data->isDisableChangeRaidDownMessage();
    raidhplabel->gameObject().isActive(isStanding);
    if (isStanding) {
        std::string key = "BATTLE_RAID_TOTALHP";
        auto form = text(key + std::to_string(boss.hpBarType), text(key));
        // The total of a counted raid is the number of defeats and is shown as it is. Several
        // raids at once, or an event with point buffs, show the rest instead.
        bool isCounted = isDefeatCount && !isJumbleRaid &&
                         !table<EventPointBuffMaster>().isEventEntityContains(perf->data->battle_ent->eventId);
        raidhplabel->text(formatText(form, isCounted ? previnfo->totalDamage : std::max<int64_t>(rest, 0)));
    }
    bool isLast = perf->data->isRaidLastDay();
    // One mark at most is meant: the last for counted defeats, else one of the others by the day.
    // All are set each time, so a mark also goes out when the number returns.
    for (auto& [mark, isMeant] :
         {std::pair{raidDownNormalSprite, !isDefeatCount && !isLast},
          std::pair{raidDownLastSprite, !isDefeatCount && isLast}, std::pair{raidDownEndSprite, isDefeatCount}})
        if (mark) mark->gameObject().isActive(!isStanding && isMeant);
    showRest(std::max<int64_t>(rest, 0), previnfo->maxHp);
}

// ---- super bosses
void BattleServantSuperBossParamComponent::updateSuperBossInfo(In<BattleSuperBossInfo> info, bool fixUpdate) {
    if (!fixUpdate && newinfo && newinfo->totalDamage == info->totalDamage) return;
    newinfo = info;
    if (fixUpdate) updateSuperBossHp();
}
void BattleServantSuperBossParamComponent::updateSuperBossHp() {
    previnfo = newinfo;
    showTotal();
}
void BattleServantSuperBossParamComponent::showTotal() {
    if (!data || !previnfo) return;
    auto& boss = *data;
    int64_t left = previnfo->maxHp - previnfo->totalDamage, now = boss.getNowHp(), most = boss.getMaxHp();
    // If the total left is no more than the boss's full HP, his own HP are the rest. With 60,000
    // left and him at 50,000 of 80,000, subtracting his loss would give 30,000 instead of 50,000.
    // With 600,000 left it is subtracted: 570,000.
    int64_t rest = std::max<int64_t>(most >= left ? now : left - (most - now), 0);
    superBosshplabel->text(rest < 1 ? "0" : formatText(text("BATTLE_SUPERBOSS_TOTALHP"), rest));
    showRest(rest, previnfo->maxHp);
}
}
