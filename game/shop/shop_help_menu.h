#pragma once
// Explains the screens of the shop, one row each.
#include "game/ui/common/question_dialog.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
struct ShopHelpListViewItem : ListViewItem {
    struct Info {
        const char *imageName, *nameCode, *textCode; // the tile that leads there, and what it is for
    };
    ShopHelpListViewItem(int32_t index, const Info& info) : ListViewItem(index), info(info) {}
    const Info& info;
};
class ShopHelpListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseImageSprite;
    Wired<Label> nameLabel, infoTextLabel;
    Wired<Sprite> stoneSprite; // where stones are sold
    COMPONENT(ShopHelpListViewObject)
};
class ShopHelpListViewManager : public ListViewManager {
public:
    void CreateList();
    COMPONENT(ShopHelpListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class ShopHelpMenu : public QuestionDialog {
public:
    Wired<ShopHelpListViewManager> helpListViewManager;
    void Open(Callback closed); // once it has been read and has gone
    COMPONENT(ShopHelpMenu)
};
}
