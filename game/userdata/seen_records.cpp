#include "game/userdata/seen_records.h"
#include "engine/core/log.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/friends.h"
#include <algorithm>

namespace game {
void UserServantNewManager::markOwned() { engine::notBuilt("UserServantMaster.continueDeviceUserServant"); }
void UserServantCollectionManager::markOwned() {
    engine::notBuilt("UserServantCollectionMaster.continueDeviceUserServantCollection");
}
void UserCommandCodeNewManager::markOwned() { engine::notBuilt("UserCommandCodeMaster.continueDeviceUserCommandCode"); }
void UserCommandCodeCollectionManager::markOwned() {
    engine::notBuilt("UserCommandCodeCollectionMaster.continueDeviceUserCommandCodeCollection");
}
void OtherUserNewManager::markOwned() { DataManager::getMasterData<OtherUserGameMaster>().continueDeviceOtherUser(); }
void UserEquipNewManager::markOwned() { engine::notBuilt("UserEquipMaster.continueDeviceEquipLvInfo"); }

LocalFile& operator<<(LocalFile& file, const UserEquipLvInfo& info) { return file << info.equipId << info.equipLv; }
LocalFile& operator>>(LocalFile& file, UserEquipLvInfo& info) { return file >> info.equipId >> info.equipLv; }

bool UserEquipNewManager::IsNew(int32_t equipId, int32_t lv) {
    return std::ranges::any_of(list, [&](auto& seen) { return seen.equipId == equipId && seen.equipLv < lv; });
}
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
    engine::notBuilt("UserServantMaster.getEntityFromId");
    return {};
}
}
