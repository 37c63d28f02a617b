#pragma once
// Missions of events and of the master: which run now, and what the player's deeds bring them on by.
//
// A mission's conditions ask for what the player has, such as a quest won, or for deeds since the mission began. Those
// are counted by the rows of mstEventMissionConditionDetail, whose kind is a deed.
#include "server/call.h"

namespace server {
namespace deed {
enum Kind : int64_t {
    EnemyDefeated = 1,
    EnemyWithTrait = 2,
    ItemGot = 3,
    // The client doesn't know these; they are the server's own.
    Login = 101,
    QuestWon = 102,
    ServantStrengthened = 103,
    Summoned = 104,
    FriendPointsSummoned = 105,
};
}

// Starts what has begun, and starts daily and weekly ones anew when their time has come.
void refreshMissions(Call& call);
// Counts for all running missions that ask for this deed, of this target or of any, at this event or anywhere.
void countDeed(Call& call, deed::Kind kind, int64_t num = 1, int64_t target = 0, int64_t eventId = 0);
void countLogin(Call& call); // once a day; for missions that begin later that day, too
// After each action: what is reached now, and notices of everything that moved on.
void followMissions(Call& call);
}
