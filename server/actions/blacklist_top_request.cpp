#include "server/call.h"

namespace server {
ANSWERS(action::BlacklistTop) {
    std::vector<int64_t> ids;
    for (auto& row : call.player.all("userBlacklist")) ids.push_back(row["targetUserId"]);
    return Value::dictionary({{"friendOfferList", toList(ids)}});
}
}
