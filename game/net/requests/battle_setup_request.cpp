#include "game/net/requests/battle_setup_request.h"
#include "engine/core/log.h"

namespace game {
void BattleSetupRequest::beginRequest(int32_t questId, int32_t questPhase, int64_t activeDeckId, int64_t followerId,
                                      int32_t followerClassId, int32_t itemId, int32_t enemySelect, int32_t questSelect,
                                      int64_t userEquipId, int32_t followerType,
                                      const engine::List<int32_t>& routeSelect, int32_t followerRandomLimitCount,
                                      const std::string& choiceRandomLimitCounts) {
    questId_ = questId;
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
    addField("choiceRandomLimitCounts", choiceRandomLimitCounts.empty() ? "{}" : choiceRandomLimitCounts);
    addField("followerRandomLimitCount", followerRandomLimitCount);
    engine::notBuilt("BattleData.setReserveResumeBattle");
    send();
}

std::string BattleSetupRequest::succeeded(const ResponseData& record) {
    engine::notBuilt("TerminalPramsManager.SetLastPlayedQuest"); // of questId_
    engine::notBuilt("UserMissionNewManager.SetClearNewFlg");
    engine::notBuilt("BattleData.setReserveResumeBattle");
    return JsonRequest::succeeded(record);
}
}
