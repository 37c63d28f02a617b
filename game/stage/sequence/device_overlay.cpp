#include "game/stage/sequence/device_overlay.h"
#include "engine/view/sprite.h"
#include "game/stage/sequence/battle_sequence_manager.h"

namespace game {
FIELDS(DeviceOverlay, fader)
CALLABLE(DeviceOverlay, OnClickSkip)

void DeviceOverlay::OnClickSkip() {
    if (auto player = BattleSequenceManager::Instance()) player->skip();
}
}
