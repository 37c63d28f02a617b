#include "game/stage/director/battle_banners.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "game/assets/asset_manager.h"
#include "game/battle/battle_logic.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/movie/cri_movie_player.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BattleBanners, banner, bannerLabel)
CALLABLE(BattleBanners, skipStart)

static std::string word(const char* key) { return LocalizationManager::Get(key); }

void BattleBanners::start() {
    if (banner) banner->isActive(false);
}
Task BattleBanners::show(std::string text, Event event, float time, bool isSkippable) {
    ++shows_;
    isSkipStartQuest = false;
    bannerLabel->text(text);
    if (isSkippable) perf().statusPerf->setTouchOn(*this, "skipStart");
    if (banner) {
        banner->isActive(true);
        banner->localScale({1.3f, 1.3f, 1});
        ScaleTween::begin(*banner, 0.25f, {1, 1, 1}).ease = Ease::OutQuad;
    }
    double end = world().clock.time + time;
    while (world().clock.time < end && !isSkipStartQuest) co_await nextFrame();
    if (banner) banner->isActive(false);
    if (isSkippable) perf().statusPerf->setTouchOff(*this, "skipStart");
    --shows_;
    perf().answer(event);
}
void BattleBanners::skipStart() {
    if (!std::exchange(isSkipStartQuest, true)) perf().sendEventFieldMotion("SKIP_START_PERF");
}
// A tap may cut short how a wave begins: the wave's own script decides, else whether it begins in the usual way.
bool BattleBanners::isEnableSkipStartQuest() const {
    auto stage = data().getStageEntity();
    if (!stage) return true;
    if (int32_t told = stage->getScript("startBattleSkip", -1); told == 0 || told == 1) return told == 1;
    if (data().isTutorial() || data().questphase_ent->getBattleFieldMotionId(-1) >= 0) return false;
    if (stage->getStartBattleAssetId() >= 1) return false;
    int32_t effect = stage->startEffectId;
    return effect == 1 || effect == 8 || ((effect == 2 || effect == 9) && data().IsRetryable());
}

// ---- beginning
void BattleBanners::startMusic() {
    logic().loadBgmName();
    if (data().IsStartBgmOff() && !data().isResumeBattle()) return SoundManager::stopBgm();
    perf().playBgm(logic().CurrentBgmName());
}
void BattleBanners::effectStartQuest() {
    if (auto hub = CommonUI::Instance()) hub->SetLoadMode(ConnectMark::Mode::DEFAULT);
    perf().updateView();
    startMusic();
    perf().bgPerf->playBgAnimationOut();
    run(show(formatText(word("BATTLE_BANNER_WAVE"), data().getDispWaveCount(), data().getLastWave() + 1), "END_PROC",
             BANNER_TIME, isEnableSkipStartQuest()));
}
void BattleBanners::effectStartBattle() {
    if (auto hub = CommonUI::Instance()) hub->SetLoadMode(ConnectMark::Mode::DEFAULT);
    if (data().isResumeBattle()) startMusic(); // it missed the quest's start
    auto event = data().isResumeBattle() ? "RESUME"
                 : data().isLastStage()  ? "QUEST_BOSS"
                 : data().isFirstStage() ? "QUEST_START"
                                         : "QUEST_ROUTE";
    perf().fmManager->SetVariables("CurrentEvent", event);
    perf().sendEventFieldMotion(isSkipStartQuest ? "SKIP_START_PERF" : event);
    perf().bgPerf->playLoadEndAnimation();
}
void BattleBanners::moveNextBattle(const Event& event) {
    perf().sendEventFieldMotion("MOVE_NEXTBATTLE");
    perf().answer(event);
}

// ---- ending. Some quests end their last battle without celebration: with a movie, a pause, or at once.
void BattleBanners::playWinMotion(const Event& event) { run(win(event)); }
Task BattleBanners::win(Event event) {
    auto& phase = *data().questphase_ent;
    auto movie = phase.GetBattleFinishMovie();
    bool isBroken = phase.isBreakOnBattleWin();
    float pause = float(phase.getBreakOnBattleWinWaitMSec()) / 1000;
    if (isBroken || (data().isEndBattle() && pause > 0)) {
        ++shows_;
        if (isBroken && phase.isNoResult() && movie)
            co_await playBattleMovie(*movie);
        else if (!isBroken)
            co_await seconds(pause);
        --shows_;
        perf().answer(event);
        co_return;
    }
    auto music = table<BgmMaster>().getEntityFromId(phase.getResultBgmId(21));
    if (music && phase.GetWinBgmOffFlg() == 1) {
        SoundManager::stopBgm();
    } else if (music) {
        TerminalPramsManager::lastPlayBgmName = music->fileName;
        perf().playBgm(music->fileName);
    }
    perf().fmManager->SetVariables("CameraAction", data().isBattleFinishCameraTargetAll() ? "UNIT_ALL" : "UNIT_PLAYER");
    perf().sendEventFieldMotion("BATTLE_WIN");
    co_await show(word("BATTLE_BANNER_WIN"), event, BANNER_TIME, false);
}
void BattleBanners::playLoseMotion(const Event& event) {
    perf().sendEventFieldMotion("BATTLE_LOSE");
    run(show(word("BATTLE_BANNER_LOSE"), event, BANNER_TIME, false));
}
// A movie that can't be played ends at once.
Task BattleBanners::playBattleMovie(std::string name) {
    auto movie = AssetManager::getAsset(AssetData::Type::ASSET_STORAGE, "Movie/" + name);
    if (!movie) co_return;
    auto hasEnded = std::make_shared<bool>(false);
    if (!CRIMoviePlayer::Play(movie->Path(), {}, [hasEnded] { *hasEnded = true; })) co_return;
    co_await until([hasEnded] { return *hasEnded; });
}
}
