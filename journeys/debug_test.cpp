// Developers try out what no button of the game leads to.
#include "game/common/manager_config.h"
#include "game/scenes/meridel_scene_manager.h"
#include "journeys/journey.h"

namespace journeys {
struct Desk : Journey {
    static void open() { ASSERT_TRUE(game::MeridelSceneManager::transitionScene(game::SceneList::Type::DebugTest)); }
};
TEST_F(Desk, OpensWhatNoButtonOfTheGameLeadsTo) {
    enterHub();
    become([](server::Player& player) { player.edit("userGame").set("actRecoverAt", 4102444800); });
    open();
    see("UserId");
    wait(0.5);
    show("desk");
    tap("AP回復");
    wait(0.5);
    show("desk-recovery");
    tap("UserGameActRecoverMenu/cancelButton");
    wait(0.5);
    tap("AP回復");
    wait(0.5);
    tap("UserGameActRecoverMenu/decideButton");
    wait(1);
    show("desk-recovered");
}
TEST_F(Desk, HasAShortWayToPartiesAndOutfits) {
    enterHub();
    open();
    tap("編成捷徑");
    std::pair<const char*, const char*> ways[] = {
        {"裝束", "MasterFormationScene"}, {"隊伍編成", "PartyOrganizationScene"}, {"夥伴一覽", "ServantListScene"}};
    for (auto& [entry, scene] : ways) {
        waitForScene("OrganizationScene");
        tap(entry);
        waitForScene(scene);
        tap("TitleInfo/backBtn");
    }
    waitForScene("OrganizationScene");
    tap("TitleInfo/backBtn");
    waitForScene("TerminalScene");
}
TEST_F(Desk, IsWhereTheGameBeginsForScripts) {
    game::ManagerConfig::ServerDefaultType = "SCRIPT";
    Journey::open();
    waitForScene("DebugTestScene");
    tap("結束遊戲");
    wait(0.5);
    show("desk-exit");
    tap("CommonConfirmDialog/CancelButton");
    seeNoMore("CommonConfirmDialog");
    game::ManagerConfig::ServerDefaultType = "GAME_SERVER";
    tap("重新開始");
    waitForScene("TitleScene");
}
}
