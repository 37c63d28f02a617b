#pragma once
// A cell of the hub's boards: it hands its row and what the finger does to what draws it.
#include "game/hub/quest_board_list_view_item.h"
#include "game/hub/quest_board_list_view_item_draw.h"
#include "game/ui/list/list_view_object.h"
#include <functional>

namespace game {
class QuestBoardListViewManager;

class QuestBoardListViewObject : public ListViewObject {
public:
    enum class InitMode : int32_t { INVISIBLE, INVALID, VALID, INPUT };
    enum class State : int32_t { INIT, IDLE, INPUT };
    using DispMode = QuestBoardListViewItemDraw::DispMode;

    void Init(InitMode initMode, std::function<void()> callbackFunc = {}); // `callbackFunc` runs before it returns
    void SetupDisp();                                                      // draws it anew
    QuestBoardListViewItem* GetItem() const { return ListViewObject::GetItem<QuestBoardListViewItem>(); }
    QuestBoardListViewManager* board() const;
    void SetItem(ListViewItem* item) override;
    void SetItem(ListViewItem* item, ListViewItemSeed* seed) override;
    void SetInput(bool isInput) override;
    bool IsStateInput() const { return state == State::INPUT; }
    void SetInfoShowing(bool onOff);
    void OnChangeAlphaAnim();
    void OnClickInfo() { OnClickInfoBtn(false); }
    void OnClickInfoBtn(bool isOpened); // shows what the quest gives, or hides it
    void OnPress(bool isPressed);
    void OnDragStart();

    GameObject& build() override;
    void wake() override;
    void start() override;
    void update() override;
    void lateUpdate() override;
    COMPONENT(QuestBoardListViewObject)

private:
    State state = State::INIT;
    DispMode dispMode = DispMode::INVISIBLE;
    Ptr<QuestBoardListViewItemDraw> itemDraw;
};
}
