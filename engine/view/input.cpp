/*
 * Collects what the device reports and hands it out frame by frame. Touches, text with keys, and
 * wheel steps wait in queues and a sum until nextFrame() moves a share of them into the state that
 * the getters read. A hovering mouse changes position_ at once, and composed text bypasses the
 * queues too. Calling nextFrame() more than once a frame would make short presses and keys vanish
 * before anybody reads them.
 */
#include "engine/view/input.h"
#include <algorithm>
#include <deque>

namespace engine {
namespace {
struct Happening {
    enum What { Press, Move, Lift, Lose } what;
    int32_t finger;
    Vec2 at;
    bool isMouse;
};
std::deque<Happening> waiting;
std::vector<Input::Touch> touchesNow;
// One frame's share: text, then the keys that followed it. Typing "ab", Enter, "c" makes two
// shares, so the "c" arrives a frame after the Enter.
struct Typing {
    std::string text;
    std::vector<Key> keys; // after it
};
std::deque<Typing> typing;
std::vector<Key> keysNow;
float wheelNext = 0;

// The pointer goes into touchesNow and does not outlive a push_back or erase there.
Input::Touch* find(int32_t finger) {
    auto found = std::ranges::find(touchesNow, finger, &Input::Touch::finger);
    return found == touchesNow.end() ? nullptr : &*found;
}
bool isOver(const Input::Touch& t) { return t.phase == Input::Phase::Ended || t.phase == Input::Phase::Cancelled; }
}

const std::vector<Input::Touch>& Input::touches() { return touchesNow; }
bool Input::isHeld() { return !touchesNow.empty() && !isOver(touchesNow[0]); }
bool Input::wentDown() { return !touchesNow.empty() && touchesNow[0].phase == Phase::Began; }
const std::vector<Key>& Input::keys() { return keysNow; }
bool Input::wentDown(Key key) { return std::ranges::find(keysNow, key) != keysNow.end(); }

void Input::press(int32_t finger, Vec2 at, bool isMouse) { waiting.push_back({Happening::Press, finger, at, isMouse}); }
void Input::move(int32_t finger, Vec2 to) { waiting.push_back({Happening::Move, finger, to, false}); }
void Input::lift(int32_t finger, Vec2 at) { waiting.push_back({Happening::Lift, finger, at, false}); }
void Input::hover(Vec2 at) { position_ = at; }
void Input::scroll(float steps) { wheelNext += steps; }
void Input::key(Key key) {
    if (typing.empty()) typing.emplace_back();
    typing.back().keys.push_back(key);
}
void Input::type(std::string_view text) {
    if (typing.empty() || !typing.back().keys.empty()) typing.emplace_back();
    typing.back().text += text;
    composed_.clear();
}
// Presses not yet delivered are dropped; fingers that are down become Cancelled at their last
// position in the next frame.
void Input::releaseAll() {
    waiting.clear();
    for (auto& touch : touchesNow) {
        if (!isOver(touch)) waiting.push_back({Happening::Lose, touch.finger, touch.position, false});
    }
}

void Input::nextFrame() {
    wheel_ = std::exchange(wheelNext, 0.0f);
    typed_.clear();
    keysNow.clear();
    if (!typing.empty()) {
        typed_ = std::move(typing.front().text);
        keysNow = std::move(typing.front().keys);
        typing.pop_front();
    }
    // A finger that ended was readable for one whole frame; removing it before the queue is read
    // lets the same number go down again.
    std::erase_if(touchesNow, isOver);
    for (auto& touch : touchesNow) {
        touch.phase = Phase::Stationary;
        touch.delta = {};
    }
    std::vector<int32_t> changed; // a finger changes its phase once a frame; movements gather
    for (auto each = waiting.begin(); each != waiting.end();) {
        auto touch = find(each->finger);
        bool hasChanged = std::ranges::find(changed, each->finger) != changed.end();
        // Press, move, move, lift of one finger take three frames: Began, then Moved with both
        // movements summed in delta, then Ended. What must wait stays in the queue.
        if (hasChanged && (each->what != Happening::Move || !touch || touch->phase != Phase::Moved)) {
            ++each;
            continue;
        }
        // A press that is refused leaves no touch, so the finger's later moves and lift are used
        // up without effect.
        if (each->what == Happening::Press && !touch) {
            if (hasMultiTouch_ || touchesNow.empty())
                touchesNow.push_back({each->finger, Phase::Began, each->at, {}, each->isMouse});
        } else if (touch && each->what != Happening::Press) {
            touch->delta += each->at - touch->position;
            touch->position = each->at;
            touch->phase = each->what == Happening::Lift   ? Phase::Ended
                           : each->what == Happening::Lose ? Phase::Cancelled
                                                           : Phase::Moved;
        }
        changed.push_back(each->finger);
        each = waiting.erase(each);
    }
    if (!touchesNow.empty()) position_ = touchesNow[0].position;
}
}
