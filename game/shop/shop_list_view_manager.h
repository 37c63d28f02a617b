#pragma once
// A list of the shop. It comes in from the right when the player opens it and leaves to the right; while he looks at
// what lies behind one of its rows it waits above the screen. It takes one tap at a time: whoever hears of it asks for
// the next one.
#include "game/ui/list/list_view_manager.h"

namespace game {
class ShopListViewManager : public ListViewManager {
public:
    enum class InitMode : int32_t { INTO, EXIT, ENTER, RETRY, ENTERED }; // the last three: up, back down, up at once
    static constexpr float MoveDelay = 0.1f, MoveTime = 0.2f;            // seconds

    void SetMode(InitMode mode); // it takes no taps from here on
    void SetInput(std::function<void(int32_t index)> onClickListViewItem);
    bool isMoving() const;

    void wake() override;
    void OnClickListView(ListViewObject* cell);
    COMPONENT(ShopListViewManager)

protected:
    virtual bool isTaken(ListViewItem&) { return true; } // false: a tap on this row is no choice

private:
    void takeTaps(bool on);
    Vec3 restingPlace{};
    std::function<void(int32_t)> onClickListViewItem;
};
}
