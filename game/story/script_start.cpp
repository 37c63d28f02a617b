// How a story's text is found and begun, and how it ends.
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "game/assets/asset_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_back_log.h"
#include "game/story/script_checker.h"
#include "game/story/script_log_message.h"
#include "game/story/script_message_manager.h"
#include "game/story/script_numbers.h"
#include "game/story/script_replace_string.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
// ---- texts
std::string ScriptManager::textOf(const Ref<AssetData>& bundle, Text label) const {
    // A missing bundle, an empty label and a label not found all give an empty text, which the
    // callers take as "no such script". The key is worked out from the label itself.
    return bundle && !label.empty() ? bundle->GetDecryptObjectText(label, GetKey(label)).value_or("") : "";
}
std::string ScriptManager::GetExecuteScriptText(Text label) {
    auto text = textOf(assetData, label);
    // Written only when a text is found. GetScriptData relies on this: its "PlayQuestStart"
    // survives the labels that fail and is gone after the first that succeeds.
    if (!text.empty()) playScriptDataName = "AssetData " + label;
    return text;
}
// The start of a quest may have words of its own for the quest, its event or its war.
static std::vector<std::string> ownVersions(const std::string& label) {
    using M = ScriptManager;
    // A scriptQuestId comes before everything else: with 5, the label "Start" gives only
    // "StartQ5", and neither event nor war is looked at.
    if (M::scriptQuestId >= 1) return {label + "Q" + std::to_string(M::scriptQuestId)};
    // The order is the order of preference, as the callers take the first label that has a text:
    // quest, then event, then war. With quest 12, event 3 and war 0, "Start" gives "StartQ12" and
    // "StartE3".
    std::vector<std::string> labels{label + "Q" + std::to_string(M::questId)};
    if (M::eventId > 0) labels.push_back(label + "E" + std::to_string(M::eventId));
    if (M::warId >= 1) labels.push_back(label + "W" + std::to_string(M::warId));
    return labels;
}
std::string ScriptManager::GetScriptData() {
    if (playScriptDataName == "PlayQuestStart") {
        for (auto& label : ownVersions(scriptLabel)) {
            auto text = GetExecuteScriptText(label);
            if (text.empty()) continue;
            // From here on the story goes by the label that was really found. The labels are
            // copies, so changing scriptLabel doesn't disturb the loop.
            scriptLabel = label;
            return text;
        }
    }
    // No version of its own, or not the start of a quest: the plain label is used.
    return GetExecuteScriptText(scriptLabel);
}
std::string ScriptManager::GetCommonScriptText(Text label) {
    // Looks in the common bundle through textOf, so playScriptDataName stays untouched.
    if (label == "QuestStartInsert") {
        for (auto& own : ownVersions(label)) {
            if (auto text = textOf(commonAssetData, own); !text.empty()) return text;
        }
    }
    return textOf(commonAssetData, label);
}
// A line "[overwrite 7 maxLine 2 some words]" holds them for the key 7.
std::string ScriptManager::GetOverwriteText(Text label, int32_t key) {
    // Reset first, so that a limit from an earlier call doesn't remain when the key isn't found.
    questMessageLabelMaxLine = 0;
    std::istringstream lines(GetCommonScriptText(label));
    for (std::string line; std::getline(lines, line);) {
        // Lines may end with a carriage return, which would hide the closing bracket from the test
        // below.
        if (line.ends_with('\r')) line.pop_back();
        if (!line.starts_with('[') || !line.ends_with(']')) continue;
        // Begins with one empty word for the first letters to go into; each blank opens another.
        std::vector<std::string> words(1);
        for (char c : line.substr(1, line.size() - 2)) {
            if (c == ' ')
                words.emplace_back();
            else
                words.back() += c;
        }
        // The line shown above splits into overwrite, 7, maxLine, 2, some, words. At least three
        // words are needed, as words[2] is read below. The key is compared as text, so "07"
        // doesn't match 7.
        if (words.size() <= 2 || words[0] != "overwrite" || words[1] != std::to_string(key)) continue;
        size_t first = 2;
        if (words[2] == "maxLine") {
            questMessageLabelMaxLine = words.size() > 3 ? intOf(words[3]) : 0;
            // The text begins after the limit, here with "some"; without maxLine it begins at word
            // 2.
            first = 4;
        }
        std::string text;
        for (size_t i = first; i < words.size(); ++i) text += " " + words[i];
        // The mark for a new line is three characters long and is replaced by one, so the search
        // can go on from the same place.
        for (size_t at = 0; (at = text.find("[r]", at)) != text.npos;) text.replace(at, 3, "\n");
        return text;
    }
    return {};
}

// ---- the first script of a play: its own bundle is there, then the common one. A new start of the game answers all
// who wait for a bundle, too, but by then nobody is told a story.
void ScriptManager::EndFirstLoadAsset(const Ref<AssetData>& loadData) {
    // An answer that comes after the state has changed is ignored.
    if (state != State::LOAD) return;
    // May be empty if the load failed. Then no text is found, and FirstExecuteScript ends the
    // story in the regular way.
    assetData = loadData;
    FirstExecuteScriptLoadCommonData();
}
void ScriptManager::FirstExecuteScriptLoadCommonData() {
    // The common bundle is kept once it is there, so a later play doesn't load it again.
    if (commonAssetData) return FirstExecuteScript();
    auto whenLoaded = whileAlive([this](const Ref<AssetData>& loaded) { EndLoadCommonScriptData(loaded); });
    // If the load is refused, the next step is called by hand with nothing, or the story would
    // hang in State::LOAD.
    if (!AssetManager::loadAssetStorage(std::string(textPath) + "Common", whenLoaded)) EndLoadCommonScriptData({});
}
void ScriptManager::EndLoadCommonScriptData(const Ref<AssetData>& loadData) {
    if (state != State::LOAD) return;
    // Without the common bundle the story still begins; only the texts looked up in it come out
    // empty.
    if (loadData) commonAssetData = loadData;
    FirstExecuteScript();
}
void ScriptManager::setReplaceStrings() {
    // Without a user the name and gender set before remain, while the quest's texts are replaced
    // in any case.
    if (auto player = UserGameMaster::getSelfUserGame()) {
        ScriptReplaceString::SetPlayerName(player->name);
        ScriptReplaceString::SetPlayerGenderIndex(player->genderType);
    }
    ScriptReplaceString::SetString(2, questTitle);
    ScriptReplaceString::SetString(3, questMessage);
    ScriptReplaceString::SetString(4, questMessageRuby);
}
void ScriptManager::FirstExecuteScript() {
    auto text = GetScriptData();
    if (text.empty()) { // what was covered is still uncovered, and the caller told
        isSkip = false;
        tapSkipLabel.clear();
        tapSkipFade.clear();
        messageManager->SetTapSkip(false);
        // Each mode becomes the FULL one of the colour it would have ended in: CLEAR_BLACK becomes
        // BLACK_FULL, BLACK_CLEAR becomes CLEAR_FULL.
        switch (startMode) {
        case StartMode::CLEAR_BLACK:
        case StartMode::BLACK:
        case StartMode::BLACK_SCENE_STOP: startMode = StartMode::BLACK_FULL; break;
        case StartMode::BLACK_CLEAR:
        case StartMode::WHITE_CLEAR:
        case StartMode::CLEAR: startMode = StartMode::CLEAR_FULL; break;
        case StartMode::CLEAR_WHITE:
        case StartMode::WHITE: startMode = StartMode::WHITE_FULL; break;
        default: break;
        }
        // Must not stay empty, because ExecuteScript would search for the label again and end
        // without starting anything. This way the usual start and end are run through.
        text = "[end]";
    }
    setReplaceStrings();
    // Must come after setReplaceStrings, which has just put in the user's own gender.
    if (playMode == PlayMode::DEBUG) ScriptReplaceString::SetPlayerGenderIndex(ScriptChecker::GetScriptGenderSetting());
    state = State::IDLE;
    ExecuteScript(scriptLabel, text);
}

// ---- any script
void ScriptManager::ExecuteScript(Text label, std::string scriptData, Text orgScriptData) {
    // A text passed in comes before the one stored under the label.
    if (scriptData.empty()) scriptData = GetExecuteScriptText(label);
    if (scriptData.empty()) return EndExecuteScript(); // the player isn't left alone with a dark screen
    auto name = label;                                 // the label may be the player's own
    actionPanel->gameObject().isActive(true);
    renderPanel->gameObject().isActive(true);
    if (!isStartModeEnd) tintStage(startMode == StartMode::THROUGH ? Colour(1) : Colour(0)); // else it stays as it is
    logMessage->SetHomePosition(messageManager->InitScreen());
    if (backLogDialog->IsEmptyLog()) logMessage->ClearText(); // else a story that led on to this one: below its lines
    scriptLabel = name;
    AnalysScript(scriptData, orgScriptData);
    // The callback does nothing but hold the busy sign, which lasts as long as the callback is
    // kept. The story doesn't wait for this download.
    if (!downloadAssetList.empty()) // what is missing comes while the screen still fades
        AssetManager::downloadAssetStorage(downloadAssetList, [busy = BusySign(ConnectMark::Mode::LOAD)] {});
    RenderCameraInit();
    ModifyPlaySpeed(true);
    StartScript();
}
void ScriptManager::LoadExecuteScript(Text name, Text label) {
    assetName = name;
    scriptLabel = label;
    auto path = textPath + name;
    // The bundle is already there, so its next script starts without loading. Leaving State::LOAD
    // also means that a late answer to an earlier load is ignored.
    if (assetData && assetData->Name() == path) {
        state = State::IDLE;
        return ExecuteScript(scriptLabel);
    }
    // Set before the load is asked for: an answer coming at once would otherwise be turned away by
    // EndLoadAsset.
    state = State::LOAD;
    auto whenLoaded = whileAlive([this](const Ref<AssetData>& loaded) { EndLoadAsset(loaded); });
    if (!AssetManager::loadAssetStorage(path, whenLoaded)) EndLoadAsset({});
}
void ScriptManager::EndLoadAsset(const Ref<AssetData>& loadData) {
    if (state != State::LOAD) return;
    state = State::IDLE;
    // The old bundle is given back only now, when the answer for the new one has come.
    if (assetData) AssetManager::releaseAsset(assetData);
    assetData = loadData;
    // If the load failed, assetData is empty, no text is found and ExecuteScript ends the story.
    ExecuteScript(scriptLabel);
}

// ---- what it needs, one kind after the other
void ScriptManager::EndDownloadAssetData() {
    auto whenLoaded = whileAlive([this] { EndFontAssetData(); });
    // Goes straight on if there are no fonts or their load is refused, as no callback would then
    // lead to the next step.
    if (fontAssetList.empty() || !AssetManager::loadAssetStorage(fontAssetList, whenLoaded)) EndFontAssetData();
}
void ScriptManager::StartLoadAudioAssetData() {
    audioLoadIndex = 0;
    LoadAudioAssetData();
}
void ScriptManager::LoadAudioAssetData() {
    // Loads one entry at a time, and each answer calls this again. With two entries the third call
    // finds the index at 2 and lowers isExecuteLoadAsset. Without a SoundManager the flag falls at
    // once, so nobody waits for sounds.
    if (audioLoadIndex < audioAssetList.size() && SoundManager::Instance())
        SoundManager::loadAudioAssetStorage(audioAssetList[audioLoadIndex++],
                                            whileAlive([this] { LoadAudioAssetData(); }), SoundManager::CueType::ALL);
    else
        isExecuteLoadAsset = false;
}

// ---- the end
MaskFade::Kind ScriptManager::MaskKindFromStartMode(StartMode startMode) {
    // This is the colour at the beginning, not at the end: BLACK_CLEAR counts as black here and as
    // clear in EndExecuteScript, while CLEAR_BLACK is none here and black there.
    switch (startMode) {
    case StartMode::BLACK_CLEAR:
    case StartMode::BLACK:
    case StartMode::BLACK_FULL:
    case StartMode::THROUGH_BLACK:
    case StartMode::BLACK_SCENE_STOP: return MaskFade::Kind::BLACK;
    case StartMode::WHITE_CLEAR:
    case StartMode::WHITE:
    case StartMode::WHITE_FULL: return MaskFade::Kind::WHITE;
    default: return MaskFade::Kind::NONE;
    }
}
ScriptManager::StartMode ScriptManager::GetEndMode(Text endFadeColor) const {
    // A colour given by the script wins over the start mode; any other word, or none, leaves the
    // mode as it was.
    return endFadeColor == "white" ? StartMode::WHITE : endFadeColor == "black" ? StartMode::BLACK : startMode;
}
MaskFade::Kind ScriptManager::GetFadeoutType() const {
    // As long as a fade is running or the colour is partly transparent, the screen isn't covered
    // and can't count as faded out.
    if (isExecuteFade || fadeColor.a < 1) return MaskFade::Kind::NONE;
    auto colour = Vec3(fadeColor);
    // Only pure black and pure white have a mask of their own; any other colour gives NONE.
    return colour == Vec3(0) ? MaskFade::Kind::BLACK : colour == Vec3(1) ? MaskFade::Kind::WHITE : MaskFade::Kind::NONE;
}
void ScriptManager::EndExecuteScript(Text endFadeColor) {
    auto hub = CommonUI::Instance();
    if (hub) {
        for (auto frame : {hub->GetMaskImgLeftObject(), hub->GetMaskImgRightObject()}) AlphaTween::begin(*frame, 0, 1);
    }
    // The scene behind is switched on again only if this story had put it to rest, and only once.
    if (std::exchange(isSceneResting, false)) MeridelSceneManager::setTargetRootActive(true);
    auto cover = MaskFade::Kind::NONE;
    // A mode that ends clear fades the story's own colour away and needs no cover. One that isn't
    // listed, such as THROUGH, does neither.
    switch (GetEndMode(endFadeColor)) {
    case StartMode::CLEAR_BLACK:
    case StartMode::BLACK:
    case StartMode::BLACK_FULL:
    case StartMode::CLEAR_BLACK_FULL:
    case StartMode::THROUGH_BLACK:
    case StartMode::BLACK_SCENE_STOP: cover = MaskFade::Kind::BLACK; break;
    case StartMode::CLEAR_WHITE:
    case StartMode::WHITE:
    case StartMode::WHITE_FULL:
    case StartMode::CLEAR_WHITE_FULL: cover = MaskFade::Kind::WHITE; break;
    case StartMode::BLACK_CLEAR:
    case StartMode::WHITE_CLEAR:
    case StartMode::CLEAR:
    case StartMode::CLEAR_FULL: StartFade("clear", false, 1); break;
    default: break;
    }
    // Nothing is done if the mask already has this colour.
    if (hub && cover != MaskFade::Kind::NONE && hub->maskFadGetFadeoutKind() != cover)
        hub->maskFadeout(cover, GetFadeoutType() == cover ? 0 : DEFAULT_FADE_TIME);
    // Counts from zero for the state that begins here.
    waited = 0;
    state = State::WAIT_EXIT;
}
}
