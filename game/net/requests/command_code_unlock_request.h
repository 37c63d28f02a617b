#pragma once
// Opens the place for a command code on one of a servant's cards.
#include "game/net/request_base.h"

namespace game {
class CommandCodeUnlockRequest : public JsonRequest<wire::action::CommandCodeUnlock> {
public:
    void beginRequest(int32_t svtId, int32_t idx) {
        addField("svtId", svtId);
        addField("idx", idx);
        send();
    }
};
}
