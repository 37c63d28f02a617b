#pragma once
// A new account, or the login of an old one typed in.
#include "game/debug/debug_sheet.h"

namespace game {
class DebugSignupMenu : public BaseMonoBehaviour {
public:
    enum class Result : int32_t { CANCEL, SIGNUP, TAKEOVER };
    void Open(std::function<void(Result)> callback) { run(show(std::move(callback))); }
    static bool isBirthday(const std::string& month, const std::string& day); // of a leap year
    void SetupTakeover();                                                     // with the login that was typed last
    COMPONENT(DebugSignupMenu)

private:
    Task show(std::function<void(Result)> callback);
    std::string userId, authKey, secretKey;
};
}
