#include "game/cards/equip_graph_list_view_item.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/cards/equip_graph_list_view_manager.h"
#include "game/cards/filter_kind_list.h"
#include "game/cards/servant_equip_effect_filter_controller.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/party/party_list_view_item.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/ui_icon_label.h"

namespace game {
FIELDS(EquipGraphListViewObject, servantFaceIcon, costIconLabel, lockSprite, choiceSprite, maskSprite, selectObject,
       warningLabel)

EquipGraphListViewItem::EquipGraphListViewItem(int32_t index, const Ref<UserServantEntity>& owned,
                                               int64_t targetSvtEquipId, const PartyListViewItem& party,
                                               const Ref<EventUpValSetupInfo>& setupInfo)
    : ListViewItem(index),
      userSvtEntity(owned),
      servantEntity(DataManager::getMasterData<ServantMaster>().getEntityFromId(owned->svtId)),
      setupInfo(setupInfo),
      rarity(owned->getRarity()),
      wearerMember(party.GetWeareMember(owned->id)),
      isOldBase(targetSvtEquipId == owned->id),
      isBase(isOldBase),
      categoryIdList(owned->GetEquipCategoryIdList()) {
    if (IsUse()) {
        auto& wearer = *party.GetMember(wearerMember);
        wearerServantName = wearer.ServantName();
        weareClassId = wearer.ClassId();
        weareRarity = wearer.UserServant() ? wearer.UserServant()->getRarity() : 0;
    }
    int64_t number = servantEntity ? servantEntity->collectionNo : 0;
    sortValue2 = int64_t(rarity) << 48 | number << 16 | owned->lv;
    sortValue2B = owned->id;
}
int32_t EquipGraphListViewItem::Cost() const { return servantEntity ? servantEntity->cost : 0; }
std::string EquipGraphListViewItem::NameText() const {
    return servantEntity ? servantEntity->getName() : LocalizationManager::GetUnknownName();
}
std::string EquipGraphListViewItem::WeareServantClassName() const {
    auto kind =
        weareClassId > 0 ? DataManager::getMasterData<ServantClassMaster>().getEntityFromId(weareClassId) : nullptr;
    return kind ? kind->name : LocalizationManager::GetUnknownName();
}
void EquipGraphListViewItem::Modify(const Ref<UserServantEntity>& entity) {
    userSvtEntity = entity;
    isSwapLock = isSwapChoice = false;
}

// ---- order and filters
bool EquipGraphListViewItem::hasWantedBonus(const ListViewSort& sort) {
    if (isBase || isOldBase || !setupInfo || setupInfo->ServantEquipFilterEventIdList().isEmpty()) return true;
    bool isQuest = setupInfo->IsQuestStart();
    if ((isQuest ? sort.BonusKind() : sort.BonusKind2()) != ListViewSort::BonusFilterKind::EVENT) return true;
    int32_t eventId = isQuest ? setupInfo->ServantEquipFilterEventId() : sort.BonusKind2Id();
    if (std::exchange(bonusEventId, eventId) != eventId)
        isEventUpVal = userSvtEntity->getEventUpVal(-1, 0, 0, setupInfo, eventId, false);
    return isEventUpVal;
}
bool EquipGraphListViewItem::IsMatchFilter(ListViewSort& sort) {
    if (isBase) return true;
    if (!sort.IsUnSelectedAllTargetFilters(FilterKindList::RarityFilterKindList) && !sort.IsMatchRarityFilter(rarity))
        return false;
    if (!sort.CheckSvtEquipEffectFilterDefaultAll() &&
        !ServantEquipEffectFilterController::IsMatchEffectCategory(categoryIdList, sort))
        return false;
    return !sort.GetFilter(ListViewSort::FilterKind::CHOICE_SELECT) || IsDispChoice();
}
bool EquipGraphListViewItem::SetSortValue(ListViewSort& sort) {
    IsTermination(false);
    IsTerminationSpace(false);
    if (!hasWantedBonus(sort) || !IsMatchFilter(sort)) return false;
    sortValue0 = IsDispChoice() && sort.IsChoiceSort() ? 10 : isOldBase ? 2 : 0;
    setKey(sort);
    return true;
}
void EquipGraphListViewItem::setKey(ListViewSort& sort) {
    auto& card = *userSvtEntity;
    auto showLevel = [&](IconLabelInfo& info) { info.Set(IconKind::LEVEL, card.lv, card.getLevelMax()); };
    auto showAlso = [&](auto set) { // before the level
        set(*iconLabelInfo1);
        showLevel(*iconLabelInfo2);
    };
    iconLabelInfo2->Clear();
    showLevel(*iconLabelInfo1);
    sortValue1 = -1;
    using Kind = ListViewSort::SortKind;
    switch (sort.Kind()) {
    case Kind::CREATE:
        sortValue1 = card.createdAt;
        return showAlso([&](auto& info) { info.SetTime(IconKind::YEAR_DATE, card.createdAt); });
    case Kind::HP:
        sortValue1 = card.hp;
        return showAlso([&](auto& info) { info.Set(IconKind::HP, card.hp, card.adjustHp); });
    case Kind::ATK:
        sortValue1 = card.atk;
        return showAlso([&](auto& info) { info.Set(IconKind::ATK, card.atk, card.adjustAtk); });
    case Kind::RARITY: sortValue1 = rarity; return;
    case Kind::LEVEL: sortValue1 = card.lv; return;
    case Kind::COST: sortValue1 = Cost(); return;
    case Kind::AMOUNT: {
        auto list = dynamic_cast<EquipGraphListViewManager*>(sort.GetManager());
        int64_t amount = list ? list->GetAmountSortValue(card.svtId) : 1;
        sortValue1 = amount << 48 | int64_t(rarity) << 32 | (servantEntity ? servantEntity->collectionNo : 0);
        return;
    }
    default: return;
    }
}

// ---- the cell
void EquipGraphListViewObject::show() {
    auto row = GetItem<EquipGraphListViewItem>();
    if (!row) return;
    servantFaceIcon->Set(row->UserServant(), row->IconInfo1(), row->IconInfo2());
    costIconLabel->Set(IconKind::COST, row->Cost());
    bool isElsewhere = row->IsUse() && !row->IsBase() && !row->IsOldBase();
    maskSprite->gameObject().isActive(isElsewhere);
    warningLabel->text(isElsewhere ? LocalizationManager::Get("EQUIP_GRAPH_USE") : "");
    lockSprite->gameObject().isActive(row->IsDispLock());
    choiceSprite->gameObject().isActive(row->IsDispChoice());
    selectObject->gameObject().isActive(row->IsBase());
}
}
