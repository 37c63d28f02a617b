#pragma once
// Confirms a purchase whose reply asked for it with a token.
#include "game/net/request_base.h"

namespace game {
class CommitPurchaseRequest : public JsonRequest<wire::action::CommitPurchase> {
public:
    void beginRequest(const std::string& purchaseToken) {
        addField("purchaseToken", purchaseToken);
        send();
    }
};
}
