#pragma once
// Small lights beside the staff roll. They come at random moments, so many in each stretch of time, at places of a
// diamond grid left and right of the names; no place comes twice.
#include "game/common/base_mono_behaviour.h"

namespace game {
class EndrolEffectManager : public SingletonMonoBehaviour<EndrolEffectManager> {
public:
    struct Waves { // in seconds; each wave but the first begins `overlap` before the last one ends
        float allTime, waitTime, length, overlap;
        int32_t least, most;
    };
    WiredList<GameObject> effectObject{2}; // what may come, each with particles

    void SetEndRollTimes(const Waves& waves, GameObject& parent);
    void EndEffect();
    static std::vector<Vec2> CalcGridPoint();
    void update() override;
    COMPONENT(EndrolEffectManager)

private:
    void InstansiateEffect();
    std::vector<float> effectOccurrenceTime; // those to come, the next one last
    std::vector<Vec2> bgGridPointList;       // still free
    std::vector<Ptr<GameObject>> shining;
    Ptr<GameObject> objectParent;
    float passageTime = 0;
};
}
