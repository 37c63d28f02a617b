#pragma once
// Changes the player's name, gender and message. The name that the server accepted is kept on the device, too.
#include "game/net/request_base.h"

namespace game {
class UserNameChangeRequest : public OkRequest<wire::action::UserNameChange> {
public:
    void beginRequest(const std::string& name, int32_t genderType, const std::string& message,
                      int32_t isCreateRole = 0) {
        addField("name", name);
        addField("genderType", genderType);
        addField("message", message);
        addField("isCreateRole", isCreateRole);
        send();
    }

protected:
    std::string succeeded(const ResponseData& record) override;
};
}
