#pragma once
// Shows where in a list the player is: page marks, arrows. The manager tells it; what it shows is up to the derived
// one.
#include "engine/core/object.h"

namespace game {
using namespace engine;
class ListViewItem;
class ListViewManager;

class ListViewIndicator : public Component {
public:
    virtual void SetIndexMax(int32_t) {} // how many rows are listed
    // The row in the middle, or nothing, and whether more lie beyond it on each side.
    virtual void OnModifyCenterItem(ListViewManager&, ListViewItem*, bool /*isTop*/, bool /*isBottom*/, bool /*isLeft*/,
                                    bool /*isRight*/) {}
    virtual void OnModifyPosition(ListViewManager&, ListViewItem*) {}
    COMPONENT(ListViewIndicator)
};
}
