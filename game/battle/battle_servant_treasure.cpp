// A combatant's treasure device. Buffs can put another device of the same servant in its place.
#include "engine/device/preferences.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"

namespace game {
// What stands in the device's place now; 0: nothing, the device itself is in force.
int32_t BattleServantData::changedTreasureDeviceId(const TreasureDvcEntity& device) {
    // Callers must make sure that TDvc is set, since it is read here without a test. It is the
    // original device, not the argument, that decides whether changes are possible at all.
    if (!TDvc->IsTDTypeChange()) return 0;
    // A buff with a positive card type comes before a stored selection. With type 2 the device
    // names its counterpart for that type, even if selectedTDId is 900; with type 0 the result is
    // 900, and with selectedTDId at -1 it is 0.
    if (int32_t cardType = BuffData()->getTDTypeChangeBuffData()->param; cardType > 0)
        return device.getTDTypeChangeIdEachLimit(limitcount, cardType);
    return selectedTDId != -1 ? selectedTDId : 0;
}
Ref<TreasureDvcEntity> BattleServantData::TreasureDevice() {
    int32_t changed = TDvc ? changedTreasureDeviceId(*TDvc) : 0;
    // Null if the combatant has no device, or if the replacement has no row.
    return changed ? table<TreasureDvcMaster>().getEntityFromId(changed) : TDvc;
}
Ref<TreasureDvcLvEntity> BattleServantData::TDvcLv() {
    auto device = TDvc ? TreasureDevice() : nullptr;
    // The id is asked from the device already in force, so the replacement's own row supplies the
    // counterpart here. If that row is missing, device is null and the original level row is
    // returned.
    int32_t changed = device ? changedTreasureDeviceId(*device) : 0;
    if (!changed) return _TDvcLv;
    // The replacement is read at the level of the original device.
    return table<TreasureDvcLvMaster>().getEntityFromId(changed, treasuredvcLevel);
}
Ref<ServantTreasureDvcEntity> BattleServantData::SvtTDvc() {
    auto device = TDvc ? TreasureDevice() : nullptr;
    int32_t changed = device ? changedTreasureDeviceId(*device) : 0;
    if (!changed) return _SvtTDvc;
    return table<ServantTreasureDvcMaster>().getEntityFromSvtIdDvcId(svtId, changed);
}
int32_t BattleServantData::getTreasureDvcId(bool useTDTypeChangedValue) {
    // Gives the id of the original device, whatever buffs or selection say.
    if (!useTDTypeChangedValue) return treasuredvcId;
    // The order is the same as for the device itself: the buff first, then the selection, then the
    // original id.
    if (int32_t cardType = BuffData()->getTDTypeChangeBuffData()->param; cardType > 0 && TDvc)
        return TDvc->getTDTypeChangeIdEachLimit(limitcount, cardType);
    return selectedTDId != -1 ? selectedTDId : treasuredvcId;
}
int32_t BattleServantData::getTreasureDvcCardId(bool useTDTypeChangedValue) {
    if (useTDTypeChangedValue) {
        int32_t cardType = BuffData()->getTDTypeChangeBuffData()->param;
        // The card type of the buff counts only if the device can change at all; otherwise the
        // selection and then the servant's row decide.
        if (cardType > 0 && TDvc && TDvc->IsTDTypeChange()) return cardType;
        if (selectedTDCardId != -1) return selectedTDCardId;
    }
    auto row = SvtTDvc(); // also who has no device may strike like one, in answer to a blow
    return row ? row->cardId : int32_t(BattleCommand::TYPE::NONE);
}
void BattleServantData::SetSelectedTreasureDevice() {
    // Both values are read before either is stored. The card lookup can reach selectedTDId through
    // SvtTDvc, so storing the id first could let the new selection influence the card that is
    // saved beside it.
    int32_t cardId = getTreasureDvcCardId(true), id = getTreasureDvcId(true);
    selectedTDCardId = cardId;
    selectedTDId = id;
}
// In both fields -1 means that nothing is selected, and the getters then fall through to the next
// source.
void BattleServantData::ResetSelectedTreasureDevice() { selectedTDCardId = selectedTDId = -1; }

std::string BattleServantData::getTreasureDvcName() {
    auto device = TreasureDevice();
    return device ? device->name : "";
}
std::string BattleServantData::getTreasureDvcRuby() {
    auto device = TreasureDevice();
    return device ? device->ruby : "";
}
bool BattleServantData::hasTreasureDvc() { return bool(TreasureDevice()); }
bool BattleServantData::isTDSeraled() {
    auto level = TDvcLv();
    // A device counts as sealed if it has no level row or if its level row has no functions.
    return !level || level->funcId.isEmpty();
}
Ids BattleServantData::getTreasureDvcHitRaito() {
    auto row = SvtTDvc();
    // Without a row the whole damage falls in a single hit of 100.
    return row ? row->damage : Ids{100};
}
int32_t BattleServantData::getTreasureDvcMotionId() { return SvtTDvc()->motion; }
std::optional<std::string> BattleServantData::getOverrideTDName() const { return deckSvt->getTDName(); }
std::optional<std::string> BattleServantData::getOverrideTDRuby() const { return deckSvt->getTDRuby(); }
std::optional<std::string> BattleServantData::getOverrideTDVoice() const {
    return deckSvt->getEnemyTreasureDeviceVoiceId();
}
bool BattleServantData::IsTDAppearance() {
    auto device = TreasureDevice();
    return device && device->getFixAppearanceInfoArray(getDispLimitCount());
}

// ---- the first time that the player sees it
bool BattleServantData::IsOnlyFirstForcedOneSpeed() {
    auto device = TreasureDevice();
    // Applies only before the first use, while playedNPCount is still 0.
    return device && playedNPCount < 1 && device->IsOnlyFirstOneSpeed();
}
// Needs a device, so callers check for one first. A random device answers with the sequence that
// it has cached; for others the sequence depends on the displayed limit count.
int32_t BattleServantData::treasureDeviceSequence() {
    auto device = TreasureDevice();
    return device->IsRandomTD() ? device->getCacheRandomSeqId() : device->getSeqId(getDispLimitCount());
}
// True if this sequence would be new to the player. Enemies and followers are ruled out first,
// then sequences in tdplayed or already noted in this battle, and last the groups marked in the
// preferences.
bool BattleServantData::CheckFirstNpPlay(BattleData& battle) {
    if (isEnemy || followerType != Follower::Type::NONE || !hasTreasureDvc()) return false;
    int32_t sequence = treasureDeviceSequence();
    if (sequence < 0) return false; // none was drawn: nothing is shown
    if (tdplayed && std::find(tdplayed.begin(), tdplayed.end(), sequence) != tdplayed.end()) return false;
    if (IsContainsSeqId(battle, sequence)) return false;
    auto device = TreasureDevice();
    // Devices with a group share one stored mark under the group id, so seeing one of them counts
    // for the whole group. A missing entry reads as -1, which means not seen.
    return !device->IsGroupId() || Preferences::plain().getInt(std::to_string(device->getCacheGroupId()), -1) != 1;
}
bool BattleServantData::IsContainsSeqId(BattleData& battle, int32_t seqId) {
    // Only the sequence is compared, so one played by another servant in this battle counts as
    // seen too.
    return std::any_of(battle.firstNpPlayList.begin(), battle.firstNpPlayList.end(),
                       [=](auto& played) { return played.seqId == seqId; });
}
void BattleServantData::SaveFirstNpPlay(BattleData& battle) {
    // Asking again here makes repeated calls harmless: after the first one the sequence is in
    // firstNpPlayList, the check fails and nothing is added twice.
    if (!CheckFirstNpPlay(battle)) return;
    battle.firstNpPlayList.push_back({userSvtId, treasureDeviceSequence()});
    auto device = TreasureDevice();
    // For a device without a group the entry in the battle's list is enough; only groups are
    // written to the preferences.
    if (!device->IsGroupId()) return;
    Preferences::plain().setInt(std::to_string(device->getCacheGroupId()), 1);
    Preferences::plain().save();
}
}
