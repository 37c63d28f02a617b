#pragma once
// Groups of servants, traits by ascension stage, hidden upgrades, and the filters of servant lists.
#include "game/masterdata/row_index.h"

namespace game {
struct ServantGroupEntity : DataEntityBase {
    int32_t id = 0, svtId = 0;
    Key getPrimarykey() const override { return key(id, svtId); }
    int32_t getServantGroupId() const { return id; }
    int32_t getServantId() const { return svtId; }
    REFLECTED(ServantGroupEntity)
};
class ServantGroupMaster : public MasterTable<ServantGroupEntity> {
public:
    using Rows = RowIndex<ServantGroupEntity>::Rows;
    const Rows& getEntityListById(int32_t groupId) const { return byGroup_.of(*this, groupId); }
    const Rows& getListByServantID(int32_t svtId) const { return byServant_.of(*this, svtId); }

private:
    RowIndex<ServantGroupEntity> byGroup_{[](auto& row) { return int64_t(row.id); }};
    RowIndex<ServantGroupEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
};

struct ServantIndividualityEntity : DataEntityBase {
    int32_t svtId = 0, idx = 0;
    int32_t limitCount = 0; // below 0: every stage
    List<int32_t> individuality;
    Key getPrimarykey() const override { return key(svtId, idx); }
    REFLECTED(ServantIndividualityEntity)
};
class ServantIndividualityMaster : public MasterTable<ServantIndividualityEntity> {
public:
    bool preProcess() override;
    // All traits of a servant at a stage; absent when the servant's own ones hold.
    static const List<int32_t>& GetIndividualityList(int32_t svtId, int32_t limitCount);

private:
    std::unordered_map<int32_t, std::vector<List<int32_t>>> individualityList; // by servant, then by stage
};

struct ServantFlagEntity : DataEntityBase {
    enum class SvtScriptFlagType : int32_t { SECRET_TREASURE_DEVICE_GET = 1 };
    int32_t svtId = 0, flagId = 0, priority = 0, flagType = 0, targetId = 0;
    List<int32_t> args;
    Key getPrimarykey() const override { return key(svtId, flagId); }
    REFLECTED(ServantFlagEntity)
};
class ServantFlagMaster : public MasterTable<ServantFlagEntity> {
public:
    Ref<ServantFlagEntity> getEntity(int32_t svtId, ServantFlagEntity::SvtScriptFlagType flagType) const;
    int32_t getBeforeEnhanceTdId(int32_t svtId, int32_t flagId) const; // the device shown until the reveal; -1: none
};

struct ServantFlagReleaseEntity : DataEntityBase {
    int32_t svtId = 0, flagId = 0, idx = 0, condGroup = 0, condType = 0, targetId = 0, value = 0;
    Key getPrimarykey() const override { return key(svtId, flagId, idx); }
    REFLECTED(ServantFlagReleaseEntity)
};
class ServantFlagReleaseMaster : public MasterTable<ServantFlagReleaseEntity> {
public:
    // Whether a hidden device is due to be revealed.
    bool isSecretTreasureDevice(int32_t svtId) const;
    bool isSecretTreasureDevice(int32_t svtId, Ref<ServantFlagEntity>& flagRow) const;
    bool checkTresureDeviceEffectFlag(int32_t svtId, int32_t flagId) const; // it was revealed
};

struct ServantFilterEntity : DataEntityBase {
    int32_t id = 0;
    List<int32_t> svtIds;
    std::string name;
    int32_t priority = 0;
    int64_t startedAt = 0, endedAt = 0; // 0: no end
    Key getPrimarykey() const override { return key(id); }
    bool IsEnable(int64_t nowTime = 0) const; // 0: now
    bool IsEnableServant(int32_t svtId) const;
    REFLECTED(ServantFilterEntity)
};
class ServantFilterMaster : public MasterTable<ServantFilterEntity> {
public:
    List<int32_t> getEnableIdList() const; // absent when no filter is in force
    bool IsEnableServant(int32_t svtId, int32_t id) const;
    bool IsEnableServant(int32_t svtId, const List<int32_t>& ids) const;
};
}
