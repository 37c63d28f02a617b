#pragma once
// The texts of a servant's profile. Each text comes in versions; the highest one that is open shows.
//
// `oldFriendShipRank` asks as if the friendship were at that rank; -1 asks for now.
#include "game/common/local_record.h"
#include "game/masterdata/row_index.h"

namespace game {
struct CommentCondition : DataEntityBase { // what texts and their further conditions have in common
    int32_t svtId = 0, id = 0, priority = 0, condType = 0, condValue = 0;
    List<int32_t> condValues; // any one of them is enough; absent: condValue
    int32_t condValue2 = 0;   // a quest's phase
    bool isMet(int32_t oldFriendShipRank) const;
    bool IsOnlyOpenQuestCond(int32_t questId, int32_t questPhase) const; // clearing that phase is what opened it
    REFLECTED(CommentCondition)

private:
    bool isMet(int32_t value, int32_t oldFriendShipRank) const;
};

struct ServantCommentEntity : CommentCondition {
    std::string comment, condMessage;
    Key getPrimarykey() const override { return key(svtId, id, priority); }
    bool IsOpen(int32_t oldFriendShipRank = -1) const;
    bool IsConst() const;
    bool IsNew() const; // open, and not seen yet
    void SetOpen() const;
    std::string GetConditiontext(const std::string& textType) const; // what must be done for it
    std::string GetComment() const;
    REFLECTED(ServantCommentEntity)
};
class ServantCommentMaster : public MasterTable<ServantCommentEntity> {
public:
    uint32_t priority() const override { return 1029; }
    using Rows = std::vector<Ref<ServantCommentEntity>>;
    Rows GetOpenEntitiyList(int32_t svtId) const;
    Rows GetEntityList(int32_t svtId, int32_t condType) const; // one version a text, locked ones too; 0: every kind
    bool GetNewList(List<int32_t>& idList, List<int32_t>& priorityList, int32_t svtId) const;
    bool IsNew(int32_t svtId) const;
    Rows GetNewProfileEntities(int32_t svtId) const;
    std::vector<int32_t> GetServantListWithQuestClear(int32_t questId, int32_t questPhase) const;
    static void SetOpen(int32_t svtId, const List<int32_t>& ids, const List<int32_t>& priorities);
    static void SetOpen(int32_t svtId, int32_t id, int32_t priority);

private:
    template<class Choose> void eachText(int32_t svtId, Choose choose) const;
};

struct ServantCommentAddEntity : CommentCondition {
    int32_t idx = 0;
    Key getPrimarykey() const override { return key(svtId, id, priority, idx); }
    bool IsOpen(int32_t oldFriendShipRank) const { return isMet(oldFriendShipRank); }
    REFLECTED(ServantCommentAddEntity)
};
class ServantCommentAddMaster : public MasterTable<ServantCommentAddEntity> {
public:
    std::vector<Ref<ServantCommentAddEntity>> GetEntitiyList(int32_t svtId, int32_t id, int32_t priority) const;
    bool IsOpen(int32_t svtId, int32_t id, int32_t priority, int32_t oldFriendShipRank) const;
    bool IsOnlyOpenQuestCond(int32_t svtId, int32_t id, int32_t priority, int32_t kind, int32_t questId,
                             int32_t questPhase) const;

private:
    RowIndex<ServantCommentAddEntity> byServant_{[](auto& row) { return int64_t(row.svtId); }};
};

// Which texts were seen, and how far the story was when the player last logged in: the look of the game follows it.
struct UserServantCommentOpenInfo {
    int32_t svtId = 0;
    std::vector<std::pair<int32_t, int32_t>> texts; // by id, with the version that was seen
};
LocalFile& operator<<(LocalFile& file, const UserServantCommentOpenInfo& info);

struct ServantCommentManager : LocalRecord<ServantCommentManager, UserServantCommentOpenInfo> {
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20160620_1", SAVE_DATA_OLD_VERSION = "Vdr_20150511_1";
    static constexpr auto FILE = "userservantcommentsave.dat";
    static bool isReadable(const std::string& version) {
        return version == SAVE_DATA_VERSION || version == SAVE_DATA_OLD_VERSION;
    }
    static void readEntry(LocalFile& file, UserServantCommentOpenInfo& info, const std::string& version);
    static void markOwned();

    static void DeleteContinueData();
    static void CreateContinueDeviceSaveData();
    static void LoginProcess();
    static bool IsOpen(int32_t svtId, int32_t id, int32_t priority); // seen in this version
    static void SetOpen(int32_t svtId, int32_t id, int32_t priority);
    static void SetOpen(int32_t svtId, const List<int32_t>& ids, const List<int32_t>& priorities);
    // Friendship texts that a higher rank has opened.
    static std::vector<Ref<ServantCommentEntity>> GetOpenServantCommentEntityByServantFriendShip(int32_t svtId,
                                                                                                 int32_t oldRank);
    static bool IsOpenByServantFriendShip(int32_t svtId, int32_t oldRank) {
        return !GetOpenServantCommentEntityByServantFriendShip(svtId, oldRank).empty();
    }
    static bool IsForceReadNewComments();
    static void SetForceReadNewComments(bool flag); // at the next login all new texts count as seen
    static void ForceReadNewComments();

    static void UpdateChapter();
    static List<int32_t> GetClearWarIdList(); // sorted
    static void checkUIChange(bool isSave);
    static int32_t GetUiFlag(); // 1 once the second part of the story has begun
};
}
