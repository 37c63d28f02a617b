#pragma once
// The player's own outfits, and how far single command cards of a servant were raised.
#include "game/masterdata/master_table.h"

namespace game {
struct UserEquipEntity : DataEntityBase {
    int64_t id = 0, userId = 0;
    int32_t equipId = 0, lv = 0, exp = 0;
    int32_t skillLv1 = 0, skillLv2 = 0, skillLv3 = 0; // the levels in use come from the level table
    Key getPrimarykey() const override { return key(id); }
    int32_t getSkillLv(int32_t index) const;
    List<int32_t> getSkillLvList() const;
    List<int32_t> getSkillIdList() const; // 0: no such skill, -1: not unlocked yet
    void getEquipInfo(int32_t& condUsrLv, int32_t& maxLv, std::string& equipName, std::string& detail,
                      int32_t& genderImageId) const;
    void getExpInfo(int32_t& exp, int32_t& lateExp, float& barExp) const;
    bool IsNew() const; // its level has risen
    void SetOld() const;
    REFLECTED(UserEquipEntity)
};
class UserEquipMaster : public PlayerTable<UserEquipEntity> {
public:
    std::vector<Ref<UserEquipEntity>> getList(int64_t userId) const;
    void continueDeviceEquipLvInfo() const;
};

struct UserServantCommandCardEntity : DataEntityBase {
    int64_t userId = 0, svtId = 0;
    List<int32_t> commandCardParam; // in the order of the servant's cards
    int64_t createdAt = 0, updatedAt = 0;
    Key getPrimarykey() const override { return key(userId, svtId); }
    REFLECTED(UserServantCommandCardEntity)
};
class UserServantCommandCardMaster : public PlayerTable<UserServantCommandCardEntity> {};
}
