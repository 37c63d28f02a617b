// What a login brought, told in a chain of notices. Each goes on when the one before has closed.
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/common/scene_jump_info.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/net/network_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui_windows.h"
#include "game/ui/common/login_result_data.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/userdata/friends.h"

namespace game {
static constexpr int32_t FreeSummon = 3; // the kind of summon that friend points pay
namespace {
// Under this key lies the raw text of a login made during the tutorial, from
// SaveLoginResultHavingBonusDuringTutorial until a later SetupLoginResultData takes it out.
constexpr const char* SERIALIZED_LOGIN_RESULT_SAVE_KEY = "SerializedLoginResult";

template<class... A> std::string format(const std::string& key, const A&... arguments) {
    return LocalizationManager::Format(key, arguments...);
}
using Notice = std::function<void(size_t index, Callback next)>;
// Shows 0 to count - 1, one after another, then goes on.
void chain(size_t count, Notice show, Callback end, size_t index = 0) {
    // An empty chain ends here at once, so callers needn't treat a count of 0 apart. With a count
    // of 2 the calls are show(0), show(1), then end.
    if (index >= count) return Call(end);
    // The rest of the chain is copied into next, since a notice closes long after this has
    // returned. Each show must call next exactly once: without it the chain stops and end never
    // runs, and twice would run the rest twice.
    show(index, [=] { chain(count, show, end, index + 1); });
}
}

// ---- the record
static Ref<LoginResultData> read(const std::string& result) { // nothing for a damaged one: the player gets in without
    // A failure is logged and becomes null, which the callers treat as if there were no login
    // result.
    try {
        return JsonManager::Deserialize<LoginResultData>(result);
    } catch (const std::exception& failure) {
        log::error(std::string("what the login brought can't be read: ") + failure.what());
        return nullptr;
    }
}
void CommonUI::SaveLoginResultHavingBonusDuringTutorial() {
    auto& result = NetworkManager::GetTopLoginResult();
    // The login result is looked at but not cleared, so SetupLoginResultData still finds it.
    // Nothing is kept once the tutorial's end flag is set.
    if (TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END) || !result) return;
    auto login = read(*result);
    if (!login || !login->HasAnyLoginBonus()) return;
    // The text is kept as it came, not as parsed above, so that it can later be compared with
    // another login's text. There is one key, so a later tutorial login with bonuses replaces this
    // one.
    Preferences::plain().setText(SERIALIZED_LOGIN_RESULT_SAVE_KEY, *result);
    Preferences::plain().save();
}
void CommonUI::SetupLoginResultData(const List<int32_t>& eventSvtGets) {
    // Taken into a variable of its own before the manager's is cleared. Because of the clearing, a
    // second call without a new login leaves mLoginResult null.
    auto result = NetworkManager::GetTopLoginResult();
    NetworkManager::ClearTopLoginResult();
    mLoginResult = result ? read(*result) : nullptr;
    // Leaving here doesn't touch the record kept from the tutorial, so it waits for the next login
    // that can be read.
    if (!mLoginResult) return;
    mLoginResult->DeleteLeaveSvtInfo(eventSvtGets);
    SetMaterialAddSvts();
    auto& kept = Preferences::plain();
    if (!kept.has(SERIALIZED_LOGIN_RESULT_SAVE_KEY)) return;
    auto earlier = kept.getText(SERIALIZED_LOGIN_RESULT_SAVE_KEY);
    // Removed before it is read: a damaged record is dropped once instead of failing again at
    // every login.
    kept.remove(SERIALIZED_LOGIN_RESULT_SAVE_KEY);
    kept.save();
    // The same text means that the login kept during the tutorial is the one being set up now.
    // Merging it would list its bonuses twice.
    if (auto before = earlier != *result ? read(earlier) : nullptr) mLoginResult->MergeLoginBonus(before);
}
void CommonUI::SetMaterialAddSvts() {
    if (!mLoginResult || !mLoginResult->materialAddSvtIds) return;
    for (auto id : mLoginResult->materialAddSvtIds) {
        auto servant = table<ServantMaster>().getEntityFromId(id);
        if (!servant) continue;
        auto message = format("QUEST_CLEAR_CHANGE_ACTION_COLLECTION", servant->getName(-1));
        // Without a terminal scene the message is lost, as nothing here keeps it for later.
        if (auto scene = TerminalSceneComponent::Instance()) scene->TerminalList()->SetMaterialAddSvts(id, message);
    }
}
// Chains started after this find no lists and go straight to their end. A chain already running
// goes on with the list it captured.
void CommonUI::ClearLoginResultData() { mLoginResult = nullptr; }

// ---- notices
void CommonUI::StartServantEventJoinLeaveNotification(Callback end_act) {
    auto left = mLoginResult ? mLoginResult->leaveSvt : List<Ref<LeaveSvtData>>();
    auto show = [this, left](size_t i, Callback next) {
        auto servant = table<EventServantMaster>().getEntityFromId(left[i]->eventId, left[i]->svtId);
        // A servant missing from the table is passed over; calling next keeps the chain going.
        if (!servant) return next();
        OpenNotificationDialog({}, servant->leaveMessage, next, {.canMaskTouchClose = true});
    };
    chain(left ? left.size() : 0, show, end_act);
}
void CommonUI::StartLoginMessages(Callback end_act) {
    auto messages = mLoginResult ? mLoginResult->loginMessages : List<Ref<LoginMessageData>>();
    auto show = [this, messages](size_t i, Callback next) {
        OpenNotificationDialog(messages[i]->title, messages[i]->message, next, {.canMaskTouchClose = true});
    };
    chain(messages ? messages.size() : 0, show, end_act);
}

// ---- bonuses: for all days, for days in a row, of campaigns
bool CommonUI::isPointItem(Text itemName) {
    // Compares shown names, not ids, so the item's name has to match the localized text exactly.
    return itemName == text("FRIEND_POINT_NAME") || itemName == text("QP_NAME");
}

void CommonUI::showLoginBonus(const Ref<LoginBonusData>& bonus, const char* keyHead, int32_t panel_depth,
                              Callback next) {
    std::string head = keyHead, message;
    if (!bonus->items.isEmpty()) {
        // The key head picks the texts. For LOGIN_BONUS_SEQ the first line uses that key with the
        // bonus's number, a line for QP uses LOGIN_BONUS_SEQ_POINT and one for another item
        // LOGIN_BONUS_SEQ_ITEM. Without items the first line is left out too.
        message = format(head, bonus->num);
        for (auto& item : bonus->items)
            message += "\n" + format(head + (isPointItem(item->name) ? "_POINT" : "_ITEM"), item->name, item->num);
    }
    if (!bonus->message.empty()) message += "\n" + bonus->message;
    bool hasScript = bonus->script.isDictionary() && !bonus->script.members().empty();
    // A script is reason enough to open the notice without text. With neither, the bonus is
    // skipped and the chain goes on.
    if (message.empty() && !hasScript) return next();
    OpenNotificationDialogWithScript(text("LOGIN_BONUS_TITLE"), message, next, bonus->script,
                                     {.depth = panel_depth, .canMaskTouchClose = true, .sound = Se::DECIDE});
}
// Starts three chains, each begun by the end of the one before: total days, days in a row,
// campaigns. onCloseLogin comes between the second and the third, end_act after the last.
void CommonUI::StartLoginAndCampaignBonus(Callback end_act, Callback onCloseLogin, int32_t panel_depth) {
    StartTotalLoginBonus(end_act, onCloseLogin, panel_depth);
}
void CommonUI::StartTotalLoginBonus(Callback end_act, Callback onCloseLogin, int32_t panel_depth) {
    auto bonuses = mLoginResult ? mLoginResult->totalLoginBonus : List<Ref<LoginBonusData>>();
    auto show = [=, this](size_t i, Callback next) {
        showLoginBonus(bonuses[i], "LOGIN_BONUS_TOTAL", panel_depth, next);
    };
    chain(bonuses ? bonuses.size() : 0, show, [=, this] { StartSeqLoginBonus(end_act, onCloseLogin, panel_depth); });
}
void CommonUI::StartSeqLoginBonus(Callback end_act, Callback onCloseLogin, int32_t panel_depth) {
    auto login = mLoginResult;
    auto bonuses = login ? login->seqLoginBonus : List<Ref<LoginBonusData>>();
    // Worked out before the chain starts, and it counts the total bonuses already shown, so
    // onCloseLogin also runs for a login that had those alone.
    bool hadAny = login && (login->HasTotalLoginBonus() || login->HasSeqLoginBonus());
    auto show = [=, this](size_t i, Callback next) {
        showLoginBonus(bonuses[i], "LOGIN_BONUS_SEQ", panel_depth, next);
    };
    chain(bonuses ? bonuses.size() : 0, show, [=, this] {
        // The campaigns don't wait for anything onCloseLogin starts. They read mLoginResult
        // afresh, so clearing it in onCloseLogin would skip them.
        if (hadAny) Call(onCloseLogin);
        StartCampaignBonus(end_act, panel_depth);
    });
}
void CommonUI::StartCampaignBonus(Callback end_act, int32_t panel_depth) {
    auto bonuses = mLoginResult ? mLoginResult->campaignbonus : List<Ref<CampaignBonusData>>();
    auto show = [=, this](size_t i, Callback next) {
        auto& bonus = *bonuses[i];
        auto message = (bonus.isDeemedLogin ? text("LOGIN_BONUS_TOTAL_MENTAINANCE") : "") + bonus.detail + "\n\n";
        if (bonus.items) {
            // Unlike the login bonuses, no line break is put between the items here.
            for (auto& item : bonus.items) message += format("CAMPAIGN_BONUS_ITEM", item->name, item->num);
        }
        if (!bonus.addDetail.empty()) message += "\n" + bonus.addDetail;
        OpenNotificationDialogWithScript(bonus.name, message, next, bonus.script,
                                         {.depth = panel_depth, .canMaskTouchClose = true, .sound = Se::DECIDE});
    };
    chain(bonuses ? bonuses.size() : 0, show, end_act);
}

// ---- friend points
void CommonUI::StartFriendPointNotification(Callback end_act) {
    auto login = mLoginResult;
    auto player = table<TblUserMaster>().getUserData(userId());
    // With no points gained from either source there is nothing to tell, and the chain goes on at
    // once.
    if (!login || !player || (login->addFriendPoint < 1 && login->addFollowFriendPoint < 1)) return Call(end_act);

    auto supportClass = [](const char* key, int32_t number) {
        // A number of -1 stands for no class and adds nothing; 3 would look up SUPPORT_KIND_3 and
        // put it into the text of key.
        return number == -1 ? "" : format(key, text("SUPPORT_KIND_" + std::to_string(number)));
    };
    auto message = text("GET_FRIEND_POINT_TITLE");
    if (login->addFriendPoint > 0) message += format("GET_FRIEND_POINT_FP_NORMAL", login->addFriendPoint);
    if (login->addFollowFriendPoint > 0) message += format("GET_FRIEND_POINT_FP_FOLLOW", login->addFollowFriendPoint);
    message += text("GET_FRIEND_POINT_GET");
    if (login->topAddFriendPointClass != -1 || login->topAddFriendPointClassEQ != -1)
        message += text("GET_FRIEND_POINT_CLASS_TITLE");
    message += supportClass("GET_FRIEND_POINT_CLASS_NORMAL", login->topAddFriendPointClass);
    message += supportClass("GET_FRIEND_POINT_CLASS_EVENT", login->topAddFriendPointClassEQ);
    message += format("GET_FRIEND_POINT_NOW_POINT", player->friendPoint);
    // Added at the limit as well as above it.
    if (player->friendPoint >= BalanceConfig::FriendPointMax) message += text("GET_FRIEND_POINT_AT_LIMIT");

    using Button = TripleButtonDlgComponent::ResultClicked;
    auto answer = [this, end_act](Button button) {
        CloseTripleButtonDlg();
        // Closing the dialog is the one answer that goes on to end_act. The other two leave for
        // another scene, so whatever was to follow in end_act doesn't run.
        if (button == Button::CANCEL) return Call(end_act);
        using Fade = MeridelSceneManager::FadeType;
        if (button == Button::MIDDLE) {
            auto jump = make<SceneJumpInfo>("SupportSelectScene");
            jump->SetReturnScene(SceneList::Type::Terminal);
            MeridelSceneManager::transitionScene(SceneList::Type::SupportSelect, Fade::BLACK, jump);
        } else {
            // Set before the change of scene, since this transition carries no jump info to say
            // which summon is meant.
            TerminalPramsManager::SummonType = FreeSummon;
            MeridelSceneManager::transitionScene(SceneList::Type::Summon, Fade::BLACK);
        }
    };
    OpenTripleButtonDlg({}, message, text("COMMON_CONFIRM_CLOSE"), text("GET_FRIEND_POINT_SUPPORT_BTN"),
                        text("GET_FRIEND_POINT_GACHA_BTN"), answer, 30, int32_t(FRIENDPOINT_NOTIFY_DIALOG_Y), 10, true,
                        Se::DECIDE, Se::DECIDE);
    // The greetings before it are closed in the middle: whoever taps his way through them closes this one, too.
    auto &closing = *tripleButtonDialog->closeBtn, &middle = *tripleButtonDialog->middleBtn;
    // Kept aside because the next line overwrites it; without it both buttons would end up in the
    // middle button's place. The swap has to come after the opening, as the dialog may not exist
    // before.
    auto place = closing.localPosition();
    closing.localPosition(middle.localPosition());
    middle.localPosition(place);
}
}
