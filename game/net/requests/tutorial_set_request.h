#pragma once
// Tells the server that a step of the tutorial is done. The local flags are the caller's.
#include "game/net/request_base.h"

namespace game {
class TutorialSetRequest : public OkRequest<wire::action::TutorialSet> {
public:
    void beginRequest(int32_t flagId) {
        flagId_ = flagId;
        addField("flagId", flagId);
        send();
    }

protected:
    std::string succeeded(const ResponseData& record) override;

private:
    int32_t flagId_ = 0;
};
}
