#pragma once
// Remembers that a hint about a servant was shown.
#include "game/net/request_base.h"

namespace game {
class CardServantFlagRequest : public OkRequest<wire::action::CardServantFlag> {
public:
    void beginRequest(int32_t svtId, int32_t flagId) {
        addField("svtId", svtId);
        addField("flagId", flagId);
        send();
    }
};
}
