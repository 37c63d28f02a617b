#pragma once
// Asks how the raids on the hub's map stand. A failure is answered with "ok": the map then shows what it has.
#include "game/net/request_base.h"

namespace game {
class RaidAutoUpdateRequest : public JsonRequest<wire::action::RaidAutoUpdate> {
public:
    static void UpdateAccessTime();
    static bool IsExpirationDateUpdateEventMap(); // what the map shows is still fresh

protected:
    std::string succeeded(const ResponseData& record) override;
    void failed() override { completed(Done); }
};
}
