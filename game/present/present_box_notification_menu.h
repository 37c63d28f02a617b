#pragma once
// Lists presents that its opener names, such as those about to end: what they are and how many.
#include "game/ui/common/question_dialog.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class ItemIconComponent;
struct UserPresentBoxEntity;

class PresentBoxNotificationListViewItem : public ListViewItem {
public:
    PresentBoxNotificationListViewItem(int32_t index, Ref<UserPresentBoxEntity> present);
    bool SetSortValue(ListViewSort&) override;
    const Ref<UserPresentBoxEntity> UserPresentBox;
    std::string NameText, CountText;
};

class PresentBoxNotificationListViewObject : public ListViewObject {
public:
    Wired<ItemIconComponent> itemIcon;
    Wired<Label> nameTextLabel, countTextLabel;
    void show(const PresentBoxNotificationListViewItem& present);
    COMPONENT(PresentBoxNotificationListViewObject)
};

class PresentBoxNotificationListViewManager : public ListViewManager {
public:
    void CreateList(const List<Ref<UserPresentBoxEntity>>& presentList); // in this order
    COMPONENT(PresentBoxNotificationListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};

class PresentBoxNotificationMenu : public QuestionDialog {
public:
    enum class Result : int32_t { CANCEL }; // all that it can say: the player has closed it
    Wired<PresentBoxNotificationListViewManager> ItemListViewManager;
    Wired<Label> message1Label, message2Label;
    void Open(const List<Ref<UserPresentBoxEntity>>& presentList, CallbackFunc callback);
    COMPONENT(PresentBoxNotificationMenu)
};
}
