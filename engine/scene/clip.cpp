/*
 * Reads animation clips from indented text. A line indented no deeper than the first one starts a
 * clip with its name, length and wrap mode; deeper lines are marks, if they begin with a number,
 * or else tracks of times and values. Faulty lines are logged and left out while reading goes on.
 * Clip::load looks among the existing assets before it reads a file, and when everything is read,
 * marks are sorted and absent lengths computed.
 */
#include "engine/scene/clip.h"
#include "engine/core/log.h"
#include "engine/scene/layout.h"
#include <algorithm>

namespace engine {
ASSET_TYPE(Clip, Asset)

static const bool loadable = [] {
    // Registered while the program's statics are set up, so that clips can be loaded by name
    // through Asset.
    Asset::loadWith(Clip::type_, [](std::string_view name) { return Clip::load(name).get(); });
    return true;
}();
Ptr<Clip> Clip::load(std::string_view path) {
    for (auto asset : Asset::all()) {
        if (&asset->classType() == &type_ && asset->name() == path) return static_cast<Clip*>(asset);
    }
    auto clips = read(textLines(layoutText(std::string(path))), std::string(path));
    if (clips.empty()) return {};
    // The first clip of a file takes the path as its name, whatever the text calls it; the search
    // above finds it by that the next time.
    clips[0]->name(std::string(path));
    return clips[0];
}

// A colour gives four numbers, otherwise one to four separated by commas are read; a fifth is
// refused. After false, out may be partly filled.
static bool readNumbers(std::string_view text, std::vector<float>& out) {
    Colour tint;
    if (colour(text, tint)) {
        out.assign({tint.r, tint.g, tint.b, tint.a});
        return true;
    }
    out.clear();
    for (bool more = true; more;) {
        auto comma = text.find(',');
        more = comma != text.npos;
        if (out.size() == 4 || !number(text.substr(0, comma), out.emplace_back())) return false;
        if (more) text.remove_prefix(comma + 1);
    }
    return true;
}
// "0 0.9,0.9 0.4 1,1" from the third word on.
static bool readKeys(Clip::Track& track, const std::vector<std::string>& word) {
    // Two leading words and at least one pair, so the number of words is even.
    if (word.size() < 4 || word.size() % 2) return false;
    std::vector<std::vector<Curve::Key>> keys; // per number of the value
    bool isNumeric = true;
    std::vector<float> parts;
    for (size_t i = 2; i < word.size(); i += 2) {
        auto& value = word[i + 1];
        float time;
        if (!number(word[i], time) || time < 0) return false;
        track.steps.emplace_back(time, value.starts_with('"') ? value.substr(1) : value);
        // Curves need numbers in every value, and equally many: "0 0.9,0.9 0.4 1,1" gives two
        // curves of two keys each. One value that doesn't fit turns this off for the whole track,
        // and only the texts in steps remain.
        isNumeric = isNumeric && readNumbers(value, parts) && (i == 2 || parts.size() == keys.size());
        if (!isNumeric) continue;
        keys.resize(parts.size());
        for (size_t n = 0; n < parts.size(); ++n) keys[n].push_back({time, parts[n]});
    }
    if (isNumeric) {
        for (auto& one : keys) track.curves.emplace_back(std::move(one));
    }
    // Stable, so steps at the same time keep their written order.
    std::ranges::stable_sort(track.steps, {}, &std::pair<float, std::string>::first);
    return true;
}
static void readClip(Clip& clip, const std::vector<std::string>& word, const std::string& where) {
    clip.name(word[0].starts_with('"') ? word[0].substr(1) : word[0]);
    static constexpr std::pair<std::string_view, WrapMode> modes[] = {{"Once", WrapMode::Once},
                                                                      {"Loop", WrapMode::Loop},
                                                                      {"PingPong", WrapMode::PingPong},
                                                                      {"ClampForever", WrapMode::ClampForever}};
    // Lengths and modes may come in any order; of several the last counts.
    for (size_t i = 1; i < word.size(); ++i) {
        auto mode = std::ranges::find(modes, word[i], [](auto& m) { return m.first; });
        if (mode != std::end(modes))
            clip.wrapMode = mode->second;
        else if (!number(word[i], clip.length) || clip.length < 0)
            log::warn(where + "\"" + word[i] + "\" is neither a length nor a wrap mode");
    }
}
std::vector<Ptr<Clip>> Clip::read(const std::vector<TextLine>& lines, const std::string& file) {
    std::vector<Ptr<Clip>> clips;
    for (auto& line : lines) {
        auto where = file + ":" + std::to_string(line.number) + ": ";
        auto word = words(line.text);
        if (word.empty()) continue;
        // The first line that has words starts a clip at any depth.
        if (clips.empty() || line.indent <= lines[0].indent) {
            clips.emplace_back(new Clip);
            readClip(*clips.back(), word, where);
            clips.back()->lines.push_back(line);
            continue;
        }
        auto& clip = *clips.back();
        clip.lines.push_back(line);
        float time;
        if (number(word[0], time)) {
            if (word.size() < 2 || time < 0) {
                log::warn(where + "a mark needs a time and an operation");
                continue;
            }
            Mark mark{time, word[1], {}};
            for (size_t i = 2; i < word.size(); ++i) mark.arguments.push_back(literal(word[i]));
            clip.marks.push_back(std::move(mark));
            continue;
        }
        Track track{word[0] == "."             ? ""
                    : word[0].starts_with('"') ? word[0].substr(1)
                                               : word[0],
                    word.size() > 1 ? word[1] : "",
                    {},
                    {}};
        if (readKeys(track, word))
            clip.tracks.push_back(std::move(track));
        else
            log::warn(where + "not pairs of a time and a value");
    }
    for (auto& clip : clips) {
        std::ranges::stable_sort(clip->marks, {}, &Mark::time);
        // Without a positive length the clip lasts until its latest key or mark: keys up to 0.4
        // and a mark at 0.5 give 0.5.
        if (clip->length > 0) continue;
        for (auto& track : clip->tracks) {
            // There is a last step, as readKeys accepts no track without a pair, and it is the
            // latest because they are sorted.
            clip->length = std::max(clip->length, track.steps.back().first);
        }
        if (!clip->marks.empty()) clip->length = std::max(clip->length, clip->marks.back().time);
    }
    return clips;
}
}
