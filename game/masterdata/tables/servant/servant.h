#pragma once
// Servants, enemies, equipment and materials: everything that has a card.
//
// A servant's name can change with the story, with its ascension and during events, so screens ask for names and never
// read the fields. An ascension stage of -1 means the highest one that the player has reached.
#include "game/common/kinds/kind.h"
#include "game/common/kinds/svt_type.h"
#include "game/masterdata/row_index.h"

namespace game {
struct ServantEntity : DataEntityBase {
    enum class FlagKind : int32_t {
        ONLY_USE_FOR_NPC = 1,
        SVT_EQUIP_FRIEND_SHIP,
        IGNORE_COMBINE_LIMIT_SPECIAL,
        SVT_EQUIP_EXP,
        SVT_EQUIP_CHOCOLATE
    };
    enum class FlagField : int32_t { // the bits of `flag`
        ONLY_USE_FOR_NPC = 2,
        SVT_EQUIP_FRIEND_SHIP = 4,
        IGNORE_COMBINE_LIMIT_SPECIAL = 8,
        SVT_EQUIP_EXP = 16,
        SVT_EQUIP_CHOCOLATE = 32
    };
    static constexpr int32_t ALL_CLASS = 1001;

    int32_t id = 0, baseSvtId = 0;
    std::string name, ruby, battleName;
    int32_t classId = 0, type = 0, limitMax = 0, rewardLv = 0, friendshipId = 0, maxFriendshipRank = 0, genderType = 0;
    int32_t attri = 0, combineSkillId = 0, combineLimitId = 0, sellQp = 0, sellMana = 0, sellRarePri = 0, expType = 0;
    int32_t combineMaterialId = 0;
    List<int32_t> cardIds;
    int32_t cost = 0, battleSize = 0, hpGaugeY = 0;
    List<int32_t> classPassive, individuality;
    int32_t starRate = 0, attackAttri = 0;
    Value script;
    int32_t illustratorId = 0, cvId = 0, collectionNo = 0, materialStoryPriority = 0;
    List<int32_t> relateQuestIds;
    int32_t flag = 0;

    Key getPrimarykey() const override { return key(id); }

    // ---- what it is
    SvtType::Type svtType() const { return SvtType::Type(type); }
    bool IsServant() const { return SvtType::IsServant(svtType()); }
    bool IsKeepServant() const { return SvtType::IsKeepServant(svtType()); }
    bool IsKeepServantEquip() const { return SvtType::IsKeepServantEquip(svtType()); }
    bool IsOrganization() const { return SvtType::IsOrganization(svtType()); } // can join a party
    bool IsServantCollection() const { return SvtType::IsServantCollection(svtType()); }
    bool IsServantEquip() const { return SvtType::IsServantEquip(svtType()); }
    bool IsCombineMaterial() const { return SvtType::IsCombineMaterial(svtType()); }
    bool IsStatusUp() const { return SvtType::IsStatusUp(svtType()); }
    bool IsSvtEqMaterial() const { return SvtType::IsSvtEqMaterial(svtType()); }
    bool IsServantEquipMaterial() const { return IsSvtEqMaterial(); }
    bool IsExpUp() const { return SvtType::IsExpUp(svtType()); }
    bool IsEnemy() const { return SvtType::IsEnemy(svtType()); }
    bool IsEnemyCollectionDetail() const { return SvtType::IsEnemyCollectionDetail(svtType()); }
    bool IsAllClass() const { return classId == ALL_CLASS; }
    bool checkIsHeroineSvt() const { return svtType() == SvtType::Type::HEROINE; }

    bool checkFlag(FlagField bit) const { return hasFlag(flag, bit); }
    bool IsUsableOnlyNpcSvtEquip() const { return checkFlag(FlagField::ONLY_USE_FOR_NPC); }
    bool IsFriendShipSvtEquip() const { return checkFlag(FlagField::SVT_EQUIP_FRIEND_SHIP); }
    bool IsIgnoreCombineLimitSpecial() const { return checkFlag(FlagField::IGNORE_COMBINE_LIMIT_SPECIAL); }
    bool IsSvtEquipExp() const { return checkFlag(FlagField::SVT_EQUIP_EXP); }
    bool IsChocolateSvtEquip() const { return checkFlag(FlagField::SVT_EQUIP_CHOCOLATE); }

    // ---- class, traits and skills
    std::string getClassName() const; // empty for equipment
    const List<int32_t>& getClassPassive() const { return classPassive; }
    // As many places as a servant has passive skills; the rest stay 0 and empty.
    void getClassSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                           List<std::string>& explanationList) const;
    List<int32_t> getIndividuality(int32_t limitCount, int32_t dispLimitCount) const; // not to be changed
    bool IsIndividuality(int32_t limitCount, int32_t dispLimitCount, int32_t wanted) const;
    bool IsIndividuality(int32_t limitCount, int32_t dispLimitCount, const List<int32_t>& anyOf) const;

    // ---- its script
    bool checkScript(std::string_view name, int32_t& value) const;
    bool checkScript(std::string_view name, float& value, int32_t denominator) const;
    int32_t getDressId() const;
    int32_t getCameraActionId() const;
    bool getBattleHeight(float& height) const { return checkScript("battleHeight", height, 1000); }
    bool isInvalidSkillShift() const;
    int32_t GetChangeLimitVoiceFriendshpLv() const;
    List<List<int32_t>> GetScriptMultiArray(std::string_view name) const; // absent without the key
    List<int32_t> GetRankUpSkillIds(int32_t baseSkillId) const;           // a skill and what it becomes
    float getHeadUpY() const { return hpGaugeY / 1000.0f; }
    std::string GetCountFormat() const; // for a number of such cards

    // ---- names
    std::string getName(int32_t limitCount = -1) const;
    std::string getName(std::string& ruby, int32_t limitCount = -1) const;
    std::string GetName(int32_t limitCount, bool isForceNeedToCheckEventJoinName) const;
    std::string getTrueName(int32_t limitCount) const { return GetName(limitCount, false); }
    std::string getHiddenName(int32_t limitCount) const;
    std::string getBattleName(bool isTrueNameForce, int32_t limitCount) const; // here -1 is no stage
    bool IsNameTrue() const;
    bool IsNameTrueFromBattleSvt() const;
    bool IsNameHide() const;
    int32_t GetTrueSvtId() const; // of a servant that stands in for another one in battle

    // While a servant only visits for an event it can bear another name.
    bool GetIsNeedToCheckEventJoinName() const { return GetIsEventJoin() || GetIsCollectionStatusNotGet(); }
    bool GetIsEventJoin() const;
    bool GetIsCollectionStatusNotGet() const;
    bool GetIsEventJoinNameExist() const;
    static bool GetIsMasterForEventNameComplete(); // the player's data that decide it are there
    REFLECTED(ServantEntity)

private:
    const List<int32_t>& ownTraits(int32_t limitCount) const;
    List<int32_t> addedTraits(int32_t limitCount, int32_t dispLimitCount) const;
    const Value* setting(std::string_view name) const;
};

class ServantMaster : public MasterTable<ServantEntity> {
public:
    uint32_t priority() const override { return 1009; }
    Dict<int32_t, int32_t> GetLimitCountMaxList() const; // highest stage by servant; enemies are left out
    List<int32_t> GetCollectionList() const;             // playable servants
    List<int32_t> GetCollectionList(bool isEquip) const; // what has a number in the collection
    List<int32_t> GetTargetClassMaterialSvtIdList(int32_t classId) const; // these two by id, the highest first
    List<int32_t> GetTargetClassStatusUpSvtIdList(int32_t classId) const;
    void MargeServantVoiceId(std::unordered_set<int32_t>& voiceIds) const; // adds every id that has voices
    const RowIndex<ServantEntity>::Rows& getVariants(int32_t baseSvtId) const { return byBase_.of(*this, baseSvtId); }

private:
    RowIndex<ServantEntity> byBase_{[](auto& row) -> int64_t { return row.baseSvtId; }};
};

// Equipment for one servant, as the request that sets it sends it.
struct SvtEquipInfo : Record {
    int64_t userSvtId = 0, equipTargetId1 = 0;
    REFLECTED(SvtEquipInfo)
};
}
