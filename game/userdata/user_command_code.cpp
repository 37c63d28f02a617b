/*
 * Answers questions about the command codes a player holds, the card places of servants they sit
 * in, and the kinds recorded in the collection. Rows carry only ids: codeOf leads from a kind to
 * its rarity, prices and skills, and ownedCode from a place to the owned row. placesOf feeds both
 * lists for a single servant, one of which keeps card positions while the other drops them. New
 * marks live outside the rows, in managers that know an owned code by its row id and a collection
 * entry by its kind.
 */
#include "game/userdata/user_command_code.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/user_game.h"
#include <algorithm>

namespace game {
REFLECT(UserCommandCodeEntity, id, userId, commandCodeId, status, createdAt)
TABLE(UserCommandCodeMaster, "userCommandCode")
REFLECT(UserServantCommandCodeEntity, userId, svtId, userCommandCodeIds, createdAt)
TABLE(UserServantCommandCodeMaster, "userSvtCommandCode")
REFLECT(UserCommandCodeCollectionEntity, userId, commandCodeId, status, getNum, createdAt)
TABLE(UserCommandCodeCollectionMaster, "userCommandCodeCollection")

static Ref<CommandCodeEntity> codeOf(int32_t id) { return table<CommandCodeMaster>().getEntityFromId(id); }

// ---- owned codes
bool UserCommandCodeEntity::IsNew() const { return userId == game::userId() && UserCommandCodeNewManager::IsNew(id); }
// Does not compare userId with the current player as IsNew does, so the id is marked whoever the
// row belongs to.
void UserCommandCodeEntity::SetOld() const { UserCommandCodeNewManager::SetOld(id); }
void UserCommandCodeEntity::GetSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                         List<std::string>& explanationList) const {
    // The looked-up entity is dereferenced directly, here and in the getters below, so
    // commandCodeId must name a row of the master table.
    codeOf(commandCodeId)->GetSkillInfo(idList, titleList, explanationList);
}
int32_t UserCommandCodeEntity::GetRarity() const { return codeOf(commandCodeId)->rarity; }
int32_t UserCommandCodeEntity::GetSellQp() const { return codeOf(commandCodeId)->sellQp; }
int32_t UserCommandCodeEntity::GetSellMana() const { return codeOf(commandCodeId)->sellMana; }
int32_t UserCommandCodeEntity::GetSellRarePri() const { return codeOf(commandCodeId)->sellRarePri; }
bool UserCommandCodeMaster::CheckCommandCodeAdd(int32_t count) const {
    // True means too many: with 98 held and room for 100, adding 2 gives 100 > 100, which is
    // false, and adding 3 gives true.
    return getCount() + count > UserGameMaster::getSelfUserGame()->CommandCodeKeep();
}
void UserCommandCodeMaster::continueDeviceUserCommandCode() const {
    for (auto& row : rows()) row.SetOld();
}

// ---- where they are attached
static Ref<UserCommandCodeEntity> ownedCode(int64_t id) {
    // Free and locked places end here without a lookup. A positive id can still give null, once
    // the player no longer owns that code.
    return id > 0 ? table<UserCommandCodeMaster>().getEntityFromId(id) : nullptr;
}
Ref<UserCommandCodeEntity> UserServantCommandCodeEntity::GetUserCommandCodeEntity(int32_t index) const {
    // The cast turns a negative index into a huge number, so a single comparison covers both ends
    // of the range.
    return userCommandCodeIds && size_t(index) < userCommandCodeIds.size()
               ? ownedCode(userCommandCodeIds[size_t(index)])
               : nullptr;
}
bool UserServantCommandCodeEntity::IsEquipedCommandCode() const {
    // Looks only at the sign, so an id whose code is no longer owned still counts, unlike in
    // CollectUserCommandCodeId.
    return std::ranges::any_of(orEmpty(userCommandCodeIds), [](int64_t id) { return id > 0; });
}
// Searches for the value 0 itself: {-1, 0, 55} is open, {-1, 55} is not.
bool UserServantCommandCodeEntity::IsCommandCardSlotOpen() const { return IsAttach(0); }
bool UserServantCommandCodeEntity::IsAttach(int64_t userCommandCodeId) const {
    auto ids = orEmpty(userCommandCodeIds);
    return std::ranges::find(ids, userCommandCodeId) != ids.end();
}
void UserServantCommandCodeEntity::CollectUserCommandCodeId(List<int64_t>& collectList) const {
    for (auto id : orEmpty(userCommandCodeIds)) {
        // Drops ids without an owned code, then those already collected, so one list can be passed
        // through many rows, as getAttachList does.
        if (ownedCode(id) && std::ranges::find(collectList.own(), id) == collectList.end()) collectList.add(id);
    }
}

// A servant's places, at most one a card; absent without any.
static List<int64_t> placesOf(const UserServantCommandCodeMaster& table, int64_t userId, int32_t svtId) {
    auto row = table.getEntityFromId(userId, svtId);
    if (!row || row->userCommandCodeIds.isEmpty()) return {};
    // A copy, because the resize below would otherwise shorten the list of the stored row.
    auto places = row->userCommandCodeIds.copy();
    // The minimum lets this cut but not lengthen: with a maximum of 5, seven places become five
    // and three stay three. getCommandCodeIdList relies on it to stay inside its result.
    places.items().resize(std::min(places.size(), size_t(BalanceConfig::SvtCommandCardMax)));
    return places;
}
List<int32_t> UserServantCommandCodeMaster::getCommandCodeIdList(int64_t userId, int32_t svtId) const {
    auto places = placesOf(*this, userId, svtId);
    if (!places) return {};
    // Sized by the maximum, not by the stored places. With 5 cards and places {55, 0, -1}, where
    // 55 is owned and of kind 7, the result is {7, 0, 0, 0, 0}.
    auto codes = List<int32_t>::sized(size_t(BalanceConfig::SvtCommandCardMax));
    for (size_t i = 0; i < places.size(); ++i) {
        if (auto code = ownedCode(places[i])) codes[i] = code->commandCodeId;
    }
    return codes;
}
List<int64_t> UserServantCommandCodeMaster::getUserSvtCommandCodeIdList(int64_t userId, int32_t svtId) const {
    auto places = placesOf(*this, userId, svtId);
    // Closes the gaps, so positions no longer match cards: {0, 55, -1, 60} becomes {55, 60}. With
    // nothing attached the list is present but empty.
    if (places) std::erase_if(places.items(), [](int64_t id) { return id <= 0; });
    return places;
}
void UserServantCommandCodeMaster::getAttachList(List<int64_t>& userCommandCodeIdList, int64_t userId) const {
    userCommandCodeIdList = orEmpty(List<int64_t>());
    for (auto& row : rows()) {
        if (row.userId == userId) row.CollectUserCommandCodeId(userCommandCodeIdList);
    }
}
// Takes the rows of all users in the table and keeps repeated ids and codes no longer owned, which
// getAttachList filters out.
List<int64_t> UserServantCommandCodeMaster::GetEquipedCommandCodeList() const {
    auto attached = orEmpty(List<int64_t>());
    for (auto& row : rows()) {
        for (auto id : orEmpty(row.userCommandCodeIds)) {
            if (id > 0) attached.add(id);
        }
    }
    return attached;
}
bool UserServantCommandCodeMaster::IsAttach(int64_t userCommandCodeId) const {
    for (auto& row : rows()) {
        if (row.IsAttach(userCommandCodeId)) return true;
    }
    return false;
}

// ---- known kinds
bool UserCommandCodeCollectionEntity::IsNew() const {
    return userId == game::userId() && IsFinded() && UserCommandCodeCollectionManager::IsNew(commandCodeId);
}
void UserCommandCodeCollectionEntity::SetOld() const {
    if (userId == game::userId() && IsFinded()) UserCommandCodeCollectionManager::SetOld(commandCodeId);
}
void UserCommandCodeCollectionEntity::GetSkillInfo(List<int32_t>& idList, List<std::string>& titleList,
                                                   List<std::string>& explanationList) const {
    codeOf(commandCodeId)->GetSkillInfo(idList, titleList, explanationList);
}
UserCommandCodeCollectionMaster::Row UserCommandCodeCollectionMaster::getEntityFromId(int64_t userId,
                                                                                      int32_t commandCodeId) const {
    // Named through PlayerTable because this method hides the base one; an unqualified call would
    // call itself without end.
    if (auto row = PlayerTable::getEntityFromId(userId, commandCodeId)) return row;
    auto none = make<UserCommandCodeCollectionEntity>();
    none->userId = userId;
    none->commandCodeId = commandCodeId;
    return none;
}
std::vector<UserCommandCodeCollectionMaster::Row>
UserCommandCodeCollectionMaster::getCollectionList(int32_t& getSum, int32_t& findSum) const {
    getSum = findSum = 0;
    std::vector<Row> list;
    for (auto id : table<CommandCodeMaster>().GetCollectionList()) {
        auto row = getEntityFromId(userId(), id);
        getSum += row->IsGet();
        // An obtained kind counts in both sums: two obtained and one merely found give getSum 2
        // and findSum 3.
        findSum += row->IsGet() || CollectionStatus::Kind::FIND == row->status;
        list.push_back(row);
    }
    return list;
}
std::vector<UserCommandCodeCollectionMaster::Row>
UserCommandCodeCollectionMaster::getList(CollectionStatus::Kind kind) const {
    std::vector<Row> list;
    for (auto id : table<CommandCodeMaster>().GetCollectionList()) {
        auto row = PlayerTable::getEntityFromId(userId(), id);
        if (row && kind == row->status) list.push_back(row);
    }
    return list;
}
bool UserCommandCodeCollectionMaster::IsNew(int32_t commandCodeId) const {
    auto& found = byCode_.of(*this, commandCodeId);
    return !found.empty() && found[0]->IsNew();
}
std::vector<int32_t> UserCommandCodeCollectionMaster::GetNewList() const {
    std::vector<int32_t> codes;
    for (auto& row : rows()) {
        if (row.IsNew()) codes.push_back(row.commandCodeId);
    }
    return codes;
}
List<int32_t> UserCommandCodeCollectionMaster::getCommandCodeIdList(int64_t userId, int32_t svtId) {
    return table<UserServantCommandCodeMaster>().getCommandCodeIdList(userId, svtId);
}
void UserCommandCodeCollectionMaster::continueDeviceUserCommandCodeCollection() const {
    std::vector<int32_t> codes;
    for (auto& row : rows()) {
        // Kinds that were found but not obtained are left out and keep their new mark.
        if (row.IsGet()) codes.push_back(row.commandCodeId);
    }
    UserCommandCodeCollectionManager::SetOld(List<int32_t>(std::move(codes)));
}
}
