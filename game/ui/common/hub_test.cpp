/*
 * Exercises the shared windows, masks, signs and bars through the hub that HubTest provides, with
 * a few plain tests for the helpers that need no hub. A test calls the hub, lets time pass with
 * frames(seconds), touches the screen with finger or tap, and then looks at what is shown.
 * Callbacks made by say(word) leave their word behind, and took() hands over the words gathered
 * since it was last asked, so an empty answer proves that nobody was called yet. Order matters
 * throughout: each step starts from the state that the one before it left.
 */
#include "engine/device/preferences.h"
#include "engine/scene/tween.h"
#include "engine/view/sprite.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/system/tips.h"
#include "game/masterdata/test_tables.h"
#include "game/net/network_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_multi_item_get_dlg.h"
#include "game/ui/common/cover_sign.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/common/scroll_page_indicator.h"
#include "game/ui/common/test_hub.h"
#include "game/ui/common/tutorial_arrow_menu.h"
#include "game/ui/common/tutorial_notification_message.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/common/web_page.h"
#include "game/ui/common/web_view_manager.h"

namespace game {
TEST_F(HubTest, ACoveredScreenSaysThatItLoads) {
    // Asks the component anew at each call, so one lambda serves before, during and after the
    // fade.
    auto isSigned = [this] { return hub.maskFade->get<CoverSign>()->sign->isShown(); };
    hub.maskFadeout(MaskFade::Kind::BLACK, 0);
    frames(0.2);
    EXPECT_FALSE(isSigned()) << "nobody waits yet";
    // Together with the 0.2 s above that makes 0.8 s in the dark: the sign comes late, so that a
    // short fade passes without it.
    frames(0.6);
    EXPECT_TRUE(isSigned());
    hub.OpenNotificationDialogOnFade("", "read this", {});
    frames();
    EXPECT_FALSE(isSigned()) << "it is the player's turn";
    hub.maskFadein(0.3f);
    frames();
    EXPECT_FALSE(isSigned());
}
TEST_F(HubTest, WhoReadsThatItLoadsReadsItToTheEnd) {
    // Two signs can tell of loading, one on the mask and one of the overlay. The test follows both
    // while the screen goes dark.
    std::array marks{hub.maskFade->get<CoverSign>()->sign.get(), hub.connectMark->markBase.get()};
    BusySign busy(ConnectMark::Mode::LOAD);
    frames(1);
    hub.maskFadeout(MaskFade::Kind::BLACK, 0.2f);
    for (int32_t i = 0; i < 60; ++i) { // one load after the other, with moments between them
        // Every ten steps, a third of a second, the load ends or a new one begins: it loads at i =
        // 0, 20 and 40 and rests at 10, 30 and 50. The rests are too short for the words to go
        // away.
        if (i % 10 == 0) busy = i % 20 ? BusySign() : BusySign(ConnectMark::Mode::LOAD);
        frames(1 / 30.0);
        // The share of the background that still comes through: a hidden mark leaves it as it is,
        // a shown one multiplies it by 1 - alpha. One mark at alpha 0.6 gives 0.4 and passes, one
        // at 0.4 gives 0.6 and fails.
        float unseen = 1;
        for (auto mark : marks) unseen *= mark->isShown() ? 1 - alphaOf(*mark) : 1;
        EXPECT_FALSE(marks[0]->isShown() && marks[1]->isShown()) << i << ": they lie over one another";
        EXPECT_LT(unseen, 0.5f) << i;
    }
}
TEST_F(HubTest, BandsFrameOtherScreens) {
    // Lists the size of each active band in the order top, bottom, left, right, so the text tells
    // both which bands are on and how large they are.
    auto bands = [this] {
        std::string shown;
        for (auto band : {&hub.topImg, &hub.bottomImg, &hub.leftImg, &hub.rightImg}) {
            if ((*band)->gameObject().isActive())
                shown += std::to_string((*band)->width()) + "x" + std::to_string((*band)->height()) + " ";
        }
        return shown;
    };
    // With both numbers above zero only the top and bottom bands appear. The side bands need the
    // first number to be 0, as in the next call.
    hub.setObiImgSize(3, 5);
    EXPECT_EQ(bands(), "1024x9 1024x9 ");
    hub.setObiImgSize(0, 5);
    EXPECT_EQ(bands(), "8x576 8x576 ");
    // Runs twice because the plates must not pile up: the left side still has 12 of them after the
    // second call.
    for (int32_t time = 0; time < 2; ++time) hub.setObiImgSizeForIPhoneX(0, 0);
    EXPECT_EQ(bands(), "");
    auto& plates = hub.GetLeftPlateObject()->children();
    ASSERT_EQ(plates.size(), 12u);
    EXPECT_EQ(plates[1]->localPosition(), Vec3(-560 - 96, -240, 0));
}

TEST_F(HubTest, TheMaskFadesAndTurnsBack) {
    using Kind = MaskFade::Kind;
    auto& mask = *hub.maskFade;
    // A fade of length 0 is over within the call, so its word is there before any frame has
    // passed.
    EXPECT_TRUE(hub.maskFadeout(Kind::BLACK, 0, say("black")));
    EXPECT_EQ(took(), Lines{"black"});
    EXPECT_TRUE(hub.maskFadeIsOnTop());
    EXPECT_TRUE(hub.maskFadein(0.3f, say("in")));
    frames(0.1);
    // A second fade in is refused while the first one runs, but its callback is still called at
    // once. The first one's "in" stays open, and the kind is NONE from the start of the fade in,
    // not from its end.
    EXPECT_FALSE(hub.maskFadein(0.3f, say("already")));
    EXPECT_EQ(hub.maskFadGetFadeoutKind(), Kind::NONE);
    EXPECT_EQ(took(), Lines{"already"});
    float alpha = mask.maskSprite->alpha();
    EXPECT_LT(alpha, 1);
    EXPECT_TRUE(hub.maskFadeout(Kind::WHITE, 0.3f, say("white"))); // takes over
    // The new fade starts from the alpha that the old one had reached. A jump to 0 or 1 here would
    // be seen as a flash.
    EXPECT_EQ(mask.maskSprite->alpha(), alpha);
    EXPECT_EQ(took(), Lines{"in"}) << "who waited for the first fade waits for ever";
    frames();
    EXPECT_EQ(took(), Lines{"white"});
    EXPECT_EQ(hub.maskFadGetFadeoutKind(), Kind::WHITE);
    // The mask is white already, so the callback does not wait for the 0.5 s that were asked for:
    // it has come after 0.1 s.
    hub.maskFadeout(Kind::WHITE, 0.5f, say("white already"));
    frames(0.1);
    EXPECT_EQ(took(), Lines{"white already"}) << "the player waits for nothing";
    // NONE is no colour to fade to: the answer is false, yet the callback runs, so whoever waits
    // for it goes on.
    EXPECT_FALSE(hub.maskFadeout(Kind::NONE, 0, say("no colour")));
    hub.maskFadein(0.3f, say("cleared"));
    // Cuts the fade in short. Its callback must still come, exactly once, and neither the mask nor
    // its collider may stay behind to block touches.
    hub.maskFadeInit();
    frames();
    EXPECT_EQ(took(), (Lines{"no colour", "cleared"}));
    EXPECT_FALSE(hub.maskFadeIsDisp());
    EXPECT_FALSE(mask.colliderBase->isActive());
}

TEST_F(HubTest, WhatFailsBehindTheMaskLeavesNobodyInTheDark) {
    // The two lengths take different ways: with 0 the callback throws inside maskFadeout itself,
    // with 0.2 in a later frame. Both must end with the mask gone, the touches free and the error
    // in the log.
    for (double duration : {0.0, 0.2}) {
        hub.maskFadeout(MaskFade::Kind::BLACK, float(duration), [] { throwMissing("a page"); });
        frames();
        EXPECT_FALSE(hub.maskFadeIsDisp());
        EXPECT_FALSE(hub.maskFade->colliderBase->isActive());
        EXPECT_TRUE(takeLog().find("a page") != std::string::npos);
    }
}

TEST_F(HubTest, TheOverlayCountsRequests) {
    auto& mark = *hub.connectMark;
    // Waits before it looks, because the mark comes and goes with a delay.
    auto isShown = [&] {
        frames(0.4);
        return mark.markBase->isActive();
    };
    // One end without a beginning must not count below zero. Otherwise the calls that follow would
    // add up to -1 + 1 + 1 - 1 = 0 and the mark would be missing, though one request is still
    // open.
    hub.SetConnect(false);
    EXPECT_FALSE(isShown());
    hub.SetConnect(true);
    hub.SetConnect(true);
    hub.SetConnect(false);
    EXPECT_TRUE(isShown());
    EXPECT_TRUE(mark.markLabel->text().starts_with("CONNECTING"));
    hub.SetConnect(false);
    EXPECT_FALSE(isShown());
    EXPECT_FALSE(mark.maskBase->isActive());
    // MASK blocks the screen without a word: the mask is on and the mark stays off.
    hub.SetLoadMode(ConnectMark::Mode::MASK);
    EXPECT_FALSE(isShown());
    EXPECT_TRUE(mark.maskBase->isActive());
}
TEST_F(HubTest, AShortWaitShowsNoMark) {
    auto& mark = *hub.connectMark->markBase;
    BusySign busy(ConnectMark::Mode::LOAD);
    // The mark is active but still clear after 0.1 s, and full after 0.5 s. A wait that ends early
    // therefore shows nothing.
    frames(0.1);
    EXPECT_LT(alphaOf(mark), 0.01f);
    frames(0.4);
    EXPECT_EQ(alphaOf(mark), 1);
    busy = {};
    frames(0.1);
    // The pause was only 0.1 s, so the mark has not faded out yet and comes back without the first
    // delay. If it began anew, its alpha would be near 0 after these 0.15 s.
    busy = BusySign(ConnectMark::Mode::LOAD); // he reads it already
    frames(0.15);
    EXPECT_GT(alphaOf(mark), 0.8f);
    busy = {};
    frames(0.4);
    EXPECT_FALSE(mark.isShown());
}
TEST_F(HubTest, TipsChangeWithEachTap) {
    TestTables tables;
    // Two tips are the hardest case: a free draw would repeat the last one about every second
    // time, so four taps in a row would soon show it.
    tables.fill<TipsBattleMaster>(R"([{"id":1,"comment":"one"},{"id":2,"comment":"two"}])");
    hub.SetLoadMode(ConnectMark::Mode::LOAD_TIP);
    frames(0.2);
    auto& tip = *hub.connectMark->tipsMessageLabel;
    for (int i = 0; i < 4; ++i) {
        auto before = tip.text();
        finger.tap({0, 200});
        EXPECT_NE(tip.text(), before);
    }
    // Forgets the taps made on the tips, so that only a new one counts as a click.
    hub.InitMaskClick();
    frames(1.2);
    EXPECT_FALSE(hub.IsMaskClick());
    finger.tap({0, 200});
    EXPECT_TRUE(hub.IsMaskClick());
}

TEST_F(HubTest, ARebootClosesEverythingWithoutAWord) {
    hub.OpenNotificationDialog("", "", say("notice"));
    hub.OpenNotificationDialog("", "", say("next notice"));
    hub.OpenTripleButtonDlg("", "", "", "", "", [](AnyKind) {});
    hub.OpenClassCompatibilityMenu(say("chart"));
    frames(0.1);
    // The chart is in the middle of closing when the reboot comes, so "closed" is dropped like the
    // callbacks of the windows that are still open or queued.
    hub.CloseClassCompatibilityMenu(say("closed"));
    hub.Reboot();
    EXPECT_FALSE(hub.classCompatibilityMenu);
    frames();
    EXPECT_EQ(took(), Lines{});
    EXPECT_TRUE(hub.baseMount->children().empty());
    // With nothing open the two differ: the chart's close drops its callback, the sort menu's
    // close calls it at once.
    hub.CloseClassCompatibilityMenu(say("nothing"));
    hub.CloseServantSortSelectMenu(say("at once"));
    EXPECT_EQ(took(), Lines{"at once"});
    // Opening and closing one notice would bring up the next in the queue. None may come, since
    // "next notice" went with the reboot.
    hub.OpenNotificationDialog("", "", {});
    hub.CloseNotificationDialog();
    frames();
    EXPECT_FALSE(hub.IsActive_NotifiDialog()) << "one that waited before the new start";
}

TEST_F(HubTest, ArrowsAndWindowsPointAtControls) {
    auto& menu = *hub.tutorialArrowMenu;
    // Two arrows share one angle here, while a list of angles gives each arrow its own. The Rect
    // is x, y, width, height from its corner, so its middle is (0 + 200 / 2, -90 + 80 / 2) = (100,
    // -50).
    hub.OpenTutorialArrowMark({Vec2(100, -10), Vec2(0, 0)}, 90, Rect{0, -90, 200, 80}, say("dim"));
    auto window = menu.basePeepWindow->children()[0];
    // The window starts as large as the whole screen and closes in on the Rect. Its sprite ends at
    // twice the Rect's size: 200x80 gives 400x160.
    EXPECT_EQ(window->get<Sprite>()->size() * window->localScale().x, Vec2(1024, 576));
    EXPECT_EQ(took(), Lines{});
    frames();
    EXPECT_EQ(took(), Lines{"dim"});
    EXPECT_EQ(Vec2(window->localPosition()), Vec2(100, -50));
    EXPECT_EQ(window->get<Sprite>()->size(), Vec2(400, 160));
    EXPECT_FLOAT_EQ(menu.maskSprite->alpha(), 0.7f);
    auto marks = menu.baseArrow->children();
    ASSERT_EQ(marks.size(), 2u);
    for (auto mark : marks) {
        auto& parts = *mark->get<TutorialArrowMark>();
        EXPECT_NEAR(parts.rotation->localEulerAngles().z, 90, 0.01);
        EXPECT_NEAR(parts.touchIconPosition->localPosition().y, 40, 0.01);
    }
    // Without a Rect there is nothing to wait for, and the callback comes within the call.
    hub.OpenTutorialArrowMark({Vec2(), Vec2(), Vec2()}, {0, 90, 180}, {}, say("at once"));
    EXPECT_EQ(took(), Lines{"at once"});
    // The touch icon belongs to the second Rect, whose middle is (-510 + 92 / 2, 225 + 60 / 2) =
    // (-464, 255), though the arrow's own place is (-430, 220).
    hub.OpenTutorialArrowMark(Vec2(-430, 220), 180, {Rect{0, 0, 9, 9}, Rect{-510, 225, 92, 60}});
    auto& mark = *menu.baseArrow->children().back()->get<TutorialArrowMark>();
    EXPECT_LT(glm::distance(Vec2(menu.gameObject().toLocal(mark.touchIcon->position())), Vec2(-464, 255)), 0.1f)
        << "in the middle of the button, wherever the arrow ends";
    hub.OpenTutorialArrowMark({Vec2(), Vec2(), Vec2()}, {0, 90, 180}, {});
    frames(0.1);
    EXPECT_NEAR(menu.baseArrow->children()[2]->get<TutorialArrowMark>()->rotation->localEulerAngles().z, 180, 0.01);

    hub.OpenTutorialArrowMark(Vec2(), 0, Rect{0, 0, 9, 9}, say("too late"));
    // Closes before the opening is done. From then on "too late" must never be told, not even when
    // its time has passed, and "closed" comes only after the fade out.
    frames(0.25);
    hub.CloseTutorialArrowMark(say("closed"));
    frames(0.07);
    EXPECT_EQ(took(), Lines{}) << "it still fades, though it would be open by now";
    frames();
    EXPECT_EQ(took(), Lines{"closed"});

    hub.OpenTutorialNotificationDialogArrow("look", Vec2(), Rect{0, 0, 9, 9}, 0, Vec2(10, 0), -1);
    frames();
    // One callback stands for both the arrow and the message, so it has to wait for the slower of
    // the two.
    hub.CloseTutorialNotificationDialogArrow(say("both closed"));
    frames(0.2);
    EXPECT_EQ(took(), Lines{}) << "the message still fades";
    frames();
    EXPECT_EQ(took(), Lines{"both closed"});
}
TEST_F(HubTest, AMessageWaitsForATap) {
    auto& label = *hub.tutorialNotificationMessage->messageLabel;
    auto place = label.gameObject().localPosition();
    hub.OpenTutorialNotificationDialogBox("box", Rect{0, 0, 9, 9}, {10, 5}, 30, TutorialFlag::Id::NULL_, say("read"));
    EXPECT_EQ(label.gameObject().localPosition(), place + Vec3(10, 5, 0));
    EXPECT_EQ(label.fontSize(), 30);
    frames();
    finger.tap({0, 200});
    // The second tap falls on a message that is already answered. "read" must come only once.
    finger.tap({0, 200});
    frames();
    EXPECT_EQ(took(), Lines{"read"});
    // The label is shared by all messages, so the plain one has to undo the shift by (10, 5) and
    // the font size 30 of the box before it.
    hub.OpenTutorialNotificationDialog("plain", TutorialFlag::Id::NULL_, nullptr);
    EXPECT_EQ(label.gameObject().localPosition(), place);
    EXPECT_EQ(label.fontSize(), 24);
}

// ---- what a login brought
struct LoginTest : HubTest {
    Lines told; // every notice's text, in order
    // Does what a login does: the answer is laid down in NetworkManager, and the hub takes it from
    // there. Afterwards GetTopLoginResult is empty, so one answer is not read twice.
    void login(const std::string& result) {
        NetworkManager::setTopLoginResult(result);
        hub.SetupLoginResultData({7});
    }
    // Presses OK until no notice is left and returns their texts. The limit of 20 ends the loop if
    // the notices never stop.
    Lines readAll() {
        told.clear();
        for (int i = 0; i < 20; ++i) {
            frames();
            if (!hub.IsActive_NotifiDialog()) break;
            told.push_back(hub.notifiDialog->messageLabel->text());
            tap(*hub.notifiDialog, "Window/OkBtn");
        }
        return told;
    }
};
TEST_F(LoginTest, BonusesInOrderAndTheLoginPartEndsOnce) {
    // The short patterns show in a notice which text was used: an item named like QP_NAME takes
    // the point form, "9 QP", and another one the item form, "Gemx1".
    LocalizationManager::SetTextData({R"({"LOGIN_BONUS_TOTAL":"T{0}","LOGIN_BONUS_TOTAL_ITEM":"{0}x{1}",
        "LOGIN_BONUS_TOTAL_POINT":"{1} {0}","LOGIN_BONUS_SEQ":"S{0}","LOGIN_BONUS_SEQ_ITEM":"{0}*{1}","QP_NAME":"QP",
        "CAMPAIGN_BONUS_ITEM":"<{0}>","LOGIN_BONUS_TOTAL_MENTAINANCE":"sorry "})"});
    const char* total =
        R"("totalLoginBonus":[{"num":5,"items":[{"name":"QP","num":9},{"name":"Gem","num":1}]},{"num":6}])";
    // isDeemedLogin puts "sorry " before the detail, each item gets its own brackets, and
    // addDetail ends the notice: "sorry C", an empty line, "<a><b>", "D".
    const char* campaign =
        R"("campaignbonus":[{"detail":"C","isDeemedLogin":true,"items":[{"name":"a"},{"name":"b"}],"addDetail":"D"}])";
    struct Case {
        std::string result;
        // What the player reads, and which callbacks follow. "login read" comes once after the
        // total and sequence notices together, and not at all without one; "all read" always comes
        // last. The entry with num 6 has no items and makes no notice.
        Lines notices, ends;
    } cases[] = {
        {std::string("{") + total + "," + campaign +
             R"(,"seqLoginBonus":[{"num":2,"items":[{"name":"Gem","num":3}]}]})",
         {"T5\n9 QP\nGemx1", "S2\nGem*3", "sorry C\n\n<a><b>\nD"},
         {"login read", "all read"}},
        {std::string("{") + total + "}", {"T5\n9 QP\nGemx1"}, {"login read", "all read"}},
        {std::string("{") + campaign + "}", {"sorry C\n\n<a><b>\nD"}, {"all read"}},
        {"{}", {}, {"all read"}},
    };
    for (auto& one : cases) {
        login(one.result);
        hub.StartLoginAndCampaignBonus(say("all read"), say("login read"));
        EXPECT_EQ(readAll(), one.notices) << one.result;
        EXPECT_EQ(took(), one.ends) << one.result;
    }
    // The texts are static and would outlast this test.
    LocalizationManager::Initialize();
}
TEST_F(LoginTest, MessagesAndABonusFromTheTutorialAreKept) {
    NetworkManager::setTopLoginResult(
        R"({"totalLoginBonus":[{"message":"early"}],"loginMessages":[{"message":"old"}]})");
    // Keeps the bonus of this first answer but not its messages: "early" is read below, after the
    // second login, while "old" never appears.
    hub.SaveLoginResultHavingBonusDuringTutorial();
    login(R"({"loginMessages":[{"title":"1","message":"a"},{"title":"2","message":"b"}]})");
    EXPECT_FALSE(NetworkManager::GetTopLoginResult());
    hub.StartLoginMessages(say("read"));
    EXPECT_EQ(readAll(), (Lines{"a", "b"}));
    hub.StartTotalLoginBonus(nullptr, nullptr);
    EXPECT_EQ(readAll(), Lines{"\nearly"});
    // Without a new answer the messages "a" and "b" are not told again, and the callback comes
    // with no notice before it.
    hub.SetupLoginResultData(); // no new login
    hub.StartLoginMessages(say("nothing"));
    EXPECT_EQ(took(), (Lines{"read", "nothing"}));
}

TEST_F(HubTest, GiftsLieInRows) {
    List<Ref<GiftEntity>> gifts;
    for (int i = 0; i < 7; ++i) gifts.add(make<GiftEntity>());
    hub.OpenMultiGiftGetDialog("", "", "", "", gifts, 5, sayAnswer("gifts"));
    auto& list = *hub.commonMultiItemGetDlg->itemWindow;
    // Looks the item up at each call, because setListData lays the list out anew.
    auto at = [&](size_t i) { return list.items()[i]->localPosition(); };
    // With five in a row the item at 6 is the second of the second row. With four in a row the
    // item at 4 begins that row, under the item at 0.
    EXPECT_EQ(at(6), Vec3(150, -160, -1));
    list.setListData(gifts, 4, nullptr);
    EXPECT_EQ(at(0), Vec3(18.75f, -20, -1));
    EXPECT_EQ(at(4), Vec3(18.75f, -220, -1));
    while (gifts.size() < 11) gifts.add(make<GiftEntity>());
    list.setListData(gifts, 5, nullptr);
    // Eleven gifts would need a third row at five each, 5 + 5 + 1. The last one joins the second
    // row instead.
    EXPECT_EQ(at(10).y, at(6).y) << "below a second row lie the buttons";
    frames();
    tap(*hub.commonMultiItemGetDlg, "Window/DecideButton");
    // The window answers each tap and stays open, so closing it is up to the caller.
    tap(*hub.commonMultiItemGetDlg, "Window/DecideButton");
    EXPECT_EQ(took(), (Lines{"gifts yes", "gifts yes"}));
}

TEST(UserNameEntry, TakesNamesThatOthersCanRead) {
    // A colour tag may stand in a name, but it does not count as one: "[FF8080]" alone is refused,
    // and so is another tag such as "[b]".
    for (auto name : {"星野", "[FF8080]Mika[-]", "a b"})
        EXPECT_TRUE(UserNameEntryComponent::isAcceptable(name)) << name;
    for (auto name : {"", "  ", "　", "Mika😀", "a\nb", "[FF8080]", "[b]Mika"})
        EXPECT_FALSE(UserNameEntryComponent::isAcceptable(name)) << name;
    // An empty or blank name is refused too, yet it keeps the usual hint. Only characters that
    // cannot be used bring the special one.
    for (auto [name, told] :
         {std::pair("", "usual"), {" ", "usual"}, {"星野", "usual"}, {"Mika😀", "INPUT_NAME_UNUSABLE"}})
        EXPECT_EQ(UserNameEntryComponent::hint(name, "usual"), text(told)) << name;
}

TEST_F(HubTest, APageThatIsReadGoesWithANewStart) {
    world().addRoot(&buildTree(readLayout("UIRoot\n  WebView like=CommonUI/WebView\n", "Pages"), "Pages"));
    WebViewManager::OpenText("news", "words", say("closed"));
    WebViewManager::OpenOverBoard("more", "");
    frames(0.1);
    // Both pages go with the reboot, and "closed" is not told, as with the hub's own windows.
    hub.Reboot();
    EXPECT_FALSE(WebViewManager::IsBusy());
    EXPECT_EQ(took(), Lines{});
}

TEST(WebPage, IsReadAsText) {
    std::string page = "http://host/news/a.html?x";
    // One page holds each rule: the title, script and comment vanish, even with a "<" inside the
    // script, spaces shrink to one, entities become characters, list items get a dot, and the link
    // is made whole from the page's address.
    EXPECT_EQ(readablePage("<title>no</title><h1>Big  news</h1><p>a &lt;b&#x4E2D;<br>c</p><ul><li>1<li>2</ul>"
                           "<script>if (1<2) x()</script><a href='b.html'>more</a><!-- <p> -->",
                           page),
              "[FFD98A]Big news[-]\n\na <b中\nc\n\n・1\n・2\n[9FE8FF][url=http://host/news/b.html]more[/url][-]");
    // In order: a whole address stays, "/top" keeps the host, "//cdn/p" keeps only the scheme, and
    // "b" replaces what follows the last slash of the page's path.
    std::pair<const char*, const char*> links[] = {{"https://x/y", "https://x/y"},
                                                   {"/top", "http://host/top"},
                                                   {"//cdn/p", "http://cdn/p"},
                                                   {"b", "http://host/news/b"}};
    for (auto& [link, whole] : links) EXPECT_EQ(resolveAddress(link, page), whole);
}

TEST(ScrollPageIndicator, ShowsTheRowInTheMiddle) {
    auto& dots = world().addRoot(new GameObject("dots")).add<ScrollPageIndicator>();
    dots.CreateIndicator(3);
    // The second call replaces the dots of the first: there are three, not six.
    dots.CreateIndicator(3);
    auto children = [&] {
        // A frame passes first, so that dots which were taken away are really gone from the list.
        world().frame(0.01);
        return dots.gameObject().children();
    };
    ASSERT_EQ(children().size(), 3u);
    // The dots lie 48 apart, so the third is at 2 * 48 = 96, and the row moves left by half of
    // that to lie in the middle.
    EXPECT_EQ(dots.gameObject().localPosition().x, -48);
    EXPECT_EQ(children()[2]->localPosition().x, 96);
    auto lit = [&] {
        std::string out;
        for (auto dot : children()) out += dot->get<Sprite>()->spriteName() == "page_on" ? "o" : ".";
        return out;
    };
    EXPECT_EQ(lit(), "o..");
    // A page beyond the last lights no dot. A single page, further down, needs no dots at all.
    dots.UpdateIndicator(5);
    EXPECT_EQ(lit(), "...");
    dots.UpdateIndicator(1);
    EXPECT_EQ(lit(), ".o.");
    dots.CreateIndicator(1);
    EXPECT_TRUE(children().empty());
    // No fixture cleans up after a plain TEST, so the world and the log are emptied here for the
    // next one.
    world().clear();
    takeLog();
}

TEST_F(HubTest, TheMenuBarMarksTheScreenAndOpens) {
    MainMenuBar::setMainMenuBar(MainMenuBar::Kind::SHOP, 46);
    auto& bar = *MainMenuBarBase::Instance();
    // The button of the screen one is on is switched off, the others stay usable.
    EXPECT_FALSE(bar.buttonList[size_t(MainMenuBarButton::Kind::SHOP)].IsEnabled());
    EXPECT_TRUE(bar.buttonList[size_t(MainMenuBarButton::Kind::FRIEND)].IsEnabled());
    MainMenuBar::SetMenuBtnAct(say("menu"));
    finger.tap(*bar.menuButton);
    // The second tap goes to the button's place on the screen, whatever lies there now. It must
    // neither close the menu again nor call "menu" a second time.
    finger.tap(Finger::placeOf(*bar.menuButton)); // a double tap opens it, too
    EXPECT_TRUE(MainMenuBar::IsEnableOutSideCollider());
    finger.tap({0, 100});
    EXPECT_FALSE(MainMenuBar::IsEnableOutSideCollider());
    EXPECT_EQ(took(), Lines{"menu"}) << "once";
    MainMenuBar::SetMenuBtnColliderEnable(false, true);
    finger.tap(*bar.menuButton);
    EXPECT_FALSE(MainMenuBar::IsEnableOutSideCollider());
    // A new screen undoes the lock that SetMenuBtnColliderEnable set for the last one.
    MainMenuBar::setMainMenuBar(MainMenuBar::Kind::COMBINE, 46);
    finger.tap(*bar.menuButton);
    EXPECT_TRUE(MainMenuBar::IsEnableOutSideCollider()) << "each screen begins with a menu that opens";
    MainMenuBar::setMainMenuBar(MainMenuBar::Kind::NONE, 1);
    EXPECT_FALSE(bar.gameObject().isActive());
}
}
