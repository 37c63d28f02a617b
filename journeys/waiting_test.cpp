// While the game waits for somebody, the player sees it. Time passes here, as it does for him.
#include "engine/core/world.h"
#include "engine/device/web_request.h"
#include "engine/view/canvas.h"
#include "engine/view/graphics.h"
#include "engine/view/screen.h"
#include "engine/view/test_drawing.h"
#include "engine/view/texture_widget.h"
#include "engine/view/window.h"
#include "game/common/settings.h"
#include "journeys/hub.h"
#include <arpa/inet.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace journeys {
struct Waiting : Journey {
    Waiting() { world().isStepped = false; }
    ~Waiting() override { world().isStepped = true; }
    void expectSign() {
        open();
        for (int32_t i = 0; i < 60 && !sees("ConnectMark/markBase"); ++i) {
            frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        EXPECT_TRUE(sees("ConnectMark/markBase"));
    }
};
TEST_F(Waiting, ForTheServerList) {
    int silent = socket(AF_INET, SOCK_STREAM, 0); // takes calls and never answers
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t length = sizeof address;
    ASSERT_TRUE(!bind(silent, reinterpret_cast<sockaddr*>(&address), length) && !listen(silent, 1) &&
                !getsockname(silent, reinterpret_cast<sockaddr*>(&address), &length));
    game::settings::set("app.serverLists", Value::array({"http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) +
                                                         "/servers.json"}));
    expectSign();
    close(silent);
}
TEST_F(Waiting, ForTheMasterData) {
    server.delay(std::chrono::seconds(1));
    expectSign();
}

// Many things come one after the other, and the screen fades meanwhile: he reads one sign.
struct SlowLine : Journey {
    int32_t signs = 0;
    bool isRead = false;
    void frame() override {
        Journey::frame();
        float unseen = 1;
        for (auto mark : {"CommonUI/ConnectMark/markBase", "CommonUI/MaskFade/sign"})
            if (auto sign = find(mark)) unseen *= 1 - sign->getBelow<Label>()->finalAlpha();
        if (isRead ? unseen > 0.6f : unseen < 0.4f) signs += isRead = !isRead;
    }
};
TEST_F(SlowLine, ShowsOneSignOnTheWayIntoAStory) {
    enterHub();
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10001);
    hub.chooseQuest(1000001);
    WebRequest::lateness = 0.8;
    hub.chooseSupport(); // whose pictures still come when he goes on
    signs = 0;
    tap("partyStartButton");
    see("第1節");
    EXPECT_EQ(signs, 1);
    see("雪停了");
    EXPECT_EQ(signs, 2);
    WebRequest::lateness = 0;
}
TEST_F(SlowLine, OpensTheShopWithItsRoom) {
    enterHub();
    WebRequest::lateness = 0.8;
    tap("menuButton");
    tap("商店");
    see("活動道具交換");
    EXPECT_TRUE(find("ShopScene/backgroundTexture")->get<TextureWidget>()->mainTexture());
    WebRequest::lateness = 0;
}

// Here the screens are drawn, and a covered one waits for its pictures.
struct Drawn : Journey {
    DrawsUnseen unseen;
    bool hasReadTip = false, hasStoodInTheDark = false; // between the tip and the battle
    Drawn() {
        if (!graphics().isOpen()) Window::open(256, 144, "journey"); // small: it is drawn without a graphics card
    }
    ~Drawn() override { Screen::size(1024, 576); }
    void frame() override {
        Journey::frame();
        bool isReading = sees("ConnectMark/tipsBase");
        hasStoodInTheDark |= hasReadTip && !isReading && sees("MaskFade/maskSprite");
        hasReadTip |= isReading;
    }
};
TEST_F(Drawn, ABattleOpensWithItsBanner) {
    enterHub();
    Hub hub(*this);
    hub.chooseTrial(1003006);
    hub.chooseSupport();
    world().draw = [] { Canvas::shared().draw(); };
    tap("partyStartButton");
    see("words/Label_numerator"); // of the banner
    EXPECT_TRUE(hasReadTip);
    EXPECT_FALSE(hasStoodInTheDark);
}
}
