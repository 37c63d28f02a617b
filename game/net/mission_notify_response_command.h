#pragma once
// News of missions that an action moved forward: each becomes a banner, in the reply's order.
#include "game/net/response_command_base.h"

namespace game {
class MissionNotifyResponseCommand : public ResponseCommandBase {
public:
    void run(const ResponseData& record) override;
};
}
