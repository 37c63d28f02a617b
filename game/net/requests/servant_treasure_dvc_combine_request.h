#pragma once
// Strengthens a treasure device with servants of the same kind; their ids come as JSON.
#include "game/net/request_base.h"

namespace game {
class ServantTreasureDvcCombineRequest : public JsonRequest<wire::action::ServantTreasureDvcCombine> {
public:
    void beginRequest(int64_t baseUserSvtId, int32_t num, int32_t treasureDeviceId,
                      const std::string& materialUserSvtIds) {
        addField("baseUserSvtId", baseUserSvtId);
        addField("num", num);
        addField("treasureDeviceId", treasureDeviceId);
        addField("materialUserSvtIds", materialUserSvtIds);
        send();
    }
};
}
