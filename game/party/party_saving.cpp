// How what the player did to his parties reaches the server. Rows are built anew once it has answered.
#include "game/battle/data/battle_setup_info.h"
#include "game/common/tutorial_flag.h"
#include "game/net/network_manager.h"
#include "game/net/requests/deck_edit_name_request.h"
#include "game/net/requests/deck_setup_request.h"
#include "game/net/requests/event_deck_setup_request.h"
#include "game/net/requests/user_formation_request.h"
#include "game/party/party_organization_root_component.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_game.h"

namespace game {

// 0 stands for no player row. RequestOrganizationSelect compares it only with deck ids above 0, so
// without a row the chosen party counts as a change and is sent.
static int64_t playersActiveDeck() {
    auto player = UserGameMaster::getSelfUserGame();
    return player ? player->activeDeckId : 0;
}
bool PartyOrganizationRootComponent::usesEventParty() const {
    return PartyListViewItem::IsSpecificMenuKind(menuKind, IsEventDeck());
}
void PartyOrganizationRootComponent::forgetRows() {
    baseDeckItemList.clear();
    partyListMenu->Init();
}
// Needs battleSetupInfo to be set. It wraps end in whileAlive itself, so callers hand over a plain
// callback.
void PartyOrganizationRootComponent::saveEventParty(const PartyListViewItem& party,
                                                    std::function<void(const std::string&)> end) {
    auto& setup = *battleSetupInfo;
    NetworkManager::getRequest<EventDeckSetupRequest>(whileAlive(std::move(end)))
        ->beginRequest(party.GetUserEventDeck(), setup.eventId, setup.questId, setup.questPhase);
}
void PartyOrganizationRootComponent::endSave(const std::string& result) {
    // Any text but "ng" counts as success. On failure the rows and isSaveDeck stay as they are,
    // while activeDeckId falls back to 0.
    if (result == "ng") {
        state = State::INIT_TOP;
        activeDeckId = 0;
        return sendMessage("REQUEST_NG");
    }
    isSaveDeck = false;
    forgetRows();
    menuMode = mainMenuMode;
    if (tutorialMode == TutorialMode::ORGANIZATION_GUIDE) TutorialFlag::SetProgress(TutorialFlag::Progress::_3);
    sendMessage("REQUEST_OK");
}

void PartyOrganizationRootComponent::RequestOrganizationSelect() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    auto end = [this](const std::string& result) { endSave(result); };
    if (partyItem && usesEventParty()) return saveEventParty(*partyItem, end);
    auto now = playersActiveDeck();
    // An ordinary party is sent only if it differs from the active one: with 3 active, choosing 3
    // answers REQUEST_OK at once and keeps the rows, choosing 5 sends deck 5. An event party has
    // left above and is sent each time.
    if (!partyItem || partyItem->DeckId() <= 0 || partyItem->DeckId() == now) return sendMessage("REQUEST_OK");
    activeDeckId = partyItem->DeckId();
    NetworkManager::getRequest<DeckSetupRequest>(whileAlive(end))->beginRequest(activeDeckId, partyItem->GetUserDeck());
}
// Sends the party even if it is already the active one, which RequestOrganizationSelect does not;
// a null party ends like a failed request, though activeDeckId is kept.
void PartyOrganizationRootComponent::saveParty(const Party& party) {
    auto end = [this](const std::string& result) { endSave(result); };
    if (!party) {
        state = State::INIT_TOP;
        return sendMessage("REQUEST_NG");
    }
    if (usesEventParty()) return saveEventParty(*party, end);
    activeDeckId = party->DeckId();
    NetworkManager::getRequest<DeckSetupRequest>(whileAlive(end))->beginRequest(party->DeckId(), party->GetUserDeck());
}

// ---- names
bool PartyOrganizationRootComponent::InputDeckName() {
    return showOverlay(State::INPUT_DECK_NAME, [this] {
        deckNameInputMenu->Open(partyItem->DeckName(), partyItem->DefaultDeckName(),
                                whileAlive([this](bool isDecide, const std::string& changeName) {
                                    EndInputDeckNameMenu(isDecide, changeName);
                                }));
    });
}
void PartyOrganizationRootComponent::EndInputDeckNameMenu(bool isDecide, const std::string& changeName) {
    if (isDecide) {
        partyOrganizationRemoveSelectMenu->Close();
        editDeckName = changeName;
    } else if (partyOrganizationRemoveSelectMenu->isStateSelected())
        chooseRemoval(partyItem, true);
    // The rest waits until the menu has closed. The state is put back before input is restored,
    // and the message goes last.
    deckNameInputMenu->Close(whileAlive([this, isDecide] {
        state = showBackupState;
        RecoverInputShowMenu();
        sendMessage(isDecide ? "MENU_DECIDE" : "MENU_CANCEL");
    }));
}
void PartyOrganizationRootComponent::RequestDeckName() {
    // An empty name means there is nothing to send and still ends as a success.
    if (!partyItem || editDeckName.empty()) return sendMessage("REQUEST_OK");
    auto end = whileAlive([this](const std::string& result) {
        // Only failure passes through endSave. Success is finished here, so menuMode, isSaveDeck
        // and the tutorial progress do not change.
        if (result == "ng") return endSave(result);
        forgetRows();
        sendMessage("REQUEST_OK");
    });
    NetworkManager::getRequest<DeckEditNameRequest>(end)->beginRequest(partyItem->DeckId(), editDeckName);
}

// ---- one party onto another
bool PartyOrganizationRootComponent::CopyDeck() {
    return showOverlay(State::INPUT_DECK_COPY, [this] { pickCopyTarget(); });
}
// Kept apart from CopyDeck so that a refused confirmation can show the list again without opening
// the overlay a second time.
void PartyOrganizationRootComponent::pickCopyTarget() {
    deckSelectMenu->Open(
        DeckSelectMenu::Kind::COPY, baseDeckItemList,
        [this](DeckSelectMenu::ResultKind result, int32_t index) { EndDeckSelectCopy(result, index); });
}
void PartyOrganizationRootComponent::EndDeckSelectCopy(DeckSelectMenu::ResultKind result, int32_t index) {
    // Stored before the result is looked at; RequestDeckCopy finds its target by this index.
    selectCopyPartyNum = index;
    if (result == DeckSelectMenu::ResultKind::SELECT)
        return partyOrganizationConfirmCopyMenu->Open(
            PartyOrganizationConfirmCopyMenu::Kind::COPY, partyListMenu->GetItem(selectPartyNum),
            partyListMenu->GetItem(index), whileAlive([this](bool isDecide) { EndConfirmCopy(isDecide); }));
    deckSelectMenu->Close();
    state = showBackupState;
    chooseRemoval(partyItem, true); // where he came from
    sendMessage("MENU_CANCEL");
}
void PartyOrganizationRootComponent::EndConfirmCopy(bool isDecide) {
    partyOrganizationConfirmCopyMenu->Close();
    if (!isDecide) return pickCopyTarget();
    deckSelectMenu->Close(whileAlive([this] {
        state = showBackupState;
        RecoverInputShowMenu();
        sendMessage("MENU_DECIDE");
    }));
}
void PartyOrganizationRootComponent::RequestDeckCopy() {
    auto target = partyListMenu->GetItem(selectCopyPartyNum);
    if (!target || !partyItem) return sendMessage("REQUEST_OK");
    activeDeckId = partyItem->DeckId(); // stays chosen
    auto end = whileAlive([this](const std::string& result) {
        if (result == "ng") return endSave(result);
        isSaveDeck = false;
        forgetRows();
        sendMessage("REQUEST_OK");
    });
    // The first argument is the deck that is active now, where saveParty passes the saved party's
    // own id. Copying deck 2 onto deck 5 while 1 is active sends 1 with the row of deck 5, built
    // with deck 2 as its argument.
    NetworkManager::getRequest<DeckSetupRequest>(end)->beginRequest(playersActiveDeck(),
                                                                    target->GetUserDeck(partyItem.get()));
}

// ---- the outfit that was chosen in its own scene
bool PartyOrganizationRootComponent::applyMasterEquip() { // whether the scene goes on once the server has answered
    if (!masterFormationInfo || !partyItem) return false;
    bool isAlone = masterFormationInfo->Name == "UserEquipId";
    // An info named UserEquipId carries the outfit in UserId, any other name carries it in
    // UserId2.
    auto chosen = isAlone ? masterFormationInfo->UserId : masterFormationInfo->UserId2;
    if (chosen == partyItem->UserEquipId()) return false;
    if (battleSetupInfo) battleSetupInfo->userEquipId = chosen;
    // Outfit alone: only the battle setup takes it, and no request is sent.
    if (isAlone) return false;
    // restart() runs whatever the result text is; the caller learns from true that it has to wait
    // for that.
    auto end = [this](const std::string&) { restart(); };
    if (!battleSetupInfo || !usesEventParty()) {
        NetworkManager::getRequest<UserFormationRequest>(whileAlive(end))->beginRequest(partyItem->DeckNum(), chosen);
        return true;
    }
    // Must come before saveEventParty, which builds the sent row from this party. For an NPC-only
    // battle without editable places the change stays local.
    partyItem->SetUserEquip(chosen);
    auto& rules = questRestrictionInfo;
    if (!rules || (rules->IsNpcOnlyBattle() && !rules->IsNpcEditablePos())) return false;
    saveEventParty(*partyItem, end);
    return true;
}
}
