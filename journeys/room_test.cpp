// The player's own room: his favourite, the menu, and all that it leads to.
#include "engine/core/test_log.h"
#include "engine/device/device.h"
#include "engine/device/web_request.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/test_disk.h"
#include "game/common/signed_in.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/room/announcement_panel.h"
#include "game/room/my_room_list_control.h"
#include "game/room/option_rows.h"
#include "game/story/script_manager.h"
#include "game/story/script_message_manager.h"
#include "game/userdata/user_servant.h"
#include "journeys/hub.h"
#include "journeys/own_data.h"
#include "server/player.h"

namespace journeys {
// Adds to Journey the one way into the room, and the tests of the options and of the blocked
// players build on it too. A test stands in the hub first, prepares the player on the server with
// become where it has to, and then calls enterRoom. The tests tap by the names and texts on the
// screen and wait for what should appear.
struct Room : Journey {
    using Journey::Journey;
    // Starts wherever menuButton can be touched, so enterHub or become goes before it. The scene's
    // name alone doesn't tell that the menu stands; 返回標題 is one of its entries, and the tests use
    // it as the sign that the menu is there.
    void enterRoom() {
        tap("menuButton");
        tap("個人室");
        waitForScene("MyRoomScene");
        see("返回標題");
        wait(1);
    }
};

// He speaks when he is touched, changes his looks, and can be looked at alone; from each step a way leads back.
TEST_F(Room, TheFavouriteIsAtHome) {
    enterHub();
    // The number 12 is the key of the row that gets stage 4, and the same number is set as
    // favourite, so the one who stands in the room is the one who was changed.
    become([](server::Player& player) {
        auto servant = player.edit("userSvt", {12});
        servant.set("limitCount", 4);
        player.edit("userGame").set("favoriteUserSvtId", 12);
    });
    enterRoom();
    show("room");
    tap("svtTouch/area");
    see("Talk/TalkLab");
    // A label can be on the screen and still be blank, so its text is asked for apart from its
    // presence.
    EXPECT_FALSE(read("Talk/TalkLab").empty());
    wait(0.5);
    show("speaks");
    tap("語音"); // enough
    seeNoMore("Talk/TalkLab");
    tap("換裝");
    wait(2);
    show("other_looks");

    // The first tap takes the menu away, the second the button 欣賞 as well. That is why the button
    // is tapped twice here and can't be touched afterwards.
    tap("欣賞");
    seeNoMore("返回標題");
    wait(0.5);
    show("without_menu");
    tap("欣賞");
    wait(0.5);
    show("alone");
    EXPECT_FALSE(canTouch("欣賞"));
    drag({-200, 0}, {200, 0}, 0.1);
    wait(0.5);
    show("nobody");
    // One back key has to undo both taps and the drag: the menu returns, and 欣賞 can be touched
    // again.
    pressBack();
    see("返回標題");
    wait(0.5);
    EXPECT_TRUE(canTouch("欣賞"));
    show("again");
    // The same two taps once more, but now he is made to speak while the menu is hidden, to see
    // what becomes of his words when it returns.
    tap("欣賞");
    seeNoMore("返回標題");
    tap("欣賞");
    wait(0.5);
    tap("svtTouch/area");
    see("Talk/TalkLab");
    wait(0.5);
    pressBack();
    see("返回標題");
    EXPECT_FALSE(sees("Talk/TalkLab")); // it would lie over the buttons

    tap("返回標題");
    // The question is only turned down, so the player stays in the room and returnToHub can start
    // from there.
    tap("CommonConfirmDialog/CancelButton");
    seeNoMore("CommonConfirmDialog");
    returnToHub();
}

// What the menu offers has its picture and its title, and the way back leads to the menu.
TEST_F(Room, EveryEntryLeadsToItsPage) {
    enterHub();
    enterRoom();
    // The pointers are gathered once and used again after each page has closed, so the menu must
    // keep its entry objects while a page is open.
    auto entries = all("MyRoomMenuEntry");
    EXPECT_EQ(entries.size(), 10u);
    show("menu");
    for (auto entry : entries) {
        // Stands before the break, so that the last entry has its picture checked too, although it
        // is never tapped.
        EXPECT_FALSE(entry->getBelow<game::MyRoomMenuEntry>()->icon->isMissing()) << entry->name();
        if (entry == entries.back()) break; // it leads out of the game
        tap(*entry);
        wait(1);
        // The menu's own text must be gone, or the tap has opened nothing. Its return after the
        // back key tells that the next entry can be tapped.
        EXPECT_FALSE(sees("返回標題")) << entry->name();
        EXPECT_FALSE(find("TitleInfo")->getBelow<game::TitleInfoControl>()->titleImg->isMissing()) << entry->name();
        pressBack();
        see("返回標題");
        wait(0.5);
    }
    returnToHub();
}

// Whoever he chooses stands there when he comes back, and on the next day.
TEST_F(Room, AnotherFavourite) {
    enterHub();
    // A long list, with variety that follows from the number: for i = 13 the kind is 100100 + 1 *
    // 100 = 100200, the level 14, the stage 3 and hp 1013. There are twelve kinds, from 100100 to
    // 101200.
    become([](server::Player& player) {
        for (int64_t i = 0; i < 2000; ++i)
            player.add("userSvt", server::Row::of({{"svtId", 100100 + i % 12 * 100},
                                                   {"lv", 1 + i % 80},
                                                   {"exp", 0},
                                                   {"limitCount", i % 5},
                                                   {"hp", 1000 + i},
                                                   {"atk", 900 + i},
                                                   {"createdAt", 1}}));
    });
    // Asks the server anew at each call, so the comparison below is about what has been stored
    // there and not about what the screen shows.
    auto favourite = [this] {
        return server.look([](server::World& world) -> int64_t {
            return world.players().front()->find("userGame")["favoriteUserSvtId"];
        });
    };
    auto before = favourite();
    enterRoom();
    tap("更換最愛");
    see("CardListViewObject");
    wait(0.5);
    show("favourites");
    tap(*all("CardListViewObject").at(0)); // already is
    wait(0.5);
    // The first cell is expected to hold the present favourite, and choosing him again must not
    // lead to a question.
    EXPECT_FALSE(sees("CommonConfirmDialog"));
    tap(*all("CardListViewObject").at(3));
    see("CommonConfirmDialog");
    wait(0.5);
    show("favourite_question");
    tap("CommonConfirmDialog/DecideButton");
    seeNoMore("CommonConfirmDialog");
    wait(1);
    // Only the change is checked, not who it is now. The order of the list may differ as long as
    // its fourth cell holds somebody else than before.
    EXPECT_NE(favourite(), before);
    show("favourite_chosen");
    pressBack();
    see("返回標題");
    wait(1);
    show("new_favourite");
    returnToHub();
}
// Looks at the list twice: with what the player has at the start, and with everything at zero,
// where a sentence must stand instead of the list.
TEST_F(Room, WhatHeHolds) {
    enterHub();
    enterRoom();
    tap("持有道具");
    see("UserItemListViewObject");
    wait(0.5);
    show("items");
    tap(*all("UserItemListViewObject").at(0)); // the stones
    see("ItemDetailInfoComponent");
    wait(0.5);
    show("stones");
    // The first back key closes the details alone, the second leaves the list for the menu.
    pressBack();
    seeNoMore("ItemDetailInfoComponent");
    pressBack();
    see("返回標題");
    become([](server::Player& player) {
        for (auto currency : {"stone", "mana", "rarePri"}) player.edit("userGame").set(currency, 0);
        // The rows stay and only their numbers become zero. A list that went by the rows alone
        // would still show them and fail below.
        for (auto& row : player.all("userItem")) player.edit("userItem", {row["itemId"]}).set("num", 0);
    });
    enterRoom();
    tap("持有道具");
    see("目前沒有任何道具。");
    show("nothing");
    returnToHub();
}

// What others see of him he changes himself, in his room or from the hub; a birthday only once.
TEST_F(Room, HisOwnCard) {
    enterHub();
    enterRoom();
    tap("指揮官檔案");
    see("MstProfileComponent");
    wait(1);
    show("profile");
    tap("profile/name");
    tap("changeNameWindow/nameInput");
    type("晨星");
    wait(0.3);
    show("profile_name");
    tap("changeNameWindow/decideButton");
    seeNoMore("changeNameWindow");
    EXPECT_EQ(read("userNameTxt"), "晨星");
    tap("profile/gender");
    // The text may change some frames after the tap, so it is waited for and not compared at once.
    waitUntil([this] { return read("genderTypeLb") == "男性"; }, "the other figure");
    tap("setBirthBtn");
    tap("birthMonthInput");
    // February 30: each number is possible by itself, only the two together are not. The answer is
    // a notice, and the window stays open under it with both numbers.
    type("2");
    tap("birthDayInput");
    type("30");
    tap("inputBirthDayWindow/decideButton");
    see("沒有這一天，請重新輸入。");
    tap("NotificationDialog/OkBtn");
    seeNoMore("NotificationDialog");
    tap("birthMonthInput");
    type("1"); // of 21 there is no such month either
    tap("inputBirthDayWindow/cancelButton");
    seeNoMore("inputBirthDayWindow");
    // Cancelling must have emptied the fields. Typing adds to what stands there, so after a
    // leftover 21 the 3 would make 213, and the date below could not be 3月 5日.
    tap("setBirthBtn");
    tap("birthMonthInput");
    type("3");
    tap("birthDayInput");
    type("5");
    tap("inputBirthDayWindow/decideButton");
    seeNoMore("inputBirthDayWindow");
    EXPECT_EQ(read("birthDayLb"), "3月 5日");
    EXPECT_FALSE(sees("setBirthBtn"));
    tap("profile/message");
    tap("userMessageInputDlg/nameInput");
    type("一起旅行吧");
    tap("userMessageInputDlg/decideButton");
    seeNoMore("userMessageInputDlg");
    tap("profile/level");
    tap("NotificationDialog/OkBtn");
    tap("手燈");
    wait(0.5);
    show("profile_spells");
    // One back key for the spells, one for the profile; only then is the menu there.
    pressBack();
    wait(0.5);
    pressBack();
    see("返回標題");
    returnToHub();
    tap("PlayerStatus/masterFace");
    see("MasterProfileWindow");
    wait(1);
    show("profile_of_the_hub");
    // The message was written in the room and is read in the hub's window, so both must show the
    // same data.
    EXPECT_EQ(read("messageLabel"), "一起旅行吧");
    returnToHub();
}

// Whatever he has typed, and has been told about it, the back key leads out of the window.
TEST_F(Room, ABirthdayHeDoesNotTell) {
    enterHub();
    tap("PlayerStatus/masterFace");
    // The empty text leaves both fields blank; 13 is no month, though it would do as a day.
    // Neither may be stored, since the second round needs setBirthBtn again.
    for (auto typed : {"", "13"}) {
        tap("setBirthBtn");
        tap("birthMonthInput");
        type(typed);
        tap("birthDayInput");
        type(typed);
        tap("inputBirthDayWindow/decideButton");
        // How many notices come is left open: each of the two taps closes one if it is there. What
        // the back key then meets should be the birthday window itself.
        tapIfOpen("NotificationDialog/OkBtn");
        wait(1);
        tapIfOpen("NotificationDialog/OkBtn");
        wait(1);
        pressBack();
        seeNoMore("inputBirthDayWindow");
    }
    returnToHub();
}

// The news board turns its pages; an article leads back to it. Terms and rules are there to read.
TEST_F(Room, WhatTheMakersSay) {
    enterHub();
    enterRoom();
    tap("公告與說明");
    tap("notices/news");
    see("「星之祭」舉辦中");
    see("1/2");
    wait(1);
    show("news");
    drag({-290, -80}, {-290, 80}); // to the last banner, and the dots with it
    wait(1);
    EXPECT_TRUE(sees("bannerDots"));
    show("news_banners");
    tap("給剛踏上旅途的你");
    see("第一次出發以前");
    wait(0.5);
    auto& letter = *find("WebViewManager/pageLabel")->get<Label>();
    // Takes half the width and the whole height from the label's position, which gives the lower
    // left corner if the position is the middle of the upper edge. With a size of 600 by 400 at
    // (0, 200) that is (-300, -200), and the tap lands at (-270, -188), just inside the last line.
    auto end = letter.gameObject().position() - Vec3(letter.size() / Vec2(2, 1), 0);
    tapAt(Vec2(end) + Vec2(30, 12)); // its last line is a link
    see("每個回合從五張指令卡中選出三張");
    // The pages lie upon each other: back goes from the linked page to the letter, and only the
    // next one to the board.
    pressBack();
    see("第一次出發以前");
    pressBack();
    tap("下一頁");
    see("製作名單");
    tap("維護");
    see("召喚維護的通知");
    show("news_maintenance");
    tap("召喚維護的通知");
    see("WebViewManager/pageLabel");
    wait(1);
    EXPECT_EQ(all("召喚維護的通知").size(), 1u); // the page doesn't say its title again
    show("news_article");
    tapTwice("WebViewManager/CloseButton"); // closes the article alone
    wait(0.5);
    // The title is still in the list because the board is still open. Had the second of the two
    // quick taps reached the board's own close button, there would be nothing left to see.
    see("召喚維護的通知");
    tap("WebViewManager/CloseButton");
    seeNoMore("召喚維護的通知");
    for (auto page : {"terms", "privacy", "credit", "rights", "contact"}) {
        tap(std::string("notices/") + page);
        see("WebViewManager/pageLabel");
        wait(0.5);
        // The size counts bytes, and a Chinese character here takes three in UTF-8, so more than
        // 20 means at least seven of them. The check is against a page that opens almost empty.
        EXPECT_GT(read("WebViewManager/pageLabel").size(), 20u) << page;
        pressBack();
        seeNoMore("WebViewManager/pageLabel");
    }
    show("notices");
    tap("notices/help");
    tap("戰鬥");
    tap("技能");
    see("技能在選擇指令卡之前使用，使用後需要數回合才能再次使用。");
    wait(0.5);
    show("game_help");
    // The same heading that opened the group closes it again, and 指令卡 goes with it.
    tap("戰鬥");
    seeNoMore("指令卡");
    pressBack();
    see("notices/news");
    returnToHub();
}
// Turns the usual order round: the article is opened before the banners' pictures have arrived,
// and they must still appear once the board is seen again.
TEST_F(Room, BannersComeAlsoWhenAnArticleHidThem) {
    enterHub();
    enterRoom();
    tap("公告與說明");
    // Belongs to the class and not to one request, so it holds until the last line of the test
    // sets it back to zero.
    WebRequest::lateness = 0.8;
    tap("notices/news");
    tap("給剛踏上旅途的你"); // no banner is there yet
    see("第一次出發以前");
    pressBack();
    see("「星之祭」舉辦中");
    // A banner has come when its picture has a texture; the pointer itself is the answer. The word
    // template is needed because the type of banner is known only when the lambda is used.
    auto hasCome = [](auto banner) {
        return banner->template get<game::BannerScrollViewItem>()->picture->mainTexture();
    };
    auto banners = all("BannerScrollViewItem");
    // Without this an empty list would pass unnoticed, since all_of is true for a range with
    // nothing in it.
    EXPECT_FALSE(banners.empty());
    waitUntil([&] { return std::ranges::all_of(banners, hasCome); }, "the banners");
    WebRequest::lateness = 0;
}
TEST_F(Room, GiftCodesAndTheKey) {
    enterHub();
    become([](server::Player& player) {
        // Gives the player a key that is already made, so that the transfer page has a known text
        // to show.
        player.put("userContinue", server::Row::of({{"continueKey", "STAR2027"}, {"isDel", 0}}));
    });
    enterRoom();
    tap("序號兌換");
    wait(0.5);
    show("gift_codes");
    tap("giftCodes/pageButton");
    see("每位玩家只能兌換一次");
    pressBack();
    seeNoMore("每位玩家只能兌換一次");
    tap("passward1Input");
    type("ab");
    // Touches a bare point and not a named button, and nothing may come of it: the very next step
    // goes on in the input field, which a dialog would cover.
    tapAt({300, -140}); // too short
    wait(0.5);
    tap("passward1Input");
    type("cd12");
    tap("decideButton");
    see("序號錯誤");
    show("wrong_code");
    tap("warningDialog/CloseButton");
    seeNoMore("序號錯誤");
    pressBack();
    see("返回標題");
    tap("裝置轉移");
    see("STAR2027");
    wait(0.5);
    show("transfer");
    tap("複製");
    tap("NotificationDialog/OkBtn");
    seeNoMore("NotificationDialog");
    // This time he goes there straight from the transfer page, without a back key before it, and a
    // question has to be answered first. From the menu, as above, none comes.
    tap("序號兌換");
    tap("CommonConfirmDialog/DecideButton");
    tap("passward1Input");
    type("WELCOME");
    tap("decideButton");
    see("兌換成功");
    tap("NotificationDialog/OkBtn");
    returnToHub();
}

// In her last stage the stargazer has another name, which this player doesn't know yet.
struct WithHiddenName {
    OwnData data;
    WithHiddenName() {
        constexpr int64_t Stargazer = 100500, Last = 4, Never = 98765;
        // Stages 1, 2, 3 and 4 each get a row, so her name is covered whichever of them she is
        // shown in.
        for (int64_t stage = 1; stage <= Last; ++stage)
            data.rows("mstSvtLimitSpoilerProtection")
                .push_back(server::Row::of({{"svtId", Stargazer}, {"limitCount", stage}, {"commonReleaseId", Never}}));
        auto named = server::Row::of({{"svtId", Stargazer}, {"limitCount", Last}});
        named.setNumbers("individuality", {});
        named.set("script", std::string(R"({"overWriteServantName":"真名"})"));
        auto& stages = data.rows("mstSvtLimitAdd");
        // Removes the row for the same servant and stage before the new one goes in, so that only
        // one remains for that pair. Her other stages are left as they were.
        std::erase_if(stages, [](auto& row) { return row["svtId"] == Stargazer && row["limitCount"] == Last; });
        stages.push_back(named);
        // Comes last, so that the changes to both tables are written together.
        data.write();
    }
};
// The order of the bases matters: WithHiddenName is built first and has written its tables by the
// time Room is given their folder. The other way round, data would be used before it exists.
struct HiddenName : WithHiddenName, Room {
    HiddenName() : Room({.data = data.folder}) {}
};
// Who was turned down can be blocked, and forgiven.
TEST_F(HiddenName, IsKeptAmongThoseWhomHeBlocks) {
    enterHub();
    become([](server::Player& player) {
        // The person's number serves as the time as well, so the three requests have three
        // different times.
        for (int64_t person : {5'000'009'001, 5'000'009'002, 5'000'009'003})
            player.add("userFriendRequestHistory", server::Row::of({{"fromUserId", person}, {"createdAt", person}}));
    });
    enterRoom();
    tap("遊戲設定");
    wait(1);
    // Eight pulls of 300 each, to get down to the entry for blocked players.
    for (int32_t i = 0; i < 8; ++i) drag({0, -150}, {0, 150});
    wait(1);
    tap("blacklist/button");
    see("BlacklistListViewObject");
    wait(1);
    show("blacklist");
    EXPECT_EQ(all("BlacklistListViewObject").size(), 3u);
    // The name that the fixture has written into the table must not come through on this list.
    EXPECT_FALSE(sees("真名"));
    tap(*all("operationButton").at(0));
    see("封鎖後，不會再收到他的好友申請。");
    show("blacklist_question");
    tap("CommonConfirmDialog/DecideButton");
    // The count changes only when the block has been carried out, so it is waited for before the
    // other tab is opened.
    waitUntil([this] { return read("registCntLabel") == "1/50"; }, "his name on the list");
    tap("blackListTabButton");
    wait(0.5);
    show("blacklist_blocked");
    tap("解除封鎖");
    tap("CommonConfirmDialog/DecideButton");
    // He was the only one blocked, so forgiving him leaves the list empty, and a sentence takes
    // its place.
    see("沒有封鎖任何人。");
    tap("friendHistoryTabButton");
    wait(0.5);
    tap(*all("supportInfoButton").at(0)); // what he lends, on a screen of its own
    waitForScene("SupportSelectScene");
    wait(1);
    pressBack();
    waitForScene("MyRoomScene");
    // He has been in another scene meanwhile, and must come back to this list and not to the
    // room's menu.
    see("BlacklistListViewObject");
    wait(1);
    pressBack();
    see("SetGameOptionComponent");
    returnToHub();
}

// Every option can be changed by finger, and the next start knows it.
struct Options : Room {
    void openOptions() {
        enterRoom();
        tap("遊戲設定");
        see("SetGameOptionComponent");
        wait(0.5);
    }
    void bringIntoView(GameObject& object) { // a thumb may lie over its middle
        // The object is in view when its height lies between -220 and 140. From -500, a pull of
        // 170 brings it to -330 and another to -160, where the loop ends, provided the list
        // follows the finger. After 24 turns it gives up without an error, and the caller's tap
        // has to find out.
        for (int32_t turn = 0; turn < 24 && std::abs(placeOf(object).y + 40) > 180; ++turn) {
            drag({0, 0}, {0, placeOf(object).y < -40 ? 170.f : -170.f});
            // Lets the list come to rest, since the next turn measures the place anew.
            wait(0.7);
        }
    }
    void awaitDownload() { // of everything
        // The limit of 120 is the last argument, so the line has to be handed over explicitly
        // before it.
        waitUntil([this] { return canTouch("connectMark/OkBtn"); }, "all there is", Line::current(), 120);
        tap("connectMark/OkBtn");
    }
    void flip(const std::string& option) {
        auto& plate = *find(option)->child("plate");
        bringIntoView(plate);
        tap(plate);
        wait(0.3);
    }
    // Takes the title as key and, as value, the sprite's name for a switch or the written value
    // for a slider, so two readings can be compared as a whole. It hides the read of Journey in
    // this fixture; whoever wants that one must write Journey::read.
    std::map<std::string, std::string> read() { // as the player sees them
        std::map<std::string, std::string> seen;
        for (auto row : all("OptionSwitch")) {
            auto& option = *row->get<game::OptionSwitch>();
            seen[option.titleLabel->text()] = option.switchButton->spriteName();
        }
        for (auto row : all("OptionSlider")) {
            auto& option = *row->get<game::OptionSlider>();
            seen[option.titleLabel->text()] = option.valueLabel->text();
        }
        return seen;
    }
};
TEST_F(Options, LastAfterTheNextStart) {
    enterHub();
    openOptions();
    show("options");
    auto before = read();
    // The comparison further down runs over this map, and with an empty one it would check
    // nothing.
    EXPECT_GT(before.size(), 18u);
    bringIntoView(*all("openingMovie").at(0));
    EXPECT_TRUE(sees("openingMovie/titleImage")); // its title is drawn
    show("options_middle");
    for (auto row : all("OptionSlider")) {
        auto slider = row->child("slider/Background");
        bringIntoView(*slider);
        // Each slider is touched 170 left of its middle. The check below wants every value
        // changed, so none may start at that end.
        tapAt(placeOf(*slider) - Vec2(170, 0));
    }
    for (auto row : all("OptionSwitch")) {
        auto& plate = *row->child("plate");
        bringIntoView(plate);
        tap(plate);
        wait(0.2);
    }
    show("options_below");
    auto& mute = *all("mute").at(0)->child("plate");
    bringIntoView(mute);
    // An even number of taps leaves mute as it was before them, so the reading that follows still
    // holds the changes made above.
    for (int32_t i = 0; i < 2; ++i) tap(mute), wait(0.2); // shows all sliders anew, and drops nothing
    auto changed = read();
    for (auto& [title, value] : before) EXPECT_NE(changed[title], value) << title;
    pressBack();
    see("返回標題");
    become([](server::Player&) {}); // another day
    openOptions();
    // Compares titles and values together: an option that is lost or new after the start fails as
    // well as one that has fallen back.
    EXPECT_EQ(read(), changed);
    bringIntoView(*all("fullDownload").at(0));
    show("options_end");
    tap("fullDownload/button");
    wait(1);
    show("download");
    tap("開始下載");
    awaitDownload();
    wait(1);
    // Asking a second time proves that the first download brought everything: now there is nothing
    // to load.
    tap("fullDownload/button");
    see("遊戲資料已是最新版本。");
    returnToHub();
}

// What they change is seen where it belongs, also after the next start.
TEST_F(Options, StoriesAreToldAsHeLikesThem) {
    // The whole time until the question, and the part of it in which the text was scrolling.
    struct Telling {
        double seconds = 0, scrolling = 0;
    };
    auto tell = [this] { // by itself, until the player is asked something
        enterRoom();
        for (auto step : {"資料室", "主線劇情", "第二部 旅途短篇", "短篇", "開演之前"}) {
            tap(step);
            wait(0.7);
        }
        see("ScriptManager/skipButton");
        auto& player = *game::ScriptManager::Instance();
        // The button switches back and forth, so it is tapped only while the pages don't turn by
        // themselves; otherwise the tap would stop them.
        if (!player.isAutoMessage) tap("autoMessageButton");
        Telling now;
        // Each turn is one frame. The time is measured from the start, the scrolling is summed up
        // frame by frame, and the loop ends when the choice appears, or fails after 120 seconds.
        for (auto start = world().clock.realTime; !sees("ScriptSelectRow"); frame()) {
            now.seconds = world().clock.realTime - start;
            if (player.messageManager->IsScroll()) now.scrolling += frameTime;
            if (now.seconds > 120) fail("nobody turns the pages");
        }
        returnToHub();
        return now;
    };
    // Taps beside the slider's middle, to the left for a negative number and to the right for a
    // positive one, and then starts the game anew so that only what was stored counts.
    auto change = [this](const char* option, float by) {
        openOptions();
        auto slider = find(option)->child("slider/Background");
        bringIntoView(*slider);
        tapAt(placeOf(*slider) + Vec2(by, 0));
        wait(0.5);
        show(option);
        returnToHub();
        become([](server::Player&) {}); // another day
    };
    enterHub();
    become([](server::Player& player) { haveWon(player, {1000001, 5300001}); });
    auto before = tell();
    // The changes add up, for none is taken back. Each telling is therefore compared with the one
    // just before it, not with the first.
    change("scrollSpeed", -170);
    auto slowly = tell();
    EXPECT_GT(slowly.scrolling, before.scrolling * 1.3);
    change("autoWait", 170);
    auto later = tell();
    EXPECT_GT(later.seconds, slowly.seconds + 1);
    change("textSpeed", -170);
    EXPECT_GT(tell().seconds, later.seconds + 1);
}
TEST_F(Options, ChanceChoosesHisFavouriteAndHisLooks) {
    enterHub();
    become([](server::Player& player) {
        for (auto& card : player.all("userSvt")) player.edit("userSvt", {card["id"]}).set("limitCount", 3);
    });
    openOptions();
    for (auto option : {"favouriteByChance", "randomOwn"}) flip(option);
    returnToHub();
    become([](server::Player&) {});
    std::set<int64_t> favourites;
    // Forty visits are a limit, not a number to reach: the loop ends with the second favourite.
    // With just two who are equally likely, forty equal draws would come about once in 2 to the
    // 39th runs.
    for (int32_t visit = 0; visit < 40 && favourites.size() < 2; ++visit) {
        enterRoom();
        favourites.insert(server.look([](server::World& world) -> int64_t {
            return world.players().front()->find("userGame")["favoriteUserSvtId"];
        }));
        returnToHub();
    }
    EXPECT_GT(favourites.size(), 1u);
    std::set<std::vector<int32_t>> looks; // of all who could set out
    for (int32_t visit = 0; visit < 40 && looks.size() < 2; ++visit) {
        Hub(*this).enterFirstQuest();
        Hub(*this).chooseSupport();
        see("itemDrawList1");
        // Only the first three visits leave pictures, looks0 to looks2, however many it takes.
        if (visit < 3) show("looks" + std::to_string(visit));
        std::vector<int32_t> now;
        // One number for each servant, in the order of the table. Another look for a single one
        // makes a different vector, and so a second entry in the set.
        for (auto& card : game::table<game::UserServantMaster>().getEntitys())
            now.push_back(card->getPortraitLimitCount());
        looks.insert(now);
        returnToHub();
    }
    EXPECT_GT(looks.size(), 1u);
}
TEST_F(Options, TheDeviceRemindsOnlyOfWhatHeWants) {
    enterHub();
    auto reminders = [] { // while the game is away
        world().appPause(true);
        std::set<std::string> texts;
        // A set of texts, so two notices with the same words would count as one.
        for (auto& [number, notice] : Device::get().notices()) texts.insert(notice.text);
        world().appPause(false);
        return texts;
    };
    become([](server::Player& player) {
        haveWon(player, {1000001, 1000002, 1000003, 1000010});
        // Both kinds of points are full again only in an hour, so there is something to remind him
        // of for each.
        for (auto points : {"actRecoverAt", "rpRecoverAt"})
            player.edit("userGame").set(points, game::serverTime() + 3600);
    });
    auto before = reminders();
    EXPECT_EQ(before.size(), 2u);
    openOptions();
    // Each round must take away exactly one reminder: from two to one, then from one to none. The
    // game is started anew in between, so the options have to be opened again for the next round.
    for (auto option : {"noticeRp", "noticeAp"}) {
        flip(option);
        returnToHub();
        become([](server::Player&) {});
        auto now = reminders();
        EXPECT_EQ(now.size(), before.size() - 1) << option;
        before = now;
        openOptions();
    }
}
TEST_F(Options, WhoWantsItSeesTheOpeningFirst) {
    enterHub();
    openOptions();
    auto opening = all("openingMovie").at(0);
    bringIntoView(*opening);
    tap(*opening->child("plate"));
    wait(0.5);
    // Here the start itself is what matters, so the test goes on from the title by its own taps.
    restart();
    see("今夜，星星會落在每一盞燈上。");
    showNow("opening");
    tap("TitleScene/tapArea");
    waitForScene("TerminalScene");
}
TEST_F(Options, ADownloadIsLeftAndGoesOnFromThere) {
    enterHub();
    openOptions();
    // Leaves the question open, so that 開始下載 can be tapped next. The text is cut at its first
    // digit, and stod stops after the number: from 12.5 MB it makes 12.5.
    auto ask = [&] {
        bringIntoView(*all("fullDownload").at(0));
        tap("fullDownload/button");
        see("需要下載");
        wait(0.5);
        auto size = Journey::read("需要下載");
        return std::stod(size.substr(size.find_first_of("0123456789")));
    };
    auto whole = ask();
    tap("開始下載");
    // Five more downloads than at this moment, so that something is done when he cancels and the
    // second question can name a smaller size.
    for (auto before = server.downloads(); server.downloads() < before + 5;) frame();
    server.look([&](server::World&) { // nothing more comes meanwhile, so that time stands still
        while (!canTouch("miniProgressLoadCancelButton")) frame();
        auto button = placeOf(*find("miniProgressLoadCancelButton"));
        // From the button to the same place in no time: a mere touch, made while the server is
        // held.
        drag(button, button, 0);
    });
    see("已中止下載");
    tap("connectMark/OkBtn");
    // What had arrived before he cancelled must not be asked for again.
    EXPECT_LT(ask(), whole);
    tap("開始下載");
    awaitDownload();
    wait(1);
    tap("fullDownload/button");
    see("遊戲資料已是最新版本。");
}
TEST_F(Options, ADownloadWaitsForSpaceOnTheDevice) {
    enterHub();
    openOptions();
    bringIntoView(*all("fullDownload").at(0));
    tap("fullDownload/button");
    see("需要下載");
    {
        // The disk is full only as long as this object lives. The braces end it, and the retry
        // after them finds room.
        game::TestDisk full(1);
        tap("開始下載");
        see("儲存空間不足");
        wait(0.5);
        show("disk_full");
        tap("重試"); // nothing has changed
        wait(1);
        see("儲存空間不足");
    }
    tap("重試"); // he has made room
    awaitDownload();
    wait(1);
    tap("fullDownload/button");
    see("遊戲資料已是最新版本。");
    returnToHub();
    // Only the beginning is compared, since the number of such lines depends on how many downloads
    // met the full disk.
    EXPECT_TRUE(takeLog().starts_with("Disk full\n")); // by each download that was under way
}
}
