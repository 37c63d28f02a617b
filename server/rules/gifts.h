#pragma once
// Whatever a player is given: by presents, shops, missions, quests, draws.
#include "server/call.h"

namespace server {
namespace gift {
enum Type : int64_t {
    SERVANT = 1,
    ITEM = 2,
    FRIENDSHIP = 3,
    USER_EXP = 4,
    EQUIP = 5,
    EVENT_SVT_JOIN = 6,
    EVENT_SVT_GET = 7,
    QUEST_REWARD_ICON = 8,
    COSTUME_RELEASE = 9,
    COSTUME_GET = 10,
    COMMAND_CODE = 11,
    EVENT_POINT_BUFF = 12,
    EVENT_BOARD_GAME_TOKEN = 13,
};
}

// What was given, as the client shows it.
struct Given {
    Value rewardInfos = Value::array();       // [{type, objectId, num, isNew, isGetEffect, userSvtId, limitCount}]
    Value getSvts = Value::array();           // [{userSvtId, isNew, isGetEffect}]
    Value getCommandCodes = Value::array();   // [{userCommandCodeId, isNew, isGetEffect}]
    Value eventPointRewards = Value::array(); // [{itemId, eventPointReward: [{name, detail}]}], which points reached
    int64_t eventId = 0;                      // where it was won
};

bool isServantGift(int64_t type);
inline bool isItemGift(int64_t type) { return type == gift::ITEM; }
std::string nameOf(const MasterData& master, int64_t type, int64_t objectId); // of one such present
inline std::string nameOf(const Call& call, int64_t type, int64_t objectId) {
    return nameOf(call.master, type, objectId);
}
bool hasOutfit(const Call& call, int64_t equipId);
bool hasCostume(const Player& player, int64_t svtId, int64_t id); // or the right to make it
Value servantsOf(const Given& given);                             // what of it the client introduces
void give(Call& call, Given& given, int64_t type, int64_t objectId, int64_t num, int64_t limitCount = 0,
          int64_t lv = 1);
bool hasRoomFor(const Call& call, int64_t type, int64_t objectId, int64_t num); // of items and points, as far as held
// What he may not hold any more waits for him in the present box. For what comes only once, or was paid for.
void giveOrSend(Call& call, Given& given, const Row& gift, int64_t times = 1);
// What the id stands for now: others may take the gift's place.
std::vector<Row> giftRows(const MasterData& master, const Player& player, int64_t now, int64_t giftId);
inline std::vector<Row> giftRows(const Call& call, int64_t giftId) {
    return giftRows(call.master, call.player, call.now, giftId);
}
void giveAll(Call& call, Given& given, int64_t giftId, int64_t times = 1);
// Into the present box instead; the player takes them out. A gift's row also says how far a servant has come.
Row sendPresent(Call& call, const Row& gift, const std::string& message);
Row sendPresent(Call& call, int64_t type, int64_t objectId, int64_t num, const std::string& message);
Row sendForGood(Call& call, const Row& gift, const std::string& message); // comes once, or was paid for
void sendPresents(Call& call, int64_t giftId, const std::string& message);
void needPresentRoom(const Call& call, int64_t more); // refuses when the box can't take so many more
bool isExpired(const Call& call, const Row& present);

// Points in an event, of its group 0. What they reach lies in the present box; gives its rows of mstEventReward.
std::vector<Row> addEventPoints(Call& call, int64_t eventId, int64_t points);
// Levels up. What the levels bring lies in the present box; gives it as a battle's result shows it.
Value addUserExp(Call& call, int64_t exp);
}
