// How the director plays action records. What an entry does to the battle happens in the moment it is seen.
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/view/label.h"
#include "game/battle/battle_logic.h"
#include "game/common/format_text.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"

namespace game {
using Buff = BattleActionData::BuffData;
using Heal = BattleActionData::HealData;

// Pale is for what comes to nothing or is weakened: an avoided or invincible hit, a resisted one,
// a missed buff. Gold marks criticals and drops, red a weak spot, green a heal.
static const Colour white{1, 0.98f, 0.92f, 1}, gold{1, 0.82f, 0.3f, 1}, green{0.5f, 1, 0.6f, 1},
    pale{0.75f, 0.82f, 1, 1}, red{1, 0.55f, 0.45f, 1};

// playRecord calls endActionData itself when it is through. If run gives back 0, that call can't
// be counted on, so the record is ended here and the battle doesn't wait for it.
void BattlePerformance::perform(const Ref<BattleActionData>& record) {
    if (run(playRecord(record), "record") == 0) endActionData(); // nobody sees it
}
// The record is taken by value, so the coroutine holds its own reference through all waits. What
// is opened before the try is closed after it in reverse order: speed, device, then device, speed.
Task BattlePerformance::playRecord(Ref<BattleActionData> record) {
    beginSpeed(*record);
    if (record->isTypeTA()) startUltimar(*record);
    try {
        // A record without operation skips the showing, but still passes through the speed changes
        // and endActionData.
        if (!record->NoOperation()) co_await showRecord(record);
    } catch (const std::exception& failure) {
        // The failure stops here so that the lines below still run. Otherwise the changed speed
        // would stay and the battle would wait for an endActionData that doesn't come.
        engine::log::error(std::string("an action cannot be shown: ") + failure.what());
    }
    if (record->isTypeTA()) endUltimar();
    endSpeed(*record);
    endActionData();
}

// ---- the game's speed: some deaths and devices play unhurried, falling enemies may be hurried
void BattlePerformance::beginSpeed(const BattleActionData& record) {
    // Records may name an actor who has no data, so each use below tests for null. In a death,
    // speed1_dead comes before isSkipDead: a fighter with both dies unhurried.
    auto combatant = data->getServantData(record.actorId);
    if (record.isDeadMotion()) {
        if (skipArea) skipArea->isActive(true);
        if (combatant && combatant->checkScriptValue("speed1_dead", 1))
            logic->resetTimeAcceleration(false);
        else if (data->isSkipDead(combatant))
            logic->setTimeAcceleration(true);
    } else if (record.isTypeTA() && combatant && combatant->checkScriptValue("speed1_treasure_device", 1)) {
        logic->resetTimeAcceleration(false);
    }
    // This stands outside the chain above, so a forced record gets it in addition to what a death
    // or device has set.
    if (record.isForcedSpeedOne) logic->SetTimeAccelerationFirst();
}
// Asks the same questions as beginSpeed in the same order and makes the opposite call with the
// same flag. The two must be changed together, or a speed set at the start isn't taken back.
void BattlePerformance::endSpeed(const BattleActionData& record) {
    auto combatant = data->getServantData(record.actorId);
    if (record.isDeadMotion()) {
        if (skipArea) skipArea->isActive(false);
        if (combatant && combatant->checkScriptValue("speed1_dead", 1))
            logic->setTimeAcceleration(false);
        else if (data->isSkipDead(combatant))
            logic->resetTimeAcceleration(true);
    } else if (record.isTypeTA() && combatant && combatant->checkScriptValue("speed1_treasure_device", 1)) {
        logic->setTimeAcceleration(false);
    }
    if (record.isForcedSpeedOne) logic->resetTimeFirstAcceleration();
}
// Hurries the death in progress. Nothing happens without a current record, for one of the player's
// own, or for an enemy whose script asks for speed1_dead or NoSkipDead.
void BattlePerformance::skipDead() {
    auto& record = currentAction();
    auto fallen = record ? data->getServantData(record->actorId) : nullptr;
    if (!fallen || !fallen->isEnemy || fallen->checkScriptValue("speed1_dead", 1) ||
        fallen->checkScriptValue("NoSkipDead", 1))
        return;
    data->systemflg_skipDeadtemp = true;
    logic->setTimeAcceleration(true);
}

// The first time, a device plays unhurried; later as the player and its owner's setting have it.
void BattlePerformance::startUltimar(const BattleActionData& record) {
    // Set before the early return for a missing owner, so that endUltimar then finds USUAL and
    // takes nothing back.
    deviceSpeed_ = DeviceSpeed::USUAL;
    // One with several sequences draws anew each time, and keeps to it until the record ends.
    if (auto device = DataManager::getMasterData<TreasureDvcMaster>().getEntityFromId(record.treasureDvcId))
        device->resetCacheRandomSeqId();
    auto owner = data->getServantData(record.actorId);
    if (!owner) return;
    // The first case that fits wins: first time, then fixed, then constant.
    // IsOnlyFirstForcedOneSpeed holds whatever the player's option says, while CheckFirstNpPlay
    // counts only with that option off.
    if (owner->IsOnlyFirstForcedOneSpeed() || (!OptionManager::GetTDPlaySpeed() && owner->CheckFirstNpPlay(*data))) {
        deviceSpeed_ = DeviceSpeed::FIRST_TIME;
        logic->SetTimeAccelerationFirst();
    } else if (owner->IsNpEffectSpeedFix()) {
        deviceSpeed_ = DeviceSpeed::FIXED;
        logic->SetTimeAccelerationFix();
    } else if (data->systemflg_TdConstantvelocity) {
        deviceSpeed_ = DeviceSpeed::CONSTANT;
        logic->resetTimeAcceleration(false);
    }
}
void BattlePerformance::endUltimar() {
    // The choice made in startUltimar is remembered rather than worked out again, so exactly that
    // one is undone. The exchange puts USUAL back at once, and a second call does nothing.
    switch (std::exchange(deviceSpeed_, DeviceSpeed::USUAL)) {
    case DeviceSpeed::FIRST_TIME: logic->resetTimeFirstAcceleration(); break;
    case DeviceSpeed::FIXED: logic->resetTimeFixAcceleration(); break;
    case DeviceSpeed::CONSTANT: logic->setTimeAcceleration(false); break;
    case DeviceSpeed::USUAL: break;
    }
}

// ---- one record
Task BattlePerformance::showRecord(Ref<BattleActionData> record) {
    if (record->isSystem()) {
        // A negative systemTime means the usual SYSTEM_TIME; 0 is a time of its own and isn't
        // replaced.
        co_await seconds(record->systemTime >= 0 ? record->systemTime : SYSTEM_TIME);
        co_return;
    }
    if (record->isEnemyMaster()) {
        if (record->isTypeEnemySpellCutIn()) logic->StartEnemyCommandSpellEffect();
        co_await seconds(0.5);
        co_return;
    }
    auto actor = getServantActor(record->actorId);
    if (record->isDeadMotion()) {
        if (actor && !actor->getServantData()->isDeadStand()) actor->playDead();
        // One icon pops for each entry of the droplist, so three drops give three. IsAlreadyDrop
        // keeps them from popping again.
        if (actor && actor->getServantData()->droplist && !actor->getServantData()->IsAlreadyDrop) {
            for (size_t i = 0; i < actor->getServantData()->droplist.size(); ++i)
                popIcon(*actor, "two-coins", gold, dropLabel->gameObject());
        }
        // The wait doesn't depend on the actor: a death without a figure on the field takes as
        // long as one with it.
        co_await seconds(BattleActorControl::DEAD_TIME);
        co_return;
    }
    if (record->motionname == "MOTION_BACK") {
        if (actor) actor->backStep();
        co_await seconds(BattleActorControl::STEP_TIME);
        co_return;
    }
    auto skill = record->skillInfo
                     ? DataManager::getMasterData<SkillMaster>().getEntityFromId(record->skillInfo->skillId())
                     : nullptr;
    // The first text that isn't empty wins: the motion's message, the skill's message, the skill's
    // name from the master data. With none of them an empty message is shown.
    showMessage(!record->motionMessage.empty()  ? record->motionMessage
                : !record->skillMessage.empty() ? record->skillMessage
                : skill                         ? skill->getName()
                                                : "");
    PlayAnySkillVoice(*record);
    co_await showSideEffects(record, When::ATTACK_BEFORE);
    if (!record->getDamageList(-1).isEmpty()) {
        co_await showAttack(record);
    } else {
        // A record without damage gets the casting pose only if it has entries to show. Those with
        // isCommandAfter unset come first, the others in the second pass.
        if (actor && !record->GetExecOrderArray(-1).isEmpty()) actor->playSpell();
        co_await showEntries(record, record, false);
        co_await showEntries(record, record, true);
    }
    co_await showSideEffects(record, When::ATTACK);
    co_await showSideEffects(record, When::DAMAGE);
}

// The actor is kept as a Ptr and tested again after the cut-in, because the coroutine was
// suspended in between.
Task BattlePerformance::showAttack(Ref<BattleActionData> record) {
    auto damages = record->getDamageList(-1);
    auto actor = Ptr<BattleActorControl>(getServantActor(record->actorId));
    // Needs at least one damage; showRecord calls this only when the list isn't empty.
    auto target = getServantActor(damages[0]->targetId);
    if (record->isTypeTA()) {
        if (actor) co_await showDeviceCutIn(actor->getServantData());
        // The step towards the target is for a single damage outside a device. With three targets,
        // or with the one target's figure missing, the actor casts from where he stands.
        if (actor) actor->playSpell();
    } else if (actor && target && damages.size() == 1) {
        actor->stepTo(*target);
        co_await seconds(BattleActorControl::STEP_TIME);
    } else if (actor) {
        actor->playSpell();
    }
    co_await showEntries(record, record, false);
    int32_t hits = 0;
    // The longest series sets the number of beats. With attack counts of 2 and 5 there are five
    // beats, and the first target takes part in the first two.
    for (auto& damage : damages) hits = std::max(hits, damage->getAttackCount());
    for (int32_t hit = 0; hit < hits; ++hit) {
        showHits(*record, hit);
        co_await seconds(HIT_INTERVAL);
    }
    co_await seconds(0.25);
    co_await showEntries(record, record, true);
}
// One beat for all targets together: a single sound, then each damage that still has a hit with
// this number.
void BattlePerformance::showHits(BattleActionData& record, int32_t hit) {
    SoundManager::playSe("Battle", "ba1");
    for (auto& damage : record.getDamageList(-1)) {
        if (hit >= damage->getAttackCount()) continue;
        if (auto target = getServantActor(damage->targetId)) {
            if (damage->getInvincible()) {
                popLabel(*target, text("BATTLE_POP_INVINCIBLE"), pale);
            } else if (damage->getAvoidance()) {
                popLabel(*target, text("BATTLE_POP_AVOIDANCE"), pale);
            } else {
                target->playDamage();
                if (data->isPlayerID(record.actorId) && damage->getCriticalPoint(hit))
                    popIcon(*target, "star", white, starLabel->gameObject());
                // Critical goes before weak and weak before resisted, here and in the title below.
                // A critical hit on a weak spot is therefore gold and called critical.
                auto colour = damage->critical ? gold : damage->weak ? red : damage->regist ? pale : white;
                popLabel(*target, formatText("{0:N0}", damage->getDamage(hit)), colour, damage->critical ? 34 : 26);
                const char* title = damage->critical ? "BATTLE_POP_CRITICAL"
                                    : damage->weak   ? "BATTLE_POP_WEAK"
                                    : damage->regist ? "BATTLE_POP_RESIST"
                                                     : nullptr;
                if (title && hit == 0) showMessage(text(title));
            }
        }
        // Called even if the target has no figure or the hit was avoided, since the battle's own
        // account of the hit must not depend on what could be drawn.
        showHit(record, *damage, hit);
    }
}

// Buffs and heals in the order in which they were made: those on different combatants at once, those on the same one
// after each other.
Task BattlePerformance::showEntries(Ref<BattleActionData> record, Ref<BattleActionData> entriesOf,
                                    bool isCommandAfter) {
    // The time from which each target can take its next label. With an interval of 0.5 and entries
    // for A, B, A at time 10, A and B pop at 10 and the second A at 10.5.
    std::map<int32_t, double> freeAt;
    bool hasPopped = false;
    auto now = [] { return world().clock.time; };
    for (auto& entry : entriesOf->GetExecOrderArray(-1)) {
        auto buff = entry.as<Buff>();
        auto heal = entry.as<Heal>();
        if ((buff ? buff->isCommandAfter : heal && heal->isCommandAfter) != isCommandAfter) continue;
        int32_t targetId = buff ? buff->targetId : heal ? heal->targetId : -1;
        auto text = buff ? buff->popLabel.value_or("") : formatText("+{0:N0}", heal ? heal->healPoint : 0);
        // This decides about the label alone. A hidden or wordless entry still reaches showBuff or
        // showHeal below, without a wait.
        bool isSeen = !text.empty() && !(buff && buff->isHideEffect) && !(heal && !heal->CheckExecHeal());
        if (isSeen && getServantActor(targetId)) {
            if (double wait = freeAt[targetId] - now(); wait > 0) co_await seconds(wait);
            freeAt[targetId] = now() + POP_LABEL_INTERVAL;
            // Looked up again, as the figure found before the wait may have left the field
            // meanwhile.
            if (auto target = getServantActor(targetId))
                popLabel(*target, text, heal ? green : buff->isMiss ? pale : white, 22);
            hasPopped = true;
        }
        if (buff) showBuff(*record, *buff);
        if (heal) showHeal(*record, *heal);
    }
    // Gives the last label its time before the next step; a pass that showed nothing costs none.
    if (hasPopped) co_await seconds(POP_LABEL_INTERVAL);
}
// The entries come from the side effect, but showBuff and showHeal are given the main record. Each
// effect is finished, both passes, before the next begins.
Task BattlePerformance::showSideEffects(Ref<BattleActionData> record, When when) {
    for (auto& effect : record->getSideEffectList(when)) {
        co_await showEntries(record, effect, false);
        co_await showEntries(record, effect, true);
    }
}
}
