/*
 * Holds one row per event that says what the event offers, in the bits of `flag`, and which
 * pictures, music and conditions belong to it. FlagKind gives the bit numbers and Flag the
 * matching masks; the small predicates test one mask through HasFlag, and a few, such as IsReward,
 * combine others. The gauge isn't a flag but a number of its own. What depends on the time or on
 * the script is worked out in event_detail.cpp. No method here changes a row, so they can be asked
 * in any order.
 */
#pragma once
// What an event has to offer, as flags, and how its scenes look and sound.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
// Keyed by eventId alone, so an event has a single row. Each data field is named again in the
// REFLECT list of event_detail.cpp; keep the two in step.
struct EventDetailEntity : DataEntityBase {
    // Bit numbers, counted from 0 by position. An entry put in the middle would move the bits of
    // all that follow, and existing `flag` values would then be read wrongly, so new ones belong
    // at the end.
    enum class FlagKind : int32_t {
        TYPE_POINT,
        TYPE_EXCHANGE_SHOP,
        TYPE_BOX_GACHA,
        TYPE_RANKING,
        TYPE_BONUS_SKILL,
        TYPE_MISSION,
        TYPE_RAID,
        TYPE_EVENT_SHOP,
        MATERIAL_ADD_QUEST_GROUP,
        MATERIAL_ADD_EVENT_END,
        SUPER_BOSS,
        RAID_DEFEAT_COUNT,
        BP,
        NO_MATERIAL_BANNER,
        EVENT_POINT,
        EVENT_GROUP_POINT,
        EVENT_VOICE_PLAY,
        DAILY_MISSION,
        EVENT_GROUP_RANKING,
        EVENT_TOWER,
        EVENT_FATIGUE,
        NO_DISP_ARROW,
        FORCED_ADJUSTMENT_DIALOG,
        SHIFT_HELP_INFO,
        CLOSE_PURCHASE_SHOP,
        TIME_STATUS_RECORD,
        USE_EVENT_SUPPORT_DECK,
        EVENT_DAIRY_POINT,
        EVENT_ACTIVITY_POINT,
        EVENT_ONLY_EQUIP,
        MAP_SWITCH_BUTTON_TOP,
        EVENT_REVIVAL,
        EVENT_CONQUEST,
        EVENT_POINT_BY_QP,
        ALL_USERS_BOX_GACHA_COUNT,
        NOT_DISPLAY_BONUS_ON_SUPPORT_SET,
        FRIEND_POINT_BOOST_ITEM,
        EVENT_BOARD_GAME,
        NOT_DISPLAY_TALVARI,
        IS_MAIN_INTERLUDE
    };
    // Each mask is 1 shifted by its kind: TYPE_RAID is kind 6, so 64. The 1 is widened before the
    // shift because the kinds go up to 39; EVENT_CONQUEST, kind 32, is 4294967296 and wouldn't fit
    // 32 bits. A new FlagKind needs its line here too.
    enum class Flag : int64_t { // the bit of each
        TYPE_POINT = int64_t(1) << int32_t(FlagKind::TYPE_POINT),
        TYPE_EXCHANGE_SHOP = int64_t(1) << int32_t(FlagKind::TYPE_EXCHANGE_SHOP),
        TYPE_BOX_GACHA = int64_t(1) << int32_t(FlagKind::TYPE_BOX_GACHA),
        TYPE_RANKING = int64_t(1) << int32_t(FlagKind::TYPE_RANKING),
        TYPE_BONUS_SKILL = int64_t(1) << int32_t(FlagKind::TYPE_BONUS_SKILL),
        TYPE_MISSION = int64_t(1) << int32_t(FlagKind::TYPE_MISSION),
        TYPE_RAID = int64_t(1) << int32_t(FlagKind::TYPE_RAID),
        TYPE_EVENT_SHOP = int64_t(1) << int32_t(FlagKind::TYPE_EVENT_SHOP),
        MATERIAL_ADD_QUEST_GROUP = int64_t(1) << int32_t(FlagKind::MATERIAL_ADD_QUEST_GROUP),
        MATERIAL_ADD_EVENT_END = int64_t(1) << int32_t(FlagKind::MATERIAL_ADD_EVENT_END),
        SUPER_BOSS = int64_t(1) << int32_t(FlagKind::SUPER_BOSS),
        RAID_DEFEAT_COUNT = int64_t(1) << int32_t(FlagKind::RAID_DEFEAT_COUNT),
        BP = int64_t(1) << int32_t(FlagKind::BP),
        NO_MATERIAL_BANNER = int64_t(1) << int32_t(FlagKind::NO_MATERIAL_BANNER),
        EVENT_POINT = int64_t(1) << int32_t(FlagKind::EVENT_POINT),
        EVENT_GROUP_POINT = int64_t(1) << int32_t(FlagKind::EVENT_GROUP_POINT),
        EVENT_VOICE_PLAY = int64_t(1) << int32_t(FlagKind::EVENT_VOICE_PLAY),
        DAILY_MISSION = int64_t(1) << int32_t(FlagKind::DAILY_MISSION),
        EVENT_GROUP_RANKING = int64_t(1) << int32_t(FlagKind::EVENT_GROUP_RANKING),
        EVENT_TOWER = int64_t(1) << int32_t(FlagKind::EVENT_TOWER),
        EVENT_FATIGUE = int64_t(1) << int32_t(FlagKind::EVENT_FATIGUE),
        NO_DISP_ARROW = int64_t(1) << int32_t(FlagKind::NO_DISP_ARROW),
        FORCED_ADJUSTMENT_DIALOG = int64_t(1) << int32_t(FlagKind::FORCED_ADJUSTMENT_DIALOG),
        SHIFT_HELP_INFO = int64_t(1) << int32_t(FlagKind::SHIFT_HELP_INFO),
        CLOSE_PURCHASE_SHOP = int64_t(1) << int32_t(FlagKind::CLOSE_PURCHASE_SHOP),
        TIME_STATUS_RECORD = int64_t(1) << int32_t(FlagKind::TIME_STATUS_RECORD),
        USE_EVENT_SUPPORT_DECK = int64_t(1) << int32_t(FlagKind::USE_EVENT_SUPPORT_DECK),
        EVENT_DAIRY_POINT = int64_t(1) << int32_t(FlagKind::EVENT_DAIRY_POINT),
        EVENT_ACTIVITY_POINT = int64_t(1) << int32_t(FlagKind::EVENT_ACTIVITY_POINT),
        EVENT_ONLY_EQUIP = int64_t(1) << int32_t(FlagKind::EVENT_ONLY_EQUIP),
        MAP_SWITCH_BUTTON_TOP = int64_t(1) << int32_t(FlagKind::MAP_SWITCH_BUTTON_TOP),
        EVENT_REVIVAL = int64_t(1) << int32_t(FlagKind::EVENT_REVIVAL),
        EVENT_CONQUEST = int64_t(1) << int32_t(FlagKind::EVENT_CONQUEST),
        EVENT_POINT_BY_QP = int64_t(1) << int32_t(FlagKind::EVENT_POINT_BY_QP),
        ALL_USERS_BOX_GACHA_COUNT = int64_t(1) << int32_t(FlagKind::ALL_USERS_BOX_GACHA_COUNT),
        NOT_DISPLAY_BONUS_ON_SUPPORT_SET = int64_t(1) << int32_t(FlagKind::NOT_DISPLAY_BONUS_ON_SUPPORT_SET),
        FRIEND_POINT_BOOST_ITEM = int64_t(1) << int32_t(FlagKind::FRIEND_POINT_BOOST_ITEM),
        EVENT_BOARD_GAME = int64_t(1) << int32_t(FlagKind::EVENT_BOARD_GAME),
        NOT_DISPLAY_TALVARI = int64_t(1) << int32_t(FlagKind::NOT_DISPLAY_TALVARI),
        IS_MAIN_INTERLUDE = int64_t(1) << int32_t(FlagKind::IS_MAIN_INTERLUDE)
    };
    // Counts from 1, so NORMAL_RAID is 2 and EVENT_RACE 6. EVENT_GROUP_POINT is here a gauge, 4,
    // and has nothing to do with the flag of the same name, bit 15.
    enum class EventGaugeType : int32_t {
        NONE = 1,
        NORMAL_RAID,
        LAST_WAR_RAID,
        EVENT_GROUP_POINT,
        DADERAZU_RAID,
        EVENT_RACE
    };
    int32_t eventId = 0;
    // Any number of Flag masks added together: 96 is a raid with missions, 64 + 32. At 0 the event
    // offers nothing.
    int64_t flag = 0;
    int32_t rewardPageBgId = 0, bgmId = 0, afterBgmId = 0; // music until and after the quests end
    int32_t pointImageId = 0, rewardButtonImageId = 0;
    List<int32_t> guideImageIds, guideLimitCounts;
    int32_t terminalDisplayType = 0, condQuestId = 0, condQuestPhase = 0;
    std::string condMessage;
    List<std::string> tutorialImageIds;
    int32_t shopCondQuestId = 0, shopCondQuestPhase = 0;
    std::string shopCondMessage;
    List<int32_t> shopGuideImageIds, shopGuideLimitCounts;
    // The shop has music of its own, switched at the same time as bgmId and afterBgmId.
    // eventGaugeType takes the numbers of EventGaugeType and is kept as a plain integer.
    int32_t shopPageBgId = 0, shopBgmId = 0, shopAfterBgmId = 0, eventGaugeType = 0;
    std::string entryCondMessage;
    Value script;

    Key getPrimarykey() const override { return key(eventId); }
    // True if at least one of the given bits is set, not only if all are: for 65, points or raid,
    // a row with just 64 passes. A mask of 0 never does.
    bool HasFlag(int64_t flags) const { return flag & flags; }
    // An enumerator of Flag lands here and not in the overload above, since a scoped enum doesn't
    // turn into an integer by itself.
    bool HasFlag(Flag bit) const { return hasFlag(flag, bit); }
    bool IsBoxGacha() const { return HasFlag(Flag::TYPE_BOX_GACHA); }
    bool IsMission() const { return HasFlag(Flag::TYPE_MISSION); }
    bool IsRaid() const { return HasFlag(Flag::TYPE_RAID); }
    // A `flag` of 64 passes; 65 doesn't, as TYPE_POINT is set too. Either of the other two point
    // flags rules it out as well.
    bool IsRaidWithoutPoints() const { return IsRaid() && !IsEventPoint(); } // only the damage counts
    bool IsSuperBoss() const { return HasFlag(Flag::SUPER_BOSS); }
    bool IsGroupRanking() const { return HasFlag(Flag::EVENT_GROUP_RANKING); }
    // The same answer under a second spelling; both are part of the interface, so a change above
    // reaches both.
    bool isGroupRanking() const { return IsGroupRanking(); }
    bool isTower() const { return HasFlag(Flag::EVENT_TOWER); }
    bool IsGroupPoint() const { return HasFlag(Flag::EVENT_GROUP_POINT); }
    bool IsExchangeShop() const { return HasFlag(Flag::TYPE_EXCHANGE_SHOP); }
    // Bit 3, apart from the group ranking in bit 18: neither implies the other, and only the group
    // ranking counts for IsReward.
    bool IsRanking() const { return HasFlag(Flag::TYPE_RANKING); }
    bool IsBonusSkill() const { return HasFlag(Flag::TYPE_BONUS_SKILL); }
    bool IsEventShop() const { return HasFlag(Flag::TYPE_EVENT_SHOP); }
    bool isRaidDefeatCount() const { return HasFlag(Flag::RAID_DEFEAT_COUNT); }
    bool isBP() const { return HasFlag(Flag::BP); }
    bool isNoMaterialBanner() const { return HasFlag(Flag::NO_MATERIAL_BANNER); }
    bool isEventVoicePlay() const { return HasFlag(Flag::EVENT_VOICE_PLAY); }
    // Bit 17, not the bit 5 that IsMission tests. A row with this bit alone has no missions for
    // IsMission and no reward scene.
    bool isDailyMission() const { return HasFlag(Flag::DAILY_MISSION); }
    bool IsFatigue() const { return HasFlag(Flag::EVENT_FATIGUE); }
    bool IsNoDispArrow() const { return HasFlag(Flag::NO_DISP_ARROW); }
    bool IsShiftHelpInfo() const { return HasFlag(Flag::SHIFT_HELP_INFO); }
    bool IsClosePurchaseShop() const { return HasFlag(Flag::CLOSE_PURCHASE_SHOP); }
    bool IsTimeStatusRecord() const { return HasFlag(Flag::TIME_STATUS_RECORD); }
    bool IsNeedUseEventSupport() const { return HasFlag(Flag::USE_EVENT_SUPPORT_DECK); }
    bool IsEventDailyPoint() const { return HasFlag(Flag::EVENT_DAIRY_POINT); }
    bool IsEventActivityPoint() const { return HasFlag(Flag::EVENT_ACTIVITY_POINT); }
    bool IsEventOnlyEquip() const { return HasFlag(Flag::EVENT_ONLY_EQUIP); }
    bool IsMapSwitchButtonTop() const { return HasFlag(Flag::MAP_SWITCH_BUTTON_TOP); }
    bool IsRevivalEvent() const { return HasFlag(Flag::EVENT_REVIVAL); }
    bool IsEventConquest() const { return HasFlag(Flag::EVENT_CONQUEST); }
    bool IsEventPointByQp() const { return HasFlag(Flag::EVENT_POINT_BY_QP); }
    bool IsEventBoardGame() const { return HasFlag(Flag::EVENT_BOARD_GAME); }
    // Points come in three kinds, bits 0, 14 and 15, and any one will do. IsGroupPoint tests only
    // the last, so it implies this one but not the reverse.
    bool IsEventPoint() const {
        return HasFlag(Flag::TYPE_POINT) || HasFlag(Flag::EVENT_POINT) || HasFlag(Flag::EVENT_GROUP_POINT);
    }
    // Rankings, bonus skills and shops don't count by themselves: 10, an exchange shop with a
    // ranking, gives false, while 42, which adds missions, gives true. Group points count through
    // IsEventPoint.
    bool IsReward() const { // has a scene for rewards
        return IsBoxGacha() || IsEventPoint() || IsMission() || IsRaid() || IsSuperBoss() || IsGroupRanking() ||
               isTower();
    }
    int32_t GetGaugeType() const { return eventGaugeType; }
    bool IsTimeProgressEvent() const { return eventGaugeType != int32_t(EventGaugeType::NONE); }
    bool isOldRaid() const { return EventGaugeType::DADERAZU_RAID == eventGaugeType; }
    int32_t getBgmId() const; // 0 for an unknown event
    // Chosen as in getBgmId, from the shop's two fields, and likewise 0 for an unknown event.
    int32_t getShopBgmId() const;
    int32_t GetIntFromScript(std::string_view key) const;
    int32_t GetUseDiceSpotId() const { return GetIntFromScript("useDiceSpotId"); }
    std::optional<std::string> GetFloorRewardTemplateName() const;
    REFLECTED(EventDetailEntity)
};

class EventDetailMaster : public MasterTable<EventDetailEntity> {
public:
    bool HasFlag(int32_t eventId, EventDetailEntity::Flag flag) const; // an event without a row has none
};
}
