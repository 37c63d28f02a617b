#pragma once
// What a card brought that was sold as soon as it came: QP, and prisms where it gave any. As much as the player could
// still hold; red where that was nothing.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
}
namespace game {
class AutoSellInfoComponent : public BaseMonoBehaviour {
public:
    Ptr<GameObject> line, manaInfo;
    Wired<GameObject> qpInfo;
    Ptr<Label> manaLabel;
    Wired<Label> qpLabel;

    void Clear();                                                                     // hides it
    void SetData(int32_t mana, int32_t qp, int32_t befMana = -1, int32_t befQp = -1); // -1: without a limit
    COMPONENT(AutoSellInfoComponent)
};
}
