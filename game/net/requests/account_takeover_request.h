#pragma once
// Takes an account over to this device by the key that its owner wrote down. The reply is the account's login, name
// and friend code.
#include "game/net/request_base.h"

namespace game {
class AccountTakeoverRequest : public JsonRequest<wire::action::AccountTakeover> {
public:
    void beginRequest(const std::string& continueKey) {
        addField("continueKey", continueKey);
        send();
    }
};
}
