#pragma once
// What stands on the battlefield: the drawing of a person or a beast, cut into parts on one sheet, with the texts that
// tell the game how they hang together. parts.txt says where to cut, motion_marks.txt at which frames of a clip
// something happens.
//
// Parts that look the same at every stage are the body; what a stage adds or changes is shown at its stages only.
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace samples {
struct Fighter {
    int32_t width = 0, height = 0;
    std::string sheet;             // drawings for an SVG of that size
    std::string cut, model, marks; // texts of its bundle
};

class FighterTailor {
public:
    explicit FighterTailor(const std::filesystem::path& sources);
    using Draw = std::function<std::string(const std::string& part, int32_t stage)>; // on the board; nothing: hasn't it
    // `bones` is the layout with its bones and clips, `size` how much larger than drawn it is.
    Fighter cut(int32_t stages, const std::string& bones, const Draw& draw, const std::string& size = {}) const;
    std::string marksOf(int32_t stage) const; // or of a costume, by its number

private:
    struct Part {
        std::string name, nearness, bones;
        int32_t x = 0, y = 0, width = 0, height = 0, right = 0, down = 0;
        bool isMirrored = false;
    };
    std::vector<Part> parts_;
    std::vector<std::string> marks_;
};
}
