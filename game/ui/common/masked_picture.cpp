/*
 * Picks a page's picture and mask out of an asset entry and draws the one through the other. of()
 * sorts the entry's textures by name and reads the height from the picture's name; showTop()
 * builds on show() and then cuts the drawing and the touch area down to that height.
 */
#include "game/ui/common/masked_picture.h"
#include "engine/view/collider.h"
#include "engine/view/texture_widget.h"
#include <charconv>

namespace game {
std::string MaskedPicture::tutorialName(int32_t imageId) {
    // Pads to four digits: 12 becomes "0012", 12345 stays whole. The comparison keeps the unsigned
    // subtraction from wrapping.
    auto number = std::to_string(imageId);
    return "tutorial_" + std::string(number.size() < 4 ? 4 - number.size() : 0, '0') + number;
}
int32_t MaskedPicture::heightInName(const std::string& name, size_t part) {
    size_t from = 0;
    for (; part > 0; --part) {
        from = name.find('_', from);
        // A name with too few parts gives 0; otherwise the step goes past the "_".
        if (from++ == name.npos) return 0;
    }
    auto end = std::min(name.find('_', from), name.size());
    int32_t height = 0;
    auto [stop, error] = std::from_chars(name.data() + from, name.data() + end, height);
    // The number has to fill its part: "1800" counts, "1800b" gives 0.
    return error == std::errc() && stop == name.data() + end ? height : 0;
}
MaskedPicture MaskedPicture::of(const AssetData& entry, size_t heightPart) {
    MaskedPicture found;
    for (auto texture : entry.GetObjectList<Texture>()) {
        if (texture->name().find("alpha") != std::string::npos) {
            found.mask = texture;
        } else {
            found.picture = texture;
            found.height = heightInName(texture->name(), heightPart);
        }
    }
    return found;
}
void MaskedPicture::show(TextureWidget& widget, Texture* picture, Texture* mask) {
    auto material = Material::create(Shader::find("Custom/SpriteWithMask"));
    material->mainTexture(picture);
    material->texture("_MaskTex", mask);
    widget.material(material);
}
void MaskedPicture::showTop(TextureWidget& widget, Collider& collider) const {
    show(widget, picture, mask);
    widget.pivot(Pivot::Top);
    widget.size({VisibleWidth, height});
    if (picture) {
        Vec2 whole(picture->width(), picture->height());
        // The offset is measured from the bottom: 1800 rows of a picture 2048 high start at 248 /
        // 2048.
        widget.uvRect({0, (whole.y - float(height)) / whole.y}, Vec2(VisibleWidth, height) / whole);
    }
    collider.size({VisibleWidth, height, 1});
    collider.center({0, -height / 2, 0});
}
}
