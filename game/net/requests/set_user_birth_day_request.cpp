/*
 * Sends the birthday as a time and keeps the sign-up record in step with it. What was entered is
 * set before sending, the day is replaced by the one in the player's row after the reply, and only
 * then is the record written.
 */
#include "game/net/requests/set_user_birth_day_request.h"
#include "game/net/network_manager.h"
#include "game/userdata/user_game.h"

namespace game {
void SetUserBirthDayRequest::beginRequest(const std::string& name, int32_t genderType, int32_t month, int32_t day) {
    using namespace std::chrono;
    NetworkManager::SetSignup(name, genderType, month, day);
    // The year is only a filler; 2000 is a leap year, so 29 February is a valid date.
    auto date = year(2000) / std::chrono::month(uint32_t(month)) / std::chrono::day(uint32_t(day));
    addField("birthDay", NetworkManager::getTime(NetworkManager::Date(local_days(date))));
    send();
}

std::string SetUserBirthDayRequest::succeeded(const ResponseData& record) {
    using namespace std::chrono;
    std::string name;
    int32_t genderType, month, day;
    NetworkManager::GetSignup(name, genderType, month, day);
    if (auto player = UserGameMaster::getSelfUserGame()) { // with the day that the server stored
        year_month_day date(floor<days>(sys_seconds(seconds(player->birthDay))));
        NetworkManager::SetSignup(name, genderType, int32_t(uint32_t(date.month())), int32_t(uint32_t(date.day())));
    }
    NetworkManager::WriteSignup();
    return JsonRequest::succeeded(record);
}
}
