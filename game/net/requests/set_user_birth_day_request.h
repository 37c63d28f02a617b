#pragma once
// Tells the player's birthday, which can be done once. Name, gender and day go into the stored sign-up record.
#include "game/net/request_base.h"

namespace game {
class SetUserBirthDayRequest : public JsonRequest<wire::action::SetUserBirthDay> {
public:
    void beginRequest(const std::string& name, int32_t genderType, int32_t month, int32_t day);

protected:
    std::string succeeded(const ResponseData& record) override;
};
}
