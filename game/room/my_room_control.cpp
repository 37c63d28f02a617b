/*
 * Keeps the open pages as a stack in path and moves the player up and down it. Open() and Close()
 * check that the room is free, then start a coroutine that holds it until the slide is over.
 * Whatever else is seen follows from the top of the stack: arrange() asks that page for its kind
 * and sets title, menu bar, buttons and figure by it. A visit starts with initMyRoom() and ends
 * with quit(), which empties the stack for the next one.
 */
#include "game/room/my_room_control.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/scene/tween.h"
#include "engine/view/sprite.h"
#include "game/assets/summon_asset_manager.h"
#include "game/boot/management_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/masterdata/tables/system/my_room_add.h"
#include "game/net/reply.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/room/my_room_display.h"
#include "game/room/my_room_favourite.h"
#include "game/room/my_room_help_menu.h"
#include "game/room/my_room_list_control.h"
#include "game/room/my_room_root_component.h"
#include "game/room/my_room_state_material.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
FIELDS(MyRoomPage, bgTxtSprite)
FIELDS(MyRoomControl, titleInfo, myRoomListCtr, helpMenu)
CALLABLE(MyRoomControl, OnClickBack, onClickHelp)
using Beside = MyRoomPage::Beside;

MyRoomControl& MyRoomPage::room() const { return *gameObject().getAbove<MyRoomControl>(); }

// ---- a visit
void MyRoomControl::initMyRoom(Ref<SceneJumpInfo> jump) {
    sceneJumpInfo = std::move(jump);
    chosenMusic.clear();
    titleInfo->setTitleInfo(nullptr, true, "", TitleInfoControl::TitleKind::MYROOM);
    myRoomListCtr->Setup();
    // Pages may be active in the layout, so all are switched off before the menu slides in.
    for (auto closed : gameObject().allBelow<MyRoomPage>()) closed->gameObject().isActive(false);
    slide(myRoomListCtr->gameObject(), true);
    arrange();
    helpMenu->Init();
    // A jump to the archive goes before the help, which then waits for a visit without such a
    // jump.
    if (sceneJumpInfo && sceneJumpInfo->Name == MyRoomRootComponent::MYROOM_STATE_NEW_MATERIAL)
        Open<MyRoomStateMaterial>();
    else if (!TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_MYROOM))
        run(readHelp(), "way");
}
bool MyRoomControl::resume() {
    // A page whose resume() gives true takes over: neither returned() nor arrange() is called
    // then, and the caller hears false.
    if (page() && page()->resume()) return false;
    if (page()) page()->returned();
    arrange();
    return true;
}
void MyRoomControl::quit() {
    // Goes first, so that no enter() or leave() is still at work on path while it is walked
    // through and emptied.
    stop("way");
    for (auto& open : path)
        if (open) open->quit();
    path.clear();
    // Goes to every page below the room, also to those that weren't open.
    for (auto page : gameObject().allBelow<MyRoomPage>()) page->forget();
    sceneJumpInfo = nullptr;
}
std::shared_ptr<void> MyRoomControl::hold() {
    // All holders share one token, and held watches it without owning it. If a coroutine and a
    // callback both have it, the room is free again when the second of them lets go.
    auto token = held.lock();
    if (!token) held = token = std::make_shared<bool>();
    return token;
}

// ---- from page to page
GameObject& MyRoomControl::body() const { return page() ? page()->gameObject() : myRoomListCtr->gameObject(); }
// Sliding out leaves the object active at x = 1100. Whoever wants it off must wait SlideTime and
// do that himself, as enter() and leave() do.
void MyRoomControl::slide(GameObject& body, bool isIn) {
    if (isIn) body.isActive(true);
    PositionTween::begin(body, SlideTime, {isIn ? 0 : Away, 0, 0}).ease = Ease::InOutQuad;
}
void MyRoomControl::arrange() { // what is seen beside the present page
    // With no page open the room counts as ALL. Its title isn't set here but in initMyRoom() and
    // leave().
    auto kind = page() ? page()->kind() : MyRoomPage::Kind{.beside = Beside::ALL};
    if (page()) titleInfo->changeTitleInfo(true, kind.title, kind.titleParam);
    MainMenuBar::setMenuActive(isOneOf(kind.beside, {Beside::ALL, Beside::BAR}));
    // These comparisons rest on the order of the values in Beside, so a new value has to be put in
    // at the right rank.
    get<MyRoomDisplay>()->buttons->isActive(kind.beside >= Beside::FIGURE_AND_BUTTONS);
    get<MyRoomFavourite>()->show(kind.beside >= Beside::FIGURE);
}
void MyRoomControl::Open(MyRoomPage* next) {
    // Has to be asked before run(), because the coroutine takes the hold itself.
    if (isHeld()) return;
    get<MyRoomFavourite>()->stopSvtVoice();
    run(next ? enter(next) : tellMissing(), "way");
}
Task MyRoomControl::tellMissing() { // the layout has none
    auto holding = hold();
    co_await answer<Told>([](auto tell) { CommonUI::Instance()->OpenNotBuiltDialog("MyRoomPage", tell); });
}
// The page loads while it stands out of sight to the right, and joins path once its own enter() is
// through. If that throws, the page is switched off and the one below stays the present one.
Task MyRoomControl::enter(Ptr<MyRoomPage> next) {
    auto holding = hold();
    auto& object = next->gameObject();
    object.localPosition({Away, 0, 0});
    object.isActive(true);
    BgTxtManager::show(next->bgTxtSprite);
    std::string failure;
    try {
        // Lives as long as the try block, so the sign is gone before anything slides.
        BusySign busy(ConnectMark::Mode::LOAD);
        co_await next->enter();
    } catch (const std::exception& thrown) { // what lies below is still there
        failure = thrown.what();
    }
    if (!failure.empty()) {
        log::error("a page of the room: " + failure);
        object.isActive(false);
        co_return;
    }
    // Must be taken before the push: body() goes by the top of path and would give the new page
    // afterwards.
    Ptr<GameObject> below = &body();
    path.push_back(next);
    slide(*below, false);
    slide(object, true);
    arrange();
    // The old body is seen sliding out, so it is switched off after these 0.2 seconds and not
    // before.
    co_await seconds(SlideTime);
    below->isActive(false);
}
Task MyRoomControl::leave() {
    auto holding = hold();
    // Needs an open page; Close() checks for one before it starts this.
    auto left = path.back();
    try {
        co_await left->leave();
    } catch (const std::exception& thrown) { // the way back is open in any case
        log::error(std::string("a page of the room: ") + thrown.what());
    }
    path.pop_back();
    slide(left->gameObject(), false);
    // After the pop body() is what lay below: the page before, or the menu if that was the last
    // one.
    slide(body(), true);
    if (page())
        page()->returned();
    else
        titleInfo->setTitleInfo(nullptr, true, "", TitleInfoControl::TitleKind::MYROOM);
    arrange();
    co_await seconds(SlideTime);
    left->gameObject().isActive(false);
}
void MyRoomControl::Close() {
    if (!isHeld() && page()) run(leave(), "way");
}
void MyRoomControl::OnClickBack() {
    if (isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // One step back at a time: first the cleared room is restored, then the page may go back
    // within itself, then it closes. With no page open the way leads to the terminal.
    if (!get<MyRoomDisplay>()->isWhole()) return get<MyRoomDisplay>()->setDefSvtPos();
    if (!page()) return void(MeridelSceneManager::transitionScene(SceneList::Type::Terminal));
    if (!page()->goBack()) Close();
}

void MyRoomControl::onClickHelp() {
    if (isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (get<MyRoomFavourite>()->isSomebodyElse()) { // whose records are open
        constexpr auto AboutRecords = EventTutorialMaster::OpenType::MY_ROOM_SERVANTS_RECORDS_EPISODES_LIST;
        // The callback does nothing, but the token it has captured keeps the room held for as long
        // as the callback exists.
        return EventTutorialMaster::ShowTutorialWithoutCheck(0, AboutRecords, [holding = hold()] {});
    }
    run(readHelp(), "way");
}
Task MyRoomControl::readHelp() {
    constexpr auto Known = TutorialFlag::Id::TUTORIAL_LABEL_MYROOM;
    auto holding = hold();
    co_await answer<Told>([this](auto tell) { helpMenu->Open(tell); });
    // The flag is sent once, whether the help opened by itself or by the button.
    if (TutorialFlag::Get(Known)) co_return;
    co_await replyTo<TutorialSetRequest>(int32_t(Known)); // refused, it opens again on the next visit
}

// ---- back to the title
void MyRoomControl::GoToTitle() {
    if (isHeld()) return;
    get<MyRoomFavourite>()->stopSvtVoice();
    run(returnToTitle(), "way");
}
Task MyRoomControl::returnToTitle() {
    auto holding = hold();
    // A no ends the coroutine here, and with it the hold.
    if (!co_await askPlayer({}, text("MYROOM_TITLE_CONFIRM"))) co_return;
    ZqGameSdk::logout();
    DataManager::isLogin = false;
    ManagementManager::fadeAndReboot();
}

// ---- what the room looks and sounds like now
std::string MyRoomControl::getBgImgName() {
    auto id = table<MyRoomAddMaster>().GetChangeMyRoomBgId();
    // An id below 1 means that no other background is set: 0 gives "Back/back10400".
    return formatText("Back/back{0}", id < 1 ? DEFAULT_BG_ID : id);
}
std::string MyRoomControl::getChangeMyRoomBgm() {
    auto id = table<MyRoomAddMaster>().GetChangeMyRoomBgm();
    // Both an id of 0 and an id without a row in the table end at the default music.
    auto track = id ? table<BgmMaster>().getEntityFromId(id) : nullptr;
    return track ? track->fileName : DEFAULT_BGM_NAME;
}
}
