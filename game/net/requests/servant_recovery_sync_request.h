#pragma once
// Sends a tired servant to rest and fetches the one that rested there (0: none).
#include "game/net/request_base.h"

namespace game {
class ServantRecoverySyncRequest : public JsonRequest<wire::action::ServantRecoverySync> {
public:
    void beginRequest(int32_t eventId, int32_t index, int64_t enterUserSvtId, int64_t outUserSvtId) {
        addField("eventId", eventId);
        addField("index", index);
        addField("enterUserSvtId", enterUserSvtId);
        addField("outUserSvtId", outUserSvtId);
        send();
    }
};
}
