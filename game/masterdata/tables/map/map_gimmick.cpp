/*
 * Reads typed values out of a gimmick's script and decides whether the gimmick shows. Its own pair
 * of conditions and the grouped ones from the release table go through the same quest tree check,
 * and its time window is left to the caller.
 */
#include "game/masterdata/tables/map/map_gimmick.h"
#include "game/common/helpers/condition_groups.h"
#include "game/masterdata/script.h"
#include "game/quest/quest_tree.h"

namespace game {
REFLECT(MapGimmickEntity, id, mapId, imageId, x, y, depthOffset, dispCondType, dispTargetId, dispTargetValue,
        dispCondType2, dispTargetId2, dispTargetValue2, startedAt, endedAt, scale, script, actionAnimTime,
        actionEffectId)
TABLE(MapGimmickMaster, "mstMapGimmick")
REFLECT(MapGimmickReleaseEntity, mapGimmickId, priority, condType, condTargetId, condNum, condGroup)
TABLE(MapGimmickReleaseMaster, "mstMapGimmickRelease")

int32_t MapGimmickEntity::GetIntFromScript(std::string_view key) const { return script::number(script, key); }

std::string MapGimmickEntity::GetStringFromScript(std::string_view key) const {
    return script::text(script, key).value_or("");
}

List<int32_t> MapGimmickEntity::GetEventMissionIdList() const {
    List<int32_t> missions;
    missions.own();
    auto info = GetStringFromScript("info");
    // The info text counts as missions only for a script of the mission type; other gimmicks get
    // an empty list even if they have one.
    if (info.empty() || !IsEventMissionScript()) return missions;
    for (auto& piece : script::split(info, '/')) {
        // Pieces that don't read as a number are dropped: "12/x/13" gives 12 and 13.
        if (auto id = script::readNumber(piece)) missions.add(*id);
    }
    return missions;
}

bool MapGimmickReleaseMaster::IsOpen(const Ref<MapGimmickEntity>& gimmick) const {
    auto actions = AfterBattleActions::current(); // without a map that can play them, none shows
    if (!gimmick || !actions) return false;
    // A gimmick on this list stays hidden whatever its conditions say.
    if (std::ranges::count(orEmpty(actions->getMapGmkOffIdList()), gimmick->id)) return false;
    auto& g = *gimmick;
    auto holds = [&](int32_t kind, int32_t targetId, int32_t value) {
        return QuestTree::CheckMapGimmickCond(g.id, kind, targetId, value);
    };
    // The gimmick's own pair is worked out before the call and handed over as a single result,
    // with the second condition checked only if the first holds.
    return holdsAnyGroup(
        byGimmick_.of(*this, g.id), [&](auto& row) { return holds(row.condType, row.condTargetId, row.condNum); },
        holds(g.dispCondType, g.dispTargetId, g.dispTargetValue) &&
            holds(g.dispCondType2, g.dispTargetId2, g.dispTargetValue2));
}
}
