#pragma once
// For developers: who acts in a battle, with which motion, hits and card, in a box at the screen's right edge.
#include "engine/core/object.h"

namespace game {
using namespace engine;
class BattleActionData;

class MotionInfo : public Component {
public:
    bool show = true;
    float y = 10, width = 220, height = 200; // pixels
    static void SetActionData(const Ref<BattleActionData>& _actionData, const std::string& _svtName);
    static void SetHitNum(int32_t _hitNum) { hitNum = _hitNum; }
    static std::string GetTypeName(int32_t type);
    static std::string text();
    void update() override;
    COMPONENT(MotionInfo)

private:
    static inline std::string svtName;
    static inline Ref<BattleActionData> actionData;
    static inline int32_t hitNum = 0;
};
}
