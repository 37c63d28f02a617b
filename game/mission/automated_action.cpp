/*
 * Plays the actions that master data list for one level of a mission, one after another in a
 * coroutine. begin() stops a running queue, fills actions_ and starts play(), which pops an action
 * and waits for the talk, window, scroll or voice it stands for. Actions may change the queue:
 * scroll() can put the next mission's start actions in front, and transitTerminal() empties it
 * when it leaves for the hub. The screen is reached through screen(), which gives null once its
 * component has gone, so it is asked again after waits.
 */
#include "game/mission/automated_action.h"
#include "engine/core/answer.h"
#include "engine/view/collider.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/quest/battle_outcome.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(AutomatedAction, touchBlocker)

using Type = ActionType::Type;
static bool isOf(const EventMissionActionEntity& action, Type type) { return type == action.missionActionType; }
static EventMissionActionMaster::Rows actionsOf(int32_t missionId, AutomatedAction::Level level, bool isRestricted) {
    auto& actions = table<EventMissionActionMaster>();
    return isRestricted ? actions.getSafeActionListFromIDnType(missionId, int32_t(level))
                        : actions.getEntityListFromIDnType(missionId, int32_t(level));
}
static bool hasType(const EventMissionActionMaster::Rows& actions, Type type) {
    return std::ranges::any_of(actions, [&](auto& action) { return isOf(*action, type); });
}

void AutomatedAction::begin(PtrBase component, MissionActionScreen* screen, int32_t missionId, Level level,
                            bool restrictMode) {
    stop("actions"); // one at a time
    component_ = component;
    screen_ = screen;
    // speaksInHub() reads this flag, so a new scene must not inherit the leap to the hub from the
    // one before.
    isGoneTerminal = false;
    auto rows = actionsOf(missionId, level, restrictMode);
    actions_.assign(rows.begin(), rows.end());
    run(play(), "actions");
}
void AutomatedAction::SetStatusMissionNotify(int32_t missionId, Level level, bool restrictMode) {
    pause_.reset();
    // The pause is given back by play(), right after the image window or at the latest when the
    // scene ends.
    if (hasType(actionsOf(missionId, level, restrictMode), Type::IMAGE_WINDOW)) pause_.emplace();
}
void AutomatedAction::SetCallbackforMissionVoice(Callback callback) {
    if (speaksInHub())
        afterVoiceCallback = std::move(callback);
    else
        Call(callback);
}
void AutomatedAction::TerminateMissionAction() {
    stop("actions");
    actions_.clear();
    pause_.reset();
    voices_ = 0;
    SetBackGroundUntouchable(false);
    // A callback kept by SetCallbackforMissionVoice() still runs here, so its owner isn't left
    // waiting when the scene is broken off.
    callOnce(afterVoiceCallback);
}

Task AutomatedAction::play() {
    struct Blocker { // goes however it ends
        AutomatedAction& that;
        // This also runs when the coroutine is stopped halfway; by then the blocker or the screen
        // may already be gone, hence the checks.
        ~Blocker() {
            if (that.touchBlocker) that.touchBlocker->isActive(false);
            that.pause_.reset();
            if (that.screen()) that.screen()->endActions();
        }
    } blocker{*this};
    touchBlocker->isActive(true);
    auto ui = CommonUI::Instance();
    while (!actions_.empty() && screen()) {
        auto action = actions_.front();
        // Popped before it runs, so that playVoice() and scroll() find the following action at the
        // front.
        actions_.pop_front();
        switch (Type(action->missionActionType)) {
        case Type::TALK: co_await playTalk(action); break;
        case Type::SYSTEM_WINDOW:
            co_await tellPlayer({}, action->getValMessage(), {.depth = 150, .canMaskTouchClose = true});
            break;
        case Type::SCROLL_MISSION: co_await scroll(action); break;
        case Type::TRANSITION_TERMINAL:
            if (transitTerminal(*action)) co_return;
            break;
        case Type::VOICE:
        case Type::MASTER_MISSION_VOICE: co_await playVoice(action); break;
        case Type::IMAGE_WINDOW:
            co_await answer<Told>([&](auto tell) { ui->OpenImageDialogWithAssets(action->vals, tell); });
            pause_.reset();
            break;
        // Nothing to do here: playVoice() looks ahead for this action and does the waiting itself.
        case Type::WAIT_VOICE: break;
        }
    }
}
namespace {
class StoryTakesTouches { // the screen below sees the blocker all the same, and refuses them
public:
    explicit StoryTakesTouches(Ptr<Collider> blocker) : blocker_(blocker) { blocker_->isEnabled(false); }
    StoryTakesTouches(const StoryTakesTouches&) = delete;
    ~StoryTakesTouches() {
        if (blocker_) blocker_->isEnabled(true);
    }

private:
    Ptr<Collider> blocker_;
};
}
Task AutomatedAction::playTalk(Action action) {
    screen()->stopSvtVoice();
    {
        // The inner braces end this exception together with the talk, so the blocker takes touches
        // again before the fade.
        StoryTakesTouches open(touchBlocker->get<Collider>());
        co_await answer<Told>(
            [&](auto tell) { ScriptManager::PlayScenario(action->getValMessage(), [tell](auto...) { tell(); }); });
    }
    if (screen()) screen()->playMusic();
    co_await answer<Told>(
        [](auto tell) { CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME, tell); });
}
// What the mission itself does at its start comes before the rest.
Task AutomatedAction::scroll(Action action) {
    auto missionId = action->getValID();
    // Of three scrolls queued in a row, the first two are on the way and the last isn't. This is
    // read before the start actions go in front, as they would hide the next scroll.
    bool isOnWay = !actions_.empty() && isOf(*actions_.front(), Type::SCROLL_MISSION);
    if (screen()->isEventReward()) {
        auto starts = actionsOf(missionId, Level::START, false);
        actions_.insert(actions_.begin(), starts.begin(), starts.end());
    }
    co_await answer<Told>([&](auto tell) { screen()->setNextMissionInfo(missionId, isOnWay, tell); });
}
Task AutomatedAction::playVoice(Action action) {
    bool isForEvents = isOf(*action, Type::VOICE);
    // VOICE belongs to screens of event rewards and MASTER_MISSION_VOICE to the others; one that
    // doesn't fit is skipped without counting a voice.
    if (isForEvents != screen()->isEventReward()) co_return;
    // An optionId of 0 fits whichever guide stands there; otherwise it must equal guideSvtId().
    if (isForEvents && action->optionId != 0 && action->optionId != screen()->guideSvtId()) co_return;
    ++voices_;
    if (!actions_.empty() && isOf(*actions_.front(), Type::WAIT_VOICE)) {
        co_await answer<Told>([&](auto tell) { screen()->playEventMissionSvtVoice(action->getVoiceIds(), tell); });
        endVoice();
    } else {
        // Without a WAIT_VOICE behind it, the voice goes on beside the next actions and reports
        // its end later.
        screen()->playEventMissionSvtVoice(action->getVoiceIds(), whileAlive([this] { endVoice(); }));
    }
}
void AutomatedAction::endVoice() {
    // With two voices counted, the first end leaves 1 and returns, the second reaches 0 and runs
    // the callback. At 0 the first test keeps the count from turning negative.
    if (voices_ > 0 && --voices_ > 0) return;
    callOnce(afterVoiceCallback);
}

// ---- on to the hub, which goes on with the steps that the action lists
static Ref<TerminalTransitionInfo> transitionOf(const EventMissionActionEntity& action,
                                                const MissionActionScreen& screen) {
    constexpr int32_t ServantVoice = 800;
    auto info = make<TerminalTransitionInfo>();
    info->missionId = action.missionId;
    info->optionId = action.optionId;
    info->afterActionVals = action.vals;
    // Only even places are tested: 800 at index 2 sets the voice asset, 800 at index 3 doesn't.
    for (size_t i = 0; i < action.vals.size(); i += 2) {
        if (script::readNumber(action.vals[i]) == ServantVoice) info->voiceAssetName = screen.voiceAssetName();
    }
    return info;
}
void AutomatedAction::SaveTerminalTransitionInfo(const MissionActionScreen& screen, int32_t missionId) {
    auto action = table<EventMissionActionMaster>().getEntityFromIdProgressTypeAndActionType(
        missionId, int32_t(Level::ACHIEVE), int32_t(Type::TRANSITION_TERMINAL));
    if (action) TerminalPramsManager::TerminalTransitionInfoSave_SaveData(transitionOf(*action, screen));
}
// False: it isn't for this guide, or this screen.
bool AutomatedAction::transitTerminal(const EventMissionActionEntity& action) {
    if (!screen()->isEventReward() || (action.optionId != 0 && action.optionId != screen()->guideSvtId())) return false;
    auto info = transitionOf(action, *screen());
    // The rest of the queue isn't played on this screen; info carries the action's vals over to
    // the hub.
    actions_.clear();
    isGoneTerminal = true;
    MeridelSceneManager::transitionScene(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK, info);
    return true;
}
}
