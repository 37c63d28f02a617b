/*
 * Fills the player's profile card and lets name, message, gender and birthday be changed from it.
 * showMstProfile reads the player's record afresh and sets every part of the card; each change
 * sends a request and then calls it again, so the card shows what the record holds and not what
 * was typed. Changes are kept apart by a turn, a shared token that begin() hands out and that the
 * running task holds to its end, while the card keeps only a weak link to it. The card appears
 * either as a page of the room or in a window of its own, so the room above it may be missing.
 */
#include "game/room/mst_profile_component.h"
#include "engine/core/answer.h"
#include "engine/view/bars.h"
#include "engine/view/panel.h"
#include "engine/view/text_input.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/gender.h"
#include "game/common/kinds/grade.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/net/reply.h"
#include "game/net/requests/set_user_birth_day_request.h"
#include "game/net/requests/user_name_change_request.h"
#include "game/room/my_room_control.h"
#include "game/sound/sound_manager.h"
#include "game/stage/windows/command_spell_window_component.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/command_spell_icon.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_account.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant.h"
#include <chrono>

namespace game {
// OnChangeInput and setCommandSpellInfo are also called by their names as strings further down, so
// renaming one means changing the list and the string together.
FIELDS(UserNameInputMenu, nameText)
FIELDS(UserMessageInputDlg)
FIELDS(InputUserBirthDayWindow, noticeLb, birthMonthInput, birthDayInput)
CALLABLE(InputUserBirthDayWindow, OnChangeInput)
FIELDS(MstHaveItemInfoComponent, itemIcon, itemNameLabel, itemNumTxt, imageId)
FIELDS(MstProfileComponent, masterFigure, userNameTxt, genderTypeLb, messageLabel, birthDayLb, friendCodeLb, loginLb,
       userLevelLb, userMaxLvLb, userExpLb, profileBg, nameLine, setBirthBtn, expBar, cmdSpellIcon, recoverTimeLb,
       cmdSpellWinComp, changeNameWindow, userMessageInputDlg, inputBirthDayWindow)
CALLABLE(MstProfileComponent, OpenExpInfo, onClickCmdSpell, OnClickNameChangeBtn, onClickMessageChange, genderChange,
         showSetBirthDayDlg, setCommandSpellInfo)
FIELDS(MasterProfilePage)
FIELDS(MasterProfileWindow, titleInfo, bgTexture)

// ---- what he owns
void MstHaveItemInfoComponent::setItemInfo(const UserGameEntity& player) {
    using Id = ImageItem::Id;
    // imageId chooses everything about the entry: the picture, the key of the name and which
    // amount is shown.
    itemIcon->SetItemImage(Id(imageId));
    itemNameLabel->text(text(formatText("MASTER_PROFILE_ITEM_{0}", imageId)));
    int32_t servants, equips;
    // One call fills both counts by reference, whichever of them is wanted.
    table<UserServantMaster>().getCount(servants, equips, true);
    auto ofRoom = [](int32_t held, int32_t room) { return LocalizationManager::Format("SUM_INFO", held, room); };
    auto count = [&]() -> std::string {
        switch (Id(imageId)) {
        case Id::SERVANT_SVT: return ofRoom(servants, player.svtKeep);
        case Id::SERVANT_EQ: return ofRoom(equips, player.svtEquipKeep);
        case Id::COMMAND_CODE: return ofRoom(table<UserCommandCodeMaster>().getCount(), player.CommandCodeKeep());
        case Id::STONE: return LocalizationManager::GetUnitInfo(player.stone);
        case Id::RARE_PRI: return LocalizationManager::GetUnitInfo(player.rarePri);
        case Id::MANA: return LocalizationManager::GetUnitInfo(player.mana);
        case Id::QP: return LocalizationManager::Format("CURRENT_QP_UNIT", player.qp);
        case Id::FRIEND_POINT: return LocalizationManager::Format("CURRENT_FRIEND_POINT_UNIT", player.GetFriendPoint());
        // An item without a case gets an empty amount, while its picture and name are still set.
        default: return {};
        }
    };
    itemNumTxt->text(count());
}

// ---- the card
static std::chrono::year_month_day dayOf(int64_t seconds) {
    // Days are counted in UTC. Rounding down keeps every second of a day on that day: 86399 is
    // still 1 January 1970 and 86400 is the 2nd.
    return std::chrono::floor<std::chrono::days>(std::chrono::sys_seconds(std::chrono::seconds(seconds)));
}
void MstProfileComponent::showMstProfile() {
    // The other methods work with this stored record, so the card must have been shown once before
    // any of them runs.
    player = UserGameMaster::getSelfUserGame();
    auto outfit = table<UserEquipMaster>().getEntityFromId(player->getActiveUserEquipId());
    // Without an outfit the figure is drawn with equip id 0.
    masterFigure->SetCharacter(UIMasterFigureRenderOld::MY_ROOM, player->genderType, outfit ? outfit->equipId : 0, {});
    userNameTxt->text(player->name);
    genderTypeLb->text(text("GENDER_" + std::string(Gender::ToName(Gender::Type(player->genderType)))));
    messageLabel->text(player->message.empty() ? text("MESSAGE_CHANGE_NO_INPUT") : player->message);
    // The colour is set in both cases, because the card is filled again after each change and a
    // label once grey would otherwise stay grey.
    messageLabel->colour(player->message.empty() ? Colour(0.6f, 0.6f, 0.6f, 1) : Colour(1));
    friendCodeLb->text(LocalizationManager::GetNumberFormat(player->friendCode));
    // Zero means that no birthday has been given. The day worked out from it is then thrown away,
    // and the button for entering one is shown.
    bool isKnown = player->birthDay > 0;
    auto birthday = dayOf(player->birthDay);
    birthDayLb->text(isKnown ? formatText("{0}月 {1}日", unsigned(birthday.month()), unsigned(birthday.day())) : "");
    setBirthBtn->isActive(!isKnown);

    // Without a grade the two images are left as they are.
    if (auto grade = Grade::GetKind(*player); grade != Grade::Kind::NONE) {
        AtlasManager::SetGradeIcon(profileBg, Grade::GetMasterProfileBgImage(grade));
        AtlasManager::SetGradeIcon(nameLine, Grade::GetMasterProfileBgLineImage(grade));
    }
    userLevelLb->text(std::to_string(player->lv));
    userMaxLvLb->text(formatText("/{0}", BalanceConfig::UserLevelMax));
    int64_t gained, left;
    float part = 1;
    // When no further level is to be gained, the text is "MAX". The bar starts from a full 1
    // before the call may change it.
    bool isRising = player->getExpInfo(gained, left, part);
    userExpLb->text(
        isRising ? LocalizationManager::Format("MASTER_NEXT_EXP", LocalizationManager::GetNumberFormat(left)) : "MAX");
    expBar->value(part);
    for (auto thing : gameObject().allBelow<MstHaveItemInfoComponent>()) thing->setItemInfo(*player);

    // A player without a login row is shown with zero logins, and the line about the next bonus is
    // left out.
    auto login = table<UserLoginMaster>().getEntityFromId(userId());
    auto total = login ? login->totalLoginCount : 0;
    auto days = table<TotalLoginMaster>().getNextLoginBonusDay(total);
    auto words = LocalizationManager::Format("MASTER_LOGIN_COUNT",
                                             LocalizationManager::GetNumberFormat(login ? login->seqLoginCount : 0),
                                             LocalizationManager::GetNumberFormat(total));
    if (login && days > 0) words += LocalizationManager::Format("NEXT_TOTAL_LOGIN_BONUS_DAYS", days);
    loginLb->text(words);
    setCommandSpellInfo();
    // The display is set at once and then by a timer. As this method runs again after each change,
    // a timer already waiting is kept, or a second one would run beside it. hideMstProfile ends
    // it.
    if (!isCallPending("setCommandSpellInfo")) callLater("setCommandSpellInfo", 1, 1);
}
void MstProfileComponent::setCommandSpellInfo() {
    int32_t count = 0;
    int64_t left = 0;
    player->getCmdSpellInfo(count, left);
    cmdSpellIcon->SetData(player);
    // With nothing left to wait for, the label is emptied. Otherwise the seconds are split: 3725
    // gives 1 hour, 2 minutes and 5 seconds.
    recoverTimeLb->text(left < 1 ? ""
                                 : text("COMMNAD_SPELL_RECV_TXT") + "\n" +
                                       LocalizationManager::Format("COMMAND_SPELL_RECOVER_TIME", left / 3600,
                                                                   left / 60 % 60, left % 60));
}
void MstProfileComponent::hideMstProfile() {
    // The timer is stopped along with the figure's release; showing the card again brings both
    // back.
    cancelCalls();
    masterFigure->ReleaseCharacter();
}
void MstProfileComponent::OpenExpInfo() {
    // The callback does nothing but hold the turn: as long as the dialog keeps it, no change can
    // be started.
    if (auto turn = begin())
        CommonUI::Instance()->OpenNotificationDialog(text("MASTER_TOTAL_EXP"),
                                                     LocalizationManager::GetNumberFormat(player->exp), [turn] {},
                                                     {.canMaskTouchClose = true});
}
void MstProfileComponent::onClickCmdSpell() {
    // Waits for a running change but takes no turn of its own, so the sound that begin() would
    // play is played here.
    if (!editing.expired()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto& window = *cmdSpellWinComp;
    window.setInitData(BattleWindowComponent::ACTIONTYPE::ALPHA, 0.15f, false);
    window.InitializeCommandSpell(nullptr, CommandSpellWindowComponent::MODE::NO_BATTLE);
    window.setCallBackPushClose(whileAlive([this] { cmdSpellWinComp->Close(); }));
    window.Open();
}

// ---- what others see of him
void UserNameInputMenu::OpenChangeNameWindow(const std::string& name, CallbackFunc callback) {
    // The present name is only shown beside the input, which opens empty.
    nameText->text(name);
    DeckNameInputMenu::Open("", "", std::move(callback));
}
void UserMessageInputDlg::Open(const std::string& message, CallbackFunc callback) {
    // Set back at each opening, so that the old message is cleared once more on the next first
    // touch.
    isFirstSelected = false;
    nameInput->defaultText(text("MESSAGE_CHANGE_NO_INPUT"));
    DeckNameInputMenu::Open(message, "", std::move(callback));
}
void UserMessageInputDlg::update() {
    // The old message stays readable until the input is first selected and is then emptied. Later
    // selections leave alone what has been typed.
    if (isFirstSelected || !nameInput->isSelected()) return;
    isFirstSelected = true;
    nameInput->value("");
}
// Returns null, without a sound, while another change runs or the room is held, and callers then
// do nothing. Inside a room the token is the room's own hold, so the room is kept still for just
// as long. Elsewhere a plain token does.
MstProfileComponent::Turn MstProfileComponent::begin() {
    auto room = gameObject().getAbove<MyRoomControl>();
    if (!editing.expired() || (room && room->isHeld())) return nullptr;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto turn = room ? room->hold() : std::make_shared<bool>();
    // The link has to be weak: a strong one would keep the turn alive for ever and block each
    // later change.
    editing = turn;
    return turn;
}
void MstProfileComponent::OnClickNameChangeBtn() {
    if (auto turn = begin()) run(edit(turn, true));
}
void MstProfileComponent::onClickMessageChange() {
    if (auto turn = begin()) run(edit(turn, false));
}
Task MstProfileComponent::edit(Turn turn, bool isName) {
    // The task sleeps here until the window answers. Cancel becomes an empty optional, which is
    // not the same as deciding on an empty text.
    auto typed = co_await answer<std::optional<std::string>>([&](auto tell) {
        auto hear = [tell](bool isDecide, const std::string& words) {
            tell(isDecide ? std::optional(words) : std::nullopt);
        };
        isName ? changeNameWindow->OpenChangeNameWindow(player->name, hear)
               : userMessageInputDlg->Open(player->message, hear);
    });
    // Name, gender and message travel together in one request, so the two that were not edited are
    // sent as they stand.
    if (typed)
        co_await send(turn, isName ? *typed : player->name, player->genderType, isName ? player->message : *typed);
    auto window = isName ? static_cast<DeckNameInputMenu*>(&*changeNameWindow) : &*userMessageInputDlg;
    // The window closes only after the reply, and the closing is waited for too, so the turn ends
    // when the window has gone.
    co_await answer<Told>([&](auto tell) { window->Close(tell); });
}
// The unnamed turn is there to be held: as a parameter of the coroutine it lives until the reply
// has come and the card is drawn again. The texts are taken by value for the same reason, since
// the task outlasts the caller's temporaries.
Task MstProfileComponent::send(Turn, std::string name, int32_t gender, std::string message) {
    co_await replyTo<UserNameChangeRequest>(name, gender, message);
    showMstProfile(); // refused, it shows what was there before
}
void MstProfileComponent::genderChange() {
    using Type = Gender::Type;
    // Any value other than male turns to male. There is no window to ask first; the request goes
    // out on the click.
    auto next = player->genderType == int32_t(Type::MALE) ? Type::FEMALE : Type::MALE;
    if (auto turn = begin()) run(send(turn, player->name, int32_t(next), player->message));
}

// ---- his birthday
void InputUserBirthDayWindow::wake() {
    QuestionDialog::wake();
    for (auto input : {birthMonthInput.get(), birthDayInput.get()}) input->onChange.add(this, "OnChangeInput");
}
void InputUserBirthDayWindow::OnChangeInput() {
    // Looks only at whether both inputs hold something. Whether they make a real day is settled in
    // hear().
    decideButton->SetButtonEnable(!birthMonthInput->value().empty() && !birthDayInput->value().empty(), true);
}
void InputUserBirthDayWindow::OpenInputBirthDayWindow(std::function<void(Day)> callback) {
    auto answered = [this, callback](bool isDecide) { hear(isDecide, callback); };
    // If the window is still waiting after a refused request, it only takes the new callback. The
    // setup below is skipped, so the month and day stay as typed.
    if (askAgain(answered)) return;
    ask(answered, [this] {
        setButtons(Buttons::DecideAndCancel);
        show(titleLabel, text("INPUT_BIRTHDAY_TITLE"));
        show(messageLabel, text("INPUT_BIRTHDAY_INFO"));
        show(noticeLb, text("INPUT_BIRTHDAY_NOTICE"));
        show(decideLabel, text("COMMON_CONFIRM_DECIDE"));
        show(cancelLabel, text("COMMON_CONFIRM_CANCEL"));
        for (auto input : {birthMonthInput.get(), birthDayInput.get()}) input->value("");
        // Called directly, so that the decide button starts out disabled whether or not emptying
        // the inputs reports a change.
        OnChangeInput();
    });
}
void InputUserBirthDayWindow::hear(bool isDecide, std::function<void(Day)> callback) {
    auto day = typed();
    // Cancel is answered whatever the inputs hold, with a default Day whose month setBirthDay
    // reads as none.
    if (!isDecide || day) return callback(isDecide ? *day : Day());
    CommonUI::Instance()->OpenNotificationDialog(text("CHECK_BIRTHDAY_TITLE_MESSAGE"), text("CHECK_BIRTHDAY_MESSAGE"),
                                                 nullptr, {.canMaskTouchClose = true});
    // A day that doesn't exist is not passed on. The notice opens over the window, which listens
    // again with the same callback, so the waiting task notices nothing.
    askAgain([this, callback](bool isDecide) { hear(isDecide, callback); });
}
std::optional<InputUserBirthDayWindow::Day> InputUserBirthDayWindow::typed() const {
    // Text that isn't a number becomes 0, which is no valid month or day and so fails the check
    // below.
    Day day{std::atoi(birthMonthInput->value().c_str()), std::atoi(birthDayInput->value().c_str())};
    // The year is fixed only to make a full date that can be checked: 28 February passes, while 29
    // February and 31 April are turned down.
    std::chrono::year_month_day date{std::chrono::year(2001), std::chrono::month(uint32_t(day.month)),
                                     std::chrono::day(uint32_t(day.day))}; // which has no leap day
    return date.ok() ? std::optional(day) : std::nullopt;
}
void MstProfileComponent::showSetBirthDayDlg() {
    if (auto turn = begin()) run(setBirthDay(turn));
}
Task MstProfileComponent::setBirthDay(Turn) {
    for (bool isOver = false; !isOver;) { // refused, the window stays for another try
        auto day = co_await answer<InputUserBirthDayWindow::Day>(
            [this](auto tell) { inputBirthDayWindow->OpenInputBirthDayWindow(tell); });
        if (day.month) co_await replyTo<SetUserBirthDayRequest>(player->name, player->genderType, day.month, day.day);
        showMstProfile();
        // Ends on cancel or once the record holds a birthday. player was read anew just before, so
        // this sees the result of the request.
        isOver = !day.month || player->birthDay > 0;
    }
    co_await answer<Told>([this](auto tell) { inputBirthDayWindow->Close(tell); });
}

// ---- where it is shown
Task MasterProfilePage::enter() {
    get<MstProfileComponent>()->showMstProfile();
    co_return;
}
Task MasterProfilePage::leave() {
    get<MstProfileComponent>()->hideMstProfile();
    co_return;
}
void MasterProfileWindow::wake() {
    constexpr int32_t AboveTheHub = 55; // its parts are made for a page; its windows lie above every page already
    // The lift is added to the depth at hand, so it may be done only once: a panel at 3 goes to
    // 58, and a second run would take it to 113.
    for (auto panel : gameObject().allBelow<Panel>())
        if (!panel->get<BaseDialog>()) panel->depth(panel->depth() + AboveTheHub);
}
void MasterProfileWindow::ShowMstProfile(std::function<void(bool)> callback) {
    gameObject().isActive(true);
    titleInfo->setTitleInfo(nullptr, true, "", TitleInfoControl::TitleKind::PROFILE);
    titleInfo->changeTitleInfo(true, TitleInfoControl::TitleKind::PROFILE);
    // Going back only tells the callback; the window doesn't hide itself. The action is tied to
    // this object's life, because the title bar keeps it until it is pressed.
    titleInfo->SetBackBtnAct(whileAlive([this, callback] {
        titleInfo->SetBackBtnAct({}); // one answer
        SoundManager::playSystemSe(SystemSeKind::CANCEL);
        callback(true);
    }));
    // Picture and music come from static functions of the room, so they are to be had even when no
    // room stands above this window.
    bgTexture->SetAssetImage(MyRoomControl::getBgImgName());
    SoundManager::playBgm(MyRoomControl::getChangeMyRoomBgm());
    get<MstProfileComponent>()->showMstProfile();
}
}
