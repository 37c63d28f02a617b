#pragma once
// The hints shown while the app loads or waits, numbered from 1 without gaps. Replies reach the second table; the first
// one keeps what the master data brought.
#include "game/masterdata/master_table.h"

namespace game {
struct TipsEntity : DataEntityBase {
    int32_t id = 0;
    std::string comment;

    Key getPrimarykey() const override { return key(id); }
    REFLECTED(TipsEntity)
};

class TipsMaster : public MasterTable<TipsEntity> {
public:
    uint32_t priority() const override { return 1019; }
    int32_t getSum() const { return int32_t(rows().size()); }
};

class TipsBattleMaster : public TipsMaster {};
}
