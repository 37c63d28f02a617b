/*
 * Names the box by its id, the one field that beginRequest adds before send().
 */
#pragma once
// Fills an event's box again.
#include "game/net/request_base.h"

namespace game {
class BoxGachaResetRequest : public JsonRequest<wire::action::BoxGachaReset> {
public:
    void beginRequest(int32_t boxGachaId) {
        addField("boxGachaId", boxGachaId);
        send();
    }
};
}
