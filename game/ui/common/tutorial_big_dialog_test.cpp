/*
 * Drives the picture book and other windows of the common UI through a hub built from a layout,
 * with small bundles published to a test storage. Callbacks append words to one string, so a test
 * checks which of them ran, in what order and how often. Loading takes frames: a test runs the
 * world until something is heard or shown, then gives fades a fixed number of frames. Bundles have
 * to be published before setUp, which is why tests that add their own call it again.
 */
#include "engine/device/device.h"
#include "engine/view/bars.h"
#include "engine/view/collider.h"
#include "engine/view/test_finger.h"
#include "engine/view/texture_widget.h"
#include "game/assets/test_storage.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/hub/quest_reward_actions.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/ui/common/campaign_info_dlg.h"
#include "game/ui/common/linkable.h"
#include "game/ui/common/masked_picture.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/common/test_hub.h"
#include "game/ui/common/tutorial_big_dialog.h"

namespace game {
// Every byte is 255, so the picture is opaque white; the tests look at sizes and names, not at
// what is drawn.
static std::string png(int32_t width, int32_t height) {
    return writePicture({width, height, std::vector<uint8_t>(size_t(width * height * 4), 255)});
}

// The members depend on their order: building the scene creates the hub, the hub is then fetched
// through Instance, and the book is taken from the hub. Moving one of them up would read something
// that does not exist yet.
struct PictureBook : StorageTest {
    GameObject& scene =
        world().addRoot(&buildTree(readLayout("UIRoot\n  CommonUI like=CommonUI/CommonUI\n", "Hub"), "Hub"));
    CommonUI& hub = *CommonUI::Instance();
    TutorialBigDialog& book = *hub.tutorialBigDialog;
    std::string heard;

    PictureBook() {
        for (std::string name : {"tutorial_alpha", "tutorial_0006", "tutorial_0037", "tutorial_0038"})
            publish("Tutorial/" + name, bundleOf({{name + ".png", png(8, 4)}}));
        // The entry holds two pictures, and the name of the first ends in a height, 1800, that is
        // smaller than its 2048 rows. LongPagesScroll depends on that difference.
        publish("Tutorial/tutorial_0020",
                bundleOf({{"tutorial_0020_L_1800.png", png(1024, 2048)}, {"tutorial_0020_L_alpha.png", png(4, 4)}}));
        setUp();
    }
    // The trailing space separates the words, so "open closed " shows both the order and that each
    // ran once.
    auto say(std::string what) {
        return [this, what] { heard += what + " "; };
    }
    // Steps of a sixtieth of a second: 30 frames are 0.5 s, longer than the book's FADE_TIME of
    // 0.3 s.
    void frames(int32_t n) {
        while (n--) world().frame(1.0 / 60);
    }
    // Spells out the active buttons from left to right: "<x" means back and close are shown and
    // next is hidden, as on a last page.
    std::string buttons() {
        std::string shown;
        for (auto& [sign, button] :
             {std::pair("<", &book.PrevButton), {">", &book.NextButton}, {"x", &book.CloseButton}})
            shown += (*button)->isActive() ? sign : "";
        return shown;
    }
};

TEST_F(PictureBook, IsLeafedThroughAndClosedOnTheLastPage) {
    using Image = TutorialFlag::ImageId;
    hub.OpenTutorialImageDialog({Image::DECK_1, Image::DECK_2}, TutorialFlag::LocalId::TUTORIAL_LABEL_BOOST_ITEM,
                                say("closed"), say("open"));
    // Right after the call the pages are still loading and the hub is in its load mode; "open" is
    // heard only later.
    EXPECT_TRUE(hub.IsLoadMode(ConnectMark::Mode::LOAD));
    runUntil([&] { return heard == "open "; });
    EXPECT_EQ(buttons(), ">");
    book.OnNextButton();
    book.OnNextButton(); // still turning the page
    frames(30);
    // Index 1 with "<x" is the second of two pages. Had the second tap counted, it would have
    // fallen into the fade of the first.
    EXPECT_EQ(book.CurrentIndex(), 1);
    EXPECT_EQ(buttons(), "<x");
    book.OnPrevButton();
    frames(30);
    EXPECT_EQ(buttons(), ">");
    book.OnNextButton();
    frames(30);
    EXPECT_TRUE(book.ImageRoot->children()[1]->isActive()) << "also the second time";
    book.OnClickClose();
    // The second tap comes while the window is closing. It must not call back again, so "closed"
    // is expected once below.
    book.OnClickClose();
    frames(30);
    EXPECT_EQ(heard, "open closed ");
    EXPECT_TRUE(TutorialFlag::Get(TutorialFlag::LocalId::TUTORIAL_LABEL_BOOST_ITEM));
    EXPECT_FALSE(AssetManager::getAssetStorage("Tutorial/tutorial_0037")) << "it is released";
}
TEST_F(PictureBook, LeavesNothingBehindWhenItsScreenIsLeft) {
    auto open = [&] {
        hub.OpenTutorialImageDialog(TutorialFlag::ImageId::DECK_1, TutorialFlag::Id::NULL_, nullptr, say("open"));
    };
    open();
    // The load mode holds touches back, so dropping the windows in the middle of loading has to
    // return it to DEFAULT as well.
    hub.dropWindows(); // while it loads
    EXPECT_TRUE(hub.IsLoadMode(ConnectMark::Mode::DEFAULT)) << "nobody could tap anything any more";
    open();
    runUntil([&] { return !heard.empty(); });
    // The flag is on while the book is open and has to be off once the windows are dropped, even
    // though nobody closed the book.
    EXPECT_TRUE(AndroidBackKeyManager::ToastEnabled);
    hub.dropWindows();
    EXPECT_FALSE(AndroidBackKeyManager::ToastEnabled);
}
TEST_F(PictureBook, LongPagesScroll) {
    // The storage's name for a picture is not needed here: "any" stands in the pair, and the page
    // is still recognised as a long one.
    hub.OpenImageDialogWithAssets({"Tutorial/tutorial_0020", "any"}, say("closed"), say("open"));
    runUntil([&] { return heard == "open "; });
    auto page = book.ImageRoot->children()[0]->get<TutorialImageLong>();
    ASSERT_TRUE(page);
    EXPECT_EQ(page->ScrollSide->size(), Vec2(900, 1800));
    // The page is 900 wide and 1800 high as its name says, in a picture of 1024 by 2048. The
    // unused 248 rows lie at the bottom, hence 248/2048, and 900 of 1024 columns give the right
    // edge.
    EXPECT_NEAR(page->ScrollSide->uvRect().bottom, 248.0 / 2048, 1e-5);
    EXPECT_NEAR(page->ScrollSide->uvRect().right, 900.0 / 1024, 1e-5);
    EXPECT_EQ(page->collider->size(), Vec3(900, 1800, 1));
    // The collider's centre lies half its height down, -1800 / 2 = -900, because the picture hangs
    // from its top edge.
    EXPECT_EQ(page->collider->center(), Vec3(0, -900, 0));
}
TEST_F(PictureBook, TellsWhichPageIsMissing) {
    // Page 37 is published and 99 is not. One absent page is enough to keep the whole book shut,
    // and the notice names it by its path with four digits.
    hub.OpenTutorialImageDialog(List<int32_t>{37, 99}, TutorialFlag::EventId::NULL_, 0, say("never"));
    runUntil([&] { return hub.IsActive_NotifiDialog(); });
    EXPECT_NE(hub.notifiDialog->messageLabel->text().find("Tutorial/tutorial_0099"), std::string::npos);
    EXPECT_FALSE(hub.IsActive_TutorialBigDialog());
    frames(60);
    EXPECT_EQ(heard, "");
}
// Neither an empty list nor a path without its partner makes a page. The caller still hears
// "closed", without "open" before it, so a flow that waits for the book goes on.
TEST_F(PictureBook, WithoutAPageKeepsNobody) {
    for (auto& pictures : {List<std::string>{}, {"Tutorial/tutorial_0037"}}) { // without its picture's name
        hub.OpenImageDialogWithAssets(pictures, say("closed"), say("open"));
        frames(60);
        // Taking the string out also empties it, so the second round starts from silence.
        EXPECT_EQ(std::exchange(heard, ""), "closed ");
        EXPECT_FALSE(hub.IsActive_TutorialBigDialog() || hub.IsLoadMode(ConnectMark::Mode::LOAD));
    }
}

TEST_F(PictureBook, CampaignsAreAColumnOfPictures) {
    auto campaign = make<CampaignInfoEntity>();
    int32_t heights[] = {640, 300, 500};
    for (int32_t id = 1; id <= 3; ++id) {
        auto name = "info_000" + std::to_string(id);
        // The height is part of the picture's name, as in info_0001_640; the png itself is 8 by 8,
        // so the layout can only get 640 from the name.
        publish("CampaignInfo/" + name, bundleOf({{name + "_" + std::to_string(heights[id - 1]) + ".png", png(8, 8)}}));
        campaign->script.add(make<CampaignInformation>());
        auto& page = *campaign->script[size_t(id - 1)];
        page.imageId = id;
        page.urlOpenType = int32_t(LinkableObject::LinkType::BROWSER);
        page.url = "https://example.com/";
    }
    setUp();
    hub.OpenCampaignInfoDialog(campaign, "no", "yes", false, [this](bool isDecide) { heard += isDecide ? "y" : "n"; });
    auto& dialog = *hub.campaignInfoDlg;
    runUntil([&] { return !hub.IsLoadMode(ConnectMark::Mode::LOAD); });
    frames(30);
    std::string places;
    for (auto picture : dialog.ImageGrid->children()) places += std::to_string(int(picture->localPosition().y)) + " ";
    // Each picture starts where the one above ends: 210 - 640 = -430, then -430 - 300 = -730. The
    // last height, 500, moves nothing.
    EXPECT_EQ(places, "210 -430 -730 ");
    EXPECT_FALSE(dialog.DecideButton->get<Collider>()->isEnabled());

    // Takes the place of the device, so the tap on a picture records the address instead of
    // opening a browser. It writes through a reference to the local string, and is therefore
    // removed with use(nullptr) before that string goes.
    struct Browser : Device {
        std::string& opened;
        explicit Browser(std::string& opened) : opened(opened) {}
        void openUrl(const std::string& address) override { opened = address; }
    };
    std::string opened;
    Device::use(std::make_unique<Browser>(opened));
    Finger().tap(dialog.ImageGrid->children()[0]->get<CampaignInfoItem>()->collider->gameObject());
    frames(2);
    Device::use(nullptr);
    EXPECT_EQ(opened, "https://example.com/");
    dialog.OnDecideButton();
    dialog.OnDecideButton();
    dialog.OnCancelButton();
    dialog.OnClickClose();
    // Both decisions are heard, while cancel and close together add a single "n".
    EXPECT_EQ(heard, "yyn");
    hub.CloseCampaignInfoDialg();
    frames(30);
    EXPECT_FALSE(hub.campaignInfoDlg);
}
TEST_F(PictureBook, TheOverlayWaitsForDownloadsAndLetsThemBeStopped) {
    auto& mark = *hub.connectMark;
    // Runs one whole download, stopped or finished, and returns the text of the notice that ends
    // it. Downloads are paused before they are queued, so that after 20 frames the bar still
    // stands at 0 with something left to load.
    auto downloadAll = [&](bool isStopped) {
        AssetManager::pauseDownloadAssetStorage();
        assets->SetupAssetStorageAll();
        hub.SetLoadMode(ConnectMark::Mode::LOAD_BAR_CANCEL);
        frames(20);
        EXPECT_GT(AssetManager::getDownloadSize(), 0);
        EXPECT_EQ(mark.miniProgressBarSlider->value(), 0);
        if (isStopped)
            mark.OnClickCancel();
        else
            AssetManager::resumeDownloadAssetStorage();
        runUntil([&] { return !mark.notificationDialog->messageLabel->text().empty(); });
        EXPECT_TRUE(mark.IsBusy()) << "until the notice is read";
        // Copied before OK is pressed, since the dialog's text need not outlast it.
        auto notice = mark.notificationDialog->messageLabel->text();
        runUntil([&] {
            mark.notificationDialog->OnClickOk();
            return !mark.IsBusy();
        });
        return notice;
    };
    // The stopped run has to come first: after a complete one nothing would be left to download,
    // and the check for a size above 0 would fail.
    EXPECT_EQ(downloadAll(true), text("CONNECT_CANCEL_MESSAGE"));
    EXPECT_TRUE(AssetManager::isNeedDownload("Tutorial/tutorial_0020")) << "those under way still end";
    EXPECT_EQ(downloadAll(false), text("CONNECT_COMPLET_MESSAGE"));
    EXPECT_EQ(mark.miniProgressBarSlider->value(), 1);
    EXPECT_FALSE(AssetManager::isNeedDownload("Tutorial/tutorial_0020"));
}
TEST_F(PictureBook, RewardsAreSeenAgainAfterANewStartInTheirMidst) {
    publish("Effect/Talk/bit_costume_get",
            bundleOf({{"bit_costume_get.template.txt", "QuestRewardCostumeAction like=Hub/Reward\n"}}));
    setUp();
    // The second round meets whatever the restart left behind; the effect must appear again
    // although the first was cut off midway.
    for (int32_t i = 0; i < 2; ++i) {
        hub.OpenCostumeReleaseEffect(true, "a robe", {});
        runUntil([&] { return hub.baseMount->getBelow<QuestRewardCostumeAction>(); });
        hub.Reboot();
        setUpAgain();
    }
}
TEST(MaskedPicture, NamesTellIdsAndHeights) {
    EXPECT_EQ(MaskedPicture::tutorialPath(12), "Tutorial/tutorial_0012");
    // The number 3 picks the part between underscores, counted from 0: tutorial, 0020, L, 1800. A
    // name without that part, or with anything but digits in it, gives 0.
    EXPECT_EQ(MaskedPicture::heightInName("tutorial_0020_L_1800", 3), 1800);
    for (auto name : {"tutorial_0020_L", "tutorial_0020_L_x", "tutorial_0020_L_18x", ""})
        EXPECT_EQ(MaskedPicture::heightInName(name, 3), 0) << name;
}
}
