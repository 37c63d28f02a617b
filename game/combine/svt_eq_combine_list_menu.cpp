/*
 * Runs one equipment list in two roles: choosing the piece to strengthen, or choosing the pieces
 * to use up for it. The menu's Open passes a Wish to the list, which builds its rows and selects
 * the earlier choice again. For materials the list keeps a SvtEqCombineData, fed through count,
 * and IsSelectEnable asks that sum whether another row may be picked. The outcome leaves through
 * onBase or onMaterials, which the owner has to set before the player can decide.
 */
#include "game/combine/svt_eq_combine_list_menu.h"
#include "engine/view/label.h"
#include "game/cards/card_use.h"
#include "game/cards/servant_check_equip_dialog.h"
#include "game/combine/combine_view_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_game.h"
#include <limits>

namespace game {
FIELDS(SvtEqCombineListViewObject, statusTextLabel)
FIELDS(SvtEqCombineListViewManager)
FIELDS(SvtEqCombineListMenu, svtEqCombineManager, markTabs, combineViewInfo, servantEquipCheckDialog)
CALLABLE(SvtEqCombineListMenu, OnClickDecide, OnClickReleaseAll)

// ---- a piece
SvtEqCombineListViewItem::SvtEqCombineListViewItem(int32_t index, const Ref<UserServantEntity>& card,
                                                   const CardUse& use, const Ref<UserServantEntity>& base,
                                                   bool isMaterial)
    : CardListViewItem(index, card, use),
      isMaterial(isMaterial) {
    // With no base yet, the comparisons below stay false, so no row is marked as the base or
    // refused because of it.
    if (!base) return;
    isBaseSvt = base->id == card->id;
    isSameSvt = base->svtId == card->svtId;
    isLimitCntTarget = isMaterial && isSameSvt && !base->isLimitCountMax();
    isBaseLvMax = base->isLevelMax();
}
// Gives the first reason that applies, or null when the row may be chosen; both IsCanNotSelect and
// Notice rest on it, so the block and its explanation can't disagree.
const char* SvtEqCombineListViewItem::refusal() const {
    auto& card = *userServantEntity;
    if (!isMaterial) {
        // A piece at its level cap can still be strengthened while its limit can rise, so both
        // must be exhausted before it is refused.
        bool isFull = card.isLevelMax() && card.isLimitCountMax();
        return isFull || servantEntity->IsServantEquipMaterial() ? "NONSELECT_MATERIAL" : nullptr;
    }
    if (auto key = keptBy({Keep::CHOICE, Keep::LOCK}, true)) return key;
    if (card.IsFriendShipSvtEquip()) return "NONSELECT_MATERIAL";
    // A base at its level cap gains nothing from plain experience, which leaves only pieces that
    // raise its limit.
    return isBaseLvMax && !isLimitCntTarget ? "NONSELECT_MATERIAL_BASE_LVMAX" : nullptr;
}
CardNotice SvtEqCombineListViewItem::Notice() const {
    auto key = refusal();
    return {key ? CardNotice::Kind::REFUSED : CardNotice::Kind::NONE, key ? text(key) : ""};
}
void SvtEqCombineListViewItem::setGroup(const ListViewSort& sort) {
    bool isMarked = IsDispChoice() && sort.IsChoiceSort();
    auto& card = *userServantEntity;
    if (IsSelect()) {
        // Picked rows get the largest values, falling with the pick number: number 0 gets the
        // maximum and number 3 the maximum less 3, so they keep the order of picking.
        sortValue0 = std::numeric_limits<int64_t>::max() - SelectNum();
    } else if (!sort.IsSmartSort()) {
        if (isMarked) sortValue0 = isMaterial ? -10 : 10;
    } else if (isMaterial) {
        // The first match decides: a locked piece of the same kind still gets 20, and one that is
        // both locked and marked as choice gets -10.
        sortValue0 = isSameSvt ? 20 : IsDispLock() || card.IsFriendShipSvtEquip() ? -10 : IsDispChoice() ? -20 : 0;
        // This replaces the value above, even the 20 of the same kind.
        if (isMarked) sortValue0 = -50;
    } else {
        sortValue0 = IsUse() || IsUseSupport() ? 20 : card.isLevelMax() && card.isLimitCountMax() ? -10 : 0;
        if (isMarked) sortValue0B = 10;
    }
}
void SvtEqCombineListViewObject::show() {
    CardListViewObject::show();
    auto piece = GetItem<SvtEqCombineListViewItem>();
    // The hint needs both: a locked piece of the same kind could raise the limit but can't be
    // picked, so it shows no hint.
    bool isHelp = piece && piece->IsLimitTarget() && !piece->IsCanNotSelect();
    statusTextLabel->text(isHelp ? text("MSG_ABLED_SVTEP_LIMITUP") : "");
}

// ---- the list
void SvtEqCombineListViewManager::CreateList(const Wish& wish) {
    sum = nullptr; // what was picked before counts nowhere
    hadMaterials = !orEmpty(wish.materials).isEmpty();
    begin({.saveKey = wish.isMaterial ? "SvtEqCombine2" : "SvtEqCombine1",
           .kind = ListViewSort::ListKind::SERVANT_EQUIP,
           .filterMenu = ServantFilterSelectMenu::Kind::SERVANT_EQUIP,
           .sortMenu = ServantSortSelectMenu::Kind::SERVANT_COMBINE_EQUIP_SELECT,
           .isChoiceReverse = wish.isMaterial,
           .events = wish.events,
           .finishedEvents = wish.finishedEvents});
    // While sum is null, count drops what it is told. The new sum therefore starts at zero, and
    // has to exist before the earlier choice is selected below.
    if (wish.isMaterial) sum = std::make_unique<SvtEqCombineData>(wish.base);
    const CardUse use;
    int32_t keepsakes = 0; // of friendship: they take no room
    for (auto& card : table<UserServantMaster>().getKeepServantEquipList()) {
        // The base can't be used up for itself.
        if (wish.isMaterial && card->id == wish.base->id) continue;
        keepsakes += card->IsFriendShipSvtEquip();
        add<SvtEqCombineListViewItem>(card, use, wish.base, wish.isMaterial);
    }
    // Going through the ids first, and the rows for each of them, restores the picks in the order
    // they were made rather than in list order.
    for (auto id : orEmpty(wish.materials))
        eachRow([&](Row& row) {
            // An earlier choice that has since become refused, for example by being locked, is
            // quietly left out.
            if (row.OwnedId() != id || row.IsCanNotSelect()) return;
            static_cast<SvtEqCombineListViewItem&>(row).isHandedOver = true;
            Select(row, true);
        });
    auto player = UserGameMaster::getSelfUserGame();
    finish(player ? player->svtEquipKeep : 0);
    // With 50 rows, 3 of them keepsakes, the label counts 47 against the room the player has.
    if (infoDataLabel && player)
        infoDataLabel->text(LocalizationManager::Format("SUM_INFO", ItemSum() - keepsakes, player->svtEquipKeep));
}
void SvtEqCombineListViewManager::count(const Row& row, int32_t times) {
    if (sum) sum->add(*row.UserServant(), times);
}
bool SvtEqCombineListViewManager::IsSelectEnable(const Row& row) const {
    // The list of bases has no sum, and so no cap on picking.
    if (!sum) return true;
    // This is the cap at the base's present limit, not the higher one that the picked pieces may
    // lead to. With a cap of 20, plain pieces stop being accepted once the picks reach level 20;
    // pieces that raise the limit are still taken, up to SELECT_MAX in all.
    auto most = sum->baseSvtData()->getLevelMax();
    bool isOfUse = static_cast<const SvtEqCombineListViewItem&>(row).IsLimitTarget() || sum->levelReached(most) < most;
    return isOfUse && sum->selectSum < SELECT_MAX;
}

// ---- the menu
void SvtEqCombineListMenu::Open(const Wish& wish) {
    auto& list = *svtEqCombineManager;
    isMaterial = wish.isMaterial;
    gameObject().isActive(true);
    CombineViewInfo::makeRoom(list, isMaterial);
    list.IsInput(true); // its cells take it as they are made
    list.CreateList(wish);
    list.onSelect = [this, &list] { combineViewInfo->Show(list); };
    // Fills the panel for the choice that CreateList has just restored, without waiting for the
    // next pick.
    combineViewInfo->Show(list);
    auto look = [this](CardListViewItem& row) { onHold(row.UserServant()); };
    markTabs->onTab = [this, &list] {
        // Any tab other than STATUS changes marks instead of choosing, so the picks are dropped
        // and the panel is hidden.
        bool isChoosing = markTabs->GetModeKind() == CardMarkTabs::ModeKind::STATUS;
        if (isChoosing)
            markTabs->Explain(isMaterial ? "HEADER_MSG_SVTEQ_MATERIAL" : "HEADER_MSG_SVTEQ_BASE");
        else
            list.ReleaseAll();
        combineViewInfo->gameObject().isActive(isMaterial && isChoosing);
    };
    // Holding a row shows the card at once in the list of bases; among materials the hold goes to
    // DragStart, which is given the same action.
    markTabs->Open(
        list, [this](auto& row) { tap(row); },
        [this, &list, look](auto& row) { isMaterial ? list.DragStart(row, look) : look(row); });
    IsInput(true);
    if (!isMaterial)
        EventTutorialMaster::CheckTutorial(-1, EventTutorialMaster::OpenType::ON_SVT_EQUIP_COMBINE_BASE_SELECT, {});
}
void SvtEqCombineListMenu::tap(CardListViewItem& row) {
    if (isMaterial) return svtEqCombineManager->SelectItem(row);
    // The present base is exempt from refusal, since tapping it gives it back, and that must work
    // even when it can't be raised further.
    if (row.IsCanNotSelect() && !row.IsBase()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(row.IsBase() ? SystemSeKind::CANCEL : SystemSeKind::DECIDE);
    onBase(row.IsBase() ? nullptr : row.UserServant());
}
void SvtEqCombineListMenu::OnClickReleaseAll() {
    if (!svtEqCombineManager->IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    svtEqCombineManager->ReleaseAll();
}
void SvtEqCombineListMenu::OnClickDecide() {
    if (!svtEqCombineManager->IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto& chosen = svtEqCombineManager->GetSelectList();
    // The lambda holds its own copy of the chosen rows, because the dialog may answer long after
    // this method has returned.
    auto handOver = [this, chosen] {
        List<int64_t> ids = List<int64_t>::empty();
        for (auto& row : chosen) ids.add(row->OwnedId());
        onMaterials(ids);
    };
    // If nobody wears any of the pieces there is nothing to ask, and the ids go out at once.
    if (std::ranges::none_of(chosen, [](auto& row) { return row->IsUse() || row->IsUseSupport(); })) return handOver();
    servantEquipCheckDialog->Open(chosen, ServantCheckEquipDialog::Page::COMBINE,
                                  whileAlive([this, handOver](bool isDecide) {
                                      servantEquipCheckDialog->Close();
                                      // A refusal just closes the dialog; the picks stay for the
                                      // player to change.
                                      if (isDecide) handOver();
                                  }));
}
void SvtEqCombineListMenu::Modify(bool isChanged) {
    auto& list = *svtEqCombineManager;
    list.ModifyList();
    // Runs after the rows are brought up to date, so that a pick that has just been locked is let
    // go before the panel is drawn again.
    list.releaseRefused();
    combineViewInfo->Show(list);
    if (isChanged) list.sortAgain();
}
void SvtEqCombineListMenu::Close() {
    // Closing a menu that isn't open does nothing, so callers needn't check first.
    if (!gameObject().isActive()) return;
    IsInput(false);
    svtEqCombineManager->DestroyList();
    gameObject().isActive(false);
}
}
