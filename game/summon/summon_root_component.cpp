/*
 * Runs the life of the summon scene: it wires the back button, starts music, title and menu bar,
 * loads the background and clears up at the end. Startup is completed by the callback of the
 * background load, not by beginStartUp itself. The scene changes for the state machine all pass
 * through go, which reports a refused change as an event.
 */
#include "game/summon/summon_root_component.h"
#include "game/header/title_info_control.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/summon/summon_control.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
FIELDS(SummonRootComponent, titleInfo, summonCtr, bgRoot)
CALLABLE(SummonRootComponent, TerminalScene, FormationScene, CombineScene, GoToSellServant, ShopScene)

void SummonRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { titleInfo->sendEvent("CLICK_BACK"); }));
    MeridelSceneManager::endInitialize(this);
}
void SummonRootComponent::beginStartUp() {
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    titleInfo->setTitleInfo(myFSM, true, "", TitleInfoControl::TitleKind::SUMMON);
    constexpr int32_t BarDepth = 30;
    setMainMenuBar(int32_t(MainMenuBar::Kind::SUMMON), BarDepth);
    background.loadOrTell({"Bg/10500"}, whileAlive([this] {
                              auto& loaded = background.entry();
                              auto seed = loaded ? loaded->GetObject<GameObject>("bg") : nullptr;
                              // The test for bgGo prevents a second background if one is still
                              // there. Without a prefab the scene starts all the same, just
                              // without a picture.
                              if (seed && !bgGo) bgGo = createObject(seed, bgRoot);
                              sendMessageStartUp(); // the screen stays dark until the banners are there
                          }));
}
void SummonRootComponent::beginFinish() {
    summonCtr->quit();
    // The copy goes before the asset it was made from is released. Emptying bgGo lets the next
    // beginStartUp create a new one.
    destroy(std::exchange(bgGo, nullptr));
    background.release();
}
void SummonRootComponent::go(SceneList::Type scene, Ref<SceneJumpInfo> jump) {
    if (!MeridelSceneManager::transitionScene(scene, MeridelSceneManager::FadeType::BLACK, jump))
        sendMessage("MENU_CANCEL");
}
void SummonRootComponent::TerminalScene() { go(SceneList::Type::Terminal); }
void SummonRootComponent::FormationScene() { go(SceneList::Type::Formation); }
void SummonRootComponent::ShopScene() { go(SceneList::Type::Shop); }
void SummonRootComponent::CombineScene() { go(SceneList::Type::Combine); }
// Selling has no scene type of its own here: it is the shop, opened with a jump to "SellServant".
void SummonRootComponent::GoToSellServant() { go(SceneList::Type::Shop, make<SceneJumpInfo>("SellServant", 0)); }
}
