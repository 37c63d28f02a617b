#pragma once
// Sounds and music made from a few lines of notes, so that the sample content needs no recordings:
//
//     tempo 96                                       beats a minute; without it a beat is a second
//     harp volume 0.3 step 0.5: A3 C4 E4 A4+C5 -     half a beat each, two at once, a rest
//     flute from 8: E5*1.5 D5*0.5 C5*2               begins with beat 8, lengths in steps
//     room 0.5                                       how much it echoes
//     loudness 0.6                                   of the loudest place, from 0 to 1
//     loop                                           its end joins its beginning
//
// All lines sound together. Instruments: bell, harp, bass (struck or plucked), flute, strings (breathed), drum (falls
// fast), wind and hiss (noise: swells, or bursts and dies away). What can follow an instrument's name: volume, side (-1
// left to 1 right), ring (seconds until it has died away to a third), bright (0 to 1), from, step, and for noise low
// and high, between which it moves (hertz).
#include <filesystem>
#include <string>

namespace samples {
std::string makeSound(const std::filesystem::path& file); // Ogg Vorbis; throws SourceError
}
