/*
 * Fills the help list and opens and closes its dialog. Open() builds the rows anew each time, so
 * they fit what can be taken at that moment, and closing throws them away through Init(). isInput
 * lets a tap through only between the end of opening and the first tap on close.
 */
#include "game/combine/combine_help_menu.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(CombineHelpListViewObject, baseImageSprite, titleLabel, infoTextLabel)
FIELDS(CombineHelpListViewManager)
FIELDS(CombineHelpMenu, helpListViewManager)
CALLABLE(CombineHelpMenu, OnClickHelpClose)

void CombineHelpListViewManager::CreateList() {
    ListViewManager::CreateList(0);
    // The index is the number of rows so far, so a kind that isn't there leaves no gap: of three
    // kinds without the second, the rows get 0 and 1.
    for (auto& kind : CombineKind::all())
        if (kind.isThere()) itemList.add(make<CombineHelpListViewItem>(ItemSum(), kind));
    SortItem();
}
void CombineHelpListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<CombineHelpListViewObject&>(obj);
    auto& page = static_cast<CombineHelpListViewItem&>(item).kind;
    cell.baseImageSprite->spriteName(page.imageName);
    cell.titleLabel->text(text(page.textCode + std::string("_TITLE")));
    cell.infoTextLabel->text(text(page.textCode));
}

void CombineHelpMenu::Init() {
    helpListViewManager->DestroyList();
    isInput = false;
    BaseDialog::Init();
}
void CombineHelpMenu::Open(Callback then) {
    closed = std::move(then);
    gameObject().isActive(true);
    helpListViewManager->CreateList();
    BaseDialog::Open([this] { isInput = true; });
}
void CombineHelpMenu::OnClickHelpClose() {
    if (!std::exchange(isInput, false)) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // Init() comes before the callback, which thus finds the menu already reset.
    Close([this] {
        Init();
        callOnce(closed);
    });
}
}
