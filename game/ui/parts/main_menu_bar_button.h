#pragma once
// One button of the main menu bar.
#include "engine/core/object.h"

namespace game {
using namespace engine;

class MainMenuBarButton : public Component {
public:
    enum class Kind : int32_t { TERMINAL, FORMATION, SUMMON, COMBINE, SHOP, FRIEND, MYROOM, LATEST_SCENARIO, SIZEOF };
    enum class Mode : int32_t { NONE, DISABLE, ENABLE, SELECT }; // SELECT: the screen that is open

    void SetMode(Mode mode);
    bool IsEnabled() const;
    COMPONENT(MainMenuBarButton)

private:
    Mode mode = Mode::DISABLE;
};
}
