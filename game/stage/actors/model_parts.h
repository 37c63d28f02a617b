#pragma once
// Small components for parts of battle models and for effects that hang on them. Their templates set them up.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class ParticleSystem;
}
namespace game {
class BattleNoSynchroAnime : public Component { // copies of one model don't move in step
public:
    void start() override;
    COMPONENT(BattleNoSynchroAnime)
};

// An effect's particles come out of the body of the model that it hangs on, also after it has moved to another one.
class BattleActorEffectMesh : public Component {
public:
    enum class MeshType : int32_t { SkinnedMesh, StaticMesh };
    WiredList<ParticleSystem> particles{0};
    MeshType type = MeshType::SkinnedMesh;
    std::string topNodeName = "chr(Clone)", meshObjName; // the model, and a part of it: the first when it is empty
    void update() override;
    COMPONENT(BattleActorEffectMesh)

private:
    Ptr<GameObject> hangsOn_;
};

class BattleActorNodeLookAt : public Component { // keeps its object turned one way, or to a target
public:
    enum class Type : int32_t { WorldLook, TargetLook };
    Type type = Type::WorldLook;
    Vec3 lookWorldVec{}; // degrees
    Ptr<GameObject> lookTargetObj;
    float speed = 8; // so many parts of the way are done in a second
    void lateUpdate() override;
    COMPONENT(BattleActorNodeLookAt)
};
}
