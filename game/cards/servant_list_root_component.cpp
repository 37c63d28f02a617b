#include "game/cards/servant_list_root_component.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/summon_asset_manager.h"
#include "game/header/title_info_control.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
FIELDS(ServantListRootComponent, backSkinSprite, bgTxtSprite, charaGraphListMenu, titleInfo)
CALLABLE(ServantListRootComponent, Init)

void ServantListRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { charaGraphListMenu->OnClickBack(); }));
    MeridelSceneManager::endInitialize(this);
}
void ServantListRootComponent::beginStartUp() {
    using Title = TitleInfoControl::TitleKind;
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    titleInfo->setTitleInfo(myFSM, TitleInfoControl::BackKind::BACK, Title::FORM_SVT_LIST);
    constexpr int32_t BarDepth = 40;
    setMainMenuBar(int32_t(MainMenuBar::Kind::NONE), BarDepth);
    if (bgTxtSprite) bgTxtSprite->gameObject().isActive(BgTxtManager::IsActiveBgTxt());
    if (backSkinSprite) backSkinSprite->gameObject().isActive(false);
    AtlasManager::LoadUISkin(whileAlive([this] {
                                 if (backSkinSprite) backSkinSprite->gameObject().isActive(true);
                                 AtlasManager::LoadOutGameIconAtlas(
                                     whileAlive([this] { SceneRootComponent::beginStartUp(); }));
                             }),
                             AtlasManager::SkinType::COMMON_BG_01);
}
void ServantListRootComponent::beginFinish() {
    charaGraphListMenu->Init();
    if (backSkinSprite) backSkinSprite->gameObject().isActive(false);
    AtlasManager::Instance()->ReleaseUISkin(AtlasManager::SkinType::COMMON_BG_01);
}
void ServantListRootComponent::Init() {
    charaGraphListMenu->Open([this](auto result) { SelectServantList(result); });
}
void ServantListRootComponent::SelectServantList(CharaGraphListMenu::ResultKind result) {
    using Scenes = MeridelSceneManager;
    bool isLeaving = result == CharaGraphListMenu::ResultKind::SERVANT_QUEST
                         ? Scenes::transitionSceneRefresh(SceneList::Type::Terminal, Scenes::FadeType::BLACK)
                     : Scenes::IsStackScene()
                         ? Scenes::popScene(Scenes::FadeType::BLACK)
                         : Scenes::transitionScene(SceneList::Type::Formation, Scenes::FadeType::BLACK);
    if (isLeaving) return;
    CommonUI::Instance()->maskFadein(Scenes::DEFAULT_FADE_TIME); // the quest's window has covered the screen
    Init();
}
}
