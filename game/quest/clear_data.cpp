// The results of the last battle as one record on the device, until the hub has shown them.
#include "game/quest/clear_data.h"
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/master_table.h"
#include "game/masterdata/tables/map/war.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_servant.h"

namespace game {
// These names do two jobs: they are the keys of the saved text, and copyColumns() matches them
// with the columns of UserServantEntity.
REFLECT(OldHeroineLawData, id, userId, svtId, limitCount, imageLimitCount, dispLimitCount, commandCardLimitCount,
        iconLimitCount, lv, exp, atk, hp, adjustAtk, adjustHp, skillLv1, skillLv2, skillLv3, treasureDeviceLv1,
        exceedCount, status, createdAt)
REFLECT(QuestClearHeroineInfoForSave, oldUsrSvtData, isChangeLimitcnt, isChangeTreasureDvc, treasureDvcId,
        treasureDvcLv, oldFriendShipRank)
REFLECT(ClearData, qClearHeroineInfo, questRewardInfos, questPhaseRewardInfos, questClear, phaseClear,
        clearedLastBattleRaidId, clearedBattleRaidId, joinGroup, mOldSuperBoss, evPointWinReward, evPointWinType,
        evRaceBoost, questClearCostume, questClearCostumeGetInfo, eventTowerReward, resultEventTowerRewardInfo,
        resultBoostItemRewardInfo, resultEventBoardGameTokenRewardInfo, isDispOnly, warClearReward,
        EventActivityPointEffectState, questId)

// Both have these columns by the same names.
static void copyColumns(const Record& from, Record& to) {
    // Goes by way of JSON: one record is written as text, read as a dictionary, and the other is
    // filled from it by name. The order of the columns doesn't matter.
    JsonManager::CreateByDictInside(to, JsonManager::getDictionary(JsonManager::toJson(from)));
}
OldHeroineLawData::OldHeroineLawData(const UserServantEntity& row) { copyColumns(row, *this); }
Ref<UserServantEntity> OldHeroineLawData::GetLoad() const {
    // Starts from a fresh row, so what OldHeroineLawData doesn't list isn't brought back from the
    // battle.
    auto row = make<UserServantEntity>();
    copyColumns(*this, *row);
    return row;
}

// The heroine's old row must be there, as it is dereferenced to be copied into the form that is
// saved.
QuestClearHeroineInfoForSave::QuestClearHeroineInfoForSave(const QuestClearHeroineInfo& info)
    : oldUsrSvtData(make<OldHeroineLawData>(*info.oldUsrSvtData)),
      isChangeLimitcnt(info.isChangeLimitcnt),
      isChangeTreasureDvc(info.isChangeTreasureDvc),
      treasureDvcId(info.treasureDvcId),
      treasureDvcLv(info.treasureDvcLv),
      oldFriendShipRank(info.oldFriendShipRank) {}
// The reverse of the constructor above. It needs oldUsrSvtData; LoadClearDatas() calls it only
// after it has found a row with a svtId above 0.
Ref<QuestClearHeroineInfo> QuestClearHeroineInfoForSave::GetLoad() const {
    auto info = make<QuestClearHeroineInfo>();
    info->oldUsrSvtData = oldUsrSvtData->GetLoad();
    info->isChangeLimitcnt = isChangeLimitcnt;
    info->isChangeTreasureDvc = isChangeTreasureDvc;
    info->treasureDvcId = treasureDvcId;
    info->treasureDvcLv = treasureDvcLv;
    info->oldFriendShipRank = oldFriendShipRank;
    return info;
}

// Gathers the manager's state in one ClearData and writes it as JSON. Lists go through orEmpty()
// because an absent one could not be read again; LoadClearDatas() turns the empty ones back into
// absent ones.
void TerminalPramsManager::SaveClearDatas() {
    ClearData data;
    // Without a heroine an empty record is still written, since loading looks inside it without
    // asking whether it exists.
    data.qClearHeroineInfo = mQuestClearHeroineInfo ? make<QuestClearHeroineInfoForSave>(*mQuestClearHeroineInfo)
                                                    : make<QuestClearHeroineInfoForSave>();
    data.questRewardInfos = orEmpty(mQuestRewardInfos);
    data.questPhaseRewardInfos = orEmpty(mQuestPhaseRewardInfos);
    data.questId = QuestId;
    data.questClear = IsQuestClear;
    data.phaseClear = IsPhaseClear;
    data.clearedLastBattleRaidId = clearLastBattleRaidId;
    data.clearedBattleRaidId = clearBattleRaidId;
    data.joinGroup = joinGroupId;
    data.mOldSuperBoss = orEmpty(oldSuperBoss);
    data.evPointWinReward = eventPointWinReward;
    data.evPointWinType = int32_t(eventPointWinType);
    data.evRaceBoost = eventRaceBoost;
    data.questClearCostume = orEmpty(questClearCostumeRelease);
    data.questClearCostumeGetInfo = orEmpty(questClearCostumeGet);
    // The saved data and the manager refer to the same reward, so the list made on the next line
    // shows up in both.
    data.eventTowerReward = eventTowerReward;
    if (eventTowerReward) eventTowerReward->voiceIds.own(); // an absent list could not be read again
    data.resultEventTowerRewardInfo = orEmpty(resultEventTowerRewardInfo);
    data.resultBoostItemRewardInfo = orEmpty(resultBoostItemRewardInfo);
    data.resultEventBoardGameTokenRewardInfo = orEmpty(resultEventBoardGameTokenRewardInfo);
    data.isDispOnly = IsDispOnly;
    data.warClearReward = orEmpty(warClearReward);
    data.EventActivityPointEffectState = EventActivityPointEffectState;
    // Marks the results in memory as current; LoadClearDatas() then returns at once instead of
    // reading the record over them.
    isQuestRewardSetted = true;
    engine::Preferences::plain().setText(ClearData::SAVEKEY_CLEAR_REWARD_DISP, JsonManager::toJson(data));
    engine::Preferences::plain().save(); // or a killed game would tell of what was shown before
}

// The reverse of orEmpty(): an empty list becomes an absent one, so a plain test of the list tells
// whether there is something to show.
template<class T> static List<T> unlessEmpty(const List<T>& list) { return list.isEmpty() ? List<T>() : list; }
// Takes the field that identifies a record, and counts an id of 0 or below as no record. A race
// result with termId 0 comes back as nullptr, one with termId 3 as it is.
template<class T> static Ref<T> unless(const Ref<T>& record, int32_t T::* id) {
    return record && (*record).*id > 0 ? record : nullptr;
}

// Puts a saved record back into the manager's fields. It does nothing when the results in memory
// are already current or when no record is stored.
void TerminalPramsManager::LoadClearDatas() {
    auto& preferences = engine::Preferences::plain();
    if (isQuestRewardSetted || !preferences.has(ClearData::SAVEKEY_CLEAR_REWARD_DISP)) return;
    try {
        auto saved = JsonManager::Deserialize<ClearData>(preferences.getText(ClearData::SAVEKEY_CLEAR_REWARD_DISP));
        auto& data = *saved;
        auto heroine = data.qClearHeroineInfo->oldUsrSvtData;
        // A row whose svtId is 0 stands for no heroine, just like an absent row.
        mQuestClearHeroineInfo = heroine && heroine->svtId > 0 ? data.qClearHeroineInfo->GetLoad() : nullptr;
        IsQuestClear = data.questClear;
        IsPhaseClear = data.phaseClear;
        mQuestRewardInfos = unlessEmpty(data.questRewardInfos);
        mQuestPhaseRewardInfos = unlessEmpty(data.questPhaseRewardInfos);
        clearLastBattleRaidId = data.clearedLastBattleRaidId;
        clearBattleRaidId = data.clearedBattleRaidId;
        joinGroupId = data.joinGroup;
        oldSuperBoss = unlessEmpty(data.mOldSuperBoss);
        eventPointWinReward = unless(data.evPointWinReward, &EventPointWinReward::id);
        eventPointWinType = EventPointVsResultAction::GROUP_WIN(data.evPointWinType);
        eventRaceBoost = unless(data.evRaceBoost, &EventRaceBoostInfo::termId);
        questClearCostumeRelease = unlessEmpty(data.questClearCostume);
        questClearCostumeGet = unlessEmpty(data.questClearCostumeGetInfo);
        eventTowerReward = unless(data.eventTowerReward, &EventTowerReward::eventId);
        resultEventTowerRewardInfo = unlessEmpty(data.resultEventTowerRewardInfo);
        // The first row decides for the whole list: if it has no userSvtId, the list is dropped.
        // Index 0 exists here because unlessEmpty() has left no empty list.
        if (resultEventTowerRewardInfo && resultEventTowerRewardInfo[0]->userSvtId < 1) resultEventTowerRewardInfo = {};
        resultBoostItemRewardInfo = unlessEmpty(data.resultBoostItemRewardInfo);
        resultEventBoardGameTokenRewardInfo = unlessEmpty(data.resultEventBoardGameTokenRewardInfo);
        IsDispOnly = IsDispOnly || data.isDispOnly; // a story that goes on over the map has said so already
        warClearReward = unlessEmpty(data.warClearReward);
        EventActivityPointEffectState = data.EventActivityPointEffectState;
        if (data.phaseClear) IsAutoResume = true;
        // That a war was cleared isn't saved but worked out again: the cleared quest must be the
        // last one of some war. A questId of 0, as in older records, finds none.
        if (auto war =
                data.questClear && data.questId > 0 ? table<WarMaster>().getByLastQuestId(data.questId) : nullptr) {
            IsWarClear = true; // its end is told as long as the record stands
            WarId = war->id;
        }
        // In other cases the flag stays false, so the next call reads the record again.
        if (warClearReward || IsPlayScriptWithMap) isQuestRewardSetted = true;
    } catch (const std::exception& damaged) {
        engine::log::warn(std::string("the results of the last battle can't be shown again: ") + damaged.what());
        // A record that can't be read is removed, or it would fail again at each load. Fields
        // assigned before the failure keep their new values.
        DeleteClearDatas();
    }
}
// Forgets the stored record and the mark that memory is current, so a later load finds nothing and
// returns. The result fields themselves stay as they are.
void TerminalPramsManager::DeleteClearDatas() {
    engine::Preferences::plain().remove(ClearData::SAVEKEY_CLEAR_REWARD_DISP);
    engine::Preferences::plain().save();
    isQuestRewardSetted = false;
    lastPlayBgmName.clear();
}
}
