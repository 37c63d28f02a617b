/*
 * Runs the support deck screen in two modes, chosen at start-up by whether a SupportInfoJump came
 * in: the player's own decks, which can be changed, or somebody else's, which can only be looked
 * at or chosen from. Taps reach EndSupportSelectMenu, which starts at most one task at a time and
 * remembers it in acting. A task waits for its window, changes the open deck and calls setEditUI,
 * which sets buttons, scrolling and signs to match. Deck numbers count from 1 while page counts
 * from 0, so the two are converted throughout. Changes stay in the decks until save sends them or
 * goBack drops them through reload.
 */
#include "game/friends/support_select_root_component.h"
#include "engine/core/answer.h"
#include "engine/device/preferences.h"
#include "engine/view/pointer.h"
#include "game/assets/atlas_manager.h"
#include "game/common/scene_jump_info.h"
#include "game/friends/follower_quest_infomation_draw.h"
#include "game/friends/support_deck_editor.h"
#include "game/friends/support_select_list_view_manager.h"
#include "game/friends/support_servant_equip_list_menu.h"
#include "game/friends/support_servant_select_menu.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/net/reply.h"
#include "game/net/requests/follower_setup_request.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/asset_textures.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(SupportSelectRootComponent, backSkinSprite, blackMask, titleInfo, supportSelectMenu, supportServantSelectMenu,
       supportSelectConfirmMenu, cancelConfirmMenu, followerQuestInfomationDraw)
CALLABLE(SupportSelectRootComponent, Init, OnClickFixMainQuestSupportDeck, OnClickFixEventQuestSupportDeck)

using Back = TitleInfoControl::BackKind;
using Title = TitleInfoControl::TitleKind;
using Fade = MeridelSceneManager::FadeType;
using Serving = CancelConfirmMenu::Serving;
static void say(SystemSeKind sound) { SoundManager::playSystemSe(sound); }
// Makes a window's closing something a task can wait for: the callback given to Close resumes the
// task.
template<class Window> static Answer<Told> closed(Window& window) {
    return answer<Told>([&](auto tell) { window.Close([tell]() mutable { tell(); }); });
}

// ---- the way in
void SupportSelectRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    // The button may outlive this screen's interest in it, so the callback is bound to the
    // lifetime of the component.
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    auto& list = *supportSelectMenu->supportSelectListViewManager;
    list.swap = [this](int32_t from, int32_t to) { swapEquip(from, to); };
    supportSelectMenu->indicator->onTurn = [this] { turned(); };
    MeridelSceneManager::endInitialize(this);
}
void SupportSelectRootComponent::reset() { // the scene may come back as it was left
    // The running task is stopped before the windows are closed, so that it does not go on with an
    // answer from one of them. reset runs both on the way in and on the way out.
    stop(acting);
    supportServantSelectMenu->Close();
    supportServantSelectMenu->Settle();
    supportSelectConfirmMenu->Init();
    cancelConfirmMenu->Init();
    get<SupportDeckEditor>()->Init();
    followerQuestInfomationDraw->SetInfomation(nullptr);
    decks_.clear();
    page = 0;
    kept = {};
}
void SupportSelectRootComponent::beginStartUp(const Ref<Record>& data) {
    reset();
    // The record is tried as both kinds. Without a SupportInfoJump the screen shows the player's
    // own decks, and most methods below test this pointer to tell the modes apart.
    supportInfoJump = data.as<SupportInfoJump>();
    sceneJumpInfo = data.as<SceneJumpInfo>();
    eventSetupInfo = make<EventUpValSetupInfo>(orEmpty(table<EventMaster>().GetEventValUpEventIdList(false)), false);
    // The decks are shown only once the atlas is loaded, and the base start-up goes on only once
    // the back skin is there too.
    AtlasManager::LoadOutGameAtlas(whileAlive([this] {
        supportInfoJump ? showOthers() : showOwn();
        showBackSkin(backSkinSprite, whileAlive([this] { SceneRootComponent::beginStartUp(); }));
    }));
}
void SupportSelectRootComponent::showOwn() {
    // The decks are made empty here; reload fills them, giving the one at index 0 the number 1.
    for (int32_t id = 1; id <= BalanceConfig::SupportDeckMax; ++id) decks_.push_back(make<SupportServantData>());
    reload();
    auto player = UserGameMaster::getSelfUserGame();
    // A stored number beyond the decks there are becomes 0, which means that none is kept. A
    // negative one does too, since it turns into a huge size_t.
    auto known = [this](int32_t deckId) { return size_t(deckId) <= decks_.size() ? deckId : 0; };
    if (player->HasFlag(FollowerSetupRequest::FIX_MAIN_SUPPORT_DECK)) kept[0] = known(player->mainSupportDeckId);
    if (player->HasFlag(FollowerSetupRequest::FIX_EVENT_SUPPORT_DECK)) kept[1] = known(player->eventSupportDeckId);
    // The deck that serves without being kept, wherever it was chosen: who looks at it and leaves has changed nothing.
    auto serving = !kept[0] ? player->mainSupportDeckId : !kept[1] ? player->eventSupportDeckId : 0;
    // A serving deck number becomes a page by taking 1 away: if deck 3 serves in main quests
    // without being kept, page 2 opens. If both kinds of quests have a kept deck, or the number is
    // 0, the page remembered by save is used.
    auto first = serving > 0 ? serving - 1 : int32_t(Preferences::plain().getInt(INITIAL_PAGE_INDEX));
    // The remembered page may lie outside the decks there are now. The inner max keeps the upper
    // bound from falling below the lower one, which std::clamp requires.
    page = std::clamp(first, 0, std::max(BalanceConfig::SupportDeckMax - 1, 0));
    titleInfo->setTitleInfo(myFSM, Back::CLOSE, Title::SUPPORT_SELECT);
    supportSelectMenu->SetActiveCurrentSupportSprite(false, false);
    supportSelectMenu->Open(decks_, page, [this](Result result, int32_t deckNum, int32_t classPos) {
        EndSupportSelectMenu(result, deckNum, classPos);
    });
    setEditUI(false);
}
void SupportSelectRootComponent::showOthers() {
    auto& jump = *supportInfoJump;
    auto add = [&](auto& player, auto which) {
        auto data = make<SupportServantData>();
        data->Init(*player, jump.Kind(), jump.IsSelect(), eventSetupInfo, which);
        decks_.push_back(data);
    };
    using Which = OtherUserGameEntity::ReturnSupportServantType;
    // No restriction means no particular quest; with 0 the signs and the page are those for main
    // quests.
    auto questId = jump.QuestRestriction() ? jump.QuestRestriction()->questId : 0;
    bool isForEvent = questId > 0 && OtherUserGameEntity::GetReturnTypeByQuestId(questId) == Which::EventQuest;
    if (auto& player = jump.GetFriendInfo()) {
        add(player, Which::MainQuest);
        // A friend who lends the same deck for both kinds of quests gets one page instead of two
        // equal ones.
        if (!player->IsSameSupportDeck()) add(player, Which::EventQuest);
        // Page 1 exists only if a second deck was added, so a shared deck stays on page 0 even for
        // an event quest.
        page = isForEvent && decks_.size() > 1 ? 1 : 0;
    } else if (auto& follower = jump.GetFollowerInfo()) {
        add(follower, jump.QuestRestriction());
        followerQuestInfomationDraw->SetInfomation(jump.QuestRestriction());
    }
    titleInfo->setTitleInfo(myFSM, Back::CLOSE, Title::FRIEND_SUPPORT_INFO);
    supportSelectMenu->Open(decks_, page, [this](Result result, int32_t deckNum, int32_t classPos) {
        EndSupportSelectMenu(result, deckNum, classPos);
    });
    setEditUI(false);
    // One deck of a friend serves everywhere, so both signs are lit. Otherwise exactly one is,
    // according to the quest; this also holds for a follower, who has a single page.
    bool isForAll = jump.GetFriendInfo() && decks_.size() == 1;
    supportSelectMenu->SetActiveCurrentSupportSprite(isForAll || !isForEvent, isForAll || isForEvent);
}
void SupportSelectRootComponent::Init() {
    // The tutorial is about setting up supports, so it is skipped when somebody else's are shown.
    if (!supportInfoJump)
        EventTutorialMaster::CheckTutorial(-1, EventTutorialMaster::OpenType::SUPPORT_SETTING, nullptr);
}
void SupportSelectRootComponent::beginFinish() {
    reset();
    supportSelectMenu->supportSelectListViewManager->DestroyList();
    releaseBackSkin(backSkinSprite);
}

// ---- the way out
void SupportSelectRootComponent::leave() {
    // A stacked scene goes back to the one below it. Otherwise the jump record is asked to return,
    // and Formation is the fallback when there is no record or ReturnScene answers false.
    if (MeridelSceneManager::IsStackScene())
        MeridelSceneManager::popScene(Fade::BLACK);
    else if (!sceneJumpInfo || !sceneJumpInfo->ReturnScene())
        MeridelSceneManager::transitionScene(SceneList::Type::Formation, Fade::BLACK);
}
void SupportSelectRootComponent::leaveWith(int32_t classId) {
    if (!MeridelSceneManager::IsStackScene()) return leave();
    // The class is written into the very record that came in, which is then handed to the scene
    // below. If no scene is stacked, there is nobody to take it and the choice is not passed on.
    supportInfoJump->SetSelectClassId(classId);
    MeridelSceneManager::popScene(Fade::BLACK, supportInfoJump);
}

// ---- what is shown
Ref<SupportServantData> SupportSelectRootComponent::deck() const {
    // Null when no deck matches the page, as with a jump that brought neither friend nor follower.
    // EndSupportSelectMenu checks this before it starts anything.
    return size_t(page) < decks_.size() ? decks_[size_t(page)] : nullptr;
}
void SupportSelectRootComponent::reload() {
    // Filling each deck anew also discards changes that were not sent; goBack relies on this.
    for (size_t i = 0; i < decks_.size(); ++i) decks_[i]->Init(int32_t(i) + 1, eventSetupInfo);
    supportSelectMenu->supportSelectListViewManager->Redisp();
}
void SupportSelectRootComponent::setEditUI(bool editOn) {
    isEdit = editOn;
    // Leaving the edit state ends swapping too. Entering it does not set the flag, so the caller
    // must do so beforehand, as SWAP does.
    if (!editOn) isDragSwapState = false;
    bool isOwn = !supportInfoJump;
    auto& list = *supportSelectMenu->supportSelectListViewManager;
    // A page chosen while it was still sliding is brought to the middle, because scrolling is
    // about to be locked.
    if (editOn) list.MoveCenterItem(page, false);
    // Turning pages is locked while a deck is being changed, since deck() follows page and the
    // changes belong to one deck. With a single deck there is nothing to turn to.
    list.scrollView->isEnabled(!editOn && decks_.size() > 1);
    supportSelectMenu->indicator->turnObject->isActive(!editOn && decks_.size() > 1);
    blackMask->isActive(editOn);
    supportSelectMenu->buttonDispSetting(isOwn, editOn);
    list.SetAbleToSwapDrag(isOwn && editOn);
    // The list is redrawn after the drag permission is set, and the signs come last because they
    // depend on isEdit.
    list.Redisp();
    showServing();
    if (isOwn)
        titleInfo->changeTitleInfo(Back::CLOSE,
                                   isDragSwapState ? Title::PARTY_ORGANIZATION_SWAP : Title::SUPPORT_SELECT);
}

// ---- which decks serve
static Serving stored(bool isEventFilled) {
    auto player = UserGameMaster::getSelfUserGame();
    // An event deck number of 0 means that none was stored. With main 3 and event 0, stored(true)
    // gives 3 and 3, stored(false) gives 3 and 0. goBack uses the first and does not ask about a
    // difference the player never made; save uses the second and so still sends the event deck.
    bool isOpen = isEventFilled && player->eventSupportDeckId == 0; // the one for main quests serves there too
    return {player->mainSupportDeckId, isOpen ? player->mainSupportDeckId : player->eventSupportDeckId,
            player->HasFlag(FollowerSetupRequest::FIX_MAIN_SUPPORT_DECK),
            player->HasFlag(FollowerSetupRequest::FIX_EVENT_SUPPORT_DECK)};
}
void SupportSelectRootComponent::turned() {
    if (isEdit) return;
    // A negative index means there is no page to take over, so the last one stays.
    if (auto index = supportSelectMenu->indicator->getPageIndex(); index >= 0) page = index;
    // The first page is the friend's deck for main quests, the second the one for events. With a
    // single deck the signs set by showOthers stay as they are.
    if (supportInfoJump && decks_.size() > 1) supportSelectMenu->SetActiveCurrentSupportSprite(page == 0, page == 1);
    showServing();
}
void SupportSelectRootComponent::showServing() {
    for (size_t i = 0; i < kept.size(); ++i) {
        // Without a kept deck servingDeck gives the open one, so the sign follows the player from
        // page to page. With deck 2 kept, it shows only on page 1.
        bool isHere = !supportInfoJump && !isEdit && servingDeck(i) == page + 1;
        supportSelectMenu->SetActiveSupportApplyIcon(Quests(i), isHere, kept[i] > 0);
        supportSelectMenu->SetFixDeckButton(Quests(i), page + 1, kept[i]);
    }
}
void SupportSelectRootComponent::keep(size_t quests) {
    if (isActing() || isEdit) return;
    // The button works as a switch for the open deck. On page 2 the first tap keeps deck 3 and the
    // next sets 0 again; a tap on another page replaces the kept deck by that one. Nothing is sent
    // until save.
    bool isGivenUp = kept[quests] == page + 1;
    say(isGivenUp ? SystemSeKind::CANCEL : SystemSeKind::DECIDE);
    kept[quests] = isGivenUp ? 0 : page + 1;
    showServing();
    Pointer::isNew(supportSelectMenu->gameObject()); // a second tap gives it up only once that was seen
}

// ---- what the player does
bool SupportSelectRootComponent::isActing() const {
    // Input is ignored during a scene change, while the last task runs, and while equipment is
    // being dragged, so that no deck is replaced or left under any of them.
    return MeridelSceneManager::isBusy() || world().jobs.isRunning(acting) ||
           supportSelectMenu->supportSelectListViewManager->IsDragging();
}
void SupportSelectRootComponent::OnClickBack() {
    if (isActing()) return;
    if (!supportInfoJump) {
        // The player's own decks may hold changes, so leaving is a task that can ask first.
        // Somebody else's cannot, and -1 tells the scene below that no class was chosen.
        acting = run(goBack());
        return;
    }
    say(SystemSeKind::CANCEL);
    leaveWith(-1);
}
void SupportSelectRootComponent::EndSupportSelectMenu(Result result, int32_t deckNum, int32_t classPos) {
    if (isActing() || !deck()) return;
    // A tap on a deck names its page, while the buttons pass -1 and mean the page already open. In
    // the edit state the page must not move away from the changed deck.
    if (deckNum >= 0 && !isEdit) page = deckNum; // it may still be sliding in
    auto& editor = *get<SupportDeckEditor>();
    switch (result) {
    case Result::CANCEL: return OnClickBack();
    case Result::SWAP:
        say(SystemSeKind::DECIDE);
        // Set before setEditUI, which reads it to choose the title.
        isDragSwapState = true;
        return setEditUI(true);
    case Result::SELECT_FOLLOWER: return chooseFollower(classPos);
    case Result::DECIDE: acting = run(save()); return;
    case Result::SELECT_SERVANT: acting = run(chooseServant(classPos)); return;
    case Result::SELECT_EQUIP: acting = run(chooseEquip(classPos)); return;
    case Result::DECK_NAME:
        say(SystemSeKind::DECIDE);
        acting = run(editor.changeName(deck()));
        return;
    case Result::EDIT:
        say(SystemSeKind::DECIDE);
        acting = run(editor.edit(deck(), isEdit));
        return;
    case Result::SUPPORT_INFO_SERVANT: acting = run(showServant(classPos)); return;
    case Result::SUPPORT_INFO_EQUIP: acting = run(showEquip(classPos)); return;
    }
}
// The edit state goes on if swapping was started or the deck now differs. Cancelling a choice on
// an unchanged deck therefore returns to turning pages.
void SupportSelectRootComponent::endChoice() { setEditUI(isDragSwapState || deck()->isUpdate()); }
void SupportSelectRootComponent::swapEquip(int32_t from, int32_t to) {
    auto changed = deck();
    // The first equipment is remembered before its place is overwritten. An empty place takes part
    // as 0: with 15 at from and 0 at to, from ends with 0 and to with 15. The servants stay where
    // they are.
    auto lifted = changed->getEquip(from);
    changed->setEquipData(from, changed->getEquip(to));
    changed->setEquipData(to, lifted);
    supportSelectMenu->supportSelectListViewManager->Redisp();
}
Task SupportSelectRootComponent::chooseServant(int32_t classPos) {
    auto changed = deck();
    using Menu = SupportServantSelectMenu;
    auto choice = co_await answer<Menu::Choice>(
        [&](auto tell) { supportServantSelectMenu->Open(*changed, classPos, eventSetupInfo, tell); });
    // Any result other than REMOVE and DECIDE leaves the deck as it was.
    if (choice.result == Menu::ResultKind::REMOVE) changed->removeServantData(classPos);
    if (choice.result == Menu::ResultKind::DECIDE) changed->setServantData(classPos, choice.servant);
    // The screen below is brought up to date before the window closes, so the new state is there
    // when it comes into view.
    endChoice();
    co_await closed(*supportServantSelectMenu);
}
Task SupportSelectRootComponent::chooseEquip(int32_t classPos) {
    auto changed = deck();
    using Menu = SupportServantEquipListMenu;
    struct Choice {
        bool isDecided = false;
        Ref<SupportServantEquipListViewItem> item;
    };
    auto& ui = *CommonUI::Instance();
    auto choice = co_await answer<Choice>([&](auto tell) {
        ui.OpenSupportServantEquipListMenu(changed, classPos, eventSetupInfo,
                                           [tell](Menu::ResultKind result, int32_t, const auto& item) mutable {
                                               tell({result == Menu::ResultKind::DECIDE, item});
                                           });
    });
    // Deciding without an item stores 0, which takes the equipment off. A cancelled choice does
    // not touch the deck.
    if (choice.isDecided) changed->setEquipData(classPos, choice.item ? choice.item->OwnedId() : 0);
    endChoice();
    co_await answer<Told>([&](auto tell) { ui.CloseSupportServantEquipListMenu([tell]() mutable { tell(); }); });
}

// ---- storing
Task SupportSelectRootComponent::save() {
    auto changed = deck();
    bool isChanged = changed->isUpdate();
    // servingDeck counts from 1, hence the subtraction.
    auto isEmpty = [this](size_t quests) { return decks_.at(size_t(servingDeck(quests) - 1))->IsNoServant(); };
    // A changed deck must have at least one servant. If nothing was changed, the decks that would
    // serve in main and in event quests are both checked instead, but not in the edit state, where
    // serving is not sent.
    if (isChanged ? changed->IsNoServant() : !isEdit && (isEmpty(0) || isEmpty(1))) {
        say(SystemSeKind::WARNING);
        co_await answer<bool>(
            [&](auto tell) { supportSelectConfirmMenu->Open(SupportSelectConfirmMenu::Kind::NO_SERVANT, tell); });
        co_await closed(*supportSelectConfirmMenu);
        co_return;
    }
    say(SystemSeKind::DECIDE2);
    Serving now{servingDeck(0), servingDeck(1), kept[0] > 0, kept[1] > 0};
    // Which decks serve is sent only outside the edit state and only if it differs from what is
    // stored. A change to a deck goes alone, without the serving numbers.
    bool isAboutServing = !isChanged && !isEdit && now != stored(false);
    // With nothing to send, the save counts as done and goes on to leave the screen or the edit
    // state.
    bool isStored = true;
    if (isChanged)
        isStored = bool(co_await replyTo<FollowerSetupRequest>(*changed, page + 1));
    else if (isAboutServing)
        isStored = bool(co_await replyTo<FollowerSetupRequest>(*changed, page + 1, now.mainDeckId, now.eventDeckId,
                                                               now.isMainFixed, now.isEventFixed));
    if (isAboutServing) {
        // showOwn opens this page when both kinds of quests have a kept deck.
        Preferences::plain().setInt(INITIAL_PAGE_INDEX, page);
        Preferences::plain().save();
    }
    if (!isStored) {
        say(SystemSeKind::WARNING); // the changes stay, to be sent again or dropped
        co_return;
    }
    // From the page view a save ends the visit. From the edit state it only leads back to the page
    // view, with the decks filled anew.
    if (!isEdit) {
        leave();
        co_return;
    }
    reload();
    setEditUI(false);
}
Task SupportSelectRootComponent::goBack() {
    auto changed = deck();
    bool isChanged = changed && changed->isUpdate();
    Serving now{servingDeck(0), servingDeck(1), kept[0] > 0, kept[1] > 0};
    // Two things can be lost: changes to the open deck, or a new choice of which decks serve. The
    // latter counts only outside the edit state. For example, with deck 3 stored for both kinds
    // and none kept, turning to page 0 gives 1 and 1, and the player is asked.
    bool isAsked = isChanged || (changed && !isEdit && now != stored(true));
    say(isAsked && !isChanged ? SystemSeKind::WARNING : SystemSeKind::CANCEL);
    if (isAsked) {
        bool isDropped = co_await answer<bool>([&](auto tell) {
            // The same window shows either the changed deck or the new serving decks beside the
            // stored ones; a changed deck takes precedence.
            isChanged ? cancelConfirmMenu->Open(*changed, tell) : cancelConfirmMenu->Open(now, stored(true), tell);
        });
        co_await closed(*cancelConfirmMenu);
        // Answering false keeps everything, and the screen stays as it is.
        if (!isDropped) co_return;
    }
    // Going back takes one step at a time: from the edit state to the page view, and from there
    // out of the screen.
    if (!isEdit) {
        leave();
        co_return;
    }
    reload();
    setEditUI(false);
}

// ---- looking at one
Task SupportSelectRootComponent::showServant(int32_t classPos) {
    auto shown = deck();
    auto place = shown->getUserServantLeaderEntity(classPos);
    // A tap on somebody else's deck arrives here even for an empty place, so that is answered with
    // a warning and no dialog.
    if (!place || place->userSvtId == 0) {
        say(SystemSeKind::WARNING);
        co_return;
    }
    say(SystemSeKind::DECIDE);
    auto& ui = *CommonUI::Instance();
    // The answer is the quest the player wants to go to from the dialog. Only the one for the
    // player's own servant can name one; the other reports just that it ended.
    auto questId = co_await answer<int32_t>([&](auto tell) {
        if (shown->IsFriendInfo())
            ui.OpenServantStatusDialog(shown->Kind(), place->getServantLeaderInfo(),
                                       std::function<void(bool)>([tell](bool) mutable { tell(); }));
        else {
            StatusDialogEnd orQuest = std::function<void(bool, int32_t)>([tell](bool, int32_t quest) { tell(quest); });
            // The dialog is told whether the deck has changes that were not sent, as going to a
            // quest from it leaves this screen.
            orQuest.losesChanges = shown->isUpdate();
            ui.OpenServantStatusDialog(shown->Kind(), place->userSvtId, orQuest);
        }
    });
    co_await answer<Told>([&](auto tell) { ui.CloseServantStatusDialog([tell]() mutable { tell(); }); });
    // If the change of scene is accepted, nothing here needs refreshing. If there is no quest or
    // it is refused, the place and the list are brought up to date.
    if (questId > 0 && MeridelSceneManager::transitionScene(SceneList::Type::Terminal, Fade::BLACK)) co_return;
    shown->Modify(classPos);
    supportSelectMenu->supportSelectListViewManager->Redisp();
}
Task SupportSelectRootComponent::showEquip(int32_t classPos) {
    auto shown = deck();
    auto id = shown->getEquip(classPos);
    if (id == 0) {
        say(SystemSeKind::WARNING);
        co_return;
    }
    say(SystemSeKind::DECIDE);
    using Kind = ServantStatusDialog::Kind;
    auto& ui = *CommonUI::Instance();
    co_await answer<Told>([&](auto tell) {
        std::function<void(bool)> ended = [tell](bool) mutable { tell(); };
        Kind who = shown->Kind();
        // Equipment of somebody else is shown from the data that came with the servant, under a
        // kind that tells followers from friends. The player's own is looked up by its id.
        if (shown->IsFriendInfo())
            ui.OpenServantEquipStatusDialog(who == Kind::FOLLOWER ? Kind::FOLLOWER_SERVANT_EQUIP
                                                                  : Kind::FRIEND_SERVANT_EQUIP,
                                            shown->getUserServantLeaderEntity(classPos)->equipTarget1, ended);
        else
            ui.OpenServantEquipStatusDialog(Kind::SERVANT_EQUIP, id, true, ended);
    });
    co_await answer<Told>([&](auto tell) { ui.CloseServantEquipStatusDialog([tell]() mutable { tell(); }); });
    supportSelectMenu->supportSelectListViewManager->Redisp();
}
void SupportSelectRootComponent::chooseFollower(int32_t classPos) {
    auto place = deck()->getUserServantLeaderEntity(classPos);
    auto servant = place ? place->getServantLeaderInfo() : nullptr;
    // Refused with a warning: an empty place, a servant without a valid id, and one to whom the
    // restriction of the quest applies. The screen then stays open for another choice.
    if (!servant || servant->svtId < 1 || servant->getQuestRestriction(deck()->QuestRestriction()))
        return say(SystemSeKind::WARNING);
    say(SystemSeKind::DECIDE);
    // The position in the deck goes back as the chosen class, in contrast to the -1 of leaving
    // without a choice.
    leaveWith(classPos);
}
}
