#pragma once
// A list of the player's own cards: faces in three sizes, sorted and filtered as he likes.
//
// A screen's list derives its rows and makes them:
//
//     begin({.saveKey = "Servant1", .filterMenu = ServantFilterSelectMenu::Kind::SERVANT_KEEP});
//     for (auto& card : owned) add<ServantListViewItem>(card, parties);
//     finish(room);
//
// In a layout it is one line, "servantListViewManager 0,-60 980x400 columns=7": its cells (Cards/Cell) come along, and
// above them the buttons for size, filter, kind, order and event bonus, with the number of cards (Cards/Tools). What a
// list has no use for it leaves out by name, "filterButton=none". A cell with more in it is a class of its own, named
// like the list.
//
// The list hears taps and long presses only while it IsInput(); what they mean is up to whoever sets onTap and onHold.
// CardMarkTabs does so for lists on which the player can also lock and mark.
#include "game/cards/card_list_view_item.h"
#include "game/cards/servant_filter_select_menu.h"
#include "game/cards/servant_sort_select_menu.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/ui/list/list_view_manager.h"
#include <unordered_map>
#include <unordered_set>

namespace game {
class DragSelectComponent;
class FlashingIconComponent;
class ServantFaceIconComponent;
class UIIconLabel;

// Draws a row. A derived cell adds to show().
class CardListViewObject : public ListViewObject {
public:
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Ptr<Sprite> lockSprite, choiceSprite, useSprite, friendShipSprite, chocolateSprite, selectObject;
    Ptr<FlashingIconComponent> partyIcon;
    Ptr<Sprite> maskSprite;
    Ptr<Label> maskMessageLabel, maskFatigureMessageLabel, maskFatigureMessageLabelTime;
    Ptr<GameObject> warningBase;
    Ptr<FlashingIconComponent> warningIcon;
    Ptr<Label> warningMessageLabel;
    Ptr<UIIconLabel> info3IconLabel;
    Ptr<DragSelectComponent> dragSelect; // the number of a picked row

    virtual void show();
    void UpdateDisp(); // once a second: the time that is left, and its end
    void OnLongPush();
    void wake() override;
    COMPONENT(CardListViewObject)

protected:
    CardListViewItem* row() const { return GetItem<CardListViewItem>(); }
    void showNotice(const CardNotice& notice);

private:
    bool isResting = false; // as it is drawn
};

class CardListViewManager : public ListViewManager {
public:
    using Row = CardListViewItem;
    using Ids = List<int32_t>;
    struct Setup {
        std::string saveKey; // under which the player's order and filters are kept; none: the list has its own order,
                             // and no buttons for it
        ListViewSort::ListKind kind = ListViewSort::ListKind::SERVANT;
        ListViewSort::SortKind sort = ListViewSort::SortKind::LEVEL; // the first time, from the highest
        ServantFilterSelectMenu::Kind filterMenu{};
        ServantSortSelectMenu::Kind sortMenu = ServantSortSelectMenu::Kind::SERVANT_NORMAL_SELECT;
        bool isChoiceReverse = false;    // marked cards come last: for lists of what is used up
        bool isBaseFirst = false;        // the one that the list is about, whatever the groups of its rows say
        Ref<EventUpValSetupInfo> events; // by whose bonuses the list can be filtered; none: no such button
        Ref<EventUpValSetupInfo> finishedEvents{};     // whose battles are over, but not yet what they give
        std::string emptyText = "SERVANT_EQUIP_EMPTY"; // when there is no card at all
    };
    std::function<void(Row&)> onTap, onHold;

    Ptr<Label> infoDataLabel, bonusFilterKindLabel;
    Ptr<Sprite> sortExplanationSprite, bgTxtSprite;                             // the second: lettering behind the list
    Ptr<UICommonButton> filterButton, bonusFilterKindButton, scaleChangeButton; // beside those of every list

    void DestroyList(); // keeps how it was sorted
    void ModifyList();  // the player's rows as they are now; no row comes or goes
    void refresh();     // what its cells show
    void sortAgain() { SortItem(-1, false, -1); }
    template<class R = Row, class Visit> void eachRow(Visit visit) const {
        for (int32_t i = 0; i < ItemSum(); ++i) visit(static_cast<R&>(*itemList[size_t(i)]));
    }
    void JumpItemUserId(int64_t userSvtId);           // to an own servant, if it is shown
    int32_t GetAmountSortValue(int32_t kindId) const; // copies of one servant or code among the rows

    // ---- for its rows
    const Ref<EventUpValSetupInfo>& Events() const { return setup.events; }
    const Ref<EventUpValSetupInfo>& FinishedEvents() const { return setup.finishedEvents; }
    struct WantedBonus {
        ListViewSort::BonusFilterKind kind;
        int32_t id;
    };
    WantedBonus Bonus() const;
    bool IsOfOtherEvents(int32_t svtId) const; // equipment that only events besides the present ones name
    virtual bool IsOfCampaign(const Row&, int32_t) const { return true; } // for lists that offer campaigns
    virtual bool isDimmed(const Row&) const { return false; }             // can't be chosen now
    bool isMarking = false; // taps lock and mark: it doesn't matter what can be chosen

    GameObject& build() override;
    void wake() override;
    void lateUpdate() override;
    void OnClickListView(ListViewObject* cell);
    void hold(Row& row);
    COMPONENT(CardListViewManager)

protected:
    void begin(Setup setup);
    template<class R, class... A> void add(A&&... arguments) {
        addRow([&] { return make<R>(ItemSum(), std::forward<A>(arguments)...); });
    }
    void finish(int32_t room = -1); // that the player has for such cards; below 0 it isn't shown
    void standInMiddle();           // in a window, when they don't fill a row
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
    void SetSortButtonImage() override;
    bool isBaseItem(const ListViewItem& item) const override {
        return setup.isBaseFirst && static_cast<const Row&>(item).IsBase();
    }

    struct Bonuses { // what the bonus button steps through
        Ids events, servantFilters, campaigns;
        List<Ids> campaignServants;
        Ids finishedEvents;
    };
    virtual void offerBonuses(Bonuses&) {} // beside those of the events

    Setup setup;

private:
    void addRow(const std::function<Ref<Row>()>& makeRow);
    bool isQuestStart() const { return setup.events && setup.events->IsQuestStart(); }
    void alignBonus();
    void openFilters();
    void openSorts();
    void turnOrder();
    void nextBonus();

    Bonuses offer;
    mutable std::optional<std::unordered_set<int32_t>> ofOtherEvents; // once somebody asked
    mutable std::unordered_map<int32_t, int32_t> copies;              // by kind, once somebody asked
    int64_t updateTime = -1;                                          // the second that the cells show
};
}
