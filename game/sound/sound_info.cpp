/*
 * Redraws a box with each update and lists the rings for music, voices and effects in it, one
 * below another.
 */
#include "game/sound/sound_info.h"
#include "engine/view/debug_overlay.h"
#include "game/sound/sound_logger.h"

namespace game {
FIELDS(SoundInfo)

void SoundInfo::update() {
    DebugOverlay::box(5, 5, 310, 825);
    DebugOverlay::text(10, 5, 1000, 825,
                       "[BGM]\n" + SoundLogger::getLogBgm() + "\n[VOICE]\n" + SoundLogger::getLogVoice() + "\n[SE]\n" +
                           SoundLogger::getLogSe());
}
}
