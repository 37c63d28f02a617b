#pragma once
// The looks that windows share.
#include "engine/core/object.h"

namespace engine {
class Label;
}

namespace game {
using namespace engine;

// The body of a window, as large as its object. It keeps taps from what lies behind.
//
// One that names its message (around=messageLabel) is only as wide as what it shows, and only as high while that is a
// short message without a heading. Its dialog moves so that the body's middle stays where it is.
class WindowFrame : public Component {
public:
    static constexpr bool plainPart = true;
    Ptr<Label> around;

    GameObject& build() override;
    void wake() override;
    void enable() override { lateUpdate(); }
    void lateUpdate() override;
    COMPONENT(WindowFrame)

private:
    void fit(float top, float width);
    Vec2 whole_{}; // as its layout has it
    Vec3 place_{};
};

// A ribbon behind a title, its parent: as long as the words need, and gone without any.
class TitleRibbon : public Component {
public:
    static constexpr bool plainPart = true;
    void enable() override { lateUpdate(); }
    void lateUpdate() override;
    COMPONENT(TitleRibbon)
};
}
