/*
 * Pairs a party's id with its new name, both as the caller gave them.
 */
#pragma once
// Renames a party.
#include "game/net/request_base.h"

namespace game {
class DeckEditNameRequest : public OkRequest<wire::action::DeckEditName> {
public:
    void beginRequest(int64_t deckId, const std::string& deckName) {
        addField("deckId", deckId);
        addField("deckName", deckName);
        send();
    }
};
}
