// What the sample world doesn't have, and a publisher's may: a folder that changes its picture, a line for a costume, a
// guide who speaks with another's voice.
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/own_data.h"

namespace journeys {
struct WithOwnRows {
    OwnData data;
    server::Row& copy(const std::string& table, const char* column, int64_t like) {
        auto row = data.find(table, like, column).copy();
        return data.rows(table).emplace_back(row);
    }
};
struct OwnWorld : WithOwnRows, Journey {
    OwnWorld() : Journey({.data = data.folder}) {}
    server::Row& addPicture(int64_t folder, int64_t picture, int64_t priority) {
        auto& row = copy("mstWarAdd", "type", 4);
        for (auto [column, value] : {std::pair("warId", folder),
                                     {"overwriteId", picture},
                                     {"priority", priority},
                                     {"startedAt", 0},
                                     {"endedAt", 1893423600}})
            row.set(column, value);
        return row;
    }
    static constexpr int64_t Folder = 1005, Trial = 1003300;
    void addTrial() { // in this folder, and soon won
        constexpr int64_t Old = 1003009;
        copy("mstQuest", "id", Old).set("id", Trial);
        for (auto table : {"mstQuestPhase", "mstStage"}) copy(table, "questId", Old).set("questId", Trial);
    }
    void publish() {
        data.write();
        server.publish();
        enterHub();
    }
    void win(int64_t folder, int64_t quest) {
        Hub hub(*this);
        hub.chooseBoard(9999);
        hub.chooseBoard(int32_t(folder));
        hub.chooseQuest(int32_t(quest));
        hub.chooseSupport();
        tap("partyStartButton");
        wait(0.5);
        tapIfOpen("不使用並出發");
        Fighter fighter(*this);
        while (fighter.strikes()) {
        }
        fighter.leave();
    }
};

// Who comes back from the quest that changes it sees the old one turn into the new one.
TEST_F(OwnWorld, AFolderChangesItsPictureBeforeThePlayersEyes) {
    constexpr int64_t Library = 10600, Snow = 10000;
    addTrial();
    std::erase_if(data.rows("mstWarAdd"), [](auto& row) { return row["warId"] == Folder; });
    addPicture(Folder, Library, 1);
    auto& later = addPicture(Folder, Snow, 2);
    later.set("condType", 1);
    later.set("targetId", Trial);
    later.set("script", std::string(R"({"bgChangeEffectType":1,"bgChangeEffectTime":3000})"));
    publish();
    win(Folder, Trial);
    see("mFolderBg(Clone)"); // the old one, which fades
    show("folder-changes");
    wait(3);
    show("folder-changed");
    returnToHub();
}

// Who has climbed one tower sees its picture make room for the next one's.
TEST_F(OwnWorld, TheNextTowerStandsWhereTheOldOneWas) {
    constexpr int64_t Towers = 103, LastFloor = 1031005;
    auto& war = data.find("mstWar", Towers);
    war.set("flag", 32);
    war.set("parentWarId", 9999);
    addPicture(Towers, 10600, 1).set("script", std::string(R"({"eventTowerId":1})"));
    auto& next = addPicture(Towers, 10000, 2);
    next.set("script", std::string(R"({"eventTowerId":2})"));
    next.set("condType", 1);
    next.set("targetId", LastFloor);
    data.remove("mstWar", 106); // the hub makes ready for one of them
    data.find("mstQuest", LastFloor).set("afterActionVals", server::Value::array()); // they are told on a map
    publish();
    become([](server::Player& player) { haveWon(player, {1000010, 1031001, 1031002, 1031003, 1031004}); });
    win(Towers, LastFloor);
    Hub(*this).takeRewards();
    see("towerBefore");
    seeNoMore("towerBefore");
    returnToHub();
}

// A publisher's rules may have long names, and still leave the reward, the next place and the frame free.
TEST_F(OwnWorld, LongRulesAreSqueezedIntoTheirPlaces) {
    constexpr int32_t LightParty = 1005009;
    for (auto& rule : data.rows("mstRestriction"))
        rule.set("name", rule.text("name") + "，而且所有的夥伴都必須認得這條路");
    publish();
    auto widest = [this](const std::string& text) {
        float most = 0;
        for (auto label : all(text))
            most = std::max(most, label->get<Label>()->printedSize().x * label->localScale().x);
        return most;
    };
    Hub hub(*this);
    hub.chooseBoard(9999);
    hub.chooseBoard(1005);
    see("mOptionRestrinctionLb");
    EXPECT_NEAR(widest("mOptionRestrinctionLb"), 280, 1);
    hub.chooseQuest(LightParty);
    hub.chooseSupport();
    tap("partyOrganizationRestrictionHelpDialog/closeButton");
    see("restrictionMaskMessageText");
    wait(0.5);
    show("long-rules");
    EXPECT_NEAR(widest("restrictionMaskMessageText"), 132, 1);
}

// Closing words are told over the hub, which then shows the folder again.
TEST_F(OwnWorld, WordsAfterAQuestLeadBackToItsFolder) {
    constexpr int64_t Told = 5100003;
    addTrial();
    auto& words = copy("mstQuestMessage", "questId", Told);
    words.set("questId", Trial);
    words.set("displayType", 3);
    words.set("message", std::string("棋盤收起來了。[r]下次再來。\n[k]"));
    publish();
    win(Folder, Trial);
    see("棋盤收起來了");
    wait(1);
    tapAt({0, -180});
    Hub(*this).chooseQuest(Trial);
}

// Nine phases, and what is only paid with a victory: all of it beside the reward.
TEST_F(OwnWorld, ALongQuestsRowHasRoomForAll) {
    constexpr int64_t PaidByWinner = int64_t(1) << 30, Ap = 1, Items = 3, ApAndItems = 4, Qp = 1;
    int64_t quest = 1003005;
    for (auto price : {Ap, Items, ApAndItems}) {
        auto& row = data.find("mstQuest", quest);
        row.set("flag", PaidByWinner);
        row.set("consumeType", price);
        row.set("priority", 99);
        row.set("giftId", data.find("mstQuest", 1000010)["giftId"]);
        for (int64_t phase = 2; phase <= 9; ++phase) copy("mstQuestPhase", "questId", quest).set("phase", phase);
        if (price != Ap) {
            auto& items = copy("mstQuestConsumeItem", "questId", 1003021);
            items.set("questId", quest);
            items.setNumbers("itemIds", price == Items ? std::vector<int64_t>{308, Qp} : std::vector<int64_t>{Qp});
            items.setNumbers("nums", price == Items ? std::vector<int64_t>{250, 5000} : std::vector<int64_t>{5000});
        }
        ++quest;
    }
    publish();
    Hub hub(*this);
    hub.chooseBoard(9999);
    hub.chooseBoard(1005);
    see("mPhaseSp9");
    wait(1);
    show("long-quests");
    auto lasts = all("mPhaseSp9");
    EXPECT_EQ(lasts.size(), 3u);
    for (auto last : lasts) {
        auto row = last;
        while (row->name() != "dispObject") row = row->parent();
        EXPECT_LT(placeOf(*last).x, placeOf(*row->find("mRewardObj")).x - 34);
        EXPECT_GT(placeOf(*row->find("mCostConsumeBattleWinSp")).y, placeOf(*last).y + 18);
        auto& points = *row->find("mCostApSp");
        auto amount = row->find("mCostLb1")->localPosition().x;
        if (points.isShown()) EXPECT_GE(amount, points.localPosition().x + points.size.x / 2);
    }
}

TEST_F(OwnWorld, ACostumesLineIsHeardInTheCostume) {
    constexpr int64_t Guide = 800100, Costume = 11;
    auto& line = copy("mstVoiceMaterialCond", "svtId", data.rows("mstVoiceMaterialCond").at(0)["svtId"]);
    line.set("svtId", Guide);
    line.set("voiceId", std::string("G010"));
    line.set("targetId", Guide);
    line.setNumbers("condValues", {Costume});
    publish();
    become([](server::Player& player) {
        auto row = player.edit("userSvtCollection", {Guide});
        row.set("maxLv", 40);
        row.setNumbers("costumeIds", {Costume});
    });
    tap("menuButton");
    tap("個人室");
    waitForScene("MyRoomScene");
    tap("資料室");
    tap("夥伴紀錄");
    tap("提燈嚮導");
    see("等級提升1");
    auto speaks = [this] {
        tap("等級提升1");
        wait(1.5);
        return sees("Talk/TalkLab");
    };
    EXPECT_FALSE(speaks());
    for (int32_t pictures = 0; pictures < 4 && !speaks(); ++pictures) {
        tap("換裝");
        wait(2);
    }
    EXPECT_TRUE(sees("Talk/TalkLab"));
    returnToHub();
}

TEST_F(OwnWorld, AGuideSpeaksWithAnothersVoice) {
    constexpr int64_t Festival = 80001, Guide = 100100, Speaker = 800100;
    auto& tab = data.find("mstEventRewardScene", Festival, "eventId");
    for (auto column : {"guideLimitCounts", "guideFaceIds", "guideWeights"}) tab.setNumbers(column, {0});
    tab.setNumbers("guideImageIds", {Guide});
    data.find("mstEventVoicePlay", Festival, "eventId").set("guideImageId", Guide);
    std::erase_if(data.rows("mstSvtLimitAdd"), [](auto& row) { return row["svtId"] == Guide; });
    auto& voice = copy("mstSvtLimitAdd", "svtId", data.rows("mstSvtLimitAdd").at(0)["svtId"]);
    for (auto column : {"svtId", "battleCharaId"}) voice.set(column, Guide);
    for (auto column : {"limitCount", "fileConvertLimitCount", "voicePrefix"}) voice.set(column, 0);
    voice.set("svtVoiceId", Speaker);
    copy("mstShopScript", "shopId", 402).set("shopId", 405);
    for (int64_t goods : {405, 408}) data.find("mstShop", goods).set("priority", 0); // the first of them
    publish();
    become([](server::Player& player) { player.put("userItem", server::Row::of({{"itemId", 8001}, {"num", 200}})); });
    Hub(*this).chooseEvent(0);
    see("voicePlayEffect");
    wait(1);
    EXPECT_TRUE(sees("voicePlayEffect"));
    waitUntil([&] { return !tapIfOpen("TutorialBigDialog/CloseButton") && canTouch("糖果花束"); }, "the shop");
    auto speaksOf = [&](const std::string& goods, const std::string& told) {
        tap(goods);
        see("decideButton");
        tap("decideButton");
        see(told);
        wait(0.5);
        bool speaks = sees("Talk/TalkLab");
        tap("NotificationDialog/OkBtn");
        return speaks;
    };
    EXPECT_TRUE(speaksOf(item(202), "獲得了"));
    see("autoMessageButton"); // of the story that follows
    EXPECT_FALSE(sees("Talk/TalkLab"));
    skipStory();
    auto readOn = [&] { // its question is never skipped
        if (!tapIfOpen("心懷感謝地收下") && sees("autoMessageButton")) tapAt({0, 0});
        return canTouch("糖果花束");
    };
    waitUntil(readOn, "the shop");
    EXPECT_FALSE(speaksOf("糖果花束", "遞來了一束糖果花")); // a gift has its own story
    skipStory();
}

// The server has a page for each summon, whether its row names one or not.
TEST_F(OwnWorld, TheOddsAreToldForEverySummon) {
    for (auto& row : data.rows("mstGacha")) row.set("detailUrl", std::string());
    publish();
    tap("menuButton");
    tap("召喚");
    waitForScene("SummonScene");
    tap("召喚詳情");
    see("WebViewManager/CloseButton");
    returnToHub();
}
}
