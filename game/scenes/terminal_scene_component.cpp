#include "game/scenes/terminal_scene_component.h"
#include "game/boot/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(TerminalSceneComponent)

static constexpr int32_t MenuBarKind = 2; // the bar's own button of the hub

void TerminalSceneComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    MeridelSceneManager::endInitialize(this);
}
void TerminalSceneComponent::beginStartUp() {
    SceneRootComponent::beginStartUp();
    setMainMenuBar(MenuBarKind);
    askForName();
}
void TerminalSceneComponent::askForName() {
    auto player = UserGameMaster::getSelfUserGame();
    auto ui = CommonUI::Instance();
    if (!ui || !player || !player->name.empty()) return;
    ui->OpenUserNameEntry([ui] { ui->CloseUserNameEntry(); });
}
}
