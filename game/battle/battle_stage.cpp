/*
 * Plays the action records of a battle one after another, applies to the combatants what they did,
 * and then asks the rules for more. Records enter through addActionData or playActionData, pump
 * takes them off the queue, and endActionData settles each and pumps again. Entries carry marks
 * such as isShown, so settle applies just what wasn't shown before. join must come first, since
 * the rest works on data and logic. The later functions spread the stars and pass the player's
 * cards and answers to the rules.
 */
#include "game/battle/battle_stage.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"

namespace game {
FIELDS(BattleStage, data, logic)
CALLABLE(BattleStage, playerTactics, endActionData, waitReady, leaveBattle)

using Damage = BattleActionData::DamageData;
using Buff = BattleActionData::BuffData;
using Heal = BattleActionData::HealData;
using When = BattleActionData::ACTTYPE;

// Ties the parts together both ways: data and logic know each other, share one state machine and
// reach the stage through perf.
void BattleStage::join(GameObject& rules) {
    data = rules.get<BattleData>();
    logic = rules.get<BattleLogic>();
    data->fsm = logic->fsm = rules.get<StateMachine>();
    data->logic = logic;
    logic->data = data;
    data->perf = logic->perf = this;
}

// ---- the queue
void BattleStage::addActionData(In<BattleActionData> record) {
    // A record may bring followers; they are queued right behind it. The results are saved now,
    // while they are those of this record, and are reflected when it ends.
    for (auto each = record; each; each = each->afterActionData) {
        each->saveServantLogicResult(*data);
        queue_.push_back(each);
    }
}
void BattleStage::addActionData(const BattleActionData::Records& records) {
    for (auto& record : records) addActionData(record);
}
void BattleStage::playActionData(In<BattleActionData> record) {
    addActionData(record);
    // While another record is current, its end pumps the queue and reaches this one in turn.
    if (!current_) pump();
}
// Records and the engine call each other in turn; here that is a loop, however long the battle.
void BattleStage::pump() {
    // A call from inside the loop just leaves this wish and returns; the outer loop then makes
    // another round. Without that, each record would add to the call stack.
    isWanted_ = true;
    if (isPumping_) return;
    isPumping_ = true;
    while (std::exchange(isWanted_, false)) {
        if (queue_.empty()) {
            // The rules may queue records and call pump from in here. If they don't, nothing is
            // wanted and the loop ends.
            tellEngine();
            continue;
        }
        current_ = queue_.front();
        queue_.pop_front();
        try {
            current_->PreActionProcess(*data);
            data->setLastActionActor(current_);
            perform(current_);
        } catch (const std::exception& failure) {
            engine::log::error(std::string("an action cannot be shown: ") + failure.what());
            // If the record had already been ended before the failure, current_ is null and must
            // not be ended twice.
            if (current_) endActionData();
        }
    }
    isPumping_ = false;
}
// The engine goes on with its next task or step. One that fails is left out: the battle must not stand still.
void BattleStage::tellEngine() {
    try {
        logic->endActionData();
    } catch (const std::exception& failure) {
        engine::log::error(std::string("a task of the battle fails: ") + failure.what());
        // The failed work is either the task in front or, with no tasks, the step at logicindex.
        // Skipping it keeps the next round from failing on the same one.
        if (logic->list_logic.empty())
            ++logic->logicindex;
        else
            logic->list_logic.pop_front();
        isWanted_ = true;
    }
}
// Takes no time here: the record ends at once, and settle does all that it has to show.
void BattleStage::perform(const Ref<BattleActionData>&) { endActionData(); }

// A device whose end comes later leaves everybody the HP that it has shown.
static bool endsLater(const BattleActionData& record) {
    auto device = record.isTypeTA() ? table<TreasureDvcMaster>().getEntityFromId(record.treasureDvcId) : nullptr;
    return device && device->IsDelayEnd();
}
void BattleStage::endActionData() {
    // Taken out first, so a second call for the same record finds null and does nothing.
    auto record = std::exchange(current_, nullptr);
    if (!record) return;
    try {
        recordEnds(*record);
        if (record->isEndCamera()) sendCameraEvent(*record->getEndCamera());
        // Once wanted, the redraw stays wanted, whatever later records say.
        redrawCommandCard = redrawCommandCard || record->redrawCommandCard;
        settle(*record);
        // The record may have changed whom an aura reaches, so the holders renew their lists after
        // settling.
        for (auto& combatant : data->getFieldServantList()) {
            if (!combatant->BuffData()->checkAuraBuff()) continue;
            combatant->BuffData()->updateAuraBuffList();
            combatant->updateBuff(true);
        }
        // Must come before the line below, which would otherwise set the saved results although
        // the device isn't over.
        if (endsLater(*record)) record->servantLogicResultClear();
        record->reflectServantLogicResult(*data);
    } catch (const std::exception& failure) {
        engine::log::error(std::string("an action cannot be settled: ") + failure.what());
    }
    // Reached after a failure as well, so that the queue goes on.
    pump();
}

// ---- what records do
void BattleStage::refresh(BattleServantData& combatant) {
    combatant.updateResultState();
    combatant.updateConditionsBuff(data->getQuestIndividualities(), *logic);
    combatant.updateBuff(false);
}
void BattleStage::showHit(BattleActionData& record, Damage& damage, int32_t hit) {
    // Each hit counts once and in rising order. If 2 of 3 hits were shown, settle's calls for hits
    // 0 and 1 return here and only hit 2 still does damage.
    if (hit < damage.shownHits || hit >= damage.getAttackCount()) return;
    damage.shownHits = hit + 1;
    auto attacker = data->getServantData(record.actorId), defender = data->getServantData(damage.targetId);
    // Only attackers of the player's side earn stars; they are added one by one.
    if (attacker && attacker->checkPlayer()) {
        for (int32_t star = damage.getCriticalPointCount(hit); star > 0; --star) data->addCriticalPoint(1);
    }
    data->addDamage(damage.targetId, damage.getDamage(hit), damage.noAccumulation);
    if (defender) refresh(*defender);
}
void BattleStage::showBuff(BattleActionData&, Buff& buff) {
    // The mark is set before anything else, so a buff takes effect once even if it is asked for
    // again.
    if (std::exchange(buff.isShown, true)) return;
    auto target = data->getServantData(buff.targetId);
    // Done before the returns below: the buff no longer waits to be shown, even if its target is
    // dead and shows nothing.
    if (target) std::erase(target->BuffData()->unfixedBuffList.own(), buff.addOrder);
    if (buff.IsCheckHideWhenDead && target && target->IsDisplayDead()) return;
    buff.ExecAfterEffectProc(*data);
    if (!target) return;
    // Instant death is dealt as damage worth all the HP that is left.
    if (buff.procType == Buff::BuffProcType::INSTANT_DEATH)
        data->addDamage(buff.targetId, target->getNowHp(), buff.noAccumulation);
    if (buff.isUpdateShowBuffAfter) {
        refresh(*target);
        target->updateHp();
    }
    logic->updateEnemyTargetLogic();
}
bool BattleStage::reaches(const BattleActionData& record, const Heal& heal) const {
    auto target = data->getServantData(heal.targetId);
    // One who is shown as dead can be healed only if another form follows or the record revives.
    return target && heal.CheckExecHeal() &&
           (!target->IsDisplayDead() || target->isShiftableServant() || record.isRevival);
}
void BattleStage::showHeal(BattleActionData& record, Heal& heal) {
    // The heal is marked first, so one that doesn't reach its target isn't tried again later.
    if (std::exchange(heal.isShown, true) || !reaches(record, heal)) return;
    auto target = data->getServantData(heal.targetId);
    // The effect that belongs to the heal comes before the HP.
    if (heal.effect) showBuff(record, *heal.effect);
    data->addHeal(heal.targetId, heal.healPoint, true); // who can't be healed was asked when the amount was found
    refresh(*target);
    // A revived enemy is put back on the field without an overkill mark, and its count to the next
    // NP starts from the full number.
    if (record.isRevival && target->isEnemy) {
        data->raise(target);
        target->setOverKillTargetId(-1);
        target->nexttpturn = target->maxtpturn;
        reloadActor(target->uniqueId); // its old model has dissolved
    }
}
void BattleStage::dropItems(BattleServantData& fallen) {
    // The flag is set even without a list, so drops are handed out at most once for each fallen
    // combatant.
    if (std::exchange(fallen.IsAlreadyDrop, true) || !fallen.droplist) return;
    for (auto& drop : fallen.droplist) data->addDropItems(drop);
}

// Buffs and heals of one record, in the order in which they were made.
void BattleStage::show(BattleActionData& shown, BattleActionData& entriesOf, bool isCommandAfter) {
    for (auto& entry : entriesOf.GetExecOrderArray(-1)) {
        // The two casts exclude each other in effect: an entry that is neither buff nor heal is
        // passed over here.
        if (auto buff = entry.as<Buff>(); buff && buff->isCommandAfter == isCommandAfter) showBuff(shown, *buff);
        if (auto heal = entry.as<Heal>(); heal && heal->isCommandAfter == isCommandAfter) showHeal(shown, *heal);
    }
}
// Brings everything in the record to its end, in a fixed order: effects from before the attack,
// the record itself, effects of attack and damage, changes of members and forms, summons, ground,
// and the actor last.
void BattleStage::settle(BattleActionData& record) {
    auto showAll = [&](BattleActionData& entriesOf) {
        show(record, entriesOf, false);
        // Goes hit by hit over all targets: with two targets, hit 0 lands on both before hit 1 on
        // either. Targets with fewer hits are skipped by showHit.
        for (int32_t hit = 0, hits = entriesOf.hitCount(); hit < hits; ++hit) {
            for (auto& damage : entriesOf.getDamageList(-1)) showHit(entriesOf, *damage, hit);
        }
        show(record, entriesOf, true);
    };
    auto showSideEffects = [&](When when) {
        // Buffs and heals of a side effect are shown under the main record, whose isRevival
        // decides, while hits use the effect's own actor.
        for (auto& effect : record.getSideEffectList(when)) showAll(*effect);
    };
    showSideEffects(When::ATTACK_BEFORE);
    showAll(record);
    showSideEffects(When::ATTACK);
    showSideEffects(When::DAMAGE);

    for (auto& entry : record.getReplaceMember(-1)) showReplace(*entry);
    for (auto& entry : record.getTransformServant(-1)) {
        // The model is loaded anew only if the change was made in this call; one already shown has
        // its model.
        if (showTransform(*entry)) reloadActor(entry->uniqueId);
    }
    if (auto entry = record.getShiftServant(); entry && showShift(*entry)) reloadActor(entry->uniqueId);
    showSummons(record);
    if (auto ground = record.getChangeBg()) showGround(*ground);
    showActor(record);
}
void BattleStage::showReplace(BattleActionData::ReplaceMember& entry, std::function<void()> shown) {
    // When the swap is still to be made, logic gets the callback and calls for it; otherwise it is
    // called right away, so that whoever waits goes on.
    if (!std::exchange(entry.isShown, true)) return logic->replaceMember(&entry, std::move(shown));
    if (shown) shown();
}
void BattleStage::showSummons(BattleActionData& record, std::function<void(bool)> shown) {
    auto summoned = record.getSummonServant(-1);
    // The mark on the first entry stands for the whole group, since callServant takes the record
    // with all of them. The callback learns whether there was anybody to summon.
    if (!summoned.isEmpty() && !std::exchange(summoned[0]->isShown, true))
        return logic->callServant(&record, std::move(shown));
    if (shown) shown(!summoned.isEmpty());
}
bool BattleStage::showTransform(BattleActionData::TransformServant& entry) {
    auto combatant = data->getServantData(entry.uniqueId);
    if (!combatant || std::exchange(entry.isShown, true)) return false;
    // The combatant changes first, because the cards are then transformed to match it.
    combatant->changeTransformServant();
    data->transformSvtCommand(combatant);
    return true;
}
bool BattleStage::showShift(BattleActionData::ShiftServant& entry) {
    auto combatant = data->getServantData(entry.uniqueId);
    if (!combatant || !entry.isChange || std::exchange(entry.isShown, true)) return false;
    if (combatant->checkPlayer()) {
        // Both ids are the same: the combatant stays and just its cards are replaced, after which
        // the hand is set again.
        data->replaceCommandCard(combatant->uniqueId, combatant->uniqueId);
        logic->setDrawCard();
    }
    return true;
}
void BattleStage::showGround(BattleActionData::ChangeBg& entry) {
    if (!std::exchange(entry.isShown, true)) changeBg(entry.bgNo, entry.bgTp);
}
void BattleStage::showActor(BattleActionData& record) {
    auto actor = data->getServantData(record.actorId);
    // One mark for the whole record, as counting a device or its NP twice would be wrong.
    if (!actor || std::exchange(record.isActorSettled, true)) return;
    if (record.isDeadMotion()) {
        actor->playDead();
        dropItems(*actor);
        // One who waits in death loses active buffs and auras, so the latter no longer reach
        // others.
        if (actor->isDeadWait()) {
            actor->BuffData()->clearActiveBuff();
            actor->BuffData()->clearAuraBuff();
        }
    }
    if (record.motionname == "MOTION_APP") actor->changeAppearanceId();
    if (record.isTypeTA()) {
        actor->SaveFirstNpPlay(*data);
        // The exchange empties tmpNp, so the gain is added once: np 0 with tmpNp 20 becomes 20 and
        // 0.
        actor->changeNp(actor->np + std::exchange(actor->tmpNp, 0), false); // gained while its device played
        ++actor->playedNPCount;
    }
}

// ---- the player's turn
void BattleStage::startTac(Event event) {
    // With no enemy left there is nothing to spread stars for, but the event is answered all the
    // same, or the state machine would wait.
    if (data->checkAliveEnemys()) spreadStars();
    answer(event);
}
void BattleStage::spreadStars() {
    // The flag is false after a return from the cards, so stars already spread aren't spread
    // again; handOverCards sets it for the next turn.
    if (!data->IsCalcStar()) return;
    if (!data->getCommandCriticals()) return logic->CalcCritical(true);
    // The turn was resumed, or a skill has won the last wave: the cards still have their stars, the counter the rest.
    checkCriticalPerfomance(data->getTotalCriticalPoint() > 0 || data->getCriticalPoint() > 0);
    SetBaseCommandCardData(data->draw_commandlist);
}
void BattleStage::SaveCriticalValue(const Cards& cards) {
    // Kept in the order of the cards, so each chance can be matched to its card by place.
    Ids chances = Ids::empty();
    for (auto& card : cards) chances.add(card->getCriticalPoint());
    data->setCommandCriticals(chances);
}
// A copy, because handOverCards later looks up the chosen places in it.
void BattleStage::setCommandCard(const Cards& cards, int32_t) { offered_ = cards.copy(); }
void BattleStage::backTacticalMode() {
    data->setCalcStarFlg(false);
    answer("CLOSE_COMMAND");
}
// Expects at least three places, each a valid index into the offered cards, in the order in which
// they were chosen.
void BattleStage::handOverCards(const Ids& places) {
    logic->setTimeAcceleration(false);
    world().clock.scale = data->systemflg_acceleration;
    data->setCalcStarFlg(true);
    Cards chosen = Cards::empty();
    for (int32_t place : places) {
        auto& card = offered_[size_t(place)];
        // A device is noted at its servant, an ordinary card at itself.
        if (card->isTreasureDvc())
            data->getServantData(card->uniqueId)->SetSelectedTreasureDevice();
        else
            card->SetSelectedType();
        chosen.add(card);
    }
    data->setCommandData(chosen);
    data->actionLogManager->addLogSelectTarget(data->GetTargetId());
    data->actionLogManager->addLogSelectCommand(places[0], places[1], places[2]);
    // A missing list is what makes spreadStars calculate anew in the next turn.
    data->setCommandCriticals({}); // the attacks still know each card's own chance
    data->ResetAllCriticalInfo();
    // Comes last, since the rules go on from here with the cards set above.
    logic->endSelectCommand();
}

// ---- the rest
void BattleStage::answer(const Event& event) {
    // An empty event means that nobody waits for an answer.
    if (!event.empty()) logic->sendFsmEvent(event);
}
Pause BattleStage::untilReady() {
    // If the stage is gone the wait counts as over, so that no task hangs on it.
    return until([stage = Ptr<BattleStage>(this)] { return !stage || stage->isReady(); });
}
Task BattleStage::waitReady() { co_await untilReady(); }
void BattleStage::play(Effect effect, Event event) {
    // The start and the end of a quest answer with END_PROC, whatever event was passed.
    answer(effect == Effect::QUEST_START || effect == Effect::QUEST_OVER ? "END_PROC" : event);
}
void BattleStage::startContinue(bool) { answer("NG"); } // nobody is there to go on
// Nobody is asked: the answer is yes, given before this returns.
void BattleStage::ask(const std::string&, std::function<void(bool)> answered) { answered(true); }
Value BattleStage::getBgSaveData() { return Value::dictionary({{"no", CurrentGroundNo}, {"type", CurrentGroundType}}); }
void BattleStage::setBgSaveData(const Value& saved) {
    auto no = saved.find("no"), type = saved.find("type");
    // Both keys are needed; if one is missing, the present ground stays.
    if (no && type) changeBg(int32_t(no->asInt()), int32_t(type->asInt()));
}
}
