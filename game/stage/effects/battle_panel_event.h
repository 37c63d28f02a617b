#pragma once
// Ties something short-lived to the panel on which it shows: when it goes, the panel is hidden. Clips may call it too.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattlePanelEvent : public BaseMonoBehaviour {
public:
    Ptr<GameObject> Panel;
    void SetPanelActive() { show(true); }
    void SetPanelDisable() { show(false); }
    void destroyed() override { show(false); }
    COMPONENT(BattlePanelEvent)

private:
    void show(bool isShown) {
        if (Panel) Panel->isActive(isShown);
    }
};
}
