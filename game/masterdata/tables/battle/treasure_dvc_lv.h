#pragma once
// One level of a treasure device: its functions with a value string each, in five columns that grow with the charge at
// which it is fired, and the gauge that the servant's attacks gain.
#include "game/masterdata/stored_table.h"
#include "game/masterdata/tables/battle/value_string.h"

namespace game {
struct TreasureDvcLvEntity : DataEntityBase {
    int32_t treaureDeviceId = 0, lv = 0;
    int32_t gaugeCount = 0; // gauges of 100 % each
    List<int32_t> funcId;
    List<std::string> svals, svals2, svals3, svals4, svals5;
    int32_t detailId = 0, tdPoint = 0, tdPointDef = 0, qp = 0;
    int32_t tdPointQ = 0, tdPointA = 0, tdPointB = 0, tdPointEx = 0; // gained per hit, by card
    int64_t createdAt = 0, updatedAt = 0;

    Key getPrimarykey() const override { return key(treaureDeviceId, lv); }
    // By the gauge in percent at which the device is fired. Fresh ones; a single empty one for an absent column.
    List<Ref<DataVals>> getDataValsList(int32_t gaugePercent) const;
    List<List<int32_t>> getValues(int32_t gaugePercent) const; // for columns of plain numbers
    std::string getDetail() const { return getDetail(lv); }
    std::string getDetail(int32_t lv) const; // a level below 1 is not mentioned
    std::string getDetalShort() const { return getDetalShort(lv); }
    std::string getDetalShort(int32_t lv) const;
    REFLECTED(TreasureDvcLvEntity)

private:
    static size_t column(int32_t gaugePercent);
    const List<std::string>& texts(size_t column) const;
    ValueStrings parsed_[5];
};

class TreasureDvcLvMaster : public StoredTable<TreasureDvcLvEntity> {
public:
    TreasureDvcLvMaster() : StoredTable("treaureDeviceId", "lv") {}
    uint32_t priority() const override { return 994; }
};
}
