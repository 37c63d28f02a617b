/*
 * Shows what a quest has to tell at a turn's beginning and answers the waiting graph when it is
 * done. The show of the remaining turns is loaded first, then played, and may be held at a mark in
 * its clip until it is resumed. Raid news goes through a coroutine that loads its asset, shows it
 * for its length, and only then updates the boss's HP and answers. The event's gauge is loaded,
 * set up and played in that order, and its later steps do nothing when there is no gauge.
 * releaseAsset() lets go of the assets of all three.
 */
#include "game/stage/director/battle_reports.h"
#include "engine/scene/clip_player.h"
#include "engine/view/label.h"
#include "engine/view/particles.h"
#include "game/battle/battle_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/effect/effect_component.h"
#include "game/header/event_info_point_gauge.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_enemy.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/battle_performance_turn_situation_component.h"
#include "game/stage/panels/battle_servant_raid_param_component.h"

namespace game {
FIELDS(BattleRaidTurnStartEffect)
CALLABLE(BattleRaidTurnStartEffect, waitLimitTurnEffect, resumeLimitTurnEffect)
FIELDS(BattleReports)

// ---- the turns that are left
void BattleRaidTurnStartEffect::pace(float speed) {
    // Clips, particles and the effect's own life have to stop and go on together. A speed of 0
    // freezes them where they are, and 1 lets them go on from there.
    for (auto player : gameObject().allBelow<ClipPlayer>()) {
        for (auto& clip : player->states()) clip->speed = speed;
    }
    for (auto particles : gameObject().allBelow<ParticleSystem>()) speed > 0 ? particles->play() : particles->pause();
    if (auto effect = get<EffectComponent>()) effect->isEnabled(speed > 0); // or it would end meanwhile
}
void BattleRaidTurnStartEffect::waitLimitTurnEffect() {
    // Reaching the mark holds the show only if setStopFlg(true) came before; otherwise it runs on.
    if (animeStop) pace(0);
}
void BattleRaidTurnStartEffect::resumeLimitTurnEffect() {
    // Cleared first, so a show that is resumed before it reaches its mark isn't held there any
    // more.
    animeStop = false;
    pace(1);
}

void BattleReports::loadLimitTurnAsset(int32_t turnEffectType) {
    // Type 3 loads "Battle/TurnEffect/3". Type 0 means no look of its own and takes the entry that
    // the raid's damage uses too.
    limitTurnAsset.load(turnEffectType != 0 ? "Battle/TurnEffect/" + std::to_string(turnEffectType) : "Effect/Raid");
}
void BattleReports::playLimitTurnEffect() {
    // The current turn counts as one that is left: with a limit of 5, turn 3 gives 5 - 3 + 1 = 3.
    int32_t left = data().limitTurnCount - data().turnCount + 1;
    auto looks = orEmpty(data().turnEffect);
    std::string name = "bit_raid_turnstart";
    // The looks are ordered by the turns left, the last turn first. With 3 left looks[2] is taken,
    // and a 4 there gives "bit_raid_turnstart_4". Outside the list, or with -1 in it, the plain
    // name stays.
    int32_t look = left >= 1 && size_t(left) <= looks.size() ? looks[size_t(left - 1)] : -1;
    if (look != -1) name += "_" + std::to_string(look);
    objLimitTurnEffect = limitTurnAsset.show(name, perf().turnEffectRoot);
    if (!objLimitTurnEffect) return;
    if (auto label = objLimitTurnEffect->getBelow<Label>()) label->text(std::to_string(left));
}
// Without such a show the explanation begins at once.
bool BattleReports::holdLimitTurnEffect() {
    // While the asset loads there is no show to hold, so the caller has to ask again.
    if (isBusy()) return false;
    // ensure() because the show may come without the component. With no show at all there is
    // nothing to hold, and the answer is still true.
    if (objLimitTurnEffect) objLimitTurnEffect->ensure<BattleRaidTurnStartEffect>().setStopFlg(true);
    return true;
}
void BattleReports::resumeLimitTurnEffect() {
    // Only get() here: a show that was never held may have no such component, and then there is
    // nothing to resume.
    auto effect = objLimitTurnEffect ? objLimitTurnEffect->get<BattleRaidTurnStartEffect>() : nullptr;
    if (effect) effect->resumeLimitTurnEffect();
}

// ---- a raid
bool BattleReports::hasRaidNews() const {
    return data().isBattleTurnRequest() && perf().statusPerf->checkRaidHPUpdate();
}
void BattleReports::startRaidDamage(const Event& event) {
    // Exactly one side answers. Without news, or when run() returns 0, it is this line; otherwise
    // showRaid() does it at its end. A second answer would send the event twice.
    if (!hasRaidNews() || run(showRaid(event)) == 0) perf().answer(event);
}
void BattleReports::checkRaidDamage(const Event& event) {
    if (hasRaidNews()) perf().answer(event);
}
Task BattleReports::showRaid(Event event) {
    bool isReport = data().isTurnSituationType();
    raidAsset.load(isReport ? "Battle/TurnSituation/" + std::to_string(data().getTurnSituationType()) : "Effect/Raid");
    // The entry has to be there before show() can take an object from it.
    co_await until([this] { return !raidAsset.isBusy(); });
    auto shown = Ptr<GameObject>(raidAsset.show(isReport ? "bit_raid_battlereport" : "ef_raid_damage", perf().popupTr));
    if (shown && isReport) tellSituation(*shown);
    auto effect = shown ? shown->get<EffectComponent>() : nullptr;
    // Without an object or its EffectComponent there is no length to wait for, and the HP and the
    // answer follow at once.
    if (effect) co_await seconds(effect->endtime);
    // The HP changes only after the show, and before the graph goes on.
    perf().statusPerf->updateRaidHp();
    perf().answer(event);
}
void BattleReports::tellSituation(GameObject& report) {
    BattlePerformanceTurnSituationComponent::Situation situation{
        data().getTurnSituationType(), 0, perf().statusPerf->enemyPref->raidParam->getTurnSituationParam(), {}};
    for (auto& enemy : data().getEnemyServantList()) {
        // The first raid enemy with a day other than 0 decides; the others are passed over.
        if (situation.day == 0 && enemy->isRaid) situation.day = data().getRaidDay(enemy->uniqueId);
    }
    // The boss's name stays empty when no raid belongs to that day.
    if (Ref<EventRaidEntity> boss; data().TryGetRaidEntity(boss, situation.day)) situation.boss = boss->name;
    for (auto part : report.allBelow<BattlePerformanceTurnSituationComponent>()) part->show(situation);
}

// ---- the event's points
bool BattleReports::LoadEventInfoPointGauge(std::function<void()> finished, int32_t eventId) {
    using Gauge = EventInfoPointGaugeControl;
    // When this returns false `finished` isn't called, so a caller that waits must look at the
    // result.
    if (Gauge::GetEventPointGaugeState(eventId) == Gauge::State::NONE) return false; // it opens with a quest
    auto root = perf().eventInfoPointGaugeRoot;
    if (!root) return false;
    auto gauge = eventInfoPointGaugeControl =
        &root->addChild("EventInfoPointGaugeControl").ensure<EventInfoPointGaugeControl>();
    // Two loads in a row: the gauge's data first, then the effect, which gets `finished` and
    // reports the end of both.
    gauge->LoadEventInfoAssetData(whileAlive(
        [this, eventId, finished] { eventInfoPointGaugeControl->LoadEventPointGaugeEffect(eventId, finished); }));
    return true;
}
void BattleReports::SetupEventInfoPointGauge() {
    auto& gauge = eventInfoPointGaugeControl;
    // Without a gauge the table isn't asked, and the missing detail ends the method.
    auto detail = gauge ? table<EventDetailMaster>().getEntityFromId(data().battle_ent->eventId) : nullptr;
    if (!detail) return;
    gauge->SetRootObject(perf().eventInfoPointGaugeRoot);
    gauge->SetupEventPointGaugeDisp(detail, true, Vec3());
    auto bar = gauge->EventPointGaugeComponent();
    // Points from master skills already used in this battle are added to the bar's own: 300 and 20
    // put it at 320.
    if (bar) bar->SetGaugeBarHeightByPoint(bar->MainPoint + data().getUsedEventMasterSkillEventActivityPoint());
}
void BattleReports::PlayEventInfoPointGaugeEffect(int32_t point) {
    auto& gauge = eventInfoPointGaugeControl;
    auto bar = gauge ? gauge->EventPointGaugeComponent() : nullptr;
    // A change of 0 has neither direction, so nothing plays.
    if (point == 0 || !bar) return;
    // The sign chooses the kind of effect, and `point` is passed on with it: -5 plays SUB with -5.
    gauge->PlayEventPointGaugeAddEffect(EventInfoPointGaugeControl::GetEventPointGaugeState(data().battle_ent->eventId),
                                        point < 0 ? TerminalPramsManager::EVENT_POINT_EFFECT_STATE_SUB
                                                  : TerminalPramsManager::EVENT_POINT_EFFECT_STATE_ADD,
                                        bar->MainPoint, point, {}, true);
}
void BattleReports::releaseAsset() {
    raidAsset.release();
    limitTurnAsset.release();
    if (eventInfoPointGaugeControl) eventInfoPointGaugeControl->ReleaseAsset();
}
}
