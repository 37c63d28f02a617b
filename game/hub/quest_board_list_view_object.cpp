/*
 * Passes a list cell's row, display mode and touches on to the drawing component on its display
 * object, so the cell itself paints nothing. Giving it a row puts its state back to INIT, which
 * makes the next Init redraw even if the display mode stays the same. Frame and touch calls go on
 * only while there is both a row and a drawing component. The hub scene holds which quest's
 * information is showing, and clicks are judged against that.
 */
#include "game/hub/quest_board_list_view_object.h"
#include "engine/view/pointer.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/terminal_scene_component.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(QuestBoardListViewObject)
CALLABLE(QuestBoardListViewObject, OnPress, OnDragStart, OnClickInfo)

GameObject& QuestBoardListViewObject::build() {
    auto& parts = ListViewObject::build();
    parts.ensure<QuestBoardListViewItemDraw>();
    return parts;
}
void QuestBoardListViewObject::wake() {
    ListViewObject::wake();
    // This may find nothing and leave itemDraw null, which is why its users test it first.
    itemDraw = dispObject->get<QuestBoardListViewItemDraw>();
    if (itemDraw) itemDraw->SetListViewObject(this);
}
void QuestBoardListViewObject::start() {
    // A caller that has already run Init has moved the state on, and a second Init here would
    // replace its mode with VALID.
    if (state == State::INIT) Init(InitMode::VALID);
}
QuestBoardListViewManager* QuestBoardListViewObject::board() const {
    return dynamic_cast<QuestBoardListViewManager*>(Manager());
}

void QuestBoardListViewObject::SetItem(ListViewItem* item) {
    ListViewObject::SetItem(item);
    state = State::INIT;
}
void QuestBoardListViewObject::SetItem(ListViewItem* item, ListViewItemSeed* seed) {
    ListViewObject::SetItem(item, seed);
    state = State::INIT;
}
void QuestBoardListViewObject::SetInput(bool isInput) {
    ListViewObject::SetInput(isInput);
    if (itemDraw) itemDraw->SetInput(GetItem(), isInput);
}
void QuestBoardListViewObject::Init(InitMode initMode, std::function<void()> callbackFunc) {
    // Without a row any requested mode becomes INVISIBLE, so the lines below need no case for an
    // empty cell.
    if (!GetItem()) initMode = InitMode::INVISIBLE;
    SetVisible(initMode != InitMode::INVISIBLE);
    SetInput(initMode == InitMode::INPUT);
    gameObject().localPosition(basePosition);
    gameObject().localScale(baseScale);
    // Each exchange stores the new value and yields the old one. INPUT is drawn as VALID, so going
    // from VALID to INPUT changes the state but needs no redraw unless the row is new.
    auto before = std::exchange(dispMode, initMode == InitMode::INVISIBLE ? DispMode::INVISIBLE
                                          : initMode == InitMode::INVALID ? DispMode::INVALID
                                                                          : DispMode::VALID);
    bool isNew = std::exchange(state, initMode == InitMode::INPUT ? State::INPUT : State::IDLE) == State::INIT;
    if (isNew || before != dispMode) SetupDisp();
    Call(callbackFunc);
}
void QuestBoardListViewObject::SetupDisp() {
    SetVisible(GetItem() && dispMode != DispMode::INVISIBLE);
    if (itemDraw) itemDraw->SetItem(GetItem(), dispMode);
}

// ---- for what draws it
void QuestBoardListViewObject::SetInfoShowing(bool onOff) {
    if (itemDraw) itemDraw->setInfoShowing(onOff);
}
void QuestBoardListViewObject::OnChangeAlphaAnim() {
    if (GetItem() && itemDraw) itemDraw->OnChangeAlphaAnim(GetItem(), dispMode, board());
}
void QuestBoardListViewObject::update() {
    if (GetItem() && itemDraw) itemDraw->UpdateItem(GetItem(), dispMode, board());
}
void QuestBoardListViewObject::lateUpdate() {
    if (GetItem() && itemDraw) itemDraw->LateUpdateItem(GetItem(), dispMode, board());
}
void QuestBoardListViewObject::OnPress(bool isPressed) {
    if (Pointer::touchCount() > 1 || !GetItem() || !itemDraw) return;
    if (isPressed)
        itemDraw->OnPressItem(GetItem(), dispMode, board());
    else
        itemDraw->OnPullItem(GetItem(), dispMode, board());
}
void QuestBoardListViewObject::OnDragStart() {
    ListViewObject::OnDragStart();
    if (GetItem() && itemDraw) itemDraw->OnDragStartItem(GetItem(), dispMode, board());
}

void QuestBoardListViewObject::OnClickInfoBtn(bool isOpened) {
    auto hub = TerminalSceneComponent::Instance();
    auto quest = GetItem() ? GetItem()->quest_info : nullptr;
    if (!hub || !quest || hub->QuestInfoBusy() || quest->GetDispType() == MapControl::QuestInfo::DispType::Closed)
        return;
    board()->SetShowingInfoAllOff();
    // Clicking the quest that is already showing closes it. All marks were turned off just before,
    // so that way out leaves none lit, and opening lights this cell's alone.
    if (hub->QuestInfoShowing() == quest->GetQuestID()) return hub->CallQuestInformationCloseAtAll(true);
    if (!isOpened) SoundManager::playSystemSe(SystemSeKind::DECIDE);
    SetInfoShowing(true);
    hub->CallQuestInformation(quest->GetQuestID(), Index());
}
}
