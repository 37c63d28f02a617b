#pragma once
// Tells the game server who logged in at the publisher. The caller adds the fields of the publisher's login and then
// begins. The reply brings the player's login for this server, which is stored, and the newest data versions.
#include "game/net/request_base.h"

namespace game {
class LoginToMemberCenterRequest : public OkRequest<wire::path::LoginToMemberCenter> {
public:
    static void storeLogin(); // without its file the next start is another player's, so he is asked to make room

protected:
    std::string succeeded(const ResponseData& record) override;
    void failed() override;
};
}
