#pragma once
// What the header's event panels share: tables, pictures, bundles, and what the hub shows behind them.
#include "engine/core/curve.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_data.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"

namespace game {
struct WarEntity;

inline Ref<EventDetailEntity> eventDetailOf(int32_t eventId) {
    return table<EventDetailMaster>().getEntityFromId(eventId);
}

// A picture of the event atlases at its own size; without one the sprite is disabled. False: there is none.
bool showEventPicture(Sprite* sprite, const std::string& name);
void setEventPicture(Sprite* sprite, const std::string& name); // keeps the sprite's size; nothing for no sprite

// Loads an entry once into `slot` and calls back, at once when it is there or can't be had.
void loadOnce(Ref<AssetData>& slot, const std::string& name, Component& owner, Callback callback);
void release(Ref<AssetData>& slot);

// A copy of a bundle's template below `parent`, at local scale 1; nothing without the bundle or the template.
GameObject* copyFrom(const Ref<AssetData>& bundle, const std::string& name, GameObject* parent);
template<class T> T* copyOf(const Ref<AssetData>& bundle, const std::string& name, GameObject* parent) {
    auto object = copyFrom(bundle, name, parent);
    return object ? object->getBelow<T>() : nullptr;
}

// Moves or fades an object; the callback runs at its end. On a hidden object, which would wait for ever, all is done
// at once.
void slide(GameObject& object, Vec3 from, Vec3 to, float time, Ease ease, Callback callback = {});
void fade(GameObject& object, float from, float to, float time, Ease ease, Callback callback = {});

// Runs the clip of that name on whichever player the object has; false when there is none.
bool playClip(GameObject* object, const std::string& name);
bool isClipPlaying(const GameObject* object);

// A tap on what the hub's header tells of an event leads to the event's screen, which explains it.
void openEventScreen(int32_t eventId);
void takeTapsOnHub(GameObject& panel); // on any other screen its plates are there to be read

// Removes what a Ptr holds, and empties it.
void discard(GameObject& object); // its place in a grid is free at once
template<class T> void removeObject(Ptr<T>& held) {
    if constexpr (std::is_same_v<T, GameObject>) {
        if (held) discard(*held);
    } else if (held) {
        discard(held->gameObject());
    }
    held = nullptr;
}

// The hub's map, when it is what the player sees.
struct ShownMap {
    static bool isShown();
    static bool isFree();        // and nothing lies over its places
    static Ref<WarEntity> war(); // nothing without one
    static int32_t warId();
    static int32_t mapId();
    static Ref<AssetData> effects();     // of the war's events, such as a boss that falls
    static Ref<AssetData> raceEffects(); // these two: of a race
    static Ref<AssetData> infoTemplates();
    static void isCheckingExpiration(bool isOn); // whether it looks for news by itself
};
}
