#pragma once
// Draws from a summon. "gachaInfos" lists what came: isNew, userSvtId, type, objectId, num, limitCount, sellQp,
// sellMana. The server knows the war from the summon.
#include "game/net/request_base.h"

namespace game {
class GachaDrawRequest : public JsonRequest<wire::action::GachaDraw> {
public:
    void beginRequest(int32_t gachaId, int32_t num, int32_t /*warId*/, int32_t ticketItemId, int32_t shopIdIndex,
                      int32_t gachaSubId, const engine::List<int32_t>& storyAdjustIds) {
        addField("gachaId", gachaId);
        addField("num", num);
        addField("ticketItemId", ticketItemId);
        addField("shopIdIndex", shopIdIndex);
        addField("gachaSubId", gachaSubId);
        addField("storyAdjustIds", storyAdjustIds);
        send();
    }
};
}
