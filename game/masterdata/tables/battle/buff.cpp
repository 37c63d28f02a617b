/*
 * Reads a buff's optional settings from its script and fills in a default where one is missing,
 * either fixed, taken from the localized texts or derived from the buff's type. Most readers rest
 * on checkScript and the two getScript overloads. The master also gathers the distinct effect ids
 * of all rows once, in preProcess, and serves that list afterwards.
 */
#include "game/masterdata/tables/battle/buff.h"
#include "game/common/kinds/buff_list.h"
#include "game/common/kinds/individuality.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"

namespace game {
REFLECT(BuffEntity, id, type, name, detail, iconId, vals, tvals, effectList, buffGroup, maxRate, ckSelfIndv, ckOpIndv,
        script, effectId, createdAt, updatedAt)
TABLE(BuffMaster, "mstBuff")

bool BuffEntity::checkScript(std::string_view key) const { return script::has(script, key); }

int32_t BuffEntity::getScript(std::string_view key, int32_t fallback) const {
    return script::number(script, key, fallback);
}

std::string BuffEntity::getScript(std::string_view key, const std::string& fallback) const {
    return script::text(script, key).value_or(fallback);
}

bool BuffEntity::isEndAct(const List<int32_t>& individualities) const {
    if (type != int32_t(BuffList::TYPE::DELAY_FUNCTION)) return false;
    // An absent list means no restriction and passes; a present one, even if empty, must match
    // ckSelfIndv.
    return !individualities || Individuality::CheckIndividualities(individualities, ckSelfIndv);
}

std::string BuffEntity::getIconName() const {
    // Widening to 64 bits first lets the lowest 32-bit value be negated without overflow. The sign
    // is added after the padding, so 5 gives "005" and -5 gives "-005".
    auto digits = std::to_string(std::abs(int64_t(iconId)));
    if (digits.size() < 3) digits.insert(0, 3 - digits.size(), '0');
    return std::string("bufficon_") + (iconId < 0 ? "-" : "") + digits;
}

bool BuffEntity::isCondition(BuffList::CONDITIONS condition, int32_t& value) const {
    // The order must follow BuffList::CONDITIONS, since its number is the index; a new condition
    // needs its key here.
    static constexpr const char* keys[] = {"HP_HIGHER", "HP_LOWER", "INDIVIDUALITIE"};
    return isCondition(keys[size_t(condition)], value);
}

bool BuffEntity::isCondition(std::string_view key, int32_t& value) const {
    // The output is written even when the key is missing, so a caller's old value does not survive
    // a false result.
    value = script::number(script, key);
    return checkScript(key);
}

std::optional<std::string> BuffEntity::GetMotionName() const {
    // A row without any script gives an empty name, while a script without the key gives no value.
    return script ? script::text(script, "motionName") : std::optional<std::string>("");
}

std::string BuffEntity::getDamageReleaseText() const {
    auto text = script::text(script, "ReleaseText");
    return text ? *text : game::text("BATTLE_DO_NOT_ACT_DAMAGE_RELEASE_TEXT");
}

std::string BuffEntity::getGutsText() const {
    auto text = script::text(script, "gutsText");
    return text ? *text : game::text("BATTLE_DEFAULT_GUTS_TEXT");
}

BuffEntity::CheckIndvType BuffEntity::getCheckIndvType() const {
    // The setting is cast without a range check, so the table must hold 0 to 3.
    return CheckIndvType(getScript("checkIndvType", int32_t(GetDefCheckIndvType())));
}

BuffEntity::CheckIndvType BuffEntity::GetDefCheckIndvType() const {
    return type == int32_t(BuffList::TYPE::AVOIDANCE_INDIVIDUALITY) ? CheckIndvType::BOTH_OR_TYPE
                                                                    : CheckIndvType::OR_TYPE;
}

std::string BuffMaster::GetScriptStr(int32_t buffId, std::string_view key, const std::string& fallback) const {
    auto row = getEntityFromId(buffId);
    return row ? row->getScript(key, fallback) : fallback;
}

bool BuffMaster::preProcess() {
    // Starting from a new list keeps a repeated run from adding the ids twice.
    stateEffectIds_ = {};
    stateEffectIds_.own();
    std::unordered_set<int32_t> known;
    for (auto& row : rows())
        if (row.effectId > 0 && known.insert(row.effectId).second) stateEffectIds_.add(row.effectId);
    return true;
}
}
