/*
 * Holds plain copies of the results, made to be written as JSON and read back. ClearData is the
 * whole record; the heroine lies two levels down, as a QuestClearHeroineInfoForSave around an
 * OldHeroineLawData. The constructors copy from the live records and GetLoad() makes live ones
 * again.
 */
#pragma once
// The form in which the results of a battle are kept on the device. TerminalPramsManager writes and reads it.
#include "game/quest/battle_outcome.h"

namespace game {
struct UserSuperBossEntity;

// A column added here must also be named in its REFLECT line, or it is neither saved nor copied.
struct OldHeroineLawData : Record { // columns of an owned servant
    int64_t id = 0, userId = 0;
    int32_t svtId = 0, limitCount = 0, imageLimitCount = 0, dispLimitCount = 0, commandCardLimitCount = 0;
    int32_t iconLimitCount = 0, lv = 0, exp = 0, atk = 0, hp = 0, adjustAtk = 0, adjustHp = 0;
    int32_t skillLv1 = 0, skillLv2 = 0, skillLv3 = 0, treasureDeviceLv1 = 0, exceedCount = 0, status = 0;
    int64_t createdAt = 0;

    OldHeroineLawData() = default;
    explicit OldHeroineLawData(const UserServantEntity& row);
    Ref<UserServantEntity> GetLoad() const;
    REFLECTED(OldHeroineLawData)
};

struct QuestClearHeroineInfoForSave : Record {
    Ref<OldHeroineLawData> oldUsrSvtData; // absent when there is no heroine
    bool isChangeLimitcnt = false, isChangeTreasureDvc = false;
    // The rank is copied unchanged in both directions, so a value below 0 still means that it
    // hasn't changed.
    int32_t treasureDvcId = 0, treasureDvcLv = 0, oldFriendShipRank = 0;

    // Also used when saving without a heroine: oldUsrSvtData then stays absent.
    QuestClearHeroineInfoForSave() = default;
    explicit QuestClearHeroineInfoForSave(const QuestClearHeroineInfo& info);
    Ref<QuestClearHeroineInfo> GetLoad() const;
    REFLECTED(QuestClearHeroineInfoForSave)
};

struct ClearData : Record {
    static constexpr const char* SAVEKEY_CLEAR_REWARD_DISP = "TERMINAL_CLEAR_REWARD_DISP";
    Ref<QuestClearHeroineInfoForSave> qClearHeroineInfo;
    List<Ref<QuestRewardInfo>> questRewardInfos, questPhaseRewardInfos;
    bool questClear = false, phaseClear = false;
    int32_t clearedLastBattleRaidId = -1, clearedBattleRaidId = -1, joinGroup = -1;
    List<Ref<UserSuperBossEntity>> mOldSuperBoss;
    Ref<EventPointWinReward> evPointWinReward;
    // An EventPointVsResultAction::GROUP_WIN kept as its number; loading casts it back.
    int32_t evPointWinType = 0;
    Ref<EventRaceBoostInfo> evRaceBoost;
    List<Ref<CostumeReleaseAnnounce>> questClearCostume, questClearCostumeGetInfo;
    Ref<EventTowerReward> eventTowerReward;
    List<Ref<QuestRewardInfo>> resultEventTowerRewardInfo, resultBoostItemRewardInfo;
    List<Ref<QuestRewardInfo>> resultEventBoardGameTokenRewardInfo;
    bool isDispOnly = false;
    List<Ref<WarClearReward>> warClearReward;
    int32_t EventActivityPointEffectState = 0;
    // Together with questClear it lets loading find the war that this quest ended.
    int32_t questId = 0; // whose results they are; not in older records
    REFLECTED(ClearData)
};
}
