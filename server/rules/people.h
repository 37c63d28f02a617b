#pragma once
// Friends, followed players and those who wait to become friends. A relation stands on both sides; the other side may
// be a player of this server or one of the sample people, who keep no rows.
#include "server/world.h"

namespace server {
enum Relation : int64_t { OFFER = 1, OFFERED = 2, FRIEND = 3 };

int64_t relationTo(const Call& call, int64_t userId); // 0: none
void relate(Call& call, int64_t userId, Relation mine, Relation theirs);
void part(Call& call, int64_t userId);
void forgetSupports(Call& call); // those who were offered last: their types and names have changed
size_t countFriends(const Player& player);

std::string friendCode(int64_t userId); // twelve digits, by which others find him

// One of the sample people, as told in content/samples/world/people.json: who they are, and what they lend.
//
//     { "userId": 9001, "userName": "青葉", "userLv": 120, "message": "請多指教", "hoursAway": 2,
//       "supports": [{ "classId": 1, "svtId": 100100, "lv": 70, "limitCount": 3, "skillLv": 6, "treasureDeviceLv": 2,
//                      "equip": 9400010, "equipLv": 20, "equipLimitCount": 4 }] }
//
// "look" is how somebody lent is shown, a picture from 1 on or a costume; without it, as far as he has come.
// "eventSupports" are lent in quests of events that have supports of their own; without them the same ones are.
// "asksOnDay" lets them ask for the player's friendship on one of his days; whom he asks, accepts some minutes later.
Row describePerson(const MasterData& master, const Row& told, int64_t now);
int64_t idOfPerson(const Row& told); // as large as the ids of old games are
// A card that a lent servant wears, from its kind, ascension and level.
Row describeWorn(const MasterData& master, int64_t userId, int64_t userSvtId, const Row& card);
void hearFromPeople(Call& call, int64_t day); // on the first login of each day
void hearAnswers(Call& call);                 // of those whom the player has asked

void showPerson(Call& call, int64_t userId); // sends the other player's profile along
// Someone whose supports may be borrowed, as the list of a quest shows it. Few quests have a place for followed
// players; in all others they are strangers.
Value asFollower(Call& call, const Row& person, int64_t questId, int64_t phase);
}
