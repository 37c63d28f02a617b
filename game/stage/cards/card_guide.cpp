/*
 * Leads the player through the tutorial battles while cards are chosen, and decides which cards
 * take a tap. checkTutorial() finds the lesson for the current tutorial, wave and turn, opens its
 * message with arrows and windows, and reports END_PROC, either at once or from a callback.
 * OpenInitiarize() has to run before it in a turn, because it sets the lock on taps that
 * callbackTutorial50() lifts. Progress itself is kept in the battle data, which isTouchable() and
 * the speed button consult as well.
 */
#include "game/stage/cards/card_guide.h"
#include "engine/view/widget.h"
#include "game/battle/battle_data.h"
#include "game/masterdata/localization_manager.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/director/battle_performance.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/tutorial_arrow_menu.h"

namespace game {
FIELDS(CardGuide)
CALLABLE(CardGuide, checkTutorial, OpenInitiarize)

// Places of the 1024 x 576 design.
static const Some<Vec2> OVER_THREE{Vec2(0, 0), Vec2(-200, 0), Vec2(-400, 0)},
    OVER_DEVICE{Vec2(-167, 165), Vec2(-200, -80), Vec2(-400, -80)}, OVER_SPEED{Vec2(474, 238)},
    ON_THREE{Vec2(0, -50), Vec2(-200, -50), Vec2(-400, -50)};
// Each is x, y, width and height around the middle of the screen: SPEED ends at 436 + 76 = 512 and
// 240 + 48 = 288, exactly a corner of the design.
static const Some<Rect> THREE_CARDS{Rect(-500, -230, 600, 250)},
    DEVICE_AND_TWO{Rect(-246, 12, 162, 168), Rect(-500, -230, 400, 240)}, SPEED{Rect(436, 240, 76, 48)};
// Marks 5, 6 and 7 are the devices; lower ones are ordinary cards.
static constexpr int32_t FIRST_DEVICE = 5;
static constexpr const char* TEACH = "teach";

struct Lesson {
    int32_t tutorial, wave, turn; // wave -1: any
    const char* text;
    const Some<Vec2>* arrows;
    const Some<Rect>* windows;
    float way;
    Vec2 place;
    int32_t fontSize;
};
// At most one row fits a given moment. Turn 4 of tutorial 1 has none, since checkTutorial()
// handles it before the search.
static const Lesson lessons[] = {
    {1, -1, 1, "TUTORIAL_MESSAGE_BATTLE_111", &OVER_THREE, &THREE_CARDS, 0, {0, 160}, 26},
    {1, -1, 2, "TUTORIAL_MESSAGE_BATTLE_122", &OVER_THREE, &THREE_CARDS, 0, {0, 160}, 26},
    {1, -1, 3, "TUTORIAL_MESSAGE_BATTLE_131", &OVER_THREE, &THREE_CARDS, 0, {0, 160}, 26},
    {1, -1, 5, "TUTORIAL_MESSAGE_BATTLE_153", &OVER_DEVICE, &DEVICE_AND_TWO, 0, {200, 60}, 28},
    {2, -1, 2, "TUTORIAL_MESSAGE_BATTLE_223", &OVER_SPEED, &SPEED, 180, {310, -30}, 26},
    {3, 0, 1, "TUTORIAL_MESSAGE_BATTLE_230", &ON_THREE, &THREE_CARDS, 0, {0, 140}, 22},
    {3, 1, 1, "TUTORIAL_MESSAGE_BATTLE_321", &ON_THREE, &THREE_CARDS, 0, {0, 130}, 26},
};

void CardGuide::OpenInitiarize() {
    // A teachDevice() still waiting from before would otherwise open its lesson in this turn.
    stop(TEACH);
    isTouchNgInTutorial = data().tutorialId == 1 && data().turnCount == 4;
}
void CardGuide::checkTutorial() {
    auto hub = CommonUI::Instance();
    int32_t id = data().tutorialId, turn = data().turnCount;
    if (!data().isTutorialCard() || !hub) return sendEvent("END_PROC");
    // The device can't be pointed at while it is invisible. teachDevice() calls this method again
    // once it shows, and then this test lets it through to the table.
    if (auto device = hand().viewOf(FIRST_DEVICE); isFirstDevice() && device && device->nomalwidget->alpha() <= 0) {
        run(teachDevice(device), TEACH);
        return;
    }
    if (id == 2 && turn >= 2) hand().SetCommandPhaseButtonActive(true);
    if (id == 1 && turn == 4) {
        // END_PROC waits for the callback here, and so do all taps.
        return hub->OpenTutorialNotificationDialog(text("TUTORIAL_MESSAGE_BATTLE_141"), TutorialFlag::Id(-1),
                                                   whileAlive([this] { callbackTutorial50(); }));
    }
    for (auto& lesson : lessons) {
        bool isNow =
            lesson.tutorial == id && lesson.turn == turn && (lesson.wave < 0 || lesson.wave == data().wavecount);
        if (!isNow) continue;
        // With devices on offer the message moves aside: in tutorial 3, wave 0, it goes from (0,
        // 140) to (270, 140).
        constexpr float BESIDE_DEVICES = 270;
        // Tutorial 1 adds no windows, as DEVICE_AND_TWO already covers its device.
        auto devices = id == 1 ? std::vector<Rect>() : offeredDevices();
        std::vector<Rect> windows(lesson.windows->begin(), lesson.windows->end());
        windows.insert(windows.end(), devices.begin(), devices.end());
        hub->OpenTutorialNotificationDialogArrow(text(lesson.text), *lesson.arrows, windows, lesson.way,
                                                 devices.empty() ? lesson.place : Vec2(BESIDE_DEVICES, lesson.place.y),
                                                 lesson.fontSize);
        return sendEvent("END_PROC");
    }
    // Without a lesson, the other tutorials still get arrows over the three cards; tutorial 1
    // simply goes on.
    if (id != 1) return callbackCommandTutorial01();
    sendEvent("END_PROC");
}
bool CardGuide::isFirstDevice() const { return data().tutorialId == 1 && data().turnCount == 5; }
Task CardGuide::teachDevice(Ptr<BattleCommandComponent> device) {
    while (device && device->nomalwidget->alpha() <= 0) co_await nextFrame();
    if (!device) co_return;
    checkTutorial();
    pointOn(); // others may be chosen by now
}
void CardGuide::pointOn() {
    auto hub = CommonUI::Instance();
    if (!hub || !data().isTutorialCard()) return;
    for (size_t i = 0; auto mark : {isFirstDevice() ? FIRST_DEVICE : 2, 1, 0}) { // else they come from the right
        auto card = hand().viewOf(mark);
        // The arrow's number follows the order in OVER_THREE or OVER_DEVICE, so the marks above
        // must be listed in that same order. A chosen card loses its arrow.
        hub->tutorialArrowMenu->showArrow(i++, !card || !card->isSelect());
    }
}
std::vector<Rect> CardGuide::offeredDevices() const {
    constexpr float DEVICE_STEP = 165;
    std::vector<Rect> places;
    for (int32_t i = 0; i < 3; ++i) {
        bool isOffered = hand().viewOf(FIRST_DEVICE + i) && isTouchable(FIRST_DEVICE + i);
        // The steps put the three windows at x -244, -79 and 86.
        if (isOffered) places.emplace_back(-244 + DEVICE_STEP * float(i), 20, 158, 156);
    }
    return places;
}
void CardGuide::callbackCommandTutorial01() {
    auto windows = offeredDevices();
    windows.push_back(THREE_CARDS[0]);
    if (auto hub = CommonUI::Instance()) hub->OpenTutorialArrowMark(OVER_THREE, 0.0f, windows);
    sendEvent("END_PROC");
}
void CardGuide::callbackTutorial50() {
    isTouchNgInTutorial = false;
    sendEvent("END_PROC");
}

// The order of the tests matters: the first device's turn is turn 5, so the rule for turns after 3
// would open all cards if it came earlier.
bool CardGuide::isTouchable(int32_t markindex) const {
    int32_t id = data().tutorialId, turn = data().turnCount;
    if (isTouchNgInTutorial) return false;
    if (isFirstDevice()) return markindex == 0 || markindex == 1 || markindex == FIRST_DEVICE;
    if (id == 1 && turn > 3) return true;
    // Cards wait until the speed button has been pressed, which moves tutorialState from 10 to 20.
    if (id == 2 && turn == 2 && data().tutorialState == 10) return false;
    if (id == 3 && markindex >= FIRST_DEVICE) return true; // somebody has spent lamps on it
    return !data().isTutorialCard() || markindex < 3;
}
bool CardGuide::checkSpeedButtonTutorial() {
    if (data().tutorialId != 2) return false;
    if (data().turnCount > 2) return true;
    if (data().turnCount != 2) return false;
    if (data().tutorialState != 10) return true;
    // Set before the dialog closes, so a second press gets true above and doesn't close it again.
    // The press that ends the lesson itself returns false.
    data().tutorialState = 20;
    if (auto hub = CommonUI::Instance())
        hub->CloseTutorialNotificationDialogArrow(whileAlive([this] { callbackTutorialSpeedNext(); }));
    return false;
}
// Turns the arrows from the speed button to the three cards, which isTouchable() accepts again by
// now.
void CardGuide::callbackTutorialSpeedNext() {
    if (auto hub = CommonUI::Instance())
        hub->OpenTutorialNotificationDialogArrow("", OVER_THREE, THREE_CARDS, 0.0f, {0, 0}, -1);
}
}
