#pragma once
// Where an effect stands on one servant at one stage, when it is not the usual place.
#include "game/masterdata/master_table.h"
#include <glm/vec3.hpp>

namespace game {
struct AuraEffectPosOverwriteEntity : DataEntityBase {
    int32_t auraEffectId = 0, svtId = 0, svtLimitCount = 0;
    std::string nodeName;
    int32_t offset_x = 0, offset_y = 0, offset_z = 0;       // in thousandths
    int32_t rotation_x = 0, rotation_y = 0, rotation_z = 0; // in thousandths of a degree

    Key getPrimarykey() const override { return key(auraEffectId, svtId, svtLimitCount); }
    glm::vec3 GetOffset() const { return glm::vec3(offset_x, offset_y, offset_z) / 1000.0f; }
    glm::vec3 GetRotation() const { return glm::vec3(rotation_x, rotation_y, rotation_z) / 1000.0f; }
    REFLECTED(AuraEffectPosOverwriteEntity)
};

struct AuraEffectPosOverwriteMaster : MasterTable<AuraEffectPosOverwriteEntity> {
    static bool IsExistAuraPosOverwriteSettings(int32_t svtId, int32_t limitCount, int32_t effectId,
                                                const AuraEffectPosOverwriteEntity& row) {
        return row.getPrimarykey() == key(effectId, svtId, limitCount);
    }
};
}
