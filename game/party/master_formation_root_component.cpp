/*
 * Carries an outfit's id from the record that opened the scene to the selection screen and back
 * again. Start-up keeps the record and then waits for the picture atlas before it tells the state
 * machine, which calls the show, close and back methods in turn. The record has to be kept before
 * that message goes out, since showing and closing both look in it for the id.
 */
#include "game/party/master_formation_root_component.h"
#include "game/assets/atlas_manager.h"
#include "game/header/title_info_control.h"
#include "game/party/master_formation_component.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
FIELDS(MasterFormationRootComponent, titleInfo, mstFormationComp)
CALLABLE(MasterFormationRootComponent, showMasterFormation, closeMasterFormation, gotoBack)
using Scenes = MeridelSceneManager;

void MasterFormationRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { titleInfo->sendEvent("CLICK_BACK"); }));
    Scenes::endInitialize(this);
}
void MasterFormationRootComponent::beginStartUp(const Ref<Record>& data) {
    // Stays null when there is no record or one of another type. The screen then starts from 0,
    // and closing writes nothing.
    jumpInfo = dynamic_cast<SceneJumpInfo*>(data.get());
    titleInfo->setTitleInfo(myFSM, TitleInfoControl::BackKind::BACK, TitleInfoControl::TitleKind::FORM_MASTER);
    setMainMenuBar(int32_t(MainMenuBar::Kind::NONE));
    AtlasManager::LoadOutGameAtlas(whileAlive([this] { sendMessageStartUp(); }));
}
// Points into the record itself, so that a write reaches whoever still holds it. "UserEquipId" has
// the id in UserId; for the two deck names it is in UserId2.
int64_t* MasterFormationRootComponent::equipOfRecord() const {
    if (!jumpInfo) return nullptr;
    if (jumpInfo->Name == "UserEquipId") return &jumpInfo->UserId;
    return jumpInfo->Name == "DeckId" || jumpInfo->Name == "EventDeckId" ? &jumpInfo->UserId2 : nullptr;
}
void MasterFormationRootComponent::showMasterFormation() {
    auto worn = equipOfRecord();
    mstFormationComp->setMasterFormation(worn ? *worn : 0);
    CommonUI::Instance()->maskFadein(Scenes::DEFAULT_FADE_TIME);
}
void MasterFormationRootComponent::closeMasterFormation() {
    // The id is written before the fade begins, but the screen is closed only once all is dark, so
    // the player doesn't see it go.
    if (auto worn = equipOfRecord()) *worn = mstFormationComp->getCurrentUsrEquipId();
    CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, Scenes::DEFAULT_FADE_TIME, whileAlive([this] {
                                          mstFormationComp->closeMasterFormation();
                                          sendMessage("GO_NEXT");
                                      }));
}
void MasterFormationRootComponent::gotoBack() {
    if (!Scenes::IsStackScene()) {
        Scenes::transitionScene(SceneList::Type::Formation, Scenes::FadeType::BLACK);
    } else if (Scenes::checkStackScene(SceneList::Type::Terminal)) {
        // Has to be set before the change of scene, so that the terminal finds it when it starts.
        TerminalPramsManager::IsAutoResume = true;
        Scenes::transitionScene(SceneList::Type::Terminal, Scenes::FadeType::BLACK);
    } else {
        Scenes::popScene(Scenes::FadeType::BLACK);
    }
}
}
