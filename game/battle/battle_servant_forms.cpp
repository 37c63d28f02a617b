// How a combatant takes another form in battle: its place, its unique id and its lasting buffs stay.
//
// Forms stand in the battle's setup. Their numbers count at once; the figure's rows follow when it has been loaded.
#include "game/battle/battle_data.h"
#include "game/battle/battle_logic.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/tables/battle/buff.h"

namespace game {
// A copy takes the place: others may take the same form.
void BattleServantData::takeForm(BattleData& battle, In<BattleDeckServantData> form) {
    if (!form) throwMissing("form of a combatant in the battle's setup");
    auto entry = make<BattleDeckServantData>(*form);
    entry->id = index + 1;
    entry->uniqueId = uniqueId;
    setBaseServantData(entry, battle.battle_ent, followerType);
}
void BattleServantData::takeForm(BattleData& battle, int32_t npcId) {
    shiftNpcId = transformIndex = -1; // what a skill had made of him is over
    beforeUserSvtId = -1;
    auto& info = *battle.battle_info;
    takeForm(battle, npcId != 0 ? info.getShiftServantData(npcId) : ownForm(info));
}
Ref<BattleDeckServantData> BattleServantData::ownForm(const BattleInfoData& info) const {
    if (summonNpcId != 0) return info.getSummonServantData(summonNpcId);
    return isEnemy ? info.getDefaultServantData(uniqueId) : info.getDeckServantData(uniqueId);
}

// ---- transformed by an effect, and back
void BattleServantData::setTransformServant(BattleData& battle, int32_t wanted) {
    if (shiftNpcId > 0) return setSkillShiftServant(battle, shiftNpcId);
    auto& info = *battle.battle_info;
    auto form = wanted != -1 ? info.getTransformDeckServantData(uniqueId, wanted) : ownForm(info);
    auto user = form ? info.getUserServantFromID(form->userSvtId, form->userId) : nullptr;
    if (!user) throwMissing("form of a combatant in the battle's setup");
    int32_t most = getMaxHp();
    transformIndex = wanted;
    transformUserSvtId = wanted == -1 ? -1 : form->userSvtId;
    deckSvt = form;
    takeNumbers(*user, *form);
    checkUpdateUpdownHp(most, false); // no form has more HP than it can hold
}
void BattleServantData::takeNumbers(const BattleUserServantData& user, const BattleDeckServantData& form) {
    atk = user.atk + equipatk;
    maxhp = user.hp + equiphp;
    maxtpturn = user.chargeTurn;
    if (user.maxActNum != 0) maxActNum = user.maxActNum;
    if (user.actPriority != 0) actPriority = user.actPriority;
    downstarrate = user.starRate;
    downtdrate = user.tdRate;
    atktdrate = user.tdAttackRate;
    deathRate = user.deathRate;
    criticalRate = user.criticalRate;
    treasuredvcId = user.treasureDeviceId;
    treasuredvcLevel = user.treasureDeviceLv;
    transformSvtId = user.getBattleSvtId();
    overkillTargetId = -1;
    svtName = form.name;
    svtIndividuality = user.individuality;
    svtOverwriteName = getServantOverwriteName(user.svtId);
    svtOverwriteBattleName = getBattleServantOverwriteName(user.svtId);
}
void BattleServantData::changeTransformServant() {
    svtId = transformSvtId;
    changeBaseUpdateServant();
}
void BattleServantData::changeBaseUpdateServant() {
    loadServantRows();
    loadTreasureDeviceRows();
}
void BattleServantData::loadTransformServant(BattleData& battle) {
    if (transformIndex < 0 && shiftNpcId < 0) return;
    auto savedDeath = deadtype; // taking the form would set these anew
    auto savedState = statestring;
    auto savedThoughts = aiState->getSaveData();
    auto savedSkills = skillInfoList;
    setTransformServant(battle, transformIndex);
    changeTransformServant();
    deadtype = savedDeath;
    statestring = savedState;
    aiState->setSaveData(savedThoughts);
    for (auto& skill : skillInfoList) { // he may have none himself where the form has one
        for (auto& saved : savedSkills) {
            if (skill->isPassive || saved->getInfoId() != skill->getInfoId()) continue;
            skill->chargeTurn = saved->chargeTurn;
            skill->sealedTurn = saved->sealedTurn;
            skill->checkSkillCharge();
        }
    }
}

// ---- shifted by a skill into somebody else
void BattleServantData::setSkillShiftServant(BattleData& battle, int32_t npcId) {
    if (npcId < 0) return;
    bool isAgain = npcId == shiftNpcId && beforeUserSvtId > 0; // then the owner of the equipment stays
    transformIndex = -1;
    shiftNpcId = npcId;
    if (!isAgain) beforeUserSvtId = deckSvt->userSvtId;
    Ids charges = Ids::empty();
    for (auto& skill : getActiveSkillInfos()) charges.add(skill->chargeTurn);
    auto form = battle.battle_info->getShiftServantData(npcId);
    if (!form) return;
    transformUserSvtId = form->userSvtId;
    int32_t most = getMaxHp();
    takeForm(battle, form);
    checkUpdateUpdownHp(most, false);
    if (checkPlayer()) {
        size_t place = 0;
        for (auto& skill : getActiveSkillInfos()) {
            skill->chargeTurn = place < charges.size() ? charges[place] : 0;
            skill->checkSkillCharge();
            ++place;
        }
    }
    transformSvtId = battle.battle_info->getUserServantFromID(transformUserSvtId, form->userId)->getBattleSvtId();
}

// ---- another look, by a buff
bool BattleServantData::isChangeAppearance() {
    if (tmpAppearanceId >= 0) return false;
    int32_t wanted = 0;
    for (auto& buff : BuffData()->activeList) {
        if (!buff->checkState(BattleBuffData::BuffData::STATEENUM::ISAPPID)) continue;
        wanted = buff->row()->getAppearanceId();
        if (wanted == appearanceId) return false;
        tmpAppearanceId = wanted;
        return true;
    }
    if (appearanceId <= 0) return false;
    tmpAppearanceId = 0;
    return true;
}
void BattleServantData::changeAppearanceId() {
    appearanceId = tmpAppearanceId;
    tmpAppearanceId = -1;
}

void BattleServantData::dropClassPassives() {
    int32_t most = getMaxHp();
    Ids skills = Ids::empty();
    for (auto& skill : getPassiveSkills())
        if (skill->type == BattleSkillInfoData::TYPE::SERVANT_CLASS) skills.add(skill->skillId());
    BuffData()->RemoveClassPassive(skills);
    checkUpdateUpdownHp(most, false);
}

// ---- up again after a defeat
void BattleServantData::setContinue(BattleData& battle) {
    status = STATUS::NOMAL;
    isWithdraw = false;
    BuffData()->clearActiveBuff();
    BuffData()->updateAuraBuffList();
    for (auto& buff : BuffData()->GetAllCommandCodeBuff()) buff->reCharge = 0;
    bool isSomebodyElse = shiftNpcId > 0;
    if (isSomebodyElse) dropClassPassives();
    shiftNpcId = -1;
    beforeUserSvtId = -1;
    setBaseServantData(battle.battle_info->getDeckServantData(uniqueId), battle.battle_ent, followerType);
    dressDispId = -1;
    setTransformServant(battle, -1);
    changeTransformServant();
    np = 0;
    addNp(lineMaxNp, true);
    deckIndex = -1;
    hp = resultHp = getMaxHp();
    setDeadAnimeFlg(false);
    if (!isSomebodyElse) return;
    battle.logic->actClassPassiveSkill(uniqueId);
    hp = resultHp = getMaxHp();
}

// ---- an enemy's further forms, each with an HP bar of its own
int32_t BattleServantData::GetMaxShiftIconCount() const { return int32_t(shiftDeckList.size()) - shiftSubCount; }
int32_t BattleServantData::GetMaxShiftIconPos() const { return GetMaxShiftIconCount() - lowLimitShift; }
// An enemy's changes may be told for some of its forms only: the others stay as they are.
int32_t BattleServantData::npcIdOfForm(int32_t position, bool isChanged) const {
    if (isChanged && size_t(position) < changeSvtList.size()) return changeSvtList[size_t(position)];
    return position != 0 ? shiftDeckList[size_t(position - 1)] : 0;
}
int32_t BattleServantData::GetCurrentShiftPos() const { return int32_t(shiftDeckList.size()) - shiftDeckIndex; }
void BattleServantData::setShiftServant(BattleData& battle, int32_t shiftValue) {
    int32_t position = shiftDeckIndex + shiftValue, npcId = npcIdOfForm(position, changeSvtIndex != 0);
    int32_t oldMax = maxtpturn, oldNext = nexttpturn;
    BuffData()->InitializeShift(uniqueId, deckSvt->getShiftClearBuffIndiv());
    shiftDeckIndex = position;
    takeForm(battle, npcId);
    // The rules go on with the full bar, too: effects may change it before the next action begins.
    hp = resultHp = getMaxHp();
    nexttpturn = std::max(0, oldMax > maxtpturn ? std::min(oldNext, maxtpturn) : oldNext + maxtpturn - oldMax);
}
void BattleServantData::SetShiftServantChange(BattleData& battle, const EnemySimpleHpData& before, int32_t shiftValue) {
    setShiftServant(battle, shiftValue);
    setHp(std::max(1, getNowHp() - before.TotalDamage()), false);
    resultHp = hp;
}
void BattleServantData::setChangeServant(BattleData& battle, int32_t value) {
    BuffData()->InitializeShift(uniqueId, {0});
    changeSvtIndex = value;
    takeForm(battle, npcIdOfForm(shiftDeckIndex, value != 0));
    if (int32_t most = getMaxHp(); most < hp) hp = resultHp = most;
}
}
