// New master data come out while he plays: he is told and fetches them, nothing that he did is lost, and he finds what
// is new and nothing of what has gone.
#include "engine/core/test_log.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/own_data.h"

namespace journeys {
struct WithOwnData {
    OwnData data;
};
struct NewData : WithOwnData, Journey {
    NewData() : Journey({.data = data.folder}) {}

    void open(const char* entry, const char* scene) {
        tap("menuButton");
        tap(entry);
        waitForScene(scene);
    }
    void chooseTrial(int32_t questId) {
        Hub hub(*this);
        hub.chooseTrial(questId);
        hub.chooseSupport();
    }
    static constexpr int32_t Trial = 1003009, NewTrial = 1003000;
    void publish(int32_t price) {
        data.find("mstShop", 303).setNumbers("prices", {price});
        if (std::ranges::none_of(data.rows("mstQuest"), [](auto& row) { return row["id"] == NewTrial; })) {
            data.copy("mstQuest", "id", Trial, NewTrial);
            data.copy("mstQuestPhase", "questId", Trial, NewTrial);
            data.remove("mstWar", 102);
        }
        data.write();
        data.renewDownloads("Faces/");
        server.publish();
    }
    void update(const std::function<void()>& meanwhile = [] {}) {
        see("遊戲內容已更新");
        tap("ErrorDialog/CloseButton");
        meanwhile();
        download();
    }
    void download() { // up to the title, whatever fails on the way
        auto isThere = [this] {
            for (auto button : {"重試", "開始更新"}) tapIfOpen(button);
            return canTouch("TitleScene/tapArea");
        };
        waitUntil(isThere, "the title");
        tap("TitleScene/tapArea");
    }
    void findNews(const std::string& price) {
        returnToHub();
        EXPECT_FALSE(sees("星圖棋盤"));
        open("商店", "ShopScene");
        tap("魔力結晶交換");
        see(price);
        show("new-data-shop");
        returnToHub();
        chooseTrial(NewTrial);
        returnToHub();
    }
};
TEST_F(NewData, ReachHimInTheShopOnTheWayAndInABattle) {
    enterHub();
    open("商店", "ShopScene");
    tap("魔力結晶交換");
    tap(nameOf("mstSvt", 9700200));
    see("decideButton");
    publish(777);
    tap("decideButton");
    update();
    findNews("777");
    EXPECT_EQ(server.look([](auto& world) { return world.players().front()->find("userGame")["mana"]; }), 20);

    chooseTrial(Trial);
    publish(888);
    tap("partyStartButton");
    update();
    readNews(); // nothing has begun that could have ended

    chooseTrial(Trial);
    tap("partyStartButton");
    Fighter fighter(*this);
    fighter.strikes();
    publish(999);
    fighter.giveUp();
    update();
    findNews("999"); // he had given the battle up: so it is
}

// The list of downloads that his start has heard of is gone when he tries again, and his master data are old.
TEST_F(NewData, ComeOutInTheMiddleOfAStart) {
    enterHub();
    server.failDownloads(server::SampleServer::Fault::Status500, 100);
    restart();
    see("下載資源文件失敗");
    publish(777);
    server.calmDown();
    download();
    update();
    findNews("777");
    takeLog();
}

TEST_F(NewData, MayBeReplacedBeforeHeHasThem) {
    enterHub();
    publish(777);
    server.failDownloads(server::SampleServer::Fault::CutBody);
    tap("PlayerStatus/gift");
    update([this] {
        see("重試");
        publish(888);
    });
    findNews("888");
    takeLog();
}

TEST_F(NewData, MayLackABoardsPicture) {
    for (auto column : {"bannerId", "noticeBannerId"}) data.find("mstEvent", 80001).set(column, 0);
    data.write();
    server.publish();
    enterHub();
    Hub(*this).chooseBoard(101);
    EXPECT_TRUE(sees("星之祭")) << "in words";
    show("new-data-board");
}
TEST_F(NewData, MayOfferNothingForItsPrice) {
    data.find("mstShop", 303).setNumbers("targetIds", {});
    data.write();
    server.publish();
    enterHub();
    open("商店", "ShopScene");
    tap("魔力結晶交換");
    tap("蠟燭");
    see("確認交換");
    show("new-data-nothing");
    tap("取消");
    returnToHub();
}
}
