#pragma once
// The player's servants and servant equipment, one row for each card, in the main box and in the storage.
//
// A servant's pictures: the player can choose one for each place where the servant shows. A chosen value is 0 for "as
// the ascension stage says", 1 to 10 for a picture counted from 1, above 10 a costume. `ignoreRandomSettings` gives the
// choice also while the game shows random ones.
//
// The answers are worked out anew each time. Copies serve as previews and never enter a table.
#include "game/common/kinds/func_list.h"
#include "game/masterdata/row_index.h"
#include <map>

namespace game {
class PartyListViewItem;
class QuestRestrictionInfo;
struct EventServantEntity;
struct EventUpValInfo;
struct EventUpValSetupInfo;
struct ServantEntity;
struct ServantLimitEntity;
struct ServantSkillEntity;
struct SkillInfo;
struct TreasureDvcInfo;
struct UserCommandCodeEntity;
struct UserServantCollectionEntity;
struct UserServantCommandCardEntity;

struct UserServantEntity : DataEntityBase {
    static constexpr int32_t LIMIT_SUPPORT_NOT_ASSIGN = 0;
    enum class StatusKind : int32_t { // the bits of `status`
        LOCK,
        EVENT_JOIN,
        WITHDRAWAL,
        APRIL_FOOL_CANCEL,
        CHOICE,
        NO_PERIOD,
        COND_JOIN
    };
    enum class StatusFlag : int32_t {
        LOCK = 1,
        EVENT_JOIN = 2, // is here for an event only
        WITHDRAWAL = 4, // has left
        APRIL_FOOL_CANCEL = 8,
        CHOICE = 16,    // the player's mark
        NO_PERIOD = 32, // joined for an event, and stays
        COND_JOIN = 64
    };
    enum class RandomLimitCountKind : int32_t {
        IMAGE_LIMIT_COUNT,
        DISP_LIMIT_COUNT,
        COMMANDCARD_LIMIT_COUNT,
        ICON_LIMIT_COUNT,
        PORTRAIT_LIMIT_COUNT
    };

    int64_t id = 0, userId = 0;
    int32_t svtId = 0, limitCount = 0, imageLimitCount = 0, dispLimitCount = 0, commandCardLimitCount = 0;
    int32_t iconLimitCount = 0, portraitLimitCount = 0, battleVoice = 0, randomLimitCount = 0;
    int32_t randomLimitCountSupport = 0, limitCountSupport = 0, lv = 0, exp = 0, atk = 0, hp = 0;
    int32_t adjustAtk = 0, adjustHp = 0; // bonus steps
    int32_t skillLv1 = 0, skillLv2 = 0, skillLv3 = 0, treasureDeviceLv1 = 0, exceedCount = 0, status = 0, isLock = 0;
    int64_t createdAt = 0;

    UserServantEntity() = default;
    UserServantEntity(const UserServantEntity& other);                   // a copy is not locked
    explicit UserServantEntity(const UserServantCollectionEntity& best); // the best that the player ever had

    Key getPrimarykey() const override { return key(id); }
    int64_t getUserId() const { return userId; }
    int32_t getSvtId() const { return svtId; }
    int32_t getLimitCount() const { return limitCount; }
    int32_t getServantLevel() const { return lv; }
    bool checkID(int64_t inId) const { return inId == id; }
    bool isExceeded() const { return exceedCount > 0; }

    bool HasStatus(StatusFlag flag) const { return hasFlag(status, flag); }
    bool IsLock() const { return isLock == 1; }
    bool IsChoice() const { return HasStatus(StatusFlag::CHOICE); }
    bool IsWithdrawal() const { return HasStatus(StatusFlag::WITHDRAWAL); }
    bool IsEventJoin() const { return HasStatus(StatusFlag::EVENT_JOIN); }
    bool IsNoPeriod() const { return HasStatus(StatusFlag::NO_PERIOD); }
    bool IsCondJoin() const { return HasStatus(StatusFlag::COND_JOIN); }
    bool IsHeroine() const;
    bool IsLeave() const;
    bool IsNew() const;
    void SetOld() const;

    // ---- from the master data
    bool IsCombineMaterial() const;
    bool IsStatusUp() const;
    bool IsFriendShipSvtEquip() const;
    bool IsIgnoreCombineLimitSpecial() const;
    bool IsChocolateSvtEquip() const;
    int32_t getCollectionNo() const;
    int32_t getSvtClassId() const;
    static int32_t getSvtClassGroupType(int32_t classId);
    int32_t getCost() const;
    int32_t getLimitCntMax() const;
    bool isLimitCountMax() const { return getLimitCntMax() == limitCount; }
    int32_t getRarity() const;
    int32_t getLevelMax() const;
    bool isLevelMax() const { return getLevelMax() == lv; }
    int32_t getExceedLvMax(int32_t cnt) const; // the cap after so many exceeds
    bool isExceedLvMax() const;                // it can be raised no further
    int32_t getFrameType() const;
    std::string getFrameCardPrefix() const;
    int32_t getFriendshipRank() const;
    bool isExceedFriendshipMax() const;
    List<int32_t> getCommandCodeIdList() const; // on the cards of all copies of the servant; so are the next three
    Ref<UserCommandCodeEntity> getUserCommandCodeEntity(int32_t index) const;
    Ref<UserServantCommandCardEntity> GetUserCommandCardEntity() const;
    List<int32_t> GetCommandCardParam() const;

    // ---- pictures (user_servant_image.cpp)
    bool IsRandomChoice() const;
    bool IsEnableOwnRandomLimitCount() const { return randomLimitCount == 1; }
    bool IsEnableSupportRandomLimitCount() const { return randomLimitCountSupport == 1; }
    bool IsSetRandomLimitCountValue() const { return limitCountSupport > LIMIT_SUPPORT_NOT_ASSIGN; }
    List<int32_t> GetRandomLimitCountList(const List<int32_t>& costumeIds) const;
    int32_t getCardImageLimitCount(bool ignoreRandomSettings = false) const;
    int32_t getFigureImageLimitCount(bool ignoreRandomSettings = false) const;
    int32_t getFigureLimitCount(bool ignoreRandomSettings = false) const; // the stage of that figure
    int32_t getDispLimitCount(bool ignoreRandomSettings = false) const;
    int32_t getDispSelectLimitCount(bool ignoreRandomSettings = false) const;
    int32_t getCommandCardLimitCount(bool ignoreRandomSettings = false) const;
    int32_t getIconLimitCount(bool ignoreRandomSettings = false) const;
    int32_t getFriendIconLimitCount(bool ignoreRandomSettings = false) const;
    int32_t getPortraitLimitCount(bool ignoreRandomSettings = false) const;
    int32_t getMaxCardImageLimitCount() const;
    int32_t getMaxDispLimitCount() const;
    int32_t getMaxCommandCardLimitCount() const { return getMaxDispLimitCount(); }
    int32_t getMaxIconLimitCount() const { return getMaxCardImageLimitCount(); }
    int32_t getMaxFriendIconLimitCount() const;
    int32_t getMaxPortraitLimitCount() const { return getMaxDispLimitCount(); }
    // Whether a dialog's choice differs from the row.
    bool IsModifyDispLimitCount(int32_t value, bool ignoreRandomSettings) const;
    bool IsModifyCommandCardLimitCount(int32_t value, bool ignoreRandomSettings) const;
    bool IsModifyIconLimitCount(int32_t value, bool ignoreRandomSettings) const;
    bool IsModifyPortraitLimitCount(int32_t value, bool ignoreRandomSettings) const;
    bool IsModifyLock(bool lock) const { return int32_t(lock) != isLock; }
    bool IsModifyChoice(bool isChoice) const { return isChoice != IsChoice(); }
    bool IsModifyBattleVoice(int32_t voice) const { return voice != battleVoice; }
    bool IsModifyRandomLimitCountSetting(bool ownSetting, bool friendFollowSetting) const;

    // ---- skills (user_servant_skill.cpp). A displayed stage below 0 is the row's own.
    int32_t getSkillLevel(int32_t iIdx) const;
    List<int32_t> getSkillLevelList() const;
    int32_t getTreasureDeviceLv() const { return treasureDeviceLv1; }
    List<int32_t> getSkillIdList(int32_t dispLimitCount = -1, int32_t specificLimitCount = -1,
                                 bool useUserSvtId = true) const;
    // A slot without a usable skill tells how its first one is obtained.
    void getSkillInfo(List<Ref<SkillInfo>>& skillInfoList, int32_t beforeClearQuestId = -1, int32_t dispLimitCount = -1,
                      bool useUserSvtId = true, bool finishEvent = false) const;
    void getEquipSkillInfo(List<Ref<SkillInfo>>& skillInfoList, bool useUserSvtId = true) const;
    void getNextUseSkillInfo(List<int32_t>& idList, List<std::string>& skillNameList, int32_t targetLv,
                             int32_t targetLimitCnt, bool useUserSvtId = true) const;
    std::vector<Ref<ServantSkillEntity>> getUseSvtEqSkillInfo(int32_t targetLv, int32_t targetLimitCnt) const;
    void getPassiveSkillInfo(List<int32_t>& idList, List<std::string>& titleList, List<std::string>& explanationList,
                             int32_t dispLimitCount = -1) const;
    List<int32_t> GetEquipCategoryIdList() const; // absent without one
    bool getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo, int32_t beforeClearQuestId = -1,
                               int32_t dispLimitCount = -1) const;
    bool getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv) const;
    int32_t getTreasureDeviceLevelIcon() const;                 // 2 at the highest level, 1 above the first
    int32_t checkTreasureDeviceLevelUp(int32_t targetLv) const; // after so many more levels
    bool IsExceedMaxLv(int32_t targetLv) const;

    // ---- events and quests (user_servant_event.cpp). The wearer decides about bonuses that ask for traits; equipment
    // is told by its ids among the player's cards.
    int32_t getFriendPointUpVal(const List<int64_t>& equipIds) const;
    FuncList::TYPE getFriendPointUpType(const List<int64_t>& equipIds) const;
    bool getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo) const;
    bool getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo, int32_t eventId) const;
    bool getEventUpVal(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                       const Ref<EventUpValSetupInfo>& setupInfo) const;
    bool getEventUpVal(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                       const Ref<EventUpValSetupInfo>& setupInfo, int32_t eventId, bool finishEvent) const;
    bool getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo, const List<int64_t>& equipIds) const;
    bool getEventUpVal(const Ref<EventUpValSetupInfo>& setupInfo,
                       const std::vector<Ref<UserServantEntity>>& equipServentEntityList) const;
    List<bool> getEventUpValList(const Ref<EventUpValSetupInfo>& setupInfo) const; // by event
    List<bool> getEventUpValList(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                                 const Ref<EventUpValSetupInfo>& setupInfo) const;
    bool getEventUpVal(Ref<EventUpValInfo>& eventUpVallInfo, const Ref<EventUpValSetupInfo>& setupInfo,
                       const List<int64_t>& equipIds) const;
    bool GetBonusUpVal(Ref<EventUpValInfo>& eventUpVallInfo, const Ref<EventUpValSetupInfo>& setupInfo,
                       const List<int64_t>& equipIds, int32_t questId, int32_t questPhase) const;
    Ref<EventServantEntity> getEventServant() const;
    Ref<EventServantEntity> getEventServant(bool is_finishedAt) const; // while its event is open
    bool IsExchangeSvt() const;
    bool getQuestRestriction(const Ref<QuestRestrictionInfo>& info) const;
    bool getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info) const;
    bool getUniqueSvtRestriction(const Ref<QuestRestrictionInfo>& info, const Ref<PartyListViewItem>& partyItem,
                                 int32_t num, int32_t partyIndex) const;

    // ---- prices and growth (user_servant_price.cpp)
    int32_t getSellQp() const;
    int32_t getSellMana() const;
    int32_t getSellRarePri() const;
    int32_t getCombineQp() const;
    int32_t getCombineQpSvtEq() const;
    int32_t getCombineQpSvtExceed() const;
    bool getExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const;
    int32_t getAddTotalExp(int32_t materialId) const;
    void getStatusUpInfo(int32_t& hpUp, int32_t& atkUp) const;
    int32_t getAdjustHp() const { return adjustHp; }
    int32_t getAdjustAtk() const { return adjustAtk; }
    bool GetAdjustMax(int32_t& maxAjustHp, int32_t& maxAjustAtk, int32_t& secondMaxAdjustHp,
                      int32_t& secondMaxAdjustAtk) const;
    bool isAdjustHpMax() const;
    bool isSecondAdjustHpMax() const;
    bool isAdjustAtkMax() const;
    bool isSecondAdjustAtkMax() const;
    void getAdjustMaxData(int32_t& hpData, int32_t& atkData) const; // in HP and ATK
    REFLECTED(UserServantEntity)

protected:
    Ref<ServantEntity> servant() const; // a failure when the master data lacks it
    Ref<ServantLimitEntity> stage() const;
    int32_t getBaseFriendPointUpVal() const;
    FuncList::TYPE getBaseFriendPointUpType() const;
    bool getBaseEventUpVal(int32_t wearersSvtId, int32_t wearesLimitCount, int32_t wearesDispLimitCount,
                           const Ref<EventUpValSetupInfo>& setupInfo, int32_t baseEventId, bool finishEvent) const;

private:
    int32_t GetLimitCountWithRandom(RandomLimitCountKind kind, bool ignoreRandomSettings) const;
    int32_t getMagnification(const ServantEntity& servant) const;
};

// What both boxes answer. Lists come in row order; a row is the player's own while it hasn't left.
class UserServantBox {
public:
    using Rows = std::vector<Ref<UserServantEntity>>;
    using Copies = RowIndex<UserServantEntity>::Rows;
    virtual const Copies& getCopies(int32_t svtId) const = 0; // of one servant, whoever owns them
    Rows getList() const;
    Rows getList(int64_t userId) const;
    Rows getKeepServantList() const;
    Rows getServantEquipList() const;     // what can be worn
    Rows getKeepServantEquipList() const; // and what only strengthens it: all that takes its room
    Rows getOrganizationList() const;     // who can join a party
    // All own rows, and how many of them count as servants and as equipment.
    int32_t getCount(int32_t& servantSum, int32_t& servantEquipSum, bool friendShipSvtEqExclude) const;
    int32_t GetSvtEquipFriendShip() const;
    void continueDeviceUserServant() const; // all that is held counts as seen

protected:
    virtual Rows allRows() const = 0;
    template<class Test> Rows ownRows(Test test) const; // by the servant's row
};

class UserServantMaster : public PlayerTable<UserServantEntity>, public UserServantBox {
public:
    using Rows = UserServantBox::Rows;
    const Copies& getCopies(int32_t svtId) const override { return bySvt_.of(*this, svtId); }
    bool TryGetEntityFromSvtId(Ref<UserServantEntity>& svtEnt, int64_t svtId) const; // the first own copy
    Rows getAllList() const;                                                         // of both boxes
    Rows getCombineMaterialList() const { return getKeepServantList(); }
    Rows GetCombineMaterialList() const;                               // neither locked nor marked
    Rows getNoneCombineSvt(int64_t userId) const;                      // without mere materials
    Rows getNpUpServantList(const UserServantEntity& usrSvtEnt) const; // whose devices can raise this one's
    std::vector<int64_t> getSvtAllUserIdList(int32_t svtId) const;

    int32_t getCountWithoutMaterial(int32_t& servantSum, int32_t& servantEquipSum) const;
    bool CheckServantAdd(int32_t count) const; // so many more would not fit; so the next two
    bool CheckEquipAdd(int32_t count, bool friendShipSvtEqExclude) const;
    bool CheckServantAndEquipAdd(int32_t servantCount, int32_t equipCount) const;

    bool IsServantHaving(int32_t svtId, bool checkPresentBox) const;
    int32_t GetServantHavingCount(int32_t servantId, bool isCheckPresentBox) const;
    int32_t GetServantHavingTdLvCount(int32_t servantId) const;
    bool IsServantHavingLimitMax(int32_t svtId, int32_t condNum) const;
    int32_t GetServantHavintLimitMaxCount(int32_t servantId) const;
    int32_t GetHaveServantSkillLevelMax(int32_t svtId, int32_t skillIdx) const;

    Ref<UserServantEntity> getHeroineData(int32_t heroineId) const;
    Ref<UserServantEntity> getSvtIdBattle(int32_t svtId) const;                         // of the highest level
    Ref<UserServantEntity> CostumeTargetEntity(int32_t svtId, bool checkStorage) const; // who stands for the servant

protected:
    Rows allRows() const override { return getEntitys(); }

private:
    RowIndex<UserServantEntity> bySvt_{[](auto& row) -> int64_t { return row.svtId; }};
};

class UserServantStorageMaster : public PlayerTable<UserServantEntity>, public UserServantBox {
public:
    using Rows = UserServantBox::Rows;
    const Copies& getCopies(int32_t svtId) const override { return bySvt_.of(*this, svtId); }
    Ref<UserServantEntity> CostumeTargetEntity(int32_t svtId, Ref<UserServantEntity> defaultTarget) const;
    bool isOnList(int64_t userServantId) const { return isEntityExistsFromId(userServantId); }

protected:
    Rows allRows() const override { return getEntitys(); }

private:
    RowIndex<UserServantEntity> bySvt_{[](auto& row) -> int64_t { return row.svtId; }};
};

Ref<UserServantEntity> ownedServant(int64_t userSvtId); // in either box
// The same card as it is stored now: what a screen holds may be older than the last reply. One that is gone, or was
// made up, stays as it is.
Ref<UserServantEntity> asStoredNow(const Ref<UserServantEntity>& seen);
}
