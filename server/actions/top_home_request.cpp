#include "server/rules/campaigns.h"
#include "server/rules/hunts.h"
#include "server/rules/matches.h"
#include "server/rules/missions.h"
#include "server/rules/races.h"

namespace server {
// Whoever asks for news may know of less than he has, or of more: after a refusal, or on another device.
ANSWERS(action::TopHome) {
    call.player.edit("userGame");
    for (auto& item : call.player.all("userItem")) call.player.edit("userItem", {item["itemId"]});
    for (auto& bought : call.player.all("userShop")) call.player.edit("userShop", {bought["shopId"]});
    offerPlaces(call);
    runRaces(call);
    runMatches(call);
    runHunts(call);
    return Value::dictionary({{"nextRefreshTime", call.now + 3600}});
}
}
