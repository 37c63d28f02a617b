/*
 * Opens the window and runs the frame loop. world() is driven through two hooks: the input hook
 * turns SDL events into Input calls and then advances Input and Pointer, and the draw hook paints
 * the canvas. Before any window exists a plainer input hook is in place, and open() swaps in the
 * one that polls SDL. run() paces frames in real time, while step() makes one frame of a length
 * the caller chooses. The flags for closing, seen and drawn are static and shared by the event
 * reader, the draw hook and the loop.
 */
#include "engine/view/window.h"
#include "engine/core/world.h"
#include "engine/view/canvas.h"
#include "engine/view/font.h"
#include "engine/view/pointer.h"
#include "engine/view/screen.h"
#include <SDL.h>
#include <chrono>
#include <malloc.h>
#include <thread>

namespace engine {
// Touches work without a window too: tests and tools feed Input.
static const bool connected = [] {
    // Runs during static initialization, so the hook is there before main() starts; open() later
    // replaces it.
    world().input = [] {
        Input::nextFrame();
        Pointer::process();
    };
    return true;
}();

void Window::open(int32_t width, int32_t height, const std::string& title) {
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 128 << 10); // pictures come and go: their memory goes back to the system at once
    mallopt(M_ARENA_MAX, 2);              // one for each thread would keep what that thread once needed
#endif
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // a finger is no mouse
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    {
        // The jthread joins at the end of this block, so open() goes on only when the fonts are
        // ready. The graphics open on the calling thread meanwhile.
        std::jthread fonts(openFonts); // done before the window is: it takes longer
        graphics().open(width, height, title);
    }
    isClosing_ = false;
    isSeen_ = true;
    world().input = [] {
        readEvents();
        Input::nextFrame();
        Pointer::process();
    };
    // Both flags are read anew for each draw, so a hidden window or a skipped picture costs no
    // painting while the rest of the frame still runs.
    world().draw = [] {
        if (isSeen_ && isDrawn_) Canvas::shared().draw();
    };
    SDL_StopTextInput();
}
void Window::close() {
    // Emptied before the graphics close, so a frame that comes later doesn't paint on what is
    // gone.
    world().draw = [] {};
    graphics().close();
}

// Scales points to pixels and turns y around, since the result counts from the lower left corner.
// With a window of 800 by 600 points and a screen of 1600 by 1200 pixels, (100, 150) becomes (200,
// 1200 - 300) = (200, 900). A window size of 0 counts as 1 to keep the division valid.
static Vec2 inPixels(float x, float y) { // from SDL's places, which count in points from the upper left corner
    int wide = 1, high = 1;
    SDL_GetWindowSize(graphics().window(), &wide, &high);
    return {x * float(Screen::width()) / float(std::max(wide, 1)),
            float(Screen::height()) - y * float(Screen::height()) / float(std::max(high, 1))};
}
// Handles only keys that act; letters come as SDL_TEXTINPUT. Repeats aren't filtered, so a held
// arrow or Backspace keeps sending its key.
static void readKey(const SDL_KeyboardEvent& event) {
    bool isCommand = event.keysym.mod & (KMOD_CTRL | KMOD_GUI);
    switch (event.keysym.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: Input::key(Key::Escape); break;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: Input::key(Key::Enter); break;
    case SDLK_TAB: Input::key(Key::Tab); break;
    case SDLK_BACKSPACE: Input::key(Key::Backspace); break;
    case SDLK_DELETE: Input::key(Key::Delete); break;
    case SDLK_LEFT: Input::key(Key::Left); break;
    case SDLK_RIGHT: Input::key(Key::Right); break;
    case SDLK_UP: Input::key(Key::Up); break;
    case SDLK_DOWN: Input::key(Key::Down); break;
    case SDLK_HOME: Input::key(Key::Home); break;
    case SDLK_END: Input::key(Key::End); break;
    case SDLK_v:
        if (isCommand) Input::key(Key::Paste);
        break;
    }
}
static int32_t fingerOf(SDL_FingerID id) { // small numbers; 0 is the mouse
    static std::vector<SDL_FingerID> known;
    // Ids get numbers in the order they first appear: 7, 9, 7 give 1, 2, 1. Nothing is taken out
    // of the list, so a number stays with its id as long as the program runs.
    auto at = std::ranges::find(known, id);
    if (at == known.end()) at = known.insert(known.end(), id);
    return int32_t(at - known.begin()) + 1;
}

void Window::readEvents() {
    for (SDL_Event event; SDL_PollEvent(&event);) {
        auto finger = [&] {
            return inPixels(event.tfinger.x * float(Screen::width()), event.tfinger.y * float(Screen::height()));
        };
        switch (event.type) {
        case SDL_QUIT: isClosing_ = true; break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                Input::press(0, inPixels(float(event.button.x), float(event.button.y)), true);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                Input::lift(0, inPixels(float(event.button.x), float(event.button.y)));
            break;
        case SDL_MOUSEMOTION: {
            auto at = inPixels(float(event.motion.x), float(event.motion.y));
            // A move with the left button down is a drag of pointer 0; without it the mouse only
            // hovers.
            event.motion.state& SDL_BUTTON_LMASK ? Input::move(0, at) : Input::hover(at);
            break;
        }
        case SDL_MOUSEWHEEL: Input::scroll(event.wheel.preciseY); break;
        case SDL_FINGERDOWN: Input::press(fingerOf(event.tfinger.fingerId), finger()); break;
        case SDL_FINGERMOTION: Input::move(fingerOf(event.tfinger.fingerId), finger()); break;
        case SDL_FINGERUP: Input::lift(fingerOf(event.tfinger.fingerId), finger()); break;
        case SDL_KEYDOWN: readKey(event.key); break;
        case SDL_TEXTINPUT: Input::type(event.text.text); break;
        case SDL_TEXTEDITING: Input::compose(event.edit.text); break;
        case SDL_WINDOWEVENT:
            switch (event.window.event) {
            case SDL_WINDOWEVENT_CLOSE: isClosing_ = true; break; // a hidden one stays: SDL waits for the last
            case SDL_WINDOWEVENT_EXPOSED: graphics().redraw(); break;
            case SDL_WINDOWEVENT_SIZE_CHANGED: {
                int wide = 0, high = 0;
                // Asks for the drawable size because Screen counts in pixels, while the event
                // tells the size in points.
                SDL_GL_GetDrawableSize(graphics().window(), &wide, &high);
                Screen::size(wide, high);
                graphics().redraw();
                break;
            }
            case SDL_WINDOWEVENT_FOCUS_GAINED: world().appFocus(true); break;
            case SDL_WINDOWEVENT_FOCUS_LOST:
                // The lift of a button or finger may go to another window once the focus is lost,
                // so whatever is pressed is let go here, before the world hears of it.
                Input::releaseAll();
                world().appFocus(false);
                break;
            case SDL_WINDOWEVENT_HIDDEN:
            case SDL_WINDOWEVENT_MINIMIZED: isSeen(false); break;
            case SDL_WINDOWEVENT_SHOWN:
            case SDL_WINDOWEVENT_MAXIMIZED:
            case SDL_WINDOWEVENT_RESTORED: isSeen(true); break;
            }
            break;
        }
    }
}

void Window::isSeen(bool on) {
    // SDL may report one change by several events, such as minimized and hidden. Only the one that
    // changes the flag reaches appPause().
    if (std::exchange(isSeen_, on) != on) world().appPause(!on);
}

static int64_t deviceUptime() { // asleep or not
    timespec passed{};
    clock_gettime(CLOCK_BOOTTIME, &passed);
    return passed.tv_sec;
}
void Window::run() {
    using Clock = std::chrono::steady_clock;
    auto last = Clock::now(), moved = last, nextPicture = last;
    // The date is fixed once and then follows the uptime. Started at date 1000 with an uptime of
    // 100, this is 900, and at an uptime of 160 the date is 1060, whatever the system clock says
    // by then.
    auto bootDate = std::time(nullptr) - deviceUptime();
    while (!isClosing_) {
        auto now = Clock::now();
        // After a long pause the game goes on where it stood instead of leaping ahead.
        double seconds = std::min(std::chrono::duration<double>(now - last).count(), 0.25);
        last = now;
        world().clock.date(bootDate + deviceUptime()); // whoever turns the device's clock meanwhile changes nothing
        // Set before frame(), whose draw hook reads it. A running clock has every frame drawn; a
        // held one only once nextPicture has come.
        isDrawn_ = !world().clock.isHeld() || now >= nextPicture;
        world().frame(isSeen_ ? seconds : 0);
        if (graphics().show()) {
            moved = now;
            auto shown = Clock::now();
            // Counted from the start of the frame. If 80 ms have passed when show() returns, the
            // next picture waits another 80 ms, so at most about half the time goes into pictures
            // while the clock is held. After 50 ms or less there is no wait.
            nextPicture = shown - now > std::chrono::milliseconds(50) ? shown + (shown - now) : shown;
        }
        bool isOnItsWay = world().clock.isHeld(), isResting = !isSeen_ || now - moved > std::chrono::seconds(1);
        // Sleeping until a point counted from the frame's start takes the work already done into
        // account: at 60 frames that is 16666 microseconds after `now`. At rest the loop waits for
        // an event instead, up to 66 ms when seen and 100 ms when not. An event that ends the wait
        // early counts as movement, which brings a second of full speed. The null leaves that
        // event in the queue for the next frame to read.
        if (isOnItsWay || !isResting)
            std::this_thread::sleep_until(now + std::chrono::microseconds(1'000'000 / std::max(frameRate_, 1)));
        else if (SDL_WaitEventTimeout(nullptr, isSeen_ ? 1000 / RestingFrameRate : 100))
            moved = Clock::now();
        SDL_FlushEvent(SDL_POLLSENTINEL); // the wait leaves one, and the next frame would read nothing behind it
    }
    // The last frame may have been a skipped one, and step() doesn't set this flag itself.
    isDrawn_ = true;
    world().appQuit();
}
void Window::step(double seconds) {
    // Read once, so that the pause and the length of the frame agree even if frame() changes the
    // hold. The millisecond of sleep lets the threads that are waited for get on.
    bool isHeld = world().clock.isHeld();
    if (isHeld) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    world().frame(isHeld ? 0 : seconds);
    graphics().show();
}
}
