/*
 * Judges from the objects on the screen whether a player would try to tap them, and finds those
 * whose taps something else takes. isInviting() joins three tests: the object listens, it is
 * bright, and it doesn't fill the screen. covered() puts that question to every live collider and
 * compares it with what the pointer would really hit there. isRefused() and mayBeDead() name the
 * exceptions for callers that tap and await an answer.
 */
#pragma once
// What looks as if it could be tapped, and what follows a tap.
#include "engine/core/world.h"
#include "engine/view/button.h"
#include "engine/view/canvas.h"
#include "engine/view/collider.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "engine/view/screen.h"
#include "engine/view/test_look.h"
#include "journeys/journey.h"
#include "journeys/sight.h"

namespace journeys {
struct Taps {
    static Look everything() {
        Look all;
        for (auto root : world().roots()) all.merge(lookOf(*root));
        return all;
    }
    // One listening part is enough. A button that is switched off doesn't count itself, but
    // another part of the same object still can. The part that only plays a sound is left out
    // although it has an OnClick.
    static bool isMeantForTaps(const GameObject& o) { // a button, or a part of it listens
        return std::ranges::any_of(o.components(), [](auto part) {
            if (auto button = dynamic_cast<Button*>(part)) return button->isEnabled();
            auto listener = dynamic_cast<PointerListener*>(part);
            if (listener) return bool(listener->onClick);
            return part->classType().has("OnClick", 0) && std::string_view(part->classType().name) != "UIPlaySystemSe";
        });
    }
    // If the object has a visible widget of its own, that one alone decides: a grey of 0.5 is
    // dark, even with a white label on it. Only without one do the widgets below it count, and a
    // single lit one is enough.
    static bool isBright(const GameObject& o) { // what it shows itself, or else what lies on it
        auto isSeen = [](const Widget* w) { return w->isVisible() && w->finalAlpha() > 0.3f; };
        auto isLit = [&](const Widget* w) {
            auto c = w->colour();
            return isSeen(w) && std::max({c.r, c.g, c.b}) > 0.62f;
        };
        auto own = o.get<Widget>();
        return own && isSeen(own) ? isLit(own) : std::ranges::any_of(o.allBelow<Widget>(false), isLit);
    }
    static bool isWhole(const GameObject& o) { // the screen, or nearly
        auto collider = o.get<Collider>();
        auto size = collider ? collider->bounds().max - collider->bounds().min : Vec3(0);
        // The limit is about 353894 square units: 1024 by 400 is whole, 800 by 400 isn't.
        return size.x * size.y > 0.6f * 1024 * 576;
    }
    static bool isInviting(const GameObject& o) { return isMeantForTaps(o) && isBright(o) && !isWhole(o); }

    static bool isRefused(const GameObject& o) { // a card below a mask that says why
        auto mask = o.child("dispObject/maskSprite");
        return mask && mask->isShown();
    }

    // What answers nothing, though it is bright and hears.
    static bool mayBeDead(const std::string& path) {
        static constexpr std::pair<const char*, const char*> all[] = {
            {"/HelpCell", "a row to be read, which follows the finger"},
            {"/HelpRow", "the same"},
            {"/ServantStatus/", "a page to be read"},
            {"/pageLabel", "words, of which the links answer"},
            {"/tree_root/", "a spell, for battles"},
            {"/tabs2/button", "chosen already, like the next ones"},
            {"/modeUserDetailButton", ""},
            {"/classButton1", ""},
            {"/indicator1", ""},
            {"/m_toggleList1", ""},
            {"/sortButtonList1", ""},
            {"/classButtonList1", ""},
            {"/skillInfoList1", ""},
            {"/npCombineCtr/commandCard", "a picture"},
            {"/OutfitIcon", ""},
            {"/favoriteChangeManager/", "the present favourite"},
            {"/clearButton", "nothing is chosen yet"},
            {"/sliderInfo/", "the guide, while she speaks"},
            {"/informationPanel/plate", "turns a page that turns by itself, too"},
        };
        // A name that ends in a slash fits whatever follows it. Any other must end the path or be
        // followed by something that is neither letter nor digit. The test for npos comes first,
        // since without a find the end means nothing.
        return std::ranges::any_of(all, [&](auto& one) { // a whole name: "/indicator1" isn't "/indicator10"
            auto at = path.find(one.first), end = at + std::string_view(one.first).size();
            return at != path.npos && (path[end - 1] == '/' || end == path.size() || !std::isalnum(path[end]));
        });
    }

    // What is seen and takes taps, but can't be reached: something takes them that lies no higher, or isn't seen
    // itself.
    static std::string covered() {
        std::string told;
        Canvas::shared().order();
        auto pictures = seenPictures();
        for (auto root : world().roots())
            for (auto collider : root->allBelow<Collider>(false)) {
                auto& o = collider->gameObject();
                bool isFlat = collider->bounds().size().x < 1; // it has shrunk away
                if (!collider->isLive() || isFlat || !isInviting(o)) continue;
                auto at = Journey::placeOf(o);
                auto widget = o.getBelow<Widget>(false);
                // Half the screen is 512 by 288 units, so these limits leave out a rim of 12. What
                // its panel clips away there is left out as well, as nobody sees it.
                if (std::abs(at.x) > 500 || std::abs(at.y) > 276 || !widget || !widget->panel() ||
                    !widget->panel()->isVisible(collider->bounds().center()))
                    continue;
                // Turns units from the middle into pixels. On a screen of 2048 by 1152 pixels that
                // is 576 units high, the place {100, 50} becomes {1224, 676}.
                auto hit = Pointer::objectAt(Vec2(Screen::width(), Screen::height()) / 2.0f +
                                             at * (float(Screen::height()) / Screen::unitsHigh()));
                // These are in order: nothing is hit, the object itself or a part of it is, or
                // something that fills the screen takes all taps.
                if (!hit || hit == &o || isWhole(*hit) || hit->path().starts_with(o.path())) continue;
                auto over = hit->getBelow<Widget>(false);
                if (!over || !over->panel()) continue;
                bool isHigher = over->panel()->depth() > widget->panel()->depth();
                // A higher panel that hides the place is no surprise, for the player sees it. It
                // is told only if the object still shows through almost clearly, at 0.9 or more.
                if (isHigher && Covered(*collider, pictures).clearAt(at) < 0.9f) continue;
                told += "\n" + o.path() + " lies below " + hit->path();
            }
        return told;
    }
};
}
