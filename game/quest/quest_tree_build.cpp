// Building the tree: wars with their maps and places first, then each quest at the place where its next phase lies.
#include "engine/core/world.h"
#include "game/common/helpers/aside.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_status.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_quest.h"
#include <algorithm>

namespace game {
using Check = MapControl::WarInfo::StatusCheckFlag;
using engine::Task;

static constexpr size_t WarsPerFrame = 100;
static size_t questsPerFrame() { return OptionManager::isSavedMemoryMode() ? 500 : 5000; }
// Due after a fixed number of items or as soon as the time slice is used up, whichever comes
// first. Index 0 is left out of the count, as 0 % perFrame is 0 and would pause after the first
// item; with 500 the pauses follow the items 500, 1000 and so on.
static bool isPauseDue(size_t index, size_t perFrame, TimeSlice& slice) {
    return (index > 0 && index % perFrame == 0) || slice.isOver();
}

static void showLoading(ConnectMark::Mode mode) {
    if (auto ui = CommonUI::getInstance()) ui->SetLoadMode(mode);
}

// As long as one lives, the tree is being built. A build that is broken off leaves no tree to rely on.
class QuestTree::Building {
public:
    explicit Building(QuestTree& tree) : tree_(tree) { tree_.isBuilding_ = true; }
    // Runs on every way out, also when an exception ends the task, so those who wait for
    // isBuilding_ aren't held up forever. Without done() isInit becomes false, and the next Init()
    // builds anew.
    ~Building() {
        tree_.isBuilding_ = false;
        tree_.isInit = isWhole_;
    }
    void done() { isWhole_ = true; }

private:
    QuestTree& tree_;
    bool isWhole_ = false;
};

// Where the last quest was placed: most quests of a place follow each other.
struct QuestTree::Placing {
    // Taken once, so that all wars of a build are measured against the same moment even if it goes
    // on over several frames.
    int64_t now = serverTime();
    std::unordered_map<int32_t, std::unordered_set<int32_t>> otherStates; // by war: quests of the event's other states
    // Matches no place, so the first quest goes through goTo().
    int32_t spotId = -1;
    Ref<SpotInfo> spot;
    Ref<MapInfo> map;
    Ref<WarInfo> war;
};

// ---- the tasks
Task QuestTree::Init(EndCallback endCallback) {
    co_await until([this] { return !isBuilding_; });
    // Judged only after the wait, because the build that was waited for may just have brought the
    // tree up to date.
    bool isStale = !isInit || IsNeedUpdateQuestTree();
    if (isStale)
        showLoading(TerminalPramsManager::IsInvisibleConnectAndLoad() ? ConnectMark::Mode::DEFAULT
                                                                      : ConnectMark::Mode::LOAD);
    QuestCheckInst().mfInit();
    // Made ready before the build, since the conditions of places, roads and decorations depend on
    // what these actions are still to change. This happens for a kept tree as well.
    if (auto actions = AfterBattleActions::current()) {
        actions->Init();
        actions->CreateCommandBuf(false);
    }
    if (isStale) {
        // The revision is also taken before the first pause, so a table that changes while the
        // build goes on makes the tree stale again for the next Init().
        UpdateMonitoringValue(); // first: the build lowers the time again
        co_await mfBaseTreeMakeWithOpenCheck(std::move(endCallback));
    } else if (endCallback) {
        // A kept tree calls back at once, while after a build the callback comes a frame later;
        // callers can't count on either timing.
        endCallback();
    }
}

Task QuestTree::mfBaseTreeMakeWithOpenCheck(EndCallback endCallback) {
    co_await until([this] { return !isBuilding_; });
    {
        Building building(*this);
        InitInfo();
        Placing placing;
        TimeSlice slice;
        auto wars = table<WarMaster>().getEntitys();
        // All wars come before the first quest, because place() finds a quest's place only among
        // those that addMaps() has entered.
        for (size_t i = 0; i < wars.size(); ++i) {
            addWar(wars[i], placing);
            if (isPauseDue(i, WarsPerFrame, slice)) co_await engine::nextFrame();
        }
        sortWars();
        auto quests = table<QuestMaster>().getEntitys();
        allQuestInfoList.reserve(quests.size());
        for (size_t i = 0; i < quests.size(); ++i) {
            place(quests[i], placing);
            if (isPauseDue(i, questsPerFrame(), slice)) co_await engine::nextFrame();
        }
        sortQuests();
        // The block ends before the callback runs, so the callback finds a finished tree and may
        // start another build without waiting for this one.
        building.done();
    }
    showLoading(ConnectMark::Mode::DEFAULT);
    if (!endCallback) co_return;
    co_await engine::nextFrame();
    endCallback();
}

Task QuestTree::mfBaseTreeUpdateWithOpenCheck(int32_t targetWarId, EndCallback endCallback) {
    co_await until([this] { return !isBuilding_; });
    // An unknown war leaves the tree as it is, but the loading display is still reset and the
    // callback still called. The revision isn't recorded on this path, so a changed table still
    // leads the next Init() to a whole build.
    if (auto war = table<WarMaster>().getEntityFromId(targetWarId)) {
        Building building(*this);
        Placing placing;
        // Has to come before addWar(): it removes by war id and would otherwise take out the new
        // war along with the old.
        auto quests = takeOut(targetWarId);
        addWar(war, placing);
        sortWars();
        TimeSlice slice;
        for (size_t i = 0; i < quests.size(); ++i) {
            place(quests[i], placing);
            if (isPauseDue(i, questsPerFrame(), slice)) co_await engine::nextFrame();
        }
        sortQuests();
        building.done();
    }
    showLoading(ConnectMark::Mode::DEFAULT);
    if (!endCallback) co_return;
    co_await engine::nextFrame();
    endCallback();
}

void QuestTree::InitInfo() {
    // takeOut() has removed these wars from the root, so resetting the root doesn't reach them.
    for (auto& war : replaced_) war->Reset();
    replaced_.clear();
    mapControlRootInfo->Reset();
    // Both indexes hold plain pointers into the nodes that the lists keep alive, so they are
    // emptied together with the lists.
    quests_.clear();
    spots_.clear();
    allWarInfoList.clear();
    allMapInfoList.clear();
    allSpotInfoList.clear();
    allSpotRoadInfoList.clear();
    allMapGimmickInfoList.clear();
    allQuestInfoList.clear();
}

void QuestTree::sortWars() {
    // Stable, so wars of equal priority keep their order in the list. A war that was updated alone
    // was appended last and thus ends up behind its equals; the same holds for quests below.
    std::ranges::stable_sort(allWarInfoList, std::greater(), [](auto& war) { return war->GetMine()->priority; });
}
void QuestTree::sortQuests() {
    std::ranges::stable_sort(allQuestInfoList, std::greater(),
                             [](auto& quest) { return quest->GetMine()->getPriority(); });
}

// ---- wars and their maps
void QuestTree::addWar(const Ref<WarEntity>& row, Placing& placing) {
    auto war = mapControlRootInfo->AddChild(row->id);
    auto event = row->IsEvent() ? table<EventMaster>().getEntityFromId(row->eventId) : nullptr;
    if (event) {
        // From the notice until just before the finish the event alone keeps its war from being
        // closed. Outside that time a played or an open quest can still do so in place() and
        // judge().
        if (event->noticeAt <= placing.now && placing.now < event->finishedAt)
            war->SetStatusCheckFlag(Check::isClosed, false);
        auto detail = table<EventDetailMaster>().getEntityFromId(event->id);
        bool hasStates = detail && detail->IsTimeStatusRecord() && event->IsEventPeriod(placing.now);
        if (auto state = hasStates ? table<EventStatusMaster>().getNowEntity(event->id) : nullptr) {
            // Remembers the quests that belong to states other than the current one; judge()
            // passes over them.
            auto others = table<EventStatusQuestMaster>().getMismatchQuestList(event->id, state->statusId);
            placing.otherStates[row->id].insert(others.begin(), others.end());
        }
        UpdateForceUpdateTime(placing.now, {event->noticeAt, event->startedAt, event->finishedAt});
    }
    allWarInfoList.push_back(war);
    addMaps(war);
}

void QuestTree::addMaps(const Ref<WarInfo>& war) {
    for (auto row : table<MapMaster>().getList(war->warId)) {
        auto map = war->AddChild(row->id);
        allMapInfoList.push_back(map);
        for (auto spotRow : table<SpotMaster>().getList(row->id)) {
            auto spot = map->AddChild(spotRow->id);
            SetupSpotInfo(*spotRow, *spot);
            allSpotInfoList.push_back(spot);
            // If an id came up twice, the first place would stay in the index.
            spots_.try_emplace(spotRow->id, spot.get());
        }
        for (auto roadRow : table<SpotRoadMaster>().getList(row->id)) {
            auto road = map->AddSpotRoad(roadRow->id);
            SetupSpotRoadInfo(*roadRow, *road);
            allSpotRoadInfoList.push_back(road);
        }
        for (auto gimmickRow : table<MapGimmickMaster>().getList(row->id)) {
            auto gimmick = map->AddMapGimmick(gimmickRow->id);
            SetupMapGimmickInfo(*gimmick);
            allMapGimmickInfoList.push_back(gimmick);
        }
    }
}

// Takes a war and its quests out of the tree, and gives the quests that now belong there.
std::vector<Ref<QuestEntity>> QuestTree::takeOut(int32_t warId) {
    std::unordered_set<int32_t> questIds;
    // Gathers everything that is to go, so that each list below is gone through once and not once
    // for each node.
    std::unordered_set<const Record*> nodes;
    if (auto war = mfGetWarInfoByWarID(warId)) {
        for (auto& map : war->mapInfoList) {
            nodes.insert(map.get());
            for (auto& road : map->spotRoadInfoList) nodes.insert(road.get());
            for (auto& gimmick : map->mapGimmickInfoList) nodes.insert(gimmick.get());
            for (auto& spot : map->spotInfoList) {
                nodes.insert(spot.get());
                spots_.erase(spot->spotId);
                // Quests that were shown in this war are placed again even if their next phase now
                // lies elsewhere.
                for (auto& quest : spot->questInfoList) questIds.insert(quest->questId);
            }
        }
        nodes.insert(war.get());
        replaced_.push_back(war);
        mapControlRootInfo->Remove(warId);
    }
    std::vector<Ref<QuestEntity>> quests;
    for (auto& quest : table<QuestMaster>().rows()) {
        auto played = table<UserQuestMaster>().getEntityFromId(userId(), quest.id);
        // Chooses the place as place() does, by the phase after the last one played: phase 2
        // played means the place of phase 3, and a quest never played means that of phase 1.
        // Quests that have moved into this war are found this way.
        auto spot = table<SpotMaster>().getEntityFromId(quest.getSpotId((played ? played->getQuestPhase() : 0) + 1));
        if ((spot && spot->warId == warId) || questIds.contains(quest.id)) quests.push_back(&quest);
    }
    for (auto& quest : quests) {
        auto node = GetQuestInfo(quest->id);
        // A quest that had no place so far has no node to take out, but it is still returned to be
        // placed.
        if (!node) continue;
        nodes.insert(node.get());
        quests_.erase(quest->id);
        leave(*node);
    }
    auto isOut = [&](auto& node) { return nodes.contains(node.get()); };
    std::erase_if(allWarInfoList, isOut);
    std::erase_if(allMapInfoList, isOut);
    std::erase_if(allSpotInfoList, isOut);
    std::erase_if(allSpotRoadInfoList, isOut);
    std::erase_if(allMapGimmickInfoList, isOut);
    std::erase_if(allQuestInfoList, isOut);
    return quests;
}
// A quest that moves away from a place that stays.
void QuestTree::leave(QuestInfo& quest) {
    auto spot = quest.SpotInfo();
    // A place of the war being taken out is no longer in the index, so the lookup fails and its
    // counts need no correction. This relies on takeOut() having erased those places first.
    if (GetSpotInfo(spot->spotId) != spot) return;
    std::erase_if(spot->questInfoList, [&](auto& each) { return each.get() == &quest; });
    // The count drops only if the id was in the list, which keeps the two in step as judge()
    // raised them.
    if (std::erase(spot->availableQuestIdList.own(), quest.questId)) spot->AddQuestCount(-1);
    // Mirrors the last step of judge(), with the same test on the same phase; a change to one
    // needs the other.
    if (quest.IsDisaplayable() && quest.GetMine()->HasFlag(QuestEntity::Flag::DISPLAY_LOOPMARK, quest.questPhase + 1))
        spot->AddFreeQuestCount(-1);
}

// ---- quests
void QuestTree::goTo(int32_t spotId, Placing& placing) const {
    // Kept even when no such place is found, so further quests with the same id skip the search
    // and are left out by place().
    placing.spotId = spotId;
    placing.spot = GetSpotInfo(spotId);
    if (!placing.spot) return;
    auto mapId = placing.spot->GetMapID();
    // Map and war are looked up again only when they change, as finding a map means walking the
    // list.
    if (!placing.map || placing.map->mapId != mapId) placing.map = mfGetMapInfoByMapID(mapId);
    if (!placing.war || placing.war->warId != placing.map->warId) placing.war = mfGetWarInfoByWarID(placing.map->warId);
}

void QuestTree::place(const Ref<QuestEntity>& quest, Placing& placing) {
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), quest->id);
    auto phase = played ? played->getQuestPhase() : 0;
    auto spotId = quest->getSpotId(phase + 1);
    if (spotId != placing.spotId) goTo(spotId, placing);
    if (!placing.spot) return;

    if (played) UpdateForceUpdateTime(placing.now, {played->expireAt}); // a permit runs out

    auto& war = *placing.war;
    bool isCleared = played && played->getClearNum() > 0;
    // A quest that was bought but never tried has a row and still counts as new. It keeps its war
    // from being closed, but doesn't take isHasNoneUserQuest away.
    bool isBoughtOnly =
        played && played->HasStatus(UserQuestEntity::StatusFlag::PURCHASED_RARE_PRI) && played->getChallengeNum() == 0;
    if (played) war.SetStatusCheckFlag(Check::isClosed, false);
    if (played && !isBoughtOnly) war.SetStatusCheckFlag(Check::isHasNoneUserQuest, false);
    if (!isCleared) war.SetStatusCheckFlag(Check::isClearingAll, false);
    if (isCleared && quest->id == war.GetMine()->lastQuestId) war.SetStatusCheckFlag(Check::isWarLastQuestCleard, true);

    auto node = placing.spot->AddChild(quest->id);
    node->SetWarID(war.warId);
    node->WarInfo(placing.war);
    node->SpotInfo(placing.spot);
    node->SetIsNew(!played || isBoughtOnly);
    node->SetQuestPhase(phase);
    node->SetPickupPriority(table<QuestPickupMaster>().GetPriority(quest->id));
    for (auto& row : table<QuestPhaseMaster>().getList(quest->id)) node->AddChild(quest->id, row->phase);
    // Entered before it is judged, so a quest whose judging fails is still found by its id, and
    // the build goes on to the next one.
    allQuestInfoList.push_back(node);
    quests_[quest->id] = node.get();
    try {
        node->SetEndTime(GetEndTime(*node));
        judge(quest, node, isCleared, placing);
    } catch (...) { // a damaged row hides its quest, not the map
        engine::world().report(nullptr, "quest " + std::to_string(quest->id), std::current_exception());
    }
}

void QuestTree::judge(const Ref<QuestEntity>& quest, const Ref<QuestInfo>& node, bool isCleared, Placing& placing) {
    using Flag = QuestEntity::Flag;
    auto war = placing.war->GetMine();
    bool isOpening = war->IsStartTypeQuest() && war->targetId == quest->id; // told when the war opens
    auto others = placing.otherStates.find(war->id);
    bool isOfOtherState = others != placing.otherStates.end() && others->second.contains(quest->id);
    // Leaves before CheckQuestOpen(), so such a quest neither opens its war nor adds to the counts
    // of its place.
    if ((isOpening && !war->HasFlag(WarEntity::Flag::DISP_FIRST_QUEST)) || isOfOtherState) return;

    // Passing the node matters: it receives its dispType here, before it is asked whether it can
    // be displayed.
    bool isOpen = CheckQuestOpen(quest, node, war->id) == DispType::Normal;
    if (isOpen) placing.war->SetStatusCheckFlag(Check::isClosed, false);
    if (!node->IsDisaplayable()) return;
    auto& spot = *placing.spot;
    if (isOpen && !isCleared) {
        // The count and the id go in together; countQuests() and leave() depend on every counted
        // quest being in the list.
        spot.AddQuestCount(1);
        spot.AddAvailableQuestId(quest->id);
    }
    // Flags are looked up for the phase to be played next, so with questPhase 2 those of phase 3
    // apply.
    auto nextPhase = node->questPhase + 1;
    if (QuestEntity::enType::MAIN == quest->getQuestType()) {
        if (!quest->HasFlag(Flag::NO_DISPLAY_NEXT_ICON, nextPhase)) spot.IsNext(true);
        // The flag NO_DISPLAY_NEXT_ICON keeps the mark off the place only; the map gets it for any
        // main quest that reaches this point.
        placing.map->IsNext(true);
    }
    if (quest->HasFlag(Flag::DISPLAY_LOOPMARK, nextPhase)) spot.AddFreeQuestCount(1);
}
}
