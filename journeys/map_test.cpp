// On the map of a war: it opens, is dragged and zoomed, a place is chosen, and the way leads back to the world.
#include "engine/device/preferences.h"
#include "engine/scene/graph.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/hub/map_camera.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/spot_large_component.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/common/web_view_manager.h"
#include "game/userdata/user_game.h"
#include "journeys/whole_client.h"

namespace journeys {
using Store = game::TerminalPramsManager;
struct WarMap : WholeClient {
    game::ScrTerminalMap& map() { return *game::TerminalSceneComponent::Instance()->TerminalMap(); }
    void waitForState(const std::string& state) {
        runUntil([&] { return map().mfGetMyFsmP()->state() == state; },
                 state + " instead of " + map().mfGetMyFsmP()->state());
        frames(30);
    }
    void enterWithAName() {
        enterHub();
        waitForWindow<game::UserNameEntryComponent>();
        game::UserGameMaster::getSelfUserGame()->name = "小燈";
        game::CommonUI::Instance()->CloseUserNameEntry();
        game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal);
        runUntil([] { return !game::MeridelSceneManager::isBusy(); }, "the end of the change");
        for (int32_t i = 0; i < 40 && !isListOpen(); ++i) {
            frames(30);
            if (game::CommonUI::Instance()->IsActive_NotifiDialog())
                game::CommonUI::Instance()->SelectNotificationDialog(true);
            if (game::WebViewManager::IsBusy()) game::WebViewManager::Instance()->Close();
        }
        ASSERT_TRUE(isListOpen());
    }
    static game::ScrTerminalListTop& list() { return *game::TerminalSceneComponent::Instance()->TerminalList(); }
    static bool isListOpen() {
        using Boards = game::QuestBoardListViewManager;
        return game::TerminalSceneComponent::Instance() &&
               list().GetQuestBoardListViewManager()->GetInitMode() == Boards::InitMode::INPUT;
    }
    void openMap(int32_t warId) {
        auto rows = list().GetQuestBoardListViewManager()->ObjectList();
        auto chapter = std::ranges::find_if(rows, [=](auto row) {
            auto item = row->GetItem();
            auto board = item && item->quest_info ? item->quest_info->AreaBoardInfo() : nullptr;
            return board && board->warId == warId;
        });
        ASSERT_NE(chapter, rows.end());
        (*chapter)->OnClick();
        waitForState("Map Touch Enable");
    }
};

TEST_F(WarMap, APlaceIsChosenAndLeft) {
    enterWithAName();
    openMap(100);
    show("map");
    auto place = map().GetSpotGameObject(10001);
    ASSERT_TRUE(place && place->isShown());
    EXPECT_EQ(place->child("Spot_Player") != nullptr, true);

    Finger().tap(*place); // as a player does it
    waitForState("Map Touch Disable");
    runUntil(isListOpen, "the place's quests");
    show("place");
    EXPECT_EQ(list().mapQuests().size(), 1u);
    EXPECT_EQ(Store::SpotId, 10001);
    EXPECT_EQ(map().spotLargeComponent->GetState(), game::SpotLargeComponent::STATE::LARGE_MAIN);

    list().cbfTitleInfoBtnBack_Click(true);
    waitForState("Map Touch Enable");
    EXPECT_FALSE(map().GetSpotMaskObj()->isActive());
    map().mapCamera->Zoom().StartAutoZoom(9, 0.3f, game::Easing::TYPE::LINER, {});
    frames(30);
    show("whole map");

    list().cbfTitleInfoBtnBack_Click(true);
    waitForState("World");
    runUntil(isListOpen, "the chapters");
    EXPECT_FALSE(map().getDispRoot()->isActive());
    show("world");
}

TEST_F(WarMap, AllPlacesOfAChapterThatIsNearlyDone) {
    enterWithAName();
    std::string played;
    for (int32_t quest = 1000001; quest <= 1000006; ++quest)
        played += (played.empty() ? "" : ",") +
                  game::formatText(R"({{"userId":{0},"questId":{1},"clearNum":1,"challengeNum":1,"questPhase":9}})",
                                   game::userId(), quest);
    game::DataManager::updateJsonData(json::parse(R"({"replaced":{"userQuest":[)" + played + "]}}"));
    bool isBuilt = false;
    map().run(game::QuestTree::Instance().Init([&] { isBuilt = true; }));
    runUntil([&] { return isBuilt; }, "the quest tree");
    openMap(100);
    map().mapCamera->Zoom().StartAutoZoom(1.7f, 0.1f, game::Easing::TYPE::LINER, {});
    map().mapCamera->Scrl().StartAutoMove({}, 0.1f, game::Easing::TYPE::LINER, {});
    show("chapter");
    for (int32_t place : {10001, 10004, 10007})
        EXPECT_TRUE(map().GetSpotGameObject(place)->localScale().x == 1) << place;
    EXPECT_EQ(map().rootRoadP->children().size(), 8u);
}

TEST_F(WarMap, BackFromAQuestThePlaceIsOpenAgain) {
    enterWithAName();
    openMap(100);
    Finger().tap(*map().GetSpotGameObject(10001));
    runUntil(isListOpen, "the place's quests");
    Store::IsAutoResume = true; // as a battle's end leaves it
    Store::QuestId = 1000001;
    game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal,
                                                      game::MeridelSceneManager::FadeType::BLACK);
    runUntil([] { return !game::MeridelSceneManager::isBusy(); }, "the end of the change");
    waitForState("Map Touch Disable");
    runUntil(isListOpen, "the place's quests");
    show("back");
    EXPECT_FALSE(game::CommonUI::Instance()->maskFadeIsDisp());
    EXPECT_FALSE(Store::IsAuto());
    EXPECT_EQ(list().mapQuests().size(), 1u);
}

TEST_F(WarMap, BackOnTheMapWhatAQuestChangedIsShown) {
    enterWithAName();
    openMap(100);
    game::DataManager::updateJsonData(json::parse(
        R"({"replaced":{"mstQuestPhaseDetail":[{"questId":1000002,"phase":1,"afterActionVals":["112","10002","510","10002"]}]}})"));
    Preferences::plain().setText("afterActionBk", "1000002,0,False,True"); // as a battle's end keeps it
    Store::IsAutoResume = true;
    Store::SpotId = -1;
    game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal,
                                                      game::MeridelSceneManager::FadeType::BLACK);
    runUntil([] { return !game::MeridelSceneManager::isBusy(); }, "the end of the change");
    waitForState("Map Touch Enable");
    runUntil([&] { return !Preferences::plain().has("afterActionBk"); }, "the end of the steps");
    show("after a quest");
    EXPECT_FALSE(game::CommonUI::Instance()->maskFadeIsDisp());
    ASSERT_TRUE(map().GetSpotGameObject(10002));
    EXPECT_EQ(map().GetSpotGameObject(10002)->localScale().x, 1);
    EXPECT_TRUE(map().GetSpotGameObject(10002)->child("Spot_Player"));
}
}
