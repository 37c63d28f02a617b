// What buffs add up to. The order of the walks is part of the battle's rules, since each buff that may fail draws when
// it is first asked: the active ones, then the passive ones, each in the order in which they came.
#include "game/battle/battle_random.h"
#include "game/battle/buff_lists.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
using namespace buffLists;
using ACTION = BuffList::ACTION;
using TYPE = BuffList::TYPE;

// The callback answers false even for an entry it keeps, because true would end the walk; that way
// every entry the walk reaches is tested, and the result keeps the order of the walk.
template<class F> static Buffs filterActing(const BattleBuffData& buffs, F isMeant) {
    auto result = Buffs::empty();
    firstActing(buffs, [&](const Ref<BuffData>& entry) {
        if (isMeant(entry)) result.add(entry);
        return false;
    });
    return result;
}

// ---- whether a buff counts
bool BattleBuffData::checkTypePlusMinus(const BuffList::ActInfo& info, TYPE type, int32_t& sign) {
    sign = info.sign(type);
    return sign != 0;
}
// The row decides how traits are compared. A check type without a case here falls through to
// false, so a buff with such a row does not count.
bool BattleBuffData::checkBuffTypeIndiviuality(const Ids& traits, const Ids& wanted, In<BuffEntity> row) {
    switch (row->getCheckIndvType()) {
    case BuffEntity::CheckIndvType::OR_TYPE: return Individuality::CheckIndividualities(traits, wanted);
    case BuffEntity::CheckIndvType::AND_TYPE: return Individuality::CheckAllIndividualities(traits, wanted);
    case BuffEntity::CheckIndvType::BOTH_OR_TYPE: return Individuality::CheckSignedIndividualities(traits, wanted);
    case BuffEntity::CheckIndvType::BOTH_AND_TYPE:
        return Individuality::CheckSignedIndividualities(traits, wanted, Individuality::IsMatchArray,
                                                         Individuality::IsMatchArray);
    }
    return false;
}
// Asks only whether the buff fits the action and the traits of both sides; nothing is drawn or
// marked. The sign may already be set when a trait test fails, so it means something only if the
// result is true.
bool BattleBuffData::checkIndiviuality(const BuffList::ActInfo& info, In<BuffData> entry, const Ids& own,
                                       const Ids& opponent, int32_t& sign) {
    if (!checkTypePlusMinus(info, entry->type(), sign)) return false;
    auto& row = entry->row();
    return checkBuffTypeIndiviuality(own, row->ckSelfIndv, row) &&
           checkBuffTypeIndiviuality(opponent, row->ckOpIndv, row);
}
// Settles a buff's chance once and keeps the answer in isDecide and isUse, so later questions in
// the same state agree and draw nothing more. With isRec a success is also marked through recBuff.
bool BattleBuffData::checkBuffSuccessful(In<BuffData> entry, bool isRec) {
    // This stands before the roll: a counted buff of a listed type is turned away without drawing
    // and stays undecided.
    if (isNoDamage && entry->count > 0 &&
        table<ConstantStrMaster>().ExistValueArray("NOT_REDUCE_COUNT_WITH_NO_DAMAGE_BUFF", entry->row()->type))
        return false;
    if (!entry->isDecide) {
        // A preview must not move the random sequence. An undecided buff answers only whether it
        // is sure, and isDecide stays false so that the real question can still draw.
        if (isPreview) return entry->isSure();
        entry->isDecide = true;
        // The short circuit matters: a sure buff takes no number, so only the unsure ones shift
        // the draws that follow.
        entry->isUse = entry->isSure() || entry->buffRate >= BattleRandom::getNext(1000);
    }
    if (entry->isUse && isRec) recBuff(entry);
    return entry->isUse;
}
bool BattleBuffData::BuffData::CheckCond(BattleBuffData& owner, const BuffList::ActInfo& info, const Ids& own,
                                         const Ids& opponent, bool isRec) {
    int32_t sign = 0;
    return CheckCond(owner, info, own, opponent, isRec, sign);
}
// The roll comes last, so a buff refused for its command code, type or traits uses up no random
// number. The sign is cleared first, since an inactive command code buff is refused before
// anything else would write it.
bool BattleBuffData::BuffData::CheckCond(BattleBuffData& owner, const BuffList::ActInfo& info, const Ids& own,
                                         const Ids& opponent, bool isRec, int32_t& sign) {
    sign = 0;
    return (!isCommandCodeBuff() || isActiveCC) && owner.checkIndiviuality(info, this, own, opponent, sign) &&
           owner.checkBuffSuccessful(this, isRec);
}

Buffs BattleBuffData::geCheckBuffSuccessful(const Buffs& entries) {
    auto successful = Buffs::empty();
    for (auto& entry : entries)
        if (checkBuffSuccessful(entry, true)) successful.add(entry);
    return successful;
}

// ---- sums
int32_t BattleBuffData::checkAddParam(const Buffs& entries, bool isRec) {
    int32_t sum = 0;
    for (auto& entry : entries)
        if (checkBuffSuccessful(entry, isRec)) sum += entry->param;
    return sum;
}
// No roll is asked for, so a buff that may fail, or has failed, is listed too. Both trait lists
// are empty.
Ids BattleBuffData::getBuffParamList(ACTION action) {
    auto& info = BuffList::getActInfo(action);
    auto values = Ids::empty();
    firstActing(*this, [&](In<BuffData> entry) {
        int32_t sign = 0;
        if (checkIndiviuality(info, entry, {}, {}, sign)) values.add(entry->param);
        return false;
    });
    return values;
}
// Starts at the action's base and adds each acting buff with its sign: base 1000, a plus of 200
// and a minus of 300 give 900. The limits are only gathered here; limited() applies them.
int32_t BattleBuffData::getCalculationParam(const BuffList::ActInfo& info, const Ids& own, BuffInterface* owner,
                                            const Ids& opponent, int32_t& upperLimit, bool& isAct,
                                            std::optional<std::string>& missText, int32_t& lowerLimit) {
    isAct = false;
    missText.reset();
    // The upper limit can only rise from the base and the lower one only sink from 0, so with no
    // acting buff they are the base and 0.
    upperLimit = info.baseParam;
    lowerLimit = 0;
    int32_t sum = info.baseParam;
    firstActing(*this, [&](In<BuffData> entry) {
        int32_t sign = 0;
        if (!entry->CheckCond(*this, info, own, opponent, info.isRec, sign)) return false;
        auto& row = entry->row();
        isAct = true;
        upperLimit = std::max(upperLimit, row->maxRate);
        lowerLimit = std::min(lowerLimit, row->GetExtendLowerLimit());
        int32_t value = entry->param;
        // At most one HP addition applies: a valid range goes before the low ratio, and that
        // before the high one. Without an owner the param stands alone.
        if (owner && entry->isValidHpRange())
            value += owner->getBuffRangeValue(entry->ratioHpLow, entry->ratioHpHigh, entry->ratioRangeLow,
                                              entry->ratioRangeHigh);
        else if (owner && entry->ratioHpLow >= 1)
            value += owner->getBuffStateValue(BuffList::CHANGEVALUE::RATIO_HP_LOW, entry->ratioHpLow);
        else if (owner && entry->ratioHpHigh >= 1)
            value += owner->getBuffStateValue(BuffList::CHANGEVALUE::RATIO_HP_HIGH, entry->ratioHpHigh);
        // A later acting buff with a text replaces an earlier one's.
        if (row->checkMissText()) missText = row->getMissText();
        // Plus buffs may be strengthened by another action, in thousandths: 1200 on a value of 300
        // gives 360. The product is taken in 64 bits, since 5000 times 1000000 would not fit in
        // 32. This nested walk may draw too, in the midst of the outer one.
        if (sign > 0 && info.plusAction != ACTION::NONE)
            value = std::max(0, int32_t(int64_t(getActValue(info.plusAction, row->getIndividuality())) * value / 1000));
        sum += sign * value;
        return false;
    });
    return sum;
}
// The lower limit holds for the sum before baseValue is taken off, the upper one for what remains.
// With baseValue 1000 and an upper limit of 5000, a sum of 7000 becomes 6000 and then 5000.
static int32_t limited(BattleBuffData& buffs, ACTION action, const Ids& own, const Ids& opponent, BuffInterface* owner,
                       bool& isAct, std::optional<std::string>& missText) {
    auto& info = BuffList::getActInfo(action);
    int32_t upper = 0, lower = 0;
    int32_t value = buffs.getCalculationParam(info, own, owner, opponent, upper, isAct, missText, lower);
    if (info.isLowerLimit()) value = std::max(value, lower);
    value -= info.baseValue;
    if (info.isUpperLimit()) value = std::min(value, upper);
    return value;
}
int32_t BattleBuffData::getActValue(ACTION action, const Ids& own) {
    bool isAct = false;
    return getActValue(action, own, isAct);
}
int32_t BattleBuffData::getActValue(ACTION action, const Ids& own, bool& isAct) {
    std::optional<std::string> missText;
    return getActValue(action, own, isAct, missText);
}
// With no owner passed, buffs that grow with HP give only their param here.
int32_t BattleBuffData::getActValue(ACTION action, const Ids& own, bool& isAct, std::optional<std::string>& missText) {
    return limited(*this, action, own, Ids::empty(), nullptr, isAct, missText);
}
int32_t BattleBuffData::getActValue(ACTION action, const Ids& own, const Ids& opponent, BuffInterface* owner) {
    std::optional<std::string> missText;
    return getActValue(action, own, opponent, missText, owner);
}
int32_t BattleBuffData::getActValue(ACTION action, const Ids& own, const Ids& opponent,
                                    std::optional<std::string>& missText, BuffInterface* owner) {
    bool isAct = false;
    return limited(*this, action, own, opponent, owner, isAct, missText);
}
// Values are in thousandths, so 1200 becomes 1.2.
float BattleBuffData::getActMag(ACTION action, const Ids& own) { return float(getActValue(action, own)) / 1000.0f; }
float BattleBuffData::getActMag(ACTION action, const Ids& own, const Ids& opponent, BuffInterface* owner) {
    return float(getActValue(action, own, opponent, owner)) / 1000.0f;
}
float BattleBuffData::getActMag(ACTION action, const Ids& own, const Ids& opponent,
                                std::optional<std::string>& missText, BuffInterface* owner) {
    return float(getActValue(action, own, opponent, missText, owner)) / 1000.0f;
}

// ---- the first that counts
bool BattleBuffData::confirmationBuff(const BuffList::ActInfo& info, const Ids& own, const Ids& opponent, bool isRec,
                                      int32_t& value) {
    auto found =
        firstActing(*this, [&](In<BuffData> entry) { return entry->CheckCond(*this, info, own, opponent, isRec); });
    value = found ? found->param : 0;
    return bool(found);
}
// Nothing is marked as having acted, yet outside a preview an undecided buff is still rolled, and
// that result stays.
bool BattleBuffData::checkActBuff(ACTION action, const Ids& own, const Ids& opponent) {
    int32_t value = 0;
    return getTestActBuff(action, own, opponent, value);
}
bool BattleBuffData::getActBuff(ACTION action, const Ids& own, const Ids& opponent, int32_t& value) {
    return confirmationBuff(BuffList::getActInfo(action), own, opponent, true, value);
}
bool BattleBuffData::getTestActBuff(ACTION action, const Ids& own, const Ids& opponent, int32_t& value) {
    return confirmationBuff(BuffList::getActInfo(action), own, opponent, false, value);
}
Ref<BuffData> BattleBuffData::GetFirstMatchCondBuff(ACTION action, const Ids& own, const Ids& opponent, bool isRec) {
    auto& info = BuffList::getActInfo(action);
    return firstActing(*this, [&](In<BuffData> entry) { return entry->CheckCond(*this, info, own, opponent, isRec); });
}

// ---- turns, -1 when one has no end. Nothing is rolled here.
int32_t BattleBuffData::getMaxTurnBuffBase(ACTION action, const Ids& own, const Ids& opponent, bool isUse,
                                           bool& isAct) {
    auto& info = BuffList::getActInfo(action);
    int32_t turns = 0;
    isAct = false;
    firstActing(*this, [&](In<BuffData> entry) {
        int32_t sign = 0;
        if (!checkIndiviuality(info, entry, own, opponent, sign)) return false;
        isAct = true;
        // With isUse, a counted buff is taken as used without a chance, and later calls of
        // checkBuffSuccessful find it decided.
        if (isUse && entry->count > 0) entry->isUse = entry->isDecide = true;
        turns = turns < 0 || entry->turn < 0 ? -1 : std::max(turns, entry->turn);
        return false;
    });
    return turns;
}
int32_t BattleBuffData::getMaxTurnBuff(ACTION action, const Ids& own) {
    bool isAct = false;
    return getMaxTurnBuffBase(action, own, Ids::empty(), false, isAct);
}
bool BattleBuffData::isTurnBuff(ACTION action, const Ids& own, bool isUse) {
    bool isAct = false;
    getMaxTurnBuffBase(action, own, Ids::empty(), isUse, isAct);
    return isAct;
}

// ---- lists
Buffs BattleBuffData::getBuffList(ACTION action, const Ids& own) {
    return getBuffList(action, own, Ids::empty(), true);
}
// Here the trait test and the roll are called directly, again in that order, so that buffs which
// do not fit draw nothing.
Buffs BattleBuffData::getBuffList(ACTION action, const Ids& own, const Ids& opponent, bool isRec) {
    auto& info = BuffList::getActInfo(action);
    return filterActing(*this, [&](In<BuffData> entry) {
        int32_t sign = 0;
        return checkIndiviuality(info, entry, own, opponent, sign) && checkBuffSuccessful(entry, isRec);
    });
}
// The filter comes after the list is made, so buffs it drops have been rolled, and marked if isRec
// is set, like the rest.
Buffs BattleBuffData::GetFixBuffArray(ACTION action, const Ids& own, const Ids& opponent, bool isRec) {
    return CheckAndGetFixedBuffArray(getBuffList(action, own, opponent, isRec));
}
Buffs BattleBuffData::GetFixedBuffArray(ACTION action, const Ids& own) {
    return CheckAndGetFixedBuffArray(getBuffList(action, own));
}
Buffs BattleBuffData::CheckAndGetFixedBuffArray(const Buffs& entries) const {
    auto fixed = Buffs::empty();
    for (auto& entry : entries)
        if (!IsUnfix(entry)) fixed.add(entry);
    return fixed;
}

// Only the marks of recBuff are cleared; isDecide and isUse keep the rolls already made.
void BattleBuffData::startBattleRec() {
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list) entry->isAct = false;
}
void BattleBuffData::recBuff(In<BuffData> entry) { entry->isAct = true; }
}
