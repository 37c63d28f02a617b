#pragma once
// Marks and arrows of a list that shows one row at a time: which page it is, and the way to the others.
//
// A derived one tells what is on the page.
#include "engine/view/sprite.h"
#include "game/ui/list/list_view_indicator.h"

namespace game {
class PageIndicator : public ListViewIndicator {
public:
    Ptr<GameObject> leftObject, rightObject, pageBaseObject;
    Ptr<Sprite> indexSprite;          // the page's number
    WiredList<Sprite> pageSpriteList; // a mark for each page; those with a button lead there

    void SetIndexMax(int32_t max) override;
    void OnModifyCenterItem(ListViewManager& manager, ListViewItem* item, bool isTop, bool isBottom, bool isLeft,
                            bool isRight) override;
    int32_t getPageIndex() const { return pageIndex; } // -1: none
    void OnClickLeft() { turn(-1); }
    void OnClickRight() { turn(1); }
    void wake() override;
    COMPONENT(PageIndicator)

private:
    void turn(int32_t step);
    void turnTo(int32_t page);
    Ptr<ListViewManager> manager;
    int32_t pageMax = 0, pageIndex = -1;
};
}
