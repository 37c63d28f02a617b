#pragma once
// Drives the clips of a battle model, and shows those of its parts that belong to one stage of its looks.
//
// Clips are asked for by their common names ("wait", "attack_a"); a model may carry its own for a stage. The component
// steps them by itself: its time scale freezes or hurries the model, poses stand on a grid of 30 frames a second, and
// at its time each mark of the model's event text calls OnEvent with its tag. When a clip that plays once is over,
// Complete gets its common name, one frame later. Of a clip that the model lacks it hears at once, and what plays goes
// on.
//
// A part named "prefabn_NAME_level_1_3" stands for an effect of the model's own entry, which is there at these stages
// and while its part is scaled to more than nothing.
//
// The event text has a line for each clip and stage: stage, clip, then frame, tag and a value for each mark.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/voice.h"
#include <map>

namespace engine {
class Clip;
class ClipPlayer;
class Material;
class Renderer;
}
namespace game {
class BillBoard;

class BattleFBXComponent : public BaseMonoBehaviour {
public:
    using onEventDelegate = std::function<void(const std::string&)>;
    struct AnimEvent {
        float time = 0; // seconds
        std::string tag, param;
    };
    static inline bool EnableEvent = true; // one switch for all models: off while a treasure device plays
    static constexpr float animFps = 30;
    static constexpr const char* levelMarker = "_level";

    onEventDelegate OnEvent, Complete;
    std::string animename; // plays when the object is shown, if it is one of the waits
    bool isAutoPlay = false;

    GameObject* RootTransform() const { return rootTransform; }
    void RootTransform(GameObject* root); // the model
    void loadAnimationEvents(const std::string& data, int32_t svtId, int32_t level);
    void SetEvolutionLevel(int32_t svtId, int32_t limitcount);         // which parts are seen
    void ChangeActorLimitCount();                                      // the actor's own looks again
    static bool isOfLevel(const std::string& partName, int32_t level); // "body_level_1_3" is seen at the stages 1 and 3

    // ---- effects that belong to its parts
    GameObject* GetPrefabNode(const std::string& name) const; // by the effect's own name
    void SetConnectPrefabNode(const std::string& name, bool isConnect);
    void SetConnectPrefabNode(GameObject* effect, bool isConnect); // with the model, or beside it on the field
    void SetActiveActorEffectFromNodeName(const std::string& nodeName, bool isActive);
    void SetActiveActorEffectFromEffectName(const std::string& effectName, bool isActive); // all whose name has it
    void SetActiveActorEffectAll(bool isActive) { SetActiveActorEffectFromEffectName("", isActive); }
    void stopParticle();
    void changeActiveEffect(bool active); // the light behind its weapon

    // ---- values of its materials for a while; those of before come back
    bool IsYTransparenceShader() const;
    void SetTempShaderFloatProperty(float value, const std::string& propertyName);
    void RevertShaderFloatProperty();

    // ---- clips
    bool playAnimation(const std::string& filename); // false: there is no such clip
    bool playAnimationTimeline(const std::string& filename, const std::string& startEvent,
                               const std::string& stopEvent);
    void playAnimationFromTag(const std::string& animname, const std::string& tag);
    void AnimUpdate(float deltaTime);
    void showAt(float seconds); // the present clip's pose of that moment, where it stays; no mark is told
    void stopAnimation() { isStop = true; }
    void stopAnimationCheck() { stop("AnimationCheck"); } // Complete isn't told any more
    void setTimeScale(float scale) { timescale = scale; }
    float GetCurrentTimeScale() const { return timescale; }
    void setCurrentAnimTime(float time) { currentAnimTime = time; }
    const std::string& CurrentAnimName() const { return currentAnimName; }
    const std::string& CurrentCommonAnimName() const { return currentCommonAnimName; }
    float CurrentAnimTime() const { return currentAnimTime; }
    bool hasMark(const std::string& tag) const; // the present clip
    float getLength() const;                    // of the same
    bool isPlaying() const;
    bool checkAnimation(const std::string& filename) const;                      // the model has it
    float getTagTime(const std::string& animname, const std::string& tag) const; // 0: no such mark
    std::string GetRealAnimName(const std::string& targetName) const;
    void SetWrapMode(const std::string& animName, int32_t wrapMode);
    void SetTempDefaultAnimation(const std::string& updateAnimName);
    void RevertDefaultAnimation();
    void OnAnimEvent(const std::string& event); // a mark in the clip itself: "tag:value"

    void wake() override;
    void start() override;
    void enable() override;
    void update() override;
    COMPONENT(BattleFBXComponent)

private:
    struct SavedValue {
        Ptr<Material> material;
        std::string property;
        float value;
    };
    void makePrefabNode(GameObject& part, int32_t svtId, int32_t limitcount);
    void aimItems();
    std::vector<Ptr<Material>> materials() const;
    void gatherEvents(const Clip& clip);
    bool fireEvents(float step); // false: somebody started another clip
    Task AnimationCheck(std::string missing);
    std::map<std::string, std::string> RealAnimNames, CommonAnimNames;
    std::array<std::vector<AnimEvent>, AnimationList::Count> eventlist;
    std::vector<AnimEvent> events_; // of the present clip, by time
    Ptr<GameObject> rootTransform;
    Ptr<ClipPlayer> player_;
    Ptr<BillBoard> billBoard;
    std::vector<Ptr<Renderer>> renderers_;
    std::map<std::string, Ptr<GameObject>> actorEffectDict; // by the part's name
    std::vector<SavedValue> tempMaterialPropertyDict;
    std::string currentAnimName, currentCommonAnimName, savedDefault_;
    float timescale = 1, currentAnimTime = 0;
    size_t currentEventIndex = 0;
    bool isDirty = false, isStop = false;
};
}
