#pragma once
// Asks whether stones can be bought now: "bankAvailable" is 0 when they can, else "message" says why not.
#include "game/net/request_base.h"

namespace game {
class BankStatusRequest : public JsonRequest<wire::action::BankStatus> {
public:
    static constexpr int32_t PlatformType = 2;
    void beginRequest() {
        addField("platformType", PlatformType);
        send();
    }
};
}
