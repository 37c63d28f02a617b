/*
 * Shows a record's damage, heals and buffs on the field and lets each entry take effect through
 * the director as it is shown. ShowDamage shows the first blow at once and leaves further ones to
 * corAfterMultiHit, while showAround places side effects and buffs before and after them. ShowAll
 * picks the heals and buffs not shown yet, schedule finds a free moment for each on its target,
 * and showLater shows it then. The entries' shown marks keep repeated requests from showing a
 * thing twice, and multiHitWaitingCount tells finishMotion that blows are still to come.
 */
#include "game/stage/director/battle_hits.h"
#include "engine/core/random.h"
#include "engine/scene/resources.h"
#include "game/battle/battle_logic.h"
#include "game/common/helpers/basic_helper.h"
#include "game/common/helpers/transform_helper.h"
#include "game/effect/effect_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/actor_death.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_drops.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_pop_ups.h"
#include "game/stage/director/battle_records.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/panels/battle_information_component.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/master_buff_effect.h"

namespace game {
FIELDS(BattleHits)

using When = BattleActionData::ACTTYPE;
using Buff = BattleActionData::BuffData;
using Heal = BattleActionData::HealData;
// In seconds. corAfterMultiHit divides it by the blows in one hit of the motion, so a hit that is
// split in two shows them 0.05 s apart; showAllHits waits the whole interval.
static constexpr float HIT_INTERVAL = 0.1f;
static constexpr int32_t PLAIN_HIT = 5, PLAIN_CRITICAL_HIT = 6; // effects, for blows that no graph shows
static const Vec3 TURNED{0, 180, 0};

// Holds its record by Ref, the actor by Ptr and a copy of what was asked, because corAfterMultiHit
// takes it along over several waits, when the caller's Damage may be gone. The sound comes from
// the plain effect's id, even for a critical blow.
struct BattleHits::Blow {
    Ref<BattleActionData> record;
    Damage asked;
    Ptr<GameObject> actObj;
    std::string PlaySeName;
    int32_t maxMultiAtk = 1, hits = 0; // blows in one of the motion's hits, and all of the record's
    Blow(In<BattleActionData> record, const Damage& asked, GameObject* actObj)
        : record(record),
          asked(asked),
          actObj(actObj),
          PlaySeName(BattleEffectUtility::getEffectSeName(asked.nomalEffectId)),
          hits(record->hitCount(asked.functionIndex)) {
        // The greatest split among the targets, and at least 1, since it serves as a divisor in
        // showDamageView and corAfterMultiHit.
        for (auto& hit : record->getDamageList(asked.functionIndex)) maxMultiAtk = std::max(maxMultiAtk, hit->multiatk);
    }
};

// ---- damage
void BattleHits::ShowDamage(GameObject* actObj, const Damage& asked) {
    auto record = perf().recordOf(actObj);
    if (!record) return;
    Blow blow(record, asked, actObj);
    // A graph counts hits of the motion, the record counts blows. With maxMultiAtk 2, a startValue
    // of 1 and a countValue of 2 become first 2 and count 4, which are blows 2 to 5. A countValue
    // of 0 is taken as 1.
    int32_t first = asked.startValue * blow.maxMultiAtk, count = std::max(asked.countValue, 1) * blow.maxMultiAtk;
    // The numbers pop before showAround runs, because popping also notes on each target what kind
    // of hit it was, and the buffs that showAround schedules read those notes.
    auto seen = showDamageView(blow, first, true);
    showAround(blow, first == 0, first + 1 == blow.hits, [&] { ShowDamageViewAfter(blow, seen, first); });
    for (auto& hit : record->getDamageList(asked.functionIndex)) {
        // Effects are placed once for a hit of the motion, not for each of its blows. Targets
        // whose blows are used up get none.
        if (first < hit->getAttackCount()) placeEffects(blow, *hit);
    }
    // The notes have been read by the entries scheduled above; left in place, they would also
    // count for buffs that are scheduled later and have nothing to do with this hit.
    for (auto& hit : record->getDamageList(asked.functionIndex)) {
        if (auto target = data().getServantData(hit->targetId)) target->ResetAdjustment();
    }
    // From here on the copy counts in blows and no longer in hits of the motion, which is how
    // corAfterMultiHit reads it.
    blow.asked.startValue = first;
    blow.asked.countValue = count;
    if (count > 1) run(corAfterMultiHit(blow));
}
// Shows the blows that follow the first one. It works with a counter, not a flag, because a graph
// may ask for the next hits while earlier ones are still running, and the motion must wait for all
// of them.
Task BattleHits::corAfterMultiHit(Blow blow) {
    ++multiHitWaitingCount;
    int32_t last = blow.asked.startValue + blow.asked.countValue - 1;
    // Starts one after the first blow, which ShowDamage has already shown. With startValue 2 and
    // countValue 4, last is 5 and blows 3, 4 and 5 come here.
    for (int32_t hit = blow.asked.startValue + 1; hit <= last; ++hit) {
        co_await seconds(HIT_INTERVAL / float(blow.maxMultiAtk));
        // Passing false means that only the first blow of a showing lets the target play being
        // hurt.
        ShowDamageViewAfter(blow, showDamageView(blow, hit, false), hit);
    }
    // Not an equality, since a graph may ask for more hits than the record has; what follows the
    // last blow must come even then.
    if (last + 1 >= blow.hits) showAround(blow, false, true);
    --multiHitWaitingCount;
}
// What the attack does beside its damage: before its first hit, with it, and after its last one.
void BattleHits::showAround(const Blow& blow, bool isFirst, bool isLast, const std::function<void()>& strike) {
    auto& record = *blow.record;
    // One set of timings for everything below, so that side effects and buffs on the same
    // combatant queue up instead of appearing on top of each other.
    DisplayEffectInheritData inherit(room<BattleRecords>().GetSideEffectInterval(record, isFirst, isLast));
    bool hasOwnBuffs = record.isCommandAttack() || record.isCommonEnemyAttack();
    // When the record has a single blow, isFirst and isLast both hold and the whole sequence runs
    // in one call: effects before the attack, the strike, own buffs, own buffs that come after,
    // effects of the attack, effects of the damage.
    if (isFirst) showAttackSideEffect(blow, When::ATTACK_BEFORE, false, inherit);
    strike();
    if (isFirst && hasOwnBuffs) ShowAll(blow.actObj, {.record = blow.record, .inherit = &inherit});
    if (isLast && hasOwnBuffs)
        ShowAll(blow.actObj, {.record = blow.record, .isCommandAfter = true, .inherit = &inherit});
    if (isLast) showAttackSideEffect(blow, When::ATTACK, true, inherit);
    if (isLast && blow.hits > 1 && data().isPlayerID(record.actorId)) perf().infoComp->showTotalDamage(record);
    // Belongs to the first blow but is asked for last, so with a single blow these effects take
    // their moments behind those of the attack.
    if (isFirst) showAttackSideEffect(blow, When::DAMAGE, false, inherit);
}
// A side effect is a record of its own and may carry damage as well as buffs and heals. Its blows
// are shown in one moment without waiting, then its entries join the timings of the attack it
// belongs to.
void BattleHits::showAttackSideEffect(const Blow& blow, When when, bool isCommandAfter,
                                      DisplayEffectInheritData& inherit) {
    for (auto& effect : blow.record->getSideEffectList(when)) {
        Blow own(effect, {.isNoDamageMotion = true}, blow.actObj); // who is struck may be in the middle of his attack
        for (int32_t hit = 0; hit < own.hits; ++hit) ShowDamageViewAfter(own, showDamageView(own, hit, false), hit);
        ShowAll(blow.actObj, {.record = effect,
                              .isCommandAfter = isCommandAfter,
                              .isTreasureDevice = blow.asked.isTreasureDevice,
                              .attachNodename = blow.asked.attachNodename,
                              .inherit = &inherit});
    }
}
// Pops the numbers of one blow and returns the hits it consists of. Nothing is subtracted here;
// the caller passes the result to ShowDamageViewAfter for that.
BattleHits::Hits BattleHits::showDamageView(const Blow& blow, int32_t index, bool damageMotion) {
    Hits seen;
    auto& asked = blow.asked;
    // Which blow within the motion's hit this is. With maxMultiAtk 3, index 4 gives part 1: a
    // target whose multiatk is 1 has no blow there, one with 2 or 3 has.
    int32_t part = index % blow.maxMultiAtk;
    for (auto& hit : blow.record->getDamageList(asked.functionIndex)) {
        bool isOwn = hit->multiatk > part && index < hit->getAttackCount();
        // A blow below shownHits has been seen before, so asking for the same hit again does not
        // count its damage twice.
        if (!isOwn || index < hit->shownHits) continue;
        if (auto target = perf().getServantActor(hit->targetId)) {
            BattlePopUps::Number number{.hit = index,
                                        .npCharge = blow.record->npPer,
                                        .place = asked.damageNumberPosition,
                                        .isScattered = asked.isTreasureDevice && asked.isRandomDamage,
                                        .isHurt = damageMotion && !asked.isNoDamageMotion,
                                        .isShared = blow.record->GetDamageTargets(-1).size() > 1,
                                        .sound = blow.PlaySeName};
            // The first blow keeps the place that was asked for; later ones move sideways by half
            // to all of 0.35, so by 0.175 to 0.35, to hold the numbers apart.
            if (part > 0) number.place.x += getPopRandomVector().x * randomRange(0.5f, 1.0f);
            // A device that strikes many: not all numbers in the same moment.
            if (number.isScattered && blow.record->GetDamageTargets(-1).size() > 1)
                number.delay = randomRange(0.0f, 0.35f);
            room<BattlePopUps>().popDamageObject(*target, hit, number);
            target->BattleSvtData()->SetAdjustment({hit->critical, hit->weak, hit->regist, hit->noDamage, hit->offSet});
        }
        // Outside the check for an actor on purpose: a hit on somebody who isn't on the field
        // still has to take effect.
        seen.push_back(hit);
    }
    return seen;
}
// Lets the blow take effect once its number has popped: gauges, messages and stars first, then
// showHit. The order matters, as the messages depend on how the target stood before this blow.
void BattleHits::ShowDamageViewAfter(const Blow& blow, const Hits& seen, int32_t index) {
    auto& record = *blow.record;
    auto attacker = data().getServantData(record.actorId);
    for (auto& hit : seen) {
        auto defender = data().getServantData(hit->targetId);
        if (attacker) attacker->updateNpGauge(hit->atknplist, index);
        if (defender) defender->updateNpGauge(hit->defnplist, index);
        // Asked before showHit, so the blow that fells a target raises no message yet; the next
        // one on him does.
        if (defender && defender->IsDisplayDead())
            defender->isShiftableServant() ? perf().infoComp->showOverGaugeMessage(record)
                                           : perf().infoComp->showOverKillMessage(record);
        auto target = perf().getServantActor(hit->targetId);
        // Stars fall only for an attacker of the player's side, and only from a target that has an
        // actor, because they start from its place.
        int32_t stars = target && attacker && attacker->checkPlayer() ? hit->getCriticalPointCount(index) : 0;
        for (; stars > 0; --stars) room<BattleDrops>().dropCriticalPoint(target->getCriterialPos());
        perf().showHit(record, *hit, index);
    }
    perf().updateStatus();
}
// Each place once, in an order that changes, and never the same one twice.
Vec3 BattleHits::getPopRandomVector() {
    // Kept before the shuffle overwrites the array. The index moves on before it is read, so after
    // initRandomVector the first place given out is the second in the array.
    auto before = wkRandomVector[wkRandomIndex];
    if (++wkRandomIndex < wkRandomVector.size()) return wkRandomVector[wkRandomIndex];
    std::vector<Vec3> mixed(wkRandomVector.begin(), wkRandomVector.end());
    std::ranges::copy(BasicHelper::Shuffle(mixed), wkRandomVector.begin());
    // If the shuffle has put the last used place first, the round starts at 1. The four places
    // differ, so the one at 1 cannot be the same again.
    wkRandomIndex = wkRandomVector[0] == before ? 1 : 0;
    return wkRandomVector[wkRandomIndex];
}

// ---- effects on the struck
GameObject* BattleHits::onField(GameObject* effect, GameObject& node) {
    // Takes null and gives it back, so callers can pass on whatever they got. The effect hangs on
    // the field and not on the node, so it stays where the blow landed when the target moves. It
    // is activated last, once place and layer are right.
    if (!effect) return nullptr;
    effect->parent(perf().root_field);
    effect->layerOfAll(layerOf("Battle2D"));
    effect->position(node.position());
    effect->isActive(true);
    return effect;
}
// A slot that is negative or beyond the list gets the common effect. With a list of two, slot 1
// has its own and slot 2 falls back, and an empty list always does.
static int32_t chosen(const std::vector<int32_t>& bySlot, int32_t slot, int32_t otherwise) {
    return slot >= 0 && size_t(slot) < bySlot.size() ? bySlot[size_t(slot)] : otherwise;
}
// Zero stands for a hit that nothing has held off, and also for a state not named here;
// placeEffects shows a guard only for ids above zero.
static int32_t protectionEffect(const BattleHits::Hit& hit) {
    using Type = BattleActionData::DamageHitType;
    switch (hit.hitStates) {
    case Type::NORMAL: return 0;
    case Type::INVINCIBLE:
        return ConstantMaster::getValue(hit.isSpecialInvincible ? "BATTLE_EFFECT_ID_SPECIAL_INVINCIBLE"
                                                                : "BATTLE_EFFECT_ID_INVINCIBLE");
    case Type::AVOIDANCE: return ConstantMaster::getValue("BATTLE_EFFECT_ID_AVOIDANCE");
    case Type::PIERCE_INVINCIBLE: return ConstantMaster::getValue("BATTLE_EFFECT_ID_INVINCIBLE_PIERCE");
    case Type::BREAK_AVOIDANCE: return ConstantMaster::getValue("BATTLE_EFFECT_ID_AVOIDANCE_PIERCE");
    }
    return 0;
}
void BattleHits::placeEffects(const Blow& blow, const Hit& hit) {
    auto& asked = blow.asked;
    auto target = perf().getServantActor(hit.targetId);
    // Whoever is hidden gets no effects, yet his numbers and damage come all the same, through
    // showDamageView.
    if (!target || !target->get<ActorLooks>()->IsVisible()) return;
    auto& node = getNodeFromLvName(target, asked.attachNodename, -1, false);
    if (int32_t id = protectionEffect(hit); id > 0) {
        auto guard = onField(BattleEffectUtility::getEffectObject(id, &target->gameObject(), true, true), node);
        // The constant is text. When it is absent -0.25 is used, and text that does not begin with
        // a number counts as 0 here, which leaves the guard at the node.
        float nearer = float(std::atof(
            table<ConstantStrMaster>().GetValue("EFFECT_INVINCIBLE_AVOID_OFFSET_Z").value_or("-0.25").c_str()));
        if (guard) guard->position(guard->position() + Vec3(0, 0, nearer));
        if (guard && !target->IsEnemy() && !asked.isTreasureDevice) guard->localEulerAngles(TURNED);
    }
    int32_t slot = data().getServantIndex(target->IsEnemy(), hit.targetId);
    // With both at -1 the graph wants no effect, and then the lists by slot are not looked at
    // either.
    if (asked.nomalEffectId != -1 || asked.criticalEffectId != -1) {
        int32_t id = hit.critical ? chosen(asked.changeMultipleCriticalEffectId, slot, asked.criticalEffectId)
                                  : chosen(asked.changeMultipleEffectId, slot, asked.nomalEffectId);
        onField(BattleEffectUtility::getEffectObject(id, blow.actObj, false, true), node); // heard with its number
    }
    // For sphitEffectId, -1 means none, 0 the common effect from the resources, and other values
    // an effect of its own. A treasure device shows none of them.
    if (!hit.sphit || asked.isTreasureDevice || hit.sphitEffectId == -1) return;
    onField(hit.sphitEffectId == 0 ? BattleEffectUtility::spawn(Resources::object("effect/ef_hit_special"))
                                   : BattleEffectUtility::getEffectObject(hit.sphitEffectId, blow.actObj, true, true),
            node);
}
Task BattleHits::showAllHits(Ref<BattleActionData> record) {
    auto actor = Ptr<GameObject>(perf().getServantGameObject(record->actorId));
    int32_t hits = record->hitCount();
    // Without hits ShowDamage is never called, and so neither is showAround; both halves of the
    // buffs and heals must be asked for here or they would not take effect.
    if (hits == 0) ShowAll(actor, {.record = record}), ShowAll(actor, {.record = record, .isCommandAfter = true});
    for (int32_t hit = 0; hit < hits; ++hit) {
        // Passing as a treasure device keeps the special hit's effect away and leaves a guard
        // unturned. The numbers don't scatter, because isRandomDamage stays false.
        ShowDamage(actor, {.nomalEffectId = PLAIN_HIT,
                           .criticalEffectId = PLAIN_CRITICAL_HIT,
                           .attachNodename = "en_body",
                           .startValue = hit,
                           .isTreasureDevice = true});
        co_await seconds(HIT_INTERVAL);
    }
    co_await seconds(0.4);
}
void BattleHits::slientDead(GameObject* actObj) {
    auto record = perf().recordOf(actObj);
    auto attacker = actObj ? actObj->get<BattleActorControl>() : nullptr;
    if (!record || !attacker) return;
    auto targets = record->GetDamageTargets(-1);
    for (auto actor : room<BattleActors>().all()) {
        auto& combatant = *actor->BattleSvtData();
        // Only the side opposite the attacker counts, so somebody whom he has struck on his own
        // side still falls as usual. Whoever has guts left is not felled.
        bool isFelled = actor->IsEnemy() != attacker->IsEnemy() &&
                        std::ranges::find(targets, actor->uniqueID()) != targets.end() && !combatant.isAlive() &&
                        !combatant.isGuts();
        if (isFelled && combatant.checkSilentDeadType(*logic().LogicEnemeyAi()))
            actor->get<ActorDeath>()->setSlientDead();
    }
}

// ---- heals and buffs
bool BattleHits::IsHeal(int32_t funcIndex, Ref<BattleActionData> inActData) const {
    auto record = inActData ? inActData : perf().currentAction();
    return record && std::ranges::any_of(record->getHealList(funcIndex),
                                         [this](auto& heal) { return perf().getServantActor(heal->targetId); });
}
bool BattleHits::IsNoEffectBuff(GameObject* actObj, int32_t funcIndex, Ref<BattleActionData> inActData) const {
    // Falls back to the actor's own record, while IsHeal falls back to the one that plays. Without
    // a record both answer false.
    auto record = inActData ? inActData : perf().recordOf(actObj);
    return record && std::ranges::any_of(record->getBuffList(funcIndex), &Buff::IsNoEffect);
}
// With an interval of 0.5 and a delayNum of 200, three effects on a free target come after 0.2,
// 0.7 and 1.2 s, and he is reserved until 1.7. A display that starts 0.3 s later therefore gets
// 1.4. Delays in popTiming count from the moment of the call, so one object must serve one moment
// only.
float DisplayEffectInheritData::GetNextEffectDelay(BattleServantData& target, int32_t delayNum) {
    float now = float(world().clock.time);
    auto known = popTiming.find(target.uniqueId);
    float delay = known != popTiming.end() ? known->second : std::max(target.nextPossibleTimePopEffect - now, 0.0f);
    // The entry's own delay, in milliseconds, counts only for the first effect of a display on a
    // target who is free; otherwise the queue decides.
    if (known == popTiming.end() && delay == 0) delay = float(delayNum) / 1000;
    popTiming[target.uniqueId] = delay + EffectInterval;
    target.nextPossibleTimePopEffect = now + delay + EffectInterval;
    return delay;
}
void BattleHits::ShowAll(GameObject* actObj, const Entries& asked) {
    auto entries = asked;
    if (!entries.record) entries.record = perf().recordOf(actObj);
    if (!entries.record) return;
    // Lives only until this call returns, which is enough, as the delays are worked out here and
    // showLater drops the pointer.
    DisplayEffectInheritData own(room<BattleRecords>().GetEffectIntervalByFuncNum(entries.functionIndex));
    if (!entries.inherit) entries.inherit = &own;
    for (auto& entry : entries.record->GetExecOrderArray(entries.functionIndex)) {
        auto buff = entry.as<Buff>();
        auto heal = entry.as<Heal>();
        // Damage entries are neither buff nor heal and drop out here, so schedule can rely on
        // having one of the two.
        bool isMeant = buff ? entries.kind != Kind::HEALS && !buff->isShown
                            : heal && entries.kind != Kind::BUFFS && !heal->isShown;
        if (isMeant && (buff ? buff->isCommandAfter : heal->isCommandAfter) == entries.isCommandAfter)
            schedule(actObj, entries, entry);
    }
}
// At the next free moment of its target. What nobody sees takes no time.
void BattleHits::schedule(GameObject* actObj, const Entries& entries, const Ref<BattleActionData::BaseData>& entry) {
    auto buff = entry.as<Buff>();
    auto heal = entry.as<Heal>();
    auto target = data().getServantData(buff ? buff->targetId : heal->targetId);
    bool isSeen = buff ? !buff->isHideEffect && buff->popLabel && !buff->popLabel->empty() : heal->CheckExecHeal();
    float delay =
        target && isSeen ? entries.inherit->GetNextEffectDelay(*target, buff ? buff->popDelay : heal->popDelay) : 0;
    run(showLater(actObj, entries, entry, delay));
}
Task BattleHits::showLater(Ptr<GameObject> actObj, Entries entries, Ref<BattleActionData::BaseData> entry,
                           double delay) {
    entries.inherit = nullptr; // it may be gone by then
    auto buff = entry.as<Buff>();
    auto heal = entry.as<Heal>();
    auto target = data().getServantData(buff ? buff->targetId : heal->targetId);
    // Copied before the wait, because ShowDamage clears the target's notes as soon as it has
    // scheduled its entries.
    auto adjustments = target ? target->GetAdjustments() : Adjustments(); // of the numbers of this moment
    if (delay > 0) co_await seconds(delay);
    // Asked again after the wait: another display may have shown the same entry in the meantime,
    // and it must not take effect twice.
    if (buff && !buff->isShown) ShowBuffEffectProc(actObj, entries, *buff, adjustments);
    if (heal && !heal->isShown) ShowHealEffectProc(actObj, entries, *heal, adjustments);
}
// Somebody else gets the like with the same record.
static bool isSeen(const Buff& buff) { return !buff.popLabel.value_or("").empty(); }
static bool isSeen(const Heal& heal) { return heal.healPoint > 0; }
template<class Entry> static bool isShared(BattleActionData& record, const Entry& shown) {
    // Searches all functions of the record, but compares buffs only with buffs and heals with
    // heals. Another target's buff counts even when its label says something else.
    return std::ranges::any_of(record.GetExecOrderArray(-1), [&](auto& entry) {
        auto other = entry.template as<Entry>();
        return other && other->targetId != shown.targetId && isSeen(*other);
    });
}
void BattleHits::ShowHealEffectProc(GameObject* actObj, const Entries& entries, Heal& heal,
                                    const Adjustments& adjustments) {
    auto actor = perf().getServantActor(heal.targetId);
    auto combatant = data().getServantData(heal.targetId);
    if (combatant && heal.healPoint > 0 && combatant->IsDisplayDead() && combatant->isShiftableServant())
        perf().infoComp->hideOverGaugeMessage();
    if (actor && perf().reaches(*entries.record, heal)) {
        if (heal.effect) ShowBuffEffectProc(actObj, entries, *heal.effect, adjustments);
        room<BattlePopUps>().popHealObject(*actor, heal, entries.record->npPer, adjustments,
                                           isShared(*entries.record, heal));
    }
    // Outside the condition above: the heal changes the battle even when its target isn't on the
    // field to show it.
    perf().showHeal(*entries.record, heal);
    perf().updateStatus();
}
// The branches decide only what is seen. Whichever is taken, the steps from showBuff on run, so
// the battle changes even for a hidden buff, an absent actor or a target who is already down.
void BattleHits::ShowBuffEffectProc(GameObject* actObj, const Entries& entries, Buff& buff,
                                    const Adjustments& adjustments) {
    auto actor = perf().getServantActor(buff.targetId);
    auto combatant = data().getServantData(buff.targetId);
    bool isTooLate = buff.IsCheckHideWhenDead && combatant && combatant->IsDisplayDead();
    bool isMarked = buff.statusEffectId != -1 && !entries.isTreasureDevice; // on its panel, not on the field
    // isTooLate implies that there is a combatant, so it can be used here unchecked. Whoever can
    // still rise is shown that the buff had no effect, by way of a record made for it.
    if (isTooLate && combatant->ExistsResurrection()) {
        auto nothing =
            logic().getNoEffectObject(buff.targetId, entries.functionIndex, buff.dataVals, entries.isCommandAfter);
        if (nothing)
            ShowAll(actObj, {.kind = Kind::BUFFS, .record = nothing, .isCommandAfter = entries.isCommandAfter});
    } else if (!isTooLate && buff.isBuffEffectTargetMaster) {
        perf().statusPerf->masterPerf->get<MasterBuffEffect>()->startMasterBuffEffect();
    } else if (!isTooLate && actor && isMarked && buff.popLabel) {
        perf().statusPerf->showSideEffect(&buff);
        showActivateSideEffect(entries.attachNodename);
    } else if (!isTooLate && actor && !isMarked && !buff.isHideEffect) {
        bool isReplaced = entries.overwriteEffectIds && !entries.overwriteEffectIds.isEmpty();
        // A replacement stands for a success only: with overwriteEffectIds given, a buff that
        // missed or had no effect shows nothing instead of them.
        auto effects = !isReplaced                      ? orEmpty(buff.effectList)
                       : buff.isMiss || buff.IsNoEffect ? Ids::empty()
                                                        : entries.overwriteEffectIds;
        for (int32_t id : actor->get<ActorLooks>()->IsVisible() ? effects : Ids::empty()) {
            auto effect = BattleEffectUtility::loadEffectToNode(&actor->gameObject(), id, &actor->gameObject(),
                                                                actor->getActorSvtId(), actor->getLimitCount(),
                                                                entries.buffOffset);
            if (!effect) continue;
            auto row = table<BuffMaster>().getEntityFromId(buff.buffId);
            auto first = effect->get<EffectComponent>();
            if (first && row && row->effectId > 0 && row->iconId == buff.popIcon)
                first->SetBattleActor(actor->gameObject(), buff.popIcon);
            effect->layerOfAll(layerOf("Battle2D"));
            effect->isActive(true);
        }
        room<BattlePopUps>().popBuffLabel(*actor, buff, entries.popupOffset, entries.record->npPer, adjustments,
                                          isShared(*entries.record, buff));
    }
    perf().showBuff(*entries.record, buff);
    if (buff.procType == Buff::BuffProcType::UPDATE_CRITICAL) perf().updateCriticalPoint();
    if (buff.procType == Buff::BuffProcType::UPDATE_NP && combatant) combatant->updateNpGauge({buff.saveNpValue}, 0);
    // After showBuff, since the aura is chosen from the combatant as the buff has left him.
    if (actor && !isTooLate && (buff.auraEffectId > 0 || buff.isShowBuffAuraUpdate))
        actor->get<ActorAuras>()->setAddAura(actor->BattleSvtData());
    perf().updateStatus();
}
// Something that somebody carries has taken effect: a sign on whom the record aims at.
void BattleHits::showActivateSideEffect(const std::string& attachNode) {
    auto record = perf().currentAction();
    auto target = record ? perf().getServantActor(record->targetId) : nullptr;
    if (!target) return;
    auto sign =
        onField(BattleEffectUtility::loadActivateSideEffect(), getNodeFromLvName(target, attachNode, -1, false));
    if (sign && !target->IsEnemy()) sign->localEulerAngles(TURNED);
}

// ---- the end of a motion
bool BattleHits::isStillSeen() const {
    return isMultiHit() || perf().statusPerf->masterPerf->get<MasterBuffEffect>()->IsMasterBuffEffectPlaying();
}
void BattleHits::finishMotion(BattleActorControl& actor) {
    // Without blows or a master's effect in progress the motion ends at once. A 0 from run is
    // treated as nobody waiting, and the motion is ended here too, so that it isn't left open.
    if (!isStillSeen() || run(endWhenSeen(&actor)) == 0) actor.get<ActorMotions>()->endFinishMotion();
}
Task BattleHits::endWhenSeen(Ptr<BattleActorControl> actor) {
    co_await until([this] { return !isStillSeen(); });
    // The actor may have been removed during the wait. Then no motion can report the end, and the
    // record is closed directly, or the battle would wait for it.
    actor ? actor->get<ActorMotions>()->endFinishMotion() : perf().endActionData();
}
}
