#include "game/net/requests/set_user_birth_day_request.h"
#include "engine/core/log.h"
#include "game/net/network_manager.h"

namespace game {
void SetUserBirthDayRequest::beginRequest(const std::string& name, int32_t genderType, int32_t month, int32_t day) {
    using namespace std::chrono;
    NetworkManager::SetSignup(name, genderType, month, day);
    auto date = year(2000) / std::chrono::month(uint32_t(month)) / std::chrono::day(uint32_t(day));
    addField("birthDay", NetworkManager::getTime(NetworkManager::Date(local_days(date))));
    send();
}

std::string SetUserBirthDayRequest::succeeded(const ResponseData& record) {
    engine::notBuilt("UserGameMaster.getSelfUserGame"); // whose birthday is the one that the server stored
    NetworkManager::WriteSignup();
    return JsonRequest::succeeded(record);
}
}
