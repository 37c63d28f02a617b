#pragma once
// Sets or clears a mark of several servants at once: lock, choice or storage.
#include "game/net/request_base.h"

namespace game {
class CardStatusSyncRequest : public OkRequest<wire::action::CardStatusSync> {
public:
    void beginRequest(const engine::List<int64_t>& changeUserSvtIds, const engine::List<int64_t>& revokeUserSvtIds,
                      bool isStorage, bool isLock, bool isChoice) {
        if (!changeUserSvtIds.isEmpty()) addField("changeUserSvtIds", changeUserSvtIds);
        if (!revokeUserSvtIds.isEmpty()) addField("revokeUserSvtIds", revokeUserSvtIds);
        if (isStorage) addField("isStorage", true);
        if (isLock) addField("isLock", true);
        if (isChoice) addField("isChoice", true);
        send();
    }
};
}
