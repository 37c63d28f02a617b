#pragma once
// Begins to follow a player. Callers show a "message" of the reply.
#include "game/net/requests/notice_request.h"

namespace game {
class FollowAssignRequest : public NoticeRequest<wire::action::FollowAssign, false> {
public:
    void beginRequest(int64_t targetUserId) {
        addField("followId", targetUserId);
        send();
    }
};
}
