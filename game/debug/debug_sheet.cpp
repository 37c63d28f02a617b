/*
 * Keeps the last active sheet below the owner's root hidden while a cover lives, and shows that
 * same one again afterwards.
 */
#include "game/debug/debug_sheet.h"

namespace game {
FIELDS(DebugSheet)

DebugCover::DebugCover(Component& owner) {
    for (auto child : owner.gameObject().root().children()) {
        auto sheet = child->isActive() ? child->get<DebugSheet>() : nullptr;
        if (sheet) below_ = sheet;
    }
    if (below_) below_->gameObject().isActive(false);
}
DebugCover::~DebugCover() {
    if (below_) below_->gameObject().isActive(true);
}
}
