#pragma once
// A font that came as a file, TrueType or OpenType. Labels take its face like those of the program; letters that it
// lacks come from the others. They stay for the whole run, since a text may still show them when the asset has gone.
#include "engine/core/asset.h"
#include "engine/view/text.h"

namespace engine {
void openFonts(); // those of the program, which the first text would wait for otherwise; on any thread

class Font : public Asset {
public:
    static Ptr<Font> fromFile(std::string bytes, std::string name); // nothing for a damaged file
    FontFace face() const { return face_; }
    ASSET(Font)

private:
    FontFace face_ = FontFace::Plain;
};
}
