/*
 * Answers questions about a built tree of wars, maps, places and quests, and decides how a quest
 * shows. Lookups by id give null or 0 for what is absent; the counts add up what the build left on
 * the places. CheckQuestOpen() writes its verdict into the quest's node, and IsWarOpen() later
 * reads that stored verdict instead of judging again. Judging also collects the next moment at
 * which something opens or closes; IsNeedUpdateQuestTree() compares it with the server time, and
 * UpdateMonitoringValue() has to run before a build, because it throws the collected moment away.
 */
#include "game/quest/quest_tree.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_quest.h"
#include "game/masterdata/tables/map/map_cond.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_random_group.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
using Cond = CondType::Kind;

// ---- when to build anew
void QuestTree::UpdateForceUpdateTime(int64_t now, std::initializer_list<int64_t> times) {
    for (auto time : times) {
        // Keeps the earliest moment still ahead: at now = 100 the times 50, 300 and 200 leave 200.
        // Past times and zeros drop out here, so callers may pass them unchecked.
        if (now < time && time < forceUpdateTime) forceUpdateTime = time;
    }
}
void QuestTree::UpdateMonitoringValue() {
    // UpdateForceUpdateTime() can only lower the time, so without this reset a moment once passed
    // would make the tree stale for good.
    forceUpdateTime = std::numeric_limits<int64_t>::max();
    MonitoringDataMasterRevision = DataManager::getRevisionTotal();
}
bool QuestTree::IsNeedUpdateQuestTree() const {
    return MonitoringDataMasterRevision != DataManager::getRevisionTotal() || serverTime() >= forceUpdateTime;
}

// ---- nodes
Ref<MapControl::SpotInfo> QuestTree::GetSpotInfo(int32_t spotId) const {
    auto found = spots_.find(spotId);
    return found == spots_.end() ? nullptr : found->second;
}
Ref<MapControl::QuestInfo> QuestTree::GetQuestInfo(int32_t questId) const {
    auto found = quests_.find(questId);
    return found == quests_.end() ? nullptr : found->second;
}
Ref<WarEntity> QuestTree::mfGetWarEntityByWarID(int32_t warId) const {
    auto war = mfGetWarInfoByWarID(warId);
    return war ? war->GetMine() : nullptr;
}
Ref<MapControl::MapInfo> QuestTree::mfGetMapInfoByMapID(int32_t mapId) const {
    // Walks the whole list, as maps have no index by id; goTo() therefore asks only when the map
    // changes.
    auto found = std::ranges::find(allMapInfoList, mapId, [](auto& map) { return map->mapId; });
    return found == allMapInfoList.end() ? nullptr : *found;
}
MapControl::Nodes<MapControl::QuestInfo> QuestTree::GetQuestInfoByWarId(int32_t warId) const {
    Nodes<QuestInfo> quests;
    std::ranges::copy_if(allQuestInfoList, std::back_inserter(quests),
                         [=](auto& node) { return node->warId == warId; });
    return quests;
}
int32_t QuestTree::GetWarID_ByQuestID(int32_t questId) const {
    auto quest = GetQuestInfo(questId);
    return quest ? quest->warId : 0;
}

// ---- quests left to play
int32_t QuestTree::countQuests(const MapInfo& map, std::unordered_set<int32_t>& seenGroups) const {
    auto actions = AfterBattleActions::current();
    int32_t count = 0;
    for (auto& spot : map.spotInfoList) {
        // A hidden place counts too when the actions after the battle are about to reveal it.
        bool isShown =
            spot->dispType == SpotInfo::DispType::Normal || (actions && actions->IsExistSpotReveal(spot->spotId));
        if (!isShown) continue;
        count += spot->questCount;
        for (auto questId : spot->availableQuestIdList) {
            auto group = table<QuestGroupMaster>().GetGroupId(questId, QuestGroupType::Type::SHARE_QUEST_INFO);
            // The place's count already holds every id of this list, so a group seen before takes
            // one off again. A count of 3 with the groups 5, 5 and 0 gives 2; group 0 means that
            // the quest shares with none.
            if (group != 0 && !seenGroups.insert(group).second) --count;
        }
    }
    return count;
}
int32_t QuestTree::GetQuestCount(int32_t warId) const {
    auto war = mfGetWarInfoByWarID(warId);
    if (!war) return 0;
    bool isPartly = table<ConstantStrMaster>().ExistValueArray("WAR_IDS_OF_COUNTING_QUEST_ONLY_REACHABLE_MAPS", warId);
    // One set for all maps of the war, so a group spread over two maps counts once.
    // GetQuestCountForMap() starts with an empty set, and its results may add up to more than this
    // one.
    std::unordered_set<int32_t> seenGroups;
    int32_t count = 0;
    for (auto& map : isPartly ? GetUserReachableMapList(war) : war->mapInfoList) count += countQuests(*map, seenGroups);
    return count;
}
int32_t QuestTree::GetQuestCountForMap(int32_t mapId) const {
    auto map = mfGetMapInfoByMapID(mapId);
    std::unordered_set<int32_t> seenGroups;
    return map ? countQuests(*map, seenGroups) : 0;
}
MapControl::Nodes<MapControl::MapInfo> QuestTree::GetUserReachableMapList(const Ref<WarInfo>& war) const {
    if (!war->IsMultiMap()) return war->mapInfoList;
    auto base = war->GetMap(war->GetMine()->GetBaseMap());
    std::unordered_set<int32_t> reachable;
    for (auto& button : orEmpty(table<MapButtonMaster>().GetOpenedButtons(base->mapId)))
        reachable.insert(button->targetMapId);
    // Without an open button the player can reach just the base map. With open buttons their
    // targets alone count, and the base map only if one of them leads to it.
    if (reachable.empty()) reachable.insert(base->mapId);
    Nodes<MapInfo> maps;
    std::ranges::copy_if(war->mapInfoList, std::back_inserter(maps),
                         [&](auto& map) { return reachable.contains(map->mapId); });
    return maps;
}

// ---- wars
bool QuestTree::IsWarOpen(int32_t warId) const {
    auto& check = QuestCheckInst();
    // For a main interlude neither a clear nor the war's status is enough: one of its quests must
    // show as Normal.
    if (!check.IsMainInterlude(warId)) {
        if (check.IsWarClear(warId)) return true;
        auto war = mfGetWarInfoByWarID(warId);
        if (war && war->GetStatus() != WarInfo::Status::New) return true;
    }
    return std::ranges::any_of(allQuestInfoList,
                               [=](auto& node) { return node->warId == warId && node->dispType == DispType::Normal; });
}
bool QuestTree::IsWarNew(int32_t warId) const {
    // A war without quests in the tree counts as new, since no quest speaks against it.
    return std::ranges::all_of(allQuestInfoList, [=](auto& node) {
        return node->warId != warId || QuestCheckInst().mfCheck_IsQuestNew(node->questId);
    });
}
bool QuestTree::IsActiveEventWar(int32_t warId) {
    auto war = table<WarMaster>().getEntityFromId(warId);
    return war && IsActiveEventWar(war);
}
bool QuestTree::IsActiveEventWar(const Ref<WarEntity>& war) {
    auto event = table<EventMaster>().getEntityFromId(war->eventId);
    if (!event) return false;
    auto now = serverTime();
    // Asking also notes the end of the event, which is why this method isn't const: the next
    // Init() after that end builds anew.
    UpdateForceUpdateTime(now, {event->endedAt});
    return now < event->endedAt && IsWarOpen(war->id);
}

// ---- how a quest shows
// When something that repeats, open for some hours and then closed for others, changes next.
static int64_t nextEdge(int64_t start, int32_t openHours, int32_t closedHours, int64_t now) {
    // Widened before multiplying, so that many hours can't overflow 32 bits. With start 0, 2 hours
    // open and 3 closed, a round lasts 18000 seconds: at 20000 it is 2000 into a round and closes
    // at 25200; at 10000 it is closed and opens at 18000.
    int64_t open = int64_t(openHours) * 3600, round = open + int64_t(closedHours) * 3600;
    // Without hours there is no round to divide by. The start is returned even if it is past, and
    // UpdateForceUpdateTime() then ignores it.
    if (round <= 0 || now < start) return start;
    auto passed = (now - start) % round;
    return now + (passed < open ? open : round) - passed;
}
// What opens and closes with the clock must be judged again then.
void QuestTree::watchHours(const QuestReleaseEntity& release, const QuestEntity& quest, int64_t now) {
    switch (Cond(release.type)) {
    case Cond::WEEKDAY:
        UpdateForceUpdateTime(now, {nextEdge(quest.openedAt, quest.displayHours, quest.intervalHours, now)});
        break;
    case Cond::EVENT:
    case Cond::EVENT_END:
        if (auto event = table<EventMaster>().getEntityFromId(release.targetId))
            UpdateForceUpdateTime(now, {event->startedAt, event->endedAt, event->finishedAt,
                                        nextEdge(event->startedAt, event->openHours, event->intervalHours, now)});
        break;
    case Cond::MULTIPLE_DATE:
        for (auto& period : table<QuestDateRangeMaster>().GetQuestDateRangeEntityList(release.targetId))
            UpdateForceUpdateTime(now, {period->openedAt, period->closedAt});
        break;
    // Other kinds add no moment of their own; CheckQuestOpen() notes the quest's notice, opening
    // and closing times whatever its conditions are.
    default: break;
    }
}

MapControl::QuestInfo::DispType QuestTree::CheckQuestOpen(const Ref<QuestEntity>& quest, const Ref<QuestInfo>& node,
                                                          int32_t warId) {
    using Touch = QuestInfo::TouchType;
    using Flag = QuestEntity::Flag;
    auto asked = node;
    if (!asked) { // judged alike, and nobody learns it
        asked = make<QuestInfo>();
        asked->SetMine(quest->id);
        asked->SetWarID(warId);
    }
    Ref<QuestReleaseEntity> blocking;
    bool isReleased = QuestCheckInst().mfQuestReleaseCheckGetEntityByQuestID(quest->id, blocking, asked);
    auto now = serverTime();
    UpdateForceUpdateTime(now, {quest->getNoticeAt(), quest->getOpenedAt(), quest->getClosedAt()});
    for (auto release : table<QuestReleaseMaster>().getListByQuestID(quest->id)) watchHours(*release, *quest, now);

    auto disp = DispType::None;
    // The cases go by rank: a branch quest is Never even when released, and a quest that isn't
    // released shows as Closed only if its blocking condition has a message to tell. What fits no
    // case stays None.
    if (quest->HasFlag(Flag::BRANCH) || quest->HasFlag(Flag::BRANCH_HAVING)) {
        disp = DispType::Never;
    } else if (isReleased) {
        disp = DispType::Normal;
    } else if (blocking && blocking->closedMessageId != 0) {
        bool isAnnounced = quest->getNoticeAt() <= now && now < quest->getClosedAt();
        auto isBought = [&] {
            auto war = table<WarMaster>().getEntityFromId(warId);
            auto played = table<UserQuestMaster>().getEntityFromId(userId(), quest->id);
            return war && war->IsShop() && played && played->HasStatus(UserQuestEntity::StatusFlag::PURCHASED_RARE_PRI);
        };
        // The purchase is looked up only when the notice period doesn't settle it already, which
        // saves two table lookups for most announced quests.
        if (isAnnounced || isBought()) disp = DispType::Closed;
    }
    // Comes last because it overrules all of the above, even Never for a branch quest.
    if (auto forced = quest->getForceOperation())
        disp = QuestEntity::enForceOperation::FORCE_CLOSE == forced ? DispType::None : DispType::Normal;

    // Only a closed quest carries the condition it waits for. Otherwise the fields are set to
    // nothing, or a node judged earlier would keep an outdated reason.
    if (disp == DispType::Closed)
        asked->SetDispType(disp, blocking->type, blocking->targetId, blocking->value, blocking->closedMessageId);
    else
        asked->SetDispType(disp, int32_t(Cond::NONE), 0, 0, 0);
    asked->SetTouchType(disp == DispType::Normal ? Touch::Enable : Touch::Disable);
    return disp;
}

int64_t QuestTree::GetEndTime(QuestInfo& node) const {
    auto quest = node.GetMine();
    auto ofCampaign = [&]() -> int64_t {
        auto listed = table<EventQuestMaster>().GetFirstEntityFromQuestId(node.questId);
        auto event = listed ? table<EventMaster>().getEntityFromId(listed->eventId) : nullptr;
        bool isCampaign = event && GameEventType::TYPE::QUEST_CAMPAIGN == event->type && event->IsOpen(false);
        return isCampaign ? event->GetEndTime(false) : 0;
    };
    // The first condition in the list that yields an end decides, and later ones aren't compared
    // with it. Conditions of other kinds, or an event that is no open campaign, yield 0 and are
    // passed over; 0 at the end means that no end is known.
    for (auto release : table<QuestReleaseMaster>().getListByQuestID(node.questId)) {
        int64_t end = Cond::EVENT == release->type     ? ofCampaign()
                      : Cond::DATE == release->type    ? quest->getClosedAt()
                      : Cond::WEEKDAY == release->type ? quest->GetEndTime(true)
                                                       : 0;
        if (end > 0) return end;
    }
    return 0;
}
}
