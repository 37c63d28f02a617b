/*
 * Describes one row of the battlefield's own action list, sharing its base type with other AI rows
 * and adding optional settings kept in a script value. The typed getters all go through the
 * integer and string readers, so each one decides what a row without its key means. The master
 * hands out rows by group id.
 */
#pragma once
// The actions that the battlefield chooses from.
#include "game/masterdata/tables/battle/ai_base.h"

namespace game {
struct AiFieldEntity : AiBaseEntity {
    enum class EffectType : int32_t { NONE, ENEMY_MASTER, ENEMY_MASTER_COMMAND_SPELL };
    static constexpr const char* KEY_VOICE_NAME = "voicePlay";
    static constexpr const char* KEY_EFFECT_TYPE = "enemyMasterEffectType";
    int32_t timing = 0; // an Ai::TIMING
    Value script;
    int64_t createdAt = 0, updatedAt = 0;

    bool isTiming(AiMoment moment, int32_t actionCount) const override;
    const Value* getScriptObj(std::string_view key) const; // nothing without the key
    int32_t getScriptIntParam(std::string_view key, int32_t fallback) const;
    std::optional<std::string> getScriptStringParam(std::string_view key) const;
    // The fallback 0 equals EffectType::NONE, so a row without the key asks for no effect.
    int32_t getEffectType() const { return getScriptIntParam(KEY_EFFECT_TYPE, 0); }
    std::optional<std::string> getVoice() const { return getScriptStringParam(KEY_VOICE_NAME); }
    bool isForcedSkillSpeedOne() const { return getScriptIntParam("forcedSkillSpeed", 0) == 1; }
    REFLECTED(AiFieldEntity)
};

class AiFieldMaster : public MasterTable<AiFieldEntity> {
public:
    static List<Ref<AiFieldEntity>> getListFormGroupId(int32_t id);
};
}
