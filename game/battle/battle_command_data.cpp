/*
 * Keeps a command card's identity, its effective type, its place in the chain and its chance of a
 * critical hit. setOwner ties the card to a servant's buffs, which type() consults anew at each
 * call, so a card can change type without being written to. setCombo then copies the values of the
 * chain onto it. For critical hits, SetCriticalDecisionType draws once, and UpdateCritical
 * measures that draw against the current rate, so the draw has to come first.
 */
#include "game/battle/battle_command_data.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/battle_utility.h"
#include "game/masterdata/tables/battle/card.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
BattleCommandData::BattleCommandData(int32_t type, int32_t svtId, int32_t limitCount, int32_t loadLimitCount)
    : _type(type),
      svtId(svtId),
      svtlimit(limitCount),
      _loadsvtLimit(loadLimitCount),
      criticalHitValue(BattleDataDefine::CRITICAL_HIT_RANDOM_MAX) {}
BattleCommandData::BattleCommandData(In<BattleCommandData> command) {
    if (!command) return;
    // Takes the type that counts at this moment, buff or selection included. The copy has neither
    // of its own, so the type stays fixed until it gets an owner or a selection.
    _type = command->type();
    svtId = command->svtId;
    svtlimit = command->svtlimit;
    _loadsvtLimit = command->loadSvtLimit();
    attri = command->attri;
    uniqueId = command->uniqueId;
    markindex = command->markindex;
    treasureDvc = command->treasureDvc;
    starcount = command->starcount;
    flgEventJoin = command->flgEventJoin;
    follower = command->follower;
    userCommandCodeId = command->userCommandCodeId;
    commandCodeId = command->commandCodeId;
    commandCardParam = command->commandCardParam;
}

void BattleCommandData::setOwner(BattleServantData& owner) {
    uniqueId = owner.getUniqueID();
    svtId = owner.getSvtId();
    svtlimit = owner.getCommandDispLimitCount();
    _loadsvtLimit = owner.getDispLimitCount();
    attri = owner.getAttri();
    flgEventJoin = owner.flgEventJoin;
    follower = int32_t(owner.followerType);
    battleBuffData = owner.BuffData();
}

// ---- its type
int32_t BattleCommandData::type() const {
    // A treasure device keeps its own type whatever the buffs say. For other cards a buff beats
    // the selected type, and that beats the printed one.
    if (isTreasureDvc()) return _type;
    if (auto change = GetCommandCardTypeChangeBuff()) return change->param;
    return selectedType == -1 ? _type : selectedType;
}
bool BattleCommandData::IsCommandCardTypeChanged() const { return !isTreasureDvc() && _type != type(); }
Ref<BattleBuffData::BuffData> BattleCommandData::GetCommandCardTypeChangeBuff() const {
    return battleBuffData ? battleBuffData->GetCommandCardTypeChangeBuff() : nullptr;
}
void BattleCommandData::SetSelectedType() {
    // Stores the current type, buff included, so that the card keeps it once the buff is gone.
    if (!isTreasureDvc()) selectedType = type();
}
void BattleCommandData::setTypeAddAttack() {
    treasureDvc = starcount = 0;
    _type = int32_t(BattleCommand::TYPE::ADDATTACK);
}
void BattleCommandData::SetCommandCardParam(const Ids& params, int32_t index) {
    // An index past the end gives 0, but a negative one passes this test and must not be handed
    // in.
    commandCardParam = params && index < int32_t(params.size()) ? params[size_t(index)] : 0;
}

// ---- in the chain
void BattleCommandData::setCombo(In<BattleComboData> combo, int32_t index) {
    actionIndex = index;
    flash = combo->flash;
    // sameflg has three entries by default; a card after those keeps the flag it had.
    if (index < int32_t(combo->sameflg.size())) sameflg = combo->sameflg[size_t(index)];
    samecount = combo->samecount;
    addAtk = combo->addAtk;
    addCritical = combo->addCritical;
    addTdGauge = combo->addTdGauge;
    chainCount = combo->tdChain;
}
Ids BattleCommandData::getIndividualities() const { return CardMaster::getIndividualities(type(), actionIndex); }

// ---- stars
void BattleCommandData::addCriticalPoint(int32_t count) {
    int32_t before = starcount;
    // starBonus counts calls, not stars: once it reaches the constant, it starts over and the
    // extra rate is added once.
    if (++starBonus >= ConstantMaster::getValue("PER_SAME_COMMAND")) {
        starBonus = 0;
        starcount += ConstantMaster::getValue("EXTRA_CRITICAL_RATE");
    }
    starcount = std::min(starcount + count, 1000);
    // Only what really arrived is counted, bonus included. From 950, adding 100 stops at 1000 and
    // passes on 50.
    passStarCount += starcount - before;
}
void BattleCommandData::removeCriticalPoint(int32_t count) { starcount = std::max(0, starcount - count); }
void BattleCommandData::SetCriticalDecisionType(CriticalDecisionType type) {
    execCriticalDecisionType = type;
    // Draws for NONE as well, so each call moves the random sequence on.
    criticalHitValue = BattleRandom::getNext(BattleDataDefine::CRITICAL_HIT_RANDOM_MAX);
}
void BattleCommandData::UpdateCritical(In<BattleServantData> actSvt, In<BattleServantData> optSvt, bool isUpdateFirst) {
    if (execCriticalDecisionType == CriticalDecisionType::NONE) return;
    if (execCriticalDecisionType == CriticalDecisionType::FORCE) {
        critical = true;
    } else {
        int32_t origin = actSvt->getOriginCriticalRate(), rate = actSvt->getCriticalRate(this, optSvt);
        // It would have been critical if nothing had lowered the rate.
        if (!checkCriticalRate(rate, criticalHitValue) && rate < origin && criticalHitValue < origin)
            isCriticalMiss = true;
    }
    if (isUpdateFirst) UpdateCommandType();
}
void BattleCommandData::UpdateCommandType() {
    // This writes _type itself, so a later update that is not critical does not turn the card back
    // to WEAK.
    if (critical && BattleCommand::TYPE::WEAK == type()) _type = int32_t(BattleCommand::TYPE::STRENGTH);
}
}
