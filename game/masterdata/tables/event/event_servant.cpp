/*
 * Answers which name a visiting servant bears and finds its rows by servant. The event's names
 * hold until the release named in the row's script opens; both name getters share that rule.
 */
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/system/common_release.h"

namespace game {
REFLECT(EventServantEntity, eventId, svtId, type, joinMessage, getMessage, leaveMessage, name, battleName, script,
        startedAt, endedAt, common_release_id)
TABLE(EventServantMaster, "mstEventSvt")

bool EventServantEntity::GetIsCondClear(std::string_view name) const {
    // The entry is looked for first, so a script without it counts as not cleared.
    return script::has(script, name) && table<CommonReleaseMaster>().IsOpen(script::number(script, name));
}
bool EventServantEntity::tryGet(const std::string& eventName, std::string& result) const {
    // Without a release in the script, a name that isn't empty stays in use for good.
    bool isInUse = !eventName.empty() && !GetIsCondClear(NAME_RELEASE_COND);
    // The result is overwritten even on failure, so callers must keep the usual name elsewhere.
    result = isInUse ? eventName : "";
    return isInUse;
}
bool EventServantEntity::TryGetName(std::string& eventName) const { return tryGet(name, eventName); }
bool EventServantEntity::TryGetBattleName(std::string& eventName) const { return tryGet(battleName, eventName); }
std::string EventServantEntity::getEndTimeStr() const { return LocalizationManager::GetDateTime(endedAt); }

Ref<EventServantEntity> EventServantMaster::getEntity(int32_t svtId) const {
    // A servant may visit in several events; this takes the first row and doesn't look at dates.
    auto& found = GetEntities(svtId);
    return found.empty() ? nullptr : found.front();
}
}
