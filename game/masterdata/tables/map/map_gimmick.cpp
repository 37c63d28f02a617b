#include "game/masterdata/tables/map/map_gimmick.h"
#include "engine/core/log.h"
#include "game/masterdata/script.h"

namespace game {
REFLECT(MapGimmickEntity, id, mapId, imageId, x, y, depthOffset, dispCondType, dispTargetId, dispTargetValue,
        dispCondType2, dispTargetId2, dispTargetValue2, startedAt, endedAt, scale, script, actionAnimTime,
        actionEffectId)
TABLE(MapGimmickMaster)
REFLECT(MapGimmickReleaseEntity, mapGimmickId, priority, condType, condTargetId, condNum, condGroup)
TABLE(MapGimmickReleaseMaster)

int32_t MapGimmickEntity::GetIntFromScript(std::string_view key) const { return script::number(script, key); }

std::string MapGimmickEntity::GetStringFromScript(std::string_view key) const {
    return script::text(script, key).value_or("");
}

List<int32_t> MapGimmickEntity::GetEventMissionIdList() const {
    List<int32_t> missions;
    missions.own();
    auto info = GetStringFromScript("info");
    if (info.empty() || !IsEventMissionScript()) return missions;
    for (auto& piece : script::split(info, '/')) {
        if (auto id = script::readNumber(piece)) missions.add(*id);
    }
    return missions;
}

bool MapGimmickReleaseMaster::IsOpen(const Ref<MapGimmickEntity>&) const {
    engine::notBuilt("QuestTree.CheckMapGimmickCond");
    return false; // as long as the map can't play the actions after a battle
}
}
