/*
 * Looks up a cue in the loaded sheets and hands it to the player, which gets nullptr when manager,
 * library or sheet is absent.
 */
#include "game/sound/sound_source.h"
#include "game/sound/audio_library.h"
#include "game/sound/sound_manager.h"
#include <cmath>

namespace game {
FIELDS(SoundSource, cueSheet, cueName, isLoop, startTime)

void SoundSource::Play() {
    auto manager = SoundManager::getInstance();
    auto library = manager ? manager->AudioLibraryComp() : nullptr;
    auto sheet = library ? library->loaded(cueSheet) : nullptr;
    player_.play(sheet ? sheet->open(cueName, startTime / 1000.0, isLoop) : nullptr);
}
void SoundSource::Stop() {
    player_.stop();
    player_.isPaused(false);
}
bool SoundSource::IsPlaying() const {
    auto now = status();
    return now == Status::Playing || now == Status::Preparing;
}
void SoundSource::pitch(float cents) {
    pitch_ = cents;
    // An octave is 1200 cents: 1200 gives 2, -1200 gives 0.5, 0 gives 1.
    player_.pitch(std::exp2(cents / 1200));
}
}
