#pragma once
// Friends, followed players and those who wait to become friends. A relation stands on both sides; the other side may
// be a player of this server or one of the sample people, who keep no rows.
#include "server/world.h"

namespace server {
enum Relation : int64_t { OFFER = 1, OFFERED = 2, FRIEND = 3 };

int64_t relationTo(const Call& call, int64_t userId); // 0: none
void relate(Call& call, int64_t userId, Relation mine, Relation theirs);
void part(Call& call, int64_t userId);
size_t countFriends(const Player& player);

void showPerson(Call& call, int64_t userId); // sends the other player's profile along
// Someone whose supports may be borrowed, as the support list shows it.
Value asFollower(Call& call, const Row& person);
}
