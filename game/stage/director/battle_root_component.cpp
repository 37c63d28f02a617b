/*
 * Takes the battle scene from loading to the scene that follows it. beginInitialize() builds the
 * rules and starts LoadAsset(), which loads the assets in the order in which they depend on each
 * other and reports to the scene manager last. beginStartUp() then loads the buff icons and sends
 * the event that starts the quest. At the end endQuest() or playAgain() leads to goNextScene(),
 * which chooses between another try, the test scene, a story and the terminal. beginFinish() gives
 * back what was loaded, so the choice has to read the battle's data before that.
 */
#include "game/stage/director/battle_root_component.h"
#include "engine/core/answer.h"
#include "engine/core/world.h"
#include "engine/scene/graph.h"
#include "engine/scene/resources.h"
#include "engine/view/graphics.h"
#include "engine/view/texture.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/spawner.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/common/manager_config.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/quest/quest_script.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/hand_marks.h"
#include "game/stage/director/battle_endings.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_reports.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/random_limit_count_manager.h"

namespace game {
FIELDS(BattleRootComponent, perf, debugButton, nextscenetype)
CALLABLE(BattleRootComponent, endLoadIcon, endQuest)

// ---- getting ready
static constexpr auto COMMON = BattleDataDefine::ASSET_BATTLE_COMMON;
// Depends on the id set last, so LoadAsset() sets it before asking for this name.
static std::string effectEntry() { return "Battle/Effect/" + std::to_string(BattleEffectUtility::getBattleEffectId()); }
static std::string fieldEntry(int32_t id) { return "Battle/Field/" + std::to_string(id); }

void BattleRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    // The key of the battle's save comes with the master data.
    DidAviZerevEvoz::SixHomeBuilding(table<ConstantStrMaster>().GetValue("WINGNAME").value_or(""));
    BattleFBXComponent::EnableEvent = true;
    BattleActionData::addActionOrder = 0;
    AtlasManager::ReleaseBanner();
    AtlasManager::ReleaseEventAtlas();
    AtlasManager::ReleaseCharaGraphOptionAtlas();
    AtlasManager::ReleaseEventUI();
    if (auto loader = ServantAssetLoadManager::Instance()) {
        using Retry = ServantAssetLoadManager::RetryStatus;
        // Forbid is set for an ordinary start, so that a status from an earlier battle doesn't
        // remain.
        loader->retryStatus(loader->IsRetryTransition() ? Retry::RetryBattleStarted : Retry::Forbid);
    }
    // The rules have to exist and be joined before data and logic can be taken from perf.
    // Everything below and in LoadAsset() uses these two.
    auto rules = createObject("Battle/BattleRules", &gameObject());
    perf->join(*rules);
    data = perf->data;
    logic = perf->logic;
    if (debugButton) debugButton->isActive(ManagerConfig::UseBattleDebugCommand);
    auto battle = table<BattleMaster>().getSingleEntity();
    // Runs on after this method has returned; the scene is ready only when LoadAsset() calls
    // endInitialize(). A missing battle gives a null phase, which LoadAsset() accepts.
    run(LoadAsset(battle ? battle->GetQuestPhaseEntity() : nullptr));
}
// The entry has a user until beginFinish(); one that doesn't exist gives nothing.
Task BattleRootComponent::load(std::string name) {
    if (!AssetManager::isExistAssetStorage(name)) co_return;
    // Noted before the wait, so beginFinish() releases the entry even if the scene ends while it
    // is still loading.
    loaded_.push_back(name);
    co_await answer<Told>([&](auto tell) { AssetManager::loadAssetStorage(name, [tell](auto&) { tell(); }); });
}
Task BattleRootComponent::LoadAsset(Ref<QuestPhaseEntity> phase) {
    co_await load(COMMON);
    auto common = AssetManager::getAssetStorage(COMMON);
    // The battle can't do without the common entry, so this is the one that stops the loading when
    // it is missing. load() itself passes over an absent name in silence.
    if (!common) throwMissing(COMMON);
    perf->loadStorageObject(common);
    // A phase without a field motion gives -1. No field entry is loaded then, and
    // loadFieldMotion() gets a null beside the common entry.
    int32_t field = phase ? phase->getBattleFieldMotionId(-1) : -1;
    if (field >= 0) co_await load(fieldEntry(field));
    perf->loadFieldMotion(common, field >= 0 ? AssetManager::getAssetStorage(fieldEntry(field)) : nullptr);
    // Has to come before effectEntry() is called, or the entry of the former id would be loaded.
    BattleEffectUtility::setBattleEffectId(phase ? phase->getBattleEffectId(0) : 0);
    co_await load(effectEntry());
    // The entries above are loaded by now. The camera's graph is handed to data only after perf
    // has been initialized.
    data->Initialize();
    logic->Initialize();
    perf->Initialize();
    perf->get<BattleEndings>()->loadBattleResult();
    data->loadFsmCameraObject(perf->camerafsm ? &perf->camerafsm->gameObject() : nullptr);

    // A copy, because the id added next must not end up in the table's own list.
    auto effects = table<BuffMaster>().StateEffectIdArray().copy();
    effects.add(ConstantMaster::getValue("BATTLE_EFFECT_ID_SPECIAL_INVINCIBLE"));
    auto paths = ServantAssetLoadManager::preloadBattleCommonEffect(effects);
    data->addLoadedCommonEffectPath(List<std::string>(std::move(paths)));
    // The preload was only started above; this waits until no load is pending.
    co_await until([] { return !ServantAssetLoadManager::checkLoad(); });
    if (auto battle = table<BattleMaster>().getSingleEntity())
        co_await answer<Told>(
            [&](auto tell) { perf->get<BattleReports>()->LoadEventInfoPointGauge(tell, battle->eventId); });
    co_await answer<Told>([](auto tell) { AtlasManager::LoadEventAtlas(tell); }); // has some of the cards' marks
    perf->commandPerf->marks().SetDonotSleepSprite();
    // One after the other: each piece of music is asked for when the one before it has been told
    // as done.
    for (auto& name : battleBgmNames()) {
        co_await answer<Told>(
            [&](auto tell) { SoundManager::downloadAudioAssetStorage(name, tell, SoundManager::CueType::ALL); });
    }
    co_await answer<Told>(
        [](auto tell) { SoundManager::loadAudioAssetStorage("Battle", tell, SoundManager::CueType::ALL); });
    co_await until([] { return !Spawner::Instance() || Spawner::Instance()->HasCached(); });
    // Without an open display there is nothing to draw on, and the pictures and programs are
    // skipped.
    if (graphics().isOpen()) co_await prepareLooks();
    // Must stay last, since it tells the scene manager that everything above is ready.
    MeridelSceneManager::endInitialize(this);
}
// Nobody waits in the middle of a blow: the pictures of cards and effects are there, and the programs that make them
// glow and the fallen dissolve.
Task BattleRootComponent::prepareLooks() {
    // Kept in a member, so the pictures stay loaded after this coroutine has ended.
    for (auto path : {"EffectAtlas", "CardAtlas", "Textures/star", "Textures/chest_1"})
        looks_.push_back(Texture::load(std::string("Battle/") + path));
    constexpr int32_t LONGEST = 60; // frames, for a damaged one
    auto isComing = [](auto& picture) { return picture && !picture->handle(); };
    // Goes on as soon as each picture has its handle. One that never gets it holds the loading up
    // for 60 frames at most, and a null one isn't waited for.
    for (int32_t i = 0; i < LONGEST && std::ranges::count_if(looks_, isComing) > 0; ++i) co_await nextFrame();
    for (auto name : {"VDR_CH/AlphaBlendSingle", "Particles/Additive", "Particles/Alpha Blended",
                      "Custom/SoftEdgeUnlitCutZ (SoftClip)"}) {
        // The first picture, the effect atlas, serves for all the programs. One program is
        // prepared in each frame, so their cost doesn't fall on a single one.
        if (looks_[0]) graphics().prepare(*Material::create(Shader::find(name)), *looks_[0]);
        co_await nextFrame();
    }
}
std::vector<std::string> BattleRootComponent::battleBgmNames() const {
    std::vector<std::string> names;
    auto battle = table<BattleMaster>().getSingleEntity();
    if (!battle || !battle->battleInfo || !battle->GetQuestPhaseEntity()) return names;
    // The last wave is included: with a last wave of 2 the stages 0, 1 and 2 are asked. A wave
    // without a stage is passed over.
    for (int32_t wave = 0; wave <= battle->battleInfo->getLastWave(); ++wave) {
        auto stage = battle->GetStageEntityAtWave(wave);
        if (!stage) continue;
        auto boss = stage->GetBossIdAndChangeBgmId();
        // Two values mean that the boss brings its own music, with the id in second place.
        // Otherwise the stage's music counts.
        auto music = table<BgmMaster>().getEntityFromId(boss.size() == 2 ? boss[1] : stage->bgmId);
        // Waves often share their music, so a name already in the list isn't added again.
        if (music && !music->fileName.empty() && std::ranges::find(names, music->fileName) == names.end())
            names.push_back(music->fileName);
    }
    return names;
}

// ---- life
void BattleRootComponent::beginStartUp(const Ref<Record>& startData) {
    // Null unless the start data is a DeviceTest. goNextScene() looks at it again to find the way
    // back.
    data->testMode = startData.as<BattleData::DeviceTest>();
    if (data->testMode) logic->logiclist = {LOGICTYPE::PLAYER_SP1_ALWAYS, LOGICTYPE::ENEMY_SP1_ALWAYS};
    SceneRootComponent::beginStartUp();
    AndroidBackKeyManager::ToastEnabled = true; // there is no way back out of a battle
    pause_ = std::make_shared<MissionNotifyPause>();
    // The quest starts only when the icons have been loaded. Without an atlas manager nobody would
    // call back, so the start is sent directly.
    if (auto atlases = AtlasManager::Instance())
        atlases->LoadBuffIconAtlas(whileAlive([this] { endLoadIcon(); }));
    else
        endLoadIcon();
}
// "QUEST_START" sets the battle's graph going, so it must not be sent before LoadAsset() has set
// up logic.
void BattleRootComponent::endLoadIcon() { logic->sendFsmEvent("QUEST_START"); }
void BattleRootComponent::beginResume(const Ref<Record>&) {
    if (auto ui = CommonUI::Instance()) ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    // Called once and not again if the scene is resumed a second time.
    callOnce(callbackBeginResumeFunc_);
}

// ---- the way out
void BattleRootComponent::endQuest() {
    // The battle may have left the clock faster or slower; the change of scene should run at
    // normal speed.
    world().clock.scale = 1;
    goNextScene();
}
void BattleRootComponent::beginFinish() { // the screen is dark: nobody sees field and fighters go
    // Set once more, since the clock may have been changed after endQuest(), and the next scene
    // would inherit it.
    world().clock.scale = 1;
    AndroidBackKeyManager::ToastEnabled = false;
    RandomLimitCountManager::EnableRandomLimitCount(false); // the result's friend page draws looks
    // Comes before data and the loaded entries are released below, as the performance still works
    // with them.
    perf->procEndQuest();
    SoundManager::releaseAudioAssetStorage("Battle");
    if (auto atlases = AtlasManager::Instance()) atlases->UnloadBuffIconAtlas();
    AtlasManager::ReleaseEventAtlas();
    data->release();
    // The list is emptied as it is read, so no entry can be released twice.
    for (auto& name : std::exchange(loaded_, {})) AssetManager::releaseAssetStorage(name);
    if (!again_) ServantAssetLoadManager::Instance()->EndRetryTransition(); // nothing is kept for another try
}
void BattleRootComponent::playAgain(Ref<BattleSetupInfo> setup) {
    if (setup->userEquipId > 0) setup->userEquipId = data->battle_info->userEquipId; // chosen for this quest alone
    // Set before endQuest(), because both goNextScene() and beginFinish() tell another try by it.
    again_ = setup;
    endQuest();
}
void BattleRootComponent::goNextScene() {
    auto& battle = *data->battle_ent;
    // Gathered now, while data still holds the result; beginFinish() releases it later.
    auto info = make<TalkScriptInfo>(QuestMaster::GetWarIdByQuestId(battle.questId), battle.questId, battle.questPhase,
                                     TalkType::BATTLE_AFTER, data->win_lose, WinResult(data->getWinResult()), false);
    if (auto ui = CommonUI::Instance()) ui->SetMaskFadeInitColor(MaskFade::Kind::BLACK);
    // Another try has priority, even over a test. Without one, a test goes back to its own scene
    // and an ordinary battle goes on to the story or the terminal.
    if (!again_) {
        if (!data->testMode) return TransitionTerminalOrBattleScript(info);
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::DebugTest, MeridelSceneManager::FadeType::BLACK);
        return;
    }
    auto& loader = *ServantAssetLoadManager::Instance();
    loader.IsRetryTransition(true); // only the support is chosen anew, the party fights as it stands
    // beginInitialize() of the next battle sees the transition mark set above and turns this
    // status into RetryBattleStarted.
    loader.retryStatus(ServantAssetLoadManager::RetryStatus::RetryButtonPressed);
    ScriptManager::DeleteTalkResumeInfo();
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Follower, MeridelSceneManager::FadeType::BLACK,
                                                again_);
}
void BattleRootComponent::TransitionTerminalOrBattleScript(Ref<TalkScriptInfo> info) {
    // A battle that wasn't won has no story afterwards.
    if (!data->isResultWin()) return TerminalTransition(info);
    // The script may belong to a branch the player has chosen, not to the quest just fought. A
    // scriptQuest of 0 means that there is none.
    int32_t chosen = ScriptManager::GetCachedSelectedBranchQuestId(info->qId, info->pId);
    int32_t scriptQuest =
        table<QuestScriptReleaseMaster>().GetScriptQuestId(chosen, info->pId, ScriptSceneType::Kind::BATTLE_RESULT);
    auto phase = table<QuestPhaseDetailMaster>().getEntityFromId(info->qId, info->pId);
    if (phase && phase->HasFlag(int64_t(QuestEntity::Flag::PLAY_SCENARIO_WITH_MAPSCREEN))) {
        auto quest = table<QuestMaster>().getEntityFromId(info->qId);
        auto ui = CommonUI::Instance();
        int64_t now = NetworkManager::getTime();
        // The map's story needs a quest that is still open. With times 100 to 200 it is open at
        // 200 and closed at 201. A quest missing from the table counts as closed, and without a
        // CommonUI the check is passed over.
        if (ui && (!quest || quest->getOpenedAt() > now || quest->closedAt < now)) {
            ui->OpenNotificationDialogOnFade(text("BATTLE_DIALOG_SKIP_SCENARIO_WITH_MAPSCREEN_TITLE"),
                                             text("BATTLE_DIALOG_SKIP_SCENARIO_WITH_MAPSCREEN_MESSAGE"),
                                             [info] { TerminalTransition(info); });
            // The dialog leads on to the terminal itself; going further would start a second
            // change of scene.
            return;
        }
    }
    auto result = WinResult(data->getWinResult());
    auto isTold = [bundle = ScriptManager::GetScriptAssetName(scriptQuest)](const std::string& label) {
        return ScriptManager::IsTold(bundle, label);
    };
    // Either of the two labels is enough. Without a script quest the names aren't built, and the
    // search goes on with the demos below.
    if (scriptQuest != 0 && (isTold(ScriptManager::GetScriptName_BattleEnd(scriptQuest, info->pId, result)) ||
                             isTold(ScriptManager::GetScriptName_BattleEnd2(scriptQuest, info->pId, result))))
        return tellStory(info);
    // The last places to look, asked one after the other: first with true, then with false. A name
    // that isn't empty leads to the story, and two empty answers lead to the terminal.
    ScriptManager::LoadBattleEndGameDemo(info->qId, info->pId, true, whileAlive([this, info](const std::string& demo) {
                                             if (!demo.empty()) return tellStory(info);
                                             ScriptManager::LoadBattleEndGameDemo(
                                                 info->qId, info->pId, false,
                                                 whileAlive([this, info](const std::string& later) {
                                                     later.empty() ? TerminalTransition(info) : tellStory(info);
                                                 }));
                                         }));
}
void BattleRootComponent::tellStory(Ref<TalkScriptInfo> info) {
    // The talk's resume information is left alone here, unlike in TerminalTransition(), which
    // deletes it.
    MeridelSceneManager::transitionSceneRefresh(nextscenetype, MeridelSceneManager::FadeType::BLACK, info);
}
void BattleRootComponent::TerminalTransition(Ref<TalkScriptInfo> info) {
    ScriptManager::DeleteTalkResumeInfo();
    // Set before the change of scene, so that the terminal finds it when it starts.
    TerminalPramsManager::IsAutoResume = true;
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK, info);
}
}
