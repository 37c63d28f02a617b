#pragma once
// A star or a treasure: thrown out of a fighter it falls to its floor and lies there, until it flies to its counter.
//
//     piece.setAction(where);                              // falls, and lands a little above that height
//     piece.StartNotTweenMove(here, counter, 0.3f, 0, then); // in local places
//
// It needs no physics but weight and a floor.
#include "game/common/base_mono_behaviour.h"

namespace game {
class BattleMoveObject : public BaseMonoBehaviour {
public:
    enum class TYPE : int32_t { NONE, CRITICAL, ITEM };
    enum class EASING : int32_t { EASEINQUART, EASEINBACK };
    using Callback = std::function<void(GameObject&)>;
    static constexpr float GRAVITY = -9.81f; // units a second, each second
    Vec3 velocity{};                         // while it falls

    void setAction(Vec3 vec);
    void setTypeItem() { type = TYPE::ITEM; }
    bool isMoveToItems() const { return type == TYPE::ITEM; }
    void SetEasingType(EASING easing) { easingType = easing; }
    // The delay shortens what is seen of the move.
    void StartNotTweenMove(Vec3 from, Vec3 to, float time, float delay, Callback callback);
    bool isMoving() const { return notTweenInfo.time > 0; }
    static float easeInQuart(float start, float end, float value);
    static float easeInBack(float start, float end, float value); // draws back first
    void OnSpawn();
    void update() override;
    COMPONENT(BattleMoveObject)

private:
    struct NotTweenInfo {
        Vec3 from{}, to{};
        float time = 0; // 0: it doesn't move
        double startTime = 0, visibleFrom = 0;
        Callback callback = nullptr;
    };
    void fall(float seconds);
    void fly();
    NotTweenInfo notTweenInfo;
    TYPE type = TYPE::NONE;
    EASING easingType = EASING::EASEINQUART;
    float floor_ = 0;
    bool dropflg = false;
};
}
