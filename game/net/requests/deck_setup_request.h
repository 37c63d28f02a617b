#pragma once
// Stores a party and chooses the active one.
#include "game/net/request_base.h"

namespace game {
struct UserDeckEntity;

class DeckSetupRequest : public OkRequest<wire::action::DeckSetup> {
public:
    void beginRequest(int64_t activeDeckId, engine::Ref<UserDeckEntity> userDeck);
};
}
