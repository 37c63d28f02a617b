#pragma once
// Slides in to choose the servant that stands at one place of a support deck. It tells the choice and changes no deck.
#include "game/cards/card_choice_menu.h"
#include "game/friends/support_servant_data.h"
#include "game/masterdata/tables/event/event_campaign.h"

namespace game {
class SupportServantListViewItem : public CardListViewItem {
public:
    SupportServantListViewItem(int32_t index, const Ref<UserServantEntity>& servant, const SupportServantData& deck,
                               int32_t classPos);
    bool IsBase() const override { return isBase; } // stands there now
    bool IsCanNotSelect() const override { return Notice().kind == CardNotice::Kind::REFUSED; }
    CardNotice Notice() const override;
    bool IsMatchFilter(ListViewSort& sort) override; // a place for one class asks for that alone

protected:
    void setGroup(const ListViewSort& sort) override;

private:
    int32_t classPos;
    bool isBase, isElsewhere;
};

class SupportServantListViewObject : public CardListViewObject {
public:
    Wired<Label> bonusLabel; // the friend points that it brings now
    void show() override;
    COMPONENT(SupportServantListViewObject)
};

class SupportServantListViewManager : public CardListViewManager {
public:
    void CreateList(const SupportServantData& deck, int32_t classPos, const Ref<EventUpValSetupInfo>& events);
    int32_t GetFriendPointBonus(int32_t svtId) const; // in thousandths, 0: none
    COMPONENT(SupportServantListViewManager)

protected:
    void offerBonuses(Bonuses& bonuses) override;

private:
    EventCampaignMaster::Rows eventFriendPoints;
};

class SupportServantSelectMenu : public CardChoiceMenu {
public:
    enum class ResultKind : int32_t { CANCEL, DECIDE, REMOVE };
    struct Choice {
        ResultKind result = ResultKind::CANCEL;
        Ref<UserServantEntity> servant;
    };
    Wired<SupportServantListViewManager> supportServantListViewManager;
    void Open(const SupportServantData& deck, int32_t classPos, const Ref<EventUpValSetupInfo>& events,
              std::function<void(const Choice&)> callback);
    COMPONENT(SupportServantSelectMenu)

private:
    void choose(CardListViewItem& row) override;
    void cancel() override { tell({}); }
    void guide() override {}
    void showStatusOf(const CardListViewItem& row) override;
    void tell(const Choice& choice);
    std::function<void(const Choice&)> callbackFunc;
    bool isUnsaved = false; // the deck that it chooses for
};
}
