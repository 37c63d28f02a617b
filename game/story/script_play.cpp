// The ways into a story.
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_script.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_checker.h"
#include "game/story/script_replace_string.h"
#include "game/ui/common/common_ui.h"

namespace game {
// ---- what all of them end in
void ScriptManager::beginPlay(PlayMode mode, StartMode start, bool isSkipOffered, bool isBackLogOffered,
                              bool isWithoutButtons, std::vector<int64_t> parameters, CallbackFunc callback,
                              int32_t jumpLine) {
    // One manager tells every story, so what the last one left behind is put back here. Each
    // PlayLocal form comes through this and sets the asset name, the label and the state only
    // afterwards.
    playMode = mode;
    startMode = start;
    tapSkipFade.clear();
    skipFade.clear();
    tapSkipLabel.clear();
    // While isSkip is false BackUpLineInfo writes no line, so a story that starts without a skip
    // leaves no place to go on from.
    isStartSkip = isSkip = isSkipOffered;
    isBackLog = isBackLogOffered;
    isButtonDisable = isWithoutButtons;
    parameterList = std::move(parameters);
    callbackFunc = std::move(callback);
    recoverBgmFunc = nullptr;
    playScriptJumpLine = jumpLine;
    jumpsBack = 0;
    waited = 0;
    isAutoMessage = isSelectBranch = isSkipExit = isAligned = isGetReward = isElsewhere = false;
    // Under the checker's forced check isRevival keeps the value it had; otherwise a story starts
    // without it.
    if (!ScriptChecker::GetScriptForceCheckOnSetting()) isRevival = false;
}
// Reads startMode, so beginPlay has to come first. A start mode without a mask gets no fade, and a
// fade that is under way is left alone unless isWhenBusyToo is set. On a jump the music is muted
// whether or not a fade was started.
void ScriptManager::coverScreen(bool isWhenBusyToo) {
    auto hub = CommonUI::Instance();
    auto kind = MaskKindFromStartMode(startMode);
    if (hub && kind != MaskFade::Kind::NONE && (isWhenBusyToo || !hub->maskFadeIsBusy()))
        hub->maskFadeout(kind, DEFAULT_FADE_TIME);
    if (IsJumpLine()) BgmManager::SetMute(true);
}
// Tells whether a load has begun: true means that EndFirstLoadAsset takes over, false that the
// caller has to go on by itself. The path is made from assetName, so that has to be set before the
// call.
bool ScriptManager::loadScriptBundle() {
    auto path = textPath + assetName;
    if (!AssetManager::isExistAssetStorage(path)) return false;
    auto hub = CommonUI::Instance();
    if (hub && AssetManager::isNeedDownload(path)) hub->SetLoadMode(ConnectMark::Mode::LOAD);
    return AssetManager::loadAssetStorage(
        path, whileAlive([this](const Ref<AssetData>& loaded) { EndFirstLoadAsset(loaded); }));
}
void ScriptManager::PlayLocal(PlayMode mode, StartMode start, Text name, Text label, bool isFromArchive,
                              bool isSkipOffered, bool isBackLogOffered, std::vector<int64_t> parameters,
                              CallbackFunc callback, Callback recoverBgm, int32_t jumpLine) {
    // Asked before beginPlay, so a refused story leaves the callback, the modes and the label of
    // the one before as they are. The caller still gets its answer, false.
    if (!IsTold(name, label)) {
        isPlayScenarioWithMap = false; // which the next story would take over
        if (callback) callback(false);
        return;
    }
    log::info("story " + label);
    // Has to come before beginPlay, whose skip depends on it: an archive story in NORMAL mode can
    // be skipped even if isSkipOffered is false. Under the forced check the flag isn't worked out
    // anew but keeps its value.
    if (!ScriptChecker::GetScriptForceCheckOnSetting()) isCollection = isFromArchive && mode == PlayMode::NORMAL;
    beginPlay(mode, start, isCollection || isSkipOffered, isBackLogOffered, false, std::move(parameters),
              std::move(callback), jumpLine);
    // After beginPlay, which sets this to nullptr; the other way round the caller's function would
    // be lost.
    recoverBgmFunc = std::move(recoverBgm);
    assetName = name;
    scriptLabel = label;
    InitSetting();
    ScriptReplaceString::Init();
    state = State::LOAD;
    // A jump gets its fade even while another one runs; without a jump a running fade is not
    // replaced.
    coverScreen(IsJumpLine());
    // The bundle of the story before is given back first, and the pointer is emptied so that the
    // next start can't release it a second time.
    if (assetData) AssetManager::releaseAsset(assetData);
    assetData = nullptr;
    // Without a load no EndFirstLoadAsset will follow, so the next step, the common data, is taken
    // straight away.
    if (!loadScriptBundle()) FirstExecuteScriptLoadCommonData();
}
// `data` is either the label of a script or the script's own text. A label that has a file goes by
// way of its bundle; anything else is handed to ExecuteScript as it stands. Unlike the form above,
// this one doesn't ask IsTold, and being from the archive adds no skip to what isSkipOffered says.
void ScriptManager::PlayLocal(PlayMode mode, StartMode start, Text data, bool isFromArchive, bool isSkipOffered,
                              bool isBackLogOffered, bool isWithoutButtons, std::vector<int64_t> parameters,
                              CallbackFunc callback, int32_t jumpLine) {
    log::info("story " + playScriptDataName);
    isCollection = isFromArchive && mode == PlayMode::NORMAL;
    beginPlay(mode, start, isSkipOffered, isBackLogOffered, isWithoutButtons, std::move(parameters),
              std::move(callback), jumpLine);
    // Holds until a file is found for `data`: a text that is told directly keeps this name and an
    // empty label.
    assetName = "template";
    scriptLabel.clear();
    if (IsJumpLine()) coverScreen(true);
    InitSetting();
    ScriptReplaceString::Init();
    if (IsExistScriptFile(data)) {
        assetName = GetScriptAssetName(data);
        scriptLabel = data;
        state = State::LOAD;
        // If no load begins, control falls through and the state goes from LOAD back to IDLE
        // below.
        if (loadScriptBundle()) return;
    }
    setReplaceStrings();
    state = State::IDLE;
    ExecuteScript("", data);
}
// Tells a text that the caller already holds. No bundle is looked for, so the asset name and the
// label are emptied and the state goes straight to IDLE. Skip and back log are both offered,
// whoever calls.
void ScriptManager::PlayLocal(PlayMode mode, StartMode start, Text data, Text orgData, int32_t genderIndex,
                              CallbackFunc callback, int32_t jumpLine) {
    beginPlay(mode, start, true, true, false, {}, std::move(callback), jumpLine);
    if (IsJumpLine()) coverScreen(true);
    InitSetting();
    ScriptReplaceString::Init();
    // Init has just put the index back to 1, so the caller's choice has to come after it.
    ScriptReplaceString::SetPlayerGenderIndex(genderIndex);
    assetName.clear();
    scriptLabel.clear();
    state = State::IDLE;
    ExecuteScript("", data, orgData);
}

// ---- the quest that a story speaks of
void ScriptManager::SetQuestStartData(int32_t war, int32_t quest, int32_t phase, std::optional<std::string> message) {
    using Type = QuestEntity::enType;
    // The quest may be missing from the master data. Then it counts as an EVENT, gets that title,
    // and its names stay empty unless the caller brought a message.
    auto row = table<QuestMaster>().getEntityFromId(quest);
    auto type = row ? Type(row->type) : Type::EVENT;
    static const std::unordered_map<Type, const char*> titles{{Type::FREE, "QUEST_START_ACTION_TITLE_FREE"},
                                                              {Type::FRIENDSHIP, "QUEST_START_ACTION_TITLE_STORY"},
                                                              {Type::EVENT, "QUEST_START_ACTION_TITLE_EVENT"},
                                                              {Type::HEROBALLAD, "QUEST_START_ACTION_TITLE_HERO"}};
    auto title = titles.find(type);
    // A MAIN quest takes its title from its own chapter, the types in the table take a fixed text,
    // and a type that is in neither gets an empty title.
    questTitle = row && type == Type::MAIN ? row->getChapterSubStr() : title != titles.end() ? text(title->second) : "";
    questType = int32_t(type);
    warId = war;
    eventId = table<QuestGroupMaster>().GetEventId(quest);
    questId = quest;
    // Only values from 2 up are taken over as a quest id; 0 and 1 both end as 0 here.
    scriptQuestId = row && row->hasStartAction >= 2 ? row->hasStartAction : 0;
    questPhase = phase;
    chapterSubTitle = row ? row->GetChapterSubTitle() : "";
    // A message from the caller wins even if it is empty, since only a missing one falls back to
    // the quest's name. The reading comes from the quest in either case.
    questMessage = message.value_or(row ? row->getQuestName() : "");
    questMessageRuby = row ? row->getQuestNameRuby() : "";
    questMessageLabelMaxLine = 0;
    // The branch chosen earlier is forgotten in the preferences, the route array and the cached
    // ids together. playAfter asks for the cached choice, so a leftover could lead to the ending
    // of another quest.
    Preferences::plain().remove("ScriptManagerSelectBranch");
    ClearSelectRouteArray();
    cachedSelectBranchQuestId = cachedSelectBranchPhaseId = cachedOverWriteQuestId = 0; // the player chooses anew
}
// Fills in the quest's name only while the message is still the placeholder, so one given by
// SetQuestStartData stays. playAfter needs this because an ending doesn't go through
// SetQuestStartData itself.
void ScriptManager::SetQuestMessage(int32_t quest) {
    auto row = table<QuestMaster>().getEntityFromId(quest);
    if (questMessage != DUMMY_TEXT || !row) return;
    questMessage = row->getQuestName();
    questMessageRuby = row->getQuestNameRuby();
    questMessageLabelMaxLine = 0;
}
std::string ScriptManager::GetScriptLabel() { return Instance() ? Instance()->scriptLabel : ""; }

// ---- any story
static bool isPlayerMissing(const ScriptManager::CallbackFunc& callback) { // then nothing is told, but the caller is
    if (ScriptManager::Instance()) return false;
    if (callback) callback(false);
    return true;
}
// The caller names the asset here, while PlayScenario and PlayShop work it out from the label. The
// request text and the questId of 0, for a story outside any quest, are set even if there is no
// manager to tell it.
void ScriptManager::Play(Text name, Text label, bool isFromArchive, bool isSkipOffered, CallbackFunc callback) {
    playScriptDataName = "Play " + name + " " + label;
    questId = 0;
    if (isPlayerMissing(callback)) return;
    Instance()->PlayLocal(PlayMode::NORMAL, StartMode::NONE, name, label, isFromArchive, isSkipOffered, true, {},
                          callback);
}
void ScriptManager::PlayScenario(Text label, CallbackFunc callback, bool isFromArchive) {
    PlayScenario(label, true, std::move(callback), isFromArchive);
}
void ScriptManager::PlayScenario(Text label, bool isSkipOffered, CallbackFunc callback, bool isFromArchive) {
    playScriptDataName = "PlayScenario " + label;
    questId = 0;
    if (isPlayerMissing(callback)) return;
    Instance()->PlayLocal(PlayMode::NORMAL, StartMode::BLACK, GetScriptAssetName(label), label, isFromArchive,
                          isSkipOffered, true, {}, callback);
}
void ScriptManager::PlayShop(Text label, CallbackFunc callback, bool isFromArchive) {
    playScriptDataName = "PlayShop " + label;
    questId = 0;
    if (isPlayerMissing(callback)) return;
    Instance()->PlayLocal(PlayMode::NORMAL, StartMode::BLACK, GetScriptAssetName(label), label, isFromArchive, true,
                          true, {}, callback);
}
// The answer goes through SetOnEndRewardSwitchScript and not through the story's callback, which
// is null here. PlayLocal could therefore tell nobody about a refusal, so the same IsTold question
// is asked beforehand and answered with false.
void ScriptManager::PlayShopRewardSwitch(Text label, std::function<void(bool)> onEnd, bool isFromArchive) {
    if (!Instance() || !IsTold(GetScriptAssetName(label), label)) { // a shop that waits for its answer gets one
        if (onEnd) onEnd(false);
        return;
    }
    // Set only once the checks are passed, so a refused call leaves no handler behind for a later
    // story.
    Instance()->SetOnEndRewardSwitchScript(std::move(onEnd));
    PlayShop(label, nullptr, isFromArchive);
}

// ---- around a battle
namespace {
using Scene = ScriptSceneType::Kind;
// The quest that comes back may be another than the one asked for, so callers build the asset and
// script names from the result. From the archive the rule for MATERIAL is asked in place of the
// battle's own scene.
int32_t toldQuest(int32_t quest, int32_t phase, bool isFromArchive, Scene scene) { // 0: its story is closed
    auto& rules = table<QuestScriptReleaseMaster>();
    return rules.GetScriptQuestId(quest, phase, isFromArchive ? Scene::MATERIAL : scene);
}
std::string request(const char* name, int32_t quest, int32_t phase) {
    return formatText("{0} {1} {2}", name, quest, phase);
}
// What the starts and endings of a battle have in common. `quest` is the one the caller asked for,
// not yet put through the release rules. Only playBefore hands recoverBgm on; playAfter gives
// PlayLocal an empty one.
struct BattleStory {
    int32_t quest, phase;
    ScriptManager::StartMode mode;
    bool isFromArchive;
    int32_t jumpLine;
    ScriptManager::CallbackFunc callback;
    Callback recoverBgm;
};
// `nameOf` is what sets the kinds of opening apart; the release rule, the refusal with false and
// the start are the same for each.
void playBefore(const BattleStory& story, std::string (*nameOf)(int32_t, int32_t)) {
    auto told = toldQuest(story.quest, story.phase, story.isFromArchive, Scene::BATTLE_SETUP);
    if (!told || !ScriptManager::Instance()) {
        if (story.callback) story.callback(false);
        return;
    }
    ScriptManager::Instance()->PlayLocal(
        ScriptManager::PlayMode::NORMAL, story.mode, ScriptManager::GetScriptAssetName(told), nameOf(told, story.phase),
        story.isFromArchive, true, true, {}, story.callback, story.recoverBgm, story.jumpLine);
}
// The quest goes through two steps: the branch the player chose may replace it, and the release
// rule then decides whose story is told. If 100 was played, 101 chosen and the rule gives 101, the
// names are built from 101 while questId stays 100.
void playAfter(const BattleStory& story, WinResult winResult, std::string (*nameOf)(int32_t, int32_t, WinResult),
               std::optional<bool> isPlayWithMap = {}) {
    ScriptManager::questId = story.quest;
    ScriptManager::SetQuestMessage(story.quest);
    auto chosen = ScriptManager::GetCachedSelectedBranchQuestId(story.quest, story.phase);
    auto told = toldQuest(chosen, story.phase, story.isFromArchive, Scene::BATTLE_RESULT);
    if (!told || !ScriptManager::Instance()) {
        if (story.callback) story.callback(false);
        return;
    }
    // Without a value the flag keeps what it had. It is set only when PlayLocal is about to run,
    // which takes it back to false if the story turns out not to be told.
    if (isPlayWithMap) ScriptManager::Instance()->isPlayScenarioWithMap = *isPlayWithMap;
    ScriptManager::Instance()->PlayLocal(ScriptManager::PlayMode::NORMAL, story.mode,
                                         ScriptManager::GetScriptAssetName(told), nameOf(told, story.phase, winResult),
                                         story.isFromArchive, true, true, {}, story.callback, {}, story.jumpLine);
}
}
// The quest's data are set before the release rule is asked, so title, message and the cleared
// branch hold even if no story follows. isNotMeets changes only which script is picked.
void ScriptManager::PlayBattleStart(int32_t war, int32_t quest, int32_t phase, CallbackFunc callback,
                                    bool isFromArchive, Callback recoverBgm, int32_t jumpLine, bool isNotMeets) {
    playScriptDataName = request("PlayBattleStart", quest, phase);
    SetQuestStartData(war, quest, phase);
    playBefore({quest, phase, StartMode::BLACK_SCENE_STOP, isFromArchive, jumpLine, callback, recoverBgm},
               isNotMeets ? GetScriptName_NotMeetsCond : GetScriptName_BattleStart);
}
// No war is known here, so warId becomes 0.
void ScriptManager::PlayBattleStart(int32_t quest, int32_t phase, CallbackFunc callback, bool isFromArchive,
                                    Callback recoverBgm) {
    PlayBattleStart(0, quest, phase, std::move(callback), isFromArchive, std::move(recoverBgm));
}
// Differs from PlayBattleStart in its white opening and in having no script for conditions that
// aren't met. The request text is the same for both.
void ScriptManager::PlayBattleStartWhite(int32_t war, int32_t quest, int32_t phase, CallbackFunc callback,
                                         bool isFromArchive, Callback recoverBgm, int32_t jumpLine) {
    playScriptDataName = request("PlayBattleStart", quest, phase);
    SetQuestStartData(war, quest, phase);
    playBefore({quest, phase, StartMode::WHITE, isFromArchive, jumpLine, callback, recoverBgm},
               GetScriptName_BattleStart);
}
// Sets only questId, so title, message and chosen branch stay as the first opening left them. The
// war and the music callback are taken but not used, and recoverBgmFunc ends up empty.
void ScriptManager::PlayBattleStart2(int32_t, int32_t quest, int32_t phase, CallbackFunc callback, bool isFromArchive,
                                     Callback, int32_t jumpLine) {
    playScriptDataName = request("PlayBattleStart2", quest, phase);
    questId = quest;
    playBefore({quest, phase, StartMode::BLACK_SCENE_STOP, isFromArchive, jumpLine, callback, {}},
               GetScriptName_BattleStart2);
}
void ScriptManager::PlayBattleStart2(int32_t quest, int32_t phase, CallbackFunc callback, bool isFromArchive) {
    PlayBattleStart2(0, quest, phase, std::move(callback), isFromArchive);
}
// Goes through the long form, which hands a value for isPlayWithMap on every time; the map flag is
// therefore overwritten with the default.
void ScriptManager::PlayBattleEnd(int32_t quest, int32_t phase, WinResult winResult, CallbackFunc callback,
                                  bool isFromArchive, int32_t jumpLine) {
    PlayBattleEnd(quest, phase, winResult, StartMode::BLACK_SCENE_STOP, std::move(callback), isFromArchive, jumpLine);
}
void ScriptManager::PlayBattleEnd(int32_t quest, int32_t phase, WinResult winResult, StartMode mode,
                                  CallbackFunc callback, bool isFromArchive, int32_t jumpLine, bool isPlayWithMap) {
    playScriptDataName = request("PlayBattleEnd", quest, phase);
    playAfter({quest, phase, mode, isFromArchive, jumpLine, callback, {}}, winResult, GetScriptName_BattleEnd,
              isPlayWithMap);
}
// Hands no map value on, so unlike PlayBattleEnd it leaves isPlayScenarioWithMap as it was set
// before.
void ScriptManager::PlayBattleEndWhite(int32_t quest, int32_t phase, WinResult winResult, CallbackFunc callback,
                                       bool isFromArchive, int32_t jumpLine) {
    playScriptDataName = request("PlayBattleEnd", quest, phase);
    playAfter({quest, phase, StartMode::WHITE, isFromArchive, jumpLine, callback, {}}, winResult,
              GetScriptName_BattleEnd);
}
void ScriptManager::PlayBattleEnd2(int32_t quest, int32_t phase, WinResult winResult, CallbackFunc callback,
                                   bool isFromArchive, int32_t jumpLine) {
    PlayBattleEnd2(quest, phase, winResult, StartMode::BLACK_SCENE_STOP, std::move(callback), isFromArchive, jumpLine);
}
// The same way as PlayBattleEnd, branch and release rule included; only the script name and the
// request text differ.
void ScriptManager::PlayBattleEnd2(int32_t quest, int32_t phase, WinResult winResult, StartMode mode,
                                   CallbackFunc callback, bool isFromArchive, int32_t jumpLine, bool isPlayWithMap) {
    playScriptDataName = request("PlayBattleEnd2", quest, phase);
    playAfter({quest, phase, mode, isFromArchive, jumpLine, callback, {}}, winResult, GetScriptName_BattleEnd2,
              isPlayWithMap);
}
}
