/*
 * Tells stories, chapter scenes and movies over the room and hands the room back afterwards. The
 * play methods enter through ReadyTalk, which takes hold of the room, and normally leave through
 * ReturnFromTalk, which restores the music, fades in and lets go in quit. A quest runs as a small
 * state machine: play() starts what phase and step ask for, and the callbacks made by goesOn() and
 * showsDemo() lead to playNext() until the cleared phases are told. Record, phase and step are
 * shared between these methods and count only while a quest is being told.
 */
#include "game/room/material_replay.h"
#include "game/assets/asset_manager.h"
#include "game/battle/data/battle_setup_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/movie/cri_movie_player.h"
#include "game/room/my_room_control.h"
#include "game/room/my_room_favourite.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/endrol_root_component.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(MaterialReplay, MaterialGachaBgRoot)
constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;

// ---- the frame around everything that is told
void MaterialReplay::ReadyTalk(Callback then, bool is_fade) {
    auto& room = *gameObject().getAbove<MyRoomControl>();
    // A request that comes while the room is held is dropped, and `then` never runs. PlayQuestTalk
    // sets its state inside `then` for this reason: a refused request leaves the record and phase
    // of a running story alone.
    if (room.isHeld()) return;
    holding = room.hold();
    pause.emplace();
    room.get<MyRoomFavourite>()->stopSvtVoice();
    if (!is_fade) return then();
    CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, FadeTime, orUncovered(std::move(then)));
}
void MaterialReplay::ReturnFromTalk() {
    ScriptManager::SetIsSkippedInCollectionFalse();
    SoundManager::stopJingle();
    SoundManager::stopSe(0);
    auto music = gameObject().getAbove<MyRoomControl>()->getMyRoomBgm();
    // Music that is already the room's own goes on without starting afresh.
    if (!SoundManager::isPlayBgm(music)) SoundManager::playBgm(music);
    mItemInfo_PlayQuestTalk = nullptr;
    // The hold is dropped only once the picture is back, so isPlaying() stays true during the fade
    // and ReadyTalk still refuses new requests.
    CommonUI::Instance()->maskFadein(FadeTime, whileAlive([this] { quit(); }));
}
// Static and free of members, because orUncovered calls it when the component is already gone. The
// interface may be gone by then as well.
void MaterialReplay::uncover() {
    if (auto ui = CommonUI::Instance()) ui->maskFadein(FadeTime);
}
// Also called without ReturnFromTalk before it, so the record is cleared here too. Letting go of
// the hold is what turns isPlaying() false.
void MaterialReplay::quit() {
    MaterialGachaBgRoot->isActive(false);
    mItemInfo_PlayQuestTalk = nullptr;
    holding = nullptr;
    pause.reset();
}
std::function<void(bool)> MaterialReplay::ends() {
    return orUncovered([this](bool) { ReturnFromTalk(); });
}

// ---- around a chapter
void MaterialReplay::chapterStartAct(Info& record) {
    // The numbers are copied out of the record because the story starts only after the fade, when
    // the caller's reference may no longer hold.
    ReadyTalk([this, war = record.war_id] { ScriptManager::PlayChapterStart(war, ends(), true); });
}
void MaterialReplay::chapterStartActQuest(Info& record) {
    ReadyTalk([this, war = record.war_id, quest = record.quest_id] {
        ScriptManager::PlayChapterStartQuest(war, quest, ends(), true);
    });
}
void MaterialReplay::PlayChapterEpilogue(Info& record) {
    ReadyTalk([this, war = record.war_id] { ScriptManager::PlayChapterEpilogue(war, ends(), true); });
}
void MaterialReplay::playPrologue(Info&) {
    ReadyTalk([this] {
        auto quest = ConstantMaster::getValue("TUTORIAL_QUEST_ID1");
        ScriptManager::PlayBattleStart(quest, 1, orUncovered([this, quest](bool isExit) {
                                           // Leaving the first half skips the second one;
                                           // otherwise both halves of phase 1 follow each other
                                           // directly.
                                           if (isExit) return ReturnFromTalk();
                                           ScriptManager::PlayBattleEnd(quest, 1, WinResult::Normal, ends(), true);
                                       }),
                                       true);
    });
}
void MaterialReplay::PlayShop(const std::string& script) {
    ReadyTalk([this, script] { ScriptManager::PlayShop(script, ends(), true); });
}
void MaterialReplay::PlayOpening(const std::string& movie) {
    ReadyTalk(
        [this, movie] {
            auto whenLoaded = orUncovered([this](const Ref<AssetData>& loaded) {
                CommonUI::Instance()->SetLoadMode(ConnectMark::Mode::DEFAULT);
                if (!loaded)
                    return CommonUI::Instance()->OpenNotificationDialog(
                        "", text("SERVANT_STATUS_CANT_BE_SHOWN"), Callback(orUncovered([this] { ReturnFromTalk(); })));
                CRIMoviePlayer::Play(loaded->Path(), {.isCanSkip = true, .isCanControl = true},
                                     orUncovered([this] { ReturnFromTalk(); }));
            });
            CommonUI::Instance()->SetLoadMode(ConnectMark::Mode::LOAD);
            // A download that cannot even start takes the same way as one that fails: a null asset
            // ends the loading display and opens the notice, whose closing returns to the room.
            if (!AssetManager::downloadAssetStorage(movie, whenLoaded)) whenLoaded(nullptr);
        },
        false);
}

// ---- a quest, phase by phase
void MaterialReplay::PlayQuestTalk(Ref<Info> record, std::optional<std::string> questName) {
    ReadyTalk([this, record, questName] {
        mItemInfo_PlayQuestTalk = record;
        phase = 1;
        step = Step::TALK;
        // Phase and step must be set before this call, since its callback goes straight into
        // play().
        ScriptManager::PlayQuestStart(record->war_id, record->quest_id, record->phase_max,
                                      orUncovered([this] { play(); }), questName);
    });
}
std::function<void(bool)> MaterialReplay::goesOn() {
    return orUncovered([this](bool isExit) { isExit ? ReturnFromTalk() : playNext(); });
}
std::function<void(const std::string&)> MaterialReplay::showsDemo() {
    // An empty name means that this place has no scene, so the story moves to the next step at
    // once.
    return orUncovered([this](const std::string& demo) { demo.empty() ? playNext() : PlayBattleDemo(demo); });
}
void MaterialReplay::playNext() {
    // This cannot run past the last step, because play() turns NEXT_PHASE back into TALK at once.
    step = Step(int32_t(step) + 1);
    play();
}
void MaterialReplay::play() {
    auto& record = *mItemInfo_PlayQuestTalk;
    auto war = record.war_id, quest = record.quest_id;
    switch (step) {
    case Step::TALK:
        // Only a quest told to its last phase may close a chapter. With 2 of 3 phases cleared,
        // phases 1 and 2 are told and phase 3 returns to the room; with 3 of 3, phase 4 goes on to
        // CheckWarClear.
        if (phase > record.clear_phase_max)
            return record.clear_phase_max == record.phase_max ? CheckWarClear() : ReturnFromTalk();
        // Such a quest leaves the chain of steps here: playFestivalEnd tells phase 1 only and
        // never comes back through playNext().
        if (WarMaster::IsLastQuest(war, quest)) return playFestivalEnd();
        return ScriptManager::PlayBattleStart(war, quest, phase, goesOn(), true);
    case Step::DEMO: return ScriptManager::LoadBattleStartGameDemo(quest, phase, false, showsDemo(), true);
    case Step::TALK_AFTER_DEMO: return ScriptManager::PlayBattleStart2(war, quest, phase, goesOn(), true);
    case Step::END_TALK: return ScriptManager::PlayBattleEnd2(quest, phase, record.winResult, goesOn(), true);
    // The flag tells the two scenes after the battle apart: true here, false for LAST_DEMO.
    // PlayBattleDemo derives isBefore from the step in the same way.
    case Step::END_DEMO: return ScriptManager::LoadBattleEndGameDemo(quest, phase, true, showsDemo(), true);
    case Step::END_TALK_AFTER_DEMO: return ScriptManager::PlayBattleEnd(quest, phase, record.winResult, goesOn(), true);
    case Step::LAST_DEMO: return ScriptManager::LoadBattleEndGameDemo(quest, phase, false, showsDemo(), true);
    case Step::NEXT_PHASE:
        ++phase;
        step = Step::TALK;
        return play();
    }
}
void MaterialReplay::playFestivalEnd() { // it ends in white, and without a battle
    // The callbacks are built from the last to the first, as each one needs its successor. They
    // run in the order begin, whenBegun, whenTold.
    auto whenTold = orUncovered([this](bool isExit) { isExit ? ReturnFromTalk() : CheckWarClear(); });
    auto whenBegun = orUncovered([this, whenTold](bool isExit) {
        if (isExit) return ReturnFromTalk();
        auto& record = *mItemInfo_PlayQuestTalk;
        ScriptManager::PlayBattleEndWhite(record.quest_id, 1, record.winResult, whenTold, true);
    });
    auto begin = [this, whenBegun] {
        auto& record = *mItemInfo_PlayQuestTalk;
        ScriptManager::PlayBattleStartWhite(record.war_id, record.quest_id, 1, whenBegun, true);
    };
    CommonUI::Instance()->maskFadeChangeColor(MaskFade::Kind::WHITE, FadeTime, orUncovered(begin));
}
void MaterialReplay::CheckWarClear() {
    // Needs the record, so it has to run before ReturnFromTalk clears it. A quest that ends no
    // chapter simply returns to the room.
    auto war = table<WarMaster>().getByLastQuestId(mItemInfo_PlayQuestTalk->quest_id);
    if (!war) return ReturnFromTalk();
    auto closing = orUncovered([this, id = war->id] { ScriptManager::PlayChapterClear(id, ends(), true); });
    if (war->id != ConstantMaster::getValue("FES_WAR_ID")) return closing();
    // For this one chapter the credits roll first, and the closing scene follows as their
    // callback.
    EndrolRootComponent::Play(gameObject().getAbove<MyRoomControl>()->gameObject(), closing);
}

// ---- a short scene lies over the room, which goes on from there
void MaterialReplay::PlayBattleDemo(const std::string& demoInfo) {
    auto setup = make<BattleSetupInfo>();
    setup->questId = mItemInfo_PlayQuestTalk->quest_id;
    setup->questPhase = phase;
    // Both flags are read from the current step, so the step may only advance after the scene.
    setup->battleBefore = step == Step::DEMO;
    setup->isBefore = step == Step::END_DEMO;
    setup->demoInfo = demoInfo;
    CommonUI::Instance()->SetLoadMode(ConnectMark::Mode::LOAD);
    // Once the scene is pushed, the story waits for ReturnFromBattleDemo. If it is refused, the
    // loading display is undone and the story goes on without it.
    if (MeridelSceneManager::pushScene(SceneList::Type::BattleDemoScene, MeridelSceneManager::FadeType::BLACK, setup))
        return;
    CommonUI::Instance()->SetLoadMode(ConnectMark::Mode::DEFAULT);
    playNext();
}
bool MaterialReplay::ReturnFromBattleDemo() {
    if (!mItemInfo_PlayQuestTalk) return false;
    // The step still names the scene that was shown, so after DEMO this continues with
    // TALK_AFTER_DEMO.
    playNext();
    return true;
}
}
