#pragma once
// A servant as another player or the game lends it, with the equipment that it wears. Replies hold these records inside
// other players' rows; screens also make them for servants that the player does not own.
//
// Its pictures follow the owner's choices as far as the player's options allow, those of the game's own supports
// always.
#include "engine/core/list.h"
#include "game/masterdata/json_manager.h"

namespace game {
class PartyListViewItem;
class QuestRestrictionInfo;
struct CommandCodeEntity;
struct CommandCodeStatus;
struct EventUpValInfo;
struct EventUpValSetupInfo;
struct SkillInfo;
struct SkillLvEntity;
struct TreasureDvcInfo;

struct EquipTargetInfo : Record {
    int64_t userId = 0, userSvtId = 0;
    int32_t svtId = 0, limitCount = 0, lv = 0, exp = 0, hp = 0, atk = 0; // svtId below 1: no equipment
    int32_t skillId1 = 0, skillId2 = 0, skillId3 = 0, skillLv1 = 0, skillLv2 = 0, skillLv3 = 0;
    int64_t updatedAt = 0;

    EquipTargetInfo() = default;
    EquipTargetInfo(int32_t svtId, int32_t limitCnt, int32_t level); // a card that nobody owns
    int32_t getServantLevel() const { return lv; }
    int32_t getLevelMax() const;
    List<int32_t> getSkillIdList() const;
    List<int32_t> getSkillLevelList() const;
    void getSkillInfo(List<Ref<SkillInfo>>& skillInfoList) const; // packed to the front
    int32_t getFriendPointUpVal() const;
    int32_t getFriendPointUpType() const; // a FuncList::TYPE
    bool getEventUpVal(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                       const Ref<EventUpValSetupInfo>& setupInfo) const;
    bool getEventUpVal(const Ref<EventUpValInfo>& eventUpVallInfo, bool isSupport) const; // collects them
    bool getExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const;
    REFLECTED(EquipTargetInfo)

private:
    std::vector<Ref<SkillLvEntity>> skillLevels() const;
};

struct ServantLeaderInfo : Record {
    int32_t supportDeckId = 1;
    int64_t userId = 0;
    int32_t classId = 0; // the place in the support deck
    int64_t userSvtId = 0;
    int32_t svtId = 0, limitCount = 0, lv = 0, exp = 0, hp = 0, atk = 0, adjustAtk = 0, adjustHp = 0;
    int32_t skillId1 = 0, skillId2 = 0, skillId3 = 0, skillLv1 = 0, skillLv2 = 0, skillLv3 = 0;
    List<int32_t> classPassive;
    int32_t treasureDeviceId = 0, treasureDeviceLv = 0, exceedCount = 0;
    Ref<EquipTargetInfo> equipTarget1;
    int64_t updatedAt = 0;
    int32_t imageLimitCount = 0, dispLimitCount = 0, commandCardLimitCount = 0, iconLimitCount = 0;
    int32_t portraitLimitCount = 0; // the owner's choices of pictures: 0 none, 1 to 10 a stage from 1, above a costume
    List<int32_t> randomLimitCountTargets;
    int32_t npcFlag = 0;
    List<Ref<CommandCodeStatus>> commandCode;
    List<int32_t> commandCardParam;   // in the order of the servant's cards
    std::string overwriteServantName; // shown in place of its name, which would tell too much

    ServantLeaderInfo() = default;
    ServantLeaderInfo(int32_t svtId, int32_t limitCnt, int32_t level); // a servant that nobody owns

    int32_t getServantLevel() const { return lv; }
    bool IsNpc() const;
    bool IsHideSupport() const;
    bool IsHideEquip() const;
    bool IsNotUsedTreasureDeice() const;
    bool IsEquip() const { return equipTarget1 && equipTarget1->svtId > 0; }
    const std::string& GetOverWriteServantName() const { return overwriteServantName; }
    bool IsRandomChoice() const;

    int32_t getLevelMax() const;
    int32_t getRarity() const;
    int32_t getFrameType() const;
    bool GetAdjustMax(int32_t& maxAjustHp, int32_t& maxAjustAtk, int32_t& secondMaxAdjustHp,
                      int32_t& secondMaxAdjustAtk) const;
    bool getExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const;
    bool getEquipExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const;

    List<int32_t> getSkillIdList() const;
    List<int32_t> getSkillLevelList() const;
    void getSkillInfo(List<Ref<SkillInfo>>& skillInfoList) const; // packed to the front
    void getEquipSkillInfo(List<Ref<SkillInfo>>& skillInfoList) const;
    List<int32_t> getPassiveSkillIdList();
    void getPassiveSkillInfo(List<int32_t>& idList, List<std::string>& titleList, List<std::string>& explanationList);
    bool getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo) const;
    bool getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv) const;
    int32_t getTreasureDeviceLevelIcon() const; // 2 at the highest level, 1 above the first
    List<int32_t> getCommandCodeIdList() const; // by card, 0 for none; absent without any
    Ref<CommandCodeEntity> getCommandCodeEntity(int32_t index) const;

    int32_t getBaseFriendPointUpVal() const;
    int32_t getFriendPointUpVal() const; // of the servant or its card, whichever gives more
    int32_t getFriendPointUpType() const;
    bool getBaseEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo);
    bool getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo);
    bool getServantEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo);
    bool getEquipEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo);
    bool getEventUpVal(Ref<EventUpValInfo>& info, const Ref<EventUpValSetupInfo>& setupInfo); // collects them
    bool getEventUpVal(Ref<EventUpValInfo>& info, bool& isServantEventUpVal, bool& isEquipEventUpVal,
                       const Ref<EventUpValSetupInfo>& setupInfo);
    bool getQuestRestriction(const Ref<QuestRestrictionInfo>& info) const;
    bool getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info) const;
    bool getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info, const Ref<PartyListViewItem>& partyItem,
                                 int32_t num) const;

    // ---- pictures
    int32_t getDispLimitCount() const;
    int32_t getDispSelectLimitCount() const;
    int32_t GetFriendIconDispLimitCount() const;
    int32_t getCardImageLimitCount() const;
    int32_t getIconLimitCount() const;
    int32_t getCommandCardLimitCount() const;
    int32_t getPortraitLimitCount() const;
    int32_t getMaxDispLimitCount() const;
    int32_t getMaxCommandCardLimitCount() const { return getMaxDispLimitCount(); }
    int32_t getMaxPortraitLimitCount() const { return getMaxDispLimitCount(); }
    int32_t getMaxCardImageLimitCount(bool isNpc) const;
    int32_t getMaxIconLimitCount(bool isNpc) const { return getMaxCardImageLimitCount(isNpc); }
    void ChangeLimitCountBySpoilerProtection(); // for good: stages and names that the player hasn't reached
    REFLECTED(ServantLeaderInfo)

private:
    int32_t shown(const int32_t& choice) const; // a choice, or the picture that chance gives
    int32_t figure(const int32_t& choice) const;
    int32_t card(const int32_t& choice) const;
    std::vector<Ref<SkillLvEntity>> skillLevels();
};
}
