#pragma once
// Asks for the web page that explains a summon; the callback gets its path.
#include "game/net/request_base.h"

namespace game {
class GachaNoticeRequest : public JsonRequest<wire::action::GachaNotice> {
public:
    void beginRequest(int32_t gachaId, const engine::List<int32_t>& storyAdjustIds) {
        addField("gachaId", gachaId);
        addField("storyAdjustIds", storyAdjustIds);
        send();
    }

protected:
    std::string succeeded(const ResponseData& record) override { return record.text("path", Failed); }
};
}
