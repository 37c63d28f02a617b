#pragma once
// Clips: key frames for the tree below their player, and marks that call an operation at their time.
//
//     bit_open_start 0.4 Loop                     name, length and wrap mode; without a length the last key's time
//       Window scale     0 0.9,0.9  0.4 1,1       an object below the player, what changes, then times and values
//       Window alpha     0 0  0.2 1
//       . Label.text     0 "3"  0.2 "2"           "." is the player's object; a component's field
//       . _Progress      0 0  0.4 1               a value of its material
//       0.2 PlaySe "ba19"                         a mark: called on the components of the player's object
//
// What changes: position, x, y, z, rotation (degrees, about z when it is one number), scale, size, colour, alpha,
// active. Numbers go smoothly from key to key; texts, names and switches change at their keys.
#include "engine/core/asset.h"
#include "engine/scene/text_form.h"

namespace engine {
enum class WrapMode : int32_t { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 };

class Clip : public Asset {
public:
    struct Track {
        std::string path, property;
        std::vector<std::pair<float, std::string>> steps; // the values by time, as text
        std::vector<Curve> curves;                        // the same, one per number; none when they are no numbers
    };
    struct Mark {
        float time;
        std::string operation;
        std::vector<Arg> arguments;
    };
    float length = 0;
    WrapMode wrapMode = WrapMode::Default;
    std::vector<Track> tracks;
    std::vector<Mark> marks; // by time
    std::vector<TextLine> lines;

    // Never fails: what cannot be understood is reported with file and line, and left out.
    static std::vector<Ptr<Clip>> read(const std::vector<TextLine>& lines, const std::string& file);
    static Ptr<Clip> load(std::string_view path); // the first of a built-in file; nothing when there is none
    ASSET(Clip)
};
}
