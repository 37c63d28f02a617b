/*
 * Decides whether a battlefield row applies at a given moment, gathers the rows of a group and
 * reads a row's script. Unlike enemy rows, these are matched by their own timing column, not by
 * actNum. The script readers pass on to game::script, so its rules for missing and unusable
 * settings hold here too.
 */
#include "game/masterdata/tables/battle/ai_field.h"
#include "game/common/kinds/ai.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"

namespace game {
REFLECT(AiFieldEntity, timing, script, createdAt, updatedAt)
TABLE(AiFieldMaster, "mstAiField")

bool AiFieldEntity::isTiming(AiMoment moment, int32_t) const {
    auto is = [&](Ai::TIMING value) { return timing == int32_t(value); };
    switch (moment) {
    case AiMoment::DEAD: return is(Ai::TIMING::REACTION_DEAD);
    case AiMoment::TURN_START: return is(Ai::TIMING::TURN_START);
    case AiMoment::WAVE_START: return is(Ai::TIMING::WAVE_START);
    case AiMoment::TURN_ENEMY_START: return is(Ai::TIMING::TURN_ENEMY_START);
    case AiMoment::TURN_ENEMY_END: return is(Ai::TIMING::TURN_ENEMY_END);
    case AiMoment::TURN_PLAYER_START: return is(Ai::TIMING::TURN_PLAYER_START);
    case AiMoment::TURN_PLAYER_END: return is(Ai::TIMING::TURN_PLAYER_END);
    // Moments without a battlefield timing, such as NOMAL, TURN_END or MAXNP, never fit.
    default: return false;
    }
}

const Value* AiFieldEntity::getScriptObj(std::string_view key) const { return script::find(script, key); }
int32_t AiFieldEntity::getScriptIntParam(std::string_view key, int32_t fallback) const {
    // A text such as "5" counts as 5; a missing or unreadable setting gives the fallback.
    return script::number(script, key, fallback);
}

std::optional<std::string> AiFieldEntity::getScriptStringParam(std::string_view key) const {
    // A list or a dictionary under the key gives nothing.
    return script::text(script, key);
}

List<Ref<AiFieldEntity>> AiFieldMaster::getListFormGroupId(int32_t id) {
    List<Ref<AiFieldEntity>> group;
    group.own();
    for (auto& row : table<AiFieldMaster>().rows())
        if (row.id == id) group.add(&row);
    return group;
}
}
