/*
 * Declares the rows of three player tables and the tables that search them. An owned code has an
 * id of its own, a servant's row lists such ids by card position, and a collection row is known by
 * user and kind. The way from a card to its kind therefore leads from the servant's row through
 * the owned code to commandCodeId. Tests that need only the row itself are inline here; those that
 * need other tables or the new marks are defined in the source file.
 */
#pragma once
// Command codes that the player owns, where they are attached, and which kinds are known.
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/row_index.h"

namespace game {
struct UserCommandCodeEntity : DataEntityBase {
    // These are masks, while StatusKind gives the bit positions of the same names: 1 << 0 is 1 and
    // 1 << 4 is 16. A code that is both locked and chosen has 17 in these bits. Change the two
    // enums together.
    enum class StatusFlag : int32_t { LOCK = 1, CHOICE = 16 };
    enum class StatusKind : int32_t { LOCK = 0, CHOICE = 4 };
    int64_t id = 0, userId = 0;
    int32_t commandCodeId = 0, status = 0;
    int64_t createdAt = 0;
    Key getPrimarykey() const override { return key(id); }
    bool HasStatus(StatusFlag statusFlag) const { return hasFlag(status, statusFlag); }
    bool IsLock() const { return HasStatus(StatusFlag::LOCK); }
    // True when setting isLock would change the row, so a caller can tell a real change from a
    // repeat.
    bool IsModifyLock(bool isLock) const { return isLock != IsLock(); }
    bool IsChoice() const { return HasStatus(StatusFlag::CHOICE); }
    bool IsModifyChoice(bool isChoice) const { return isChoice != IsChoice(); }
    bool IsNew() const;
    void SetOld() const;
    void GetSkillInfo(List<int32_t>& idList, List<std::string>& titleList, List<std::string>& explanationList) const;
    int32_t GetRarity() const;
    int32_t GetSellQp() const;
    int32_t GetSellMana() const;
    int32_t GetSellRarePri() const;
    REFLECTED(UserCommandCodeEntity)
};
class UserCommandCodeMaster : public PlayerTable<UserCommandCodeEntity> {
public:
    std::vector<Ref<UserCommandCodeEntity>> getList() const { return getEntitys(); }
    int32_t getCount() const { return int32_t(rows().size()); }
    bool CheckCommandCodeAdd(int32_t count) const; // so many more would not fit
    void continueDeviceUserCommandCode() const;
};

// The places on the command cards of a servant: below 0 locked, 0 free, else the id of the attached code.
struct UserServantCommandCodeEntity : DataEntityBase {
    int64_t userId = 0, svtId = 0;
    List<int64_t> userCommandCodeIds;
    int64_t createdAt = 0;
    // One row for each pair of user and servant; all places of that servant share it.
    Key getPrimarykey() const override { return key(userId, svtId); }
    Ref<UserCommandCodeEntity> GetUserCommandCodeEntity(int32_t index) const;
    bool IsEquipedCommandCode() const;
    bool IsCommandCardSlotOpen() const;
    bool IsAttach(int64_t userCommandCodeId) const;
    void CollectUserCommandCodeId(List<int64_t>& collectList) const; // adds codes that are still owned, each once
    REFLECTED(UserServantCommandCodeEntity)
};
class UserServantCommandCodeMaster : public PlayerTable<UserServantCommandCodeEntity> {
public:
    List<int32_t> getCommandCodeIdList(int64_t userId, int32_t svtId) const; // by card, 0 for none; absent without row
    List<int64_t> getUserSvtCommandCodeIdList(int64_t userId, int32_t svtId) const;
    void getAttachList(List<int64_t>& userCommandCodeIdList, int64_t userId) const;
    List<int64_t> GetEquipedCommandCodeList() const;
    bool IsAttach(int64_t userCommandCodeId) const;
};

struct UserCommandCodeCollectionEntity : DataEntityBase {
    int64_t userId = 0;
    int32_t commandCodeId = 0, status = 0, getNum = 0; // a CollectionStatus::Kind
    int64_t createdAt = 0;
    Key getPrimarykey() const override { return key(userId, commandCodeId); }
    // Any status but 0 counts, so a row left at its defaults is not yet found.
    bool IsFinded() const { return status != 0; }
    bool IsGet() const { return CollectionStatus::Kind::GET == status; }
    bool IsNew() const;
    void SetOld() const;
    void GetSkillInfo(List<int32_t>& idList, List<std::string>& titleList, List<std::string>& explanationList) const;
    REFLECTED(UserCommandCodeCollectionEntity)
};
class UserCommandCodeCollectionMaster : public PlayerTable<UserCommandCodeCollectionEntity> {
public:
    using Row = Ref<UserCommandCodeCollectionEntity>;
    // Hides the lookup of PlayerTable. Code that must tell a missing row from a stored one has to
    // name the base version, as getList does.
    Row getEntityFromId(int64_t userId, int32_t commandCodeId) const; // always one
    std::vector<Row> getList(CollectionStatus::Kind kind) const;
    std::vector<Row> getCollectionList(int32_t& getSum, int32_t& findSum) const;
    bool IsNew(int32_t commandCodeId) const;
    std::vector<int32_t> GetNewList() const;
    static List<int32_t> getCommandCodeIdList(int64_t userId, int32_t svtId);
    void continueDeviceUserCommandCodeCollection() const;

private:
    // Lets IsNew search by kind alone, which the primary key cannot do because it also needs the
    // user.
    RowIndex<UserCommandCodeCollectionEntity> byCode_{[](auto& row) -> int64_t { return row.commandCodeId; }};
};
}
