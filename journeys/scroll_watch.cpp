/*
 * Watches the lists on the screen while a journey runs and fails the test when one misbehaves.
 * look() samples the enabled views at every tenth frame in which time passes, and hands each to
 * lookAt, which checks its rest, its swinging, its bar and the colliders in it. Most faults must
 * last for several looks before they are told, so the counts for each view are kept between calls.
 */
#include "journeys/scroll_watch.h"
#include "engine/core/world.h"
#include "engine/view/bars.h"
#include "engine/view/camera.h"
#include "engine/view/pointer.h"
#include <gtest/gtest.h>

namespace journeys {
static GameObject* hitAt(const Collider& collider) { // by a finger that aims at it
    return Pointer::objectAt(Vec2(Camera::of(collider.gameObject().layer()).worldToScreen(collider.bounds().center())));
}
// Compares objects, not colliders, so a hit on another collider of the same object counts too.
// Only the centre is tried.
static bool isInFront(const Collider* collider) {
    return collider->isLive() && hitAt(*collider) == &collider->gameObject();
}
// Told once for each path, whatever the fault, so a second fault of the same object stays silent.
// The failure doesn't end the test.
void ScrollWatch::tell(const GameObject& object, const std::string& fault) {
    if (!told.insert(object.path()).second) return;
    ADD_FAILURE() << object.path() << fault;
}
void ScrollWatch::lookAt(const ScrollView& view) {
    auto& rest = resting[&view];
    auto way = view.wayInside();
    constexpr float Noticed = 1;
    constexpr int32_t Moving = 4; // looks that what still moves may take
    // Starts the count anew, from the present place. As rest.way stays as it was until then, a
    // slow drift adds up to 0.5 and restarts it too. A list that stands still 30 units outside is
    // told at the fourth look.
    if (Pointer::touchCount() || glm::length(way) < Noticed || glm::distance(way, rest.way) > 0.5f) rest = {0, way};
    if (view.staysInside() && ++rest.looks == Moving && glm::length(way) >= Noticed)
        tell(view.gameObject(), " rests " + std::to_string(int32_t(glm::length(way))) + " units outside its content");
    // turnsAt has to come first in the condition, since it must note the place at every look.
    if (swing[&view].turnsAt(view.gameObject().localPosition(), isTouched, looks) == Moving && view.staysInside())
        tell(view.gameObject(), " moves to and fro, and nobody touches it");
    if (!view.shouldMoveHorizontally() && !view.shouldMoveVertically()) return;
    lookAtBar(view);
    for (auto collider : view.gameObject().allBelow<Collider>(false)) {
        auto& o = collider->gameObject();
        bool isDragged = o.get<DragScrollView>() || o.getAbove<Slider>();
        // With lists inside lists, a collider is judged only with the nearest one above it. What
        // lies covered is left out, as no finger reaches it.
        if (!isDragged && o.getAbove<ScrollView>() == &view && isInFront(collider))
            tell(o, " takes touches in a list, and no drag of them moves it");
    }
}
// One that is lit can be taken, unless something lies over the list itself.
void ScrollWatch::lookAtBar(const ScrollView& view) {
    constexpr int32_t Opening = 3; // looks that a window may take
    auto bar = dynamic_cast<ScrollBar*>(view.verticalScrollBar.get());
    if (!bar || !bar->gameObject().isShown() || bar->alpha() < 1 || !view.shouldMoveVertically()) return;
    auto track = bar->gameObject().getBelow<Collider>(false);
    auto there = track ? hitAt(*track) : nullptr;
    // If no collider of the list can be reached either, a window lies over everything, and the bar
    // isn't to blame.
    bool isCovered = there && there != &track->gameObject() &&
                     std::ranges::any_of(view.gameObject().allBelow<Collider>(false), isInFront);
    // The bar's own count, which hides the member of the same name.
    auto& looks = covered[&view];
    looks = isCovered ? looks + 1 : 0;
    if (looks == Opening) tell(bar->gameObject(), " is lit, and " + there->path() + " takes its touches");
}
// Steps of +5, -5, +5, -5, +5 give 0, 1, 2, 3, 4. A pause or a step onward returns 0 but keeps the
// count; a touch, a long step or a missed look clears it.
int32_t ScrollWatch::Swing::turnsAt(Vec3 place, bool isTouched, int32_t look) {
    auto step = place - std::exchange(last, place);
    bool hasOpened = std::exchange(seen, look) != look - 1; // and is filled anew
    constexpr float Glide = 20;                             // further: on purpose, to a row or another list
    if (isTouched || hasOpened || glm::length(step) > Glide) return turns = 0;
    if (glm::length(step) < 0.5f) return 0;
    bool isBack = glm::dot(step, std::exchange(way, step)) < 0;
    return isBack ? ++turns : 0;
}
void ScrollWatch::look() {
    // Gathered in every frame, also in those without a look, so that a short tap between two looks
    // isn't missed.
    isTouched |= Pointer::touchCount() > 0;
    if (world().clock.realDelta <= 0 || ++frames % 10) return; // nothing moves while a request is on its way
    ++looks;
    for (auto root : world().roots())
        for (auto view : root->allBelow<ScrollView>(false))
            if (view->isEnabled() && view->panel()) lookAt(*view);
    isTouched = false;
}
}
