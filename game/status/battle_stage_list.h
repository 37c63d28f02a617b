/*
 * Declares the list's item, its cell, its arrows and the manager that ties them together. The item
 * holds what a row shows, the cell draws it and sends taps to the manager, and the indicator keeps
 * the arrows in step with the scrolling. After CreateList, SetMode with INPUT is needed before the
 * rows react.
 */
#pragma once
// The battle tab's list: the ascension stages and costumes in which the figure can be seen.
#include "game/status/servant_status_list_view_item.h"
#include "game/ui/list/list_view_indicator.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class UIRangeLabel;

struct ServantStatusBattleListViewItem : ListViewItem {
    // A stage number, or a costume's id from COSTUME_IMAGE_LIMIT_COUNT upwards; not the row's
    // index.
    int32_t svtId = 0, dispLimitCount = 0;
    bool isEnabled = false, isCanSelect = false; // the second: it was reached
    std::string name;                            // a costume's
    bool isMine = true;
    using ListViewItem::ListViewItem;
};

class ServantStatusBattleListViewObject : public ListViewObject {
public:
    Wired<UICommonButton> baseButton;
    Wired<UIRangeLabel> nameRangeLabel;
    void show(bool isInput);
    void wake() override;
    COMPONENT(ServantStatusBattleListViewObject)
};

// Arrows where more stages lie than are in view.
class ServantStatusBattleListViewIndicator : public ListViewIndicator {
public:
    Wired<GameObject> topObject, bottomObject;
    void SetIndexMax(int32_t max) override;
    void OnModifyCenterItem(ListViewManager& list, ListViewItem* item, bool isTop, bool isBottom, bool isLeft,
                            bool isRight) override;
    void OnModifyPosition(ListViewManager& list, ListViewItem* item) override;
    void OnClickTop() { turn(-1); }
    void OnClickBottom() { turn(1); }
    COMPONENT(ServantStatusBattleListViewIndicator)

private:
    void turn(int32_t step);
    // Unset until the list first reports a centre item.
    Ptr<ListViewManager> manager;
    int32_t pageMax = 0, pageIndex = -1;
};

class ServantStatusBattleListViewManager : public ListViewManager {
public:
    using CallbackFunc = std::function<void(int32_t index)>;
    // Only INPUT makes rows tappable; the other two draw them alike.
    enum class InitMode : int32_t { NONE, INPUT, MODIFY };
    static constexpr int32_t LIST_VIEW_LENGTH = 5; // rows in view

    using ListViewManager::CreateList;
    void CreateList(const ServantStatusListViewItem& mainInfo);
    // The callback is used up by the first valid tap, so SetMode has to be called again for
    // another.
    void SetMode(InitMode mode, CallbackFunc callback); // one tap
    // Marks the row without calling the callback or scrolling to it.
    void ChangeSelectIndex(int32_t index);
    int32_t IndexOfStage(int32_t dispLimitCount) const; // -1 for none
    void OnClickListViewButton(ListViewObject* cell);
    COMPONENT(ServantStatusBattleListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    void redraw();
    InitMode initMode = InitMode::NONE;
    CallbackFunc callbackFunc;
};
}
