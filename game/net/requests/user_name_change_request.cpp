/*
 * Writes the reply's "name" to the plain preferences before the result is formed.
 */
#include "game/net/requests/user_name_change_request.h"
#include "engine/device/preferences.h"

namespace game {
std::string UserNameChangeRequest::succeeded(const ResponseData& record) {
    engine::Preferences::plain().setText("nickname", record.text("name"));
    return OkRequest::succeeded(record);
}
}
