#pragma once
// Hides and shows the messages of other players.
#include "game/net/request_base.h"

namespace game {
class FriendMessageHideSyncRequest : public OkRequest<wire::action::FriendMessageHideSync> {
public:
    void beginRequest(const engine::List<int64_t>& hideUserIds, const engine::List<int64_t>& unHideUserIds) {
        addField("hideUserIds", hideUserIds);
        addField("unHideUserIds", unHideUserIds);
        send();
    }
};
}
