#pragma once
// Looks for a player by friend code. Who was found arrives as a row of the table of other players.
#include "game/net/request_base.h"

namespace game {
class ProfileTopRequest : public OkRequest<wire::action::ProfileTop> {
public:
    void beginRequestFriendCode(const std::string& friendCode) {
        addField("friendCode", friendCode);
        send();
    }
};
}
