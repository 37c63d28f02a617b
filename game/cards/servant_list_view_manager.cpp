/*
 * Fills the list of owned cards for one kind at a time. CreateList chooses by kind the options for
 * begin, the table whose cards become rows and the room shown in the title; begin has to come
 * before the rows and finish after them. The row class adds a notice for servants who have left
 * and sorting by party.
 */
#include "game/cards/servant_list_view_manager.h"
#include "game/cards/card_use.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(ServantListViewManager, infoTitleLabel)

CardNotice ServantListViewItem::Notice() const {
    // A row without a UserServant gets NONE; the first test keeps the second from reaching through
    // null.
    bool hasLeft = UserServant() && UserServant()->IsLeave();
    return {hasLeft ? CardNotice::Kind::REFUSED : CardNotice::Kind::NONE, ""};
}
void ServantListViewItem::setGroup(const ListViewSort& sort) {
    CardListViewItem::setGroup(sort);
    // Comes after the base call, so that for PARTY it replaces whatever the base left in
    // sortValue0.
    if (sort.Kind() == ListViewSort::SortKind::PARTY) sortValue0 = IsParty();
}
CardListViewItem::Key ServantListViewItem::keyOf(ListViewSort& sort) {
    // Command codes take the base key even when the sort is PARTY.
    if (sort.Kind() == ListViewSort::SortKind::PARTY && !IsCommandCode()) return {PartyIndex(), levelLabel()};
    return CardListViewItem::keyOf(sort);
}

void ServantListViewManager::CreateList(Kind kind, const Ref<EventUpValSetupInfo>& setupInfo) {
    using List = ListViewSort::ListKind;
    using Filters = ServantFilterSelectMenu::Kind;
    using Sorts = ServantSortSelectMenu::Kind;
    // Settings are stored by the kind's number plus one: SERVANT is 0 and gives "Servant1",
    // COMMAND_CODE is 3 and gives "Servant4". Reordering the enum would tie stored settings to
    // another list.
    auto saveKey = SORT_SAVE_KEY + std::to_string(int32_t(kind) + 1);
    auto player = UserGameMaster::getSelfUserGame();
    const CardUse use;
    auto addAll = [&](const auto& cards) {
        for (auto& card : cards) add<ServantListViewItem>(card, use);
    };
    auto finish = [this](const char* caption, int32_t room) {
        CardListViewManager::finish(room);
        auto words = text(caption); // none where the tabs say it already
        if (!words.empty()) words += "　" + LocalizationManager::Format("SUM_INFO", ItemSum(), room);
        if (infoTitleLabel) infoTitleLabel->text(words);
    };
    switch (kind) {
    case Kind::SERVANT:
        begin({.saveKey = saveKey, .filterMenu = Filters::SERVANT_KEEP, .events = setupInfo});
        addAll(table<UserServantMaster>().getKeepServantList());
        return finish("SERVANT_TAKE", player ? player->svtKeep : 0);
    case Kind::SERVANT_EQUIP:
        begin({.saveKey = saveKey,
               .kind = List::SERVANT_EQUIP,
               .filterMenu = Filters::SERVANT_EQUIP,
               .sortMenu = Sorts::SERVANT_EQUIP_NORMAL_SELECT,
               .events = setupInfo});
        addAll(table<UserServantMaster>().getKeepServantEquipList());
        return finish("SERVANT_EQUIP_TAKE", player ? player->svtEquipKeep : 0);
    case Kind::COMMAND_CODE:
        begin({.saveKey = saveKey,
               .kind = List::COMMAND_CODE,
               .sort = ListViewSort::SortKind::RARITY,
               .filterMenu = Filters::COMMANDCODE,
               .sortMenu = Sorts::COMMAND_CODE_SELECT,
               .emptyText = "COMMAND_CODE_EMPTY"});
        addAll(table<UserCommandCodeMaster>().getList());
        return finish("COMMAND_CODE_TAKE", player ? player->CommandCodeKeep() : 0);
    case Kind::SERVANT_COSTUME: break; // costumes belong to their servants
    }
    // Only SERVANT_COSTUME gets here: the list is begun and finished without a row.
    begin({.saveKey = saveKey, .emptyText = "SERVANT_ALL_EMPTY"});
    CardListViewManager::finish();
}
}
