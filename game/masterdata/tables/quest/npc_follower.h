/*
 * Splits a support into an offer, a servant and a release condition, each a row of its own table.
 * NpcFollowerMaster finds the offers by quest and phase, and leaderSvtId leads from an offer to
 * the servant's level, stats and skills, which end up in a FollowerInfo. A release row has the
 * same three-part key as an offer, so the two can be matched directly. The script of an offer can
 * replace parts of the servant, such as name or voice, while a servant change applies.
 */
#pragma once
// Supports that the game itself offers in a phase of a quest.
#include "game/common/kinds/kind.h"
#include "game/masterdata/row_index.h"

namespace game {
struct FollowerInfo;

struct NpcFollowerEntity : DataEntityBase {
    enum class Flag : int32_t { RECOMMENDED_ICON = 1 };
    int64_t id = 0;
    int32_t questId = 0, questPhase = 0, priority = 0;
    int64_t leaderSvtId = 0;   // a NpcServantFollowerEntity
    List<int64_t> svtEquipIds; // only the first one is worn
    int32_t flag = 0;
    Value npcScript;
    int64_t createdAt = 0, updatedAt = 0;

    // The id alone does not identify an offer, since it can occur again in another quest or phase.
    // Lookups must pass id, quest and phase in this order.
    Key getPrimarykey() const override { return key(id, questId, questPhase); }
    int32_t GetScriptInt(std::string_view key, int32_t defVal) const;
    // The default of -1 keeps a missing entry apart from a scripted count of 0.
    int32_t GetDispLimitCnt() const { return GetScriptInt("dispLimitCount", -1); }
    int32_t GetEventDeckIndex() const { return GetScriptInt("eventDeckIndex", 0); } // its slot at first; 0: none

    // Other values while the servant has changed, by the priority of the change.
    bool IsExistSvtChangeParam() const { return GetSvtChangeData(); }
    // Null means that the script holds no such data; IsExistSvtChangeParam() relies on that by
    // turning the pointer into a bool.
    const Value* GetSvtChangeData() const;
    std::vector<Value> GetSvtChangeDataParams(std::string_view key) const;
    std::string GetSvtChangeValueString(std::string_view key, int32_t priority, const std::string& defaultValue) const;
    int32_t GetSvtChangeValueInt(std::string_view key, int32_t priority, int32_t defaultValue) const;
    // This getter and the three below differ only in the script key and the value type. The key
    // strings must match the spelling in the table data, or the default comes back.
    std::string GetServantName(int32_t priority, const std::string& defaultValue) const {
        return GetSvtChangeValueString("name", priority, defaultValue);
    }
    int32_t GetServantTd(int32_t priority, int32_t defaultValue) const {
        return GetSvtChangeValueInt("td", priority, defaultValue);
    }
    int32_t GetBattleSvtId(int32_t priority, int32_t defaultValue) const {
        return GetSvtChangeValueInt("battle_svt_id", priority, defaultValue);
    }
    int32_t GetServantVoiceId(int32_t priority, int32_t defaultValue) const {
        return GetSvtChangeValueInt("svt_voice_id", priority, defaultValue);
    }
    // One shared bit is enough: with flag 1 a mask of 3 gives true, a mask of 2 false. A mask of 0
    // is false for any row.
    bool HasFlag(int32_t anyOf) const { return flag & anyOf; }
    bool IsRecommendedFollower() const { return hasFlag(flag, Flag::RECOMMENDED_ICON); }
    REFLECTED(NpcFollowerEntity)
};
class NpcFollowerMaster : public MasterTable<NpcFollowerEntity> {
public:
    std::vector<Ref<NpcFollowerEntity>> GetQuestEntitiyList(int32_t questId, int32_t questPhase) const; // as offered
    std::vector<Ref<FollowerInfo>> GetQuestFollowerList(int32_t questId, int32_t questPhase) const;
    Ref<FollowerInfo> GetFollower(int32_t questId, int32_t questPhase, int64_t followerId) const; // released or not

private:
    // The primary key begins with the follower id, so it cannot serve a search by quest and phase
    // alone; this index groups the rows by that pair.
    RowIndex<NpcFollowerEntity> byPhase_{[](auto& row) { return pairKey(row.questId, row.questPhase); }};
};

struct NpcFollowerReleaseEntity : DataEntityBase {
    int64_t id = 0;
    int32_t questId = 0, questPhase = 0;
    int32_t condType = 0; // a CondType::Kind
    int32_t condTargetId = 0, condValue = 0, createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(id, questId, questPhase); }
    bool IsEnable() const;
    int32_t GetCondType() const { return condType; }
    REFLECTED(NpcFollowerReleaseEntity)
};
class NpcFollowerReleaseMaster : public MasterTable<NpcFollowerReleaseEntity> {
public:
    // Takes the follower first, while GetFollower() of the offers takes it last. All the arguments
    // are integers, so a mixed-up order still compiles and looks for another row.
    Ref<NpcFollowerReleaseEntity> GetEntityFromId(int64_t followerId, int32_t questId, int32_t questPhase) const {
        return getEntityFromId(followerId, questId, questPhase);
    }
};

struct NpcServantFollowerEntity : DataEntityBase {
    // Positions, not masks: HIDE_EQUIP is 5 here and 1 << 5 = 32 in FlagField. A new entry must go
    // into both enums at matching places, and tests on `flag` need the FlagField value.
    enum class FlagKind : int32_t {
        NPC,
        HIDE_SUPPORT,
        NOT_USED_TREASURE_DEVICE,
        NO_DISPLAY_BONUS_ICON,
        APPLY_SVT_CHANGE,
        HIDE_EQUIP,
        NO_DISPLAY_BONUS_ICON_EQUIP
    };
    enum class FlagField : int32_t { // the bit of each
        NPC = 1,
        HIDE_SUPPORT = 2,
        NOT_USED_TREASURE_DEVICE = 4,
        NO_DISPLAY_BONUS_ICON = 8,
        APPLY_SVT_CHANGE = 16,
        HIDE_EQUIP = 32,
        NO_DISPLAY_BONUS_ICON_EQUIP = 64
    };
    int64_t id = 0;
    int32_t svtId = 0;
    std::string name; // "NONE": the servant's own
    int32_t lv = 0, limitCount = 0, hp = 0, atk = 0, treasureDeviceId = 0, treasureDeviceLv = 0;
    int32_t skillId1 = 0, skillId2 = 0, skillId3 = 0, skillLv1 = 0, skillLv2 = 0, skillLv3 = 0;
    List<int32_t> passiveSkill; // beside those of its class
    int32_t flag = 0;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    // The servant's key is its own id only, so several offers can share one row. That is why this
    // method and the next three take the key of the offer from the caller.
    Ref<FollowerInfo> getFollowerInfo(int64_t followerId, int32_t questId, int32_t questPhase,
                                      int32_t dispLmtCnt) const;
    std::string GetFollowerName(int64_t followerId, int32_t questId, int32_t questPhase) const;
    int32_t GetFollowerTreasureDeviceId(int64_t followerId, int32_t questId, int32_t questPhase) const;
    Ref<NpcFollowerEntity> GetNpcFollowerEntity(int64_t followerId, int32_t questId, int32_t questPhase) const;

    // These tests look at the flags passed in, not at the `flag` of a row, so they also work on a
    // value that was copied elsewhere.
    static constexpr bool IsNpc(int32_t flags) { return hasFlag(flags, FlagField::NPC); }
    static constexpr bool IsHideSupport(int32_t flags) { return hasFlag(flags, FlagField::HIDE_SUPPORT); }
    static constexpr bool IsNotUsedTreasureDevice(int32_t flags) {
        return hasFlag(flags, FlagField::NOT_USED_TREASURE_DEVICE);
    }
    static constexpr bool IsNoDisplayBonusIcon(int32_t flags) {
        return hasFlag(flags, FlagField::NO_DISPLAY_BONUS_ICON);
    }
    static constexpr bool IsApplySvtChange(int32_t flags) { return hasFlag(flags, FlagField::APPLY_SVT_CHANGE); }
    static constexpr bool IsHideEquip(int32_t flags) { return hasFlag(flags, FlagField::HIDE_EQUIP); }
    static constexpr bool IsNoDisplayBonusIconEquip(int32_t flags) {
        return hasFlag(flags, FlagField::NO_DISPLAY_BONUS_ICON_EQUIP);
    }
    REFLECTED(NpcServantFollowerEntity)

private:
    List<int32_t> allPassiveSkills() const;
};
class NpcServantFollowerMaster : public MasterTable<NpcServantFollowerEntity> {};

// Keyed by its own id and not by svtId, so the same svtId can occur with different levels and
// limit counts.
struct NpcServantEquipEntity : DataEntityBase {
    int64_t id = 0;
    int32_t svtId = 0, lv = 0, limitCount = 0;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(NpcServantEquipEntity)
};
class NpcServantEquipMaster : public MasterTable<NpcServantEquipEntity> {};
}
