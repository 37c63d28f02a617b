#pragma once
// Fades one widget over what lies behind it: "in" shows what is behind, "out" covers it.
#include "engine/core/object.h"
#include "game/common/helpers/action_extensions.h"

namespace engine {
class Widget;
}
namespace game {
using namespace engine;

class WidgetFader : public Component {
public:
    float duration = 1;
    Colour color{0, 0, 0, 1};

    void setup(); // takes the object's own widget
    void setColor(Colour col);
    bool isFaded(); // something of the colour is left
    // While a fade runs, only the callback is new.
    void FadeStart(Colour col, float dur, bool isIn, Callback callback = {}, bool noSetColor = false);
    void updateColor(float deltaTime);
    void start() override { setup(); }
    void update() override;
    COMPONENT(WidgetFader)

private:
    bool isFading = false, isFadeIn = false;
    float offsetTime = 0, durTime = 0;
    Callback finishedCallback;
    Ptr<Widget> fadeWidget;
};

// Slides a window between two places. What is in it takes touches only while it is open.
class MoveWindowComponent : public Component {
public:
    bool closepositionadjust = true; // it stands at its closed place at first
    Vec3 closeposition{}, openposition{};
    WiredList<GameObject> contentscolliderlist; // objects with colliders

    void tglWindow() { flgopen ? closeWindow() : openWindow(); }
    void openWindow();
    void closeWindow();
    void setContentsCollider(bool flg);
    bool isOpen() const { return flgopen; }
    void onOpenComplete();
    void onCloseComplete() { flgopen = false; }
    void wake() override;
    COMPONENT(MoveWindowComponent)

private:
    void slide(Vec3 to, const char* whenThere);
    bool flgopen = false;
};
}
