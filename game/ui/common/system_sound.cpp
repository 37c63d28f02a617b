/*
 * Passes the request on to notBuilt() under a fixed name, whatever the kind.
 */
#include "game/ui/common/system_sound.h"
#include "engine/core/log.h"

namespace game {
void playSystemSe(SystemSeKind) { engine::notBuilt("SoundManager.playSystemSe"); }
}
