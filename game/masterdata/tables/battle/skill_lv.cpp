/*
 * Reads one level of a skill. Functions and value strings are parallel lists, so a search among
 * the functions also returns the place at which to find the values. Descriptions come from the
 * detail table, and voice, position and revival settings from the level's script. The parsed value
 * strings are kept in parsed_, which serves both getDataValsList and getValues.
 */
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/common/kinds/func_list.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill_detail.h"

namespace game {
REFLECT(SkillLvEntity, skillId, lv, chargeTurn, priority, funcId, svals, skillDetailId, script, createdAt, updatedAt)
TABLE(SkillLvMaster, "mstSkillLv")

const std::string SkillLvEntity::DIC_NUMBER_KEY_0 = "0", SkillLvEntity::DIC_NUMBER_KEY_1 = "1",
                  SkillLvEntity::DIC_NUMBER_KEY_2 = "2", SkillLvEntity::DIC_NUMBER_KEY_3 = "3",
                  SkillLvEntity::DIC_KEY_EVENT_ID = "EventId", SkillLvEntity::DIC_KEY_TARGET = "Target",
                  SkillLvEntity::DIC_KEY_APPLY_SUPPORT_SVT = "ApplySupportSvt";

List<Ref<DataVals>> SkillLvEntity::getDataValsList() const {
    return parsed_.makeDataVals(svals.isEmpty() ? List<std::string>() : svals);
}

// The reference points into this row, so it must not outlive it.
const std::vector<std::optional<ValueTable>>& SkillLvEntity::getValues() const { return parsed_.tables(svals); }

std::string SkillLvEntity::getDetail(bool isShort) const {
    return SkillDetailMaster::getDetail(skillDetailId, isShort);
}

std::string SkillLvEntity::getDetail(int32_t lv, bool isShort) const {
    // Below level 1 the text's place for the level is filled with nothing.
    auto level = lv < 1 ? std::string() : LocalizationManager::Format("LEVEL_DETAIL_INFO", lv);
    return formatText(getDetail(isShort), level);
}

// The first of the level's functions that has a row and fits, with its place among them.
template<class Fits> static std::pair<Ref<FunctionEntity>, size_t> firstFunction(const List<int32_t>& ids, Fits fits) {
    auto& functions = table<FunctionMaster>();
    // The place counts in the id list, including ids without a row: if the first of two ids has
    // none, the second still gets place 1, which keeps it in step with svals.
    for (size_t i = 0; !ids.isEmpty() && i < ids.size(); ++i)
        if (auto function = functions.getEntityFromId(ids[i]); function && fits(*function)) return {function, i};
    return {};
}

std::string SkillLvEntity::getFuncDetail() const {
    // The first function with a row is taken even if its popupText is empty; the placeholder is
    // for levels where no function has a row.
    auto [function, place] = firstFunction(funcId, [](auto&) { return true; });
    return function ? function->popupText : LocalizationManager::GetUnknownName();
}

static bool isFriendPointUp(const FunctionEntity& function) {
    return function.funcType == int32_t(FuncList::TYPE::FRIEND_POINT_UP) ||
           function.funcType == int32_t(FuncList::TYPE::FRIEND_POINT_UP_DUPLICATE);
}

int32_t SkillLvEntity::getFriendPointUpVal() const {
    auto [function, place] = firstFunction(funcId, isFriendPointUp);
    // Gives 0 if no function fits, if there are fewer value strings than functions, or if the one
    // at this place holds no table.
    if (!function || place >= getValues().size() || !getValues()[place]) return 0;
    auto value = getValues()[place]->find(DIC_NUMBER_KEY_0);
    // The bonus stands under key "0", the first number of the value string.
    return value ? *value : 0;
}

int32_t SkillLvEntity::getFriendPointUpType() const {
    // The search is the same as in getFriendPointUpVal, so type and value belong to the same
    // function.
    auto function = firstFunction(funcId, isFriendPointUp).first;
    return function ? function->funcType : 0;
}

bool SkillLvEntity::IsSupportExcluded(const ValueTable& values) {
    auto applies = values.find(DIC_KEY_APPLY_SUPPORT_SVT);
    // Only an explicit 0 excludes support servants; without the key they are included.
    return applies && *applies == 0;
}

std::optional<std::string> SkillLvEntity::getVoiceAssetName() const { return script::text(script, "VoiceAssetName"); }
std::optional<std::string> SkillLvEntity::getPlayVoiceNo() const { return script::text(script, "PlayVoiceNo"); }
// The key's presence alone counts, so even a value of 0 turns the wait on. IsVoiceVolume and the
// revival checks below work the same way.
bool SkillLvEntity::isPlayVoiceWait() const { return script::has(script, "PlayVoiceWait"); }
bool SkillLvEntity::IsVoiceVolume() const { return script::has(script, "VoiceVolume"); }
// The script gives thousandths: 500 becomes 0.5, and a missing key becomes full volume, 1.0.
float SkillLvEntity::getVoiceVolume() const { return float(script::number(script, "VoiceVolume", 1000)) / 1000.0f; }
int32_t SkillLvEntity::getMovePositionUp() const { return script::number(script, "up"); }
int32_t SkillLvEntity::getMovePositionDown() const { return script::number(script, "down"); }
bool SkillLvEntity::IsRevivalUp() const { return script::has(script, "revivalUp"); }
bool SkillLvEntity::IsRevivalUnder() const { return script::has(script, "revivalUnder"); }
bool SkillLvEntity::IsAress() const { return script::has(script, "aress"); }
}
