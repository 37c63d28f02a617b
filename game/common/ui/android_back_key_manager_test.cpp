#include "engine/device/device.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "engine/view/test_finger.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/ui/list/ui_touch_press.h"
#include <gtest/gtest.h>

using namespace game;

struct BackKey : testing::Test {
    struct Phone : Device {
        // Holds a reference to the fixture's string, so toasts and clicks land in the same place
        // in the order they happen.
        std::string& told;
        explicit Phone(std::string& told) : told(told) {}
        void showMessage(const std::string&) override { told += "toast "; }
    };
    std::string told;
    GameObject& scene = world().addRoot(new GameObject("ShopScene"));
    BackKey() {
        Device::use(std::make_unique<Phone>(told));
        scene.add<AndroidBackKeyManager>();
        // The switch is static and outlives a test; it is set each time because one test turns it
        // off.
        AndroidBackKeyManager::ToastEnabled = true;
    }
    ~BackKey() override {
        world().clear();
        Device::use(nullptr);
    }
    // Buttons get no position of their own and so lie on each other; the depth decides which one
    // the pointer reaches.
    GameObject& button(const std::string& name, int32_t depth, Vec2 size = {80, 40}) {
        auto& o = scene.addChild(name);
        o.size = size;
        o.add<Sprite>().depth(depth);
        o.add<Collider>();
        PointerListener::on(o).onClick = [this, name] { told += name + " "; };
        return o;
    }
    std::string press() {
        Input::key(Key::Escape);
        Window::step(1.0 / 60);
        // Hands over what was told and empties it, so each expectation sees its own press only.
        return std::exchange(told, {});
    }
};

// Follows one list through hiding, showing again, removal and destruction. A button added by
// AddBackBtn() is forgotten once it was found hidden, while one with a target component returns by
// itself.
TEST_F(BackKey, PressesTheNewestButtonThatIsShown) {
    EXPECT_EQ(press(), "toast ");
    auto &back = button("back", 1), &close = button("close", 2);
    AndroidBackKeyManager::AddBackBtn(&back);
    AndroidBackKeyManager::AddBackBtn(scene, "close");
    AndroidBackKeyManager::AddBackBtn(scene, "nothing");
    EXPECT_EQ(press(), "close ");
    close.isActive(false);
    EXPECT_EQ(press(), "back ");
    close.isActive(true); // was dropped
    AndroidBackKeyManager::AddBackKeyTarget(&close);
    EXPECT_EQ(press(), "close ");
    close.isActive(false);
    EXPECT_EQ(press(), "back ");
    close.isActive(true); // names itself again
    EXPECT_EQ(press(), "close ");
    AndroidBackKeyManager::RemoveBackBtn(&close);
    EXPECT_EQ(press(), "toast "); // it still lies over the other
    destroy(&close);
    Window::step(1.0 / 60);
    EXPECT_EQ(press(), "back ");
    back.add<UITouchPress>().onClick.add([this] { told += "touch press "; });
    EXPECT_EQ(press(), "touch press ");
}
// "back" is the newer one but lies at depth 1 under "close" at depth 2, so the search goes on to
// the older button.
TEST_F(BackKey, ClosesAWindowThatOpenedBeforeTheScreenBelowIt) {
    AndroidBackKeyManager::AddBackBtn(&button("close", 2));
    AndroidBackKeyManager::AddBackBtn(&button("back", 1));
    EXPECT_EQ(press(), "close ");
}
TEST_F(BackKey, IsIgnoredUnderAMaskAndWhileTouching) {
    AndroidBackKeyManager::AddBackBtn(&button("back", 1));
    Finger finger;
    finger.press({300, 200});
    // Not even a toast: with a finger down the key isn't handled at all. Under the mask it is
    // handled but finds no button in reach, which does give one.
    EXPECT_EQ(press(), "");
    finger.lift();
    auto& mask = button("mask", 9, {1024, 576});
    EXPECT_EQ(press(), "toast ");
    AndroidBackKeyManager::ToastEnabled = false;
    EXPECT_EQ(press(), "");
    mask.get<Collider>()->isEnabled(false);
    EXPECT_EQ(press(), "back ");
}
