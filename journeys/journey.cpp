/*
 * Plays the whole game against a server of its own: it steps the world frame by frame, finds
 * things by object name, class name or written words, and touches them through the input. A look
 * goes through all, find and isOpen. A tap goes through reach, which waits until the place is open
 * and at rest, then looksAndTaps, then drag, and each of these runs frames itself. Waits are
 * measured by the world's clock, with a second limit in real time, and one that is in vain ends in
 * fail, which takes a picture and throws. Environment variables choose the screen, the frame rate,
 * the pictures and what is recorded.
 */
#include "engine/core/asked.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "engine/device/web_request.h"
#include "engine/scene/scenes.h"
#include "engine/view/bars.h"
#include "engine/view/camera.h"
#include "engine/view/canvas.h"
#include "engine/view/collider.h"
#include "engine/view/graphics.h"
#include "engine/view/input.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "engine/view/window.h"
#include "game/boot/management_manager.h"
#include "game/boot/user_save_data.h"
#include "game/common/settings.h"
#include "game/hub/terminal_scene_component.h"
#include "game/net/request_queue.h"
#include "game/publisher/desktop_platform.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_logger.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_select_dialog.h"
#include "journeys/fighter.h"
#include "journeys/marked_texts.h"
#include <algorithm>
#include <fstream>
#include <mutex>
#include <sstream>
#include <thread>
#include <unordered_set>

namespace journeys {
// Changes only the server's player. Called within become, it reaches the client with the login
// that follows.
void haveWon(server::Player& player, const std::vector<int64_t>& quests) {
    for (auto quest : quests)
        player.put("userQuest", server::Row::of({{"questId", quest}, {"questPhase", 1}, {"clearNum", 1}}));
}
// The level stands in two tables, the servant's own row and the collection's highest level, and
// both are set so that they agree. Should the player have several rows of this servant, each gets
// the level.
void brightenLamp(server::Player& player, int64_t level) {
    constexpr int64_t Guide = 800100;
    for (auto& row : player.all("userSvt"))
        if (row["svtId"] == Guide) player.edit("userSvt", {row["id"]}).set("lv", level);
    player.edit("userSvtCollection", {Guide}).set("maxLv", level);
}
// With a lateness of 0 a wait keeps its length. With 0.5 the factor is 1 + 4 * 0.5 = 3, so 20
// seconds become 60.
static double patient(double seconds) { return seconds * (1 + 4 * WebRequest::lateness); } // all takes longer then
static constexpr auto LongestStandstill = std::chrono::seconds(20); // of real time, with requests under way
static constexpr double TapTime = 0.08, ReactionTime = 0.1;

// The name serves as a file name, and those of parameterized tests contain slashes, which would be
// taken for folders. Outside a test it is "journey".
static std::string testName() {
    auto test = testing::UnitTest::GetInstance()->current_test_info();
    std::string name = test ? std::string(test->test_suite_name()) + "." + test->name() : "journey";
    std::ranges::replace(name, '/', '-');
    return name;
}
static const char* pictureFolder() { return std::getenv("JOURNEY_PICTURES"); }

// Another journey in the same process finds a phone on which the game was never played.
static void forgetLastPlayer() {
    // The saved game, the sealed preferences and the files in the data folder all go. Errors are
    // ignored, as a folder that doesn't exist yet has nothing to forget.
    game::UserSaveData::DeleteSaveData(true);
    Preferences::sealed().removeAll();
    std::error_code ignored;
    for (auto& entry : std::filesystem::directory_iterator(files::dataFolder(), ignored))
        std::filesystem::remove_all(entry, ignored);
}
// Data that a test asks for itself comes first, then LARGE_WORLD, then the marked texts. Each step
// looks whether the data is still empty, so the order of the lines is the order of precedence.
static server::Options inWorld(server::Options options) {
    auto large = std::getenv("LARGE_WORLD");
    if (large && options.data.empty()) options.data = large;
    if (std::getenv("JOURNEY_TEXTS") && options.data.empty()) options.data = worldWithMarkedTexts();
    return options;
}
// The file and the set of known lines are static: in a process with several tests, all lines go to
// the file named after the first that gets here, and a line is written once for all of them.
static void keepTexts(const std::string& folder) {
    static std::ofstream file(folder + "/" + testName());
    static std::set<std::string> known;
    static bool isLong = std::getenv("JOURNEY_TEXTS_LONG");
    lookAtTexts([](const ShownText& text) {
        // Empty values at the end are cut off, but one in the middle stays, so that the values
        // after it keep their column.
        auto values = text.values;
        while (!values.empty() && values.back().empty()) values.pop_back();
        // The first case that fits wins: a text without a key is "words" even if it has a gap.
        // Small ones are told apart only when JOURNEY_TEXTS_LONG is set, and are plain "text"
        // otherwise.
        auto kind = text.key.empty() ? "words" : text.hasGap ? "gap" : text.isSmall && isLong ? "small" : "text";
        auto line = kind + ("\t" + text.key) + "\t" + text.label + "\t" + text.words;
        for (auto& value : values) line += "\t" + value;
        // A line break within a text would split its record, so it becomes a space before the line
        // is compared and written.
        std::ranges::replace(line, '\n', ' ');
        if (known.insert(line).second) file << line << std::endl;
    });
}
// What a journey looks up by name, a line for each answer, and where content is wrong; tools/ledger reads those of all.
static void keepLedger(const std::string& folder) {
    static auto file = std::fopen((folder + "/" + testName()).c_str(), "w");
    if (!file) return;
    onAsked = [](std::string_view kind, std::string_view name, bool isThere) { // on any thread
        // Both are made with new and never destroyed, so a thread that still asks while the
        // process ends finds them intact.
        static auto& lock = *new std::mutex;
        static auto& known = *new std::unordered_set<std::string>;
        if (name.empty()) return;
        std::string line(isThere ? "+\t" : "-\t");
        ((line += kind) += ": ") += name;
        // The line is put together before the lock is taken. The lock guards both the set and the
        // writing, so a line is written once, whichever thread comes first.
        std::lock_guard guard(lock);
        if (known.insert(line).second) std::fprintf(file, "%s\n", line.c_str());
    };
    log::listen([](log::Level level, const std::string& line) {
        // Only the first colon counts, and a digit must follow it at once: "places.txt:12" is
        // recorded, "no picture: 12" isn't. Without a colon, npos + 1 is 0 and the warning is
        // passed over.
        auto colon = line.find(':') + 1; // it names a line of a file
        if (level == log::Level::Warning && colon && std::isdigit(line[colon])) asked("warning", line, false);
    });
}
Journey::Journey(server::Options options) : server(inWorld(std::move(options))) {
    // The first journey of a process keeps what it finds on the disk; each later one clears it
    // before the game starts.
    static bool isFirst = true;
    if (!std::exchange(isFirst, false)) forgetLastPlayer();
    if (auto folder = std::getenv("LEDGER"); folder && !onAsked) keepLedger(folder);
    auto frames = std::getenv("JOURNEY_FRAMES");
    // JOURNEY_FRAMES set to 60 means a mouse, any other value a finger. Without it the hash of the
    // test's name decides, so that some tests run each way while one test doesn't change from run
    // to run.
    isMouse = frames ? std::atoi(frames) == 60 : std::hash<std::string>()(testName()) % 2;
    frameTime = isMouse ? 1.0 / 60 : 1.0 / 30;
    world().isStepped = true;
    if (auto line = std::getenv("JOURNEY_LINE")) WebRequest::lateness = std::atof(line);
    takesDownloads = std::getenv("JOURNEY_TEXTS");
    game::SoundLogger::Instance().listener = [this](auto& sheet, auto& cue, bool isThere) {
        hear(sheet, cue, isThere);
    };
    Window::stay();
    game::provideDesktopPlatform();
    // The game learns here where its server is, so this has to be done before open loads the first
    // scene.
    game::settings::set("app.serverLists", Value::array({server.address() + "/servers.json"}));
    int32_t width = 0, height = 0;
    auto size = std::getenv("JOURNEY_SIZE");
    // Both numbers must be readable, as in "1280x720"; otherwise the screen keeps its size.
    if (size && std::sscanf(size, "%dx%d", &width, &height) == 2) Screen::size(width, height);
    // Without a folder for pictures no window is opened at all. If such a journey fails, fail
    // opens one for its single picture.
    if (!pictureFolder()) return;
    Window::open(Screen::width(), Screen::height(), "journey");
    world().draw = [] {}; // only what is looked at
}
// An interface sound that is heard twice at once is too loud, and mostly something has happened twice. Of all others
// the later one takes the place of the first. Each is told once.
void Journey::hear(const std::string& sheet, const std::string& cue, bool isThere) {
    // A missing sound counts only once all sounds should be there and no request is under way, as
    // one of these may still bring it.
    bool mayStillCome = !WebRequest::awaited().empty();
    if (!isThere && areAllSoundsThere && !mayStillCome && told.insert(cue).second)
        ADD_FAILURE() << "there is no sound " << sheet << "/" << cue;
    if (sheet != game::SoundManager::RESIDENT_RESOURCE_SOUND_NAME) return;
    // The set is emptied at the start of each frame, so "at once" means within one frame. Two
    // fingers may cause the same sound together, and are excused. The insertion stands first
    // because it must happen for each sound, whatever the other conditions say.
    if (!heard.insert(cue).second && fingers < 2 && told.insert(cue).second)
        ADD_FAILURE() << "twice at once: the sound " << cue;
}
Journey::~Journey() {
    // The listener holds this journey, so it goes first: what follows could still play a sound and
    // call into an object that is being destroyed.
    game::SoundLogger::Instance().listener = nullptr;
    game::ManagementManager::reboot(); // lets go of what would go with the process
    game::RequestQueue::ofTheGame().clear();
    world().clear();
    if (graphics().isOpen()) Window::close();
}

// ---- time
void Journey::frame() {
    // This comes before the world moves, so that the sounds of this frame are compared only with
    // each other. The watches look afterwards, at what the frame has made.
    heard.clear();
    world().frame(frameTime);
    if (looksOn) {
        covers.look();
        scrolls.look();
        switches.look();
        taps.look();
        waits.look();
    }
    static int32_t frames = 0;
    if (static auto folder = std::getenv("JOURNEY_TEXTS"); folder && ++frames % 10 == 0) keepTexts(folder);
    // While the clock is held the world waits for something outside it, so the loop sleeps a
    // little instead of keeping the processor busy.
    if (world().clock.isHeld()) std::this_thread::sleep_for(std::chrono::microseconds(200));
}
void Journey::lookAtWords() {
    if (looksOn) words.look();
}
void Journey::wait(double seconds) {
    for (double end = world().clock.realTime + seconds; world().clock.realTime < end;) {
        frame();
        // When the watch reports a wait, the whole time begins again from now. A wait of 2 seconds
        // interrupted after 1.5 thus lasts 3.5 in all.
        if (WaitWatch::isTold()) end = world().clock.realTime + seconds; // what he waits for still has to come
    }
}
// Clears away what may come between at any time. Both waitUntil and reach call it in their loops,
// so no test has to expect it. Downloads are accepted only when texts are being recorded.
void Journey::passCard() {
    if (canTouch("ConnectMark/touchInfoBase")) tapAt({0, 0});
    if (takesDownloads) tapIfOpen("dataUpdateDialog/DecideButton");
}
void Journey::waitUntil(std::function<bool()> isSo, const std::string& what, Line line, double patience) {
    using Clock = std::chrono::steady_clock;
    // Two limits run side by side. The first is in the world's time and grows with the lateness of
    // the line. The second is in real time, and ends a wait in which the clock is held and the
    // first could never pass.
    double end = world().clock.realTime + patient(patience);
    auto stop = Clock::now() + LongestStandstill;
    // The condition is asked before any frame runs, so what is already true costs no time. It may
    // also act, as in readNews, where it taps windows away.
    while (!isSo()) {
        if (world().clock.realTime > end || Clock::now() > stop) fail("waited in vain for " + what, line);
        // The condition is asked again only after 0.1 seconds, as a player needs time to react. A
        // held clock would never get there, so the loop breaks off, and without renewing the limit
        // in real time.
        for (double next = world().clock.realTime + ReactionTime; world().clock.realTime < next;) {
            frame();
            if (world().clock.isHeld()) break;
            stop = Clock::now() + LongestStandstill;
        }
        passCard();
    }
}
static std::string wordsOn(const GameObject& o) {
    std::string words;
    // An object with no label in or below it, such as a bare button, is described by the labels of
    // its parent.
    auto owner = o.parent() && o.allBelow<Label>(false).empty() ? o.parent() : &o;
    for (auto label : owner->allBelow<Label>(false))
        if (label->isVisible() && !label->text().empty() && words.size() < 60)
            words += " \"" + withoutMarks(label->text()) + "\"";
    return words;
}
// Never returns: it takes a picture, records the failure at the line of the test that called, and
// throws. Callers rely on this, as waitUntil has no other way out of its loop.
void Journey::fail(const std::string& why, Line line) {
    auto path = std::string(pictureFolder() ? pictureFolder() : "/tmp") + "/" + testName() + "-failed.png";
    try {
        if (!graphics().isOpen()) {
            // The last argument 0 leaves a driver that is already set as it is.
            setenv("SDL_VIDEODRIVER", "offscreen", 0);
            Window::open(Screen::width(), Screen::height(), "journey");
        }
        world().draw = [] { Canvas::shared().draw(); };
        // At least 5 steps, then more while textures are still loading, up to 5000. A step of 0
        // draws without moving the game on, so the picture shows the moment of the failure.
        for (int32_t i = 0; i < 5 || (!Texture::areAllLoaded() && i < 5000); ++i) Window::step(0);
        std::ofstream(path, std::ios::binary) << writePicture(graphics().read(nullptr));
    } catch (const std::exception& e) {
        // A picture that can't be made mustn't hide the real failure, so its error takes the place
        // of the path in the message.
        path = std::string("none: ") + e.what();
    }
    auto message = why + "\npicture: " + path + "\ncan be touched:";
    for (auto o : touchable()) message += "\n  " + o->path() + wordsOn(*o);
    message += lately();
    ADD_FAILURE_AT(line.file_name(), int(line.line())) << message;
    // The failure is already recorded by the line above. This exception is the one that googletest
    // takes for a reported failure: it ends the test without counting another error.
    throw testing::AssertionException(testing::TestPartResult(testing::TestPartResult::kFatalFailure, line.file_name(),
                                                              int(line.line()), message.c_str()));
}
void Journey::show(const std::string& name) {
    wait(0.5); // what moves comes to rest
    lookAtWords();
    wait(0.1);
    lookAtWords();
    showNow(name);
}
void Journey::showNow(const std::string& name) {
    for (auto root :
         onAsked ? world().roots() : std::vector<GameObject*>()) // the ledger hears which pictures are missing
        for (auto sprite : root->allBelow<Sprite>(false))
            if (sprite->isVisible()) sprite->picture();
    if (!pictureFolder()) return;
    // The drawing is switched on only for this picture and then put back as it was, so that the
    // frames between pictures cost no drawing.
    auto draw = std::exchange(world().draw, [] { Canvas::shared().draw(); });
    for (int32_t i = 0; i < 3 || (!Texture::areAllLoaded() && i < 5000); ++i) Window::step(0);
    world().draw = draw;
    std::ofstream(std::string(pictureFolder()) + "/" + name + ".png", std::ios::binary)
        << writePicture(graphics().read(nullptr));
}

server::Row Journey::rowOf(std::string_view table, server::MasterData::Columns key) {
    return server.look([&](server::World& world) { return world.master().find(table, key); });
}
// Reads from the first player on the server, so somebody must have entered the game before.
int64_t Journey::column(std::string_view table, const server::Player::Key& key, std::string_view name) {
    return server.look([&](server::World& world) { return world.players().front()->find(table, key)[name]; });
}
int64_t Journey::stonesIn(int64_t pack) {
    auto product = rowOf("mstBankShop", pack);
    return product["getChargeStoneNum"] + product["getFreeStoneNum"];
}
int64_t Journey::constant(const std::string& name) {
    return server.look([&](server::World& world) { return world.master().constant(name); });
}

// ---- eyes
static bool isCalled(const GameObject& o, std::string_view name) {
    // The name of a component's class is as good as the object's own, so a test can write
    // "ServantStatusDialog" whatever the object is called.
    return o.name() == name || std::ranges::any_of(o.components(), [=](auto c) { return c->classType().name == name; });
}
// The last part must fit the object itself, and the others must be found above it in the same
// order, with any number of levels between. "a/c" fits a/b/c: c fits at once, b is passed over,
// and a ends the search.
static bool isCalledPath(const GameObject& o, std::string_view path) {
    auto slash = path.rfind('/');
    if (!isCalled(o, path.substr(slash + 1))) return false; // npos + 1 is the whole
    for (auto above = o.parent(); slash != path.npos; above = above->parent()) {
        path = path.substr(0, slash);
        slash = path.rfind('/');
        while (above && !isCalled(*above, path.substr(slash + 1))) above = above->parent();
        if (!above) return false;
    }
    return true;
}
static bool isVisible(const GameObject& o) { // anything of it
    bool hasWidget = false;
    for (auto widget : o.allBelow<Widget>(false)) {
        hasWidget = true;
        if (widget->isVisible()) return true;
    }
    // An object without any widget can't be judged by one and counts as visible, so that bare
    // nodes can be found by name.
    return !hasWidget;
}
static Collider* colliderOf(const GameObject& o) {
    for (auto collider : o.allBelow<Collider>(false))
        if (collider->isLive()) return collider;
    return nullptr;
}
static Vec2 pixelsOf(const GameObject& o) {
    // The middle of a live collider comes first, as that is where a tap works; then the widget's
    // middle, then the bare position.
    auto collider = colliderOf(o);
    auto widget = o.get<Widget>();
    auto middle = collider ? collider->bounds().center() : widget ? widget->worldCenter() : o.position();
    return Vec2(Camera::of(o.layer()).worldToScreen(middle));
}
// Turns pixels into the units of the design, with the origin in the middle of the screen. With
// 1280 by 720 pixels and 720 units of height, the pixel (960, 360) becomes (320, 0). The function
// pixels is the way back.
static Vec2 units(Vec2 pixels) {
    return (pixels - Vec2(Screen::width(), Screen::height()) / 2.0f) * (Screen::unitsHigh() / float(Screen::height()));
}
// What has slid out lies below the frame beside the design, on screens that have one.
static bool isOnScreen(Vec2 pixels) {
    // The place is measured from the middle, so it is doubled to compare it with the whole width
    // and height.
    auto reach = glm::abs(units(pixels)) * 2.0f;
    return reach.x < float(Screen::DesignWidth) && reach.y < float(Screen::DesignHeight);
}
static bool isWithin(const GameObject* o, const GameObject& above) {
    while (o && o != &above) o = o->parent();
    return o;
}
// A word without a collider belongs to what it stands on: the nearest above that takes touches somewhere.
bool Journey::isOpen(const GameObject& o) {
    // What lies off the screen has no hit and is never open.
    auto hit = isOnScreen(pixelsOf(o)) ? Pointer::objectAt(pixelsOf(o)) : nullptr;
    auto ground = &o;
    for (; ground->parent() && !colliderOf(*ground); ground = ground->parent())
        if (ground->get<Collider>()) return false; // it is shut, and what lies below it takes the tap
    return isWithin(hit, *ground) ||
           (hit && o.get<Label>() && isWithin(&o, *hit)); // a row's words, where the row has a button, too
}

// Names come before words: if any object is called so, texts are ignored, and a text that is
// exactly the same comes before those that merely contain it. An inactive object is passed over
// with all below it.
std::vector<GameObject*> Journey::all(const std::string& what) {
    std::vector<GameObject*> named, written, whole;
    auto look = [&](auto& self, GameObject& o) -> void {
        if (!o.isActive()) return;
        if (isCalledPath(o, what) && isVisible(o)) named.push_back(&o);
        auto label = o.get<Label>();
        auto text = label ? withoutMarks(label->text()) : "";
        if (text.find(what) != text.npos && label && label->isVisible()) (text == what ? whole : written).push_back(&o);
        for (auto child : o.children()) self(self, *child);
    };
    for (auto root : world().roots()) look(look, *root);
    auto& found = !named.empty() ? named : !whole.empty() ? whole : written;
    // Only objects without children are dropped for lying off the screen, since the middle of one
    // with children says little about where these are. The list has been chosen by then: if all
    // the named ones drop out, the texts don't take their place.
    std::erase_if(found, [](auto o) { return !o->children().empty() ? false : !isOnScreen(pixelsOf(*o)); });
    return found;
}
std::vector<GameObject*> Journey::touchable() {
    std::vector<GameObject*> found;
    for (auto root : world().roots()) {
        for (auto collider : root->allBelow<Collider>(false)) {
            auto& o = collider->gameObject();
            // The collider's own object must be the one hit in its middle, so what is covered by
            // another isn't listed. The list goes into the message of fail.
            if (collider->isLive() && isOnScreen(pixelsOf(o)) && Pointer::objectAt(pixelsOf(o)) == &o)
                found.push_back(&o);
        }
    }
    return found;
}
GameObject* Journey::find(const std::string& what) {
    auto found = all(what);
    // An open one is preferred. If there is none, the first is returned all the same, so that
    // reach can tell what it lies behind.
    auto open = std::ranges::find_if(found, [](auto o) { return isOpen(*o); });
    return open != found.end() ? *open : found.empty() ? nullptr : found.front();
}
bool Journey::canTouch(const std::string& what) {
    return std::ranges::any_of(all(what), [](auto o) { return isOpen(*o); });
}
std::string Journey::read(const std::string& what) {
    auto object = find(what);
    auto label = object ? object->getBelow<Label>(false) : nullptr;
    // The answer is empty both when nothing is found and when what is found has no label.
    return label ? withoutMarks(label->text()) : "";
}
std::string Journey::heading() {
    auto title = find("titleImg");
    auto picture = title ? title->get<Sprite>() : nullptr;
    std::istringstream lines(readContent("art/atlases.txt")); // which tells how the pictures are made
    for (std::string line; picture && std::getline(lines, line);) {
        std::istringstream words(line);
        std::string kind, back, colour, word, names;
        words >> kind >> back >> colour >> word >> names;
        // Commas are set around the list and the name, so that only a whole name fits: "title1"
        // isn't found in "title10,title2".
        if (kind == "heading" && ("," + names + ",").find("," + picture->spriteName() + ",") != names.npos) return word;
    }
    return "";
}
float Journey::fullness(const std::string& bar) {
    auto object = find(bar);
    return object ? fullness(*object) : -1;
}
float Journey::fullness(const GameObject& object) {
    auto bar = object.getBelow<ProgressBar>(false);
    auto front = bar ? bar->foreground.get() : nullptr;
    // Here -1 means that there is no bar to measure. Otherwise the size is the share that is
    // filled, and a minus sign tells that it fills from the far end.
    if (!front) return -1;
    auto sprite = dynamic_cast<Sprite*>(front);
    if (sprite && sprite->form() == Sprite::Form::Filled)
        return sprite->isFillInverted() ? -sprite->fillAmount() : sprite->fillAmount();
    auto part = front->worldCorners(), whole = bar->background ? bar->background->worldCorners() : part;
    // The share is measured by the edges. A background from 0 to 200 with a front from 50 to 200
    // gives 0.75, and as the front doesn't begin at the left, the result is -0.75. The lower bound
    // keeps a background without width from dividing by zero.
    float full = (part[3].x - part[0].x) / std::max(whole[3].x - whole[0].x, 0.001f);
    return part[0].x > whole[0].x + 0.01f ? -full : full;
}
// All digits are joined, whatever stands between them: "1,250" gives 1250, but "3/10" gives 310.
// That is why shareIn cuts at the slash first and gets 0.3. A text without digits gives 0.
int64_t Journey::numberIn(const std::string& text) {
    int64_t number = 0;
    for (char c : text)
        if (std::isdigit(c)) number = number * 10 + c - '0';
    return number;
}
float Journey::shareIn(const std::string& text) {
    auto slash = text.find('/');
    return slash == text.npos ? -1 : float(numberIn(text.substr(0, slash))) / float(numberIn(text.substr(slash)));
}
void Journey::see(const std::string& what, Line line) {
    waitUntil([&] { return sees(what); }, what, line);
}
void Journey::seeNoMore(const std::string& what, Line line) {
    waitUntil([&] { return !sees(what); }, "the end of " + what, line);
}
void Journey::waitForScene(const std::string& name, Line line) {
    using Scenes = game::MeridelSceneManager;
    // The name alone isn't enough: the scene manager must have finished its change as well.
    waitUntil([&] { return Scenes::getNowSceneName() == name && !Scenes::isBusy(); }, name, line);
}

// ---- finger and keys
static Vec2 pixels(Vec2 units) {
    return Vec2(Screen::width(), Screen::height()) / 2.0f + units * (float(Screen::height()) / Screen::unitsHigh());
}
Vec2 Journey::placeOf(const GameObject& object) { return units(pixelsOf(object)); }
// Waits until the object is open and at rest, and returns its place in pixels. The object is
// looked up anew in each round, since it may be destroyed or replaced while frames run.
Vec2 Journey::reach(const std::function<GameObject*()>& look, const std::string& what, Line line) {
    Vec2 before(-1), at(-1);
    // The time since the object became open is kept in since, the time since it last moved in
    // still. Whenever it isn't open, both start again.
    double since = world().clock.realTime, still = since, end = since + patient(20);
    auto stop = std::chrono::steady_clock::now() + LongestStandstill;
    for (;;) {
        auto object = look();
        // A missing object has the place (-1, -1), so one that comes back counts as having moved
        // and must rest first.
        before = std::exchange(at, object ? pixelsOf(*object) : Vec2(-1));
        bool isReached = object && isOpen(*object);
        double now = world().clock.realTime;
        if (!isReached) since = now;
        if (!isReached || glm::distance(before, at) > 0.5f) still = now;
        if (isReached) lookAtWords();
        // He reacts to what has come to rest. What never does, such as a beating button, is touched too.
        if (isReached && (now > still + ReactionTime || now > since + 1)) return at;
        if (world().clock.realTime > end || std::chrono::steady_clock::now() > stop) {
            // There are three ways to fail: nothing is found, something else lies in front, or the
            // place takes no touch. As fail throws, the object is known to exist in the lines
            // after this.
            if (!object) fail(what + " isn't seen", line);
            auto hit = isOnScreen(at) ? Pointer::objectAt(at) : nullptr;
            fail(object->path() + (hit ? " lies behind " + hit->path() : " takes no touches"), line);
        }
        frame();
        if (!world().clock.isHeld()) stop = std::chrono::steady_clock::now() + LongestStandstill; // a busy machine
        passCard();
    }
}
bool Journey::looksAndTaps(Vec2 place) {
    auto taker = [at = pixels(place)] { return Pointer::objectAt(at); };
    // The path is kept as a string because the object may be gone after the frames that follow.
    auto path = taker() ? taker()->path() : "";
    while (Pointer::hasJustCome(pixels(place))) frame();
    if (taker() && taker()->getAbove<game::ScriptSelectRow>()) wait(0.5); // a story's answers listen only then
    // Something else may have come to this place during the wait. Then nothing is pressed and the
    // caller must look again; tap does so in a loop.
    if ((taker() ? taker()->path() : "") != path) return false;
    drag(place, place, TapTime);
    return true;
}
void Journey::tapTwice(const std::string& what, Vec2 aside, double pause, Line line) {
    auto place = units(reach([&] { return find(what); }, what, line)) + aside;
    tapAt(place);
    wait(pause);
    // The second tap goes to the same place without looking again, whatever the first has opened
    // there.
    drag(place, place, TapTime);
}
void Journey::tap(const std::string& what, Line line) {
    tap([&] { return find(what); }, what, line);
}
void Journey::tap(const std::function<GameObject*()>& look, const std::string& what, Line line) {
    while (!looksAndTaps(units(reach(look, what, line)))) {
    }
}
void Journey::tap(GameObject& object, Line line) {
    // The object may be destroyed while frames run. The pointer then tells that it is gone, and
    // the path, taken beforehand, can still name it in a failure.
    Ptr<GameObject> it = &object;
    auto path = object.path();
    tap([&] { return it && it->isShown() ? it.get() : nullptr; }, path, line);
}
bool Journey::tapIfOpen(const std::string& what) { return tapIfOpen(find(what)); }
bool Journey::tapIfOpen(GameObject* object) {
    // Never waits for the object to appear: what isn't there, shown and open now gives false. This
    // lets readNews and returnToHub try one thing after another.
    if (!object || !object->isShown() || !isOpen(*object)) return false;
    return looksAndTaps(placeOf(*object));
}
void Journey::hold(const std::string& what, double seconds, Line line) {
    auto at = units(reach([&] { return find(what); }, what, line));
    // A drag that ends where it begins sends no moves, so the finger simply rests for the given
    // time.
    drag(at, at, seconds);
}
void Journey::dragOnto(const std::string& what, const std::string& place, Line line) {
    auto from = units(reach([&] { return find(what); }, what, line));
    // Both places are found before the finger goes down, so nothing is held while waiting for the
    // second.
    drag(from, units(reach([&] { return find(place); }, place, line)));
}
void Journey::drag(Vec2 from, Vec2 to, double seconds, double held) {
    // The mouse is pointer 0 and a finger 1. A mouse is over the place for a frame before it
    // presses; a finger comes from nowhere.
    int32_t finger = isMouse ? 0 : 1;
    if (isMouse) Input::hover(pixels(from));
    if (isMouse) frame();
    Input::press(finger, pixels(from), isMouse);
    for (double start = world().clock.realTime; world().clock.realTime < start + held;) frame();
    double start = world().clock.realTime;
    // The share of the way follows the clock and is cut at 1, so the last move lands exactly on
    // the end. With steps of 1/30 second a tap of 0.08 seconds takes three frames, with steps of
    // 1/60 five.
    for (double part = 0; part < 1;) {
        frame();
        part = std::min(1.0, (world().clock.realTime - start) / seconds);
        if (from != to) Input::move(finger, pixels(glm::mix(from, to, float(part))));
    }
    Input::lift(finger, pixels(to));
    // One frame is for the lifting itself, the other for what it sets off, so a caller may look at
    // the result at once.
    frame();
    frame();
}
void Journey::pinch(float from, float to, double seconds) {
    // The fingers stay opposite each other about the middle of the screen: 200 apart, they are at
    // -100 and 100. A pinch uses two fingers even in a journey with a mouse.
    auto place = [](int32_t finger, float apart) { return pixels({(finger == 1 ? -apart : apart) / 2, 0}); };
    for (int32_t finger : {1, 2}) Input::press(finger, place(finger, from));
    double start = world().clock.realTime;
    for (float part = 0; part < 1;) {
        frame();
        part = std::min(1.0f, float((world().clock.realTime - start) / seconds));
        for (int32_t finger : {1, 2}) Input::move(finger, place(finger, std::lerp(from, to, part)));
    }
    for (int32_t finger : {1, 2}) Input::lift(finger, place(finger, to));
    frame();
    frame();
}
void Journey::type(const std::string& text) {
    Input::type(text);
    frame();
    frame();
}
void Journey::pressBack() {
    Input::key(Key::Escape);
    frame();
    frame();
}

// ---- ways that every journey goes
void Journey::open() {
    if (!Scenes::open("Init")) fail("the first scene can't be opened");
}
void Journey::restart() {
    // The game hears that it is closed and can still save; killAndRestart alone leaves this out,
    // as when the system ends it.
    world().appQuit();
    killAndRestart();
}
void Journey::killAndRestart() {
    // Both stores are read again before the reboot, so the new start finds what was really kept
    // and not what was only in memory.
    for (auto store : {&Preferences::plain(), &Preferences::sealed()}) store->reread();
    game::ManagementManager::reboot();
    frame();
}
// The way of a new player: the terms and the name come once, between the title and the news. One
// who has been here before goes through comeBack, where neither is asked.
void Journey::enterHub(Line line) {
    open();
    tap("TitleScene/tapArea", line);
    tap("TripleButtonDlgComponent/rightBtn", line); // the terms
    enterName(line);
    readNews(line);
}
void Journey::comeBack(Line line) {
    tap("TitleScene/tapArea", line);
    readNews(line);
}
void Journey::enterName(Line line) {
    tap("entryNameInput", line);
    type("小燈");
    tap("confirmBtn", line);
    tap("CommonConfirmDialog/DecideButton", line);
}
// Needs a player on the server, so enterHub must come first. The change is made behind the
// client's back; the restart and the new login then show it, and the hub is open again at the end.
void Journey::become(std::function<void(server::Player&)> change, Line line) {
    server.look([&](server::World& world) {
        auto& player = *world.players().front();
        change(player);
        player.takeChanges(); // the next login brings everything
    });
    restart();
    comeBack(line);
}
void Journey::skipStory(Line line) {
    tap("ScriptManager/skipButton", line);
    tap("ScriptSkipDialog/DecideButton", line);
}
static bool isAtHub() {
    auto hub = game::TerminalSceneComponent::Instance();
    return hub && hub->IsTerminalListAreaWait();
}
void Journey::readNews(Line line) {
    waitUntil(
        [&] {
            // Windows come in no fixed order and number, so each round tries all of them, until
            // the hub waits and its list can be touched.
            for (auto close :
                 {"NotificationDialog/OkBtn", "WebViewManager/CloseButton", "TripleButtonDlgComponent/closeBtn"})
                tapIfOpen(close);
            if (sees("新的每週任務已開始")) tapIfOpen("CommonConfirmDialog/CancelButton");
            return isAtHub() && canTouch("QuestBoardListViewObject");
        },
        "the hub's list", line);
}
void Journey::returnToHub(Line line) {
    // Where the back key leads nowhere, or only stays. Of these only what lies in front can be touched.
    static constexpr const char* ways[] = {
        "retryDialog/DecideButton",      "retryBootDialog/DecideButton", "NotificationDialog/OkBtn",
        "ErrorDialog/CloseButton",       "ScriptManager/skipButton",     "ScriptSkipDialog/DecideButton",
        "dataUpdateDialog/DecideButton", "TitleScene/tapArea",           "TripleButtonDlgComponent/rightBtn",
        "TutorialBigDialog/NextButton",  "messageManager/touchPress"};
    // Half a second lies between two attempts, so that the game can answer one before the next is
    // made. Whether the hub is reached is asked without this pause.
    double next = 0;
    int32_t tries = 0;
    waitUntil(
        [&] {
            if (isAtHub() && canTouch("QuestBoardListViewObject")) return true;
            if (world().clock.realTime < next) return false;
            next = world().clock.realTime + 0.5;
            // The order matters from here on: the answers of a story are tried before its skip
            // button, and the back key comes last. Each round makes one attempt and then returns,
            // to look afresh.
            if (tapIfOpen("ScriptSelectRow")) return false; // no skip leads past a gift's question
            if (sees("繼續戰鬥") && tapIfOpen("CommonConfirmDialog/CancelButton")) return false; // he gives it up
            if (std::ranges::any_of(ways, [this](auto way) { return tapIfOpen(way); }) || Fighter::isLeaving(*this))
                return false;
            // A movie that he has paused ends only by its own button, which a tap brings.
            if (tapIfOpen(sees("CRIMovieControl/endButton") ? "CRIMovieControl/endButton" : "CRIMoviePlayer/touch"))
                return false;
            if (canTouch("entryNameInput")) {
                enterName(line);
            } else if (sees("點擊畫面繼續")) {
                tapAt({300, 190});                          // what a quest has earned is shown until he taps
            } else if (++tries % 5 || !tapIfOpen("確定")) { // "no" leads back to what he wants to leave
                // Four tries in five press the back key at once. The fifth first looks for a
                // button to confirm, and comes here only if there is none, so a question that the
                // back key keeps bringing up is answered in the end.
                pressBack();
            }
            return false;
        },
        "the way back to the hub", line, 120);
}
}
