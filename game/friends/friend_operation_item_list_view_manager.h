#pragma once
// The friends and followed players, or those who ask or are asked for friendship. The class that the screen has chosen
// tells which of their servants the rows show and are sorted by.
#include "game/friends/friend_operation_item_list_view_item.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class FriendIconComponent;
class UICommonButton;
struct FriendOperation;

class FriendOperationItemListViewObject : public ListViewObject {
public:
    Wired<GameObject> endSpace; // behind the last of many
    Wired<FriendIconComponent> friendIcon;
    Wired<Sprite> kindSprite, lockMark;
    Wired<Label> messageLabel, messageDispLabel, firstLabel, secondLabel;
    Wired<UICommonButton> messageDispButton, firstButton, secondButton;

    void show();
    void OnClickFirst();
    void OnClickSecond();
    void onClickMessageDisp();
    void wake() override;
    COMPONENT(FriendOperationItemListViewObject)

private:
    using Item = FriendOperationItemListViewItem;
    Item* row() const { return GetItem<Item>(); }
    void showChanges(); // lock and message
    void tell(const FriendOperation* operation);
};

class FriendOperationItemListViewManager : public ListViewManager {
public:
    using Item = FriendOperationItemListViewItem;
    Ptr<Sprite> sortExplanationSprite;
    std::function<void(Item& row)> onTap;
    std::function<void(const FriendOperation& operation, const Ref<OtherUserGameEntity>& player)> onOperation;

    void CreateList(FriendStatus::Kind kind, int32_t classPos); // slides in; the same one again stays where it is
    void SetClassId(int32_t classPos);
    std::vector<Item*> rows() const;
    void refresh(); // after changes of the rows

    void wake() override;
    void OnClickListView(ListViewObject* cell);
    void OnClickSortKind();
    void OnClickSortAscendingOrder();
    COMPONENT(FriendOperationItemListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
    void SetSortButtonImage() override;

private:
    void arrange();
    FriendStatus::Kind kind{};
    Vec3 restingPlace{};
};
}
