#pragma once
// Keeps an object of the interface over a place on the battlefield: where one camera sees that place, the other shows
// the object.
//
// The object may stand some units beside it, and moves smoothly when that changes: so a number makes room for the next.
#include "engine/view/camera.h"

namespace game {
using namespace engine;

class TrackingMoveCtCComponent : public Component {
public:
    // `addpos` is added to the target's place, `offset` to where it is seen.
    void Set(Camera* before, Camera* after, GameObject* targetObject, Vec3 addpos = {}, Vec3 offset = {});
    void startAct(); // comes at once
    void stopAct() { updateFlg = false; }
    void shift(Vec3 way) { wantedOffset_ += way; }
    GameObject* target() const { return targetObject; }
    static Vec3 carryOver(const Camera& before, const Camera& after, Vec3 place); // from one world into the other
    void lateUpdate() override;
    void disable() override { stopAct(); }
    COMPONENT(TrackingMoveCtCComponent)

private:
    void upDatePos();
    Ptr<Camera> before, after;
    Ptr<GameObject> targetObject;
    Vec3 addpos{}, offset_{}, wantedOffset_{};
    bool updateFlg = false;
};
}
