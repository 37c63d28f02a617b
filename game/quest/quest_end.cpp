// What a battle has changed for the hub: rows as they were against rows as they are.
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/publisher/ad_manager.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/story/script_manager.h"
#include "game/story/talk_script_info.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
using Gauge = EventDetailEntity::EventGaugeType;
// An empty list gives a null reference, so callers test the pointer and never the size.
template<class T> static Ref<T> firstOf(const List<Ref<T>>& list) { return list.isEmpty() ? nullptr : list[0]; }
// An empty list leaves the kept one as it was, so what an earlier result brought stays until a
// later one brings something of the same kind.
template<class T> static void takeIfAny(List<T>& kept, const List<T>& list) {
    if (!list.isEmpty()) kept = list;
}
// Unlike takeIfAny, the field assigned from this is replaced in both cases, so nothing of an
// earlier battle survives in it.
template<class T> static List<T> unlessEmpty(const List<T>& list) { return list.isEmpty() ? List<T>() : list; }

// Rebuilds the servant as it was before the battle: the present row is copied and the few values
// known from before are laid over it, while the rest stays as it is now. Gives null if the result
// names no old servant or its row can't be found.
static Ref<QuestClearHeroineInfo> heroineBefore(const QuestEndResult& result) {
    auto old = firstOf(result.oldUserSvt);
    auto now = old ? table<UserServantMaster>().getEntityFromId(old->id) : nullptr;
    if (!now) return nullptr;
    // The copy matters: writing the old values into the row itself would change the user's table.
    auto before = make<UserServantEntity>(*now);
    before->limitCount = old->limitCount;
    before->lv = old->lv;
    before->treasureDeviceLv1 = old->treasureDeviceLv1;
    // An old value of zero or less isn't taken, and the copy then keeps the present one.
    if (old->dispLimitCount > 0) before->dispLimitCount = old->dispLimitCount;

    auto info = make<QuestClearHeroineInfo>();
    info->oldUsrSvtData = before;
    info->isChangeLimitcnt = before->limitCount != now->limitCount;
    // -1 says that there is no change of rank to show. Ranks 4 before and 5 now give 4; 5 and 5
    // give -1, and so does a servant without a collection row.
    info->oldFriendShipRank = -1;
    auto known = table<UserServantCollectionMaster>().getEntityFromId(userId(), now->svtId);
    for (auto& row : orEmpty(result.oldUserSvtCollection)) {
        if (row->svtId != now->svtId) continue;
        if (known && row->friendshipRank != known->friendshipRank) info->oldFriendShipRank = row->friendshipRank;
        break;
    }
    return info;
}

// Having an old quest row at all is what counts as a cleared phase. The quest itself needs the
// comparison with the present row further down.
static void takeClear(const Ref<UserQuestEntity>& old) {
    TerminalPramsManager::IsPhaseClear = bool(old);
    TerminalPramsManager::IsQuestClear = false;
    if (!old) return;
    // Id and phase are filled in together, so that both belong to the same quest. A quest that is
    // already set keeps its own phase.
    if (TerminalPramsManager::QuestId == 0) {
        TerminalPramsManager::QuestId = old->questId;
        TerminalPramsManager::PhaseCnt = old->questPhase;
    }
    auto now = table<UserQuestMaster>().getEntityFromId(userId(), old->questId);
    // Only a first clear counts, or the first one after a reset. A clearNum going from 0 to 1 sets
    // the flag; from 1 to 2 doesn't, unless the old row was in reset status and the new one isn't.
    if (now)
        TerminalPramsManager::IsQuestClear =
            (old->clearNum == 0 && now->clearNum == 1) || (old->IsResetStatus() && !now->IsResetStatus());
    TerminalPramsManager::InitMessageWindowData();
    auto phase = now ? now->questPhase : 0;
    if (table<QuestMessageMaster>().GetValidMessage(old->questId, phase,
                                                    TerminalPramsManager::MessageType::WINDOW_AFTER))
        TerminalPramsManager::IsDispOnly = true;
    if (!TerminalPramsManager::IsQuestClear) return;
    // The war is looked up by its last quest, so a row is found only if this clear has finished a
    // war. Event wars set the flag too but aren't tracked as story.
    auto war = table<WarMaster>().getByLastQuestId(old->questId);
    TerminalPramsManager::IsWarClear = bool(war);
    if (war && !war->IsEvent()) AdManager::TrackEvent("story", "id_" + std::to_string(war->id));
}

// The kinds of event exclude each other here and the first match wins, so an event with raid
// groups never gets to the defeat count. The comparisons use QuestId, which takeClear may have to
// fill in first.
static void takeRaid(const QuestEndResult& result, const EventDetailEntity& detail) {
    auto& raids = table<EventRaidMaster>();
    auto rows = orEmpty(raids.GetEventRaidEntityArrayFromEventId(result.eventId));
    if (raids.GetRaidGorupMax(result.eventId) >= 1) {
        // There is no break: if the quest is alive on several days, the last matching row decides.
        // The defeat count below stops at its first match instead.
        for (auto& raid : rows) {
            auto quests = orEmpty(raids.GetRaidAliveQuestIds(result.eventId, raid->day));
            if (std::ranges::count(quests, TerminalPramsManager::QuestId))
                TerminalPramsManager::clearBattleRaidId = raid->day;
        }
    } else if (detail.isRaidDefeatCount()) {
        for (auto& raid : rows) {
            if (raids.GetRaidDeadQuestId(result.eventId, raid->day) != TerminalPramsManager::QuestId) continue;
            TerminalPramsManager::clearBattleRaidId = raid->day;
            // The last raid is noted only if the quest counts as cleared; otherwise its id stays
            // at the -1 set by the caller.
            if (clsQuestCheck::Instance().IsQuestClear(TerminalPramsManager::QuestId, false))
                TerminalPramsManager::clearLastBattleRaidId = raid->day;
            break;
        }
    } else if (detail.IsEventActivityPoint()) {
        TerminalPramsManager::EventActivityPointEffectState = result.eventActivityPointAddFlag;
    } else if (detail.IsEventBoardGame()) {
        constexpr auto useItem = int32_t(EventStatus::Type::USE_EVENT_ITEM);
        // The effect belongs to the change from inactive to usable, so a button that was active
        // already gets none.
        TerminalPramsManager::IsPlayEventBoardGameDiceBtnActiveEffect =
            !TerminalPramsManager::IsEventBoardGameDiceBtnActive &&
            CondType::IsUserEventStatus(result.eventId, useItem);
    }
}

// Relies on IsQuestClear from takeClear and on the win type having been reset by the caller:
// without a fresh clear or a point row, it stays NONE.
static void takeGroupPoint(const QuestEndResult& result, int32_t questId) {
    using Win = EventPointVsResultAction::GROUP_WIN;
    auto& groups = table<QuestGroupMaster>();
    TerminalPramsManager::joinGroupId = groups.GetGroupId(questId, QuestGroupType::Type::EVENT_POINT_GROUP_QUEST);
    auto period = groups.GetGroupId(questId, QuestGroupType::Type::EVENT_POINT_QUEST);
    auto point = period > 0 && TerminalPramsManager::IsQuestClear
                     ? table<EventPointMaster>().getEntityFromId(period, result.eventId)
                     : nullptr;
    if (point) {
        // The side has to be found before joinGroupId may be set to -1 below, as it is worked out
        // from that id.
        bool isOnSide1 = point->IsGroupOnGroup1(TerminalPramsManager::joinGroupId);
        TerminalPramsManager::eventPointWinType =
            table<QuestReleaseMaster>().EventPointWinActionType(questId, isOnSide1);
        if (TerminalPramsManager::eventPointWinType != Win::NONE) TerminalPramsManager::joinGroupId = -1;
    }
    TerminalPramsManager::eventPointWinReward = firstOf(result.eventPointWinReward);
}

// A story after the battle ends with its own music.
static bool hasStoryAfterwards() {
    // PhaseCnt is the phase before the battle, so a count of 0 asks for the scripts of phase 1.
    // One of the two script names is enough.
    auto talk = ScriptManager::GetTalkResumeInfo();
    if (!talk) return false;
    auto quest = table<QuestMaster>().getScriptQuestId(TerminalPramsManager::QuestId);
    auto phase = TerminalPramsManager::PhaseCnt + 1;
    auto isThere = ScriptManager::IsExistScriptFile;
    return isThere(ScriptManager::GetScriptName_BattleEnd2(quest, phase, talk->winResult())) ||
           isThere(ScriptManager::GetScriptName_BattleEnd(quest, phase, talk->winResult()));
}

// Only the first result is read, so the list must hold one. The user tables must already contain
// the rows after the battle, since the old rows in the result are compared with them. The outcome
// is spread over the static fields first, and saved at the end.
void TerminalPramsManager::ReceiveQuestEndResultInfo(const List<Ref<QuestEndResult>>& results, bool isWin) {
    auto& result = *results[0];
    auto oldQuest = firstOf(result.oldUserQuest);
    mQuestClearHeroineInfo = heroineBefore(result);
    // This has to come before the event, story and saving steps, which read the QuestId, PhaseCnt
    // and IsQuestClear it settles.
    takeClear(oldQuest);
    mQuestRewardInfos = unlessEmpty(result.rewardInfos);
    mQuestPhaseRewardInfos = unlessEmpty(result.resultQuestPhaseRewardInfos);
    eventConquestInfos = unlessEmpty(result.eventConquestInfos);
    eventConquestInfoDisp = bool(eventConquestInfos);
    questClearCostumeRelease = unlessEmpty(result.costumeReleaseAnnounce);
    questClearCostumeGet = unlessEmpty(result.costumeGetAnnounce);

    // The event helpers write these only when something matches. Without the reset, a raid or win
    // of the previous battle would show again.
    clearLastBattleRaidId = clearBattleRaidId = -1;
    eventPointWinReward = nullptr;
    eventPointWinType = EventPointVsResultAction::GROUP_WIN::NONE;
    if (auto detail = table<EventDetailMaster>().getEntityFromId(result.eventId)) {
        takeRaid(result, *detail);
        if (oldQuest && Gauge::EVENT_GROUP_POINT == detail->GetGaugeType()) takeGroupPoint(result, oldQuest->questId);
        if (oldQuest && Gauge::EVENT_RACE == detail->GetGaugeType()) oldQuestIdForHeaderEvent = oldQuest->questId;
    }
    // A race result without a positive termId counts as none and also drops the one kept from
    // before.
    eventRaceBoost = result.raceResult && result.raceResult->termId > 0 ? result.raceResult : nullptr;
    if (eventRaceBoost) eventRaceBoost->questId = QuestId;
    if (auto tower = firstOf(result.eventTowerReward); tower && tower->eventId > 0) {
        eventTowerReward = tower;
        resultEventTowerRewardInfo = result.resultEventTowerRewardInfos;
    }
    takeIfAny(resultBoostItemRewardInfo, result.resultBoostItemRewardInfos);
    takeIfAny(resultEventBoardGameTokenRewardInfo, result.resultEventBoardGameTokenRewardInfos);
    takeIfAny(warClearReward, result.warClearReward);
    // A lost battle can still bring super boss rows if the flag is set. In other cases the old
    // rows are emptied, not kept.
    bool hasBoss = isWin || (result.resultDispFlag & QuestEndResult::SUPER_BOSS);
    oldSuperBoss = hasBoss ? result.oldUserEventSuperBoss : List<Ref<UserSuperBossEntity>>();

    if (hasStoryAfterwards()) {
        lastPlayBgmName.clear();
        LastPlayBgmNameSave_SaveData();
    }
    SpecifiedChangeSceneInfo = table<QuestPhaseMaster>().GetSpecifiedSceneInfo(result.eventId, QuestId, PhaseCnt + 1);
    auto asText = [](bool is) { return is ? "True" : "False"; };
    // Four fields parted by commas: quest 100 with PhaseCnt 2, cleared in both senses, is stored
    // as "100,2,True,True".
    engine::Preferences::plain().setText(AFTER_ACTION_QUEST_KEY, std::to_string(QuestId) + "," +
                                                                     std::to_string(PhaseCnt) + "," +
                                                                     asText(IsQuestClear) + "," + asText(IsPhaseClear));
    SaveClearDatas();
    TerminalEventConquestInfosSave_SaveData();
}
// True means that the reply was read and taken over completely. The try spans both steps, so a
// standard exception from either is logged and answered with false.
bool TerminalPramsManager::ReceiveQuestEndReply(const std::string& reply, bool isWin) {
    if (reply.empty() || reply == "ng") return false;
    try {
        auto result = make<QuestEndResult>();
        readOutcome(*result, reply);
        ReceiveQuestEndResultInfo({result}, isWin);
        return true;
    } catch (const std::exception& damaged) {
        engine::log::warn(std::string("what a quest has brought can't be read: ") + damaged.what());
        return false;
    }
}
}
