// The player makes his servants stronger: each panel from the menu, and back.
#include "engine/scene/scenes.h"
#include "game/cards/card_list_view_manager.h"
#include "game/combine/combine_guide_voice.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/sound/reward_voice.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include "journeys/combiner.h"
#include "server/rules/chance.h"

namespace journeys {
// Takes a servant, a card or a piece of equipment through the panels of the menu and checks what
// has become of it. A test first writes the player's rows on the server with become, then opens
// the menu, so that the panels show them. From there the way is mostly the same: openPanel,
// choose, the combine button, agree, and watch until the panel is back. Afterwards labels or the
// client's own tables are compared. becomeRich keeps a different servant ready for each way to
// grow, and several tests rely on the levels it gives them.
struct Strengthening : Combiner {
    // Rows made here have createdAt 1. Later tests use that to tell the second copy of 100100 from
    // the one the player already had.
    static server::Row card(int64_t svtId, int64_t lv, int64_t limitCount = 0) {
        return server::Row::of({{"svtId", svtId},
                                {"lv", lv},
                                {"exp", 0},
                                {"limitCount", limitCount},
                                {"hp", 2000},
                                {"atk", 320},
                                {"skillLv1", 1},
                                {"skillLv2", 1},
                                {"skillLv3", 1},
                                {"treasureDeviceLv1", 1},
                                {"createdAt", 1}});
    }
    void becomeRich() { // with somebody for each way to grow, and all that it takes
        // Both caps are worked out in the capture, before the lambda runs, since it has no access
        // to the test itself. The second asks for the cap at limitCount 4, matching the card that
        // is added with 4.
        become([cap = levelCap(100200), last = levelCap(100300, 4)](server::Player& player) {
            player.edit("userGame").set("qp", 9000000);
            for (int64_t item : {201, 202, 203, 1000, 7999})
                player.put("userItem", server::Row::of({{"itemId", item}, {"num", 99}}));
            for (int64_t i = 0; i < 24; ++i) player.add("userSvt", card(i % 2 ? 9700100 : 9700200, 1));
            player.add("userSvt", card(9600100, 1));
            player.add("userSvt", card(100100, 1));       // the second of his kind
            player.add("userSvt", card(100200, cap));     // at his highest level
            player.add("userSvt", card(100300, last, 4)); // after his last ascension
            player.add("userSvt", card(100400, 1));       // who likes the player as much as he can
            player.edit("userSvtCollection", {100400}).set("friendshipRank", 10);
            player.edit("userSvtCollection", {100400}).set("friendship", 1000000);
            player.add("userSvt", card(100500, 1));
            player.put("userPrivilege", server::Row::of({{"privilegeId", 1}, {"startedAt", 1803859200}, {"num", 2}}));
        });
    }
};

// The guide greets whoever comes, and has a word for him when he is back from a panel.
TEST_F(Strengthening, EachPanelOpensAndLeadsBack) {
    // The scene may not be there yet when this is first asked; then the answer is no, and the wait
    // goes on.
    auto isHeard = [] {
        auto scene = engine::Scenes::find("CombineScene");
        return scene && scene->getBelow<game::CombineGuideVoice>()->voicePlayer->isSpeaking();
    };
    enterHub();
    openMenu();
    waitUntil(isHeard, "a greeting");
    int32_t returns = 0;
    show("combine_menu");
    tap("說明");
    wait(1);
    show("combine_help");
    pressBack();
    for (auto kind : {"夥伴強化", "技能強化", "明度提升", "羈絆突破", "奧義強化", "等級突破"}) {
        openPanel(kind);
        wait(0.5);
        show(std::string("combine_empty_") + kind);
        tap("？");
        see("tutorialBigDialog/Window/CloseButton");
        wait(0.5);
        show(std::string("combine_help_") + kind);
        closePicture();
        pressBack();
        // The first three returns wait for a voice, the other three only for the menu.
        if (++returns <= 3) waitUntil(isHeard, "a word on his return"); // he has so many, each said once
        see("CombineMenuEntry");
    }
    returnToHub();
}

TEST_F(Strengthening, CardsRaiseAServantsLevel) {
    enterHub();
    becomeRich();
    openMenu();
    show("combine_rich");
    openPanel("夥伴強化");
    choose(100100, 1);
    see("請選擇素材");
    wait(0.5);
    show("combine_base");
    tap("selectMaterialSvtBtn");
    wait(1);
    show("combine_materials");
    pressBack();
    tap("推薦");
    tap("RecommenededConfigDialog/decideButton"); // of any kind
    seeNoMore("RecommenededConfigDialog");
    show("combine_chosen");
    hold("selectGrid/MaterialSvtInfo"); // he looks at what he is about to use up
    tap("ServantStatusDialog/backBtnBgSprite");
    seeNoMore("ServantStatusDialog");
    see("可以強化");
    EXPECT_EQ(read("getSkillLb"), ""); // he has had his skill all along
    // Both are read before anything is spent. The price shown here has to be exactly what is
    // missing from the purse afterwards.
    auto had = numberIn(read("haveQpLb")), price = numberIn(read("front/qpLb"));
    EXPECT_GT(price, 0);
    tap("combineBtn");
    wait(0.5);
    show("combine_question");
    // Going back from the question must leave the chosen cards where they are, for the next tap on
    // the button asks again without choosing anew.
    pressBack(); // he thinks it over
    tap("combineBtn");
    agree();
    wait(1.3);
    show("combine_feeding");
    watch("請選擇素材");
    wait(1);
    show("combine_grown");
    // Asks only that the level has left 1, not how far it went, since the recommended cards decide
    // that.
    EXPECT_NE(read("currentLvLb"), "1 / " + std::to_string(levelCap(100100)));
    EXPECT_EQ(numberIn(read("haveQpLb")), had - price);
    returnToHub();
}

TEST_F(Strengthening, WhoeverTapsQuicklySeesTheNewLevel) {
    enterHub();
    becomeRich();
    openMenu();
    openPanel("夥伴強化");
    choose(100100, 1);
    tap("推薦");
    tap("RecommenededConfigDialog/decideButton");
    seeNoMore("RecommenededConfigDialog");
    tap("combineBtn");
    agree();
    waitUntil([&] { return canTouch("CombineResultEffectComponent/screen"); }, "the result", Line::current(), 30);
    while (!sees("CombineResultEffectComponent/touchInfo")) tapAt({0, 0}), wait(0.1);
    // Read as soon as the result invites a touch. The loop above has been tapping every tenth of a
    // second until then, as an impatient player would.
    auto level = read("CombineResultEffectComponent/resLvLb");
    tapAt({0, 0}); // the second half of a double tap
    wait(0.3);
    EXPECT_GT(numberIn(level), 1);
    EXPECT_EQ(read("CombineResultEffectComponent/resLvLb"), level);
    // The number alone wouldn't show that the result is already on its way out, so the fade is
    // checked too. The stray tap must neither change the level nor start the closing; the next one
    // closes it.
    EXPECT_FALSE(game::CommonUI::Instance()->maskFadeIsDisp());
    tapAt({0, 0});
    seeNoMore("CombineResultEffectComponent/screen");
}

// Each other way to grow, as far as the tables tell it afterwards.
TEST_F(Strengthening, EachWayToGrowIsTaken) {
    enterHub();
    becomeRich();
    openMenu();
    // The last argument is what tells that the panel has finished, and it differs from one way to
    // another: a new skill level, a hint that the condition is no longer met, or the request to
    // choose somebody else.
    auto grow = [&](const std::string& kind, int32_t svtId, int32_t lv, const char* after) {
        openPanel(kind);
        choose(svtId, lv);
        wait(0.5);
        show("combine_chosen_" + kind);
        tap("combineBtn");
        wait(0.5);
        show("combine_question_" + kind);
        agree();
        watch(after);
        wait(0.5);
        show("combine_grown_" + kind);
        // The last way leads back to the menu by itself, so back is pressed only where a panel is
        // still open.
        if (!sees("CombineMenuEntry")) pressBack();
        see("CombineMenuEntry");
    };
    // Each line needs the servant that becomeRich has prepared for it: 100200 at his cap, 100300
    // at the cap of his last ascension, 100400 with his bond full. The first goes from skill level
    // 1 to 2 of 10.
    grow("技能強化", 100100, 1, "等級 2 / 10");
    grow("明度提升", 100200, int32_t(levelCap(100200)), "到達等級上限後才能提升明度");
    grow("等級突破", 100300, int32_t(levelCap(100300, 4)), "需要最高明度，並到達等級上限");
    grow("羈絆突破", 100400, 1, "請選擇要提高羈絆上限的夥伴");
    grow("特別提升", 100500, 1, "CombineMenuEntry");
    returnToHub();
}

// With somebody's last copy his command codes come off: asked before, told afterwards, and only if it has happened.
TEST_F(Strengthening, CodesComeOffWithTheLastCopy) {
    enterHub();
    become([](server::Player& player) {
        player.edit("userGame").set("qp", 9000000);
        for (int64_t item : {201, 202, 203}) player.put("userItem", server::Row::of({{"itemId", item}, {"num", 99}}));
        for (int64_t svtId : {100200, 100300}) player.add("userSvt", card(svtId, 1));
        auto code = player.add("userCommandCode", server::Row::of({{"commandCodeId", 8400010}, {"createdAt", 1}}));
        // Five places, one for each command card. The first holds the id of the code just added;
        // -1 marks a place that hasn't been opened.
        player.edit("userSvtCommandCode", {100200}).setNumbers("userCommandCodeIds", {code["id"], -1, -1, -1, -1});
    });
    openMenu();
    // Goes from the menu to the point where the servant could be strengthened, without doing it.
    // The test walks this way twice: once to leave again, once to go through with it.
    auto chooseLastCopy = [this] {
        openPanel("夥伴強化");
        choose(100100, 1);
        tap("selectMaterialSvtBtn");
        wait(1);
        EXPECT_FALSE(find("CombineViewInfo/decideButton")->get<game::UICommonButton>()->isEnabled())
            << "nothing chosen";
        // The list doesn't tell by name who is who, so each face is traced to its list item and
        // tapped if that belongs to 100200.
        for (auto shown : all("CombineServantListMenu/servantFaceIcon")) {
            auto card = shown->getAbove<game::CardListViewObject>()->GetItem<game::CardListViewItem>();
            if (card && card->SvtId() == 100200) tap([=] { return shown; }, "the last copy");
        }
        tap("CombineViewInfo/decideButton");
        see("以下夥伴將一名也不剩");
        wait(0.5);
        show("combine_last_copy");
        tap("CheckMaterialSvtEquippedDialog/servantFaceIcon"); // who was that?
        tap("ServantStatusDialog/backBtnBgSprite");
        seeNoMore("ServantStatusDialog");
        tap("CheckMaterialSvtEquippedDialog/decideButton");
        see("可以強化");
    };
    chooseLastCopy();
    wait(0.5);
    pressBack(); // rather a skill, then
    see("CombineMenuEntry");
    openPanel("技能強化");
    choose(100100, 1);
    tap("combineBtn");
    agree();
    watch("等級 2 / 10");
    wait(1);
    // He had chosen the last copy before and then left. Nothing of that choice may linger and be
    // told after a skill was raised, for no card has been used up.
    EXPECT_FALSE(sees("取下的刻印"));
    pressBack();
    see("CombineMenuEntry");
    chooseLastCopy();
    tap("combineBtn");
    agree();
    watch("取下的刻印");
    wait(0.5);
    show("combine_codes_came_off");
    tap("CheckMaterialSvtEquippedDialog/closeButton");
    see("請選擇素材");
    returnToHub();
}

// A bonus that has reached its first limit is explained once; with that picture the result closes.
TEST_F(Strengthening, ALimitOfBonusesIsExplained) {
    enterHub();
    becomeRich();
    become([](server::Player& player) {
        // Two cards of one kind, at levels 5 and 6, so that choose can tell them apart by level.
        // With adjustHp at 99, one seed is enough to reach the limit.
        for (int i = 0; i < 2; ++i) player.add("userSvt", card(100700, 5 + i)).set("adjustHp", 99);
        // becomeRich has brought one seed already; this is the second, because each round of the
        // loop uses one up.
        player.add("userSvt", card(9600100, 1));
    });
    openMenu();
    // The first round closes the picture by a tap, with the card at level 5, the second by the
    // back key, with the card at level 6.
    for (bool isByKey : {false, true}) {
        openPanel("夥伴強化");
        choose(100700, isByKey ? 6 : 5);
        tap("selectMaterialSvtBtn");
        wait(1);
        pick(); // a seed of life
        tap("CombineViewInfo/decideButton");
        see("1,000");
        tap("combineBtn");
        agree();
        waitUntil([this] { return canTouch("CombineResultEffectComponent/screen"); }, "the result", Line::current(),
                  30);
        // The picture comes up over the result without a tap. Later no tap is made on the result
        // either: it has to close together with the picture.
        waitUntil([this] { return sees("tutorialBigDialog/Window/CloseButton"); }, "the picture", Line::current(), 30);
        wait(0.5);
        show("combine_limit");
        isByKey ? pressBack() : tapAt({0, 0}); // anywhere
        see("請選擇素材");
        seeNoMore("CombineResultEffectComponent/screen");
        wait(1);
        pressBack();
    }
}

TEST_F(Strengthening, WhoeverIsNewIsLedThroughIt) {
    enterHub();
    becomeRich();
    // Clears the bit of value 4 and keeps the others, so 7 becomes 3. This and the progress below
    // are changed in the client and must be set before the menu opens, which then starts the
    // guidance.
    game::UserGameMaster::getSelfUserGame()->tutorial1 &= ~4; // he hasn't done it yet
    game::TutorialFlag::SetProgress(game::TutorialFlag::Progress::_3);
    openMenu();
    beLed();
    waitForScene("TerminalScene");
}

TEST_F(Strengthening, CodesGoOnCardsAndComeOff) {
    enterHub();
    becomeRich();
    become([](server::Player& player) {
        for (int64_t kind : {8400010, 8400020})
            player.add("userCommandCode", server::Row::of({{"commandCodeId", kind}, {"createdAt", 1}}));
        // For 100200 the second place is open and empty, written as 0. So the test can look for a
        // leftover choice on his card without opening a place first.
        player.edit("userSvtCommandCode", {100200}).setNumbers("userCommandCodeIds", {-1, 0, -1, -1, -1});
    });
    openMenu();
    openPanel("裝上刻印");
    show("combine_codes_empty");
    choose(100100, 1);
    see("請點選一張指令卡");
    // Looks the entry up again at each call, so the checks see what the last answer has brought.
    // Index 1 belongs to commandCardList2.
    auto places = [&] {
        return game::table<game::UserServantCommandCodeMaster>()
            .getEntityFromId(game::userId(), 100100)
            ->userCommandCodeIds;
    };
    tap("commandCardList2");
    show("combine_codes_locked");
    tap("combineBtn");
    wait(0.6);
    show("combine_codes_question");
    agree();
    see("請點選一張指令卡");
    // Opening the place has turned it into 0, which means free, but no code lies there yet.
    EXPECT_EQ(places()[1], 0);
    tap("commandCardList2");
    show("combine_codes_free");
    auto chooseCode = [this] {
        tap("選擇刻印");
        wait(1);
        tap("CombineCommandCodeListMenu/servantFaceIcon");
        show("combine_codes_list");
        tap("decideButton");
        see("裝上選擇的刻印");
    };
    chooseCode();
    show("combine_codes_chosen");
    // The comparison serves as the level: true becomes 1 for 100100. Coming back to him matters as
    // much as leaving, since a choice kept by the panel would show up again there.
    for (int32_t svtId : {100200, 100100}) { // it is chosen for nobody else, nor for him when he is back
        choose(svtId, svtId == 100100);
        see("請點選一張指令卡");
        tap("commandCardList2");
        see("選擇刻印");
        EXPECT_FALSE(sees("裝上選擇的刻印"));
    }
    chooseCode();
    tap("lockButton"); // and thinks better of it
    wait(0.6);
    pressBack();
    wait(0.6);
    tap("combineBtn");
    see("請點選一張指令卡");
    // A worn code is noted by the id of the player's own piece, which is above 0.
    EXPECT_GT(places()[1], 0);
    wait(1);
    tap("commandCardList2");
    show("combine_codes_worn");
    tap("取下");
    wait(0.6);
    show("combine_codes_remove");
    agree();
    see("請點選一張指令卡");
    // Taking the code off leaves the place open: back to 0, not to -1.
    EXPECT_EQ(places()[1], 0);
    wait(1);
    pressBack();
    see("CombineMenuEntry");
}
TEST_F(Strengthening, ACardIsRaisedByManyItemsAtOnce) {
    enterHub();
    becomeRich();
    become([](server::Player& player) { player.put("userItem", server::Row::of({{"itemId", 302}, {"num", 7}})); });
    openMenu();
    openPanel("指令卡強化");
    choose(100100, 1);
    see("請點選一張指令卡");
    show("combine_cards");
    tap("commandCardList1");
    see("可以強化這張指令卡");
    show("combine_cards_chosen");
    tap("combineBtn");
    wait(0.6);
    // One more item than the question offers at first, so that several go at once.
    tap("CommandCardExceedConfirmDialog/plusButton");
    wait(0.3);
    show("combine_cards_question");
    tap("CommandCardExceedConfirmDialog/decideButton");
    see("CommandCardExceedResultWindowComponent/afterCommandCard/facetex"); // his own card
    wait(0.5);
    show("combine_cards_raised");
    watch("請點選一張指令卡");
    show("combine_cards_after");
    auto cards = game::table<game::UserServantCommandCardMaster>().getEntityFromId(game::userId(), 100100);
    // commandCardList1 is index 0 here. The value is read from the client's table, so the server's
    // answer must have arrived there as well.
    EXPECT_EQ(cards->commandCardParam[0], 40);
}
TEST_F(Strengthening, ACostumeIsMade) {
    enterHub();
    becomeRich();
    become([](server::Player& player) {
        haveWon(player, {1000010});
        // His card and his entry in the collection are brought to the same stage, 1, since the
        // highest stage reached is kept apart from the card's own.
        for (auto& row : player.all("userSvt"))
            if (row["svtId"] == 800100) player.edit("userSvt", {row["id"]}).set("limitCount", 1);
        player.edit("userSvtCollection", {800100}).set("maxLimitCount", 1);
    });
    openMenu();
    openPanel("開放服裝");
    show("combine_costume_empty");
    tap("baseTouch");
    wait(1);
    show("combine_costume_servants");
    tap("ServantCostumeListMenu/servantFaceIcon");
    see("請選擇服裝");
    wait(0.5);
    show("combine_costume_list");
    tap("祭典和服");
    see("可以製作這件服裝");
    show("combine_costume_chosen");
    // Back leads one step only, from the chosen costume to the list of costumes, with the servant
    // still in place. So the costume can be tapped again at once.
    pressBack();
    see("請選擇服裝");
    tap("祭典和服");
    EXPECT_EQ(read("combineBtn/combineTxtImg"), "製作");
    tap("combineBtn");
    wait(0.6);
    show("combine_costume_question");
    agree();
    watch("請選擇服裝");
    show("combine_costume_after");
    EXPECT_TRUE(game::table<game::UserServantCollectionMaster>().IsCostumeAlreadyGet(800100, 11));
}

TEST_F(Strengthening, WhatCantBeDoneIsToldAndNothingIsLost) {
    enterHub();
    becomeRich();
    become([](server::Player& player) { // he has raised the second copy too
        // createdAt 1 picks the copy from becomeRich. Its raised skill is what brings up the
        // warning once it is chosen as material.
        for (auto& row : player.all("userSvt"))
            if (row["svtId"] == 100100 && row["createdAt"] == 1) player.edit("userSvt", {row["id"]}).set("skillLv1", 2);
    });
    openMenu();
    openPanel("奧義強化");
    choose(100100, 1);
    tap("NpCombineControl/selectMaterialSvtBtn");
    wait(1);
    pick();
    tap("CombineViewInfo/decideButton");
    see("可以強化");
    see("已培養");
    show("combine_device_chosen");
    // Must stand before the tap that sends the request, as it is the next one that gets refused.
    // The client then has to tell the reason, stay in the panel and keep the number of cards
    // unchanged.
    server.refuseNext("stay", "", "維護中");
    auto cards = [] { return game::table<game::UserServantMaster>().getEntitys().size(); };
    auto before = cards();
    tap("combineBtn");
    agree();
    see("維護中");
    tap("關閉");
    see("NpCombineControl/baseTouch");
    EXPECT_EQ(cards(), before);
    wait(0.5);
    tap("combineBtn"); // the second copy still lies there
    see("強化的夥伴");
    show("combine_device_question");
    agree();
    watch("NpCombineControl");
    show("combine_device_after");
    // One card fewer: the second copy has gone into the first, and the refused attempt before has
    // cost nothing.
    EXPECT_EQ(cards(), before - 1);
    pressBack();
    see("CombineMenuEntry");

    // Too little for the ascension, so its button must not even lead to the question. For the
    // recommended cards it is enough for a part, and the game asks whether that will do.
    become([](server::Player& player) { player.edit("userGame").set("qp", 700); });
    openMenu();
    openPanel("明度提升");
    choose(100200, 40);
    see("QP不足");
    tap("combineBtn");
    wait(0.5);
    EXPECT_FALSE(sees("SetRarityDialogControl/decideButton"));
    show("combine_poor");
    pressBack();
    openPanel("夥伴強化");
    choose(100100, 1);
    tap("推薦");
    tap("RecommenededConfigDialog/decideButton");
    see("只能選擇一部分素材");
    wait(0.5);
    tap("否"); // rather other cards, then
    see("RecommenededConfigDialog/decideButton");
    wait(0.5);
    show("combine_recommended_again");
}

// A campaign of every evening says how long this one lasts.
TEST_F(Strengthening, ACampaignOfTheEveningSaysWhenItEnds) {
    constexpr int64_t Tuesday = 8, Nine = 21;
    // 8 x 86,400 + 11 x 3,600 = 730,800 seconds. The clock starts at ten in the morning on a
    // Monday, so eight days and eleven hours later it is nine in the evening on the Tuesday of the
    // next week.
    server.clockOffset(Tuesday * 86400 + (Nine - 10) * 3600);
    enterHub();
    openMenu();
    see("流星時間");
    // A few seconds of the hour have passed before the label is read, so 59 whole minutes are left
    // of 60.
    EXPECT_EQ(numberIn(read("eventRemainLabel")), 59) << "minutes";
}

TEST_F(Strengthening, CampaignsAreToldAndCount) {
    server.clockOffset(86400); // Tuesday: skills cost half
    enterHub();
    becomeRich();
    openMenu();
    see("技能強化應援");
    wait(1);
    show("combine_campaigns");
    tap("bannerSprite");
    see("星之週的行程");
    EXPECT_EQ(read("WebViewManager/titleLabel"), "星之週的行程") << "the page's own heading";
    pressBack();
    openPanel("技能強化");
    choose(100100, 1);
    see("SkillCombineControl/qpLb");
    EXPECT_EQ(read("SkillCombineControl/qpLb"), "5,000");
    auto qp = game::UserGameMaster::getSelfUserGame()->qp;
    tap("combineBtn");
    agree();
    watch("SkillCombineControl/qpLb");
    EXPECT_EQ(game::UserGameMaster::getSelfUserGame()->qp, qp - 5000);
    // The skill stands at level 2 by now, so this is the price of the next step and need not be
    // the 5,000 from before. What follows is measured against it.
    auto half = price();
    server.clockOffset(2 * 86400); // midnight passes while he looks at the price
    // The client's clock goes forward by the same day as the server's, so that both agree on the
    // date. The panel stays open meanwhile and has to find the full price by itself.
    world().clock.date(world().clock.date() + 86400);
    waitUntil([&] { return price() == 2 * half; }, "the full price");
    tap("combineBtn");
    see("SetRarityDialogControl/decideButton");
    wait(0.6);
    show("combine_price_changed");
    EXPECT_EQ(price(), 2 * half) << "he is asked for what he will pay";
    tap("SetRarityDialogControl/cancelButton");
    // Both clocks go back together to the day of the campaign, for the next part needs it running
    // again.
    server.clockOffset(86400);
    world().clock.date(world().clock.date() - 86400);
    wait(1);
    pressBack();
    see("CombineMenuEntry");

    openPanel("夥伴強化"); // more experience, until midnight
    tap("baseTouch");
    see("1.5");
    show("combine_campaign_list");
    // Here only the server's clock is moved. After the card is marked and the status tab is opened
    // again, the bonus must be gone while the cards are still listed.
    server.clockOffset(2 * 86400); // midnight passes while he marks a card
    tap("lockTabButton");
    tap("CombineServantListMenu/servantFaceIcon");
    tap("statusTabButton");
    seeNoMore("1.5");
    see("CombineServantListMenu/servantFaceIcon");
}

// Who can pay only since skills cost half today is marked, in the menu and in the list.
TEST_F(Strengthening, MarksHeedTheDaysPrice) {
    for (int64_t day : {0, 1}) {
        server.clockOffset(day * 86400);
        // Entering and giving the cards happen in the first round only; a second becomeRich would
        // add them all once more. The purse is set in both rounds.
        if (!day) {
            enterHub();
            becomeRich();
        }
        become([](server::Player& player) { player.edit("userGame").set("qp", 5000); });
        openMenu();
        see("技能強化");
        wait(1);
        // A skill that costs 5,000 at half price costs 10,000 on other days. With 5,000 in the
        // purse the mark must be missing on day 0 and be there on day 1.
        EXPECT_EQ(sees("entry2/noticeNum"), day == 1);
        returnToHub();
    }
}

TEST_F(Strengthening, GreatSuccessesAreLikelierForSome) {
    server.clockOffset(4 * 86400); // Friday
    enterHub();
    becomeRich();
    openMenu();
    see("大成功應援");
    openPanel("夥伴強化");
    tap("baseTouch");
    wait(1);
    tap("全部");
    see("大成功4倍");
    wait(0.5);
    EXPECT_EQ(all("CombineServantListMenu/servantFaceIcon").size(), 3u);
    show("combine_great_list");
    tap("CombineServantListMenu/servantFaceIcon");
    see("大成功 ×4");
    tap("selectMaterialSvtBtn");
    pick();
    tap("CombineViewInfo/decideButton");
    see("可以強化");
    constexpr uint32_t OrdinaryOnOtherDays = 3;
    // This seed would bring an ordinary success without the campaign, so a great one shows that
    // the fourfold chance has counted. It is set right before the request, so that chance used up
    // earlier doesn't matter.
    server.look([](server::World&) { server::chance::seed(OrdinaryOnOtherDays); });
    tap("combineBtn");
    agree();
    see("大成功！");
    watch("ServantCombineControl/combineBtn");
}

// Who visits for an event takes along what he becomes; and somebody whom a campaign makes worth more isn't fed lightly.
TEST_F(Strengthening, GuestsAndExchangedServantsAreAskedAbout) {
    server.clockOffset(3 * 86400); // Thursday
    enterHub();
    become([](server::Player& player) {
        constexpr int64_t Guest = 2;
        player.edit("userGame").set("qp", 9000000);
        player.add("userSvt", card(100100, 1)); // the second of his kind
        player.add("userSvt", card(101200, 1)).set("status", Guest);
        // Of the two copies of 100100, the one made here is entered in combineExp. Thus a single
        // card is worth more, not his whole kind.
        for (auto& row : player.all("userSvt"))
            if (row["svtId"] == 100100 && row["createdAt"] == 1)
                player.edit("combineExp").setNumbers("userSvtIds", {row["id"]});
    });
    openMenu();
    see("同行夥伴應援");
    openPanel("夥伴強化");
    choose(101200, 1);
    tap("selectMaterialSvtBtn");
    // Both copies of 100100 are in the list, so the servant's number isn't enough; the one that
    // may be chosen is taken. It is used for the materials first and later for the base.
    auto exchanged = [this]() -> GameObject* {
        for (auto shown : all("CombineServantListMenu/servantFaceIcon")) {
            auto card = shown->getAbove<game::CardListViewObject>()->GetItem<game::CardListViewItem>();
            if (card && card->SvtId() == 100100 && !card->IsCanNotSelect()) return shown;
        }
        return nullptr;
    };
    tap(exchanged, "the second copy");
    tap("CombineViewInfo/decideButton");
    see("可以強化");
    tap("combineBtn");
    // Two questions follow one another: first about the card that the campaign favours, then about
    // the guest who won't stay. Refusing the second must lead back to the panel with the chosen
    // card still in it.
    see("活動的夥伴");
    show("combine_exchange_question");
    tap("是");
    see("這名夥伴會在");
    show("combine_guest_question");
    tap("否"); // rather not
    seeNoMore("SetRarityDialogControl/decideButton");
    see("可以強化");
    tap("ServantCombineControl/baseTouch");
    tap(exchanged, "whom the campaign is for");
    see("經驗值 ×2");
    show("combine_exchange_base");
}

TEST_F(Strengthening, EquipmentRaisesEquipment) {
    enterHub();
    becomeRich();
    become([](server::Player& player) {
        // Two pieces of 9400010 and four of 9400020, enough for one base and two materials.
        for (int64_t i = 0; i < 6; ++i) player.add("userSvt", card(i < 2 ? 9400010 : 9400020, 1));
    });
    openMenu();
    openPanel("裝備強化");
    show("combine_equip_empty");
    tap("baseTouch");
    wait(1);
    show("combine_equip_bases");
    tap("SvtEqCombineListMenu/servantFaceIcon");
    see("請選擇作為素材的裝備");
    wait(0.5);
    tap("SvtEquipCombineControl/selectMaterialSvtBtn");
    wait(1);
    auto cards = [this] { return all("SvtEqCombineListMenu/servantFaceIcon"); };
    // The list is looked up for each tap, so the second piece is found in the list as the first
    // tap has left it.
    tap([&] { return cards().at(0); }, "the first piece");
    tap([&] { return cards().at(1); }, "the second piece");
    show("combine_equip_materials");
    tap("CombineViewInfo/decideButton");
    wait(0.6);
    // Whether this question comes depends on the pieces that lay first in the list, so it is
    // answered if it is there and not waited for.
    tapIfOpen("ServantCheckEquipDialog/decideButton");
    see("可以強化");
    show("combine_equip_chosen");
    auto owned = [] { return game::table<game::UserServantMaster>().getServantEquipList().size(); };
    auto before = owned();
    tap("combineBtn");
    wait(0.6);
    if (tapIfOpen("ServantCheckEquipDialog/decideButton")) wait(0.8);
    show("combine_equip_question");
    agree();
    wait(2);
    show("combine_equip_feeding");
    watch("SvtEquipCombineControl/baseTouch");
    show("combine_equip_after");
    // Two materials are gone and the base has stayed.
    EXPECT_EQ(owned(), before - 2);
    pressBack();
    see("CombineMenuEntry");
}

// A piece at its cap grows by its like, as far as the panel says.
TEST_F(Strengthening, EquipmentAtItsCapNeedsItsLike) {
    enterHub();
    becomeRich();
    auto cap = levelCap(9400010);
    become([=](server::Player& player) {
        // Whole division finds the equipment: 9400010 / 100000 is 94, while 100100 gives 1.
        // Without the older pieces the three added below are the only ones, so it is certain which
        // is the base and which its like.
        for (auto& owned : player.all("userSvt"))
            if (owned["svtId"] / 100000 == 94) player.remove("userSvt", {owned["id"]});
        player.add("userSvt", card(9400010, cap));
        for (int64_t kind : {9400010, 9400020}) player.add("userSvt", card(kind, 1));
    });
    openMenu();
    openPanel("裝備強化");
    chooseEquipment(); // another kind would be wasted, and can't be picked
    // The part in brackets is a colour that the label puts before the promised cap, the one for
    // limitCount 1.
    see(std::to_string(cap) + " / [ffd98a]" + std::to_string(levelCap(9400010, 1)));
    show("combine_equip_cap");
    tap("combineBtn");
    agree();
    watch("SvtEquipCombineControl/baseTouch");
    // The level is still the old cap; the number behind the slash has grown, and it has lost its
    // colour now that it is no longer a promise.
    see(std::to_string(cap) + " / " + std::to_string(levelCap(9400010, 1)));
}
}
