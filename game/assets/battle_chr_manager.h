#pragma once
// Looks at a battle character's model outside a battle: one stage of its looks at a time, with the events of its clips.
//
// The events are a text with a line for each clip and stage: `#`, stage, clip, then frame, key and value for each
// event, at 30 frames a second. At its time an event calls OnAnimEvent("key:value") on the model.
#include "engine/core/object.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleChrManager : public SingletonMonoBehaviour<BattleChrManager> {
public:
    static constexpr float animFps = 30;
    static constexpr const char* levelMarker = "_level";
    Ptr<GameObject> rootTransform, mayaPrefab; // the model's place, and the model to copy there

    // Of parts whose names end in stages, "body_level1_2", those of this stage are seen.
    static void SetEvolutionLevel(GameObject* gameObject, int32_t level);
    static void AttachAnimationEvents(GameObject* gameObject, const std::string& data, const std::string& servantName,
                                      int32_t level);
    void start() override;
    COMPONENT(BattleChrManager)
};

class BattleChrControl : public Component { // passes a model's events on
public:
    Ptr<GameObject> targetObject;
    void setTarget(GameObject* obj) { targetObject = obj; }
    void OnAnimEvent(const std::string& event);
    COMPONENT(BattleChrControl)
};

struct FBXAnimclips { // the same for models that ship with the program
    static constexpr float animFps = BattleChrManager::animFps;
    static void loadAnimationEvents(int32_t svtId, int32_t level);
    static void inAttachAnimationEvents(GameObject* gameObject, const std::string& data, int32_t level);
};
}
