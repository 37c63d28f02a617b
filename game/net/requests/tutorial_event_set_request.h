#pragma once
// Marks a step of an event's tutorial as done. The hub asks the server anew afterwards.
#include "game/net/request_base.h"

namespace game {
class TutorialEventSetRequest : public OkRequest<wire::action::TutorialEventSet> {
public:
    void beginRequest(int32_t flagId, int32_t eventId) {
        addField("flagId", flagId);
        addField("eventId", eventId);
        send();
    }
    void requestCompleted(const ResponseList& responses) override;
};
}
