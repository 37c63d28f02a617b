/*
 * Runs the menu in which the places of one party are tapped, and reports one choice to whoever
 * opened it. Open() stores the party and the callbacks and draws with input off; EndOpen() then
 * goes on to one place, starts a guided step or lets the player choose. Taps pass through
 * choose(), or through endTutorial() in a guided step, and both end in report(), which uses up the
 * callback. After a report the menu stays shown but deaf until Open() gives it a new callback or
 * Close() takes it back to INIT. The state decides which taps count.
 */
#include "game/party/party_organization_change_menu.h"
#include "game/common/helpers/show_part.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_list_view_indicator.h"
#include "game/party/party_member_details.h"
#include "game/party/party_organization_change_object.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
using Tap = PartyOrganizationChangeObject::ResultKind;
FIELDS(PartyOrganizationChangeMenu, partyOrganizationChangeObjectList, partyListViewIndicator, mainDeckBase,
       partyRemoveButton, partyDecideButton, partyPointEventButton, questInfoButton, explanationBase, explanationLabel,
       titleExplanationBase, titleExplanationLabel, tutorialMaskBase, tutorialPartyOrganizationChangeEmptyObject,
       tutorialPartyDecideButton)
CALLABLE(PartyOrganizationChangeMenu, OnClickDecide, OnClickCancel, OnClickRemove, OnClickInfomation, OnClickPointEvent,
         OnClickQuestInfomation)

// ---- life
void PartyOrganizationChangeMenu::Init() {
    ClearItem();
    // INIT is what Open() tests to tell a first opening from a repeated one, so the next Open()
    // after this takes the full path again.
    state = State::INIT;
    basePartyItem = partyItem = nullptr;
    BaseMenu::Init();
}
void PartyOrganizationChangeMenu::Open(PartyListViewItem::MenuKind kind, Mode tutorialMode, const Party& basePartyItem,
                                       const Party& partyItem, int32_t selectMember,
                                       const Ref<EventUpValSetupInfo>& setupInfo,
                                       const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback,
                                       Callback openCallback, int32_t friendBonusVal) {
    Settle();
    // A repeated Open() is how the owner listens again after a choice. It takes the new mode,
    // party, place and callbacks, but keeps the menu kind, the event setup and the quest rules of
    // the first opening.
    bool isOpenAlready = state != State::INIT;
    mode = tutorialMode;
    callbackFunc = std::move(callback);
    openCallbackFunc = std::move(openCallback);
    this->basePartyItem = basePartyItem;
    this->partyItem = partyItem;
    openSelectMember = selectMember;
    if (!isOpenAlready) {
        menuKind = kind;
        this->setupInfo = setupInfo;
        this->questRestrictionInfo = questRestrictionInfo;
        gameObject().isActive(true);
        showExplanations();
    }
    showParty(friendBonusVal);
    // Input stays off until EndOpen() has decided what comes next, so that a tap during the
    // opening does not reach the owner.
    SetInput(false);
    setButtons(isOpenAlready);
    // There is no opening to wait for here, so EndOpen() and the callbacks it makes can run before
    // Open() returns.
    if (isOpenAlready) return EndOpen();
    state = State::OPEN;
    BaseMenu::Open([this] { EndOpen(); });
}
void PartyOrganizationChangeMenu::Close(Callback callback) {
    closeCallbackFunc = std::move(callback);
    state = State::CLOSE;
    BaseMenu::Close([this] {
        // Comes before the callback, which may open the menu again: it then finds INIT and takes
        // the full path. The other way round, Init() would wipe what that new opening had set.
        Init();
        callOnce(closeCallbackFunc);
    });
}

// ---- what it shows
void PartyOrganizationChangeMenu::showExplanations() {
    show(explanationBase, true);
    if (explanationLabel) explanationLabel->text(text("PARTY_ORGANIZATION_SERVANT_CHANGE_EXPLANATION"));
    std::string notice;
    // The call fills in the notice and tells whether there is one. Without rules it is skipped and
    // the title area is hidden.
    bool hasNotice = questRestrictionInfo && questRestrictionInfo->GetExplanationMessage(notice);
    show(titleExplanationBase, hasNotice);
    if (hasNotice && titleExplanationLabel)
        titleExplanationLabel->Set(text("PARTY_ORGANIZATION_QUEST_RESTRICTION_EXPLANATION_COLOR") + notice);
}
void PartyOrganizationChangeMenu::showParty(int32_t friendBonusVal) {
    if (partyListViewIndicator) {
        partyListViewIndicator->DrawPartyInfo(partyItem.get());
        partyListViewIndicator->DispFriendPointUpBonus(friendBonusVal);
    }
    for (size_t m = 0; m < partyOrganizationChangeObjectList.size(); ++m) {
        partyOrganizationChangeObjectList[m].SetItem(partyItem, int32_t(m), [this](Tap tap, int32_t member) {
            // A tap other than SELECT_EQUIP counts as a servant.
            choose(tap == Tap::SELECT_EQUIP ? ResultKind::SELECT_EQUIP : ResultKind::SELECT_SERVANT, member, false);
        });
    }
}
void PartyOrganizationChangeMenu::setButtons(bool isAtOnce) {
    auto& rules = questRestrictionInfo;
    // Rules that fix the number of servants, or the player's single servant, disable the remove
    // button. Without rules it is enabled.
    bool isFixed = rules && (rules->IsServantNum() || rules->IsFixedMyServantSingleRestriction());
    if (partyRemoveButton) partyRemoveButton->SetButtonEnable(!isFixed, isAtOnce);
    show(partyPointEventButton, bool(setupInfo));
    if (partyPointEventButton) partyPointEventButton->SetState(Button::State::Normal, isAtOnce);
    // Hidden in the list of all parties even when the quest has information to show.
    show(questInfoButton, menuKind != PartyListViewItem::MenuKind::SELECT_PARTY && hasQuestInformation(rules));
}
void PartyOrganizationChangeMenu::ModifyItem() {
    // The parties are brought up to date before the places, because the places redraw themselves
    // from partyItem.
    if (basePartyItem) basePartyItem->Modify();
    if (partyItem) partyItem->Modify();
    for (size_t m = 0; m < partyOrganizationChangeObjectList.size(); ++m)
        partyOrganizationChangeObjectList[m].ModifyItem();
}
void PartyOrganizationChangeMenu::SetInput(bool isInput) {
    for (size_t m = 0; m < partyOrganizationChangeObjectList.size(); ++m)
        partyOrganizationChangeObjectList[m].SetInput(isInput);
}
void PartyOrganizationChangeMenu::ClearItem() {
    for (size_t m = 0; m < partyOrganizationChangeObjectList.size(); ++m)
        partyOrganizationChangeObjectList[m].ClearItem();
    show(mainDeckBase, false);
}

// ---- open
bool PartyOrganizationChangeMenu::openSelected() { // whether the place that the menu was opened for is being changed
                                                   // already
    if (!callbackFunc) return true;
    // A follower's place is not changed here, so the direct choice is dropped whatever the mode,
    // and the player chooses freely instead.
    if (!partyItem->GetMember(openSelectMember)->IsFollower()) {
        if (mode == Mode::SELECT_SERVANT) return report(ResultKind::SELECT_SERVANT, openSelectMember), true;
        if (mode == Mode::SELECT_EQUIP) return report(ResultKind::SELECT_EQUIP, openSelectMember), true;
        if (mode == Mode::DETAIL_SERVANT) {
            // Input goes on before the status opens, because the player returns to this menu
            // afterwards and can then tap a place. openSelectMember is kept, so IsThroughSelect()
            // stays true.
            state = State::INPUT;
            SetInput(true);
            partyOrganizationChangeObjectList[size_t(openSelectMember)].OpenServantDetail();
            return true;
        }
    }
    // The menu no longer goes on to one member, and IsThroughSelect() must turn false before the
    // player chooses.
    openSelectMember = -1;
    return false;
}
void PartyOrganizationChangeMenu::EndOpen() {
    if (openSelectMember >= 0) {
        // Blocks taps while the callbacks run. With place 2 and SELECT_EQUIP, the open callback
        // runs first, then SELECT_EQUIP is reported with 2, and the menu stays in SELECTED. With
        // mode NONE, openSelected() gives false and input goes on.
        state = State::SELECTED;
        callOnce(openCallbackFunc);
        if (openSelected()) return;
        state = State::INPUT;
        return SetInput(true);
    }
    if (mode != Mode::NONE)
        openTutorial();
    else {
        // Without a callback nobody would hear a choice, so the menu is merely shown, with input
        // off.
        state = callbackFunc ? State::INPUT : State::SELECTED;
        if (callbackFunc) SetInput(true);
    }
    callOnce(openCallbackFunc);
}
void PartyOrganizationChangeMenu::openTutorial() {
    // Taps are ignored until the arrow or the notice is open; `opened` then moves on to TUTORIAL.
    state = State::TUTORIAL_OPEN;
    auto ui = CommonUI::Instance();
    auto opened = whileAlive([this] {
        state = State::TUTORIAL;
        if (tutorialPartyOrganizationChangeEmptyObject) tutorialPartyOrganizationChangeEmptyObject->SetInput(true);
    });
    if (mode == Mode::ORGANIZATION_GUIDE_DECIDE_SELECT) {
        show(tutorialMaskBase, true);
        show(tutorialPartyDecideButton, true);
        if (tutorialPartyDecideButton) tutorialPartyDecideButton->SetState(Button::State::Normal, true);
        ui->OpenTutorialNotificationDialogArrow(text("TUTORIAL_MESSAGE_PARTY_ORGANIZATION4"), Vec2(440, -235),
                                                Rect(322, -295, 190, 80), 0.f, {0, 0}, -1, opened);
    } else if (mode == Mode::ORGANIZATION_GUIDE_DECK_EMPTY_SELECT) {
        show(tutorialMaskBase, true);
        show(tutorialPartyOrganizationChangeEmptyObject, true);
        // The guided place is place 1, counted from 0, the same number that OnClickEmptyItem()
        // reports. Both must change together.
        if (tutorialPartyOrganizationChangeEmptyObject)
            tutorialPartyOrganizationChangeEmptyObject->SetItem(partyItem, 1,
                                                                [this](Tap, int32_t) { OnClickEmptyItem(); });
        ui->OpenTutorialArrowMark(Vec2(-245, 70), 0.f, Rect(-320, -205, 150, 380), opened);
    }
}
// Hides the parts of both guided steps, so it need not know which one ran. SELECTED is set before
// the report because the callback may open the menu again and set a state of its own.
void PartyOrganizationChangeMenu::endTutorial(ResultKind result, int32_t member) {
    show(tutorialMaskBase, false);
    show(tutorialPartyDecideButton, false);
    show(tutorialPartyOrganizationChangeEmptyObject, false);
    state = State::SELECTED;
    report(result, member);
}

// ---- taps
void PartyOrganizationChangeMenu::report(ResultKind result, int32_t member) {
    // The callback is taken out before it is called. It may call Open() and store the next one,
    // which clearing afterwards would erase, and a second report without a new Open() does
    // nothing.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result, member);
}
void PartyOrganizationChangeMenu::choose(ResultKind result, int32_t member, bool isHeard) {
    // The places may still be in input after a choice, so this test is what drops a second tap.
    if (state != State::INPUT) return;
    if (isHeard) SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Must come before report(): if the callback opens the menu again, the state it leaves, such
    // as INPUT, would otherwise be overwritten and the menu would stay deaf.
    state = State::SELECTED;
    report(result, member);
}
void PartyOrganizationChangeMenu::OnClickDecide() {
    if (state != State::TUTORIAL) return choose(ResultKind::DECIDE, -1, false);
    if (mode != Mode::ORGANIZATION_GUIDE_DECIDE_SELECT) return;
    // A second tap during the closing finds neither TUTORIAL nor INPUT and is dropped by choose(),
    // so the decision is reported once.
    state = State::TUTORIAL_CLOSE;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    CommonUI::Instance()->CloseTutorialNotificationDialogArrow(
        whileAlive([this] { endTutorial(ResultKind::DECIDE, -1); }));
}
void PartyOrganizationChangeMenu::OnClickEmptyItem() {
    if (state != State::TUTORIAL || mode != Mode::ORGANIZATION_GUIDE_DECK_EMPTY_SELECT) return;
    state = State::TUTORIAL_CLOSE;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The report waits until the arrow mark has closed, and gives place 1 as if the player had
    // chosen its servant.
    CommonUI::Instance()->CloseTutorialArrowMark(whileAlive([this] { endTutorial(ResultKind::SELECT_SERVANT, 1); }));
}
void PartyOrganizationChangeMenu::OnClickCancel() { choose(ResultKind::CANCEL, -1, false); }
void PartyOrganizationChangeMenu::OnClickRemove() { choose(ResultKind::REMOVE, -1, false); }
// This one and the two below play the decide sound here; cancel, decide and remove are passed on
// without a sound from this menu.
void PartyOrganizationChangeMenu::OnClickInfomation() { choose(ResultKind::INFOMATION, -1, true); }
void PartyOrganizationChangeMenu::OnClickPointEvent() { choose(ResultKind::EVENT_POINT, -1, true); }
void PartyOrganizationChangeMenu::OnClickQuestInfomation() { choose(ResultKind::QUEST_INFORMATION, -1, true); }
}
