#pragma once
// All figures or all backgrounds that there are. What is chosen opens in the story player's viewer, which goes through
// the rest. Figures are found by a part of their number.
#include "game/debug/debug_sheet.h"

namespace game {
class FigureViewListViewMenu : public BaseMonoBehaviour {
public:
    bool isBackground = false;
    Task Open(); // until it is left
    static std::vector<std::string> figures(std::vector<std::string> names, const std::string& searchStr);
    COMPONENT(FigureViewListViewMenu)
};
}
