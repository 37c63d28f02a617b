/*
 * Shows an event's activity points as a bar with a stage, and plays what has changed since it was
 * last shown. The control loads two bundles, copies the gauge from the first and sets it to the
 * remembered points and stage. It then plays the stage's change, then the gain or loss of points,
 * and at last remembers the new values. Those remembered values live in TerminalPramsManager,
 * shared beyond this control, and must stay old until the effects are over. Each step calls the
 * next one even when a bundle, an object or an effect is missing.
 */
#include "game/header/event_info_point_gauge.h"
#include "game/common/signed_in.h"
#include "game/common/ui/easing_object.h"
#include "game/header/event_help.h"
#include "game/header/event_point_gauge_effect.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/system/common_release.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event.h"
#include <sstream>

namespace game {
FIELDS(EventInfoPointGaugeComponent, gaugeAnimationTime, gaugeBaseObj, gaugeObj, iconImg, gaugeBgSprite, gaugeBarSprite,
       gaugeFrameSprite, addEffectNameList, subEffectNameList)
FIELDS(EventInfoPointGaugeControl)

// ---- the gauge
// Not from the menus' atlases: a battle shows it, too.
static void showPicture(Sprite* sprite, const std::string& name) {
    if (!sprite) return;
    bool isThere = AtlasManager::SetEventSprite(sprite, name);
    sprite->isEnabled(isThere);
    if (isThere) sprite->makePixelPerfect();
}
void EventInfoPointGaugeComponent::wake() {
    // At least 1, because heightOf() divides by it, and at most what an int32_t holds.
    maxPoint = int32_t(std::clamp<int64_t>(BalanceConfig::UserEventActivityPointMax, 1, INT32_MAX));
    showPicture(gaugeBgSprite, "event_bg_bar");
    showPicture(gaugeBarSprite, "event_point_bar");
    ChangeDispGauge(GaugeStateId);
    // The full height is taken after the picture has set the bar's size and before the next line
    // shortens it. Any other order would make every later height wrong.
    gaugeHeight = gaugeBarSprite->size().y;
    SetGaugeBarHeight(heightOf(MainPoint));
}

void EventInfoPointGaugeComponent::Setup(GaugeState state, int32_t point) {
    GaugeStateId = state;
    ChangeDispGauge(state);
    SetGaugeBarHeightByPoint(point);
}
void EventInfoPointGaugeComponent::SetGaugeBarHeightByPoint(int32_t point) {
    MainPoint = point;
    SetGaugeBarHeight(heightOf(point));
}
void EventInfoPointGaugeComponent::SetGaugeBarHeight(int32_t height) { gaugeBarSprite->height(height); }
// The share of the full height, with the fraction cut off: 250 of 1000 points on a bar 200 high
// give 50. Points are not limited here; EndGaugeAnime() does that for the sum it settles.
int32_t EventInfoPointGaugeComponent::heightOf(int32_t point) const {
    return int32_t(gaugeHeight * (float(point) / float(maxPoint)));
}

// The number of the stage ends the names of the icon and the frame, so stage 2 takes
// "event_emblem_icon_2" and "event_frame_2". NONE hides the gauge and leaves its pictures as they
// were.
void EventInfoPointGaugeComponent::ChangeDispGauge(GaugeState state) {
    bool isShown = state != GaugeState::NONE;
    for (auto object : {gaugeBaseObj.get(), gaugeObj.get()}) {
        if (object) object->isActive(isShown);
    }
    if (!isShown) return;
    auto stage = std::to_string(int32_t(state));
    showPicture(iconImg, "event_emblem_icon_" + stage);
    showPicture(gaugeFrameSprite, "event_frame_" + stage);
}

// Moves the bar from MainPoint to MainPoint + BufferPoint. With 300 and 200 it runs from the
// height of 300 to that of 500; the two numbers themselves change only in EndGaugeAnime(). With
// nothing to add, or on a hidden object, the sum is settled at once.
void EventInfoPointGaugeComponent::PlayGaugeAnime(Callback callback) {
    if (BufferPoint == 0 || !gameObject().isShown()) {
        // This may also call an earlier animation's callback that is still waiting; the new one
        // isn't stored yet and is called separately.
        EndGaugeAnime();
        return Call(callback);
    }
    // Stored before the easing starts, so that EndGaugeAnime() finds it however soon the end
    // comes.
    endCallback = std::move(callback);
    animeState = AnimeState::PLAY;
    auto& easing = gameObject().ensure<EasingObject>();
    easing.Play(float(heightOf(MainPoint)), float(heightOf(MainPoint + BufferPoint)), gaugeAnimationTime,
                whileAlive([this] { SetGaugeBarHeight(int32_t(get<EasingObject>()->Now())); }),
                whileAlive([this] { EndGaugeAnime(); }));
}
float EventInfoPointGaugeComponent::GetPointBarUpPositionY() const {
    return gaugeBarSprite->gameObject().position().y + gaugeBarSprite->size().y;
}
void EventInfoPointGaugeComponent::EndGaugeAnime() {
    animeState = AnimeState::NONE;
    // The buffer is emptied in the same step, so that its points can't be added twice. With a
    // maximum of 1000, 900 + 200 ends at 1000, and 100 - 300 at 0.
    SetGaugeBarHeightByPoint(std::clamp(MainPoint + std::exchange(BufferPoint, 0), 0, maxPoint));
    // Comes last, so the callback finds the points settled and may start another animation.
    callOnce(endCallback);
}

// Splits at commas and trims nothing, so a space after a comma becomes part of the name. An empty
// list gives no names. The order matters: PlayEventPointGaugeAddEffect() treats the first and
// second name in their own ways.
std::vector<std::string> EventInfoPointGaugeComponent::names(const std::string& list) {
    std::vector<std::string> all;
    std::istringstream words(list);
    for (std::string word; std::getline(words, word, ',');) all.push_back(word);
    return all;
}

// ---- what it needs
void EventInfoPointGaugeControl::LoadEventInfoAssetData(Callback callback) {
    loadOnce(eventInfoAssetData, "Event/Info", *this, std::move(callback));
}
void EventInfoPointGaugeControl::LoadEventPointGaugeEffect(int32_t eventId, Callback callback) {
    // The slot doesn't know which event it was filled for. Before the effects of another event can
    // load, ReleaseAsset() has to empty it.
    loadOnce(eventPointGaugeEffectAssetData, "Effect/Event/" + std::to_string(eventId), *this, std::move(callback));
}

bool EventInfoPointGaugeControl::IsEventPointGaugeOpen(int32_t eventId) {
    return table<CommonReleaseMaster>().IsOpen(eventId); // the event's id stands for its release, too
}
// The last cleared quest in the list's order decides, not the highest stage, so the result relies
// on the quests being listed by rising stage. With stages 1, 2 and 3 and the first two cleared, it
// is 2.
EventInfoPointGaugeControl::State EventInfoPointGaugeControl::GetEventPointGaugeState(int32_t eventId) {
    auto stage = State::NONE;
    auto& groups = table<QuestGroupMaster>();
    for (auto questId : groups.GetQuestIdListByEventId(eventId)) {
        auto reached = groups.GetGroupId(questId, QuestGroupType::Type::EVENT_ACTIVITY_POINT_GAUGE);
        if (reached > 0 && CondType::IsQuestClear(questId)) stage = State(reached);
    }
    return stage;
}

// Shows the gauge with the remembered values and plays nothing. The effects are loaded ahead, and
// nobody waits for them.
void EventInfoPointGaugeControl::SetupEventPointGaugeDisp(const Detail& detail, bool isActive, Place place) {
    if (!detail) return;
    auto eventId = detail->eventId;
    if (IsEventPointGaugeOpen(eventId)) {
        return LoadEventInfoAssetData([=, this] {
            SetupEventPointGaugeComponent(eventId, isActive, place);
            LoadEventPointGaugeEffect(eventId);
        });
    }
    // An event that begins anew forgets what was shown in the one before.
    bool hasOld = TerminalPramsManager::BeforeEventActivityPoint > 0 &&
                  TerminalPramsManager::BeforeEventActivityPointGauge > 0 &&
                  TerminalPramsManager::CheckEventActivityPointSaveData();
    if (detail->IsEventActivityPoint() && hasOld &&
        !table<UserEventPointMaster>().GetEntityFromEventIdWithGroupId(userId(), eventId, 0))
        keep(0, State::NONE);
}

void EventInfoPointGaugeControl::SetupEventPointGaugeAndPlayEffect(const Detail& detail, bool isActive,
                                                                   Callback callback, Place place) {
    if (!detail || !IsEventPointGaugeOpen(detail->eventId)) return Call(callback);
    auto eventId = detail->eventId;
    // The second load starts only after the gauge is set up, and the effects play only after the
    // second load, since they are copied from that bundle onto the gauge.
    LoadEventInfoAssetData([=, this] {
        SetupEventPointGaugeComponent(eventId, isActive, place);
        LoadEventPointGaugeEffect(eventId, [=, this] { PlayEventPointGaugeEffect(eventId, callback); });
    });
}

void EventInfoPointGaugeControl::SetupEventPointGaugeComponent(int32_t eventId, bool isActive, Place place) {
    // The copy is made once and used again until DestroyEventInfo(), so `place` counts only in the
    // call that makes it.
    if (!eventPointGaugeObj) {
        eventPointGaugeObj = copyFrom(eventInfoAssetData, "EventInfoPointGaugePrefab", eventRoot);
        if (!eventPointGaugeObj) return;
        eventPointGaugeObj->layerOfAll(eventRoot->layer());
        eventPointGaugeObj->localPosition(place.value_or(EVENT_POINT_GAUGE_POSITION));
        gauge_ = eventPointGaugeObj->getBelow<EventInfoPointGaugeComponent>();
    }
    gameObject().isActive(isActive);
    eventPointGaugeObj->isActive(isActive);
    auto stage = GetEventPointGaugeState(eventId);
    // With nothing remembered yet, the present values become the old ones, so a first showing has
    // no change to play.
    if (!TerminalPramsManager::CheckEventActivityPointSaveData())
        keep(int32_t(UserEventPointMaster::GetEventActivityPoint(eventId)), stage);
    auto shown = State(TerminalPramsManager::BeforeEventActivityPointGauge);
    // The step from NONE to CLOSE is no change worth an effect: the gauge appears as closed at
    // once. PlayEventPointGaugeEffect() does the same, and the two have to agree.
    if (shown == State::NONE && stage == State::CLOSE) shown = stage;
    if (gauge_) gauge_->Setup(shown, TerminalPramsManager::BeforeEventActivityPoint);
}

void EventInfoPointGaugeControl::keep(int32_t point, State stage) {
    TerminalPramsManager::BeforeEventActivityPoint = point;
    TerminalPramsManager::BeforeEventActivityPointGauge = int32_t(stage);
    TerminalPramsManager::TerminalEventActivityPointInfoSave_SaveData();
}

// ---- what has changed
void EventInfoPointGaugeControl::PlayEventPointGaugeEffect(int32_t eventId, Callback callback) {
    int32_t before = TerminalPramsManager::BeforeEventActivityPoint;
    auto after = int32_t(UserEventPointMaster::GetEventActivityPoint(eventId));
    auto stage = GetEventPointGaugeState(eventId),
         stageBefore = State(TerminalPramsManager::BeforeEventActivityPointGauge);
    if (stageBefore == State::NONE && stage == State::CLOSE) stageBefore = stage;

    PlayEventPointGaugeChangeEffect(
        eventPointGaugeObj, EVENT_POINT_GAUGE_EFFECT_CHANGE, stageBefore, stage, whileAlive([=, this] {
            // No gain or loss was announced, so the bar goes straight to the new points without
            // moving.
            if (TerminalPramsManager::EventActivityPointEffectState ==
                TerminalPramsManager::EVENT_POINT_EFFECT_STATE_NONE) {
                if (gauge_) gauge_->Setup(stage, after);
                keep(after, stage);
                return Call(callback);
            }
            PlayEventPointGaugeAddEffect(stage, TerminalPramsManager::EventActivityPointEffectState, before,
                                         after - before, whileAlive([=, this] {
                                             // Reset here so that the next call doesn't play the
                                             // same gain again.
                                             TerminalPramsManager::EventActivityPointEffectState =
                                                 TerminalPramsManager::EVENT_POINT_EFFECT_STATE_NONE;
                                             if (gauge_) gauge_->Setup(stage, after);
                                             // Saved only now: if the effects are cut short, the
                                             // old values remain, and the next showing starts from
                                             // them again.
                                             keep(after, stage);
                                             Call(callback);
                                         }),
                                         false);
        }));
}

void EventInfoPointGaugeControl::PlayEventPointGaugeChangeEffect(GameObject* parent, const std::string& name,
                                                                 State before, State after, Callback callback) {
    // Only a rise from a real stage has an effect. A rise over several stages, such as 1 to 3,
    // plays one effect and goes straight to 3.
    if (before == State::NONE || before >= after) return Call(callback);
    DestroyEventPointGaugeChangeEffect();
    eventPointGaugeChangeEffectPrefab = copyFrom(eventPointGaugeEffectAssetData, name, parent);
    // Handed to the effect, which decides when the new icon and frame appear.
    auto show = whileAlive([this, after] {
        if (gauge_) gauge_->ChangeDispGauge(after);
    });
    auto effect = eventPointGaugeChangeEffectPrefab
                      ? eventPointGaugeChangeEffectPrefab->getBelow<EventPointGaugeChangeEffectAction>()
                      : nullptr;
    // A hidden effect can't be relied on to call back, so the pictures are then changed and the
    // callback is run here.
    if (effect && effect->gameObject().isShown()) return effect->Setup(show, std::move(callback));
    show();
    Call(callback);
}

// Gain and loss take the same path and differ in their list of effects and the sign of addPoint.
// From 300 to 450, basePoint is 300 and addPoint 150; from 450 to 300 they are 450 and -150. Any
// other effectState only calls back.
void EventInfoPointGaugeControl::PlayEventPointGaugeAddEffect(State stage, int32_t effectState, int32_t basePoint,
                                                              int32_t addPoint, Callback callback, bool isBattle) {
    bool isGain = effectState == TerminalPramsManager::EVENT_POINT_EFFECT_STATE_ADD;
    if (!gauge_ || (!isGain && effectState != TerminalPramsManager::EVENT_POINT_EFFECT_STATE_SUB))
        return Call(callback);
    auto move = whileAlive([this, basePoint, addPoint, callback] {
        gauge_->MainPoint = basePoint;
        gauge_->BufferPoint += addPoint;
        gauge_->PlayGaugeAnime(callback);
    });
    // The list must be empty before it is filled, since the lookup by index below has to find this
    // run's second effect, not an old one.
    DestroyEventPointGaugeEffect();
    auto names = EventInfoPointGaugeComponent::names(isGain ? gauge_->addEffectNameList : gauge_->subEffectNameList);
    for (size_t i = 0; i < names.size(); ++i) {
        auto wanted = names[i];
        // In a battle, with stage 2, the list "a,b,c" asks for "a" with the battle suffix, then
        // "b_2", then "c".
        if (i == 0 && isBattle) wanted += BATTLE_MODE_SUFFIX;
        if (i == 1) wanted += "_" + std::to_string(int32_t(stage));
        auto effect = copyFrom(eventPointGaugeEffectAssetData, wanted, eventPointGaugeObj);
        // Without a special version of the effect, the plain name from the list will do.
        if (!effect) effect = copyFrom(eventPointGaugeEffectAssetData, names[i], eventPointGaugeObj);
        if (!effect) return move(); // the bar alone tells it
        eventPointGaugeEffectPrefabList.push_back(effect);
    }
    // The second effect tells when the bar begins to move.
    auto second = eventPointGaugeEffectPrefabList.size() > 1 ? eventPointGaugeEffectPrefabList[1] : nullptr;
    // A hidden effect might never start the bar, and the callback would wait with it; the bar then
    // moves at once.
    auto effect = second && second->isShown() ? second->getBelow<EventPointGaugeEffectAction>() : nullptr;
    if (effect)
        effect->Setup(move);
    else
        move();
}

void EventInfoPointGaugeControl::DestroyEventPointGaugeChangeEffect() {
    removeObject(eventPointGaugeChangeEffectPrefab);
}
void EventInfoPointGaugeControl::DestroyEventPointGaugeEffect() {
    for (auto& effect : eventPointGaugeEffectPrefabList) removeObject(effect);
    eventPointGaugeEffectPrefabList.clear();
}
// The next setup makes a new copy, at the place given then.
void EventInfoPointGaugeControl::DestroyEventInfo() { removeObject(eventPointGaugeObj); }
// Objects already copied from the bundles are not removed here; the Destroy methods do that. The
// emptied slots make the next call load again.
void EventInfoPointGaugeControl::ReleaseAsset() {
    release(eventInfoAssetData);
    release(eventPointGaugeEffectAssetData);
}
}
