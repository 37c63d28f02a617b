#pragma once
// Pages side by side without an end: a finger or the arrows turn them, and dots tell which one is shown. Whichever is
// chosen is told at once, while it still moves into the middle.
//
//     carousel->show(banners.size(), 0, [&](GameObject& page, size_t index) { … });
#include "game/common/base_mono_behaviour.h"

namespace engine {
class CenterOnChild;
}
namespace game {
class Carousel : public BaseMonoBehaviour {
public:
    using Fill = std::function<void(GameObject& page, size_t index)>;
    Wired<CenterOnChild> pages;
    Wired<GameObject> page, slideIndex; // copied for each
    Wired<GameObject> sliderGrid, leftArrowBtn, rightArrowBtn;
    std::function<void(size_t index)> onTurned; // also when it came back to where it was
    std::function<void()> onDragged;            // the finger begins to turn them

    void show(size_t count, size_t first, const Fill& fill); // several pages are made twice: each has two neighbours
    void fillAgain(size_t index, const Fill& fill);
    void turnTo(size_t index);
    GameObject* shownPage() const;
    bool isMoving() const { return isMoving_; }
    void isTouchable(bool on);

    void onClickChangeBanner() { turn(1); }
    void onClickLeftChangeBanner() { turn(-1); }
    void start() override;
    COMPONENT(Carousel)

private:
    void turn(int32_t by);
    void choose(GameObject* page);
    void moveTo(size_t place);
    std::vector<Ptr<GameObject>> pages_, dots_; // two pages for each dot
    size_t at_ = 0;                             // among the pages
    bool isMoving_ = false, isTouchable_ = true;
};
}
