#pragma once
// Slides in to choose who rests in a place of an event's resting house. It asks first, then tells the server.
#include "game/cards/card_choice_menu.h"
#include "game/masterdata/tables/event/event_fatigue.h"

namespace game {
class FatigueRecoveryConfirmationDialog;

// A place of the house, and who rests there: an owned servant, 0 for nobody.
struct RestingPlace {
    Ref<EventFatigueRecoveryEntity> row;
    int64_t userSvtId = 0;
    bool isFitting(const UserServantEntity& servant) const; // rests faster here than others
    // Seconds that a rest of so many seconds takes here.
    int64_t timeInside(const UserServantEntity& servant, int64_t seconds) const;
    int64_t timeOutside(const UserServantEntity& servant, int64_t seconds) const;
};

class EventServantFatigueListViewItem : public CardListViewItem {
public:
    EventServantFatigueListViewItem(int32_t index, const Ref<UserServantEntity>& servant, const RestingPlace& place);
    bool IsBase() const override { return place.userSvtId == OwnedId(); }
    bool IsCanNotSelect() const override { return !IsBase() && (isElsewhere || hasLeft); }
    CardNotice Notice() const override;
    bool isFitting() const { return place.isFitting(*UserServant()); }

protected:
    bool hasWantedBonus(const ListViewSort& sort) override;
    void setGroup(const ListViewSort& sort) override;
    Key keyOf(ListViewSort& sort) override;

private:
    bool isTired() const;
    const RestingPlace& place;
    int64_t fatigueTime = -1;
    bool isElsewhere = false; // a copy of the servant rests already
    bool isResting = false;   // this one does
    bool hasLeft = false;
};

class EventServantFatigueListViewObject : public CardListViewObject {
public:
    Wired<Label> individualityText; // whom the place suits
    void show() override;
    COMPONENT(EventServantFatigueListViewObject)
};

class EventServantFatigueListViewManager : public CardListViewManager {
public:
    void CreateList(const RestingPlace& place);
    COMPONENT(EventServantFatigueListViewManager)
};

class EventServantFatigueMenu : public CardChoiceMenu {
public:
    using Done = std::function<void(bool isChanged)>;
    Wired<EventServantFatigueListViewManager> servantFatigueListViewManager;
    Wired<FatigueRecoveryConfirmationDialog> confirmation;
    void Open(RestingPlace place, Done done);
    COMPONENT(EventServantFatigueMenu)

private:
    void choose(CardListViewItem& row) override;
    void cancel() override { tell(false); }
    void guide() override {}
    void showStatusOf(const CardListViewItem& row) override;
    Task change(Ref<UserServantEntity> in, Ref<UserServantEntity> out);
    void tell(bool isChanged);
    RestingPlace place;
    Done done;
};
}
