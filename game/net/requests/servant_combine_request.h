#pragma once
// Strengthens a servant with others, whose ids come as JSON. The callback gets how well it went: "successResult".
#include "game/net/request_base.h"

namespace game {
class ServantCombineRequest : public JsonRequest<wire::action::ServantCombine> {
public:
    void beginRequest(int64_t baseUserSvtId, const std::string& materialUserSvtIds, int32_t useQp, int32_t getExp) {
        baseId_ = baseUserSvtId;
        addField("baseUserSvtId", baseUserSvtId);
        addField("materialUserSvtIds", materialUserSvtIds);
        addField("useQp", useQp);
        addField("getExp", getExp);
        send();
    }

protected:
    std::string succeeded(const ResponseData& record) override;

private:
    int64_t baseId_ = 0;
};
}
