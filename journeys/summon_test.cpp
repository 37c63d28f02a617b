// The player summons: looks through what is on offer, pays, and sees whom he got.
#include "engine/view/widget.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_game.h"
#include "journeys/summoner.h"

namespace journeys {
struct Summons : Summoner {
    Summons() { // the first chapter's quests open the other summons
        server.look([](server::World& world) {
            auto played = json::parse(R"([{"questId":1000001,"clearNum":1,"questPhase":1},
                                          {"questId":1000002,"clearNum":1,"questPhase":1}])");
            world.sample("start").members().emplace_back("userQuest", played);
        });
    }
    int64_t priceOf(int64_t draws) { return rowOf("mstStoneShop", draws)["price"]; } // 101: one
    static std::string held(int64_t stones) { return "火種 " + std::to_string(stones) + "（付費 0）"; }
    int64_t drawn() {
        return server.look([&](server::World& world) {
            int64_t sum = 0;
            for (auto& row : world.players().front()->all("userGacha")) sum += row["num"];
            return sum;
        });
    }
};

TEST_F(Summons, OneDrawShowsWhomItBroughtAndLeadsBackToTheHub) {
    enterHub();
    openSummons();
    show("summon");
    auto stones = game::UserGameMaster::getSelfUserGame()->stone;
    auto points = game::table<game::TblUserMaster>().getUserIdEntity()->friendPoint;
    EXPECT_EQ(read("currentStoneNumLb"), held(stones));
    EXPECT_EQ(read("currentPointNumLb"), game::formatText("友情點數 {0:N0}", points));
    EXPECT_EQ(read("singlePayBtn/price"), "火種 " + std::to_string(priceOf(101)));
    tap("rightArrowBtn");
    wait(1);
    show("summon_next");
    drag({-50, 60}, {40, 60}, 0.2); // back
    wait(1);
    drag({0, 60}, {30, 60}, 0.3); // and not on
    wait(1);
    tap("召喚詳情");
    wait(2);
    show("summon_detail");
    pressBack();
    tap("singlePayBtn");
    show("summon_question");
    pressBack(); // he thinks it over
    seeNoMore("confirmDlgInfo");
    EXPECT_EQ(drawn(), 0);
    tap("singlePayBtn");
    tap("decideButton");
    see("summonInstance/stage");
    wait(0.4);
    show("reveal_back");
    wait(0.7);
    show("reveal_class");
    wait(2.5);
    show("reveal_card");
    watchWhoCame();
    show("summon_result");
    EXPECT_EQ(drawn(), 1);
    EXPECT_TRUE(sees(held(stones - priceOf(101)))); // before he draws again
    returnToHub();
}

// Friend points pay for the last summon; the day's first draw of it is free. What he begins with pays for ten, then
// nothing is left.
TEST_F(Summons, EachWayToPayIsAskedAndWhoHasTooLittleIsTold) {
    enterHub();
    openSummons();
    tap("multiPayBtn");
    see("decideButton");
    tapAt({446, -250}); // the menu lies in front of the question, and waits for its answer
    wait(0.5);
    EXPECT_FALSE(sees("menuList"));
    tap("decideButton");
    waitUntil([&] { return tapIfOpen("skipButton") || sees("點擊畫面繼續"); }, "the reveal");
    see("點擊畫面繼續");
    EXPECT_LT(find("TitleInfo/backBtnBgSprite")->get<Widget>()->colour().r, 0.6f); // there is no way back now
    watchWhoCame();
    show("summon_ten");
    EXPECT_EQ(drawn(), 10);
    tap("fstGrid/targetGo(Clone)");
    see("ServantStatusDialog");
    tap("ServantStatusDialog/backBtnBgSprite");
    seeNoMore("ServantStatusDialog");
    leaveResult();
    tap("singlePayBtn");
    see("無法進行");
    show("summon_short");
    tap("cancelButton"); // he buys no stones
    tap("leftArrowBtn");
    see("每日一次");
    tap("settingBtnObject");
    wait(1);
    show("summon_sale");
    pressBack();
    show("summon_free");
    tap("singlePayBtn");
    tap("decideButton");
    watchWhoCame();
    show("summon_free_result");
    tap("再召喚5次");
    tap("decideButton");
    watchWhoCame();
    show("summon_again");
    tap("summonResultInfo/combineBtn");
    waitForScene("CombineScene");
    returnToHub();
    openSummons(); // which remember the last one
    see("currentPointNumLb");
    EXPECT_TRUE(sees("友情點數 0"));
    show("summon_points");
    returnToHub();
}

// A ticket takes the place of stones. Bought stones pay for a summon of their own, after a second question; once that
// is drawn out, another one opens.
TEST_F(Summons, TicketsAndBoughtStonesPay) {
    server.look([](server::World& world) {
        auto& start = world.sample("start");
        for (auto& [name, value] : start["userGame"].items()[0].members()) {
            if (name == "stone") value = 60;
            if (name == "chargeStone") value = 30;
        }
        start["userItem"].items().push_back(Value::dictionary({{"itemId", 301}, {"num", 1}}));
    });
    enterHub();
    openSummons();
    see("召喚券 1（持有 1）");
    tap("singlePayBtn");
    see("持有　1　→　0");
    tap("decideButton");
    watchWhoCame();
    leaveResult();
    see("火種 " + std::to_string(priceOf(101)));
    tap("rightArrowBtn");
    wait(1);
    tap("rightArrowBtn");
    see("付費火種召喚");
    wait(1);
    tap("singlePayBtn");
    tap("decideButton");
    see("召喚前請確認");
    show("summon_caution");
    tap("decideButton");
    watchWhoCame();
    EXPECT_EQ(drawn(), 11);
    leaveResult();
    see("已達這個召喚的次數上限");
    show("summon_drawn_out");
    EXPECT_EQ(all("slideIndex(Clone)").size(), 7);
    returnToHub();
}

// Some summons are a choice: with the first draw the others close.
TEST_F(Summons, OneOfTwoIsChosen) {
    server.look([](server::World& world) {
        for (auto& [name, value] : world.sample("start")["userGame"].items()[0].members())
            if (name == "stone" || name == "chargeStone") value = 60;
    });
    enterHub();
    openSummons();
    auto smith = nameOf("mstGacha", 5), swords = nameOf("mstGacha", 4);
    auto turnTo = [&](const std::string& name) {
        for (int32_t i = 0; !sees(name) && i < 9; ++i) {
            tap("rightArrowBtn");
            wait(1);
        }
    };
    turnTo(smith);
    tap("tutorialBigDialog/Window/CloseButton"); // it explains the choice
    wait(0.5);
    show("summon_choice");
    tap("singlePayBtn");
    see("「" + swords + "」與「" + smith + "」\n只能選擇其中一種（最多召喚10次）");
    tap("confirmDlgInfo/decideButton");
    tap("cautionDlgInfo/decideButton"); // it can't be taken back
    watchWhoCame();
    leaveResult();
    turnTo(swords);
    see("已達這個召喚的次數上限");
    returnToHub();
}

// A summon may end while the player thinks it over: the server says so, or his own clock, once it has been set.
TEST_F(Summons, WhatHasEndedIsToldInsteadOfDrawn) {
    constexpr int64_t End = 1'893'423'600 - server::World::FirstMorning; // of all summons
    auto openOn = [this](int64_t time) {
        server.clockOffset(time);
        become([](server::Player&) {});
        openSummons();
        if (!sees("每日一次")) tap("leftArrowBtn");
        see("每日一次");
        wait(1);
    };
    enterHub();
    openOn(60 * 86400); // no new tables come out after that
    server.clockOffset(End + 86400);
    tap("singlePayBtn");
    tap("decideButton");
    see("召喚已結束");
    tap("關閉");
    see("目前沒有開放的召喚");

    openOn(End - 600);
    wait(700);
    tap("singlePayBtn");
    see("這個召喚已經結束");
    show("summon_over");
    tap("關閉");
    see("目前沒有開放的召喚");
    EXPECT_EQ(drawn(), 0);
}

// Who can hold no more prisms is sent to spend them, or no longer sells his cards.
TEST_F(Summons, FullPursesAreToldBeforeCardsAreSold) {
    server.look([](server::World& world) {
        for (auto& [name, value] : world.sample("start")["userGame"].items()[0].members()) {
            if (name == "mana") value = 999999999;
            if (name == "flag") value = 1 << 5;
        }
    });
    enterHub();
    openSummons();
    tap("leftArrowBtn");
    see("每日一次");
    tap("singlePayBtn");
    see("燈油已達上限");
    wait(1);
    show("summon_mana");
    tap("limitWarningDlgInfo/settingButton");
    see("BaseWindow");
    pressBack();
    see("燈油已達上限");
    tap("前往商店");
    waitForScene("ShopScene");
}

TEST_F(Summons, WhereNothingIsOnOfferSomebodyWaits) {
    server.look([](server::World& world) { // the story hasn't begun
        for (auto name : {"start", "guided"})
            std::erase_if(world.sample(name).members(), [](auto& member) { return member.first == "userQuest"; });
    });
    enterHub();
    openSummons();
    see("目前沒有開放的召喚");
    wait(1);
    show("summon_none");
    returnToHub();
}
// For two hours on a Monday morning stones can't be spent; friends still bring somebody.
TEST_F(Summons, OnlyStonesRestDuringMaintenance) {
    constexpr int64_t NextMondayBeforeDawn = 7 * 86400 - 5 * 3600 - 1800;
    server.clockOffset(NextMondayBeforeDawn);
    enterHub();
    openSummons();
    see("暫時無法使用火種召喚");
    EXPECT_FALSE(canTouch("singlePayBtn"));
    wait(0.5);
    show("summon_maintenance");
    tap("leftArrowBtn");
    see("每日一次");
    tap("singlePayBtn");
    tap("decideButton");
    watchWhoCame();
    leaveResult();
    returnToHub();
}
}
