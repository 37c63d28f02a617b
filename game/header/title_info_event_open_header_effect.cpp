/*
 * Runs the clip for a map's name change and passes the two calls it makes on to the callbacks
 * given to setup.
 */
#include "game/header/title_info_event_open_header_effect.h"
#include "game/header/event_help.h"

namespace game {
FIELDS(TitleInfoEventOpenHeaderEffect)
CALLABLE(TitleInfoEventOpenHeaderEffect, changeUIFunc, animEndFunc)

void TitleInfoEventOpenHeaderEffect::setup(int32_t eventId, Callback changeUi, Callback end) {
    changeUiCallback = std::move(changeUi);
    animEndCallback = std::move(end);
    auto base = "ef_mapnamechange_" + std::to_string(eventId) + "_anim";
    // A clip ending in _start is tried first, then the plain name; with neither, both callbacks
    // run at once.
    if (playClip(&gameObject(), base + "_start") || playClip(&gameObject(), base)) return;
    changeUIFunc(); // nothing would ever call them
    animEndFunc();
}
void TitleInfoEventOpenHeaderEffect::changeUIFunc() { Call(changeUiCallback); }
void TitleInfoEventOpenHeaderEffect::animEndFunc() { Call(animEndCallback); }
}
