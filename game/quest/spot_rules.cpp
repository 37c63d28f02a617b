// Which places, roads and decorations of a map show, and how.
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/quest/quest_tree.h"
#include "game/userdata/user_item.h"
#include <algorithm>

namespace game {
using Cond = CondType::Kind;
using Kind = SpotEntity::enSpotCondType;

// Both display conditions must hold for a place to show; the active condition then decides between
// Normal and Gray. A place that waits only for its active quest is therefore visible but grey.
void QuestTree::SetupSpotInfo(const SpotEntity& row, SpotInfo& node) const {
    bool isShown = CheckSpotCond(row.id, row.dispCondType1, row.dispTargetId1, row.dispTargetValue1) &&
                   CheckSpotCond(row.id, row.dispCondType2, row.dispTargetId2, row.dispTargetValue2);
    // Kept as a function so that the active condition is worked out only for a place that shows.
    auto isActive = [&] {
        return CheckSpotCond(row.id, row.activeCondType, row.activeTargetId, row.activeTargetValue);
    };
    using Disp = SpotInfo::DispType;
    node.SetDispType(!isShown ? Disp::None : isActive() ? Disp::Normal : Disp::Gray);
    // Follows isShown and not the look, so a grey place can be touched too.
    node.SetTouchType(isShown ? SpotInfo::TouchType::Enable : SpotInfo::TouchType::Disable);
}
// Decides as for places, with the road's own conditions, but sets no touch type.
void QuestTree::SetupSpotRoadInfo(const SpotRoadEntity& row, SpotRoadInfo& node) const {
    bool isShown = CheckSpotRoadCond(row.id, row.dispCondType, row.dispTargetId, row.dispTargetValue) &&
                   CheckSpotRoadCond(row.id, row.dispCondType2, row.dispTargetId2, row.dispTargetValue2);
    auto isActive = [&] {
        return CheckSpotRoadCond(row.id, row.activeCondType, row.activeTargetId, row.activeTargetValue);
    };
    using Disp = SpotRoadInfo::DispType;
    node.SetDispType(!isShown ? Disp::None : isActive() ? Disp::Normal : Disp::Gray);
}
// A gimmick is either there or not; it has no grey state.
void QuestTree::SetupMapGimmickInfo(MapGimmickInfo& node) {
    using Disp = MapGimmickInfo::DispType;
    node.SetDispType(CheckMapGimmickCond(node) ? Disp::Normal : Disp::None);
}
bool QuestTree::CheckMapGimmickCond(const MapGimmickInfo& node) {
    auto gimmick = node.GetMine();
    if (!gimmick) return false;
    auto now = serverTime();
    // Both times are handed over before the answer is known. A gimmick that has not begun, or has
    // ended, also needs the tree to be built again when its time comes, so this must not move
    // behind the return.
    UpdateForceUpdateTime(now, {gimmick->startedAt, gimmick->endedAt});
    return gimmick->IsEnableTime(now) && table<MapGimmickReleaseMaster>().IsOpen(gimmick);
}

// The kinds that are conditions like any other.
static Cond generalKind(Kind kind) {
    switch (kind) {
    case Kind::EVENT_GROUP_POINT: return Cond::EVENT_GROUP_POINT;
    case Kind::EVENT_GROUP_POINT_BELOW: return Cond::EVENT_GROUP_POINT_BELOW;
    case Kind::EVENT_TOTAL_POINT: return Cond::EVENT_TOTAL_POINT;
    case Kind::EVENT_TOTAL_POINT_BELOW: return Cond::EVENT_TOTAL_POINT_BELOW;
    case Kind::EVENT_VALUE: return Cond::EVENT_VALUE;
    case Kind::EVENT_VALUE_BELOW: return Cond::EVENT_VALUE_BELOW;
    case Kind::EVENT_FLAG: return Cond::EVENT_FLAG;
    case Kind::EVENT_STATUS: return Cond::EVENT_STATUS;
    case Kind::NOT_EVENT_STATUS: return Cond::NOT_EVENT_STATUS;
    case Kind::MISSION_CLEAR: return Cond::EVENT_MISSION_CLEAR;
    case Kind::NOT_MISSION_CLEAR: return Cond::NOT_EVENT_MISSION_CLEAR;
    case Kind::MULTIPLE_DATE: return Cond::MULTIPLE_DATE;
    case Kind::COMMON_RELEASE: return Cond::COMMON_RELEASE;
    // A kind without a case here or in CheckSpotCond() never holds. A new kind has to be added in
    // one of the two, or whatever depends on it stays hidden.
    default: return Cond::FORCE_FALSE;
    }
}

// The object's type and id serve only to find out whether an action is to play for it. The
// condition itself lies in the kind, target and value.
bool QuestTree::CheckSpotCond(COMMAND_TYPE objectType, int32_t objectId, int32_t kind, int32_t targetId,
                              int32_t targetValue) {
    if (Kind::NONE == kind) return true;
    // A mission that sends the player to the map counts as not achieved: its actions show what it changed.
    auto hub = TerminalSceneComponent::Instance();
    auto shownMission = hub && hub->TransitionInfo ? hub->TransitionInfo->missionId : 0;
    auto actions = AfterBattleActions::current();
    // Asks the quest checks for the state before the battle, for objects whose action is still to
    // play. It is also true when there are no current actions, and false while a mission is being
    // shown.
    bool isBefore = shownMission == 0 && (!actions || actions->IsExistCommand(objectType, objectId));

    auto& check = QuestCheckInst();
    // Counts the group's quests that pass the given check, so the plain and the raw kinds share
    // one way of counting.
    auto clearedOfGroup = [&](auto isClear) {
        auto quests = table<QuestGroupMaster>().GetQuestIdListByGroupId(targetId, QuestGroupType::Type::QUEST_RELEASE);
        return std::ranges::count_if(quests, [&](int32_t id) { return (check.*isClear)(id, isBefore); });
    };
    auto isCleared = [&] {
        return targetValue == 0 ? check.IsQuestClear(targetId, isBefore)
                                : check.IsQuestPhaseClear(targetId, targetValue, isBefore);
    };
    // A value of 0 asks for one cleared quest, so a group with no quests does not count as
    // cleared. With one of two quests cleared, 0 and 1 hold and 2 does not.
    auto atLeast = std::max(targetValue, 1);
    switch (Kind(kind)) {
    case Kind::QUEST_CLEAR: return isCleared();
    case Kind::NOT_QUEST_CLEAR: return !isCleared();
    case Kind::QUEST_CLEAR_RAW: return check.IsQuestClearRaw(targetId, isBefore);
    case Kind::QUEST_GROUP_CLEAR: return clearedOfGroup(&clsQuestCheck::IsQuestClear) >= atLeast;
    case Kind::NOT_QUEST_GROUP_CLEAR: return clearedOfGroup(&clsQuestCheck::IsQuestClear) < atLeast;
    case Kind::QUEST_GROUP_CLEAR_RAW: return clearedOfGroup(&clsQuestCheck::IsQuestClearRaw) >= atLeast;
    case Kind::QUEST_RELEASED: {
        // A cleared quest stays released even when it is no longer open. Otherwise it must be
        // Normal now; one that is closed with a message is not enough.
        if (check.IsQuestClear(targetId, isBefore)) return true;
        auto quest = table<QuestMaster>().getQuestEntity(targetId);
        return quest && Instance().CheckQuestOpen(quest, nullptr, quest->GetWarId()) == DispType::Normal;
    }
    case Kind::QUEST_AVAILABLE: return CondType::IsQuestAvailable(targetId);
    // The mission being shown counts as not achieved here and in the opposite kind below, so the
    // two always disagree.
    case Kind::MISSION_ACHIEVE: return targetId != shownMission && CondType::IsMissionAchive(targetId);
    case Kind::NOT_MISSION_ACHIEVE: return targetId == shownMission || !CondType::IsMissionAchive(targetId);
    case Kind::MISSION_CLEAR_ONLY: return CondType::IsMissionClearOnly(targetId);
    case Kind::ITEM_GET: {
        auto item = table<UserItemMaster>().getEntityFromIdNull(userId(), targetId);
        // No row means an amount of 0, so a needed amount of 0 holds without the item.
        return (item ? item->getUserItemNum() : 0) >= targetValue;
    }
    case Kind::EVENT_GROUP_POINT_RATIO_IN_TERM: return CondType::IsEventGroupPointRatioInTerm(targetId, targetValue);
    case Kind::EVENT_RACE_SCRIPT_PLAYED:
        // The target packs two numbers: the quotient goes in as the first argument and the
        // remainder as the second.
        return CondType::IsEventRaceGoalScriptPlayed(targetId / CondType::EVENT_RACE_DEVIDER,
                                                     targetId % CondType::EVENT_RACE_DEVIDER, targetValue);
    default: return CondType::IsOpen(generalKind(Kind(kind)), targetId, targetValue);
    }
}
}
