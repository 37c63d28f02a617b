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

// ---- tests
static ScriptManager::StartMode modeOf(const std::string& startModeName) {
    using Mode = ScriptManager::StartMode;
    auto mode = ScriptManager::GetStartMode(startModeName);
    return mode == Mode::BLACK_SCENE_STOP ? Mode::BLACK : mode; // the tool that waits for the end mustn't rest
}
void ScriptManager::DebugPlay(Text startModeName, Text name, Text label, int32_t jumpLine, CallbackFunc callback) {
    if (auto player = Instance())
        player->PlayLocal(PlayMode::DEBUG, modeOf(startModeName), name, label, false, true, true, {},
                          std::move(callback), {}, jumpLine);
    else if (callback)
        callback(false);
}
void ScriptManager::DebugPlay(Text startModeName, Text data, Text orgData, int32_t gender, int32_t jumpLine,
                              CallbackFunc callback) {
    auto player = Instance();
    if (!player) {
        if (callback) callback(false);
        return;
    }
    if (!debugIsForceCheckOn) player->isCollection = false;
    player->PlayLocal(PlayMode::DEBUG, modeOf(startModeName), data, orgData, {}, gender, std::move(callback), jumpLine);
}
void ScriptManager::DebugScriptLoad(Text name, Text label, CallbackBranchList callback) {
    if (auto player = Instance())
        player->LoadScript(name, label, std::move(callback));
    else if (callback)
        callback({});
}
std::vector<ScriptManager::BranchRow> ScriptManager::DebugScriptAnalys(Text label, Text data, Text orgData) {
    return Instance() ? Instance()->ScriptAnalys(label, data, orgData) : std::vector<BranchRow>();
}
void ScriptManager::SetIsCollection(bool on) {
    if (auto player = Instance()) player->isCollection = on;
}
void ScriptManager::SetIsRevival(bool on) {
    if (auto player = Instance()) player->isRevival = on;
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
