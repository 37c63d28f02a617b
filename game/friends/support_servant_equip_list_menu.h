/*
 * The list makes one row for each equipment card, and a row is told on creation where in the deck
 * its card is worn. The menu holds the deck and the callback, and turns taps on rows into a
 * choice. Open must come first, as it sets the deck, the place and the callback that the other
 * methods use.
 */
#pragma once
// Slides in to choose the equipment of one place in a support deck. What another place of the deck wears is asked for
// first and leaves that place when the player decides.
#include "game/cards/card_choice_menu.h"
#include "game/cards/equip_choice.h"
#include "game/friends/support_servant_data.h"

namespace game {
class SupportSelectConfirmMenu;

class SupportServantEquipListViewItem : public EquipChoiceItem {
public:
    // findEquip gives -1 for a card that no place wears. It also finds the card at classPos
    // itself, so that case is passed separately.
    SupportServantEquipListViewItem(int32_t index, const Ref<UserServantEntity>& card, const SupportServantData& deck,
                                    int32_t classPos)
        : EquipChoiceItem(index, card, deck.findEquip(card->id), deck.getEquip(classPos) == card->id) {}
};

class SupportServantEquipListViewManager : public EquipChoiceListViewManager {
public:
    using Row = SupportServantEquipListViewItem;
    Wired<EquipPreview> servantItemDraw;
    void CreateList(const SupportServantData& deck, int32_t classPos, const Ref<EventUpValSetupInfo>& events);
    void choose(const Ref<EquipChoiceItem>& item); // or nothing
    COMPONENT(SupportServantEquipListViewManager)

protected:
    void offerBonuses(Bonuses& bonuses) override;

private:
    // Looked up once for each CreateList; null for an empty place.
    Ref<UserServantEntity> wearer;
};

class SupportServantEquipListMenu : public CardChoiceMenu {
public:
    enum class ResultKind : int32_t { CANCEL, DECIDE };
    using Row = SupportServantEquipListViewItem;
    using CallbackFunc = std::function<void(ResultKind result, int32_t classPos, const Ref<Row>& item)>;
    Wired<SupportServantEquipListViewManager> supportServantEquipListViewManager;
    Wired<SupportSelectConfirmMenu> supportSelectConfirmMenu;

    void Open(const Ref<SupportServantData>& deck, int32_t classPos, const Ref<EventUpValSetupInfo>& events,
              CallbackFunc callback);
    void OnClickDecide();
    COMPONENT(SupportServantEquipListMenu)

private:
    void choose(CardListViewItem& row) override;
    void cancel() override { tell(ResultKind::CANCEL, nullptr); }
    void tell(ResultKind result, const Ref<Row>& row);
    // Shared with the opener, because deciding can change another place in it.
    Ref<SupportServantData> deck;
    int32_t classPos = 0;
    // Emptied by the first tell, so no second result follows.
    CallbackFunc callbackFunc;
};
}
