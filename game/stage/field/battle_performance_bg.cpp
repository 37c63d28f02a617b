/*
 * Changes the ground of the battle, one request after the other. changeBg() puts a request in
 * line, next() takes the first, and change() darkens the light, loads, swaps the objects, answers
 * and calls next() again. Before a ground goes, the clips of its marked parts are remembered under
 * its path, and place() gives them back when it returns; the save data of an interrupted battle go
 * through the same memory. loaded_ has one path for each load that was begun, and each of them has
 * to be released once.
 */
#include "game/stage/field/battle_performance_bg.h"
#include "engine/core/answer.h"
#include "engine/core/value.h"
#include "engine/scene/clip_player.h"
#include "engine/view/light.h"
#include "engine/view/texture.h"
#include "game/assets/asset_manager.h"
#include "game/common/ui/fetch_pictures.h"
#include "game/effect/grab_pass.h"
#include "game/masterdata/script.h"
#include "game/stage/field/battle_action_camera.h"

namespace game {
FIELDS(BattleBgComponent, isRecAnimation, motionKey, isLoadEndPlay, isCutNodeNoble)
CALLABLE(BattleBgComponent, shakeCamera, playCameraAnimation)
FIELDS(BattlePerformanceBg, bgRoot, bgRootCamera, actionCamera, debuglist)

// ---- one part
void BattleBgComponent::playAnimation(const std::string& animName, float timeline) {
    auto player = get<ClipPlayer>();
    auto clip = player ? player->state(animName) : nullptr;
    if (!clip) return;
    player->play(animName);
    // Set after play(), and sampled at once, so that a part taken up again at 3.5 seconds shows
    // that pose immediately.
    clip->time = timeline;
    player->sample();
}
void BattleBgComponent::playLoadEndAnimation() {
    // A clip that already runs, perhaps from a remembered time, isn't started over.
    if (auto player = get<ClipPlayer>(); player && !player->isPlaying()) player->play();
}
BattleBgComponent::SaveData BattleBgComponent::getSaveData() const {
    auto player = get<ClipPlayer>();
    auto clip = player && player->isPlaying() ? player->current() : nullptr;
    // A part that stands still gives an empty state, without a clip name.
    return clip ? SaveData{clip->name, clip->time} : SaveData{};
}
void BattleBgComponent::shakeCamera(float power) {
    // A power of 2 shakes the camera over a full width of 0.2 in x and y, for one second.
    if (actionCamera) actionCamera->ShakePosition(0.1f * power, 0.1f * power, 0, 1);
}
void BattleBgComponent::playCameraAnimation(const std::string& name) {
    if (actionCamera) actionCamera->playCameraAnimation(name);
}

// ---- what stands there
std::vector<BattleBgComponent*> BattlePerformanceBg::getBattleBgComponents(bool includeInactive) const {
    std::vector<BattleBgComponent*> all;
    for (auto top : {bgobject.get(), frontobject.get()}) {
        auto parts = top ? top->allBelow<BattleBgComponent>(includeInactive) : std::vector<BattleBgComponent*>();
        all.insert(all.end(), parts.begin(), parts.end());
    }
    return all;
}
void BattlePerformanceBg::playAnimation(const std::string& key, const std::string& animName, float timeline) {
    for (auto part : getBattleBgComponents(false)) {
        if (part->checkKey(key)) part->playAnimation(animName, timeline);
    }
}
void BattlePerformanceBg::playLoadEndAnimation() {
    for (auto part : getBattleBgComponents(false)) {
        if (part->isLoadEndPlay) part->playLoadEndAnimation();
    }
}
void BattlePerformanceBg::setCutNodeNoble(bool flg) {
    // Inactive parts are asked too, because the ones meant here may be switched off at the moment.
    for (auto part : getBattleBgComponents(true)) {
        if (part->isCutNodeNoble) part->setCutNodeNoble(flg);
    }
}
Texture* BattlePerformanceBg::GetShadowTexture(int32_t shadowId) const {
    // The shadow comes from the entry of the present ground, so there is none before the first or
    // after remove().
    return BgAssetData ? BgAssetData->GetObject<Texture>("shadow_" + std::to_string(shadowId)) : nullptr;
}

// ---- changing it
void BattlePerformanceBg::loadBg(int32_t no, int32_t tp) {
    if (no != 0) changeBg({.bgNo = no, .tp = tp, .changeDirect = true});
}
void BattlePerformanceBg::reloadBg(int32_t& no, int32_t& tp) {
    // Tells the caller which ground it is. After setSaveData() these are the saved numbers, so
    // this call brings the saved ground back.
    no = loadbgno;
    tp = loadbgType;
    loadBg(no, tp);
}
void BattlePerformanceBg::changeBg(BgInfo info) {
    waiting_.push_back(std::move(info));
    // While a change runs, the request just waits in line; the end of that change calls next().
    if (!isLoading_) next();
}
void BattlePerformanceBg::next() {
    isLoading_ = !waiting_.empty();
    if (!isLoading_) return;
    auto info = std::move(waiting_.front());
    waiting_.pop_front();
    // Copied before info is moved away: if the task can't be started, the caller still has to get
    // his answer.
    auto answer = info.callback;
    if (run(change(std::move(info))) != 0) return;
    isLoading_ = false; // nobody sees it
    Call(answer);
}
Task BattlePerformanceBg::change(BgInfo info) {
    auto light = SceneLight::ambient();
    Colour black{0, 0, 0, 1};
    if (!info.changeDirect) co_await fade(light, black);
    auto path = GetAssetPass(info.bgNo);
    bool isOnItsWay = false;
    // The task waits here for the entry. isOnItsWay tells whether a load was really begun, and
    // only then is a release owed.
    auto entry =
        co_await answer<Ref<AssetData>>([&](auto tell) { isOnItsWay = AssetManager::loadAssetStorage(path, tell); });
    if (isOnItsWay) loaded_.push_back(path);
    bool isShown = entry && seedOf(*entry, "bg", info.tp);
    // The type is set to 1 inside the call and stays so in info for the steps below. If that isn't
    // there either, the old ground remains, and the answer still comes.
    if (entry && !isShown) isShown = seedOf(*entry, "bg", info.tp = 1); // of an unknown type the first one
    if (isShown) {
        // The pictures are fetched while the old ground still stands, so the new one doesn't
        // appear without them.
        co_await fetchPictures({seedOf(*entry, "bg", info.tp), seedOf(*entry, "front", info.tp)});
        loadbgno = info.bgNo;
        loadbgType = info.tp;
        // Must come before nowPath_ changes, because remove() files the clips of the old ground
        // under that path.
        remove();
        nowPath_ = path;
        place(entry, info);
    }
    // A direct change ends in white light; a faded one returns to the light that was there when it
    // began.
    if (info.changeDirect)
        SceneLight::ambient(Colour(1));
    else
        co_await fade(black, light);
    // isLoading_ is still true here, so a changeBg() made by the callback joins the line, and
    // next() takes it up.
    callOnce(info.callback);
    next();
}
Task BattlePerformanceBg::fade(Colour from, Colour to) {
    double begin = world().clock.time;
    for (float part = 0; part < 1; co_await nextFrame()) {
        // Limited to 1, so the last round sets exactly the colour `to`, however long the frame
        // was.
        part = std::min(float(world().clock.time - begin) / FADE_TIME, 1.0f);
        SceneLight::ambient(glm::mix(from, to, part));
    }
}
GameObject* BattlePerformanceBg::seedOf(AssetData& data, const std::string& prefix, int32_t tp) {
    // Type 2 looks for "bg2" and then "bg"; type 0 looks for "bg" and then "bg0".
    auto seed = data.GetObject<GameObject>(tp < 1 ? prefix : prefix + std::to_string(tp));
    return seed ? seed : data.GetObject<GameObject>(tp < 1 ? prefix + "0" : prefix);
}
void BattlePerformanceBg::place(const Ref<AssetData>& data, const BgInfo& info) {
    BgAssetData = data;
    // What the camera carries is only seen while a treasure device plays; at other times a ground stands still.
    bool isCarried = info.parentCamera && bgRootCamera && bgRootCamera->isShown();
    bgobject = createObject(seedOf(*data, "bg", info.tp), isCarried ? bgRootCamera : bgRoot);
    frontobject = createObject(seedOf(*data, "front", info.tp), bgRootCamera);
    for (auto object : {bgobject.get(), frontobject.get()}) {
        if (!object) continue;
        object->localPosition(info.pos);
        // What hangs on the camera takes its rotation relative to it. A ground that stands still
        // is set straight in world space, whatever its parent's rotation.
        if (object == frontobject.get() || isCarried)
            object->localEulerAngles(info.rot);
        else
            object->eulerAngles({});
    }
    Pass::SetState(bgobject); // water mirrors what the camera sees
    auto& states = historyBgState[nowPath_];
    for (auto part : getBattleBgComponents(false)) {
        part->setActionCamera(actionCamera);
        // States are found by the name of the part's object, so renaming that object loses its
        // place in the clip.
        auto before = states.find(part->gameObject().name());
        if (part->isRecAnimation && before != states.end()) part->loadSaveData(before->second);
    }
}
void BattlePerformanceBg::remember() {
    // Without a ground there is nothing to read, and clearing would wipe what is kept under
    // nowPath_, for instance when remove() is called twice.
    if (!bgobject && !frontobject) return;
    auto& states = historyBgState[nowPath_];
    states.clear();
    for (auto part : getBattleBgComponents(false)) {
        if (part->isRecAnimation) states[part->gameObject().name()] = part->getSaveData();
    }
}
void BattlePerformanceBg::remove() {
    remember();
    // A camera clip begun for the old ground must not go on moving the rig over the new one.
    if (actionCamera && (bgobject || frontobject)) actionCamera->stopCameraAnimation();
    destroy(std::exchange(bgobject, nullptr).get());
    destroy(std::exchange(frontobject, nullptr).get());
    BgAssetData = nullptr;
}

// ---- giving it back
std::vector<std::string> BattlePerformanceBg::getChangeBgList() const { return script::split(debuglist, ','); }
void BattlePerformanceBg::ReleaseBg() {
    remove();
    // Gives back one load of the present ground, if it was loaded here. Other entries, and further
    // loads of the same path, stay until ReleaseChangeBgAssets().
    if (auto own = std::ranges::find(loaded_, nowPath_); own != loaded_.end()) {
        AssetManager::releaseAssetStorage(*own);
        loaded_.erase(own);
    }
}
void BattlePerformanceBg::ReleaseChangeBgAssets() {
    auto kept = std::vector<std::string>();
    for (auto& path : std::exchange(loaded_, {})) {
        // With A, B and A loaded and A standing there, the first A is kept, and B and the second A
        // are released.
        if (path == nowPath_ && kept.empty())
            kept.push_back(path); // it still stands there
        else
            AssetManager::releaseAssetStorage(path);
    }
    loaded_ = std::move(kept);
}

// ---- an interrupted battle
Value BattlePerformanceBg::getSaveData() {
    // Brings the memory up to this moment; otherwise it would hold the clips as they were when
    // this ground was last left.
    remember();
    auto parts = std::vector<Value>();
    for (auto& [name, state] : historyBgState[nowPath_]) {
        auto clip = Value::dictionary({{"animName", state.animName}, {"timeline", double(state.timeline)}});
        parts.push_back(Value::dictionary({{"bgCompName", name}, {"bgCompData", clip}}));
    }
    return Value::dictionary({{"bgName", nowPath_},
                              {"bgNo", loadbgno},
                              {"bgTp", loadbgType},
                              {"compSaveDataList", Value::array(std::move(parts))}});
}
void BattlePerformanceBg::setSaveData(const Value& saved) {
    auto no = saved.find("bgNo"), type = saved.find("bgTp"), name = saved.find("bgName"),
         parts = saved.find("compSaveDataList");
    // Number and type are needed for anything at all; without name or parts the ground comes back,
    // but its clips begin anew. Nothing is built here: that takes a reloadBg() afterwards.
    if (!no || !type) return;
    loadbgno = int32_t(no->asInt());
    loadbgType = int32_t(type->asInt());
    if (!name || !parts) return;
    auto& states = historyBgState[name->asText()];
    for (auto& part : parts->items()) {
        auto& clip = part["bgCompData"];
        BattleBgComponent::SaveData state{clip["animName"].asText(), float(clip["timeline"].asDouble())};
        // Waits under the saved path until place() builds that ground. A state already kept for
        // the same part is left as it is.
        states.emplace(part["bgCompName"].asText(), state);
    }
}
}
