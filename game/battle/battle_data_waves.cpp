// Waves, enemies that are summoned, and enemies that consist of several parts.
#include "engine/core/world.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/enemy_mst_battle.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/userdata/user_quest.h"

namespace game {
// Sets up a wave: the stage's rules first, then the enemies, then what needs the full list of
// them. wavecount must already be this wave, because CheckMultiTargetBattle() looks up the deck by
// wavecount and not by the argument.
void BattleData::loadNstage(int32_t wave) {
    e_entryid = {-1, -1, -1};
    loadStageData();
    leaderDown = endbattleFlg = loseBattleFlg = winBattleNotRelatedSurvivalStatus = isMultiTargetBattle = false;
    // The player's combatants are carried over and only prepared again, whereas the enemies are
    // built from the deck.
    for (auto& combatant : player_datalist) combatant->setInitBattle();
    enemy_datalist = Servants::empty();
    for (auto& member : battle_info->getEnemyDeck(wave)->svts) {
        auto enemy = make<BattleServantData>();
        enemy->setServantData(member, battle_ent, Follower::Type::NONE, Ref<BattleServantData::SaveData>());
        enemy->setEnemy();
        enemy->setInitBattle();
        // Places in the deck count from 1: the first three stand on the field, so place 2 goes to
        // e_entryid[1]. From place 4 on they wait in enemy_datalist without a slot.
        if (member->id <= 3) {
            // The first enemy on the field becomes the target, but only while none is set;
            // setNextStage() puts the -1 there.
            if (globaltargetId == -1) globaltargetId = member->getUniqueID();
            e_entryid[size_t(member->id - 1)] = member->getUniqueID();
            enemy->isEntry = true;
            perf->preLoadServantSet(enemy);
        }
        enemy_datalist.add(enemy);
    }
    // Runs after the loop, when the waiting enemies are in the list as well.
    logic->actEnemyPtPassiveSkill(0, false);
    CheckMultiTargetBattle(false);
}
void BattleData::loadStageData() {
    auto stage = getStageEntity();
    limitTurnCount = stage->getLimitTurn();
    limitAct = stage->getLimitAct();
    stateshowturn = stage->getShowTurnState();
    turnEffect = stage->getTurnEffect(limitTurnCount);
    turnEffectType = stage->getTurnEffectType();
    turnElapsedEndBattleFlag = stage->getTurnElapsedEndBattleFlag();
    isTurnElapsedEndBattle = false;
    changeBgId = stage->getChangeBgId();
    changeBgType = stage->getChangeBgType();
    enemyAppearValid = {true, true, true};
    // Slots count from 1 in the stage's data, so 3 closes enemyAppearValid[2]. getFieldSpace()
    // then doesn't offer that slot while it is empty.
    for (int32_t slot : stage->getNoEntryIds()) enemyAppearValid[size_t(slot - 1)] = false;
    field_datalist = List<Ref<BattleFieldData>>::empty();
    if (auto entries = stage->getFieldAis()) {
        for (auto& entry : entries) {
            // The size before adding serves as the entry's number, so they run 0, 1, 2.
            field_datalist.add(make<BattleFieldData>(int32_t(field_datalist.size()), entry));
        }
    }
    enemyActCount = stage->getEnemyActCount();
    int32_t commander = stage->getEnemyMasterBattleId();
    // A commander who stays on from the wave before keeps its count of used spells; another one
    // starts at 0. This has to come before enemyMasterInfo is replaced, since it compares with the
    // old one.
    if (!enemyMasterInfo || enemyMasterInfo->id != commander) enemyMasterCommandSpellUseCnt = 0;
    enemyMasterInfo = table<EnemyMstBattleMaster>().getEntityFromId(commander);
    maxTurnDamageRecord = table<UserQuestRecordMaster>().GetMaxTurnDamage(userId(), battle_ent->questId);
}
void BattleData::setNextStage() {
    ++wavecount;
    // The turns are added before the count is cleared: waves of 3 and 2 turns make 5 in total.
    totalTurnCount += turnCount;
    turnCount = initturn = 0;
    globaltargetId = -1;
    lockTargetIdList = Ids::empty();
    // 0 makes getNextUniqueID() and getNextNextIndex() read their starting numbers from the setup
    // again.
    maxEnemyUniqueID = maxEnemyIndex = 0;
    overrideBgmData = {};
    world().clock.scale = systemflg_acceleration;
}
// A battle that its turn limit has ended has no next wave, even if the setup holds more.
bool BattleData::existsNextBattle() const { return wavecount < getLastWave() && !isTurnElapsedEndBattle; }
int32_t BattleData::getLastWave() const { return battle_info->getLastWave(); }
// Belongs before setNextStage(), which moves wavecount on and clears turnCount.
void BattleData::SetUsedTurn() { waveClearNeedTurn[size_t(wavecount)] = turnCount; }

// ---- summons
Ref<BattleServantData> BattleData::createSummonEnemyServantData(int32_t uniqueId, int32_t index, int32_t npcId,
                                                                const Ref<Record>& saved) {
    // The setup's own record stays as it is: the same enemy can be summoned again.
    auto member = make<BattleDeckServantData>(*battle_info->getSummonServantData(npcId));
    member->uniqueId = uniqueId;
    member->id = index;
    auto enemy = make<BattleServantData>();
    enemy->setServantData(member, battle_ent, Follower::Type::NONE, saved.as<BattleServantData::SaveData>());
    enemy->setEnemy();
    if (saved) { // it knows what the wave has done to it, and may have taken another form
        enemy->summonNpcId = npcId;
    } else {
        enemy->setSummonNpc();
        enemy->setInitBattle();
    }
    enemy_datalist.add(enemy);
    return enemy;
}
int32_t BattleData::getNextUniqueID() {
    // 0 means not read yet. Counting goes on from the setup's last id, so after 7 the summoned
    // enemies get 8, 9 and so on.
    if (maxEnemyUniqueID == 0) maxEnemyUniqueID = battle_info->getLastUniqueID();
    return ++maxEnemyUniqueID;
}
int32_t BattleData::getNextNextIndex() {
    if (maxEnemyIndex == 0) {
        auto& members = battle_info->getEnemyDeck(wavecount)->svts;
        // Starts from the place of the deck's last member, so the wave's deck must not be empty.
        // With 5 as its last place the first summoned enemy gets 6.
        maxEnemyIndex = members[members.size() - 1]->id;
    }
    return ++maxEnemyIndex;
}
// Counts the places free for a newcomer on the actor's own side and gives the first of them in
// targetIndex, or -1. With enemy slots {-1, 7, -1}, the first one closed and 7 alive, the count is
// 1 and targetIndex 2.
int32_t BattleData::getFieldSpace(int32_t actId, int32_t& targetIndex) const {
    targetIndex = -1;
    int32_t count = 0;
    bool isPlayer = isPlayerID(actId);
    auto& slots = getEntryIdArray(!isPlayer);
    for (size_t i = 0; i < slots.size(); ++i) {
        bool isFree = isPlayer || enemyAppearValid[i];
        if (slots[i] != -1) {
            auto standing = getServantData(slots[i]);
            // An occupied slot is free only if its holder is unknown, or is dead and
            // isDeadAnimation() holds. The actor's own slot doesn't count, whatever its state.
            isFree = slots[i] != actId && (!standing || (!standing->isAlive(false) && standing->isDeadAnimation()));
        }
        if (isFree && count++ == 0) targetIndex = int32_t(i);
    }
    return count;
}

// ---- parts
void BattleData::CheckMultiTargetBattle(bool isResume) {
    for (auto& member : battle_info->getEnemyDeck(wavecount)->svts) { // as it began: its core may have another form
        if (!member->isMultiTargetCore()) continue;
        isMultiTargetBattle = true;
        // A resumed battle keeps the target that it had; a new wave aims at the core, in place of
        // the first enemy that loadNstage() chose.
        if (!isResume) globaltargetId = member->getUniqueID();
        perf->assembleParts();
        return;
    }
}
Ref<BattleServantData> BattleData::getPart(MULTI_TARGET_POS position) const {
    if (!isMultiTargetBattle) return nullptr;
    // Goes by the enemies as they are now, unlike the check above, which reads the deck. Gives
    // null if no enemy holds that position.
    for (auto& enemy : enemy_datalist) {
        if ((position == MULTI_TARGET_POS::UP && enemy->isMultiTargetUp()) ||
            (position == MULTI_TARGET_POS::CORE && enemy->isMultiTargetCore()) ||
            (position == MULTI_TARGET_POS::UNDER && enemy->isMultiTargetUnder()))
            return enemy;
    }
    return nullptr;
}
}
