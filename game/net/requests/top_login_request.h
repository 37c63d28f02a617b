#pragma once
// Logs the player in. The record of the reply stays with the network client until the hub takes it: login bonuses,
// announcements, switches of single features.
//
// The callback gets that record as JSON text, or "do_signup" for a player whom the server doesn't know yet.
#include "game/net/request_base.h"

namespace game {
class TopLoginRequest : public JsonRequest<wire::action::TopLogin> {
public:
    void beginRequest();
    std::optional<std::string> resultOfRefusal(const ResponseFailData& fail) override;

    static void ResetAccesTime();  // the next login request is sent in any case
    static bool isExpired();       // there was no login, or it was reset
    static bool isResetTimeOver(); // the day of the last login is over
    static void forget();          // the game starts anew

protected:
    std::string succeeded(const ResponseData& record) override;
};
}
