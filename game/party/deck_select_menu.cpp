/*
 * Shows the player's parties in a list and reports the index of the one he taps, or a cancel.
 * Open() builds the rows and starts the opening; EndOpen() then arms the list for one tap, which
 * goes through report() to the caller. The answer doesn't close the dialog: the caller either
 * calls Close() or calls Open() again for another answer.
 */
#include "game/party/deck_select_menu.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(DeckListViewObject, deckNumLabel, deckNameLabel, memberObjectList)
FIELDS(DeckListViewManager)
CALLABLE(DeckListViewManager, OnClickListView)
FIELDS(DeckSelectMenu, titleLabel, titleDetailLabel, cancelLabel, deckListViewManager)
CALLABLE(DeckSelectMenu, OnClickCancel)

// ---- a party
void DeckListViewObject::show(const PartyListViewItem& party) {
    for (size_t i = 0; i < memberObjectList.size(); ++i) {
        auto& member = party.GetMember(int32_t(i));
        // A follower is replaced by an empty entry for the same place, so the party's own data
        // stays as it is.
        auto shown =
            member->IsFollower() ? make<PartyOrganizationListViewItem>(int32_t(i), true, nullptr, nullptr, -1) : member;
        memberObjectList[i].SetItem(shown, PartyOrganizationConfirmItemDraw::DispMode::VALID);
    }
    // Both labels are optional; a cell without them shows just the members.
    if (deckNumLabel)
        deckNumLabel->text(LocalizationManager::Format(
            "PARTY_ORGANIZATION_DECK_SELECT_NUMBER", LocalizationManager::ConvertNumberToRomaNumber(party.DeckNum())));
    if (deckNameLabel)
        deckNameLabel->text(LocalizationManager::Format("PARTY_ORGANIZATION_DECK_SELECT_NAME", party.DeckName()));
}

// ---- the list
void DeckListViewManager::CreateList(const PartyListMenu::Rows& baseDeckItemList) {
    ListViewManager::CreateList(int32_t(baseDeckItemList.size()));
    for (auto& party : baseDeckItemList) itemList.add(make<DeckListViewItem>(ItemSum(), party));
    SortItem();
}
void DeckListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<DeckListViewObject&>(obj).show(*static_cast<DeckListViewItem&>(item).GetPartyListViewItem());
}
void DeckListViewManager::OnClickListView(ListViewObject* cell) {
    // The callback is taken out before it is called. Further taps do nothing until listen() is
    // called again, which the callback itself may do.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(cell->Index());
}

// ---- the dialog
void DeckSelectMenu::Init() {
    deckListViewManager->DestroyList();
    state = State::INIT;
    gameObject().isActive(false);
    BaseDialog::Init();
}
void DeckSelectMenu::Open(Kind, const PartyListMenu::Rows& baseDeckItemList, CallbackFunc callback) {
    if (state == State::OPEN) return;
    // Replaced also when the dialog is already open, so the next answer goes to the latest caller.
    callbackFunc = std::move(callback);
    // Still on screen: the rows stay as they were built, and EndOpen() arms the list again, as the
    // last tap has used up its listener.
    if (state == State::INPUT || state == State::SELECTED) return EndOpen();
    gameObject().isActive(true);
    show(titleLabel, text("PARTY_ORGANIZATION_DECK_SELECT_COPY_TITLE"));
    show(titleDetailLabel, text("PARTY_ORGANIZATION_DECK_SELECT_COPY_DETAIL"));
    show(cancelLabel, text("PARTY_ORGANIZATION_DECK_SELECT_CANCEL"));
    deckListViewManager->CreateList(baseDeckItemList);
    // Set before the base class opens, so that EndOpen() has the last word on the state whenever
    // it is called.
    state = State::OPEN;
    BaseDialog::Open([this] { EndOpen(); });
}
void DeckSelectMenu::EndOpen() {
    state = State::INPUT;
    deckListViewManager->listen([this](int32_t index) { report(ResultKind::SELECT, index, SystemSeKind::DECIDE); });
}
void DeckSelectMenu::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    state = State::CLOSE;
    BaseDialog::Close([this] {
        // Init() comes first, so the callback finds the dialog back in INIT and may open it again.
        Init();
        callOnce(closeCallbackFunc);
    });
}
void DeckSelectMenu::report(ResultKind result, int32_t index, SystemSeKind sound) {
    // Taps during opening, closing or after an answer end here. A party and the cancel button
    // therefore can't both be reported for one question.
    if (state != State::INPUT) return;
    state = State::SELECTED;
    SoundManager::playSystemSe(sound);
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result, index);
}
void DeckSelectMenu::OnClickCancel() { report(ResultKind::CANCEL, -1, SystemSeKind::CANCEL); }
}
