#pragma once
// The presents that wait: a tap receives one, ticks gather several. Tickets that can be exchanged are never received;
// they open their own window.
#include "game/ui/list/list_view_manager.h"
#include "game/userdata/user_present_box.h"

namespace game {
class ItemIconComponent;
struct ItemEntity;

class UserPresentListViewItem : public ListViewItem {
public:
    UserPresentListViewItem(int32_t index, Ref<UserPresentBoxEntity> present);
    bool SetSortValue(ListViewSort& sort) override;

    bool isTicket() const; // to be exchanged
    bool isOver() const { return present->IsExpired(true); }
    bool isLimited() const; // its item ends before the present does
    bool isImportant() const;
    std::optional<int64_t> visitEnd() const; // of a guest who only stays for an event
    bool overflowsHeld() const;              // the player can't hold so many of the item
    std::string line() const;                // "name ×3"

    const Ref<UserPresentBoxEntity> present;
    const Ref<ItemEntity> item;
    std::string name, count;
    int32_t checkCount = 0; // its place among the ticked ones, from 1
    bool isBlocked = false; // covered while others are ticked
};

class UserPresentListViewObject : public ListViewObject {
public:
    Wired<Sprite> baseSprite;
    Wired<ItemIconComponent> itemIcon;
    Wired<Label> nameTextLabel, msgTextLabel, itemSelectTextLabel, resTimeLb, holdNumCntLb, checkCntLabel;
    Wired<GameObject> importantSprite, limitedPeriod, blockObj, checkRoot, checkObj, friendShipSprite, chocolateSprite;

    void show();
    void showTick();
    void OnClickCheck();
    void update() override;
    COMPONENT(UserPresentListViewObject)

private:
    UserPresentListViewItem* row() const { return GetItem<UserPresentListViewItem>(); }
    void showTime();
    int64_t shownTime = 0;
};

class UserPresentListViewManager : public ListViewManager {
public:
    using Row = UserPresentListViewItem;
    using Ids = std::vector<int64_t>;
    enum class KIND : int32_t { NORMAL, ALL, ITEM, CHECK };
    struct Choice { // what a receive takes, and the names of what ended meanwhile
        List<int64_t> ids;
        std::string expired;
    };
    Ptr<Sprite> sortExplanationSprite;
    std::function<void(Row&)> onSelect;
    std::function<void()> onTick; // the ticks have changed
    std::function<void()> onExpired;

    static Ref<ListViewSort> SortInfo(); // of the present box: newest or oldest first, and what is shown
    void Init();
    void CreateList(const std::vector<Ref<UserPresentBoxEntity>>& presents);
    void DestroyList();
    const Ids& ticked() const { return checkedIdList; }
    void resetCheckStatus();
    Choice choose(KIND kind) const;
    std::string GetAllPresentStrings() const;          // what "receive all" would take
    std::vector<Row*> ticketsOf(int32_t itemId) const; // the oldest first

    void OnClickListView(ListViewObject* cell);
    void OnClickListCheck(UserPresentListViewObject* cell);
    void OnClickSortAscendingOrder();
    COMPONENT(UserPresentListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
    void SetSortButtonImage() override;

private:
    std::vector<Row*> rows() const;
    std::vector<Row*> allSelected() const;
    void updateCheckStatus();
    Ids checkedIdList; // in the order of the ticks; stays when the list is made anew
};
}
