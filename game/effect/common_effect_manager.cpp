/*
 * Creates effects below a parent and finds them again by name among its direct children. A loader
 * object stands in for an effect while its entry loads; then EndLoad puts the effect in its place,
 * hands the entry over and destroys the loader. Searches therefore treat loaders and effects
 * alike. Who must release an entry is decided by isEnable: set, it is the loader's duty, cleared,
 * it has been released or belongs to the effect. Skin effects come from one shared entry that the
 * manager keeps.
 */
#include "game/effect/common_effect_manager.h"
#include "engine/core/tell_each.h"
#include "engine/view/widget.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/masterdata/tables/servant/servant_comment.h"

namespace game {
FIELDS(CommonEffectManager)
FIELDS(CommonEffectLoadComponent, effectName)

std::string CommonEffectManager::GetAssetName(Name effectName) {
    // The position in one list is the index in the other; a name that isn't a test effect gives
    // the list's size and keeps its own path.
    auto test = size_t(std::ranges::find(testEffects, effectName) - testEffects.begin());
    auto manager = test < testEffects.size() ? getInstance() : nullptr;
    bool isTried = manager && !manager->testEffectPrefabs[test].empty();
    return effectAssetStoragePath + (isTried ? manager->testEffectPrefabs[test] : effectName);
}
void CommonEffectManager::SetTestEffectPrefab(size_t test, Name effectName) {
    if (auto manager = getInstance()) manager->testEffectPrefabs.at(test) = effectName;
}
// The first number is w, so the default turns nothing. The others are half turns about y, x and z;
// the one about y takes x to -x and so swaps left and right, and FULL equals the other two one
// after the other.
Rotation CommonEffectManager::GetFlipQuaternion(FlipKind flip) {
    switch (flip) {
    case FlipKind::HORIZONTAL: return Rotation(0, 0, 1, 0);
    case FlipKind::VERTICAL: return Rotation(0, 1, 0, 0);
    case FlipKind::FULL: return Rotation(0, 0, 0, 1);
    default: return Rotation(1, 0, 0, 0);
    }
}

// ---- creating
void CommonEffectManager::Create(GameObject* parent, Name effectName, Options options, LoadEndHandler callback) {
    if (!parent) {
        if (callback) callback(nullptr);
        return;
    }
    auto& loader = parent->addChild("EffectLoad");
    // EndLoad reads the place from the loader, not from the options.
    loader.localPosition(options.pos);
    auto name = effectName == "Talk/communicationCharaEffect" ? "Talk/bit_talk_10" : effectName;
    loader.add<CommonEffectLoadComponent>().Init(GetAssetName(name), std::move(options), std::move(callback));
}
// Gives nullptr when there is no seed or no copy. The effect isn't begun yet: the caller must
// still call Init, which also decides who holds the asset.
static CommonEffectComponent* place(GameObject* parent, GameObject* seed, Vec3 pos,
                                    CommonEffectManager::FlipKind flip) {
    auto object = seed ? createObject(seed, parent) : nullptr;
    if (!object) return nullptr;
    object->localPosition(pos);
    object->localRotation(CommonEffectManager::GetFlipQuaternion(flip));
    object->localScale(seed->localScale());
    return &object->ensure<CommonEffectComponent>();
}
CommonEffectComponent* CommonEffectManager::Create(GameObject* parent, Name effectName, GameObject* seed,
                                                   Options options) {
    auto effect = place(parent, seed, options.pos, options.flip);
    // Begun by name only, so the effect holds no entry; whoever brought the seed must keep it
    // loaded.
    if (effect) effect->Init(GetAssetName(effectName), options.isSkip, false);
    return effect;
}
CommonEffectComponent* CommonEffectManager::Create(GameObject* parent, const Ref<AssetData>& data, GameObject* seed,
                                                   Options options) {
    auto effect = place(parent, seed, options.pos, options.flip);
    // Here the effect takes the entry and releases it when it is destroyed.
    if (effect) effect->Init(data, options.isSkip, false);
    return effect;
}

// ---- the effects below an object
namespace {
// At least one of the two is set. Code that uses it asks for the loader first.
struct Child {
    CommonEffectLoadComponent* loader;
    CommonEffectComponent* effect;
};
// A list of its own, so callers may destroy the objects while they go through it. An empty name
// stands for all effects and loaders.
std::vector<Child> childrenOf(GameObject* parent, const std::string& effectName = {}) {
    std::vector<Child> found;
    if (!parent) return found;
    auto asked = CommonEffectManager::GetAssetName(effectName);
    for (auto object : parent->children()) {
        Child child{object->get<CommonEffectLoadComponent>(), object->get<CommonEffectComponent>()};
        if (!child.loader && !child.effect) continue;
        if (effectName.empty() || (child.loader ? child.loader->EffectName() : child.effect->EffectName()) == asked)
            found.push_back(child);
    }
    return found;
}
}
std::vector<CommonEffectComponent*> CommonEffectManager::Get(GameObject* parent) {
    std::vector<CommonEffectComponent*> effects;
    for (auto& child : childrenOf(parent)) {
        if (child.effect) effects.push_back(child.effect);
    }
    return effects;
}
bool CommonEffectManager::IsBusy(GameObject* parent, Name effectName) {
    return !childrenOf(parent, effectName).empty();
}
bool CommonEffectManager::IsStart(GameObject* parent, Name effectName) {
    // A loader still there means not started. all_of is true for an empty list, so an effect that
    // isn't there counts as started.
    return std::ranges::all_of(childrenOf(parent, effectName),
                               [](auto& child) { return !child.loader && child.effect->IsStart(); });
}
void CommonEffectManager::Resume(GameObject* parent, Name effectName, bool isSkip) {
    for (auto& child : childrenOf(parent, effectName))
        child.loader ? child.loader->Resume(isSkip) : child.effect->Resume(isSkip);
}
// False when a loader was left to go on: that happens with neither isSkip nor isLoadStop, and the
// caller has to ask again. An effect that has begun plays to its end, or goes at once with isSkip.
bool CommonEffectManager::Stop(GameObject* parent, Name effectName, bool isSkip, bool isLoadStop) {
    bool isDone = true;
    for (auto& child : childrenOf(parent, effectName)) {
        if (child.loader && (isSkip || isLoadStop))
            child.loader->Stop();
        else if (child.loader)
            isDone = false;
        else if (isSkip)
            destroy(&child.effect->gameObject());
        else
            child.effect->Stop(true);
    }
    return isDone;
}
void CommonEffectManager::Destroy(GameObject* parent, Name effectName) {
    // A loader destroyed like this releases its entry but doesn't tell its callbacks; its own Stop
    // does.
    for (auto& child : childrenOf(parent, effectName))
        destroy(child.loader ? &child.loader->gameObject() : &child.effect->gameObject());
}

// ---- loading
void CommonEffectLoadComponent::wake() {
    // For a loader from a layout, whose field is filled. One added by Create has no name yet and
    // waits for Init.
    if (!effectName.empty()) Init(effectName);
}
void CommonEffectLoadComponent::Init(const std::string& filename, Options wanted, LoadEndHandler callback) {
    options = std::move(wanted);
    if (callback) loadCallback.push_back(callback);
    // Still loading: the new callback joins the others and the new options count when the entry
    // arrives.
    if (isInit && isEnable) return;
    if (!isInit) Init(filename);
    if (!isInit && callback) callback(nullptr); // there is no such effect
}
void CommonEffectLoadComponent::Init(const std::string& filename) {
    if (isInit) return;
    // Set before the entry is asked for: EndLoad ignores an answer while isEnable is off, even one
    // that comes during the call.
    isInit = isEnable = true;
    effectName = filename;
    gameObject().name("EffectLoad(" + filename + ")");
    if (AssetManager::loadAssetStorage(filename, whileAlive([this](const Ref<AssetData>& data) { EndLoad(data); })))
        return;
    // Nothing was loaded, so destroyed() must have nothing to release; isInit tells the caller
    // that it failed.
    isInit = isEnable = false;
    destroy(&gameObject());
}
void CommonEffectLoadComponent::EndLoad(const Ref<AssetData>& data) {
    // Stopped in the meantime, and the entry is released already.
    if (!isEnable) return;
    auto parent = gameObject().parent();
    auto seed = data ? data->GetObject<GameObject>() : nullptr;
    auto effect = parent ? place(parent, seed, gameObject().localPosition(), options.flip) : nullptr;
    if (!effect) {
        Stop(); // the entry holds no effect
        return;
    }
    // Both scales count: a seed at 2 below a loader at 0.5 ends at 1.
    effect->gameObject().localScale(seed->localScale() * gameObject().localScale());
    isEnable = false; // the effect holds the entry from here on
    effect->Init(data, options.isSkip, options.isPause);
    if (options.param) effect->SetParam(options.param);
    // Last, so callbacks get an effect that has begun and knows its parameters.
    tell(effect);
    destroy(&gameObject());
}
void CommonEffectLoadComponent::tell(CommonEffectComponent* effect) {
    // The list is emptied first, so no callback is told twice, even if one of them leads back
    // here.
    tellEach(std::exchange(loadCallback, {}), effect);
}
void CommonEffectLoadComponent::Resume(bool isSkip) {
    // Loading goes on as before; EndLoad passes these to the effect.
    options.isSkip = isSkip;
    options.isPause = false;
}
bool CommonEffectLoadComponent::Stop() {
    // Taken and cleared in one step: a second Stop, or destroyed() after this one, doesn't release
    // the entry again.
    if (!std::exchange(isEnable, false)) return false;
    AssetManager::releaseAssetStorage(effectName);
    tell(nullptr);
    destroy(&gameObject());
    return true;
}
void CommonEffectLoadComponent::destroyed() {
    // For a loader that goes while it loads, for example along with its parent.
    if (std::exchange(isEnable, false)) AssetManager::releaseAssetStorage(effectName);
}

// ---- the menus' own
void CommonEffectManager::LoadSkinEffects(Callback callback) {
    // Entries are numbered from one above the flag, so flag 0 loads number 1. Without a manager
    // the callback comes at once and nothing is loaded.
    if (auto manager = Instance())
        manager->skinEffects.loadOrTell(
            {formatText(skinEffectAssetStoragePath, ServantCommentManager::GetUiFlag() + 1)}, callback);
    else if (callback)
        callback();
}
bool CommonEffectManager::IsLoadedSkinData() {
    auto manager = Instance();
    return manager && manager->skinEffects.entry();
}
void CommonEffectManager::ReleaseSkinEffects() {
    auto manager = getInstance();
    // A load under way is left alone; only a finished one is released.
    if (manager && !manager->skinEffects.isLoading()) manager->skinEffects.release();
}
void CommonEffectManager::SetSkinEffects(const Names& effects, GameObject* parent, bool doSetDepthZero) {
    for (auto& name : effects) {
        auto object = SetSkinEffect(name, parent);
        auto widget = object && doSetDepthZero ? object->getBelow<Widget>() : nullptr;
        if (widget) widget->depth(0);
    }
}
GameObject* CommonEffectManager::SetSkinEffect(Name effect, GameObject* parent) {
    auto manager = Instance();
    // Seeds are there only once LoadSkinEffects has finished, so it must come first.
    auto seed = manager && manager->skinEffects.entry() && parent
                    ? manager->skinEffects.entry()->GetObject<GameObject>(effect)
                    : nullptr;
    auto object = createObject(seed, parent);
    if (!object) return nullptr;
    SafeSetParent(object, parent);
    // The copy is shown even if its seed was kept inactive.
    object->isActive(true);
    return object;
}
}
