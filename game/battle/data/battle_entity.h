#pragma once
// The battle as the server sets it up: quest, seed, parties, enemies by wave and every fighter's values. The battle
// plays from the one row of this table and never changes it; only developers who try a treasure device put somebody in.
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/masterdata/master_table.h"
#include "game/userdata/user_account.h"
#include "game/userdata/user_servant.h"

namespace game {
struct BattleBoostItem;
struct QuestEntity;
struct QuestPhaseEntity;
struct StageEntity;

struct CommandCodeInfo : Record {
    int64_t id = 0, userId = 0; // the player's own code and its owner
    int32_t commandCodeId = 0;
    REFLECTED(CommandCodeInfo)
};

struct BattleRaidInfo : Record {
    int32_t day = 0; // the raid's id
    int32_t uniqueId = 0;
    int64_t maxHp = 0, totalDamage = 0; // by all players
    REFLECTED(BattleRaidInfo)
};

struct BattleSuperBossInfo : Record {
    int32_t superBossId = 0, uniqueId = 0;
    int64_t maxHp = 0, totalDamage = 0;
    REFLECTED(BattleSuperBossInfo)
};

// A bonus that the battle's result shows beside a drop.
struct DropUpInfo : Record {
    int32_t itemId = 0, dropUpRate = 0;
    REFLECTED(DropUpInfo)
};

struct DeckData : Record {
    List<Ref<BattleDeckServantData>> svts;
    int32_t followerType = 0, stageId = 0;
    REFLECTED(DeckData)
};

// A servant or an equipment card in battle, of either side.
struct BattleUserServantData : UserServantEntity {
    int32_t recover = 0, chargeTurn = 0;
    int32_t skillId1 = 0, skillId2 = 0, skillId3 = 0;
    int32_t treasureDeviceId = 0, treasureDeviceLv = 0;
    int32_t criticalRate = 0, aiId = 0, actPriority = 0, maxActNum = 0, displayType = 0, npcSvtType = 0;
    int32_t starRate = 0, tdRate = 0, deathRate = 0;
    List<int32_t> individuality, passiveSkill, addPassive, classPassive;
    int64_t equipTargetId1 = 0;
    List<int64_t> equipTargetIds;
    int32_t npcSvtClassId = 0, overwriteSvtId = 0;
    List<int64_t> userCommandCodeIds;
    List<int32_t> commandCardParam;
    int32_t tdAttackRate = 0;

    int32_t getBattleSvtId() const;
    List<int32_t> getBattleSkillIdList() const;
    List<int32_t> getAddPassiveSkill() const;
    List<int64_t> getBattleEquipTargetList() const;
    const List<int32_t>& getClassPassive() const { return classPassive; } // absent: those of the servant's row
    REFLECTED(BattleUserServantData)
};

struct BattleInfoData : Record {
    struct UsedBoostItem : Record {
        int32_t itemId = 0, skillId = 0;
        REFLECTED(UsedBoostItem)
    };
    int32_t dataVer = 0;
    std::string appVer;
    int64_t targetUserSvtId = 0, userEquipId = 0;
    bool useEventEquip = false;
    Ref<DeckData> myDeck;
    List<Ref<DeckData>> enemyDeck; // one per wave
    List<Ref<BattleRaidInfo>> raidInfo, startRaidInfo;
    List<Ref<BattleSuperBossInfo>> superBossInfo;
    Ref<UserFormationData> userFormation;
    List<Ref<BattleUserServantData>> userSvt;
    Ref<DeckData> transformDeck;
    List<Ref<DeckData>> callDeck, shiftDeck;
    int64_t friendId = 0, id = 0;
    bool isCompress = false;
    std::string resultInfo, resultInfoBlob;
    int32_t targetId = 0, useOrderCnt = 0, useOrderMax = 0;
    int64_t userId = 0;
    int32_t blankCardCnt = 0, groundNo = 0;
    List<Ref<UsedBoostItem>> boostItems;

    // What is not there is empty, 0 or as told. Waves count from 0.
    Ref<BattleUserServantData> getUserServantFromID(int64_t userSvtId, int64_t userId) const;
    Ref<BattleUserServantData> getEquipFromID(int64_t userSvtId, int64_t userId) const;
    Ref<DeckData> getEnemyDeck(int32_t wave) const; // throws beyond the last
    bool isNextBattle(int32_t wave) const { return wave < getLastWave(); }
    bool isLastStage(int32_t wave) const { return wave == getLastWave(); }
    int32_t getLastWave() const { return enemyDeck ? int32_t(enemyDeck.size()) - 1 : -1; }
    int32_t getGroundNo() const { return groundNo; }
    List<int32_t> getBoostSKillIds() const;
    int32_t getBoostItemImageId(int32_t index, bool reboot) const;
    List<Ref<BattleBoostItem>> getBattleBoostItemList(bool reboot) const; // absent without boost items
    int32_t getRaidDay(int32_t uniqueId) const;                           // -1 for none
    int64_t getRaidBossMaxHp(int32_t raidId) const;
    Ref<BattleRaidInfo> getMyInfo(int32_t day) const;
    std::string getStartRaidState(int32_t eventId, int32_t raidId) const;
    Ref<BattleDeckServantData> getTransformDeckServantData(int32_t uniqueId, int32_t index) const;
    Ref<BattleDeckServantData> getDeckServantData(int32_t uniqueId) const;
    Ref<BattleDeckServantData> getEnemyDeckServantData(int32_t uniqueId) const;
    Ref<BattleDeckServantData> getMemberData(int32_t uniqueId) const; // of either side, as he came
    Ref<BattleDeckServantData> getDefaultServantData(int32_t uniqueId) const;
    Ref<BattleDeckServantData> getSummonServantData(int32_t npcId) const;
    Ref<BattleDeckServantData> getShiftServantData(int32_t npcId) const;
    int64_t getSuperBossMaxHp(int32_t id) const;
    int64_t getSuperBossNokoriHp(int32_t id) const;
    int32_t getLastUniqueID() const;
    int32_t getRaidId() const;
    // The enemies still to fight: those of this wave, which the caller knows, and all of the later ones.
    List<int32_t> getAliveEnemys(int32_t wave, const List<int32_t>& aliveInWave) const;
    REFLECTED(BattleInfoData)
};

struct BattleEntity : DataEntityBase {
    Ref<BattleInfoData> battleInfo;
    int64_t id = 0;
    int32_t battleType = 0, questId = 0, questPhase = 0;
    int64_t userId = 0, targetId = 0, followerId = 0;
    int32_t followerType = 0, rankingId = 0;
    int32_t seed = 0; // of the battle's random streams
    int32_t status = 0, commandSpellCnt = 0, commandSpellMax = 0, result = 0, eventId = 0, rankingEventId = 0;
    int32_t verifyMode = 0, questSelect = 0;
    List<Ref<CommandCodeInfo>> userCommandCode;

    Key getPrimarykey() const override { return key(id); }
    bool isVerifyActionLog() const { return verifyMode != 0; }
    bool isDefeatCount() const;
    // The quest that is played: a branch that the story chose, or the one that was asked for.
    int32_t getSelectableQuestPhase(Ref<QuestPhaseEntity>& phase) const;
    void GetQuestInvolvedEntitys(Ref<QuestEntity>& quest, Ref<QuestPhaseEntity>& phase) const;
    Ref<QuestPhaseEntity> GetQuestPhaseEntity();
    Ref<StageEntity> GetStageEntityAtWave(int32_t wave);
    Ref<CommandCodeInfo> getUserCommandCode(int64_t userCommandCodeId) const;
    REFLECTED(BattleEntity)

private:
    Ref<QuestPhaseEntity> questPhaseRow_;
    Ref<StageEntity> stageRow_;
    int32_t stageWave_ = 0;
};

class BattleMaster : public PlayerTable<BattleEntity> {};
}
