#pragma once
// Flat things of a space that keep turning to a camera, upright: figures, auras, planes of effects.
//
// Figures that stand side by side can share one direction (`grouping` from 2 on), so that their line doesn't twist; it
// is that of those in the middle of the picture.
#include "engine/view/camera.h"
#include "game/common/base_mono_behaviour.h"
#include <map>

namespace game {
// What all of them are told: which camera, and whether they show it their back.
class BillBoardBase : public Component {
public:
    Ptr<Camera> targetCamera; // else the one of that name, else the one that shows the object
    std::string searchCameraName;
    bool rotationFlip = false, enableRotationZ = false; // z: the object's own roll stays

    void setCamera(Camera* camera) { targetCamera = camera; }
    void setFlip(bool flag, bool isInit); // initially: what ResetFlip() brings back
    void ResetFlip() { rotationFlip = saveFlipFlag; }
    virtual void UpdateBillboard() = 0;

    void start() override;
    COMPONENT(BillBoardBase)

protected:
    void face(Vec3 target);
    void look(Vec3 direction); // upright

private:
    bool saveFlipFlag = false;
};

class BillBoard : public BillBoardBase {
public:
    void UpdateBillboard() override;
    void lateUpdate() override { UpdateBillboard(); }
    COMPONENT(BillBoard)
};

class BillBoardVariant : public BillBoardBase { // the layout chooses which of the camera's coordinates count
public:
    bool enableRotationX = false, enableRotationY = true; // its height, its place sideways
    void UpdateBillboard() override;
    void lateUpdate() override { UpdateBillboard(); }
    COMPONENT(BillBoardVariant)
};

class BillBoardGrouped : public BillBoard {
public:
    int32_t grouping = -1; // below 0: alone, 0: always to the front, 1: flat to the screen, from 2 on: with its group
    void update() override;
    void lateUpdate() override;
    COMPONENT(BillBoardGrouped)

private:
    Vec3 GetDimensioned(Vec3 v) const;
};

class BillBoardGroupManager : public SingletonMonoBehaviour<BillBoardGroupManager> {
public:
    static constexpr float targetFov = 40; // degrees off the camera's axis at which somebody hardly counts any more
    void AddData(int32_t groupId, Camera* camera, GameObject& object); // each member, in each frame
    Vec3 GetLookVec(int32_t groupId, bool disableZRot);                // nothing for a group without a camera
    static float GetMagnifier(float angle);                            // radians
    COMPONENT(BillBoardGroupManager)

private:
    struct GroupData {
        Ptr<Camera> cam;
        Vec3 resVec{};
        std::vector<Ptr<GameObject>> objs;
        Vec3 GetLookVec();
    };
    std::map<int32_t, GroupData> datas;
    uint64_t frame = 0; // in which members were added last
};
}
