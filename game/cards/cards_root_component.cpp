/*
 * Carries a scene of cards from its set-up to its end: header and back button first, then music,
 * menu bar, background and icons, and at last the way to another scene. Subclasses fill in the
 * title, what the back button does and what has to stop in Quit().
 */
#include "game/cards/cards_root_component.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/asset_textures.h"

namespace game {
FIELDS(CardsRootComponent, backSkinSprite, titleInfo)
CALLABLE(CardsRootComponent, Init)

void CardsRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    MeridelSceneManager::endInitialize(this);
}
void CardsRootComponent::beginStartUp() {
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    titleInfo->setTitleInfo(myFSM, TitleInfoControl::BackKind::BACK, titleKind());
    constexpr int32_t BarDepth = 40;
    setMainMenuBar(int32_t(MainMenuBar::Kind::NONE), BarDepth);
    // The steps are nested because each waits for the one before: the base class goes on with the
    // start only when the background and then the icon atlas are there.
    showBackSkin(backSkinSprite, whileAlive([this] {
                     AtlasManager::LoadOutGameIconAtlas(whileAlive([this] { SceneRootComponent::beginStartUp(); }));
                 }));
}
void CardsRootComponent::beginFinish() {
    Quit();
    releaseBackSkin(backSkinSprite);
}
void CardsRootComponent::leave(bool isForQuest) {
    using Scenes = MeridelSceneManager;
    bool isLeaving = isForQuest ? Scenes::transitionSceneRefresh(SceneList::Type::Terminal, Scenes::FadeType::BLACK)
                     : Scenes::IsStackScene()
                         ? Scenes::popScene(Scenes::FadeType::BLACK)
                         : Scenes::transitionScene(SceneList::Type::Formation, Scenes::FadeType::BLACK);
    // False means that no change of scene has begun, so this scene has to become usable again.
    if (isLeaving) return;
    CommonUI::Instance()->maskFadein(Scenes::DEFAULT_FADE_TIME); // the quest's window has covered the screen
    Init();
}
}
