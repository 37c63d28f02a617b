/*
 * Holds a supporter's two lists of leader records and passes most questions on to the record at a
 * place. A caller picks the list with GetReturnTypeByQuestId() and the place with getIndex(), then
 * hands both to the getters. An index belongs to the list it was found in, since the other one can
 * be ordered differently or be shorter. The inline getters read through at() or equipAt(), so they
 * need no null checks of their own.
 */
#pragma once
// One player, or the game itself, who offers supports: a list for ordinary quests and one for event quests.
//
// Screens ask for a class's place in a list with getIndex(), then for values at that place; -1 and places without a
// servant answer 0 or nothing.
#include "game/common/kinds/follower.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"

namespace game {
struct FollowerInfo : Record {
    enum class ReturnSupportServantType : int32_t { MainQuest, EventQuest };
    using Which = ReturnSupportServantType;
    int64_t userId = 0; // of the game's own supports the support's id
    std::string userName;
    int32_t userLv = 0, type = 0; // a Follower::Type
    // A place in either list can be null. The position in the list is the index that the getters
    // take, so reordering a list makes indexes found earlier point to other servants.
    List<Ref<ServantLeaderInfo>> userSvtLeaderHash, eventUserSvtLeaderHash;
    int64_t tutorial1 = 0;
    std::string message;
    int64_t npcFollowerSvtId = 0; // these two for the game's own supports
    int32_t npcInitIdx = 0;

    // Call it once per quest and use the result for both the index and the values read with it.
    static Which GetReturnTypeByQuestId(int32_t questId);
    int32_t FollowerType() const { return type; }
    bool IsNpc() const { return Follower::IsNpc(Follower::Type(type)); }
    // Gives a reference to the member itself: it follows later changes to the list and must not
    // outlive this record.
    const List<Ref<ServantLeaderInfo>>& GetServantLeaderInfoByReturnType(Which which) const {
        return which == Which::MainQuest ? userSvtLeaderHash : eventUserSvtLeaderHash;
    }
    int32_t getIndex(int32_t classId, Which which) const;           // with a servant there
    // The place found can have no servant, so check getSvtId() before treating it as filled.
    // getIndex() makes that check itself, except for the game's own supports.
    int32_t getIndexForSupport(int32_t classId, Which which) const; // also an empty place
    int64_t getUpdatedAt() const;                                   // when the player was last here
    // Replaces the equipment in both lists, whichever kind of quest is being prepared.
    void SetEquipInfoForNpc(const Ref<EquipTargetInfo>& equip);
    // Changes the stored records and keeps no copy of the earlier stages, so turning the setting
    // on afterwards does not bring them back here.
    void ChangeLimitCountBySpoilerProtection();

    // ---- at a place
    Ref<ServantLeaderInfo> getServantLeaderInfo(int32_t index, Which which) const;
    // Can be null when there is no equipment. The getters for single equipment values go through
    // equipAt() instead and never meet that null.
    Ref<EquipTargetInfo> getEquipTarget1(int32_t index, Which which) const;
    int64_t getUserSvtId(int32_t index, Which which) const { return at(index, which)->userSvtId; }
    int32_t getSvtId(int32_t index, Which which) const { return at(index, which)->svtId; }
    int32_t getLv(int32_t index, Which which) const { return at(index, which)->lv; }
    // For the game's own supports 0 means that no maximum is given, so do not compare a level with
    // it or divide by it.
    int32_t getMaxLv(int32_t index, Which which) const { return IsNpc() ? 0 : at(index, which)->getLevelMax(); }
    int32_t getLimitCount(int32_t index, Which which) const { return at(index, which)->limitCount; }
    int32_t getExceedCount(int32_t index, Which which) const { return at(index, which)->exceedCount; }
    int32_t getHp(int32_t index, Which which) const { return at(index, which)->hp; }
    int32_t getAdjustHp(int32_t index, Which which) const { return at(index, which)->adjustHp; }
    int32_t getAtk(int32_t index, Which which) const { return at(index, which)->atk; }
    int32_t getAdjustAtk(int32_t index, Which which) const { return at(index, which)->adjustAtk; }
    int32_t getExp(int32_t index, Which which) const { return at(index, which)->exp; }
    // Two fallbacks apply in turn for the equipment values: an empty place gives an empty servant
    // record, and missing equipment gives an empty equipment record.
    int64_t getEquipUserSvtId(int32_t index, Which which) const { return equipAt(index, which)->userSvtId; }
    int32_t getEquipSvtId(int32_t index, Which which) const { return equipAt(index, which)->svtId; }
    int32_t getEquipHp(int32_t index, Which which) const { return equipAt(index, which)->hp; }
    int32_t getEquipAtk(int32_t index, Which which) const { return equipAt(index, which)->atk; }
    int32_t getEquipLimitCount(int32_t index, Which which) const { return equipAt(index, which)->limitCount; }
    int32_t getFrameType(int32_t index, Which which) const;
    int32_t getDispLimitCount(int32_t index, Which which) const;
    int32_t getMaxDispLimitCount(int32_t index, Which which) const;
    int32_t getCommandCardLimitCount(int32_t index, Which which) const;
    // Has no source of its own: a change to getMaxDispLimitCount() changes the command card limit
    // too.
    int32_t getMaxCommandCardLimitCount(int32_t index, Which which) const { return getMaxDispLimitCount(index, which); }
    int32_t getCardImageLimitCount(int32_t index, Which which) const;
    int32_t getMaxCardImageLimitCount(int32_t index, Which which) const;
    int32_t getIconImageLimitCount(int32_t index, Which which) const;
    // The highest icon stage is taken from the card image, although the current icon stage is
    // asked of the record separately. Keep that in mind when changing getMaxCardImageLimitCount().
    int32_t getMaxIconLimitCount(int32_t index, Which which) const { return getMaxCardImageLimitCount(index, which); }
    List<int32_t> getCommandCodeIdList(int32_t index, Which which) const {
        return at(index, which)->getCommandCodeIdList();
    }
    List<int32_t> getSkillIdList(int32_t index, Which which) const { return at(index, which)->getSkillIdList(); }
    List<int32_t> getSkillLevelList(int32_t index, Which which) const { return at(index, which)->getSkillLevelList(); }
    // The list is handed on as it is, without being cleared here. For an empty place the call
    // still happens, on an empty record.
    void getSkillInfo(List<Ref<SkillInfo>>& skillInfoList, int32_t index, Which which) const {
        at(index, which)->getSkillInfo(skillInfoList);
    }
    int32_t getFriendPointUpVal(int32_t index, Which which) const { return at(index, which)->getFriendPointUpVal(); }
    int32_t getFriendPointUpType(int32_t index, Which which) const { return at(index, which)->getFriendPointUpType(); }
    bool getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo, int32_t index, Which which) const {
        return at(index, which)->getEventUpVal(setupInfo);
    }
    bool getServantEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo, int32_t index, Which which) const {
        return at(index, which)->getServantEventUpVal(setupInfo);
    }
    bool getEquipEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo, int32_t index, Which which) const {
        return at(index, which)->getEquipEventUpVal(setupInfo);
    }
    // Here info is passed by reference to the record, which may replace it; the bool is the
    // record's answer, unchanged.
    bool getEventUpVal(Ref<EventUpValInfo>& info, const Ref<EventUpValSetupInfo>& setupInfo, int32_t index,
                       Which which) const {
        return at(index, which)->getEventUpVal(info, setupInfo);
    }
    // As with info, the two flags are left to the record: nothing here gives them a value first,
    // so callers should initialise them.
    bool getEventUpVal(Ref<EventUpValInfo>& info, bool& isServant, bool& isEquip,
                       const Ref<EventUpValSetupInfo>& setupInfo, int32_t index, Which which) const {
        return at(index, which)->getEventUpVal(info, isServant, isEquip, setupInfo);
    }
    bool getQuestRestriction(const Ref<QuestRestrictionInfo>& info, int32_t index, Which which) const;
    bool getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info, int32_t index, Which which) const;
    // Also asks about the party and a position in it, where the shorter form judges the support
    // with the restriction alone.
    bool getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info, const Ref<PartyListViewItem>& partyItem,
                                 int32_t num, int32_t index, Which which) const;
    bool getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo, int32_t index, Which which) const {
        return at(index, which)->getTreasureDeviceInfo(tdInfo);
    }
    // Gives the two levels alone, for callers that do not need the full info object.
    bool getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv, int32_t index, Which which) const {
        return at(index, which)->getTreasureDeviceInfo(tdLv, tdMaxLv);
    }
    int32_t getTreasureDeviceLevelIcon(int32_t index, Which which) const {
        return at(index, which)->getTreasureDeviceLevelIcon();
    }
    REFLECTED(FollowerInfo)

private:
    Ref<ServantLeaderInfo> at(int32_t index, Which which) const; // an empty record where nobody stands
    Ref<EquipTargetInfo> equipAt(int32_t index, Which which) const;
};
}
