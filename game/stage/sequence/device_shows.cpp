/*
 * Carries out the events of a treasure device when its timeline reaches them: blows and heals from
 * the record, cut-ins, and effects with their clips. Changes meant to be temporary register their
 * undo on the spot, with untilOver for the event's span or untilDeviceEnds for the device's. The
 * effect events share show(), which starts clips at speed 0 and gathers them in playing_;
 * process() then sets their time and end() lets go of them. So fire() has to come before
 * process(). Cut-ins first settle on a figure, and hold the player while it is being loaded.
 */
#include "game/stage/sequence/device_shows.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/resources.h"
#include "engine/view/particles.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_action_data.h"
#include "game/common/weight_rate.h"
#include "game/masterdata/script.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_hits.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_voices.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_sounds.h"

namespace game {
FIELDS(USVDRActorBattleActionEvent, startValue, countValue, actionType, isRandomDamagePosition, isNoDamageMotion,
       damageNumberOffset, popupOffset, effectId, criticalEffectId, functionIndex, attachNodeName)
FIELDS(USVDRPlayCutInBase, svtId, limitCount, faceType, cutInType)
FIELDS(USVDRPlayStandardCutInEvent)
FIELDS(USVDRPlayStandardCutInRandom, cutInDataList, syncPlayGroup, isSyncVoice)
FIELDS(USVDRPlayStandardCutInLimitCount, overwriteArray)
FIELDS(USVDRInitUltimar)
FIELDS(USVDRCreateEffectEvent, category, groupId, effectName, target, offsetPosition, offsetRotation, sideflip,
       isParent)
FIELDS(USVDRPlayEffectEvent)
FIELDS(USVDRPlayCutInEvent, cutInName)
FIELDS(USVDRPlayAnimationEvent, AnimationName, AddLevelNumber, AddBattleSide, UseChildAnimation, BattleSidePlayer,
       BattleSideEnemy, Force30Fps)
FIELDS(USVDRPlayAnimationEventEx, nonTargetName)
FIELDS(USVDRPlayAnimationEventWithSpecifiedTime, Looping, startTime, stopTime)
FIELDS(USVDRTargetEffectSwitchEvent, effectSwitch, switchType)
FIELDS(USVDRSwitchNodesWhenMiss, functionlist, switchingFlg, noBuffFlg)

// ---- what the record does
void USVDRActorBattleActionEvent::AddHasAllEffectIds(std::vector<int32_t>& effectIdList) const {
    // An id of 0 or below means no effect. One already in the list is not added again, so several
    // events can fill the same list: with 7 listed, ids 7 and 9 add only 9.
    for (int32_t id : {effectId, criticalEffectId}) {
        if (id > 0 && std::ranges::find(effectIdList, id) == effectIdList.end()) effectIdList.push_back(id);
    }
}
void USVDRActorBattleActionEvent::fire() {
    auto owner = actor();
    auto record = this->record();
    if (!record) return;
    auto bound = target()->get<BattleActorControl>();
    // The actor the track is bound to dies, or, if the bound object has no BattleActorControl, the
    // one who plays the device.
    if (actionType == ActionType::SelfDead)
        return performance()->get<BattleDevices>()->SelfDeadInUltimar(bound ? *bound : *owner);
    auto& hits = *performance()->get<BattleHits>();
    auto object = &owner->gameObject();
    if (actionType == ActionType::Damage) {
        // Hits count from 0. With 5 hits, startValue 3 and countValue 4 give min(4, 5 - 3) = 2
        // hits, the last two; startValue 5 shows nothing.
        int32_t most = record->hitCount(functionIndex);
        if (startValue >= most) return;
        return hits.ShowDamage(object, {.nomalEffectId = effectId,
                                        .criticalEffectId = criticalEffectId,
                                        .attachNodename = attachNodeName,
                                        .functionIndex = functionIndex,
                                        .startValue = startValue,
                                        .countValue = std::min(countValue, most - startValue),
                                        .isRandomDamage = isRandomDamagePosition,
                                        .damageNumberPosition = damageNumberOffset,
                                        .isNoDamageMotion = isNoDamageMotion,
                                        .isTreasureDevice = true});
    }
    if (actionType == ActionType::DamageVoice) return performance()->get<BattleVoices>()->callNpDamageVoice();
    if (actionType == ActionType::SilentDead) return hits.slientDead(object);
    bool isHeal = actionType == ActionType::Heal;
    BattleHits::Entries entries{.kind = isHeal ? BattleHits::Kind::HEALS : BattleHits::Kind::BUFFS,
                                .functionIndex = functionIndex,
                                .isTreasureDevice = true};
    // Only Heal and BuffDebuff get this far. A heal takes neither offsets nor effect from the
    // event; for a buff, damageNumberOffset serves as the buff's offset.
    if (!isHeal) {
        entries.buffOffset = damageNumberOffset;
        entries.popupOffset = popupOffset;
        if (effectId > 0) entries.overwriteEffectIds = {effectId};
    }
    hits.ShowAll(object, entries);
    // The same entries go through twice and differ only in this flag, so whatever should count for
    // both passes has to be set before the first.
    entries.isCommandAfter = true;
    hits.ShowAll(object, entries);
}

// ---- people who cut in
USVDRPlayCutInBase::Figure USVDRPlayCutInBase::filled(int32_t svt, int32_t image, Face::Type face) const {
    // A servant of 0 or below becomes the one who plays the device, and a negative picture becomes
    // his present one, even when svt names somebody else. Without an actor both fall back to 0.
    int32_t own = actor() ? actor()->getActorSvtId() : 0;
    if (image < 0) image = actor() ? actor()->LimitImageIndex() : 0;
    return {svt > 0 ? svt : own, image, face};
}
USVDRPlayCutInBase::Figure USVDRPlayCutInBase::figure() {
    // For the one who plays the device limitCount is set aside and -1 passed on, so he appears as
    // he looks now; limitCount matters only for somebody else.
    bool isOwn = svtId <= 0 || (actor() && actor()->getActorSvtId() == svtId);
    return filled(svtId, isOwn ? -1 : limitCount, faceType);
}
void USVDRPlayCutInBase::fire() {
    constexpr float USUAL_TIME = 1.3f;
    // Set ahead of the returns below, so the event has a length even when nobody cuts in.
    if (length <= 0) length = USUAL_TIME; // else he would stay before all that follows
    auto looks = performance() ? actor()->get<ActorLooks>() : nullptr;
    if (!looks || player()->isSkipped() || looks->isShadowServant() || looks->isChocoServant()) return;
    auto wanted = figure();
    // A figure that is already loaded appears at once, without stopping the device. Otherwise the
    // hold comes before the task starts, so that the task's goOn() can't run ahead of it.
    if (performance()->get<BattleCutIns>()->hasDeviceFigure(wanted)) return show();
    player()->hold();
    run(showWhenThere(wanted));
}
// The figure is taken by value because it has to live on in the coroutine across the wait.
// Performance and player may both be gone afterwards and are tested again; goOn() answers the hold
// in fire() even when there is nothing left to show.
Task USVDRPlayCutInBase::showWhenThere(Figure wanted) {
    Ptr player = this->player();
    co_await performance()->get<BattleCutIns>()->prepareDeviceCutIn(wanted, isEnemys());
    if (performance()) show();
    if (player) player->goOn();
}
void USVDRPlayCutInBase::show() {
    auto cutIns = performance()->get<BattleCutIns>();
    cutIns->beginDeviceCutIn(cutInType);
    untilOver([cutIns = Ptr(cutIns)] {
        if (cutIns) cutIns->endDeviceCutIn();
    });
}
namespace {
struct Entry { // "weight:face:servant:picture"
    int32_t weight = 1, svtId = 0, image = -1;
    std::optional<Face::Type> face;
    // Parts left out keep defaults that the callers recognise and replace: "50:3::2" gives weight
    // 50, face 3, servant 0 for the usual one, and picture 2.
    explicit Entry(const std::string& text) {
        auto parts = script::split(text, ':');
        weight = std::atoi(parts[0].c_str());
        if (parts.size() > 1 && !parts[1].empty()) face = Face::Type(std::atoi(parts[1].c_str()));
        if (parts.size() > 2 && !parts[2].empty()) svtId = std::atoi(parts[2].c_str());
        if (parts.size() > 3) image = std::atoi(parts[3].c_str());
    }
};
// A negative place lets the weights decide; another is used as it is, but stops at the last entry,
// so place 5 of 3 entries gives index 2. The list must not be empty, and it must outlive the
// reference returned.
const Entry& drawn(const std::vector<Entry>& entries, int32_t place) {
    std::vector<int32_t> weights;
    for (auto& entry : entries) weights.push_back(entry.weight);
    if (place < 0) place = RandomUtility::GetRandomRangeIndex(weights, 0);
    return entries[std::min(size_t(place), entries.size() - 1)];
}
}
USVDRPlayCutInBase::Figure USVDRPlayStandardCutInRandom::figure() {
    // When a line of the group is known, its place in the list wins over an earlier choice, so
    // that the face goes with the voice. Without one the first draw stays: drawing again could
    // give a figure that isn't loaded.
    int32_t line = isSyncVoice ? player()->sounds().getPlayAudioSyncGroup(syncPlayGroup) : -1;
    if (chosen_ && line < 0) return *chosen_; // it was loaded beforehand
    std::vector<Entry> entries;
    for (auto& text : script::split(cutInDataList, ',')) entries.emplace_back(text);
    auto& entry = drawn(entries, line);
    return *(chosen_ = filled(entry.svtId, entry.image, entry.face.value_or(faceType)));
}
USVDRPlayCutInBase::Figure USVDRPlayStandardCutInLimitCount::figure() {
    if (chosen_) return *chosen_;
    std::vector<Entry> entries;
    // The "=" belongs to the prefix, so stage 1 doesn't pick up entries for stage 12. At stage 3,
    // "2=100:1,3=50:2,3=50:4" leaves "50:2" and "50:4", with equal weights.
    auto own = std::to_string(actor() ? actor()->getLimitCount() : 0) + "=";
    for (auto& text : script::split(overwriteArray, ',')) {
        if (text.starts_with(own)) entries.emplace_back(text.substr(own.size()));
    }
    // The base class's figure fills the gaps of the drawn entry, and stands alone when the stage
    // has none.
    auto usual = USVDRPlayCutInBase::figure();
    if (entries.empty()) return usual;
    auto& entry = drawn(entries, -1);
    return *(chosen_ = Figure{entry.svtId ? entry.svtId : usual.svtId,
                              entry.image < 0 ? usual.imageLimitCount : entry.image, entry.face.value_or(usual.face)});
}

// ---- effects
void USVDRInitUltimar::fire() { target()->send("DisableAllObjects"); }

GameObject* USVDRCreateEffectEvent::seed() const {
    static constexpr std::array FOLDERS{"Ultimar/", "Servants/", "Effect/weapon/"};
    // Has to leave before FOLDERS is indexed, since the table has no place for Common.
    if (category == EffectCategory::Common) return nullptr;
    // Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole name is kept.
    auto name = effectName.substr(effectName.rfind('/') + 1);
    GameObject* found = nullptr;
    if (!groupId.empty())
        found = ServantAssetLoadManager::getAssetObject<GameObject>(FOLDERS[size_t(category)] + groupId, name);
    // The named group goes first, then the actor's own effects, and last the battle's common ones.
    if (!found) found = actor()->getActorEffect(name);
    return found ? found : Resources::object("Battle/Effect/" + name);
}
void USVDRCreateEffectEvent::fire() {
    if (!performance()) return;
    auto seed = this->seed();
    float longest = 0;
    // show() appends to playing_ for each copy, so the list is emptied once here and not inside
    // it.
    playing_.clear();
    for (auto struck : targets(target)) {
        auto effect = createObject(seed, performance()->root_field);
        if (!effect) return;
        effect->layerOfAll(layerOf("Battle2D"));
        auto whom = struck->get<BattleActorControl>();
        bool isTurned = sideflip && whom && whom->IsEnemy();
        auto offset = offsetPosition;
        // The offset is mirrored when just one of the two holds: the device is an enemy's, or the
        // effect is turned. A player's device with sideflip on an enemy makes x 2 into -2; an
        // enemy's device on an enemy keeps 2, as the two cancel out.
        if (isEnemys() != isTurned) offset.x = -offset.x;
        effect->position(struck->position() + offset);
        effect->localEulerAngles(offsetRotation + Vec3(0, isTurned ? 180 : 0, 0));
        if (isParent) effect->parent(struck, true);
        longest = std::max(longest, show(*effect));
        untilOver([effect = Ptr(effect)] { destroy(effect.get()); });
    }
    if (length <= 0) length = longest;
}
float USVDRPlayEffectEvent::show(GameObject& object) {
    // The state is noted before the object is switched on. A copy from USVDRCreateEffectEvent is
    // destroyed at its event's end, before this undo runs, hence the test.
    untilDeviceEnds([object = Ptr(&object), before = object.isActive()] {
        if (object) object->isActive(before);
    });
    object.isActive(true);
    float longest = 0;
    for (auto clips : hasParts() ? object.allBelow<ClipPlayer>() : std::vector<ClipPlayer*>{object.get<ClipPlayer>()}) {
        if (!clips || !isMeant(*clips)) continue;
        auto name = clipOf(*clips);
        // Only clips that really started get into playing_; the others neither move nor add to the
        // length.
        if (!clips->play(name)) continue;
        longest = std::max(longest, clips->current()->length());
        clips->current()->speed = 0; // the event moves it
        playing_.emplace_back(clips);
    }
    for (auto particles : object.allBelow<ParticleSystem>(false)) {
        if (!particles->isPlaying()) particles->play(false);
        // A particle born at the very end still lives its full time: 2 seconds of duration and 1.5
        // of life make 3.5.
        longest = std::max(longest, particles->duration + particles->lifetimeMost);
    }
    return longest;
}
void USVDRPlayEffectEvent::fire() {
    if (target()->name().starts_with("Start_nf")) player()->sounds().play({.sheet = "Battle", .cue = "NP_START_1"});
    playing_.clear();
    // Replaces whatever length the event had, unlike USVDRCreateEffectEvent, which keeps one that
    // is given.
    length = show(*target());
}
void USVDRPlayEffectEvent::process(float time) {
    for (auto& clips : playing_) {
        auto clip = clips ? clips->current() : nullptr;
        if (!clip || clip->length() <= 0) continue;
        float at = moment(time);
        // At 5 seconds a looping clip of 2 stands at 1, while another rests on its last pose at 2.
        // Clips without length were passed over above, as fmod by 0 gives no number.
        clip->time = clip->isLooping() ? std::fmod(at, clip->length()) : std::min(at, clip->length());
        clips->sample();
    }
}
void USVDRPlayEffectEvent::end() {
    // The list is emptied, so a later process() can't pull the clips back. Looping ones get their
    // speed and run on by themselves; the rest keep speed 0 and stay in their last pose.
    for (auto& clips : std::exchange(playing_, {})) {
        auto clip = clips ? clips->current() : nullptr;
        if (clip && clip->isLooping()) clip->speed = 1;
    }
    DeviceEvent::end();
}
void USVDRPlayCutInEvent::fire() {
    playing_.clear();
    if (auto object = player()->created(cutInName)) length = show(*object);
}
std::string USVDRPlayAnimationEvent::clipOf(const ClipPlayer& clips) const {
    // The suffixes also go onto the usual clip's name, stage first and side second.
    auto name = AnimationName.empty() && clips.clip() ? clips.clip()->name() : AnimationName;
    if (AddLevelNumber) name += "_" + std::to_string(actor() ? actor()->LimitImageIndex() : 0);
    if (AddBattleSide) name += isEnemys() ? BattleSideEnemy : BattleSidePlayer;
    return name;
}
bool USVDRPlayAnimationEventEx::isMeant(const ClipPlayer& clips) const {
    auto above = clips.gameObject().parent();
    auto at = nonTargetName.empty() || !above ? std::string::npos : above->name().find(nonTargetName);
    return at == std::string::npos || at == 0;
}
float USVDRPlayAnimationEvent::moment(float time) const {
    // With FPS at 30, 0.05 seconds is frame 1.5 and falls back to frame 1. The small addition
    // keeps a time that rounding left just short of a frame from dropping to the one before.
    return Force30Fps ? std::trunc(time * FPS + 1e-4f) / FPS : time;
}
void USVDRPlayAnimationEventWithSpecifiedTime::fire() {
    USVDRPlayAnimationEvent::fire();
    if (!Looping) {
        // The base class has just set length to the longest clip or particle. With 4 seconds,
        // startTime 1 and stopTime 3 leave 2; stopTime 0 leaves 3. A start beyond the end gives 0.
        length = std::max((stopTime > 0 ? std::min(stopTime, length) : length) - startTime, 0.0f);
        return;
    }
    // Looping fills the rest of the timeline: an event at 4 of 10 seconds lasts 6.
    length = std::max(timeline()->duration() - at, 0.0f);
    for (auto& clips : playing_) {
        auto clip = clips->current();
        // The undo looks the state up by name, because another clip may be the current one by
        // then.
        untilDeviceEnds([clips, name = clip->name, before = clip->wrapMode] {
            if (auto state = clips ? clips->state(name) : nullptr) state->wrapMode = before;
        });
        clip->wrapMode = WrapMode::Loop;
    }
    for (auto particles : target()->allBelow<ParticleSystem>(false)) {
        untilDeviceEnds([particles = Ptr(particles), before = particles->isLooping] {
            if (particles) particles->isLooping = before;
        });
        particles->isLooping = true;
    }
}
void USVDRTargetEffectSwitchEvent::fire() {
    auto record = this->record();
    bool isOn = effectSwitch == EffectSwitch::On;
    for (int32_t id : record ? record->getTargetIds() : Ids::empty()) {
        auto struck = performance()->getServantActor(id);
        // Whoever plays the device is left alone, even if the record lists him as a target.
        if (!struck || struck == actor()) continue;
        for (auto particles : struck->gameObject().allBelow<ParticleSystem>()) {
            auto& object = particles->gameObject();
            untilDeviceEnds(
                [particles = Ptr(particles), wasActive = object.isActive(), wasOn = particles->isPlaying()] {
                    if (!particles) return;
                    particles->gameObject().isActive(wasActive);
                    if (wasOn) particles->play(false);
                });
            // SwitchParticle with On also activates the object before playing; with Off it only
            // stops the particles and leaves the object as it is.
            if (switchType == SwitchType::SwitchActive || isOn) object.isActive(isOn);
            if (switchType == SwitchType::SwitchParticle) isOn ? particles->play(false) : particles->stop(false);
        }
    }
}
void USVDRSwitchNodesWhenMiss::fire() {
    auto asked = functions(functionlist);
    if (asked.listed == 0) return;
    auto show = [this](GameObject& object, bool isShown) {
        untilDeviceEnds([object = Ptr(&object), before = object.isActive()] {
            if (object) object->isActive(before);
        });
        object.isActive(isShown);
    };
    bool hasMissed = asked.missed > 0;
    // If the record tells of the listed functions, switchingFlg says which outcome shows the
    // target: true for a miss, false for none. If it tells of none, noBuffFlg alone decides.
    show(*target(), asked.told > 0 ? hasMissed == switchingFlg : !noBuffFlg);
    // After functions that were told of and didn't miss, the track's object stays untouched. A
    // miss hides it; with nothing told it is shown unless noBuffFlg is set.
    if (hasMissed || asked.told == 0) show(track()->gameObject(), !hasMissed && !noBuffFlg); // what else it would do
}
}
