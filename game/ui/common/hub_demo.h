#pragma once
// Opens the shared windows one by one, for whoever works on their looks:
//
//     CLIENT_HUB_DEMO=confirm client --scene HubDemo --frames 60 --picture confirm.png
//
// In the scene "Init" it waits until the game has started.
#include "game/common/base_mono_behaviour.h"

namespace game {
class HubDemo : public BaseMonoBehaviour {
public:
    std::string window = "confirm";
    void start() override;
    COMPONENT(HubDemo)

private:
    Task Show();
};
}
