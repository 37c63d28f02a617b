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
    static constexpr int32_t Trial = 1003006, NewTrial = 1003000;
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
        tap("燈油交換");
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
    tap("燈油交換");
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
    tap("燈油交換");
    tap("蠟燭");
    see("確認交換");
    show("new-data-nothing");
    tap("取消");
    returnToHub();
}

// More points for who helps, more experience and QP: what the list of supports and the results say is what he gets.
TEST_F(NewData, MayMakeAQuestBringMore) {
    constexpr int64_t Campaign = 80103, Exp = 13, Qp = 14, FriendPoints = 24, Map = 94000401;
    constexpr int32_t Quest = 1000001;
    data.find("mstEvent", Campaign).set("startedAt", 0);
    data.find("mstEventQuest", Campaign, "eventId").set("questId", Quest);
    auto& campaign = data.find("mstEventCampaign", Campaign, "eventId");
    campaign.set("target", FriendPoints);
    campaign.set("value", 2000);
    for (auto kind : {Exp, Qp}) {
        auto another = data.find("mstEventCampaign", Campaign, "eventId").copy();
        another.set("target", kind);
        data.rows("mstEventCampaign").push_back(another);
    }
    data.find("mstClass", 1).set("autoSelSupportType", 1); // the first swordsman wears the map
    constexpr int64_t friendPointUp = 2103, more = 50;     // by the map of the one who helps
    auto& skill = data.find("mstSkillLv", Map, "skillId");
    skill.setNumbers("funcId", {friendPointUp});
    skill.set("svals", server::Value::array({"[" + std::to_string(more) + "]"}));
    data.write();
    server.publish();
    enterHub();
    Hub hub(*this);
    hub.enterFirstQuest();
    waitForScene("FollowerScene");
    wait(1);
    show("more-points");
    auto usual = constant("NOT_FRIEND_POINT");
    EXPECT_EQ(read("points/friendPointData2Label"), "+" + std::to_string(2 * (usual + more) - usual));
    auto owned = [&](const char* table, const char* column) {
        return server.look([&](auto& world) { return world.players().front()->find(table)[column]; });
    };
    auto points = owned("tblUserGame", "friendPoint"), exp = owned("userGame", "exp");
    hub.chooseSupport();
    tap("partyStartButton");
    skipStory();
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    show("more-results");
    fighter.leave();
    auto told = data.find("mstQuestPhase", Quest, "questId");
    EXPECT_EQ(owned("tblUserGame", "friendPoint"), points + 2 * (usual + more));
    EXPECT_EQ(owned("userGame", "exp"), exp + 2 * told["playerExp"]);
}
}
