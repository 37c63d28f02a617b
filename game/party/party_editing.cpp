// Changing one party: members and equipment, in one of two menus, until the player decides or gives up.
#include "engine/core/log.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/cards/equip_graph_list_menu.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_organization_root_component.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
using Back = TitleInfoControl::BackKind;
using Title = TitleInfoControl::TitleKind;

// ---- the menus
void PartyOrganizationRootComponent::SendPlayMarkerEventForChange() {
    // With a single own servant and fixed supports there is nothing to rearrange, so the change
    // menu is used; with two own servants it would be the swap menu. The menu kind is tested
    // first, so questRestrictionInfo is only read for a quest with fixed supports and must be set
    // there.
    bool isOnePlace = menuKind == Kind::FIX_SUPPORT_QUEST_START && !questRestrictionInfo->IsNpcEditablePos() &&
                      questRestrictionInfo->GetMyServantNumRestriction() == 1;
    bool isChange = menuKind == Kind::SINGLE_MEMBER_QUEST_START || isOnePlace;
    if (isChange)
        partyOrganizationChangeMenu->Init();
    else
        partyOrganizationMenu->Init();
    // The mode is set before the message goes out, so that whatever the message starts already
    // finds the right menu named.
    menuMode = isChange ? MenuMode::ORGANIZATION_CHANGE : MenuMode::ORGANIZATION_SWAP;
    sendMessage(isChange ? "CLICK_CHANGE" : "CLICK_SWAP");
}
void PartyOrganizationRootComponent::listenToChange(Change::Mode mode, int32_t member) {
    // Called on a menu that is already on screen. This second Open hands over the result callback
    // and has no opened callback, the reverse of the Open that brings the menu up.
    partyOrganizationChangeMenu->Open(
        menuKind, mode, basePartyItem, partyItem, member, setupInfo, questRestrictionInfo,
        [this](Change::ResultKind result, int32_t m) { OnSelectedOrganizationChange(result, m); }, nullptr,
        friendPointCampaignVal);
}
void PartyOrganizationRootComponent::listenToSwap(Swap::Mode mode) {
    // Works like listenToChange: the menu is up, and only now gets somebody to report to.
    partyOrganizationMenu->Open(
        menuKind, basePartyItem, partyItem, setupInfo, questRestrictionInfo,
        [this](Swap::ResultKind result, int32_t m) { OnSelectedOrganizationSwap(result, m); }, nullptr, mode,
        friendPointCampaignVal);
}
void PartyOrganizationRootComponent::SelectOrganizationChange() {
    setHeader(Back::CLOSE, Title::PARTY_ORGANIZATION_CHANGE);
    // The INIT state lasts while the menu opens, and INPUT follows in the opened callback. Until
    // then the menu has no result callback, so an early press cannot reach the handlers.
    state = State::INIT_ORGANIZATION_CHANGE;
    auto opened = whileAlive([this] {
        menuMode = MenuMode::ORGANIZATION_CHANGE;
        state = State::INPUT_ORGANIZATION_CHANGE;
        // A menu opened for one choice starts with that choice at the selected place, for example
        // SELECT_SERVANT at place 2. Otherwise the mode is NONE and the place is -1, which stands
        // for no place.
        listenToChange(changePartyMode, changePartyMode == Change::Mode::NONE ? -1 : selectPartyMemberNum);
        sendMessage("END_ACTION");
    });
    partyOrganizationChangeMenu->Open(menuKind, Change::Mode::NONE, basePartyItem, partyItem, -1, setupInfo,
                                      questRestrictionInfo, nullptr, opened, friendPointCampaignVal);
}
void PartyOrganizationRootComponent::SelectOrganizationSwap() {
    bool isForServant = changePartyMode == Change::Mode::SELECT_SERVANT;
    setHeader(Back::CLOSE, isForServant ? Title::PARTY_ORGANIZATION_CHANGE : Title::PARTY_ORGANIZATION_SWAP);
    state = State::INIT_ORGANIZATION_SWAP;
    auto opened = whileAlive([this, isForServant] {
        menuMode = MenuMode::ORGANIZATION_SWAP;
        state = State::INPUT_ORGANIZATION_SWAP;
        listenToSwap();
        sendMessage("END_ACTION");
        // When the scene came here for one choice, the picker for it is opened at once at the
        // selected place. This follows listenToSwap, because the selection is reported through the
        // callback set there, and END_ACTION, so that the opening step is over first.
        if (isForServant)
            partyOrganizationMenu->SelectItem(Swap::ListResult::SELECT_SERVANT, selectPartyMemberNum);
        else if (changePartyMode == Change::Mode::SELECT_EQUIP)
            partyOrganizationMenu->SelectItem(Swap::ListResult::SELECT_EQUIP, selectPartyMemberNum);
    });
    partyOrganizationMenu->Open(menuKind, basePartyItem, partyItem, setupInfo, questRestrictionInfo, nullptr, opened,
                                Swap::Mode::NONE, friendPointCampaignVal);
}
void PartyOrganizationRootComponent::BackOrganizationChange() {
    state = State::QUIT_ORGANIZATION_CHANGE;
    // The names are taken before Close, while the menu still holds its party. A menu without a
    // party leaves the earlier list in place.
    if (auto& party = partyOrganizationChangeMenu->GetItem()) SetCacheAssetNameList(party->GetAssetNameList());
    partyOrganizationChangeMenu->Close(whileAlive([this] { OnMoveEnd(); }));
}
void PartyOrganizationRootComponent::BackOrganizationSwap() {
    state = State::QUIT_ORGANIZATION_SWAP;
    if (auto& party = partyOrganizationMenu->GetItem()) SetCacheAssetNameList(party->GetAssetNameList());
    partyOrganizationMenu->Close(whileAlive([this] { OnMoveEnd(); }));
}

// ---- what the player wants of them
void PartyOrganizationRootComponent::OnSelectedOrganizationChange(Change::ResultKind result, int32_t m) {
    // The single choice is used up with the first result, so the next time the menu opens without
    // one. The place is stored before any message is sent, because later steps read it from the
    // member.
    changePartyMode = Change::Mode::NONE;
    selectPartyMemberNum = m;
    switch (result) {
    case Change::ResultKind::CANCEL: return sendMessage("CLICK_BACK");
    case Change::ResultKind::DECIDE: return sendMessage("CLICK_DECIDE");
    case Change::ResultKind::REMOVE: return sendMessage("CLICK_REMOVE");
    case Change::ResultKind::INFOMATION: return sendMessage("CLICK_INFOMATION");
    case Change::ResultKind::EVENT_POINT: return sendMessage("CLICK_EVENT_POINT");
    case Change::ResultKind::QUEST_INFORMATION: return ShowQuestInformation();
    case Change::ResultKind::SELECT_SERVANT:
        // On a quest for a single member the servant may be prescribed, and then the picker is not
        // opened at all.
        if (menuKind == Kind::SINGLE_MEMBER_QUEST_START && partyItem->GetMember(m)->IsFixedMyServantSingle())
            return refuse();
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        return openServantSelect(false, PartyServantSelectMenu::TutorialMode::NONE);
    case Change::ResultKind::SELECT_EQUIP:
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        return openEquipSelect(false);
    }
}
void PartyOrganizationRootComponent::OnSelectedOrganizationSwap(Swap::ResultKind result, int32_t m) {
    // In contrast to the change menu, changePartyMode is kept here. leaveUnchanged and
    // showHeaderAgain still need it to know whether this menu was opened for one choice.
    selectPartyMemberNum = m;
    switch (result) {
    case Swap::ResultKind::CANCEL: return sendMessage("CLICK_BACK");
    case Swap::ResultKind::DECIDE:
        // Deciding without a change skips confirmDecide and its checks. That function would have
        // played the sound, so it is played here instead.
        if (!isUnchanged()) return sendMessage("CLICK_DECIDE");
        menuMode = mainMenuMode;
        SoundManager::playSystemSe(SystemSeKind::DECIDE2);
        return sendMessage("NO_MODIFY");
    case Swap::ResultKind::REMOVE: return sendMessage("CLICK_REMOVE");
    case Swap::ResultKind::INFOMATION: return sendMessage("CLICK_INFOMATION");
    case Swap::ResultKind::EVENT_POINT: return sendMessage("CLICK_EVENT_POINT");
    case Swap::ResultKind::QUEST_INFORMATION: return ShowQuestInformation();
    case Swap::ResultKind::SELECT_SERVANT: return openServantSelect(true, PartyServantSelectMenu::TutorialMode::NONE);
    case Swap::ResultKind::SELECT_EQUIP: return openEquipSelect(true);
    }
}

// ---- choosing a servant
void PartyOrganizationRootComponent::openServantSelect(bool isSwap, PartyServantSelectMenu::TutorialMode mode) {
    using Guide = PartyServantSelectMenu::TutorialMode;
    state = isSwap ? State::INPUT_ORGANIZATION_SWAP_SERVANT_SELECT : State::INPUT_ORGANIZATION_CHANGE_SERVANT_SELECT;
    // During this step of the tutorial the guide replaces whatever mode the caller passed.
    if (tutorialState == TutorialState::SELECT_PARTY) mode = Guide::ORGANIZATION_GUIDE_FIRST_DIALOG;
    setHeader(Back::CLOSE, Title::PARTY_ORGANIZATION_SERVANT);
    // Set before Open, so that the picker knows from the start whether the party has changes not
    // yet saved.
    partyServantSelectMenu->isUnsaved = !isUnchanged();
    // The kind of result is ignored: a null picked alone means that nobody was chosen. The row is
    // only borrowed, and endServantSelect does not read it after it has asked the picker to close.
    partyServantSelectMenu->Open(
        partyItem, selectPartyMemberNum, mode, setupInfo2, questRestrictionInfo,
        [this, isSwap](PartyServantSelectMenu::ResultKind, const PartyServantListViewItem* picked) {
            endServantSelect(isSwap, picked);
        },
        whileAlive([this] { EndOpenOrganizationChangeServant(); }));
}
void PartyOrganizationRootComponent::backToMenu(bool isSwap) {
    // The way back from either picker, with isSwap naming the menu that opened it.
    state = isSwap ? State::INPUT_ORGANIZATION_SWAP : State::INPUT_ORGANIZATION_CHANGE;
    RecoverInputShowMenu();
}
void PartyOrganizationRootComponent::showHeaderAgain(bool isSwap) {
    bool isRearranging = isSwap && changePartyMode == Change::Mode::NONE; // and not there for one choice
    setHeader(Back::CLOSE, isRearranging ? Title::PARTY_ORGANIZATION_SWAP : Title::PARTY_ORGANIZATION_CHANGE);
}
void PartyOrganizationRootComponent::endServantSelect(bool isSwap, const PartyServantListViewItem* picked) {
    // A copy, because the member is reset to -1 below while the place is still needed to look up
    // who stands there now.
    auto place = selectPartyMemberNum;
    if (picked) {
        // Picking the base row empties the place, and this test comes before the one for the
        // party. A servant who is already in the party trades places, so that he is not in it
        // twice: with place 1 and PartyIndex 4, members 1 and 4 are exchanged. Anybody else
        // replaces the member.
        if (picked->IsBase())
            partyItem->ClearMember(place);
        else if (picked->IsParty())
            partyItem->SwapMember(place, picked->PartyIndex());
        else
            partyItem->SetMember(place, *picked);
    }
    if (isSwap) // also when nobody was picked: his status page may have changed how somebody looks
        partyOrganizationMenu->ModifyItem();
    else
        partyOrganizationChangeMenu->ModifyItem();
    selectPartyMemberNum = -1;
    if (tutorialState == TutorialState::SELECT_SERVANT) {
        // From here pointAtDecideButton takes over, and none of the closing steps below run in
        // this call.
        if (picked) return pointAtDecideButton();
        tutorialState = TutorialState::INIT; // he is led there once more
    }
    // Looked up after the change, so this is the servant who has just arrived and not the one who
    // left.
    auto& member = partyItem->GetMember(place);
    // The two menus ask different questions of the member, so the test must follow isSwap. Without
    // a pick there is no notice, even if the costume is prescribed.
    bool isPrescribed = picked && (isSwap ? member->IsFixCostume() : member->IsModifyFixCostume());
    if (isPrescribed && !TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_FIX_COSTUME)) openCostumeNotice(member);
    // The test inside runs when the picker reports back, by which time the lines below may have
    // returned menuMode to the list. Testing it beforehand would put a menu's title over that of
    // the list.
    partyServantSelectMenu->Close(whileAlive([this, isSwap] {
        if (menuMode != mainMenuMode) showHeaderAgain(isSwap); // else the list has named itself already
    }));
    backToMenu(isSwap);
    // With changes pending the player stays in the menu to decide or give up. Without any, the
    // change menu is always left, while the swap menu is left only if it was opened for this
    // choice.
    if (!isUnchanged()) return;
    if (isSwap) return leaveUnchanged(Change::Mode::SELECT_SERVANT);
    menuMode = mainMenuMode;
    sendMessage("NO_MODIFY");
}
// A menu that was opened for one choice goes when that changed nothing.
void PartyOrganizationRootComponent::leaveUnchanged(Change::Mode openedFor) {
    // A player who came to rearrange has mode NONE, which matches neither choice, so he stays in
    // the menu.
    if (changePartyMode != openedFor) return;
    // Tells confirmCancel to leave out the cancel sound, since the player has pressed nothing. It
    // must be set before the click is imitated.
    isAutoClose = true;
    partyOrganizationMenu->OnClickCancel();
}

// ---- choosing equipment
void PartyOrganizationRootComponent::openEquipSelect(bool isSwap) {
    state = isSwap ? State::INPUT_ORGANIZATION_SWAP_EQUIP_SELECT : State::INPUT_ORGANIZATION_CHANGE_EQUIP_SELECT;
    auto chosen = [this, isSwap](AnyKind result, const Ref<EquipGraphListViewItem>& row) {
        // Starts as the equipment worn now, so that any result but DECIDE leaves the same id. If
        // 500 is worn, cancelling gives 500 and endEquipSelect sees no change, while deciding
        // without a row gives 0.
        auto id = partyItem->GetMember(selectPartyMemberNum)->EquipUserSvtId();
        if (EquipGraphListMenu::ResultKind(result) == EquipGraphListMenu::ResultKind::DECIDE)
            id = row ? row->UserServant()->id : 0; // without a row it is taken off
        // By now the row has been reduced to a plain id, so nothing from the list is needed once
        // it closes.
        CommonUI::Instance()->CloseEquipGraphListMenu();
        endEquipSelect(isSwap, id);
    };
    // The list belongs to the shared CommonUI and not to this scene, so the callback, which
    // captures this, is wrapped in whileAlive.
    CommonUI::Instance()->OpenEquipGraphListMenu(partyItem, selectPartyMemberNum, setupInfo2, whileAlive(chosen));
}
void PartyOrganizationRootComponent::endEquipSelect(bool isSwap, int64_t userSvtId) {
    // Compared before SetEquip, which would make the two ids equal.
    bool isNew = userSvtId != partyItem->GetMember(selectPartyMemberNum)->EquipUserSvtId();
    if (isNew) partyItem->SetEquip(selectPartyMemberNum, userSvtId);
    backToMenu(isSwap);
    // New equipment keeps the menu open even if it brings the party back to how it was before
    // editing. The menu is left only when the pick itself changed nothing and no other change is
    // pending.
    if (isNew) return showHeaderAgain(isSwap);
    if (!isUnchanged()) return;
    if (isSwap) return leaveUnchanged(Change::Mode::SELECT_EQUIP);
    menuMode = mainMenuMode;
    sendMessage("NO_MODIFY");
}

// ---- at the end
void PartyOrganizationRootComponent::backToEditing() {
    // Used wherever a question is declined or a party is refused. The state goes back to INIT_TOP
    // before the message, so that the menu can be entered afresh.
    state = State::INIT_TOP;
    sendMessage("MENU_CANCEL");
}
PartyOrganizationRootComponent::Party PartyOrganizationRootComponent::editedParty(bool isSwap) {
    auto party = isSwap ? partyOrganizationMenu->GetItem() : partyOrganizationChangeMenu->GetItem();
    // The failure is dealt with completely here, warning and way back included. Callers only have
    // to stop when they get null.
    if (!party) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
        backToEditing();
    }
    return party;
}
bool PartyOrganizationRootComponent::confirmCancel(bool isSwap) {
    auto party = editedParty(isSwap);
    if (!party) return false;
    // The exchange stands first so that the flag is cleared for either menu and cannot silence a
    // later cancel. Only the swap menu closing by itself is silent: with both values true the
    // condition is false. The change menu always makes the sound.
    if (!std::exchange(isAutoClose, false) || !isSwap) SoundManager::playSystemSe(SystemSeKind::CANCEL);
    auto& before = isSwap ? partyOrganizationMenu->GetBaseItem() : partyOrganizationChangeMenu->GetBaseItem();
    auto leave = [this] {
        menuMode = mainMenuMode;
        sendMessage("MENU_BACK");
    };
    // Nothing would be lost, so the player is not asked. The result is still true, as leaving
    // counts as handled; false means only that there was no party.
    if (party->CompMember(*before)) {
        leave();
        return true;
    }
    // The answer comes after this function has returned, so leave is captured by value.
    operationConfirmDeck2Menu->Open(PartyOrganizationConfirmDeck2Menu::Kind::CANCEL, before, party,
                                    whileAlive([this, leave](bool isDecide) {
                                        operationConfirmDeck2Menu->Close();
                                        if (isDecide)
                                            leave();
                                        else
                                            backToEditing();
                                    }));
    return true;
}
bool PartyOrganizationRootComponent::confirmDecide(bool isSwap) {
    using Deck = PartyOrganizationConfirmDeckMenu::Kind;
    auto party = editedParty(isSwap);
    if (!party) return false;
    // The tutorial's decide step in the change menu goes without this sound.
    if (isSwap || tutorialState != TutorialState::SELECT_CHANGE_DECIDE)
        SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    // The outer lambda may capture by reference because it is only called within this function.
    // The inner one runs later and therefore captures nothing but this.
    auto ask = [&](Deck kind) {
        operationConfirmDeckMenu->Open(kind, party, whileAlive([this](bool isDecide) {
                                           operationConfirmDeckMenu->Close();
                                           if (isDecide)
                                               sendMessage("MENU_DECIDE");
                                           else
                                               backToEditing();
                                       }));
        return true;
    };
    // Too few members or a cost beyond the quest's restriction only raise a question, and the
    // player may go on regardless. A servant who appears twice or a party over its cost cannot be
    // decided on, and editing resumes. Conditions not listed pass without a question.
    switch (party->GetStartDeckCondition()) {
    case Condition::EMPTY_DECK_MEMBER:
    case Condition::LEADER_ONLY_DECK_MEMBER:
    case Condition::SHORTAGE_DECK_MEMBER: return ask(Deck::SHORTAGE_DECK_MEMBER);
    case Condition::RESTICTION_COST_OVER: return ask(Deck::RESTRICTION_COST_OVER);
    case Condition::SAME_SAERVANT:
        SoundManager::playSystemSe(SystemSeKind::WARNING);
        backToEditing();
        // The one refusal that returns false although there is a party; the way back has already
        // been started.
        return false;
    case Condition::COST_OVER:
        CommonUI::Instance()->OpenNotificationDialog(text("PARTY_ORGANIZATION_DECIDE_WARNING_TITLE_COST_OVER"),
                                                     text("PARTY_ORGANIZATION_DECIDE_WARNING_MESSAGE_COST_OVER"),
                                                     Callback(whileAlive([this] { backToEditing(); })),
                                                     {.canMaskTouchClose = true});
        return true;
    default: sendMessage("MENU_DECIDE"); return true;
    }
}

// ---- removing
bool PartyOrganizationRootComponent::confirmRemove(bool isSwap) {
    auto party = editedParty(isSwap);
    if (!party) return false;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // False marks the call as coming from a menu, so copying is not offered and the outcome goes
    // through MENU_DECIDE or MENU_CANCEL.
    chooseRemoval(party, false);
    return true;
}
void PartyOrganizationRootComponent::chooseRemoval(const Party& party, bool isFromList) {
    using Choice = PartyOrganizationRemoveSelectMenu::ResultKind;
    // The party is captured by value as a Ref, so the same party stays at hand through the
    // follow-up question and back.
    partyOrganizationRemoveSelectMenu->Open(party, isFromList, whileAlive([this, party, isFromList](Choice choice) {
                                                switch (choice) {
                                                // These three need a second question. This menu
                                                // stays open beneath it, ready for the player to
                                                // choose again if he declines.
                                                case Choice::REMOVE_ALL:
                                                case Choice::INIT_ALL:
                                                case Choice::REMOVE_EQUIP:
                                                    return confirmRemoval(party, isFromList, choice);
                                                case Choice::CHANGE_NAME: return sendMessage("CLICK_DECK_NAME");
                                                case Choice::DECK_COPY:
                                                    partyOrganizationRemoveSelectMenu->Close();
                                                    return sendMessage("CLICK_DECK_COPY");
                                                case Choice::CANCEL:
                                                    partyOrganizationRemoveSelectMenu->Close();
                                                    // A menu has to be entered again through its states,
                                                    // whereas the list only needs its input back.
                                                    if (!isFromList) return backToEditing();
                                                    changePartyMode = Change::Mode::NONE;
                                                    return RecoverInputShowMenu();
                                                }
                                            }));
}
void PartyOrganizationRootComponent::confirmRemoval(const Party& party, bool isFromList,
                                                    PartyOrganizationRemoveSelectMenu::ResultKind kind) {
    using Choice = PartyOrganizationRemoveSelectMenu::ResultKind;
    using Deck = PartyOrganizationConfirmDeckMenu::Kind;
    // Whatever is neither REMOVE_ALL nor INIT_ALL is taken as REMOVE_EQUIP, so no other choice may
    // be passed in.
    auto question = kind == Choice::REMOVE_ALL ? Deck::REMOVE_ALL
                    : kind == Choice::INIT_ALL ? Deck::INIT_ALL
                                               : Deck::REMOVE_EQUIP;
    operationConfirmDeckMenu->Open(question, party, whileAlive([this, party, isFromList, kind](bool isDecide) {
                                       operationConfirmDeckMenu->Close();
                                       // Declining leads back to the choice and not out of it,
                                       // which is why the menu beneath is closed only after this
                                       // line.
                                       if (!isDecide) return chooseRemoval(party, isFromList);
                                       partyOrganizationRemoveSelectMenu->Close();
                                       // REMOVE_EQUIP keeps the members and takes only their
                                       // equipment. The other two clear the members, and INIT_ALL
                                       // drops the party's name as well, while REMOVE_ALL keeps
                                       // it.
                                       if (kind == Choice::REMOVE_EQUIP)
                                           party->ClearEquip();
                                       else
                                           party->ClearMember();
                                       if (kind == Choice::INIT_ALL) party->ClearDeckName();
                                       if (!isFromList) {
                                           // The removal has just been confirmed, so MENU_DECIDE
                                           // is sent directly, without the checks of confirmDecide
                                           // that would ask about the missing members.
                                           state = State::INIT_TOP;
                                           return sendMessage("MENU_DECIDE");
                                       }
                                       changePartyMode = Change::Mode::NONE; // it opens to be looked at
                                       // From the list no menu is open yet, so the swap menu is
                                       // reset and made the current one before the message that
                                       // leads to it.
                                       partyOrganizationMenu->Init();
                                       menuMode = MenuMode::ORGANIZATION_SWAP;
                                       sendMessage("CLICK_REMOVE");
                                   }));
}
}
