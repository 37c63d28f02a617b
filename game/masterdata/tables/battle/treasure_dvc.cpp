/*
 * Reads a treasure device's settings from its script, where a key can replace what the row says by
 * default. Several keys exist per limit count, with the number as a suffix, and the plain key
 * serves when there is none for that limit. A random sequence is drawn by weight once and then
 * kept together with its group, so later questions get the same answer. Names and explanations are
 * put together from the row and its level.
 */
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"

namespace game {
REFLECT(TreasureDvcEntity, id, seqId, name, ruby, rank, maxLv, typeText, individuality, attackAttri, script, effectFlag,
        createdAt, updatedAt)
TABLE(TreasureDvcMaster, "mstTreasureDevice")

bool TreasureDvcEntity::checkScript(std::string_view key) const { return script::has(script, key); }

bool TreasureDvcEntity::checkScriptPartialMatch(std::string_view part) const {
    // Looks for the part anywhere in a key, so keys with a limit suffix are found too. A script
    // that isn't a dictionary has no members to search and gives false.
    return script.isDictionary() && std::ranges::any_of(script.members(), [&](auto& member) {
               return member.first.find(part) != std::string::npos;
           });
}

int32_t TreasureDvcEntity::getScriptInt(std::string_view key, int32_t fallback) const {
    return script::number(script, key, fallback);
}

List<int32_t> TreasureDvcEntity::getScriptIntArrayParam(std::string_view key, const List<int32_t>& fallback) const {
    return script::numbers(script, key, fallback);
}

std::string TreasureDvcEntity::makeAddLimitKey(std::string_view base, int32_t limitCount) {
    // -1 stands for no limit and leaves the key plain; a limit of 3 turns "key" into "key_3".
    return limitCount == -1 ? std::string(base) : std::string(base) + "_" + std::to_string(limitCount);
}

int32_t TreasureDvcEntity::getSeqId(int32_t limitCount) const {
    return getScriptInt("limitSeqId_" + std::to_string(limitCount), seqId);
}

List<int32_t> TreasureDvcEntity::getFixAppearanceInfoArray(int32_t limitCount) const {
    return getScriptIntArrayParam("fixAppearanceId_" + std::to_string(limitCount), {});
}

List<int32_t> TreasureDvcEntity::getRelatedBgms() const { return getScriptIntArrayParam("relationBgmIds", {}); }

List<int32_t> TreasureDvcEntity::GetExcludeTdChangeTypes(const List<int32_t>& fallback) const {
    return getScriptIntArrayParam("excludeTdChangeTypes", fallback);
}

bool TreasureDvcEntity::IsOnlyFirstOneSpeed() const { return getScriptInt("ForcedOnlyFirstOneSpeed", 0) > 0; }

// True if any limit has such keys, so it doesn't promise a draw for a particular one. The overload
// with two keys checks exact names and is the one used before drawing.
bool TreasureDvcEntity::IsRandomTD() const {
    return checkScriptPartialMatch(KEY_RANDOM_SEQ_ID) && checkScriptPartialMatch(KEY_RANDOM_SEQ_WEIGHT);
}

bool TreasureDvcEntity::IsRandomTD(std::string_view seqKey, std::string_view weightKey) const {
    return checkScript(seqKey) && checkScript(weightKey);
}

// The first call decides for all later ones, whatever limit they pass, until the cache is negative
// again. The row's own seqId is kept in the same way when there is nothing to draw.
int32_t TreasureDvcEntity::getRandomSeqIdEachLimit(int32_t limitCount) {
    if (cacheRandomSeqId >= 0) return cacheRandomSeqId;
    cacheRandomSeqId = seqId;
    // The keys of the limit itself win over the plain ones. A limit with ids but no weights is
    // passed over, as both are needed.
    for (int32_t limit : {limitCount, -1}) {
        auto seqKey = makeAddLimitKey(KEY_RANDOM_SEQ_ID, limit),
             weightKey = makeAddLimitKey(KEY_RANDOM_SEQ_WEIGHT, limit);
        if (!IsRandomTD(seqKey, weightKey)) continue;
        cacheRandomSeqId = getRandomSeqId(seqKey, weightKey);
        // The group stands at the same place in its list as the drawn id in the ids: with ids 11,
        // 12, 13 and 12 drawn, it is the second group. If an id is listed twice, its first place
        // counts.
        cacheGroupId =
            getGroupSeqId(makeAddLimitKey(KEY_GROUP_SEQ_ID, limit), getRandomSeqIndex(seqKey, cacheRandomSeqId));
        break;
    }
    return cacheRandomSeqId;
}

int32_t TreasureDvcEntity::getRandomSeqId(std::string_view seqKey, std::string_view weightKey) const {
    const List<int32_t> none = orEmpty(List<int32_t>());
    auto ids = getScriptIntArrayParam(seqKey, none), weights = getScriptIntArrayParam(weightKey, none);
    WeightRate<int32_t> table;
    // An id without a weight, or a weight without an id, is left out of the draw.
    for (size_t i = 0; i < std::min(ids.size(), weights.size()); ++i) table.setWeight(weights[i], ids[i]);
    // With no pairs there is nothing to draw from, and the row's seqId is the answer.
    return table.getCount() > 0 ? table.getData(randomRange(0, table.getTotalWeight())) : seqId;
}

int32_t TreasureDvcEntity::getRandomSeqIndex(std::string_view seqKey, int32_t seqId) const {
    auto ids = orEmpty(getScriptIntArrayParam(seqKey, {}));
    auto found = std::ranges::find(ids, seqId);
    return found == ids.end() ? -1 : int32_t(found - ids.begin());
}

int32_t TreasureDvcEntity::getGroupSeqId(std::string_view groupKey, int32_t index) const {
    auto groups = orEmpty(getScriptIntArrayParam(groupKey, {}));
    // The sign is tested before the cast, as -1 for an id not found would turn into a huge index.
    // No group is -1 as well.
    return index >= 0 && size_t(index) < groups.size() ? groups[index] : -1;
}

int32_t TreasureDvcEntity::getTDTypeChangeIdEachLimit(int32_t limitCount, int32_t cardType) const {
    // The first key that exists decides, the limit's own before the plain one. Without either the
    // device doesn't change and its own id is returned.
    for (int32_t limit : {limitCount, -1})
        if (auto key = makeAddLimitKey(KEY_TD_TYPE_CHANGE_ID, limit); checkScript(key))
            return getTDTypeChangeId(key, cardType);
    return id;
}

int32_t TreasureDvcEntity::getTDTypeChangeId(std::string_view key, int32_t cardType) const {
    // Card types count from 1 and list places from 0: with ids 201, 202, 203, card type 2 gives
    // 202.
    return getScriptIntArrayParam(key, {})[size_t(cardType - 1)];
}

TreasureDvcEntity::EffectFlag TreasureDvcEntity::GetEffectFlag() const {
    // Asked in this order, so a device with both flags counts as hitting all enemies. With neither
    // it is a support one.
    if (HasEffectFlag(EffectFlag::ATTACK_ENEMY_ALL)) return EffectFlag::ATTACK_ENEMY_ALL;
    if (HasEffectFlag(EffectFlag::ATTACK_ENEMY_ONE)) return EffectFlag::ATTACK_ENEMY_ONE;
    return EffectFlag::SUPPORT;
}

// Fills all four results even if the level has no row: the name and highest level are still right,
// the explanation is the unknown name and the gauge count 0. The return value tells whether the
// row was found.
bool TreasureDvcEntity::getEffectExplanation(std::string& name, std::string& explanation, int32_t& maxLv,
                                             int32_t& gaugeCount, int32_t lv) const {
    auto level = table<TreasureDvcLvMaster>().getEntityFromId(id, lv);
    // The parameters hide the fields of the same name, so this-> is needed here and for the name
    // below.
    maxLv = this->maxLv;
    name = lv < 1 ? LocalizationManager::Format("NP_NAME", this->name)
                  : LocalizationManager::Format("NP_NAME_LEVEL", this->name, lv);
    explanation = level ? level->getDetail(lv) : LocalizationManager::GetUnknownName();
    gaugeCount = level ? level->gaugeCount : 0;
    return bool(level);
}
}
