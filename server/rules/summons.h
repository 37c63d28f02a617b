#pragma once
// Summons: who may draw from which one, and what comes out of it.
//
// What a summon holds stands in content/samples/world/summons.json, by its id; the page with the rates that players
// read is made of the same lines:
//
//     { "1": [ { "kind": 1, "rarity": 5, "percent": 2 }, … ] }
//
// What it holds for some days, or for who has read on, stands behind it: "1/1", with the number of that table's row.
// Everybody of that kind and rarity shares the rate; a summon's lines are a hundred percent together. "ids" names some
// of them, for whom the line is alone. The kinds are those of the table of servants, 11 for command codes.
//
// Five stars come half as often as four, and stones that were paid for call both four times as often. The first line is
// what the banner promises.
#include "server/call.h"

namespace server {
struct Prize {
    int64_t kind = 0, id = 0, rarity = 0;
    std::string name;
    double rate = 0; // percent
};
std::vector<Prize> prizesOf(World& world, int64_t summonId, int64_t variant = 0);
int64_t variantFor(const Call& call, int64_t summonId); // now, for this player; 0: as always

// Refuses a summon that isn't offered to the player now, or that he has drawn as often as he may.
void needSummon(const Call& call, const Row& summon, int64_t num);
}
