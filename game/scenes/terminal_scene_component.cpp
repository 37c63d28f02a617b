/*
 * Brings up the hub: it makes itself reachable, reports to the scene manager that it is ready,
 * takes over the mission it was sent, then shows its menu bar and asks a nameless player for a
 * name.
 */
#include "game/scenes/terminal_scene_component.h"
#include "game/boot/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(TerminalSceneComponent)

static constexpr int32_t MenuBarKind = 2; // the bar's own button of the hub

void TerminalSceneComponent::beginInitialize() {
    instance_ = this;
    SceneRootComponent::beginInitialize();
    MeridelSceneManager::endInitialize(this);
}
void TerminalSceneComponent::beginStartUp(const Ref<Record>& data) {
    // Other data, or none, leaves the mission of an earlier start in place.
    if (auto info = data.as<TerminalTransitionInfo>()) TransitionInfo = info;
    SceneRootComponent::beginStartUp(data);
}
void TerminalSceneComponent::beginStartUp() {
    SceneRootComponent::beginStartUp();
    setMainMenuBar(MenuBarKind);
    askForName();
}
void TerminalSceneComponent::askForName() {
    auto player = UserGameMaster::getSelfUserGame();
    auto ui = CommonUI::Instance();
    // Without a loaded player the name can't be judged, so nothing is asked.
    if (!ui || !player || !player->name.empty()) return;
    ui->OpenUserNameEntry([ui] {
        ui->CloseUserNameEntry();
        ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    });
}
}
