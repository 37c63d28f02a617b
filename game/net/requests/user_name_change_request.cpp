#include "game/net/requests/user_name_change_request.h"
#include "game/net/neighbours.h"

namespace game {
std::string UserNameChangeRequest::succeeded(const ResponseData& record) {
    neighbours::storePreference("nickname", record.text("name"));
    return OkRequest::succeeded(record);
}
}
