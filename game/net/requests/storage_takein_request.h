/*
 * Sends the list of servant ids as a single field, without checking it for being empty.
 */
#pragma once
// Puts servants into the storage.
#include "game/net/request_base.h"

namespace game {
class StorageTakeinRequest : public JsonRequest<wire::action::StorageTakein> {
public:
    void beginRequest(const engine::List<int64_t>& userSvtIds) {
        addField("userSvtIds", userSvtIds);
        send();
    }
};
}
