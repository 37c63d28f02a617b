#pragma once
// Draws from an event's box. The reply holds "giftIds", "resultNumbers" and "rareIndex".
#include "game/net/request_base.h"

namespace game {
class BoxGachaDrawRequest : public JsonRequest<wire::action::BoxGachaDraw> {
public:
    void beginRequest(int32_t boxGachaId, int32_t num) {
        addField("boxGachaId", boxGachaId);
        addField("num", num);
        send();
    }
};
}
