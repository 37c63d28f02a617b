/*
 * Runs the panel for ordering one party, from opening through taps to closing. Open stores the
 * parties and callbacks, builds the list with input locked, and EndOpen then unlocks it or starts
 * the tutorial. Touches on the list come in through OnClickItem and the buttons through their own
 * handlers; outside the tutorial both meet in choose, which locks the panel and reports once. The
 * owner calls Open again for the next round, and state tells a fresh opening from such a return.
 * Close ends in Init, which puts state back to INIT.
 */
#include "game/party/party_organization_menu.h"
#include "game/common/helpers/show_part.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_list_view_indicator.h"
#include "game/party/party_member_details.h"
#include "game/party/party_organization_change_object.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
using List_ = PartyOrganizationListViewManager::InitMode;
FIELDS(PartyOrganizationMenu, partyOrganizationListViewManager, partyListViewIndicator, mainDeckBase, partyCancelButton,
       partyRemoveButton, partyPointEventButton, partyDecideButton, questInfoButton, tutorialMaskBase,
       tutorialPartyOrganizationChangeEmptyObject, tutorialPartyDecideButton)
CALLABLE(PartyOrganizationMenu, OnClickDecide, OnClickCancel, OnClickRemove, OnClickInfomation, OnClickPointEvent,
         OnClickQuestInfo)

// ---- life
void PartyOrganizationMenu::Init() {
    ClearItem();
    // Open takes INIT as the sign of a fresh opening, so whoever calls Init makes the next Open
    // run in full.
    state = State::INIT;
    basePartyItem = partyItem = nullptr;
    BaseMenu::Init();
}
void PartyOrganizationMenu::Open(PartyListViewItem::MenuKind menuKind, const Party& basePartyItem,
                                 const Party& partyItem, const Ref<EventUpValSetupInfo>& setupInfo,
                                 const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback,
                                 Callback openCallback, Mode tutorialMode, int32_t friendBonusVal) {
    Settle();
    mode = tutorialMode;
    // Read before state changes below. A panel left in SELECTED by the last tap counts as open, so
    // it is refilled without the opening move.
    bool isOpenAlready = state != State::INIT;
    this->menuKind = menuKind;
    this->basePartyItem = basePartyItem;
    this->partyItem = partyItem;
    callbackFunc = std::move(callback);
    openCallbackFunc = std::move(openCallback);
    if (!isOpenAlready) {
        // These two are taken on a fresh opening alone. On a return the earlier ones stay,
        // whatever is passed.
        this->setupInfo = setupInfo;
        this->questRestrictionInfo = questRestrictionInfo;
        gameObject().isActive(true);
    }
    SetItem(friendBonusVal);
    // Keeps the list locked until EndOpen decides whether somebody listens.
    SetInput(false);
    SetupButton(isOpenAlready);
    if (isOpenAlready) return EndOpen();
    state = State::OPEN;
    BaseMenu::Open([this] { EndOpen(); });
}
void PartyOrganizationMenu::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    state = State::CLOSE;
    // Init runs before the callback, so the callback finds the panel in INIT and may open it
    // afresh.
    BaseMenu::Close([this] {
        Init();
        callOnce(closeCallbackFunc);
    });
}

// ---- what it shows
void PartyOrganizationMenu::SetItem(int32_t friendBonusVal) {
    if (partyListViewIndicator) {
        partyListViewIndicator->DrawPartyInfo(partyItem.get());
        partyListViewIndicator->DispFriendPointUpBonus(friendBonusVal);
    }
    show(mainDeckBase, true);
    partyOrganizationListViewManager->CreateList(PartyListViewItem::MenuKind::SELECT_PARTY, partyItem, basePartyItem);
}
void PartyOrganizationMenu::ClearItem() {
    show(mainDeckBase, false);
    partyOrganizationListViewManager->DestroyList();
}
void PartyOrganizationMenu::SetInput(bool isInput) {
    // The list's callback is left in place here. Its mode holds back the taps, and OnClickItem
    // tests state for whatever still gets through.
    if (!isInput) return partyOrganizationListViewManager->SetMode(List_::VALID);
    partyOrganizationListViewManager->SetMode(List_::INPUT,
                                              [this](ListResult result, int32_t n) { OnClickItem(result, n); });
}
void PartyOrganizationMenu::SetupButton(bool isMove) {
    auto& rules = questRestrictionInfo;
    // Removing is off when the quest limits the number of servants or brings NPCs of its own.
    bool isFixed = rules && (rules->IsServantNum() || rules->IsNpcMulitipleOrOnly());
    if (partyRemoveButton) partyRemoveButton->SetButtonEnable(!isFixed, isMove);
    show(partyPointEventButton, bool(setupInfo));
    if (partyPointEventButton) partyPointEventButton->SetState(Button::State::Normal, isMove);
    // Hidden when the panel was opened for plain editing, even if the rules hold something to
    // tell.
    show(questInfoButton, menuKind != PartyListViewItem::MenuKind::SELECT_PARTY && hasQuestInformation(rules));
}
void PartyOrganizationMenu::EndOpen() {
    if (mode == Mode::ORGANIZATION_GUIDE_DECIDE_SELECT)
        openTutorial();
    else {
        // Without a callback the panel merely shows the party: it rests in SELECTED, where choose
        // drops the taps.
        state = callbackFunc ? State::INPUT : State::SELECTED;
        if (callbackFunc) SetInput(true);
    }
    // Called in the tutorial too, where it doesn't wait for the notification dialog.
    callOnce(openCallbackFunc);
}
void PartyOrganizationMenu::openTutorial() {
    show(tutorialMaskBase, true);
    show(tutorialPartyDecideButton, true);
    if (tutorialPartyDecideButton) tutorialPartyDecideButton->SetState(Button::State::Normal, false);
    CommonUI::Instance()->OpenTutorialNotificationDialogArrow(
        text("TUTORIAL_MESSAGE_PARTY_ORGANIZATION4"), Vec2(440, -235), Rect(322, -295, 190, 80), 0.f, {0, 0}, -1,
        whileAlive([this] {
            // Reached when the dialog calls back. Before that OnClickDecide takes the normal way
            // through choose, and there the tutorial's decision isn't made.
            state = State::TUTORIAL;
            if (tutorialPartyOrganizationChangeEmptyObject) tutorialPartyOrganizationChangeEmptyObject->SetInput(true);
        }));
}

// ---- taps
void PartyOrganizationMenu::report(ResultKind result, int32_t member) {
    // Taken out before the call, since the callback may open the panel again with a new one, which
    // clearing afterwards would wipe out.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result, member);
}
void PartyOrganizationMenu::choose(ResultKind result, int32_t member, bool isHeard) {
    if (state != State::INPUT) return;
    if (isHeard) SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Has to come before report. The callback may call Open, which can end in INPUT, and setting
    // SELECTED after that would lock the panel again.
    state = State::SELECTED;
    SetInput(false);
    report(result, member);
}
void PartyOrganizationMenu::OnClickDecide() {
    // In the tutorial state is TUTORIAL, which choose would refuse, so that decision is reported
    // by the code below.
    if (state != State::TUTORIAL) return choose(ResultKind::DECIDE, -1, false);
    if (mode != Mode::ORGANIZATION_GUIDE_DECIDE_SELECT) return;
    // A second tap while the dialog closes now lands in choose and is dropped there.
    state = State::TUTORIAL_CLOSE;
    CommonUI::Instance()->CloseTutorialNotificationDialogArrow(whileAlive([this] {
        show(tutorialMaskBase, false);
        show(tutorialPartyDecideButton, false);
        state = State::SELECTED;
        report(ResultKind::DECIDE, -1);
    }));
}
void PartyOrganizationMenu::OnClickCancel() { choose(ResultKind::CANCEL, -1, false); }
void PartyOrganizationMenu::OnClickRemove() { choose(ResultKind::REMOVE, -1, false); }
void PartyOrganizationMenu::OnClickInfomation() { choose(ResultKind::INFOMATION, -1, true); }
void PartyOrganizationMenu::OnClickPointEvent() { choose(ResultKind::EVENT_POINT, -1, true); }
void PartyOrganizationMenu::OnClickQuestInfo() { choose(ResultKind::QUEST_INFORMATION, -1, true); }

void PartyOrganizationMenu::OnClickItem(ListResult result, int32_t n) {
    if (state != State::INPUT) return;
    if (isOneOf(result, {ListResult::SELECT_SERVANT, ListResult::SELECT_EQUIP})) {
        // The member is used without a null test, so n must be a place of this party.
        auto& member = *partyItem->GetMember(n);
        // A tap for equipment on place 3 without a servant of the player is reported as
        // SELECT_SERVANT with 3. The support and places barred by the quest fall through to the
        // warning.
        if (!member.IsFollower() && !member.IsServantNumRestriction() && !member.IsFixMultipleNpcRestriction())
            return choose(result == ListResult::SELECT_EQUIP && member.UserServant() ? ResultKind::SELECT_EQUIP
                                                                                     : ResultKind::SELECT_SERVANT,
                          n, true); // whoever isn't there wears nothing
    }
    if (result == ListResult::SWAP_EQUIP) { // done, and nothing was refused
        if (partyListViewIndicator) partyListViewIndicator->DrawPartyInfo(partyItem.get());
    } else
        SoundManager::playSystemSe(SystemSeKind::WARNING);
    // The list used up its callback to get here. Without a new one the next tap, or the next swap
    // of equipment, would go unheard.
    SetInput(true);
}
void PartyOrganizationMenu::SelectItem(ListResult result, int32_t selectMember) {
    // Goes through the same tests as a real tap, so it does nothing unless state is INPUT. A
    // negative place is ignored.
    if (selectMember >= 0) OnClickItem(result, selectMember);
}
}
