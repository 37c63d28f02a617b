#pragma once
// The descriptions that skill levels point to: format texts with one place for the level.
#include "game/masterdata/master_table.h"

namespace game {
struct SkillDetailEntity : DataEntityBase {
    int32_t id = 0;
    std::string detail, detailShort;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    std::string getDetail() const; // with the names of servants put in
    std::string getDetailShort() const;
    REFLECTED(SkillDetailEntity)
};

class SkillDetailMaster : public MasterTable<SkillDetailEntity> {
public:
    static std::string getDetail(int32_t id, bool isShort); // the placeholder name without a row
};
}
