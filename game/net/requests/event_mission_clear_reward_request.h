#pragma once
// Receives the reward of a mission. The reply may list "getSvts" and "getCommandCodes".
#include "game/net/request_base.h"

namespace game {
class EventMissionClearRewardRequest : public JsonRequest<wire::action::EventMissionClearReward> {
public:
    void beginRequest(int32_t missionId) {
        addField("missionId", missionId);
        send();
    }
};
}
