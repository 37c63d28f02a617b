/*
 * Turns a battle's result into the grid of rewards and the two QP figures. itemsOf builds one list
 * from the quest's own QP and the drops; setResultData gives that list to the grid, adds up the QP
 * in it, and passes the sum on to the event points.
 */
#include "game/stage/results/battle_result_item_component.h"
#include "engine/view/label.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/common_function.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/item_type.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/stage/results/battle_result_event_points.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(BattleResultItemComponent, getQpLabel, nowQpLabel, eventPoints)
CALLABLE(BattleResultItemComponent, Close)

static bool isQp(int32_t type, int32_t objectId) {
    // objectId is looked up as an item only if the type says that it is one.
    auto item = Gift::IsItem(type) ? table<ItemMaster>().getEntityFromId(objectId) : nullptr;
    return item && (ItemType::Type::QP == item->type || ItemType::Type::QUEST_REWARD_QP == item->type);
}
// The quest's own QP first, then the drops as they fell.
BattleResultItemComponent::Items BattleResultItemComponent::itemsOf(const resultData& result) const {
    auto items = Items::empty();
    auto money = table<ItemMaster>().GetEntityByType(ItemType::Type::QP);
    // The quest's QP has no drop of its own, so a cell is made for it, which the sum in
    // setResultData then counts like a drop.
    if (result.phaseClearQp > 0 && money) {
        auto cell = make<BattleDropItem>();
        cell->type = int32_t(Gift::Type::ITEM);
        cell->objectId = money->id;
        cell->num = result.phaseClearQp;
        cell->originalNum = result.originalPhaseClearQp;
        items.add(cell);
    }
    for (auto& drop : orEmpty(result.resultDropInfos)) items.add(drop);
    for (auto& item : items) {
        for (auto& raised : orEmpty(result.dropUpInfos)) {
            // The first entry for an item decides; later ones for the same id are passed over.
            if (raised->itemId != item->objectId) continue;
            item->dropUpRate = raised->dropUpRate;
            break;
        }
    }
    return items;
}
void BattleResultItemComponent::setResultData(const resultData& result, const List<int32_t>& viewGroupIds,
                                              bool isNotDisplayEventPoint) {
    auto items = itemsOf(result);
    newDroplist = newcomers(items);
    fillGrid(items);

    int64_t gained = 0, later = result.firstClearRewardQp; // what the hub will show
    // Counts what an item brought by being sold and, if it is QP itself, its amount: one sold for
    // 500 and a cell of 3,000 QP make 3,500.
    for (auto& item : items) gained += item->sellQp + (isQp(item->type, item->objectId) ? item->getTotalNum() : 0);
    for (auto& conquest : orEmpty(result.eventConquestInfos)) {
        if (isQp(conquest->type, conquest->objectId)) later += conquest->getNum;
    }
    auto player = UserGameMaster::getSelfUserGame();
    int64_t before = result.oldUserGame[0]->qp, now = player ? player->qp : before;
    // The player's record already holds the later rewards, so they are taken off: 1,013,500 now
    // with 10,000 still to be shown gives 1,003,500. At the limit this would come out too low,
    // since part of the gain may have been cut off there; the old amount plus the gain, capped, is
    // used instead.
    int64_t shown = now < BalanceConfig::QpMax ? now - later : std::min<int64_t>(before + gained, BalanceConfig::QpMax);
    getQpLabel->text(formatText("+ {0:N0}", gained));
    nowQpLabel->text(formatText("{0:N0}", shown));
    constexpr int32_t WIDTH = 215;
    // Follows the texts, because the width to be fitted depends on them.
    for (auto label : {getQpLabel.get(), nowQpLabel.get()}) CommonFunction::ScalingLabelWidth(label, WIDTH);
    eventPoints->setEventInfo(result, viewGroupIds, int32_t(gained), isNotDisplayEventPoint);
}
}
