/*
 * Lists the player's servants and lets him make one of them his favourite. enter() builds the list
 * and hands it to the mark tabs with two callbacks, one that leads to choose() and one that leads
 * to look(). Both hold the room while their dialog is open, and both build the list again when
 * something may have changed. leave() first lets the mark tabs finish their request, and only then
 * destroys the list.
 */
#include "game/room/favorite_change_component.h"
#include "engine/core/answer.h"
#include "game/boot/opening_movie_data.h"
#include "game/cards/card_mark_tabs.h"
#include "game/cards/card_use.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/net/reply.h"
#include "game/room/my_room_control.h"
#include "game/room/my_room_favourite.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(FavoriteChangeListViewManager)
FIELDS(FavoriteChangeComponent, favoriteChangeManager, markTabs)

CardNotice FavoriteChangeListViewItem::Notice() const {
    using Kind = CardNotice::Kind;
    // Two facts give four cases. The favourite always has his text, but is refused only if he has
    // left; anybody else has a notice only if he has left.
    bool hasLeft = UserServant()->IsLeave();
    if (IsFavorite()) return {hasLeft ? Kind::REFUSED : Kind::TOLD, text("MYROOM_FAVORITE_STATUS")};
    return hasLeft ? CardNotice{Kind::REFUSED, text("SELECT_CANNOT")} : CardNotice();
}
void FavoriteChangeListViewItem::setGroup(const ListViewSort& sort) {
    CardListViewItem::setGroup(sort);
    // After the base class, so that this value has the last word for the favourite.
    if (IsBase()) sortValue0 = ChosenBeforeMarked;
}
CardListViewItem::Key FavoriteChangeListViewItem::keyOf(ListViewSort& sort) {
    if (sort.Kind() == ListViewSort::SortKind::CLASS) sortValue2 = Level(); // the strongest of each class first
    return CardListViewItem::keyOf(sort);
}
void FavoriteChangeListViewManager::CreateList() {
    begin({.saveKey = "FavoriteChange1", .filterMenu = ServantFilterSelectMenu::Kind::SERVANT});
    const CardUse use;
    for (auto& servant : table<UserServantMaster>().getOrganizationList())
        add<FavoriteChangeListViewItem>(servant, use);
    finish(UserGameMaster::getSelfUserGame()->svtKeep);
}

// An empty result means that nothing is missing and the page can open. Otherwise the text names
// the first war, or leaves the name blank if the table has no such war.
std::string FavoriteChangeComponent::whatIsMissing() const {
    if (TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_FAVORITE2)) return {};
    auto war = table<WarMaster>().getEntityFromId(OpeningMovieData::GetFirstWarId());
    return LocalizationManager::Format("MYROOM_MENU_FAVORITE_INFO_TXT", war ? war->longName : "");
}
Task FavoriteChangeComponent::enter() {
    favoriteChangeManager->CreateList();
    markTabs->Open(
        *favoriteChangeManager,
        [this](auto& row) {
            if (room().isHeld()) return;
            // The present favourite and those who have left can't be chosen. These are the same
            // rows for which Notice() has something to say.
            bool isPossible = !row.IsFavorite() && !row.UserServant()->IsLeave();
            SoundManager::playSystemSe(isPossible ? SystemSeKind::DECIDE : SystemSeKind::WARNING);
            if (isPossible) run(choose(row.UserServant()));
        },
        [this](auto& row) { look(row); });
    markTabs->IsInput(true);
    co_return;
}
Task FavoriteChangeComponent::leave() {
    // The list has to outlive this request, so its end is awaited before DestroyList().
    co_await answer<Told>([this](auto tell) { markTabs->StatusRequest(tell); });
    favoriteChangeManager->DestroyList();
    room().get<MyRoomFavourite>()->Changed();
}
// Asks with the present and the new favourite side by side, then sends the choice. The lambdas may
// capture by reference, since the coroutine and its variables stay alive while it waits for the
// answers.
Task FavoriteChangeComponent::choose(Ref<UserServantEntity> next) {
    auto holding = room().hold();
    auto now = table<UserServantMaster>().getEntityFromId(UserGameMaster::getSelfUserGame()->favoriteUserSvtId);
    // A no ends it here, with nothing sent and the list as it was.
    if (!co_await answer<bool>([&](auto tell) { ServantStatusDialog::AskForFavorite(now, next, tell); })) co_return;
    co_await answer<Reply>([&](auto tell) { MyRoomFavourite::Choose(*next, tell); });
    favoriteChangeManager->CreateList(); // the new one stands first
}
void FavoriteChangeComponent::look(const CardListViewItem& row) {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The hold travels inside the callback, so the room stays held after look() has returned,
    // until the dialog lets go of the callback. whileAlive() is there because the answer can come
    // when the page is gone.
    std::function<void(bool, int32_t)> seen = whileAlive([this, holding = room().hold()](bool isModify, int32_t quest) {
        if (isModify) favoriteChangeManager->CreateList();
        CommonUI::Instance()->CloseServantStatusDialog();
        // Only a quest above 0 leads away from the room; 0 just closes the dialog.
        if (quest > 0) MeridelSceneManager::transitionScene(SceneList::Type::Terminal);
    });
    CommonUI::Instance()->OpenServantStatusDialog(ServantStatusDialog::Kind::NORMAL, row.UserServant(), seen);
}
}
