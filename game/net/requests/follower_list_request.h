#pragma once
// Asks for the supports that the player can choose from for a quest; they arrive as rows, and the callback gets no
// text.
//
// A list that the player had renewed by hand needs a rest before the next time, which is kept here for all screens.
#include "game/net/request_base.h"

namespace game {
class FollowerListRequest : public OkRequest<wire::action::FollowerList> {
public:
    void beginRequest(bool refresh, int32_t questId, int32_t questPhase);
    bool checkExpirationDate() override;
    void requestCompleted(const ResponseList& responses) override;

    static bool checkRefreshRate();    // may be renewed now
    static int64_t getRefreshRemain(); // seconds until it may
    static void clearRefreshRate();

private:
    bool startsRest_ = false;
};
}
