#pragma once
// Chooses the equipment that the player wears with a party.
#include "game/net/request_base.h"

namespace game {
class UserFormationRequest : public OkRequest<wire::action::UserFormation> {
public:
    void beginRequest(int32_t deckNo, int64_t userEquipId) {
        addField("deckNo", deckNo);
        addField("userEquipId", userEquipId);
        send();
    }
};
}
