/*
 * Gives the header's event panels their shared tools: pictures, bundle loading, copies of
 * templates, tweens, clips and a view of the hub's map. A panel usually fills a slot with
 * loadOnce, makes objects from it with copyFrom, moves them with slide or fade, and ends with
 * removeObject and release. The helpers hold no state of their own; slots and objects belong to
 * the caller. Callbacks also run when there is nothing to load or to animate, so a chain of steps
 * does not stall.
 */
#include "game/header/event_help.h"
#include "engine/core/log.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/button.h"
#include "engine/view/collider.h"
#include "engine/view/grid.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/header/title_info_control.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/war.h"
#include "game/scenes/meridel_scene_manager.h"

namespace game {
bool showEventPicture(Sprite* sprite, const std::string& name) {
    if (!sprite) return false;
    bool isThere = AtlasManager::SetEventUI(sprite, name);
    sprite->isEnabled(isThere);
    if (isThere) sprite->makePixelPerfect();
    return isThere;
}
void setEventPicture(Sprite* sprite, const std::string& name) {
    if (sprite) AtlasManager::SetEventUI(sprite, name);
}

void loadOnce(Ref<AssetData>& slot, const std::string& name, Component& owner, Callback callback) {
    if (slot && !slot->IsEmpty()) return Call(callback);
    // The slot is captured by reference and written when the load ends, so it has to live as long
    // as `owner`; a member of the owner fits.
    auto keep = owner.whileAlive([&slot, callback](const Ref<AssetData>& data) {
        if (slot && data)
            AssetManager::releaseAsset(data); // another call's load came first, and holds it
        else if (data)
            slot = data;
        Call(callback);
    });
    // An unknown entry or a refused load calls back with the slot still empty, so callers have to
    // cope with a missing bundle.
    if (!AssetManager::isExistAssetStorage(name) || !AssetManager::loadAssetStorage(name, keep)) Call(callback);
}
void release(Ref<AssetData>& slot) {
    if (slot) AssetManager::releaseAsset(slot);
    // An empty slot is what lets a later loadOnce load the entry again.
    slot = nullptr;
}

GameObject* copyFrom(const Ref<AssetData>& bundle, const std::string& name, GameObject* parent) {
    auto seed = bundle ? bundle->GetObject<GameObject>(name) : nullptr;
    if (!seed) return nullptr;
    auto& made = copy(*seed, parent);
    made.localScale({1, 1, 1});
    return &made;
}

// The start value must already be set on the object, since the tween is given only its target.
// Callbacks of an earlier tween are cleared first, so they can't run at the end of this one.
template<class T, class V> static void change(GameObject& object, V to, float time, Ease ease, Callback callback) {
    auto& tween = T::begin(object, object.isShown() ? time : 0, to);
    tween.ease = ease;
    tween.onFinished.clear();
    if (!object.isShown()) return Call(callback);
    if (callback) tween.onFinished.set(std::move(callback));
}
void slide(GameObject& object, Vec3 from, Vec3 to, float time, Ease ease, Callback callback) {
    object.localPosition(from);
    change<PositionTween>(object, to, time, ease, std::move(callback));
}
void fade(GameObject& object, float from, float to, float time, Ease ease, Callback callback) {
    alphaOf(object, from);
    change<AlphaTween>(object, to, time, ease, std::move(callback));
}

bool playClip(GameObject* object, const std::string& name) {
    auto player = object ? object->getBelow<ClipPlayer>() : nullptr;
    return player && player->play(name);
}
bool isClipPlaying(const GameObject* object) {
    auto player = object ? object->getBelow<ClipPlayer>() : nullptr;
    return player && player->isPlaying();
}

void openEventScreen(int32_t eventId) {
    if (MeridelSceneManager::checkNowScene(SceneList::Type::Terminal)) TitleInfoControl::OnClickEventBtn(eventId);
}

void takeTapsOnHub(GameObject& panel) {
    // The scene is read once, here; a panel that outlives a change of scene needs another call.
    bool isHub = MeridelSceneManager::checkNowScene(SceneList::Type::Terminal);
    for (auto plate : panel.allBelow<Button>())
        if (auto collider = plate->get<Collider>()) collider->isEnabled(isHub);
}

void discard(GameObject& object) {
    if (auto parent = object.parent(); parent && parent->get<Grid>()) {
        // Hidden before it moves up, so that it isn't seen for a moment outside its grid.
        object.isActive(false);
        object.parent(parent->parent());
    }
    destroy(&object);
}

// Null while there is no hub or it has no map, so each question below tests it again instead of
// keeping the pointer.
static ScrTerminalMap* map() {
    auto hub = TerminalSceneComponent::Instance();
    return hub ? hub->TerminalMap() : nullptr;
}
bool ShownMap::isShown() { return map() && map()->getDispRoot()->isActive(); }
bool ShownMap::isFree() { return isShown() && !map()->GetSpotMaskObj()->isActive(); }
Ref<WarEntity> ShownMap::war() { return map() ? map()->mfGetWarEnt() : nullptr; }
int32_t ShownMap::warId() {
    auto shown = war();
    return shown ? shown->id : 0;
}
int32_t ShownMap::mapId() { return map() && map()->mfGetMapEnt() ? map()->mfGetMapEnt()->id : 0; }
Ref<AssetData> ShownMap::effects() { return map() ? map()->GetAssetData() : nullptr; }
Ref<AssetData> ShownMap::raceEffects() { return map() ? map()->getMapInfoEffectAssetData() : nullptr; }
Ref<AssetData> ShownMap::infoTemplates() { return map() ? map()->getMapInfoAssetData() : nullptr; }
void ShownMap::isCheckingExpiration(bool is) {
    if (map()) map()->IsCheckExpiration(is);
}
}
