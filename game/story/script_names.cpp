// What stories are called, and which of several a quest tells.
#include "engine/device/preferences.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/story/script_manager.h"

namespace game {
// Builds the labels of a quest's scripts and the bundle names they lie under, and picks among them
// when a quest branches. A label is made from quest, phase and a digit for the moment; after a
// battle the result chooses that digit, if such a script exists. The selected branch index is kept
// in the preferences, while the routes taken are gathered in a list.
static constexpr const char* SCRIPT_SELECT_BRANCH_SAVE_KEY = "ScriptManagerSelectBranch";

// ---- names
// Stories of the group 94 are so many that their bundles are divided further.
static std::string bundleName(int64_t id, int64_t perBundle, int64_t perPart) {
    // With the 32-bit divisors, 94012345 gives bundle 94 and part 9401, so "94/9401"; 1000123
    // gives just "01".
    auto bundle = id / perBundle;
    return bundle == 94 ? formatText("{0:D2}/{1:D4}", bundle, id / perPart) : formatText("{0:D2}", bundle);
}
bool ScriptManager::IsTold(Text bundle, Text label) {
    return IsExistScriptFile(label) && AssetManager::isExistAssetStorage(textPath + bundle);
}
std::string ScriptManager::GetScriptAssetName(const std::string& label) {
    // Cuts the same name out of a label's text, so the label must keep its leading zeros:
    // "9401234510" gives "94/9401".
    auto bundle = label.substr(0, 2);
    return bundle == "94" ? bundle + "/" + label.substr(0, 4) : bundle;
}
std::string ScriptManager::GetScriptAssetName(int32_t id) { return bundleName(id, 1'000'000, 10'000); }
std::string ScriptManager::GetScriptAssetName(int64_t id) { return bundleName(id, 100'000'000, 1'000'000); }

static std::string labelOf(int32_t questId, int32_t questPhase, int32_t moment) {
    // Quest 1000001 in phase 2 at moment 0 becomes "0100000120".
    return formatText("{0:D8}{1:D1}{2}", questId, questPhase, moment);
}
std::string ScriptManager::GetScriptName_BattleStart(int32_t quest, int32_t phase) { return labelOf(quest, phase, 0); }
std::string ScriptManager::GetScriptName_BattleStart2(int32_t quest, int32_t phase) { return labelOf(quest, phase, 2); }
std::string ScriptManager::GetScriptName_NotMeetsCond(int32_t quest, int32_t phase) { return labelOf(quest, phase, 8); }
std::string ScriptManager::GetScriptName_BattleEnd_Direct(int32_t quest, int32_t phase, WinResult winResult) {
    return labelOf(quest, phase, winResult == WinResult::Lose ? 5 : winResult == WinResult::TimeLimit ? 4 : 1);
}
std::string ScriptManager::GetScriptName_BattleEnd2_Direct(int32_t quest, int32_t phase, WinResult winResult) {
    // Each digit is two above its counterpart in GetScriptName_BattleEnd_Direct: 1, 4 and 5 become
    // 3, 6 and 7.
    return labelOf(quest, phase, winResult == WinResult::Lose ? 7 : winResult == WinResult::TimeLimit ? 6 : 3);
}
template<class Direct>
static std::string toldLabel(int32_t played, int32_t scriptQuestId, int32_t phase, WinResult winResult, Direct direct) {
    // The branch flag is read from the quest being played, if there is one, but the label is built
    // from the script's quest.
    auto quest = table<QuestMaster>().getEntityFromId(played >= 1 ? played : scriptQuestId);
    auto label = direct(scriptQuestId, phase, winResult);
    bool isTold =
        quest && quest->HasFlag(QuestEntity::Flag::BRANCH_SCENARIO, phase) && ScriptManager::IsExistScriptFile(label);
    // A loss in phase 2 of quest 1000001 asks for "0100000125"; without the flag or that script it
    // falls back to "0100000121".
    return isTold ? label : direct(scriptQuestId, phase, WinResult::Normal);
}
std::string ScriptManager::GetScriptName_BattleEnd(int32_t quest, int32_t phase, WinResult winResult) {
    return toldLabel(questId, quest, phase, winResult, GetScriptName_BattleEnd_Direct);
}
std::string ScriptManager::GetScriptName_BattleEnd2(int32_t quest, int32_t phase, WinResult winResult) {
    return toldLabel(questId, quest, phase, winResult, GetScriptName_BattleEnd2_Direct);
}

// ---- branches
int32_t ScriptManager::GetSelectBranchIndex() {
    return int32_t(Preferences::plain().getInt(SCRIPT_SELECT_BRANCH_SAVE_KEY));
}
void ScriptManager::SetSelectBranchIndex(int32_t branchIndex) {
    if (GetSelectBranchIndex() == branchIndex) return;
    Preferences::plain().setInt(SCRIPT_SELECT_BRANCH_SAVE_KEY, branchIndex);
    Preferences::plain().save();
}
void ScriptManager::SetScriptRouteSelectParam(int32_t line, int32_t route) {
    if (route < 1) return;
    // A line has one entry. Choosing again there replaces the route but keeps its place, so the
    // order is that of the first choices.
    auto known = std::ranges::find(scriptRouteSelectParams, line, &ScriptRouteSelectParam::line);
    if (known == scriptRouteSelectParams.end())
        scriptRouteSelectParams.push_back({line, route});
    else
        known->route = route;
}
List<int32_t> ScriptManager::GetSelectRouteArray() {
    List<int32_t> chosen;
    for (auto& each : scriptRouteSelectParams) chosen.add(each.route);
    return chosen;
}
int32_t ScriptManager::GetSetlectedBranchQuestId(int32_t originalQuestId, int32_t phase) {
    auto row = table<QuestPhaseMaster>().getEntityFromId(originalQuestId, phase);
    auto quests = row ? row->getSelectableQuests() : List<int32_t>();
    // A negative index turns into a huge one here and fails the range check, which leads back to
    // the original quest.
    auto index = size_t(GetSelectBranchIndex());
    return quests && index < quests.size() ? quests[index] : originalQuestId;
}
int32_t ScriptManager::GetCachedSelectedBranchQuestId(int32_t originalQuestId, int32_t phase) {
    // The answer is held while the same quest and phase are asked for, even if the branch index
    // changes in between.
    if (cachedSelectBranchQuestId != originalQuestId || cachedSelectBranchPhaseId != phase)
        cachedOverWriteQuestId = GetSetlectedBranchQuestId(originalQuestId, phase);
    cachedSelectBranchQuestId = originalQuestId;
    cachedSelectBranchPhaseId = phase;
    return cachedOverWriteQuestId;
}
}
