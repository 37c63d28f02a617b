#pragma once
// The descriptions that treasure-device levels point to: format texts with one place for the level.
#include "game/masterdata/master_table.h"

namespace game {
struct TreasureDvcDetailEntity : DataEntityBase {
    int32_t id = 0;
    std::string detail, detailShort;
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(id); }
    std::string getDetail() const; // with the names of servants put in
    std::string getDetailShort() const;
    REFLECTED(TreasureDvcDetailEntity)
};

class TreasureDvcDetailMaster : public MasterTable<TreasureDvcDetailEntity> {
public:
    static std::string getDetail(int32_t id); // the placeholder name without a row
    static std::string getDetailShort(int32_t id);
};
}
