#pragma once
// Raises a servant's highest level beyond the last ascension.
#include "game/net/request_base.h"

namespace game {
class ServantLevelExceedRequest : public JsonRequest<wire::action::ServantLevelExceed> {
public:
    void beginRequest(int64_t baseUserSvtId) {
        addField("baseUserSvtId", baseUserSvtId);
        send();
    }
};
}
