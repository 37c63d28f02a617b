/*
 * Fills a dialog with one row per present, in the order in which they were passed. Open writes the
 * texts and has the list manager make the rows; each row fetches its name and count once, and
 * SetObjectItem hands it to the cell that draws it.
 */
#include "game/present/present_box_notification_menu.h"
#include "game/common/kinds/gift.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_present_box.h"

namespace game {
FIELDS(PresentBoxNotificationListViewObject, itemIcon, nameTextLabel, countTextLabel)
FIELDS(PresentBoxNotificationListViewManager)
FIELDS(PresentBoxNotificationMenu, ItemListViewManager, message1Label, message2Label)

using Row = PresentBoxNotificationListViewItem;

Row::PresentBoxNotificationListViewItem(int32_t index, Ref<UserPresentBoxEntity> present)
    : ListViewItem(index),
      UserPresentBox(std::move(present)) {
    UserPresentBox->GetInfo(NameText, CountText);
}
bool Row::SetSortValue(ListViewSort&) {
    // The position in the list is the sort value, so SortItem keeps the opener's order.
    sortValue1 = Index();
    return true;
}
void PresentBoxNotificationListViewObject::show(const Row& present) {
    itemIcon->SetGift(Gift::Type(present.UserPresentBox->giftType), present.UserPresentBox->objectId, -1);
    nameTextLabel->text(present.NameText);
    countTextLabel->text(present.CountText);
}
void PresentBoxNotificationListViewManager::CreateList(const List<Ref<UserPresentBoxEntity>>& presentList) {
    constexpr int32_t FewRows = 5; // fewer stand in the middle
    ListViewManager::CreateList(0);
    for (auto& present : orEmpty(presentList)) {
        // Null entries are left out, and the index is the number of rows so far, so it has no
        // gaps: A, null, B become rows 0 and 1.
        if (present) itemList.add(make<Row>(ItemSum(), present));
    }
    // Four rows stand in the middle, five begin at the top. It is set before SortItem lays the
    // rows out.
    scrollView->contentPivot = ItemSum() < FewRows ? Pivot::Center : Pivot::Top;
    SortItem();
}
void PresentBoxNotificationListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<PresentBoxNotificationListViewObject&>(obj).show(static_cast<Row&>(item));
}

void PresentBoxNotificationMenu::Open(const List<Ref<UserPresentBoxEntity>>& presentList, CallbackFunc callback) {
    // The lambda captures by reference, so it has to run before Open returns.
    ask(std::move(callback), [&] {
        message1Label->text(text("PRESENT_BOX_NOTIFICATION_MESSAGE1"));
        message2Label->text(text("PRESENT_BOX_NOTIFICATION_MESSAGE2"));
        closeLabel->text(text("PRESENT_BOX_NOTIFICATION_CLOSE"));
        ItemListViewManager->CreateList(presentList);
    });
}
}
