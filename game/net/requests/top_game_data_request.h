#pragma once
// The first question of every start: the versions of everything, switches of the server, and whether there are newer
// master data. Those are downloaded before the callback runs; the data manager installs them when it loads its tables.
#include "engine/core/task.h"
#include "game/net/request_base.h"

namespace game {
class TopGameDataRequest : public OkRequest<wire::path::TopGameData> {
public:
    // Only what the reply says is taken over unless `isComplete`: newer master data then wait for the next start.
    void beginRequest(bool isComplete = true);
    float getTimeout() override;
    void requestCompleted(const ResponseList& responses) override;

private:
    static void takeSettings(const ResponseData& record);
    // Tries one data server after the other; ends with the callback.
    static engine::Task download(engine::Ref<TopGameDataRequest> request, std::string version);
    bool isComplete_ = true;
};
}
