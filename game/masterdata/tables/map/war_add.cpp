/*
 * Finds the row that changes a war in one respect, by the server's time, the row's condition and
 * its priority. GetPrioredID and GetPrioredStr rest on GetPrioredEntity and return the caller's
 * value when no row is in force. The background image has a selection of its own, which keeps the
 * old image apart from the change to play.
 */
#include "game/masterdata/tables/map/war_add.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_quest.h"

namespace game {
REFLECT(WarAddEntity, warId, type, priority, overwriteId, overwriteStr, condType, targetId, value, startedAt, endedAt,
        script)
TABLE(WarAddMaster, "mstWarAdd")

bool WarAddEntity::IsOpen() const { return CondType::IsOpen(condType, targetId, value); }
bool WarAddEntity::HasBGChange() const { return script::has(script, BG_CHANGE_TYPE_KEY); }
int32_t WarAddEntity::getScript(std::string_view key, int32_t defVal) const {
    return script::number(script, key, defVal);
}

Ref<WarAddEntity> WarAddMaster::GetPrioredEntity(Type type, int32_t warId) const {
    auto now = serverTime();
    WarAddEntity* chosen = nullptr;
    for (auto row : of(warId, type)) {
        // The condition comes last, so it is asked just for rows that would win.
        if (row->isIn(now) && row->priority >= (chosen ? chosen->priority : -1) && row->IsOpen()) chosen = row;
    }
    return chosen;
}

int32_t WarAddMaster::GetPrioredID(Type type, int32_t warId, int32_t defVal) const {
    auto row = GetPrioredEntity(type, warId);
    return row ? row->overwriteId : defVal;
}

std::string WarAddMaster::GetPrioredStr(Type type, int32_t warId, const std::string& defVal) const {
    auto row = GetPrioredEntity(type, warId);
    // A row in force replaces the text even when its own is empty.
    return row ? row->overwriteStr : defVal;
}

// Whether the player's clear of the quest, or of the phase that the row names, brought the row into force just now.
static bool isBroughtByClear(const WarAddEntity& row, int32_t questId) {
    // Without this, a call with no quest, 0, would match rows whose target is 0.
    if (questId <= 0 || row.targetId != questId || !row.HasBGChange()) return false;
    switch (CondType::Kind(row.condType)) {
    case CondType::Kind::QUEST_CLEAR: return CondType::IsQuestClear(questId);
    case CondType::Kind::QUEST_CLEAR_PHASE: {
        auto quest = table<UserQuestMaster>().getEntityFromId(userId(), questId);
        // Equal, not at least: a row for phase 2 counts while the player's quest stands at 2 and
        // no longer at 3.
        return quest && quest->questPhase == row.value;
    }
    default: return false;
    }
}

int32_t WarAddMaster::GetBGImageID(Ref<WarAddEntity>& changeWarAdd, int32_t warId, int32_t beforeClearQuestId) const {
    auto now = serverTime();
    WarAddEntity *change = nullptr, *current = nullptr;
    for (auto row : of(warId, Type::BG_IMAGE)) {
        if (!row->isIn(now)) continue;
        // The row taken as the change stays out of current, though its condition may hold by now,
        // so that current remains the old image.
        if (row->priority > (change ? change->priority : -1) && isBroughtByClear(*row, beforeClearQuestId)) {
            change = row;
        } else if (row->priority >= (current ? current->priority : -1) && row->IsOpen()) {
            current = row;
        }
    }
    // A change shows nothing new under a row of equal or higher priority. With the change at 3 and
    // current at 5 it is dropped; with 5 and 3 both are returned.
    if (change && current && current->priority >= change->priority) change = nullptr;
    changeWarAdd = change;
    return current ? current->overwriteId : 0;
}

int32_t WarAddMaster::GetEventTowerBackGroundId(int32_t warId, Type type, int32_t towerId) const {
    for (auto row : of(warId, type)) {
        // The first match in index order counts, whatever its priority. A row that names no tower
        // counts as tower 0.
        if (row->getScript(WarAddEntity::EVENT_TOWER_ID, 0) == towerId) return row->overwriteId;
    }
    return 0;
}
}
