#pragma once
// What the player can reach, as a tree: the wars, the maps of a war, the places, roads and decorations of a map, the
// quests at a place, the phases of a quest. QuestTree builds it; the hub's screens read it instead of the tables.
//
// Parents hold their children. A quest also holds its place and its war, so a screen may keep a node for as long as it
// likes: after the next build it still answers, but is no longer part of the tree. Reset() empties what lies below a
// node. Rows are looked up when first asked for, and kept.
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/map_gimmick.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/quest/after_battle_actions.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
struct BannerEntity;
struct EventEntity;

struct MapControl {
    struct RootInfo;
    struct WarInfo;
    struct MapInfo;
    struct SpotInfo;
    struct SpotRoadInfo;
    struct MapGimmickInfo;
    struct QuestInfo;
    struct PhaseInfo;
    struct AreaBoardInfo;
    template<class Node> using Nodes = std::vector<Ref<Node>>;
};

struct MapControl::PhaseInfo : Record {
    int32_t questId = 0, phase = 0;

    void SetMine(int32_t quest, int32_t phaseNumber);
    Ref<QuestPhaseEntity> GetMine();
    static QuestPhaseMaster& GetQuestPhaseMaster();
    void Reset() {}

private:
    Ref<QuestPhaseEntity> mine_;
};

struct MapControl::QuestInfo : Record {
    enum class DispType : int32_t { None, Normal, Closed, Never }; // Closed: shown, with what it waits for
    enum class TouchType : int32_t { Disable, Enable };
    using Cond = CondType::Kind;

    int32_t questId = 0; // 0: no quest
    int32_t phaseCount = 0;
    DispType dispType = DispType::None;
    TouchType touchType = TouchType::Disable;
    bool isNew = false;     // the player never played it
    int32_t questPhase = 0; // the highest phase that the player cleared
    int32_t pickupPriority = 0;
    Nodes<PhaseInfo> phaseInfoList;
    int32_t warId = 0;
    int32_t costCalcVal = 0;         // a campaign's rate in thousandths; 0: none
    List<int32_t> sameGroupQuestIds; // absent until there are some
    int64_t endTime = 0;             // 0: it stays

    int32_t GetQuestID() const { return questId; }
    void SetMine(int32_t id) { questId = id; }
    Ref<QuestEntity> GetMine();
    int32_t GetWarID() const { return warId; }
    void SetWarID(int32_t id) { warId = id; }
    int32_t GetSpotID(); // where it lies now, which need not be the place that holds the node
    void SetSpotID(int32_t spotId);
    int32_t GetQuestType() { return GetMine()->getQuestType(); }
    DispType GetDispType() const { return dispType; }
    void SetDispType(DispType type, int32_t condType, int32_t targetId, int64_t value, int32_t closedMessageId);
    int32_t QuestReleaseType() const { return questReleaseType; } // these four tell what a closed quest waits for
    int32_t QuestReleaseTargetID() const { return questReleaseTargetID; }
    int64_t QuestReleaseValue() const { return questReleaseValue; }
    int32_t QuestReleaseClosedID() const { return questReleaseClosedID; }
    bool IsDisaplayable() const { return dispType == DispType::Normal || dispType == DispType::Closed; }
    TouchType GetTouchType() const { return touchType; }
    void SetTouchType(TouchType type) { touchType = type; }
    bool IsNew() const { return isNew; }
    void SetIsNew(bool is) { isNew = is; }
    int32_t GetQuestPhase() const { return questPhase; }
    void SetQuestPhase(int32_t phase) { questPhase = phase; }
    int32_t GetPickupPriority() const { return pickupPriority; }
    void SetPickupPriority(int32_t priority) { pickupPriority = priority; }
    int32_t GetCostCalcVal() const { return costCalcVal; }
    void SetCostCalcVal(int32_t value) { costCalcVal = value; }
    int32_t fixedCostVal() const { return fixedCost_; } // a campaign's cost; below 0: none
    void fixedCostVal(int32_t cost) { fixedCost_ = cost; }
    int64_t GetEndTime() const { return endTime; }
    void SetEndTime(int64_t time) { endTime = time; }
    int64_t shownEnd() const; // 0: none; a permit of the player's outlasts the quest's own time

    bool IsClear() const;
    bool IsAnyPhaseClear() const;
    int32_t GetPhaseMax() const { return phaseCount; }
    int32_t GetClearPhaseMax() const; // all phases for a quest that the player never started

    // Other quests of the group of which only so many may be cleared.
    int32_t GroupId() const { return groupId_; }
    void GroupId(int32_t id) { groupId_ = id; }
    void AddSameGroupQuestIds(const List<int32_t>& ids);
    const List<int32_t>& GetSameGroupQuestIds() const { return sameGroupQuestIds; }

    const Ref<MapControl::SpotInfo>& SpotInfo() const { return spot_; }
    void SpotInfo(Ref<MapControl::SpotInfo> spot) { spot_ = std::move(spot); }
    const Ref<MapControl::WarInfo>& WarInfo() const { return war_; }
    void WarInfo(Ref<MapControl::WarInfo> war) { war_ = std::move(war); }
    const Ref<MapControl::AreaBoardInfo>& AreaBoardInfo() const { return board_; }
    void AreaBoardInfo(Ref<MapControl::AreaBoardInfo> board) { board_ = std::move(board); }

    Ref<PhaseInfo> AddChild(int32_t quest, int32_t phase);
    void SetTerminalParamsValue(); // for a node of its own: the quest that the hub has chosen
    void Reset();

private:
    Ref<QuestEntity> questEnt;
    int32_t questReleaseType = 0, questReleaseTargetID = 0, questReleaseClosedID = 0;
    int64_t questReleaseValue = 0;
    int32_t fixedCost_ = -1, groupId_ = 0;
    Ref<MapControl::SpotInfo> spot_;
    Ref<MapControl::WarInfo> war_;
    Ref<MapControl::AreaBoardInfo> board_;
};

struct MapControl::SpotInfo : Record {
    enum class DispType : int32_t { None, Normal, Gray };
    enum class TouchType : int32_t { Disable, Enable };
    int32_t spotId = 0;
    DispType dispType = DispType::None;
    TouchType touchType = TouchType::Disable;
    int32_t questCount = 0; // quests that are open and not cleared yet
    List<int32_t> availableQuestIdList = List<int32_t>(std::vector<int32_t>()); // the same quests
    int32_t freeQuestCount = 0;                                                 // quests to be played again and again
    Nodes<QuestInfo> questInfoList;

    int32_t GetSpotID() const { return spotId; }
    void SetSpotID(int32_t id);
    void SetMine(int32_t id) { SetSpotID(id); }
    Ref<SpotEntity> GetMine();
    static SpotMaster& GetSpotMaster();
    int32_t GetMapID() { return GetMine()->getMapId(); }
    DispType GetDispType() const { return dispType; }
    void SetDispType(DispType type) { dispType = type; }
    TouchType GetTouchType() const { return touchType; }
    void SetTouchType(TouchType type) { touchType = type; }
    int32_t GetQuestcount() const { return questCount; }
    void AddQuestCount(int32_t n) { questCount += n; }
    int32_t GetFreeQuestCount() const { return freeQuestCount; }
    void SetFreeQuestCount(int32_t n) { freeQuestCount = n; }
    void AddFreeQuestCount(int32_t n) { freeQuestCount += n; }
    List<int32_t> GetAvailableQuestIdList() const { return availableQuestIdList.copy(); }
    void AddAvailableQuestId(int32_t questId) { availableQuestIdList.add(questId); }
    bool IsNext() const { return isNext_; } // the story goes on here
    void IsNext(bool is) { isNext_ = is; }
    bool IsNextDisp() const { return dispType == DispType::Normal && isNext_; }

    Ref<QuestInfo> AddChild(int32_t questId);
    void Reset();

private:
    Ref<SpotEntity> mine_;
    bool isNext_ = false;
};

struct MapControl::SpotRoadInfo : Record {
    enum class DispType : int32_t { None, Normal, Gray };
    DispType dispType = DispType::None;
    int32_t spotRoadId = 0;

    void SetMine(int32_t id) { spotRoadId = id; }
    Ref<SpotRoadEntity> GetMine() const;
    static SpotRoadMaster& GetSpotRoadMaster();
    DispType GetDispType() const { return dispType; }
    void SetDispType(DispType type) { dispType = type; }
    void Reset() { dispType = DispType::None; }
};

struct MapControl::MapGimmickInfo : Record {
    enum class DispType : int32_t { None, Normal };
    DispType dispType = DispType::None;
    int32_t mapGimmickId = 0;

    int32_t GetMapGimmickId() const { return mapGimmickId; }
    void SetMine(int32_t id) { mapGimmickId = id; }
    Ref<MapGimmickEntity> GetMine() const;
    static MapGimmickMaster& GetMapGimmickMaster();
    DispType GetDispType() const { return dispType; }
    void SetDispType(DispType type) { dispType = type; }
    void Reset() { dispType = DispType::None; }
};

struct MapControl::MapInfo : Record {
    int32_t warId = 0, mapId = 0;
    Nodes<SpotInfo> spotInfoList;
    Nodes<SpotRoadInfo> spotRoadInfoList;
    Nodes<MapGimmickInfo> mapGimmickInfoList;

    int32_t GetMapID() const { return mapId; }
    void SetMine(int32_t map, int32_t war) {
        mapId = map;
        warId = war;
    }
    Ref<MapEntity> GetMine() const;
    static MapMaster& GetMapMaster();
    Nodes<SpotInfo>& GetSpotList() { return spotInfoList; }
    Nodes<SpotRoadInfo>& GetSpotRoadList() { return spotRoadInfoList; }
    Nodes<MapGimmickInfo>& GetMapGimmickList() { return mapGimmickInfoList; }
    bool IsNext() const { return isNext_; }
    void IsNext(bool is) { isNext_ = is; }

    Ref<SpotInfo> AddChild(int32_t spotId);
    Ref<SpotRoadInfo> AddSpotRoad(int32_t spotRoadId);
    Ref<MapGimmickInfo> AddMapGimmick(int32_t mapGimmickId);
    void Reset();

private:
    bool isNext_ = false;
};

struct MapControl::WarInfo : Record {
    enum class Status : int32_t { None, Normal, New, Clear, Complete };
    // What is known about its quests while the tree is built. A war begins closed, complete and unplayed, until a quest
    // says otherwise.
    enum class StatusCheckFlag : int32_t {
        isClosed = 1,
        isClearingAll = 2,
        isHasNoneUserQuest = 4,
        isWarLastQuestCleard = 8
    };
    static constexpr int32_t DEFAULT_WAR_CHECK_STATUS = 7;
    using COMMAND_TYPE = AfterBattleActions::COMMAND_TYPE;

    int32_t warId = 0;
    int32_t status = DEFAULT_WAR_CHECK_STATUS; // the flags, not a Status
    Nodes<MapInfo> mapInfoList;

    int32_t GetWarID() const { return warId; }
    void SetMine(int32_t id);
    Ref<WarEntity> GetMine();
    Nodes<MapInfo>& GetMapList() { return mapInfoList; }
    bool IsMultiMap() const { return mapInfoList.size() > 1; }
    Ref<MapInfo> GetMap(int32_t mapId) const; // the first one when there is no such map
    Ref<MapInfo> GetNextMap() const;          // where the story goes on; these two give nothing for none
    Ref<MapInfo> GetActionMap(COMMAND_TYPE commandType, int32_t target) const;

    Status GetStatus() const;
    bool IsStatusCheckFlagAvailable(StatusCheckFlag flag) const { return hasFlag(status, flag); }
    void SetStatusCheckFlag(StatusCheckFlag flag, bool setTo);
    bool IsClosedWar(); // cleared, and one of those that close then
    bool IsEvent() { return GetMine()->IsEvent(); }
    int32_t GetEventId() { return GetMine()->eventId; }

    Ref<MapInfo> AddChild(int32_t mapId);
    void Reset();

private:
    Ref<WarEntity> mine_;
};

struct MapControl::RootInfo : Record {
    Nodes<WarInfo> warInfoList;

    Ref<WarInfo> GetChildByWarID(int32_t warId) const;
    Ref<WarInfo> GetChildByEventID(int32_t eventId) const;
    Nodes<WarInfo> GetChapterWarList() const; // of the story, opened ones, the highest priority first
    Ref<WarInfo> AddChild(int32_t warId);
    void Remove(int32_t warId);
    void Reset();
};

// A board of the hub's list that stands for more than one quest.
struct MapControl::AreaBoardInfo : Record {
    enum class enQBoardL1Type : int32_t { enNone, enBanner, enCapter, enVorsaGate, enStory, enHeroBallad, enMAX };
    enum class enStatus : int32_t { enNone, enNew, enClear, enComplete, enPickup, enMAX };
    enQBoardL1Type questBoardType = enQBoardL1Type::enNone;
    int32_t warId = 0, questCount = 0;
    enStatus status = enStatus::enNone;
    Ref<EventEntity> eventEnt;
    bool isNext = false;
    List<Ref<BannerEntity>> bannerEntList;
    int32_t bannerFocusIndex = 0; // the one shown first
};
}
