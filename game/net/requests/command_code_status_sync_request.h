#pragma once
// Sets or clears the lock or choice mark of several command codes at once.
#include "game/net/request_base.h"

namespace game {
class CommandCodeStatusSyncRequest : public OkRequest<wire::action::CommandCodeStatusSync> {
public:
    void beginRequest(const engine::List<int64_t>& changeCommandCodeIds,
                      const engine::List<int64_t>& revokeCommandCodeIds, bool isLock, bool isChoice) {
        if (!changeCommandCodeIds.isEmpty()) addField("changeCommandCodeIds", changeCommandCodeIds);
        if (!revokeCommandCodeIds.isEmpty()) addField("revokeCommandCodeIds", revokeCommandCodeIds);
        addField("isLock", isLock);
        addField("isChoice", isChoice);
        send();
    }
};
}
