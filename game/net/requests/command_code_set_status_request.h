#pragma once
// Sets the lock and the choice mark of one command code. Only the difference to what the caller went by is his; the
// rest goes out as it is stored when the request leaves.
#include "game/net/request_base.h"
#include "game/userdata/user_command_code.h"

namespace game {
class CommandCodeSetStatusRequest : public OkRequest<wire::action::CommandCodeSetStatus> {
public:
    void beginRequest(const Ref<UserCommandCodeEntity>& seen, bool isLock, bool isChoice) {
        seen_ = seen;
        isLock_ = isLock;
        isChoice_ = isChoice;
        addField("commandCodeId", seen->id);
        send();
    }

protected:
    void fillIn() override {
        auto now = table<UserCommandCodeMaster>().getEntityFromId(seen_->id);
        if (!now) now = seen_;
        addField("isLock", seen_->IsModifyLock(isLock_) ? isLock_ : now->IsLock());
        addField("isChoice", seen_->IsModifyChoice(isChoice_) ? isChoice_ : now->IsChoice());
    }

private:
    Ref<UserCommandCodeEntity> seen_;
    bool isLock_ = false, isChoice_ = false;
};
}
