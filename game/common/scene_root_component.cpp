/*
 * Gives scenes their default course: beginInitialize() finds the components and hides the menu
 * bar, beginStartUp() fades in and wakes the state machine, and beginResume() runs finish and
 * start-up again. Forms that take data drop it and call the plain form. The last menu bar setting
 * is remembered so that it can be restored.
 */
#include "game/common/scene_root_component.h"
#include "engine/scene/graph.h"
#include "engine/view/sprite.h"
#include "engine/view/ui_root.h"
#include "game/assets/summon_asset_manager.h"
#include "game/net/network_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
FIELDS(SceneRootComponent, myFSM, uiRoot, bgTxtSprite)
CALLABLE(SceneRootComponent, beginInitialize, (beginStartUp), beginFinish, beginPause, (beginResume), sendMessage,
         sendMessageStartUp, sendMessageResume, resumeMainMenuBar)

void SceneRootComponent::start() {
    // Fields that are already filled are kept, so start() may run again after beginInitialize()
    // has called it.
    if (!myFSM) myFSM = get<StateMachine>();
    if (!uiRoot) uiRoot = gameObject().getBelow<UIRoot>();
}
void SceneRootComponent::beginInitialize() {
    start(); // a scene can begin before its first frame
    setMainMenuBar(0);
    BgTxtManager::show(bgTxtSprite);
}
void SceneRootComponent::beginStartUp(const Ref<Record>&) { beginStartUp(); }
void SceneRootComponent::beginStartUp() {
    if (auto ui = CommonUI::Instance()) ui->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    sendMessageStartUp();
}
void SceneRootComponent::beginResume(const Ref<Record>&) { beginResume(); }
// A return is by default a complete new start with "STARTUP", not "RESUME". The calls are virtual,
// so overrides run in this order. The bar comes last and gets whatever the scene asked for most
// recently.
void SceneRootComponent::beginResume() {
    beginFinish();
    beginStartUp();
    resumeMainMenuBar();
}
void SceneRootComponent::sendMessage(const std::string& event) {
    if (myFSM) myFSM->send(event);
}
// The event is dropped, not delayed, when the time check fails. Without a state machine the check
// isn't made at all.
void SceneRootComponent::sendMessageInTime(const std::string& event) {
    if (myFSM && NetworkManager::CheckServerLimitTime()) sendMessage(event);
}
void SceneRootComponent::sendMessageStartUp() { sendMessageInTime("STARTUP"); }
void SceneRootComponent::sendMessageResume() { sendMessageInTime("RESUME"); }
void SceneRootComponent::setMainMenuBar(int32_t kind, int32_t depth) {
    // Remembered first, because resumeMainMenuBar() repeats these two values after another scene
    // has changed the shared bar.
    mainMenuBarKind = kind;
    mainMenuBarDepth = depth;
    MainMenuBar::setMainMenuBar(MainMenuBar::Kind(kind), depth);
}
}
