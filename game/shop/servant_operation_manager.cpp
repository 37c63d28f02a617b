/*
 * Keeps three pick lists that share one selection, decides which cards may go into it, and shows
 * what they bring. ServantOperationManager::CreateList links the lists, sets the common limit and
 * fills them; each selection then comes back through onSelect to RefrashListDisp, which adds up
 * the prices. Cards refuse themselves through Notice, while the list refuses by number, through
 * IsSelectEnable and the companions it counts. The linking has to come first, because totals are
 * read from servantList alone.
 */
#include "game/shop/servant_operation_manager.h"
#include "game/cards/card_use.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantOperationListViewManager)
FIELDS(ServantOperationManager, servantList, servantEquipList, commandCodeList, qpDataLabel, mpDataLabel, rpDataLabel,
       selectDoneLabel, allReleaseButton, decideButton)

// ---- a card
bool ServantOperationListViewItem::IsCompanion() const {
    // False for a card without a Servant, such as a command code, so these never count towards the
    // one who must stay.
    return Servant() && Servant()->IsOrganization() && !keptBy({Keep::HEROINE, Keep::EVENT_JOIN});
}
bool ServantOperationListViewItem::IsCanNotLock() const { return UserServant() && UserServant()->IsLeave(); }
CardNotice ServantOperationListViewItem::Notice() const {
    // The first reason found is the one he reads, so the order ranks them: a locked servant in a
    // party is refused for the lock, not for the party. IsCanNotSelect rests on this too, so each
    // reason added here also bars the card from selection.
    auto reason = keptBy({Keep::EVENT_JOIN, Keep::HEROINE, Keep::CHOICE});
    if (!reason && Servant() && Servant()->IsFriendShipSvtEquip()) reason = "NONSELECT_MATERIAL";
    if (!reason) reason = keptBy({Keep::LOCK, Keep::FAVORITE, Keep::ATTACHED});
    if (!reason && !IsServantEquip()) reason = keptBy({Keep::PARTY, Keep::SUPPORT}); // worn equipment is asked about
    return reason ? CardNotice{CardNotice::Kind::REFUSED, text(reason)} : CardNotice{};
}
// What can be sold stands before what must stay.
void ServantOperationListViewItem::setGroup(const ListViewSort& sort) {
    bool isMarked = IsDispChoice() && sort.IsChoiceSort();
    if (!sort.IsSmartSort()) {
        sortValue0 = isMarked ? -10 : 0;
    } else if (isMarked) {
        sortValue0 = -70;
        sortValue0B = -10;
    } else {
        bool isKeepsake = Servant() && Servant()->IsFriendShipSvtEquip();
        // The first match wins and 0 marks what can go: an unlocked favourite in a party gets -30,
        // not -50. Equipment is settled before the party test, so worn equipment stays at 0, in
        // line with Notice.
        sortValue0 = IsDispLock() || isKeepsake                  ? -10
                     : IsDispChoice()                            ? -20
                     : IsServantEquip()                          ? 0
                     : IsParty()                                 ? -30
                     : keptBy({Keep::HEROINE, Keep::EVENT_JOIN}) ? -40
                     : IsFavorite()                              ? -50
                     : IsUseSupport()                            ? -60
                                                                 : 0;
    }
}

// ---- a list
void ServantOperationListViewManager::CreateList(Kind kind, int32_t most) {
    using List = ListViewSort::ListKind;
    using Filters = ServantFilterSelectMenu::Kind;
    using Sorts = ServantSortSelectMenu::Kind;
    // Indexed by Kind, so the entries must keep the order of the enum.
    static constexpr struct {
        const char* saveKey;
        List list;
        ListViewSort::SortKind sort;
        Filters filters;
        Sorts sorts;
        const char* empty;
    } kinds[] = {{"ServantOperation1", List::SERVANT, ListViewSort::SortKind::LEVEL, Filters::SERVANT_KEEP,
                  Sorts::SERVANT_COMBINE_SELECT, "SERVANT_ALL_EMPTY"},
                 {"ServantOperation2", List::SERVANT_EQUIP, ListViewSort::SortKind::LEVEL, Filters::SERVANT_EQUIP,
                  Sorts::SERVANT_COMBINE_EQUIP_SELECT, "SERVANT_EQUIP_EMPTY"},
                 {"ServantOperation4", List::COMMAND_CODE, ListViewSort::SortKind::RARITY, Filters::COMMANDCODE,
                  Sorts::COMMAND_CODE_SELECT, "COMMAND_CODE_EMPTY"}};
    auto& how = kinds[size_t(kind)];
    begin({.saveKey = how.saveKey,
           .kind = how.list,
           .sort = how.sort,
           .filterMenu = how.filters,
           .sortMenu = how.sorts,
           .isChoiceReverse = true,
           .emptyText = how.empty});
    companions = 0;
    selectMax = most;
    // Built once and handed to each row, instead of once per card.
    const CardUse use;
    auto addAll = [&](const auto& cards) {
        for (auto& card : cards) add<ServantOperationListViewItem>(card, use);
    };
    if (kind == Kind::SERVANT) addAll(table<UserServantMaster>().getKeepServantList());
    if (kind == Kind::SERVANT_EQUIP) addAll(table<UserServantMaster>().getKeepServantEquipList());
    if (kind == Kind::COMMAND_CODE) addAll(table<UserCommandCodeMaster>().getList());
    // Counts the companions among the rows just added, so it must follow them; count then keeps
    // the number current as he picks.
    eachRow<ServantOperationListViewItem>([this](auto& row) { companions += row.IsCompanion(); });
    finish();
}
bool ServantOperationListViewManager::IsSelectEnable(const Row& row) const {
    constexpr int32_t MinimumKeep = 1;
    // The limit holds for the common selection, so picks in the other two lists use it up as well.
    if (CountedSum() >= selectMax) return false;
    // With three companions he may pick two; companions is then 1 and the third is refused. Other
    // cards aren't held back by this.
    return !static_cast<const ServantOperationListViewItem&>(row).IsCompanion() || companions > MinimumKeep;
}
void ServantOperationListViewManager::count(const Row& row, int32_t change) {
    // Runs against the selection: a change of 1 takes a companion from those who stay, and -1
    // gives him back.
    if (static_cast<const ServantOperationListViewItem&>(row).IsCompanion()) companions -= change;
}

// ---- all three
void SalePrice::add(const CardListViewItem& card) {
    // A card is either a command code, priced by its master data, or has a UserServant, which is
    // used untested.
    if (auto code = card.CommandCode()) {
        qp += code->sellQp;
        mana += code->sellMana;
        rarePri += code->sellRarePri;
    } else {
        qp += card.UserServant()->getSellQp();
        mana += card.UserServant()->getSellMana();
        rarePri += card.UserServant()->getSellRarePri();
    }
}
void ServantOperationManager::CreateList() {
    // Must precede the filling below: GetSelectList and GetSelectSum are asked of servantList only
    // and have to cover all three.
    servantEquipList->ShareWith(*servantList);
    commandCodeList->ShareWith(*servantList);
    int32_t servants = 0, equips = 0;
    table<UserServantMaster>().getCount(servants, equips, false);
    // He can't pick more than he owns: if the maximum were 100, then 30 servants, 20 equipment and
    // 5 codes would give 55.
    selectMax =
        std::min(servants + equips + table<UserCommandCodeMaster>().getCount(), BalanceConfig::ServantSellSelectMax);
    for (int32_t kind = 0; auto list : lists()) {
        list->onSelect = [this] { RefrashListDisp(); };
        // kind counts along with lists(), whose order must therefore match Kind, as in ChangeList.
        list->CreateList(Kind(kind++), selectMax);
    }
    RefrashListDisp();
}
void ServantOperationManager::DestroyList() {
    for (auto list : lists()) list->DestroyList();
}
ServantOperationListViewManager& ServantOperationManager::ChangeList(Kind kind) {
    for (int32_t i = 0; auto list : lists()) list->gameObject().isActive(i++ == int32_t(kind));
    auto& shown = *lists()[size_t(kind)];
    shown.refresh(); // all three are numbered together
    return shown;
}
void ServantOperationManager::ModifyList() {
    // Hidden lists are included, since their picks count in the sum as well.
    for (auto list : lists()) {
        list->ModifyList();
        list->releaseRefused();
    }
}
void ServantOperationManager::ReleaseAll() {
    for (auto list : lists()) list->ReleaseAll();
}
void ServantOperationManager::RefrashListDisp() {
    // Added up from nothing each time, so no running total has to be corrected when a card is
    // released.
    SalePrice sum;
    for (auto& card : GetSelectList()) sum.add(*card);
    qpDataLabel->text(LocalizationManager::GetNumberFormat(sum.qp));
    mpDataLabel->text(LocalizationManager::GetNumberFormat(sum.mana));
    rpDataLabel->text(LocalizationManager::GetNumberFormat(sum.rarePri));
    auto count = servantList->GetSelectSum();
    selectDoneLabel->text(LocalizationManager::Format("SUM_INFO", count, selectMax));
    // With nothing chosen there is nothing to release or to sell, so both buttons are off.
    allReleaseButton->SetButtonEnable(count > 0, true);
    decideButton->SetButtonEnable(count > 0, true);
}
}
