#pragma once
// Uses items of an event. For a dice the reply holds "diceValue".
#include "game/net/request_base.h"

namespace game {
class ItemUseRequest : public JsonRequest<wire::action::ItemUse> {
public:
    void beginRequest(int32_t itemId, int32_t num, int32_t eventId) {
        addField("eventId", eventId);
        addField("useItemId", itemId);
        addField("num", num);
        send();
    }
};
}
