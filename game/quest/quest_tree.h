#pragma once
// Which wars, places and quests the player can see, and which of them are open.
//
//     run(QuestTree::Instance().Init([this] { … }));  // from a component; then ask
//     auto node = QuestTree::Instance().GetQuestInfo(questId);
//
// Init() builds the tree anew when a table has changed or a moment has come at which something opens or closes, and
// otherwise keeps it. Large builds go on over some frames; whoever asks meanwhile sees a part of the tree. Of several
// builds each waits for the one before it. A quest that lies on no map is not in the tree.
//
// The lists that questions return by reference are the tree's own and change with the next build.
#include "engine/core/task.h"
#include "game/common/helpers/singleton_template.h"
#include "game/quest/map_control.h"
#include "game/quest/quest_check.h"
#include <limits>
#include <unordered_set>

namespace game {
class QuestTree : public SingletonTemplate<QuestTree> {
public:
    using WarInfo = MapControl::WarInfo;
    using MapInfo = MapControl::MapInfo;
    using SpotInfo = MapControl::SpotInfo;
    using SpotRoadInfo = MapControl::SpotRoadInfo;
    using MapGimmickInfo = MapControl::MapGimmickInfo;
    using QuestInfo = MapControl::QuestInfo;
    using DispType = QuestInfo::DispType;
    using COMMAND_TYPE = AfterBattleActions::COMMAND_TYPE;
    template<class Node> using Nodes = MapControl::Nodes<Node>;
    using EndCallback = std::function<void()>; // may be empty

    ~QuestTree() { InitInfo(); }
    static clsQuestCheck& QuestCheckInst() { return clsQuestCheck::Instance(); }

    // ---- building
    engine::Task Init(EndCallback endCallback);
    engine::Task mfBaseTreeMakeWithOpenCheck(EndCallback endCallback);
    engine::Task mfBaseTreeUpdateWithOpenCheck(int32_t targetWarId, EndCallback endCallback); // one war only
    void InitInfo();                                                                          // empties the tree
    bool IsNeedUpdateQuestTree() const;
    void UpdateMonitoringValue();
    // The next Init() after any of these moments builds anew.
    void UpdateForceUpdateTime(int64_t now, std::initializer_list<int64_t> times);

    // ---- nodes; nothing for what isn't there
    const Nodes<WarInfo>& GetWarInfoAll() const { return allWarInfoList; } // the highest priority first
    Nodes<WarInfo> GetWarInfoAll_OrderReverse() const { return {allWarInfoList.rbegin(), allWarInfoList.rend()}; }
    const Ref<MapControl::RootInfo>& mfGetMapCtrlP() const { return mapControlRootInfo; }
    const Nodes<QuestInfo>& mfGetQuestInfoListP() const { return allQuestInfoList; } // the highest priority first
    Ref<SpotInfo> GetSpotInfo(int32_t spotId) const;
    Ref<QuestInfo> GetQuestInfo(int32_t questId) const;
    Ref<WarInfo> mfGetWarInfoByWarID(int32_t warId) const { return mapControlRootInfo->GetChildByWarID(warId); }
    Ref<WarInfo> GetWarInfoByEventID(int32_t eventId) const { return mapControlRootInfo->GetChildByEventID(eventId); }
    Ref<WarEntity> mfGetWarEntityByWarID(int32_t warId) const;
    Ref<MapInfo> mfGetMapInfoByMapID(int32_t mapId) const;
    Nodes<QuestInfo> GetQuestInfoByWarId(int32_t warId) const;
    int32_t GetWarID_ByQuestID(int32_t questId) const; // 0 for none

    // ---- wars
    int32_t GetQuestCount(int32_t warId) const; // quests left to play; those that share their information count once
    int32_t GetQuestCountForMap(int32_t mapId) const;
    Nodes<MapInfo> GetUserReachableMapList(const Ref<WarInfo>& war) const;
    bool IsWarOpen(int32_t warId) const;
    bool IsWarNew(int32_t warId) const; // none of its quests was ever started
    bool IsActiveEventWar(int32_t warId);
    bool IsActiveEventWar(const Ref<WarEntity>& war);

    // ---- the rules of single nodes
    void SetupSpotInfo(const SpotEntity& row, SpotInfo& node) const;
    void SetupSpotRoadInfo(const SpotRoadEntity& row, SpotRoadInfo& node) const;
    void SetupMapGimmickInfo(MapGimmickInfo& node);
    bool CheckMapGimmickCond(const MapGimmickInfo& node);
    // A condition of places, roads and decorations, whose kinds are SpotEntity::enSpotCondType. What the actions after
    // a battle are still to change is judged as before that battle.
    static bool CheckSpotCond(COMMAND_TYPE objectType, int32_t objectId, int32_t kind, int32_t targetId,
                              int32_t targetValue);
    static bool CheckSpotCond(int32_t spotId, int32_t kind, int32_t targetId, int32_t targetValue) {
        return CheckSpotCond(COMMAND_TYPE::SPOT, spotId, kind, targetId, targetValue);
    }
    static bool CheckSpotRoadCond(int32_t roadId, int32_t kind, int32_t targetId, int32_t targetValue) {
        return CheckSpotCond(COMMAND_TYPE::SPOT_ROAD, roadId, kind, targetId, targetValue);
    }
    static bool CheckMapGimmickCond(int32_t gimmickId, int32_t kind, int32_t targetId, int32_t targetValue) {
        return CheckSpotCond(COMMAND_TYPE::MAP_GIMMICK, gimmickId, kind, targetId, targetValue);
    }
    // How a quest shows. The node, when there is one, learns it too, with what the quest waits for.
    DispType CheckQuestOpen(const Ref<QuestEntity>& quest, const Ref<QuestInfo>& node, int32_t warId);
    int64_t GetEndTime(QuestInfo& node) const;

private:
    class Building;
    struct Placing;
    void addWar(const Ref<WarEntity>& war, Placing& placing);
    void addMaps(const Ref<WarInfo>& war);
    void place(const Ref<QuestEntity>& quest, Placing& placing);
    void goTo(int32_t spotId, Placing& placing) const;
    void judge(const Ref<QuestEntity>& quest, const Ref<QuestInfo>& node, bool isCleared, Placing& placing);
    std::vector<Ref<QuestEntity>> takeOut(int32_t warId);
    void leave(QuestInfo& quest);
    void sortWars();
    void sortQuests();
    void watchHours(const QuestReleaseEntity& release, const QuestEntity& quest, int64_t now);
    int32_t countQuests(const MapInfo& map, std::unordered_set<int32_t>& seenGroups) const;

    Ref<MapControl::RootInfo> mapControlRootInfo = make<MapControl::RootInfo>();
    Nodes<QuestInfo> allQuestInfoList;
    Nodes<SpotInfo> allSpotInfoList;
    Nodes<SpotRoadInfo> allSpotRoadInfoList;
    Nodes<MapGimmickInfo> allMapGimmickInfoList;
    Nodes<MapInfo> allMapInfoList;
    Nodes<WarInfo> allWarInfoList;
    std::unordered_map<int32_t, QuestInfo*> quests_; // the lists by id
    std::unordered_map<int32_t, SpotInfo*> spots_;
    Nodes<WarInfo> replaced_; // wars that were built anew: screens may still show them
    bool isInit = false;      // there is a whole tree
    bool isBuilding_ = false;
    int32_t MonitoringDataMasterRevision = 0;
    int64_t forceUpdateTime = std::numeric_limits<int64_t>::max();
};
}
