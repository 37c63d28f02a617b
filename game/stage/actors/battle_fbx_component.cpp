/*
 * Steps the clips of a battle model by hand and tells their marks on the way. loadAnimationEvents
 * turns the event text into lists by clip; playAnimationTimeline picks a clip, merges its marks
 * into events_ and shows the first pose. From then on update() calls AnimUpdate, which tells the
 * marks that fall into the step through fireEvents and then sets the pose. AnimationCheck waits
 * beside it for the player to stop and calls Complete. A listener of OnEvent may start another
 * clip in the middle of a step, which isDirty reports back.
 */
#include "game/stage/actors/battle_fbx_component.h"
#include "engine/scene/clip_player.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/effect/bill_board.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_actor_control.h"

namespace game {
FIELDS(BattleFBXComponent, animename, isAutoPlay)
CALLABLE(BattleFBXComponent, OnAnimEvent, stopParticle)

// ---- the model
void BattleFBXComponent::RootTransform(GameObject* root) {
    rootTransform = root;
    player_ = root ? root->getBelow<ClipPlayer>() : nullptr;
    if (!player_) return;
    // The player must not move by itself, since AnimUpdate sets each clip's time.
    player_->playsAutomatically = false;
    player_->stop();
}
static float readFraction(const std::string& text) {
    float value = 0;
    number(text, value);
    return value;
}
// At stage 1 the line "1,attack_a_level1,15,hit,0,30,end,0" makes "attack_a" stand for
// "attack_a_level1", with the mark "hit" at 15 / 30 = 0.5 seconds and "end" at 1. Lines of other
// stages, lines that begin with # and those of fewer than six fields are passed over.
void BattleFBXComponent::loadAnimationEvents(const std::string& data, int32_t svtId, int32_t level) {
    RealAnimNames.clear();
    CommonAnimNames.clear();
    eventlist = {};
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    int32_t image = servant && servant->type == int32_t(SvtType::Type::ENEMY)
                        ? 1
                        : ServantAssetLoadManager::GetLimitImageIndex(svtId, level, 1);
    for (auto& line : script::split(data, '\n')) {
        if (line.ends_with('\r')) line.pop_back();
        auto fields = script::split(line, ',');
        if (fields.size() < 6 || fields[0].starts_with('#') || script::readNumber(fields[0]) != image) continue;
        auto common = fields[1].substr(0, fields[1].find(levelMarker));
        if (common != fields[1]) {
            // Both directions are kept: one to find the model's clip, the other to report it by
            // its common name. This comes before the slot is looked up, so a clip outside
            // AnimationList is still found by name.
            RealAnimNames[common] = fields[1];
            CommonAnimNames[fields[1]] = common;
        }
        int32_t slot = AnimationList::getIndex(common);
        // The first line that has marks wins; a later one for the same clip adds none.
        if (slot < 0 || !eventlist[size_t(slot)].empty()) continue;
        for (size_t i = 2; i + 2 < fields.size() && !fields[i].empty(); i += 3)
            eventlist[size_t(slot)].push_back({readFraction(fields[i]) / animFps, fields[i + 1], fields[i + 2]});
    }
}

// ---- beginning a clip
std::string BattleFBXComponent::GetRealAnimName(const std::string& targetName) const {
    auto own = RealAnimNames.find(targetName);
    return own == RealAnimNames.end() ? targetName : own->second;
}
bool BattleFBXComponent::playAnimation(const std::string& filename) {
    bool isThere = playAnimationTimeline(filename, "", "");
    // The old watch ends even when the clip is missing, so Complete isn't told of the clip that
    // plays on. A hidden object gets no new watch, and Complete stays silent.
    stopAnimationCheck();
    if (gameObject().isShown()) run(AnimationCheck(isThere ? "" : filename), "AnimationCheck");
    return isThere;
}
bool BattleFBXComponent::playAnimationTimeline(const std::string& filename, const std::string& startEvent,
                                               const std::string&) {
    auto actor = get<ActorMotions>();
    auto common = actor ? actor->OverwriteAnimation(filename, true) : filename;
    auto clip = player_ ? player_->state(GetRealAnimName(common)) : nullptr;
    // Nothing has been changed up to here, so the present clip goes on when the asked one is
    // missing.
    if (!clip) return false;
    currentCommonAnimName = common;
    currentAnimName = clip->name;
    // Tells a fireEvents that may be running further up the calls that its clip and marks are no
    // longer the present ones.
    isDirty = true;
    isStop = false;
    currentAnimTime = 0;
    currentEventIndex = 0;
    player_->stop();
    player_->play(currentAnimName);
    // At speed 0 the player still counts as playing, which AnimUpdate and AnimationCheck rely on.
    clip->speed = 0; // it is moved here
    gatherEvents(*clip->clip);
    animename = currentAnimName;
    // Marks before this moment aren't told: fireEvents passes over those earlier than
    // currentAnimTime.
    if (!startEvent.empty()) currentAnimTime = getTagTime(currentCommonAnimName, startEvent);
    clip->time = currentAnimTime;
    player_->sample();
    return true;
}
// Those of the text, and the marks that the clip itself carries.
void BattleFBXComponent::gatherEvents(const Clip& clip) {
    int32_t slot = AnimationList::getIndex(currentCommonAnimName);
    events_ = slot < 0 ? std::vector<AnimEvent>() : eventlist[size_t(slot)];
    for (auto& mark : clip.marks) {
        auto tag = mark.operation == "OnAnimEvent" && !mark.arguments.empty() ? mark.arguments[0].text() : "";
        // "hit:3" becomes the tag "hit"; the value isn't kept.
        if (!tag.empty()) events_.push_back({mark.time, tag.substr(0, tag.find(':')), ""});
    }
    // fireEvents stops at the first mark that is too late, so they must lie in order of time. At
    // equal times those of the text come first.
    std::ranges::stable_sort(events_, {}, &AnimEvent::time);
}
void BattleFBXComponent::playAnimationFromTag(const std::string& animname, const std::string& tag) {
    if (!playAnimation(animname)) return;
    currentAnimTime = getTagTime(currentCommonAnimName, tag);
    player_->state(currentAnimName)->time = currentAnimTime;
}
// Takes the common name or the model's own. It knows the marks of the text alone, not those in the
// clip, which hasMark does find.
float BattleFBXComponent::getTagTime(const std::string& animname, const std::string& tag) const {
    auto common = CommonAnimNames.find(animname);
    int32_t slot = AnimationList::getIndex(common == CommonAnimNames.end() ? animname : common->second);
    if (slot < 0) return 0;
    auto& events = eventlist[size_t(slot)];
    auto found = std::ranges::find(events, tag, &AnimEvent::tag);
    return found == events.end() ? 0 : found->time;
}

// ---- moving it
bool BattleFBXComponent::isPlaying() const { return player_ && player_->isPlaying(); }
bool BattleFBXComponent::hasMark(const std::string& tag) const {
    return std::ranges::find(events_, tag, &AnimEvent::tag) != events_.end();
}
float BattleFBXComponent::getLength() const {
    auto clip = player_ ? player_->state(currentAnimName) : nullptr;
    return clip ? clip->length() : 0;
}
bool BattleFBXComponent::checkAnimation(const std::string& filename) const {
    return player_ && player_->state(GetRealAnimName(filename));
}
// The pose is that of the time before the step, and the time moves on afterwards. A step of 0 does
// nothing at all, so a frozen model tells no marks.
void BattleFBXComponent::AnimUpdate(float deltaTime) {
    float step = timescale * deltaTime;
    auto clip = step != 0 && !isStop && isPlaying() ? player_->state(currentAnimName) : nullptr;
    if (!clip) return;
    if (currentAnimTime >= clip->length()) {
        // A looping clip without length ends here too, since the remainder below can't be taken by
        // 0. Stopping the player is what lets AnimationCheck go on.
        if (!clip->isLooping() || clip->length() <= 0) {
            if (clip->actualWrapMode() == WrapMode::ClampForever) clip->time = clip->length(), player_->sample();
            return player_->stop();
        }
        // What runs over is kept: 1.02 seconds of a clip of 1 second go on at 0.02.
        currentAnimTime = std::fmod(currentAnimTime, clip->length());
        currentEventIndex = 0;
    }
    if (!fireEvents(step)) return;
    // Asked for again, because a listener may have stopped the player.
    clip = isPlaying() ? player_->state(currentAnimName) : nullptr;
    if (!clip) return;
    // Cuts down to a whole frame: 0.05 seconds are 1.5 frames and show frame 1. The small addition
    // keeps a frame that was rounded to just below its number from falling back by one.
    clip->time = std::trunc(currentAnimTime * animFps + 1e-4f) / animFps;
    currentAnimTime += step;
}
void BattleFBXComponent::showAt(float seconds) {
    auto clip = player_ ? player_->state(currentAnimName) : nullptr;
    if (!clip) return;
    // The player isn't stopped, so a watch keeps waiting; starting a clip clears isStop again.
    isStop = true;
    currentAnimTime = seconds;
    clip->time = std::trunc(seconds * animFps + 1e-4f) / animFps;
    player_->sample();
}
bool BattleFBXComponent::fireEvents(float step) {
    isDirty = false;
    while (EnableEvent && currentEventIndex < events_.size()) {
        // A copy, because the listener may start a clip and so replace events_.
        auto event = events_[currentEventIndex];
        // At 0.5 seconds with a step of 0.02, a mark at 0.51 is told now and one at 0.52 waits for
        // the next step.
        if (event.time >= currentAnimTime + step) break;
        // Counted before it is told: a clip started by the listener sets the index to 0, and
        // counting afterwards would skip its first mark.
        ++currentEventIndex;
        if (event.time < currentAnimTime) continue;
        // The model takes the pose of the mark's exact time first, so that the listener finds its
        // nodes where they are at that moment.
        player_->state(currentAnimName)->time = event.time;
        player_->sample();
        if (billBoard) billBoard->UpdateBillboard();
        if (OnEvent) OnEvent(event.tag);
        if (isDirty) return false;
    }
    return true;
}
void BattleFBXComponent::OnAnimEvent(const std::string& event) {
    if (EnableEvent && OnEvent) OnEvent(event.substr(0, event.find(':')));
}
// The name is taken by value, because the task outlives the call that started it.
Task BattleFBXComponent::AnimationCheck(std::string missing) {
    while (missing.empty() && isPlaying()) co_await nextFrame();
    co_await nextFrame();
    auto& ended = missing.empty() ? animename : missing;
    auto common = CommonAnimNames.find(ended);
    if (Complete) Complete(common == CommonAnimNames.end() ? ended : common->second);
}

// ---- what the show of a treasure device changes for its time
void BattleFBXComponent::SetWrapMode(const std::string& animName, int32_t wrapMode) {
    if (auto clip = player_ ? player_->state(animName) : nullptr) clip->wrapMode = WrapMode(wrapMode);
}
void BattleFBXComponent::SetTempDefaultAnimation(const std::string& updateAnimName) {
    auto clip = player_ && !updateAnimName.empty() ? player_->state(GetRealAnimName(updateAnimName)) : nullptr;
    // Nothing is remembered when there is no default or it is this clip already, so there is
    // nothing to revert either.
    if (!clip || !player_->clip() || player_->clip() == clip->clip.get()) return;
    savedDefault_ = player_->clip()->name();
    player_->clip(clip->clip);
}
void BattleFBXComponent::RevertDefaultAnimation() {
    auto before = player_ ? player_->state(std::exchange(savedDefault_, {})) : nullptr;
    if (before) player_->clip(before->clip);
}

// ---- life
void BattleFBXComponent::wake() {
    if (!isAutoPlay) return;
    if (!player_) RootTransform(&gameObject()); // of a template that nobody leads
    playAnimation(animename);
}
void BattleFBXComponent::start() { billBoard = get<BillBoard>(); }
void BattleFBXComponent::enable() {
    // animename holds the model's own clip name, so the beginning is compared and "wait" is asked
    // for by its common name. Other clips aren't started again.
    if (animename.starts_with("wait") || animename.starts_with("step_")) // a step that was hidden never ends
        playAnimation("wait");
    else if (animename == "sleep_wait01")
        playAnimation(animename);
}
void BattleFBXComponent::update() { AnimUpdate(float(world().clock.delta)); }
}
