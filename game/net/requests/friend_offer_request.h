#pragma once
// Offers friendship to a player. Callers show a "message" of the reply.
#include "game/net/requests/notice_request.h"

namespace game {
class FriendOfferRequest : public NoticeRequest<wire::action::FriendOffer, true> {
public:
    void beginRequest(int64_t targetUserId) {
        addField("targetUserId", targetUserId);
        send();
    }
};
}
