/*
 * Works out the player's spendable points, command spells, spell picture and level progress from
 * the stored record. The record holds no current amount of action points, raid points or spells,
 * only the time at which all are there, and Refill turns that time into a count and a wait. The
 * getters therefore change nothing and may be called in any order. Pictures are found by going
 * from the active deck to the worn outfit and then to its master row, and a missing link gives 0.
 */
#include "game/userdata/user_game.h"
#include "engine/core/log.h"
#include "game/battle/battle_data.h"
#include "game/common/kinds/gender.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/level_curve.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_deck.h"
#include "game/userdata/user_equip.h"
#include <algorithm>

namespace game {
// The tests feed these names as JSON keys, so a renamed field would no longer be filled from a
// row.
REFLECT(UserGameEntity, userId, name, birthDay, actMax, actRecoverAt, carryOverActPoint, rpRecoverAt,
        carryOverRaidPoint, genderType, lv, exp, qp, costMax, friendCode, favoriteUserSvtId, grade, friendKeep,
        commandSpellRecoverAt, svtKeep, svtEquipKeep, svtStorageAdjust, svtEquipStorageAdjust, freeStone, chargeStone,
        stone, stoneVerifiAt, mana, rarePri, activeDeckId, mainSupportDeckId, eventSupportDeckId, tutorial1, tutorial2,
        message, tutorialProgress, flag, updatedAt, createdAt, getPay)
TABLE(UserGameMaster, "userGame")
REFLECT(UserExpEntity, lv, exp, addActMax, addFriendMax, addMagicMax, addCostMax, giftId)
TABLE(UserExpMaster, "mstUserExp")

Ref<UserGameEntity> UserGameMaster::getSelfUserGame() { return table<UserGameMaster>().getUserIdEntity(); }

// ---- points that refill: full at a known time, one more each interval before it
struct Refill {
    // Zero or less once the time has passed; callers that show it cut it off at 0.
    int64_t rest; // seconds until all are there
    int64_t interval;
    Refill(int64_t fullAt, int64_t interval) : rest(fullAt - serverTime()), interval(interval) {}
    int32_t count(int32_t max) const {
        // The interval check also keeps the divisions below from dividing by zero.
        if (rest < 1 || interval < 1) return max;
        // Rounds up, since a point that is partly refilled is still missing: with max 140,
        // interval 300 and rest 1000, 4 are missing and 136 are there. A rest longer than all
        // intervals together would go below zero, hence the lower limit.
        return int32_t(std::max<int64_t>(max - (rest + interval - 1) / interval, 0));
    }
    int64_t untilNext() const {
        if (rest < 1) return 0;
        if (interval < 1) return rest;
        // A remainder of 0 means that a whole interval has just begun: rest 900 with interval 300
        // gives 300, not 0.
        return rest % interval ? rest % interval : interval;
    }
};
static Refill act(const UserGameEntity& player) { return {player.actRecoverAt, BalanceConfig::UerGameActRecoverCost}; }
static Refill rp(const UserGameEntity& player) { return {player.rpRecoverAt, BalanceConfig::UerGameRpRecoverCost}; }

int32_t UserGameEntity::getBaseAct() const { return act(*this).count(actMax); }
int32_t UserGameEntity::getAct() const {
    auto base = getBaseAct();
    // While time is still running at least one point is missing, so for a maximum above 0 this
    // comparison tells whether the points are full.
    return base == actMax ? base + carryOverActPoint : base;
}
int64_t UserGameEntity::getActAllRecoverTime() const { return std::max<int64_t>(act(*this).rest, 0); }
int64_t UserGameEntity::getActNextRecoverTime() const { return act(*this).untilNext(); }

int32_t UserGameEntity::getRpMax() const { return BalanceConfig::UerGameRpMax; }
int32_t UserGameEntity::getBaseRp() const { return rp(*this).count(getRpMax()); }
int32_t UserGameEntity::getRp() const {
    auto base = getBaseRp();
    return base == getRpMax() ? base + carryOverRaidPoint : base;
}
int64_t UserGameEntity::getRpAllRecoverTime() const { return std::max<int64_t>(rp(*this).rest, 0); }
int64_t UserGameEntity::getRpNextRecoverTime() const { return rp(*this).untilNext(); }

int32_t UserGameEntity::getCommandSpell() const {
    // Limit and interval come from the constant table here, but from BalanceConfig in
    // getCmdSpellInfo().
    return Refill(commandSpellRecoverAt, ConstantMaster::getValue("ONE_COMMAND_SPELL"))
        .count(ConstantMaster::getValue("MAX_COMMAND_SPELL"));
}
bool UserGameEntity::getCmdSpellInfo(int32_t& count, int64_t& recoverTime) const {
    Refill spells(commandSpellRecoverAt, BalanceConfig::CommandSpellRecoverCost);
    count = spells.count(BalanceConfig::CommandSpellMax);
    recoverTime = spells.untilNext();
    // True in every case, also when no spell is missing and recoverTime is 0.
    return true;
}

// ---- the picture of the command spells
int64_t UserGameEntity::getActiveUserEquipId() const {
    auto deck = table<UserDeckMaster>().getEntityFromId(activeDeckId);
    return deck && deck->deckInfo ? deck->deckInfo->userEquipId : 0;
}
int32_t UserGameEntity::GetSpellImageId(int32_t genderType, int64_t equipId) {
    auto equip = table<EquipMaster>().getEntityFromId(equipId);
    if (!equip) return 0;
    // Whatever isn't FEMALE, an unset 0 included, gets the male picture.
    return Gender::Type::FEMALE == genderType ? equip->femaleSpellId : equip->maleSpellId;
}
int32_t UserGameEntity::SpellImageId() const {
    auto worn = table<UserEquipMaster>().getEntityFromId(getActiveUserEquipId());
    return worn ? GetSpellImageId(genderType, worn->equipId) : 0;
}
int32_t UserGameEntity::SpellImageIdBattle() const {
    auto battle = BattleData::Instance(); // which may show the other figure
    auto worn = table<UserEquipMaster>().getEntityFromId(getActiveUserEquipId());
    if (!worn) return 0;
    // A battleGenderType of 0 stands for no other figure, so the player's own gender is used.
    return GetSpellImageId(battle && battle->battleGenderType ? battle->battleGenderType : genderType, worn->equipId);
}

// ---- the rest
bool UserGameEntity::getExpInfo(int64_t& exp, int64_t& lateExp, float& barExp) const {
    // Set before the first return, so that the highest level shows a full bar with nothing
    // missing.
    exp = lateExp = 0;
    barExp = 1;
    if (lv >= BalanceConfig::UserLevelMax) return false;
    auto& levels = table<UserExpMaster>();
    // A row holds the experience at which its level ends, so the row before gives the start. At
    // level 2, between 1000 and 3000, 1500 experience is 500 gained, 1500 missing and a bar of
    // 0.25. The parameter hides the field, hence this->exp.
    return progressWithin(levels.getEntityFromLevel(lv - 1), levels.getEntityFromLevel(lv), this->exp, exp, lateExp,
                          barExp);
}
int32_t UserGameEntity::GetFriendPoint() const { return table<TblUserMaster>().getUserData(userId)->friendPoint; }
int32_t UserGameEntity::CommandCodeKeep() const { return BalanceConfig::CommandCodeFrameMax; }
std::vector<std::string> UserGameEntity::getPey() const {
    auto parts = script::split(getPay, ',');
    // Empty parts are dropped: "3,,5" gives 3 and 5.
    std::erase(parts, "");
    return parts;
}

int32_t UserExpMaster::getLevelMax() const { return ConstantMaster::getValue("MAX_USER_LV"); }
// Goes up from startLv and never below it, so a caller that knows the old level saves the earlier
// rows.
int32_t UserExpMaster::getLevel(int64_t exp, int32_t startLv) const {
    auto reached = startLv;
    for (auto lv = startLv; lv <= getLevelMax(); ++lv) {
        auto row = getEntityFromLevel(lv);
        if (!row) break;
        reached = lv;
        // Experience equal to the end of a level belongs to the next one: with 1000 as the end of
        // level 1, 999 stays at 1 and 1000 goes on to 2. Past the last row the last level found
        // stays.
        if (exp < row->exp) break;
    }
    return reached;
}
}
