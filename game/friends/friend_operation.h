#pragma once
// What the player can do about another one. Each is asked first and then sent; what he has locked or hidden on the
// screen goes to the server before it.
#include "game/common/kinds/event_kinds.h"
#include <functional>
#include <string>

namespace game {
struct FriendOperation {
    enum class Limit : uint8_t { None, Friends, Follows };
    using Send = void (*)(int64_t userId, std::function<void(const std::string&)> callback);
    const char* textKey; // what its words begin with: _MESSAGE with the other's name, _DECIDE, _CANCEL
    Limit limit;         // of which there must be room for one more
    Send send;
    std::string buttonKey() const;
    bool isSent(int64_t userId) const; // he was asked already, and has yet to answer

    static const FriendOperation offer, accept, reject, cancel, remove, follow, removeFollow;
    // Of a row in the list of that kind; nothing where there is none.
    static const FriendOperation* first(FriendStatus::Kind kind);  // what brings the two closer
    static const FriendOperation* second(FriendStatus::Kind kind); // what parts them
};
}
