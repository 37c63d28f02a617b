/*
 * Lists the servants who have costumes and passes the player's taps on. CreateList goes through
 * the servant ids, counts the costumes of each in a ServantCostumeItemInfo and leaves out those
 * with nothing to show. The rows draw on these counts, taken once when the list is built, for the
 * refusal, the status line, the filters and the order. The menu sets its handlers first, then has
 * the list made, and on closing destroys the rows.
 */
#include "game/combine/servant_costume_list_menu.h"
#include "engine/view/label.h"
#include "game/cards/card_use.h"
#include "game/cards/filter_kind_list.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(ServantCostumeListViewObject, statusTxtLabel)
FIELDS(ServantCostumeListViewManager)
FIELDS(ServantCostumeListMenu, svtCostumeListManager)
using Sort = ListViewSort::SortKind;

// ---- a servant
ServantCostumeItemInfo::ServantCostumeItemInfo(int32_t svtId, const UserServantEntity* owned) {
    using Flag = CostumeListType::Flag;
    // A costume is counted as one he has, as one with a right to it, or as neither, so the
    // differences in the header can't fall below 0. With 5 costumes, 2 made and 1 right, 3 are not
    // had and 2 lack the right.
    auto& rights = table<ServantCostumeReleaseMaster>();
    int32_t secret = 0, unseen = 0; // costumes that nobody sees without the right to them
    for (auto& costume : table<ServantCostumeMaster>().releasedCostumeEntityList(svtId, false)) {
        ++allCostumeNum;
        bool isSecret = costume->checkFlag(Flag::NOT_GET_OPEN_RIGHT_HIDE);
        secret += isSecret;
        // Asked before the right, so that a costume he already has isn't counted as one still to
        // be made.
        if (table<UserServantCollectionMaster>().IsCostumeAlreadyGet(svtId, costume->id)) {
            ++releaseCostumeNum;
        } else if (rights.checkItemHaving(svtId, costume->id)) {
            ++releasableNum;
            // One costume that is ready is enough. Without an owned card this stays false, and
            // owned isn't read.
            isCanRelease |= owned && rights.IsClearCostumeReleaseAllCond(*costume, svtId, owned->id);
        } else {
            unseen += isSecret;
        }
    }
    // Hidden when all his secret costumes are unseen: with 2 secret ones and 1 of them made,
    // unseen is 1 and he is shown. The first test keeps those without secret costumes, for whom 0
    // >= 0 would hold.
    isHide = unseen > 0 && unseen >= secret;
}
ServantCostumeListViewItem::ServantCostumeListViewItem(int32_t index, const Ref<UserServantEntity>& card,
                                                       const CardUse& use, const ServantCostumeItemInfo& info,
                                                       int64_t baseId)
    : CardListViewItem(index, card, use),
      info(info),
      isBaseSvt(IsOwned() && card->id == baseId) {}
void ServantCostumeListViewItem::Modify() {
    // The card of a servant he hasn't got was made only for this list, so it is left as it is.
    if (IsOwned()) CardListViewItem::Modify();
}
bool ServantCostumeListViewItem::isHeroineLeave() const {
    return servantEntity->checkIsHeroineSvt() && TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE);
}
bool ServantCostumeListViewItem::IsCanNotSelect() const {
    // An owned servant whose costumes are all made can still be chosen; one with neither a costume
    // nor a right can't.
    return !IsOwned() || isHeroineLeave() || (info.releaseCostumeNum == 0 && info.releasableNum == 0);
}
CardNotice ServantCostumeListViewItem::Notice() const {
    if (!IsCanNotSelect()) return {};
    // The reasons are tried in the same order as in IsCanNotSelect, and the last one covers what
    // remains: no costume and no right.
    return {CardNotice::Kind::REFUSED, text(!IsOwned()         ? "MATERIAL_FIND_SERVANT"
                                            : isHeroineLeave() ? "SELECT_CANNOT"
                                                               : "NOT_SELECT_COSTUME")};
}
std::string ServantCostumeListViewItem::Status() const {
    // A refused row has its notice instead. One that can be chosen but has no right open gets an
    // empty status.
    if (IsCanNotSelect()) return {};
    return info.isCanRelease ? text("COSTUME_CAN_RELEASE") : info.releasableNum > 0 ? text("NOT_RELEASE_COSTUME") : "";
}

// ---- order and filters
bool ServantCostumeListViewItem::IsMatchFilter(ListViewSort& sort) {
    using Filter = ListViewSort::FilterKind;
    // With no class filter selected, every class passes.
    if (!sort.IsUnSelectedAllTargetFilters(FilterKindList::ClassFilterKindList) &&
        !sort.IsMatchClassFilter(servantEntity))
        return false;
    bool isOpenWanted = sort.GetFilter(Filter::EXIST_NOT_OPEN_COSTUME),
         isRightWanted = sort.GetFilter(Filter::NOT_HAVE_RELEASE_ITEM);
    if (isOpenWanted == isRightWanted) return true; // who wants all sees also those who have everything
    // Only one of the two is wanted here: either a right not yet used, or a costume still without
    // a right.
    return isOpenWanted ? info.releasableNum > 0 : info.notHavingReleaseItemNum() > 0;
}
bool ServantCostumeListViewItem::SetSortValue(ListViewSort& sort) { // those who are equal stand by their numbers
    if (!CardListViewItem::SetSortValue(sort)) return false;
    // Set after the base call, so that these values replace what it left. The number is negated:
    // 30 gives -30, which is below the -12 of number 12.
    sortValue1B = sortValue2B = 0;
    sortValue2 = -servantEntity->collectionNo;
    return true;
}
void ServantCostumeListViewItem::setGroup(const ListViewSort& sort) {
    if (!sort.IsSmartSort()) return;
    // The first match counts. Someone with a right whose conditions aren't met gets 20, even if he
    // also has finished costumes; a servant not owned gets -20 whatever his rights are.
    sortValue0 = !IsOwned()                   ? -20
                 : info.isCanRelease          ? 30
                 : info.releasableNum > 0     ? 20
                 : info.releaseCostumeNum > 0 ? 10
                                              : -10;
}
CardListViewItem::Key ServantCostumeListViewItem::keyOf(ListViewSort& sort) {
    // Sorts by the count and shows it beside the total, for example 2 with 5.
    auto ofAll = [&](IconKind kind, int32_t count) { return Key{count, {kind, count, info.allCostumeNum}}; };
    auto& card = *userServantEntity;
    switch (sort.Kind()) {
    case Sort::COSUME: return {info.allCostumeNum, {IconKind::ALL_COSTUME, info.allCostumeNum, 0}};
    case Sort::HAVING_COSTUME: return ofAll(IconKind::HAVE_COSTUME, info.releaseCostumeNum);
    case Sort::NOT_HAVING_COSTUME: return ofAll(IconKind::NOT_HAVE_COSTUME, info.notHavingCostumeNum());
    case Sort::NOT_HAVING_RELEASE_ITEM: return ofAll(IconKind::NOT_HAVE_RELEASE_ITEM, info.notHavingReleaseItemNum());
    case Sort::LIMIT_COUNT_2:
        return {card.limitCount, {IconKind::LIMIT_COUNT2, card.limitCount, servantEntity->limitMax}};
    default: return CardListViewItem::keyOf(sort);
    }
}

// ---- the list
void ServantCostumeListViewObject::show() {
    CardListViewObject::show();
    auto servant = GetItem<ServantCostumeListViewItem>();
    // A cell may have no item; its label is then left alone.
    if (servant) statusTxtLabel->text(servant->Status());
}
static Ref<UserServantEntity> stranger(int32_t svtId) { // as he would come
    // No id is given, since IsOwned tells an owned card by an id above 0.
    auto card = make<UserServantEntity>();
    card->userId = userId();
    card->svtId = svtId;
    card->lv = 1;
    return card;
}
void ServantCostumeListViewManager::CreateList(const Ref<UserServantEntity>& base) {
    constexpr auto SaveKey = "CostumeCombineList";
    ListViewSort::kept(SaveKey, Sort::CLASS, true); // the first time
    begin({.saveKey = SaveKey,
           .kind = ListViewSort::ListKind::SERVANT_COSTUME,
           .sort = Sort::CLASS,
           .filterMenu = ServantFilterSelectMenu::Kind::SERVANT_COSTUME,
           .sortMenu = ServantSortSelectMenu::Kind::SERVANT_COSTUME_BASE_SELECT,
           .emptyText = "COMBINE_LIST_EMPTY"});
    const CardUse use;
    for (auto svtId : orEmpty(table<ServantCostumeMaster>().GetCostumeSvtIdList())) {
        auto card = table<UserServantMaster>().CostumeTargetEntity(svtId, true);
        // A withdrawn servant is treated as not owned. This must come before the counting, which
        // would otherwise test the release conditions with his card.
        if (card && card->IsWithdrawal()) card = nullptr;
        ServantCostumeItemInfo info(svtId, card.get());
        // A servant not owned is listed only for a right that is still unused; an owned one is
        // listed even without any, and his row then refuses the tap.
        if (info.isHide || (!card && info.releasableNum == 0)) continue;
        // Without a base the id is 0, and no row is marked, because only ids above 0 can match.
        add<ServantCostumeListViewItem>(card ? card : stranger(svtId), use, info, base ? base->id : 0);
    }
    finish();
}

// ---- the menu
void ServantCostumeListMenu::Open(const Ref<UserServantEntity>& base) {
    auto& list = *svtCostumeListManager;
    gameObject().isActive(true);
    list.onTap = [this](CardListViewItem& row) {
        if (row.IsCanNotSelect()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
        SoundManager::playSystemSe(row.IsBase() ? SystemSeKind::CANCEL : SystemSeKind::DECIDE);
        // A tap on the servant already chosen sends null, which gives him back.
        onBase(row.IsBase() ? nullptr : row.UserServant());
    };
    list.onHold = [this](CardListViewItem& row) {
        // The cast holds because CreateList adds only rows of this type.
        if (static_cast<ServantCostumeListViewItem&>(row).IsOwned()) onHold(row.UserServant());
    };
    list.IsInput(true);
    list.CreateList(base);
}
void ServantCostumeListMenu::Modify(bool isChanged) {
    svtCostumeListManager->ModifyList();
    // Sorting is needed only when something changed that the order may depend on.
    if (isChanged) svtCostumeListManager->sortAgain();
}
void ServantCostumeListMenu::Close() {
    // Makes a second Close do nothing.
    if (!gameObject().isActive()) return;
    // Input goes off before the rows are destroyed, so that no tap is taken meanwhile.
    IsInput(false);
    svtCostumeListManager->DestroyList();
    gameObject().isActive(false);
}
}
