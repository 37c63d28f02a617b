#pragma once
// Buying: an entry's price in its own currency, how often it may be bought, and what it brings.
#include "server/rules/gifts.h"

namespace server {
// Refuses what is not on sale, sold out or too dear. What a lottery has drawn comes in place of the goods themselves.
void buy(Call& call, Given& given, const Row& shop, int64_t num, const Row& drawn = {});
void markBought(Call& call);       // the quests that he has for rare prisms, so that their boards say it
bool needsCommit(const Row& shop); // the story decides afterwards whether the player takes it
Row onSale(const Call& call, std::string_view table, int64_t id);
bool isLeft(const Call& call, const Row& shop); // it is on sale, and the player hasn't bought all
}
