// Who takes part, who stands where, and whom the player aims at.
#include "game/battle/battle_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_stage.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
namespace {
// Keeps track of the combatants of both sides. player_datalist and enemy_datalist hold everybody,
// while p_entryid and e_entryid hold the unique ids of those in the field, slot by slot; the
// lookups and lists here are built from these two sources. isEntry marks who is in the field, so
// the bench is whoever lacks it, and raise brings the flag back in line with the slots.
// globaltargetId is the enemy aimed at, to which many lists shrink in a multi-target battle when
// only targets are asked for. Damage passes through here to feed the turn record.
Ref<BattleServantData> findById(const Servants& list, int32_t id) {
    for (auto& combatant : list) {
        if (combatant->uniqueId == id) return combatant;
    }
    return nullptr;
}
Ids idsOf(const Servants& list, bool isWithoutDead) {
    Ids ids = Ids::empty();
    for (auto& combatant : list) {
        // isDead() decides here, whereas the bench and the checks for survivors ask
        // isAlive(false).
        if (!isWithoutDead || !combatant->isDead()) ids.add(combatant->uniqueId);
    }
    return ids;
}
// Drops empty slots and closes the gaps, so a position in the result is no longer a slot: {101,
// -1, 103} becomes {101, 103}.
Ids occupied(const Ids& slots) {
    Ids ids = Ids::empty();
    for (int32_t id : slots) {
        if (id > 0) ids.add(id);
    }
    return ids;
}
// Reorders the given list itself. Being stable, it leaves combatants of equal deck index in their
// former order.
void sortByPlace(Servants& list) {
    std::stable_sort(list.own().begin(), list.own().end(),
                     [](auto& a, auto& b) { return a->getDeckIndex() < b->getDeckIndex(); });
}
}

Ref<BattleServantData> BattleData::getPlayerServantData(int32_t id) const { return findById(player_datalist, id); }
Ref<BattleServantData> BattleData::getEnemyServantData(int32_t id) const { return findById(enemy_datalist, id); }
Ref<BattleServantData> BattleData::getServantData(int32_t uniqueId) const {
    auto player = getPlayerServantData(uniqueId);
    // The player's side is searched first and would win if both sides had the same id.
    return player ? player : getEnemyServantData(uniqueId);
}
int32_t BattleData::getServantId(int32_t uniqueId) const {
    auto combatant = getServantData(uniqueId);
    return combatant ? combatant->getSvtId() : -1;
}
// -1 counts as the player's side, which also steers checkAliveOther.
bool BattleData::isPlayerID(int32_t id) const { return id == -1 || getPlayerServantData(id); }
bool BattleData::isEnemyID(int32_t id) const { return bool(getEnemyServantData(id)); }
Ref<BattleServantData> BattleData::getEnemyServantDataFromNpcId(int32_t npcId) const {
    if (npcId == 0) return nullptr; // whom nobody has numbered
    for (auto& enemy : enemy_datalist) {
        // The fallen are passed over, so a number can be found again in another living enemy that
        // bears it.
        if (enemy->deckSvt && enemy->deckSvt->npcId == npcId && enemy->isAlive(false)) return enemy;
    }
    return nullptr;
}
Ref<BattleServantData> BattleData::getTopFieldPlayerServant() const {
    for (int32_t id : occupied(p_entryid)) {
        if (auto combatant = getPlayerServantData(id)) return combatant;
    }
    // With nobody in the field the first of the list stands in, so player_datalist must not be
    // empty.
    return player_datalist[0];
}

// ---- slots
int32_t BattleData::getServantIndex(bool isEnemy, int32_t uniqueId) const {
    // The slots of a side may not exist yet; then the answer is -1, as for somebody who holds no
    // slot.
    auto& slots = getEntryIdArray(isEnemy);
    for (size_t i = 0; slots && i < slots.size(); ++i) {
        if (slots[i] == uniqueId) return int32_t(i);
    }
    return -1;
}
Ref<BattleServantData> BattleData::getServantDataFromIndex(int32_t index, bool isEnemy) const {
    // Unlike getServantIndex this checks neither the slots nor the index, so both must be valid.
    int32_t id = getEntryIdArray(isEnemy)[size_t(index)];
    return isEnemy ? getEnemyServantData(id) : getPlayerServantData(id);
}
Ref<BattleServantData> BattleData::getAliveServantDataFromIndex(int32_t index, bool isEnemy) const {
    auto combatant = getServantDataFromIndex(index, isEnemy);
    return combatant && combatant->isAlive(false) ? combatant : nullptr;
}
Ref<BattleServantData> BattleData::getEnemyServantDataIndex(int32_t index) const {
    int32_t id = e_entryid[size_t(index)];
    return id == -1 ? nullptr : getServantData(id);
}
int32_t BattleData::GetPositionIndex() const {
    // A dead target still gives its place; only a target that is no longer listed gives -1.
    int32_t target = getTargetEnemyId(false);
    return target == -1 ? -1 : getServantIndex(true, target);
}

// ---- the target
int32_t BattleData::setTargetIndex(int32_t index) {
    auto enemy = getEnemyServantDataIndex(index);
    // 1 means refused and 0 means taken. A multi-target battle refuses every choice made this way.
    if (!enemy || enemy->isDeadWaitNotAlive() || isMultiTargetBattle) return 1;
    globaltargetId = enemy->uniqueId;
    // Marks and card values are refreshed only after globaltargetId has changed, so that they can
    // follow the new target.
    perf->reViewTargetMarks();
    perf->updateCardMag();
    return 0;
}
// Gives one enemy or none. checkDead drops a dead target rather than looking for another.
Servants BattleData::getTargetEnemy(bool checkDead) const {
    Servants found = Servants::empty();
    auto target = getEnemyServantData(globaltargetId);
    if (target && !(checkDead && target->isDead())) found.add(target);
    return found;
}
int32_t BattleData::getTargetEnemyId(bool checkDead) const {
    auto found = getTargetEnemy(checkDead);
    return found.isEmpty() ? -1 : found[0]->uniqueId;
}
Ids BattleData::getTargetEnemyIdList(bool checkDead) const { return idsOf(getTargetEnemy(checkDead), false); }

// ---- lists of combatants
Servants BattleData::getServantList() const {
    // A copy, or the enemies would end up in player_datalist.
    auto all = player_datalist.copy();
    for (auto& enemy : enemy_datalist) all.add(enemy);
    return all;
}
// Keeps the order of the slots, and leaves out ids for which the side has no combatant.
static Servants standingIn(const Ids& slots, const Servants& side) {
    Servants found = Servants::empty();
    for (int32_t id : slots) {
        if (id <= 0) continue;
        if (auto combatant = findById(side, id)) found.add(combatant);
    }
    return found;
}
Servants BattleData::getFieldPlayerServantList() const { return standingIn(p_entryid, player_datalist); }
Servants BattleData::getFieldEnemyServantList(bool isTargetOnly) const {
    // isTargetOnly has no effect outside a multi-target battle.
    if (isTargetOnly && isMultiTargetBattle) return getTargetEnemy(false);
    return standingIn(e_entryid, enemy_datalist);
}
Servants BattleData::getFieldServantList(bool isTargetOnly) const {
    auto all = getFieldEnemyServantList(isTargetOnly);
    for (auto& combatant : getFieldPlayerServantList()) all.add(combatant);
    return all;
}
Servants BattleData::getFieldEnemyCheckDeadServantList(bool checkDead, bool isTargetOnly) const {
    if (isTargetOnly && isMultiTargetBattle) return getTargetEnemy(checkDead);
    // With checkDead the slots decide who is in the field, without it the isEntry flag does. The
    // second way finds enemies that hold no slot but still carry the flag, in list order.
    if (checkDead) return getFieldEnemyServantList(isTargetOnly);
    Servants found = Servants::empty();
    for (auto& enemy : enemy_datalist) {
        if (enemy->isEntry) found.add(enemy);
    }
    return found;
}
Servants BattleData::getPTList(int32_t uniqueId) const {
    // Whoever is not a known enemy is treated as the player's side, so -1 and unknown ids get the
    // player's party. The three methods below split the sides in the same way.
    return isEnemyID(uniqueId) ? getEnemyServantList() : getPlayerServantList();
}
Servants BattleData::getOpponentList(int32_t uniqueId) const {
    return isEnemyID(uniqueId) ? getPlayerServantList() : getEnemyServantList();
}
Servants BattleData::getFieldPTList(int32_t uniqueId, bool isTargetOnly) const {
    return isEnemyID(uniqueId) ? getFieldEnemyServantList(isTargetOnly) : getFieldPlayerServantList();
}
Servants BattleData::getFieldOpponentList(int32_t uniqueId, bool isTargetOnly) const {
    return isEnemyID(uniqueId) ? getFieldPlayerServantList() : getFieldEnemyServantList(isTargetOnly);
}
Servants BattleData::getSubPlayerServantList() {
    // Sorts player_datalist itself, so nobody may call this while walking through that list. The
    // order lasts: later lists made from it follow the deck, too.
    sortByPlace(player_datalist);
    Servants found = Servants::empty();
    for (auto& combatant : player_datalist) {
        if (!combatant->isEntry) found.add(combatant);
    }
    return found;
}

// ---- lists of ids
Ids BattleData::getPlayerServantIDList(bool ckDead) const { return idsOf(player_datalist, ckDead); }
// These come straight from the slots; the method below looks up each combatant and drops ids
// without one.
Ids BattleData::getFieldPlayerServantIDList() const { return occupied(p_entryid); }
Ids BattleData::getAliveFieldPlayerServantIDList() const { return idsOf(getFieldPlayerServantList(), true); }
Ids BattleData::getEnemyServantIDList(bool ckDead, bool isTargetOnly) const {
    // In a multi-target battle a dead target is left out here even if ckDead is false.
    return isTargetOnly && isMultiTargetBattle ? getTargetEnemyIdList(true) : idsOf(enemy_datalist, ckDead);
}
Ids BattleData::getFieldEnemyServantIDList(bool isTargetOnly) const {
    return isTargetOnly && isMultiTargetBattle ? getTargetEnemyIdList(false) : occupied(e_entryid);
}
Ids BattleData::getAliveFieldEnemyServantIDList(bool isTargetOnly) const {
    return isTargetOnly && isMultiTargetBattle ? getTargetEnemyIdList(true) : idsOf(getFieldEnemyServantList(), true);
}
Ids BattleData::getAliveFieldSvtIdArray(int32_t actorUniqueId, bool isPartySide) const {
    bool isActorEnemy = isEnemyID(actorUniqueId);
    // The two differ when a player's combatant asks for its own party or an enemy asks for its
    // opponents; both mean the player's side.
    if (isActorEnemy != isPartySide) return getAliveFieldPlayerServantIDList();
    // Only a player's combatant asking for opponents is narrowed to the target. An enemy asking
    // for its own party gets all the living in the field.
    return getAliveFieldEnemyServantIDList(!isActorEnemy && !isPartySide);
}
bool BattleData::isAressSkill() const {
    // Without a skill in use the answer is plainly false, and so it is when its level has no row.
    if (!logic || !logic->act_useSkill || !logic->act_useSkill->skillInfo) return false;
    auto& skill = logic->act_useSkill->skillInfo;
    auto level = table<SkillLvMaster>().getEntityFromId(skill->skillId(), skill->skilllv);
    return level && level->IsAress();
}
int32_t BattleData::drawTarget(int32_t count) { return BattleRandom::getNext(count); }

// ---- the bench. Only the living come in.
Ref<BattleServantData> BattleData::getPlayerSubServantData() {
    // The list comes sorted by deck index, so the first living one is next in line.
    for (auto& combatant : getSubPlayerServantList()) {
        if (combatant->isAlive(false)) return combatant;
    }
    return nullptr;
}
Ref<BattleServantData> BattleData::getEnemySubServantData(int32_t entryIndex) const {
    for (auto& enemy : enemy_datalist) {
        // The enemy must also accept the slot that is to be filled, so a living one on the bench
        // can be passed over.
        if (!enemy->isEntry && enemy->isAlive(false) && enemy->checkEntryIndex(entryIndex)) return enemy;
    }
    return nullptr;
}
Ref<BattleServantData> BattleData::getEnemySubBackServantData() {
    sortByPlace(enemy_datalist);
    // Goes from the highest deck index down. The index is unsigned, so it is tested before it is
    // lowered; a test for i >= 0 would not end.
    for (size_t i = enemy_datalist.size(); i-- > 0;) {
        if (!enemy_datalist[i]->isEntry && enemy_datalist[i]->isAlive(false)) return enemy_datalist[i];
    }
    return nullptr;
}
void BattleData::raise(In<BattleServantData> fallen) {
    fallen->status = BattleServantData::STATUS::NOMAL;
    fallen->setDeadAnimeFlg(false); // it can fall again
    // If the slot has been given away meanwhile, the raised one belongs to the bench; with isEntry
    // still set, the bench lists would miss it. Whoever still holds a slot stays in the field.
    if (getServantIndex(fallen->isEnemy, fallen->uniqueId) == -1) fallen->isEntry = false;
}

// ---- damage and life
void BattleData::addDamage(int32_t targetId, int32_t damage, bool noAccumulation) {
    auto target = getServantData(targetId);
    if (!target) return;
    target->addDamage(damage, noAccumulation);
    // Counts the damage as dealt, not the HP lost: 5000 on an enemy with 100 HP left adds 5000.
    if (target->isEnemy) AddTotalTurnDamage(damage);
}
void BattleData::AddTotalTurnDamage(int32_t damage) {
    if (quest_ent && quest_ent->HasFlag(QuestEntity::Flag::QUEST_MAX_DAMAGE_RECORD)) totalDamageInTurn += damage;
}
void BattleData::RenewTurnDamageRecord() {
    if (!quest_ent || !quest_ent->HasFlag(QuestEntity::Flag::QUEST_MAX_DAMAGE_RECORD)) return;
    // Closes a turn. With a maximum of 900, a turn of 1200 raises it to 1200, and the next turn
    // starts from 0; without this call turns would run together.
    maxTurnDamageInBattle = std::max(maxTurnDamageInBattle, totalDamageInTurn);
    totalDamageInTurn = 0;
}
void BattleData::addHeal(int32_t targetId, int32_t heal, bool isForce) {
    if (auto target = getServantData(targetId)) target->healHp(heal, isForce);
}
static bool isAnyAlive(const Servants& list) {
    return std::ranges::any_of(list, [](auto& combatant) { return combatant->isAlive(false); });
}
bool BattleData::checkAlivePlayers() const { return isAnyAlive(player_datalist); }
bool BattleData::checkAliveAllEnemy() const { return isAnyAlive(enemy_datalist); }
// A dead leader or an ended battle counts as no enemies left, even while others still stand.
bool BattleData::checkAliveEnemys() const { return !isDeadLeader() && checkAliveAllEnemy() && !isEndBattle(); }
bool BattleData::checkAliveOther(int32_t uniqueId) const {
    if (isPlayerID(uniqueId)) return checkAliveEnemys();
    // An id that belongs to neither side gives false.
    return isEnemyID(uniqueId) && checkAlivePlayers();
}
void BattleData::SubBuffFromPT(int32_t uniqueId, const Ids& traits) {
    // Reaches the whole party, bench included, not just those in the field.
    for (auto& combatant : getPTList(uniqueId)) {
        // The call needs somewhere to put what it removes; nobody reads it here, so each combatant
        // gets a fresh one.
        BattleBuffData::Buffs removed;
        combatant->subBuffFromIndividualites(traits, 0, 0, removed);
    }
}
void BattleData::SubBuffFromPT(In<BattleServantData> target) {
    auto text = ConstantStrMaster::getValue("SUB_PT_BUFF_INDIVI");
    // No constant or an empty one means that there is nothing to remove.
    if (!text || text->empty()) return;
    Ids traits = Ids::empty();
    // A text such as "12,34" becomes the traits 12 and 34.
    for (auto& piece : script::split(*text, ',')) traits.add(int32_t(std::strtol(piece.c_str(), nullptr, 10)));
    // Without a target the player's party is meant, found through its foremost member in the
    // field.
    SubBuffFromPT((target ? target : getTopFieldPlayerServant())->uniqueId, traits);
}
}
