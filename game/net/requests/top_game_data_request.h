#pragma once
// The first question of every start: the versions of everything, switches of the server, and whether there is newer
// master data. New data are downloaded before the callback runs; the data manager then applies them.
#include "game/net/request_base.h"

namespace game {
class TopGameDataRequest : public OkRequest<wire::path::TopGameData> {
public:
    void beginRequest();
    float getTimeout() override;
    void requestCompleted(const ResponseList& responses) override;
};
}
