/*
 * Plays the shared dialogs as a player would: a test opens a window, lets frames pass, taps a
 * button and compares the answers that came back, in their order. Most tests share a hub whose
 * callbacks append words to one list; took() hands that list over and empties it, so a later check
 * sees what came since. Taps during an opening are lost, which is why frames() mostly stands
 * between an opening and the tap that should count. Further fixtures add a picture file on disk or
 * a device that records opened pages.
 */
#include "engine/device/device.h"
#include "engine/view/collider.h"
#include "engine/view/panel.h"
#include "engine/view/picture.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/dialog_message.h"
#include "game/net/network_manager.h"
#include "game/room/change_gender_type_window.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/base_menu.h"
#include "game/ui/common/common_confirm_dialog.h"
#include "game/ui/common/detail_info_dialog.h"
#include "game/ui/common/error_dialog.h"
#include "game/ui/common/linkable.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/common/popup_message_dialog.h"
#include "game/ui/common/question_dialog.h"
#include "game/ui/common/terms_of_use_dlg.h"
#include "game/ui/common/test_hub.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include <filesystem>
#include <fstream>

namespace game {
TEST(BaseDialog, WithoutAWindowItOpensAtOnceAndClosesSoon) {
    auto& dialog =
        world().addRoot(&buildTree(readLayout("BaseDialog baseWindow=none off", "D"), "D")).add<BaseDialog>();
    std::string heard;
    // With no window to move there is nothing to wait for: the callback runs inside Open(), before
    // a frame has passed.
    dialog.Open([&] { heard += "open "; });
    EXPECT_EQ(heard, "open ");
    dialog.Close([&] { heard += "closed "; });
    // Closing does take time. After one frame of 0.05 s the dialog is still busy, after five, 0.25
    // s in all, it is done.
    world().frame(0.05);
    EXPECT_TRUE(dialog.IsBusy());
    for (int i = 0; i < 4; ++i) world().frame(0.05);
    EXPECT_EQ(heard, "open closed ");
    EXPECT_FALSE(dialog.IsBusy());
    world().clear();
}
TEST(BaseMenu, SlidesFromItsAnchorToWhereTheLayoutHasIt) {
    auto& menu = *world()
                      .addRoot(&buildTree(readLayout("BaseMenu baseWindow=body closeTransform=away off\n"
                                                     "  body 10,20\n"
                                                     "  away 900,20\n",
                                                     "M"),
                                          "M"))
                      .get<BaseMenu>();
    // Twelve frames of 0.02 s are 0.24 s, enough for a slide in either direction.
    auto run = [] {
        for (int i = 0; i < 12; ++i) world().frame(0.02);
    };
    // The second round starts from a menu that has been closed before. It must still come to rest
    // at 10,20, so closing may not change the remembered place.
    for (int round = 0; round < 2; ++round) {
        std::string heard;
        menu.Open([&] { heard += "open "; });
        // Open() puts the window on its anchor at once, before the first frame, so that it isn't
        // seen for a moment at its resting place.
        EXPECT_EQ(menu.baseWindow->localPosition().x, 900);
        run();
        EXPECT_EQ(menu.baseWindow->localPosition(), Vec3(10, 20, 0));
        menu.Close([&] { heard += "closed"; });
        // IsOpen() turns false when the closing begins, IsBusy() when it has ended.
        EXPECT_FALSE(menu.IsOpen());
        run();
        EXPECT_EQ(heard, "open closed");
        EXPECT_FALSE(menu.IsBusy());
    }
    world().clear();
}

TEST_F(HubTest, FailuresAreToldOneAfterAnother) {
    hub.OpenErrorDialog("", "first", sayAnswer("first"));
    hub.OpenRetryDialog("", "second", sayAnswer("second"));
    // The third in the row. It differs from the retry dialog by its last argument, which lets it
    // be dropped: when its turn comes the reboot flag set below is on, and it is skipped without
    // an answer.
    hub.OpenWarningDialog("", "never", sayAnswer("never"), true, true);
    frames(0.1);
    tap(*hub.errorDialog, "Window/CloseButton"); // still opening
    frames();
    // The early tap gave no answer, so the error is still up and the retry dialog has to wait.
    EXPECT_FALSE(hub.retryDialog->IsBusy());
    NetworkManager::IsRebootBlock(true);
    tap(*hub.errorDialog, "Window/CloseButton");
    EXPECT_EQ(took(), Lines{"first yes"});
    frames(1);
    EXPECT_EQ(hub.retryDialog->messageLabel->text(), "second");
    EXPECT_EQ(hub.retryDialog->decideLabel->text(), text("NETWORK_ERROR_RETRY"));
    tap(*hub.retryDialog, "Window/CancelButton");
    frames(1);
    EXPECT_EQ(took(), Lines{"second no"});
    EXPECT_FALSE(hub.isBusyDialog()) << "a new start drops what may be dropped";
    // The flag is static and would outlive this test, so it is put back for the next ones.
    NetworkManager::IsRebootBlock(false);
}

// Both parameters are taken by value. A coroutine keeps such copies in its own frame, so the
// question and the shared string are still there when it goes on after the caller's line has
// ended.
static Task askOnce(std::string question, std::shared_ptr<std::string> heard) {
    bool isYes = co_await askPlayer({}, question);
    *heard += question + (isYes ? " yes " : " no ");
}
TEST_F(HubTest, ATaskGoesOnWhenItsQuestionHasClosed) {
    auto heard = std::make_shared<std::string>();
    hub.run(askOnce("first", heard));
    hub.run(askOnce("second", heard)); // waits for its turn
    hub.OpenConfirmDialog("", "third", sayAnswer("third"));
    // One question is answered in each pass. The string isn't emptied between them, so the second
    // expectation contains the first.
    for (auto expected : {"first yes ", "first yes second yes "}) {
        frames();
        tap(*hub.commonConfirmDialog, "Window/DecideButton");
        frames();
        EXPECT_EQ(*heard, expected);
    }
    // The frames at the end of the loop also brought up the third question, so this tap counts.
    tap(*hub.commonConfirmDialog, "Window/CancelButton");
    EXPECT_EQ(took(), Lines{"third no"});
    // An answer doesn't close a dialog that was opened with a callback: it is still up after a
    // short wait. After the long one it has gone without a call to close it.
    frames(1);
    EXPECT_TRUE(hub.commonConfirmDialog->IsBusy());
    frames(40); // nobody closes it
    EXPECT_FALSE(hub.commonConfirmDialog->IsBusy());
}
TEST_F(HubTest, AQuestionIsAnsweredOnceAndClosedByItsCaller) {
    auto& dialog = *hub.commonConfirmDialog;
    hub.OpenConfirmDialog("Title", "Sure?", sayAnswer("sure"));
    // Without button texts of its own a question takes the common ones.
    EXPECT_EQ(dialog.buttonDecideLabel->text(), text("COMMON_CONFIRM_YES"));
    EXPECT_EQ(dialog.messageLabel->fontSize(), 30);
    // This tap comes while the dialog is opening and is lost. Of the two after frames() the first
    // one counts, so three taps give one answer.
    tap(dialog, "Window/DecideButton");
    frames();
    tap(dialog, "Window/DecideButton");
    tap(dialog, "Window/DecideButton");
    EXPECT_EQ(took(), Lines{"sure yes"});
    EXPECT_TRUE(dialog.IsBusy());
    // The callback of the closing waits for the closing to end: nothing is heard before frames(),
    // and by then the title has been emptied too.
    hub.CloseConfirmDialog(say("closed"));
    EXPECT_EQ(took(), Lines{});
    frames();
    EXPECT_EQ(took(), Lines{"closed"});
    EXPECT_FALSE(dialog.IsBusy());
    EXPECT_EQ(dialog.titleLabel->text(), "");
}
struct Question : QuestionDialog {
    // The second function blanks the decide label after the layout's words have been put in, so
    // while the dialog is open just the title has text.
    void open() {
        ask(nullptr, [&] { show(decideLabel, ""); });
    }
    COMPONENT(Question)
};
FIELDS(Question)
TEST_F(HubTest, WordsThatALayoutNamesReturnAtEachOpening) {
    // Both labels name the same text, so one key is enough to see the title keep it and the decide
    // label lose it.
    auto& top = world().addRoot(
        &buildTree(readLayout("Question off\n  titleLabel words=SAMPLE\n  decideLabel words=SAMPLE\n", "Q"), "Q"));
    auto& question = *top.get<Question>();
    for (auto words : {"before", "after"}) { // a download brings new ones
        // The texts are exchanged between two openings. A label that kept the string from its
        // first opening would still say "before" in the second round.
        LocalizationManager::SetTextData({std::string(R"({"SAMPLE":")") + words + "\"}"});
        question.open();
        // The title holds the word and the decide label is blank, so joined they give the word
        // once. After closing, the decide label has its word again.
        EXPECT_EQ(question.titleLabel->text() + question.decideLabel->text(), words);
        frames();
        question.Close();
        frames();
        EXPECT_EQ(question.decideLabel->text(), words);
    }
}
TEST_F(HubTest, ATapBesideAWindowLeadsOutOfItWhereAllowed) {
    for (bool isAllowed : {false, true, true}) { // also the second time
        // Taps near a corner of the screen, outside the window, and compares what was heard. Where
        // that is forbidden the list must stay empty and the window open.
        auto beside = [&](const char* answer) {
            frames();
            finger.tap({-480, 260});
            frames();
            EXPECT_EQ(took(), isAllowed ? Lines{answer} : Lines{}) << answer;
        };
        // A tap beside a question counts as its "no".
        hub.OpenConfirmDialog("", "Sure?", sayAnswer("sure"), {.canMaskTouchClose = isAllowed});
        beside("sure no");
        hub.CloseConfirmDialog();
        hub.OpenNotificationDialog("", "So it is", say("read"), {.canMaskTouchClose = isAllowed});
        beside("read");
        hub.CloseNotificationDialog();
        // A tap beside this one gives 2, the same number that its close button gives in the test
        // of the three answers.
        hub.OpenTripleButtonDlg(
            "", "Where to?", "", "", "", [this](AnyKind way) { heard.push_back(std::to_string(way.value())); }, 30, 10,
            10, isAllowed);
        beside("2");
        hub.CloseTripleButtonDlg();
        frames();
        // A warning takes the tap beside it as "yes", and no call closes it here: its answer does.
        hub.OpenWarningDialog("", "It failed", sayAnswer("failed"), isAllowed);
        beside("failed yes");
        // Where the tap beside was refused the warning is still up. Its button ends it, so that
        // the next round starts with nothing open; took() then throws that answer away.
        if (!isAllowed) finger.tap(*hub.warningDialog->gameObject().child("Window/CloseButton"));
        frames();
        took();
    }
}
TEST_F(HubTest, ATapBesideTheWelcomeClosesIt) {
    // An entity without data is enough here, since just the way out of the window is looked at.
    make<DialogMessageEntity>()->Open(say("welcome"));
    frames();
    finger.tap({-480, 260});
    frames();
    EXPECT_EQ(took(), Lines{"welcome"});
}
TEST_F(HubTest, WindowsAboveTheFadeGoBackToTheirDepths) {
    auto& panel = *hub.commonConfirmDialog->get<Panel>();
    int32_t depth = panel.depth();
    hub.OpenConfirmDialogOnFade("", "", "", "", nullptr);
    EXPECT_EQ(panel.depth(), CommonUI::DIALOG_ON_MASKFADE_DEPTH);
    // The question's panel is back at its old depth as soon as the closing is asked for, with no
    // frame in between.
    hub.CloseConfirmDialog();
    EXPECT_EQ(panel.depth(), depth);

    auto& notice = *hub.notifiDialog->get<Panel>();
    depth = notice.depth();
    hub.OpenNotificationDialogOnFade("", "");
    EXPECT_EQ(notice.depth(), CommonUI::DIALOG_ON_MASKFADE_DEPTH);
    // For a notice the depth is checked after the next ordinary opening, which must not keep the
    // raised one.
    hub.SelectNotificationDialog(true);
    frames();
    hub.OpenNotificationDialog("", "");
    EXPECT_EQ(notice.depth(), depth);
}

TEST_F(HubTest, ANoticeClosesAndMayOpenTheNext) {
    // The callback runs when the notice has gone, so it can open the same dialog again from
    // inside. If it ran earlier, the second notice would meet the first one still shown.
    hub.OpenNotificationDialog("A", "1", [this] {
        heard.push_back(hub.IsActive_NotifiDialog() ? "shown" : "gone");
        hub.OpenNotificationDialog("B", "2", say("second"));
    });
    for (int i = 0; i < 2; ++i) {
        frames();
        tap(*hub.notifiDialog, "Window/OkBtn");
        // The second tap falls into the closing and must not answer again: two rounds with two
        // taps each give two lines.
        tap(*hub.notifiDialog, "Window/OkBtn");
        frames();
    }
    EXPECT_EQ(took(), (Lines{"gone", "second"}));
}
TEST_F(HubTest, ALinkInANoticeOpensItsPage) {
    // Stands in for the device and writes the address down instead of opening a browser.
    struct Browser : Device {
        Lines& opened;
        explicit Browser(Lines& opened) : opened(opened) {}
        void openUrl(const std::string& address) override { opened.push_back(address); }
    };
    Device::use(std::make_unique<Browser>(heard));
    auto& words = hub.notifiDialog->messageLabel->gameObject();
    hub.OpenNotificationDialog("", "[url=https://example.com/]Read more[/url]", say("closed"));
    frames();
    EXPECT_TRUE(words.get<Collider>()->isEnabled());
    // Following the link leaves the notice open. "closed" is heard after the notice itself has
    // been answered, so it comes second.
    finger.tap(words);
    hub.SelectNotificationDialog(true);
    frames();
    EXPECT_EQ(took(), (Lines{"https://example.com/", "closed"}));
    hub.OpenNotificationDialog("", "Nothing more");
    frames();
    EXPECT_FALSE(words.get<Collider>()->isEnabled()) << "a picture may lie below it";
    // The recording device refers to the fixture's list, so it has to go before the fixture does.
    Device::use(nullptr);
}
TEST_F(HubTest, ANoticeIsPlacedAsAsked) {
    auto& notice = *hub.notifiDialog;
    auto y = [](auto& part) { return part->gameObject().localPosition().y; };
    hub.OpenNotificationDialog("", "", nullptr, {.messageY = 30.0f, .buttonY = -150.0f});
    EXPECT_EQ(y(notice.messageLabel), 30);
    // The label of the button is placed relative to the button. It stays at -1 while the button as
    // a whole moves to -150.
    EXPECT_EQ(y(notice.okBtnLabel), -1);
    EXPECT_EQ(notice.gameObject().child("Window/OkBtn")->localPosition().y, -150);
    hub.OpenNotificationDialog("", "", nullptr, {.isLineDraw = true}); // waits until the first one is read
    EXPECT_EQ(y(notice.messageLabel), 30);
    hub.SelectNotificationDialog(true);
    frames();
    // The places asked for by the first notice don't carry over: the message stands at 5, not at
    // 30, and has the height that goes with the line.
    EXPECT_EQ(y(notice.messageLabel), 5);
    EXPECT_EQ(notice.messageLabel->height(), 265);
}

TEST(NotificationScript, ReadsWhatMakesSense) {
    // Numbers may come as strings, and what follows the second one is ignored. A list that is too
    // short, a plain string, entries that aren't numbers and a missing key give a zero vector; a
    // missing integer gives 0 and a list asked for as a string an empty one.
    auto script = json::parse(R"({"a":[10,-20],"b":["3","4.5",9],"c":[1],"d":"x","e":["x",{}],"n":"7","t":true})");
    using Dialog = NotificationDialog;
    EXPECT_EQ(Dialog::getVectFromScript(script, "a"), Vec3(10, -20, 0));
    EXPECT_EQ(Dialog::getVectFromScript(script, "b"), Vec3(3, 4.5f, 0));
    for (auto key : {"c", "d", "e", "missing"}) EXPECT_EQ(Dialog::getVectFromScript(script, key), Vec3()) << key;
    EXPECT_EQ(Dialog::getIntFromScript(script, "n"), 7);
    EXPECT_EQ(Dialog::getIntFromScript(script, "missing"), 0);
    EXPECT_EQ(Dialog::getStringFromScript(script, "a"), "");
}
struct Banners : HubTest {
    // The process id in the name keeps two test runs at the same time from sharing a file.
    std::filesystem::path file =
        std::filesystem::temp_directory_path() / ("banner" + std::to_string(getpid()) + ".png");
    // Eight by four pixels of four bytes make 128 bytes, each of them 255. The stream is a
    // temporary, so the file is closed and complete when the statement ends.
    Banners() { std::ofstream(file, std::ios::binary) << writePicture({8, 4, std::vector<uint8_t>(8 * 4 * 4, 255)}); }
    ~Banners() override { std::filesystem::remove(file); }
    std::string url() const { return "file://" + file.string(); }
    // Steps the window until the condition holds or 30 seconds have passed on the real clock. The
    // condition is checked once more after the loop, so running out of time fails the test.
    template<class F> void runUntil(F isDone) {
        constexpr double Patience = 30; // while pictures and replies are on their way, the clock stands still
        for (double end = world().clock.realTime + Patience; !isDone() && world().clock.realTime < end;)
            Window::step(1.0 / 60);
        EXPECT_TRUE(isDone());
    }
};
TEST_F(Banners, AScriptAddsSpritesAndPictures) {
    // Three sprites and two banners. The layout brings one sprite of its own, so two have to be
    // added, and those are gone again after the closing.
    auto script = json::parse(R"({"messageOffset":[10,-20],
        "sprites":[{"spriteName":"star","offset":[1,2],"size":[30,40]},{"spriteName":"star"},{"spriteName":"star"}],
        "banners":[{"bannerUrl":")" +
                              url() + R"(","urlOpenType":2,"urlLink":"https://a"},{"bannerUrl":")" + url() + R"("}]})");
    hub.OpenNotificationDialogWithScript("", "bonus", say("closed"), script);
    auto& notice = *hub.notifiDialog;
    auto shownPictures = [&] { return notice.gameObject().allBelow<LinkableTexture>(false).size(); };
    auto sprites = [&] { return notice.gameObject().allBelow<LinkableSprite>(true).size(); };
    EXPECT_FALSE(notice.baseWindow->isActive()) << "it waits for its pictures";
    EXPECT_TRUE(hub.IsLoadMode(ConnectMark::Mode::LOAD));
    EXPECT_EQ(sprites(), 3u);
    // The offset is a shift and not a place: a y of -20 puts the message at -5.3 here.
    EXPECT_FLOAT_EQ(notice.messageLabel->gameObject().localPosition().y, -5.3f);
    runUntil([&] { return notice.baseWindow->isActive(); });
    EXPECT_EQ(shownPictures(), 2u);
    EXPECT_EQ(notice.lnkTexture->linkType, 2);
    for (auto picture : notice.gameObject().allBelow<LinkableObject>(false))
        EXPECT_LT(picture->get<Widget>()->depth(), notice.messageLabel->depth()) << "it lies over the words";
    frames();
    tap(notice, "Window/OkBtn");
    frames();
    EXPECT_EQ(took(), Lines{"closed"});
    EXPECT_EQ(sprites(), 1u);
}
TEST_F(Banners, APictureThatNeverComesIsLeftToThePlayer) {
    auto good = url();
    // The address is taken while the file exists, then the file is removed, so that loading it
    // must fail.
    std::filesystem::remove(file);
    hub.OpenLinkConfirmDialog("page", nullptr, "https://a", good);
    // Instead of giving up in silence the hub asks the player whether to try again.
    runUntil([&] { return hub.retryDialog->IsBusy(); });
    // The picture is there before the tap, so the second try finds it and the loading mark goes
    // back to its default.
    std::ofstream(file, std::ios::binary) << writePicture({1, 1, {1, 2, 3, 4}});
    frames();
    tap(*hub.retryDialog, "Window/DecideButton");
    runUntil([&] { return hub.IsLoadMode(ConnectMark::Mode::DEFAULT); });
}

TEST_F(HubTest, AShortMessageHasASmallWindowInTheMiddle) {
    auto& window = *hub.notifiDialog->baseWindow;
    auto& frame = *window.child("frame");
    auto middle = [&] { return frame.position().y; };
    // A copy of the layout's size, since the frame itself is about to be changed.
    auto whole = frame.size;
    hub.OpenNotificationDialog("title", "short");
    frames();
    // With a title the frame becomes narrower but keeps its height. Without one it may shrink both
    // ways, and its middle must stay where it was, to within 1.
    EXPECT_LT(frame.size.x, whole.x);
    EXPECT_EQ(frame.size.y, whole.y);
    auto place = middle();
    tap(*hub.notifiDialog, "Window/OkBtn");
    frames();
    hub.OpenNotificationDialog("", "short");
    frames();
    EXPECT_LT(frame.size.x, whole.x * 0.8f);
    EXPECT_LT(frame.size.y, whole.y);
    EXPECT_NEAR(middle(), place, 1);
    tap(*hub.notifiDialog, "Window/OkBtn");
    frames();
    std::string lines = "one";
    // Nine lines, eight of them wide. The frame has to return to exactly its first size, so
    // shrinking twice before must leave no trace.
    for (int i = 0; i < 8; ++i) lines += "\nand a line that needs the window's whole width, from edge to edge of it";
    hub.OpenNotificationDialog("", lines);
    frames();
    EXPECT_EQ(frame.size, whole);
}
TEST_F(HubTest, ThreeAnswers) {
    using Result = TripleButtonDlgComponent::ResultClicked;
    auto sayResult = [this](Result r) { heard.push_back(std::to_string(int(r))); };
    hub.OpenTripleButtonDlg("", "message", "no", "middle", "right", sayResult);
    // This pointer turns null when the dialog is destroyed, which the end of the test makes use
    // of.
    Ptr<TripleButtonDlgComponent> first = hub.tripleButtonDialog;
    // Without a title the message has 320 to itself; with one, as below, 280.
    EXPECT_EQ(first->confirmDetailLabel->height(), 320);
    frames();
    // The first tap is taken as 1, and the tap on the right button is ignored because the dialog
    // has its answer. A new callback makes it ready again, so the close button then gives 2.
    tap(*first, "Window/middleBtn");
    tap(*first, "Window/rightBtn");
    hub.setCallbackTripleButtonDlg(sayResult);
    tap(*first, "Window/closeBtn");
    EXPECT_EQ(took(), (Lines{"1", "2"}));
    // The callback runs while the dialog still exists; after it the object is destroyed.
    hub.CloseTripleButtonDlg([&] { heard.push_back(first ? "there" : "gone"); });
    frames();
    EXPECT_EQ(took(), Lines{"there"});
    EXPECT_FALSE(first);
    // There is no dialog to close any more, so this callback isn't run, neither now nor by the
    // next opening.
    hub.CloseTripleButtonDlg(say("never"));
    hub.OpenTripleButtonDlg("title", "", "", "", "", sayResult);
    EXPECT_EQ(hub.tripleButtonDialog->confirmDetailLabel->height(), 280);
    EXPECT_EQ(took(), Lines{});
}

TEST_F(HubTest, APopupStaysOnTheScreen) {
    // The popup opens where the finger was last. The middle needs no correction, the other two
    // places lie at the edges and force it to move inward.
    for (auto at : {Vec2(0, 0), Vec2(510, 0), Vec2(-510, -286)}) {
        finger.tap(at);
        hub.OpenPopupMessageDialog("a few words");
        frames();
        auto& window = *hub.popupMessageDialog->baseWindow;
        auto half = window.get<Widget>()->size() / 2.0f;
        auto place = Vec2(window.localPosition());
        // Half the screen is 512 by 288, and 19 must stay free at the border. A popup 200 wide may
        // thus have its middle no further out than 512 - 19 - 100 = 393.
        EXPECT_LE(std::abs(place.x) + half.x, 512 - 19);
        EXPECT_LE(std::abs(place.y) + half.y, 288 - 19);
        if (at == Vec2()) EXPECT_NEAR(glm::length(place), 0, 0.01);
        // Here a tap on the window itself closes it.
        finger.tap(place);
        frames();
        EXPECT_FALSE(hub.popupMessageDialog->IsBusy());
    }
}
TEST_F(HubTest, DetailsAndTerms) {
    hub.OpenDetailLongInfoDialog("name", "long", "detail");
    EXPECT_EQ(hub.detailInfoDialog->infoLabel->text(), "");
    EXPECT_EQ(hub.detailInfoDialog->infoLongLabel->text(), "long");
    frames();
    tap(*hub.detailInfoDialog, "Window/CloseBtn");
    frames();
    EXPECT_FALSE(hub.detailInfoDialog->IsBusy());

    hub.OpenLocationTermsOfUseDlg(sayAnswer("terms"));
    // The terms are already open, so the second caller is told "no" at once. That is why "refused
    // no" is heard before the first caller's answer, and the tap on the cancel button afterwards
    // adds nothing.
    hub.OpenLocationTermsOfUseDlg(sayAnswer("refused"));
    frames();
    tap(*hub.termsOfUseDlg, "Window/DecideButton");
    tap(*hub.termsOfUseDlg, "Window/CancelButton");
    EXPECT_EQ(took(), (Lines{"refused no", "terms yes"}));

    hub.dropWindows(); // the screen was left: another one may ask
    hub.OpenLocationTermsOfUseDlg(sayAnswer("later"));
    frames();
    tap(*hub.termsOfUseDlg, "Window/DecideButton");
    EXPECT_EQ(took(), Lines{"later yes"});
}

TEST(StatusDialogEnd, TakesAsMuchAsTheCallerWants) {
    std::string heard;
    // Writes down each value as a number with a space after it, so the string shows how many
    // arguments arrived.
    auto add = [&](auto... values) { ((heard += std::to_string(int(values)) + " "), ...); };
    StatusDialogEnd ends[] = {[&](bool a) { add(a); }, [&](bool a, bool b) { add(a, b); },
                              [&](bool a, int32_t quest) { add(a, quest); },
                              [&](bool a, bool b, int32_t quest) { add(a, b, quest); }, nullptr};
    std::string takers;
    for (auto& end : ends) {
        // The four functions get "1", "1 0", "1 7" and "1 0 7" out of the same call, and the empty
        // one is passed over. The two that take an integer report that they want the quest.
        end(true, false, 7);
        takers += end.takesQuest() ? "y" : "n";
    }
    EXPECT_EQ(heard, "1 1 0 1 7 1 0 7 ");
    EXPECT_EQ(takers, "nnyyn");
}
TEST_F(HubTest, AGenderIsChosenAnew) {
    auto& window = *BaseMonoBehaviour::createObject("Room/Gender", hub.baseMount)->get<ChangeGenderTypeWindow>();
    auto hear = [this](bool isChanged, int32_t gender) {
        heard.push_back((isChanged ? "now " : "still ") + std::to_string(gender));
    };
    // The player is 1 at the opening. The female button gives a change to 2, the male button the
    // gender already held, which is told as "still".
    for (auto [button, answer] : {std::pair("BaseWindow/femaleBtn", "now 2"), {"BaseWindow/maleBtn", "still 1"}}) {
        window.OpenChangeGenderWindow(1, hear);
        frames();
        // The window is in use, so the second caller hears its own gender back, unchanged, and the
        // first caller's question stays open.
        window.OpenChangeGenderWindow(2, hear);
        EXPECT_EQ(took(), Lines{"still 2"}) << "it is taken";
        tap(window, button);
        tap(window, button);
        EXPECT_EQ(took(), Lines{answer});
        window.Close();
        frames();
    }
}
}
