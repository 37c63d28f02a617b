// Builds a battle from the server's setup, and answers what its quest, phase and stage say.
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_behavior.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/story/script_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_quest.h"

namespace game {
using Flag = QuestEntity::Flag;

// Builds the starting state of a battle and answers questions from its quest, phase and stage
// rows. Initialize clears the state first. commonQuestLoad then fetches the battle entity and its
// rows, both for a new battle through initQuest and for a resumed one through loadQuest. initQuest
// goes on to make the player side, the deck and the skills. The getters at the end pass their
// questions on to those rows, so they rely on commonQuestLoad having run; getGroundNo has a
// fallback for a missing phase row.
BattleData* BattleData::Instance() { return world().find<BattleData>(); }

void BattleData::Initialize() {
    // The state machine is optional, and so is the root one; the rest of the reset does not depend
    // on either.
    if (fsm) {
        fsm->set("CommandFSM", perf->commandObject());
        fsm->set("Logic", &logic->gameObject());
        fsm->set("Performance", &perf->gameObject());
        if (rootfsm) fsm->set("RootFSM", &rootfsm->gameObject());
        fsm->set("UIFSM", perf->statusObject());
    }
    p_maxcommand = 3;
    // -1 stands for no target, and for an empty place in the entry lists below.
    globaltargetId = -1;
    wavecount = 0;
    turnCount = 1;
    lockTargetIdList = Ids::empty();
    criticalstars = countEnemyAttack = initturn = 0;
    maxTurnDamageInBattle = totalDamageInTurn = 0;
    voicePlayedInfo.clear();
    changePhaseNotify = make<ChangeBattlePhaseNotify>();
    // The skill lists are emptied here. loadMasterSkill and loadBoostSkill just append, so running
    // them twice without this would double the entries.
    masterSkillInfo = Skills::empty();
    boostSkillInfo = List<Ref<BattleBoostItemInfoData>>::empty();
    p_entryid = {-1, -1, -1};
    e_entryid = {-1, -1, -1};
    setResultNone();
    comhistory = List<Ref<CommandHistory>>::empty();
    droplist = List<Ref<BattleDropItem>>::empty();
    p_shcmlist = draw_commandlist = Cards::empty();
    enemy_datalist = Servants::empty();
    loadSkipSkillConf();
    loadHighSpeedMode();
    loadTdConstantVelocity();
    loadSkipDead();
}
// The camera is handed over separately from the objects set in Initialize, and is ignored when
// there is no state machine.
void BattleData::loadFsmCameraObject(GameObject* camera) {
    if (fsm) fsm->set("CameraFSM", camera);
}

void BattleData::commonQuestLoad() {
    battle_ent = table<BattleMaster>().getSingleEntity();
    // Both managers share one interface, so the callers can log without asking whether this
    // battle's log is to be verified.
    if (battle_ent->isVerifyActionLog())
        actionLogManager = make<BattleActionLogManager>();
    else
        actionLogManager = make<BattleActionLogManagerNOP>();
    battle_info = battle_ent->battleInfo;
    commandCodeInfos = battle_ent->userCommandCode;
    // Fills both rows by reference. The quest row is then exchanged for its detailed form, which
    // the flag checks below read.
    battle_ent->GetQuestInvolvedEntitys(quest_ent, questphase_ent);
    quest_ent = quest_ent->GetPhaseDetailedEntity();
    ScriptManager::SetSelectBranchIndex(battle_ent->questSelect);
    BattleRandom::setSeed(battle_ent->seed);
    checkTutorialData();
    wavecount = turnCount = totalTurnCount = criticalstars = 0;
    // Waves count from 0, so a last wave of 2 needs three entries.
    waveClearNeedTurn = Ids::sized(size_t(getLastWave() + 1));
    waveKnockdownNums = Ids::sized(size_t(getLastWave() + 1));
    leaderDown = endbattleFlg = loseBattleFlg = winBattleNotRelatedSurvivalStatus = false;
    // Needs the detailed quest row, as does the retry check after it.
    InitGender(quest_ent->HasFlag(Flag::CHANGE_MASTERS));
    isRetryable = IsRetryableQuestPhase();
}
// Sets the gender used in this battle, swapped if the quest asks for it: 3 - 1 is 2 and 3 - 2 is
// 1. With a swap asked for and another value stored, battleGenderType stays as it was.
void BattleData::InitGender(bool isChange) {
    int32_t gender = UserGameMaster::getSelfUserGame()->genderType;
    if (!isChange)
        battleGenderType = gender;
    else if (gender == 1 || gender == 2)
        battleGenderType = 3 - gender;
}
// Goes through the reasons against a retry one by one, the general switch first. What passes them
// all still depends on the closing time of the quest.
bool BattleData::IsRetryableQuestPhase() {
    if (ConstantMaster::getValue("FLAG_BATTLE_RETRY_UNAVAILABLE") > 0 || quest_ent->HasFlag(Flag::NOT_RETRIEVABLE))
        return false;
    // Boost items stand in the way only in a quest of the friend point kind.
    if (!battle_info->getBattleBoostItemList(flg_resumebattle).isEmpty() && IsFriendChocolateQuest()) return false;
    auto phases = table<QuestPhaseMaster>().getList(getQuestId());
    // The number of phases must equal the current phase, so of three phases only the third can
    // qualify. A quest that closes once cleared cannot either.
    if (int32_t(phases.size()) != getPhase() || quest_ent->getAfterClear() == int32_t(QuestEntity::enAfterClear::CLOSE))
        return false;
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), getQuestId());
    // The player must have cleared the quest at least once.
    if (!played || played->getClearNum() <= 0) return false;
    int64_t now = serverTime(), end = quest_ent->GetEndTime(false);
    // An end of 0 means no end. With an end at 1000 the quest is open at 999 and closing at 1000.
    bool isClosing = end > 0 && end - now < 1;
    // A player's own record that has not expired outweighs a closing quest.
    return played->IsNotExpired() || !isClosing;
}

// Rewrites the first member of both decks to the servant under test. It changes the setup data
// itself, so it has to run before initQuest makes combatants from it.
void BattleData::castDeviceTest() {
    constexpr int32_t FirstVersion = 101, NobodyFalls = 1'000'000;
    int32_t svtId = testMode->servantId;
    auto& devices = table<ServantTreasureDvcMaster>();
    auto device = devices.getEntityFromId(svtId, 1, FirstVersion);
    // If the exact row is missing, a row found by the servant alone will do. With neither, the
    // device id below becomes 0.
    if (!device) device = devices.getEntityFromSvtIdOnly(svtId);
    for (auto& deck : {battle_info->myDeck, battle_info->getEnemyDeck(0)}) {
        auto& member = *deck->svts[0];
        auto& fighter = *battle_info->getUserServantFromID(member.userSvtId, member.userId);
        member.name.clear();
        fighter.svtId = svtId;
        fighter.limitCount = testMode->limitCount;
        fighter.dispLimitCount = fighter.commandCardLimitCount = fighter.iconLimitCount = fighter.portraitLimitCount =
            fighter.overwriteSvtId = fighter.npcSvtClassId = 0; // as he is himself
        fighter.treasureDeviceId = device ? device->treasureDeviceId : 0;
        fighter.treasureDeviceLv = 1;
        fighter.hp = NobodyFalls;
        fighter.chargeTurn = 0; // an enemy may use it at once
    }
    // SaveTurnData returns at once while this is false.
    systemflg_autosave = false; // there is nothing to go on with
}
void BattleData::initQuest() {
    commonQuestLoad();
    if (testMode) castDeviceTest();
    player_datalist = Servants::empty();
    for (auto& member : battle_info->myDeck->svts) {
        auto combatant = make<BattleServantData>();
        // The empty reference says that there is no saved state. loadQuest passes the saved one in
        // this place.
        combatant->setServantData(member, battle_ent, Follower::Type(battle_ent->followerType),
                                  Ref<BattleServantData::SaveData>());
        // Ids 1 to 3 start on the field in slots 0 to 2; id 4 and above wait on the bench and are
        // not preloaded here.
        if (member->id <= 3) {
            p_entryid[size_t(member->id - 1)] = member->getUniqueID();
            combatant->isEntry = true;
            perf->preLoadServantSet(combatant);
        }
        player_datalist.add(combatant);
    }
    // The gauge starts at the full value of one line, so the device under test is ready in the
    // first turn.
    if (testMode) player_datalist[0]->np = player_datalist[0]->lineMaxNp;
    playerFieldStatus = make<PlayerFieldStatus>();
    enemyFieldStatus = make<EnemyFieldStatus>();
    // Comes after the combatants are made, since the deck is drawn up from them.
    renewDeck();
    loadMasterSkill();
    loadBoostSkill();
    SetUsedTurn();
}
// Lengthens the charge of the outfit's skills by the delay of the phase row. Other types are
// passed over, and masterSkillInfo must have been filled before.
void BattleData::AddMasterSkillDelayIfNeeded() {
    int32_t delay = questphase_ent->GetMasterSkillDelay();
    for (auto& skill : masterSkillInfo) {
        if (skill->type == BattleSkillInfoData::TYPE::MASTER_EQUIP) skill->TurnExtendForDelay(delay, 999);
    }
}

// ---- what the rows say
int32_t BattleData::getQuestId() const { return questphase_ent->questId; }
int32_t BattleData::getPhase() const { return questphase_ent->phase; }
// Follows wavecount, so the getters built on it can answer differently in the next wave.
Ref<StageEntity> BattleData::getStageEntity() const { return battle_ent->GetStageEntityAtWave(wavecount); }
Ref<CommandCodeInfo> BattleData::getUserCommandCode(int64_t userCommandCodeId) const {
    return battle_ent->getUserCommandCode(userCommandCodeId);
}
// The fallback is passed along to the row, for a key its script does not hold.
int32_t BattleData::getQuestPhaseScript(std::string_view key, int32_t fallback) const {
    return questphase_ent->getScriptIntParam(key, fallback);
}
int32_t BattleData::getGroundNo() const {
    // Lets the ground be asked for before a quest is loaded.
    if (!questphase_ent) return 80200;
    return table<QuestBehaviorMaster>().getBattleBg(getQuestId(), getPhase(), questphase_ent->battleBgId);
}
int32_t BattleData::getGroundType() const { return questphase_ent->battleBgType; }
int32_t BattleData::getResultBgmId(int32_t fallback) const { return questphase_ent->getResultBgmId(fallback); }
bool BattleData::getFadeOutBgmBeforeMovie() const { return questphase_ent->getFadeOutBgmBeforeMovie(); }
int32_t BattleData::getLeave(int32_t fallback) const { return questphase_ent->getLeave(fallback); }
Ids BattleData::getResultEnemyVoiceIds() const { return questphase_ent->getResultEnemyVoiceIds(); }
Ids BattleData::getEventGroupIds() const { return questphase_ent->getEventGrounpIds(); }
int32_t BattleData::GetGimmickId() const { return questphase_ent->GetGimmickId(); }
int32_t BattleData::GetGimmickSvtId() const { return questphase_ent->GetGimmickSvtId(); }
Ids BattleData::GetReelIconArray() const { return questphase_ent->GetReelIconIdArray(); }
Ids BattleData::GetGimmickSkillRateArray() const { return questphase_ent->GetGimmickSkillRateArray(); }
Ids BattleData::GetGimmickSkillIdArray() const { return questphase_ent->GetGimmickSkillIdArray(); }
Ids BattleData::GetGimmickAnimTypeArray() const { return questphase_ent->GetGimmickAnimTypeArray(); }
List<std::string> BattleData::GetGimmickStartVoiceArray() const { return questphase_ent->GetGimmickStartVoiceArray(); }
List<Value> BattleData::GetGimmickResultVoiceArray() const { return questphase_ent->GetGimmickResultVoiceArray(); }
int32_t BattleData::GetFinishEffectId() const { return questphase_ent->GetFinishEffectId(); }
int32_t BattleData::getTurnSituationType() const { return questphase_ent->getTurnSituationType(); }
int32_t BattleData::getSpecialShadowEffectId() const { return questphase_ent->getSpecialShadowEffectId(); }
Ids BattleData::GetShadowOffSvtIds() const { return questphase_ent->GetShadowOffSvtIds(); }
bool BattleData::IsDeckNoUserSvt() const { return quest_ent->HasFlag(Flag::SUPPORT_ONLY_FORCE_BATTLE); }
Ids BattleData::GetMultiEffectIds() const { return getStageEntity()->GetMultiEffectIds(); }
int32_t BattleData::GetEffectSvtId() const { return getStageEntity()->GetEffectSvtId(); }
Ids BattleData::GetCutInSvtIds(bool isEnemy) const { return getStageEntity()->GetCutInSvtIds(isEnemy); }
// The row holds a number, and 1 alone counts as off.
bool BattleData::IsStartBgmOff() const { return getStageEntity()->GetStartBgmOffFlag() == 1; }
int32_t BattleData::GetEffectBgmId() const { return getStageEntity()->GetEffectBgmId(); }
int32_t BattleData::getStartBattleAssetId() const { return getStageEntity()->getStartBattleAssetId(); }
bool BattleData::disableSystemFadeStartBattle() const { return getStageEntity()->disableSystemFadeStartBattle(); }
}
