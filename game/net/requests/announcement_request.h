#pragma once
// Asks for a page of announcements, counted from 1: "announcement" holds "maxPage", "currentPage", "bannerList" and
// "dataList". After a refusal the callback doesn't run: the player was told.
#include "game/net/request_base.h"

namespace game {
class AnnouncementRequest : public JsonRequest<wire::action::Announcement> {
public:
    void beginRequest(int32_t type, int32_t num) {
        addField("type", type);
        addField("num", num);
        send();
    }

protected:
    void failed() override {}
};
}
