/*
 * Shows a short menu and turns a tap on an entry into an event for the state machine, which in
 * turn calls the method that opens the scene. Init builds the list and lets it come in, Quit takes
 * it down, and the two must alternate. Input is handed out only when the entries have come to
 * rest.
 */
#include "game/party/organization_root_component.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/localization_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
FIELDS(OrganizationTopListViewObject, infoTextLabel)
FIELDS(OrganizationTopListViewManager)
FIELDS(OrganizationRootComponent, topListViewManager, titleInfo)
CALLABLE(OrganizationRootComponent, Init, Quit, SelectBuyQpItem, SelectBuyManaItem, BackBuyQpItem, MasterFormationScene,
         PartyOrganizationScene, ServantListScene, TerminalScene)
using Scenes = MeridelSceneManager;

// The position in this table is the index of the entry, both when the list is built and when a tap
// comes back: index 1 sends "MENU_PARTY_ORGANIZATION". The items keep references to these rows, so
// the table must outlive them, which static storage sees to.
static const OrganizationTopItemInfo itemInfo[] = {{"MASTER_ORGANIZATION", "MENU_MASTER_ORGANIZATION"},
                                                   {"PARTY_ORGANIZATION", "MENU_PARTY_ORGANIZATION"},
                                                   {"SERVANT_LIST", "MENU_SERVANT_LIST"}};

void OrganizationTopListViewManager::CreateList() {
    ListViewManager::CreateList(int32_t(std::size(itemInfo)));
    // The size before the add serves as the index, so the items get 0, 1 and 2 in the order of the
    // table.
    for (auto& info : itemInfo) itemList.add(make<OrganizationTopListViewItem>(int32_t(itemList.size()), info));
    SortItem();
}
void OrganizationTopListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    // The cast holds because CreateList puts no other kind of item into this list.
    auto& entry = static_cast<OrganizationTopListViewItem&>(item);
    static_cast<OrganizationTopListViewObject&>(obj).infoTextLabel->text(text(entry.info.textCode));
}

void OrganizationRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { titleInfo->sendEvent("CLICK_BACK"); }));
    constexpr int32_t BarDepth = 29;
    setMainMenuBar(int32_t(MainMenuBar::Kind::FORMATION), BarDepth);
    Scenes::endInitialize(this);
}
void OrganizationRootComponent::beginStartUp() {
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    titleInfo->setTitleInfo(myFSM, TitleInfoControl::BackKind::TERMINAL,
                            TitleInfoControl::TitleKind::PARTY_ORGANIZATION);
    MainMenuBar::setMenuActive(true);
    SceneRootComponent::beginStartUp();
}
// The state machine can call Quit as well, so it may run a second time here.
void OrganizationRootComponent::beginFinish() { Quit(); }

Task OrganizationRootComponent::Init() {
    topListViewManager->gameObject().isActive(true);
    topListViewManager->CreateList();
    co_await comeIn(ShopListViewManager::InitMode::INTO);
    constexpr auto Known = TutorialFlag::Id::TUTORIAL_LABEL_SHOP; // the shop's own help knows it, too
    // Comes after the wait in comeIn, so the hint doesn't cover entries that are still moving.
    if (!TutorialFlag::Get(Known))
        CommonUI::Instance()->OpenTutorialNotificationDialog(text("TUTORIAL_MESSAGE_SHOP1"), Known, nullptr);
}
Task OrganizationRootComponent::comeIn(ShopListViewManager::InitMode way) {
    topListViewManager->SetMode(way);
    // Without this wait a tap could take an entry that is still on its way. Init and BackBuyQpItem
    // both return a task that ends only after it, so the state machine can wait for them.
    co_await until([this] { return !topListViewManager->isMoving(); });
    topListViewManager->SetInput(whileAlive([this](int32_t index) { OnSelectTop(index); }));
}
void OrganizationRootComponent::SelectBuyQpItem() { topListViewManager->SetMode(ShopListViewManager::InitMode::ENTER); }
Task OrganizationRootComponent::BackBuyQpItem() { return comeIn(ShopListViewManager::InitMode::RETRY); }
void OrganizationRootComponent::Quit() {
    topListViewManager->DestroyList();
    topListViewManager->gameObject().isActive(false);
}
void OrganizationRootComponent::OnSelectTop(int32_t index) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    sendMessage(itemInfo[index].eventData);
}

// Pushing keeps this scene on the stack to come back to, while TerminalScene changes over without
// pushing.
static void open(OrganizationRootComponent& root, SceneList::Type scene) {
    if (!Scenes::pushScene(scene)) root.sendMessage("MENU_CANCEL");
}
void OrganizationRootComponent::MasterFormationScene() { open(*this, SceneList::Type::MasterFormation); }
void OrganizationRootComponent::PartyOrganizationScene() { open(*this, SceneList::Type::PartyOrganization); }
void OrganizationRootComponent::ServantListScene() { open(*this, SceneList::Type::ServantList); }
void OrganizationRootComponent::TerminalScene() {
    if (!Scenes::transitionScene(SceneList::Type::Terminal)) sendMessage("MENU_CANCEL");
}
}
