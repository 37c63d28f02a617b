#pragma once
// Parties as the player sends them: six places with a servant, its equipment, and the master's own equipment.
#include "server/call.h"

namespace server {
// The members as the server keeps them. A servant or a piece of equipment that the player lacks, one that stands in two
// places, and a party above the player's cost are refused.
Value checkMembers(Call& call, const Value& deckInfo);
int64_t costOf(const Call& call, const Value& deckInfo);
Value emptyMembers(int64_t userEquipId, int64_t supportsPlace = 3); // from 1 on; 0 for none
// Those of trials, too. `change` gives a party's new members, or null.
void changeParties(Call& call, const std::function<Value(const Value& deckInfo)>& change);
void takeOut(Call& call, int64_t userSvtId); // also what somebody wears
void dressParties(Call& call);               // each without an outfit gets the first one's
// Some quests have a party of their own, by number.
int64_t questsParty(const Call& call, int64_t questId, int64_t phase);
}
