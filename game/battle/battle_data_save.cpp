// Saves the battle after each step, and restores it.
#include "engine/core/log.h"
#include "engine/core/record_pack.h"
#include "engine/device/preferences.h"
#include "game/battle/battle_action_log.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_save.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/net/wire/did_avi_zerev_evoz.h"

namespace game {
namespace {
// Copies the running battle into one record, packs it into the sealed store, and later rebuilds
// the battle from it. SaveTurnData writes the record. On the way back checkTurnData reads it into
// staged_, loadQuest uses it for the counters, cards, player side and skills, and
// loadSaveTurnNstage takes it out for the fields, enemies and random streams. They must run in
// that order, since the second needs staged_ and the third leaves it null. FormVersion is stored
// with the record, and a save with a different version is dropped, apart from the "Initial" mark.
constexpr const char* FormVersion = "0.6.17.1";
constexpr int64_t EndMask = 0x5A3C96E1D2784BF1; // tells an ended battle from a changed save

Preferences& store() { return Preferences::sealed(); }
Ids numbers(const List<uint8_t>& bytes) {
    Ids all = Ids::empty();
    for (uint8_t byte : bytes) all.add(byte);
    return all;
}
List<uint8_t> bytes(const Ids& numbers) {
    auto all = List<uint8_t>::empty();
    // Undoes numbers(): a byte 200 was widened to 200 and comes back as 200. A number outside 0 to
    // 255 would lose its higher bits here.
    for (int32_t number : numbers) all.add(uint8_t(number));
    return all;
}
// Finds the save whose index matches and removes it from the vector, so whatever remains
// afterwards belongs to nobody in the deck. Gives null when no save matches.
Ref<BattleServantData::SaveData> takeByIndex(std::vector<Ref<BattleServantData::SaveData>>& saves, int32_t index) {
    auto found = std::ranges::find_if(saves, [&](auto& saved) { return saved->index == index; });
    if (found == saves.end()) return nullptr;
    auto saved = *found;
    saves.erase(found);
    return saved;
}
// The order in which they stood decides between equal places.
void lineUpAsSaved(Servants& side, const List<Ref<BattleServantData::SaveData>>& saves) {
    if (!saves) return;
    std::ranges::stable_sort(side.own(), {}, [&](In<BattleServantData> combatant) {
        // The sort key is the place of the combatant in the saved list. With saved ids 3, 1, 2 and
        // a side standing 1, 2, 3 the keys are 1, 2, 0, which gives 3, 1, 2. Someone who is not in
        // the list gets its length as key and goes to the back.
        return std::ranges::find(saves, combatant->uniqueId, [](auto& saved) { return saved->uniqueId; }) -
               saves.begin();
    });
}
}

// The value is tied to the battle's id: for id 5 an ended battle gives 0x5A3C96E1D2784BF4, a
// running one 0.
int64_t BattleData::getBsate() const { return endbattleFlg ? battle_ent->id ^ EndMask : 0; }
// Computes the same value again and compares, so one made for another battle id leaves the flag
// false. battle_ent must be loaded first.
void BattleData::setBstate(int64_t bstate) { endbattleFlg = (battle_ent->id ^ EndMask) == bstate; }
// The count is raised before it is stored, so going from 1 to 2 stores 2.
void BattleData::SuccessContinue() { saveContinueCount(++continueCount); }

// Gathers the state into a fresh record, then writes it with the keys that checkTurnData examines.
// A field added here needs its counterpart in loadQuest or loadSaveTurnNstage to survive a
// restart.
void BattleData::SaveTurnData() {
    // castDeviceTest switches this off, so a test battle leaves an existing save untouched.
    if (!systemflg_autosave) return;
    auto save = make<SaveData>();
    save->initturn = initturn;
    save->wavecount = wavecount;
    save->turnCount = turnCount;
    save->totalTurnCount = totalTurnCount;
    save->globaltargetId = globaltargetId;
    save->criticalstars = criticalstars;
    save->totalCriticalstars = totalCriticalStars;
    save->addCriticalstars = addCriticalstars;
    save->subCriticalCount = subCriticalCount;
    save->prevCriticalstars = prevCriticalstars;
    save->isCalcCritical = isCalcCritical;
    save->commandCriticalArray = commandCriticalArray;
    save->p_entryid = p_entryid;
    save->e_entryid = e_entryid;
    save->history = comhistory;
    save->drop = droplist;
    save->shuffleIndex = shuffleindex;
    save->drawcard = draw_commandlist;
    save->shufflecard = p_shcmlist;
    save->allCards = p_cmlist;
    // The card lists are written out one by one, which loses the fact that they share cards with
    // p_cmlist. These places keep that link.
    save->cardPlaces = Ids::empty();
    // loadQuest walks the same four lists in this same order with one running counter, so a change
    // here must be made there too.
    for (auto& cards : {p_shcmlist, draw_commandlist, fixedCommands, canSelectCommands}) {
        for (auto& card : cards) {
            auto found = std::ranges::find(p_cmlist, card);
            // With p_cmlist A, B, C and a hand of C, A this adds 2 and 0. A card that p_cmlist
            // does not hold gets -1 and is later kept as it was read.
            save->cardPlaces.add(found == p_cmlist.end() ? -1 : int32_t(found - p_cmlist.begin()));
        }
    }
    save->fixedCommands = fixedCommands;
    save->canSelectCommands = canSelectCommands;
    save->canSelectCommandIndex = canSelectCommandIndex;
    save->doNotSelectCommandSvtIdList = doNotSelectCommandSvtIdList;
    save->voicePlayedList = Value::dictionary();
    for (auto& [svtId, played] : voicePlayedInfo) save->voicePlayedList.set(svtId, played);
    save->bstate = getBsate();
    save->typeTurn = int32_t(typeTurn);
    save->justDeadTargetId = justDeadTargetId;
    save->usedTurnArray = waveClearNeedTurn;
    save->waveKnockdownNums = waveKnockdownNums;
    save->loseBattleFlg = loseBattleFlg;
    save->winBattleNotRelatedSurvivalStatusFlg = winBattleNotRelatedSurvivalStatus;
    save->overwriteBgIndividuality = overwriteBgIndividuality;
    save->overrideBgmData = overrideBgmData;
    // The raw log bytes are stored as a list of numbers, and loadQuest narrows them again.
    save->logHeader_MP = numbers(actionLogManager->getHeaderRaw());
    save->logData_MP = numbers(actionLogManager->getDataRaw());
    save->maxEnemyUniqueID = maxEnemyUniqueID;
    save->maxEnemyIndex = maxEnemyIndex;
    save->progresslistflg = progresslistflg;
    save->usedEventMasterSkillDict = Value::dictionary();
    // The skill ids become text keys, 42 as "42", and loadQuest parses them back.
    for (auto& [skillId, count] : usedEventMasterSkillDict)
        save->usedEventMasterSkillDict.set(std::to_string(skillId), count);
    for (auto& entry : field_datalist) save->savefield_datalist.add(entry->getSaveData());
    save->savebgData = perf->getBgSaveData();
    // Without a generator the two counts keep the values of a new record.
    if (auto random = BattleRandom::Instance()) {
        save->randLogicCount = random->logicCount;
        save->randGutsCount = random->gutsCount;
    }
    save->master_infoId = save->master_skillTurn = save->master_sealedTurn = Ids::empty();
    // The three lists run in parallel: one position holds the id, charge and seal of the same
    // skill. loadQuest looks up the id and takes the turns from that position.
    for (auto& skill : masterSkillInfo) {
        save->master_infoId.add(skill->getInfoId());
        save->master_skillTurn.add(skill->chargeTurn);
        save->master_sealedTurn.add(skill->sealedTurn);
    }
    save->p_svlist_MP = save->e_svlist_MP = List<Ref<BattleServantData::SaveData>>::empty();
    for (auto& combatant : player_datalist) save->p_svlist_MP.add(combatant->getSaveData());
    for (auto& enemy : enemy_datalist) save->e_svlist_MP.add(enemy->getSaveData());
    save->enemyMasterSpellUseCnt = enemyMasterCommandSpellUseCnt;
    save->maxTurnDamage = maxTurnDamageInBattle;
    save->firstNpPlayUserSvtIdList = List<std::string>::empty();
    save->firstNpPlaySeqIdList = Ids::empty();
    // Two parallel lists again. The owner's id travels as text and is read back with strtoll, so
    // all 64 bits survive.
    for (auto& play : firstNpPlayList) {
        save->firstNpPlayUserSvtIdList.add(std::to_string(play.userSvtId));
        save->firstNpPlaySeqIdList.add(play.seqId);
    }

    // The record is packed to bytes and then turned into text by CatGame6; checkTurnData undoes
    // both in reverse.
    store().setText("DUEL", *DidAviZerevEvoz::CatGame6(messagePack::write(*save)));
    store().setInt("QUESTID", battle_ent->questId);
    store().setInt("IsDuelMessagePack", 1);
    store().setText("Version", FormVersion);
    // The presence of this key is what makes checkTurnData look for a save at all.
    store().setInt("SAVEKEY_", battle_ent->id);
    store().remove("Battle");
    saveWaveClearTurn(waveClearNeedTurn);
    store().save();
}

// Reads the save at once: one that cannot be read is none.
bool BattleData::checkTurnData() {
    // A record staged by an earlier call is dropped first, so a false result leaves nothing for
    // loadQuest to pick up.
    staged_ = nullptr;
    if (testMode) return false;
    auto battle = table<BattleMaster>().getSingleEntity();
    if (store().has("SAVEKEY_")) {
        auto version = store().getText("Version");
        if (version == "Initial") return false; // set up, nothing played yet
        // The save must have this version and belong to the quest of the current battle entity.
        // Otherwise control falls through to the removal below.
        if (version == FormVersion && battle && store().has("QUESTID") &&
            store().getInt("QUESTID") == battle->questId) {
            try {
                // On success the record stays in staged_ for loadQuest, so the text is decoded
                // once.
                staged_ =
                    messagePack::readRecord<SaveData>(DidAviZerevEvoz::MouseGame6ForMsgPack(store().getText("DUEL")));
                return true;
            } catch (const std::exception& failure) {
                // After the warning the code goes on to the removal, just as for a save that does
                // not fit.
                engine::log::warn(std::string("the saved battle cannot be read: ") + failure.what());
            }
        }
    }
    // Without the key the next check finds no save and does not try this one again. The "Initial"
    // case returned earlier and keeps its key.
    store().remove("SAVEKEY_");
    store().save();
    return false;
}

void BattleData::loadQuest() {
    // Must come before the copying below, because it sets the wave, turns, stars and flags back to
    // zero and makes new wave lists.
    commonQuestLoad();
    // Reached without a successful checkTurnData, this throws instead of starting from zeroed
    // counters.
    if (!staged_) throwMissing("saved battle");
    auto& save = *staged_;
    initturn = save.initturn;
    wavecount = save.wavecount;
    turnCount = save.turnCount;
    totalTurnCount = save.totalTurnCount;
    globaltargetId = save.globaltargetId;
    criticalstars = save.criticalstars;
    totalCriticalStars = save.totalCriticalstars;
    addCriticalstars = save.addCriticalstars;
    subCriticalCount = save.subCriticalCount;
    prevCriticalstars = save.prevCriticalstars;
    commandCriticalArray = save.commandCriticalArray;
    p_entryid = save.p_entryid;
    e_entryid = save.e_entryid;
    if (save.usedTurnArray)
        waveClearNeedTurn = save.usedTurnArray;
    else
        SetUsedTurn();
    // When the record lacks the list, the zeroed one from commonQuestLoad stays, with an entry per
    // wave.
    if (save.waveKnockdownNums) waveKnockdownNums = save.waveKnockdownNums;
    loseBattleFlg = save.loseBattleFlg;
    winBattleNotRelatedSurvivalStatus = save.winBattleNotRelatedSurvivalStatusFlg;
    overwriteBgIndividuality = save.overwriteBgIndividuality;
    overrideBgmData = save.overrideBgmData;
    continueCount = std::max(1, loadContinueCount()); // none is kept before the first continue
    auto orEmpty = [](const Cards& cards) { return cards ? cards : Cards::empty(); };
    shuffleindex = save.shuffleIndex;
    draw_commandlist = orEmpty(save.drawcard);
    p_shcmlist = orEmpty(save.shufflecard);
    p_cmlist = orEmpty(save.allCards);
    fixedCommands = orEmpty(save.fixedCommands);
    canSelectCommands = orEmpty(save.canSelectCommands);
    canSelectCommandIndex = save.canSelectCommandIndex;
    // One counter runs through all four lists. With two shuffled and five drawn cards, places 0
    // and 1 belong to the first list and 2 to 6 to the second.
    size_t next = 0;
    for (auto* cards : {&p_shcmlist, &draw_commandlist, &fixedCommands, &canSelectCommands}) {
        for (auto& card : cards->own()) {
            // A missing or short list of places yields -1, which leaves the card as it was read.
            int32_t place = save.cardPlaces && next < save.cardPlaces.size() ? save.cardPlaces[next++] : -1;
            // Puts the very card of p_cmlist back into the list, so that a change to it shows in
            // both.
            if (place >= 0) card = p_cmlist[size_t(place)];
        }
    }
    doNotSelectCommandSvtIdList = save.doNotSelectCommandSvtIdList ? save.doNotSelectCommandSvtIdList : Ids::empty();
    voicePlayedInfo.clear();
    if (save.voicePlayedList) {
        for (auto& [svtId, played] : save.voicePlayedList.members()) voicePlayedInfo.set(svtId, played.asInt());
    }
    // Needs battle_ent, which commonQuestLoad has set.
    setBstate(save.bstate);
    // A number other than that of ENEMY counts as the player's turn.
    typeTurn = save.typeTurn == int32_t(TYPETURN::ENEMY) ? TYPETURN::ENEMY : TYPETURN::PLAYER;
    justDeadTargetId = save.justDeadTargetId;
    maxEnemyUniqueID = save.maxEnemyUniqueID;
    maxEnemyIndex = save.maxEnemyIndex;
    progresslistflg = save.progresslistflg;
    comhistory = save.history ? save.history : List<Ref<CommandHistory>>::empty();
    droplist = save.drop ? save.drop : List<Ref<BattleDropItem>>::empty();
    if (save.logHeader_MP) actionLogManager->setHeader(bytes(save.logHeader_MP));
    if (save.logData_MP) actionLogManager->setData(bytes(save.logData_MP));

    player_datalist = Servants::empty();
    // A working copy: takeByIndex empties it bit by bit, while the list in the record stays whole
    // for lineUpAsSaved.
    auto saves = save.p_svlist_MP ? save.p_svlist_MP.items() : std::vector<Ref<BattleServantData::SaveData>>();
    for (auto& member : battle_info->myDeck->svts) {
        auto combatant = make<BattleServantData>();
        // Deck ids count from 1 and saved indexes from 0, so member 1 takes the save with index 0.
        // If there is none, null is passed, as initQuest does for a new battle.
        combatant->setServantData(member, battle_ent, Follower::Type(battle_ent->followerType),
                                  takeByIndex(saves, member->id - 1));
        combatant->loadTransformServant(*this);
        if (getServantIndex(false, combatant->uniqueId) != -1) perf->preLoadServantSet(combatant);
        player_datalist.add(combatant);
    }
    // The loop added them in deck order. This brings back the order they had when the battle was
    // saved.
    lineUpAsSaved(player_datalist, save.p_svlist_MP);
    playerFieldStatus = make<PlayerFieldStatus>();
    enemyFieldStatus = make<EnemyFieldStatus>();
    if (save.savebgData) perf->setBgSaveData(save.savebgData);

    // Builds the skills anew with their turns at zero, so the saved turns can go in only after
    // this.
    loadMasterSkill();
    loadBoostSkill();
    for (auto& skill : masterSkillInfo) {
        for (size_t i = 0; !skill->isPassive && save.master_infoId && i < save.master_infoId.size(); ++i) {
            // Matched by id and not by position. The loop does not stop at a match, so of two
            // entries with the same id the later one counts.
            if (save.master_infoId[i] != skill->getInfoId()) continue;
            skill->chargeTurn = save.master_skillTurn[i];
            if (save.master_sealedTurn) skill->sealedTurn = save.master_sealedTurn[i];
        }
    }
    // An empty dictionary leaves the zero counts that loadMasterSkill has just set.
    if (save.usedEventMasterSkillDict && !save.usedEventMasterSkillDict.members().empty()) {
        usedEventMasterSkillDict.clear();
        for (auto& [skillId, count] : save.usedEventMasterSkillDict.members())
            usedEventMasterSkillDict.set(int32_t(std::strtol(skillId.c_str(), nullptr, 10)), int32_t(count.asInt()));
    }
    if (p_cmlist.isEmpty()) createCommandCard(); // an older save
    SetSavedCommandCardBuffData();
}
// Hands the buff data of its owner to each card; a card whose owner is not found is left alone.
// The player side must already be built and the cards linked, so loadQuest calls this last.
void BattleData::SetSavedCommandCardBuffData() {
    for (auto& cards : {p_cmlist, draw_commandlist, p_shcmlist, fixedCommands, canSelectCommands}) {
        for (auto& card : cards) {
            if (auto owner = getServantData(card->uniqueId)) card->SetBattleBuffData(owner->BuffData());
        }
    }
}

void BattleData::loadSaveTurnNstage() {
    // Moves the record out and leaves staged_ null. A second call would need a new checkTurnData
    // first.
    auto save = std::exchange(staged_, nullptr);
    loadStageData();
    changeBgId = 0; // the ground and its traits are as they were
    leaderDown = false;
    for (size_t i = 0; save->savefield_datalist && i < std::min(field_datalist.size(), save->savefield_datalist.size());
         ++i)
        field_datalist[i]->setSaveData(save->savefield_datalist[i]);

    // Shared by the enemies of the deck and those summoned later. leaderDown is not in the record
    // but worked out here from a leader who is dead.
    auto restore = [&](const Ref<BattleServantData>& enemy) {
        enemy->loadTransformServant(*this);
        if (enemy->isDeadAnimation() && enemy->isLeader) leaderDown = true;
        // An enemy already dead and not waiting to die needs no preloading, nor does one without a
        // place on the field.
        if ((!enemy->isDeadAnimation() || enemy->isDeadWait()) && getServantIndex(true, enemy->uniqueId) != -1) {
            perf->preLoadServantSet(enemy);
            enemy->isAddition = false;
        }
    };
    enemy_datalist = Servants::empty();
    auto saves = save->e_svlist_MP ? save->e_svlist_MP.items() : std::vector<Ref<BattleServantData::SaveData>>();
    // The deck is that of the wave restored by loadQuest.
    for (auto& member : battle_info->getEnemyDeck(wavecount)->svts) {
        auto enemy = make<BattleServantData>();
        enemy->setServantData(member, battle_ent, Follower::Type::NONE, takeByIndex(saves, member->id - 1));
        enemy->setEnemy();
        restore(enemy);
        enemy_datalist.add(enemy);
    }
    CheckMultiTargetBattle(true);
    for (auto& summoned : saves) { // who is left came in during the wave
        // index + 1 undoes the shift used for deck members: a save with index 6 belongs to id 7.
        restore(createSummonEnemyServantData(summoned->uniqueId, summoned->index + 1, summoned->summonNpcId, summoned));
    }
    lineUpAsSaved(enemy_datalist, save->e_svlist_MP);

    enemyMasterCommandSpellUseCnt = save->enemyMasterSpellUseCnt;
    maxTurnDamageInBattle = save->maxTurnDamage;
    firstNpPlayList.clear();
    for (size_t i = 0; save->firstNpPlaySeqIdList && i < save->firstNpPlaySeqIdList.size(); ++i) {
        auto& owner = save->firstNpPlayUserSvtIdList[i];
        firstNpPlayList.push_back({std::strtoll(owner.c_str(), nullptr, 10), save->firstNpPlaySeqIdList[i]});
    }

    // The streams stand where they stood, whatever was drawn while the battle was built again.
    if (auto random = BattleRandom::Instance()) {
        // Seeds first and sets the counts afterwards, then adjusts the generator to them.
        BattleRandom::setSeed(battle_ent->seed);
        random->logicCount = save->randLogicCount;
        random->gutsCount = save->randGutsCount;
        BattleRandom::adjustment();
    }
}

// Up again after a defeat: whoever began comes back, whole.
void BattleData::procPlayerContinue(bool isProgress) {
    // Everyone leaves the field first, so a combatant who had come in from the bench does not keep
    // the entry mark.
    for (auto& combatant : player_datalist) combatant->isEntry = false;
    p_entryid = {-1, -1, -1}; // a place that nobody had is taken from the bench, as when the battle began
    for (size_t slot = 0; slot < p_entryid.size(); ++slot) {
        for (auto& combatant : player_datalist) {
            // The index decides the slot. If only indexes 0 and 2 exist, the middle slot stays -1.
            if (combatant->index != int32_t(slot)) continue;
            p_entryid[slot] = combatant->uniqueId;
            combatant->isEntry = true;
        }
    }
    // Runs over the bench too, and after the slots are filled, so the combatants see the new
    // line-up.
    for (auto& combatant : player_datalist) combatant->setContinue(*this);
    logic->updateFieldBuff();
    renewDeck();
    if (!isProgress) {
        initturn = 1;
        ++turnCount;
        setProgresslist(false); // also for whoever closes the game now
    }
    logic->drawCommand();
    SetUsedTurn();
    actionLogManager->addLogContinue();
    // Comes last so that the save holds the new cards, the turn and the log entry of the continue.
    SaveTurnData();
}
}
