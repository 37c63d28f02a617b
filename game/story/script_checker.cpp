// For developers: where test scripts come from, and every place at which a script takes different ways for different
// players.
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
// ---- settings
template<class T> static void store(T& setting, const T& value, bool& isChanged) {
    isChanged |= setting != value;
    setting = value;
}
bool ScriptManager::SetScriptPlayerSetting(Text path, Text object, int32_t gender, Text startMode, bool isHiddenTruth) {
    bool isChanged = false;
    store(scriptPlayerPathSettingAddress, path, isChanged);
    store(scriptPlayerObjectSettingAddress, object, isChanged);
    store(scriptGenderSettingIndex, gender, isChanged);
    store(scriptStartModeSettingName, startMode, isChanged);
    store(isHiddenTruthSetting, isHiddenTruth, isChanged);
    return isChanged;
}
bool ScriptManager::SetScriptServerSetting(Text server, Text object, int32_t gender, Text startMode,
                                           bool isHiddenTruth) {
    bool isChanged = false;
    store(scriptServerSettingAddress, server, isChanged);
    store(scriptObjectSettingAddress, object, isChanged);
    store(scriptGenderSettingIndex, gender, isChanged);
    store(scriptStartModeSettingName, startMode, isChanged);
    store(isHiddenTruthSetting, isHiddenTruth, isChanged);
    return isChanged;
}
bool ScriptManager::ReadSetting() {
    SetScriptServerSetting("", "", 1, "DEFAULT", true);
    SetScriptPlayerSetting("", "", 1, "DEFAULT", true);
    return false;
}
std::string ScriptManager::GetStartModeForAssetStorage(Text path, Text label) {
    auto begins = [&](const char* folder) { return path.starts_with(std::string(textPath) + folder); };
    if (!begins("") || begins("Effect")) return "DEFAULT";
    if (begins("Ts")) return "BATTLE_START";
    if (begins("Gacha")) return "GACHA";
    if (label.starts_with("ChapterStart")) return "CHAPTER_START";
    if (label.starts_with("ChapterClear")) return "CHAPTER_CLEAR";
    if (label.starts_with("QuestStart")) return "QUEST_START";
    if (begins("Common")) return "COMMON";
    auto moment = label.empty() ? ' ' : label.back();
    return moment == '0' || moment == '8'                    ? "BATTLE_START"
           : moment == '1' || moment == '4' || moment == '5' ? "BATTLE_END"
                                                             : "SCENARIO";
}
ScriptManager::StartMode ScriptManager::GetStartMode(Text startModeName) {
    static const std::unordered_set<std::string_view> overScene{"QUEST_START",   "BATTLE_START",  "BATTLE_END",
                                                                "CHAPTER_START", "CHAPTER_CLEAR", "RACE_RESULT"};
    return startModeName == "COMMON"           ? StartMode::FULL
           : overScene.contains(startModeName) ? StartMode::BLACK_SCENE_STOP
                                               : StartMode::NONE;
}
void ScriptManager::DebugScriptLoad(Text, Text, CallbackBranchList callback) {
    if (callback) callback({});
}

// ---- branches
void ScriptManager::LoadScript(Text name, Text label, CallbackBranchList callback) {
    assetName = name;
    scriptLabel = label;
    if (assetData) AssetManager::releaseAsset(assetData);
    assetData = nullptr;
    auto tell = [this, name, label, callback] {
        auto rows = LoadScriptAnalys(name, label);
        if (callback) callback(rows);
    };
    auto path = textPath + name;
    if (!IsExistScriptFile(label) || !AssetManager::isExistAssetStorage(path)) return tell();
    auto hub = CommonUI::Instance();
    if (hub && AssetManager::isNeedDownload(path)) hub->SetLoadMode(ConnectMark::Mode::LOAD);
    auto whenLoaded = whileAlive([this, tell](const Ref<AssetData>& loaded) {
        assetData = loaded;
        tell();
        if (auto hub = CommonUI::Instance()) hub->SetLoadMode(ConnectMark::Mode::DEFAULT);
    });
    if (!AssetManager::loadAssetStorage(path, whenLoaded)) tell();
}
std::vector<ScriptManager::BranchRow> ScriptManager::LoadScriptAnalys(Text, Text label) {
    return ScriptAnalys(label, GetScriptData());
}
std::vector<ScriptManager::BranchRow> ScriptManager::ScriptAnalys(Text label, Text scriptData, Text oriScriptData) {
    static const std::unordered_set<std::string_view> byData{
        "branchQuestClear",   "branchQuestNotClear",   "branchMaterial", "branchNotMaterial",
        "branchHaveSvtEquip", "branchNotHaveSvtEquip", "revivalBranch"},
        byPlayer{"masterScene", "masterBranch", "selectionUse", "tVoiceUser"};
    isDetectionDebugCheckOn = debugIsForceCheckOn;
    scriptLabel = label;
    playScriptJumpLine = -1;
    AnalysScript(scriptData, oriScriptData);
    std::vector<BranchRow> rows;
    for (auto& entry : entries) {
        bool isByData = byData.contains(entry.tag);
        if (!isByData && !byPlayer.contains(entry.tag)) continue;
        auto pd = AnalysParam(entry.data);
        bool hasValue = isByData && pd.size() >= 3;
        rows.push_back({formatText("{0:D4}", entry.line), entry.tag, hasValue ? pd[2] : "-1",
                        !hasValue       ? "-1"
                        : pd.size() > 4 ? pd[4]
                                        : "0"});
    }
    return isDetectionDebugCheckOn ? rows : std::vector<BranchRow>();
}
}
