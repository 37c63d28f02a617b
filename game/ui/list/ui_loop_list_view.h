#pragma once
// A short strip without end: a few cells of one size, of which those that leave the window at one side come back at the
// other and are filled anew. They move when the finger lets go.
#include "engine/core/object.h"

namespace engine {
class Panel;
class ScrollView;
}
namespace game {
using namespace engine;

class UILoopListView : public Component {
public:
    using OnInitializeItem = std::function<void(GameObject& go, int32_t wrapIndex, int32_t realIndex)>;
    int32_t itemSize = 100;             // from cell to cell; that of the first cell once it is set up
    int32_t minIndex = 0, maxIndex = 0; // of what may be shown; equal: no limit
    OnInitializeItem onInitializeItem;

    void initWrapContent();
    void resetChildPos();
    void setScrollPos(int32_t idx);                  // to that cell
    int32_t getChildIdx() const { return childIdx; } // the cell that a strip to the side moved last
    void OnMove() { wrapContent(); }
    COMPONENT(UILoopListView)

private:
    bool setScrollViewInfo();
    void sortBaseOnMovement();
    void wrapContent();
    void updateItem(GameObject& item, int32_t index);
    int32_t realIndexAt(Vec3 place) const;
    Ptr<Panel> mPanel;
    Ptr<ScrollView> mScroll;
    bool isHorizontal = false, isFirstTime = true;
    std::vector<Ptr<GameObject>> mChildList;
    int32_t childIdx = 0;
};
}
