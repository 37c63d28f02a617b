// A festival in the header: in the hub its way in and what the player has, on its map the guardian.
#include "game/event/title_info_control.h"
#include "game/event/title_info_super_boss.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/tables/map/war.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/userdata/user_game.h"
#include "journeys/journey.h"

namespace journeys {
// Follows a festival's header from the hub to the festival's map. enter() gets past the name
// window, reloads the hub and hands back the header once its event is set. The test keeps that
// reference, marks a quest as played, switches the header to the map's panels and then looks at
// the guardian and his health.
struct Festival : Journey {
    static constexpr int32_t EventId = 80001;
    game::TitleInfoControl& enter() {
        enterHub();
        waitForWindow<game::UserNameEntryComponent>();
        game::UserGameMaster::getSelfUserGame()->name = "小燈";
        game::CommonUI::Instance()->CloseUserNameEntry();
        game::MeridelSceneManager::transitionSceneRefresh(game::SceneList::Type::Terminal);
        // Yields null while there is no hub or its list isn't waiting yet, so runUntil can ask
        // during the reload without touching a header that isn't there.
        auto header = [] {
            auto hub = game::TerminalSceneComponent::Instance();
            return hub && hub->IsTerminalListAreaWait() ? hub->TitleInfo() : nullptr;
        };
        runUntil([&] { return header() && header()->isEventSetted(); }, "the festival");
        // Closes at most 20 notices, 30 frames apart: one that never went away would cost 600
        // frames and not hang the journey.
        for (int32_t i = 0; i < 20 && game::CommonUI::Instance()->IsActive_NotifiDialog(); ++i) {
            game::CommonUI::Instance()->SelectNotificationDialog(true);
            frames(30);
        }
        return *header();
    }
};

TEST_F(Festival, ShowsInTheHubAndOnItsMap) {
    auto& header = enter();
    EXPECT_EQ(header.GetActiveEventId(), EventId);
    EXPECT_TRUE(header.mEventItemEventBtn->isVisible());
    frames(60);
    show("festival-hub");
    frames(200); // the next panel
    show("festival-hub-2");

    // The player has been to the square and met him.
    auto quest = R"({"updated":{"userQuest":[{"questId":1000010,"questPhase":1,"challengeNum":1,"userId":)" +
                 std::to_string(game::userId()) + "}]}}";
    // Put into the client's data directly, without a battle, and before the header is told to set
    // up its map panels.
    game::DataManager::updateJsonData(json::parse(quest));
    game::TerminalSceneComponent::Instance()->TerminalMap()->SetDisp(true);
    auto war = game::DataManager::getMasterData<game::WarMaster>().getByEventId(EventId);
    bool isReady = false;
    // The panels are ready later: the callback sets isReady, and the guardian is looked for after
    // that.
    header.SetActiveEventInfo(war, game::TitleInfoControl::ScreenFlag::EVENT_MAP, [&] { isReady = true; });
    runUntil([&] { return isReady; }, "the map's panels");
    auto guardian = header.gameObject().getBelow<game::TitleInfoSuperBossStatusComponent>();
    ASSERT_TRUE(guardian);
    frames(90);
    EXPECT_TRUE(guardian->gameObject().isShown());
    show("festival-map");
    header.SetDispEventInfoGroup(1); // the player's things
    guardian->GetIconSprite()->gameObject().send("OnClick"); // shows his health
    frames(20);
    EXPECT_TRUE(header.gameObject().getBelow<game::TitleInfoSuperBossComponent>()->gameObject().isShown());
    show("festival-guardian");
}
}
