/*
 * Answers questions about other players: what they lend at a place of their two support lists, how
 * they relate to the signed-in player, and which offer or deck name belongs to an id. Lookups at a
 * place go through firstAt, which walks one list with a test for servant or equipment; valueOf
 * then turns the entry found, or none, into a field or zero. Relations are read in two ways:
 * otherOf retells a row from the player's side for lists and counts, while relation finds the one
 * row shared with a given player. SEARCH and FOLLOW take their players from other tables.
 */
#include "game/userdata/friends.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_account.h"
#include <algorithm>

namespace game {
// The reflected names are the keys of a row, and TABLE gives the name its rows stand under. That
// name need not resemble the class: TblUserMaster belongs to "tblUserGame".
REFLECT(OtherUserGameEntity, userId, userName, userLv, friendCode, tutorial1, message, userSvtLeaderHash,
        eventUserSvtLeaderHash)
TABLE(OtherUserGameMaster, "otherUserGame")
REFLECT(TblFriendEntity, userId, friendId, status, flag, updatedAt, createdAt)
TABLE(TblFriendMaser, "tblFriend")
REFLECT(TblUserEntity, userId, friendPoint)
TABLE(TblUserMaster, "tblUserGame")
REFLECT(UserFollowEntity, userId, followId, flag)
TABLE(UserFollowMaster, "userFollow")
REFLECT(UserFollowerEntity, followerInfo, userId, expireAt)
TABLE(UserFollowerMaster, "userFollower")
REFLECT(PickupUserFollowerEntity, followerInfo, userId, expireAt)
TABLE(PickupUserFollowerMaster, "pickupUserFollower")
REFLECT(UserBlacklistEntity, userId, targetUserId, createdAt)
TABLE(UserBlacklistMaster, "userBlacklist")
REFLECT(UserFriendRequestHistoryEntity, id, userId, fromUserId, createdAt)
TABLE(UserFriendRequestHistoryMaster, "userFriendRequestHistory")
REFLECT(UserSupportDeckEntity, userId, supportDeckId, name)
TABLE(UserSupportDeckMaster, "userSupportDeck")

// ---- other players
OtherUserGameEntity::Type OtherUserGameEntity::GetReturnTypeByQuestId(int32_t questId) {
    auto quest = table<QuestMaster>().getEntityFromId(questId);
    // A quest without a row falls back to the main list.
    return quest && quest->IsNeedUseEventQuestSupport() ? Type::EventQuest : Type::MainQuest;
}

// An entry may carry a svtId and still be empty; the userSvtId alone decides.
static bool hasServant(const ServantLeaderInfo& info) { return info.userSvtId != 0; }
static bool hasEquip(const ServantLeaderInfo& info) { return bool(info.equipTarget1); }
// For values that count only while a servant wears the equipment.
static bool hasBoth(const ServantLeaderInfo& info) { return hasServant(info) && hasEquip(info); }
// Stops the search at the first entry of the place, empty or not.
static bool isAny(const ServantLeaderInfo&) { return true; }

// Several entries may share a classId, so the order of the list and the test decide together which
// one is found. A test that refuses an entry lets the search go on to the next of the same place.
// The pointer is borrowed from the list and doesn't keep the entry alive.
template<class Test> ServantLeaderInfo* OtherUserGameEntity::firstAt(int32_t classPos, Type type, Test test) const {
    for (auto& info : orEmpty(GetServantLeaderInfoByReturnType(type))) {
        // Null entries are skipped here, so the tests can take a reference.
        if (info && info->classId == classPos && test(*info)) return info.get();
    }
    return nullptr;
}
ServantLeaderInfo* OtherUserGameEntity::servantAt(int32_t classPos, Type type) const {
    return firstAt(classPos, type, hasServant);
}
Ref<ServantLeaderInfo> OtherUserGameEntity::getServantLeaderInfo(int32_t classPos, Type type, bool isEmptyToo) const {
    return isEmptyToo ? firstAt(classPos, type, isAny) : servantAt(classPos, type);
}

// N() is zero for the numeric fields read here, which gives callers the 0 of an empty place.
template<class N> static N valueOf(const ServantLeaderInfo* info, N ServantLeaderInfo::* field) {
    return info ? info->*field : N();
}
// Follows equipTarget1 unchecked: pass only an entry found with hasEquip or hasBoth, or null.
template<class N> static N valueOf(const ServantLeaderInfo* info, N EquipTargetInfo::* field) {
    return info ? (*info->equipTarget1).*field : N();
}
int64_t OtherUserGameEntity::getUserSvtId(int32_t classPos, Type type) const {
    // Reads the first entry even when it is empty, unlike getSvtId and the others that use
    // servantAt. With the entries {userSvtId 0} and {userSvtId 30, svtId 8} at one place, this
    // gives 0 while getSvtId gives 8.
    return valueOf(firstAt(classPos, type, isAny), &ServantLeaderInfo::userSvtId);
}
int32_t OtherUserGameEntity::getSvtId(int32_t classPos, Type type) const {
    return valueOf(servantAt(classPos, type), &ServantLeaderInfo::svtId);
}
int32_t OtherUserGameEntity::getLv(int32_t classPos, Type type) const {
    return valueOf(servantAt(classPos, type), &ServantLeaderInfo::lv);
}
int32_t OtherUserGameEntity::getMaxLv(int32_t classPos, Type type) const {
    auto info = servantAt(classPos, type);
    return info ? info->getLevelMax() : 0;
}
int32_t OtherUserGameEntity::getLimitCount(int32_t classPos, Type type) const {
    return valueOf(servantAt(classPos, type), &ServantLeaderInfo::limitCount);
}
int32_t OtherUserGameEntity::getHp(int32_t classPos, Type type) const {
    return valueOf(servantAt(classPos, type), &ServantLeaderInfo::hp);
}
int32_t OtherUserGameEntity::getAdjustHp(int32_t classPos, Type type) const {
    return valueOf(servantAt(classPos, type), &ServantLeaderInfo::adjustHp);
}
int32_t OtherUserGameEntity::getAtk(int32_t classPos, Type type) const {
    return valueOf(servantAt(classPos, type), &ServantLeaderInfo::atk);
}
int32_t OtherUserGameEntity::getAdjustAtk(int32_t classPos, Type type) const {
    return valueOf(servantAt(classPos, type), &ServantLeaderInfo::adjustAtk);
}
Ref<EquipTargetInfo> OtherUserGameEntity::getEquipInfo(int32_t classPos, Type type) const {
    // Takes the equipment of the first entry only; if that has none the result is null, even where
    // getEquipSvtId would find some in a later entry.
    auto info = firstAt(classPos, type, isAny);
    return info ? info->equipTarget1 : nullptr;
}
int64_t OtherUserGameEntity::getEquipUserSvtId(int32_t classPos, Type type) const {
    return valueOf(firstAt(classPos, type, hasEquip), &EquipTargetInfo::userSvtId);
}
int32_t OtherUserGameEntity::getEquipSvtId(int32_t classPos, Type type) const {
    return valueOf(firstAt(classPos, type, hasEquip), &EquipTargetInfo::svtId);
}
int32_t OtherUserGameEntity::getEquipHp(int32_t classPos, Type type) const {
    // Servant and equipment must be in the same entry. Equipment in one entry and a servant in
    // another of the same place still give 0.
    return valueOf(firstAt(classPos, type, hasBoth), &EquipTargetInfo::hp);
}
int32_t OtherUserGameEntity::getEquipAtk(int32_t classPos, Type type) const {
    return valueOf(firstAt(classPos, type, hasBoth), &EquipTargetInfo::atk);
}
int32_t OtherUserGameEntity::getEquipExp(int32_t classPos, Type type) const {
    return valueOf(firstAt(classPos, type, hasBoth), &EquipTargetInfo::exp);
}
List<int32_t> OtherUserGameEntity::getSkillIdList(int32_t classPos, Type type) const {
    auto info = servantAt(classPos, type);
    return info ? info->getSkillIdList() : List<int32_t>();
}
List<int32_t> OtherUserGameEntity::getSkillLevelList(int32_t classPos, Type type) const {
    auto info = servantAt(classPos, type);
    return info ? info->getSkillLevelList() : List<int32_t>();
}
void OtherUserGameEntity::getSkillInfo(List<Ref<SkillInfo>>& skillInfoList, int32_t classPos, Type type) const {
    // Without a servant the caller's list is replaced, not left as it was, and has
    // BalanceConfig::SvtSkillListMax elements.
    if (auto info = servantAt(classPos, type))
        info->getSkillInfo(skillInfoList);
    else
        skillInfoList = List<Ref<SkillInfo>>::sized(size_t(BalanceConfig::SvtSkillListMax));
}
bool OtherUserGameEntity::getTreasureDeviceInfo(Ref<TreasureDvcInfo>& tdInfo, int32_t classPos, Type type) const {
    if (auto info = servantAt(classPos, type)) return info->getTreasureDeviceInfo(tdInfo);
    // The caller gets a fresh object here too, so nothing of an earlier servant remains in tdInfo.
    tdInfo = make<TreasureDvcInfo>();
    return false;
}
bool OtherUserGameEntity::getTreasureDeviceInfo(int32_t& tdLv, int32_t& tdMaxLv, int32_t classPos, Type type) const {
    // Set before the search, so both levels are 0 when no servant is found.
    tdLv = tdMaxLv = 0;
    auto info = servantAt(classPos, type);
    return info && info->getTreasureDeviceInfo(tdLv, tdMaxLv);
}
int32_t OtherUserGameEntity::getTreasureDeviceLevelIcon(int32_t classPos, Type type) const {
    auto info = servantAt(classPos, type);
    return info ? info->getTreasureDeviceLevelIcon() : 0;
}
int64_t OtherUserGameEntity::getUpdatedAt(int32_t) const {
    // The time is taken from the first entry of the main list; an empty list gives 0.
    return userSvtLeaderHash.isEmpty() ? 0 : userSvtLeaderHash[0]->updatedAt;
}
void OtherUserGameEntity::ChangeLimitCountBySpoilerProtection() {
    // Pointers to the two lists avoid copying them into the braces; the entries themselves are
    // changed, so later getters see the new limit counts.
    for (auto list : {&userSvtLeaderHash, &eventUserSvtLeaderHash}) {
        for (auto& info : orEmpty(*list)) info->ChangeLimitCountBySpoilerProtection();
    }
}
bool OtherUserGameEntity::IsSameSupportDeck() const {
    constexpr int32_t comparedPlaces = 8; // the last one differs freely
    // Places 0 to 7 are compared by their first entries only; further entries of the same place
    // have no influence.
    for (int32_t place = 0; place < comparedPlaces; ++place) {
        auto main = firstAt(place, Type::MainQuest, isAny), event = firstAt(place, Type::EventQuest, isAny);
        // No entry and an entry without equipment both count as 0, so they are equal to each
        // other.
        auto equipOf = [](auto info) { return info && info->equipTarget1 ? info->equipTarget1->userSvtId : 0; };
        if (valueOf(main, &ServantLeaderInfo::userSvtId) != valueOf(event, &ServantLeaderInfo::userSvtId)) return false;
        if (equipOf(main) != equipOf(event)) return false;
    }
    return true;
}

std::vector<Ref<OtherUserGameEntity>> OtherUserGameMaster::GetFriendCodeList(std::string_view friendCode) const {
    auto players = getEntitys();
    // The code must match exactly, including upper and lower case. Rows are erased from the local
    // vector, not from the table.
    std::erase_if(players, [&](auto& row) { return row->friendCode != friendCode; });
    return players;
}
void OtherUserGameMaster::continueDeviceOtherUser() const {
    std::vector<int64_t> players;
    for (auto& row : rows()) {
        // The player's own row is among the others and is not to be marked.
        if (row.userId != userId()) players.push_back(row.userId);
    }
    OtherUserNewManager::SetOld(List<int64_t>(std::move(players)));
}

// ---- friends
namespace {
using Status = FriendStatus::Kind;

// The other player of a relation of that kind, seen from this player; 0 for another kind or other people's relation.
int64_t otherOf(const TblFriendEntity& row, int32_t kind) {
    // Example for player 100: the row {userId 3, friendId 100, OFFERED} says that 3 was asked, so
    // for 100 it is an OFFER and the result is 3. The row {userId 100, friendId 2, OFFER} needs no
    // swap and gives 2.
    bool isAsked = row.userId != userId(); // the row tells the other's side
    // Neither side is this player, so the row concerns two others.
    if (isAsked && row.friendId != userId()) return 0;
    // Only OFFER and OFFERED trade places; other kinds, such as FRIEND, read the same from both
    // sides. The swap works on a copy and leaves the row alone.
    auto status = row.status;
    if (isAsked && Status::OFFER == row.status)
        status = int32_t(Status::OFFERED);
    else if (isAsked && Status::OFFERED == row.status)
        status = int32_t(Status::OFFER);
    return status != kind ? 0 : isAsked ? row.userId : row.friendId;
}
}
int32_t TblFriendMaser::GetSum(int32_t kind) const {
    if (Status::SEARCH == kind) return table<UserProfileMaster>().GetOtherUserSum();
    // Counts relations without looking up the players, so it can exceed the length of GetList for
    // the same kind.
    return int32_t(std::ranges::count_if(getEntitys(), [&](auto& row) { return otherOf(*row, kind) != 0; }));
}
std::vector<Ref<OtherUserGameEntity>> TblFriendMaser::GetList(int32_t kind) const {
    if (Status::SEARCH == kind) return table<UserProfileMaster>().GetOtherUserList();
    std::vector<Ref<OtherUserGameEntity>> players;
    auto add = [&](int64_t id) {
        // An id without a row in OtherUserGameMaster is dropped, so the list holds no null.
        if (auto player = table<OtherUserGameMaster>().getEntityFromId(id)) players.push_back(player);
    };
    if (Status::FOLLOW == kind) {
        for (auto& row : table<UserFollowMaster>().rows()) add(row.followId);
    } else {
        for (auto& row : rows()) {
            if (auto other = otherOf(row, kind)) add(other);
        }
    }
    return players;
}
// Compares the status as stored, without the swap that otherOf makes. For FRIEND the side doesn't
// matter. The pointer leads into the table's own rows.
const TblFriendEntity* TblFriendMaser::relation(int32_t kind, int64_t otherUserId) const {
    for (auto& row : rows()) {
        if (row.status != kind) continue;
        if (row.userId == userId() && row.friendId == otherUserId) return &row;
        if (row.userId == otherUserId && row.friendId == userId()) return &row;
    }
    return nullptr;
}
bool TblFriendMaser::isMessageDisp(int32_t kind, int64_t otherUserId) const {
    using Flag = TblFriendEntity::Flag;
    auto row = relation(kind, otherUserId);
    // The bit depends on which side the player stands. With flag 20, which is 16 + 4, the friendId
    // side finds USER_ID_MES_HIDE set and sees no message, while the userId side looks for 2 and
    // does see it. Without a relation there is no message.
    return row && !row->HasFlag(row->userId == userId() ? Flag::FRIEND_ID_MES_HIDE : Flag::USER_ID_MES_HIDE);
}
bool TblFriendMaser::IsLockUser(int32_t kind, int64_t otherUserId) const {
    using Flag = TblFriendEntity::Flag;
    // Follows have a table and a lock bit of their own; the key puts the player first, so being
    // followed by the other doesn't count.
    if (Status::FOLLOW == kind) {
        auto followed = table<UserFollowMaster>().getEntityFromId(userId(), otherUserId);
        return followed && followed->IsLock();
    }
    auto row = relation(kind, otherUserId);
    // Each side has its own lock, so the other player's lock never shows here.
    return row && row->HasFlag(row->userId == userId() ? Flag::TO_FRIENDID_LOCK : Flag::TO_USERID_LOCK);
}
bool TblFriendMaser::isFriend(int64_t otherUserId) const { return relation(int32_t(Status::FRIEND), otherUserId); }

// ---- supports
Ref<FollowerInfo> SupportListEntity::getFollowerInfo(int64_t supportUserId, int32_t type) const {
    for (auto& info : orEmpty(followerInfo)) {
        // A player may offer several supports; for -1 the first in the list wins, whatever its
        // type.
        if (info->userId == supportUserId && (type == -1 || info->type == type)) return info;
    }
    return nullptr;
}
std::string UserSupportDeckMaster::getDeckName(int32_t supportDeckId) const {
    // Decks are keyed by owner and id, so the same id of another player is not found.
    auto row = getEntityFromId(userId(), supportDeckId);
    return row ? row->name : "";
}
}
