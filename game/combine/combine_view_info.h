#pragma once
// Beside the material: whom it is for, what all that is picked would make of him, and what it costs.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class ProgressBar;
}
namespace game {
class CombineServantListViewManager;
class ServantClassIconComponent;
class UICommonButton;

class CombineViewInfo : public BaseMonoBehaviour {
public:
    static constexpr Colour LV_UP_COLOR{0.99f, 0.945f, 0.316f, 1}, SHORT{1, 0.3f, 0.3f, 1};
    Wired<ServantClassIconComponent> combineSvtInfoIcon;
    Wired<Label> combineSvtInfoLabel, selectInfoLabel;  // his name; how many are picked
    Wired<Label> kindLabel, currentLvLabel, resLvLabel; // his level, or that of his treasure device
    Wired<ProgressBar> resExpBar;
    Wired<GameObject> expInfo; // in lists that give experience
    Wired<Label> getExpLabel, nextExpLabel, spendQpLabel, haveQpLabel;
    Wired<UICommonButton> allReleaseButton, decideButton;

    void Show(const CombineServantListViewManager& list);
    COMPONENT(CombineViewInfo)
};
}
