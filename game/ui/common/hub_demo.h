#pragma once
// Opens the shared windows one by one, for whoever works on their looks:
//
//     client --scene HubDemo --picture confirm.png      with the window named in CLIENT_HUB_DEMO
#include "game/common/base_mono_behaviour.h"

namespace game {
class HubDemo : public BaseMonoBehaviour {
public:
    std::string window = "confirm";
    void start() override;
    COMPONENT(HubDemo)
};
}
