/*
 * Gives names to the numbers used for events, missions, campaigns, friends, costumes and news. The
 * struct around each enum lets names such as Type and Kind come back without a clash. Most lists
 * are numbered by position, so an entry added in the middle changes the numbers of those after it.
 * The tests in MissionType and CombineAdjustTarget work on ranges and depend on that order too.
 */
#pragma once
// Events, missions, campaigns, and a few small kinds of display.
#include "game/common/kinds/kind.h"

namespace game {
// Counted by position, from NONE at 0 to LOCATION_CAMPAIGN at 20.
struct GameEventType {
    enum class TYPE : int32_t {
        NONE,
        RAID_BOSS,
        PVP,
        POINT,
        LOGIN_BONUS,
        COMBINE_CAMPAIGN,
        SHOP,
        QUEST_CAMPAIGN,
        BANK,
        SERIAL_CAMPAIGN,
        LOGIN_CAMPAIGN,
        LOGIN_CAMPAIGN_REPEAT,
        EVENT_QUEST,
        SVTEQUIP_COMBINE_CAMPAIGN,
        TERMINAL_BANNER,
        BOX_GACHA,
        BOX_GACHA_POINT,
        LOGIN_CAMPAIGN_STRICT,
        TOTAL_LOGIN,
        COMEBACK_CAMPAIGN,
        LOCATION_CAMPAIGN
    };
};
struct EventStatus {
    enum class Type : int32_t {
        NONE,
        PURCHASED_RARE_PRI,
        STRICT_CAMPAIGN_END,
        IS_COMEBACK_TARGET_USER,
        BATTLE_LINE_LOSE,
        BATTLE_LINE_RESULT_END,
        BATTLE_LINE_RESULT_WIN,
        USE_EVENT_ITEM,
        VIEW_OPENING_MOVIE
    };
    // A flag is 1 shifted by the number in Type: USE_EVENT_ITEM is 7, so its flag is 128. NONE is
    // the exception, 0 instead of 1, so it sets no bit. An entry added to Type needs its flag
    // written here by hand.
    enum class TypeFlag : int32_t { // the bit of each
        NONE,
        PURCHASED_RARE_PRI = 2,
        STRICT_CAMPAIGN_END = 4,
        IS_COMEBACK_TARGET_USER = 8,
        BATTLE_LINE_LOSE = 16,
        BATTLE_LINE_RESULT_END = 32,
        BATTLE_LINE_RESULT_WIN = 64,
        USE_EVENT_ITEM = 128,
        VIEW_OPENING_MOVIE = 256
    };
};
struct EventPointActivity {
    // Starts at 1, so a number left at 0 matches none of them.
    enum class Type : int32_t { QUEST_CLEAR = 1, USE_EQUIP_SKILL, PURCHASE_SHOP, QUEST_PHASE_CLEAR };
};
struct RewardType {
    enum class Type : int32_t { GIFT = 1, EXTRA, SET };
};
struct MissionType {
    enum class Type : int32_t { NONE, EVENT, WEEKLY, DAILY, EXTRA, LIMITED };
    // WEEKLY to LIMITED are 2 to 5. A kind added between them counts as a master mission; one
    // added after LIMITED doesn't unless the bound moves.
    static constexpr bool IsMasterMission(Type type) { return type >= Type::WEEKLY && type <= Type::LIMITED; }
};
struct MissionProgressType {
    enum class Type : int32_t { NONE, REGIST, OPEN_CONDITION, START, CLEAR, ACHIEVE };
};
// What a campaign adjusts.
struct CombineAdjustTarget {
    enum class TYPE : int32_t {
        COMBINE_QP = 1,
        COMBINE_EXP,
        ACTIVE_SKILL,
        LARGE_SUCCESS,
        SUPER_SUCCESS,
        LIMIT_QP,
        LIMIT_ITEM,
        SKILL_QP,
        SKILL_ITEM,
        TREASURE_DEVICE_QP,
        TREASURE_DEVICE_ITEM,
        QUEST_AP,
        QUEST_EXP,
        QUEST_QP,
        QUEST_DROP,
        SVTEQUIP_COMBINE_QP,
        SVTEQUIP_COMBINE_EXP,
        SVTEQUIP_LARGE_SUCCESS,
        SVTEQUIP_SUPER_SUCCESS,
        QUEST_EVENT_POINT,
        ENEMY_SVT_CLASS_PICK_UP,
        EVENT_EACH_DROP_NUM,
        EVENT_EACH_DROP_RATE,
        QUEST_FP,
        QUEST_AP_FIRST_TIME,
        DAILY_DROP_UP,
        EXCHANGE_SVT_COMBINE_EXP
    };
    static constexpr int32_t FIXED_VAL = 1000;
    // Two ranges, 12 to 15 and 20 to 26. The gap between them leaves out the four SVTEQUIP kinds,
    // 16 to 19, and EXCHANGE_SVT_COMBINE_EXP lies beyond the end at 27.
    static constexpr bool isTerminalExposable(TYPE type) { // shown in the hub
        return (type >= TYPE::QUEST_AP && type <= TYPE::QUEST_DROP) ||
               (type >= TYPE::QUEST_EVENT_POINT && type <= TYPE::DAILY_DROP_UP);
    }
};
struct Restriction {
    enum class Type : int32_t {
        INDIVIDUALITY = 1,
        RARITY,
        TOTAL_COST,
        LV,
        SUPPORT_ONLY,
        UNIQUE_SVT_ONLY,
        FIXED_SUPPORT_POSITION,
        FIXED_MY_SVT_INDIVIDUALITY_POSITION_MAIN,
        FIXED_MY_SVT_INDIVIDUALITY_SINGLE,
        SVT_NUM,
        MY_SVT_NUM
    };
    enum class RangeType : int32_t { NONE, EQUAL, NOT_EQUAL, ABOVE, BELOW };
};
struct BehaviorType {
    enum class Kind : int32_t { SKILL = 1, ENABLE_CONTINUE, BATTLE_BG, INDIVIDUALITY };
};
struct FriendStatus {
    // SUM is the number of entries before it, 10, and gives that count only while it stays last.
    enum class Kind : int32_t {
        SEARCH,
        OFFER,
        OFFERED,
        FRIEND,
        REJECT,
        CANCEL,
        REMOVE,
        FRIEND_HISTORY,
        BLACKLIST,
        FOLLOW,
        SUM
    };
};
struct CollectionStatus {
    enum class Kind : int32_t { NOT_GET, FIND, GET, ENEMY_COLLECTION_DETAIL, HIDE, NPC, SECRET, DATA_LOST };
};
struct CostumeListType {
    enum class FlagKind : int32_t {
        OUT_OF_COSTUME_TIME = 1,
        CLOSED_HIDE_COSTUME_BANNER,
        HIDE_COSTUME_SCENE,
        NOT_RELEASE_COSTUME_HIDE,
        NOT_GET_OPEN_RIGHT_SECRET,
        NOT_GET_OPEN_RIGHT_HIDE,
        CHANGE_FIGURE_ONLY
    };
    // Again 1 shifted by the number in FlagKind: HIDE_COSTUME_SCENE is 3 and gives 8. FlagKind has
    // no 0, so the lowest bit stays unused.
    enum class Flag : int32_t { // the bit of each
        OUT_OF_COSTUME_TIME = 2,
        CLOSED_HIDE_COSTUME_BANNER = 4,
        HIDE_COSTUME_SCENE = 8,
        NOT_RELEASE_COSTUME_HIDE = 16,
        NOT_GET_OPEN_RIGHT_SECRET = 32,
        NOT_GET_OPEN_RIGHT_HIDE = 64,
        CHANGE_FIGURE_ONLY = 128
    };
};
struct CostumeReleaseType {
    enum class Kind : int32_t { COSTUME_RELEASE = 1, COSTUME_CHANGE };
};
struct News {
    enum class Type : int32_t { NONE, HTML_TEXT, HTML_URL, TEMPLATE, DATA };
};
struct Device {
    // OTHER is set to 9, so 3 to 8 are numbers without a name.
    enum class Type : int32_t { ALL, ANDROID, IOS, OTHER = 9 };
};
struct DisplayType {
    enum class Type : int32_t { NORMAL = 1, SHADOW, CHOCO };
};
struct Frequency {
    enum class Type : int32_t { NONE, ONCE, ONCE_UNTIL_REBOOT, EVERY_TIME, VALENTINE };
};
}
