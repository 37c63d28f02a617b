#pragma once
// Switches the player's own settings on and off, by the numbers of their flags. The hub asks the server anew
// afterwards.
#include "game/net/request_base.h"

namespace game {
class UserStatusFlagSetRequest : public OkRequest<wire::action::UserStatusFlagSet> {
public:
    void beginRequest(const engine::List<int32_t>& onFlagNumbers, const engine::List<int32_t>& offFlagNumbers) {
        if (!onFlagNumbers.isEmpty()) addField("onFlagNumbers", onFlagNumbers);
        if (!offFlagNumbers.isEmpty()) addField("offFlagNumbers", offFlagNumbers);
        send();
    }
    void requestCompleted(const ResponseList& responses) override;
};
}
