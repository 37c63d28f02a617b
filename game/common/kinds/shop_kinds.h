/*
 * Numbers what shop entries sell, how they are paid for and shown, and what stones are spent on,
 * with two small lookups for labels. Each enumeration counts for itself: MANA is 2 as a shop type
 * but 4 as a payment. Shop flags come in two forms, a position and the bit made from it, and the
 * bit form is the one to use with hasFlag.
 */
#pragma once
// What shops sell, what it costs, and how an entry behaves.
#include "game/common/kinds/kind.h"
#include <string>

namespace game {
struct Purchase {
    enum class Type : int32_t {
        ALL,
        // Shares 0 with ALL, so the two compare equal and one switch cannot have a case for both.
        // Counting goes on from here, with ITEM as 1.
        NONE = 0,
        ITEM,
        EQUIP,
        FRIEND_GACHA,
        SERVANT,
        SET_ITEM,
        QUEST,
        EVENT_SHOP,
        EVENT_SVT_GET,
        MANA_SHOP,
        STORAGE_SVT,
        STORAGE_SVTEQUIP,
        BGM,
        // BGM before it is 12, so 13 names no member.
        COSTUME_RELEASE = 14,
        BGM_RELEASE,
        LOTTERY_SHOP,
        EVENT_FACTORY,
        ITEM_AS_PRESENT,
        COMMAND_CODE,
        GIFT,
        EVENT_SVT_JOIN
    };
};
struct ShopType {
    enum class Type : int32_t {
        NONE,
        EVENT_ITEM,
        MANA,
        RARE_PRI,
        SVT_STORAGE,
        SVT_EQUIP_STORAGE,
        STONE_FRAGMENTS,
        SVT_ANONYMOUS,
        BGM,
        LIMIT_MATERIAL
    };
};
struct ShopFlag {
    // These are bit positions, not masks: CLOSED_HIDE_CHANGE_NUM is 4 here and 1 << 4 = 16 in
    // Flag. A new member needs an entry in both.
    enum class FlagKind : int32_t {
        CLOSED_HIDE_CHANGE_ITEM_IMAGE = 1,
        CLOSED_HIDE_CHANGE_ITEM_NAME,
        CLOSED_HIDE_CHANGE_ITEM_DETAIL,
        CLOSED_HIDE_CHANGE_NUM,
        CLOSED_HIDE_NEED_ITEM,
        CLOSED_HIDE_NEED_ITEM_NUM,
        RESET_QUEST_REWARD,
        CLOSED_SHOP_PRIORITY_LOW,
        HIDDEN_IN_CASE_OF_BUYING,
        HIDDEN_IN_CASE_OF_BUYING_SHOP_ID,
        LIMITED_ICON_DISPLAY_TARGET,
        MONTHLY_ICON_DISPLAY_TARGET,
        NOT_HAVING_SHOP_ITEM_RECEIVE,
        SHOW_HAVE_ICON,
        SOLD_OUT,
        COMMIT_AFTER_SCRIPT,
        EXCHANGESERVANT_ICON_DISPLAY_TARGET,
        SHOW_INDEFINITE_PERIOD
    };
    enum class Flag : int32_t { // the bit of each
        // Positions start at 1, so the lowest bit belongs to no member. A word of 32776 is 32768 +
        // 8, which is SOLD_OUT with CLOSED_HIDE_CHANGE_ITEM_DETAIL. The last values need more than
        // 16 bits.
        CLOSED_HIDE_CHANGE_ITEM_IMAGE = 2,
        CLOSED_HIDE_CHANGE_ITEM_NAME = 4,
        CLOSED_HIDE_CHANGE_ITEM_DETAIL = 8,
        CLOSED_HIDE_CHANGE_NUM = 16,
        CLOSED_HIDE_NEED_ITEM = 32,
        CLOSED_HIDE_NEED_ITEM_NUM = 64,
        RESET_QUEST_REWARD = 128,
        CLOSED_SHOP_PRIORITY_LOW = 256,
        HIDDEN_IN_CASE_OF_BUYING = 512,
        HIDDEN_IN_CASE_OF_BUYING_SHOP_ID = 1024,
        LIMITED_ICON_DISPLAY_TARGET = 2048,
        MONTHLY_ICON_DISPLAY_TARGET = 4096,
        NOT_HAVING_SHOP_ITEM_RECEIVE = 8192,
        SHOW_HAVE_ICON = 16384,
        SOLD_OUT = 32768,
        COMMIT_AFTER_SCRIPT = 65536,
        EXCHANGESERVANT_ICON_DISPLAY_TARGET = 131072,
        SHOW_INDEFINITE_PERIOD = 262144
    };
};
struct UserShopFlag {
    enum class FlagKind : int32_t { RECEIVED_SHOP_ITEM = 1 };
    // Again the bit at the position above, 1 << 1 = 2.
    enum class Flag : int32_t { RECEIVED_SHOP_ITEM = 2 };
};
struct PayType {
    enum class Type : int32_t {
        // Counting starts at 1, so a zeroed value names no payment.
        STONE = 1,
        QP,
        FRIEND_POINT,
        MANA,
        TICKET,
        EVENT_ITEM,
        CHARGE_STONE,
        STONE_FRAGMENTS,
        ANONYMOUS,
        RARE_PRI,
        ITEM
    };
};
struct Bank {
    enum class Type : int32_t { NONE, AU_GAMES, GOOGLE_PLAY, APP_STORE };
};
struct StoneShopEffect {
    enum class Kind : int32_t {
        CONTINUE = 1,
        ACT_RECOVER,
        CHANGE_GACHA,
        // Jumps from 3 to 11, which makes RP_RECOVER 14.
        EXTEND_FRIEND_MAX = 11,
        EXTEND_SVT_MAX,
        EXTEND_SVT_EQUIP_MAX,
        RP_RECOVER
    };
};
struct StoneShopEffectExtension {
    static std::string GetDisplayName(StoneShopEffect::Kind kind); // for statistics: what a stone was spent on
};
struct RecoverType {
    enum class Type : int32_t { COMMAND_SPELL = 1, STONE, ITEM };
};
enum class AdstoreAction : int32_t { StartApplication, EndSimulationBattle };
struct AdstoreActionExt {
    static constexpr const char* DisplayName(AdstoreAction action) {
        // Whatever is not StartApplication becomes "action002", so a third action would need a
        // branch of its own.
        return action == AdstoreAction::StartApplication ? "action001" : "action002";
    }
};
}
