/*
 * Turns the prizes of a box into list rows. CreateList makes an item for each prize of a base and
 * adds up the totals, the item works out its name and how many are left, and SetObjectItem has the
 * visible row show it. A prize is a gift or a reward set; the gift is looked for first, and name,
 * icon and detail follow that choice.
 */
#include "game/event/box_gacha_item_list_view_manager.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/gift_detail.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/item_num_disp_control.h"

namespace game {
FIELDS(BoxGachaItemListViewObject, itemIcon, nameTextLabel, msgTextLabel, rewardNumLabel, baseSprite, maskSprite,
       bonusSprite, rareDispSprite)
FIELDS(BoxGachaItemListViewManager)

using Row = BoxGachaItemListViewItem;

Row::BoxGachaItemListViewItem(int32_t index, const BoxGachaEntity& lottery, Ref<BoxGachaBaseEntity> prize, bool isDraw)
    : ListViewItem(index),
      GetBaseData(std::move(prize)),
      IsDraw(isDraw),
      boxGachaId(lottery.id) {
    auto history = table<BoxGachaHistoryMaster>().getEntityFromId(lottery.id);
    // Without a history nothing was drawn yet, so all are left; with 10 at most and 3 drawn it is
    // 7.
    CurrentNum = GetBaseData->maxNum - (history ? history->getDrawNum(GetBaseData->no) : 0);
    std::string count;
    // The set is looked up only if there is no gift; with neither, the name stays empty.
    if ((gift = GetBaseData->getGiftData()))
        gift->GetInfo(NameTxt, count);
    else if ((set = GetBaseData->getRewardSetData(lottery.eventId)))
        NameTxt = set->name;
}
bool Row::SetSortValue(ListViewSort&) {
    // Prizes still in the box get 1, used-up ones 0. The minus below turns the priorities round: 1
    // becomes -1, which is above the -5 of priority 5.
    sortValue0 = CurrentNum > 0;
    sortValue1 = -GetBaseData->priority;
    return true;
}

void BoxGachaItemListViewObject::show(const Row& prize) {
    auto banner = prize.GetBaseData->bannerId;
    // A banner of the prize itself comes before the one of the box; if the sprite can't be set,
    // the common row is used.
    if (!AtlasManager::SetEventRewardSprite(baseSprite, banner > 0
                                                            ? formatText("event_gachabanner_{0}", banner)
                                                            : formatText("event_rewardgacha_{0}", prize.boxGachaId))) {
        AtlasManager::SetCommon(baseSprite);
        baseSprite->spriteName("row");
    }
    if (prize.gift)
        ItemNumDispControl::showGift(*itemIcon, *prize.gift);
    else if (prize.set)
        itemIcon->SetItemImage(ImageItem::Id(prize.set->iconId));
    nameTextLabel->text(prize.NameTxt);
    msgTextLabel->text(prize.GetBaseData->detail);
    rewardNumLabel->text(
        LocalizationManager::Format(prize.IsDraw ? "BOX_GACHA_REWARD_DRAW_TXT" : "BOX_GACHA_REWARD_NORMAL_TXT",
                                    prize.CurrentNum, prize.GetBaseData->maxNum));
    maskSprite->gameObject().isActive(prize.CurrentNum < 1);
    bonusSprite->isActive(prize.GetBaseData->isRare);
    auto mark = prize.GetBaseData->iconId;
    // The sprite is set within the condition, so a mark without one is hidden just like a missing
    // mark.
    rareDispSprite->gameObject().isActive(
        mark > 0 && AtlasManager::SetEventRewardSprite(rareDispSprite, formatText("icon_event_{0}", mark)));
}

void BoxGachaItemListViewManager::CreateList(const BoxGachaEntity& lottery, int32_t baseId,
                                             const std::vector<int32_t>& drawn) {
    // The list is built again after a draw, so the totals have to start from 0.
    allMaxNum = allCurrentNum = 0;
    ListViewManager::CreateList(0);
    for (auto& prize : table<BoxGachaBaseMaster>().getGachaBaseList(baseId)) {
        bool isDraw = std::ranges::find(drawn, prize->no) != drawn.end();
        auto row = make<Row>(ItemSum(), lottery, prize, isDraw);
        allMaxNum += prize->maxNum;
        allCurrentNum += row->CurrentNum;
        itemList.add(row);
    }
    SortItem(-1, false, 3);
}
void BoxGachaItemListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<BoxGachaItemListViewObject&>(obj).show(static_cast<Row&>(item));
}
void BoxGachaItemListViewManager::ShowDetail(int32_t index) const {
    auto prize = dynamic_cast<Row*>(GetItem(index).get());
    if (!prize) return;
    if (prize->gift) return openGiftDetail(*prize->gift);
    if (!prize->set) return;
    auto ui = CommonUI::Instance();
    // The closure holds its own copy of ui, because it runs after this method has returned.
    ui->OpenItemDetailDialog(prize->NameTxt, prize->set->detail, [ui](bool) { ui->CloseItemDetailDialog(); });
}
}
