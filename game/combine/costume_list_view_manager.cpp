/*
 * Builds and shows the rows of a costume list for one servant. CreateList turns each costume from
 * the master table into an item, whose constructor settles once whether it is hidden and which
 * release type it has. Sorting then reads those results, and SetObjectItem hands each item to a
 * cell that draws it. A click comes back through the cell to its item, and onCostume hears of it
 * only if the costume can still be made.
 */
#include "game/combine/costume_list_view_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/combine.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(CostumeListViewObject, faceIcon, releaseStatusInfo, canReleaseMark, costumeNameLb, costumeDetailLb, maskOnText,
       maskSprite)
FIELDS(CostumeListViewManager)
CALLABLE(CostumeListViewManager, OnClickListView)
using Type = CostumeListViewItem::Type;

CostumeListViewItem::CostumeListViewItem(int32_t index, const Ref<ServantCostumeEntity>& costume,
                                         const UserServantEntity& base)
    : ListViewItem(index),
      costumeEntity(costume) {
    using Flag = CostumeListType::Flag;
    auto& rights = table<ServantCostumeReleaseMaster>();
    isNotHaveReleaseItem = !rights.checkItemHaving(base.svtId, costume->id);
    isHide = isNotHaveReleaseItem && costume->checkFlag(Flag::CLOSED_HIDE_COSTUME_BANNER);
    // When the time check fails, this flag alone decides: it replaces the answer above, so a
    // costume hidden for its missing right is shown again unless OUT_OF_COSTUME_TIME is set.
    if (!costume->CheckEnableReleaseTime()) isHide = costume->checkFlag(Flag::OUT_OF_COSTUME_TIME);
    bool isReady = rights.IsCostumeReleaseCondClear(*costume, base.svtId, base.id) &&
                   table<CombineCostumeMaster>().IsClearCombineCondition(base.svtId, costume->id);
    // The first match wins: an obtained costume is ALREADY_GET even without the release right, and
    // a missing right outranks unmet conditions. isNotHaveReleaseItem stays as it was, whatever
    // type is chosen.
    releaseType = table<UserServantCollectionMaster>().IsCostumeAlreadyGet(base.svtId, costume->id) ? Type::ALREADY_GET
                  : isNotHaveReleaseItem ? Type::NOT_HAVING_RELEASE_ITEM
                  : isReady              ? Type::CLEAR_CONDITION
                                         : Type::NOT_CLEAR_CONDITION;
}
bool CostumeListViewItem::SetSortValue(ListViewSort&) {
    isTermination = isTerminationSpace = false;
    // The enum's numbers are the first sort key, from CLEAR_CONDITION as 0 to ALREADY_GET as 3, so
    // reordering Type reorders the list. Priority separates rows of the same type.
    sortValue0 = int64_t(releaseType);
    sortValue1 = costumeEntity->priority;
    return !isHide;
}

void CostumeListViewObject::show(const CostumeListViewItem& row) {
    // Indexed by the release type's number. Entry 2, NOT_HAVING_RELEASE_ITEM, is empty because the
    // picture is switched off for a locked row.
    static constexpr const char* marks[] = {"icon_costume_01", "icon_costume_02", "", "icon_costume_03"};
    auto& costume = *row.CostumeEntity();
    bool isLocked = row.IsNotHaveReleaseItem();
    AtlasManager::SetFaceImage(faceIcon, costume.svtId, costume.id);
    costumeNameLb->text(costume.name);
    WrapControlText::textAdjust(costumeDetailLb.get(), isLocked ? "" : costume.detail, 19);
    WrapControlText::textAdjust(maskOnText.get(), isLocked ? costume.itemGetInfo : "", 19);
    maskSprite->isActive(isLocked);
    releaseStatusInfo->gameObject().isActive(!isLocked);
    releaseStatusInfo->spriteName(marks[int32_t(row.ReleaseType())]);
    canReleaseMark->text(row.ReleaseType() == Type::CLEAR_CONDITION ? text("COSTUME_CAN_RELEASE") : "");
}

void CostumeListViewManager::CreateList(const UserServantEntity& base) {
    auto costumes = table<ServantCostumeMaster>().releasedCostumeEntityList(base.svtId, false);
    ListViewManager::CreateList(int32_t(costumes.size()));
    // The index is the list's size before the row is added, so it counts up by one with each
    // costume.
    for (auto& costume : costumes) itemList.add(make<CostumeListViewItem>(int32_t(itemList.size()), costume, base));
    SortItem();
}
void CostumeListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<CostumeListViewObject&>(obj).show(static_cast<CostumeListViewItem&>(item));
}
void CostumeListViewManager::OnClickListView(ListViewObject* cell) {
    auto row = cell ? cell->GetItem<CostumeListViewItem>() : nullptr;
    // A null cell and a cell without an item both end here, without a sound.
    if (!row || !IsInput()) return;
    // NOT_CLEAR_CONDITION passes too, so the listener has to expect costumes whose conditions are
    // still open.
    bool isChoice = !row->IsNotHaveReleaseItem() && row->ReleaseType() != Type::ALREADY_GET;
    SoundManager::playSystemSe(isChoice ? SystemSeKind::DECIDE : SystemSeKind::WARNING);
    // onCostume must be set before a row can be chosen, as calling an empty std::function throws.
    if (isChoice) onCostume(row->CostumeEntity());
}
}
