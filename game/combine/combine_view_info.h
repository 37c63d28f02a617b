#pragma once
// Beside the material: whom it is for, what all that is picked would make of him, and what it costs.
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/colours.h"

namespace engine {
class Label;
class ProgressBar;
}
namespace game {
class CardListViewManager;
class CombineServantListViewManager;
class SvtEqCombineListViewManager;
struct UserServantEntity;
class ServantClassIconComponent;
class UICommonButton;

class CombineViewInfo : public BaseMonoBehaviour {
public:
    static constexpr Colour LV_UP_COLOR = RaisedColour, SHORT{1, 0.3f, 0.3f, 1};
    Wired<ServantClassIconComponent> combineSvtInfoIcon;
    Wired<Label> combineSvtInfoLabel, selectInfoLabel;  // his name; how many are picked
    Wired<Label> kindLabel, currentLvLabel, resLvLabel; // his level, or that of his treasure device
    Wired<ProgressBar> resExpBar;
    Wired<GameObject> expInfo; // in lists that give experience
    Wired<Label> getExpLabel, nextExpLabel, spendQpLabel, haveQpLabel;
    Wired<UICommonButton> allReleaseButton, decideButton;

    void Show(const CombineServantListViewManager& list);
    void Show(const SvtEqCombineListViewManager& list);
    // What stands beside a list takes the place of two of its seven columns.
    static void makeRoom(CardListViewManager& list, bool isBeside);
    COMPONENT(CombineViewInfo)

private:
    void showBase(const UserServantEntity& base, int32_t picked, int32_t most);
    void showLevels(int32_t now, int32_t then);
    void showExp(const UserServantEntity& base, int32_t gained, int32_t then, int32_t maxLv);
    // Giving back all that was chosen before is a decision, too; choosing nothing isn't.
    // `isToldLater`: who can't pay may decide all the same, and the panel says so.
    void showPrice(int32_t price, int32_t picked, bool hadMaterials, bool isToldLater = false);
};
}
