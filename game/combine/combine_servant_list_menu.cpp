#include "game/combine/combine_servant_list_menu.h"
#include "game/cards/card_use.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(CombineServantListViewManager)
FIELDS(CombineServantListMenu, combineSvtManager, markTabs, decideBtn)
CALLABLE(CombineServantListMenu, OnClickDecide)
using Type = CombineServantListViewItem::Type;

// ---- a card
CombineServantListViewItem::CombineServantListViewItem(int32_t index, const Ref<UserServantEntity>& card,
                                                       const CardUse& use, Type type,
                                                       const Ref<UserServantEntity>& base)
    : CardListViewItem(index, card, use),
      isBase(base && base->id == card->id) {
    if (isMaterial(type))
        refusal = keptBy(
            {Keep::EVENT_JOIN, Keep::HEROINE, Keep::CHOICE, Keep::LOCK, Keep::FAVORITE, Keep::PARTY, Keep::SUPPORT});
}
CardNotice CombineServantListViewItem::Notice() const {
    return {refusal ? CardNotice::Kind::REFUSED : CardNotice::Kind::NONE, refusal ? text(refusal) : ""};
}

// ---- the list
void CombineServantListViewManager::CreateList(const Wish& wish) {
    using Filters = ServantFilterSelectMenu::Kind;
    using Sorts = ServantSortSelectMenu::Kind;
    bool isMaterial = CombineServantListViewItem::isMaterial(wish.type);
    most = wish.type == Type::NP_MATERIAL ? 4 : 20;
    begin({.saveKey = "Combine" + std::to_string(int32_t(wish.type) + 1),
           .filterMenu = isMaterial ? Filters::SERVANT_MATERIAL : Filters::SERVANT_BASE,
           .sortMenu = isMaterial ? Sorts::SERVANT_COMBINE_SELECT : Sorts::SERVANT_COMBINE_BASE_SELECT,
           .isChoiceReverse = isMaterial,
           .events = wish.events});
    const CardUse use;
    auto& owned = table<UserServantMaster>();
    auto rows = wish.type == Type::NP_MATERIAL ? owned.getNpUpServantList(*wish.base)
                : isMaterial                   ? owned.getCombineMaterialList()
                                               : owned.getOrganizationList();
    for (auto& card : rows)
        if (!isMaterial || card->id != wish.base->id) add<CombineServantListViewItem>(card, use, wish.type, wish.base);
    for (auto id : orEmpty(wish.materials))
        eachRow([&](Row& row) {
            if (row.OwnedId() == id) Select(row, true);
        });
    auto player = UserGameMaster::getSelfUserGame();
    finish(player ? player->svtKeep : 0);
}
bool CombineServantListViewManager::IsSelectEnable(const Row&) const { return GetSelectSum() < most; }

// ---- the menu
void CombineServantListMenu::Open(const Wish& wanted) {
    wish = wanted;
    bool isMaterial = CombineServantListViewItem::isMaterial(wish.type);
    gameObject().isActive(true);
    decideBtn->gameObject().isActive(isMaterial);
    combineSvtManager->IsInput(true); // its cells take it as they are made
    combineSvtManager->CreateList(wish);
    auto look = [this](CardListViewItem& row) {
        if (onHold) onHold(row.UserServant());
    };
    markTabs->Open(
        *combineSvtManager, [this](auto& row) { tap(row); },
        [this, isMaterial, look](auto& row) { isMaterial ? combineSvtManager->DragStart(row, look) : look(row); });
    IsInput(true);
}
void CombineServantListMenu::tap(CardListViewItem& row) {
    if (CombineServantListViewItem::isMaterial(wish.type)) return combineSvtManager->SelectItem(row);
    if (row.IsCanNotSelect()) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (onBase) onBase(row.IsBase() ? nullptr : row.UserServant());
}
void CombineServantListMenu::OnClickDecide() {
    if (!combineSvtManager->IsInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    List<int64_t> chosen = List<int64_t>::empty();
    for (auto& row : combineSvtManager->GetSelectList()) chosen.add(row->OwnedId());
    if (onMaterials) onMaterials(chosen);
}
void CombineServantListMenu::Modify(bool isChanged) {
    combineSvtManager->ModifyList();
    if (isChanged) combineSvtManager->sortAgain();
}
void CombineServantListMenu::Close() {
    if (!gameObject().isActive()) return;
    IsInput(false);
    combineSvtManager->DestroyList();
    gameObject().isActive(false);
}
}
