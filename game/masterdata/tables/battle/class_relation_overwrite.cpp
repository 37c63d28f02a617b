/*
 * Finds the row that replaces a class relation for one side of a fight, and can write a row out as
 * one line for logs. The search relies on 0 standing for any class in the key, and so on 0 not
 * being used as a real class id.
 */
#include "game/masterdata/tables/battle/class_relation_overwrite.h"

namespace game {
REFLECT(ClassRelationOverwriteEntity, id, atkSide, atkClass, defClass, damageRate, type)
TABLE(ClassRelationOverwriteMaster, "mstClassRelationOverwrite")

std::string ClassRelationOverwriteEntity::getFieldsLogString() const {
    static constexpr std::string_view names[] = {"OVERWRITE_FORCE", "OVERWRITE_MORE_THAN_TARGET",
                                                 "OVERWRITE_LESS_THAN_TARGET"};
    // The cast turns a negative type into a huge number, so the single comparison catches both
    // ends, and unknown types are logged as numbers.
    auto typeName = size_t(type) < std::size(names) ? std::string(names[type]) : std::to_string(type);
    std::string text;
    auto add = [&](const char* label, const std::string& value) { text += label + value; };
    add("id:", std::to_string(id));
    add(" side:", std::to_string(atkSide));
    add(" atk:", std::to_string(atkClass));
    add(" def:", std::to_string(defClass));
    add(" rate:", std::to_string(damageRate));
    add(" type:", typeName);
    return text;
}

bool ClassRelationOverwriteMaster::getEntity(Ref<ClassRelationOverwriteEntity>& row, int32_t relationId, bool isAtkSide,
                                             int32_t atkClass, int32_t defClass) const {
    int32_t side = isAtkSide ? 1 : 0;
    // Each step runs only if the one before found nothing, so the order of these lines decides
    // which row wins. The side is never widened.
    row = getEntityFromId(relationId, side, atkClass, defClass);
    if (!row) row = getEntityFromId(relationId, side, atkClass, 0);
    if (!row) row = getEntityFromId(relationId, side, 0, defClass);
    if (!row) row = getEntityFromId(relationId, side, 0, 0);
    return bool(row);
}
}
