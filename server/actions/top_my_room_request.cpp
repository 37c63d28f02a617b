/*
 * Hands the voices that the client reports as played to hearVoices.
 */
#include "server/rules/servants.h"

namespace server {
ANSWERS(action::TopMyRoom) {
    hearVoices(call, call.json("voicePlayedList"));
    return {};
}
}
