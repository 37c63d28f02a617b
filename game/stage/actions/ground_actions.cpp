// Steps of the whole stage: fades, another ground, what moves on it, and the machine that a quest puts there.
#include "engine/core/world.h"
#include "game/common/helpers/basic_helper.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actions/actor_actions.h"
#include "game/stage/director/battle_ground.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/slot_effect_component.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/widget_fader.h"

namespace game {
// Of steps that something else ends, unless the machine has gone by then.
struct WaitingAction : Action {
    Bound<std::string> finishEvent;
    COMPONENT(WaitingAction)

protected:
    // The callback holds a bare pointer to this step, so it tests the machine's Ptr first and
    // touches the step only when that still stands. finishEvent is read when the callback runs,
    // not when it is made, so a value bound meanwhile counts.
    std::function<void()> ended() {
        return [this, machine = Ptr<StateMachine>(&machine())] {
            if (machine) finish(finishEvent.get());
        };
    }
};
FIELDS(WaitingAction, finishEvent)

// ---- fades
struct VDRFade : WaitingAction { // a colour over the field, below the panels
    Colour fadeColor{0, 0, 0, 1};
    float duration = 1;
    bool isFadeIn = false, isNotWait = false; // in: the colour goes
    // The fader is reached through a chain: the machine's CameraFsm, that object's own machine,
    // its FadeObject, the WidgetFader on it. A missing link at any place ends the step at once
    // with the event, so a graph never hangs on a fade that cannot run.
    void enter() override {
        auto camera = machine().get<GameObject*>("CameraFsm");
        auto fsm = camera ? camera->get<StateMachine>() : nullptr;
        auto sheet = fsm ? fsm->get<GameObject*>("FadeObject") : nullptr;
        auto fader = sheet ? sheet->get<WidgetFader>() : nullptr;
        // With isNotWait the state is finished before the fade starts, and the fade then gets an
        // empty callback. Handing over ended() there as well would send finishEvent a second time.
        if (!fader || isNotWait) finish(finishEvent.get());
        if (fader) fader->FadeStart(fadeColor, duration, isFadeIn, isNotWait ? Callback() : ended());
    }
    COMPONENT(VDRFade)
};
FIELDS(VDRFade, fadeColor, duration, isFadeIn, isNotWait)

struct VDRCommonFade : WaitingAction { // the mask over everything
    Bound<float> fadeTime;
    Bound<bool> fadeIn;
    MaskFade::Kind fadeOutKind = MaskFade::Kind::BLACK;
    bool FinishOnFadeEnd = false; // else the state goes on meanwhile, and only the event tells the end
    // There are two ways to end. With FinishOnFadeEnd the state lasts until the mask is done and
    // leaves by finishEvent. Otherwise it finishes at once without an event, and finishEvent is
    // raised on the machine later, when the fade ends.
    void enter() override {
        float time = fadeTime.isSet() ? fadeTime.get() : MeridelSceneManager::DEFAULT_FADE_TIME;
        auto told = FinishOnFadeEnd ? ended() : [this, machine = Ptr<StateMachine>(&machine())] {
            if (machine) raise(finishEvent.get());
        };
        // This stands before the fade because told may run at once, when there is no CommonUI. The
        // event then still comes after the state has been finished, as it does with a real fade.
        if (!FinishOnFadeEnd) finish();
        auto ui = CommonUI::Instance();
        // fadeOutKind counts for fading out alone. Without a CommonUI the end is told immediately,
        // so whoever waits for the event goes on.
        ui ? void(fadeIn.get() ? ui->maskFadein(time, told) : ui->maskFadeout(fadeOutKind, time, told)) : told();
    }
    COMPONENT(VDRCommonFade)
};
FIELDS(VDRCommonFade, fadeTime, fadeIn, fadeOutKind, FinishOnFadeEnd)

struct VDRBattleUIFade : StageAction { // all that lies over the battle
    Bound<GameObject*> gameObject;
    Bound<float> time, targetAlpha;
    // Unset values mean 0.3 seconds and full alpha, so a step with nothing filled in brings the
    // panels back. Without a sequence manager nothing happens.
    void act() override {
        if (auto player = BattleSequenceManager::Instance())
            player->FadeBattleUI(time.isSet() ? time.get() : 0.3f, targetAlpha.isSet() ? targetAlpha.get() : 1);
    }
    COMPONENT(VDRBattleUIFade)
};
FIELDS(VDRBattleUIFade, gameObject, time, targetAlpha)

struct VDRActorUIFade : VDRBattleUIFade {
    Bound<GameObject*> actorObject, battlePerformance;
    COMPONENT(VDRActorUIFade)
};
FIELDS(VDRActorUIFade, actorObject, battlePerformance)

// ---- the ground
struct VDRBattleChangeBG : WaitingAction {
    Bound<BattlePerformance*> performanceObject;
    int32_t bgNo = 0, bgType = 0;
    Vec3 bgPos{}, bgAngle{};
    bool changeDirect = false, parentCamera = false; // without a fade; it moves with the camera
    // With no director the step ends at once by its event. Otherwise the ground gets ended() as
    // its callback, and the state lasts until the ground calls it. The director must carry a
    // BattleGround.
    void enter() override {
        auto director = performanceObject.get();
        if (!director) return finish(finishEvent.get());
        director->get<BattleGround>()->change({.bgNo = bgNo,
                                               .tp = bgType,
                                               .pos = bgPos,
                                               .rot = bgAngle,
                                               .changeDirect = changeDirect,
                                               .parentCamera = parentCamera,
                                               .callback = ended()});
    }
    COMPONENT(VDRBattleChangeBG)
};
FIELDS(VDRBattleChangeBG, performanceObject, bgNo, bgType, bgPos, bgAngle, changeDirect, parentCamera)

struct VDRBGPlayAnimation : StageAction { // of the ground's parts with that key
    Bound<BattlePerformance*> perfObject;
    Bound<std::string> motionKey, animationName;
    Bound<float> fromTime;
    void act() override {
        if (auto director = perfObject.get())
            director->get<BattleGround>()->playBgAnimation(motionKey.get(), animationName.get(), fromTime.get());
    }
    COMPONENT(VDRBGPlayAnimation)
};
FIELDS(VDRBGPlayAnimation, perfObject, motionKey, animationName, fromTime)

// ---- the quest's machine: it is set up, runs, says what it has to say, and goes. Without one all is done at once.
struct VDRFieldGimmick : Action {
    enum class STATE : int32_t { SET, START, END, WAIT_VOICE };
    Bound<BattlePerformance*> gameObject;
    STATE state = STATE::SET;
    Bound<float> waitTime; // seconds; 0: as long as it speaks
    void enter() override;
    // Does something for WAIT_VOICE alone; SET and START are ended by the slot's callbacks, and
    // END finishes in enter().
    void update() override {
        if (state != STATE::WAIT_VOICE) return;
        waited_ += world().clock.delta;
        // The limit has to be passed, not just reached. With waitTime 2 and frames of 0.5 seconds,
        // the fourth frame gives 2.0 and still waits, while the fifth gives 2.5 and ends it. If
        // the voice stops sooner, the step ends sooner.
        bool isLate = waitTime.get() != 0 && waited_ > waitTime.get();
        if (SoundManager::isBusyVoice("") && !isLate) return;
        // Reached by silence and by lateness alike; in the second case this cuts off the voice
        // that is still speaking.
        SoundManager::stopVoiceAll(0);
        finish();
    }
    COMPONENT(VDRFieldGimmick)

private:
    double waited_ = 0;
};
FIELDS(VDRFieldGimmick, gameObject, state, waitTime)

// The drawn picture first, the others in any order after it.
static SlotEffectComponent::Reel CreateReelArray(int32_t hit, const Ids& icons) {
    SlotEffectComponent::Reel reel(icons.begin(), icons.end());
    if (hit < 0 || size_t(hit) >= reel.size()) return reel;
    int32_t drawn = reel[size_t(hit)];
    reel.erase(reel.begin() + hit);
    BasicHelper::Shuffle(reel);
    reel.insert(reel.begin(), drawn);
    return reel;
}
// The steps depend on each other: SET creates the object, START and END look up the one that is
// there, and END releases it. When the action is no gimmick, or the object or its slot component
// is missing, the step finishes at once in every state, WAIT_VOICE included.
void VDRFieldGimmick::enter() {
    // The same step can be entered again, so time from an earlier wait must not count.
    waited_ = 0;
    auto director = gameObject.get();
    auto record = director ? director->currentAction() : nullptr;
    if (!record || !record->IsGimmick()) return finish();
    auto& ground = *director->get<BattleGround>();
    auto object = state == STATE::SET ? ground.CreateGimmickObj() : ground.gimmickObj();
    auto slot = object ? object->get<SlotEffectComponent>() : nullptr;
    if (!slot) return finish();
    auto ended = [this, machine = Ptr<StateMachine>(&machine())] {
        if (machine) finish();
    };
    auto& battle = *director->data;
    switch (state) {
    case STATE::SET: return slot->SetGimmick(battle.GetGimmickSvtId(), *record->gimmickData, ended);
    case STATE::START: {
        // Called three times below, so the reels are shuffled separately, yet all take the same
        // index and so begin with the same drawn picture.
        auto reel = [&, icons = battle.GetReelIconArray()] {
            return CreateReelArray(record->gimmickData->indexArray[0], icons);
        };
        slot->SetReelVal(reel(), reel(), reel());
        // The message is shown before ended(), while the state is still the current one. The
        // ground is held by a Ptr because it may have gone when the slot stops; the state is ended
        // even then.
        return slot->StartGimmick([ended, ground = Ptr(&ground)] {
            if (ground) ground->ShowSkillMessage();
            ended();
        });
    }
    case STATE::END:
        // The slot lets go of its data while its object still exists; the object goes after it.
        slot->ReleaseGimmickData();
        ground.ReleaseGimmickObj();
        return finish();
    // Nothing is finished here: update() watches the voice and the clock.
    case STATE::WAIT_VOICE: return;
    }
}
}
