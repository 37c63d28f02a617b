#pragma once
// What a quest's phase allows in a party: its rules, checked for single servants, places and numbers, with the texts
// that explain them. Places count from 0.
#include "engine/core/list.h"
#include "game/masterdata/tables/quest/restriction.h"

namespace game {
class PartyListViewItem;
struct UserDeckEntity;
struct UserServantEntity;

class QuestRestrictionInfo : public Record {
public:
    int32_t eventId = 0, questId = 0, questPhase = 0;

    explicit QuestRestrictionInfo(int32_t questId) : questId(questId) {} // only says which quest
    QuestRestrictionInfo(int32_t eventId, int32_t questId, int32_t questPhase);
    void SetDeckInfo(const UserDeckEntity& deck); // for the rule that no servant may stand in it twice
    void SetDeckInfo(PartyListViewItem& party, int32_t exceptPlace);

    // ---- which rules there are
    bool IsEmpry() const { return attachments_.empty(); }
    const std::vector<Ref<RestrictionEntity>>& GetList() const { return rules_; }
    bool IsRestriction() const { return isRestriction_; } // on servants' traits, rarity or level
    bool IsSupportOnly() const { return has(Restriction::Type::SUPPORT_ONLY); }
    bool IsUniqueServant() const { return has(Restriction::Type::UNIQUE_SVT_ONLY); }
    bool IsFixedSupportPosition() const { return has(Restriction::Type::FIXED_SUPPORT_POSITION); }
    bool IsFixedMyServantPosition() const { return has(FixedPlace); }
    bool IsFixedMyServantSingleRestriction() const { return has(FixedSingle); }
    bool IsServantNum() const { return has(Restriction::Type::SVT_NUM); }
    bool IsMyServantNum() const { return has(Restriction::Type::MY_SVT_NUM); }
    List<int32_t> GetFixedMyServantPositionSvtIdList() const { return targets(FixedPlace); }
    List<int32_t> GetFixedMyServantSingleSvtIdList() const { return targets(FixedSingle); }
    int32_t GetFixedMyServantPositionCount() const;
    int32_t GetServantNumRestriction() const { return number(Restriction::Type::SVT_NUM); }
    int32_t GetMyServantNumRestriction() const { return number(Restriction::Type::MY_SVT_NUM); }
    int32_t GetTotalCostRestriction() const;
    bool IsSupportOnlyForceBattle() const { return isSupportOnlyForceBattle_; }
    bool IsNoSupportBattle() const { return isNoSupportBattle_; }
    bool IsFatigure() const { return isFatigue_; }
    bool IsNpcMulitpleBattle() const { return isNpcMultipleBattle_; }
    bool IsNpcOnlyBattle() const { return isNpcOnlyBattle_; }
    bool IsNpcMulitipleOrOnly() const { return isNpcMultipleBattle_ || isNpcOnlyBattle_; }
    bool IsNpcEditablePos() const { return isNpcEditablePos_; }
    int32_t GetUserEventDeckNum() const { return eventDeckNum_; } // 0: the quest uses the player's ordinary parties
    const List<int32_t>& GetSvtIdBattleList() const { return forcedServants_; } // absent: nobody must take part

    // ---- checks; true: not allowed
    bool IsRestriction(int32_t svtId, int32_t limitCount, int32_t dispLimitCount, int32_t lv) const;
    bool IsUniqueServant(int32_t svtId) const;
    bool IsUniqueServant(int32_t svtId, const Ref<PartyListViewItem>& party, int32_t num, int32_t partyIndex) const;
    bool IsFixedSupportPosition(int32_t num) const;
    bool GetFixedMyServantSingleRestriction(int32_t svtId, int32_t num) const;
    bool IsServantNumAndFixedMyServantPositionRestriction(int32_t svtId) const;
    // These answer whether the rule is there and met.
    bool IsFixedMyServantPosition(bool& isRestricted, bool& isAgreed, int32_t svtId, int32_t num) const;
    bool CheckMyServantNumRestriction(int32_t count) const;
    bool IsFirstServantNum() const; // is explained before the fixed places

    // ---- texts
    const std::string& GetRestrictionMessage() const { return restrictionMessage_; }
    const std::string& GetConfirmRestrictionMessage() const { return confirmRestrictionMessage_; }
    static std::string GetSupportOnlyRestrictionMessage();
    static std::string GetUniqueServantRestrictionMessage();
    static std::string GetFixedSupportPositionRestrictionMessage();
    static std::string GetFixedMyServantPositionRestrictionMessage();
    static std::string GetFixedMyServantSingleRestrictionMessage();
    static std::string GetFixNpcOnlyRestrictionMessage();
    static std::string GetFixNpcMessage();
    std::string GetServantNumRestrictionMessage() const;
    std::string GetConfirmUniqueServantRestrictionMessage() const { return nameOf(Restriction::Type::UNIQUE_SVT_ONLY); }
    std::string GetConfirmFixedSupportPositionRestrictionMessage() const {
        return nameOf(Restriction::Type::FIXED_SUPPORT_POSITION);
    }
    std::string GetConfirmFixedMyServantPositionRestrictionMessage() const { return nameOf(FixedPlace); }
    std::optional<std::string> GetTotalCostRestrictionMessage() const;
    List<std::string> GetPartyOrganizationServantSwapExplanationFixedMyServantText() const; // absent without the rule
    std::string GetServantNumRestrictionDialogMessage() const;
    std::string GetMyServantNumRestrictionDialogMessage() const;

    // ---- dialogs, by the place of their rule
    std::vector<int32_t> GetDialogList() const; // those that are due; they count as shown from now on
    const std::string& GetDialogMessage(int32_t index) const;
    int32_t GetDialogType(int32_t index) const; // a Restriction::Type
    bool GetExplanationMessage(std::string& message) const;

    // ---- pictures
    int32_t GetCorrectionIconId(int32_t svtId, bool isFollower) const; // -1: none
    bool IsConvertOverwriteImage(int32_t svtId) const;
    int32_t ConvertOverwriteImageLimitCount(int32_t svtId) const; // -1: none
    std::vector<int32_t> ConvertOverwriteImageLimitCounts(int32_t svtId) const;
    int32_t ConvertOverwriteImageLimitCount(const UserServantEntity& servant) const;

private:
    static constexpr auto FixedPlace = Restriction::Type::FIXED_MY_SVT_INDIVIDUALITY_POSITION_MAIN;
    static constexpr auto FixedSingle = Restriction::Type::FIXED_MY_SVT_INDIVIDUALITY_SINGLE;
    int32_t last(Restriction::Type kind) const; // its place among the rules; -1 without one
    bool has(Restriction::Type kind) const { return last(kind) >= 0; }
    Ref<RestrictionEntity> rule(Restriction::Type kind) const;
    List<int32_t> targets(Restriction::Type kind) const;
    int32_t number(Restriction::Type kind) const;
    std::string nameOf(Restriction::Type kind) const;
    std::string dialogOf(Restriction::Type kind) const;

    std::vector<Ref<QuestRestrictionEntity>> attachments_; // one for each rule, at the same place
    std::vector<Ref<RestrictionEntity>> rules_;
    List<int32_t> deckSvtIds_; // who stands where; absent unless servants may stand only once
    List<int32_t> forcedServants_, overwriteSvtIds_, overwriteLimitCounts_, overwriteIconIds_;
    std::string restrictionMessage_, confirmRestrictionMessage_;
    int32_t eventDeckNum_ = 0, correctionIconId_ = -1;
    bool isRestriction_ = false, isSupportOnlyForceBattle_ = false, isNoSupportBattle_ = false, isFatigue_ = false;
    bool isNpcMultipleBattle_ = false, isNpcOnlyBattle_ = false, isNpcEditablePos_ = false;
};
}
