// What the sample world doesn't have, and a publisher's may: a folder that changes its picture, a line for a costume, a
// guide who speaks with another's voice.
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/own_data.h"

namespace journeys {
// A base of its own so that the data exists before Journey is constructed with its folder, and is
// deleted after Journey is gone.
struct WithOwnRows {
    OwnData data;
    // Adds a copy of the first row that matches and returns it for changing. It still has the old
    // number, so the caller sets a new one. The row is copied before the table grows, and the
    // reference holds until the table grows again.
    server::Row& copy(const std::string& table, const char* column, int64_t like) {
        auto row = data.find(table, like, column).copy();
        return data.rows(table).emplace_back(row);
    }
};
// WithOwnRows has to stay the first base: bases are built in this order and destroyed in the
// reverse one.
struct OwnWorld : WithOwnRows, Journey {
    OwnWorld() : Journey({.data = data.folder}) {}
    // Gives a folder one more picture, made from the first row of type 4. Conditions and script
    // are left as that row has them, so a caller who needs others sets them on the result.
    server::Row& addPicture(int64_t folder, int64_t picture, int64_t priority) {
        auto& row = copy("mstWarAdd", "type", 4);
        // The first pair states its type, and the braced ones after it are converted to that.
        for (auto [column, value] : {std::pair("warId", folder),
                                     {"overwriteId", picture},
                                     {"priority", priority},
                                     {"startedAt", 0},
                                     {"endedAt", 1893423600}})
            row.set(column, value);
        return row;
    }
    // Trial is the number addTrial gives to its copies; call that before publish if a journey
    // plays it.
    static constexpr int64_t Folder = 1005, Trial = 1003300;
    void addTrial() { // in this folder, and soon won
        constexpr int64_t Old = 1003006;
        copy("mstQuest", "id", Old).set("id", Trial);
        // The quest needs a phase and a stage under its number as well. Only the first row of each
        // is copied, so one of each is added.
        for (auto table : {"mstQuestPhase", "mstStage"}) copy(table, "questId", Old).set("questId", Trial);
    }
    // Rows changed after this don't reach the server without another write and publish. What the
    // player owns is changed afterwards, with become.
    void publish() {
        data.write();
        server.publish();
        enterHub();
    }
    // Starts at the hub and ends with the battle begun. The folder has to be on board 9999 and the
    // quest open to the player.
    Fighter enter(int64_t folder, int64_t quest) {
        Hub hub(*this);
        hub.chooseBoard(9999);
        hub.chooseBoard(int32_t(folder));
        hub.chooseQuest(int32_t(quest));
        hub.chooseSupport();
        tap("partyStartButton");
        wait(0.5);
        // This question doesn't come up for every quest, hence the short wait before and the tap
        // only if it is there.
        tapIfOpen("不使用並出發");
        return Fighter(*this);
    }
    // Strikes until the fighter reports that there is no more to strike, then leaves the battle.
    void win(int64_t folder, int64_t quest) {
        auto fighter = enter(folder, quest);
        while (fighter.strikes()) {
        }
        fighter.leave();
    }
};

// Who comes back from the quest that changes it sees the old one turn into the new one.
TEST_F(OwnWorld, AFolderChangesItsPictureBeforeThePlayersEyes) {
    constexpr int64_t Library = 10600, Snow = 10000;
    addTrial();
    // The folder's own rows would compete with the two that are added here.
    std::erase_if(data.rows("mstWarAdd"), [](auto& row) { return row["warId"] == Folder; });
    addPicture(Folder, Library, 1);
    // This reference is taken after the last row was added to the table, so it stays good for the
    // changes below.
    auto& later = addPicture(Folder, Snow, 2);
    // Tied to Trial, which the player hasn't won yet: until then the folder shows the first
    // picture.
    later.set("condType", 1);
    later.set("targetId", Trial);
    later.set("script", std::string(R"({"bgChangeEffectType":1,"bgChangeEffectTime":3000})"));
    publish();
    win(Folder, Trial);
    see("mFolderBg(Clone)"); // the old one, which fades
    show("folder-changes");
    // Goes with bgChangeEffectTime above: if that grows, this wait has to grow too, or the second
    // picture is taken in the middle of the change.
    wait(3);
    show("folder-changed");
    returnToHub();
}

// Who has climbed one tower sees its picture make room for the next one's.
TEST_F(OwnWorld, TheNextTowerStandsWhereTheOldOneWas) {
    constexpr int64_t Towers = 103, LastFloor = 1031005;
    auto& war = data.find("mstWar", Towers);
    war.set("flag", 32);
    // Puts the towers on the board from which enter() sets out.
    war.set("parentWarId", 9999);
    addPicture(Towers, 10600, 1).set("script", std::string(R"({"eventTowerId":1})"));
    // The first row's script was set at once, without keeping a reference, because adding this one
    // may move it.
    auto& next = addPicture(Towers, 10000, 2);
    next.set("script", std::string(R"({"eventTowerId":2})"));
    next.set("condType", 1);
    next.set("targetId", LastFloor);
    // This moves the rows of mstWar, so war must not be used from here on.
    data.remove("mstWar", 106); // the hub makes ready for one of them
    data.find("mstQuest", LastFloor).set("afterActionVals", server::Value::array()); // they are told on a map
    publish();
    // Four of the five floors are won beforehand, and the victory below is the one that meets the
    // second picture's condition.
    become([](server::Player& player) { haveWon(player, {1000010, 1031001, 1031002, 1031003, 1031004}); });
    win(Towers, LastFloor);
    Hub(*this).takeRewards();
    see("towerBefore");
    // Seeing it first matters: a picture that never came would also pass as gone.
    seeNoMore("towerBefore");
    returnToHub();
}

// A publisher's rules may have long names, and his quests all classes, and still leave the reward, the next place and
// the frame free.
TEST_F(OwnWorld, LongRulesAndManyClassesAreSqueezedIntoTheirPlaces) {
    constexpr int32_t LightParty = 1005009, FirstRow = 1005001;
    // Applies to every rule, so whichever one the quest has is too long for its place.
    for (auto& rule : data.rows("mstRestriction"))
        rule.set("name", rule.text("name") + "，而且所有的夥伴都必須認得這條路");
    for (auto quest : {LightParty, FirstRow})
        data.find("mstQuestPhase", quest, "questId").setNumbers("classIds", {1, 2, 3, 4, 5, 6, 7});
    publish();
    // The width on screen of the widest label with this name, its squeezing included. Without any
    // label it is 0, which the comparisons below don't accept.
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
    wait(0.5);
    // Near and not just below: a text this long has to fill its place exactly, so one that was cut
    // short or shrunk too far fails as well.
    EXPECT_NEAR(widest("mOptionRestrinctionLb"), 280, 1);
    // The world x of an edge, half the width from the middle: side 1 is the right edge, -1 the
    // left one.
    auto edgeOf = [this](const std::string& what, float side) {
        auto part = find(what);
        return part->toWorld({part->get<Widget>()->size().x / 2 * side, 0, 0}).x;
    };
    see("mClassIcons7");
    // The seventh icon has to end before the level's lettering begins.
    EXPECT_LT(edgeOf("mClassIcons7", 1), edgeOf("mTitleLevelStrSp", -1));
    show("many-classes-board");
    hub.chooseQuest(LightParty);
    waitForScene("FollowerScene");
    auto& strip = *find("followerQuestInfomationDraw");
    auto& last = *find("followerQuestInfomationDraw/classIconList7");
    // The same for the strip above the supports: the last icon's right edge lies within the
    // strip's.
    EXPECT_LT(last.toWorld({last.size.x / 2, 0, 0}).x, strip.toWorld({strip.size.x / 2, 0, 0}).x);
    show("many-classes");
    hub.chooseSupport();
    // The rules' dialog opens over the party and has to be closed before the short text beneath
    // can be measured.
    tap("partyOrganizationRestrictionHelpDialog/closeButton");
    see("restrictionMaskMessageText");
    wait(0.5);
    show("long-rules");
    EXPECT_NEAR(widest("restrictionMaskMessageText"), 132, 1);
}

// What a quest and a companion do to the leader's skills and lamps stands beside them, and can be read.
TEST_F(OwnWorld, TheLeaderIsToldWhatHelpsAndBarsHim) {
    // The cast comes before the shift because 1 << 34 doesn't fit into an int of 32 bits.
    constexpr int64_t Lent = 1003009, ShortensOutfit = 1340, WithoutLamps = int64_t(1) << 34;
    data.find("mstFunc", ShortensOutfit).set("popupTextColor", 0);
    data.find("mstQuest", Lent).set("flag", WithoutLamps);
    // The flag is set on the quest and on its phase, so that both rows say the same.
    data.find("mstQuestPhaseDetail", Lent, "questId").set("flag", WithoutLamps);
    publish();
    auto fighter = enter(Folder, Lent);
    tap("skillBtn");
    // The outfit's skill is used first, so that it is waiting when the servant's skill shortens
    // that wait.
    tap("masterSkill1/touch");
    tap("skillConfWindow/okButton");
    tap("selectSvtWindow/servantTop1");
    fighter.awaitTurn();
    // Only begun, not awaited, since the words are to be seen while the skill is still playing.
    fighter.beginSkill(3, 1);
    see("裝束冷卻縮短");
    fighter.awaitTurn();
    show("outfit-shortened");
    // Compares heights: the one label has to stand above the other, not on it.
    EXPECT_GT(placeOf(*find("chargeTimeLabel")).y, placeOf(*find("masterSkillChargeLabel")).y);
    fighter.fall();
    auto& lamps = *find("contPerf/commandSpellSprite");
    auto colour = [&] { return lamps.get<Widget>()->colour(); };
    // Remembered before the first tap. The limit below shows that they are dark to begin with, and
    // the loop that tapping changes nothing.
    auto dark = colour();
    EXPECT_LT(dark.r, 0.6f);
    // Twice, so that a tap which merely switches something over is noticed too.
    for (int32_t times = 0; times < 2; ++times) {
        tapAt(placeOf(lamps));
        wait(0.5);
        EXPECT_EQ(colour(), dark);
    }
    EXPECT_FALSE(sees("useCheckWindow/yes"));
    fighter.acceptDefeat();
}

// Closing words are told over the hub, which then shows the folder again.
TEST_F(OwnWorld, WordsAfterAQuestLeadBackToItsFolder) {
    // The quest whose message serves as the pattern; the copy is given to Trial.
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
    // Taps the words away; the hub can't be used before.
    tapAt({0, -180});
    // No board is chosen first, so this succeeds only if the folder is already open again.
    Hub(*this).chooseQuest(Trial);
}

// Nine phases, and what is only paid with a victory: all of it beside the reward.
TEST_F(OwnWorld, ALongQuestsRowHasRoomForAll) {
    constexpr int64_t PaidByWinner = int64_t(1) << 30, Ap = 1, Items = 3, ApAndItems = 4, Qp = 1;
    // Counts up with the prices: 1003005 costs points, 1003006 items, and 1003007 both.
    int64_t quest = 1003005;
    for (auto price : {Ap, Items, ApAndItems}) {
        auto& row = data.find("mstQuest", quest);
        row.set("flag", PaidByWinner);
        row.set("consumeType", price);
        row.set("priority", 99);
        // A borrowed reward, so that there is something at the end of the row to leave room for.
        row.set("giftId", data.find("mstQuest", 1000010)["giftId"]);
        // Phases 2 to 9 are copies of the quest's first phase row. They go into another table, so
        // row stays valid.
        for (int64_t phase = 2; phase <= 9; ++phase) copy("mstQuestPhase", "questId", quest).set("phase", phase);
        if (price != Ap) {
            auto& items = copy("mstQuestConsumeItem", "questId", 1003021);
            items.set("questId", quest);
            // The two lists belong together by position: 250 of item 308 and 5000 of item 1. The
            // last quest asks for the second alone.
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
        // From the ninth mark up to the list row it belongs to, so that it is compared with the
        // reward of its own quest.
        auto row = last;
        while (row->name() != "dispObject") row = row->parent();
        EXPECT_LT(placeOf(*last).x, placeOf(*row->find("mRewardObj")).x - 34);
        EXPECT_GT(placeOf(*row->find("mCostConsumeBattleWinSp")).y, placeOf(*last).y + 18);
        auto& points = *row->find("mCostApSp");
        auto amount = row->find("mCostLb1")->localPosition().x;
        // The amount may not begin before the right edge of the points' sign. Where the sign is
        // hidden, there is nothing to cover.
        if (points.isShown()) EXPECT_GE(amount, points.localPosition().x + points.size.x / 2);
    }
}

TEST_F(OwnWorld, ACostumesLineIsHeardInTheCostume) {
    constexpr int64_t Guide = 800100, Costume = 11;
    // Any row will do as a pattern, so the first one lends itself; what matters is set below.
    auto& line = copy("mstVoiceMaterialCond", "svtId", data.rows("mstVoiceMaterialCond").at(0)["svtId"]);
    line.set("svtId", Guide);
    line.set("voiceId", std::string("G010"));
    line.set("targetId", Guide);
    line.setNumbers("condValues", {Costume});
    publish();
    become([](server::Player& player) {
        // The line asks for the costume, so the player has to own it.
        auto row = player.edit("userSvtCollection", {Guide});
        row.set("maxLv", 40);
        row.setNumbers("costumeIds", {Costume});
    });
    tap("menuButton");
    tap("個人室");
    waitForScene("MyRoomScene");
    tap("資料室");
    tap("夥伴紀錄");
    see("北境劍客"); // the list is there: a mission's banner names her, too
    tap("提燈嚮導");
    see("等級提升1");
    auto speaks = [this] {
        tap("等級提升1");
        wait(1.5);
        return sees("Talk/TalkLab");
    };
    // Before any change of clothes the line has to be silent, or hearing it later would prove
    // nothing.
    EXPECT_FALSE(speaks());
    // Tries the line before each change and stops at the first picture in which she speaks. After
    // the fourth change it isn't tried again, so the costume has to come within three.
    for (int32_t pictures = 0; pictures < 4 && !speaks(); ++pictures) {
        tap("換裝");
        wait(2);
    }
    // Relies on the words still being there from the last try.
    EXPECT_TRUE(sees("Talk/TalkLab"));
    returnToHub();
}

TEST_F(OwnWorld, AGuideSpeaksWithAnothersVoice) {
    constexpr int64_t Festival = 80001, Guide = 100100, Speaker = 800100;
    auto& tab = data.find("mstEventRewardScene", Festival, "eventId");
    // One entry in each list, to go with the single guide image set next.
    for (auto column : {"guideLimitCounts", "guideFaceIds", "guideWeights"}) tab.setNumbers(column, {0});
    tab.setNumbers("guideImageIds", {Guide});
    data.find("mstEventVoicePlay", Festival, "eventId").set("guideImageId", Guide);
    // Otherwise an older row of the guide's could be found before the one made here. It comes
    // before at(0) is read, so the pattern is one of the rows that remain.
    std::erase_if(data.rows("mstSvtLimitAdd"), [](auto& row) { return row["svtId"] == Guide; });
    auto& voice = copy("mstSvtLimitAdd", "svtId", data.rows("mstSvtLimitAdd").at(0)["svtId"]);
    for (auto column : {"svtId", "battleCharaId"}) voice.set(column, Guide);
    for (auto column : {"limitCount", "fileConvertLimitCount", "voicePrefix"}) voice.set(column, 0);
    // The link under test: the rows are the guide's, the voice is the speaker's.
    voice.set("svtVoiceId", Speaker);
    // Gives goods 405 a story of their own, like that of 402.
    copy("mstShopScript", "shopId", 402).set("shopId", 405);
    for (int64_t goods : {405, 408}) data.find("mstShop", goods).set("priority", 0); // the first of them
    publish();
    become([](server::Player& player) { player.put("userItem", server::Row::of({{"itemId", 8001}, {"num", 200}})); });
    Hub(*this).chooseEvent(0);
    see("voicePlayEffect");
    // Measured on the game's clock: the effect has to last more than a second, so one that ends at
    // once fails.
    auto begin = world().clock.realTime;
    seeNoMore("voicePlayEffect");
    EXPECT_GT(world().clock.realTime, begin + 1);
    // A closed dialog makes this round count as not ready, so the goods are looked for again in
    // the next one, when another dialog may have come.
    waitUntil([&] { return !tapIfOpen("TutorialBigDialog/CloseButton") && canTouch("糖果花束"); }, "the shop");
    auto speaksOf = [&](const std::string& goods, const std::string& told) {
        tap(goods);
        see("decideButton");
        tap("decideButton");
        see(told);
        wait(0.5);
        // Looked up before the dialog is closed, since the words may go with it.
        bool speaks = sees("Talk/TalkLab");
        tap("NotificationDialog/OkBtn");
        return speaks;
    };
    EXPECT_TRUE(speaksOf(item(202), "獲得了"));
    see("autoMessageButton"); // of the story that follows
    EXPECT_FALSE(sees("Talk/TalkLab"));
    skipStory();
    // Moves the story on by one step and tells whether the shop is back. An answer is tapped if
    // there is one; otherwise a tap on the screen turns the page.
    auto readOn = [&] { // its question is never skipped
        if (!tapIfOpen("心懷感謝地收下") && sees("autoMessageButton")) tapAt({0, 0});
        return canTouch("糖果花束");
    };
    waitUntil(readOn, "the shop");
    EXPECT_FALSE(speaksOf("糖果花束", "遞來了一束糖果花")); // a gift has its own story
    skipStory();
}

// The server has a page for each summon, whether its row names one or not. More than ten at once are a bonus.
TEST_F(OwnWorld, TheOddsAreToldForEverySummon) {
    // No row names a page any more, so one that opens can't come from there.
    for (auto& row : data.rows("mstGacha")) row.set("detailUrl", std::string());
    // Eleven at once are announced as ten and one more.
    data.find("mstGacha", 1).set("drawNum2", 11);
    publish();
    tap("menuButton");
    tap("召喚");
    waitForScene("SummonScene");
    see("召喚10次，再多送1次");
    tap("召喚詳情");
    see("WebViewManager/CloseButton");
    returnToHub();
}

// It covers the draws that can't be paid for now.
TEST_F(OwnWorld, APictureOfTheirOwnClosesTheSummons) {
    // Seven days less five and a half hours, that is six days and eighteen and a half hours after
    // the sample's beginning.
    constexpr int64_t MondayBeforeDawn = 7 * 86400 - 5 * 3600 - 1800;
    data.addAtlas("SummonBanners/DownloadSummonBannerOwn", "Own", {{"img_summon_maintenance", {520, 80}}});
    // Set before the hub is entered, so that the player arrives at that hour.
    server.clockOffset(MondayBeforeDawn);
    publish();
    tap("menuButton");
    tap("召喚");
    see("maintenancePicture");
    // The picture stands in place of these words, not beside them.
    EXPECT_FALSE(sees("暫時無法使用火種召喚"));
}

// A map's own header is as wide as it was drawn; elsewhere there is the strip across the whole screen.
TEST_F(OwnWorld, AMapsOwnHeaderIsNotStretched) {
    constexpr float ScreenWidth = 1024;
    // One is wider than the screen's 1024 and one narrower, so neither fitting nor filling the
    // screen would pass for both.
    data.addAtlas("Banner/DownloadBannerOwn", "DownloadBannerAtlasOwn",
                  {{"map_header_bg_101", {1100, 80}}, {"map_header_bg_102", {600, 64}}});
    publish();
    become([](server::Player& player) { haveWon(player, {1000001, 1000002, 1000003, 1000004}); });
    // The size alone isn't enough, since a header could also be stretched by its scale.
    auto width = [this](const std::string& name) {
        auto& header = *find(name)->get<Sprite>();
        return header.size().x * header.gameObject().localScale().x;
    };
    for (auto [map, drawn] : {std::pair(101, 1100.f), {102, 600.f}}) {
        // Checked at the start of each round, so from the second on it also shows that the map
        // before left nothing behind.
        EXPECT_GE(width("headerBgImg"), ScreenWidth);
        Hub(*this).chooseBoard(map);
        see("mEventBgSp");
        wait(1);
        show("own-header-" + std::to_string(map));
        for (auto name : {"headerBgImg", "mEventBgSp"}) EXPECT_EQ(width(name), drawn) << name;
        returnToHub();
    }
    EXPECT_GE(width("headerBgImg"), ScreenWidth);
}

// An event brings letterings of its own, as large as they were drawn; where it has none, and at the next event, there
// are words.
TEST_F(OwnWorld, AnEventsOwnLetteringsStandInPlaceOfTheWords) {
    // The lettering for a group exists for group 1 of the towers only, and the stamp for the
    // festival only; what lacks one shows words.
    constexpr int64_t Festival = 80001, Towers = 80005;
    constexpr Vec2 Stamp{150, 70}, Name{140, 30}, LongTitle{700, 40};
    data.addAtlas("EventReward/EventRewardAtlasOwn", "EventRewardAtlasOwn",
                  {{"event_rewardget_8000100", Stamp},
                   {"event_title_txt_80001_2", LongTitle},
                   {"img_gachatxt_80001", {60, 28}},
                   {"img_gachatxt_10", {40, 30}},
                   {"img_txt_remaining_80001", {60, 24}},
                   {"event_ranking_group_name_80005_1", Name},
                   {"event_support_txt", {70, 20}}});
    publish();
    become([](server::Player& player) {
        haveWon(player, {1000010, 1031001, 1031002});
        player.put("userItem", server::Row::of({{"itemId", 8001}, {"num", 200}}));
        player.edit("userEventPoint", {Festival, 0}).set("value", 200);
        player.edit("userEventPoint", {Towers, 1}).set("value", 2);
    });
    // Opens a tab and waits for its panel. Introductions may come before and after the tap, so
    // both waits close them until the tabs can be touched again.
    auto leaf = [&](const std::string& tab, const std::string& panel) {
        waitUntil([&] { return !tapIfOpen("TutorialBigDialog/CloseButton") && canTouch(tab + "/button"); }, "the tab");
        tap(tab + "/button");
        see(panel);
        waitUntil([&] { return !tapIfOpen("TutorialBigDialog/CloseButton") && canTouch("tabs1/button"); }, "the list");
        wait(1);
        show("own-" + panel);
    };
    auto turnBack = [this] { drag({200, 60}, {200, -200}); }; // to what he has got
    auto sizeOf = [this](const std::string& name) { return find(name)->get<Sprite>()->size(); };
    // Two rounds, so that the festival is also opened after the other event and must have its
    // letterings back.
    for (int32_t times = 0; times < 2; ++times) {
        Hub(*this).chooseEvent(0);
        leaf("tabs2", "BoxGachaPanel");
        EXPECT_EQ(read("eventGachaAllNumLb"), "20/20");
        EXPECT_FALSE(sees("抽10次"));
        EXPECT_TRUE(sees("抽1次"));
        EXPECT_FALSE(sees("titleTxtSprite"));
        leaf("tabs3", "EventPointPanel");
        turnBack();
        EXPECT_EQ(sizeOf("getSprite"), Stamp);
        EXPECT_FALSE(sees("已獲得"));
        // Drawn 700 wide, it has to come out below 350.
        EXPECT_LT(sizeOf("titleTxtSprite").x, LongTitle.x / 2); // it has to leave room for the news
        returnToHub();

        Hub(*this).chooseEvent(1);
        leaf("tabs2", "EventRankingPanel");
        EXPECT_EQ(sizeOf("teamNameSprite"), Name);
        EXPECT_FALSE(sees("提燈隊"));
        // The other group has no lettering in the atlas, so its name is still written.
        EXPECT_TRUE(sees("流星隊"));
        leaf("tabs1", "EventTowerPanel");
        turnBack();
        // The stamp belongs to the event before; here the words have to be back.
        EXPECT_TRUE(sees("已獲得"));
        returnToHub();
    }
}

// Missions may have boards of their own, on their event's screen, too.
TEST_F(OwnWorld, AnEventsMissionsHaveTheirOwnBoards) {
    constexpr int64_t Board = 7;
    data.addAtlas("Notification/DownloadNotification", "DownloadNotification", {{"mission_board_7", {596, 94}}});
    // Set for all missions, so whichever is first in the list has a board of its own.
    for (auto& row : data.rows("mstEventMission")) row.set("bannerGroup", Board);
    publish();
    restart(); // then there are no news that would bring them
    comeBack();
    Hub(*this).chooseEvent(0);
    waitUntil([&] { return !tapIfOpen("TutorialBigDialog/CloseButton") && canTouch("tabs4/button"); }, "the tab");
    tap("tabs4/button");
    see("EventMissionPanel");
    wait(1);
    show("own-mission-boards");
    EXPECT_TRUE(find("EventMissionPanel/baseSprite")->get<Sprite>()->atlas());
    returnToHub();
}

// A race of a week, a house with five places, a reward of seven things, twelve currencies, and an event that sells
// nothing.
TEST_F(OwnWorld, LargeEventsHaveRoom) {
    constexpr int64_t Unsold = 80777, Board = 80006, Invitation = 2112;
    // Copies one row for each number from the first to the last, both included.
    auto repeat = [&](const std::string& table, const char* column, int64_t like, int64_t from, int64_t to) {
        for (auto i = from; i <= to; ++i) copy(table, column, like).set(column, i);
    };
    repeat("mstEvent", "id", Board, Unsold, Unsold);
    data.find("mstEvent", Unsold).set("name", std::string("沒有攤位的活動"));
    for (auto table : {"mstEventDetail", "mstEventRewardScene"}) repeat(table, "eventId", Board, Unsold, Unsold);
    repeat("mstEventFatigueRecovery", "idx", 1, 3, 5);
    // The copies share their pattern's priority; taking idx instead gives the places a definite
    // order.
    for (auto& place : data.rows("mstEventFatigueRecovery")) place.set("priority", place["idx"]);
    repeat("mstEventRace", "termId", 3, 4, 7);
    data.find("mstEventRace", 7, "termId").set("name", std::string("最後一夜"));
    // Six gifts, 2101 to 2106, are added to the invitation's own, which makes the seven that are
    // counted below.
    for (int64_t gift = 2101; gift < 2107; ++gift) copy("mstGift", "id", gift).set("id", Invitation);
    for (int64_t item : {1, 100, 101, 201, 202, 203, 301, 302, 303, 304, 305}) {
        auto& counter = copy("mstEventItemDisplay", "id", 1);
        // The ids are shifted by ten so that none meets the pattern's 1: item 1 gets 11, item 305
        // gets 315. With the pattern these eleven make twelve.
        for (auto [column, value] : {std::pair("id", item + 10), {"screenFlag", 8}, {"targetId", item}})
            counter.set(column, value);
    }
    publish();

    auto leaf = [&](const std::string& tab) {
        auto isOpen = [&] { return !tapIfOpen("TutorialBigDialog/CloseButton") && canTouch(tab + "/button"); };
        waitUntil(isOpen, "the tab");
        tap(tab + "/button");
        wait(2);
        // The tab may open with an introduction of its own, which would cover what is looked at
        // next.
        waitUntil(isOpen, "what it has");
        show("large-" + tab);
    };
    Hub(*this).chooseEvent(1);
    leaf("tabs2");
    EXPECT_TRUE(canTouch("最後一夜"));
    leaf("tabs3");
    for (int32_t place = 1; place <= 5; ++place)
        EXPECT_TRUE(canTouch("servantItemList" + std::to_string(place) + "/baseButton")) << place;
    EXPECT_TRUE(canTouch("fatigueNoticeBtn"));
    returnToHub();

    Hub(*this).chooseEvent(0);
    leaf("tabs1");
    EXPECT_EQ(all("shopEventItemLimitOverWindow/EventItemComponent").size(), 12u);
    // Kept as a value for two comparisons: with the event that has a single tab, and with this one
    // opened again after it.
    auto belowTheTabs = placeOf(*find("EventRewardScene/ground"));
    leaf("tabs4");
    drag({200, -60}, {200, 140});
    tap("收到星之祭的邀請");
    see("MissionRewardGetDialog");
    wait(1);
    show("large-reward");
    auto icons = all("itemIconGrid/ItemIconComponent");
    EXPECT_EQ(icons.size(), 7u);
    // Seven icons have to stay within 310 to either side of the middle.
    for (auto icon : icons) EXPECT_LT(std::abs(placeOf(*icon).x), 310);
    tap("MissionRewardGetDialog/closeButton");
    returnToHub();

    tap("mEventItemEventBtn");
    // Each failed look drags the list a little further; the comma makes that round count as not
    // found.
    waitUntil([&] { return canTouch("沒有攤位的活動") || (drag({0, -60}, {0, 100}), false); }, "the last event");
    wait(1);
    show("large-window");
    tap("沒有攤位的活動");
    waitForScene("EventRewardScene");
    wait(1);
    show("large-alone");
    EXPECT_GT(placeOf(*find("EventRewardScene/ground")).y, belowTheTabs.y); // it has one tab, which needs no button
    returnToHub();
    Hub(*this).chooseEvent(0);
    leaf("tabs3");
    // After the event without buttons the ground has to come back down to where it was.
    EXPECT_EQ(placeOf(*find("EventRewardScene/ground")), belowTheTabs);
}

// Four beasts that are counted: neither their rows nor the button that turns to the next one cover anything.
TEST_F(OwnWorld, ManyBeastsLeaveRoom) {
    constexpr int64_t Hunt = 80009, CountsDefeats = 1 << 11, Wednesday = 2 * 86400, First = 1070002, IsAlive = 27;
    auto& detail = data.find("mstEventDetail", Hunt, "eventId");
    // Adds to the flags that are there, which the event still needs.
    detail.set("flag", detail["flag"] | CountsDefeats);
    auto isOfFirst = [](auto& row) { return row["questId"] == First && row["type"] == IsAlive; };
    for (int64_t day : {3, 4}) {
        copy("mstEventRaid", "eventId", Hunt).set("day", day);
        // Each day's beast needs its own release row for the quest, or its day would not count as
        // open. It is copied before push_back, which may move the rows.
        auto open = std::ranges::find_if(data.rows("mstQuestRelease"), isOfFirst)->copy();
        open.set("value", day);
        data.rows("mstQuestRelease").push_back(open);
    }
    // Comes after the copying, so the new beasts are included.
    for (auto& beast : data.rows("mstEventRaid"))
        if (beast["eventId"] == Hunt) beast.set("groupIndex", 0);
    publish();
    server.clockOffset(Wednesday);
    become([](server::Player& player) { haveWon(player, {1070001}); });
    Hub hub(*this);
    hub.chooseBoard(107);
    see("defeatCntAlphaAnimChangeBtn");
    wait(1);
    show("many-beasts");
    constexpr float HalfARow = 22, HalfTheCounters = 88;
    // The upper edge of the counters, 88 above their middle. The lower edge of each row, 22 below
    // its own middle, may not reach under it.
    auto counters = placeOf(*find("TitleInfoEventSideItemPrefab(Clone)/touch")).y + HalfTheCounters;
    auto rows = all("TitleInfoEventRaidStatusComponent/raidBossIconSp");
    EXPECT_EQ(rows.size(), 4u);
    for (auto row : rows) EXPECT_GE(placeOf(*row).y - HalfARow, counters);
    hub.choosePlace(10701);
    see("QuestBoardListViewObject");
    wait(1);
    show("many-beasts-quests");
    // Touchable means that nothing lies over it.
    EXPECT_TRUE(canTouch("mQuestInfoBtn"));
}

// An event may sell for stones, and go on selling once it is over.
TEST_F(OwnWorld, AnEventsGoodsMayStay) {
    constexpr int64_t Festival = 80001, Stone = 2, Day = 86400;
    data.remove("mstEventItemDisplay", 1);
    int64_t end = 1; // one is gone already
    for (auto& goods : data.rows("mstShop")) {
        if (goods["eventId"] != Festival) continue;
        goods.set("payType", int64_t(1));
        goods.setNumbers("itemIds", {Stone});
        goods.setNumbers("prices", {1});
        // The first of the goods closes at second 1, long past; exchange then leaves 0 for the
        // others, which have no end.
        goods.set("closedAt", std::exchange(end, 0));
    }
    publish();
    // An odd number, easy to recognise in the counter below.
    become([](server::Player& player) { player.edit("userGame").set("stone", 37); });
    Hub(*this).chooseEvent(0);
    waitUntil([&] { return !tapIfOpen("TutorialBigDialog/CloseButton") && canTouch("tabs1/button"); }, "the tab");
    wait(2);
    show("event-for-stones");
    EXPECT_EQ(read("currencyInfoController/dataLabel"), "37");
    EXPECT_FALSE(read("eventItemTimeLabel").ends_with("已結束"));
    // The clock is moved before the restart, so that the game starts into the new day.
    auto comeBackOn = [&](int64_t day) {
        server.clockOffset(day * Day);
        restart();
        comeBack();
    };
    comeBackOn(15); // its quests are over
    Hub(*this).chooseBoard(101);
    see("前往商店");
    wait(0.5);
    show("event-over");
    // What has no end may not name one, though the event itself is over.
    EXPECT_FALSE(sees("開放至"));
    comeBackOn(22); // and its exchange, too
    tap("menuButton");
    tap("商店");
    tap("活動道具交換");
    wait(1);
    show("event-over-shops");
    tap("eventListViewManager/ShopEventListViewObject");
    wait(1.5);
    show("event-over-shop");
    // The exchange is found through the ordinary shops now, and says that it stays open.
    EXPECT_TRUE(read("eventItemTimeLabel").ends_with("無期限"));
}
}
