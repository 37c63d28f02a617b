/*
 * Drives one selection list of the strengthening scene and reports the outcome through callbacks.
 * Open fills the list from a wish and lets markTabs route taps and holds; a base is reported
 * straight from tap, while material passes through OnClickDecide, a possible question about its
 * last carriers, and handOver. watchCampaigns rebuilds the list from the stored wish when a
 * campaign ends. The picks live in combineSvtManager, and the side panel and the handlers read
 * them from there.
 */
#include "game/combine/combine_servant_list_menu.h"
#include "game/combine/check_material_svt_equipped_dialog.h"
#include "game/combine/combine_exp_up_info.h"
#include "game/combine/combine_view_info.h"
#include "game/common/tutorial_flag.h"
#include "game/common/ui/time_over_checker.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(CombineServantListMenu, combineSvtManager, markTabs, combineViewInfo, combineMaterialNumInfo)
CALLABLE(CombineServantListMenu, OnClickDecide, OnClickReleaseAll)
using Type = CombineServantListViewItem::Type;

void CombineServantListMenu::Open(const Wish& wanted) {
    wish = wanted;
    auto& list = *combineSvtManager;
    bool isMaterial = CombineServantListViewItem::isMaterial(wish.type), isExp = wish.type == Type::BASE;
    gameObject().isActive(true);
    using Cards = CombineExpUpInfo;
    // The key has to match the saveKey that CreateList builds, so that the cards panel and the
    // list name the same settings: BASE is 0 and gives CombineServant1. The type is captured by
    // value, as the callback below may run after Open has returned.
    auto order = [type = wish.type] {
        return ListViewSort::kept("CombineServant" + std::to_string(int32_t(type) + 1), ListViewSort::SortKind::LEVEL,
                                  false);
    };
    bool hasCards = isExp && combineMaterialNumInfo->ExpUpInfoSet(Cards::Kind(order()->GetExpUpDispKind()),
                                                                  Cards::Type(order()->GetExpUpDispType()),
                                                                  [order](Cards::Kind kind, Cards::Type shown) {
                                                                      order()->SetExpUpDispKind(int32_t(kind));
                                                                      order()->SetExpUpDispType(int32_t(shown));
                                                                  });
    combineMaterialNumInfo->gameObject().isActive(hasCards);
    // The flag is true when a panel stands beside the list: for both kinds of material, and for
    // BASE if there are cards to show.
    CombineViewInfo::makeRoom(list, isMaterial || hasCards);
    list.IsInput(true); // its cells take it as they are made
    list.CreateList(wish);
    list.onSelect = [this] { combineViewInfo->Show(*combineSvtManager); };
    // CreateList may already have picked rows from the wish, so the panel is drawn once by hand;
    // later changes reach it through onSelect.
    combineViewInfo->Show(list);

    auto look = [this](CardListViewItem& row) {
        if (onHold) onHold(row.UserServant());
    };
    bool isLed = !TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END); // a beginner only taps where he is told to
    markTabs->onTab = [this] {
        // Picks are dropped on every tab but STATUS, and explain returns early there, so it sets a
        // header text for STATUS alone.
        if (markTabs->GetModeKind() != CardMarkTabs::ModeKind::STATUS) combineSvtManager->ReleaseAll();
        explain();
    };
    markTabs->Open(
        list, [this](auto& row) { tap(row); },
        [this, isMaterial, isLed, look](auto& row) {
            // Holding a card starts a drag in a material list, with look passed along, and goes
            // straight to look in a list of bases.
            if (!isLed) isMaterial ? combineSvtManager->DragStart(row, look) : look(row);
        });
    IsInput(true);
    watchCampaigns();
}
void CombineServantListMenu::watchCampaigns() {
    auto next = CombineCampaigns::nextEnd();
    auto& checker = gameObject().ensure<TimeOverChecker>();
    checker.onFinish = [this, next, &checker] {
        auto& list = *combineSvtManager;
        // While marks are edited, a drag runs or input is off, the timer is started again with the
        // same end, so the rebuild is put off and not dropped.
        if (markTabs->GetModeKind() != CardMarkTabs::ModeKind::STATUS || list.IsDragStart() || !list.IsInput())
            return checker.Start(next); // not under his finger
        // Ids are carried over instead of rows, because CreateList makes new rows. It picks these
        // ids again and skips those that can't be chosen any more.
        List<int64_t> picked = List<int64_t>::empty();
        for (auto& row : list.GetSelectList()) picked.add(row->OwnedId());
        wish.materials = picked;
        list.CreateList(wish);
        combineViewInfo->Show(list);
        watchCampaigns();
    };
    checker.Start(next);
}
void CombineServantListMenu::explain() {
    if (markTabs->GetModeKind() != CardMarkTabs::ModeKind::STATUS) return;
    // Indexed by the value of Type, so the order must follow the enum: LIMITUP_BASE is 2 and gives
    // HEADER_MSG_LIMITUP. A new type needs its key at the same place, or the lookup reads past the
    // end.
    static constexpr const char* keys[] = {"HEADER_MSG_SVTCOMBINE_BASE",
                                           "HEADER_MSG_COMBINE_MATERIAL",
                                           "HEADER_MSG_LIMITUP",
                                           "HEADER_MSG_SKILLUP",
                                           "HEADER_MSG_NPUP_BASE",
                                           "HEADER_MSG_NPUP_MATERIAL",
                                           "HEADER_MSG_LVEXCEED",
                                           "COMBINE_COMMAND_CODE_BASE_SERVANT_SELECT_MSG",
                                           "HEADER_MSG_FRIENDSHIP_EXCEED",
                                           "HEADER_MSG_SPECIAL_ASCENSION",
                                           "COMMAND_CARD_EXCEED_SELECT_BASE_SERVANT_MSG"};
    bool isAlone = wish.type == Type::NP_MATERIAL && combineSvtManager->ItemSum() < 2; // only he himself
    markTabs->Explain(isAlone ? "HEADER_MSG_NPUP_NO_MATERIAL" : keys[int32_t(wish.type)]);
}
void CombineServantListMenu::tap(CardListViewItem& row) {
    if (CombineServantListViewItem::isMaterial(wish.type)) return combineSvtManager->SelectItem(row);
    // The base is let through even when it is refused, for instance because it has just reached
    // its maximum; otherwise he could not give it back.
    if (row.IsCanNotSelect() && !row.IsBase()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(row.IsBase() ? SystemSeKind::CANCEL : SystemSeKind::DECIDE);
    if (onBase) onBase(row.IsBase() ? nullptr : row.UserServant());
}
void CombineServantListMenu::OnClickReleaseAll() {
    if (!combineSvtManager->IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    combineSvtManager->ReleaseAll();
}

// ---- the player has decided
void CombineServantListMenu::OnClickDecide() {
    if (!combineSvtManager->IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto& chosen = combineSvtManager->GetSelectList();
    std::vector<Ref<UserServantEntity>> usedUp;
    for (auto& row : chosen) usedUp.push_back(row->UserServant());
    // Only MATERIAL is checked for last carriers; NP_MATERIAL gets an empty vector and is handed
    // over at once.
    auto last =
        wish.type == Type::MATERIAL ? CheckMaterialSvtEquippedDialog::lastCarriers(usedUp) : std::vector<int64_t>();
    if (last.empty()) return handOver();
    // Unless the constant is 1, the notice ends the matter: nothing is handed over and the picks
    // stay.
    if (ConstantMaster::getValue("FLAG_20200805") != 1)
        return CommonUI::Instance()->OpenNotificationDialog("", text("COMBINE_LAST_EQUIP_CMD_SVT"));
    checkMaterialSvtEquipped->Open(chosen, last, whileAlive([this](bool isDecide) {
                                       checkMaterialSvtEquipped->Close();
                                       // This has to come before handOver, which leaves out
                                       // refused rows: a card locked in the dialog is known as
                                       // refused only after ModifyList.
                                       combineSvtManager->ModifyList(); // he may have locked some of them
                                       if (isDecide) handOver();
                                   }));
}
void CombineServantListMenu::handOver() {
    List<int64_t> chosen = List<int64_t>::empty();
    // Refused rows are skipped, so fewer cards than were picked may be told, even an empty list.
    for (auto& row : combineSvtManager->GetSelectList()) {
        if (!row->IsCanNotSelect()) chosen.add(row->OwnedId());
    }
    if (onMaterials) onMaterials(chosen);
}
void CombineServantListMenu::Modify(bool isChanged) {
    // Refusals are renewed first, as releaseRefused goes by them; sorting comes last because
    // picked rows are grouped apart from the rest.
    combineSvtManager->ModifyList();
    combineSvtManager->releaseRefused();
    if (isChanged) combineSvtManager->sortAgain();
}
void CombineServantListMenu::Close() {
    if (!gameObject().isActive()) return;
    IsInput(false);
    combineSvtManager->DestroyList();
    gameObject().isActive(false);
}
}
