#pragma once
// Exchanges a code for gifts. What the server grants or refuses comes as rows and dialogs, so the answer is always
// "ok".
#include "game/net/request_base.h"

namespace game {
class ContinuePrepareRequest : public OkRequest<wire::action::ContinuePrepare> {
public:
    void beginRequest(const std::string& codeKey) {
        addField("codeKey", codeKey);
        send();
    }
    void requestCompleted(const ResponseList&) override { completed(Done); }
};
}
