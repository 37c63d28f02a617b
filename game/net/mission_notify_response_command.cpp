/*
 * Hands the entries of the reply's "eventMissionAnnounce" list to the notify manager one by one.
 */
#include "game/net/mission_notify_response_command.h"
#include "game/masterdata/json_manager.h"
#include "game/mission/mission_notify_manager.h"

namespace game {
void MissionNotifyResponseCommand::run(const ResponseData& record) {
    auto news = record.success.isDictionary() ? record.success.find("eventMissionAnnounce") : nullptr;
    // A reply without such a list is no error and shows nothing.
    if (!news || !news->isArray()) return;
    for (auto& one : JsonManager::DeserializeArray<MissionNotifyDispInfo>(*news))
        MissionNotifyManager::Instance().RequestDisp(one);
}
}
