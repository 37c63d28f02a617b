/*
 * Ties the account rows to their fields and table names, and answers two questions that need a
 * second table. One looks up the players behind the found profiles, the other compares the
 * player's privilege with its master row and the server's time.
 */
#include "game/userdata/user_account.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/privilege.h"
#include "game/userdata/friends.h"

namespace game {
REFLECT(UserEntity, id, isDel, authKey, secretKey, deviceType, userAgent, pushKey)
TABLE(UserMaster, "user")
REFLECT(UserLoginEntity, userId, seqLoginCount, totalLoginCount, lastLoginAt)
TABLE(UserLoginMaster, "userLogin")
REFLECT(UserProfileEntity, userId, comment)
TABLE(UserProfileMaster, "userProfile")
REFLECT(UserPrivilegeEntity, userId, privilegeId, startedAt, num)
TABLE(UserPrivilegeMaster, "userPrivilege")
REFLECT(UserContinueEntity, userId, isDel, continueKey, remakeAt)
TABLE(UserContinueMaster, "userContinue")
REFLECT(UserFormationEntity, userId, userEquipId, userSubEquipId, itemId)
TABLE(UserFormationMaster, "userFormation")
REFLECT(UserFormationData, userId, userEquipId, item)
REFLECT(UsedCount, userId, count)

std::vector<Ref<OtherUserGameEntity>> UserProfileMaster::GetOtherUserList() const {
    std::vector<Ref<OtherUserGameEntity>> players;
    // Unknown players keep their place as null, so the result is as long as GetOtherUserSum says
    // and callers must check each entry.
    for (auto& row : rows()) players.push_back(table<OtherUserGameMaster>().getEntityFromId(row.userId));
    return players;
}

bool UserPrivilegeMaster::IsValid(int32_t privilegeId) const {
    auto mine = getEntityFromId(userId(), privilegeId);
    auto privilege = table<PrivilegeMaster>().getEntityFromId(privilegeId);
    auto now = serverTime();
    // Both ends count: started at 1000 with a validTime of 60, it holds from 1000 through 1060.
    return mine && privilege && mine->num >= 1 && mine->startedAt <= now &&
           now <= mine->startedAt + privilege->validTime;
}
}
