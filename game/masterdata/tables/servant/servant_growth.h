#pragma once
// How servants grow: experience by level, level caps beyond the last stage, bonus points, friendship.
#include "game/masterdata/master_table.h"

namespace game {
struct ServantExpEntity : DataEntityBase {
    int32_t type = 0, lv = 0;
    int32_t exp = 0;   // the total at which the level ends
    int32_t curve = 0; // the level's place between a stage's lowest and highest values, in thousandths
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(type, lv); }
    REFLECTED(ServantExpEntity)
};
class ServantExpMaster : public MasterTable<ServantExpEntity> {
public:
    int32_t getLevel(int32_t exp, int32_t type, int32_t max_lv, int32_t start_lv) const; // that the experience reaches
    // Progress within a level: gained, still missing and the part of it that is done.
    void getProgress(int32_t type, int32_t lv, int32_t total, int32_t& gained, int32_t& missing, float& part) const;
};

struct ServantExceedEntity : DataEntityBase {
    static constexpr const char* frameCardFileList[] = {"class_n_", "class_b_", "class_s_", "class_g_"};
    int32_t rarity = 0, exceedCount = 0, qp = 0, addLvMax = 0;
    int32_t frameType = 0; // an AtlasManager::FrameType
    Key getPrimarykey() const override { return key(rarity, exceedCount); }
    std::string getFrameCardPrefix() const;
    REFLECTED(ServantExceedEntity)
};
class ServantExceedMaster : public MasterTable<ServantExceedEntity> {
public:
    Ref<ServantExceedEntity> getEntity(int32_t svtId, int32_t limitCount, int32_t exceedCount) const;
    static int32_t GetRarity(int32_t svtId, int32_t limitCount); // of a stage or a costume; 0 when it is unknown
    int32_t GetFrameType(int32_t rarity, int32_t exceedCount) const;
    int32_t GetFrameType(int32_t svtId, int32_t limitCount, int32_t exceedCount) const;
    int32_t GetFrameType(int32_t& rarity, int32_t svtId, int32_t limitCount, int32_t exceedCount) const;
};

struct ServantRarityEntity : DataEntityBase {
    int32_t rarity = 0, hpAdjustMax = 0, atkAdjustMax = 0, hpAdjustSecondMax = 0, atkAdjustSecondMax = 0;
    Key getPrimarykey() const override { return key(rarity); }
    REFLECTED(ServantRarityEntity)
};
class ServantRarityMaster : public MasterTable<ServantRarityEntity> {};

struct FriendshipEntity : DataEntityBase {
    int32_t id = 0, rank = 0;
    int32_t friendship = 0; // the total at which the rank ends; 0 for the last one
    int32_t qp = 0;         // these raise the cap to this rank
    List<int32_t> itemNums, itemIds;
    Key getPrimarykey() const override { return key(id, rank); }
    REFLECTED(FriendshipEntity)
};
class FriendshipMaster : public MasterTable<FriendshipEntity> {
public:
    int32_t getRankMax(int32_t id) const; // -1 without rows
    int32_t getFriendShipRank(int32_t friendshipId, int32_t friendship, int32_t start_friendshipRank) const;
    bool GetFriendshipRank(int32_t friendshipId, int32_t friendship, int32_t maxRank, int32_t& rank, int32_t& max,
                           int32_t& late, float& fraction) const;
};

struct ServantCommandCodeUnlockEntity : DataEntityBase { // the place for a code on a command card
    int32_t svtId = 0, cardIdx = 0, qp = 0;
    List<int32_t> itemNums, itemIds; // the first item comes back when the place is locked again
    Key getPrimarykey() const override { return key(svtId, cardIdx); }
    REFLECTED(ServantCommandCodeUnlockEntity)
};
class ServantCommandCodeUnlockMaster : public MasterTable<ServantCommandCodeUnlockEntity> {};
}
