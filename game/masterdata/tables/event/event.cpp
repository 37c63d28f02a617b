/*
 * Decides when an event runs and builds the event lists and feature lookups on that. The
 * GetRestTime overload with an explicit end does the time arithmetic; IsOpen turns its result into
 * yes or no and also counts an event as open while its purchase shop is. The lists filter the
 * master rows by time, detail flags, filters and shops, then put them in order. The raid, BP and
 * fatigue lookups share firstWith, and their ids are 0 when no event fits. Times are in seconds
 * and are compared with the server's clock unless the caller passes one.
 */
#include "game/masterdata/tables/event/event.h"
#include "game/common/period.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_add.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_filter.h"
#include "game/masterdata/tables/event/event_reward_scene.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/userdata/user_event.h"

namespace game {
using Flag = EventDetailEntity::Flag;
REFLECT(EventEntity::Offset, x, y, z)
REFLECT(EventEntity::ScriptData, startTime, color, imgId, sideSizeOffset, frameOffset, isFrameBg, combineMessageImageId)
REFLECT(EventEntity, id, baseEventId, type, openType, name, shortName, detail, noticeBannerId, bannerId, iconId,
        bannerPriority, openHours, intervalHours, noticeAt, startedAt, endedAt, finishedAt, materialOpenedAt, script,
        linkBody, myroomBgId, myroomBgmId, createdAt, updatedAt)
TABLE(EventMaster, "mstEvent")

static const EventDetailMaster& details() { return table<EventDetailMaster>(); }
static const ShopMaster& shops() { return table<ShopMaster>(); }

// The look that started last wins, whatever the order of the list: with starts at 100, 300 and
// 200, a `now` of 250 gives the one from 200. Before the first start the first in the list is
// used, so the result is empty only without any looks.
Ref<EventEntity::ScriptData> EventEntity::GetScriptDataCondCheck(int64_t now) const {
    if (script.isEmpty()) return {};
    Ref<ScriptData> latest;
    for (auto& look : script)
        if (look->startTime <= now && (!latest || look->startTime > latest->startTime)) latest = look;
    return latest ? latest : script[0];
}

std::string EventEntity::getEventName() const {
    // An overwriting row replaces the stored name for display.
    auto other = table<EventAddMaster>().getOverwriteEventAddEntity(id, int32_t(EventAddEntity::OverwriteType::NAME));
    return other ? other->overwriteText : name;
}

int32_t EventEntity::getBannerID_OfTime() const {
    auto now = serverTime();
    // Outside the time from the notice to the final end there is no banner, shown by 0.
    if (now < noticeAt || now >= finishedAt) return 0;
    return now < startedAt ? noticeBannerId : bannerId;
}

// ---- time
bool EventEntity::IsOpen(bool isFinishedAt) const { return IsOpen(serverTime(), isFinishedAt); }

bool EventEntity::IsOpen(int64_t checkTime, bool isFinishedAt) const {
    // The purchase shop is checked against the present state, not against `checkTime`, so an event
    // can count as open at a time outside its own period.
    return GetRestTime(checkTime, isFinishedAt) > 0 || isPurchaseEventOpen();
}

int64_t EventEntity::GetRestTime(bool isFinishedAt) const { return GetRestTime(serverTime(), isFinishedAt); }

int64_t EventEntity::GetRestTime(int64_t checkTime, bool isFinishedAt) const {
    return GetRestTime(checkTime, isFinishedAt ? finishedAt : endedAt);
}

// Seconds left at `checkTime`, or 0 when the event is closed. At the exact end the rest is 0 as
// well, which IsOpen takes as closed.
int64_t EventEntity::GetRestTime(int64_t checkTime, int64_t endTime) const {
    if (endTime < checkTime || checkTime < startedAt) return 0;
    if (EventOpenType::ONCE == openType) return endTime - checkTime;
    // A repeating event needs both lengths; with either at 0 it has no rounds and stays closed.
    if (openHours == 0 || intervalHours == 0) return 0;
    // A round is the open time followed by the pause. With 2 hours open and 22 closed it lasts
    // 86400 seconds; 90000 seconds after the start 3600 of the second round have passed, and 7200
    // - 3600 = 3600 are left.
    int64_t open = int64_t(openHours) * 3600, round = open + int64_t(intervalHours) * 3600;
    auto passed = round ? (checkTime - startedAt) % round : 0;
    return passed <= open ? open - passed : 0;
}

int64_t EventEntity::GetEndTime(bool isFinishedAt) const {
    // For a repeating event in an open round this is the end of that round. When it is closed, the
    // fixed end is returned, even if that has passed.
    auto now = serverTime(), rest = GetRestTime(now, isFinishedAt);
    return rest > 0 ? now + rest : isFinishedAt ? finishedAt : endedAt;
}

bool EventEntity::IsEventPeriod(int64_t nowTime) const {
    // A time of 0 stands for now. The period stops just before endedAt, where the exchange period
    // begins, so the two don't overlap.
    if (!nowTime) nowTime = serverTime();
    return startedAt <= nowTime && nowTime < endedAt;
}

bool EventEntity::IsExchangePeriod(int64_t nowTime) const {
    if (!nowTime) nowTime = serverTime();
    // Unlike the event period, this one includes its last second.
    return endedAt <= nowTime && nowTime <= finishedAt;
}

// ---- its shop
bool EventEntity::isPurchaseEventOpen() const {
    auto player = table<UserEventMaster>().getEntityFromIdNull(userId(), id);
    // Needs the player's own row for the event with the purchase flag set; no row means nothing
    // was bought.
    if (!player || !player->getEventFlag(EventStatus::Type::PURCHASED_RARE_PRI)) return false;
    if (details().HasFlag(id, Flag::TIME_STATUS_RECORD)) return false; // these keep something else in the flags
    return !shops().IsPurchaseCloseEventShopItem(shops().GetEventShopBaseShopId(id));
}

std::string EventEntity::getPurchaseShopBannerName(const std::string& bannerName) const {
    return isPurchaseEventOpen() ? bannerName + "r" : bannerName;
}

// Applies to events with the flag alone; others are not closed by this check. With the flag,
// having no enabled goods, or goods whose base shop has no row, counts as closed. The first of the
// goods stands for all of them.
bool EventEntity::IsClosePurchaseShop() const {
    if (!details().HasFlag(id, Flag::CLOSE_PURCHASE_SHOP)) return false;
    auto goods = shops().GetEnableEventEntitiyList(id);
    if (goods.isEmpty()) return true;
    auto base = shops().getEntityFromId(goods[0]->baseShopId);
    return !base || shops().IsPurchaseCloseEventShopItem(base->baseShopId);
}

int64_t EventEntity::GetShopEndTime() const {
    int64_t latest = 0; // goods without an end keep no event running
    for (auto& shop : shops().GetEnableEventEntitiyList(id)) latest = std::max(latest, shop->closedAt);
    return latest;
}

int64_t EventEntity::GetEndTime_ShopOrReward() const {
    // The final end counts only while the event is open until then and has rewards or a shop to
    // offer. With a final end of 500 and goods that close at 800 the result is 800.
    bool hasMore = IsOpen(true) && (IsReward() || shops().IsEnableEventShop(id));
    return std::max(hasMore ? finishedAt : 0, GetShopEndTime());
}

int32_t EventEntity::cmpShopClosedAt(const EventEntity& other) const {
    // Equal ends are ordered by id, which gives 0 only for the same id and keeps the sort order
    // fixed.
    if (finishedAt == other.finishedAt) return id < other.id ? -1 : id > other.id;
    return endOrNever(finishedAt) < endOrNever(other.finishedAt) ? -1 : 1;
}

bool EventEntity::IsReward(int32_t eventId) {
    auto detail = details().getEntityFromId(eventId);
    return detail && detail->IsReward();
}

// ---- lists
static constexpr auto EventQuest = int32_t(GameEventType::TYPE::EVENT_QUEST);

// Keeps the order of the table; callers that need another order sort the result.
template<class Fits> static EventMaster::Rows select(const EventMaster& table, Fits fits) {
    EventMaster::Rows found;
    found.own();
    for (auto& row : table.rows())
        if (fits(row)) found.add(&row);
    return found;
}

// Puts the parts one after another as they are, without sorting or dropping duplicates.
static EventMaster::Rows joined(std::initializer_list<EventMaster::Rows> parts) {
    EventMaster::Rows all;
    all.own();
    for (auto& part : parts)
        for (auto& row : part) all.add(row);
    return all;
}

List<int32_t> EventMaster::getEventIdList() const {
    List<int32_t> ids;
    ids.own();
    for (auto& row : rows()) ids.add(row.id);
    return ids;
}

EventMaster::Rows EventMaster::GetEntityList(int32_t eventType, bool isOpenGet, bool isFinishedAt) const {
    return select(*this, [&](auto& row) {
        // A type below 1 takes all types. Without isOpenGet the time isn't looked at, and
        // isFinishedAt has no effect.
        return (eventType < 1 || row.type == eventType) && (!isOpenGet || row.IsOpen(isFinishedAt));
    });
}

EventMaster::Rows EventMaster::GetEnableEntityList(int32_t eventType, bool isFinishedAt) const {
    return GetEntityList(eventType, true, isFinishedAt);
}

// Changes the caller's list: each id that has a row is taken out, and those left over are unknown
// to the table.
EventMaster::Rows EventMaster::GetEnabledEntityListFromIds(int32_t eventType, List<int32_t>& ids,
                                                           int64_t checkTime) const {
    if (!checkTime) checkTime = serverTime();
    return select(*this, [&](auto& row) {
        auto place = std::ranges::find(ids.own(), row.id);
        if (place == ids.own().end()) return false;
        // Erased before type and time are checked. With ids 3 and 9, where event 3 is closed and 9
        // has no row, nothing is found and 9 remains.
        ids.own().erase(place);
        return (eventType < 1 || row.type == eventType) && row.IsOpen(checkTime, true);
    });
}

EventMaster::Rows EventMaster::GetFilterEnableEntityList(bool isFinishedAt) const {
    auto& filters = table<EventFilterMaster>();
    Rows plain, labelled;
    plain.own();
    labelled.own();
    for (auto& row : GetEnableEntityList(EventQuest, isFinishedAt)) {
        auto filter = filters.getEntityFromId(row->id);
        // An event whose filter isn't open is dropped. The others are split by whether their
        // filter has a button text; no filter at all counts as having none.
        if (!filter || filter->IsOpen()) (!filter || filter->buttonText.empty() ? plain : labelled).add(row);
    }
    // Each part is sorted by id by itself, so the labelled events stay behind all plain ones.
    for (auto part : {&plain, &labelled})
        std::ranges::stable_sort(part->items(), {}, [](auto& row) { return row->id; });
    return joined({plain, labelled});
}

EventMaster::Rows EventMaster::GetSortedEntityList() const {
    auto found = GetEntityList(EventQuest);
    // Comparing pairs puts the latest start first and, for equal starts, the latest end.
    std::ranges::stable_sort(found.items(), std::greater(),
                             [](auto& row) { return std::pair(row->startedAt, row->endedAt); });
    return found;
}

static bool hasListedShop(const EventEntity& event) {
    return shops().IsEnableEventShop(event.id) && !details().HasFlag(event.id, Flag::NOT_DISPLAY_TALVARI);
}

EventMaster::Rows EventMaster::GetOpenedEventEntityList() const {
    auto now = serverTime();
    Rows open, exchanging, others;
    for (auto& row : rows()) {
        // Tested in this order so that each event lands in one group. The last group takes those
        // before their start, those after their final end and repeating events between two rounds.
        if (hasListedShop(row)) (row.IsOpen(false) ? open : row.IsExchangePeriod(now) ? exchanging : others).add(&row);
    }
    auto byEnd = [](auto& row) { return std::pair(row->endedAt, row->id); };
    // The start is negated to turn its order around while the ids still rise.
    auto latestFirst = [](auto& row) { return std::pair(-row->startedAt, row->id); };
    std::ranges::stable_sort(open.own(), {}, byEnd);
    std::ranges::stable_sort(exchanging.own(), [](auto& a, auto& b) { return a->cmpShopClosedAt(*b) < 0; });
    std::ranges::stable_sort(others.own(), {}, latestFirst);
    return joined({open, exchanging, others});
}

bool EventMaster::IsEnableEventShop() const {
    auto now = serverTime();
    for (auto& row : rows()) {
        // The same groups as the first two of GetOpenedEventEntityList, so a shop that is merely
        // listed among the others doesn't count.
        bool isInTime = hasListedShop(row) && (row.IsOpen(false) || row.IsExchangePeriod(now));
        if (isInTime && !row.IsClosePurchaseShop()) return true;
    }
    return false;
}

EventMaster::Rows EventMaster::GetEnableExistEventRewardEntityList() const {
    auto& pages = table<EventRewardSceneMaster>();
    // A reward page has the event's id as its key, so finding one is enough.
    return select(*this, [&](auto& row) { return row.IsOpen(true) && pages.getEntityFromId(row.id); });
}

// ---- features of the events that are open
Ref<EventEntity> EventMaster::firstWith(int64_t detailFlag) const {
    for (auto& row : GetEnableEntityList(EventQuest, false))
        if (details().HasFlag(row->id, Flag(detailFlag))) return row;
    return {};
}

int32_t EventMaster::GetPointEventImageId(int32_t eventId) const {
    auto detail = details().getEntityFromId(eventId);
    // Point and raid events share pointImageId, so the kind of event must be checked before the
    // image is used.
    return detail && detail->IsEventPoint() ? detail->pointImageId : 0;
}

int32_t EventMaster::GetRaidEventImageId(int32_t eventId) const {
    auto detail = details().getEntityFromId(eventId);
    return detail && detail->IsRaid() ? detail->pointImageId : 0;
}

// When several open events bring a background, the last in table order wins. Events of all types
// count here, not just quest events.
int32_t EventMaster::getMyRoomBgImgId() const {
    int32_t last = 0;
    for (auto& row : rows())
        if (row.myroomBgId > 0 && row.IsOpen(false)) last = row.myroomBgId;
    return last;
}

int32_t EventMaster::getMyRoomBgmId() const {
    int32_t last = 0;
    for (auto& row : rows())
        if (row.myroomBgmId > 0 && row.IsOpen(false)) last = row.myroomBgmId;
    return last;
}

int32_t EventMaster::GetRaidEnableEventId() const {
    auto event = firstWith(int64_t(Flag::TYPE_RAID));
    return event ? event->id : 0;
}

int32_t EventMaster::GetBPEnableEventId() const {
    auto event = firstWith(int64_t(Flag::BP));
    return event ? event->id : 0;
}

bool EventMaster::IsBPEnable() const {
    auto events = GetEnableEntityList(int32_t(GameEventType::TYPE::EVENT_QUEST), false);
    // Looks at each open event with the flag, not just the first, since its quests must pass the
    // check too.
    return std::ranges::any_of(events, [](auto& event) {
        if (!details().HasFlag(event->id, Flag::BP)) return false;
        auto quests = table<QuestGroupMaster>().GetQuestIdListByEventId(event->id);
        return table<QuestMaster>().CheckBpEnabled(quests);
    });
}

bool EventMaster::IsBPNotification(int64_t checkTime) const {
    // The event is chosen by the present time and then tested again at `checkTime`, so it has to
    // be open at both.
    auto event = getEntityFromId(GetBPEnableEventId());
    return event && event->IsOpen(checkTime, false);
}

List<int32_t> EventMaster::GetEventValUpEventIdList(bool isFinish) const {
    List<int32_t> ids;
    // The ids keep the order of the filtered list: plain events first, then labelled ones.
    for (auto& row : GetFilterEnableEntityList(isFinish))
        if (details().HasFlag(row->id, Flag::TYPE_BONUS_SKILL)) ids.add(row->id);
    return ids;
}

bool EventMaster::IsEnableDetailFlag(int64_t flag) const { return bool(firstWith(flag)); }

bool EventMaster::IsEnableFatigueEvent(int32_t& eventId) const {
    auto event = firstWith(int64_t(Flag::EVENT_FATIGUE));
    // Set in both cases, so the caller doesn't keep an old id when no event is found.
    eventId = event ? event->id : 0;
    return bool(event);
}

// The stored name, without the overwriting text that EventEntity::getEventName puts in its place.
std::string EventMaster::GetEventName(int32_t eventId) const {
    auto row = getEntityFromId(eventId);
    return row ? row->name : "";
}

std::string EventMaster::GetEventShortName(int32_t eventId) const {
    auto row = getEntityFromId(eventId);
    return row ? row->shortName : "";
}
}
