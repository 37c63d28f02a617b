/*
 * Finds the folders in which a quest's story is filed and decides whether the story may play in a
 * given scene. Release rules are numbered rows per story and phase, and eachRule walks them for
 * the checks below. IsOpenPhase reports separately whether a rule applied and whether the scene is
 * open, which lets GetScriptQuestId fall back from the rules of one phase to those of phase 0.
 */
#include "game/masterdata/tables/quest/quest_script.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/userdata/conditions/cond_type.h"
#include <algorithm>

namespace game {
REFLECT(QuestScriptEntity, id, name, folderType, materialFolderId)
TABLE(QuestScriptMaster, "mstQuestScript")
REFLECT(QuestScriptReleaseEntity, scriptId, phase, id, flag, condType, targetIds, targetNum)
TABLE(QuestScriptReleaseMaster, "mstQuestScriptRelease")

using Folder = QuestScriptEntity::FolderType;

int32_t QuestScriptEntity::GetFolderId() const { return Folder::MATERIAL_FOLDER == folderType ? materialFolderId : -1; }
// Only event folders are compared: one filed under event 80 fails for event 81, while other folder
// types pass for any event.
bool QuestScriptEntity::isMateiralRegistWithEventId(int32_t eventId) const {
    return Folder::EVENT != folderType || materialFolderId == eventId;
}
std::vector<Ref<QuestScriptEntity>> QuestScriptMaster::GetEntityListFromQuestId(int32_t questId) const {
    auto& found = byQuest_.of(*this, questId);
    // Sorting works on a copy because the index's own list is shared. The stable sort keeps row
    // order within a folder type.
    std::vector<Ref<QuestScriptEntity>> filed(found.begin(), found.end());
    std::ranges::stable_sort(filed, {}, [](auto& row) { return row->folderType; });
    return filed;
}
// Takes the lowest folder type, so a material folder comes before an event folder, and that before
// a servant's.
Ref<QuestScriptEntity> QuestScriptMaster::GetEntityFromQuestId(int32_t questId) const {
    auto filed = GetEntityListFromQuestId(questId);
    return filed.empty() ? nullptr : filed[0];
}
std::vector<Ref<QuestScriptEntity>> QuestScriptMaster::GetEntityListFromFolderType(int32_t folderType) const {
    auto filed = getEntitys();
    std::erase_if(filed, [=](auto& row) { return row->folderType != folderType; });
    return filed;
}

bool QuestScriptReleaseEntity::IsOpen() const {
    return CondType::IsOpenWithSumOfProgressCount(CondType::Kind(condType), targetIds, targetNum);
}

// Calls use(rule) for rule 1, 2 and so on up to the first missing number, or until it gives false.
template<class F> static void eachRule(const QuestScriptReleaseMaster& table, int32_t scriptId, int32_t phase, F use) {
    // Rule numbers must run without gaps: with rows 1, 2 and 4, the fourth is never read.
    for (int32_t number = 1;; ++number) {
        auto rule = table.getEntityFromId(scriptId, phase, number);
        if (!rule || !use(*rule)) return;
    }
}
bool QuestScriptReleaseMaster::IsOpenPhase(bool& isOpen, int32_t scriptQuestId, int32_t scriptPhase, Scene kind,
                                           bool isMainInterlude) const {
    static constexpr int32_t superBossStories[] = {94006407, 94006413, 94006420, 94006428,
                                                   94006433, 94006622, 94006699};
    // For these stories one met rule opens the scene, where others need all of theirs met.
    if (std::ranges::find(superBossStories, scriptQuestId) != std::end(superBossStories))
        return IsOpenPhaseForSuperBoss(isOpen, scriptQuestId, scriptPhase, kind);
    bool applies = false;
    // Open is the starting value, so without an applying rule the caller gets isOpen true and a
    // result of false.
    isOpen = true;
    eachRule(*this, scriptQuestId, scriptPhase, [&](auto& rule) {
        // In the archive a rule counts only if its interlude flag matches the question; other
        // scenes ignore that flag.
        if (kind == Scene::MATERIAL && rule.HasFlag(Scene::IS_INTERLUDE) != isMainInterlude) return true;
        if (!rule.HasFlag(kind)) return true;
        applies = true;
        return isOpen = rule.IsOpen(); // every rule that applies must be met
    });
    return applies;
}
bool QuestScriptReleaseMaster::IsOpenPhaseForSuperBoss(bool& isOpen, int32_t scriptQuestId, int32_t scriptPhase,
                                                       Scene kind) const {
    bool applies = false;
    // Starts closed, unlike IsOpenPhase: with no applying rule both isOpen and the result are
    // false.
    isOpen = false;
    eachRule(*this, scriptQuestId, scriptPhase, [&](auto& rule) {
        if (!rule.HasFlag(kind)) return true;
        applies = true;
        isOpen = rule.IsOpen(); // one is enough
        return !isOpen;
    });
    return applies;
}
int32_t QuestScriptReleaseMaster::GetScriptQuestId(int32_t questId, int32_t phaseCnt, Scene kind) const {
    auto story = table<QuestMaster>().getScriptQuestId(questId);
    // The archive gets the story's id without any rule being asked; IsOpenMaterial does that
    // check.
    if (kind == Scene::MATERIAL) return story;
    // The phase's own rules come first and phase 0 is asked only if none of them applied. If phase
    // 2 has an applying rule that isn't met, the result is 0 whatever phase 0 says; if neither
    // phase has one, the story plays.
    for (auto phase : {phaseCnt, 0}) {
        bool isOpen;
        if (IsOpenPhase(isOpen, story, phase, kind, false)) return isOpen ? story : 0;
    }
    return story;
}
bool QuestScriptReleaseMaster::IsMaterialCondTypeQuestClearOnly(
    int32_t scriptQuestId, int32_t scriptPhase, bool isMainInterlude,
    std::vector<Ref<QuestScriptReleaseEntity>>& questScriptReleaseEnt, int32_t& checkCnt) const {
    bool isOnly = true;
    checkCnt = 0;
    questScriptReleaseEnt.clear();
    eachRule(*this, scriptQuestId, scriptPhase, [&](auto& rule) {
        if (rule.HasFlag(Scene::IS_INTERLUDE) != isMainInterlude) return true;
        // Counted before the MATERIAL test, so checkCnt can exceed the number of rows handed back.
        ++checkCnt;
        if (!rule.HasFlag(Scene::MATERIAL)) return true;
        isOnly = CondType::Kind::QUEST_CLEAR == rule.condType && !rule.HasFlag(Scene::NOT_PROGRESS);
        if (isOnly) questScriptReleaseEnt.push_back(&rule);
        return true;
    });
    return isOnly;
}
}
