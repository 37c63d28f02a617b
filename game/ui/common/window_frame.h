#pragma once
// The looks that windows share.
#include "engine/core/object.h"

namespace game {
using namespace engine;

// The body of a window, as large as its object. It keeps taps from what lies behind.
class WindowFrame : public Component {
public:
    static constexpr bool plainPart = true;
    GameObject& build() override;
    COMPONENT(WindowFrame)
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
