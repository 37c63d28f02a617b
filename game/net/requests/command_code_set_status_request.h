#pragma once
// Sets the lock and the choice mark of one command code.
#include "game/net/request_base.h"

namespace game {
class CommandCodeSetStatusRequest : public OkRequest<wire::action::CommandCodeSetStatus> {
public:
    void beginRequest(int64_t commandCodeId, bool isLock, bool isChoice) {
        addField("commandCodeId", commandCodeId);
        addField("isLock", isLock);
        addField("isChoice", isChoice);
        send();
    }
};
}
