#pragma once
// Where a buff's lasting effect stands on one servant at one stage, and how large it is.
#include "game/masterdata/master_table.h"
#include <glm/vec3.hpp>

namespace game {
struct StatusEffectPosOverwriteEntity : DataEntityBase {
    int32_t statusEffectId = 0, svtId = 0, svtLimitCount = 0;
    std::string nodeName;
    int32_t offsetX = 0, offsetY = 0, offsetZ = 0;       // in thousandths
    int32_t rotationX = 0, rotationY = 0, rotationZ = 0; // in thousandths of a degree
    int32_t scaleX = 0, scaleY = 0, scaleZ = 0;          // in thousandths

    Key getPrimarykey() const override { return key(statusEffectId, svtId, svtLimitCount); }
    glm::vec3 GetOffset(bool isFlip) const {
        return glm::vec3(isFlip ? -offsetX : offsetX, offsetY, offsetZ) / 1000.0f;
    }
    glm::vec3 GetRotation() const { return glm::vec3(rotationX, rotationY, rotationZ) / 1000.0f; }
    glm::vec3 GetScale() const { return glm::vec3(scaleX, scaleY, scaleZ) / 1000.0f; }
    REFLECTED(StatusEffectPosOverwriteEntity)
};

class StatusEffectPosOverwriteMaster : public MasterTable<StatusEffectPosOverwriteEntity> {};
}
