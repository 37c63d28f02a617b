/*
 * Sends the ids of servant and costume as two plain fields; the reply is left to the base class.
 */
#pragma once
// Opens a costume of a servant.
#include "game/net/request_base.h"

namespace game {
class ServantCostumeCombineRequest : public JsonRequest<wire::action::ServantCostumeCombine> {
public:
    void beginRequest(int64_t baseUserSvtId, int32_t costumeId) {
        addField("baseUserSvtId", baseUserSvtId);
        addField("costumeId", costumeId);
        send();
    }
};
}
