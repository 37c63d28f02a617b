#pragma once
// The numbers of one function's effect: chance, turns, amount and conditions, by name. Each use of an effect has a
// DataVals of its own: it is bound to the function, which tells what the numbers without a name mean, read, and marked
// with what the charge of a treasure device raised.
//
// What a value string does not give reads as 0, as an empty text, as false or as no list.
#include "game/common/kinds/func_list.h"
#include "game/common/kinds/target.h"
#include "game/masterdata/tables/battle/value_string.h"
#include <bitset>

namespace game {
struct FunctionEntity;
class FunctionMaster;

// Spelt as in the master data's value strings.
#define DATA_VALS_NAMES                                                                                                \
    Rate, Turn, Count, Value, Value2, UseRate, Target, Correction, ParamAdd, ParamMax, HideMiss, OnField,              \
        HideNoEffect, Unaffected, ShowState, AuraEffectId, ActSet, ActSetWeight, ShowQuestNoEffect, CheckDead,         \
        RatioHPHigh, RatioHPLow, SetPassiveFrame, ProcPassive, ProcActive, HideParam, SkillID, SkillLV, ShowCardOnly,  \
        EffectSummon, RatioHPRangeHigh, RatioHPRangeLow, TargetList, OpponentOnly, StatusEffectId, EndBattle,          \
        LoseBattle, AddIndividualty, AddLinkageTargetIndividualty, SameBuffLimitTargetIndividuality, SameBuffLimitNum, \
        CheckDuplicate, OnFieldCount, TargetRarityList, DependFuncId, DependFuncVals, InvalidHide, OutEnemyNpcId,      \
        InEnemyNpcId, OutEnemyPosition, IgnoreIndividuality, StarHigher, ChangeTDCommandType, ShiftNpcId,              \
        DisplayLastFuncInvalidType, AndCheckIndividualityList, WinBattleNotRelatedSurvivalStatus,                      \
        ForceSelfInstantDeath, ChangeMaxBreakGauge, ParamAddMaxValue, ParamAddMaxCount, LossHpChangeDamage,            \
        IncludePassiveIndividuality, MotionChange, PopLabelDelay

class DataVals : public Record {
public:
    enum class TYPE : int32_t { DATA_VALS_NAMES };
    struct OverChargeState { // bits
        static constexpr int32_t VALUE = 1, VALUE2 = 2, RATE = 4, CORRECTION = 8, TARGET = 16;
    };
    static constexpr int32_t MAX_DEPEND_FUNC = 20;

    FuncList::TYPE funcType = FuncList::TYPE::NONE;
    Target::TYPE targetType = Target::TYPE::SELF;
    int32_t funcIndex = -1; // among the functions of one action
    Ref<FunctionEntity> funcEnt;
    int32_t overChargeState = 0;
    bool flgBoost = false;           // of a skill from a boost item
    bool isShowForcedEffect = false; // shown even when its amount is 0

    explicit DataVals(std::string svals) : DataVals(make<ValueString>(std::move(svals))) {}
    explicit DataVals(Ref<ValueString> svals) : svals_(svals), whole_(svals) {}
    const std::string& svals() const { return svals_->text(); }

    // Binding. It only ever adds numbers: the first of a name stays.
    void SetType(FuncList::TYPE kind);
    void SetType(const Ref<FunctionEntity>& function, int32_t index);
    // Makes the lists of the functions that this one uses, numbered from `index` on, and leaves `index` behind them.
    void SetDependDataVals(const FunctionMaster& functions, int32_t& index);
    void SetTempType(const FunctionMaster& functions, FuncList::TYPE kind); // both, leaving it free to be bound again
    static std::string ConcatenateTypeValue(TYPE name, int32_t number);
    static int32_t FindName(std::string_view name); // a TYPE; -1 for a name that is none

    List<Ref<DataVals>> DependDataValsList() const { return dependents_; } // absent without any
    List<Ref<DataVals>> GetDependDataValsArray(const List<FuncList::TYPE>& kinds) const;
    List<int32_t> GetDependFuncIdArray() const;
    bool IsDependOverCharge(int32_t index) const;

    int32_t GetParam(TYPE name) const { return numbers_[size_t(name)]; }
    const std::string& GetStrParam(TYPE name) const;
    bool isParam(TYPE name) const { return has_[size_t(name)]; } // a text counts too
    int32_t GetValue() const { return GetParam(TYPE::Value); }
    int32_t GetValue2() const { return GetParam(TYPE::Value2); }
    int32_t GetDisplayLastFuncInvalidType() const { return GetParam(TYPE::DisplayLastFuncInvalidType); }
    int32_t GetMotionChange() const { return GetParam(TYPE::MotionChange); }
    int32_t getActSet() const { return GetParam(TYPE::ActSet); }
    int32_t getActSetWeight() const { return GetParam(TYPE::ActSetWeight); }
    bool checkActSet() const { return getActSet() != 0; }
    bool isLossHpChangeDamage() const { return GetParam(TYPE::LossHpChangeDamage) > 0; }
    bool isSameBuffLimit() const { return GetParam(TYPE::SameBuffLimitNum) > 0; }
    bool isCheckDuplicate() const { return GetParam(TYPE::CheckDuplicate) > 0; }
    bool isHideMiss() const { return GetParam(TYPE::HideMiss) == 1; }
    bool isHideNoEffect() const { return GetParam(TYPE::HideNoEffect) == 1; }
    bool isUnaffected() const { return GetParam(TYPE::Unaffected) == 1; }
    bool isShowState() const { return GetParam(TYPE::ShowState) != 0; }
    bool isShowQuestNoEffect() const { return GetParam(TYPE::ShowQuestNoEffect) != 0; }
    bool isCheckDead() const { return GetParam(TYPE::CheckDead) != 0; }
    bool isEffectSummon() const { return GetParam(TYPE::EffectSummon) != 0; }
    bool IsOpponentOnly() const { return GetParam(TYPE::OpponentOnly) != 0; }
    bool IsEndBattle() const { return GetParam(TYPE::EndBattle) != 0; }
    bool IsLoseBattle() const { return GetParam(TYPE::LoseBattle) != 0; }
    bool IsWinBattleNotRelatedSurvivalStatus() const { return GetParam(TYPE::WinBattleNotRelatedSurvivalStatus) != 0; }
    bool IsChangeTDCommandType() const { return GetParam(TYPE::ChangeTDCommandType) != 0; }
    bool isShowCommand() const { return GetParam(TYPE::ShowCardOnly) != 0; }
    bool isRatioHpRange() const {
        return GetParam(TYPE::RatioHPRangeLow) != 0 || GetParam(TYPE::RatioHPRangeHigh) != 0;
    }
    bool IsAddIndividualty() const { return hasNumberOrText(TYPE::AddIndividualty); }
    bool IsAddLinkageTargetIndividualty() const { return hasNumberOrText(TYPE::AddLinkageTargetIndividualty); }

    // Lists of ids; absent when none is named. They belong to the value string: read only.
    List<int32_t> GetTargetList() const { return ids(TYPE::TargetList); }
    List<int32_t> GetAddIndividualty() const { return ids(TYPE::AddIndividualty); }
    List<int32_t> GetLinkageTargetIndividualty() const { return ids(TYPE::AddLinkageTargetIndividualty); }
    List<int32_t> GetSameBuffLimitTargetIndividuality() const { return ids(TYPE::SameBuffLimitTargetIndividuality); }
    List<int32_t> GetTargetRarityList() const { return ids(TYPE::TargetRarityList); }
    List<int32_t> GetAndCheckIndividuality() const { return ids(TYPE::AndCheckIndividualityList); }

    // Of an action's functions only those of one act set run, drawn by weight. Known before the function's kind is.
    void loadActSet();

    // What differs from the value list of an uncharged treasure device.
    bool isOverCharge() const { return isOverCharge_; }
    void isOverCharge(bool value) { isOverCharge_ = value; }
    void SetOverCharge(bool value) { isOverCharge_ = value; }
    bool CheckOverCharge(const DataVals& base);
    void OnOverChargeState(const DataVals& base, TYPE name, int32_t state);
    bool IsOverChargeState(int32_t states) const { return overChargeState & states; }
    void SetDependOverChargeFlag(const List<Ref<DataVals>>& baseDependents);

    // The critical stars that the function needs; -1: none.
    int32_t GetFunctionTriggerStarNum() const { return isParam(TYPE::StarHigher) ? GetParam(TYPE::StarHigher) : -1; }
    bool CheckFunctionTriggerStar(int32_t totalStars) const { return totalStars >= GetFunctionTriggerStarNum(); }

private:
    static constexpr size_t Names = size_t(TYPE::PopLabelDelay) + 1;
    void add(TYPE name, int32_t number);
    const ValueString::Item* textItem(TYPE name) const; // nothing unless the value is a text
    bool hasNumberOrText(TYPE name) const { return GetParam(name) != 0 || !GetStrParam(name).empty(); }
    List<int32_t> ids(TYPE name) const;

    std::array<int32_t, Names> numbers_{};
    std::bitset<Names> has_;
    std::vector<std::pair<TYPE, const ValueString::Item*>> texts_; // items of whole_
    Ref<ValueString> svals_, whole_;
    List<Ref<DataVals>> dependents_;
    std::vector<bool> dependOverCharge_;
    bool isOverCharge_ = false;
};
}
