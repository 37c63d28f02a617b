// The hub without a server: steps on the map, what a quest earned, notices and the opening tutorial.
#include "engine/device/preferences.h"
#include "game/assets/test_storage.h"
#include "game/common/tutorial_flag.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/quest_reward_actions.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/net/network_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_confirm_dialog.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/test_player.h"

using namespace game;
using STATE = TerminalSceneComponent::STATE;

namespace {
// The scene has a single place, Spot_05, empty roots for roads and gimmicks, and no map camera.
// Steps that name another place or need the camera therefore have nothing to work on, which some
// tests rely on.
struct HubScene : HubTest, TestPlayer {
    GameObject& terminal = world().addRoot(&buildTree(readLayout(R"(TerminalSceneComponent
  List ScrTerminalListTop
  Map ScrTerminalMap
  QuestAfterAction mSpotRoot=Spots mRoadRoot=Roads mGimmickRoot=Gimmicks mMapCamera=none
  Spots
    Spot_05 SrcSpotBasePrefab
  Roads
  Gimmicks
)",
                                                                 "TerminalScene"),
                                                      "TerminalScene"));
    TerminalSceneComponent& root = *terminal.get<TerminalSceneComponent>();
    QuestAfterAction& actions = *QuestAfterAction::Instance();
    SrcSpotBasePrefab& spot = *terminal.getBelow<SrcSpotBasePrefab>();

    HubScene() {
        root.beginInitialize();
        NetworkManager::setServerTime(1'700'000'000);
        // The place starts with a fresh SpotInfo, whose display type is what the tests read to see
        // whether a step has reached it.
        spot.SetMapCtrl_SpotInfo(make<MapControl::SpotInfo>());
        actions.Init();
        takeLog();
    }
    // The steps that quest 100 brings when its first phase is cleared.
    void steps(const std::string& vals) {
        rows(R"("mstQuestPhaseDetail":[{"questId":100,"phase":1,"afterActionVals":[)" + vals + "]}]");
        // Set to false first, so that a true found afterwards can only have come from the kept
        // text.
        TerminalPramsManager::IsPhaseClear = false;
        // The text kept from the battle begins with the quest's id, 100, which is how the steps of
        // the row above are found. It has to be in place before Init and CreateCommandBuf run.
        engine::Preferences::plain().setText("afterActionBk", "100,0,True,True");
        actions.Init();
        actions.CreateCommandBuf(false);
    }
    // The kept text stands for steps not yet played to their end. It goes away when they are done
    // or turn out to be unusable.
    static bool isKept() { return engine::Preferences::plain().has("afterActionBk"); }
};
}

TEST_F(HubScene, StepsOnTheMapRunInTheirOrderAndOnce) {
    using Type = QuestAfterAction::COMMAND_TYPE;
    // The values come in pairs, a step's number and then its argument, so these eight make four
    // steps.
    steps(R"("112","5","900","500","600","7","100","5")"); // the place appears, a pause, words, it goes
    EXPECT_EQ(TerminalPramsManager::QuestId, 100);         // as kept when the battle ended
    EXPECT_TRUE(TerminalPramsManager::IsPhaseClear && TerminalPramsManager::IsAutoResume);
    EXPECT_TRUE(actions.IsExistCommand(Type::SPOT, 5) && actions.IsExistSpotReveal(5));
    EXPECT_EQ(actions.ActionMapTargetId, 5);

    // The name of the callback depends on whether there are steps at all. Without any, "" would be
    // noted and the check for "ended" below would fail.
    actions.Play(say(actions.IsActiveCommand() ? "ended" : ""));
    using Disp = MapControl::SpotInfo::DispType;
    // The first step takes effect at once, and then the pause of 500 milliseconds runs. At 0.4
    // seconds the place is visible but no words are; at 0.9 the dialog is open.
    frames(0.4);
    EXPECT_EQ(spot.GetMapCtrl_SpotInfo()->GetDispType(), Disp::Normal);
    EXPECT_FALSE(hub.IsActive_NotifiDialog());
    frames(0.5);
    EXPECT_TRUE(hub.IsActive_NotifiDialog());
    EXPECT_TRUE(isKept()); // a game that ends here shows them again
    // The words hold up the steps until they are answered. Only then does the last step run and
    // take the place away.
    hub.SelectNotificationDialog(true);
    frames(1);
    EXPECT_EQ(spot.GetMapCtrl_SpotInfo()->GetDispType(), Disp::None);
    EXPECT_EQ(took(), Lines{"ended"});
    EXPECT_FALSE(actions.IsActiveCommand() || actions.IsPlaying() || isKept());
}

TEST_F(HubScene, DamagedStepsAreNone) {
    // Nothing at all, a number without its argument, a whole pair followed by half of one, and a
    // number that cannot be read. In the third case the good pair is not played either: the steps
    // are taken together or not at all.
    for (auto vals : {"", R"("112")", R"("112","5","900")", R"("a place","5")"}) {
        steps(vals);
        EXPECT_FALSE(actions.IsActiveCommand() || isKept()) << vals;
        actions.Play(say(vals));
        // No frame runs between Play and this check. With nothing to play the callback must still
        // come, or whoever waits for it would be stuck.
        EXPECT_EQ(took(), Lines{vals}); // at once
    }
    takeLog();
}

TEST_F(HubScene, AStepWithoutItsTargetIsPassedOver) {
    steps(R"("102","6","303","1,2","520","0","112","5")"); // an unknown place, too few numbers, a fade
    EXPECT_TRUE(actions.HasFadeCommand());
    actions.Play(say("ended"));
    frames(2);
    EXPECT_EQ(took(), Lines{"ended"});
    // Place 5 is the target of the last pair, so its being visible shows that the ones before were
    // passed over without ending the sequence.
    EXPECT_EQ(spot.GetMapCtrl_SpotInfo()->GetDispType(), MapControl::SpotInfo::DispType::Normal);
    takeLog();
}

TEST_F(HubScene, AFailingStepDoesNotStopTheOthers) {
    steps(R"("304","1,500","112","5")"); // there is no camera
    actions.Play(say("ended"));
    frames(1);
    EXPECT_EQ(took(), Lines{"ended"});
    // The failure stays within its own step, but the log names the step's number, so that a bad
    // row can be found.
    EXPECT_NE(takeLog().find("304"), std::string::npos);
}

TEST_F(HubScene, ANewPlayerIsLedFromStepToStep) {
    rows(R"("mstConstant":[{"name":"TUTORIAL_QUEST_ID1","value":1},{"name":"TUTORIAL_QUEST_ID2","value":2},
                           {"name":"TUTORIAL_QUEST_ID3","value":3},{"name":"TUTORIAL_QUEST_ID4","value":4}])");
    // Each case is a player's state and where it must lead. With quests 1 to 3 cleared the kept
    // progress decides: 0 points at the menu, 1 and 2 go on by themselves, and 3 points at the
    // fourth quest's place.
    struct {
        std::vector<int32_t> cleared;
        int32_t progress;
        bool hasSummoned, goesOn; // to a quest or another scene
        STATE arrow;
    } cases[] = {{{}, 0, false, true, STATE::NORMAL},
                 {{1}, 0, false, false, STATE::TUTORIAL1_SPOT_ARROW},
                 {{1, 2}, 0, false, false, STATE::TUTORIAL2_SPOT_ARROW},
                 {{1, 2, 3}, 0, false, false, STATE::TUTORIAL3_MENU_ARROW},
                 {{1, 2, 3}, 1, false, true, STATE::NORMAL},
                 {{1, 2, 3}, 2, true, true, STATE::NORMAL},
                 {{1, 2, 3}, 3, true, false, STATE::TUTORIAL4_SPOT_ARROW},
                 {{1, 2, 3, 4}, 3, true, false, STATE::TUTORIAL5_MENU_ARROW}};
    for (auto& each : cases) {
        std::string played;
        for (auto id : each.cleared)
            played += (played.empty() ? "" : ",") +
                      (R"({"userId":100,"clearNum":1,"questPhase":1,"questId":)" + std::to_string(id) + "}");
        rows(R"("userQuest":[)" + played + R"(],"userGame":[{"userId":100}])");
        if (each.hasSummoned) TutorialFlag::Set(TutorialFlag::Id::TUTORIAL_LABEL_STONE_GACHA);
        // Cleared before it is set, so that a progress of 0 means none kept and not the one left
        // by the case before.
        TutorialFlag::ClearProgress();
        if (each.progress > 0) TutorialFlag::SetProgress(each.progress);
        // The case before may have left one of the arrow states behind, and the check has to start
        // from the normal one.
        root.SetState(STATE::NORMAL);
        EXPECT_EQ(root.CheckTutorial(), each.goesOn) << played;
        // True means that the hub is already on its way elsewhere, so there is no arrow to play.
        // Only on false is PlayTutorial called, and it sets the state.
        if (each.goesOn) continue;
        root.PlayTutorial();
        EXPECT_EQ(root.GetState(), each.arrow) << played;
        EXPECT_TRUE(root.IsTutorialActive());
    }
    EXPECT_EQ(TerminalPramsManager::DispState, TerminalPramsManager::eDispState::Map);

    // The menu's button and then the enhancements: each tap leads on once its arrow has closed.
    MainMenuBar::setMainMenuBar(MainMenuBar::Kind::TERMINAL, 32);
    frames(1);
    // This goes on from the last case in the table, which left the hub in TUTORIAL5_MENU_ARROW.
    finger.tap(*world().findObject("menuButton"));
    frames(1.5);
    EXPECT_EQ(root.GetState(), STATE::TUTORIAL5_COMBINE_ARROW);
    takeLog();
}
TEST_F(HubScene, NobodyIsLedByTheGuideOfAHubThatIsGone) {
    MainMenuBar::setMainMenuBar(MainMenuBar::Kind::TERMINAL, 32);
    // The guide is waiting for a tap on the menu when its hub goes. The bar set up afterwards must
    // not call back into the destroyed scene.
    root.SetState(STATE::TUTORIAL3_MENU_ARROW);
    hub.Reboot(); // another player signs in
    destroy(&terminal);
    frames(0.1);
    MainMenuBar::setMainMenuBar(MainMenuBar::Kind::TERMINAL, 32);
    auto& bar = *MainMenuBarBase::Instance();
    // The first tap opens the bar and the second closes it, so the button does its ordinary work
    // and is not held by the old guide.
    for (bool isOpen : {true, false}) {
        finger.tap(*bar.menuButton);
        frames(1);
        EXPECT_EQ(bar.isOpen(), isOpen);
    }
}

TEST_F(HubScene, AClearFindsWhatItHasStrengthened) {
    // Quest 100 is the one cleared. Skill 12 asks for its first phase, 22 for the whole quest and
    // 32 for another quest. Skill 41 has its condition in a release row that asks for 1, while the
    // release row of servant 3 asks for 2 and is not met.
    rows(R"("mstSvtSkill":[{"svtId":1,"num":1,"priority":2,"skillId":12,"condQuestId":100,"condQuestPhase":1},
                           {"svtId":2,"num":1,"priority":2,"skillId":22,"condQuestId":100},
                           {"svtId":3,"num":1,"priority":2,"skillId":32,"condQuestId":101},
                           {"svtId":4,"num":1,"priority":1,"skillId":41}],
            "mstSvtSkillRelease":[{"svtId":4,"num":1,"priority":1,"condType":46,"condTargetId":100,"condNum":1},
                                  {"svtId":3,"num":1,"priority":2,"condType":46,"condTargetId":100,"condNum":2}],
            "mstSvtTreasureDevice":[{"svtId":1,"num":1,"priority":1,"treasureDeviceId":11,"condQuestId":100},
                                    {"svtId":1,"num":1,"priority":2,"treasureDeviceId":12,"condQuestId":100},
                                    {"svtId":2,"num":1,"priority":1,"treasureDeviceId":21,"condQuestId":100,"flag":8}])");
    TerminalPramsManager::QuestId = 100;
    // Phases are counted from zero here, so 0 belongs to the rows that ask for phase 1.
    TerminalPramsManager::PhaseCnt = 0;
    auto found = [&](bool isPhase, bool isQuest) {
        TerminalPramsManager::IsPhaseClear = isPhase;
        TerminalPramsManager::IsQuestClear = isQuest;
        root.TerminalList()->StartWarClearAction();
        // The effects come one after the other and there may be none at the moment, hence the test
        // for null in each round. The fixed number of rounds ends the wait even if an effect never
        // closes.
        for (int32_t i = 0; i < 300; ++i) { // he sees each and taps it away
            if (hub.combineResEffectComp) hub.combineResEffectComp->clickNext();
            frames(1);
        }
        std::string ids;
        for (auto& skill : orEmpty(TerminalPramsManager::mQuestClearReward_Skill))
            ids += std::to_string(skill->skillId) + " ";
        // Devices get a "d" in front, so that device 12 cannot be taken for skill 12.
        for (auto& device : orEmpty(TerminalPramsManager::mQuestClearReward_Treasure))
            ids += "d" + std::to_string(device->treasureDeviceId) + " ";
        return ids;
    };
    EXPECT_EQ(found(false, false), "");
    // A cleared phase is enough for 12 and 41. Skill 22 names no phase and waits for the whole
    // quest, as the devices do.
    EXPECT_EQ(found(true, false), "12 41 ");
    // Devices 11 and 12 belong to the same servant and number, and only the one of higher priority
    // is told of. Device 21 is left out for its flag.
    EXPECT_EQ(found(true, true), "12 22 41 d12 "); // the newest version; no secret one
    takeLog();
}

TEST_F(HubScene, MessagesWaitForTheNextVisit) {
    auto& list = *root.TerminalList();
    list.SetMaterialAddSvts(1, "first");
    list.SetMaterialAddSvts(2, "second");
    list.ShowTerminalMessagesDialogue(say("all read"));
    frames();
    // Showing the messages is not enough: the callback waits until the last one has been closed.
    EXPECT_EQ(took(), Lines{});
    auto& kept = engine::Preferences::sealed();
    // The messages are already in storage with a count of 0 while the first is still open, so a
    // game that ends here can show them again.
    EXPECT_NE(kept.getText("terminalDialogMessages").find(R"("TargetId":1,"Message":"first","MessageCnt":0)"),
              std::string::npos);
    // One tap for each message, as closing the first brings up the second.
    for (int i = 0; i < 2; ++i) {
        tap(*hub.commonConfirmDialog, "Window/CancelButton");
        frames(1);
    }
    EXPECT_EQ(took(), Lines{"all read"});
    // Read again from storage, so that the check is about what was saved and not about what is in
    // memory.
    kept.reread();
    EXPECT_FALSE(kept.has("terminalDialogMessages"));
}

TEST_F(HubScene, DailyPointsAreDueOnceAfterEachReset) {
    rows(R"("mstEventDetail":[{"eventId":7,"flag":134217728},{"eventId":8}])"); // 7 gives them
    BalanceConfig::EventDailyPointResetAt = 5;
    // The division cuts the clock down to midnight UTC, 1,699,920,000. Taking off eight hours
    // gives 1,699,891,200, which is midnight for a clock eight hours ahead of UTC.
    constexpr int64_t Day = 86400, Midnight = 1'700'000'000 / Day * Day - 8 * 3600; // by the server's clock
    auto at = [](int32_t day, int32_t hour, int32_t minute) {
        return Midnight + day * Day + hour * 3600 + minute * 60;
    };
    // Points are due when the last time is not later than the latest reset, which is at 5:00. At
    // 4:00 on day 1 that reset is still day 0's, so points taken at 5:01 on day 0 are not due
    // again. At 5:00 sharp the new reset counts, and they are.
    struct {
        int64_t last, now;
        bool isDue;
    } cases[] = {{0, at(1, 12, 0), true},
                 {at(0, 4, 59), at(1, 5, 0), true},
                 {at(1, 5, 0), at(1, 23, 59), true}, // taken at the very reset: counts as before it
                 {at(1, 5, 1), at(1, 23, 59), false},
                 {at(0, 5, 1), at(1, 4, 0), false}, // yesterday's day goes on
                 {at(0, 5, 1), at(1, 5, 0), true}};
    TerminalPramsManager::EventDailyPointEventId = 7;
    for (auto& each : cases) {
        NetworkManager::setServerTime(each.now);
        TerminalPramsManager::BeforeTimeEventDailyPoint = each.last;
        EXPECT_EQ(TerminalSceneComponent::CheckEventDailyPoint(7), each.isDue) << each.last - Midnight;
    }
    // The times are still those of the last case, in which event 7 was due, so the refusal comes
    // from the event and not from the clock.
    EXPECT_FALSE(TerminalSceneComponent::CheckEventDailyPoint(8));
}

TEST_F(HubScene, TokensHaveTheirPictures) {
    EXPECT_EQ(QuestRewardTokenAction::imageOf(80285026), 94047726);
    // The next token's picture is two numbers on, not one, so a picture cannot be worked out by
    // adding a fixed distance to the token.
    EXPECT_EQ(QuestRewardTokenAction::imageOf(80285027), 94047728); // one number is another picture's
}

// ---- the globe
struct HastyHub : TerminalSceneComponent { // its start costs the globe
    using TerminalSceneComponent::beginStartUp;
    // Destroyed at once and not at the end of the frame, so the globe is already gone when the hub
    // goes on after its start.
    void beginStartUp(const Ref<Record>&) override { destroyNow(EarthCoreObj()); }
    COMPONENT(HastyHub)
};
FIELDS(HastyHub)
struct Globe : StorageTest {};
TEST_F(Globe, ALostOneIsBuiltAnewWhenTheServerSaysSo) {
    // The bundle is published before setUp, so that the storage already offers it when a hub wants
    // to build a new globe.
    publish("Terminal/EarthCore/01", bundleOf({{"CorePrefab.template.txt", "CorePrefab BaseCore\n"}}));
    setUp();
    using Flag = DataManager::ServerControlFlag;
    // The first round has no flag and the globe stays lost; the second has the flag and a new one
    // must be there.
    for (auto flag : {Flag(), Flag::TYPE_OPEN_PROJECT_CHANGE_SCENE_ERROR}) {
        DataManager::serverControlFlag(int32_t(flag));
        auto layout = "HastyHub\n  Manager MeridelSceneManager\n  List ScrTerminalListTop\n  Map ScrTerminalMap\n";
        auto& scene = world().addRoot(&buildTree(readLayout(layout, "TerminalScene"), "TerminalScene"));
        scene.get<HastyHub>()->beginInitialize();
        // A new globe comes out of a bundle that has to load first. Looking any earlier would find
        // none in either round.
        runUntil([] { return !AssetManager::LoadIsBusy(); });
        EXPECT_EQ(scene.get<HastyHub>()->EarthCoreObj() != nullptr, flag != Flag());
        destroy(&scene);
        // One frame lets the destroyed scene go before the next round builds another hub.
        world().frame(0.1);
    }
    takeLog();
}
