/*
 * Four colliders are laid around the opening, or the first is stretched over everything while the
 * others are switched off.
 */
#include "game/summon/mask_with_opening.h"
#include "engine/view/collider.h"
#include "engine/view/panel.h"
#include "game/common/manager_config.h"

namespace game {
FIELDS(MaskWithOpening, mask1, mask2, mask3, mask4)

// Twice the design, as other masks: windows may be wider or higher than it.
static constexpr float Width = ManagerConfig::WIDTH * 2, Height = ManagerConfig::HEIGHT * 2;
// A side without extent is switched off, as when the opening reaches the edge. Since this sets
// isEnabled both ways, SetOpening also undoes SetBlock.
static void cover(Collider& mask, float left, float bottom, float right, float top) {
    mask.isEnabled(right > left && top > bottom);
    mask.center({(left + right) / 2, (bottom + top) / 2, 0});
    mask.size({right - left, top - bottom, 0});
}
void MaskWithOpening::SetOpening(Rect opening, int32_t depth) {
    SetDepth(depth);
    float top = opening.y + opening.height, right = opening.x + opening.width;
    cover(*mask1, -Width / 2, -Height / 2, Width / 2, opening.y);
    cover(*mask2, -Width / 2, top, Width / 2, Height / 2);
    // Left and right are only as high as the opening, since below and above already take the full
    // width.
    cover(*mask3, -Width / 2, opening.y, opening.x, top);
    cover(*mask4, right, opening.y, Width / 2, top);
}
void MaskWithOpening::SetBlock() {
    cover(*mask1, -Width / 2, -Height / 2, Width / 2, Height / 2);
    for (auto mask : {mask2.get(), mask3.get(), mask4.get()}) mask->isEnabled(false);
}
void MaskWithOpening::SetDepth(int32_t depth) { gameObject().get<Panel>()->depth(depth); }
}
