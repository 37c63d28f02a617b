// Developers try out what no button of the game leads to.
#include "engine/core/asked.h"
#include "engine/device/files.h"
#include "engine/view/debug_overlay.h"
#include "game/common/local_record.h"
#include "game/common/manager_config.h"
#include "game/common/settings.h"
#include "game/common/signed_in.h"
#include "game/debug/debug_panel_root_component.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/publisher/accounting_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "server/rules/wallet.h"

namespace journeys {
struct Desk : Journey {
    Desk() { engine::onAsked = nullptr; } // its tools try what might be there
    // Hides Journey::open, which has to be called by its full name where it is meant. A failed
    // ASSERT leaves only this function, and the journey itself goes on to its next step.
    static void open() { ASSERT_TRUE(game::MeridelSceneManager::transitionScene(game::SceneList::Type::DebugTest)); }
};
TEST_F(Desk, OpensWhatNoButtonOfTheGameLeadsTo) {
    enterHub();
    // Takes exactly as many points as there are, so that none are left when the recovery is
    // opened.
    onServer([](server::Call& call) { server::payActionPoints(call, server::actionPoints(call)); });
    become([](server::Player&) {});
    open();
    see("UserId");
    wait(0.5);
    show("desk");
    tap("AP回復");
    wait(0.5);
    show("desk-recovery");
    tap("UserGameActRecoverMenu/cancelButton");
    wait(0.5);
    // The desk must take this tap again after the menu was cancelled. The second time the recovery
    // is carried out.
    tap("AP回復");
    wait(0.5);
    tap("UserGameActRecoverMenu/decideButton");
    wait(1);
    show("desk-recovered");
}
// Every entry that opens a window, and back to the desk.
TEST_F(Desk, OpensEachOfItsToolsAndIsThereAgain) {
    enterHub();
    open();
    for (auto tool :
         {"素材劇本", "網址劇本",   "檔案劇本",     "預設劇本", "背景",       "立繪",        "音效試聽", "音效檢查",
          "付款紀錄", "伺服器設定", "帳號",         "網頁",     "伺服器時間", "語音次數",    "奧義測試", "表情",
          "對話特效", "名字輸入",   "直接開始戰鬥", "橫幅圖示", "記憶體用量", "使用中的素材"}) {
        tap(tool);
        wait(1);
        show(std::string("desk-") + tool);
        tap("closeButton");
        // The next window has a button of the same name. If this one were still closing, the next
        // round could tap the wrong one.
        seeNoMore("closeButton");
    }
}
TEST_F(Desk, SetsTheTimeThatItShows) {
    // The zone is set before the game starts, and tzset makes the C library take it over, so the
    // local time doesn't depend on the machine that runs the test.
    setenv("TZ", "Asia/Taipei", 1);
    tzset();
    enterHub();
    open();
    tap("伺服器時間");
    tap("套用到下次連線");
    seeNoMore("套用到下次連線");
    // The two clocks are read one after the other, so they may lie up to 120 apart instead of
    // having to be equal.
    EXPECT_NEAR(double(game::serverTime()), double(server.look([](server::World& world) { return world.now(); })), 120);
}
TEST_F(Desk, KeepsMemoryAssetsAndSoundsOnTheScreen) {
    enterHub();
    open();
    for (auto kept : {"記憶體", "素材", "聲音"}) {
        // Waits a little before it asks, so that a switch just turned has had frames in which to
        // take effect.
        auto isSeen = [this] {
            wait(0.1);
            return engine::DebugOverlay::isSeen();
        };
        // The same steps turn a display on and off again, so it is called twice for each of the
        // three. Each round thus begins with an empty screen, which the first check in it
        // confirms.
        auto turn = [&] {
            tap("記憶體用量");
            tap(std::string("常駐顯示\n") + kept);
            tap("closeButton");
            seeNoMore("closeButton");
        };
        EXPECT_FALSE(isSeen()) << kept;
        turn();
        EXPECT_TRUE(isSeen()) << kept;
        show(std::string("desk-kept-") + kept);
        turn();
    }
    EXPECT_FALSE(engine::DebugOverlay::isSeen());
}
TEST_F(Desk, PlaysAnyStoryAndShowsWhatItIsMadeOf) {
    enterHub();
    open();
    tap("素材劇本");
    tap("01");
    wait(0.5);
    show("desk-stories");
    tap("0100000110");
    skipStory();
    tap("closeButton");
    tap("closeButton");

    tap("背景");
    tap("back10000");
    tap("next");
    wait(1);
    show("desk-background");
    tap("leave");
    tap("closeButton");

    tap("立繪");
    tap("lineInput");
    // What is typed is the beginning of 1003000, the entry tapped next.
    type("1003");
    tap("1003000");
    tap("faceForward");
    wait(1);
    show("desk-figure");
    pressBack();
    tap("closeButton");
}
TEST_F(Desk, TriesAStoryThatLiesOnAServer) {
    enterHub();
    open();
    tap("網址劇本");
    // Several inputs can bear this name, and the address is the first of them.
    tap([this] { return all("mValInput").at(0); }, "the address");
    type(server.address() + "/web");
    tap("列出分歧");
    drag({0, -100}, {0, 150});
    tap("從清單選擇");
    hold("rehearsal.txt");
    see("[0009] [masterBranch his hers]");
    show("desk-text");
    tap("從頭播放");
    tap("[0009] masterBranch"); // the player is a woman now
    show("desk-branches");
    tap("播放");
    see("排練開始。");
    wait(0.5); // a tap as the last letter appears doesn't turn the page
    tapAt({0, -200});
    // This line is spoken only if the branch chosen in the list has reached the story that plays.
    see("女主角在場。");
    wait(0.5);
    tapAt({0, -200});
    tap("closeButton");
    tap("closeButton");
    see("素材劇本");
}
TEST_F(Desk, TellsWhatIsWrongWithAStoryAndGoesOn) {
    enterHub();
    open();
    tap("檔案劇本");
    drag({0, 100}, {0, -200});
    // No folder for stories has been set yet. The entry must answer with a warning that can be
    // closed, after which the desk is usable again.
    tap("播放");
    see("not find directory []");
    tap("warningDialog/CloseButton");
    tap("closeButton");

    auto folder = files::dataFolder() / "stories";
    // Two files of one name: the single line of the .org is what the text view shows as [0001],
    // not the lines of the .txt. Both must lie there before the setting leads to their folder.
    files::write(folder / "DefaultScript.txt", "[flag a]\n[end]\n");
    files::write(folder / "DefaultScript.org", "// as it was written\n");
    game::settings::set("debug.scriptFolder", folder.string());
    tap("預設劇本");
    drag({0, 100}, {0, -200});
    tap("查看文字");
    see("[0001] // as it was written");
    tap("closeButton");
    tap("播放");
    see("Play Script Error");
    wait(0.5);
    show("desk-story-error");
    tap("errorDialog/CloseButton");
    tap("closeButton");
    see("素材劇本");
}
TEST_F(Desk, HasAShortWayToPartiesAndOutfits) {
    enterHub();
    // The number is greater than an int32_t can hold, 4093640694 against 2147483647, and would
    // turn negative without the wider type.
    become(
        [](server::Player& player) { player.edit("userGame").set("tutorial1", int64_t(0xF3FFFFF6)); }); // a first visit
    open();
    tap("編成捷徑");
    see("從這裡可以安排裝束與隊伍");
    wait(0.5);
    show("desk-organization");
    tapAt({0, 0});
    std::pair<const char*, const char*> ways[] = {
        {"裝束", "MasterFormationScene"}, {"隊伍編成", "PartyOrganizationScene"}, {"夥伴一覽", "ServantListScene"}};
    for (auto& [entry, scene] : ways) {
        // Stands at the head of the loop because it serves twice: for the first arrival from the
        // desk and for each return from the scene before. The last return is awaited below the
        // loop.
        waitForScene("OrganizationScene");
        wait(0.5);
        // The hint belongs to the first visit. Once tapped away it must stay away, also after
        // coming back from another scene.
        EXPECT_FALSE(sees("從這裡可以安排裝束與隊伍"));
        tap(entry);
        waitForScene(scene);
        tap("TitleInfo/backBtn");
    }
    waitForScene("OrganizationScene");
    tap("TitleInfo/backBtn");
    waitForScene("TerminalScene");
}
TEST_F(Desk, IsWhereTheGameBeginsForScripts) {
    // Has to be set before the game is opened, as it decides which scene comes first.
    game::ManagerConfig::ServerDefaultType = "SCRIPT";
    Journey::open();
    waitForScene("DebugTestScene");
    tap("劇本工具");
    see("全部工具");
    wait(0.3);
    show("desk-scripts-only");
    tap("全部工具");
    tap("結束遊戲");
    wait(0.5);
    show("desk-exit");
    tap("CommonConfirmDialog/CancelButton");
    seeNoMore("CommonConfirmDialog");
    // The value is static and would outlive this journey. It is put back before the restart, which
    // then leads to the title as usual.
    game::ManagerConfig::ServerDefaultType = "GAME_SERVER";
    tap("重新開始");
    waitForScene("TitleScene");
}
TEST_F(Desk, IsWhereDevelopersBeginWithASetting) {
    enterHub();
    // Written before the restart, because it is the next start that goes by it. It is taken back
    // as soon as the desk has appeared, so that later starts lead to the hub.
    game::settings::set("debug.startsAtDesk", true);
    restart();
    tap("TitleScene/tapArea");
    waitForScene("DebugTestScene");
    see("UserId");
    game::settings::set("debug.startsAtDesk", false);
    tap("大廳");
    waitForScene("TerminalScene");
}
TEST_F(Desk, ChoosesTheServerAndTheAccount) {
    enterHub();
    open();
    auto field = [&](size_t row) {
        // Gives nothing while the form has fewer fields than asked for. Row 2, for example, needs
        // at least three of them.
        tap([=, this] { return all("mValInput").size() > row ? all("mValInput")[row] : nullptr; }, "a field");
    };
    auto confirm = [&] {
        see("完成。");
        tap("NotificationDialog/OkBtn");
    };
    tap("伺服器設定");
    tap("minus"); // the last kind
    wait(0.3);
    show("desk-server");
    tap("連線並套用");
    confirm();

    tap("帳號");
    tap("改為新帳號");
    field(0);
    type("晨星");
    // The two fields below the name get the same input.
    for (size_t row : {1, 2}) {
        field(row);
        type("2");
    }
    tap("決定");
    // The warning comes between the decision and the message that all is done, so it has to be
    // closed before confirm can see that message.
    tap("warningDialog/CloseButton"); // he has one
    confirm();
    EXPECT_TRUE(sees("UserId"));
}
TEST_F(Desk, ClearsWhatTheDeviceKeepsAndBeginsAnew) {
    enterHub();
    open();
    // The order matters: what clears everything comes last, since after it the others would have
    // nothing left to clear.
    for (auto what :
         {"完成教學", "啟用通知服務", "停用通知服務", "清除素材", "清除資料表", "清除玩家資料", "清除全部資料"}) {
        tap(what);
        see("完成。");
        tap("NotificationDialog/OkBtn");
    }
    tap("重新開始");
    waitForScene("TitleScene");
}
TEST_F(Desk, PlaysAndChecksSounds) {
    enterHub();
    open();
    tap("音效試聽");
    tap("BGM_SUMMON_1");
    tap("Play");
    // The button changes its label while a sound plays. That it reads Play again is how the end of
    // the shorter sound is noticed further below.
    see("Stop");
    wait(1);
    show("desk-music");
    EXPECT_TRUE(game::SoundManager::isPlayBgm("BGM_SUMMON_1"));
    tap("closeButton");
    tap("SEテストに\n変更");
    tap("Battle");
    tap("Play");
    show("desk-sounds");
    tap("›");
    see("Play"); // it has ended
    tap("標記順序");
    tap("昇序");
    tap("closeButton");
    // Only the beginning of a name, with nothing after the underscore. No such sound exists, and
    // the player is told so instead of hearing nothing.
    tap("ChrVoice_");
    see("このアセットは存在しません。");
    tap("NotificationDialog/OkBtn");
    tap("closeButton");
    tap("音效檢查");
    tap("全部");
    // The check gets 20 seconds and its window is then closed, whether or not it has gone through
    // all sounds.
    wait(20);
    show("desk-check");
    tap("closeButton");
    see("音效檢查");
}
TEST_F(Desk, LosesAReportOfAPaymentWhichComesLater) {
    enterHub();
    open();
    // Written by hand, so that the list of payments has an entry before anything is bought. The 7
    // in the file's name returns below, filled up with zeros.
    game::LocalFile record; // as an older version has left it
    record << game::DidAviZerevEvoz::KbgKwhj3("paid\n330 TWD", false);
    files::write(game::AccountingManager::GetHistoryFileName(7), record.bytes());
    tap("付款紀錄");
    tap("payment00000000000000000007.dat");
    see("330 TWD");
    tap("closeButton");
    tap("下次回報遺失");
    // The mark shows that the switch is on. It has to be set before the purchase, whose report is
    // the one that gets lost.
    see("✓ 下次回報遺失");
    tap("closeButton");
    tap("大廳");
    tap("menuButton");
    tap("商店");
    tap("購買火種");
    wait(0.5);
    tap("16歲以上（新臺幣）");
    tap("CommonConfirmDialog/DecideButton");
    tap(pack(2));
    see("付款尚未完成。");
    show("desk-lost-report");
    // Nothing is bought a second time. The new start alone must find the open payment and hand
    // over what was paid for.
    restart();
    tap("TitleScene/tapArea");
    see("先前購買的火種已送達");
}
TEST_F(Desk, HasSampleScenes) {
    enterHub();
    open();
    tap("活動範例");
    see("Event Number 3");
    wait(3);
    show("sample-events");
    // Two steps to the left and one back, so that both arrows are used.
    for (auto button : {"lfBtn", "lfBtn", "rgBtn"}) {
        tap(button);
        wait(0.5);
        show("sample-events-" + std::string(button));
    }
    tap("返回");
    tap("素材範例");
    see("完成");
    wait(0.5);
    show("sample-assets");
    pressBack();
    tap("卡片範例");
    wait(7);
    show("sample-cards");
    auto face = [&](const char* place) { return find(std::string(place) + "/dispObject/cardImageTexture"); };
    EXPECT_FALSE(face("place1"));
    drag({-421, -150}, {-300, 90}); // the first of the list
    wait(0.5);
    EXPECT_TRUE(face("place1"));
    drag({-300, 90}, {-130, 90}); // they change places
    wait(0.5);
    // Whatever lies at x -130 is pulled away to 330, and after that place2 must show no face.
    drag({-130, 90}, {330, 90});
    wait(0.5);
    EXPECT_FALSE(face("place2"));
    show("sample-cards-dragged");
    tap("再來一次");
    wait(1);
    tap("返回");
    tap("召喚演出");
    wait(2);
    show("sample-summon");
    // Each tap leads the summoning on by a step, with up to 20 of them a second apart. If the menu
    // isn't back by then, the last line of the journey fails.
    for (int32_t i = 0; i < 20 && !canTouch("素材範例"); ++i) {
        tapAt({0, 0});
        wait(1);
    }
    see("素材範例");
}
// Who is chosen strikes in earnest, from both sides. The desk is there again afterwards, and when the developer has had
// enough before.
TEST_F(Desk, TriesATreasureDeviceFromBothSides) {
    enterHub();
    open();
    for (bool isGivenUp : {false, true}) {
        tap("奧義測試");
        tap("LimitCount:0");
        tap("100100:北境劍客");
        Fighter fighter(*this);
        // Made anew in each round, so that the strikes of the first don't count for the one that
        // is given up.
        std::set<bool> struck; // sides
        show("desk-device");
        if (isGivenUp)
            fighter.giveUp();
        else
            tap("attackButton/click");
        // Asked again and again while the battle runs, it also notes on which side the chosen
        // servant has lost HP. The battle is gone before the desk is back, hence the empty list in
        // its place.
        auto isBack = [&] {
            auto battle = world().find<game::BattleData>();
            for (auto& one : battle ? battle->getFieldServantList() : List<Ref<game::BattleServantData>>::empty())
                if (one->svtId == 100100 && one->getNowHp() < one->getMaxHp()) struck.insert(one->isEnemy);
            return canTouch("奧義測試");
        };
        waitUntil(isBack, "the desk", Line::current(), 60);
        // Hit once as an enemy and once as one of ours makes 2. A battle given up before the first
        // strike makes 0.
        EXPECT_EQ(struck.size(), isGivenUp ? 0u : 2u);
    }
    // A start after these battles must lead to the hub, not back into one of them.
    restart();
    tap("TitleScene/tapArea");
    waitForScene("TerminalScene");
}
// All that a battle's stage can show is shown, without a fault.
TEST_F(Desk, RehearsesTheWholeStage) {
    constexpr double LONGEST = 400;
    enterHub();
    open();
    tap("舞台排演");
    waitForScene("BattleDemoScene");
    see("動作 wait");
    show("desk-rehearsal");
    tap("動作 attack_a");
    wait(0.6);
    showNow("desk-rehearsal-attack");
    tap("DebugListWindow/tool0");
    // The button can't be touched while the rehearsal runs. Without this second the wait below
    // could find it still open from the tap and end at once.
    wait(1);
    waitUntil([&] { return canTouch("DebugListWindow/tool0"); }, "the end of the rehearsal", Line::current(), LONGEST);
    tap("DebugListWindow/closeButton");
    waitForScene("DebugTestScene");
}
TEST_F(Desk, BeginsABattleAtOnce) {
    enterHub();
    open();
    tap("直接開始戰鬥");
    tap("開始");
    Fighter fighter(*this);
    // Each call plays a turn, and the first that returns false means that the battle is over.
    while (fighter.strikes()) {
    }
}
TEST_F(Desk, GivesBattlesAPanelForDevelopers) {
    enterHub();
    open();
    tap("戰鬥除錯");
    tap("NotificationDialog/OkBtn");
    // The way from the desk to the hub: going back from the organization leads there, and the
    // battle is then reached as a player would reach it.
    tap("編成捷徑");
    tap("TitleInfo/backBtn");
    Hub hub(*this);
    hub.chooseBoard(100);
    hub.choosePlace(10001);
    hub.chooseQuest(1000001);
    hub.chooseSupport();
    tap("partyStartButton");
    skipStory();
    Fighter fighter(*this);
    // Both references point into the running battle and may be used only as long as it lasts.
    auto& data = *world().find<game::BattleData>();
    auto& first = *data.getPlayerServantList()[0];

    tap("除錯");
    wait(0.5);
    show("battle-debug");
    tap("我方奧義值全滿");
    EXPECT_GE(first.getNp(), 10000);
    tap("加上狀態 >>");
    tap("選擇狀態 >>");
    wait(0.5);
    show("battle-debug-states");
    tap("所有種類");
    tap("REGAIN_HP");
    wait(0.3);
    tap("117:每回合回復HP");
    // Counted beforehand, because he may carry states already. Only the one added here must make
    // the difference.
    auto before = first.BuffData()->getActiveList().size();
    drag({0, -150}, {0, 250});
    wait(0.5);
    show("battle-debug-state");
    tap("加上");
    EXPECT_EQ(first.BuffData()->getActiveList().size(), before + 1);
    tap("closeButton");
    tap("更換技能 >>");
    wait(0.5);
    show("battle-debug-skill");
    tap("更換");
    tap("closeButton");
    tap("我方夥伴 >>");
    tap("1 SvtID:");
    tap("攻擊力 9999999");
    tap("最大 HP 9999999");
    tap("套用");
    EXPECT_EQ(first.atk, 9999999);
    tap("closeButton");
    tap("closeButton");
    int32_t speed = 0;
    auto& panel = *world().find<game::DebugPanelRootComponent>();
    // Begins at 2 within 0 to 9, and a tap adds one. Speed starts at 0, so the 3 can only have
    // come through the callback.
    panel.setMenu("Speed", [&](int32_t chosen) { speed = chosen; }, 2, 0, 9);
    panel.setLog({"a line below"});
    panel.setMenu("Note", [&] {
        panel.openInputWindow([&](const std::string& input, bool submit) {
            panel.setLog({submit ? "noted " + input : "nothing to note"});
        });
    });
    drag({0, -150}, {0, 250});
    tap("其他 >>");
    see("a line below");
    tap("Speed[2]");
    see("Speed[3]");
    EXPECT_EQ(speed, 3);
    tap("Note");
    tap("mValInput");
    type("rain");
    tap("決定");
    see("noted rain");
    // Opened a second time to be closed without an answer. The callback runs then too, with submit
    // false, and writes the other line.
    tap("Note");
    tap("closeButton");
    see("nothing to note");
    tap("closeButton");
    tap("敵方全滅");
    tap("closeButton");
    // The HP set above as 9999999, now on the battle's own display with its separators.
    see("9,999,999"); // his HP
    while (fighter.strikes()) {
    }
    EXPECT_TRUE(fighter.isWon());
    show("battle-debug-won");
    // Static like the server's kind above: left on, it would give the panel to the battles of
    // later journeys too.
    game::ManagerConfig::UseBattleDebugCommand = false;
}
}
