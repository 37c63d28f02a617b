/*
 * Decides after a battle whether the support's owner can be befriended or followed, and puts the
 * question. setResultData has to come first, since Open looks the owner up by the id kept there;
 * Open tells "NEXT" if nothing can be asked, otherwise it arranges the page and shows the window.
 * The buttons that answer only name an event through choose. The requests, the servant dialog and
 * the change to the support scene are callable methods of their own, which report back with
 * further events. dispClassId and displayServantType are shared by the card and the servant
 * dialog, so both show the same servant.
 */
#include "game/stage/results/battle_result_friend_component.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/text.h"
#include "game/battle/battle_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/format_text.h"
#include "game/common/scene_jump_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/follow_assign_request.h"
#include "game/net/requests/friend_offer_request.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_root_component.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/windows/battle_window_component.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/class_button_control.h"
#include "game/ui/parts/friend_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(BattleResultFriendComponent, help, countRoot, followCountRoot, titleLabel, confLabel, errLabel, countLabel,
       followCountLabel, friendWarningLabel, friendIconComp, classButtonControl, leftButton, centerButton, rightButton)
CALLABLE(BattleResultFriendComponent, friendOffer, followAssign, ShowServantConf, ChangeSupportScene, OnClickFriend,
         OnClickFollow, OnClickNo, OnClickSupportInfo, ServantConfClick, OnClickHelp)

using Lessons = EventTutorialMaster;

void BattleResultFriendComponent::Init() { begin(); }
void BattleResultFriendComponent::setResultData(const resultData& result, bool enableFollow) {
    followerType = Follower::getType(result.followerType);
    followerStatus = result.followerStatus;
    targetId = result.followerId;
    dispClassId = result.followerClassId;
    eventId = result.eventId;
    enableFollowQuest = enableFollow;
}

// ---- what may be asked
void BattleResultFriendComponent::Open() {
    auto player = UserGameMaster::getSelfUserGame();
    otherUser = table<OtherUserGameMaster>().getEntityFromId(targetId);
    friendIconComp->onSupportInfo = [this] { OnClickSupportInfo(); };
    // The limit on follows is a constant for everybody, the one on friends belongs to the player's
    // record. Without a record it is 0, so no friend request can be offered.
    int32_t follows = table<UserFollowMaster>().GetFollowSum(), mostFollows = ConstantMaster::getValue("FOLLOW_NUM");
    int32_t friends = table<TblFriendMaser>().GetFriendSum(), mostFriends = player ? player->friendKeep : 0;
    bool canFollow = enableFollowQuest && follows < mostFollows, canFriend = friends < mostFriends;
    // Leaves before anything is made visible. One free place is enough to go on: with friends at
    // 50/50 but follows at 3/20 the page still opens, provided the quest allows following. From
    // here on otherUser is set, which getExistLeaderInfo and changeClass rely on.
    if (followerType != Follower::Type::NOT_FRIEND || !otherUser || (!canFollow && !canFriend)) return tell("NEXT");
    Layout(canFollow, canFriend);
    countLabel->text(formatText("{0}/{1}", friends, mostFriends));
    followCountLabel->text(formatText("{0}/{1}", follows, mostFollows));
    // Comes before the card is filled, because changeClass hands this same otherUser to the icon.
    otherUser->ChangeLimitCountBySpoilerProtection();
    auto detail = table<EventDetailMaster>().getEntityFromId(eventId);
    // Chooses which of the owner's support lists is read. It must be settled before
    // getExistLeaderInfo, which looks for leaders in that list.
    displayServantType = detail && detail->IsNeedUseEventSupport() ? List_::EventQuest : List_::MainQuest;
    gameObject().isActive(true);
    int32_t first = getExistLeaderInfo(dispClassId);
    if (classButtonControl) {
        classButtonControl->setCursor(first);
        classButtonControl->init(whileAlive([this](int32_t classPos) {
                                     SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE);
                                     changeClass(classPos);
                                 }),
                                 0, 0, false);
    }
    // Stands outside the branch because the class buttons are optional: a layout without them
    // still needs its card filled.
    changeClass(first);
    if (help) help->isActive(Lessons::IsTutorialDataExists(0, Lessons::OpenType::ON_FOLLOW));
    window->Open();
    tell("END_PROC");
    // Comes last, as the arrow is placed from the position that Layout gave the follow button.
    if (canFollow) explainFollowing();
}
// Only what he can answer is asked. A message about him takes the place of the friend request.
void BattleResultFriendComponent::Layout(bool canFollow, bool canFriend) {
    // The status number is part of the key, so status 3 looks up RESULT_FRIEND_ERR_3. An empty
    // text counts as no message.
    auto message = text(formatText("RESULT_FRIEND_ERR_{0}", followerStatus), "");
    bool hasMessage = !message.empty();
    // The message has two possible places. If he can't be followed, it stands in errLabel; if he
    // can, it goes to the warning label beside the follow question. Without a message that label
    // tells of a full friend list, and only when canFriend is false.
    errLabel->text(hasMessage && !canFollow ? message : "");
    std::string warning = hasMessage && canFollow ? message : canFriend ? "" : text("RESULT_MAXFRIEND_WARNING");
    // From here on the page is about following alone: the friend count disappears, the follow
    // count moves to the middle, and the title and the buttons follow suit.
    if (hasMessage && canFollow) canFriend = false;
    friendWarningLabel->text(warning);
    countRoot->isActive(canFriend);
    followCountRoot->isActive(canFollow);
    // Both counts together stand at -150 and 150; one alone stands at 0.
    countRoot->localPosition({canFollow ? -150.f : 0, countRoot->localPosition().y, 0});
    followCountRoot->localPosition({canFriend ? 150.f : 0, followCountRoot->localPosition().y, 0});
    titleLabel->text(text(canFollow && canFriend ? "RESULT_FRIENDANDFOLLOW_TITLE"
                          : canFriend            ? "RESULT_FRIEND_TITLE"
                                                 : "RESULT_FOLLOW_TITLE"));

    // Stricter than canFriend: a status other than 0 rules out the request even if no message
    // exists for it. The friend count then stays visible, but the button doesn't.
    bool isAsked = canFriend && followerStatus == 0;
    confLabel->text(isAsked ? text("RESULT_FRIEND_CONF") : "");
    // With nothing to answer, the left button is the only one left, so it reads as a plain close
    // and takes the gold plate instead of the steel one.
    bool isQuestion = isAsked || canFollow;
    if (auto word = leftButton->gameObject().getBelow<Label>())
        word->text(text(isQuestion ? "RESULT_FRIEND_REQUEST_NO" : "COMMON_CONFIRM_CLOSE"));
    if (auto plate = leftButton->get<Sprite>()) plate->spriteName(isQuestion ? "button_steel" : "button_gold");
    constexpr float Apart = 220;
    // Centres the row around 0, counting the left button and those that are asked. With both
    // questions x starts at -220 and the buttons stand at -220, 0 and 220; with one, at -110 and
    // 110; with none, the left button stands at 0. A hidden button doesn't advance x, so the next
    // one takes its place.
    float x = -Apart / 2 * float(isAsked + canFollow);
    for (auto [button, isShown] :
         {std::pair(leftButton.get(), true), {centerButton.get(), isAsked}, {rightButton.get(), canFollow}}) {
        auto& object = button->gameObject();
        object.isActive(isShown);
        object.localPosition({x, object.localPosition().y, 0});
        if (isShown) x += Apart;
    }
}

// ---- what following means
void BattleResultFriendComponent::explainFollowing() {
    // Asked before CheckTutorial runs and kept for the callback, which would otherwise get the
    // answer that holds once the lesson has been shown.
    bool isNew = Lessons::IsTutorialAvailable(0, Lessons::OpenType::ON_FOLLOW) && ConstantMaster::isFlag20200805();
    Lessons::CheckTutorial(0, Lessons::OpenType::ON_FOLLOW, whileAlive([this, isNew] {
                               if (isNew) pointAtFollow();
                           }));
}
void BattleResultFriendComponent::pointAtFollow() {
    auto hub = CommonUI::Instance();
    if (!hub) return;
    auto button = rightButton->get<Widget>();
    // The button's position is taken as its middle. At (220, -100) with a size of 200 by 54 the
    // arrow points at (220, -73), and the marked area begins at (120, -127). The fixed size stands
    // in when the button has no widget.
    Vec2 at(rightButton->gameObject().position()), size = button ? button->size() : Vec2(200, 54);
    // Set only once there is a hub to show the arrow; choose reads it to know that there is one to
    // take down.
    isPointing_ = true;
    hub->OpenTutorialNotificationDialogArrow(text("TUTORIAL_MESSAGE_FOLLOW_OFFER"), at + Vec2(0, size.y / 2),
                                             Rect{at.x - size.x / 2, at.y - size.y / 2, size.x, size.y}, 0.f, {0, 60},
                                             -1);
}
// Takes the arrow down before the event goes out. The flag is read and cleared in one step, so a
// further click doesn't close the arrow again.
void BattleResultFriendComponent::choose(const std::string& event) {
    auto hub = CommonUI::Instance();
    bool wasPointing = std::exchange(isPointing_, false);
    if (wasPointing && hub) hub->CloseTutorialNotificationDialogArrow();
    // Who was picked out for him before he followed anybody is no longer offered.
    auto picked = wasPointing && event == "FOLLOW_CONNECT" ? table<PickupUserFollowerMaster>().getEntityFromId(userId())
                                                           : nullptr;
    // Emptied before tell, so that whatever the event starts already finds the pick gone.
    if (picked) picked->followerInfo = {};
    tell(event);
}

// ---- his card
int32_t BattleResultFriendComponent::getExistLeaderInfo(int32_t classPos) const {
    // Keeps the wanted class if it has a leader in the chosen list. Otherwise the first entry that
    // holds a servant decides, and -1 says that there is none.
    if (otherUser->getServantLeaderInfo(classPos, displayServantType)) return classPos;
    for (auto& entry : orEmpty(otherUser->userSvtLeaderHash)) {
        if (entry->svtId > 0) return entry->classId;
    }
    return -1;
}
void BattleResultFriendComponent::changeClass(int32_t classPos) {
    // Kept for ShowServantConf, which opens the servant of the class that the card shows.
    dispClassId = classPos;
    friendIconComp->Set(otherUser, true, classPos, displayServantType, followerType);
    friendIconComp->playerNameLabel->text(withoutMarkup(otherUser->userName)); // who is asked about can be read
}
void BattleResultFriendComponent::ShowServantConf() {
    auto shown = otherUser ? otherUser->getServantLeaderInfo(dispClassId, displayServantType) : nullptr;
    auto hub = CommonUI::Instance();
    auto closed = whileAlive([this] { tell("CLOSE"); });
    // Without a servant or a hub "CLOSE" is told at once, so whoever waits for the end of the
    // dialog still hears it.
    if (!shown || !hub) return closed();
    SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE);
    // The dialog's answer doesn't matter. "CLOSE" is handed on as the callback of closing, not
    // told when the player taps.
    hub->OpenServantStatusDialog(ServantStatusDialog::Kind::FOLLOWER, shown,
                                 [hub, closed](bool) { hub->CloseServantStatusDialog(closed); });
}
void BattleResultFriendComponent::ChangeSupportScene() {
    auto closed = whileAlive([this] { tell("CLOSE"); });
    auto battle = MeridelSceneManager::getNowSceneRootComponent<BattleRootComponent>();
    if (!battle || !otherUser) return closed();
    SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE);
    auto jump = make<SupportInfoJump>(otherUser, FriendStatus::Kind::SEARCH, false);
    jump->SetSetupInfo(nullptr, make<QuestRestrictionInfo>(battle->data->getBattleEntity()->questId));
    // Registered before the push, so it is in place when the battle scene resumes. If the push is
    // refused there is no return to wait for, and "CLOSE" is told directly.
    battle->setCallbackBeginResume(closed);
    if (!MeridelSceneManager::pushScene(SceneList::Type::SupportSelect, MeridelSceneManager::FadeType::BLACK, jump))
        closed();
}

// ---- asked
void BattleResultFriendComponent::friendOffer() {
    SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE2);
    NetworkManager::getRequest<FriendOfferRequest>(whileAlive([this](const std::string& reply) {
        ended(reply);
    }))->beginRequest(targetId);
}
// Differs from friendOffer only in the request: both send targetId and leave the reply to ended.
void BattleResultFriendComponent::followAssign() {
    SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE2);
    NetworkManager::getRequest<FollowAssignRequest>(whileAlive([this](const std::string& reply) {
        ended(reply);
    }))->beginRequest(targetId);
}
// The request itself tells a refusal to the player.
void BattleResultFriendComponent::ended(const std::string& reply) {
    if (reply == "ng") return tell("REQUEST_NG");
    auto record = JsonManager::getDictionary(reply);
    auto message = record ? record.find("message") : nullptr;
    auto hub = CommonUI::Instance();
    // A reply without a message is a plain success. With one, "REQUEST_OK" waits until the player
    // has closed the dialog, so the page doesn't move on beneath it.
    if (!hub || !message || message->text().empty()) return tell("REQUEST_OK");
    hub->OpenNotificationDialog({}, message->text(), Callback(whileAlive([this] { tell("REQUEST_OK"); })),
                                {.canMaskTouchClose = true});
}
void BattleResultFriendComponent::OnClickNo() {
    SoundManager::playSystemSe(SeManager::SystemSeKind::CANCEL);
    choose("NEXT");
}
void BattleResultFriendComponent::OnClickHelp() {
    SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE);
    // Names no event and leaves the arrow alone, so the question stays open behind the lesson.
    Lessons::ShowTutorialWithoutCheck(0, Lessons::OpenType::ON_FOLLOW, {});
}
}
