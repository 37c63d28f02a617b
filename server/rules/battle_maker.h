#pragma once
// Makes the record from which a client plays a battle: the party with its support, the enemies of each wave, and what
// everybody brings.
//
// Enemies and what they drop come from content/samples/world/battles/<quest>.json:
//
//     { "1": [ [ { "svtId": 990100, "lv": 5, "hp": 3000, "atk": 500, "drops": [{ "type": 2, "objectId": 1, "num": 100
//     }] } ] ] }
//
// by phase, wave and enemy; any column of the enemy's battle record may stand beside these, and a drop may have a
// "rate" in thousandths. A phase that is not told there gets a wave for each of its stages, of the servants that the
// quest says one meets. Enemies without drops of their own have those that drops.json tells for their kind, and the
// last one of each wave also those of the quest.
#include "server/world.h"

namespace server {
// How the other player stands to the one who borrows.
namespace follower {
enum Type : int64_t { FRIEND = 1, NOT_FRIEND = 2, NPC = 3, NPC_NO_TD = 4, FOLLOW = 5 };
}

Row makeBattle(Call& call); // as the request's fields want it, without a number yet
}
