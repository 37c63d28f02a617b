/*
 * Sends a support party's id as "supportDeckId" and its new name as "deckName" in one request.
 */
#pragma once
// Renames a support party.
#include "game/net/request_base.h"

namespace game {
class FollowerEditNameRequest : public OkRequest<wire::action::FollowerEditName> {
public:
    void beginRequest(int32_t supportDeckId, const std::string& deckName) {
        addField("supportDeckId", supportDeckId);
        addField("deckName", deckName);
        send();
    }
};
}
