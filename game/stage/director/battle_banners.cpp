/*
 * Shows how a wave begins: picks and loads the banner's asset, plays it with music and counters,
 * then sends the field its opening event and fades the picture in. loadWave() has the asset loaded
 * first; effectStartQuest() shows it and a coroutine takes it down and tells the director when to
 * go on; effectStartBattle() follows with the entrance. Shows in several phases go through the
 * three StartMotionEffect methods instead. A touch sets isSkipStartQuest, which the banner's loop,
 * the wave's end and the entrance all read, until setFadeAnimationSpeed() clears it.
 */
#include "game/stage/director/battle_banners.h"
#include "engine/scene/resources.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/battle/battle_logic.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_fades.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_param_component.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/panels/battle_info_message_component.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/ui/common/common_ui.h"

namespace game {
// setTouchOn() is given skipStart by name, so it has to be registered here.
FIELDS(BattleBanners)
CALLABLE(BattleBanners, skipStart)

// ---- what the wave brings
int32_t BattleBanners::getStartEffectId() const {
    // Without a stage the effect is 1, the ordinary banner.
    auto stage = data().getStageEntity();
    return stage ? stage->startEffectId : 1;
}
std::string BattleBanners::startBattlePath(int32_t startEffectId, int32_t startBattleAssetId) {
    // The entry at id - 12 names the folder's number: 12 gives 1, 27 gives 5, and the last, 33,
    // gives 9.
    static constexpr std::array OWN{1, 2, 2, 2, 3, 3, 3, 4, 4, 4, 4, 4, 4, 4, 4, 5, 6, 4, 5, 7, 8, 9}; // from 12 on
    std::string path = "Effect/BattleStart/", own = path + "FinalBattle03/";
    // A number set by the stage goes before anything the effect id would choose.
    if (startBattleAssetId > 0) return own + std::to_string(startBattleAssetId);
    if (startEffectId >= 12 && size_t(startEffectId - 12) < OWN.size())
        return own + std::to_string(OWN[size_t(startEffectId - 12)]);
    if (startEffectId >= 100) return path + "WaveEffect/" + std::to_string(startEffectId);
    // What is left: up to 3 the first, 4 to 6 the second, and 7 to 11 as well as 34 to 99 the
    // third.
    return path + (startEffectId <= 3 ? "BattleStart01" : startEffectId <= 6 ? "FinalBattle01" : "FinalBattle02");
}
void BattleBanners::LoadStartBattleAsset() {
    auto stage = data().getStageEntity();
    startBattleAsset.load(startBattlePath(getStartEffectId(), stage ? stage->getStartBattleAssetId() : 0));
}

// ---- the wave's banner
void BattleBanners::startMusic() {
    // The name must be loaded before CurrentBgmName() is asked for it below.
    logic().loadBgmName();
    // Silence is only for the very start of a quest; a later wave or a resumed battle gets its
    // music even with the start switched off.
    if (data().IsStartBgmOff() && data().isFirstStage() && !data().isResumeBattle()) return SoundManager::stopBgm();
    perf().playBgm(logic().CurrentBgmName());
}
void BattleBanners::effectStartQuest() {
    // A touch during an earlier wave must not cut this one short.
    isSkipStartQuest = false;
    if (auto hub = CommonUI::Instance()) hub->SetLoadMode(ConnectMark::Mode::DEFAULT);
    perf().updateView();
    startMusic();
    perf().fmManager->SetVariables("StartEffectId", getStartEffectId());
    // Noted now for startEvent(), which is asked later, when the entrance begins.
    isResumeAndEnemyAllDeath = data().isResumeBattle() && !data().checkAliveEnemys();
    auto banner = startBattleAsset.show("bit_battlestart_3_" + std::to_string(getStartEffectId()), perf().fadeoverTr);
    // Without a banner there is no coroutine to end the step, so the director is told here, else
    // it would wait for good.
    if (!banner) return perf().endProc(); // also where a show in phases follows
    auto write = [&](const char* name, int32_t number) {
        auto place = banner->find(name);
        if (auto label = place ? place->get<Label>() : nullptr) label->text(std::to_string(number));
    };
    write("Label_numerator", data().getDispWaveCount());
    // The last wave counts from 0: with 2 as the last, the banner says 3.
    write("Label_donominator", data().getLastWave() + 1);
    if (data().isFirstStage() && !data().isResumeBattle()) startBoostItemEffectItem();
    perf().bgPerf->playBgAnimationOut();
    if (isEnableSkipStartQuest()) perf().statusPerf->setTouchOn(*this, "skipStart");
    auto times = banner->get<BattleParamComponent>();
    // A banner that brings no times is seen for one second, and the wave goes on when it ends.
    run(showBanner(banner, times ? times->endtime : 1, times ? times->nextStepTime : 0));
}
Task BattleBanners::showBanner(Ptr<GameObject> banner, float endtime, float nextStepTime) {
    double now = world().clock.time, end = now + endtime;
    // With endtime 3 and nextStepTime 1 the director goes on after one second and the banner
    // leaves after three. With nextStepTime 0 both fall together.
    double next = nextStepTime > 0 ? now + nextStepTime : end; // the wave may go on while the banner is still seen
    bool isTold = false;
    if (auto stage = data().getStageEntity(); stage && stage->disableSystemFadeStartBattle()) {
        co_await nextFrame();
        room<BattleFades>().effectFadeOff(); // the field is seen behind it
    }
    // Runs until the later of the two moments, or until a touch. isTold sees to it that the
    // director hears of the end once, either in here or after the loop.
    while (world().clock.time < std::max(end, next) && !isSkipStartQuest) {
        if (!isTold && world().clock.time >= next) perf().endProc(), isTold = true;
        if (world().clock.time >= end) destroy(banner.get());
        co_await nextFrame();
    }
    destroy(banner.get());
    // The frame between lets the destruction go through before the asset under the banner is
    // released.
    co_await nextFrame();
    startBattleAsset.release();
    if (!isTold) perf().endProc();
}
void BattleBanners::startBoostItemEffectItem() {
    for (auto& item : orEmpty(data().boostSkillInfo)) {
        // Only the first item meant for the battle's start is shown; the loop is left after it,
        // even if its effect can't be made.
        if (item->effectTiming != BattleBoostItemInfoData::EFFECT_TIMING::BATTLE_START) continue;
        auto effect = showInFront(Resources::object("effect/ef_boostitem03"), perf().fadeoverTr);
        if (!effect) return;
        if (auto message = effect->get<BattleInfoMessageComponent>()) {
            message->setText(item->infoMessage());
            message->setItemSprite(item->effectIconAtlasImageId(), item->useCustomEffectIcon());
        }
        return;
    }
}

// ---- a show in several phases
static constexpr int32_t FIRST_IN_PHASES = 100;
// The callback is passed on to the show or called at once when there is none, so the caller goes
// on either way.
void BattleBanners::LoadStartMotionEffect(std::function<void()> loaded) {
    int32_t id = getStartEffectId();
    auto shown = id < FIRST_IN_PHASES
                     ? nullptr
                     : startBattleAsset.show("bit_waveEffect_" + std::to_string(id), perf().fadeoverTr);
    questStartEffectObj = shown ? shown->get<BattleParamComponent>() : nullptr;
    if (!questStartEffectObj) return loaded();
    questStartEffectObj->SetEndressFlg(true);
    // Not null here: without a stage the effect id is 1, and the method has already returned.
    auto stage = data().getStageEntity();
    questStartEffectObj->SetInfo(stage->GetMultiEffectIds(), stage->GetEffectSvtId(), std::move(loaded));
}
void BattleBanners::PlayStartMotionEffect(int32_t startPhase, int32_t endPhase, std::function<void()> ended) {
    // Without a show the phase counts as ended at once, so a chain of phases runs through.
    questStartEffectObj ? questStartEffectObj->PlayStartEffect(startPhase, endPhase, std::move(ended)) : ended();
}
void BattleBanners::ReleaseStartMotionEffect() {
    if (!questStartEffectObj) return;
    destroy(&questStartEffectObj->gameObject());
    startBattleAsset.release();
}

// ---- cutting it short: the wave's own script decides, else whether it begins in the usual way
bool BattleBanners::isEnableSkipStartQuest() const {
    auto stage = data().getStageEntity();
    if (!stage) return true;
    // Only 0 and 1 decide. Any other value, like the -1 for a script that says nothing, leaves it
    // to the rules below.
    if (int32_t told = stage->getScript("startBattleSkip", -1); told == 0 || told == 1) return told == 1;
    if (data().isTutorial() || data().questphase_ent->getBattleFieldMotionId(-1) >= 0) return false;
    if (stage->getStartBattleAssetId() >= 1) return false;
    int32_t effect = stage->startEffectId;
    // Effects 1 and 8 may be cut short in any quest, 2 and 9 only in one that can be retried.
    return effect == 1 || effect == 8 || ((effect == 2 || effect == 9) && data().IsRetryable());
}
void BattleBanners::skipStart() {
    // The first touch sends the event and further ones do nothing. The flag also ends the banner's
    // loop at its next frame.
    if (!std::exchange(isSkipStartQuest, true)) perf().sendEventFieldMotion("SKIP_START_PERF");
}
void BattleBanners::endStartWave(Event endProc) {
    perf().statusPerf->setTouchOff(*this, "skipStart");
    // After a skip the answer comes at least a frame later. If the coroutine can't be run, which 0
    // tells, the answer is given directly, so it isn't lost.
    if (!isSkipStartQuest || run(answerAfter(0, endProc)) == 0) perf().answer(endProc);
}
Task BattleBanners::answerAfter(double time, Event event) {
    co_await seconds(time);
    co_await nextFrame();
    perf().answer(event);
}
void BattleBanners::setFadeAnimationSpeed() {
    // Hands the skip on to the fades and clears it in one step. Before effectStartBattle() this
    // would make the field get the full entrance in spite of the touch.
    room<BattleFades>().setFadeAnimationSpeed(std::exchange(isSkipStartQuest, false));
}

// ---- everybody comes in
std::string BattleBanners::startEvent() const {
    // The last wave is tested before the first, so a quest of one wave opens with QUEST_BOSS.
    if (!data().isResumeBattle())
        return data().isLastStage() ? "QUEST_BOSS" : data().isFirstStage() ? "QUEST_START" : "QUEST_ROUTE";
    if (isResumeAndEnemyAllDeath) return "RESUME_ENEMY_ALL_DEATH";
    static constexpr std::array PARTS{"RESUME_UP", "RESUME_CENTER", "RESUME_UNDER"};
    // Outside a battle against several parts the index is set past the table, and -1 becomes a
    // huge number; both give plain RESUME.
    auto part = data().isMultiTargetBattle ? size_t(data().GetPositionIndex()) : PARTS.size();
    return part < PARTS.size() ? PARTS[part] : "RESUME";
}
void BattleBanners::effectStartBattle() {
    if (auto hub = CommonUI::Instance()) hub->SetLoadMode(ConnectMark::Mode::DEFAULT);
    if (data().isResumeBattle()) startMusic(); // it missed the wave's start
    // Has to be asked before the flag below is cleared, since it reads that flag.
    auto event = startEvent();
    isResumeAndEnemyAllDeath = false;
    perf().fmManager->SetVariables("CurrentEvent", event);
    // After a skip the field gets the short event, while CurrentEvent still names the full one.
    perf().sendEventFieldMotion(isSkipStartQuest ? "SKIP_START_PERF" : event);

    using Fade = StageEntity::FadeType;
    auto stage = data().getStageEntity();
    auto& fades = room<BattleFades>();
    // The stage's own fade is for the first and the last wave of a battle not resumed. All others
    // slide in.
    auto type = stage && event != "QUEST_ROUTE" && !data().isResumeBattle() ? stage->GetFadeType() : Fade::SlideIn;
    if (stage && stage->disableSystemFadeStartBattle())
        fades.effectFadeOff();
    else
        type == Fade::AlphaFadeIn ? fades.effectAlphaFadeIn()
        : type == Fade::FadeOff   ? fades.effectFadeOff()
                                  : fades.effectFadeIn();
    perf().bgPerf->playLoadEndAnimation();
    run(greetAdded());
}
Task BattleBanners::greetAdded() {
    // Additions are played a moment after the entrance has started, without holding it up.
    co_await seconds(0.4);
    perf().playAddition();
}
void BattleBanners::effectOverQuest() {
    room<BattleFades>().effectFadeOut();
    // Half a second for the fade, then END_PROC. If the coroutine can't be run the step ends at
    // once.
    if (run(answerAfter(0.5, "END_PROC")) == 0) perf().endProc();
}
}
