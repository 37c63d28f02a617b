#pragma once
// The stories of quests: where the archive files them, and when they may play.
#include "game/common/kinds/voice.h"
#include "game/masterdata/row_index.h"

namespace game {
struct QuestScriptEntity : DataEntityBase {
    enum class FolderType : int32_t { NONE, MATERIAL_FOLDER, EVENT, SVT };
    int32_t id = 0;
    std::string name;
    int32_t folderType = 0, materialFolderId = 0; // a material folder, an event or a servant's folder
    Key getPrimarykey() const override { return key(id, folderType); }
    int32_t GetFolderId() const; // -1 unless it lies in a material folder
    bool isMateiralRegistWithEventId(int32_t eventId) const;
    REFLECTED(QuestScriptEntity)
};
class QuestScriptMaster : public MasterTable<QuestScriptEntity> {
public:
    std::vector<Ref<QuestScriptEntity>> GetEntityListFromQuestId(int32_t questId) const; // by folder type
    Ref<QuestScriptEntity> GetEntityFromQuestId(int32_t questId) const;
    std::vector<Ref<QuestScriptEntity>> GetEntityListFromFolderType(int32_t folderType) const;

private:
    RowIndex<QuestScriptEntity> byQuest_{[](auto& row) -> int64_t { return row.id; }};
};

// A rule: the scenes in its `flag` play only while its condition is met.
struct QuestScriptReleaseEntity : DataEntityBase {
    int32_t scriptId = 0, phase = 0, id = 0, flag = 0, condType = 0; // phase 0: every one; id counts from 1
    List<int32_t> targetIds;
    int32_t targetNum = 0;
    Key getPrimarykey() const override { return key(scriptId, phase, id); }
    bool HasFlag(ScriptSceneType::Kind kind) const { return flag >> (int32_t(kind) & 31) & 1; }
    bool IsOpen() const;
    REFLECTED(QuestScriptReleaseEntity)
};
class QuestScriptReleaseMaster : public MasterTable<QuestScriptReleaseEntity> {
public:
    using Scene = ScriptSceneType::Kind;
    // Whether any rule applies to the scene; `isOpen` tells whether it may play.
    bool IsOpenPhase(bool& isOpen, int32_t scriptQuestId, int32_t scriptPhase, Scene kind, bool isMainInterlude) const;
    bool IsOpenPhaseForSuperBoss(bool& isOpen, int32_t scriptQuestId, int32_t scriptPhase, Scene kind) const;
    int32_t GetScriptQuestId(int32_t questId, int32_t phaseCnt, Scene kind) const; // whose story plays; 0: none
    bool IsOpenMaterial(bool& isOpen, int32_t scriptQuestId, bool isMainInterlude) const {
        return IsOpenPhase(isOpen, scriptQuestId, 0, Scene::MATERIAL, isMainInterlude);
    }
    bool IsMaterialCondTypeQuestClearOnly(int32_t scriptQuestId, int32_t scriptPhase, bool isMainInterlude,
                                          std::vector<Ref<QuestScriptReleaseEntity>>& questScriptReleaseEnt,
                                          int32_t& checkCnt) const;
};
}
