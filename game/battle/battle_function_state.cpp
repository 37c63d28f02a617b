// Functions that give a combatant a buff or take buffs away.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/battle_utility.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/event/event_point_buff.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/user_event.h"

namespace game {
using VAL = DataVals::TYPE;
using BUFF = BuffList::TYPE;
using Buff = BattleBuffData::BuffData;
using State = Buff::STATEENUM;
using Entry = BattleActionData::BuffData;

// ---- whether the buff takes hold
namespace {
// Decides whether a buff takes hold on a combatant, builds and attaches it, and takes buffs away
// again. checkCondition only judges: it rolls the chance and notes in the target why it failed.
// functionAddState does no judging; it turns the value string into a buff, attaches it and brings
// everything that depends on it up to date. Both ways of changing buffs measure HP beforehand, so
// that the record can show the difference. One buff type, SKILL_RANK_UP, has an extra condition:
// at least one active skill must be changeable, so a combatant without skills is refused.
class SkillRankUpBuffProcess : public BaseBuffProcess {
public:
    bool CheckCondition(BattleActionData&, FunctionTargetCheck& target, BattleServantData& combatant) override {
        auto skills = combatant.getActiveSkillInfos();
        if (std::ranges::any_of(skills, [](In<BattleSkillInfoData> skill) { return skill->IsChangeable(); }))
            return true;
        target.invalidType = FuncInvalidType::NoEffect;
        return false;
    }
};
}
// Null means that the type has no condition of its own, and checkCondition then goes straight on
// to the roll's result.
Ref<BaseBuffProcess> BaseFunctionTypeProcess::MakeBuffProcess(BUFF type) const {
    if (type == BUFF::SKILL_RANK_UP) return make<SkillRankUpBuffProcess>();
    return nullptr;
}

// True if nothing may resist the buff, not that the buff is switched off. While a form changes
// this holds for passive buffs, and ProcActive takes it back: a passive function in a shift gives
// true, the same one with ProcActive gives false. IgnoreIndividuality gives true in either case.
bool BattleLogicFunction::isDisabledBuff(bool isShift, bool passive, const DataVals& vals) const {
    return vals.isParam(VAL::IgnoreIndividuality) ||
           (isShift && (passive || vals.isParam(VAL::ProcPassive)) && !vals.isParam(VAL::ProcActive));
}
// Only a rate below 0 ties a function to the one before it, and the earlier result is looked up
// for this same target.
bool BattleLogicFunction::isFailDependentLastResult(ProcListInArgs& run, int32_t targetId, const DataVals& vals) const {
    return vals.GetParam(VAL::Rate) < 0 && !run.isPrevFuncSuccess(targetId, vals.funcIndex);
}

// The order matters. Dependence and avoidance are settled before the roll and cost no random draw,
// while the limits after it have already used one. Moving a check across the roll would change the
// random sequence for everything that follows. The first check that fails fixes the reason that is
// reported.
bool CommonAddStateProcess::checkCondition(BattleActionData& action, FunctionTargetCheck& target) {
    auto& run = *target.funcUnit->procArg;
    auto& vals = *target.funcUnit->dataVals;
    auto combatant = logic->data->getServantData(target.targetId);
    // A master's spell has no combatant behind it, so the actor is null and no bonus for granting
    // is added below.
    auto actor = action.isTypeMasterCommandSpell() ? nullptr : logic->data->getServantData(action.actorId);
    // Only the first value of the function is read here; it is the id of the buff.
    auto buff = table<BuffMaster>().getEntityFromId(vals.funcEnt->getValues()[0]);
    auto traits = orEmpty(buff->getIndividuality());
    auto fail = [&](FuncInvalidType type) {
        target.invalidType = type;
        return false;
    };
    auto failAsBefore = [&] {
        target.changeInvalid(vals);
        return false;
    };

    bool isSure = logic->isDisabledBuff(run.IsShift(), run.IsPassive(), vals); // nothing resists it
    if (!isSure) {
        // Comes before avoidance, so that a target for whom the earlier function failed is
        // reported in the same way as before and not as unaffected.
        if (logic->isFailDependentLastResult(run, target.targetId, vals)) return failAsBefore();
        if (combatant->checkBuffAvoid(traits, actor)) return fail(FuncInvalidType::NoEffect);
    }
    int32_t chance = vals.GetParam(VAL::Rate);
    if (chance < 0) {
        // Repeats the test above for buffs that nothing resists, since they skipped it. Afterwards
        // the sign has done its work and -1000 counts as 1000.
        if (!run.isPrevFuncSuccess(target.targetId, vals.funcIndex)) return failAsBefore();
        chance = -chance;
    }
    // Drawn even for buffs that nothing resists: they escape tolerance and avoidance, but their
    // rate still applies.
    int32_t roll = BattleRandom::getNext(1000);
    if (!isSure) {
        std::optional<std::string> missText;
        float tolerance = combatant->getBuffTOLERANCEMagnification(traits, actor, missText);
        // Tolerance raises the roll and the actor's bonus raises the chance, both in thousandths.
        // A roll of 400 against a tolerance of 0.5 becomes 900; a rate of 800 would fail, but with
        // a bonus of 0.2 it becomes 1000 and holds.
        roll = BattleUtility::FloorToInt(float(roll) + 1000.0f * tolerance);
        if (actor) {
            float granted = actor->getBuffGRANTSTATEMagnification(traits, combatant, missText);
            chance = BattleUtility::FloorToInt(float(chance) + 1000.0f * granted);
        }
    }

    // A target who already carries as many as the limit is refused: with a limit of 3 the third
    // still gets in and the fourth does not.
    if (vals.isSameBuffLimit() && combatant->getSameIndiualityBuffSum(vals.GetSameBuffLimitTargetIndividuality(),
                                                                      true) >= vals.GetParam(VAL::SameBuffLimitNum))
        return fail(FuncInvalidType::NoEffect);
    if (buff->isCheckGroup() && combatant->checkBuffGroup(buff->buffGroup)) return fail(FuncInvalidType::NoEffect);
    auto process = MakeBuffProcess(BUFF(buff->type));
    // The process has already written its own reason into the target, so nothing is set here.
    if (process && !process->CheckCondition(action, target, *combatant)) return false;

    // A tie goes to the buff.
    if (chance >= roll) return true;
    target.invalidText.reset();
    bool isRaise = std::ranges::find(traits, ConstantMaster::getValue("STATUS_UP_BUFF")) != traits.end();
    // Above 1000 the roll can only have been lifted by tolerance, so the text says that it was
    // guarded against. Buffs that raise a status are left without that text.
    if (roll > 1000 && !isRaise) target.invalidText = text("BATTLE_GUARD_FUNCTION");
    return fail(FuncInvalidType::Miss);
}

// ---- giving it
static int32_t eventPointBonus(const BattleData& battle) {
    int32_t eventId = battle.getBattleEntity()->eventId;
    auto points = table<UserEventPointMaster>().GetEntityFromEventIdWithGroupId(userId(), eventId, 0);
    int32_t bonus = 0;
    // Without points for this event the bonus stays 0.
    if (points)
        for (auto& row : table<EventPointBuffMaster>().getEntityList(eventId)) {
            // The rows have to come in rising order. The last one reached replaces those before it
            // and nothing is added up: if rows of 10 and 20 are reached and one of 30 is not, the
            // bonus is 20.
            if (!row->IsEnable(points->value)) break;
            bonus = row->value;
        }
    return bonus;
}
// The flags are independent of each other. The first two need a value above 0, so a written 0
// leaves them off. The show state is handed over as a value and not just as a flag.
static void setStates(Buff& buff, const DataVals& vals) {
    if (vals.GetParam(VAL::InvalidHide) > 0) buff.onState(State::INVALID_HIDE);
    if (vals.GetParam(VAL::IgnoreIndividuality) > 0) buff.onState(State::IGNORE_INDIVIDUALITY);
    if (vals.flgBoost) buff.onState(State::BOOST);
    if (vals.isParam(VAL::SetPassiveFrame)) buff.onState(State::FRAME);
    if (vals.isParam(VAL::HideParam)) buff.onState(State::ISHIDEPARAM);
    if (vals.isShowState()) buff.setShowState(vals.GetParam(VAL::ShowState));
    if (vals.IsOpponentOnly()) buff.onState(State::ISOPPONENTONLY);
    if (vals.isShowCommand()) buff.onState(State::ISSHOWCOMMAND);
}
// What follows from the value string alone.
static Ref<Buff> makeBuff(const BuffEntity& row, const DataVals& vals, bool isShort, bool isPassive) {
    auto buff = make<Buff>();
    buff->buffId = row.id;
    buff->motionChange = vals.GetMotionChange();
    // Three turns become 6, or 5 if the buff is short by one side's turn. A negative turn stays
    // negative, as -1 gives -2 or -3.
    buff->turn = vals.GetParam(VAL::Turn) * 2 - (isShort ? 1 : 0); // it counts the turns of both sides
    buff->count = vals.GetParam(VAL::Count);
    buff->param = vals.GetValue();
    buff->paramAdd = vals.GetParam(VAL::ParamAdd);
    buff->paramMax = vals.GetParam(VAL::ParamMax);
    // Keeps the values as they were written. The param above starts out the same but may still be
    // changed for some types when the buff is given.
    buff->vals = {vals.GetValue(), vals.GetValue2()};
    // The skill is noted only if both its id and its level are given.
    if (vals.isParam(VAL::SkillID) && vals.isParam(VAL::SkillLV))
        buff->targetSkill = {vals.GetParam(VAL::SkillID), vals.GetParam(VAL::SkillLV)};
    buff->auraEffectId = vals.GetParam(VAL::AuraEffectId);
    setStates(*buff, vals);
    // ProcActive wins over everything else, even if the function itself is passive.
    buff->passive = !vals.isParam(VAL::ProcActive) && (isPassive || vals.isParam(VAL::ProcPassive));
    if (vals.isRatioHpRange()) {
        buff->ratioRangeHigh = vals.GetParam(VAL::RatioHPRangeHigh);
        buff->ratioRangeLow = vals.GetParam(VAL::RatioHPRangeLow);
    }
    // With a range both bounds are read. Without one exactly one of them is: the high one if it is
    // given, otherwise the low one.
    if (vals.isRatioHpRange() || vals.isParam(VAL::RatioHPHigh)) buff->ratioHpHigh = vals.GetParam(VAL::RatioHPHigh);
    if (vals.isRatioHpRange() || !vals.isParam(VAL::RatioHPHigh)) buff->ratioHpLow = vals.GetParam(VAL::RatioHPLow);
    if (vals.IsAddIndividualty()) buff->addIndividualty = vals.GetAddIndividualty();
    if (vals.IsAddLinkageTargetIndividualty()) buff->linkageTargetIndividualty = vals.GetLinkageTargetIndividualty();
    // A rate of 0 counts as not given and becomes the full 1000.
    buff->buffRate = vals.GetParam(VAL::UseRate) ? vals.GetParam(VAL::UseRate) : 1000;
    if (row.checkBuffType(int32_t(BUFF::OVERWRITE_CLASS_RELATION))) {
        // The object is made even if the row names no relation; its id and priorities then keep
        // what they started with.
        auto relation = buff->relationOverwrite = make<BattleBuffData::RelationOverwriteData>();
        if (row.getRelationId() > 0) {
            relation->id = row.getRelationId();
            relation->atkPriority = row.getAtkRelationPriority(BattleDataDefine::OVERWRITE_ATK_RATE_PRIORITY);
            relation->defPriority = row.getDefRelationPriority(BattleDataDefine::OVERWRITE_DEF_RATE_PRIORITY);
        }
    }
    return buff;
}
// Some treasure devices put their own user to sleep together with the target.
static bool isSleepingDevice(int32_t treasureDvcId) {
    // The constants are numbered from 1 without gaps, and the first missing one, read as -1, ends
    // the search. A gap would hide all those after it.
    for (int32_t n = 1;; ++n) {
        int32_t id = ConstantMaster::getValue("ORVEL_TREASURE_DEVICE_ID_" + std::to_string(n));
        if (id == -1) return false;
        if (id == treasureDvcId) return true;
    }
}

// Expects that the buff has already been judged to take hold. The steps depend on their order: the
// buff gets its final values first, HP is measured next, then the buff is attached, and only then
// are conditions, cards and the entry brought up to date.
Ref<BattleActionData> BattleLogicFunction::functionAddState(ProcListInArgs& run, int32_t actorId, int32_t targetId,
                                                            In<BuffEntity> row, In<FunctionEntity> function,
                                                            In<DataVals> vals, int32_t funcIndex, bool passive,
                                                            bool isShort, bool, int64_t userCommandCodeId,
                                                            bool isCommandSideEffect, int32_t treasureDvcId,
                                                            int32_t skillId) {
    auto record = make<BattleActionData>();
    auto actor = data->getServantData(actorId), target = data->getServantData(targetId);
    auto entry = getFunctionObject(targetId, *function, funcIndex, isCommandSideEffect);
    entry->popDelay = vals->GetParam(VAL::PopLabelDelay);
    auto type = BUFF(row->type);

    auto buff = makeBuff(*row, *vals, isShort, passive);
    buff->skillId = skillId;
    buff->actorId = actorId;
    // Ties the buff to its giver's presence on the field; without this the id stays below 1 and
    // the buff does not depend on anybody.
    if (vals->GetParam(VAL::OnField) > 0) buff->onfiledUniqueId = actorId;
    if (userCommandCodeId > 0) {
        buff->userCommandCodeId = userCommandCodeId;
        // If the code is not found, the buff keeps the user's id and goes without the master's.
        if (auto code = data->getUserCommandCode(userCommandCodeId)) buff->masterCommandCodeId = code->commandCodeId;
    }
    if (vals->isParam(VAL::OnFieldCount)) {
        int32_t count = vals->GetParam(VAL::OnFieldCount); // below 0: at most so many
        auto condition = buff->onFieldAliveCond = make<BattleBuffData::FieldAliveCondData>();
        condition->isEnemySide = target->checkEnemy();
        // A count of 2 asks for two or more, and -2 for two at most. A count of 0 falls on the
        // second side and asks for nobody at all.
        condition->isOrMore = count > 0;
        condition->criteriaValue = std::abs(count);
        buff->onState(State::NO_FIELD_COUNT); // until those who are there have been counted
        run.updateField = true;
    }
    // A new look is pointless for somebody who is down for good, so he must be alive, able to
    // change form or about to rise again.
    if (row->getAppearanceId() > 0 &&
        (target->isShiftableServant() || target->isLogicResultAlive() || target->isGuts()))
        buff->onState(State::ISAPPID);
    switch (type) {
    case BUFF::TD_TYPE_CHANGE:
    case BUFF::TD_TYPE_CHANGE_ARTS:
    case BUFF::TD_TYPE_CHANGE_BUSTER:
    case BUFF::TD_TYPE_CHANGE_QUICK:
        // Below 0 no type was chosen for this run, and the value from the string stays.
        if (run.tdCommandTypeChange >= 0) buff->param = run.tdCommandTypeChange;
        break;
    case BUFF::UP_DAMAGE_EVENT_POINT: buff->param += eventPointBonus(*data); break;
    case BUFF::REGAIN_HP:
        // The giver's healing bonus is worked into the buff now. All three values are scaled, so
        // that growth and ceiling keep step with the start: with a factor of 1.5, 1000 becomes
        // 1500. Without an actor they stay as they are.
        if (actor) {
            float given = actor->getUpDownGiveHeal(target);
            for (auto* value : {&buff->param, &buff->paramAdd, &buff->paramMax})
                *value = BattleUtility::FloorToInt(float(*value) * given);
        }
        break;
    case BUFF::SKILL_RANK_UP:
        target->getBuffData()->skillChangeData->UpdateAddRightAfter(true);
        entry->OnUpdateBuffType(Entry::UpdateBuffType::SKILL_RANK);
        break;
    default: break;
    }

    // The buff holds from now on; its change of HP shows with the entry.
    bool isOnField = buff->onfiledUniqueId < 1 || logic->checkInField(buff->onfiledUniqueId);
    // Stored damage is cleared before the buff is added, so that the buff starts counting from
    // nothing.
    if (BuffList::CheckAccumulation(type)) target->resetAccumulationDamage();
    // Must be read before the buff is attached; the differences shown and the HP to be given back
    // are reckoned from these two.
    int32_t maxHpBefore = target->getMaxHp(), hpBefore = target->getNowHp();
    if (isOnField && BuffList::CheckUpdateHp(type)) {
        entry->procType = Entry::BuffProcType::UPDATE_HP;
        bool isAlive = target->isLogicResultAlive();
        // He is down but will rise again: the buff is still added, while the record also tells
        // that it has no effect for now.
        if (!isAlive && target->isGuts())
            record->addAction(getNoEffectObject(targetId, funcIndex, vals, isCommandSideEffect));
        target->addBuff(buff, true, false, true);
        // Has to come before the HP is adjusted, because a buff whose condition is not met adds
        // nothing to the maximum.
        if (row->isConditions()) target->updateConditionsBuff(data->getQuestIndividualities(), *logic);
        if (isAlive) target->checkUpdateUpdownHp(maxHpBefore, true); // with nothing, while the buff waits
        record->addReflectLogicResultServantId(targetId);
        // The entry carries the change of HP itself: 10000 before and 10700 now shows as 700.
        entry->SetActionEffectProc(
            make<BattleActionEffect::AddChangeMaxHpBuff>()->InitBuff({buff}, targetId, target->getNowHp() - hpBefore));
    } else
        target->addBuff(buff, isOnField, false, true);

    // Here it is the user of the device who is affected, not the target that receives the buff.
    if (row->id == ConstantMaster::getValue("ORVEL_STUN_BUFF_ID") && actor && isSleepingDevice(treasureDvcId))
        actor->SetIsSleepWaitMode(true);
    target->updateConditionsBuff(data->getQuestIndividualities(), *logic);
    if (type == BUFF::FIELD_INDIVIDUALITY) {
        // A trait of the field concerns everybody on it, so the buffs of all combatants are
        // weighed again and not only the target's.
        logic->updateConditionsBuffAll();
        for (auto& combatant : data->getFieldServantList()) combatant->updateBuff(true);
    }
    // Losing a trait can switch off a buff that raised the maximum. What lay above the new maximum
    // is kept for later: with 10700 HP and a maximum of 10000 that is 700, and with 9000 HP it is
    // 0.
    if (type == BUFF::SUB_INDIVIDUALITY && target->getMaxHp() < maxHpBefore)
        buff->resumptionHpFromLossMaxHp = std::max(0, hpBefore - target->maxhp);
    // Asks whether the ban really holds now, since a buff that was added may still be waiting for
    // its condition.
    if (type == BUFF::DONOT_SELECT_COMMANDCARD &&
        target->getBuffData()->isTurnBuff(BuffList::ACTION::DONOT_SELECT_COMMANDCARD, target->getIndividualities()))
        functionResetCommandCard(targetId, function, vals, funcIndex);

    entry->buffId = row->id;
    entry->auraEffectId = buff->auraEffectId;
    // Read only now, because makeBuff leaves the order unset and the buff has to be in the
    // target's list first.
    entry->addOrder = buff->addOrder;
    if (type == BUFF::SHORTEN_USER_EQUIP_SKILL) { // shows on the master
        // The label and effects are handed to the master before they are cleared below; cleared
        // here, they do not appear a second time on the combatant.
        data->perf->SetMasterBuffEffectData(*entry->popLabel, entry->popColor, entry->effectList);
        entry->popLabel = "";
        entry->popIcon = 0;
        entry->effectList = Ids::empty();
        entry->isBuffEffectTargetMaster = true;
    }
    if (row->effectId > 0) data->perf->AddReservedEffectBuffIconId(targetId, row->iconId);
    // Concerns only somebody who has fallen and will rise again: the new buff ends with damage, so
    // the mark of an earlier release must not stand.
    if (row->getDamageRelease() > 0 && !target->isLogicResultAlive() && target->isGuts())
        target->isGutsSleepRelease = false;
    record->setBuffData(entry, vals);
    data->AddFreshBuffList(row->id);
    return record;
}

// ---- taking buffs away
Ref<BattleActionData> BattleLogicFunction::functionSubState(int32_t targetId, In<FunctionEntity> function,
                                                            In<DataVals> vals, int32_t funcIndex,
                                                            bool isCommandSideEffect) {
    auto target = data->getServantData(targetId);
    // The number of auras and the HP are taken before anything is removed, to be compared
    // afterwards.
    size_t auras = target->getAuraIdList().size();
    int32_t maxHpBefore = target->getMaxHp(), hpBefore = target->getNowHp();
    BattleBuffData::Buffs removed;
    // If nothing matched, the target is unchanged and a record of no effect is all that is
    // returned.
    if (!target->subBuffFromIndividualites(function->getValues(), vals->GetValue(), vals->GetValue2(), removed))
        return getNoEffectObject(targetId, funcIndex, vals, isCommandSideEffect);

    auto record = make<BattleActionData>();
    auto entry = getFunctionObject(targetId, *function, funcIndex, isCommandSideEffect);
    // The aura is redrawn only if there are fewer than before.
    entry->isShowBuffAuraUpdate = target->getAuraIdList().size() < auras;
    record->setBuffData(entry, vals);
    // Compared in both directions, since a removed buff may have raised the maximum or lowered it.
    // The difference passed on can therefore be negative, or 0 if the current HP did not move.
    if (target->getMaxHp() != maxHpBefore) {
        record->addReflectLogicResultServantId(targetId);
        entry->SetActionEffectProc(
            make<BattleActionEffect::SubChangeMaxHpBuff>()->InitBuff(removed, targetId, target->getNowHp() - hpBefore));
    }
    return record;
}
}
