#pragma once
// Plays over the name of a map while it changes. Its clip calls the two operations.
#include "game/common/base_mono_behaviour.h"

namespace game {
class TitleInfoEventOpenHeaderEffect : public BaseMonoBehaviour {
public:
    void setup(int32_t eventId, Callback changeUi, Callback end); // and begins
    void changeUIFunc();
    void animEndFunc();
    COMPONENT(TitleInfoEventOpenHeaderEffect)

private:
    Callback changeUiCallback, animEndCallback;
};
}
