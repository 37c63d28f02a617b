/*
 * Declares two plain row types, each found by its id, and a table class for each that adds nothing
 * of its own to the lookups of MasterTable.
 */
#pragma once
// Voice actors and illustrators, as a servant's profile names them.
#include "game/masterdata/master_table.h"

namespace game {
struct CvEntity : DataEntityBase {
    int32_t id = 0;
    std::string name;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(CvEntity)
};
class CvMaster : public MasterTable<CvEntity> {};

struct IllustratorEntity : DataEntityBase {
    int32_t id = 0;
    std::string name, comment;
    Key getPrimarykey() const override { return key(id); }
    REFLECTED(IllustratorEntity)
};
class IllustratorMaster : public MasterTable<IllustratorEntity> {};
}
