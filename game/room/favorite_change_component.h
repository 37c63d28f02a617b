#pragma once
// The page on which the player chooses his favourite; he can lock and mark his servants there, too.
#include "game/cards/card_list_view_manager.h"
#include "game/room/my_room_page.h"

namespace game {
class CardMarkTabs;

class FavoriteChangeListViewItem : public CardListViewItem {
public:
    using CardListViewItem::CardListViewItem;
    bool IsBase() const override { return isFavorite; }
    CardNotice Notice() const override; // who has left is darkened
    void setGroup(const ListViewSort& sort) override;
    Key keyOf(ListViewSort& sort) override;
};
class FavoriteChangeListViewManager : public CardListViewManager {
public:
    void CreateList();
    COMPONENT(FavoriteChangeListViewManager)
};

class FavoriteChangeComponent : public MyRoomPage {
public:
    Wired<FavoriteChangeListViewManager> favoriteChangeManager;
    Wired<CardMarkTabs> markTabs;

    Kind kind() const override {
        return {TitleKind::FAVORITE_CHANGE,
                {},
                {5, "MYROOM_MENU_NAME_4", "img_myroom_4", "MYROOM_HELP_FAVORITE_EXPLANATION"}};
    }
    std::string whatIsMissing() const override; // it opens with the first chapter
    Task enter() override;
    Task leave() override;
    COMPONENT(FavoriteChangeComponent)

private:
    Task choose(Ref<UserServantEntity> next);
    void look(const CardListViewItem& row);
};
}
