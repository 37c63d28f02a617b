/*
 * After each frame, compares what a second tap at the last tapped place would do with what the
 * first one did. A touch notes the place and its meaning, then the place is asked again for one
 * second. A new meaning that would take a tap at once is a test failure, told once for each pair.
 */
#include "journeys/tap_watch.h"
#include "engine/core/world.h"
#include "engine/view/collider.h"
#include "engine/view/input.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "game/stage/windows/battle_window_component.h"
#include "game/ui/common/common_confirm_dialog.h"
#include "game/ui/common/question_dialog.h"
#include <gtest/gtest.h>

namespace journeys {
static const std::string Anywhere = "anywhere"; // on a ground where he goes on wherever he taps

static std::string meaningOf(const GameObject* taker) {
    if (!taker) return {};
    auto collider = taker->get<Collider>();
    auto size = collider ? collider->bounds().size() : Vec3(0);
    // The limit is nine tenths of 1024 by 576, about 530842 square units.
    if (size.x * size.y > 0.9f * 1024 * 576 && !taker->get<Label>()) { // a page of words only grows when they come
        auto dialog = taker->getAbove<game::BaseDialog>();
        auto window = taker->getAbove<game::BattleWindowComponent>();
        return Anywhere + (dialog ? dialog->gameObject().path() : window ? window->gameObject().path() : "");
    }
    auto meaning = taker->path();
    auto add = [&](auto window) {
        // The words belong to the meaning, so a dialog that asks something else behind the same
        // button counts as changed.
        for (auto label : {window->titleLabel.get(), window->messageLabel.get()})
            if (label) meaning += " \"" + label->text() + "\"";
    };
    if (auto question = taker->getAbove<game::QuestionDialog>()) add(question);
    if (auto question = taker->getAbove<game::CommonConfirmDialog>()) add(question);
    return meaning;
}
void TapWatch::look() {
    constexpr double Glance = 0.3, Watched = 1;
    double time = world().clock.realTime;
    for (auto& touch : Input::touches()) {
        if (touch.phase == Input::Phase::Began) {
            at = touch.position;
            first = now = meaningOf(Pointer::current().pressed.get());
            bool isLost = Pointer::current().choosesNothing || first.empty(); // what took it may have gone at once
            // With 0 the comparison with the time below ends the watch.
            until = isLost ? 0 : time + Watched;
        } else if (touch.delta != Vec2()) {
            until = 0; // a drag
        }
    }
    if (Input::wheel() != 0 || Input::touchCount() > 1) until = 0; // the watch is for one finger that taps
    if (time > until) return;
    auto meaning = meaningOf(Pointer::objectAt(at));
    if (meaning.empty()) return; // nothing takes it
    // If the meaning changes at 10.2, it can be reported until 10.5, unless Pointer::hasJustCome()
    // holds throughout.
    if (std::exchange(now, meaning) != meaning) since = time;
    // Passing from a full page of a dialog to bare ground counts as going on, but not the other
    // way round.
    bool goesOn = now == first || (now == Anywhere && first.starts_with(Anywhere));
    if (goesOn || time > since + Glance || Pointer::hasJustCome(at)) return;
    if (told.insert(first + now).second) ADD_FAILURE() << "who taps " << first << " twice taps, unread, " << now;
}
}
