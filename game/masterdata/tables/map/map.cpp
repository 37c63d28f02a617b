/*
 * Answers what a map shows at the moment. The getters for picture, music and header hand the map's
 * own column to MapCondMaster as the default and get back either that or the target of the change
 * that wins. Fade and referrer come straight from the map's script.
 */
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/map/map_cond.h"
#include "game/masterdata/tables/system/bgm.h"

namespace game {
REFLECT(MapEntity, id, warId, mapImageId, mapImageW, mapImageH, headerImageId, bgmId, script)
TABLE(MapMaster, "mstMap")
REFLECT(AreaEntity, id, name, x, y, worldId)
TABLE(AreaMaster, "mstArea")

using Change = MapCondEntity::ChangeType;
static const MapCondMaster& changes() { return table<MapCondMaster>(); }

int32_t MapEntity::GetPrioredMapImageId() const {
    return changes().GetPrioredID(Change::CHANGE_MAP_IMAGE, id, mapImageId, 0, 0);
}

std::optional<std::string> MapEntity::GetPrioredBgmName() const {
    // If the winning music has no row, the result is nullopt; the map's own music isn't tried
    // again.
    auto music = changes().GetPrioredID(Change::CHANGE_BGM, id, bgmId, 0, 0);
    auto row = table<BgmMaster>().getEntityFromId(music);
    return row ? std::optional(row->fileName) : std::nullopt;
}

int32_t MapEntity::GetPrioredHeaderId(int32_t beforeClearQuestId, int32_t questPhase) const {
    return changes().GetPrioredID(Change::HEADER_IMAGE, id, headerImageId, beforeClearQuestId, questPhase);
}

bool MapEntity::GetFirstFadeInfo(std::string& fadeType, int32_t& fadeTime) const {
    auto type = script::text(script, MapMaster::SCRIPT_KEY_FADE_TYPE);
    fadeType = type.value_or("");
    // A time without a type counts for nothing: both outputs are still written, as an empty text
    // and 0.
    fadeTime = type ? script::number(script, MapMaster::SCRIPT_KEY_FADE_TIME) : 0;
    return type.has_value();
}

int32_t MapEntity::GetReferrerMapId() const { return script::number(script, MapMaster::SCRIPT_KEY_REFERRER_MAP_ID); }
}
