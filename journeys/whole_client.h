#pragma once
// For tests of single parts that need the whole client and a server, and call operations of the game by name. What a
// player does is a journey instead (journey.h).
//
//     open();
//     waitFor("TitleScene");
//     tap("tapArea");
//
// With JOURNEY_PICTURES=FOLDER the screens that a test shows are saved there (SDL_VIDEODRIVER=offscreen needs no
// display).
#include "engine/scene/scenes.h"
#include "engine/view/graphics.h"
#include "engine/view/test_finger.h"
#include "game/boot/management_manager.h"
#include "game/common/settings.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/network_ui.h"
#include "game/publisher/desktop_platform.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "server/sample_server.h"
#include <fstream>
#include <gtest/gtest.h>

namespace journeys {
using namespace engine;

// Only what the player reads is the test's own; all that follows from his answers is real.
struct PlayerUi : game::NetworkUi {
    struct Opened {
        Dialog dialog;
        std::string message;
        Answer answer;
    };
    std::vector<Opened> dialogs;
    PlayerUi() { use(this); }
    ~PlayerUi() override { use(nullptr); }
    void openDialog(Dialog dialog, const std::string&, const std::string& message, Answer answer) override {
        dialogs.push_back({dialog, message, std::move(answer)});
    }
    void answer(bool isDecide) { // the oldest
        ASSERT_FALSE(dialogs.empty());
        auto opened = std::move(dialogs.front());
        dialogs.erase(dialogs.begin());
        opened.answer(isDecide);
    }
};

struct WholeClient : testing::Test {
    server::SampleServer server;
    PlayerUi ui;

    explicit WholeClient(server::Options options = {}) : server(std::move(options)) {
        world().isStepped = true;
        game::provideDesktopPlatform();
        game::settings::set("app.serverLists", Value::array({server.address() + "/servers.json"}));
        if (isSeen()) Window::open(1024, 576, "journey");
    }
    ~WholeClient() override {
        world().clear();
        if (isSeen()) Window::close();
    }

    static const char* isSeen() { return std::getenv("JOURNEY_PICTURES"); }
    void show(const std::string& name) {
        frames(20); // what moves comes to rest
        if (!isSeen()) return;
        for (int32_t tries = 0; !Texture::areAllLoaded() && tries < 10000; ++tries) frames(1);
        auto png = writePicture(graphics().read(nullptr));
        std::ofstream(std::string(isSeen()) + "/" + name + ".png", std::ios::binary) << png;
    }

    void open() { ASSERT_NE(Scenes::open("Init"), nullptr); }
    template<class F> void runUntil(F isDone, const std::string& what) {
        auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        while (!isDone()) {
            frame();
            ASSERT_LT(std::chrono::steady_clock::now(), deadline)
                << "waited in vain for " << what
                << (ui.dialogs.empty() ? "" : "; the player was told: " + ui.dialogs.back().message);
        }
    }
    // What a tap on the named object's button does.
    void tap(const std::string& name) {
        auto object = world().findObject(name);
        ASSERT_TRUE(object && object->isShown()) << name << " is not on the screen";
        object->send("OnClick");
    }
    // The same for a button of an open window, by its path in it.
    template<class Window> void tapIn(const std::string& path) {
        auto window = world().find<Window>();
        ASSERT_TRUE(window && window->gameObject().child(path)) << path;
        window->gameObject().child(path)->send("OnClick");
    }
    template<class Window> void waitForWindow() {
        auto isOpen = [] {
            auto window = world().find<Window>();
            return window && window->gameObject().isShown();
        };
        runUntil(isOpen, Window::staticType().name);
        frames(15); // it opens
    }
    void frame() {
        world().frame(1.0 / 30);
        if (auto hub = game::CommonUI::Instance(); hub && !hub->IsMaskClick())
            hub->connectMark->OnClickMask(); // the player has read what stood there while the game loaded
        if (world().clock.isHeld()) std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    void frames(int32_t count) { // in which time passes
        for (int32_t tries = 0; count > 0 && tries < 100000; ++tries) {
            count -= !world().clock.isHeld();
            frame();
        }
    }
    void enterHub() {
        open();
        waitFor("TitleScene");
        runUntil([] { return game::DataManager::isLogin; }, "the publisher's login");
        tap("tapArea");
        waitForWindow<game::TripleButtonDlgComponent>(); // the terms
        tapIn<game::TripleButtonDlgComponent>("Window/rightBtn");
        waitFor("TerminalScene");
        runUntil([] { return !game::MeridelSceneManager::isBusy(); }, "the end of the change");
    }
    void readNotices() {
        for (int32_t i = 0; i < 10 && game::CommonUI::Instance()->IsActive_NotifiDialog(); ++i) {
            game::CommonUI::Instance()->SelectNotificationDialog(true);
            frames(30);
        }
    }
    void waitFor(const std::string& scene) {
        runUntil([&] { return game::MeridelSceneManager::getNowSceneName() == scene; }, scene);
    }
};
}
