/*
 * Declares the help dialog, its list and the rows in it. The manager makes an item for each kind
 * on offer and writes the item's texts and picture into a cell when that is to be shown.
 */
#pragma once
// Explains in which ways cards grow, a row for each that the player can take now.
#include "game/combine/menu_list_control.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class CombineHelpListViewItem : public ListViewItem {
public:
    CombineHelpListViewItem(int32_t index, const CombineKind& kind) : ListViewItem(index), kind(kind) {}
    // A reference into CombineKind's own list, not a copy, so that entry has to outlive the row.
    const CombineKind& kind;
};
class CombineHelpListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseImageSprite;
    Wired<Label> titleLabel, infoTextLabel;
    COMPONENT(CombineHelpListViewObject)
};
class CombineHelpListViewManager : public ListViewManager {
public:
    void CreateList();
    COMPONENT(CombineHelpListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class CombineHelpMenu : public BaseDialog {
public:
    Wired<CombineHelpListViewManager> helpListViewManager;
    void Open(Callback closed);
    void Init();
    void OnClickHelpClose();
    std::string closeBtnPath() const override { return "BaseWindow/closeButton"; }
    COMPONENT(CombineHelpMenu)

private:
    Callback closed;
    // False while the dialog opens or closes; a second tap on close does nothing.
    bool isInput = false;
};
}
