/*
 * Adds the recovery's id and its number as fields, and sends them only when both are in.
 */
#pragma once
// Recovers action points with an item.
#include "game/net/request_base.h"

namespace game {
class RecoverUseItemRequest : public OkRequest<wire::action::RecoverUseItem> {
public:
    void beginRequest(int32_t recoverId, int32_t num) {
        addField("recoverId", recoverId);
        addField("num", num);
        send();
    }
};
}
