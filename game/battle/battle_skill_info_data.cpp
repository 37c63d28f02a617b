/*
 * Keeps how long a skill must wait, reads its table rows and, for skills with ranks, picks the one
 * that now applies. The owner's turn end calls TurnProgress, which runs down the waiting counters
 * and refreshes isCharge. Row lookups go through the virtual skillId(), so a ranked skill answers
 * with the row of its current rank. That rank comes from rankChangeData, shared with the owner's
 * buffs; until PreAddProcess has set it and filled rankUpList, the base skill's id is used.
 */
#include "game/battle/battle_skill_info_data.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/kinds/target.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"

namespace game {
static Ref<SkillEntity> rowOf(const BattleSkillInfoData& skill) {
    return table<SkillMaster>().getEntityFromId(skill.skillId());
}

// ---- a plain skill
Ref<BattleSkillInfoData> BattleSkillInfoData::MakeSkillData(TYPE type) {
    // Only this type gets the class with ranks; the others, boosts included, get the plain one
    // here.
    if (type == TYPE::SERVANT_SELF) return make<BattleSelfSkillInfoData>();
    return make<BattleSkillInfoData>();
}
std::string BattleSkillInfoData::ToString() const {
    auto flag = [](bool b) { return b ? "True" : "False"; };
    std::ostringstream text;
    text << "[BattleSkillInfoData]type:" << int32_t(type) << ",index:" << index << ",svtUniqueId:" << svtUniqueId
         << ",isPassive:" << flag(isPassive) << ",isCharge:" << flag(isCharge) << ",skillId:" << skillId()
         << ",skilllv:" << skilllv << ",chargeTurn:" << chargeTurn << ",priority:" << priority
         << "isUseSkill:" << flag(isUseSkill) << ",strengthStatus:" << strengthStatus << ",itemImageId:" << itemImageId
         << ",changeTDCommandType:" << changeTDCommandType;
    return text.str();
}

// True means that the skill became ready in this very call: passive skills and those already ready
// return false first.
bool BattleSkillInfoData::TurnProgress(int32_t turnCount, int32_t max) {
    if (isPassive || isChargeOK()) return false;
    (sealedTurn > 0 ? sealedTurn : chargeTurn) -= turnCount;
    // Here max is a floor: with 0, a chargeTurn of 2 lowered by 5 ends at 0. While sealedTurn is
    // positive it is the one lowered, so chargeTurn 3 with sealedTurn 2 takes five single turns.
    chargeTurn = std::max(chargeTurn, max);
    checkSkillCharge();
    return isCharge;
}
// Here max is a ceiling: 6 turns extended by 3 with max 8 end at 8. A ready skill stops being
// ready.
void BattleSkillInfoData::TurnExtend(int32_t turnCount, int32_t max) {
    if (isPassive) return;
    chargeTurn += turnCount;
    checkSkillCharge();
    chargeTurn = std::min(chargeTurn, max);
}
// The delay has its own counter, which TurnProgress uses up before it touches chargeTurn; max
// limits this counter and not the sum.
void BattleSkillInfoData::TurnExtendForDelay(int32_t turnCount, int32_t max) {
    if (isPassive) return;
    sealedTurn += turnCount;
    checkSkillCharge();
    sealedTurn = std::min(sealedTurn, max);
}

int32_t BattleSkillInfoData::getCutInId() {
    if (cutInId == -1) {
        auto row = rowOf(*this);
        // A missing row is stored as 0 and not -1, so the lookup isn't repeated.
        cutInId = row ? row->getSkillCutInId() : 0;
    }
    return cutInId;
}
List<std::string> BattleSkillInfoData::getSkillCutInVoices() const {
    auto row = rowOf(*this);
    return row ? row->getSkillCutInVoices() : List<std::string>();
}
List<std::string> BattleSkillInfoData::getSkillCutInPrefabInfo() const {
    auto row = rowOf(*this);
    return row ? row->getSkillCutInPrefabInfo() : List<std::string>();
}
List<glm::vec3> BattleSkillInfoData::getSkillCutInPrefabOffsets() const {
    auto row = rowOf(*this);
    return row ? row->getSkillCutInPrefabOffsets() : List<glm::vec3>();
}
List<glm::vec3> BattleSkillInfoData::getSkillCutInPrefabSizes() const {
    auto row = rowOf(*this);
    return row ? row->getSkillCutInPrefabSizes() : List<glm::vec3>();
}
bool BattleSkillInfoData::getSkillCutInCamPlayerAll() const {
    auto row = rowOf(*this);
    return row && row->getSkillCutInCamPlayerAll();
}
int32_t BattleSkillInfoData::getSkillCutInMessageMode() const {
    auto row = rowOf(*this);
    return row ? row->getSkillCutInMessageMode() : 0;
}

// True if at least one function of the skill at its present level has the wanted target type. Ids
// without a row are passed over, and a missing level row means false.
static bool hasTarget(const BattleSkillInfoData& skill, Target::TYPE wanted) {
    auto level = table<SkillLvMaster>().getEntityFromId(skill.skillId(), skill.skilllv);
    if (!level) return false;
    auto& functions = table<FunctionMaster>();
    for (int32_t id : orEmpty(level->funcId)) {
        auto function = functions.getEntityFromId(id);
        if (function && wanted == function->targetType) return true;
    }
    return false;
}
bool BattleSkillInfoData::IsContainsCommandTypeTarget() const {
    return hasTarget(*this, Target::TYPE::COMMAND_TYPE_SELF_TREASURE_DEVICE);
}
bool BattleSkillInfoData::IsTargetTypeEnemy() const { return hasTarget(*this, Target::TYPE::ENEMY); }

// What PreLoad and UnLoad work on: the skill alone here, all ranks in the class with ranks, so
// that a rise in battle finds its voices loaded.
Skills BattleSkillInfoData::GetLoadArray() { return {Ref<BattleSkillInfoData>(this)}; }
void BattleSkillInfoData::PreLoad() {
    auto skills = GetLoadArray();
    for (auto& skill : skills) ServantAssetLoadManager::preloadSkillAnyVoice(skill);
    ServantAssetLoadManager::preloadSkillCutIn(skills);
}
void BattleSkillInfoData::UnLoad() {
    for (auto& skill : GetLoadArray()) ServantAssetLoadManager::unloadSkillAnyVoice(skill);
}

// ---- of a boost item
bool BattleBoostItemInfoData::useCustomEffectIcon() const {
    // A script value of 0 means the same as no entry: itemImageId is shown instead.
    return boostItemEntity && boostItemEntity->getScript(KEY_SCRIPT_BOOST_EFFECT_ICON, 0) != 0;
}
int32_t BattleBoostItemInfoData::effectIconAtlasImageId() const {
    return useCustomEffectIcon() ? boostItemEntity->getScript(KEY_SCRIPT_BOOST_EFFECT_ICON, 0) : itemImageId;
}
std::string BattleBoostItemInfoData::infoMessage() const {
    auto row = rowOf(*this);
    return row ? row->getName() : "";
}

// ---- with ranks
int32_t BattleRankUpSkillInfoData::RankUpLimit() const { return int32_t(rankUpList.size()) - 1; }
int32_t BattleRankUpSkillInfoData::CurrentRank() const { return rankChangeData ? rankChangeData->RankUpCount() : 0; }
int32_t BattleRankUpSkillInfoData::CurrentLogicRank() const {
    return rankChangeData ? rankChangeData->GetLogicRankUpCount() : 0;
}
// Rises beyond the list stay at its last element: 3 rises with two entries give 1. An empty list
// gives -1, for which Current returns null.
int32_t BattleRankUpSkillInfoData::FixRank() const { return std::min(CurrentRank(), RankUpLimit()); }
Ref<BattleSkillInfoData> BattleRankUpSkillInfoData::Current() const {
    int32_t rank = FixRank();
    return rank >= 0 ? rankUpList[size_t(rank)] : nullptr;
}
int32_t BattleRankUpSkillInfoData::skillId() const {
    auto current = Current();
    return current ? current->skillId() : _skillId;
}
// Each rank is a skill of its own and keeps its own cutInId, so a rise can't leave an old one
// behind.
int32_t BattleRankUpSkillInfoData::getCutInId() {
    auto current = Current();
    return current ? current->getCutInId() : BattleSkillInfoData::getCutInId();
}
Skills BattleRankUpSkillInfoData::GetLoadArray() { return rankUpList.copy(); }
// Asks for the rank that the logic counts, which is read separately from the CurrentRank used to
// pick the skill.
bool BattleRankUpSkillInfoData::IsChangeable() { return CurrentLogicRank() < RankUpLimit(); }
BattleRankUpSkillInfoData::RankUpState BattleRankUpSkillInfoData::GetRankUpState() const {
    // Without a rise that has an effect there is nothing to mark, even if the flag is set.
    if (!rankChangeData || FixRank() <= 0) return RankUpState::None;
    return rankChangeData->IsAddRightAfter ? RankUpState::RightAfterUp : RankUpState::AlreadyUp;
}
void BattleRankUpSkillInfoData::UseSkill() {
    // A buff is spent only when it really changed the skill, that is from rank 1 on.
    if (rankChangeData && FixRank() > 0) rankChangeData->UseBuff();
}

// Needs type, index, _skillId and skilllv to be set, because each rank is built from them. The
// list is started anew, so a second call doesn't double it.
void BattleSelfSkillInfoData::PreAddProcess(BattleServantData& owner) {
    rankChangeData = owner.BuffData()->skillChangeData;
    rankUpList = Skills::empty();
    // Uses _skillId, not skillId(), since the latter would follow the rank.
    for (int32_t id : GetRankUpSkillIds(owner.svtId, _skillId)) {
        rankUpList.add(owner.SetSkillInfo(make<BattleSkillInfoData>(), type, index, id, skilllv, userCommandCodeId));
    }
}
Ids BattleSelfSkillInfoData::GetRankUpSkillIds(int32_t svtId, int32_t baseSkillId) {
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    // Without a servant row the list holds just the base skill, so RankUpLimit is 0 and no rise is
    // possible.
    return servant ? servant->GetRankUpSkillIds(baseSkillId) : Ids{baseSkillId};
}
}
