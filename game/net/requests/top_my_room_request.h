#pragma once
// Reports the voices that the player heard for the first time, as pairs of servant and voice number.
#include "game/net/request_base.h"

namespace game {
class TopMyRoomRequest : public OkRequest<wire::action::TopMyRoom> {
public:
    void beginRequest(const engine::List<engine::List<int32_t>>& voicePlayedList) { // other than pairs are left out
        auto pairs = engine::Value::array();
        for (auto& pair : voicePlayedList) {
            if (pair && pair.size() == 2) pairs.add(engine::Value::array({pair[0], pair[1]}));
        }
        addField("voicePlayedList", pairs);
        send();
    }
};
}
