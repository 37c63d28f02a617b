#pragma once
// Asks for what the hub shows. The reply says when to ask next: "nextRefreshTime".
//
// Until then, and for as long as the last reply counts as fresh, the hub can do without: checkExpirationDate().
#include "game/net/request_base.h"

namespace game {
class TopHomeRequest : public JsonRequest<wire::action::TopHome> {
public:
    void setBackgroundRequest(bool isBackground) { isBackground_ = isBackground; }
    bool isBackgroundRequest() override { return isBackground_; }
    bool checkExpirationDate() override;

    static bool IsExpirationDateUpdateEventMap(); // the event map's part is still fresh
    static void UpdateAccessTime();
    static void setRecentRefreshTime(int64_t next);
    static void clearExpirationDate();

protected:
    std::string succeeded(const ResponseData& record) override;
    void failed() override;

private:
    bool isBackground_ = false;
};
}
