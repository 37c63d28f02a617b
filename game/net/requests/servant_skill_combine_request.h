#pragma once
// Strengthens the skill in one of a servant's places.
#include "game/net/request_base.h"

namespace game {
class ServantSkillCombineRequest : public JsonRequest<wire::action::ServantSkillCombine> {
public:
    void beginRequest(int64_t baseUserSvtId, int32_t num, int32_t skillId) {
        addField("baseUserSvtId", baseUserSvtId);
        addField("num", num);
        addField("skillId", skillId);
        send();
    }
};
}
