/*
 * Takes an effect through its stages in two steps: NextPlayAnimation chooses a stage and leaves a
 * request, and update plays it once the running clip is over. Init, Resume, ForceStart and
 * ForceLoop are ways into that path; Stop only clears loop and lets update find the end. Time,
 * particles and callbacks hang on the same status, which leaves INIT when the effect begins and
 * turns to DESTORY when it is destroyed. Two smaller components pass a clip's calls on and show a
 * group of particles while one of them lives.
 */
#include "game/effect/common_effect_component.h"
#include "engine/core/log.h"
#include "game/assets/asset_manager.h"
#include "game/masterdata/script.h"
#include "game/sound/sound_manager.h"
#include <charconv>

namespace game {
FIELDS(CommonEffectComponent, endtime, losttime, loop)
CALLABLE(CommonEffectComponent, PlaySe, (PlayVoice, const std::string&), PlaySettedVoice, SetSePitch, (ForceStart),
         (ForceLoop))
FIELDS(CommonEffectActionComponent)
CALLABLE(CommonEffectActionComponent, CallStartAction, CallEndAction)
FIELDS(CommonParticleControlComponent)

using Particles = std::vector<Ptr<ParticleSystem>>;
static void collect(GameObject& object, Particles& found) {
    if (auto particles = object.get<ParticleSystem>()) found.emplace_back(particles);
    for (auto child : object.children()) collect(*child, found);
}

// ---- beginning
void CommonEffectComponent::wake() { collect(gameObject(), particlelist); }
ClipPlayer* CommonEffectComponent::player() const {
    auto simple = get<SimpleClipPlayer>();
    return simple ? simple : get<ClipPlayer>();
}
void CommonEffectComponent::Init(const std::string& name, bool isSkipped, bool isPaused) {
    // Tested before the name is stored, so a second call can't rename an effect that already runs.
    if (status != Status::INIT) return;
    effectName = name;
    Init(isSkipped, isPaused);
}
void CommonEffectComponent::Init(const Ref<AssetData>& data, bool isSkipped, bool isPaused) {
    if (status != Status::INIT) return;
    // Held from here until destroyed() releases it.
    asset = data;
    Init(data->Name(), isSkipped, isPaused);
}
static void takeLayer(GameObject& object, int32_t layer) { // what has the layer already keeps what lies below it
    if (object.layer() == layer) return;
    object.layer(layer);
    for (auto child : object.children()) takeLayer(*child, layer);
}
void CommonEffectComponent::Init(bool isSkipped, bool isPaused) {
    // start() calls this again for an effect that was begun by hand; the changed status turns that
    // call away.
    if (status != Status::INIT) return;
    constexpr std::string_view copied = "(Clone)";
    if (effectName.empty()) {
        effectName = gameObject().name();
        if (effectName.ends_with(copied)) effectName.resize(effectName.size() - copied.size());
    }
    // Part of the name before baseName is cut from it, so it chooses the clips too: "Talk/hit"
    // with number 2 gives "hit_2" and the clip "hit_2_start".
    if (useAnimNum > 0) effectName += "_" + std::to_string(useAnimNum);
    // Without a slash rfind gives npos, and npos + 1 is 0: the whole name stays.
    if (baseName.empty()) baseName = effectName.substr(effectName.rfind('/') + 1);
    gameObject().name("Effect(" + effectName + ")");
    if (auto parent = gameObject().parent()) takeLayer(gameObject(), parent->layer());
    isStart = true;
    isSkip = isSkipped;
    isPause = isPaused;
    gameObject().isActive(!isPause); // nobody sees or hears it before its time
    if (isPause)
        status = Status::PAUSE;
    else if (isSkip && !loop)
        destroy(&gameObject());
    else
        NextPlayAnimation(isSkip ? Status::LOOP : Status::START);
    pose(requestAnimation.value_or(""), 0);
}
void CommonEffectComponent::Resume(bool isSkipped) {
    isSkip = isSkipped;
    bool wasPaused = std::exchange(isPause, false);
    // Only an effect that began paused has something to catch up on; for others just the skip flag
    // is stored.
    if (!isStart || !wasPaused) return;
    gameObject().isActive(true);
    if (!isSkip)
        ForceStart();
    else if (loop)
        NextPlayAnimation(Status::LOOP);
    else
        destroy(&gameObject());
}

// ---- stages
// As a clip begins or ends: it may be drawn before its next update.
void CommonEffectComponent::pose(const std::string& clip, float part) {
    // A running clip is left alone. Otherwise the clip is played just to set and sample one
    // moment, 0 its beginning and 1 its end, and stopped again: left running, it would make
    // playRequest wait for it.
    if (!hasClip(clip) || player()->isPlaying() || !player()->play(clip)) return;
    player()->current()->part(part);
    player()->sample();
    player()->stop();
}
void CommonEffectComponent::request(std::string clip, Status next) {
    requestAnimation = std::move(clip);
    status = next;
}
std::string CommonEffectComponent::GetAnimationName(Status stage) const {
    switch (stage) {
    case Status::START: return baseName + "_start";
    case Status::LOOP: return baseName + "_loop";
    case Status::END: return baseName + "_end";
    default: return "";
    }
}
// The plain name serves when there is no "_start" clip. It may be missing as well, so callers must
// still ask hasClip.
std::string CommonEffectComponent::startClip() const {
    auto clip = GetAnimationName(Status::START);
    return hasClip(clip) ? clip : baseName;
}
void CommonEffectComponent::NextPlayAnimation(Status next) {
    auto loopClip = GetAnimationName(Status::LOOP), endClip = GetAnimationName(Status::END);
    if (!player()) {
        // No clip can show when the start is over, so the callback is told at once.
        if (next == Status::START) callOnce(callAfterStart);
        return request("", next == Status::LOOP && !loop ? Status::END : next);
    }
    switch (next) {
    case Status::START:
        if (auto clip = startClip(); hasClip(clip)) {
            // The clip's length replaces the waiting time: update goes on as soon as the clip is
            // over.
            endtime = 0;
            return request(clip, Status::START);
        }
        [[fallthrough]];
    case Status::LOOP:
        // Reached after the start clip, or at once when there is none, so whoever waits for the
        // start is told either way.
        callOnce(callAfterStart);
        if (loop && hasClip(loopClip)) return request(loopClip, Status::LOOP);
        if (loop && playAnimation.empty()) engine::log::warn(baseName + " stands still: it has no clip " + loopClip);
        [[fallthrough]];
    case Status::END: return request(hasClip(endClip) ? endClip : "", Status::END);
    default: request("", next);
    }
}
void CommonEffectComponent::update() {
    if (status == Status::INIT || status == Status::PAUSE || status == Status::DESTORY) return;
    totaltime += float(world().clock.realDelta);
    // A request that still waits is not replaced; a stage is chosen only when none is left.
    if (!requestAnimation) {
        if (!playAnimation.empty() && player() && player()->isPlaying()) return;
        if (status == Status::END) {
            playAnimation.clear();
            if (isOver()) return;
        } else if (status == Status::LOOP || endtime <= totaltime) {
            // Asks for the loop even when loop is off; NextPlayAnimation then falls through to the
            // end. That is how Stop takes effect.
            NextPlayAnimation(Status::LOOP);
        }
    }
    // In the same update as the choice, so no frame passes between two clips.
    if (requestAnimation) playRequest();
}
bool CommonEffectComponent::isOver() {
    // If the end begins at second 2 and losttime is 5, it is over after second 7, or later if the
    // end clip still plays then.
    if (isEndless || totaltime <= endtime + losttime) return false;
    // Before the object is destroyed, so the callback still finds the effect.
    callOnce(callAfterStop);
    if (isDestroy) destroy(&gameObject());
    return true;
}
void CommonEffectComponent::playRequest() {
    // The request stays until the clip before it has finished.
    if (player() && player()->isPlaying()) return;
    playAnimation = *std::exchange(requestAnimation, std::nullopt);
    if (!playAnimation.empty()) player()->play(playAnimation);
    if (status != Status::END) return;
    for (auto& particles : particlelist) {
        // Without children, as the list already holds the particle systems of all levels.
        if (particles) particles->stop(false);
    }
    // The end counts from now, but not from earlier than endtime: with no clips at all it begins
    // near second 0, and the default 5 + 5 shows the effect for 10 seconds.
    endtime = std::max(endtime, totaltime);
}

// ---- other ways through them
void CommonEffectComponent::setLoopMode(WrapMode mode) {
    auto clip = GetAnimationName(Status::LOOP);
    if (hasClip(clip)) player()->state(clip)->wrapMode = mode;
}
void CommonEffectComponent::beginAnew() {
    // An earlier Stop may have left the loop clip on Once.
    setLoopMode(WrapMode::Loop);
    // Stopped before the next request, which would otherwise wait for the old clip and whose pose
    // would be refused.
    if (player()) player()->stop();
    totaltime = 0;
    playAnimation.clear();
    loop = true;
}
void CommonEffectComponent::ForceStart(bool isOverWrite, Callback callback) {
    if (status == Status::DESTORY) return callOnce(callback);
    // Stored before Init, which may already call it when there is no start clip.
    callAfterStart = std::move(callback);
    if (status == Status::INIT) {
        // Before Init, so that its pose isn't refused. Without isOverWrite the running clip is
        // finished first.
        if (isOverWrite && player()) player()->stop();
        return Init(false, false);
    }
    beginAnew();
    NextPlayAnimation(Status::START);
    pose(requestAnimation.value_or(""), 0);
}
void CommonEffectComponent::ForceLoop(bool isOverWrite) {
    if (status == Status::DESTORY) return;
    if (status == Status::INIT) {
        Init(false, false);
        if (isOverWrite && player()) player()->stop();
    } else {
        beginAnew();
    }
    pose(startClip(), 1); // what it would have changed
    // Also replaces the start that Init has requested above.
    NextPlayAnimation(Status::LOOP);
}
// Changes no stage itself: the loop clip plays its last round as Once, then update asks for the
// next stage and, with loop off, gets the end. On a destroyed effect the callback comes at once,
// so nobody waits for ever.
void CommonEffectComponent::Stop(bool isDestroyed, Callback callback) {
    if (status == Status::DESTORY) return callOnce(callback);
    loop = false;
    callAfterStop = std::move(callback);
    isDestroy = isDestroyed;
    setLoopMode(WrapMode::Once);
}
void CommonEffectComponent::destroyed() {
    if (auto held = std::exchange(asset, nullptr)) AssetManager::releaseAsset(held);
    status = Status::DESTORY;
    callOnce(voiceCallback); // of a voice whose moment never came
}

// ---- sounds
static std::optional<float> numberIn(const std::vector<std::string>& parts, size_t at) {
    float number = 0;
    if (at >= parts.size()) return {};
    auto& text = parts[at];
    auto read = std::from_chars(text.data(), text.data() + text.size(), number);
    return read.ec == std::errc() ? std::optional(number) : std::nullopt;
}
void CommonEffectComponent::PlaySe(const std::string& name) {
    if (name.empty()) return;
    auto parts = script::split(name, ':');
    // "bundle:cue:1.2" plays cue from bundle and sets the pitch to 1.2; a single part is the
    // sound's own name.
    auto sound = parts.size() > 1 ? SoundManager::playSe(parts[0], parts[1]) : SoundManager::playSe(name);
    if (auto pitch = numberIn(parts, 2); pitch && sound) sound->Pitch(*pitch);
}
void CommonEffectComponent::PlayVoice(const std::string& name, Callback callback) {
    // Nothing to hear counts as finished, so the caller goes on.
    if (name.empty()) return callOnce(callback);
    auto parts = script::split(name, ':');
    if (parts.size() > 1)
        SoundManager::playVoice(parts[0], parts[1], numberIn(parts, 2).value_or(1), std::move(callback));
    else
        SoundManager::playVoice(name, std::move(callback));
}
void CommonEffectComponent::SetVoice(const std::string& name, Callback callback) {
    settedVoiceStr = name;
    voiceCallback = std::move(callback);
    // Marks of all the player's clips count, also of one that never plays; destroyed() tells the
    // callback in that case.
    auto isMarked = [](auto& state) {
        return state->clip && std::ranges::count(state->clip->marks, "PlaySettedVoice", &Clip::Mark::operation);
    };
    if (!player() || std::ranges::none_of(player()->states(), isMarked)) PlaySettedVoice();
}
void CommonEffectComponent::PlaySettedVoice() {
    // Both are emptied first, so a mark passed again in a loop finds no name and plays nothing.
    PlayVoice(std::exchange(settedVoiceStr, {}), std::exchange(voiceCallback, {}));
}
void CommonEffectComponent::SetSePitch(const std::string& str) {
    auto parts = script::split(str, ':');
    if (auto pitch = numberIn(parts, 1)) SoundManager::setPitchSe(parts[0], *pitch);
}
void CommonEffectComponent::ResetPrewarmParticleList() {
    for (auto& particles : particlelist) {
        // Others are left as they are: only prewarmed particles that play already are moved on and
        // started again.
        if (!particles || !particles->isPrewarmed || !particles->isPlaying()) continue;
        particles->simulate(1);
        particles->play();
    }
}

// ---- what goes with it
void CommonEffectActionComponent::CallStartAction() {
    if (startAction) startAction();
}
void CommonEffectActionComponent::CallEndAction() {
    if (endAction) endAction();
}

// Gathered at the first use and then kept, so children added later aren't seen; an empty result is
// searched for again. Index 0 is the object's own system if it has one, then come the direct
// children in order, without those further below.
const Particles& CommonParticleControlComponent::particles() const {
    if (!particleParent.empty()) return particleParent;
    if (auto own = get<ParticleSystem>()) particleParent.emplace_back(own);
    for (auto child : gameObject().children()) {
        if (auto particles = child->get<ParticleSystem>()) particleParent.emplace_back(particles);
    }
    return particleParent;
}
ParticleSystem* CommonParticleControlComponent::at(int32_t idx) const {
    // The sign is tested before the cast, which would turn -1 into a huge index.
    return idx >= 0 && size_t(idx) < particles().size() ? particles()[size_t(idx)].get() : nullptr;
}
void CommonParticleControlComponent::init(int32_t layer) {
    gameObject().isActive(false);
    setupLayer(layer);
}
void CommonParticleControlComponent::setupLayer(int32_t layer) { gameObject().layerOfAll(layer); }
void CommonParticleControlComponent::particleStart(bool withChildren) {
    gameObject().isActive(true);
    for (auto& each : particles()) each->play(withChildren);
}
void CommonParticleControlComponent::particleAllStop(bool withChildren) {
    for (auto& each : particles()) each->stop(withChildren);
    // Hidden at once, while after particleStop the living particles fade until update hides the
    // object.
    gameObject().isActive(false);
}
void CommonParticleControlComponent::particleStop(int32_t idx, bool withChildren) {
    if (auto one = at(idx)) one->stop(withChildren);
}
bool CommonParticleControlComponent::isAlive(int32_t idx, bool withChildren) const {
    auto one = at(idx);
    return one && one->isAlive(withChildren);
}
void CommonParticleControlComponent::update() {
    // none_of is true for an empty list, so an object without particles hides at its first update.
    if (std::ranges::none_of(particles(), [](auto& each) { return each->isAlive(); })) gameObject().isActive(false);
}
}
