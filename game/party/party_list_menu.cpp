/*
 * Runs the party screen as a state machine that gives its caller one answer per Open. Open stores
 * the callback and builds the list, and EndOpen moves on to INPUT or the tutorial states. Most
 * button taps pass through choose, which locks the menu in SELECTED before report hands over the
 * result; list taps go through OnSelectItem. To get another answer the caller calls Open again,
 * which on a menu already open just arms it anew. Close resets everything through Init, while
 * Enter hides the menu and keeps its list and kind.
 */
#include "game/party/party_list_menu.h"
#include "engine/core/log.h"
#include "game/cards/sale_settings_dialog.h"
#include "game/common/helpers/show_part.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/party/party_member_details.h"
#include "game/party/party_organization_change_object.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(PartyListMenu, partyListViewManager, questStartBase, partySelectBase, partyEditButton, partyStartButton,
       partyChangeButton, partySwapButton, partySwap2Button, partyRemoveButton, partyRemove2Button,
       partyPointEventButton, autoSellButton, dropAutoSellDialog, partyHelpButton, partyHelpIconButton,
       partyQuestInfoIconButton, tutorialMaskBase, tutorialPartyChangeButton, tutorialPartyStartButton,
       tutorialPartyOrganizationChangeEmptyObject, partyStartButtonTxtSp)
CALLABLE(PartyListMenu, OnClickDecide, OnClickCancel, OnClickChange, OnClickMasterFormation,
         OnClickLimitMasterFormation, OnClickSwap, OnClickRemove, OnClickDeckName, OnClickDeckCopy, OnClickEdit,
         OnClickStart, OnClickAutoSell, OnClickQuestInfo, OnClickInfomation, OnClickCommandCards, OnClickPointEvent,
         OnClickTutorialEmptyItem, OnClickHelp, OnClickTabParty1, OnClickTabParty2, OnClickTabParty3, OnClickTabParty4,
         OnClickTabParty5, OnClickTabParty6, OnClickTabParty7, OnClickTabParty8, OnClickTabParty9, OnClickTabParty10)

using List_ = PartyListViewManager::InitMode;
static void setEnabled(UICommonButton* button, bool on) {
    if (button) button->SetState(on ? Button::State::Normal : Button::State::Disabled, true);
}

// ---- life
void PartyListMenu::Init() {
    // Also runs at the end of Close. Going back to INIT is what makes the next Open take the kind
    // of menu and set the buttons again.
    partyListViewManager->DestroyList();
    show(tutorialMaskBase, false);
    show(tutorialPartyChangeButton, false);
    setupInfo = nullptr;
    questRestrictionInfo = nullptr;
    isSelectItemEnable = true;
    state = State::INIT;
    BaseMenu::Init();
}
void PartyListMenu::Open(Menu menuKind, TutorialMode tutorialMode, const Rows& baseDeckItemList, int32_t partyNum,
                         const Ref<EventUpValSetupInfo>& setupInfo,
                         const Ref<QuestRestrictionInfo>& questRestrictionInfo, CallbackFunc callback,
                         Callback openCallback, int32_t friendBonusVal) {
    Settle();
    // There are three ways in. From INIT everything is set up and the opening is played; from
    // ENTER the list is rebuilt but the kind and buttons stay; from other states, such as SELECTED
    // after an answer, the list is left alone and just the stored data and callbacks are replaced.
    bool isOpenAlready = state != State::INIT && state != State::ENTER;
    this->setupInfo = setupInfo;
    this->questRestrictionInfo = questRestrictionInfo;
    this->tutorialMode = tutorialMode;
    callbackFunc = std::move(callback);
    openCallbackFunc = std::move(openCallback);
    if (isOpenAlready) {
        EndOpen();
        // Comes after EndOpen, so the menu has its new state before a help dialog can appear.
        if (tutorialMode == TutorialMode::NONE) OpenHelp();
        return;
    }
    bool isNew = state == State::INIT;
    // The argument counts only on a new opening. To change the kind, the menu has to go through
    // Close first; otherwise the old kind is used for the list below.
    if (isNew) this->menuKind = menuKind;
    gameObject().isActive(true);
    // Reads setupInfo, questRestrictionInfo and menuKind, so all three must be stored before this.
    if (isNew) setButtons();
    partyListViewManager->CreateList(this->menuKind, baseDeckItemList, partyNum, setupInfo, questRestrictionInfo,
                                     friendBonusVal);
    partyListViewManager->SetMode(List_::VALID);
    // Coming back from ENTER skips BaseMenu::Open and is ready for input at once.
    if (!isNew) return EndOpen();
    placeHelp();
    state = State::OPEN;
    BaseMenu::Open([this] { EndOpen(); });
}
void PartyListMenu::Close(Callback callback) {
    partyListViewManager->SetMode(List_::VALID);
    closeCallbackFunc = std::move(callback);
    // Leaving INPUT here makes choose and OnSelectItem ignore taps while the menu closes.
    state = State::CLOSE;
    BaseMenu::Close([this] {
        // Init goes before the callback, so that a callback which calls Open again finds INIT and
        // gets a full opening. The other way round, Init would wipe what that Open had just
        // stored.
        Init();
        callOnce(closeCallbackFunc);
    });
}
void PartyListMenu::Enter(Callback callback) {
    partyListViewManager->SetMode(List_::VALID);
    closeCallbackFunc = std::move(callback);
    // Unlike CLOSE, this state keeps the list, the kind and the quest's rules; Open recognises it
    // and rebuilds the list without setting the buttons.
    state = State::ENTER;
    BaseMenu::Close([this] {
        gameObject().isActive(false);
        callOnce(closeCallbackFunc);
    });
}

// ---- buttons by kind
bool PartyListMenu::isSwapOff() const {
    // An editable NPC position outranks the kind of menu, so this must be asked first. After it,
    // FIX_SUPPORT_ONLY_QUEST_START never swaps, and FIX_SUPPORT_QUEST_START loses the swap only
    // when the limit on own servants is exactly 1.
    if (questRestrictionInfo && questRestrictionInfo->IsNpcEditablePos()) return false;
    if (menuKind == Menu::FIX_SUPPORT_ONLY_QUEST_START) return true;
    return menuKind == Menu::FIX_SUPPORT_QUEST_START && questRestrictionInfo &&
           questRestrictionInfo->GetMyServantNumRestriction() == 1;
}
void PartyListMenu::setButtons() {
    // For SINGLE_MEMBER_QUEST_START edit, change, swap and remove are all disabled and start alone
    // stays enabled. For QUEST_START with event decks just the remove buttons are disabled,
    // provided isSwapOff() is false, as it is for that kind.
    bool isFixed = isOneOf(menuKind, {Menu::SUPPORT_ONLY_QUEST_START, Menu::SINGLE_MEMBER_QUEST_START});
    bool isOpenKind = isOneOf(menuKind, {Menu::QUEST_START, Menu::NO_SUPPORT_QUEST_START, Menu::SELECT_PARTY});
    bool isOfEvent = questRestrictionInfo && questRestrictionInfo->GetUserEventDeckNum() > 0;
    setEnabled(partyStartButton, true);
    for (auto button : {partyEditButton, partyChangeButton}) setEnabled(button, !isFixed);
    for (auto button : {partySwapButton, partySwap2Button}) setEnabled(button, !isFixed && !isSwapOff());
    for (auto button : {partyRemoveButton, partyRemove2Button}) setEnabled(button, isOpenKind && !isOfEvent);
    show(questStartBase, menuKind != Menu::SELECT_PARTY);
    show(partySelectBase, menuKind == Menu::SELECT_PARTY);
    show(partyPointEventButton, bool(setupInfo));
}
void PartyListMenu::placeHelp() {
    auto place = [](UICommonButton* button, Vec3 at) {
        if (button) button->gameObject().localPosition(at);
    };
    // The offsets depend on setupInfo, the same condition that shows partyPointEventButton in
    // setButtons.
    place(autoSellButton, setupInfo ? AUTO_SELL_PANEL_OFFSET_1 : AUTO_SELL_PANEL_OFFSET_2);
    place(partyHelpButton, setupInfo ? HELP_PANEL_OFFSET_1 : HELP_PANEL_OFFSET_2);
    bool isSelecting = menuKind == Menu::SELECT_PARTY;
    // The two help buttons exclude each other: one serves SELECT_PARTY, the other the remaining
    // kinds.
    show(partyHelpButton, isSelecting && IsNeedHelp());
    show(partyHelpIconButton, !isSelecting && IsNeedHelp());
    show(partyQuestInfoIconButton, !isSelecting && hasQuestInformation(questRestrictionInfo));
}
void PartyListMenu::SetStartButton(bool isBattle) {
    if (partyStartButtonTxtSp)
        partyStartButtonTxtSp->spriteName(isBattle ? START_BUTTON_BATTLE_SP : START_BUTTON_QUEST_SP);
}
// The unnamed flag is ignored; MoveCenterItem gets false whatever the caller passes, whereas
// showParty passes true.
void PartyListMenu::SetCenterItem(int32_t index, bool) { partyListViewManager->MoveCenterItem(index, false); }
void PartyListMenu::ForceSetCenterItem(int32_t index) { partyListViewManager->ForceJumpItem(index); }
void PartyListMenu::showParty(int32_t index) {
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    // An index without an item leaves the list where it is, though the sound has already been
    // played.
    if (GetItem(index)) partyListViewManager->MoveCenterItem(index, true);
}

// ---- open
void PartyListMenu::takeTaps() {
    // Besides the opening, OnSelectItem calls this again after a tap it does not report, so that
    // the list goes on listening.
    partyListViewManager->SetMode(List_::INPUT,
                                  [this](ListResult kind, int32_t n, int32_t m) { OnSelectItem(kind, n, m); });
}
void PartyListMenu::EndOpen() {
    // The tutorial comes before the callback check. With neither, the menu goes straight to
    // SELECTED, where choose turns taps away, as there is nobody to answer.
    if (tutorialMode != TutorialMode::NONE)
        openTutorial();
    else if (callbackFunc) {
        state = State::INPUT;
        takeTaps();
    } else
        state = State::SELECTED;
    // Comes last, when the state is settled, so the callback may itself call into the menu.
    callOnce(openCallbackFunc);
}
void PartyListMenu::openTutorial() {
    // Taps do nothing until the arrow or dialog has opened and set TUTORIAL: OnClickChange and
    // OnClickStart fall through to choose, which wants INPUT, and the empty place checks for
    // TUTORIAL itself.
    state = State::TUTORIAL_OPEN;
    takeTaps();
    show(tutorialMaskBase, true);
    auto ui = CommonUI::Instance();
    auto opened = whileAlive([this] { state = State::TUTORIAL; });
    // These are separate buttons from the regular ones; they are shown for the tutorial step, and
    // endTutorialTap hides the one that was tapped.
    auto raise = [](UICommonButton* button) {
        show(button, true);
        setEnabled(button, true);
    };
    switch (tutorialMode) {
    case TutorialMode::FOLLOWER_GUIDE_START_SELECT:
        raise(tutorialPartyStartButton);
        return ui->OpenTutorialArrowMark(Vec2(440, -235), 0.f, Rect(322, -295, 190, 80), opened);
    case TutorialMode::ORGANIZATION_GUIDE_CHANGE_SELECT:
        raise(tutorialPartyChangeButton);
        return ui->OpenTutorialArrowMark(Vec2(-120, -255), 0.f, Rect(-200, -295, 160, 80), opened);
    default:
        show(tutorialPartyOrganizationChangeEmptyObject, true);
        if (auto place = tutorialPartyOrganizationChangeEmptyObject.get()) {
            // Party 0 and place 1 are fixed here and must match the 0 and 1 that
            // OnClickTutorialEmptyItem reports.
            place->SetItem(GetItem(0), 1, [this](auto, int32_t) { OnClickTutorialEmptyItem(); });
            place->SetInput(true);
        }
        // Replaces the INPUT mode set by takeTaps above, so it has to come after it.
        partyListViewManager->SetMode(List_::ORGANIZATION_GUIDE_DECK_EMPTY_SELECT);
        ui->OpenTutorialNotificationDialogArrow(text("TUTORIAL_MESSAGE_PARTY_ORGANIZATION1_2"), Vec2(-245, 70),
                                                Rect(-320, -205, 150, 380), 0.f, {100, -40}, -1, opened);
    }
}

// ---- help: a quest's own, or that of the kind of menu
static EventTutorialMoment momentOf(const QuestRestrictionInfo& rules) { return {rules.questId, rules.questPhase}; }
static bool hasOwnHelp(const Ref<QuestRestrictionInfo>& rules, bool isOnlyOfEvent) {
    // False without rules, so a caller that got true may use questRestrictionInfo without another
    // check.
    return rules &&
           EventTutorialMaster::IsTutorialDataExists(rules->eventId, EventTutorialMaster::OpenType::OPEN_QUEST_START,
                                                     momentOf(*rules), isOnlyOfEvent);
}
static bool hasHelp(PartyListViewItem::MenuKind kind) {
    using Menu = PartyListViewItem::MenuKind;
    return isOneOf(kind, {Menu::QUEST_START, Menu::NO_SUPPORT_QUEST_START, Menu::SELECT_PARTY});
}
// With isKept the images are a one-time greeting: the flag is looked up and, if set, nothing
// opens. Without it, as from the help button, the lookup is skipped and Flag(-1) goes to the
// dialog in place of the real flag. NO_SUPPORT_QUEST_START has its own flag and one image; the
// other two kinds share a flag and two images.
static void showHelp(PartyListViewItem::MenuKind kind, bool isKept) {
    using Flag = TutorialFlag::Id;
    using Image = TutorialFlag::ImageId;
    if (!hasHelp(kind)) return;
    bool isWithoutSupport = kind == PartyListViewItem::MenuKind::NO_SUPPORT_QUEST_START;
    auto flag = isWithoutSupport ? Flag::TUTORIAL_LABEL_DECK2 : Flag::TUTORIAL_LABEL_DECK;
    if (isKept && TutorialFlag::Get(flag)) return;
    if (!isKept) flag = Flag(-1);
    if (isWithoutSupport)
        CommonUI::Instance()->OpenTutorialImageDialog(Image::DECK2_1, flag, nullptr);
    else
        CommonUI::Instance()->OpenTutorialImageDialog({Image::DECK_1, Image::DECK_2}, flag, nullptr);
}
bool PartyListMenu::IsNeedHelp() const {
    // Turns help off even if the quest has its own, so it must stay ahead of the other tests.
    if (questRestrictionInfo && questRestrictionInfo->IsServantNum()) return false;
    return hasOwnHelp(questRestrictionInfo, false) || hasHelp(menuKind);
}
void PartyListMenu::OpenHelp() {
    if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END)) return; // he is still led by the hand
    // The quest's own help goes before that of the menu kind; the two are not shown together from
    // here.
    if (!hasOwnHelp(questRestrictionInfo, false)) return showHelp(menuKind, true);
    EventTutorialMaster::CheckTutorial(
        questRestrictionInfo->eventId, EventTutorialMaster::OpenType::OPEN_QUEST_START, [] {},
        momentOf(*questRestrictionInfo));
}
void PartyListMenu::OnClickHelp() {
    // A look at the help is no answer: the state stays INPUT and the callback is kept, so the menu
    // goes on afterwards.
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (!hasOwnHelp(questRestrictionInfo, true)) return showHelp(menuKind, false);
    EventTutorialMaster::ShowTutorialWithoutCheck(
        questRestrictionInfo->eventId, EventTutorialMaster::OpenType::OPEN_QUEST_START, [] {},
        momentOf(*questRestrictionInfo));
}

// ---- taps
void PartyListMenu::report(ResultKind result) {
    auto center = GetCenterItem();
    // The callback is moved out before it is called, since it may call Open and store a new one;
    // clearing the member afterwards would lose that. With party 3 in the centre it gets 3 and -1,
    // with no centre item -1 and -1.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(result, center ? center->Index() : -1, -1);
}
void PartyListMenu::choose(ResultKind result, bool needsParty, std::optional<SystemSeKind> sound) {
    if (state != State::INPUT || (needsParty && !GetCenterItem())) return;
    if (sound) SoundManager::playSystemSe(*sound);
    // State and list are locked before report. If the callback calls Open, the menu is back in
    // INPUT when report returns, and setting SELECTED after that would leave it dead.
    state = State::SELECTED;
    partyListViewManager->SetMode(List_::VALID);
    report(result);
}
void PartyListMenu::endTutorialTap(ResultKind result, UICommonButton* copy) {
    // Blocks a second tap while the arrow closes; the answer is given only once it has gone.
    state = State::TUTORIAL_CLOSE;
    CommonUI::Instance()->CloseTutorialArrowMark(whileAlive([this, result, copy] {
        state = State::SELECTED;
        partyListViewManager->SetMode(List_::VALID);
        show(tutorialMaskBase, false);
        show(copy, false);
        // Must stay last: the callback may open the next tutorial step, and hiding the mask after
        // that would take away the new one.
        report(result);
    }));
}
// Makes one handler per row. A sound of std::nullopt leaves choose silent.
#define BUTTON(Name, result, needsParty, sound)                                                                        \
    void PartyListMenu::Name() { choose(ResultKind::result, needsParty, sound); }
// Rows with needsParty false also work when no party is in the centre: cancel, both master
// formations and the quest information.
BUTTON(OnClickDecide, DECIDE, true, std::nullopt)
BUTTON(OnClickCancel, CANCEL, false, SystemSeKind::CANCEL)
BUTTON(OnClickMasterFormation, MASTER_FORMATION, false, SystemSeKind::DECIDE)
BUTTON(OnClickLimitMasterFormation, MASTER_LIMIT_FORMATION, false, std::nullopt)
BUTTON(OnClickSwap, SWAP, true, SystemSeKind::DECIDE)
BUTTON(OnClickRemove, REMOVE, true, SystemSeKind::DECIDE)
BUTTON(OnClickDeckCopy, DECK_COPY, true, SystemSeKind::DECIDE)
BUTTON(OnClickEdit, EDIT, true, SystemSeKind::DECIDE)
BUTTON(OnClickQuestInfo, QUEST_INFORMATION, false, SystemSeKind::DECIDE)
BUTTON(OnClickInfomation, INFOMATION, true, SystemSeKind::DECIDE)
BUTTON(OnClickCommandCards, COMMAND_CARDS, true, SystemSeKind::DECIDE)
BUTTON(OnClickPointEvent, EVENT_POINT, true, SystemSeKind::DECIDE)

void PartyListMenu::OnClickDeckName() {
    bool isOfEvent = questRestrictionInfo && questRestrictionInfo->GetUserEventDeckNum() > 0;
    // Kinds that IsSpecificMenuKind picks out ignore the tap without a sound; having event decks
    // is part of that test.
    if (!PartyListViewItem::IsSpecificMenuKind(menuKind, isOfEvent))
        choose(ResultKind::DECK_NAME, true, SystemSeKind::DECIDE);
}
void PartyListMenu::OnClickChange() {
    // Covers TUTORIAL_OPEN and TUTORIAL_CLOSE as well, where choose refuses the tap because the
    // state is not INPUT.
    if (state != State::TUTORIAL) return choose(ResultKind::CHANGE, true, SystemSeKind::DECIDE);
    if (!GetCenterItem() || tutorialMode != TutorialMode::ORGANIZATION_GUIDE_CHANGE_SELECT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    endTutorialTap(ResultKind::CHANGE, tutorialPartyChangeButton);
}
void PartyListMenu::OnClickStart() {
    if (state != State::TUTORIAL) return choose(ResultKind::START, true, std::nullopt);
    // Only the step that points at this button lets it through; in other tutorial steps the tap is
    // dropped.
    if (!GetCenterItem() || tutorialMode != TutorialMode::FOLLOWER_GUIDE_START_SELECT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    endTutorialTap(ResultKind::START, tutorialPartyStartButton);
}
void PartyListMenu::OnClickTutorialEmptyItem() {
    if (state != State::TUTORIAL) return;
    state = State::TUTORIAL_CLOSE;
    CommonUI::Instance()->CloseTutorialNotificationDialogArrow(whileAlive([this] {
        partyListViewManager->SetMode(List_::VALID);
        show(tutorialPartyOrganizationChangeEmptyObject, false);
        show(tutorialMaskBase, false);
        // Does not use report, which would send the centre party and -1. The state stays
        // TUTORIAL_CLOSE, which Open treats as already open, so the next call goes on from here.
        if (auto callback = std::exchange(callbackFunc, nullptr)) callback(ResultKind::TUTORIAL_CHANGE_SERVANT, 0, 1);
    }));
}
void PartyListMenu::OnClickAutoSell() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Either answer just closes the dialog; nothing is reported and the menu keeps its callback.
    dropAutoSellDialog->Open([this](bool) { dropAutoSellDialog->Close(); });
}

void PartyListMenu::OnSelectItem(ListResult kind, int32_t n, int32_t m) {
    if (state != State::INPUT) return;
    if (!isSelectItemEnable) return takeTaps(); // the next one may count
    // Indexed by the number of the ListResult, so the order must follow that enum, and a new kind
    // needs its entry here. NONE is turned away before the lookup.
    static constexpr ResultKind results[] = {ResultKind::CANCEL, ResultKind::CHANGE_SERVANT, ResultKind::CHANGE_EQUIP,
                                             ResultKind::DETAIL_SERVANT, ResultKind::MODIFY_STATUS};
    if (kind == ListResult::NONE) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
        return takeTaps();
    }
    state = State::SELECTED;
    // Here n and m come from the list itself instead of the centre party. The callback is moved
    // out first for the same reason as in report.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(results[size_t(kind)], n, m);
}
}
