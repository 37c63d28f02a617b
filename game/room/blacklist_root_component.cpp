/*
 * Shows two lists of other players, the refused and the blocked, and moves a player from one to
 * the other. enter() connects the button of a row with change(), asks for the offers that still
 * wait and draws the first tab. Every tap on a tab and every request that succeeds ends in
 * modeChange(), which builds both lists anew from the user tables. No row is ever patched in
 * place: who has changed sides turns up in the other list at the next rebuild. While change() asks
 * and sends, it holds the room, and the tap handlers here do nothing.
 */
#include "game/room/blacklist_root_component.h"
#include "engine/view/text.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/blacklist_regist_request.h"
#include "game/net/requests/blacklist_remove_request.h"
#include "game/net/requests/blacklist_top_request.h"
#include "game/room/my_room_control.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/friend_icon.h"
#include "game/userdata/friends.h"

namespace game {
FIELDS(BlacklistListViewObject, friendIcon, operationLabel, endSpace)
CALLABLE(BlacklistListViewObject, OnClickOperation)
FIELDS(BlacklistListViewManager)
FIELDS(BlacklistRootComponent, listViewManager, friendHistoryTabButton, blackListTabButton, registCntLabel,
       listExplanationLabel, helpLabel)
CALLABLE(BlacklistRootComponent, clickFriendHistoryTabButton, clickBlacklistTabButton)

// ---- the list
void BlacklistListViewObject::OnClickOperation() {
    auto list = static_cast<BlacklistListViewManager*>(Manager());
    // A cell without a row, or a list that no page has given an onOperation yet, ignores the tap.
    if (auto row = GetItem<BlacklistListViewItem>(); row && list->onOperation) list->onOperation(*row);
}
void BlacklistListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    auto& cell = static_cast<BlacklistListViewObject&>(obj);
    auto& row = static_cast<BlacklistListViewItem&>(item);
    cell.friendIcon->Set(row.player, true, 0, OtherUserGameEntity::ReturnSupportServantType::MainQuest,
                         Follower::Type::NOT_FRIEND);
    cell.friendIcon->loginDataLabel->text(
        LocalizationManager::Format(row.isBlocked ? "BLACKLIST_BLOCKED_BEFORE" : "BLACKLIST_REFUSED_BEFORE",
                                    LocalizationManager::GetBeforeTime(row.since)));
    cell.operationLabel->text(text(row.isBlocked ? "BLACKLIST_REMOVE_BUTTON" : "BLACKLIST_REGIST_BUTTON"));
    cell.endSpace->isActive(row.IsTerminationSpace());
}
void BlacklistListViewManager::CreateList(const std::vector<UnwantedPlayer>& players, bool isBlocked) {
    emptyMessageLabel->text(text(isBlocked ? "BLACKLIST_EMPTY_MESSAGE" : "BLACKLIST_FRIEND_HISTORY_EMPTY_MESSAGE"));
    ListViewManager::CreateList(int32_t(players.size()));
    // ItemSum() is taken before the row is added, so the rows get 0, 1, 2 and so on as their
    // index.
    for (auto& player : players) itemList.add(make<BlacklistListViewItem>(ItemSum(), player, isBlocked));
    constexpr int32_t Many = 3; // so many that the menu bar's button covers the last one
    SortItem(-1, false, Many);
}

// ---- the page
Task BlacklistRootComponent::enter() {
    listViewManager->onOperation = [this](auto& row) {
        // hasRoom() stands last because it opens a dialog when the blacklist is full. It is asked
        // only for somebody who is to be blocked; unblocking needs no room.
        if (room().isHeld() || (!row.isBlocked && !hasRoom())) return;
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        // change() takes the player and the flag by value. It has to, since its modeChange()
        // rebuilds the list to which this row belongs.
        run(change(row.player, row.isBlocked));
    };
    auto reply = co_await replyTo<BlacklistTopRequest>();
    // Emptied first, so that a second visit doesn't append to the offers of the first. If the
    // request fails or names no offers, the list stays empty and change() asks everybody the
    // question without a waiting offer.
    friendOfferList.clear();
    auto top = reply ? JsonManager::getDictionary(reply.text()) : Value();
    if (auto offers = top ? top.find("friendOfferList") : nullptr; offers && offers->isArray())
        for (auto& id : offers->items()) friendOfferList.push_back(id.asInt());
    modeChange(MODE::FRIEND_HISTORY);
}
Task BlacklistRootComponent::leave() {
    listViewManager->DestroyList();
    co_return;
}
void BlacklistRootComponent::changeTab(MODE mode) {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    modeChange(mode);
}
// Turns table rows into players, the newest first, each player once. The rows come by value
// because they are sorted here. Since duplicates are dropped after sorting, the latest date wins:
// with A at 100, B at 200 and A at 300 the order is A 300, B 200, A 100, and the last one is left
// out. Players of whom the table of other users knows nothing are left out, too.
template<class Row> static std::vector<UnwantedPlayer> playersOf(std::vector<Ref<Row>> rows) {
    std::ranges::stable_sort(rows, std::greater(), [](auto& row) { return row->createdAt; });
    std::vector<UnwantedPlayer> players;
    for (auto& row : rows) {
        auto player = table<OtherUserGameMaster>().getEntityFromId(row->getOtherUserId());
        if (!player || std::ranges::count(players, player, &UnwantedPlayer::player)) continue;
        player->ChangeLimitCountBySpoilerProtection();
        players.push_back({player, row->createdAt});
    }
    return players;
}
// Both lists are built whichever tab is shown, as the history needs to know who is blocked.
void BlacklistRootComponent::modeChange(MODE mode) {
    bool isBlocked = mode == MODE::BLACKLIST;
    auto& blacklist = table<UserBlacklistMaster>();
    auto blocked = playersOf(blacklist.getEntitys()),
         history = playersOf(table<UserFriendRequestHistoryMaster>().getEntitys());
    // Nobody stands in both lists. Blocking takes a player out of the history though his request
    // row remains, and unblocking lets him appear there again.
    std::erase_if(history,
                  [&](auto& refused) { return std::ranges::count(blocked, refused.player, &UnwantedPlayer::player); });
    // Cut only after the blocked ones are gone, so that they use up no places. With a limit of 2,
    // refusals at 30, 20 and 10 and the one of 20 blocked, 30 and 10 remain; cutting first would
    // leave 30 alone.
    if (auto most = size_t(BalanceConfig::MaxFriendHistoryNum); history.size() > most) history.resize(most);
    friendHistoryTabButton->spriteName(isBlocked ? "tab" : "tab_on");
    blackListTabButton->spriteName(isBlocked ? "tab_on" : "tab");
    // Counts the rows of the table, as hasRoom() does, and not the players listed, who can be
    // fewer.
    registCntLabel->text(LocalizationManager::Format("FRIEND_SHOW_INFOMATION", blacklist.getEntitys().size(),
                                                     BalanceConfig::MaxBlackListNum));
    listExplanationLabel->text(text(isBlocked ? "BLACKLIST_EXPLANATION_2" : "BLACKLIST_EXPLANATION_1"));
    helpLabel->text(text("BLACKLIST_HELP_TEXT"));
    listViewManager->CreateList(isBlocked ? blocked : history, isBlocked);
}
// More than a query: at the limit it also opens the warning. A count equal to the limit is already
// full, so with a limit of 50 the 50th can still be added and the 51st can't.
bool BlacklistRootComponent::hasRoom() const {
    auto count = int32_t(table<UserBlacklistMaster>().getEntitys().size());
    if (count < BalanceConfig::MaxBlackListNum) return true;
    CommonUI::Instance()->OpenWarningDialog(
        text("BLACKLIST_REGIST_MAX_TITLE"),
        LocalizationManager::Format("BLACKLIST_REGIST_MAX_MESSAGE", count, BalanceConfig::MaxBlackListNum));
    return false;
}
Task BlacklistRootComponent::change(Ref<OtherUserGameEntity> player, bool isBlocked) {
    // Lives until the coroutine ends and so spans both the question and the request.
    auto holding = room().hold();
    bool isWaiting = std::ranges::find(friendOfferList, player->userId) != friendOfferList.end();
    auto question = isBlocked
                        ? text("BLACKLIST_REGIST_CANCEL")
                        : text(isWaiting ? "BLACKLIST_REGIST_NORMAL_MESSAGE_2" : "BLACKLIST_REGIST_NORMAL_MESSAGE_1") +
                              "\n" + text("BLACKLIST_REGIST_NORMAL_MESSAGE_3");
    if (!co_await askPlayer(withoutMarkup(player->userName), question)) co_return;
    bool isDone = isBlocked ? bool(co_await replyTo<BlacklistRemoveRequest>(player->userId))
                            : bool(co_await replyTo<BlacklistRegistRequest>(player->userId));
    // The row came from the tab of its own kind, so this redraws the tab on which the player is.
    // It calls modeChange() and not changeTab(), which would return at once while the room is
    // held. After a failure the list stays as it was.
    if (isDone) modeChange(isBlocked ? MODE::BLACKLIST : MODE::FRIEND_HISTORY);
}
}
