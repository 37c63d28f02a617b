/*
 * Searches the screen for buttons that would take a tap although the player can hardly see them,
 * or is being asked for a tap anywhere. A search is made in the frame in which the finger goes
 * down, and once more in the next if it found something. Only what is the same in both becomes a
 * test failure, and only once for each path.
 */
#include "journeys/covers_watch.h"
#include "engine/core/world.h"
#include "engine/view/canvas.h"
#include "engine/view/panel.h"
#include "engine/view/screen.h"
#include "engine/view/scroll_view.h"
#include "journeys/marked_texts.h"
#include "journeys/sight.h"
#include "journeys/taps.h"
#include <gtest/gtest.h>

namespace journeys {
// As much of a button that takes taps must be seen. The finger moves a list's out from below the bars around it.
static float enoughOf(const GameObject& o) { return o.getAbove<ScrollView>() ? 0.3f : 0.7f; }

static bool takesTaps(const Seen* picture) {
    auto collider = picture->widget->gameObject().get<Collider>();
    return collider && collider->isLive();
}
CoversWatch::Faults CoversWatch::find() {
    Faults faults;
    auto guide = world().findObject("tutorialArrowMenu");
    if (guide && guide->isShown()) return faults; // her steps refuse all that they don't ask for
    Canvas::shared().order();
    auto pictures = seenPictures();
    std::optional<Seen> anywhere;
    for (auto root : world().roots())
        for (auto label : root->allBelow<Label>(false))
            if (label->text() == "點擊畫面繼續" && label->finalAlpha() > 0.3f) anywhere = seen(*label);
    for (auto root : world().roots())
        for (auto collider : root->allBelow<Collider>(false)) {
            auto& o = collider->gameObject();
            if (!collider->isLive() || !Taps::isMeantForTaps(o) || Taps::isWhole(o)) continue;
            Covered covered(*collider, pictures);
            if (covered.box.isEmpty()) continue;
            std::erase_if(covered.fronts, takesTaps); // another button lies over a part of this one
            // The request counts only when it is drawn above the button and isn't part of the
            // button's own window.
            bool isAsked =
                anywhere && anywhere->order > covered.order && !isWithin(&anywhere->widget->gameObject(), windowOf(o));
            if (!isAsked && covered.seenShare(Covered::Look::AtBoxes) >= enoughOf(o)) continue;
            // If a tap at its middle would reach something else, the button doesn't take it, and
            // there is nothing to report.
            if (Pointer::objectAt(Vec2(Camera::of(o.layer()).worldToScreen(collider->bounds().center()))) != &o)
                continue;
            // The corner's coordinates are summed, so 100 and 40 give 140. A button that moves on
            // gives another sum in the next frame, and the two faults differ.
            float place = covered.box.min.x + covered.box.min.y;
            if (isAsked) faults[o.path()] = {" takes taps while the player is asked to tap anywhere", place};
            // When both faults hold, the one about the cover replaces the one about the request,
            // as they share the path.
            if (covered.seenShare() >= enoughOf(o) || !isDrawn(o)) continue;
            auto front =
                std::ranges::max(covered.fronts, {}, [](auto s) { return s->order; })->widget->gameObject().path();
            if (front.find("/cutinRootTr/") != front.npos) continue; // who cuts in is gone in a moment
            faults[o.path()] = {" takes taps, and " + std::to_string(int32_t(covered.seenShare() * 1000)) +
                                    " ‰ of it are seen behind " + front,
                                place + covered.fronts[0]->box.min.x + covered.fronts[0]->box.min.y};
        }
    return faults;
}
void CoversWatch::look() {
    if (world().clock.realDelta == 0) return; // what fades stands still
    bool isTouched = Pointer::touchCount() > 0, goesDown = isTouched && !wasTouched;
    wasTouched = isTouched;
    if (!goesDown && before.empty()) return;
    auto now = find();
    for (auto& [path, fault] : now)
        if (before.contains(path) && before[path] == fault && told.insert(path).second)
            ADD_FAILURE() << path << fault.text;
    // The second frame leaves this empty, which ends the search until the finger goes down anew.
    before = goesDown ? std::move(now) : Faults();
}
}
