#pragma once
// Signs a new player up with what was entered so far: the preferences "nickname", "sgtype" and "sgtag".
#include "game/net/request_base.h"

namespace game {
class TopSignupRequest : public OkRequest<wire::action::TopSignup> {
public:
    void beginRequest();

protected:
    std::string succeeded(const ResponseData& record) override;
};
}
