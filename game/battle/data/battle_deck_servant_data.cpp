/*
 * Answers questions about one deck member from its two script values, enemyScript and infoScript.
 * The short getters of the header come down to isScript, checkScript, getScript or getScriptStr,
 * so how a missing key behaves is settled here. The settings under "svt_change" lie one level
 * deeper and are picked by a priority that the servant change table supplies.
 */
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/userdata/user_servant.h"

namespace game {
REFLECT(DropInfo, type, objectId, num, limitCount, lv, rarity, isRateUp, originalNum)
REFLECT(BattleDeckServantData, uniqueId, name, roleType, dropInfos, npcId, enemyScript, infoScript, index)

bool BattleDeckServantData::isScript(std::string_view key) const { return script::has(enemyScript, key); }

// The key has to be present, so a check against 0 fails on a missing key instead of matching a
// default.
bool BattleDeckServantData::checkScript(std::string_view key, int32_t value) const {
    return isScript(key) && script::number(enemyScript, key) == value;
}

int32_t BattleDeckServantData::getScript(std::string_view key, int32_t fallback) const {
    return script::number(enemyScript, key, fallback);
}

std::optional<std::string> BattleDeckServantData::getScriptStr(std::string_view key,
                                                               std::optional<std::string> fallback) const {
    auto text = script::text(enemyScript, key);
    return text ? text : fallback;
}

bool BattleDeckServantData::isInfoScript(std::string_view key) const { return script::has(infoScript, key); }

// Slots count from 0 but the setting counts from 1: entryIndex 3 admits only slot 2. Without the
// setting every slot is open.
bool BattleDeckServantData::checkEntryIndex(int32_t fieldSlot) const {
    return !isScript("entryIndex") || checkScript("entryIndex", fieldSlot + 1);
}

List<int32_t> BattleDeckServantData::getShiftList() const { return orEmpty(script::numbers(enemyScript, "shift")); }
List<int32_t> BattleDeckServantData::getChangeList() const { return orEmpty(script::numbers(enemyScript, "change")); }

List<int32_t> BattleDeckServantData::getShiftClearBuffIndiv() const {
    return orEmpty(script::numbers(enemyScript, "shiftClear"));
}

int32_t BattleDeckServantData::getSummonNpcId(int32_t index) const {
    if (index == -1) return npcId;
    // With "call" holding 7 and 9, index 1 gives 9 and index 2 gives -1.
    auto ids = orEmpty(script::numbers(enemyScript, "call"));
    return index >= 0 && size_t(index) < ids.size() ? ids[index] : -1;
}

const Value* BattleDeckServantData::tryGetSvtChange() const {
    auto changes = script::find(enemyScript, "svt_change");
    // A value of another kind than a dictionary counts as no setting, so callers may look up keys
    // in the result right away.
    return changes && changes->isDictionary() ? changes : nullptr;
}

bool BattleDeckServantData::tryGetSvtChangeInt(std::string_view key, int32_t priority, int32_t& value) const {
    // Written before any check, so the caller finds -1 here after a failure. An entry that itself
    // holds -1 therefore counts as not found.
    value = -1;
    auto changes = tryGetSvtChange();
    auto entries = changes ? changes->find(key) : nullptr;
    if (!entries || !entries->isArray()) return false;
    for (auto& entry : entries->items())
        if (script::has(entry, "priority") && script::number(entry, "priority") == priority) {
            value = script::number(entry, "value", -1);
            // The first entry with the priority decides, even if its value is missing and a later
            // one has the same priority.
            break;
        }
    return value != -1;
}

int32_t BattleDeckServantData::getOverwriteSvtVoiceId(int32_t battleSvtId) const {
    auto change = table<ServantChangeMaster>().TrueNameEntity(battleSvtId);
    int32_t voiceId;
    // The order matters: voiceId is set only by the last call, and it is read only when that call
    // succeeded.
    if (change && change->IsEnable() && tryGetSvtChangeInt("svt_voice_id", change->priority, voiceId)) return voiceId;
    return getOverWriteSvtVoiceIdOld();
}

bool BattleDeckServantData::IsLeaveEventJoin() const {
    auto servant = table<UserServantMaster>().getEntityFromId(userSvtId);
    return servant && servant->IsWithdrawal();
}
}
