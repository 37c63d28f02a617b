// How classes fare against each other, and the buffs that overrule it.
#include "game/battle/battle_logic.h"
#include "game/battle/battle_utility.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/class_relation.h"
#include "game/masterdata/tables/battle/class_relation_overwrite.h"
#include "game/masterdata/tables/servant/servant_class.h"

namespace game {
using DamageRateData = BattleLogicClassRelation::DamageRateData;
using ResultData = BattleLogicClassRelation::ResultData;
using Argument = BattleLogicClassRelation::Argument;
using OverwriteType = ClassRelationOverwriteEntity::TYPE;

// A rate of a higher priority takes the place of a lower one.
static bool offer(DamageRateData& side, int32_t priority, float value, int32_t type) {
    // An equal priority is refused too, so among equals the first offer stays. The order of the
    // offers in proc therefore matters: the plain rate buffs come before those with an overwrite
    // row.
    if (priority <= side.Priority) return false;
    side.Priority = priority;
    side.Value = value;
    side.GeneralType = type;
    side.IsAction = true;
    return true;
}

// The first of the combatant's buffs that has a rate for these two classes.
static void overwrite(const Argument& argument, bool isAttack, DamageRateData& side) {
    // Only own and opponent swap with isAttack. The card stays the same one, and the row below is
    // looked up by the attacker's and then the defender's relation for both sides.
    auto& own = isAttack ? argument.atkSvt : argument.defSvt;
    auto& opponent = isAttack ? argument.defSvt : argument.atkSvt;
    auto buffs = own->getBuffOverwriteClassRelationArray(argument.command, opponent, false);
    if (buffs.isEmpty()) return;
    using Buff = Ref<BattleBuffData::BuffData>;
    battleSort(buffs.items(), [=](const Buff& a, const Buff& b) { return a->checkRelationOrder(b, isAttack); });
    for (auto& buff : buffs) {
        Ref<ClassRelationOverwriteEntity> row;
        // offer has to be the last test, as it is the one that writes to side. A buff without an
        // overwrite, without a row for these classes, or whose priority does not beat what the
        // side already holds is passed over, and the next one gets its chance.
        if (!buff->relationOverwrite ||
            !table<ClassRelationOverwriteMaster>().getEntity(row, buff->relationOverwrite->id, isAttack,
                                                             argument.atkRelationId, argument.defRelationId) ||
            !offer(side, buff->relationOverwrite->getPriority(isAttack), row->getRate(), row->type))
            continue;
        // A mere forecast must not mark the buff as having worked.
        if (argument.isAction) own->getBuffData()->checkBuffSuccessful(buff, true);
        return;
    }
}

// The limits work on the rate reached so far. With a Value of 1.0, OVERWRITE_MORE_THAN_TARGET
// turns 2.0 into 1.0 and leaves 0.5 alone, while OVERWRITE_LESS_THAN_TARGET turns 0.5 into 1.0 and
// leaves 2.0 alone.
static float fixedRate(const DamageRateData& side, float rate) {
    switch (OverwriteType(side.GeneralType)) {
    case OverwriteType::OVERWRITE_MORE_THAN_TARGET: return std::min(side.Value, rate);
    case OverwriteType::OVERWRITE_LESS_THAN_TARGET: return std::max(side.Value, rate);
    default: return side.Value;
    }
}

ResultData BattleLogicClassRelation::proc(Argument argument) {
    ResultData result;
    result.BaseRate = ClassRelationMaster::getRate(argument.atkRelationId, argument.defRelationId);

    float rate = 0;
    // The plain buffs bring a rate but no overwrite type. Entered as forced, they pass through
    // fixedRate unchanged.
    constexpr int32_t force = int32_t(OverwriteType::OVERWRITE_FORCE);
    if (argument.atkSvt->isBuffClassRelatioAtk(argument.command, argument.defSvt, rate, argument.isAction))
        offer(result.AtkRateData, BattleDataDefine::OVERWRITE_ATK_RATE_PRIORITY, rate, force);
    if (argument.defSvt->isBuffClassRelatioDef(argument.command, argument.atkSvt, rate, argument.isAction))
        offer(result.DefRateData, BattleDataDefine::OVERWRITE_DEF_RATE_PRIORITY, rate, force);
    overwrite(argument, true, result.AtkRateData);
    overwrite(argument, false, result.DefRateData);

    // The side of the higher priority has the last word.
    result.FixRate = result.BaseRate;
    auto apply = [&](DamageRateData& side) {
        if (!side.IsAction) return;
        result.FixRate = fixedRate(side, result.FixRate);
        // Comparing floats exactly works here, since min and max return one of their arguments
        // untouched. It must happen before the next line, which sets Value to the rate reached so
        // far and would make this true each time.
        side.IsInvoked = result.FixRate == side.Value;
        side.Value = result.FixRate;
    };
    bool isAttackPrior = result.IsPriorAttack();
    // The later side works on the result of the earlier one. Say the base is 2.0, the defender
    // forces 1.0 and the prior attacker asks for at least 1.5: the rate goes 2.0, 1.0, 1.5. The
    // other way round it would end at 1.0.
    apply(isAttackPrior ? result.DefRateData : result.AtkRateData);
    apply(isAttackPrior ? result.AtkRateData : result.DefRateData);
    return result;
}

// Whether the damage number tells of the side's buffs; dark when the other side overruled them.
static BattleLogic::ClassRelationBuffShowState showState(const ResultData& result, bool isAttack) {
    using Show = BattleLogic::ClassRelationBuffShowState;
    auto& own = isAttack ? result.AtkRateData : result.DefRateData;
    auto& other = isAttack ? result.DefRateData : result.AtkRateData;
    if (!own.IsInvoked) return Show::HIDE;
    bool isChange = own.Value != result.BaseRate;
    if (!other.IsInvoked) return isChange ? Show::SHOW : Show::HIDE;
    if (!isChange && other.Value == result.BaseRate) return Show::HIDE;
    // The prior side shows even when it merely restores the base rate. With a base of 2.0, a
    // defender forcing 0.5 and a prior attacker forcing 2.0, the attacker gets SHOW and the
    // defender SHOWDARK.
    if (result.IsPriorAttack() == isAttack) return Show::SHOW;
    return isChange ? Show::SHOWDARK : Show::HIDE;
}

float BattleLogic::getClassMagnification(In<BattleCommandData> card, In<BattleServantData> selfSvt,
                                         In<BattleServantData> opSvt, bool isAct, ClassRelationBuffShowState& atkShow,
                                         ClassRelationBuffShowState& defShow) {
    auto preview = [&](bool isOn) { selfSvt->BuffData()->isPreview = opSvt->BuffData()->isPreview = isOn; };
    preview(!isAct);
    // A shared_ptr calls its deleter even for a null pointer, so this clears isPreview on both
    // combatants at whatever point the function is left. They end up false whatever they were
    // before.
    std::shared_ptr<void> over(nullptr, [=](void*) { preview(false); });
    auto& classes = table<ServantClassMaster>();
    Argument argument{card, selfSvt, opSvt, isAct};
    argument.atkClassId = selfSvt->getBattleClassId(card, opSvt, isAct, true);
    argument.defClassId = opSvt->getBattleClassId(card, selfSvt, isAct, false);
    // proc finds its rates by relation, not by class, so both ids must be filled in before it is
    // called.
    argument.atkRelationId = classes.getRelationId(argument.atkClassId);
    argument.defRelationId = classes.getRelationId(argument.defClassId);
    auto result = logicClassRelation->proc(argument);
    atkShow = showState(result, true);
    defShow = showState(result, false);
    return result.FixRate;
}
float BattleLogic::getClassMagnification(In<BattleCommandData> card, In<BattleServantData> selfSvt,
                                         In<BattleServantData> opSvt, bool isAct) {
    ClassRelationBuffShowState attack, defence;
    return getClassMagnification(card, selfSvt, opSvt, isAct, attack, defence);
}
}
