#pragma once
// A picture of an atlas. It may keep its borders while it stretches, repeat, or show only a part of itself.
//
// An empty name draws nothing. A name that the sprite's own atlas lacks is sought in the other loaded ones; when none
// has it, that is logged once for the name, and a pale panel with the name on it stands in its place.
#include "engine/view/atlas.h"
#include "engine/view/widget.h"

namespace engine {
enum class Flip : int32_t { None, Horizontally, Vertically, Both };

class Sprite : public Widget {
public:
    enum class Form : int32_t { Simple, Sliced, Tiled, Filled };
    enum class Fill : int32_t { Horizontal, Vertical, Radial90, Radial180, Radial360 };

    Atlas* atlas() const { return atlas_; }
    void atlas(Ptr<Atlas> atlas) { atlas_ = atlas; }
    const std::string& spriteName() const { return spriteName_; }
    void spriteName(std::string name) { spriteName_ = std::move(name); }
    const SpritePicture* picture() const; // nothing when no atlas has the name
    bool isMissing() const { return !spriteName_.empty() && !picture(); }

    Form form() const { return form_; } // a picture with borders is Sliced unless something else is asked for
    void form(Form f) { form_ = f; }
    Flip flip() const { return flip_; }
    void flip(Flip f) { flip_ = f; }
    Fill fillDirection() const { return fillDirection_; }
    void fillDirection(Fill f) { fillDirection_ = f; }
    float fillAmount() const { return fillAmount_; } // 0 to 1; counts in the form Filled
    void fillAmount(float part) { fillAmount_ = std::clamp(part, 0.0f, 1.0f); }
    bool isFillInverted() const { return isFillInverted_; }
    void isFillInverted(bool on) { isFillInverted_ = on; }
    bool isCenterDrawn() const { return isCenterDrawn_; } // of a sliced one
    void isCenterDrawn(bool on) { isCenterDrawn_ = on; }
    glm::vec4 border() const; // left, bottom, right, top in units

    Area outerUv() const;   // the picture's place in the texture
    Area drawingUv() const; // the same, as flipped
    Area innerUv() const;   // without the borders

    Vec2 naturalSize() const override;
    Texture* texture() const override;
    void fill(Geometry& g) override;

    COMPONENT(Sprite)

protected:
    void fillMissing(Geometry& g, const std::string& name);

private:
    void fillSliced(Geometry& g, Tint c);
    void fillTiled(Geometry& g, Tint c);
    void fillPart(Geometry& g, Tint c);

    Ptr<Atlas> atlas_;
    std::string spriteName_;
    Form form_ = Form::Simple;
    Flip flip_ = Flip::None;
    Fill fillDirection_ = Fill::Horizontal;
    float fillAmount_ = 1;
    bool isFillInverted_ = false, isCenterDrawn_ = true;

    // What the last look-up found; asked anew when a name or an atlas changed.
    mutable const SpritePicture* found_ = nullptr;
    mutable Atlas *holder_ = nullptr, *soughtIn_ = nullptr;
    mutable std::string soughtName_;
    mutable uint32_t soughtVersion_ = 0;
};

void reportMissingPicture(const std::string& name); // once for each name
}
