#pragma once
// Strengthens one command card of a servant. The server knows the player from the login, so the first id is not
// sent.
#include "game/net/request_base.h"

namespace game {
class CommandCardExceedRequest : public JsonRequest<wire::action::CommandCardExceed> {
public:
    void beginRequest(int64_t /*userId*/, int64_t userSvtId, int32_t idx, int32_t useItemId, int32_t exceedCount) {
        addField("userSvtId", userSvtId);
        addField("idx", idx);
        addField("useItemId", useItemId);
        addField("exceedCount", exceedCount);
        send();
    }
};
}
