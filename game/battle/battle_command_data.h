#pragma once
// Command cards, and the chain of the three that the player confirmed.
#include "game/battle/battle_buff_data.h"
#include "game/common/kinds/battle_command.h"

namespace game {
class BattleComboData : public Record {
public:
    bool flash = false;      // all three of one type
    bool chainError = false; // void: nothing else counts
    int32_t samecount = 0;   // how many belong to the largest group of one servant
    List<bool> sameflg = List<bool>::sized(3);
    int32_t addAtk = 0, addTdGauge = 0, addCritical = 0; // lent by the first card
    int32_t tdChain = 0;                                 // treasure devices in a row so far
    int32_t flashtype = 0;
    bool isBonusGiven = false;
    bool isGrand() const { return samecount >= 3 && flash; }
    bool isExtraAttack() const { return samecount > 2; }
    bool isChainError() const { return chainError; }
};

class BattleCommandData : public Record {
public:
    enum class CriticalDecisionType : int32_t { NONE, ENEMY_NORMAL, FORCE };
    int32_t _type = 0; // a BattleCommand::TYPE; type() is the one that counts
    int32_t svtId = 0, svtlimit = 0, attri = 0, follower = 0;
    int32_t _loadsvtLimit = -1;
    int32_t PASS_STAR_DENOMINATOR = 100; // never changes; saves hold it with every card
    int32_t uniqueId = 0;                // the owner; -1 for a blank card
    int32_t markindex = 0;               // its place in the hand
    int32_t treasureDvc = 0;
    bool flgEventJoin = false;
    int32_t starBonus = 0;
    int32_t starcount = 0; // chance of a critical hit, in thousandths
    int32_t passStarCount = 0;
    bool critical = false, isCriticalMiss = false;
    int64_t userCommandCodeId = -1;
    int32_t commandCodeId = -1, commandCardParam = 0;
    CriticalDecisionType execCriticalDecisionType = CriticalDecisionType::NONE;
    int32_t criticalHitValue = 0;
    Ref<BattleBuffData> battleBuffData; // the owner's
    int32_t selectedType = -1;
    bool flash = false, sameflg = false; // the chain's, copied by setCombo
    int32_t samecount = 0, actionIndex = 0, addAtk = 0, addCritical = 0, addTdGauge = 0, chainCount = 0;

    BattleCommandData() = default;
    BattleCommandData(int32_t type, int32_t svtId, int32_t limitCount, int32_t loadLimitCount = -1);
    explicit BattleCommandData(In<BattleCommandData> command); // the card itself, without buffs, chain and critical hit
    int32_t type() const;
    void type(int32_t value) { _type = value; }
    int32_t getCommandType() const { return type(); }
    int32_t GetOriginalType() const { return _type; }
    bool IsCommandCardTypeChanged() const;
    Ref<BattleBuffData::BuffData> GetCommandCardTypeChangeBuff() const;
    void SetSelectedType();
    void ResetSelectedType() { selectedType = -1; }
    bool isBuster() const { return BattleCommand::TYPE::BUSTER == type(); }
    bool isQuick() const { return BattleCommand::TYPE::QUICK == type(); }
    bool isArts() const { return BattleCommand::TYPE::ARTS == type(); }
    bool isAddAttack() const { return BattleCommand::TYPE::ADDATTACK == type(); }
    bool isBlank() const { return BattleCommand::TYPE::BLANK == type(); }
    bool isTreasureDvc() const { return treasureDvc > 0; }
    void setTypeAddAttack();
    int32_t loadSvtLimit() const { return _loadsvtLimit == -1 ? svtlimit : _loadsvtLimit; }
    void loadSvtLimit(int32_t limit) { _loadsvtLimit = limit; }
    int32_t getServantId() const { return svtId; }
    int32_t getUniqueId() const { return uniqueId; }
    int32_t getAttri() const { return attri; }
    void setOwner(BattleServantData& owner); // whose looks and buffs the card has
    void SetBattleBuffData(In<BattleBuffData> buffs) { battleBuffData = buffs; }
    void SetCommandCardParam(const Ids& params, int32_t index);
    void ClearCommandCode() { userCommandCodeId = commandCodeId = -1; }
    bool IsEnableCommandCode() const { return userCommandCodeId > 0; }

    // ---- in the chain
    void setCombo(In<BattleComboData> combo, int32_t index);
    int32_t ActionIndex() const { return actionIndex; }
    void ActionIndex(int32_t index) { actionIndex = index; }
    int32_t ChainCount() const { return chainCount; }
    void ChainCount(int32_t count) { chainCount = count; }
    int32_t AddAtk() const { return addAtk; }
    int32_t AddCritical() const { return addCritical; }
    int32_t AddTdGauge() const { return addTdGauge; }
    bool isFlash() const { return flash; }
    bool isPair() const { return sameflg && samecount == 2; }
    bool isThree() const { return sameflg && samecount == 3; }
    bool isSingle() const { return isThree() && !isFlash(); }
    bool isGrand() const { return isThree() && isFlash(); }
    bool isBusterChain() const { return isFlash() && isBuster(); }
    bool checkLastAttack() const { return isAddAttack() || (actionIndex == 2 && !isThree()); }
    int32_t getChainBonus() const { return chainCount * 100; }
    Ids getIndividualities() const;

    // ---- stars
    void addCriticalPoint(int32_t count);
    void removeCriticalPoint(int32_t count);
    void resetCriticalPoint() { starcount = 0; }
    bool checkCriticalMax() const { return starcount > 999; }
    bool checkCriticalZero() const { return starcount < 1; }
    int32_t getCriticalPoint() const { return starcount / 10; } // in percent
    int32_t getPassStarCount() const { return passStarCount / 100; }
    void ResetPassStar() { passStarCount = 0; }
    bool checkCriticalRate(int32_t count) { return checkCriticalRate(starcount, count); }
    bool checkCriticalRate(int32_t rate, int32_t count) { return critical = count < rate; }
    bool isCritical() const { return critical; }
    void SetCriticalDecisionType(CriticalDecisionType type); // draws
    void UpdateCritical(In<BattleServantData> actSvt, In<BattleServantData> optSvt, bool isUpdateFirst);
    void UpdateCommandType();
    REFLECTED(BattleCommandData)
};
}
