/*
 * Answers questions about a player's servants and servant equipment, which lie in a main box and a
 * storage. A row's own methods look up the master rows for its svtId, limitCount and exceedCount,
 * or the collection row that the copies of a servant share. In the boxes, getList() drops other
 * users' and withdrawn rows, and ownRows() adds a test on the master row; searches for one servant
 * start from getCopies() and use isOwn() where those rows must go. The functions at the end look
 * in the main box first and then in the storage.
 */
#include "game/userdata/user_servant.h"
#include "game/common/kinds/gift.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_present_box.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
REFLECT(UserServantEntity, id, userId, svtId, limitCount, imageLimitCount, dispLimitCount, commandCardLimitCount,
        iconLimitCount, portraitLimitCount, battleVoice, randomLimitCount, randomLimitCountSupport, limitCountSupport,
        lv, exp, atk, hp, adjustAtk, adjustHp, skillLv1, skillLv2, skillLv3, treasureDeviceLv1, exceedCount, status,
        isLock, createdAt)
TABLE(UserServantMaster, "userSvt")
TABLE(UserServantStorageMaster, "userSvtStorage")

// ---- one servant
UserServantEntity::UserServantEntity(const UserServantEntity& o)
    : DataEntityBase(o),
      id(o.id),
      userId(o.userId),
      svtId(o.svtId),
      limitCount(o.limitCount),
      imageLimitCount(o.imageLimitCount),
      dispLimitCount(o.dispLimitCount),
      commandCardLimitCount(o.commandCardLimitCount),
      iconLimitCount(o.iconLimitCount),
      portraitLimitCount(o.portraitLimitCount),
      battleVoice(o.battleVoice),
      randomLimitCount(o.randomLimitCount),
      randomLimitCountSupport(o.randomLimitCountSupport),
      limitCountSupport(o.limitCountSupport),
      lv(o.lv),
      exp(o.exp),
      atk(o.atk),
      hp(o.hp),
      adjustAtk(o.adjustAtk),
      adjustHp(o.adjustHp),
      skillLv1(o.skillLv1),
      skillLv2(o.skillLv2),
      skillLv3(o.skillLv3),
      treasureDeviceLv1(o.treasureDeviceLv1),
      exceedCount(o.exceedCount),
      status(o.status),
      createdAt(o.createdAt) {}
// Builds a servant from the best values in the collection, so it stands for no single copy:
// limitCount takes maxLimitCount and lv takes maxLv. The id isn't taken from anywhere, so it can't
// be used to find a row in a box.
UserServantEntity::UserServantEntity(const UserServantCollectionEntity& best)
    : userId(best.userId),
      svtId(best.svtId),
      limitCount(best.maxLimitCount),
      lv(best.maxLv),
      atk(best.maxAtk),
      hp(best.maxHp),
      skillLv1(best.skillLv1),
      skillLv2(best.skillLv2),
      skillLv3(best.skillLv3),
      treasureDeviceLv1(best.treasureDeviceLv1) {}

// svtId must have a row in the servant table: it is dereferenced here, and the getters below use
// the result untested. servantOf() is the variant for rows that may have none.
Ref<ServantEntity> UserServantEntity::servant() const {
    auto row = table<ServantMaster>().getEntityFromId(svtId);
    return &*row;
}
Ref<ServantLimitEntity> UserServantEntity::stage() const {
    auto row = table<ServantLimitMaster>().getEntityFromId(svtId, limitCount);
    return &*row;
}

bool UserServantEntity::IsHeroine() const { return servant()->checkIsHeroineSvt(); }
bool UserServantEntity::IsLeave() const {
    return IsHeroine() && TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_SVT_LEAVE);
}
// Other players' servants never show as new. The member userId hides the function of that name,
// hence the qualified call.
bool UserServantEntity::IsNew() const { return userId == game::userId() && UserServantNewManager::IsNew(id); }
void UserServantEntity::SetOld() const { UserServantNewManager::SetOld(id); }

bool UserServantEntity::IsCombineMaterial() const { return servant()->IsCombineMaterial(); }
bool UserServantEntity::IsStatusUp() const { return servant()->IsStatusUp(); }
bool UserServantEntity::IsFriendShipSvtEquip() const { return servant()->IsFriendShipSvtEquip(); }
bool UserServantEntity::IsIgnoreCombineLimitSpecial() const { return servant()->IsIgnoreCombineLimitSpecial(); }
bool UserServantEntity::IsChocolateSvtEquip() const { return servant()->IsChocolateSvtEquip(); }
int32_t UserServantEntity::getCollectionNo() const { return servant()->collectionNo; }
int32_t UserServantEntity::getSvtClassId() const { return servant()->classId; }
int32_t UserServantEntity::getSvtClassGroupType(int32_t classId) {
    return table<ServantClassMaster>().getEntityFromId(classId)->groupType;
}
int32_t UserServantEntity::getCost() const { return servant()->cost; }
int32_t UserServantEntity::getLimitCntMax() const { return servant()->limitMax; }
int32_t UserServantEntity::getRarity() const { return stage()->rarity; }
int32_t UserServantEntity::getLevelMax() const {
    // Without a row for this exceedCount nothing is added; with an lvMax of 90 and an addLvMax of
    // 10 the cap is 100.
    auto exceed = table<ServantExceedMaster>().getEntityFromId(getRarity(), exceedCount);
    return stage()->lvMax + (exceed ? exceed->addLvMax : 0);
}
int32_t UserServantEntity::getExceedLvMax(int32_t cnt) const {
    auto exceed = table<ServantExceedMaster>().getEntityFromId(getRarity(), cnt);
    // A count without a row falls back to the servant's present cap, which may already hold its
    // own addLvMax, and not to the bare lvMax.
    return exceed ? stage()->lvMax + exceed->addLvMax : getLevelMax();
}
bool UserServantEntity::isExceedLvMax() const {
    // The end is reached when the table has no next step: with rows up to 5, an exceedCount of 5
    // asks for 6 and gives true.
    return !table<ServantExceedMaster>().isEntityExistsFromId(getRarity(), exceedCount + 1);
}
int32_t UserServantEntity::getFrameType() const {
    return table<ServantExceedMaster>().GetFrameType(svtId, limitCount, exceedCount);
}
std::string UserServantEntity::getFrameCardPrefix() const {
    return table<ServantExceedMaster>().getEntityFromId(getRarity(), exceedCount)->getFrameCardPrefix();
}
// Keyed by user and servant, so copies share their friendship. Callers get an empty result when
// there is no such row; getFriendshipRank() and isExceedFriendshipMax() need it to exist.
static Ref<UserServantCollectionEntity> collected(const UserServantEntity& row) {
    return table<UserServantCollectionMaster>().getEntityFromId(row.userId, row.svtId);
}
int32_t UserServantEntity::getFriendshipRank() const { return collected(*this)->friendshipRank; }
bool UserServantEntity::isExceedFriendshipMax() const {
    // Asks for the rank after the last one now reachable: with a maxFriendshipRank of 10 and a
    // friendshipExceedCount of 2, that is 13. No such row means no further step.
    auto next = servant()->maxFriendshipRank + collected(*this)->friendshipExceedCount + 1;
    return !table<FriendshipMaster>().isEntityExistsFromId(servant()->friendshipId, next);
}
List<int32_t> UserServantEntity::getCommandCodeIdList() const {
    return table<UserServantCommandCodeMaster>().getCommandCodeIdList(userId, svtId);
}
Ref<UserCommandCodeEntity> UserServantEntity::getUserCommandCodeEntity(int32_t index) const {
    auto collection = collected(*this);
    return collection ? collection->getUserCommandCodeEntity(index) : nullptr;
}
Ref<UserServantCommandCardEntity> UserServantEntity::GetUserCommandCardEntity() const {
    return table<UserServantCommandCardMaster>().getEntityFromId(userId, svtId);
}
List<int32_t> UserServantEntity::GetCommandCardParam() const {
    auto cards = GetUserCommandCardEntity();
    return cards ? cards->commandCardParam : List<int32_t>();
}

// ---- a box
static Ref<ServantEntity> servantOf(const Ref<UserServantEntity>& row) {
    return table<ServantMaster>().getEntityFromId(row->svtId);
}
static bool isOwn(const UserServantEntity* row) { return row->userId == userId() && !row->IsWithdrawal(); }
UserServantBox::Rows UserServantBox::getList() const { return getList(userId()); }
UserServantBox::Rows UserServantBox::getList(int64_t userId) const {
    auto list = allRows();
    std::erase_if(list, [&](auto& row) { return row->userId != userId || row->IsWithdrawal(); });
    return list;
}
template<class Test> UserServantBox::Rows UserServantBox::ownRows(Test test) const {
    auto list = getList();
    std::erase_if(list, [&](auto& row) {
        auto servant = servantOf(row);
        // A servant missing from the master table is dropped before the test, so the tests can
        // take a reference.
        return !servant || !test(*servant);
    });
    return list;
}
UserServantBox::Rows UserServantBox::getKeepServantList() const {
    return ownRows([](auto& servant) { return servant.IsKeepServant(); });
}
UserServantBox::Rows UserServantBox::getServantEquipList() const {
    return ownRows([](auto& servant) { return servant.IsServantEquip(); });
}
UserServantBox::Rows UserServantBox::getKeepServantEquipList() const {
    return ownRows([](auto& servant) { return servant.IsKeepServantEquip(); });
}
UserServantBox::Rows UserServantBox::getOrganizationList() const {
    return ownRows([](auto& servant) { return servant.IsOrganization(); });
}
// The result counts own rows of either sort and of neither, so it can be more than the two sums
// together. Withdrawn rows are in none of the three.
int32_t UserServantBox::getCount(int32_t& servantSum, int32_t& servantEquipSum, bool friendShipSvtEqExclude) const {
    servantSum = servantEquipSum = 0;
    auto own = getList();
    for (auto& row : own) {
        auto servant = servantOf(row);
        if (!servant) continue;
        servantSum += servant->IsKeepServant();
        servantEquipSum +=
            servant->IsKeepServantEquip() && !(friendShipSvtEqExclude && servant->IsFriendShipSvtEquip());
    }
    return int32_t(own.size());
}
int32_t UserServantBox::GetSvtEquipFriendShip() const {
    return int32_t(
        ownRows([](auto& servant) { return servant.IsKeepServantEquip() && servant.IsFriendShipSvtEquip(); }).size());
}
void UserServantBox::continueDeviceUserServant() const {
    std::vector<int64_t> ids;
    for (auto& row : getList()) ids.push_back(row->id);
    UserServantNewManager::SetOld(List<int64_t>(std::move(ids)));
}

// ---- the main box
static UserServantStorageMaster& storage() { return table<UserServantStorageMaster>(); }

// The player's copies of a servant in both boxes. Lists ask for them card by card.
static UserServantBox::Copies ownCopies(const UserServantMaster& box, int32_t svtId) {
    UserServantBox::Copies own;
    std::ranges::copy_if(box.getCopies(svtId), std::back_inserter(own), isOwn);
    std::ranges::copy_if(storage().getCopies(svtId), std::back_inserter(own), isOwn);
    return own;
}

bool UserServantMaster::TryGetEntityFromSvtId(Ref<UserServantEntity>& svtEnt, int64_t svtId) const {
    auto& copies = getCopies(int32_t(svtId));
    // Searches the main box only. svtEnt is set to empty when nothing is found, so an old value
    // doesn't stay in it.
    auto found = std::ranges::find_if(copies, isOwn);
    return bool(svtEnt = found == copies.end() ? nullptr : *found);
}
UserServantMaster::Rows UserServantMaster::getAllList() const {
    auto list = getList();
    std::ranges::copy(storage().getList(), std::back_inserter(list));
    return list;
}
UserServantMaster::Rows UserServantMaster::GetCombineMaterialList() const {
    auto list = ownRows([](auto& servant) { return servant.IsCombineMaterial(); });
    std::erase_if(list, [](auto& row) { return row->IsLock() || row->IsChoice(); });
    return list;
}
UserServantMaster::Rows UserServantMaster::getNoneCombineSvt(int64_t userId) const {
    auto list = getList(userId);
    std::erase_if(list, [](auto& row) {
        auto servant = servantOf(row);
        return !servant || servant->IsCombineMaterial();
    });
    return list;
}
UserServantMaster::Rows UserServantMaster::getNpUpServantList(const UserServantEntity& usrSvtEnt) const {
    // Starts from the raw rows and not from getList(), so withdrawal is tested here and the owner
    // isn't. A row matches by its base: given svtId 100, servants whose baseSvtId is 100 stay,
    // whatever their own id.
    auto list = getEntitys();
    std::erase_if(list, [&](auto& row) {
        auto servant = servantOf(row);
        return row->IsWithdrawal() || !servant || servant->baseSvtId != usrSvtEnt.svtId;
    });
    return list;
}
std::vector<int64_t> UserServantMaster::getSvtAllUserIdList(int32_t svtId) const {
    std::vector<int64_t> ids;
    for (auto row : ownCopies(*this, svtId)) {
        if (!row->IsEventJoin()) ids.push_back(row->id);
    }
    return ids;
}

int32_t UserServantMaster::getCountWithoutMaterial(int32_t& servantSum, int32_t& servantEquipSum) const {
    // Uses other tests than getCount(): IsOrganization() and IsServantEquip() here, the Keep tests
    // there. So the two can give different sums for the same box.
    servantSum = int32_t(getOrganizationList().size());
    servantEquipSum = int32_t(getServantEquipList().size());
    return servantSum + servantEquipSum;
}
bool UserServantMaster::CheckServantAdd(int32_t count) const {
    int32_t servants, equipment;
    getCount(servants, equipment, false);
    // True means that they don't fit. With room for 300 and 298 kept, 2 more give 300 and false, 3
    // more give 301 and true. The storage isn't counted.
    return servants + count > UserGameMaster::getSelfUserGame()->svtKeep;
}
bool UserServantMaster::CheckEquipAdd(int32_t count, bool friendShipSvtEqExclude) const {
    int32_t servants, equipment;
    getCount(servants, equipment, friendShipSvtEqExclude);
    return equipment + count > UserGameMaster::getSelfUserGame()->svtEquipKeep;
}
bool UserServantMaster::CheckServantAndEquipAdd(int32_t servantCount, int32_t equipCount) const {
    return CheckServantAdd(servantCount) || CheckEquipAdd(equipCount, false);
}

// The same with the servant's variants.
static UserServantBox::Copies ownVariants(const UserServantMaster& box, int32_t servantId) {
    UserServantBox::Copies all;
    for (auto variant : table<ServantMaster>().getVariants(servantId))
        std::ranges::copy(ownCopies(box, variant->id), std::back_inserter(all));
    return all;
}
static int32_t presentsOf(int32_t servantId) {
    // Counts present rows for this very id as a plain servant gift; those for variants or with an
    // event's gift type aren't among them.
    return table<UserPresentBoxMaster>().GetCount(int32_t(Gift::Type::SERVANT), servantId);
}
bool UserServantMaster::IsServantHaving(int32_t svtId, bool checkPresentBox) const {
    return GetServantHavingCount(svtId, checkPresentBox) > 0;
}
int32_t UserServantMaster::GetServantHavingCount(int32_t servantId, bool isCheckPresentBox) const {
    return int32_t(ownVariants(*this, servantId).size()) + (isCheckPresentBox ? presentsOf(servantId) : 0);
}
int32_t UserServantMaster::GetServantHavingTdLvCount(int32_t servantId) const {
    // A present counts as one level: copies at 2 and 1 with one present give 4. Unlike in
    // GetServantHavingCount(), presents are counted without asking.
    int32_t levels = presentsOf(servantId);
    for (auto row : ownVariants(*this, servantId)) levels += row->treasureDeviceLv1;
    return levels;
}
bool UserServantMaster::IsServantHavingLimitMax(int32_t svtId, int32_t condNum) const {
    return GetServantHavintLimitMaxCount(svtId) >= condNum;
}
int32_t UserServantMaster::GetServantHavintLimitMaxCount(int32_t servantId) const {
    return int32_t(
        std::ranges::count_if(ownVariants(*this, servantId), [](auto row) { return row->isLimitCountMax(); }));
}
int32_t UserServantMaster::GetHaveServantSkillLevelMax(int32_t svtId, int32_t skillIdx) const {
    int32_t highest = 0;
    // Looks at this id alone, without variants. With no copies the result is 0.
    for (auto row : ownCopies(*this, svtId)) highest = std::max(highest, row->getSkillLevel(skillIdx));
    return highest;
}

Ref<UserServantEntity> UserServantMaster::getHeroineData(int32_t heroineId) const {
    auto& copies = getCopies(heroineId);
    // Looking at the first copy is enough, since IsHeroine() depends on svtId and the copies share
    // it.
    return copies.empty() || !copies[0]->IsHeroine() ? nullptr : copies[0];
}
Ref<UserServantEntity> UserServantMaster::getSvtIdBattle(int32_t svtId) const {
    Ref<UserServantEntity> best;
    for (auto row : getCopies(svtId)) {
        // The highest level wins, and the lowest id among equals: ids 7 and 3 at level 80 give 3,
        // so the order of the copies doesn't matter.
        if (!best || row->lv > best->lv || (row->lv == best->lv && row->id < best->id)) best = row;
    }
    return best;
}
Ref<UserServantEntity> UserServantMaster::CostumeTargetEntity(int32_t svtId, bool checkStorage) const {
    Ref<UserServantEntity> best, withdrawn;
    for (auto row : getCopies(svtId)) {
        if (row->userId != userId()) continue;
        if (row->IsWithdrawal()) {
            // Set aside for the end: a withdrawn copy is given only when the search finds no
            // other.
            withdrawn = row;
            continue;
        }
        bool isEqual = best && row->limitCount == best->limitCount && row->lv == best->lv;
        // A lead in either value is enough: after limit count 4 at level 70, a copy of 3 at level
        // 80 takes over, so the order of the copies can matter. Among equals, a copy that isn't
        // IsCondJoin() replaces one that is, and an older copy replaces a newer one.
        if (!best || row->limitCount > best->limitCount || row->lv > best->lv ||
            (isEqual && ((!row->IsCondJoin() && best->IsCondJoin()) || row->createdAt < best->createdAt)))
            best = row;
    }
    // The storage starts from the best so far and comes before the fallback, so a stored copy is
    // preferred to a withdrawn one.
    if (checkStorage) best = storage().CostumeTargetEntity(svtId, best);
    return best ? best : withdrawn;
}

// ---- the storage
Ref<UserServantEntity> UserServantStorageMaster::CostumeTargetEntity(int32_t svtId, Ref<UserServantEntity> best) const {
    for (auto row : getCopies(svtId)) {
        if (row->userId != userId()) continue;
        // A stored copy has to lead in limit count or level and be older as well to replace the
        // one handed in. With none handed in, the first of the player's is taken, and later copies
        // must beat it.
        if (!best || ((row->limitCount > best->limitCount || row->lv > best->lv) && row->createdAt < best->createdAt))
            best = row;
    }
    return best;
}

// ---- either box
Ref<UserServantEntity> ownedServant(int64_t userSvtId) {
    // Empty when neither box has the id. The owner isn't compared, so callers that care test
    // userId as asStoredNow() does.
    auto servant = table<UserServantMaster>().getEntityFromId(userSvtId);
    return servant ? servant : table<UserServantStorageMaster>().getEntityFromId(userSvtId);
}
Ref<UserServantEntity> asStoredNow(const Ref<UserServantEntity>& seen) {
    auto now = seen ? ownedServant(seen->id) : nullptr;
    // Gives back what was handed in, even an empty value, when the servant is gone or the id now
    // belongs to another user's row.
    return now && now->userId == seen->userId ? now : seen;
}
}
