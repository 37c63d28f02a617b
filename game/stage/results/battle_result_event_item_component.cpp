/*
 * Sorts an event's rewards by point group and shows them one group at a time, each page with the
 * points still missing to that group's next reward. setResultData() fills dropInfoList, and
 * currentGroupIndex is the cursor that the other calls share: Open() draws the group under it,
 * Close() moves it on, and CheckNextGroup() opens the next page or tells "NEXT" when none is left.
 * Init() has to run before setResultData(), since it empties the list. The kind for boss damage
 * goes the same way with a single group and only brings its own filling and labels.
 */
#include "game/stage/results/battle_result_event_item_component.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/common_function.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/item_type.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/stage/windows/battle_view_itemlist_component.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(BattleResultEventItemComponent, titleLabel, titleAtLabel, atLabel, titleNextItemLabel, nextItemLabel,
       eventIconSprite, titleSp, eventPointAtSprite)
CALLABLE(BattleResultEventItemComponent, Close, CheckNextGroup)
FIELDS(BattleResultEventDamageItemComponent)

static std::string ownOr(const std::string& key, int32_t id) { // what an event or group calls it
    // The text for the key with the number behind it wins, the bare key's text is the fallback:
    // event 80001 asks for "BATTLE_RESULT_EVENT_TITLE80001" first, then for
    // "BATTLE_RESULT_EVENT_TITLE".
    return text(key + std::to_string(id), text(key));
}

void BattleResultEventItemComponent::Init() {
    ResultItemPage::Init("BATTLE_RESULEVENTTITEM_TITLECONF");
    // Without this reset the cursor would stand behind the groups of an earlier result, and new
    // rewards would be added to the old pages.
    currentGroupIndex = 0;
    dropInfoList.clear();
}
// Groups follow each other like their first rewards.
void BattleResultEventItemComponent::createDropInfo(const Items& drop) {
    for (auto& item : orEmpty(drop)) {
        // Rewards of groups 3, 1, 3 make two pages: group 3 with two items, then group 1 with one.
        auto known = std::ranges::find(dropInfoList, item->eventGroupId, &EventDropItemInfo::groupId);
        if (known == dropInfoList.end()) {
            dropInfoList.push_back({item->eventGroupId});
            // push_back() may move the vector's storage, so the iterator is taken afresh before it
            // is used.
            known = dropInfoList.end() - 1;
        }
        known->itemList.add(item);
    }
}
void BattleResultEventItemComponent::setResultData(const resultData& result) {
    currentEventId = result.eventId;
    createDropInfo(result.resultEventRewardInfos);
    // Only boost rewards that are items of the type MANA are summed. Other gifts, and items the
    // table doesn't know, add nothing.
    int32_t mana = 0;
    for (auto& reward : orEmpty(result.resultBoostItemRewardInfos)) {
        auto item = Gift::Type::ITEM == reward->type ? table<ItemMaster>().getEntityFromId(reward->objectId) : nullptr;
        if (item && ItemType::Type::MANA == item->type) mana += reward->num;
    }
    itemWindow->boostEventItemManaCount = mana;
    itemWindow->rewardInfos = result.rewardInfos;
}

// ---- the way to the next reward
void BattleResultEventItemComponent::SetNextItemLabel(int64_t userEventPoint, const Ref<EventRewardEntity>& reward) {
    titleNextItemLabel->text(text("BATTLE_RESULEVENTTITEM_AT_ITEM"));
    // No reward means that nothing is left to reach, so both labels say so and no points are
    // worked out.
    if (!reward) {
        atLabel->text(text("BATTLE_RESULEVENTTITEM_AT_POINT_NONE"));
        return nextItemLabel->text(text("BATTLE_RESULEVENTTITEM_AT_ITEM_NONE"));
    }
    std::string name, count;
    reward->GetInfo(name, count);
    // With 320 points held and the next reward at 500, this shows 180.
    atLabel->text(formatText(text("BATTLE_RESULEVENTTITEM_NEXT_POINT"), reward->point - userEventPoint));
    nextItemLabel->text(
        formatText(text("BATTLE_RESULEVENTTITEM_NEXT_ITEM"), reward->isQp() ? std::string() : name, count));
    // The fitting comes after the text is set, because the text decides how wide the label gets.
    constexpr int32_t WIDTH = 414;
    CommonFunction::ScalingLabelWidth(nextItemLabel, WIDTH);
}
// The names go from the most special to the most general, and the first one in the sprite's own
// atlas is taken. Without a sprite, an atlas or a match, the present picture stays.
void BattleResultEventItemComponent::showPicture(const Ptr<Sprite>& place, std::initializer_list<std::string> names) {
    auto atlas = place ? place->atlas() : nullptr;
    auto found = std::ranges::find_if(names, [&](auto& name) { return atlas && atlas->has(name); });
    if (found == names.end()) return;
    place->spriteName(*found);
    place->makePixelPerfect();
}
void BattleResultEventItemComponent::SetUi() {
    titleLabel->text(ownOr("BATTLE_RESULT_EVENT_TITLE", currentEventId));
    // The index isn't checked here: Open() makes sure that a group is left before it calls this.
    int32_t group = dropInfoList[currentGroupIndex].groupId;
    auto event = std::to_string(currentEventId), ofGroup = "_" + event + "_" + std::to_string(group);
    // For event 80001 and group 2 the name is "img_txt_reward_80001_2". A group has no general
    // picture to fall back on, while an event without groups has one.
    if (group > 0)
        showPicture(titleSp, {"img_txt_reward" + ofGroup});
    else
        showPicture(titleSp, {"img_txt_reward" + event, "img_txt_reward"});
    showPicture(eventPointAtSprite, {"img_bg_ep" + ofGroup, "img_bg_ep" + event, "img_bg_ep"});
    auto detail = table<EventDetailMaster>().getEntityFromId(currentEventId);
    auto player = UserGameMaster::getSelfUserGame();
    // The title and the pictures are set by now; only the icon and the points need both rows.
    if (!detail || !player) return;
    bool hasGroups = detail->HasFlag(EventDetailEntity::Flag::EVENT_GROUP_POINT);
    auto row = hasGroups ? table<EventPointGroupMaster>().getEntity(currentEventId, group) : nullptr;
    if (eventIconSprite) {
        // An event with groups shows its icon only if the present group has a row. Without groups
        // the event's own icon always stands.
        eventIconSprite->gameObject().isActive(!hasGroups || row);
        AtlasManager::SetItem(eventIconSprite, row ? row->iconId : detail->pointImageId);
    }
    titleAtLabel->text(ownOr("BATTLE_RESULEVENTTITEM_AT_POINT", hasGroups ? group : currentEventId));
    int64_t points = hasGroups ? table<UserEventPointMaster>().GetPoint(player->userId, currentEventId, group)
                               : UserEventPointMaster::GetEventPointNoGroup(currentEventId);
    auto& rewards = table<EventRewardMaster>();
    SetNextItemLabel(points, hasGroups ? rewards.GetNextEventRewardEntity(currentEventId, group, points)
                                       : rewards.GetNextEventRewardEntity(currentEventId, points));
}

// ---- group by group
void BattleResultEventItemComponent::Open() {
    if (!isGetItems()) return tell("SKIP");
    fillGrid(dropInfoList[currentGroupIndex].itemList);
    SetUi();
    open();
}
void BattleResultEventItemComponent::Close() {
    // The newcomers are taken from the group just shown, and only then does the index move on.
    // With no group left, newDroplist stays as it was.
    if (isGetItems()) newDroplist = newcomers(dropInfoList[currentGroupIndex++].itemList);
    close({});
}
void BattleResultEventItemComponent::CheckNextGroup() {
    // With two groups the index is 1 after the first Close(), so the second page opens; after the
    // next Close() it is 2 and "NEXT" is told. "OPEN" goes out before Open() runs, so that
    // whatever Open() tells comes after it.
    if (!isGetItems()) return tell("NEXT");
    tell("OPEN");
    Open();
}

// ---- damage done to an event's bosses: all of it on one page
void BattleResultEventDamageItemComponent::setResultData(const resultData& result) {
    currentEventId = result.eventId;
    // An empty list adds no page, so Open() tells "SKIP". Otherwise all rewards share one entry
    // under group 0.
    if (orEmpty(result.resultDamageRewardInfos).isEmpty()) return;
    dropInfoList.push_back({0, result.resultDamageRewardInfos});
}
int64_t BattleResultEventDamageItemComponent::points() const {
    return table<UserEventRaidMaster>().getTotalDamagePoint(currentEventId);
}
void BattleResultEventDamageItemComponent::SetUi() {
    titleLabel->text(ownOr("BATTLE_RESULT_DAMAGE_TITLE", currentEventId));
    auto event = std::to_string(currentEventId);
    showPicture(titleSp, {"img_txt_dpreward" + event, "img_txt_dpreward"});
    showPicture(eventPointAtSprite, {"img_bg_dp" + event, "img_bg_dp"});
    titleAtLabel->text(ownOr("BATTLE_RESULT_EVENTDAMAGEITEM_AT_POINT", currentEventId));
    if (eventIconSprite)
        AtlasManager::SetItem(eventIconSprite, table<EventMaster>().GetRaidEventImageId(currentEventId));
    SetNextItemLabel(points(), table<EventRewardMaster>().GetNextEventRewardEntity(currentEventId, points()));
    // This has to follow SetNextItemLabel(), which writes the title for event points into the same
    // label.
    titleNextItemLabel->text(text("BATTLE_RESULT_EVENTDAMAGEITEM_AT_ITEM"));
}
}
