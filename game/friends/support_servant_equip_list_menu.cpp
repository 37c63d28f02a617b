/*
 * Lists the equipment for one place of a support deck, previews what is tapped and reports the
 * decision. A tap reaches the list directly, or after a confirmation if another place wears the
 * card. Deciding takes the card from that other place and then calls the callback, which gets one
 * result for an opened menu.
 */
#include "game/friends/support_servant_equip_list_menu.h"
#include "game/friends/support_deck_dialogs.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(SupportServantEquipListViewManager, servantItemDraw)
FIELDS(SupportServantEquipListMenu, supportServantEquipListViewManager, supportSelectConfirmMenu)
CALLABLE(SupportServantEquipListMenu, OnClickDecide)

// ---- the list
void SupportServantEquipListViewManager::CreateList(const SupportServantData& deck, int32_t classPos,
                                                    const Ref<EventUpValSetupInfo>& events) {
    beginEquip("SupportServantEquip", events);
    auto& owned = table<UserServantMaster>();
    // Id 0 means that nobody stands there, and the preview then gets no wearer.
    wearer = deck.getServant(classPos) > 0 ? owned.getEntityFromId(deck.getServant(classPos)) : nullptr;
    for (auto& card : owned.getServantEquipList()) add<Row>(card, deck, classPos);
    finishEquip();
    // Hands the list's first selection to the preview, so that both agree before any tap.
    choose(GetSelectItem());
}
void SupportServantEquipListViewManager::offerBonuses(Bonuses& bonuses) {
    if (setup.events) bonuses.events = setup.events->SupportEquipFilterEventIdList();
}
void SupportServantEquipListViewManager::choose(const Ref<EquipChoiceItem>& item) {
    setChoice(item);
    servantItemDraw->show(wearer, item ? item->UserServant() : nullptr);
}

// ---- the menu
void SupportServantEquipListMenu::Open(const Ref<SupportServantData>& deck, int32_t classPos,
                                       const Ref<EventUpValSetupInfo>& events, CallbackFunc callback) {
    callbackFunc = std::move(callback);
    if (!begin()) return;
    this->deck = deck;
    this->classPos = classPos;
    supportServantEquipListViewManager->CreateList(*deck, classPos, events);
    slideIn(*supportServantEquipListViewManager, TitleInfoControl::TitleKind::FORM_SVT_EQUIP_SELECT);
}
void SupportServantEquipListMenu::tell(ResultKind result, const Ref<Row>& row) {
    // The member is emptied before the call, so a callback that opens the menu again does not lose
    // its new callback.
    if (auto once = std::exchange(callbackFunc, nullptr)) once(result, classPos, row);
}
void SupportServantEquipListMenu::choose(CardListViewItem& row) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto& list = *supportServantEquipListViewManager;
    Ref<Row> item = static_cast<Row*>(&row);
    // Tapping what the place wears now chooses nothing, which is how equipment is taken off. A
    // card that no other place wears needs no question.
    if (item->IsBase() || !item->IsWornElsewhere()) return list.choose(item->IsBase() ? nullptr : item);
    // Taps stay off while the question is open and return after either answer.
    takeTaps(false);
    supportSelectConfirmMenu->Open(
        SupportSelectConfirmMenu::Kind::EQUIP_CHANGE, whileAlive([this, item](bool isAgreed) {
            supportSelectConfirmMenu->Close();
            if (isAgreed) supportServantEquipListViewManager->choose(item);
            takeTaps(true);
        }),
        SupportServantData::getClassName(item->WearerPlace()), SupportServantData::getClassName(classPos));
}
void SupportServantEquipListMenu::OnClickDecide() {
    if (!takesTaps()) return;
    takeTaps(false);
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    finish([this] {
        auto item = supportServantEquipListViewManager->GetSelectItem<Row>();
        // Clears the other place before telling, so the callback does not find the card there. The
        // menu's own place is not written here; a null item stands for no equipment.
        if (item && item->IsWornElsewhere()) deck->removeEquipData(item->WearerPlace());
        tell(ResultKind::DECIDE, item);
    });
}
}
