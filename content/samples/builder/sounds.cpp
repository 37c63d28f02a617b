/*
 * Turns a short text score into an Ogg sound. Each line is read into a Source, either as a setting
 * or as a Part with its notes in seconds; a Mix then adds all parts into two channels, lays echoes
 * over them and scales the result. The calls on Mix have an order: play for every part, then room,
 * which copies what has been played, then finish. Every generator writes through add, which places
 * the sound between left and right by side_ and decides what happens past the end.
 */
#include "content/samples/builder/sounds.h"
#include "content/samples/builder/json_source.h"
#include "engine/sound/write_ogg.h"
#include <algorithm>
#include <cmath>
#include <complex>
#include <map>
#include <numbers>
#include <optional>
#include <sstream>

namespace samples {
namespace {
constexpr int32_t Rate = 32000;
constexpr double Turn = 2 * std::numbers::pi;

struct Instrument {
    enum Kind : uint8_t { Plucked, Breathed, Drum, Noise } kind;
    // It also holds the defaults, and a word that is neither here nor among the four that readPart
    // adds is refused.
    std::map<std::string, double> form; // what its line may change
};
const std::map<std::string, Instrument> Instruments{
    {"bell", {Instrument::Plucked, {{"ring", 0.15}, {"bright", 0.5}}}},
    {"harp", {Instrument::Plucked, {{"ring", 0.5}, {"bright", 0.4}}}},
    {"bass", {Instrument::Plucked, {{"ring", 0.7}, {"bright", 0.3}}}},
    {"flute", {Instrument::Breathed, {{"ring", 0.07}, {"bright", 0.25}}}},
    {"strings", {Instrument::Breathed, {{"ring", 0.5}, {"bright", 0.35}}}},
    {"drum", {Instrument::Drum, {{"ring", 0.1}, {"bright", 0.5}}}},
    {"wind", {Instrument::Noise, {{"ring", 0}, {"low", 700}, {"high", 4000}}}},
    {"hiss", {Instrument::Noise, {{"ring", 0.08}, {"low", 3000}, {"high", 6000}}}},
};

struct Note {
    double start, length; // seconds
    double pitch;         // hertz; 0 for noise
};
struct Part {
    Instrument::Kind kind;
    std::map<std::string, double> form;
    std::vector<Note> notes;
};

// "C4" is the middle C, "F#3" and "Bb3" are what they say.
std::optional<double> pitchOf(const std::string& name) {
    // The place of a letter is its distance from C in semitones: D is 2, F is 5, A is 9. The
    // blanks stand for the black keys, which is why a blank as a name has to be refused below.
    static constexpr std::string_view Letters = "C D EF G A B";
    auto letter = name.empty() ? Letters.npos : Letters.find(name[0]);
    if (letter == Letters.npos || name[0] == ' ') return {};
    size_t at = 1;
    auto step = int32_t(letter);
    if (name.size() > 2 && (name[1] == '#' || name[1] == 'b')) step += name[at++] == '#' ? 1 : -1;
    if (name.size() != at + 1 || name[at] < '0' || name[at] > '8') return {};
    // Counted from A4 at 440 hertz. C4 has step 0, so 440 * 2^(-9/12) gives about 261.6; Bb3 has
    // step 10, so 440 * 2^(1/12 - 1) gives about 233.1.
    return 440 * std::exp2((step - 9) / 12.0 + (name[at] - '4'));
}

class Mix {
public:
    // The right channel takes its size from the left one, so left_ must stay declared before
    // right_.
    Mix(double seconds, bool isLoop) : isLoop_(isLoop), left_(size_t(seconds * Rate + 0.5)), right_(left_.size()) {}

    void play(const Part& part) {
        auto& form = part.form;
        side_ = form.at("side");
        for (auto& note : part.notes) {
            auto volume = form.at("volume");
            switch (part.kind) {
            case Instrument::Plucked: pluck(note, volume, form.at("ring"), form.at("bright")); break;
            case Instrument::Breathed: breathe(note, volume, form.at("ring"), form.at("bright")); break;
            case Instrument::Drum: drum(note, volume, form.at("ring")); break;
            case Instrument::Noise: noise(note, volume, form.at("ring"), form.at("low"), form.at("high")); break;
            }
        }
    }

    // A few late, duller copies, each to its own side.
    void room(double volume) {
        struct Echo {
            double seconds, loudness, side;
        };
        // Echoes are made from copies of the dry sound, otherwise each would echo the ones before
        // it.
        auto left = left_, right = right_;
        for (auto& echo : {Echo{0.031, 0.5, -0.5},
                           {0.047, 0.45, 0.5},
                           {0.083, 0.4, 0.3},
                           {0.127, 0.33, -0.4},
                           {0.191, 0.25, 0.6},
                           {0.277, 0.18, -0.6},
                           {0.389, 0.12, 0}}) {
            float dull = 0;
            side_ = echo.side;
            auto late = size_t(echo.seconds * Rate);
            for (size_t i = 0; i < left.size(); ++i) {
                // A simple low-pass: each sample goes 0.4 of the way to the new value, so a jump
                // from 0 to 1 is heard as 0.4, 0.64, 0.784 and so on.
                dull += ((left[i] + right[i]) / 2 - dull) * 0.4f;
                add(i + late, volume * echo.loudness * double(dull));
            }
        }
    }

    std::vector<float> finish(double loudness) const {
        // Starts above zero so that a silent mix isn't divided by zero.
        float peak = 1e-6f;
        for (size_t i = 0; i < left_.size(); ++i) peak = std::max({peak, std::abs(left_[i]), std::abs(right_[i])});
        auto count = left_.size();
        auto isSilent = [&](size_t i) { return std::max(std::abs(left_[i]), std::abs(right_[i])) < peak / 500; };
        while (!isLoop_ && count > 1 && isSilent(count - 1)) --count;
        std::vector<float> samples;
        for (size_t i = 0; i < count; ++i) {
            // Left and right take turns, and the loudest sample of both ends up at `loudness`.
            for (float value : {left_[i], right_[i]}) samples.push_back(value / peak * float(loudness));
        }
        return samples;
    }

private:
    void add(size_t at, double value) {
        if (at >= left_.size()) {
            if (!isLoop_) return;
            at %= left_.size(); // what rings past the end goes on at the beginning
        }
        // At side 0 both channels get the full value, at 1 the right gets double and the left
        // nothing, at -1 the other way round.
        left_[at] += float(value * (1 - side_));
        right_[at] += float(value * (1 + side_));
    }
    // Each overtone is softer and dies sooner than the one below it. A tone is a pointer that turns and shrinks.
    void pluck(const Note& note, double volume, double ring, double bright) {
        auto from = size_t(note.start * Rate);
        // At most six tones, and none from 10000 hertz up, which keeps them well below half the
        // Rate, where they would fold back as false pitches.
        for (int32_t tone = 1; tone <= 6 && note.pitch * tone < 10000; ++tone) {
            // With a ring of 0.15 the first tone falls at 1 / 0.15, about 6.7 per second, the
            // sixth at 3 / 0.15 = 20. The last factor stretches the overtones slightly, the sixth
            // by 0.36 percent.
            double fall = (0.6 + 0.4 * tone) / ring, turn = Turn * note.pitch * tone * (1 + 0.0001 * tone * tone);
            auto step = std::polar(std::exp(-fall / Rate), turn / Rate);
            std::complex<double> pointer = volume * std::pow(bright, tone - 1) / tone;
            // After this time the tone is down to e^-6, about 0.25 percent. The written length of
            // the note plays no part: only the ring decides how long it sounds.
            auto length = size_t(6 / fall * Rate);
            for (size_t i = 0; i < length; ++i, pointer *= step)
                add(from + i, pointer.imag() * std::min(1.0, double(i) / 90));
        }
    }
    // A tone that trembles a little once it stands.
    void breathe(const Note& note, double volume, double swell, double bright) {
        // The note lasts longer than written by its swell, so that its fading overlaps the rise of
        // the next one.
        auto from = size_t(note.start * Rate), length = size_t((note.length + swell) * Rate);
        std::complex<double> pointer = 1, step;
        for (size_t i = 0; i < length; ++i, pointer *= step) {
            double t = double(i) / Rate;
            // The step is renewed only every 32 samples, which spares most of the sines. It must
            // happen at i = 0 too, because step starts as zero and would wipe out the pointer.
            if (i % 32 == 0) {
                double tremble = 0.004 * std::min(1.0, t * 2) * std::sin(Turn * 5 * t);
                step = std::polar(1.0, Turn * note.pitch * (1 + tremble) / Rate);
            }
            // Rises over the swell and falls over the same time. A note shorter than its swell
            // never gets to full volume: with length 0.25 and swell 0.5 it peaks at 0.75.
            double shape = std::min({1.0, t / swell, (note.length + swell - t) / swell});
            // The overtones come from the pointer itself: sin 2x = 2 sin x cos x and sin 3x = sin
            // x (3 - 4 sin² x).
            double first = pointer.imag(), second = 2 * first * pointer.real(), third = first * (3 - 4 * first * first);
            add(from + i, volume * shape * shape * (3 - 2 * shape) * (first + bright * (second + bright * third)));
        }
    }
    void drum(const Note& note, double volume, double ring) {
        auto from = size_t(note.start * Rate), length = size_t(ring * 6 * Rate);
        double phase = 0;
        for (size_t i = 0; i < length; ++i) {
            double t = double(i) / Rate;
            // Starts at four times the pitch and drops towards it within a few hundredths of a
            // second. Summing the phase keeps the wave unbroken while the pitch moves.
            phase += Turn * note.pitch * (1 + 3 * std::exp(-t * 40)) / Rate;
            add(from + i, volume * std::exp(-t / ring) * std::sin(phase) * std::min(1.0, double(i) / 60));
        }
    }
    // Noise through a filter that moves from one pitch to the other.
    void noise(const Note& note, double volume, double ring, double low, double high) {
        auto from = size_t(note.start * Rate);
        // With a ring the noise is a stroke that dies away; with ring 0 it fills the written
        // length of the note and swells and fades as half a sine.
        double seconds = ring > 0 ? ring * 6 : note.length, below = 0, band = 0;
        for (size_t i = 0; i < size_t(seconds * Rate); ++i) {
            double t = double(i) / Rate, share = t / seconds;
            double sweep = 2 * std::sin(Turn / 2 * (low + (high - low) * share) / Rate);
            seed_ = seed_ * 1664525u + 1013904223u;
            // The seed gives a value from -1 up to 1. Taking away `below` and part of `band`
            // leaves the high part, which feeds `band`, which in turn feeds `below`; this order is
            // what makes it a filter.
            double above = int32_t(seed_) / 2147483648.0 - below - 0.7 * band;
            band += sweep * above;
            below += sweep * band;
            double shape = ring > 0 ? std::exp(-t / ring) * std::min(1.0, double(i) / 30) : std::sin(Turn / 2 * share);
            add(from + i, volume * band * shape);
        }
    }

    bool isLoop_;
    std::vector<float> left_, right_;
    // add reads this, so play and room set it before they make any sound.
    double side_ = 0;
    // Runs on from note to note, so that strokes differ, yet starts the same in each Mix, so that
    // the same score gives the same sound.
    uint32_t seed_ = 1;
};

struct Source {
    double beat = 1, room = 0.3, loudness = 0.5, end = 0; // seconds; the end of the last note
    bool isLoop = false;
    std::vector<Part> parts;
};

double number(std::istream& words, const std::string& name) {
    double value = 0;
    if (!(words >> value)) throw std::runtime_error("a number is wanted after " + name);
    return value;
}

Part readPart(const std::string& line, const std::string& name, Source& source) {
    auto known = Instruments.find(name);
    auto colon = line.find(':');
    if (known == Instruments.end() || colon == line.npos) throw std::runtime_error("there is no " + name);
    Part part{known->second.kind, known->second.form, {}};
    // insert leaves what the instrument has set itself and only fills in the rest.
    part.form.insert({{"volume", 0.5}, {"side", 0}, {"step", 1}, {"from", 0}});
    std::istringstream words(line.substr(0, colon));
    words.ignore(std::streamsize(name.size()));
    for (std::string word; words >> word;) {
        if (!part.form.contains(word)) throw std::runtime_error(name + " has no " + word);
        part.form[word] = number(words, word);
    }

    // Beats become seconds here, so a tempo line counts only for the parts below it. At tempo 120
    // a beat is 0.5 seconds, and step 0.5 makes each note 0.25 seconds long.
    double at = part.form["from"] * source.beat, step = part.form["step"] * source.beat;
    std::istringstream notes(line.substr(colon + 1));
    for (std::string note; notes >> note;) {
        if (note == "|") continue; // between bars, for the eye
        auto star = note.find('*');
        // The number after the star counts steps and holds for the whole chord: C4+E4*2 sounds
        // both tones for two steps.
        double length = step * (star == note.npos ? 1 : std::stod(note.substr(star + 1)));
        std::istringstream chord(note.substr(0, star));
        for (std::string tone; std::getline(chord, tone, '+');) {
            if (tone == "-") continue;
            auto pitch =
                part.kind == Instrument::Noise ? (tone == "x" ? std::optional(0.0) : std::nullopt) : pitchOf(tone);
            if (!pitch) throw std::runtime_error("no note: " + tone);
            part.notes.push_back({at, length, *pitch});
        }
        at += length;
    }
    // Rests count as well, so a rest at the end of the longest part lengthens a loop.
    source.end = std::max(source.end, at);
    return part;
}

void readLine(const std::string& line, Source& source) {
    std::istringstream words(line);
    std::string name;
    if (!(words >> name) || name.starts_with('#')) return;
    if (name == "tempo")
        source.beat = 60 / number(words, name);
    else if (name == "room")
        source.room = number(words, name);
    else if (name == "loudness")
        source.loudness = number(words, name);
    else if (name == "loop")
        source.isLoop = true;
    else
        source.parts.push_back(readPart(line, name, source));
}
}

std::string makeSound(const std::filesystem::path& file) {
    Source source;
    std::istringstream lines(readFile(file));
    size_t number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            readLine(line, source);
        } catch (const std::exception& mistake) {
            // Whatever goes wrong in a line is thrown again with its place, counted from 1.
            throw SourceError(file, number, mistake.what());
        }
    }
    double longest = 0; // what may still ring after the last note
    for (auto& part : source.parts) {
        if (auto ring = part.form.find("ring"); ring != part.form.end()) longest = std::max(longest, ring->second);
    }
    // A loop lasts exactly until the end of its longest part, and add carries its echoes round to
    // the beginning. Other sounds get time to fade: with ring 0.5 and room 0.3 that is 2 + 0.18
    // seconds, and what rings longer is cut.
    Mix mix(source.end + (source.isLoop ? 0 : longest * 4 + source.room * 0.6), source.isLoop);
    for (auto& part : source.parts) mix.play(part);
    mix.room(source.room);
    auto samples = mix.finish(source.loudness);
    std::map<std::string, std::string> tags;
    // Half the count, because the length is told in pairs of left and right.
    if (source.isLoop) tags = {{"LOOPSTART", "0"}, {"LOOPLENGTH", std::to_string(samples.size() / 2)}};
    return engine::writeOgg(samples, Rate, tags, 0.3f);
}
}
