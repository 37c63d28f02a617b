#pragma once
// Strengthens servant equipment with other equipment, whose ids come as JSON. The reply holds "successResult",
// "normalExp" and "addTotalExp".
#include "game/net/request_base.h"

namespace game {
class ServantEquipCombineRequest : public SuccessRequest<wire::action::ServantEquipCombine> {
public:
    void beginRequest(int64_t baseUserSvtId, const std::string& materialUserSvtIds) {
        addField("baseUserSvtId", baseUserSvtId);
        addField("materialUserSvtIds", materialUserSvtIds);
        send();
    }
};
}
