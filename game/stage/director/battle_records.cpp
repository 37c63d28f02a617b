/*
 * Starts the current battle record with whatever can show it, and adjusts the speed of time while
 * it plays. play() notes the starting time and either lets a skill's cut-in go first or goes
 * straight on to playActionDataLocal(), which chooses by the record's state. Plain waits and
 * records whose actor is missing call endActionData() from here. hurry() changes the speed at the
 * beginning and ends() calls it again to undo that, so the two must come in pairs. update()
 * compares the starting time with the clock and ends a record that takes too long.
 */
#include "game/stage/director/battle_records.h"
#include "engine/core/log.h"
#include "game/battle/battle_logic.h"
#include "game/common/manager_config.h"
#include "game/debug/motion_info.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_skill_cut_ins.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(BattleRecords)
CALLABLE(BattleRecords, skipDead)

static void tellDevelopers(const Ref<BattleActionData>& record, const Ref<BattleServantData>& actor) {
    MotionInfo::SetActionData(record, actor ? actor->getServantShortName() : "");
    MotionInfo::SetHitNum(record->hitCount());
}
void BattleRecords::play(const Ref<BattleActionData>& record) {
    if (ManagerConfig::UseBattleDebugCommand) tellDevelopers(record, data().getServantData(record->actorId));
    // Taken before the cut-in, so the cut-in's time counts towards LONGEST too. When interrupt()
    // returns true nothing more happens here, and playActionDataLocal() has to be called later to
    // go on.
    begunAt_ = world().clock.time;
    if (!record->isSkillCutIn() || !room<BattleSkillCutIns>().interrupt(*record)) playActionDataLocal();
}
void BattleRecords::playActionDataLocal() {
    // A copy of the Ref, not a reference as in update(): the current action may change before the
    // comparison at the end.
    auto record = perf().currentAction();
    if (!record) return;
    perf().infoComp->showCommonMessage(*record);
    hurry(*record, true);
    using State = BattleActionData::STATE;
    switch (record->state) {
    case State::ACTORS:
    case State::MOTION: playByActor(record); break;
    case State::FIELD:
        if (record->isBoostSkill() && !record->NoOperation()) // the next one's name would take its name's place
            run(playSystem(SYSTEM_TIME));
        else
            perf().fmManager->PlayBattleAction(record);
        break;
    // A systemTime of 0 is kept as a length; only a negative one falls back to SYSTEM_TIME.
    case State::SYSTEM: run(playSystem(record->systemTime >= 0 ? record->systemTime : SYSTEM_TIME)); break;
    case State::ENEMY_MASTER:
        if (record->isTypeEnemySpellCutIn())
            logic().StartEnemyCommandSpellEffect();
        else if (record->isTypeEnemyCutIn())
            perf().playEnemyMasterCutIn(record->motionname);
        else
            perf().endActionData();
        break;
    }
    // A branch above may have ended the record at once, for example because its actor is missing.
    // The cut-in is then left out, or it would stand over whatever plays next.
    if (perf().currentAction() == record) room<BattleCutIns>().playBattleActionCutIn(*record);
}
void BattleRecords::playByActor(const Ref<BattleActionData>& record) {
    auto actor = perf().getServantActor(record->actorId);
    if (!actor) return perf().endActionData();
    // A motion brings its target object along; other records name theirs by id.
    auto target = record->isMotion() ? record->targetObject.get() : perf().getServantGameObject(record->targetId);
    actor->setTargetObject(target);
    // Set before the record is handed over, so that the motions get it already marked.
    if (actor->BattleSvtData()->IsSilentDead()) record->NoOperation(true);
    actor->get<ActorMotions>()->playBattleActionData(record);
}
Task BattleRecords::playSystem(double length) {
    co_await seconds(length);
    perf().endActionData();
}
void BattleRecords::ends(BattleActionData& record) {
    // Must see the same record that playActionDataLocal() began with, because the record decides
    // which change of speed is undone.
    hurry(record, false);
    if (record.isTypeTA()) room<BattleDevices>().TdDelayEnd(); // unless a graph has
}
void BattleRecords::answerLoaded() {
    auto& record = perf().currentAction();
    auto actor = record ? perf().getServantActor(record->actorId) : nullptr;
    // Without a record, or without its actor on the stage, the field's graph gets the event
    // instead.
    actor ? actor->get<ActorMotions>()->sendEventFSM("END_LOAD") : perf().sendLocalEventFieldMotion("END_LOAD");
}

// Whoever plays it has lost his way: his graph is told to stand, and the battle goes on.
void BattleRecords::update() {
    auto& record = perf().currentAction();
    auto device = BattleSequenceManager::Instance();
    // The count starts again in each update while a film plays. A record begun at 100 with a film
    // until 140 is ended at 170, not at 130.
    if (device && device->IsPlaying()) begunAt_ = world().clock.time; // a film is as long as it is
    if (!record || world().clock.time - begunAt_ < LONGEST) return;
    log::error("the action " + BattleFieldMotionComponent::GetMotionName(*record) + " of " +
               std::to_string(record->actorId) + " doesn't end");
    // The graph is sent to its waiting motion while the record is still the current one. `record`
    // refers to the performance's own entry, so it isn't used after endActionData().
    if (auto actor = perf().getServantActor(record->actorId)) actor->get<ActorMotions>()->playMotion("MOTION_WAIT");
    perf().endActionData();
}

// ---- speed
void BattleRecords::hurry(const BattleActionData& record, bool isBegin) {
    auto combatant = data().getServantData(record.actorId);
    auto& devices = room<BattleDevices>();
    if (record.isDeadMotion()) {
        isBegin ? perf().statusPerf->setTouchOn(*this, "skipDead") : perf().statusPerf->setTouchOff(*this, "skipDead");
        // The two cases mirror each other. A death that has to be seen in full loses the
        // acceleration at its beginning and gets it back at its end; one that may be skipped gains
        // it and loses it again.
        if (devices.checkTimeScaleDead(combatant))
            isBegin ? logic().resetTimeAcceleration(false) : logic().setTimeAcceleration(false);
        else if (data().isSkipDead(combatant))
            isBegin ? logic().setTimeAcceleration(true) : logic().resetTimeAcceleration(true);
    } else if (record.isTypeTA() && devices.checkTimeScaleTreasureDevice(combatant)) {
        isBegin ? logic().resetTimeAcceleration(false) : logic().setTimeAcceleration(false);
    }
    // Stands apart from the cases above, so a death or a device can be forced to speed one as
    // well.
    if (record.isForcedSpeedOne) isBegin ? logic().SetTimeAccelerationFirst() : logic().resetTimeFirstAcceleration();
}
void BattleRecords::skipDead() {
    auto& record = perf().currentAction();
    auto fallen = record ? data().getServantData(record->actorId) : nullptr;
    auto& devices = room<BattleDevices>();
    // The tap only works for enemies, and not for deaths that play unhurried or whose script value
    // "NoSkipDead" is 1.
    if (fallen && fallen->isEnemy && !devices.checkTimeScaleDead(fallen) && !fallen->checkScriptValue("NoSkipDead", 1))
        devices.startSkipDeadTemp();
}
float BattleRecords::GetSideEffectInterval(const BattleActionData& record, bool isAtkFirst, bool isAtkLast) const {
    // The effects of the busiest target share one total time: with 4 of them each gets a quarter
    // of SIDE_EFFECT_TOTAL_TIME. The test for less than 1 also keeps the division from zero.
    int32_t most = record.GetMaxSideEffectCountByTarget(isAtkFirst, isAtkLast);
    return most < 1 ? BattleDataDefine::EFFECT_INTERVAL_TIME : BattleDataDefine::SIDE_EFFECT_TOTAL_TIME / float(most);
}
}
