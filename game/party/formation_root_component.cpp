/*
 * Runs the hub from which the player reaches his parties, cards, support and storage. The buttons
 * only send events; the state machine calls Init() and the scene methods below. Init() clears what
 * an earlier guide left, decides whether a new player needs guiding, collects the servants and
 * lets the screen fade in once the first figure is set up. lock() and the two tutorial flags
 * belong together: closeArrowMark() closes the pointers, and the caller unlocks the buttons.
 */
#include "game/party/formation_root_component.h"
#include "engine/core/log.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/hub/stand_figure_slide_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_deck.h"

namespace game {
using Title = TitleInfoControl::TitleKind;
using Flag = TutorialFlag::Id;
FIELDS(FormationRootComponent, backSkinSprite, titleInfo, mStandServant, svtFormationBtn, svtListBtn, supportSelectBtn,
       warehouseBtn)
CALLABLE(FormationRootComponent, Init, closeArrowMark, PartyOrganizationScene, ServantListScene, SupportSelectScene,
         WarehouseScene, TerminalScene)

// ---- life
void FormationRootComponent::listen(UICommonButton& button, const char* event) {
    // The tap doesn't change the scene itself; it leaves that to whatever the state machine does
    // with the event.
    button.onClick.set(whileAlive([this, event] {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        sendMessage(event);
    }));
}
void FormationRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { titleInfo->sendEvent("CLICK_TERMINAL"); }));
    listen(*svtFormationBtn, "MENU_PARTY_ORGANIZATION");
    listen(*svtListBtn, "MENU_SERVANT_LIST");
    listen(*supportSelectBtn, "MENU_SUPPORT_SELECT");
    listen(*warehouseBtn, "MENU_WAREHOUSE");
    MeridelSceneManager::endInitialize(this);
}
void FormationRootComponent::beginStartUp() {
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    titleInfo->setTitleInfo(myFSM, true, "", Title::FORMATION);
    constexpr int32_t BarDepth = 30;
    setMainMenuBar(int32_t(MainMenuBar::Kind::FORMATION), BarDepth);
    showBackSkin(backSkinSprite, whileAlive([this] { sendMessageStartUp(); })); // dark until the figure is there
}
void FormationRootComponent::beginFinish() {
    // Also clears the tutorial flags, so an arrow that reports back later no longer locks
    // anything.
    closeArrowMark();
    lock(false, nullptr); // the bar belongs to all scenes
    releaseBackSkin(backSkinSprite);
}

void FormationRootComponent::Init() {
    titleInfo->changeTitleInfo(true, Title::FORMATION);
    // Init() may find a pointer and a lock from an earlier pass. Both go before guide() sets up
    // new ones.
    closeArrowMark();
    lock(false, nullptr);
    try {
        guide();
        findServants();
    } catch (const std::exception& failure) { // the way into everything stays open
        log::error(std::string("the formation hub: ") + failure.what());
    }
    mStandSvtIdx = mStandSvtDatas.size(); // the next one is the first
    // The fade waits for the figure's setup, so the player doesn't see the scene without it.
    // "GO_NEXT" depends on that callback, also when there is no servant to show.
    SetupStandServant(whileAlive([this] {
        CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
        sendMessage("GO_NEXT");
    }));
}

// ---- new players
void FormationRootComponent::lock(bool isLocked, UICommonButton* but) {
    // With a button given, that one alone stays usable and the back button is off. Locked with
    // nullptr, all four entries are off and the back button is the way left. Unlocked, everything
    // is on, whatever the button.
    for (auto button : {&*svtFormationBtn, &*svtListBtn, &*supportSelectBtn, &*warehouseBtn})
        button->SetEnable(!isLocked || button == but);
    titleInfo->setBackBtnColliderEnable(!isLocked || !but);
    MainMenuBar::SetMenuBtnColliderEnable(!isLocked, isLocked);
}
void FormationRootComponent::guide() {
    auto ui = CommonUI::Instance();
    // Players past the tutorial get at most a picture about this scene, as long as its flag isn't
    // set. The arrows below are for those still in it.
    if (TutorialFlag::Get(Flag::TUTORIAL_LABEL_END)) {
        if (!TutorialFlag::Get(Flag::TUTORIAL_LABEL_DECK_SCENE))
            ui->OpenTutorialImageDialog(TutorialFlag::ImageId::FORMATION_TOP, Flag::TUTORIAL_LABEL_DECK_SCENE, nullptr);
        return;
    }
    using Progress = TutorialFlag::Progress;
    // Too early for a pointer here: nothing is locked and both flags stay false.
    if (!TutorialFlag::IsProgressDone(Progress::_2) || !TutorialFlag::Get(Flag::TUTORIAL_LABEL_STONE_GACHA)) return;
    // Step 3 tells the two guides apart: not yet done, the arrow points to the parties; done, it
    // points back to the hub. Exactly one flag is set from here on, and closeArrowMark() needs it
    // to know what to close.
    isTutorial2 = TutorialFlag::IsProgressDone(Progress::_3);
    isTutorial1 = !isTutorial2;
    if (isTutorial1) {
        lock(true, svtFormationBtn);
        auto& entry = svtFormationBtn->gameObject();
        // The arrow points at the middle of the button's left edge, and the rectangle covers the
        // button. For a button of 200 by 80 around (100, 50) that is (0, 50) for the arrow and (0,
        // 10, 200, 80) for the rectangle.
        Vec2 at(entry.position()), size = entry.size;
        return ui->OpenTutorialNotificationDialogArrow(text("TUTORIAL_MESSAGE_FORMATION1"), at - Vec2(size.x / 2, 0),
                                                       Rect(at.x - size.x / 2, at.y - size.y / 2, size.x, size.y), 90.f,
                                                       Vec2(0, -40), BalanceConfig::DefaultFontSize);
    }
    auto place = ConstantMaster::isFlag20200805() ? CommonUI::GetTutorialBackArrowPos() : Vec2(-430, 250);
    ui->OpenTutorialArrowMark(place, 180.f, Rect(-510, 225, 92, 60), whileAlive([this] {
                                  if (isTutorial2) lock(true, nullptr); // the player may have gone already
                              }));
}
void FormationRootComponent::closeArrowMark() {
    // Each flag is cleared as it is read, so repeated calls from Init(), beginFinish() and the
    // state machine close a pointer once.
    if (std::exchange(isTutorial1, false)) CommonUI::Instance()->CloseTutorialNotificationDialogArrow();
    if (std::exchange(isTutorial2, false)) CommonUI::Instance()->CloseTutorialArrowMark();
}

// ---- the figure
void FormationRootComponent::findServants() {
    auto& decks = table<UserDeckMaster>();
    mStandSvtDatas = TutorialFlag::Get(Flag::TUTORIAL_LABEL_SVT_LEAVE) ? decks.GetUserServantListFromDeckReaveHeroine()
                                                                       : decks.GetUserServantListFromDeck();
    // Places without a servant are dropped, so stepping through the list doesn't stop at an empty
    // figure.
    std::erase_if(mStandSvtDatas, [](auto& servant) { return !servant; });
}
void FormationRootComponent::SetupStandServant(std::function<void()> endAction) {
    // Steps on and wraps around. With three servants Init() leaves the index at 3, so the calls
    // give 0, 1, 2 and 0 again. An empty list gives 0, and the line below then passes no servant.
    mStandSvtIdx = mStandSvtIdx + 1 < mStandSvtDatas.size() ? mStandSvtIdx + 1 : 0;
    auto servant = mStandSvtDatas.empty() ? nullptr : mStandSvtDatas[mStandSvtIdx];
    mStandServant->SetBtnAct(whileAlive([this] { showNextServant(); }));
    mStandServant->Setup(servant, 0, whileAlive([this, endAction] {
                             mStandServant->SlideIn();
                             if (endAction) endAction();
                         }));
}
void FormationRootComponent::showNextServant() {
    bool isBusy = mStandServant->IsLoding() || mStandServant->IsMoving();
    // Taps are ignored while a figure loads or slides, as a second change would start in the
    // middle of the first, and also until the tutorial is over.
    if (isBusy || !TutorialFlag::Get(Flag::TUTORIAL_LABEL_END)) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // The next servant is set up only after the old one has left; with a single servant the same
    // one comes back.
    mStandServant->SlideOut(whileAlive([this] { SetupStandServant(nullptr); }));
}

// ---- ways out
static void leaveFor(FormationRootComponent& root, SceneList::Type scene) {
    // A refused change has to be answered, or the state machine would wait for a scene that
    // doesn't come.
    if (!MeridelSceneManager::transitionScene(scene)) root.sendMessage("MENU_CANCEL");
}
void FormationRootComponent::PartyOrganizationScene() { leaveFor(*this, SceneList::Type::PartyOrganization); }
void FormationRootComponent::ServantListScene() { leaveFor(*this, SceneList::Type::ServantList); }
void FormationRootComponent::SupportSelectScene() { leaveFor(*this, SceneList::Type::SupportSelect); }
void FormationRootComponent::WarehouseScene() { leaveFor(*this, SceneList::Type::Warehouse); }
void FormationRootComponent::TerminalScene() { leaveFor(*this, SceneList::Type::Terminal); }
}
