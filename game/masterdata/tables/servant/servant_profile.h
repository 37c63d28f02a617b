#pragma once
// Which profile text the loading screen shows of a servant. Before the player's data are there, two small records on
// this device answer for them.
#include "game/common/local_record.h"
#include "game/masterdata/row_index.h"

namespace game {
struct ServantCommentEntity;
struct ServantEntity;

struct ServantProfileEntity : DataEntityBase {
    int32_t svtId = 0, svtCommentId = 0, svtCommentPriority = 0, priority = 0, condType = 0, condValue = 0;
    Key getPrimarykey() const override { return key(svtId, svtCommentId, svtCommentPriority, priority); }
    REFLECTED(ServantProfileEntity)
};
class ServantProfileMaster : public MasterTable<ServantProfileEntity> {
public:
    uint32_t priority() const override { return 1000; }
    using Rows = std::vector<Ref<ServantProfileEntity>>;
    int32_t getSum() const { return int32_t(rows().size()); }
    Rows GetServantProfileEntities(int32_t condType) const;
    Rows GetSvtProfile(int32_t svtId) const;
    bool IsEnableCond(const ServantProfileEntity& row, const List<int32_t>& clearWarIdList) const;
    // One text for each servant whose progress opens one.
    std::vector<Ref<ServantCommentEntity>> GetChapterProgressEntityList(const List<int32_t>& clearWarIdList) const;

private:
    RowIndex<ServantProfileEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
};

struct ServantNumber { // a servant, and a stage or a mark
    int32_t servantId = 0, limitCount = 0;
};
LocalFile& operator<<(LocalFile& file, const ServantNumber& entry);
LocalFile& operator>>(LocalFile& file, ServantNumber& entry);

// The highest stages that servants with profiles have reached.
struct ServantProfileLimitCountManager : LocalRecord<ServantProfileLimitCountManager, ServantNumber> {
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20191029";
    static constexpr auto FILE = "servantprofilelimitcount.dat";
    static void SetLimitCount(int32_t servantId, int32_t limitCount);
    static int32_t GetLimitCount(int32_t servantId);
    static void LoginProcess() { UpdateProfileServantLimitCount(); } // for loading before the next login
    static void UpdateProfileServantLimitCount();
    static void SetLimitCountExistProfile(int32_t servantId, int32_t limitCount);
};

struct ServantEventJoinInfo {
    int32_t servantId = 0;
    bool isNeedToCheckEventJoinNameExist = false;
};
LocalFile& operator<<(LocalFile& file, const ServantEventJoinInfo& entry);
LocalFile& operator>>(LocalFile& file, ServantEventJoinInfo& entry);

// Whether servants still bear their name for an event.
struct ServantProfileEventJoinManager : LocalRecord<ServantProfileEventJoinManager, ServantEventJoinInfo> {
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20191115";
    static constexpr auto FILE = "servantprofileeventjoin.dat";
    static void SetIsNeedToCheckEventJoinNameExist(int32_t servantId, bool isNeeded);
    static void LoginProcess() { UpdateProfileServantEventJoin(); }
    static void UpdateProfileServantEventJoin();
    static bool GetIsNeedToCheckEventJoinName(const ServantEntity& servant);
};

// The picture that the archive showed last of each servant: a stage, or a costume above 10.
struct MaterialServantLimitCountManager : LocalRecord<MaterialServantLimitCountManager, ServantNumber> {
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20191017";
    static constexpr auto FILE = "materialservantlimitcountsave.dat";
    static void SetLimitCount(int32_t servantId, int32_t limitCount);
    static int32_t GetLimitCount(int32_t servantId);
};
}
