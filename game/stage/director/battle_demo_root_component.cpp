/*
 * Plays a short battle scene that is described by a JSON text. beginInitialize() covers the screen
 * and sets up resting battle rules, then beginStartUp() runs play(), which reads the text, loads
 * what it names, puts the actors on the ground and lets the first player's treasure device run. An
 * exception on the way is logged, and leave() follows in either case: it fades out, gives back
 * what was loaded and returns to the scene below. When there is none, goOn() uses two flags of the
 * setup to choose the next talk or the terminal.
 */
#include "game/stage/director/battle_demo_root_component.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/core/value.h"
#include "engine/scene/resources.h"
#include "engine/view/label.h"
#include "game/assets/asset_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_logic.h"
#include "game/debug/stage_rehearsal.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/mission/mission_notify_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/story/battle_script_root_component.h"
#include "game/story/script_manager.h"
#include "game/story/script_numbers.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BattleDemoRootComponent, performance, talkText)
using Loader = ServantAssetLoadManager;
using Fade = MeridelSceneManager::FadeType;

// ---- what is to be shown
BattleDemoRootComponent::Scene::Scene(const std::string& demoInfo) {
    auto told = json::parse(demoInfo);
    auto text = [&](const std::string& key) {
        auto found = told.find(key);
        // A key that is missing or holds something other than text counts as empty, so optional
        // entries need no check by the callers.
        return found && found->isText() ? found->asText() : "";
    };
    auto number = [&](const char* key) { return int32_t(told[key].asInt()); };
    for (int32_t side = 0; side < 2; ++side) {
        for (auto slot : {"1", "2", "3"}) {
            auto who = text((side ? "Enemy" : "Player") + std::string(slot));
            // "100100:1" becomes servant 100100 with limit count 1. An entry without a colon is
            // left out and the next moves up: if only "Player2" is given, he stands in slot 0 and
            // owns the device.
            if (auto colon = who.find(':'); colon != who.npos)
                sides[side].push_back({intOf(who), intOf(std::string_view(who).substr(colon + 1))});
        }
    }
    for (int32_t i = 1; i <= 5; ++i) {
        if (auto sheet = text("Sound" + std::to_string(i)); !sheet.empty()) sounds.push_back(sheet);
        // Sounds may have gaps in their numbers and all are taken; of the texts only the first
        // that isn't empty is shown.
        if (this->text.empty()) this->text = text("Text" + std::to_string(i));
    }
    ground = number("Bg");
    groundType = number("BgType");
    device = number("Sequence");
    field = told.find("Field") ? number("Field") : 0;
    music = text("Bgm");
    // The key's presence is enough here, whatever its value.
    isRehearsal = told.find("Rehearsal") != nullptr;
}

// ---- life
void BattleDemoRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize(); // the bar of the room that tells it again goes
    // A fade of no length: the screen is black at once and stays so until play() uncovers it.
    if (auto ui = CommonUI::Instance()) ui->maskFadeout(MaskFade::Kind::BLACK, 0);
    performance->join(*createObject("Battle/BattleRules", &gameObject())); // at rest: nobody fights here
    talkText->gameObject().isActive(false);
    MeridelSceneManager::endInitialize(this);
}
void BattleDemoRootComponent::beginStartUp(const Ref<Record>& data) {
    battleSetupInfo = data.as<BattleSetupInfo>();
    // Without a setup an empty text goes to play(), so there is one way through the scene and out
    // of it.
    run(play(battleSetupInfo ? battleSetupInfo->demoInfo.value_or("") : ""));
}
Task BattleDemoRootComponent::play(std::string demoInfo) {
    // It lasts as long as this coroutine, so the fade-out and the release in leave() are covered
    // as well.
    MissionNotifyPause pause; // nothing lies over the scene
    auto ui = CommonUI::Instance();
    try {
        Scene scene(demoInfo);
        co_await prepare(scene);
        enter(scene);
        if (!scene.music.empty()) SoundManager::playBgm(scene.music);
        co_await seconds(1);
        talkText->text(scene.text);
        talkText->gameObject().isActive(!scene.text.empty());
        // With a field of its own the scene calls this twice: before the warm-up, and again when
        // the device has been loaded.
        auto uncover = [ui] {
            if (ui) ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
            if (ui) ui->maskFadein(1);
        };
        if (scene.field > 0) { // they warm up first, as their own field tells them
            uncover();
            performance->sendEventFieldMotion("WARM_UP");
            co_await until([this] { return !performance->IsStep4FieldMotion(); });
        }
        // The device belongs to the player in slot 0, the same to whom enter() gave its id.
        // Without him nothing is loaded or played, and the scene just shows the ground and the
        // text for a moment.
        auto actor = performance->get<BattleActors>()->getServantObjectFromIndex(0, false);
        auto devices = BattleSequenceManager::Instance();
        if (actor && devices && !scene.isRehearsal) {
            Ptr owner = actor->get<BattleActorControl>();
            devices->init(*owner);
            co_await devices->loadSequence(
                {scene.device, scene.device, owner->getLimitCount(), 0, owner->BattleSvtData()->TreasureDvcLevel()});
            devices->setup(true);
            co_await nextFrame();
            performance->get<BattleDevices>()->FlipAll(false);
            performance->get<BattleActors>()->setupCameraFov(BattlePerformance::DefaultFov);
        }
        uncover();
        if (scene.isRehearsal) {
            co_await get<StageRehearsal>()->Open(performance);
        } else if (actor && devices) {
            co_await devices->play();
            performance->get<BattleDevices>()->ultimarWhiteInFade(0.2f, 0);
        }
        co_await seconds(0.5);
    } catch (const std::exception& failure) { // a damaged scene costs itself, not the story
        log::warn("the short battle scene can't be shown: " + std::string(failure.what()));
    }
    // An exception may have skipped uncover(), so the loading mark is taken away here too.
    if (ui) ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
    // It stands outside the try block, so the scene is left after a failure as well.
    co_await leave();
}

// ---- getting ready
template<class Load> static auto loading(Load load) {
    // Turns a load with a callback into something to wait for. A load that answers false is taken
    // as one that won't call back, so the wait is ended here; otherwise the scene would hang. What
    // the callback is given is dropped.
    return answer<Told>([&](auto tell) {
        if (!load([tell](auto&&...) { tell(); })) tell();
    });
}
Task BattleDemoRootComponent::prepare(Scene scene) {
    auto own = "Battle/Field/" + std::to_string(scene.field);
    for (const std::string& name : {std::string("Battle/Common"), std::string("Battle/Effect/0"), own}) {
        // With field 0 the third name would be "Battle/Field/0", which is skipped. Bundles that
        // don't exist are passed over too; of these only "Battle/Common" is indispensable, as the
        // check below shows.
        if ((name == own && scene.field <= 0) || !AssetManager::isExistAssetStorage(name)) continue;
        // The name is noted before the load begins, so leave() also gives back a bundle whose
        // loading was interrupted by a failure.
        loaded.push_back(name);
        co_await loading([&](auto done) { return AssetManager::loadAssetStorage(name, done); });
    }
    auto common = AssetManager::getAssetStorage("Battle/Common");
    // The exception ends up in play(), which logs it and leaves the scene.
    if (!common) throwMissing("Battle/Common");
    performance->loadStorageObject(common);
    performance->loadFieldMotion(common, scene.field > 0 ? AssetManager::getAssetStorage(own) : nullptr);
    performance->Initialize();
    performance->CurrentGroundNo = scene.ground;
    performance->CurrentGroundType = scene.groundType;
    performance->bgPerf->loadBg(scene.ground, scene.groundType);

    std::set<int32_t> weapons;
    for (auto& side : scene.sides) {
        for (auto& who : side) {
            Loader::preloadServant(who.svtId, who.limitCount);
            auto row = table<ServantLimitMaster>().getEntityFromId(who.svtId, who.limitCount);
            // The set lets each weapon group's motions be asked for once: of two servants with the
            // same group, the second insert reports false and loads nothing.
            if (row && weapons.insert(row->weaponGroup).second) Loader::preloadActorMotion(row->weaponGroup);
        }
    }
    for (auto& sheet : scene.sounds) {
        loadedSounds.push_back(sheet);
        co_await answer<Told>(
            [&](auto tell) { SoundManager::loadAudioAssetStorage(sheet, tell, SoundManager::CueType::ALL); });
    }
    // The servants, their motions and the ground were only started above and load side by side;
    // this is the one place that waits for them. The sounds were each awaited in turn.
    co_await until([this] { return !Loader::checkLoad() && !performance->bgPerf->IsBusy(); });
}
void BattleDemoRootComponent::enter(const Scene& scene) {
    auto& data = *performance->data;
    auto phase = battleSetupInfo
                     ? table<QuestPhaseMaster>().getEntityFromId(battleSetupInfo->questId, battleSetupInfo->questPhase)
                     : nullptr;
    data.questphase_ent = phase ? phase : make<QuestPhaseEntity>(); // actors ask it about their looks
    auto& actors = *performance->get<BattleActors>();
    int32_t uniqueId = 0;
    for (bool isEnemy : {false, true}) {
        // Players get the ids 1 to 3 and enemies 4 to 6, whatever the number of players: the
        // second enemy starts from 3 and has 5. This holds because a side has three slots at the
        // most.
        uniqueId = isEnemy ? 3 : 0;
        int32_t slot = 0;
        for (auto& who : scene.sides[isEnemy]) {
            auto servant = make<BattleServantData>();
            ++uniqueId;
            servant->SetFakeData({{"index", uniqueId},
                                  {"uniqueId", uniqueId},
                                  {"userSvtId", uniqueId},
                                  {"svtId", who.svtId},
                                  {"limitCount", who.limitCount}});
            if (isEnemy) servant->setEnemy();
            if (!isEnemy && slot == 0) servant->treasuredvcId = scene.device; // whose effects he finds by it
            (isEnemy ? data.enemy_datalist : data.player_datalist).add(servant);
            (isEnemy ? data.e_entryid : data.p_entryid)[size_t(slot)] = uniqueId;
            // loadActor() is told only the slot and the side, so the servant and his entry id are
            // put into the battle's data first.
            actors.loadActor(slot, isEnemy);
            actors.enter(slot, isEnemy, actors.placeOf(slot, isEnemy, false), "MOTION_ENTRY");
            ++slot;
        }
    }
    performance->sendCameraEvent("RESET_CAMERA_NOBLEEND");
}

// ---- and on
Task BattleDemoRootComponent::leave() {
    SoundManager::fadeoutBgm(BGM_FADEOUT_TIME);
    // The screen must be black before the actors and the ground go, else the player would see them
    // vanish.
    if (auto ui = CommonUI::Instance())
        co_await loading([&](auto done) { return ui->maskFadeout(MaskFade::Kind::BLACK, 1, done); });
    performance->get<BattleActors>()->clear();
    performance->bgPerf->ReleaseBg();
    Loader::unloadAssets();
    // The list is emptied as it is walked through, so a name isn't released twice.
    for (auto& name : std::exchange(loaded, {})) AssetManager::releaseAssetStorage(name);
    for (auto& name : std::exchange(loadedSounds, {})) SoundManager::releaseAudioAssetStorage(name);
    if (MeridelSceneManager::IsStackScene())
        MeridelSceneManager::popSceneRefresh(Fade::BLACK, battleSetupInfo);
    else
        goOn();
}

// ---- the rest of the quest, when nobody waits below
void BattleDemoRootComponent::goOn() {
    auto& setup = battleSetupInfo;
    // Equal flags mean that nothing is left to tell. With battleBefore set and isBefore not, the
    // talk before the battle follows; the other way round it is the talk after it.
    if (!setup || setup->battleBefore == setup->isBefore) return GoToTerminal();
    setup->battleBefore ? GoToBattleStartTalk() : GoToBattleEndTalk();
}
void BattleDemoRootComponent::GoToBattleStartTalk() {
    auto& setup = *battleSetupInfo;
    // The battle itself begins when this talk is over.
    ScriptManager::PlayBattleStart2(setup.questId, setup.questPhase, whileAlive([this](bool) {
                                        BattleScriptRootComponent::GoForBattle(battleSetupInfo);
                                    }));
}
void BattleDemoRootComponent::GoToBattleEndTalk() {
    auto& setup = *battleSetupInfo;
    auto show = whileAlive([this](const std::string& demo) {
        if (demo.empty()) return GoToTerminal();
        battleSetupInfo->demoInfo = demo;
        // This way was reached with battleBefore false and isBefore true. Making both false lets
        // goOn() end at the terminal after the next scene; otherwise the end talk would come again
        // and again.
        battleSetupInfo->isBefore = false;
        MeridelSceneManager::transitionSceneRefresh(SceneList::Type::BattleDemoScene, Fade::BLACK, battleSetupInfo);
    });
    ScriptManager::PlayBattleEnd(setup.questId, setup.questPhase, WinResult::Normal, whileAlive([this, show](bool) {
                                     // The scene after the talk is looked up only when the talk is
                                     // over; an empty answer leads to the terminal.
                                     ScriptManager::LoadBattleEndGameDemo(battleSetupInfo->questId,
                                                                          battleSetupInfo->questPhase, false, show);
                                 }));
}
void BattleDemoRootComponent::GoToTerminal() {
    ScriptManager::DeleteTalkResumeInfo();
    TerminalPramsManager::IsAutoResume = true;
    MeridelSceneManager::transitionSceneRefresh(SceneList::Type::Terminal, Fade::BLACK);
}
}
