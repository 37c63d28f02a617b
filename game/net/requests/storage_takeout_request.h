#pragma once
// Takes servants out of the storage.
#include "game/net/request_base.h"

namespace game {
class StorageTakeoutRequest : public JsonRequest<wire::action::StorageTakeout> {
public:
    void beginRequest(const engine::List<int64_t>& userSvtIds) {
        addField("userSvtIds", userSvtIds);
        send();
    }
};
}
