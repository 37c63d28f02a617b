#pragma once
// For developers: plays any story, or a text that is none yet, and tells at which places it goes different ways for
// different players. Their settings last until the program ends.
#include "game/story/script_manager.h"

namespace game {
class ScriptChecker {
public:
    using Text = const std::string&;
    using StartMode = ScriptManager::StartMode;
    using CallbackFunc = ScriptManager::CallbackFunc;
    using BranchRow = std::vector<std::string>; // line, command, and what it asks for: two numbers, or "-1"
    using BranchRows = std::vector<BranchRow>;
    using CallbackBranchList = std::function<void(const BranchRows& lists)>; // empty: none

    // ---- from where they test, and as whom.
    static void ReadSetting();
    static void SetScriptPlayerSetting(Text scriptPath, Text scriptObject, int32_t genderIndex, Text startModeName,
                                       bool isHiddenTruthSetting);
    static void SetScriptServerSetting(Text scriptServer, Text scriptObject, int32_t genderIndex, Text startModeName,
                                       bool isHiddenTruthSetting);
    static Text GetScriptServerSetting() { return scriptServerSettingAddress; }
    static Text GetScriptObjectSetting() { return scriptObjectSettingAddress; }
    static Text GetScriptPlayerPathSetting() { return scriptPlayerPathSettingAddress; }
    static Text GetScriptPlayerObjectSetting() { return scriptPlayerObjectSettingAddress; }
    static int32_t GetScriptGenderSetting() { return scriptGenderSettingIndex; }
    static Text GetScriptStartModeSetting() { return scriptStartModeSettingName; }
    static bool GetScriptHiddenTruthSetting() { return isHiddenTruthSetting; }
    static bool GetScriptForceCheckOnSetting() { return debugIsForceCheckOn; }
    static void SetScriptForceCheckOnSetting(bool isForceCheckOn) { debugIsForceCheckOn = isForceCheckOn; }
    static std::string GetStartModeForAssetStorage(Text path, Text label);
    static StartMode GetStartMode(Text startModeName);

    // ---- a story of the asset storage, or a text. It plays like any other, but a slip ends it and is told.
    static void DebugPlay(Text startModeName, Text name, Text label, int32_t jumpLine, CallbackFunc callbackFunc);
    static void DebugPlay(Text startModeName, Text data, Text orgData, int32_t genderIndex, int32_t jumpLine,
                          CallbackFunc callbackFunc);

    // ---- its branches, which are only listed with GetScriptForceCheckOnSetting(), or where the script asks for it
    static void DebugScriptLoad(Text name, Text label, CallbackBranchList callbackFunc);
    static BranchRows DebugScriptAnalys(Text label, Text data, Text orgData = {});
    static void SetIsCollection(bool on); // these two count while branches are tried
    static void SetIsRevival(bool on);
    static bool GetIsCollection() { return ScriptManager::Instance() && ScriptManager::Instance()->isCollection; }
    static bool GetIsRevival() { return ScriptManager::Instance() && ScriptManager::Instance()->isRevival; }

private:
    static void store(int32_t genderIndex, Text startModeName, bool isHiddenTruth);

    static inline std::string scriptServerSettingAddress, scriptObjectSettingAddress, scriptPlayerPathSettingAddress,
        scriptPlayerObjectSettingAddress, scriptStartModeSettingName;
    static inline int32_t scriptGenderSettingIndex = 1;
    static inline bool isHiddenTruthSetting = true, debugIsForceCheckOn = false;
};
}
