// A combatant's skills, command codes and cards.
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"

namespace game {
// Keeps the skill slots of a combatant and answers questions about its skills, command codes and
// cards. Slots live in skillInfoList, are identified by type and index together, and are filled
// from the skill tables when they are added. The charge set by useSkill comes from the level row
// of the slot, which this helper looks up by skill id and level. Command codes are resolved from
// the user's ids through commandCodeList, and cards come from the servant data.
static Ref<SkillLvEntity> levelOf(int32_t skillId, int32_t lv) {
    return table<SkillLvMaster>().getEntityFromId(skillId, lv);
}
// Keeps the order of the input and shares the slots themselves, so a change made through the
// result shows in skillInfoList.
template<class Fits> static Skills select(const Skills& all, Fits fits) {
    Skills found = Skills::empty();
    for (auto& skill : all) {
        if (fits(*skill)) found.add(skill);
    }
    return found;
}
// Returns the first slot with this type and index, or null. addSkillInfo replaces an existing
// match, which keeps the pair unique among the slots that it adds.
static Ref<BattleSkillInfoData> find(const Skills& all, BattleSkillInfoData::TYPE type, int32_t index) {
    for (auto& skill : all) {
        if (skill->type == type && skill->index == index) return skill;
    }
    return nullptr;
}

void BattleServantData::addSkillInfo(BattleSkillInfoData::TYPE type, int32_t index, int32_t skillId, int32_t skillLv,
                                     int64_t userCommandCodeId) {
    if (auto old = find(skillInfoList, type, index)) {
        // The same skill at the same level stays untouched, which also keeps its running charge;
        // building it anew would set chargeTurn to 0.
        if (old->_skillId == skillId && old->skilllv == skillLv) return;
        // The new slot is appended below, so a replaced skill moves to the end of the list.
        std::erase(skillInfoList.own(), old);
    }
    auto skill =
        SetSkillInfo(BattleSkillInfoData::MakeSkillData(type), type, index, skillId, skillLv, userCommandCodeId);
    // Runs while the slot is filled but not yet in skillInfoList, so a search of the list at this
    // point does not find it.
    skill->PreAddProcess(*this);
    skillInfoList.add(skill);
}
// Fills the given slot and returns the same one. An id without a row in the skill table still
// gives a slot, but one marked as not usable, with its passive flag, priority and charge left as
// they were.
Ref<BattleSkillInfoData> BattleServantData::SetSkillInfo(In<BattleSkillInfoData> slot, BattleSkillInfoData::TYPE type,
                                                         int32_t index, int32_t skillId, int32_t skillLv,
                                                         int64_t userCommandCodeId) {
    slot->type = type;
    slot->index = index;
    slot->svtUniqueId = uniqueId;
    slot->skillId(skillId);
    slot->skilllv = skillLv;
    slot->userCommandCodeId = userCommandCodeId;
    auto row = table<SkillMaster>().getEntityFromId(skillId);
    slot->isUseSkill = bool(row);
    if (row) {
        auto level = levelOf(skillId, skillLv);
        slot->isPassive = row->isPassive();
        slot->priority = level ? level->priority : 0;
        slot->sealedTurn = slot->chargeTurn = 0;
        // Called after chargeTurn is written, here and in useSkill, so that the charge state is
        // worked out from the new value.
        slot->checkSkillCharge();
    }
    if (type == BattleSkillInfoData::TYPE::SERVANT_SELF) {
        auto& versions = table<ServantSkillMaster>();
        // Slots count from 0 but this table counts from 1, so slot 0 is looked up as 1. Without a
        // matching row the two fields keep their values.
        if (auto version = versions.getEntityFromSkillId(svtId, index + 1, skillId)) {
            slot->strengthStatus = version->strengthStatus;
            slot->skillRecord = version->skillNum;
        }
    }
    return slot;
}

Skills BattleServantData::getActiveSkillInfos() const {
    // A slot whose skill id was not found has isUseSkill false and is left out here;
    // getPassiveSkills looks at the passive flag alone.
    return select(skillInfoList, [](const BattleSkillInfoData& skill) { return !skill.isPassive && skill.isUseSkill; });
}
Skills BattleServantData::getPassiveSkills() const {
    return select(skillInfoList, [](const BattleSkillInfoData& skill) { return skill.isPassive; });
}
Ref<BattleSkillInfoData> BattleServantData::getSelfSkillInfo(int32_t index) const {
    return find(skillInfoList, BattleSkillInfoData::TYPE::SERVANT_SELF, index);
}
Ref<BattleSkillInfoData> BattleServantData::getTempSkillInfo(int32_t index) const {
    return find(skillInfoList, BattleSkillInfoData::TYPE::TEMP, index);
}
// Says only that the slot holds a usable active skill. Charge and seals are not considered;
// isUseSkill covers the buffs that forbid skills.
bool BattleServantData::isUseSelfSkill(int32_t index) const {
    auto skill = getSelfSkillInfo(index);
    return skill && !skill->isPassive && skill->isUseSkill;
}
// Numbered actions map to the servant's own slots, SKILL1 to index 0 and so on. Both actions that
// name a skill by id use the first TEMP slot, which must have been filled beforehand. Other types
// give null.
Ref<BattleSkillInfoData> BattleServantData::getSkillInfoDataByAiActType(AiAct::TYPE type) const {
    switch (type) {
    case AiAct::TYPE::SKILL1: return getSelfSkillInfo(0);
    case AiAct::TYPE::SKILL2: return getSelfSkillInfo(1);
    case AiAct::TYPE::SKILL3: return getSelfSkillInfo(2);
    case AiAct::TYPE::SKILL_ID:
    case AiAct::TYPE::SKILL_ID_CHECKBUFF: return getTempSkillInfo(0);
    default: return nullptr;
    }
}

void BattleServantData::useSkill(In<BattleSkillInfoData> slot) {
    auto level = levelOf(slot->skillId(), slot->skilllv);
    // A missing level row leaves the skill without a charge time.
    slot->chargeTurn = level ? level->chargeTurn : 0;
    slot->checkSkillCharge();
}
bool BattleServantData::isUseSkill() {
    // A buff that stops all action blocks skills too, even without a skill seal.
    return isAction() && !BuffData()->isTurnBuff(BuffList::ACTION::DONOT_SKILL, getIndividualities());
}
void BattleServantData::skillChageShorten(int32_t param, int32_t max) {
    for (auto& skill : skillInfoList) skill->TurnProgress(param, max);
}
void BattleServantData::skillChageExtend(int32_t param, int32_t max) {
    for (auto& skill : skillInfoList) skill->TurnExtend(param, max);
    // Only extending resets this flag; skillChageShorten leaves it alone.
    isChargeSkill = false;
}

// Collects the distinct positive status effect ids that the functions of the skills can name, from
// the slots first and then from command code buffs that run a function.
Ids BattleServantData::GetHasSideEffectSkillEffectIds() const {
    Ids found = Ids::empty();
    auto& functions = table<FunctionMaster>();
    auto scan = [&](In<SkillLvEntity> level) {
        if (!level || !level->funcId || !level->svals) return;
        auto values = level->getDataValsList();
        // The three lists run in parallel, one entry for each function, so the shortest sets the
        // end: 3 values, 3 functions and 2 svals give two rounds.
        for (size_t i = 0; i < std::min({values.size(), level->funcId.size(), level->svals.size()}); ++i) {
            auto function = functions.getEntityFromId(level->funcId[i]);
            if (!function) continue;
            // The values are told the type of their function before a parameter is read from them
            // by name.
            values[i]->SetType(FuncList::TYPE(function->funcType));
            int32_t id = values[i]->GetParam(DataVals::TYPE::StatusEffectId);
            if (id > 0 && std::find(found.begin(), found.end(), id) == found.end()) found.add(id);
        }
    };
    for (auto& skill : skillInfoList) {
        if (skill->skillId() != 0) scan(levelOf(skill->skillId(), skill->skilllv));
    }
    // Without buff data the ids from the skill slots still count.
    if (buffData) {
        for (auto& buff : buffData->GetAllCommandCodeBuff()) {
            if (buff->row() && BuffList::TYPE::COMMANDCODEATTACK_FUNCTION == buff->row()->type)
                scan(getSkillFromBuff(buff));
        }
    }
    return found;
}
Ref<SkillLvEntity> BattleServantData::getSkillFromBuff(In<BattleBuffData::BuffData> buff) {
    // The buff carries the skill id in its first value and the level in its second, so it must
    // have at least two.
    return levelOf(buff->vals[0], buff->vals[1]);
}

// ---- cards
Ids BattleServantData::getCommandList() const { return svtdata->cardIds; }
// Picks the cards whose type has its bit set, where type n uses bit n - 1. A mask of 5, binary
// 101, picks types 1 and 3. Cards that occur twice stay twice.
Ids BattleServantData::getCommandArray(int32_t commandTypeBit) const {
    Ids wanted = Ids::empty();
    for (int32_t card : svtdata->cardIds) {
        // The range test must precede the shift, as shifting a 32-bit value by a negative amount
        // or by 32 and more is undefined. The unsigned cast lets type 32 use the top bit.
        if (card >= 1 && card <= 32 && (uint32_t(commandTypeBit) >> (card - 1) & 1)) wanted.add(card);
    }
    // If no card fits the mask, all cards are returned, so an empty result means that the servant
    // has none.
    return wanted.isEmpty() ? svtdata->cardIds : wanted;
}
Ref<CommandCodeInfo> BattleServantData::GetCommandCodeInfo(int64_t userCommandCodeId) const {
    if (!commandCodeList) return nullptr;
    for (auto& code : commandCodeList) {
        // The owner has to match as well as the id.
        if (code->id == userCommandCodeId && code->userId == commandCodeUserId) return code;
    }
    return nullptr;
}
Ids BattleServantData::GetCommandCodeIds() const {
    if (!userCommandCodeIds) return {};
    Ids ids = Ids::empty();
    for (int64_t id : userCommandCodeIds) {
        auto code = id < 0 ? nullptr : GetCommandCodeInfo(id);
        // Adds an entry even where no code is found, so that positions still line up with
        // userCommandCodeIds.
        ids.add(code ? code->commandCodeId : -1);
    }
    return ids;
}
Ids BattleServantData::GetCommandCodeIdsEX() const {
    if (!userCommandCodeIds) return {};
    Ids ids = Ids::empty();
    for (int64_t id : userCommandCodeIds) {
        // Ids of 0 and below skip the lookup and pass through as they are, so 0 stays 0 and -1
        // stays -1, where GetCommandCodeIds reports each unresolved entry as -1.
        auto code = id <= 0 ? nullptr : GetCommandCodeInfo(id);
        ids.add(code ? code->commandCodeId : int32_t(id));
    }
    return ids;
}
}
