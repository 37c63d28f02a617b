#include "game/net/mission_notify_response_command.h"
#include "engine/core/log.h"

namespace game {
void MissionNotifyResponseCommand::run(const ResponseData& record) {
    auto news = record.success.isDictionary() ? record.success.find("eventMissionAnnounce") : nullptr;
    if (!news || !news->isArray()) return;
    for (size_t i = 0; i < news->items().size(); ++i) engine::notBuilt("MissionNotifyManager.RequestDisp");
}
}
