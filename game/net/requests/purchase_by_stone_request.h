#pragma once
// Buys with stones. The server carries the shop's row out once, whatever the number says.
#include "game/net/request_base.h"

namespace game {
class PurchaseByStoneRequest : public OkRequest<wire::action::PurchaseByStone> {
public:
    void beginRequest(int32_t id, int32_t num) {
        addField("id", id);
        addField("num", num);
        send();
    }
};
}
