#pragma once
// The lasting effect behind the aura that a buff gives. Of several auras those of the highest priority show.
#include "game/masterdata/master_table.h"

namespace game {
struct AuraEffectEntity : DataEntityBase {
    int32_t id = 0, auraEffectId = 0, priority = 0;
    Value script;

    Key getPrimarykey() const override { return key(id); }
    bool checkScript(std::string_view key) const;
    int32_t getScript(std::string_view key, int32_t fallback) const;
    std::string getScript(std::string_view key, const std::string& fallback) const;
    REFLECTED(AuraEffectEntity)
};

class AuraEffectMaster : public MasterTable<AuraEffectEntity> {};
}
