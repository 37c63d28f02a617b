/*
 * Builds an endless row of pages with dots and keeps the two in step. With several pages each
 * index is made twice, so a place in the row is not an index: the remainder by the number of dots
 * turns one into the other. Turning only asks the row to centre a page; the row then reports the
 * chosen page, and that report moves the current place, repaints the dots and tells the owner. The
 * moving flag is set by a turn or a drag and cleared when the row has finished.
 */
#include "game/ui/parts/carousel.h"
#include "engine/view/button.h"
#include "engine/view/collider.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/sound/sound_manager.h"

namespace game {
FIELDS(Carousel, pages, page, slideIndex, sliderGrid, leftArrowBtn, rightArrowBtn)
CALLABLE(Carousel, onClickChangeBanner, onClickLeftChangeBanner)

static void clear(std::vector<Ptr<GameObject>>& all) {
    for (auto& one : all) {
        if (!one) continue;
        one->isActive(false); // it goes at the end of the frame, the new ones come now
        destroy(one.get());
    }
    all.clear();
}
void Carousel::start() {
    pages->onFinished.set([this] { isMoving_ = false; });
    pages->view()->onDragStarted.set([this] {
        isMoving_ = true;
        if (onDragged) onDragged();
    });
}
void Carousel::show(size_t count, size_t first, const Fill& fill) {
    clear(pages_);
    clear(dots_);
    size_t copies = count > 1 ? 2 : 1;
    // Three entries make six pages, and page 4 is filled with index 1. A single entry gets one
    // page, with no arrows or dots to be seen.
    for (size_t i = 0; i < count * copies; ++i) {
        auto& made = copy(*page, &pages->gameObject());
        fill(made, i % count);
        made.isActive(true);
        pages_.emplace_back(&made);
    }
    constexpr float dotPitch = 22;
    for (size_t i = 0; i < count; ++i) {
        auto& dot = copy(*slideIndex, sliderGrid);
        // Centres the dots around zero: three stand at -22, 0 and 22, two at -11 and 11.
        dot.localPosition({dotPitch * (float(i) - float(count - 1) / 2), 0, 0});
        dot.isActive(true);
        dots_.emplace_back(&dot);
    }
    for (auto& part : {&leftArrowBtn, &rightArrowBtn, &sliderGrid}) (*part)->isActive(copies > 1);
    pages->onCenter = [this](GameObject* chosen) { choose(chosen); };
    // From here on `first` is used as a place, so it must be below `count`.
    if (pages_.empty()) return;
    auto row = pages->get<WrapContent>();
    row->sortBasedOnScrollMovement();
    row->jumpToChild(*pages_[first]);
    moveTo(first);
}
void Carousel::fillAgain(size_t index, const Fill& fill) {
    // With three dots, index 1 refills pages 1 and 4. The index must be below the number of dots.
    for (size_t i = index; i < pages_.size(); i += dots_.size()) fill(*pages_[i], index);
}
// The place may be left over from a longer row, or there may be no pages, hence the check.
GameObject* Carousel::shownPage() const { return at_ < pages_.size() ? pages_[at_].get() : nullptr; }
void Carousel::isTouchable(bool on) {
    if (std::exchange(isTouchable_, on) == on) return;
    for (auto& made : pages_) {
        for (auto collider : made->allBelow<Collider>(true)) collider->isEnabled(on);
    }
    for (auto& arrow : {&leftArrowBtn, &rightArrowBtn})
        if (auto button = (*arrow)->getBelow<Button>()) button->isEnabled(on);
}
void Carousel::choose(GameObject* chosen) {
    auto found = std::ranges::find(pages_, chosen, [](auto& b) { return b.get(); });
    if (found == pages_.end()) return;
    at_ = size_t(found - pages_.begin());
    auto index = at_ % dots_.size();
    for (size_t i = 0; i < dots_.size(); ++i) {
        if (auto picture = dots_[i]->getBelow<Sprite>())
            picture->spriteName(i == index ? "img_slider_on" : "img_slider_off");
    }
    if (onTurned) onTurned(index);
}
void Carousel::moveTo(size_t place) {
    isMoving_ = true;
    pages->centerOn(pages_[place]);
}
void Carousel::turnTo(size_t index) { // the shorter way
    if (index >= dots_.size()) return;
    auto count = dots_.size();
    // Steps forward, from 0 to count - 1. With five dots, from place 1 to index 4 it is 3, more
    // than half, so the way goes back: (1 + 10 + 3 - 5) % 10 = 9, two steps behind. An exact half
    // goes forward.
    auto forward = (index + count - at_ % count) % count;
    moveTo((at_ + (forward * 2 > count ? pages_.size() + forward - count : forward)) % pages_.size());
}
void Carousel::turn(int32_t by) {
    if (pages_.empty()) return;
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    // The size is added first so that a step back from 0 stays positive: with six pages, 0 + 6 - 1
    // gives place 5.
    moveTo(size_t(int32_t(at_ + pages_.size()) + by) % pages_.size());
}
}
