/*
 * Finds quest phases and reads the options in their scripts. The entity's typed readers hand the
 * script to the script helpers, and its named accessors build on those readers. The master fetches
 * a row by quest and phase and asks it, with an answer of its own when there is no row.
 * Individualities can be replaced by QuestBehaviorMaster, which both getPrioredIndividuality and
 * GetIndividualityList consult.
 */
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/quest/quest_behavior.h"
#include <algorithm>
#include <unordered_set>

namespace game {
REFLECT(QuestPhaseEntity, questId, phase, isNpcOnly, battleBgId, battleBgType, playerExp, friendshipExp, classIds,
        individuality, script)
TABLE(QuestPhaseMaster, "mstQuestPhase")

List<int32_t> QuestPhaseEntity::getPrioredIndividuality() const {
    return table<QuestBehaviorMaster>().getBattleIndividuality(questId, phase, orEmpty(individuality));
}
// One shared id is enough: [1, 2] matches [2, 9]. An empty list on either side gives false, so
// asking for nothing is not a wildcard.
bool QuestPhaseEntity::IsMatchIndividuality(const List<int32_t>& wanted) const {
    if (individuality.isEmpty() || wanted.isEmpty()) return false;
    return std::ranges::any_of(wanted,
                               [&](int32_t id) { return std::ranges::find(individuality, id) != individuality.end(); });
}

const Value* QuestPhaseEntity::getScriptObj(std::string_view option) const { return script::find(script, option); }
int32_t QuestPhaseEntity::getScriptIntParam(std::string_view option, int32_t defVal) const {
    return script::number(script, option, defVal);
}
std::optional<std::string> QuestPhaseEntity::getScriptStr(std::string_view option) const {
    return script::text(script, option);
}
List<int32_t> QuestPhaseEntity::getScriptIntArrayParam(std::string_view option, const List<int32_t>& defVal) const {
    return script::numbers(script, option, defVal);
}
List<Value> QuestPhaseEntity::getScriptObjArrayParam(std::string_view option) const {
    auto value = getScriptObj(option);
    // An option that is not an array counts as missing, which also makes getScriptStringArrayParam
    // fall back to its default.
    return value && value->isArray() ? List<Value>(value->items()) : List<Value>();
}
List<std::string> QuestPhaseEntity::getScriptStringArrayParam(std::string_view option,
                                                              const List<std::string>& defVal) const {
    auto values = getScriptObjArrayParam(option);
    if (!values) return defVal;
    std::vector<std::string> texts;
    // An unset element becomes an empty string instead of being skipped, so later texts keep their
    // places.
    for (auto& value : values) texts.push_back(value ? value.text() : "");
    return List<std::string>(std::move(texts));
}
List<std::string> QuestPhaseEntity::GetNextSceneParam() const {
    auto text = getScriptStr("nextSceneParam");
    return text ? List<std::string>(script::split(*text, ',')) : List<std::string>();
}
bool QuestPhaseEntity::GetOverwriteLimitCountSvtIds(List<int32_t>& svtIds, List<int32_t>& limitCounts,
                                                    List<int32_t>& iconIds) const {
    // All three output lists are overwritten, whatever the result. Without servant ids the other
    // two options are not even read, and a true result says nothing about whether icons were
    // given.
    svtIds = getScriptIntArrayParam("overwriteLimitCountSvtIds", {});
    limitCounts = svtIds ? getScriptIntArrayParam("overwriteLimitCounts", {}) : List<int32_t>();
    iconIds = svtIds ? getScriptIntArrayParam("overwriteLimitCountIconIds", {}) : List<int32_t>();
    return bool(limitCounts);
}

std::vector<Ref<QuestPhaseEntity>> QuestPhaseMaster::getList(int32_t iQuestID) const {
    auto& found = byQuest_.of(*this, iQuestID);
    return {found.begin(), found.end()};
}
std::vector<Ref<QuestPhaseEntity>> QuestPhaseMaster::getList(const std::vector<int32_t>& questIdList) const {
    // The set keeps the test cheap while the whole table is scanned, and an id given twice does
    // not repeat its rows. The result does not follow the order of the ids.
    std::unordered_set<int32_t> wanted(questIdList.begin(), questIdList.end());
    auto found = getEntitys();
    std::erase_if(found, [&](auto& row) { return !wanted.contains(row->questId); });
    return found;
}
std::vector<int32_t> QuestPhaseMaster::GetIndividualityList(const std::vector<int32_t>& questIdArray) const {
    // Looked up by GetQuestPhaseNo, so quest 1000 in phase 2 is found under 100002. A changed list
    // replaces the phase's own rather than adding to it.
    auto changed = table<QuestBehaviorMaster>().getPrioredIndividualitiesWithMatched(questIdArray);
    std::vector<int32_t> merged;
    for (auto& row : getList(questIdArray)) {
        auto other = changed.find(row->GetQuestPhaseNo());
        for (auto id : orEmpty(other == changed.end() ? row->individuality : other->second.second)) {
            // Keeps the order of first appearance: [1, 2] followed by [2, 3] gives [1, 2, 3].
            if (std::ranges::find(merged, id) == merged.end()) merged.push_back(id);
        }
    }
    return merged;
}
std::optional<std::string> QuestPhaseMaster::GetMovieFolder(int32_t questId, int32_t phase) const {
    auto row = getEntityFromId(questId, phase);
    return row ? row->getScriptStr(MOVIE_QUEST_SCRIPT_STR) : std::nullopt;
}
int32_t QuestPhaseMaster::GetMoviePlayType(int32_t questId, int32_t phase) const {
    auto row = getEntityFromId(questId, phase);
    // An existing row with a silent script gives 1, even if it names no movie folder, so this
    // number does not tell whether there is a movie.
    return row ? row->GetMoviePlayType() : 0;
}
bool QuestPhaseMaster::IsInvisibleConnectAndLoad(int32_t questId, int32_t phase) const {
    auto row = getEntityFromId(questId, phase);
    return row && row->IsInvisibleConnectAndLoad();
}
Ref<SpecifiedSceneInfo> QuestPhaseMaster::GetSpecifiedSceneInfo(int32_t eventId, int32_t questId, int32_t phase) const {
    auto row = getEntityFromId(questId, phase);
    if (!row) return nullptr;
    // A row without a next scene still yields an info, with nextSceneId 0. Null means that the
    // phase has no row.
    auto info = make<SpecifiedSceneInfo>();
    info->eventId = eventId;
    info->nextSceneId = row->GetNextSceneId();
    info->nextSceneParam = row->GetNextSceneParam();
    return info;
}
}
