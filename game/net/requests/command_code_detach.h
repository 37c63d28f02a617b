#pragma once
// Takes the command code off a servant's card.
#include "game/net/request_base.h"

namespace game {
class CommandCodeDetach : public JsonRequest<wire::action::CommandCodeDetach> {
public:
    void beginRequest(int32_t svtId, int32_t idx) {
        addField("svtId", svtId);
        addField("idx", idx);
        send();
    }
};
}
