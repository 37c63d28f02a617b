// Who a combatant is and how it shows: names, class, figure, stages; and what the AI may ask of it.
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/kinds/individuality.h"
#include "game/common/option_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"

namespace game {
static constexpr int32_t LastPicture = 10; // costumes have higher numbers

// ---- identity
int32_t BattleServantData::getSvtId() const { return svtdata->id; }
// An npcSvtClassId of 0 means that the servant's own class holds.
int32_t BattleServantData::getClassId() const { return npcSvtClassId != 0 ? npcSvtClassId : svtdata->classId; }
int32_t BattleServantData::getBattleClassId(In<BattleCommandData> card, In<BattleServantData> opponent, bool isAct,
                                            bool isAttack) {
    // In an attack the card's traits count on both sides, for this combatant and for the opponent;
    // otherwise neither side gets them.
    auto traits = [&](BattleServantData& combatant) {
        return isAttack ? combatant.getIndividualities(card) : combatant.getIndividualities();
    };
    auto own = traits(*this), others = opponent ? traits(*opponent) : Ids::empty();
    constexpr auto Changed = BuffList::ACTION::OVERWRITE_BATTLECLASS;
    int32_t classId = 0;
    // isAct chooses between the acting question and the test one, with the same traits in the same
    // order. classId is used only if a buff was found; without one the combatant keeps what
    // getClassId says.
    bool isChanged = isAct ? BuffData()->getActBuff(Changed, own, others, classId)
                           : BuffData()->getTestActBuff(Changed, own, others, classId);
    return isChanged ? classId : getClassId();
}
int32_t BattleServantData::getAttri() const {
    // A change of 0, or no deck entry at all, leaves the servant's own value.
    int32_t changed = deckSvt ? deckSvt->getChangeAttri() : 0;
    return changed != 0 ? changed : svtdata->attri;
}
std::string BattleServantData::getLevelLabel() const { return std::to_string(level); }
int32_t BattleServantData::getRarity() const { return svtlimitDispent->rarity; }
int32_t BattleServantData::getStepRate() const { return svtlimitDispent->stepProbability; }
int32_t BattleServantData::BattleSize() const { return svtdata->battleSize; }
int32_t BattleServantData::getDressId() const { return svtdata->getDressId(); }
bool BattleServantData::isNameTrue() const { return svtdata->IsNameTrueFromBattleSvt(); }
bool BattleServantData::isHeroine() const { return svtdata->checkIsHeroineSvt(); }
int32_t BattleServantData::getCameraActionId() const { return svtdata->getCameraActionId(); }
Ref<BattleServantData::ConnectData> BattleServantData::getConnenctData() const {
    // The values are copied at the time of the call, so later damage doesn't show in the data
    // handed out.
    auto data = make<ConnectData>();
    data->uniqueId = uniqueId;
    data->hp = hp;
    data->atk = atk;
    return data;
}

// ---- what its deck entry says; one that is only looked at has none
bool BattleServantData::checkEntryIndex(int32_t entryIndex) const { return deckSvt->checkEntryIndex(entryIndex); }
int32_t BattleServantData::getSummonNpcId(int32_t index) const { return deckSvt->getSummonNpcId(index); }
bool BattleServantData::checkScriptValue(std::string_view key, int32_t value) const {
    return deckSvt && deckSvt->checkScript(key, value);
}
int32_t BattleServantData::getScriptValue(std::string_view key) const {
    // A missing entry answers 0, the same number that is passed as the default for the key, so
    // callers can't tell the two cases apart.
    return deckSvt ? deckSvt->getScript(key, 0) : 0;
}
bool BattleServantData::IsNoVoice() const { return deckSvt && deckSvt->IsNoVoice(); }
int32_t BattleServantData::GetBillBoardGroup() const { return deckSvt ? deckSvt->getBillBoardGroup() : -1; }
bool BattleServantData::isMultiTargetCore() const { return deckSvt && deckSvt->isMultiTargetCore(); }
bool BattleServantData::isMultiTargetUp() const { return deckSvt && deckSvt->isMultiTargetUp(); }
bool BattleServantData::isMultiTargetUnder() const { return deckSvt && deckSvt->isMultiTargetUnder(); }
bool BattleServantData::isMultiTargetBattleStartPos() const {
    return deckSvt && deckSvt->isMultiTargetBattleStartPos();
}
int32_t BattleServantData::getMultiTargetBattleDeadChangePos() const {
    return deckSvt ? deckSvt->getMultiTargetBattleDeadChangePos() : -1;
}

// ---- names
std::string BattleServantData::getServantName() const {
    if (!svtOverwriteName.empty()) return svtOverwriteName;
    // The table's name goes by limitcount here, whereas getServantShortName goes by the stage that
    // is shown, so the two can follow different stages of one servant.
    return svtName && !svtName->empty() ? *svtName : svtdata->getName(limitcount);
}
std::string BattleServantData::getServantShortName() const {
    if (!svtOverwriteBattleName.empty()) return svtOverwriteBattleName;
    // svtName, when it is set, serves as both the long and the short name; only the overwriting
    // names are held apart.
    return svtName && !svtName->empty() ? *svtName : svtdata->getBattleName(battleVoice != 0, getDispLimitCount());
}
// The servant's row when others' names may tell no more than the stage that is shown; else nothing.
static Ref<ServantEntity> nameByStage(const BattleServantData& combatant, int32_t servantId) {
    // Four things each end the search before the table is read: no deck entry, not a follower's
    // servant, the spoiler setting being on, or an NPC follower.
    if (!combatant.deckSvt || !combatant.deckSvt->isFollowerSvt || OptionManager::GetSpoilerSetting() ||
        Follower::IsNpc(combatant.followerType))
        return nullptr;
    auto row = table<ServantMaster>().getEntityFromId(servantId);
    return row && row->IsServant() ? row : nullptr;
}
// Pictures are counted from 1 and names from 0, so 1 to 10 become 0 to 9. 0 and costumes pass
// unchanged: 3 gives 2, 0 gives 0 and 11 stays 11.
static int32_t stepOf(int32_t chosen) { return chosen >= 1 && chosen <= LastPicture ? chosen - 1 : chosen; }
std::string BattleServantData::getServantOverwriteName(int32_t servantId) const {
    auto row = nameByStage(*this, servantId);
    // An empty string means that there is no name to put over the usual one.
    return row ? row->getName(stepOf(dispLimitCount)) : "";
}
std::string BattleServantData::getBattleServantOverwriteName(int32_t servantId) const {
    auto row = nameByStage(*this, servantId);
    return row ? row->getBattleName(battleVoice != 0, stepOf(dispLimitCount)) : "";
}

// ---- which stage shows. `chosen`: 0 for its own, a picture counted from 1, or a costume.
int32_t BattleServantData::getShownStage(int32_t chosen) const {
    // The order decides. A dress beats whatever was chosen, so it shows in the figure, on the
    // cards and in the portrait alike, since all three come through here. Next comes a chosen
    // costume, then a chosen picture, and last the combatant's own stage.
    if (dressDispId > 0) return dressDispId;
    if (chosen > LastPicture) return chosen;
    // The choice counts from 1 and the conversion from 0, so picture 3 is looked up as 2.
    if (chosen != 0) return ImageLimitCount::GetLimitCountByImageLimit(chosen - 1);
    if (isEnemy) {
        auto& changes = table<ServantLimitAddMaster>();
        // Reached only when nothing was chosen. An enemy's row for its servant and limitcount may
        // name another stage to show; without such a row limitcount stands.
        if (auto row = changes.getEntityFromId(svtId, limitcount)) return row->battleCharaLimitCount;
    }
    return limitcount;
}
int32_t BattleServantData::getDispLimitCount() const { return getShownStage(dispLimitCount); }
int32_t BattleServantData::getCommandDispLimitCount() const { return getShownStage(commandCardLimitCount); }
int32_t BattleServantData::getPortraitLimitCount() const { return getShownStage(portraitLimitCount); }
bool BattleServantData::IsAlmostSame(const BattleServantData& other) const {
    // The stages are compared after getShownStage has settled them, so two combatants with
    // different choices still match if both end at the same stage.
    return svtId == other.svtId && appearanceId == other.appearanceId &&
           getDispLimitCount() == other.getDispLimitCount() && overwriteSvtVoiceId == other.overwriteSvtVoiceId;
}
int32_t BattleServantData::getLimitImageIndex() const {
    int32_t stage = getDispLimitCount();
    // A costume's number is its own index. Other stages are turned back into a picture's index,
    // the reverse of the step in getShownStage.
    return stage > LastPicture ? stage : ImageLimitCount::GetImageLimitCount(svtdata->id, stage);
}

// ---- figure
int32_t BattleServantData::getWeaponGroup(bool isEffect) const {
    if (svtlimitaddent) {
        int32_t effect = svtlimitaddent->GetWeaponEfect(), group = svtlimitaddent->GetWeaponGroup();
        // The effect's group is tried only when asked for. If it isn't valid, the weapon's group
        // of the same row is next, and the group in svtlimitDispent is the last resort.
        if (isEffect && ServantLimitAddEntity::IsValidWeaponGroup(effect)) return effect;
        if (ServantLimitAddEntity::IsValidWeaponGroup(group)) return group;
    }
    return svtlimitDispent->weaponGroup;
}
int32_t BattleServantData::getEffectFolder() const {
    return ServantLimitAddMaster::getScriptIntValue(svtlimitaddent, ServantLimitAddMaster::KEY_SCRIPT_EFFECT_FOLDER,
                                                    svtlimitDispent->effectFolder);
}
float BattleServantData::getWeaponScale() const { return float(svtlimitDispent->weaponScale); }
int32_t BattleServantData::getWeaponColor() const { return svtlimitDispent->weaponColor; }
std::string BattleServantData::getStrParam() const { return svtlimitDispent->strParam; }
// Stored as a percentage: 150 gives 1.5.
float BattleServantData::getActorScale() const { return float(actorScale) / 100.0f; }
float BattleServantData::getheadUpY() const { return appearanceId < 1 ? svtdata->getHeadUpY() : 0; }

// ---- for the AI
template<class T> static List<double> numbers(const List<T>& values) {
    // A null list becomes an empty one, so the AI gets a list in either case.
    return values ? List<double>(std::vector<double>(values.begin(), values.end())) : List<double>::empty();
}
List<double> BattleServantData::getAiParam(BattleData& battle, ConditionsInformation::PARAMATER param, int32_t turn,
                                           int32_t actCnt, const List<int64_t>& checkParams) {
    using Asked = ConditionsInformation::PARAMATER;
    // Each answer is a list of doubles, mostly with a single number in it. An empty list means
    // that the question doesn't apply to this combatant, which is not the same as an answer of 0.
    auto& buffs = *BuffData();
    switch (param) {
    case Asked::SPACE: {
        int32_t slot = 0;
        return {double(battle.getFieldSpace(uniqueId, slot))};
    }
    case Asked::PREV_ACTID: return {double(aiState->beforeActId)};
    case Asked::PREV_ACTTYPE: return {double(int32_t(aiState->beforeActType))};
    // In thousandths, and worked out as a double, so the fraction stays: 2500 of 10000 gives 250,
    // and 1 of 10000 gives 0.1.
    case Asked::HP: return {double(hp) * 1000 / getMaxHp()};
    case Asked::NPGAUGE: return {double(np)};
    // Without a treasure device the answer is empty, because a 0 would read as a device that is
    // ready.
    case Asked::TDTURN: return hasTreasureDvc() ? List<double>{double(nexttpturn)} : List<double>::empty();
    case Asked::ACT_COUNT: return {double(actCnt)};
    case Asked::ACT_COUNT_THISTURN: return {double(getThisTurnActCount())};
    case Asked::TURN_FIELD: return {double(aiState->fieldTurn)};
    case Asked::TURN_ACT_COUNT: return {double(turn), double(getThisTurnActCount())};
    case Asked::BUFF_ID: return numbers(buffs.getBuffIDList());
    case Asked::INDIVIDUALITY: return numbers(getIndividualities());
    case Asked::BUFF_INDIVIDUALITY: return numbers(getBuffIndividualities(false));
    case Asked::BUFF_ACTIVE_INDIVIDUALITY: return numbers(getBuffIndividualities(true));
    case Asked::RAID_HP:
    case Asked::RAID_COUNT:
    case Asked::RAID_COUNT_VALUE: {
        auto raid = battle.getRaidInfo(raidId);
        // A greatest HP of 0 has to leave here, as the share below divides by it.
        if (!raid || raid->maxHp == 0) return List<double>::empty();
        if (param == Asked::RAID_COUNT_VALUE) return {double(raid->totalDamage)};
        // The share that is left, in thousandths: 5000000 with 1000000 damage done gives 800.
        // RAID_HP and RAID_COUNT get the same answer.
        return {double(raid->maxHp - raid->totalDamage) * 1000 / double(raid->maxHp)};
    }
    case Asked::COUNT_BUFFCOUNT_INDIVIDUALITY: return {double(buffs.getMaxBuffCount(checkParams, false))};
    case Asked::BUFF_ACTIVE_ID: return numbers(buffs.getBuffActiveIDList());
    case Asked::COUNT_STAR: return {double(battle.getCriticalPoint())};
    case Asked::TARGET_POSITION: return {double(getDeckIndex())};
    case Asked::COUNT_TARGET_BUFF_INDIVIDUALITY_SUM: {
        Ids wanted = Ids::empty();
        // The conditions hold 64-bit numbers while traits have 32, so each is narrowed. A null
        // list counts as no traits.
        for (int64_t trait : orEmpty(checkParams)) wanted.add(int32_t(trait));
        return {double(getSameIndiualityBuffSum(wanted, false) + getSameIndiualityServantSum(wanted))};
    }
    case Asked::DEAD: return {isDead() ? 1.0 : 0.0};
    default: return List<double>::empty();
    }
}
bool BattleServantData::isAiTarget(const ConditionsInformation::CheckInfo& info, const List<int64_t>& individualities) {
    using Asked = ConditionsInformation::PARAMATER;
    // A combatant that isn't alive stays a candidate if the condition allows for revival or if it
    // has guts.
    if (!isAlive(false) && !info.isRevival && !isGuts()) return false;
    // A condition on traits is settled here by itself; the test for a treasure device below isn't
    // reached.
    if (info.isIndiv) return Individuality::CheckIndividualities(getIndividualities(), individualities);
    bool isAboutDevice = info.paramater == Asked::NPGAUGE || info.paramater == Asked::TDTURN;
    // Questions about gauge or turns make sense only for those with a device, in step with the
    // empty TDTURN answer in getAiParam.
    return !isAboutDevice || hasTreasureDvc();
}
}
