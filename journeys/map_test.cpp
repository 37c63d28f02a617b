// On the map of a war: it opens, is dragged and zoomed, a place is chosen, and the way leads back to the world.
#include "engine/scene/graph.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/common/tutorial_flag.h"
#include "game/hub/map_camera.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/spot_large_component.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/userdata/user_game.h"
#include "journeys/journey.h"

namespace journeys {
using Store = game::TerminalPramsManager;
struct WarMap : Journey {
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
        runUntil(
            [] {
                auto hub = game::TerminalSceneComponent::Instance();
                return hub && hub->IsTerminalListAreaWait();
            },
            "the hub");
        for (int32_t i = 0; i < 10; ++i) {
            frames(30);
            if (game::CommonUI::Instance()->IsActive_NotifiDialog())
                game::CommonUI::Instance()->SelectNotificationDialog(true);
        }
    }
    void openMap(int32_t warId) {
        Store::WarId = warId;
        map().mfCallFsmEvent("evGo_Map");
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

    place->send("OnClick");
    waitForState("Quest Select");
    show("place");
    EXPECT_EQ(Store::SpotId, 10001);
    EXPECT_EQ(map().spotLargeComponent->GetState(), game::SpotLargeComponent::STATE::LARGE_MAIN);

    map().mfCallFsmEvent("evGoBack_Earth");
    waitForState("Map Touch Enable");
    EXPECT_FALSE(map().GetSpotMaskObj()->isActive());
    map().mapCamera->Zoom().StartAutoZoom(9, 0.3f, game::Easing::TYPE::LINER, {});
    frames(30);
    show("whole map");

    map().mfCallFsmEvent("evGoBack_Earth");
    waitForState("World");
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
}
