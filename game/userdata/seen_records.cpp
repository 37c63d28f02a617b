/*
 * Holds those parts of the seen records that need the game's tables or concern outfits. Each
 * markOwned leaves it to its table to mark the rows, while the two LoginProcess versions also drop
 * ids whose rows are gone, so the tables must be filled before they run. Outfits are kept as pairs
 * of id and level, and a change to them has to set isModfiy itself.
 */
#include "game/userdata/seen_records.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {

void UserServantNewManager::markOwned() {
    table<UserServantMaster>().continueDeviceUserServant();
    table<UserServantStorageMaster>().continueDeviceUserServant();
}
void UserServantNewManager::LoginProcess() {
    // The base goes first, since after a move it marks what is owned as seen; the list is then
    // pruned in its final state.
    Base::LoginProcess();
    auto& cards = table<UserServantMaster>();
    auto& stored = table<UserServantStorageMaster>();
    // A card in storage is still owned, so an id goes only when neither table has it.
    forget([&](int64_t id) { return !cards.find(key(id)) && !stored.find(key(id)); });
}
void UserCommandCodeNewManager::LoginProcess() {
    Base::LoginProcess();
    forget([&](int64_t id) { return !table<UserCommandCodeMaster>().find(key(id)); });
}
void UserServantCollectionManager::markOwned() {
    table<UserServantCollectionMaster>().continueDeviceUserServantCollection();
}
void UserCommandCodeNewManager::markOwned() { table<UserCommandCodeMaster>().continueDeviceUserCommandCode(); }
void UserCommandCodeCollectionManager::markOwned() {
    table<UserCommandCodeCollectionMaster>().continueDeviceUserCommandCodeCollection();
}
// The explicit instantiation makes the base's members exist without a caller.
template struct LocalRecord<UserServantLockManager, int64_t>; // nobody asks for it any more, but its file is to go

void OtherUserNewManager::markOwned() { table<OtherUserGameMaster>().continueDeviceOtherUser(); }
void UserEquipNewManager::markOwned() { table<UserEquipMaster>().continueDeviceEquipLvInfo(); }

// This order is the file's layout; the reader below must match it.
LocalFile& operator<<(LocalFile& file, const UserEquipLvInfo& info) { return file << info.equipId << info.equipLv; }
LocalFile& operator>>(LocalFile& file, UserEquipLvInfo& info) { return file >> info.equipId >> info.equipLv; }

bool UserEquipNewManager::IsNew(int32_t equipId, int32_t lv) {
    return std::ranges::any_of(list, [&](auto& seen) { return seen.equipId == equipId && seen.equipLv < lv; });
}
// A lower level replaces a higher one too. An unchanged level returns early and leaves nothing to
// write.
void UserEquipNewManager::SetOld(int32_t equipId, int32_t lv) {
    auto seen = std::ranges::find(list, equipId, &UserEquipLvInfo::equipId);
    if (seen == list.end())
        list.push_back({equipId, lv});
    else if (seen->equipLv != lv)
        seen->equipLv = lv;
    else
        return;
    isModfiy = true;
}

std::vector<int64_t> UserServantLockManager::GetLockList() {
    auto locked = list;
    std::erase_if(locked, [](int64_t id) { return !table<UserServantMaster>().isEntityExistsFromId(id); });
    return locked;
}
}
