#pragma once
// The player's own record: level, money, points that refill with time, options and progress.
//
// Points and times are worked out anew from the server's time at every call, so they move on by themselves.
#include "game/common/kinds/user_status_flag.h"
#include "game/masterdata/master_table.h"

namespace game {
struct UserGameEntity : DataEntityBase {
    int64_t userId = 0;
    std::string name;
    int64_t birthDay = 0;
    int32_t actMax = 0;
    int64_t actRecoverAt = 0;
    int32_t carryOverActPoint = 0; // above the maximum; counts only while the points are full
    int64_t rpRecoverAt = 0;
    int32_t carryOverRaidPoint = 0;
    int32_t genderType = 0, lv = 0;
    int64_t exp = 0;
    int32_t qp = 0, costMax = 0;
    std::string friendCode;
    int64_t favoriteUserSvtId = 0;
    int32_t grade = 0, friendKeep = 0;
    int64_t commandSpellRecoverAt = 0;
    int32_t svtKeep = 0, svtEquipKeep = 0, svtStorageAdjust = 0, svtEquipStorageAdjust = 0;
    int32_t freeStone = 0, chargeStone = 0, stone = 0, stoneVerifiAt = 0, mana = 0, rarePri = 0;
    int64_t activeDeckId = 0;
    int32_t mainSupportDeckId = 1, eventSupportDeckId = 0;
    int64_t tutorial1 = 0, tutorial2 = 0;
    std::string message;
    int32_t tutorialProgress = 0, flag = 0;
    int64_t updatedAt = 0, createdAt = 0;
    std::string getPay;

    Key getPrimarykey() const override { return key(userId); }
    int64_t getUserId() const { return userId; }
    int32_t getLv() const { return lv; }
    int32_t getActMax() const { return actMax; }

    // ---- action points, for quests
    int32_t getBaseAct() const;
    int32_t getCarryOverAct() const { return IsNeedRecoverAct() ? 0 : carryOverActPoint; } // above the maximum
    int32_t getAct() const;                                                                // what can be spent
    bool IsNeedRecoverAct() const { return getActAllRecoverTime() > 0; }
    int64_t getActAllRecoverTime() const; // seconds, like all such times
    int64_t getActNextRecoverTime() const;
    // ---- raid points
    int32_t getBaseRp() const;
    int32_t getRpMax() const;
    int32_t getCarryOverRp() const { return IsNeedRecoverRp() ? 0 : carryOverRaidPoint; }
    int32_t getRp() const;
    bool IsNeedRecoverRp() const { return getRpAllRecoverTime() > 0; }
    int64_t getRpAllRecoverTime() const;
    int64_t getRpNextRecoverTime() const;
    // ---- command spells
    int32_t getCommandSpell() const;
    bool getCmdSpellInfo(int32_t& count, int64_t& recoverTime) const;
    int64_t getActiveUserEquipId() const; // 0: none
    int32_t SpellImageId() const;
    int32_t SpellImageIdBattle() const;
    static int32_t GetSpellImageId(int32_t genderType, int64_t equipId);

    // Progress within the level; false at the highest one.
    bool getExpInfo(int64_t& exp, int64_t& lateExp, float& barExp) const;
    int32_t GetFriendPoint() const;
    bool HasFlag(int32_t userStatusFlagMask) const { return flag & userStatusFlagMask; }
    int32_t CommandCodeKeep() const;
    std::vector<std::string> getPey() const; // first purchases, by store product
    REFLECTED(UserGameEntity)
};
class UserGameMaster : public PlayerTable<UserGameEntity> {
public:
    static Ref<UserGameEntity> getSelfUserGame(); // nothing before the login
};

// The experience at which player levels end.
struct UserExpEntity : DataEntityBase {
    int32_t lv = 0;
    int64_t exp = 0;
    int32_t addActMax = 0, addFriendMax = 0, addMagicMax = 0, addCostMax = 0, giftId = 0;
    Key getPrimarykey() const override { return key(lv); }
    REFLECTED(UserExpEntity)
};
class UserExpMaster : public MasterTable<UserExpEntity> {
public:
    Ref<UserExpEntity> getEntityFromLevel(int32_t lv) const { return getEntityFromId(lv); }
    int32_t getLevelMax() const;
    int32_t getLevel(int64_t exp, int32_t startLv) const; // that the experience reaches
};
}
