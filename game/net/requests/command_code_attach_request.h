#pragma once
// Puts a command code on a servant's card, in place of the attached one (-1: none).
#include "game/net/request_base.h"

namespace game {
class CommandCodeAttachRequest : public JsonRequest<wire::action::CommandCodeAttach> {
public:
    void beginRequest(int32_t svtId, int32_t idx, int64_t userCommandCodeId, int64_t attachedUserCommandCodeId) {
        addField("svtId", svtId);
        addField("idx", idx);
        addField("userCommandCodeId", userCommandCodeId);
        addField("attachedUserCommandCodeId", attachedUserCommandCodeId);
        send();
    }
};
}
