#pragma once
// Knows the game's stories by name: which exist, what each moment of a quest is called, and where the player stopped
// reading.
//
// A story's label is the quest in eight digits, its phase, and a digit for the moment: "0100000110".
#include "game/battle/battle_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
struct TalkScriptInfo;

class ScriptManager : public SingletonMonoBehaviour<ScriptManager> {
public:
    using WinResult = BattleData::WinResult;
    static constexpr const char* textPath = "ScriptActionEncrypt/"; // where they lie in the asset storage

    void Initialize();
    bool IsBusyInitialize() const { return isInitBusy; }
    static bool IsExistScriptFile(const std::string& scriptName);

    // ---- names
    static std::string GetScriptAssetName(const std::string& label);
    static std::string GetScriptAssetName(int32_t questId);
    static std::string GetScriptAssetName(int64_t scriptId);
    static std::string GetScriptName_BattleStart(int32_t questId, int32_t questPhase);
    static std::string GetScriptName_BattleStart2(int32_t questId, int32_t questPhase); // after the demo
    static std::string GetScriptName_NotMeetsCond(int32_t questId, int32_t questPhase);
    static std::string GetScriptName_BattleEnd_Direct(int32_t questId, int32_t questPhase, WinResult winResult);
    static std::string GetScriptName_BattleEnd2_Direct(int32_t questId, int32_t questPhase, WinResult winResult);
    // What is really told: most quests end the same way however they were won.
    static std::string GetScriptName_BattleEnd(int32_t scriptQuestId, int32_t questPhase, WinResult winResult);
    static std::string GetScriptName_BattleEnd2(int32_t scriptQuestId, int32_t questPhase, WinResult winResult);

    // ---- the branch that the player chose
    static int32_t GetSelectBranchIndex();
    static void SetSelectBranchIndex(int32_t branchIndex);
    static void SetScriptRouteSelectParam(int32_t line, int32_t route);
    static List<int32_t> GetSelectRouteArray(); // absent when nothing was chosen
    static void ClearSelectRouteArray() { routes.clear(); }
    static int32_t GetSetlectedBranchQuestId(int32_t originalQuestId, int32_t phase);
    static int32_t GetCachedSelectedBranchQuestId(int32_t originalQuestId, int32_t phase);

    // ---- where the player stopped
    static void SaveTalkResumeInfo(const TalkScriptInfo& talkInfo);
    static Ref<TalkScriptInfo> GetTalkResumeInfo(); // nothing to go on with
    static void DeleteTalkResumeInfo();
    static void DeleteContinueData() { DeleteTalkResumeInfo(); }
    static int32_t GetLastLineInfo(); // -1: none
    static void DeleteLineInfo();
    COMPONENT(ScriptManager)

private:
    struct Route {
        int32_t line, route;
    };
    static inline std::unordered_set<std::string> scriptFileList;
    static inline std::vector<Route> routes;
    static inline int32_t questId = 0; // whose story is told; 0: none
    bool isInitBusy = false;
};
}
