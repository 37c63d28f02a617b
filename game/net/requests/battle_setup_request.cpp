/*
 * Asks the server to start a quest and keeps the reserve for resuming its battle in step with the
 * request. leaving() sets the reserve, so that a game that stops before the reply can go on with
 * the battle; a success, or a refusal that won't be repeated, takes it back. A success also marks
 * the event's missions and the deck's servants as seen.
 */
#include "game/net/requests/battle_setup_request.h"
#include "engine/device/files.h"
#include "game/battle/battle_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/net/failure_action.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/story/script_manager.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_mission_records.h"
#include "game/userdata/user_servant.h"

namespace game {
void BattleSetupRequest::beginRequest(int32_t questId, int32_t questPhase, int64_t activeDeckId, int64_t followerId,
                                      int32_t followerClassId, int32_t itemId, int32_t enemySelect, int32_t questSelect,
                                      int64_t userEquipId, int32_t followerType,
                                      const engine::List<int32_t>& routeSelect, int32_t followerRandomLimitCount,
                                      const std::string& choiceRandomLimitCounts) {
    // Kept apart from the form because leaving() and succeeded() need them after this call has
    // returned.
    questId_ = questId;
    questPhase_ = questPhase;
    deckId_ = activeDeckId;
    addField("questId", questId);
    addField("questPhase", questPhase);
    addField("activeDeckId", activeDeckId);
    addField("followerId", followerId);
    addField("followerClassId", followerClassId);
    addField("itemId", itemId);
    addField("enemySelect", enemySelect);
    addField("questSelect", questSelect);
    addField("userEquipId", userEquipId);
    addField("followerType", followerType);
    addField("routeSelect", routeSelect);
    // An empty text would not be valid JSON, so no choices are sent as an empty object.
    addField("choiceRandomLimitCounts", choiceRandomLimitCounts.empty() ? "{}" : choiceRandomLimitCounts);
    addField("followerRandomLimitCount", followerRandomLimitCount);
    send();
}
void BattleSetupRequest::leaving() { // the next start goes on with the battle, no longer with the story before it
    // Set before the story's resume data is deleted, so that there is no moment with neither of
    // them.
    BattleData::setReserveResumeBattle(true, questId_, questPhase_);
    ScriptManager::DeleteTalkResumeInfo();
}

// The missions of a quest's event have been seen once the player starts it.
static void missionsAreOld(int32_t questId) {
    auto eventId = table<QuestGroupMaster>().GetEventId(questId);
    auto event = table<EventMaster>().getEntityFromId(eventId);
    auto detail = table<EventDetailMaster>().getEntityFromId(eventId);
    if (!event || !event->IsOpen(false) || !detail || !detail->IsMission()) return;
    // Without a file for this event there are no records to mark.
    if (!engine::files::read(UserMissionNewManager::getSaveFileNameByEvent(eventId))) return;
    // The manager works on one event at a time. Its file has to be chosen and read before the
    // flags are cleared, or the records of another event would be changed and written. If the
    // event is already the current one, the records in memory are used.
    if (UserMissionNewManager::currentEventId != eventId) {
        UserMissionNewManager::setSaveFileName(eventId);
        UserMissionNewManager::ReadData();
    }
    UserMissionNewManager::SetClearNewFlg();
    UserMissionNewManager::WriteData();
}

// Nor is anybody new who fights beside him.
static void fightersAreOld(int64_t deckId) {
    auto deck = table<UserDeckMaster>().getEntityFromId(deckId);
    if (!deck) return; // an event's own
    for (auto& servant : deck->GetUserServantList()) {
        // An entry of the list can be null, so it is checked first.
        if (servant) servant->SetOld();
    }
    // Written once after the loop, not for each servant.
    UserServantNewManager::WriteData();
}

std::string BattleSetupRequest::succeeded(const ResponseData& record) {
    TerminalPramsManager::SetLastPlayedQuest(questId_);
    missionsAreOld(questId_);
    fightersAreOld(deckId_);
    // The reply has come, so a restart no longer needs the reserve that leaving() made.
    BattleData::setReserveResumeBattle(false, 0, 0);
    return JsonRequest::succeeded(record);
}
// Nothing has begun that the next start could go on with, unless the player sends the same again.
std::optional<std::string> BattleSetupRequest::resultOfRefusal(const ResponseFailData& fail) {
    // With Repeat the same form may go out again and the battle may still begin, so the reserve
    // stays. For other kinds it would point to a battle that this request didn't start.
    if (FailureAction::find(fail.action).kind != FailureAction::Kind::Repeat)
        BattleData::setReserveResumeBattle(false, 0, 0);
    // No result of its own: the refusal is handled in the usual way.
    return {};
}
}
