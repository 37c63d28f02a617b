/*
 * Shows the records it is given as rows of a scrolling list and hands a tapped record to onTap.
 * CreateList makes an item of each record, and SetObjectItem draws an item whenever a cell is
 * given to it. The stage last passed to the manager's CheckPlayableMaterial is kept, and drawing
 * and tapping both test a row against it, so a row that shows its notice is also one that refuses
 * the tap.
 */
#include "game/room/material_event_log_list_view_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/item_icon.h"

namespace game {
FIELDS(MaterialEventLogListViewObject, mBaseSp, mLabel, mFaceIcon, notSelectObj, notSelectLabel)
FIELDS(MaterialEventLogListViewManager)
CALLABLE(MaterialEventLogListViewManager, OnClickListView)
using Item = MaterialEventLogListViewItem;

// A record without a voiceId passes at any stage. The empty last row has no info, so callers must
// test for that before they ask.
bool Item::CheckPlayableMaterial(int32_t limitCount) const {
    return info->voiceId.empty() ||
           table<VoiceMaterialCondMaster>().IsVoicePlay(info->svtVoiceId, info->voicePrefix, info->voiceId, limitCount);
}

void MaterialEventLogListViewObject::show(const Item& row, int32_t limitCount) {
    dispObject->isActive(row.info != nullptr);
    if (!row.info) return;
    auto& info = *row.info;
    // With 3 phases of which 1 may be told, the title gets the suffix; a row with a face never
    // does.
    bool isPart = info.clear_phase_max < info.phase_max && !info.hasFace;
    mLabel->text(isPart ? info.str + text("MATERIAL_PROGRESS_SUFFIX") : info.str);
    auto place = mLabel->gameObject().localPosition();
    auto size = mLabel->size();
    constexpr float Left = -210, BesideFace = -142, Right = 210, BesideNotice = -10;
    bool isBarred = !row.CheckPlayableMaterial(limitCount);
    place.x = info.hasFace ? BesideFace : Left;
    mLabel->gameObject().localPosition(place);
    // The right limit less the left edge: with a face and no notice 210 + 142 = 352, barred
    // without a face -10 + 210 = 200.
    mLabel->size({(isBarred ? BesideNotice : Right) - place.x, size.y});
    mFaceIcon->gameObject().isActive(info.hasFace);
    if (info.hasFace) mFaceIcon->SetFaceImage(info.svt_id, info.limit_count, -1);
    notSelectObj->isActive(isBarred);
    notSelectLabel->text(info.playLimitCountMessage);
}

void MaterialEventLogListViewManager::CreateList(Item::Kind kind, const Item::Records& records) {
    ListViewManager::CreateList(int32_t(records.size()) + 1);
    for (auto& record : records) itemList.add(make<Item>(ItemSum(), kind, record));
    itemList.add(make<Item>(ItemSum(), kind, nullptr)); // so that the last row comes out from behind the menu
    SortItem();
}
void MaterialEventLogListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<MaterialEventLogListViewObject&>(obj).show(static_cast<Item&>(item), selectedLimitCount);
}
void MaterialEventLogListViewManager::CheckPlayableMaterial(int32_t limitCount) {
    // Kept before the redraw, because cells filled later by SetObjectItem are drawn from it.
    selectedLimitCount = limitCount;
    for (auto cell : ObjectList())
        if (auto row = cell->GetItem<Item>())
            static_cast<MaterialEventLogListViewObject*>(cell)->show(*row, limitCount);
}
void MaterialEventLogListViewManager::OnClickListView(ListViewObject* cell) {
    auto row = cell->GetItem<Item>();
    // The empty row and records without an action ignore the tap in silence; only a barred voice
    // gives the warning sound.
    if (!row || !row->info || !row->info->on_click_act) return;
    if (!row->CheckPlayableMaterial(selectedLimitCount)) return SoundManager::playSystemSe(SystemSeKind::WARNING);
    if (onTap) onTap(*row->info);
}
}
