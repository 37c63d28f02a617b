/*
 * Slides the bar in and out, opens its list, marks entries, lights badges and turns a press into a
 * change of scene. A choice goes through press, which refuses entries that aren't enabled, and on
 * to SendSelectSignal, which stores the target and either tells the scene's state machine or
 * changes the scene at once. The target stays stored until ChangeSelectedScene takes it, so a
 * later choice replaces an earlier one. The static functions at the end forward to the single
 * instance.
 */
#include "game/ui/common/main_menu_bar.h"
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "engine/view/collider.h"
#include "engine/view/panel.h"
#include "engine/view/pointer.h"
#include "game/common/scene_jump_info.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/shop/gacha.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/room/my_room_root_component.h"
#include "game/room/my_room_state_material.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/shop_notice.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_quest.h"

namespace game {
FIELDS(MainMenuBarBase, panel, frame, menuList, menuButton, outSideCollider, buttonList, noticeList, shopLimits)
CALLABLE(MainMenuBarBase, FrameIn, FrameOut, UpdateNoticeNumber, ChangeSelectedScene, OnClickMenu, OnClickOutSide,
         OnClickTerminal, OnClickFormation, OnClickSummon, OnClickCombine, OnClickShop, OnClickFriend, OnClickMyroom,
         OnClickLatestScenario)

namespace {
constexpr float SlideTime = 0.2f, OutBy = 120; // units below its resting place
constexpr const char* SelectEvent = "MAIN_MENU_BAR_SELECT";
}

void MainMenuBarBase::wake() {
    // Read before any slide has moved the frame, because both ends of the slide are reckoned from
    // this height.
    restingY_ = frame->localPosition().y;
    setOpen(false);
}
void MainMenuBarBase::setKind(int32_t kind, int32_t depth) {
    // With NONE the rest is left as it was; the next real kind resets it.
    gameObject().isActive(kind != int32_t(MainMenuBar::Kind::NONE));
    if (!gameObject().isActive()) return;
    panel->depth(depth);
    for (int32_t i = 0; i < SIZEOF; ++i) {
        // Kinds of screen start at 2 but entries at 0: SUMMON is 4 and marks the entry at index 2.
        // The order of the buttons has to match.
        bool isPresent = i + 2 == kind;
        buttonList[size_t(i)].SetMode(isPresent ? MainMenuBarButton::Mode::SELECT : MainMenuBarButton::Mode::ENABLE);
        if (auto collider = buttonList[size_t(i)].get<Collider>()) collider->isEnabled(true); // a guide may be over
    }
    setMenuButton(true, false); // whatever kept it shut was the last screen's matter
    // Has to follow the loop, which has just overwritten this entry's mark.
    CheckLatestScenarioButtonEnable();
    setOpen(false);
    UpdateNoticeNumber();
}

// ---- the list
void MainMenuBarBase::slide(float y, bool isForce) {
    auto place = frame->localPosition();
    place.y = y;
    // A forced slide, or one of a frame that isn't shown, takes no time.
    auto time = isForce || !frame->isShown() ? 0 : TerminalPramsManager::GetIntpTime_AutoResume(SlideTime);
    PositionTween::begin(*frame, time, place).ease = Ease::OutQuad;
}
void MainMenuBarBase::FrameIn(bool isForce) { slide(restingY_.value_or(0), isForce); }
// From a resting height of -250 the frame goes to -370. The goal is absolute, so a second call
// moves it no further.
void MainMenuBarBase::FrameOut(bool isForce) { slide(restingY_.value_or(0) - OutBy, isForce); }
void MainMenuBarBase::setOpen(bool isOpen) {
    menuList->isActive(isOpen);
    outSideCollider->gameObject().isActive(isOpen);
    // Switched on by itself as well, since setMenuButton may have turned off the collider while
    // its object stayed active.
    outSideCollider->isEnabled(isOpen);
}
void MainMenuBarBase::OnClickMenu() {
    // Chosen before the state flips: the sound is CANCEL when the list is about to close.
    SoundManager::playSystemSe(isOpen() ? SystemSeKind::CANCEL : SystemSeKind::DECIDE);
    setOpen(!isOpen());
    Pointer::isNew(*menuButton); // a second tap undoes the first only once that was seen
    CheckLatestScenarioButtonEnable();
    CheckTerminalButtonEnable();
    // Comes last, so the action finds the list in its new state.
    callOnce(menuBtnAct);
}
// Below the hub's top there is a way up.
void MainMenuBarBase::CheckTerminalButtonEnable() {
    // Overrides the mark from setKind, which goes by the screen alone: deeper in the hub the entry
    // is ENABLE although the hub is the present screen.
    bool isTop = MeridelSceneManager::checkNowScene(SceneList::Type::Terminal) &&
                 TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Top;
    buttonList[size_t(Kind::TERMINAL)].SetMode(isTop ? MainMenuBarButton::Mode::SELECT
                                                     : MainMenuBarButton::Mode::ENABLE);
}
void MainMenuBarBase::OnClickOutSide() {
    // Closes by way of the button's own handler, so the sound and the waiting action are the same.
    if (isOpen()) OnClickMenu();
}
void MainMenuBarBase::setMenuButton(bool isEnable, bool isGray) {
    if (auto button = menuButton->get<UICommonButton>()) {
        button->SetColliderEnable(isEnable, true);
        // Gray matters only for a shut button: with isEnable false and isGray false it looks
        // normal but takes no taps.
        button->SetState(!isEnable && isGray ? Button::State::Disabled : Button::State::Normal, true);
    }
    // A shut button must not be got round by a tap beside the list. Enabling it again doesn't
    // restore this collider; the next setOpen(true) does.
    if (!isEnable) outSideCollider->isEnabled(false);
}
void MainMenuBarBase::setListButtons(bool enable, int32_t kind) {
    for (int32_t i = 0; i < SIZEOF; ++i) {
        // With enable true and kind 2 only the entry at index 2 takes taps; with enable false none
        // does. setKind gives them all back.
        if (auto collider = buttonList[size_t(i)].get<Collider>()) collider->isEnabled(enable && i == kind);
    }
}
void MainMenuBarBase::UpdateNoticeNumber() {
    auto badge = [this](Kind kind, bool isOn) { noticeList[size_t(kind)].isActive(isOn); };
    // All go dark first, so entries without a rule below never keep a badge.
    for (size_t i = 0; i < noticeList.size(); ++i) noticeList[i].isActive(false);
    auto shop = ShopNotice::GetShopNotice();
    badge(Kind::SHOP, shop.IsShowNew);
    shopLimits->Set(shop);
    auto& friends = table<TblFriendMaser>();
    badge(Kind::FRIEND, friends.GetSum(int32_t(FriendStatus::Kind::OFFERED)) > 0);
    auto summon = table<GachaMaster>().getFriendPointGachaEntity(); // one that friend points pay for already
    auto price = summon ? table<ShopMaster>().getEntityFromId(summon->shopId1) : nullptr;
    auto purse = table<TblUserMaster>().getUserIdEntity();
    // At a price of 2000, 2000 points light the badge and 1999 don't. If the summon, its price or
    // the user is not found, it stays dark.
    badge(Kind::SUMMON, price && purse && purse->friendPoint >= price->GetPrice());
}

// ---- choosing a screen
bool MainMenuBarBase::press(Kind kind) {
    // A refused press leaves the waiting action in place for a later one.
    if (!buttonList[size_t(kind)].IsEnabled()) return false;
    callOnce(dispBtnActs[size_t(kind)]);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    setOpen(false);
    return true;
}
void MainMenuBarBase::select(Kind kind, SceneList::Type type) {
    // press runs first, so the list closes and the waiting action is used even if the scene turns
    // out not to be there.
    if (press(kind) && MeridelSceneManager::isThere(type)) SendSelectSignal(type);
}
void MainMenuBarBase::SendSelectSignal(SceneList::Type type, Ref<Record> data) {
    // Stored before the event is sent, because the graph may call ChangeSelectedScene in answer to
    // it.
    selected_ = type;
    selectedData_ = std::move(data);
    auto root = MeridelSceneManager::getNowSceneRootComponent();
    auto machine = root ? root->myFSM.get() : nullptr;
    auto state = machine && machine->graph() ? machine->graph()->find(machine->state()) : nullptr;
    // The event counts as taken if the graph has it globally or the present state has a way out
    // for it. Otherwise sending it would lead nowhere and the choice would be stuck.
    if (machine && (machine->hasGlobal(SelectEvent) || (state && state->target(SelectEvent))))
        machine->send(SelectEvent);
    else
        ChangeSelectedScene();
}
void MainMenuBarBase::ChangeSelectedScene() {
    // Taking the choice also clears it, so a second call, or one without a choice, does nothing.
    // The data is moved out likewise and can't reach a later scene.
    auto type = std::exchange(selected_, SceneList::Type::None);
    if (type == SceneList::Type::None) return;
    MeridelSceneManager::transitionScene(type, MeridelSceneManager::FadeType::BLACK, std::exchange(selectedData_, {}));
}
void MainMenuBarBase::OnClickFormation() { select(Kind::FORMATION, SceneList::Type::Formation); }
void MainMenuBarBase::OnClickSummon() { select(Kind::SUMMON, SceneList::Type::Summon); }
void MainMenuBarBase::OnClickCombine() { select(Kind::COMBINE, SceneList::Type::Combine); }
void MainMenuBarBase::OnClickShop() { select(Kind::SHOP, SceneList::Type::Shop); }
void MainMenuBarBase::OnClickFriend() { select(Kind::FRIEND, SceneList::Type::Friend); }
void MainMenuBarBase::OnClickMyroom() { select(Kind::MYROOM, SceneList::Type::MyRoom); }
bool MainMenuBarBase::IsSpotSelectWait() const { // below another screen the hub only sleeps
    auto hub =
        MeridelSceneManager::checkNowScene(SceneList::Type::Terminal) ? TerminalSceneComponent::Instance() : nullptr;
    return hub && hub->TerminalList()->isInState("SPOT SELECT WAIT") &&
           !hub->TerminalMap()->GetSpotMaskObj()->isActive();
}
void MainMenuBarBase::OnClickTerminal() {
    auto hub = TerminalSceneComponent::Instance();
    // IsSpotSelectWait is true only if there is a hub, so the right side and the steps after this
    // branch may use it without a check.
    if (!IsSpotSelectWait() || hub->TerminalList()->GetPrioredParentId() > 0) {
        TerminalPramsManager::IsMapReturnFolder = TerminalPramsManager::IsAutoResume = false;
        if (hub) {
            hub->TerminalList()->SetTopLastIndexNextBoard();
            hub->CallQuestInformationClose();
        } else {
            // No hub to tell, so the wish is left as a flag for it.
            TerminalPramsManager::IsTopLastIdxNextBoardRequest = true;
        }
        return select(Kind::TERMINAL, SceneList::Type::Terminal);
    }
    auto list = hub->TerminalList(); // from the map it is only a step
    // This way doesn't go through press, which would have closed the list.
    setOpen(false);
    TerminalPramsManager::IsAutoNoSe = true;
    list->SetTopLastIndexNextBoard();
    list->cbfTitleInfoBtnBack_Click(false);
}

// ---- the story that was read last
Ref<QuestEntity> MainMenuBarBase::latestScenario() {
    auto& quests = table<UserQuestMaster>();
    // Once the whole main story is cleared this is the last quest of its latest part, before that
    // the latest one cleared. It may be null, which both callers check.
    return table<WarMaster>().IsClearAllMainScenario() ? quests.GetLatestMainScenarioLastQuest(userId())
                                                       : quests.GetMainScenarioLatestClear(userId());
}
void MainMenuBarBase::CheckLatestScenarioButtonEnable() {
    using STATE = MyRoomStateMaterial::STATE;
    auto archive = world().find<MyRoomStateMaterial>(); // which may already show it
    bool isChapter = archive && archive->gameObject().isShown() && archive->GetState() == STATE::QUEST &&
                     archive->GetOldState() == STATE::MAP_SUB;
    auto quest = isChapter ? latestScenario() : nullptr;
    // Wars are compared, not quests: another quest of the same war still marks the entry. A quest
    // is looked up only with an archive present, so archive isn't null here.
    bool isThere = quest && archive->GetQuestItemInfo()[0]->war_id == quest->GetWarId();
    buttonList[size_t(Kind::LATEST_SCENARIO)].SetMode(isThere ? MainMenuBarButton::Mode::SELECT
                                                              : MainMenuBarButton::Mode::ENABLE);
}
void MainMenuBarBase::OnClickLatestScenario() {
    if (!press(Kind::LATEST_SCENARIO)) return;
    auto quest = latestScenario();
    // The list is already closed by press, and the player gets a notice in place of a change of
    // scene.
    if (!quest) {
        if (auto ui = CommonUI::Instance())
            ui->OpenNotificationDialog({}, text("MAIN_MENU_NO_STORY_YET"), nullptr, {.canMaskTouchClose = true});
        return;
    }
    if (!MeridelSceneManager::isThere(SceneList::Type::MyRoom)) return;
    // Names the war and the quest to show; it waits in selectedData_ until the scene changes.
    auto jump = make<SceneJumpInfo>(MyRoomRootComponent::MYROOM_STATE_NEW_MATERIAL, quest->GetWarId(), quest->id);
    SendSelectSignal(SceneList::Type::MyRoom, jump);
}

// ---- from everywhere
static MainMenuBarBase* bar() { return MainMenuBarBase::Instance(); }
void MainMenuBar::setMainMenuBar(Kind kind, int32_t depth) {
    if (auto b = bar()) b->setKind(int32_t(kind), depth);
}
void MainMenuBar::setMenuActive(bool isActive, Camera* camera) {
    if (!bar()) return;
    // Only shows or hides the bar: marks, badges and the open list stay as they are, unlike with
    // setMainMenuBar.
    bar()->gameObject().isActive(isActive);
    if (!camera) return;
    for (int32_t layer = 0; layer < 32; ++layer) { // on the first layer that it draws
        // A camera that draws layers 5 and 8 puts the bar on 5; one that draws none leaves its
        // layer alone.
        if (!camera->draws(layer)) continue;
        return bar()->gameObject().layerOfAll(layer);
    }
}
void MainMenuBar::FrameIn(bool isForce) {
    if (auto b = bar()) b->FrameIn(isForce);
}
void MainMenuBar::FrameOut(bool isForce) {
    if (auto b = bar()) b->FrameOut(isForce);
}
void MainMenuBar::SetMenuBtnColliderEnable(bool isEnable, bool isGray) {
    if (auto b = bar()) b->setMenuButton(isEnable, isGray);
}
void MainMenuBar::SetDispBtnColliderEnable(bool enable, MainMenuBarButton::Kind kind) {
    if (auto b = bar()) b->setListButtons(enable, int32_t(kind));
}
void MainMenuBar::SetMenuBtnAct(Callback action) {
    // Replaces an action that is still waiting, which is then not called.
    if (auto b = bar()) b->menuBtnAct = std::move(action);
}
void MainMenuBar::SetDispBtnAct(MainMenuBarButton::Kind kind, Callback action) {
    // SIZEOF is one past the last slot, so it must not reach the array.
    if (auto b = bar(); b && kind != MainMenuBarButton::Kind::SIZEOF) b->dispBtnActs[size_t(kind)] = std::move(action);
}
Rect MainMenuBar::placeOf(MainMenuBarButton::Kind kind) {
    if (!bar()) return {};
    bool isEntry = kind != MainMenuBarButton::Kind::SIZEOF;
    auto& button = isEntry ? bar()->buttonList[size_t(kind)].gameObject() : *bar()->menuButton;
    Vec2 at(button.position()), size = button.size;
    // The position is taken as the centre: a button at 300, 40 of size 100 by 60 gives a corner at
    // 250, 10.
    return {at.x - size.x / 2, at.y - size.y / 2, size.x, size.y};
}
void MainMenuBar::UpdateNoticeNumber() {
    if (auto b = bar()) b->UpdateNoticeNumber();
}
// Goes by the list, not the collider, so it stays true while setMenuButton has switched that off.
bool MainMenuBar::IsEnableOutSideCollider() { return bar() && bar()->isOpen(); }
void MainMenuBar::requestTerminalSceneChange() {
    // Skips press: no check, no sound, no waiting action, and an open list is not closed here.
    if (auto b = bar()) b->SendSelectSignal(SceneList::Type::Terminal);
}
}
