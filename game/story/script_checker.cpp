/*
 * Serves tools that test stories: it keeps their settings, derives a start mode from a script's
 * path and label, plays a script in debug mode and lists its branching commands. Playing and
 * listing work on the one ScriptManager instance and overwrite parts of its state, such as its
 * label and loaded asset. Without that instance nothing is played, and callers get false or an
 * empty list.
 */
#include "game/story/script_checker.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/story/script_commands.h"
#include "game/ui/common/common_ui.h"

namespace game {
// ---- settings
void ScriptChecker::SetScriptPlayerSetting(Text path, Text object, int32_t gender, Text startMode, bool isHiddenTruth) {
    scriptPlayerPathSettingAddress = path;
    scriptPlayerObjectSettingAddress = object;
    // Gender, start mode and the truth flag are shared by both setters, so the later call decides
    // them for the player and the server setting alike.
    store(gender, startMode, isHiddenTruth);
}
void ScriptChecker::SetScriptServerSetting(Text server, Text object, int32_t gender, Text startMode,
                                           bool isHiddenTruth) {
    scriptServerSettingAddress = server;
    scriptObjectSettingAddress = object;
    store(gender, startMode, isHiddenTruth);
}
void ScriptChecker::store(int32_t gender, Text startMode, bool isHiddenTruth) {
    scriptGenderSettingIndex = gender;
    scriptStartModeSettingName = startMode;
    isHiddenTruthSetting = isHiddenTruth;
}
void ScriptChecker::ReadSetting() {
    // Puts fixed values into both settings, with empty addresses; what was stored before is lost.
    SetScriptServerSetting("", "", 1, "DEFAULT", true);
    SetScriptPlayerSetting("", "", 1, "DEFAULT", true);
}
std::string ScriptChecker::GetStartModeForAssetStorage(Text path, Text label) {
    // An empty folder tests for the script root alone. The tests below run from first to last, so
    // a Ts or Gacha folder outweighs the label, and a chapter or quest label outweighs the Common
    // folder.
    auto begins = [&](const char* folder) { return path.starts_with(std::string(ScriptManager::textPath) + folder); };
    if (!begins("") || begins("Effect")) return "DEFAULT";
    if (begins("Ts")) return "BATTLE_START";
    if (begins("Gacha")) return "GACHA";
    if (label.starts_with("ChapterStart")) return "CHAPTER_START";
    if (label.starts_with("ChapterClear")) return "CHAPTER_CLEAR";
    if (label.starts_with("QuestStart")) return "QUEST_START";
    if (begins("Common")) return "COMMON";
    // The last character of the label decides: one ending in 10 gives BATTLE_START, one ending in
    // 11 gives BATTLE_END. An empty label becomes a blank and so ends as SCENARIO.
    auto moment = label.empty() ? ' ' : label.back();
    return moment == '0' || moment == '8'                    ? "BATTLE_START"
           : moment == '1' || moment == '4' || moment == '5' ? "BATTLE_END"
                                                             : "SCENARIO";
}
ScriptChecker::StartMode ScriptChecker::GetStartMode(Text startModeName) {
    static const std::unordered_set<std::string_view> overScene{"QUEST_START",   "BATTLE_START",  "BATTLE_END",
                                                                "CHAPTER_START", "CHAPTER_CLEAR", "RACE_RESULT"};
    // Names outside the set, such as GACHA, SCENARIO and DEFAULT, all end as NONE.
    return startModeName == "COMMON"           ? StartMode::FULL
           : overScene.contains(startModeName) ? StartMode::BLACK_SCENE_STOP
                                               : StartMode::NONE;
}

// ---- tests
static ScriptManager::StartMode modeOf(const std::string& startModeName) {
    using Mode = ScriptManager::StartMode;
    auto mode = ScriptChecker::GetStartMode(startModeName);
    return mode == Mode::BLACK_SCENE_STOP ? Mode::BLACK : mode; // the tool that waits for the end mustn't rest
}
static constexpr auto DEBUG = ScriptManager::PlayMode::DEBUG;
// Tools count a story's lines from 0, its player from 1; -1 is its beginning for both.
static int32_t lineOf(int32_t jumpLine) { return jumpLine < 0 ? jumpLine : jumpLine + 1; }
void ScriptChecker::DebugPlay(Text startModeName, Text name, Text label, int32_t jumpLine, CallbackFunc callback) {
    // The callback is moved away only in the branch that has a player, so the other branch can
    // still call it.
    if (auto player = ScriptManager::Instance())
        player->PlayLocal(DEBUG, modeOf(startModeName), name, label, false, true, true, {}, std::move(callback), {},
                          lineOf(jumpLine));
    else if (callback)
        callback(false);
}
void ScriptChecker::DebugPlay(Text startModeName, Text data, Text orgData, int32_t gender, int32_t jumpLine,
                              CallbackFunc callback) {
    auto player = ScriptManager::Instance();
    if (!player) {
        if (callback) callback(false);
        return;
    }
    // This form, which gets the script text itself, switches collection off unless the forced
    // check is on; the form that plays by name leaves the flag alone.
    if (!debugIsForceCheckOn) player->isCollection = false;
    player->PlayLocal(DEBUG, modeOf(startModeName), data, orgData, gender, std::move(callback), lineOf(jumpLine));
}
void ScriptChecker::SetIsCollection(bool on) {
    if (auto player = ScriptManager::Instance()) player->isCollection = on;
}
void ScriptChecker::SetIsRevival(bool on) {
    if (auto player = ScriptManager::Instance()) player->isRevival = on;
}

// ---- branches
void ScriptChecker::DebugScriptLoad(Text name, Text label, CallbackBranchList callback) {
    auto player = ScriptManager::Instance();
    if (!player) {
        if (callback) callback({});
        return;
    }
    player->assetName = name;
    player->scriptLabel = label;
    // The asset of the previous script is given back before the pointer is cleared, and
    // GetScriptData below then can't meet the old one.
    if (player->assetData) AssetManager::releaseAsset(player->assetData);
    player->assetData = nullptr;
    // Label and callback are captured as copies, because loading may finish after this method has
    // returned and its reference parameters are gone.
    auto tell = [player, label, callback] {
        auto rows = DebugScriptAnalys(label, player->GetScriptData());
        if (callback) callback(rows);
    };
    auto path = ScriptManager::textPath + name;
    // A script that is not there is still answered at once, with whatever the analysis makes of a
    // player without an asset.
    if (!ScriptManager::IsExistScriptFile(label) || !AssetManager::isExistAssetStorage(path)) return tell();
    auto hub = CommonUI::Instance();
    if (hub && AssetManager::isNeedDownload(path)) hub->SetLoadMode(ConnectMark::Mode::LOAD);
    // The function holds a bare pointer to the player, hence the tie to the player's lifetime.
    auto whenLoaded = player->whileAlive([player, tell](const Ref<AssetData>& loaded) {
        player->assetData = loaded;
        tell();
        if (auto hub = CommonUI::Instance()) hub->SetLoadMode(ConnectMark::Mode::DEFAULT);
    });
    // If loading does not begin, the answer is given from here, so the caller is not left waiting.
    if (!AssetManager::loadAssetStorage(path, whenLoaded)) tell();
}
ScriptChecker::BranchRows ScriptChecker::DebugScriptAnalys(Text label, Text data, Text orgData) {
    auto player = ScriptManager::Instance();
    if (!player) return {};
    // The flag goes in as debugIsForceCheckOn and is read again after the analysis; if it is down
    // by then, the collected rows are dropped and an empty list is returned.
    player->isDetectionDebugCheckOn = debugIsForceCheckOn;
    player->scriptLabel = label;
    player->playScriptJumpLine = -1;
    player->AnalysScript(data, orgData);
    BranchRows rows;
    for (auto& entry : player->entries) {
        auto command = ScriptCommand::named(entry.tag);
        if (!command || command->branches == Branches::None) continue;
        auto pd = ScriptManager::AnalysParam(entry.data);
        bool hasValue = command->branches == Branches::ByData && pd.size() >= 3;
        rows.push_back({formatText("{0:D4}", entry.line), entry.tag, hasValue ? pd[2] : "-1",
                        !hasValue       ? "-1"
                        : pd.size() > 4 ? pd[4]
                                        : "0"});
    }
    return player->isDetectionDebugCheckOn ? rows : BranchRows();
}
}
