#pragma once
// Pages of tutorials and campaigns: downloaded pictures, each drawn through a mask that rounds its corners.
//
// A long picture's name ends in its height in pixels, as in "tutorial_0020_L_1800": that many rows from the top are
// shown, and the entry that holds it also holds its own mask.
#include "game/assets/asset_data.h"

namespace engine {
class Collider;
class Texture;
class TextureWidget;
}

namespace game {
struct MaskedPicture {
    static constexpr int32_t VisibleWidth = 900; // of a long one, in pixels and units

    Texture* picture = nullptr;
    Texture* mask = nullptr;
    int32_t height = 0;

    static std::string tutorialName(int32_t imageId); // "tutorial_0012"
    static std::string tutorialPath(int32_t imageId) { return "Tutorial/" + tutorialName(imageId); }
    static int32_t heightInName(const std::string& name, size_t part);  // the part between "_"; 0 when it is no number
    static MaskedPicture of(const AssetData& entry, size_t heightPart); // tells mask and picture by their names
    static void show(TextureWidget& widget, Texture* picture, Texture* mask);
    void showTop(TextureWidget& widget, Collider& collider) const; // its rows, hanging down from the widget's place
};
}
