/*
 * Dims the screen around given rectangles and puts arrows at given places. Open() throws away the
 * old marks and windows, builds new ones and fades the mask in while the windows shrink from the
 * whole screen to their rectangles. Whenever the mask's geometry is filled, cutWindows() leaves
 * out what lies in the windows at their present size. Close() fades the panel out and ends in
 * EndClose(). Opening and closing share one callback field, so each must stop what the other has
 * left running.
 */
#include "game/ui/common/tutorial_arrow_menu.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
// Animates the size of the Sprite on its own object, which must have one.
class WidgetSizeTween : public ValueTween<WidgetSizeTween, Vec2> {
public:
    Vec2 value() const override { return get<Sprite>()->size(); }
    void value(Vec2 size) override { get<Sprite>()->size(size); }
    COMPONENT(WidgetSizeTween)
};
FIELDS(WidgetSizeTween)

namespace {
// Windows are drawn at half their size, so that their rims stay fine while they shrink.
constexpr float WindowScale = 0.5f;
constexpr float AlmostClear = 0.005f;
}
FIELDS(TutorialArrowMark, rotation, oldArrow, arrow, touchIcon, touchIconPosition, messageLabel)
FIELDS(TutorialArrowMenu, basePanel, baseArrow, basePeepWindow, maskSprite, tutorialArrowMarkPrefab,
       tutorialPeepWindowTexturePrefab)
CALLABLE(TutorialArrowMenu, EndClose)

// On what the arrow points at: in the middle of a button, on a long row straight ahead of the arrow's tip.
static Vec2 touchPlace(Vec2 tip, float way, const Some<Rect>& windows) {
    constexpr float Ahead = 34, ButtonsSize = 200;
    float turn = glm::radians(way);
    // Degrees count from straight down: 0 gives a place 34 below the tip, 90 one 34 to its right.
    auto place = tip + Ahead * Vec2(std::sin(turn), -std::cos(turn));
    for (auto& window : windows) {
        if (!window.contains(place)) continue;
        // Each axis is judged by itself: in a row of 600 x 80 the x stays ahead of the tip and the
        // y moves to the middle. The first window that holds the place decides.
        if (window.width <= ButtonsSize) place.x = window.center().x;
        if (window.height <= ButtonsSize) place.y = window.center().y;
        break;
    }
    return place;
}
void TutorialArrowMark::Init(Vec2 pos, float way, const Some<Rect>& windows) {
    // Switches between two whole sets: the arrow with a touch icon, or the old arrow with a
    // message.
    bool isNew = ConstantMaster::isFlag20200805();
    arrow->isActive(isNew);
    touchIcon->isActive(isNew);
    messageLabel->gameObject().isActive(!isNew);
    oldArrow->isActive(!isNew);
    messageLabel->text(text("TUTORIAL_ARROW_MARK_MESSAGE"));
    rotation->localEulerAngles({0, 0, way});
    // An arrow from the side lifts the icon by the full 40, an upright one by nothing.
    float raise = std::abs(std::sin(glm::radians(way))) * TOUCH_ICON_SIDE_OFFSET;
    // Adds to the position it finds, so a second Init() on the same mark would lift it twice.
    // Open() makes new marks for this.
    touchIconPosition->localPosition(touchIconPosition->localPosition() + Vec3(0, raise, 0));
    // Place and raise are taken off here because the mark itself is moved to `pos` and the raise
    // was added above.
    touchIcon->localPosition({touchPlace(pos, way, windows) - pos - Vec2(0, raise), 0});
    gameObject().localPosition({pos, 0});
}

void TutorialArrowMenu::wake() {
    // Hooked in once; from then on the mask is cut anew each time it is filled, so the holes
    // follow the shrinking windows.
    maskSprite->afterFill = [this](Widget&, Geometry& mask) { cutWindows(mask); };
}
void TutorialArrowMenu::ObjectInitialize() {
    for (auto list : {&tutorialArrowMarkList_, &tutorialPeepWindowTextureList_}) {
        for (auto& object : *list) destroy(object);
        list->clear();
    }
}
void TutorialArrowMenu::Init() {
    ObjectInitialize();
    gameObject().isActive(false);
}
// May be null, when none is wired and this object has none either.
Panel* TutorialArrowMenu::panel() const { return basePanel ? basePanel.get() : get<Panel>(); }

void TutorialArrowMenu::Open(const Some<Vec2>& posList, const Some<float>& ways, const Some<Rect>& rects,
                             Callback func) {
    callbackFunc_ = std::move(func);
    // A delayed EndClose() of an earlier close would hide the new opening and use up its callback.
    cancelCalls("EndClose");
    gameObject().isActive(true);
    ObjectInitialize();
    for (auto& rect : rects) addPeepWindow(rect);
    for (size_t i = 0; i < posList.size(); ++i) {
        auto mark = createObject(&tutorialArrowMarkPrefab.seed(*this), baseArrow);
        // Directions count singly if there are at least two and no more than the places. With
        // three places and {0, 90} the marks get 0, 90 and again 0; a surplus of directions gives
        // all marks the first.
        bool hasOwnWays = ways.size() > 1 && ways.size() <= posList.size();
        float way = ways.isEmpty() ? 0 : ways[hasOwnWays && i < ways.size() ? i : 0];
        mark->ensure<TutorialArrowMark>().Init(posList[i], way, rects);
        tutorialArrowMarkList_.emplace_back(mark);
    }
    if (auto panel = this->panel()) {
        // Stops the fade of a close under way, whose end would call EndClose().
        if (auto tween = panel->get<AlphaTween>()) tween->isEnabled(false);
        panel->alpha(1);
    }
    auto& mask = maskSprite->gameObject();
    mask.isActive(!rects.isEmpty());
    // With nothing to dim, or under a hidden parent, no fade is waited for: the mask gets its
    // final alpha and the callback runs now.
    if (!mask.isShown()) {
        maskSprite->alpha(MASK_ALPHA);
        return callOnce(callbackFunc_);
    }
    maskSprite->alpha(AlmostClear);
    auto& dimming = AlphaTween::begin(mask, OPEN_TIME, MASK_ALPHA);
    dimming.ease = Ease::OutQuad;
    dimming.onFinished.set(whileAlive([this] { callOnce(callbackFunc_); }));
}
void TutorialArrowMenu::showArrow(size_t number, bool isShown) {
    // Numbers past the end are ignored, and so are marks that no longer exist.
    if (number >= tutorialArrowMarkList_.size()) return;
    if (auto& mark = tutorialArrowMarkList_[number]) mark->isActive(isShown);
}
void TutorialArrowMenu::addPeepWindow(const Rect& rect) {
    auto& window = *createObject(&tutorialPeepWindowTexturePrefab.seed(*this), basePeepWindow);
    window.localPosition({rect.center(), 1});
    window.localScale({WindowScale, WindowScale, 1});
    // Starts as large as the screen: 2048 x 1152 at half scale covers 1024 x 576.
    window.get<Sprite>()->size(Vec2(Screen::DesignWidth, Screen::DesignHeight) / WindowScale);
    // Fractions are dropped before the scale is made up for: 100.7 x 50.2 becomes 100 x 50 and
    // then 200 x 100.
    auto target = glm::trunc(Vec2(rect.width, rect.height)) / WindowScale;
    WidgetSizeTween::begin(window, OPEN_TIME, target).ease = Ease::OutQuad;
    tutorialPeepWindowTextureList_.emplace_back(&window);
}
// What lies in a window isn't dimmed: the mask's quad becomes a grid of those around the windows.
void TutorialArrowMenu::cutWindows(Geometry& mask) const {
    // Works on a plain quad; any other geometry is left as it is.
    if (mask.vertices.size() != 4) return;
    struct Box {
        float left, bottom, right, top;
    };
    std::vector<Box> holes;
    // Taken as the lower left and upper right corners; clamping below needs them in that order.
    auto corner = mask.vertices[0], opposite = mask.vertices[2];
    std::vector<float> xs{corner.place.x, opposite.place.x}, ys{corner.place.y, opposite.place.y};
    for (auto& window : tutorialPeepWindowTextureList_) {
        if (!window) continue;
        auto middle = maskSprite->gameObject().toLocal(window->position());
        // A sprite of 200 is drawn 100 wide, so it reaches 50 to each side of its middle.
        auto half = window->get<Sprite>()->size() * WindowScale / 2.0f;
        Box hole{middle.x - half.x, middle.y - half.y, middle.x + half.x, middle.y + half.y};
        holes.push_back(hole);
        // Edges beyond the mask are drawn in to its rim, so no piece sticks out.
        for (float x : {hole.left, hole.right}) xs.push_back(std::clamp(x, corner.place.x, opposite.place.x));
        for (float y : {hole.bottom, hole.top}) ys.push_back(std::clamp(y, corner.place.y, opposite.place.y));
    }
    std::ranges::sort(xs);
    std::ranges::sort(ys);
    // All pieces use this one point of the texture, so cutting can't shift or stretch a picture
    // across them.
    auto uv = (corner.uv + opposite.uv) / 2.0f;
    mask.vertices.clear();
    // A mask from 0 to 100 with a window from 40 to 60 on both axes gives three columns and rows:
    // nine cells, of which the middle one is left out.
    for (size_t i = 1; i < xs.size(); ++i) {
        for (size_t j = 1; j < ys.size(); ++j) {
            // Testing a cell's middle is enough, since the windows' edges are themselves grid
            // lines and none runs through a cell. This holds for overlapping windows too.
            float x = (xs[i - 1] + xs[i]) / 2, y = (ys[j - 1] + ys[j]) / 2;
            bool isSeenThrough = std::ranges::any_of(
                holes, [&](auto& h) { return x > h.left && x < h.right && y > h.bottom && y < h.top; });
            if (xs[i] == xs[i - 1] || ys[j] == ys[j - 1] || isSeenThrough) continue;
            mask.quad(xs[i - 1], ys[j - 1], xs[i], ys[j], uv.x, uv.y, uv.x, uv.y, corner.colour);
        }
    }
}

void TutorialArrowMenu::Close(Callback callback) {
    callbackFunc_ = std::move(callback);
    // Its end would also call the shared callback, which by now is the one for closing.
    if (auto dimming = maskSprite->get<AlphaTween>()) dimming->isEnabled(false); // it may still open
    auto panel = this->panel();
    // Where no fade can be seen, a timer of the same length leads to EndClose(); an earlier one is
    // cancelled so that it comes once.
    if (!panel || panel->alpha() == 0 || !panel->isLive()) {
        cancelCalls("EndClose");
        return callLater("EndClose", CLOSE_TIME);
    }
    panel->alpha(1);
    auto& fading = AlphaTween::begin(panel->gameObject(), CLOSE_TIME, 0);
    fading.ease = Ease::OutQuad;
    fading.onFinished.set(this, "EndClose");
}
void TutorialArrowMenu::EndClose() {
    // Clears before the callback runs, so the callback can open the menu again.
    Init();
    callOnce(callbackFunc_);
}
}
