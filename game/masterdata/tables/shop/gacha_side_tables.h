#pragma once
// Around the summons: their looks as the story goes on, the question before a draw, how a servant appears, and what
// replies tell.
#include "game/masterdata/master_table.h"

namespace game {
// A summon's banner and content for a state of the story.
struct GachaStoryAdjustEntity : DataEntityBase {
    int32_t gachaId = 0, idx = 0;
    int32_t adjustId = 0; // what a draw sends to the server
    int32_t condType = 0; // a CondType::Kind
    int32_t targetId = 0, value = 0, imageId = 0;
    std::string headerName;
    Key getPrimarykey() const override { return key(gachaId, idx); }
    REFLECTED(GachaStoryAdjustEntity)
};
struct StoryGachaAdjustData {
    Ref<GachaStoryAdjustEntity> targetEntity;
    std::vector<int32_t> adjustIds; // of all that are open, ascending
};
class GachaStoryAdjustMaster : public MasterTable<GachaStoryAdjustEntity> {
public:
    bool GetValidData(StoryGachaAdjustData& adjustData, int32_t gachaId) const; // the last that is open
};

struct GachaDetailEntity : DataEntityBase {
    int32_t gachaId = 0;
    std::string title, message;
    Key getPrimarykey() const override { return key(gachaId); }
    REFLECTED(GachaDetailEntity)
};
class GachaDetailMaster : public MasterTable<GachaDetailEntity> {
public:
    Ref<GachaDetailEntity> GetGachaDetailEntity(int32_t gachaId) const { return getEntityFromId(gachaId); }
};

struct GachaBehaviorEntity : DataEntityBase {
    int32_t gachaId = 0; // 0: every summon
    int32_t svtId = 0;
    Value script;
    Key getPrimarykey() const override { return key(gachaId, svtId); }
    REFLECTED(GachaBehaviorEntity)
};
class GachaBehaviorMaster : public MasterTable<GachaBehaviorEntity> {
public:
    static constexpr const char *SCRIPT_KEY_RANKUP_ANIMATION = "RankupAnimation",
                                *SCRIPT_KEY_RANKUP_BEFORE_CLASS_IMAGE_ID = "RankupBeforeClassImageId",
                                *SCRIPT_KEY_RANKUP_BEFORE_RARITY = "RankupBeforeRarity",
                                *SCRIPT_KEY_RANKUP_AFTER_CLASS_IMAGE_ID = "RankupAfterClassImageId",
                                *SCRIPT_KEY_RANKUP_AFTER_RARITY = "RankupAfterRarity";
    std::vector<Ref<GachaBehaviorEntity>> GetGachaBehaviors(int32_t gachaId, int32_t svtId) const;
};

// ---- only from replies
struct GachaPickupSvt : Record {
    int32_t svtId = 0, imageId = 0;
    REFLECTED(GachaPickupSvt)
};
struct GachaSvts : Record {
    int32_t svtId = 0, imageId = 0;
    REFLECTED(GachaSvts)
};
struct GachaData : Record {
    List<Ref<GachaPickupSvt>> pickUpSvts;
    List<Ref<GachaSvts>> svts;
    REFLECTED(GachaData)
};
struct GachaImageEntity : DataEntityBase {
    int32_t gachaId = 0, areaId = 0, imageId = 0;
    Ref<GachaData> showSvt;
    Key getPrimarykey() const override { return key(gachaId, areaId); }
    REFLECTED(GachaImageEntity)
};
class GachaImageMaster : public PlayerTable<GachaImageEntity> {};

struct GachaTicketEntity : DataEntityBase {
    int32_t gachaId = 0, ticketItemId = 0, gachaRarityId = 0, gachaProbabilityId = 0;
    Key getPrimarykey() const override { return key(gachaId, ticketItemId); }
    REFLECTED(GachaTicketEntity)
};
class GachaTicketMaster : public PlayerTable<GachaTicketEntity> {};

// What a draw brought. Rows have no key, so only a whole new list changes them.
struct GachaResponseData : DataEntityBase {
    List<int64_t> userSvtIds, userSubEquipIds, userAccessaryIds;
    REFLECTED(GachaResponseData)
};
class GachaResponseCache : public PlayerTable<GachaResponseData> {};
}
