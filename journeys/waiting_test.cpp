// While the game waits for somebody, the player sees it. Time passes here, as it does for him.
#include "engine/core/world.h"
#include "game/common/settings.h"
#include "journeys/journey.h"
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
}
