// Stories around a war, a quest's start, a race, a new servant, and messages in the hub.
#include "engine/core/random.h"
#include "engine/view/camera.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/hub/map_camera.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_script.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_scenario_request.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"

namespace game {
namespace {
using Mode = ScriptManager::StartMode;

// A fixed scene that the player can neither skip nor read again.
void playEffect(const std::string& label, Mode mode, bool isFromArchive, ScriptManager::CallbackFunc callback) {
    // Without a player the callback still comes, with false for "not left early", so that a chain
    // of scenes goes on instead of hanging.
    if (auto player = ScriptManager::Instance())
        player->PlayLocal(ScriptManager::PlayMode::NORMAL, mode, "Common", label, isFromArchive, false, false, {},
                          std::move(callback));
    else if (callback)
        callback(false);
}
void playTale(const std::string& asset, const std::string& label, Mode mode, bool isFromArchive,
              ScriptManager::CallbackFunc callback, int32_t jumpLine = -1) {
    // The two trues allow what playEffect forbids with its two falses.
    if (auto player = ScriptManager::Instance())
        player->PlayLocal(ScriptManager::PlayMode::NORMAL, mode, asset, label, isFromArchive, true, true, {},
                          std::move(callback), {}, jumpLine);
    else if (callback)
        callback(false);
}
std::string openingOf(int32_t warId) { // empty: it has none
    auto war = table<WarMaster>().getEntityFromId(warId);
    // An unknown war and one with a target below 1 both count as having no opening. Target
    // 100000110 is padded to "0100000110", so that its first two digits name the bundle.
    return war && war->targetId >= 1 ? formatText("{0:D10}", war->targetId) : "";
}
void reportTold(int32_t questId, Callback next) { // it goes on, whatever the server says
    auto request = NetworkManager::getRequest<BattleScenarioRequest>([next](auto&) {
        // The routes are cleared only after the answer has come and next has run, so next can
        // still read them.
        Call(next);
        ScriptManager::ClearSelectRouteArray();
    });
    auto routes = ScriptManager::GetSelectRouteArray();
    // With no route taken, an empty list stands in for the missing one, so the request gets a list
    // either way.
    request->beginRequest(questId, 1, routes ? routes : List<int32_t>::empty());
}
}

// ---- a war
void ScriptManager::PlayChapterStart(int32_t war, CallbackFunc callback, bool isFromArchive, int32_t jumpLine) {
    auto label = openingOf(war);
    // The effect is then the whole show, and it takes over the callback.
    if (label.empty()) return PlayChapterStartEffect(war, std::move(callback), isFromArchive);
    playScriptDataName = "PlayChapter " + label;
    // With no quest being played, toldLabel reads the branch flag from the quest it is handed.
    questId = 0;
    auto next = [=](bool isExit) {
        // Who leaves the opening early also misses the effect, and the caller hears true.
        // Otherwise the callback goes on to the effect, which answers it at its own end, so it is
        // not called here as well.
        if (!isExit)
            PlayChapterStartEffect(war, callback, isFromArchive);
        else if (callback)
            callback(true);
    };
    playTale(GetScriptAssetName(label), label, Mode::WHITE, isFromArchive, next, jumpLine);
}
void ScriptManager::PlayChapterStartEffect(int32_t war, CallbackFunc callback, bool isFromArchive) {
    playScriptDataName = formatText("PlayChapterStart {0}", war);
    questId = 0;
    playEffect(formatText("ChapterStart{0}", war), Mode::WHITE_FULL, isFromArchive, std::move(callback));
}
void ScriptManager::PlayChapterStartNotCollection(int32_t war, Callback callback, int32_t jumpLine) {
    auto label = openingOf(war);
    // No chapter effect plays on this path: a war without an opening is over at once, and
    // otherwise the callback follows the opening however it ended.
    if (label.empty()) return Call(callback);
    playScriptDataName = "PlayChapter " + label;
    questId = 0;
    playTale(GetScriptAssetName(label), label, Mode::WHITE, false, [callback](bool) { Call(callback); }, jumpLine);
}
void ScriptManager::PlayChapterStartQuest(int32_t war, int32_t quest, CallbackFunc callback, bool isFromArchive,
                                          int32_t jumpLine) {
    // Runs once the quest's story is over. The inner step is kept apart so that it can follow
    // directly or wait for the server's answer.
    auto whenTold = [=](bool isExit) {
        auto next = [=] {
            if (!isExit)
                PlayChapterStartEffect(war, callback, isFromArchive);
            else if (callback)
                callback(true);
        };
        // Reading from the archive reports nothing; otherwise the effect, or the caller's
        // callback, comes after the report has been answered.
        if (isFromArchive)
            next();
        else
            reportTold(quest, next);
    };
    // Here the opening is the scene before the battle in the quest's first phase, the same phase
    // that reportTold sends.
    PlayBattleStartWhite(war, quest, 1, whenTold, isFromArchive, {}, jumpLine);
}
void ScriptManager::PlayChapterStartQuestNotCollection(int32_t war, int32_t quest, Callback callback,
                                                       int32_t jumpLine) {
    // The flag for leaving early is ignored: the story counts as told either way, and the callback
    // waits for the answer to the report.
    auto whenTold = [=](bool) {
        DeleteContinueData();
        reportTold(quest, callback);
    };
    PlayBattleStartWhite(war, quest, 1, whenTold, false, {}, jumpLine);
}
void ScriptManager::PlayChapterEpilogue(int32_t war, CallbackFunc callback, bool isFromArchive) {
    // A negative war is answered before the name and quest of the current script are touched; war
    // 0 still plays.
    if (war < 0) {
        if (callback) callback(false);
        return;
    }
    playScriptDataName = formatText("PlayChapterEpilogue {0}", war);
    questId = 0;
    // The bundle is found from the war's number in four digits: 100 becomes "0100" and lies in
    // "01", while 9401 lies in "94/9401". The label itself takes the number without padding.
    playTale(GetScriptAssetName(formatText("{0:D4}", war)), SCRIPT_NAME_WAR_EPILOGUE + std::to_string(war),
             Mode::BLACK_FULL, isFromArchive, std::move(callback));
}
void ScriptManager::PlayChapterClear(int32_t war, CallbackFunc callback, bool isFromArchive) {
    playScriptDataName = formatText("PlayChapterClear {0}", war);
    questId = 0;
    playEffect(formatText("ChapterClear{0}", war), Mode::BLACK_FULL, isFromArchive, std::move(callback));
}

// ---- a quest's start
bool ScriptManager::isPlayQuestStart(int32_t, int32_t quest) {
    auto row = table<QuestMaster>().getEntityFromId(quest);
    // A quest without a row counts as one without a start scene, so PlayQuestStart goes straight
    // to its callback.
    return row && row->hasStartAction != 0;
}
void ScriptManager::PlayQuestStart(int32_t war, int32_t quest, int32_t phaseMax, Callback callback,
                                   std::optional<std::string> message) {
    // Set before the check below, so that the number of phases is also stored for a quest that has
    // no start scene.
    questPhaseMax = phaseMax;
    if (!isPlayQuestStart(war, quest)) return Call(callback);
    SetQuestStartData(war, quest, questPhase, std::move(message));
    playScriptDataName = "PlayQuestStart";
    auto hub = CommonUI::Instance();
    // The scene must match the mask that already covers the screen. Without a hub the mask counts
    // as not black, which selects the clear variant.
    bool isBlack = hub && hub->maskFadGetFadeoutKind() == MaskFade::Kind::BLACK;
    playEffect(isBlack ? "QuestStartBlack" : "QuestStart", isBlack ? Mode::BLACK_FULL : Mode::CLEAR_BLACK_FULL, false,
               [callback](bool) { Call(callback); });
}

// ---- a race
void ScriptManager::PlayRaceResult(int64_t script, int32_t event, int32_t term, int32_t group, int32_t rank,
                                   int32_t time, CallbackFunc callback, bool isFromArchive) {
    playScriptDataName = formatText("PlayRaceResult {0} {1} {2} {3}", event, term, group, rank);
    // The bundle follows from the script's number: 9401234510 lies in "94/9401". The five numbers
    // of the race travel along as the script's parameters.
    if (auto player = Instance())
        player->PlayLocal(PlayMode::NORMAL, Mode::WHITE, GetScriptAssetName(script), std::to_string(script),
                          isFromArchive, false, false, {event, term, group, rank, time}, std::move(callback));
    else if (callback)
        callback(false);
}

// ---- the scenes before and after a battle lie in one bundle, which stays until it is released
static std::string demoName(int32_t quest, int32_t phase, bool isFromArchive, bool isEnd, bool isBefore) {
    using Scene = ScriptSceneType::Kind;
    // The archive decides only which quest's scene is looked up; the third part of the name still
    // tells start from end. If the lookup returns quest 1000001, phase 2 before the end scene
    // gives "01000001_2_2_1".
    auto scene = isFromArchive ? Scene::MATERIAL : isEnd ? Scene::BATTLE_RESULT : Scene::BATTLE_SETUP;
    auto told = table<QuestScriptReleaseMaster>().GetScriptQuestId(quest, phase, scene);
    return formatText("{0:D8}_{1:D1}_{2}_{3}", told, phase, isEnd ? 2 : 1, isBefore ? 1 : 2);
}
void ScriptManager::LoadBattleStartGameDemo(int32_t quest, int32_t phase, bool isBefore, TextAction callback,
                                            bool isFromArchive) {
    playScriptDataName = formatText("LoadBattleStartGameDemo {0} {1} {2}", quest, phase, isBefore ? "True" : "False");
    // The quest is stored as it was asked for, even if the lookup in demoName leads to another
    // one.
    questId = quest;
    if (auto player = Instance())
        player->LoadBattleStartGameDemoLocal(demoName(quest, phase, isFromArchive, false, isBefore), callback);
    else if (callback)
        callback("");
}
void ScriptManager::LoadBattleEndGameDemo(int32_t quest, int32_t phase, bool isBefore, TextAction callback,
                                          bool isFromArchive) {
    playScriptDataName = formatText("LoadBattleEndGameDemo {0} {1} {2}", quest, phase, isBefore ? "True" : "False");
    questId = quest;
    // Only the scene at the end follows the branch the player chose; questId keeps the original
    // quest.
    auto chosen = GetCachedSelectedBranchQuestId(quest, phase);
    if (auto player = Instance())
        player->LoadBattleEndGameDemoLocal(demoName(chosen, phase, isFromArchive, true, isBefore), callback);
    else if (callback)
        callback("");
}
void ScriptManager::LoadBattleStartGameDemoLocal(Text demoInfo, TextAction callback) {
    auto tell = [callback, demoInfo](const Ref<AssetData>& demos) {
        // A bundle that failed to load and a bundle without this text both give an empty text, so
        // the caller has one case to handle.
        if (callback) callback(demos ? demos->GetObjectText(demoInfo).value_or("") : "");
    };
    // Once the bundle is held, the callback runs before this method returns; on the first call it
    // comes after loading.
    if (gameDemoAssetData) return tell(gameDemoAssetData);
    BusySign busy(ConnectMark::Mode::LOAD); // nothing else is seen yet
    // The callback carries its own copy of the busy sign, because the local one ends with this
    // method while loading may still go on.
    auto whenLoaded = whileAlive([this, tell, busy](const Ref<AssetData>& loaded) {
        if (gameDemoAssetData && loaded) AssetManager::releaseAsset(loaded); // asked for twice, held once
        if (!gameDemoAssetData) gameDemoAssetData = loaded;
        tell(loaded);
    });
    // If loading could not even begin, the caller is answered here with an empty text instead of
    // waiting.
    if (!AssetManager::loadAssetStorage("Demo", whenLoaded)) tell({});
}
void ScriptManager::LoadBattleEndGameDemoLocal(Text demoInfo, TextAction callback) {
    // Both scenes share one bundle; the name made by demoName tells them apart.
    LoadBattleStartGameDemoLocal(demoInfo, std::move(callback));
}
void ScriptManager::ReleaseBattleDemo() {
    if (auto player = getInstance()) player->ReleaseBattleDemoLoacal();
}
void ScriptManager::ReleaseBattleDemoLoacal() {
    if (gameDemoAssetData) AssetManager::releaseAsset(gameDemoAssetData);
    // Emptied so that the next request loads the bundle again instead of reading one that was
    // given back.
    gameDemoAssetData = nullptr;
}

// ---- a new servant: a common script, filled with its lines
static VoiceLines firstWords(const Ref<UserServantEntity>& owned, int32_t svtId, int32_t voiceId, int32_t limitCount) {
    auto& voices = table<ServantVoiceMaster>();
    // A servant who joined through an event speaks the first of the event's lines, not a random
    // one. If there are none, he falls back to the usual first words.
    if (owned && owned->IsEventJoin()) {
        if (auto joins = voices.getEventJoinVoiceList(voiceId, limitCount); !joins.empty()) return joins[0];
    }
    auto set = voices.getEntity(SvtVoiceType::Type::FIRST_GET, voiceId, limitCount);
    auto all = set ? set->getCondClearVoiceList(SvtVoiceType::Type::FIRST_GET, svtId) : VoiceList();
    // Having nothing to say is allowed: the empty result becomes an empty introduction later on.
    return all.empty() ? VoiceLines() : all[size_t(randomRange(0, int32_t(all.size())))];
}
void ScriptManager::PlayGacha(int32_t svtId, int32_t limitCount, bool isFaceFirst, Text message, Callback callback,
                              int32_t svtVoiceId) {
    // With no owned servant given, firstWords cannot choose the lines for joining through an
    // event.
    PlayGacha(Ref<UserServantEntity>(), svtId, limitCount, isFaceFirst, "", message, false, std::move(callback),
              svtVoiceId);
}
void ScriptManager::PlayGacha(int64_t usrSvtId, int32_t svtId, int32_t limitCount, bool isFaceFirst, Text title,
                              Text message, Callback callback, int32_t voiceId) {
    // An id of 0 means that no owned servant is known, which leads to the usual first words.
    auto owned = usrSvtId ? table<UserServantMaster>().getEntityFromId(usrSvtId) : nullptr;
    PlayGacha(owned, svtId, limitCount, isFaceFirst, title, message, false, std::move(callback), voiceId);
}
void ScriptManager::PlayGacha(const Ref<UserServantEntity>& owned, int32_t svtId, int32_t limitCount, bool isFaceFirst,
                              Text title, Text message, bool questOpen, Callback callback, int32_t voiceId) {
    // A voice id below 1 means that the caller has none, so it is looked up from the servant.
    if (voiceId < 1) voiceId = ServantVoiceMaster::getSvtVoiceId(svtId);
    // The picture uses the converted limit count, but the lines are looked up with the one the
    // caller gave.
    _playGacha(svtId, voiceId, ImageLimitCount::GetImageLimitCount(svtId, limitCount), isFaceFirst,
               firstWords(owned, svtId, voiceId, limitCount), title, message, questOpen, std::move(callback));
}
void ScriptManager::_playGacha(int32_t svtId, int32_t svtVoiceId, int32_t imageLimitCount, bool isFaceFirst,
                               VoiceLines voiceList, Text title, Text message, bool questOpen, Callback callback) {
    auto player = Instance();
    if (!player) return Call(callback);
    playScriptDataName = formatText("PlayGacha {0} {1}", svtId, imageLimitCount);
    questId = 0;
    // These values wait in fields because voice and template load one after the other before they
    // are used. PlayMessage uses the same callback field, so one scene must have ended before the
    // next begins.
    templateCallbackFunc = std::move(callback);
    templateSvtId = svtId;
    templateSvtVoiceId = svtVoiceId;
    templateImageLimitCount = imageLimitCount;
    templateVoiceList = std::move(voiceList);
    templateIsFaceFirst = isFaceFirst;
    scriptNotificationTitle = title;
    scriptNotificationMessage = message;
    scriptQuestOpen = questOpen;
    BusySign busy(ConnectMark::Mode::LOAD); // until he speaks
    auto next = player->whileAlive([player, busy] { player->EndLoadPlayGachaVoice(); });
    // Without a sound manager the scene still plays; only the loading of the voice is left out.
    if (SoundManager::Instance())
        SoundManager::loadAudioAssetStorage(ServantVoiceEntity::getVoiceAssetName(svtVoiceId), next,
                                            SoundManager::CueType::ALL);
    else
        next();
}
void ScriptManager::EndLoadPlayGachaVoice() {
    // This sign is taken while the caller's callback still holds its own, so the two overlap
    // between the loads.
    auto next = whileAlive([this, busy = BusySign(ConnectMark::Mode::LOAD)](const Ref<AssetData>& loaded) {
        EndLoadPlatGachaTemplate(loaded);
    });
    // An empty result goes the same way as a failed load, so the voice is released and the
    // callback still comes.
    if (!AssetManager::loadAssetStorage(std::string(textPath) + "Common", next)) EndLoadPlatGachaTemplate({});
}
std::string ScriptManager::introductionLines(const VoiceLines& voiceList, int32_t voiceId) {
    std::string lines;
    if (!voiceList) return lines;
    for (auto& line : voiceList) {
        // A line without a delay gets no wait command, so it follows the previous one directly.
        if (line->delay > 0) lines += formatText("[wait time {0}]\n", double(line->delay));
        // The face and the text share one script line; the voice comes after them, and the wait
        // behind it holds back the next line's face. Voice 100100 with line id 7 is called
        // 100100_7.
        lines += formatText("[charaFace A {0}]{1}\n", line->face, line->text);
        lines += formatText("[voice {0}_{1}]\n[wait voiceCancel]\n", voiceId, line->id);
    }
    return lines;
}
void ScriptManager::EndLoadPlatGachaTemplate(const Ref<AssetData>& data) {
    // Even without the template the scene must end properly, since the voice is already loaded and
    // the caller is waiting.
    if (!data) return EndPlayGachaPlayLocal(false);
    auto text = textOf(data, "GachaTemplate");
    auto& lines = templateVoiceList;
    // Face 0 is used unless the face comes first and there is a line to take it from; the check
    // for an empty list guards the access to its first line.
    auto face = templateIsFaceFirst && !lines.isEmpty() ? lines[0]->face : 0;
    // The template's first slot takes servant and picture number joined as text: 100100 and 2
    // become "1001002". The second takes the face and the third the spoken lines.
    text = formatText(text, std::to_string(templateSvtId) + std::to_string(templateImageLimitCount), face,
                      introductionLines(lines, templateSvtVoiceId));
    // The finished text is a string of its own, so the bundle can go before the scene starts.
    AssetManager::releaseAsset(data);
    PlayLocal(PlayMode::NORMAL, Mode::THROUGH, text, false, false, false, false, {},
              [this](bool isExit) { EndPlayGachaPlayLocal(isExit); });
}
void ScriptManager::EndPlayGachaPlayLocal(bool) {
    // The voice goes before the callback runs: that callback may start another servant's scene,
    // which would overwrite the voice id needed here.
    SoundManager::releaseAudioAssetStorage(ServantVoiceEntity::getVoiceAssetName(templateSvtVoiceId));
    callOnce(templateCallbackFunc);
}

// ---- a message in the hub
void ScriptManager::PlayMessage(Text message, Callback callback, bool isPlayScript, Camera* map, int32_t jumpLine) {
    auto player = Instance();
    if (!player) return Call(callback);
    playScriptDataName = "PlayMessage";
    questId = 0;
    templateCallbackFunc = std::move(callback);
    scriptNotificationMessage = message;
    // followMap acts only while this is set; a plain message leaves the camera where
    // SetupMapCamera puts it now.
    player->isPlayScenarioWithMap = isPlayScript;
    player->SetupMapCamera(map);
    player->PlayLocal(
        PlayMode::NORMAL, Mode::THROUGH, message, false, isPlayScript, true, !isPlayScript, {},
        [player](bool isExit) { player->EndPlayMessagePlayLocal(isExit); }, jumpLine);
}
void ScriptManager::SetupMapCamera(Camera* view) {
    // A missing camera is stored too, and followMap then looks for the hub's own.
    shownMap = view;
    if (!view) return;
    // The size grows by the ratio of the two numbers: a map size of 288 becomes 512.
    mapCamera->straightSize(view->straightSize() * 1024 / 576); // the stage's texture is a square
    auto place = view->gameObject().position();
    auto& own = mapCamera->gameObject();
    // Only x and y follow the map; the camera keeps its own depth.
    own.position({place.x, place.y, own.position().z});
}
void ScriptManager::followMap() {
    if (!isPlayScenarioWithMap) return;
    // The search through the world is made only while no camera is known; one that is found is
    // remembered by the call below.
    if (auto hub = shownMap ? nullptr : world().find<MapCamera>()) shownMap = hub->GetCamera();
    SetupMapCamera(shownMap);
}
void ScriptManager::EndPlayMessagePlayLocal(bool) { callOnce(templateCallbackFunc); }
void ScriptManager::SetAddNotificationDialog(bool openQuest, Text title, Text message) {
    // This only stores the notice; nothing is shown by the call itself.
    addNotificationQuestOpen = openQuest;
    addNotificationTitle = title;
    addNotificationMessage = message;
}
}
