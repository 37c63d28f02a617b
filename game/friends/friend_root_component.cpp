/*
 * Runs the friends' screen: its three tabs, the lock mode, the search by code and the operations
 * on other players. Locks and hidden messages are changed in the rows first and are sent by store
 * before the player changes tab or mode, operates on somebody or leaves. Longer work runs as a
 * task kept in acting, and most taps are ignored while it runs. After an operation showTab builds
 * the list again from the tables, so a change not stored by then would be lost with the old rows.
 */
#include "game/friends/friend_root_component.h"
#include "engine/core/answer.h"
#include "engine/view/text.h"
#include "game/assets/atlas_manager.h"
#include "game/common/ui/notice_number_component.h"
#include "game/friends/friend_operation.h"
#include "game/friends/friend_search_menu.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/firend_lock_sync_request.h"
#include "game/net/requests/friend_message_hide_sync_request.h"
#include "game/net/requests/friend_top_request.h"
#include "game/net/requests/profile_top_request.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/list/class_button_control.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(FriendRootComponent, titleInfo, operationItemListViewManager, friendSearchMenu, friendSearchResultMenu,
       classButtonControl, friendCountLabel, followCountLabel, helpLabel, sentOffersLabel, noticeNumber,
       tabFriendButton, tabOfferedButton, tabSearchButton, modeUserDetailButton, modeEditLockButton, sentOffersButton,
       modeButtonParent)
CALLABLE(FriendRootComponent, OnClickTabFriend, OnClickTabOffered, OnClickTabSearch, OnClickSentOffers,
         OnClickModeUserDetail, OnClickModeEditLock, OnClickHelp, afterMainMenubarSelect, ChangeSelectedScene,
         TerminalScene)

using Kind = FriendStatus::Kind;
using OpenType = EventTutorialMaster::OpenType;
static void say(SystemSeKind sound) { SoundManager::playSystemSe(sound); }
static int32_t sumOf(Kind kind) { return table<TblFriendMaser>().GetSum(int32_t(kind)); }

// ---- the way in
void FriendRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    constexpr int32_t BarDepth = 39; // below all questions
    setMainMenuBar(int32_t(MainMenuBar::Kind::FRIEND), BarDepth);
    titleInfo->SetBackBtnAct(whileAlive([this] {
        if (isActing()) return;
        // The event for going back is sent only once the changes are stored; if that fails, the
        // player stays here.
        storeAnd([this] { titleInfo->sendEvent("CLICK_BACK"); });
    }));
    // The chosen class goes to both the list and the search result, so they show the same place
    // whichever tab is open.
    classButtonControl->init(whileAlive([this](int32_t classPos) {
                                 say(SystemSeKind::DECIDE);
                                 operationItemListViewManager->SetClassId(classPos);
                                 friendSearchResultMenu->changeClass(classPos);
                             }),
                             0, 0, false);
    // The rows and the search result share this start, so an operation takes the same steps from
    // either of them.
    auto begin = [this](const FriendOperation& operation, const Player& player) {
        if (!isActing()) acting = run(operate(&operation, player));
    };
    operationItemListViewManager->onTap = [this](Item& row) { tap(row); };
    operationItemListViewManager->onOperation = friendSearchResultMenu->onOperation = begin;
    friendSearchMenu->onSearch = [this](const std::string& friendCode) {
        if (!isActing()) acting = run(search(friendCode));
    };
    MeridelSceneManager::endInitialize(this);
}
void FriendRootComponent::beginStartUp() {
    // Switched off again in beginFinish; the two calls belong together.
    RandomLimitCountManager::EnableRandomLimitCount(true);
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    titleInfo->setTitleInfo(myFSM, TitleInfoControl::BackKind::BACK, TitleInfoControl::TitleKind::FRIEND);
    currentModeKind = ModeKind::USER_DETAIL;
    isShowingSent = false;
    auto shown = [this](const std::string&) { // whatever it says: the screen shows what is known
        chooseTab();
        showTab();
        SceneRootComponent::beginStartUp();
    };
    // First the atlas, then the request, then the tab, because chooseTab counts what the reply has
    // put into the tables. Each step is dropped if the screen is gone by then.
    AtlasManager::LoadOutGameAtlas(
        whileAlive([this, shown] { NetworkManager::getRequest<FriendTopRequest>(whileAlive(shown))->beginRequest(); }));
}
void FriendRootComponent::chooseTab() {
    // Only an undecided tab is chosen here, so one that is already set is kept.
    if (tabKind != TabKind::DEFAULT) return;
    bool isAsked = sumOf(Kind::OFFERED) > 0;
    bool hasSomebody = sumOf(Kind::FRIEND) > 0 || table<UserFollowMaster>().GetFollowSum() > 0;
    // Open offers come first, then friends or followed players: with no offers and two followed
    // players, it is the friends' tab; with nobody at all, the search.
    tabKind = isAsked ? TabKind::OFFERED : hasSomebody ? TabKind::FRIEND : TabKind::SEARCH;
    if (tabKind != TabKind::SEARCH) EventTutorialMaster::CheckTutorial(-1, OpenType::ON_FOLLOW, nullptr);
}
void FriendRootComponent::beginResume(const Ref<Record>&) { // from somebody's supports: all is as it was
    resumeMainMenuBar();
    CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
}
void FriendRootComponent::beginFinish() {
    // The task has to end before the list does, as store keeps plain pointers to its rows while it
    // waits for a reply.
    stop(acting);
    operationItemListViewManager->DestroyList();
    friendSearchMenu->Init();
    friendSearchResultMenu->Init();
    RandomLimitCountManager::EnableRandomLimitCount(false);
}

// ---- what is shown
void FriendRootComponent::showTab() {
    // The chosen tab takes no touches, so it can't be chosen again.
    auto mark = [](UICommonButton& button, bool isChosen) {
        button.get<Sprite>()->spriteName(isChosen ? "tab_on" : "tab");
        button.SetColliderEnable(!isChosen, true);
    };
    mark(*tabFriendButton, tabKind == TabKind::FRIEND);
    mark(*tabOfferedButton, tabKind == TabKind::OFFERED);
    mark(*tabSearchButton, tabKind == TabKind::SEARCH);
    bool isSearch = tabKind == TabKind::SEARCH;
    operationItemListViewManager->gameObject().isActive(!isSearch);
    // A search result doesn't outlast a change of tab, nor an operation that ends in showTab.
    friendSearchResultMenu->Init();
    if (isSearch) {
        operationItemListViewManager->DestroyList();
        friendSearchMenu->Open();
    } else {
        friendSearchMenu->Init();
        auto kind = tabKind == TabKind::FRIEND ? Kind::FRIEND : isShowingSent ? Kind::OFFER : Kind::OFFERED;
        // The manager keeps the scroll position if the kind is the same as before, so calling this
        // after an operation doesn't throw the player back to the top.
        operationItemListViewManager->CreateList(kind, classButtonControl->GetCursorPos());
    }
    showCounts();
}
// Sets the numbers and mode buttons without touching the list, so a change of mode needs nothing
// more than this.
void FriendRootComponent::showCounts() {
    auto player = UserGameMaster::getSelfUserGame();
    auto friends = sumOf(Kind::FRIEND), follows = table<UserFollowMaster>().GetFollowSum();
    friendCountLabel->text(
        LocalizationManager::Format("FRIEND_SHOW_INFOMATION", friends, player ? player->friendKeep : 0));
    followCountLabel->text(LocalizationManager::Format("FRIEND_SHOW_INFOMATION", follows, BalanceConfig::FollowNum));
    noticeNumber->SetNumber(sumOf(Kind::OFFERED));
    sentOffersButton->gameObject().isActive(tabKind == TabKind::OFFERED);
    sentOffersLabel->text(text(isShowingSent ? "FRIEND_SHOW_OFFERED" : "FRIEND_SHOW_OFFER"));

    bool hasNobody = friends + follows == 0;
    // With nobody left to lock, as after removing the last friend, the mode falls back before the
    // buttons are drawn from it.
    if (hasNobody) currentModeKind = ModeKind::USER_DETAIL;
    bool isLocking = currentModeKind == ModeKind::EDIT_LOCK;
    modeButtonParent->isActive(tabKind == TabKind::FRIEND);
    modeUserDetailButton->get<Sprite>()->spriteName(isLocking ? "tab" : "tab_on");
    modeEditLockButton->get<Sprite>()->spriteName(isLocking ? "tab_on" : "tab");
    modeEditLockButton->SetEnable(!hasNobody);
    helpLabel->text(text(isLocking && tabKind == TabKind::FRIEND ? "FRIEND_LOCK_HELP_TEXT" : "FRIEND_HELP_TEXT"));
}

// ---- what the player does
bool FriendRootComponent::isActing() const { return MeridelSceneManager::isBusy() || world().jobs.isRunning(acting); }
void FriendRootComponent::changeTab(TabKind tab) {
    if (isActing() || tab == tabKind) return;
    say(SystemSeKind::DECIDE);
    // The tab changes only after storing, as the rows that hold the changes are replaced or
    // destroyed by showTab.
    storeAnd([this, tab] {
        tabKind = tab;
        isShowingSent = false;
        showTab();
    });
}
void FriendRootComponent::OnClickSentOffers() {
    if (isActing()) return;
    say(SystemSeKind::DECIDE);
    // Needs no storing: this button is seen only on the tab of offers, where neither locks nor
    // messages can be switched.
    isShowingSent = !isShowingSent;
    showTab();
}
void FriendRootComponent::setMode(ModeKind mode) {
    if (isActing() || mode == currentModeKind) return;
    say(SystemSeKind::DECIDE);
    // Leaving the lock mode sends the locks set in it. If that fails, the mode stays as it was.
    storeAnd([this, mode] {
        currentModeKind = mode;
        showCounts();
    });
}
void FriendRootComponent::OnClickHelp() {
    say(SystemSeKind::DECIDE);
    EventTutorialMaster::ShowTutorialWithoutCheck(-1, OpenType::ON_FOLLOW, nullptr);
}
void FriendRootComponent::tap(Item& row) {
    if (isActing()) return;
    // In the lock mode a tap only switches the lock in the row; store finds it later by comparing
    // with the table.
    if (currentModeKind == ModeKind::EDIT_LOCK && tabKind == TabKind::FRIEND) {
        say(SystemSeKind::LOCK);
        row.isLocked = !row.isLocked;
        return operationItemListViewManager->refresh();
    }
    auto leader = row.ServantLeader();
    say(leader ? SystemSeKind::DECIDE : SystemSeKind::WARNING);
    // An empty place has no servant to show, so the tap ends with the warning sound.
    if (!leader) return;
    using Status = ServantStatusDialog::Kind;
    std::function<void(bool)> ended = whileAlive([this](bool) {
        operationItemListViewManager->refresh(); // he isn't new any more
        CommonUI::Instance()->CloseServantStatusDialog();
    });
    CommonUI::Instance()->OpenServantStatusDialog(tabKind == TabKind::FRIEND ? Status::FRIEND : Status::FOLLOWER,
                                                  leader, ended);
}

// ---- what waits to be stored
void FriendRootComponent::storeAnd(std::function<void()> then) {
    // Carries on only after success, which includes the case that nothing had changed.
    acting = run(store([then](bool isStored) {
        if (isStored) then();
    }));
}
// Sends changed messages first and then changed locks, each only if a row differs from the table.
// It calls then once at the end with the outcome, also when there was nothing to send, so callers
// can rely on an answer.
Task FriendRootComponent::store(std::function<void(bool)> then) {
    auto rows = operationItemListViewManager->rows();
    // Gathers the ids of all rows that pass the test, not just of the changed ones, because the
    // requests take whole lists. With A and B shown and C hidden, hiding B sends B and C as hidden
    // and A as shown.
    auto idsOf = [&](auto test) {
        std::vector<int64_t> ids;
        for (auto row : rows) {
            if (test(*row)) ids.push_back(row->GameUser()->userId);
        }
        return List<int64_t>(std::move(ids));
    };
    bool isStored = true, isSent = false;
    if (std::ranges::any_of(rows, &Item::isMessageChanged)) {
        auto all = [&](bool isShown) {
            return idsOf([&](Item& row) { return row.kind() == Kind::FRIEND && row.isMessageShown == isShown; });
        };
        isSent = true;
        isStored = bool(co_await replyTo<FriendMessageHideSyncRequest>(all(false), all(true)));
    }
    // Locks wait for the messages to succeed; after a failure there, they aren't sent.
    if (isStored && std::ranges::any_of(rows, &Item::isLockChanged)) {
        auto all = [&](Kind kind, bool isLocked) {
            return idsOf([&](Item& row) { return row.kind() == kind && row.isLocked == isLocked; });
        };
        isSent = true;
        isStored = bool(co_await replyTo<FirendLockSyncRequest>(all(Kind::FRIEND, true), all(Kind::FRIEND, false),
                                                                all(Kind::FOLLOW, true), all(Kind::FOLLOW, false)));
    }
    if (isSent) {
        // Even after a failed request the rows take the table's values again, so a switch that the
        // table doesn't hold jumps back on the screen.
        for (auto row : rows) row->refresh();
        operationItemListViewManager->refresh();
    }
    then(isStored);
}

// ---- others
Task FriendRootComponent::search(std::string friendCode) {
    // The code is taken by value, since it is still needed after the wait, when the caller's
    // string may be gone.
    say(SystemSeKind::DECIDE);
    friendSearchResultMenu->Init();
    auto reply = co_await answer<Reply>(
        [&](auto tell) { NetworkManager::getRequest<ProfileTopRequest>(tell)->beginRequestFriendCode(friendCode); });
    auto found = table<OtherUserGameMaster>().GetFriendCodeList(friendCode);
    if (!reply) co_return; // he has been told
    if (found.empty()) {
        auto self = UserGameMaster::getSelfUserGame();
        // An empty result has two meanings with a text for each: the player typed his own code, or
        // nobody has this one.
        bool isOwn = self && self->friendCode == friendCode;
        CommonUI::Instance()->OpenNotificationDialog(
            {}, text(isOwn ? "FRIEND_SEARCH_OWN_CODE" : "FRIEND_NO_SEARCH_MESSAGE"), nullptr,
            {.close = text("FRIEND_NO_SEARCH_CLOSE"), .canMaskTouchClose = true});
        co_return;
    }
    // Done before the result opens, as the list does it for its own players before showing them.
    found[0]->ChangeLimitCountBySpoilerProtection();
    friendSearchResultMenu->Open(found[0], classButtonControl->GetCursorPos());
    EventTutorialMaster::CheckTutorial(-1, OpenType::USER_SEARCH_SUCCESS, nullptr);
}
bool FriendRootComponent::hasRoom(const FriendOperation& operation, const Player& player) const {
    // Gives false each time, so a check can show its notice and return the refusal in one
    // expression.
    auto refuse = [](const std::string& title, const std::string& message, const std::string& close = {}) {
        CommonUI::Instance()->OpenNotificationDialog(title, message, nullptr,
                                                     {.close = close, .canMaskTouchClose = true});
        return false;
    };
    // True while there is room, whatever its name suggests: 29 of 30 passes silently, while 30 of
    // 30 shows the notice and gives false.
    auto isFull = [&](const std::string& key, int32_t count, int32_t most) {
        return count < most ||
               refuse({}, LocalizationManager::Format(key + "_MESSAGE", count, most), text(key + "_CLOSE"));
    };
    auto& followed = table<UserFollowMaster>();
    switch (operation.limit) {
    case FriendOperation::Limit::None: return true;
    case FriendOperation::Limit::Friends:
        return isFull("FRIEND_MAX_FRIEND", sumOf(Kind::FRIEND), UserGameMaster::getSelfUserGame()->friendKeep);
    case FriendOperation::Limit::Follows:
        // Asked before the count, so somebody already followed gets that notice even when the list
        // is full.
        if (followed.IsFollowUser(player->userId))
            return refuse(text("ALREADY_FOLLOWED_TITLE"), text("ALREADY_FOLLOWED_MESSAGE"));
        return isFull("FOLLOW_MAX", followed.GetFollowSum(), BalanceConfig::FollowNum);
    }
    return true;
}
// Checks the room, asks the player, stores open changes and only then sends the operation; each
// step can end it. The player is held by value, since the row he came from may be replaced during
// the waits.
Task FriendRootComponent::operate(const FriendOperation* operation, Player player) {
    say(SystemSeKind::DECIDE);
    if (!hasRoom(*operation, player)) co_return;
    std::string key = operation->textKey;
    // All words come from the operation's key, as in FRIEND_REMOVE_MESSAGE. The name is stripped
    // of markup so that it can't change how the question is drawn.
    bool isWanted =
        co_await askPlayer({}, LocalizationManager::Format(key + "_MESSAGE", withoutMarkup(player->userName)),
                           {.decide = text(key + "_DECIDE"),
                            .cancel = text(key + "_CANCEL"),
                            .isDecideSe = true,
                            .canMaskTouchClose = true});
    if (!isWanted) co_return;
    bool isStored = false;
    // Must come before the request, as showTab builds new rows at the end. The reference to the
    // local is valid because this task waits until store has finished.
    co_await store([&isStored](bool isSo) { isStored = isSo; });
    if (!isStored) co_return;
    auto reply = co_await answer<Reply>([&](auto tell) { operation->send(player->userId, tell); });
    bool isDone(reply);
    if (isDone) {
        auto record = JsonManager::getDictionary(reply.text());
        auto told = record.find("message");
        auto message = told ? told->text() : "";
        // The server's message is optional; the screen changes only after the player has closed
        // it.
        if (!message.empty()) co_await tellPlayer({}, message, {.sound = SystemSeKind::DECIDE});
    }
    // Other sides change too: a refused offer may have been withdrawn.
    if (!isDone || operation == &FriendOperation::removeFollow) co_await replyTo<FriendTopRequest>();
    MainMenuBar::UpdateNoticeNumber();
    // After a failure on the search tab the result stays open, so the player can try again;
    // showTab would close it.
    if (isDone || tabKind != TabKind::SEARCH) showTab();
}

// ---- the ways out
void FriendRootComponent::afterMainMenubarSelect() {
    // Unlike storeAnd, this reports both outcomes, so the state machine hears of a failure too and
    // isn't left waiting.
    acting = run(store([this](bool isStored) { sendMessage(isStored ? "REQUEST_OK" : "REQUEST_NG"); }));
}
void FriendRootComponent::ChangeSelectedScene() { MainMenuBarBase::Instance()->ChangeSelectedScene(); }
void FriendRootComponent::TerminalScene() {
    MeridelSceneManager::transitionScene(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK);
}
}
