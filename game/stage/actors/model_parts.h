#pragma once
// Small components for parts of battle models and for effects that hang on them. Their templates set them up.
#include "game/common/base_mono_behaviour.h"
#include <deque>

namespace engine {
class Material;
class ParticleSystem;
class Shader;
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

// While it is on, the figure below it trails fading copies, back to where it was some steps ago.
class ChrBulr : public Component {
public:
    Ptr<GameObject> targetObj; // whose way it is; its own object's when there is none
    bool isBlurred() const { return _blur; }
    int32_t frameLag() const { return _frameLag; }
    void SetBulrFlag(bool flg);
    void SetFrameLag(int32_t value) { _frameLag = std::max(value, 0); }
    void lateUpdate() override;
    void disable() override { SetBulrFlag(false); }
    COMPONENT(ChrBulr)

private:
    bool _blur = false;
    int32_t _frameLag = 5;
    std::deque<Vec3> _recentPositions;                             // the newest last
    std::vector<std::pair<Ptr<Material>, Ptr<Shader>>> drawnWith_; // while it is off
};
class ChrBlurSetMatrix : public ChrBulr { // is always on
public:
    ChrBlurSetMatrix() { SetFrameLag(6); }
    void enable() override { SetBulrFlag(true); }
    COMPONENT(ChrBlurSetMatrix)
};
}
