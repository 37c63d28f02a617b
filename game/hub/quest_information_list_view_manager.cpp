/*
 * Fills a grid with cells for what a quest gives or who is fought in it, and opens a detail dialog
 * when a reward is clicked. Each builder starts with begin(), adds its items and ends with
 * SortItem; SetObjectItem later hands an item to the draw component of its cell. Reward lists and
 * empty lists are filled at once, while a list of known enemies is filled only when the enemy
 * atlas has answered. The counter building_ ties that answer to the list that asked for it, so an
 * answer for an older list is dropped.
 */
#include "game/hub/quest_information_list_view_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/event_kinds.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/view_enemy.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(QuestInformationListViewItemDraw, blankImg, enemySp, itemIcon, holdNumTitleLb, holdNumCntLb, textLb, SvtImg,
       classComp, mmTarget, lmTarget, emTarget)
FIELDS(QuestInformationListViewObject)
FIELDS(QuestInformationListViewManager)
CALLABLE(QuestInformationListViewManager, OnClickListView)
using Reward = QuestInformationListViewItem::rewardType;

// With a null enemy the item keeps targetId 0, type UNKNOWN and no mission marks, which is what
// showEnemy draws as the unknown cell.
QuestInformationListViewItem::QuestInformationListViewItem(int32_t index, Ref<ViewEnemyEntity> seen, int32_t questId)
    : ListViewItem(index),
      infoType(InfoType::ENEMY),
      enemy(std::move(seen)) {
    if (!enemy) return;
    targetId = enemy->svtId;
    auto servant = table<ServantMaster>().getEntityFromId(enemy->svtId);
    // An iconId of 0 means a card even when the servant row is missing. With an icon, it is still
    // a card if the servant is an organization one and the icon isn't unique to this enemy.
    bool isCard = enemy->iconId == 0 || (servant && servant->IsOrganization() && !enemy->IsIconIdUnique());
    mEnemyType = isCard ? EnemyType::SERVANT : EnemyType::ENEMY;
    // The flags go in as event, master, limited; keep that order, since all three are plain bools
    // and a swap would still compile.
    enemy->IsMissionTarget(emTarget, mmTarget, lmTarget, questId);
}

// ---- cells
GameObject& QuestInformationListViewObject::build() {
    auto& parts = ListViewObject::build();
    // SetObjectItem looks for this component and draws nothing in a cell that lacks it.
    parts.ensure<QuestInformationListViewItemDraw>();
    return parts;
}
template<class Part> static void show(const Wired<Part>& part, bool isShown) { part->gameObject().isActive(isShown); }

// Every widget of the cell is switched on or off here before the details are filled in, so nothing
// from an item drawn earlier stays visible. The count labels and mission marks start hidden, and
// showReward or showEnemy turns on those it needs.
void QuestInformationListViewItemDraw::SetItem(const QuestInformationListViewItem& item) {
    bool isReward = item.infoType == QuestInformationListViewItem::InfoType::REWARD;
    show(itemIcon, isReward && item.mRewardType != Reward::UNDROP);
    show(blankImg, isReward && item.mRewardType == Reward::UNDROP);
    for (auto label : {&holdNumTitleLb, &holdNumCntLb}) show(*label, false);
    for (auto mark : {&mmTarget, &lmTarget, &emTarget}) show(*mark, false);
    // UNKNOWN also uses enemySp, because the picture for an unknown enemy is a sprite and not a
    // card.
    show(enemySp, !isReward && item.mEnemyType != QuestInformationListViewItem::EnemyType::SERVANT);
    show(SvtImg, !isReward && item.mEnemyType == QuestInformationListViewItem::EnemyType::SERVANT);
    show(textLb, !isReward);
    show(classComp, !isReward);
    isReward ? showReward(item) : showEnemy(item);
}
void QuestInformationListViewItemDraw::showReward(const QuestInformationListViewItem& item) {
    if (item.mRewardType == Reward::UNDROP) return;
    bool isItem = item.mRewardType == Reward::ITEM;
    itemIcon->SetGift(isItem ? Gift::Type::ITEM : Gift::Type::SERVANT, item.targetId, -1);
    auto row = isItem ? table<ItemMaster>().getEntityFromId(item.targetId) : nullptr;
    using Type = ItemType::Type;
    // A servant has no item row, so it leaves here without a count, as do the three currencies
    // named.
    if (!row || isOneOf(Type(row->type), {Type::QP, Type::FRIEND_POINT, Type::EVENT_POINT})) return;
    auto player = UserGameMaster::getSelfUserGame();
    auto owned = table<UserItemMaster>().getEntityFromIdNull(userId(), row->id);
    // Mana, rare prisms and stones are held in the player's own row; other items have a row per
    // item, and a missing one counts as 0.
    int64_t held = Type::MANA == row->type       ? player->mana
                   : Type::RARE_PRI == row->type ? player->rarePri
                   : Type::STONE == row->type    ? player->stone
                   : owned                       ? owned->num
                                                 : 0;
    holdNumTitleLb->text(text("SHOP_BUY_ITEM_HOLD"));
    holdNumCntLb->text(LocalizationManager::GetNumberFormat(held));
    show(holdNumTitleLb, true);
    show(holdNumCntLb, true);
}
void QuestInformationListViewItemDraw::showEnemy(const QuestInformationListViewItem& item) {
    // The unknown branch returns before any tint is set, so without this a cell that last drew a
    // shadow enemy would show the unknown picture almost black.
    enemySp->colour(Colour(1));
    if (!item.enemy) {
        enemySp->spriteName(ENEMY_UNKNOWN_SP);
        textLb->text(ENEMY_UNKNOWN_NAME);
        classComp->Set(ENEMY_UNKNOWN_CLASSID);
        return;
    }
    using Look = DisplayType::Type;
    auto& enemy = *item.enemy;
    auto tint = Look::SHADOW == enemy.displayType  ? SHADOW_COLOR
                : Look::CHOCO == enemy.displayType ? Colour(0.62f, 0.4f, 0.26f, 1)
                                                   : Colour(1);
    if (item.mEnemyType == QuestInformationListViewItem::EnemyType::SERVANT) {
        ServantAssetLoadManager::loadCommandCard(SvtImg, enemy.svtId, enemy.limitCount, enemy.limitCount);
        SvtImg->colour(tint);
    } else {
        AtlasManager::SetEnemy(enemySp, enemy.iconId);
        enemySp->colour(tint);
    }
    textLb->text(enemy.getBattleName());
    classComp->SetWithClassOverWrite(enemy.svtId, enemy.limitCount, enemy.classId);
    // Counts the marks placed so far, so that those shown close up without gaps. With only event
    // and master wanted, the event mark gets y -15 and the master mark -4; with all three,
    // limited, event and master get -15, -4 and 7. Only y changes.
    size_t shown = 0;
    for (auto [mark, isWanted] :
         {std::pair(&lmTarget, item.lmTarget), {&emTarget, item.emTarget}, {&mmTarget, item.mmTarget}}) {
        show(*mark, isWanted);
        if (!isWanted) continue;
        auto place = (*mark)->gameObject().localPosition();
        (*mark)->gameObject().localPosition({place.x, TARGET_POSITION[shown++], place.z});
    }
}

// ---- the list
void QuestInformationListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    obj.SetVisible(true);
    obj.SetInput(true);
    if (auto draw = obj.dispObject->get<QuestInformationListViewItemDraw>())
        draw->SetItem(static_cast<QuestInformationListViewItem&>(item));
}
void QuestInformationListViewManager::begin() {
    // Makes any enemy answer still on its way stale before the new list is begun.
    ++building_;
    CreateList(0);
}
// The new number makes a pending enemy answer return early, and such an answer no longer clears
// mIsBuildingList, so it is cleared here.
void QuestInformationListViewManager::DestroyList() {
    ++building_;
    mIsBuildingList = false;
    ListViewManager::DestroyList();
}
void QuestInformationListViewManager::addReward(Reward type, int32_t target) {
    itemList.add(make<QuestInformationListViewItem>(ItemSum(), type, target));
}
// Puts servants first, then items, then what was set aside. With servants {7, 8}, where 8 is a
// combine material, and items {5, -1}, the cells are 7, 5, 8 and an empty slot. Servants must be
// added before items, or money would come ahead of materials at the end.
void QuestInformationListViewManager::CreateRewardList(const Ids& items, const Ids& svts) {
    begin();
    std::vector<std::pair<Reward, int32_t>> behind; // materials, then money
    auto add = [&](Reward type, const Ids& ids, auto isBehind) {
        for (auto id : orEmpty(ids)) {
            // The -1 is tested first, so it is never looked up in a table. It is stored as 0,
            // which the item's constructor turns into UNDROP.
            if (id == -1 || isBehind(id))
                behind.emplace_back(type, std::max(id, 0));
            else
                addReward(type, id);
        }
    };
    add(Reward::SERVANT, svts, [](int32_t id) {
        auto servant = table<ServantMaster>().getEntityFromId(id);
        return servant && SvtType::Type::COMBINE_MATERIAL == servant->type;
    });
    add(Reward::ITEM, items, [](int32_t id) { return table<ItemMaster>().isQP(id); });
    for (auto& [type, id] : behind) addReward(type, id);
    SortItem(-1, false, -1);
}
void QuestInformationListViewManager::CreateEmptyRewardList(int32_t itemCnt, int32_t svtCnt) {
    begin();
    // A target of 0 gives an empty slot, so the two counts can simply be summed: 2 items and 1
    // servant make three equal blanks.
    for (int32_t i = 0; i < itemCnt + svtCnt; ++i) addReward(Reward::UNDROP, 0);
    SortItem(-1, false, -1);
}
void QuestInformationListViewManager::CreateEmptyEnemyList(int32_t enemyCnt) {
    begin();
    for (int32_t i = 0; i < enemyCnt; ++i) itemList.add(make<QuestInformationListViewItem>(i, nullptr, 0));
    SortItem(-1, false, -1);
}
void QuestInformationListViewManager::CreateEnemyList(int32_t questId, const Ids& enemies) {
    begin();
    // Set before the atlas is asked for; if the answer came within that call, setting it
    // afterwards would leave the list marked as building.
    mIsBuildingList = true;
    auto build = whileAlive([this, questId, enemies, number = building_] {
        // The number was copied when the list was begun. If it differs, another list has begun or
        // this one was destroyed, and neither the items nor the flag may be touched.
        if (number != building_) return;
        mIsBuildingList = false;
        for (auto id : orEmpty(enemies)) {
            auto row = id > 0 ? table<ViewEnemyMaster>().getEntityFromId(questId, id) : nullptr;
            // An id of 0 or less becomes an unknown enemy, but a positive id without a row gets no
            // cell. So {3, 0} with no row for 3 gives one unknown cell.
            if (id <= 0 || row) itemList.add(make<QuestInformationListViewItem>(ItemSum(), row, questId));
        }
        SortItem(-1, false, -1);
    });
    AtlasManager::LoadEnemyAtlas(build);
}

void QuestInformationListViewManager::OnClickListView(ListViewObject* obj) {
    auto item = obj ? obj->GetItem<QuestInformationListViewItem>() : nullptr;
    auto ui = CommonUI::Instance();
    // Enemy items keep the default mRewardType UNDROP, so this test ignores clicks on them as well
    // as on empty slots.
    if (mIsResetReady || !ui || !item || item->mRewardType == Reward::UNDROP) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (item->mRewardType == Reward::ITEM) {
        ui->OpenItemDetailDialog(table<ItemMaster>().getEntityFromId(item->targetId),
                                 [ui](bool) { ui->CloseItemDetailDialog(); });
    } else {
        enum class Kind : int32_t { NORMAL };
        ui->OpenServantStatusDialog(Kind::NORMAL, item->targetId, [ui](bool) { ui->CloseServantStatusDialog(); });
    }
}
}
