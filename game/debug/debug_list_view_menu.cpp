/*
 * Shows plain rows of text and turns touches on them into DebugPick values. CreateList wraps the
 * rows into items, and SetupDisp draws a cell from its row, so a row changed later needs redraw. A
 * touch goes through the manager's callbackFunc to its owner: the desk's menu sends an event of
 * its data list, while a DebugListWindow hands the pick to the waiting task by tell, as it does
 * for typing, its buttons and closing.
 */
#include "game/debug/debug_list_view_menu.h"
#include "engine/view/text_input.h"
#include "game/assets/atlas_manager.h"
#include "game/ui/list/fsm_event_data_list.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(DebugListViewObject, eventTextLabel, commentTextLabel, checkSprite)
FIELDS(DebugListViewManager)
CALLABLE(DebugListViewManager, OnClickListView)
FIELDS(DebugListViewMenu, debugDataList, listViewManager)
FIELDS(DebugListWindow, titleLabel, emptyLabel, lineInput, listViewManager)
CALLABLE(DebugListWindow, OnClickClose)

// ---- rows
void DebugListViewObject::SetupDisp() {
    auto& row = GetItem<DebugListViewItem>()->row;
    eventTextLabel->text(row.TitleText);
    // A layout without this label also keeps the title's own colour, so isChosen has no effect
    // there.
    if (commentTextLabel) {
        commentTextLabel->text(row.CommentText);
        eventTextLabel->colour(row.isChosen ? Colour(1, 0.35f, 0.3f, 1) : Colour(1));
    }
    if (!checkSprite) return;
    // A costSprite wins over IsFlagOn. The colour goes back to white because an earlier mark may
    // have left the same sprite grey.
    if (!row.costSprite.empty()) {
        checkSprite->gameObject().isActive(AtlasManager::SetEventUI(checkSprite, row.costSprite));
        return checkSprite->colour(Colour(1));
    }
    checkSprite->gameObject().isActive(row.IsFlagOn.has_value());
    checkSprite->colour(row.IsFlagOn.value_or(false) ? Colour(1) : Colour(0.35f, 0.35f, 0.35f, 1));
}
void DebugListViewManager::CreateList(std::vector<DebugRow> rows, int32_t selectIndex) {
    DestroyList();
    ListViewManager::CreateList(int32_t(rows.size()));
    for (auto& row : rows) itemList.add(make<DebugListViewItem>(int32_t(itemList.size()), std::move(row)));
    // A selectIndex past the end becomes -1, no selection: with 3 rows, 2 is kept and 5 is not.
    SortItem(selectIndex < ItemSum() ? selectIndex : -1);
}
void DebugListViewManager::redraw() {
    for (auto cell : ObjectList()) static_cast<DebugListViewObject*>(cell)->SetupDisp();
}
void DebugListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<DebugListViewObject&>(obj);
    cell.SetupDisp();
    // The handler asks the cell for its index at the time of the press, so it reports the item the
    // cell holds then.
    if (auto touch = cell.get<UITouchPress>())
        touch->onLongPress.set([this, &cell] { Call(callbackFunc, DebugPick{DebugPick::Kind::HELD, cell.Index()}); });
}
// A touch that was already reported as HELD is dropped here, or one touch would give two picks.
void DebugListViewManager::OnClickListView(ListViewObject* cell) {
    auto touch = cell ? cell->get<UITouchPress>() : nullptr;
    if (cell && cell->GetItem() && !(touch && touch->wasLongPress()))
        Call(callbackFunc, DebugPick{DebugPick::Kind::ROW, cell->Index()});
}

// ---- the desk's menu
void DebugListViewMenu::Init() {
    if (listViewManager->ItemSum() > 0) return;
    auto& entries = *debugDataList;
    std::vector<DebugRow> rows;
    // Skipped entries shift the rows, so places leads back: with entry 1 of 4 left out it is {0,
    // 2, 3}, and row 1 sends event 2.
    std::vector<int32_t> places;
    for (int32_t i = 0; i < entries.Length(); ++i) {
        if (entries.GetEventData(i) == "DEBUG_MENU_START_BATTLE_MOCK_SCENE") continue; // layouts may still name it
        rows.push_back({entries.GetTitle(i)});
        places.push_back(i);
    }
    listViewManager->callbackFunc = [this, places](DebugPick pick) {
        debugDataList->SendEvent(places.at(size_t(pick.index)));
    };
    listViewManager->CreateList(std::move(rows));
}

// ---- a window
void DebugListWindow::start() {
    listViewManager->callbackFunc = [this](DebugPick pick) { tell(pick); };
    lineInput->onChange.set([this] { tell({DebugPick::Kind::TYPED}); });
}
std::vector<DebugRow> DebugListWindow::lastParts(const std::vector<std::string>& paths) {
    std::vector<DebugRow> rows;
    for (auto& path : paths) rows.push_back({path.substr(path.rfind('/') + 1)}); // npos + 1 is the beginning
    return rows;
}
void DebugListWindow::Show(std::string title, std::vector<DebugRow> rows, int32_t selectIndex) {
    titleLabel->text(std::move(title));
    // Has to come before the rows are moved into CreateList.
    emptyLabel->gameObject().isActive(rows.empty());
    listViewManager->CreateList(std::move(rows), selectIndex);
}
void DebugListWindow::SetButtons(const std::vector<std::string>& captions) {
    // Buttons beyond the captions are hidden, so a shorter set leaves none of a longer one in
    // view.
    for (size_t i = 0; i < MostButtons; ++i) {
        auto& button = gameObject().childOrNew("tool" + std::to_string(i));
        button.isActive(i < captions.size());
        if (i >= captions.size()) continue;
        button.getBelow<Label>()->text(captions[i]);
        button.get<UICommonButton>()->onClick.set([=, this] { tell({DebugPick::Kind::BUTTON, int32_t(i)}); });
    }
}
void DebugListWindow::SetInput(std::string hint, std::string value, bool isNumber) {
    lineInput->gameObject().isActive(true);
    lineInput->defaultText(std::move(hint));
    lineInput->validation = isNumber ? TextInput::Validation::Integer : TextInput::Validation::None;
    lineInput->value(std::move(value), true);
}
std::string DebugListWindow::GetText() const { return lineInput->value(); }
}
