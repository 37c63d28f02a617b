#pragma once
// Points the player at controls: the screen dims except for windows on what matters, and arrows point there.
//
// Places, rectangles and directions (degrees) are those of the 1024 x 576 design. A new opening replaces what is shown.
#include "game/common/ui/rect.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/common/some.h"

namespace engine {
class Geometry;
}

namespace game {
class TutorialArrowMark : public BaseMonoBehaviour {
public:
    static constexpr float TOUCH_ICON_SIDE_OFFSET = 40;
    Wired<GameObject> rotation, oldArrow, arrow, touchIcon, touchIconPosition;
    Wired<Label> messageLabel;
    void Init(Vec2 pos, float way, const Some<Rect>& windows);
    COMPONENT(TutorialArrowMark)
};

class TutorialArrowMenu : public BaseMonoBehaviour {
public:
    static constexpr float OPEN_TIME = 0.3f, CLOSE_TIME = 0.1f, MASK_ALPHA = 0.7f;
    Ptr<Panel> basePanel;
    Wired<GameObject> baseArrow, basePeepWindow;
    Wired<Sprite> maskSprite;
    Template<TutorialArrowMark> tutorialArrowMarkPrefab;
    Template<Sprite> tutorialPeepWindowTexturePrefab; // the rim of a window; the mask is cut out inside it

    void Init();
    bool IsBusy() const { return gameObject().isActive(); }
    // One direction counts for all places. `func` runs when the screen has dimmed; without rectangles it doesn't.
    void Open(const Some<Vec2>& posList, const Some<float>& ways, const Some<Rect>& rects, Callback func);
    void Close(Callback callback = nullptr);
    void showArrow(size_t number, bool isShown); // in the order of their places
    void wake() override;
    void EndClose();
    COMPONENT(TutorialArrowMenu)

private:
    void ObjectInitialize();
    void addPeepWindow(const Rect& rect);
    Panel* panel() const;
    void cutWindows(Geometry& mask) const;
    Callback callbackFunc_;
    std::vector<Ptr<GameObject>> tutorialArrowMarkList_, tutorialPeepWindowTextureList_;
};
}
