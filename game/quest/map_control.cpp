/*
 * Builds and searches the nodes of the tree of wars, maps, places and quests. Each AddChild()
 * makes a node, gives it its id, hangs it below its parent and returns it for the caller to fill
 * in. Lookups go down the lists, and GetMine() fetches the table row behind a node. Reset() runs
 * from a node through what lies below it.
 */
#include "game/quest/map_control.h"
#include "game/masterdata/data_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {

// Resets the nodes before letting go of them, because a screen may still hold one; it then holds
// no old children.
template<class Nodes> static void resetAll(Nodes& nodes) {
    for (auto& node : nodes) node->Reset();
    nodes.clear();
}
// Gives an empty reference when no node passes the test.
template<class Nodes, class Test> static auto first(const Nodes& nodes, Test test) {
    auto found = std::ranges::find_if(nodes, test);
    return found == nodes.end() ? typename Nodes::value_type() : *found;
}

// ---- phases
void MapControl::PhaseInfo::SetMine(int32_t quest, int32_t phaseNumber) {
    questId = quest;
    phase = phaseNumber;
    // The kept row belongs to the old ids; without this GetMine() would go on returning it.
    mine_ = nullptr;
}
Ref<QuestPhaseEntity> MapControl::PhaseInfo::GetMine() {
    // Only a row that was found is kept. A missing one is looked up again at the next call.
    if (!mine_) mine_ = GetQuestPhaseMaster().getEntityFromId(questId, phase);
    return mine_;
}
QuestPhaseMaster& MapControl::PhaseInfo::GetQuestPhaseMaster() { return table<QuestPhaseMaster>(); }

// ---- quests
Ref<QuestEntity> MapControl::QuestInfo::GetMine() {
    if (questId == 0) return nullptr;
    // questId can change without the kept row being dropped, so the row's own id is compared
    // before it is used again.
    if (!questEnt || questEnt->id != questId) questEnt = table<QuestMaster>().getQuestEntity(questId);
    return questEnt;
}
int32_t MapControl::QuestInfo::GetSpotID() { return GetMine()->getSpotId(); }
// Makes a place for a quest that has none. A place already held is changed itself, so whoever
// shares it sees the new id.
void MapControl::QuestInfo::SetSpotID(int32_t spotId) {
    if (!spot_) spot_ = make<MapControl::SpotInfo>();
    spot_->SetSpotID(spotId);
}
void MapControl::QuestInfo::SetDispType(DispType type, int32_t condType, int32_t targetId, int64_t value,
                                        int32_t closedMessageId) {
    dispType = type;
    questReleaseType = condType;
    questReleaseTargetID = targetId;
    questReleaseValue = value;
    questReleaseClosedID = closedMessageId;
}
// With endTime 1000 and a server time of 900 the answer is 1000. At 1000 or later the player's own
// record takes over if it hasn't expired. An endTime of 0 is returned as it is.
int64_t MapControl::QuestInfo::shownEnd() const {
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), questId);
    bool goesOn = endTime > 0 && endTime <= serverTime() && played && played->IsNotExpired();
    return goesOn ? played->shownEnd() : endTime;
}
bool MapControl::QuestInfo::IsClear() const { return CondType::IsQuestClear(questId); }
// Asks for phase 1 alone.
bool MapControl::QuestInfo::IsAnyPhaseClear() const { return CondType::IsQuestPhaseClear(userId(), questId, 1); }
int32_t MapControl::QuestInfo::GetClearPhaseMax() const {
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), questId);
    return played ? played->getQuestPhase() : GetPhaseMax();
}
// Adds what is new and leaves out the quest itself: quest 5, which knows 7 and is given 5, 7 and
// 9, then knows 7 and 9. Returning early on an empty list keeps an absent one absent.
void MapControl::QuestInfo::AddSameGroupQuestIds(const List<int32_t>& ids) {
    if (ids.isEmpty()) return;
    auto& known = sameGroupQuestIds.own();
    for (auto id : ids) {
        if (id != questId && std::ranges::find(known, id) == known.end()) known.push_back(id);
    }
}
Ref<MapControl::PhaseInfo> MapControl::QuestInfo::AddChild(int32_t quest, int32_t phase) {
    auto child = make<PhaseInfo>();
    child->SetMine(quest, phase);
    phaseInfoList.push_back(child);
    // GetPhaseMax() answers from this count, so it must grow with the list; phases should be added
    // through here.
    ++phaseCount;
    return child;
}
// Adds no phase nodes, so GetPhaseMax() still tells only what AddChild() has counted.
void MapControl::QuestInfo::SetTerminalParamsValue() {
    warId = TerminalPramsManager::WarId;
    SetSpotID(TerminalPramsManager::SpotId);
    questId = TerminalPramsManager::QuestId;
    questPhase = TerminalPramsManager::PhaseCnt;
    endTime = TerminalPramsManager::EndTime;
}
// Empties the group list and the phases. The quest's id, its state and its links to place and war
// remain.
void MapControl::QuestInfo::Reset() {
    if (sameGroupQuestIds) sameGroupQuestIds.own().clear();
    resetAll(phaseInfoList);
    phaseCount = 0;
}

// ---- places, roads, decorations
void MapControl::SpotInfo::SetSpotID(int32_t id) {
    spotId = id;
    mine_ = nullptr;
}
Ref<SpotEntity> MapControl::SpotInfo::GetMine() {
    if (!mine_) mine_ = GetSpotMaster().getEntityFromId(spotId);
    return mine_;
}
SpotMaster& MapControl::SpotInfo::GetSpotMaster() { return table<SpotMaster>(); }
// Sets only the quest's id. Its links to place and war are left for the caller to set.
Ref<MapControl::QuestInfo> MapControl::SpotInfo::AddChild(int32_t questId) {
    auto child = make<QuestInfo>();
    child->SetMine(questId);
    questInfoList.push_back(child);
    return child;
}
// Emptying the list also opens the ring in which a place holds a quest and the quest holds its
// place.
void MapControl::SpotInfo::Reset() { resetAll(questInfoList); }

// Looked up at each call and not kept, so a changed spotRoadId needs no further step. The
// decorations below do the same.
Ref<SpotRoadEntity> MapControl::SpotRoadInfo::GetMine() const {
    return GetSpotRoadMaster().getEntityFromId(spotRoadId);
}
SpotRoadMaster& MapControl::SpotRoadInfo::GetSpotRoadMaster() { return table<SpotRoadMaster>(); }
Ref<MapGimmickEntity> MapControl::MapGimmickInfo::GetMine() const {
    return GetMapGimmickMaster().getEntityFromId(mapGimmickId);
}
MapGimmickMaster& MapControl::MapGimmickInfo::GetMapGimmickMaster() { return table<MapGimmickMaster>(); }

// ---- maps
Ref<MapEntity> MapControl::MapInfo::GetMine() const { return GetMapMaster().getEntityFromId(mapId, warId); }
MapMaster& MapControl::MapInfo::GetMapMaster() { return table<MapMaster>(); }
Ref<MapControl::SpotInfo> MapControl::MapInfo::AddChild(int32_t spotId) {
    auto child = make<SpotInfo>();
    child->SetMine(spotId);
    spotInfoList.push_back(child);
    return child;
}
Ref<MapControl::SpotRoadInfo> MapControl::MapInfo::AddSpotRoad(int32_t spotRoadId) {
    auto child = make<SpotRoadInfo>();
    child->SetMine(spotRoadId);
    spotRoadInfoList.push_back(child);
    return child;
}
Ref<MapControl::MapGimmickInfo> MapControl::MapInfo::AddMapGimmick(int32_t mapGimmickId) {
    auto child = make<MapGimmickInfo>();
    child->SetMine(mapGimmickId);
    mapGimmickInfoList.push_back(child);
    return child;
}
// Roads and decorations also go back to DispType::None, so a node held elsewhere no longer counts
// as shown.
void MapControl::MapInfo::Reset() {
    resetAll(spotInfoList);
    resetAll(spotRoadInfoList);
    resetAll(mapGimmickInfoList);
}

// ---- wars
void MapControl::WarInfo::SetMine(int32_t id) {
    warId = id;
    mine_ = nullptr;
}
Ref<WarEntity> MapControl::WarInfo::GetMine() {
    if (!mine_) mine_ = table<WarMaster>().getEntityFromId(warId);
    return mine_;
}
Ref<MapControl::MapInfo> MapControl::WarInfo::GetMap(int32_t mapId) const {
    auto found = first(mapInfoList, [=](auto& map) { return map->mapId == mapId; });
    // With maps 10 and 11, asking for 99 gives map 10. Only a war without maps gives nothing, and
    // the test for that keeps front() off an empty list.
    return found || mapInfoList.empty() ? found : mapInfoList.front();
}
Ref<MapControl::MapInfo> MapControl::WarInfo::GetNextMap() const {
    // A single map is the answer even if it isn't marked as next.
    if (mapInfoList.size() == 1) return mapInfoList.front();
    return first(mapInfoList, [](auto& map) { return map->IsNext(); });
}
// Finds the map that holds the target of an action. A war with a single map gives that one without
// looking for the target.
Ref<MapControl::MapInfo> MapControl::WarInfo::GetActionMap(COMMAND_TYPE commandType, int32_t target) const {
    if (mapInfoList.size() == 1) return mapInfoList.front();
    // Compares the target with the id that idOf takes from each node, so one search serves places,
    // roads and decorations.
    auto holds = [=](const auto& nodes, auto idOf) { return std::ranges::find(nodes, target, idOf) != nodes.end(); };
    return first(mapInfoList, [&](auto& map) {
        switch (commandType) {
        case COMMAND_TYPE::SPOT: return holds(map->spotInfoList, [](auto& spot) { return spot->spotId; });
        case COMMAND_TYPE::SPOT_ROAD: return holds(map->spotRoadInfoList, [](auto& road) { return road->spotRoadId; });
        case COMMAND_TYPE::MAP_GIMMICK:
            return holds(map->mapGimmickInfoList, [](auto& gimmick) { return gimmick->mapGimmickId; });
        case COMMAND_TYPE::SELECT_MAP: return map->mapId == target;
        default: return false;
        }
    });
}
// The order of the tests decides, since several flags can be set at once. The starting value 7 has
// the first three and gives None. Without isClosed, 6 gives Complete; without isClearingAll too, 4
// gives New. Then 8 gives Clear and 0 gives Normal.
MapControl::WarInfo::Status MapControl::WarInfo::GetStatus() const {
    using enum StatusCheckFlag;
    if (IsStatusCheckFlagAvailable(isClosed)) return Status::None;
    if (IsStatusCheckFlagAvailable(isClearingAll)) return Status::Complete;
    if (IsStatusCheckFlagAvailable(isHasNoneUserQuest)) return Status::New;
    return IsStatusCheckFlagAvailable(isWarLastQuestCleard) ? Status::Clear : Status::Normal;
}
void MapControl::WarInfo::SetStatusCheckFlag(StatusCheckFlag flag, bool setTo) {
    // Changes one bit and leaves the others: turning isClosed off makes 6 of 7.
    status = setTo ? status | int32_t(flag) : status & ~int32_t(flag);
}
bool MapControl::WarInfo::IsClosedWar() {
    auto war = GetMine();
    if (!war || !war->HasFlag(WarEntity::Flag::CLOSE_AFTER_CLEAR)) return false;
    return GetStatus() == Status::Clear || GetStatus() == Status::Complete;
}
Ref<MapControl::MapInfo> MapControl::WarInfo::AddChild(int32_t mapId) {
    auto child = make<MapInfo>();
    child->SetMine(mapId, warId);
    // Hands down the war's own id, so the war's SetMine() must come before its maps are added. A
    // map's row is looked up by both ids.
    mapInfoList.push_back(child);
    return child;
}
void MapControl::WarInfo::Reset() {
    // Back to closed, complete and unplayed, or flags from the last build would mix with those of
    // the next.
    status = DEFAULT_WAR_CHECK_STATUS;
    resetAll(mapInfoList);
}

// ---- the root
Ref<MapControl::WarInfo> MapControl::RootInfo::GetChildByWarID(int32_t warId) const {
    return first(warInfoList, [=](auto& war) { return war->warId == warId; });
}
// Wars without a row are passed over. If several belong to the event, the first in the list is
// taken.
Ref<MapControl::WarInfo> MapControl::RootInfo::GetChildByEventID(int32_t eventId) const {
    return first(warInfoList, [=](auto& war) {
        auto row = war->GetMine();
        return row && row->eventId == eventId;
    });
}
MapControl::Nodes<MapControl::WarInfo> MapControl::RootInfo::GetChapterWarList() const {
    Nodes<WarInfo> chapters;
    for (auto& war : warInfoList) {
        auto row = war->GetMine();
        // A status of None means still closed, so such chapters are left out.
        if (row && row->HasFlag(WarEntity::Flag::MAIN_SCENARIO) && war->GetStatus() != WarInfo::Status::None)
            chapters.push_back(war);
    }
    // Wars of equal priority keep their order in the tree. The row can be used without a test
    // here, as the loop above let in only wars that have one.
    std::ranges::stable_sort(chapters, std::greater(), [](auto& war) { return war->GetMine()->priority; });
    return chapters;
}
Ref<MapControl::WarInfo> MapControl::RootInfo::AddChild(int32_t warId) {
    auto child = make<WarInfo>();
    child->SetMine(warId);
    warInfoList.push_back(child);
    return child;
}
// Takes the first war with this id out of the list without resetting it, so a screen that holds it
// keeps its maps too. An unknown id changes nothing.
void MapControl::RootInfo::Remove(int32_t warId) {
    auto found = std::ranges::find(warInfoList, warId, [](auto& war) { return war->warId; });
    if (found != warInfoList.end()) warInfoList.erase(found);
}
void MapControl::RootInfo::Reset() { resetAll(warInfoList); }
}
