/*
 * Describes each action between two players as one constant that holds a text key, a limit and a
 * sender for its own request, so the screen can run all of them through the same steps. The kind
 * of a list row picks the operations behind its two buttons. Operations are told apart by their
 * address, here and on the screen, so pass these constants by pointer or reference; a copy would
 * match none of them.
 */
#include "game/friends/friend_operation.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/follow_assign_request.h"
#include "game/net/requests/followd_remove_request.h"
#include "game/net/requests/friend_accept_request.h"
#include "game/net/requests/friend_cancel_request.h"
#include "game/net/requests/friend_offer_request.h"
#include "game/net/requests/friend_reject_request.h"
#include "game/net/requests/friend_remove_request.h"
#include "game/userdata/friends.h"

namespace game {
using Operation = FriendOperation;
using Limit = Operation::Limit;
using Kind = FriendStatus::Kind;

template<class Request> static void send(int64_t userId, std::function<void(const std::string&)> callback) {
    NetworkManager::getRequest<Request>(std::move(callback))->beginRequest(userId);
}
const Operation Operation::offer{"FRIEND_OFFER", Limit::Friends, game::send<FriendOfferRequest>};
const Operation Operation::accept{"FRIEND_ACCEPT", Limit::Friends, game::send<FriendAcceptRequest>};
const Operation Operation::reject{"FRIEND_REJECT", Limit::None, game::send<FriendRejectRequest>};
const Operation Operation::cancel{"FRIEND_CANCEL", Limit::None, game::send<FriendCancelRequest>};
const Operation Operation::remove{"FRIEND_REMOVE", Limit::None, game::send<FriendRemoveRequest>};
const Operation Operation::follow{"FOLLOW_OFFER", Limit::Follows, game::send<FollowAssignRequest>};
const Operation Operation::removeFollow{"FOLLOW_REMOVE", Limit::None, game::send<FollowdRemoveRequest>};

std::string Operation::buttonKey() const {
    // FRIEND_OFFER becomes FRIEND_OFFER_BUTTON; only cancel leaves this pattern.
    return this == &cancel ? "FRIEND_BUTTON_CANCEL" : std::string(textKey) + "_BUTTON";
}
bool Operation::isSent(int64_t userId) const {
    // Can be true for offer alone, which is the first button of a followed player's row; it looks
    // for him among the offers sent.
    return this == &offer && std::ranges::any_of(table<TblFriendMaser>().GetList(int32_t(Kind::OFFER)),
                                                 [&](auto& asked) { return asked->userId == userId; });
}
const Operation* Operation::first(Kind kind) {
    return kind == Kind::FOLLOW ? &offer : kind == Kind::OFFERED ? &accept : nullptr;
}
const Operation* Operation::second(Kind kind) {
    // Kinds not listed give nullptr, and the row then hides that button.
    switch (kind) {
    case Kind::FOLLOW: return &removeFollow;
    case Kind::FRIEND: return &remove;
    case Kind::OFFER: return &cancel;
    case Kind::OFFERED: return &reject;
    default: return nullptr;
    }
}
}
