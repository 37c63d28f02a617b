/*
 * Builds the title screen and turns a tap or a change of server into a run of enter(), which
 * checks the login, then the terms, and hands over to enterGame. The collider of tapArea works as
 * the lock: it goes off before an entry begins, and comes on again when the player has to stay,
 * either directly, through update() once the login is there, or through the callback given to
 * enterGame. Clearing data and taking over an account run beside this path; clearing ends in a
 * reboot, while a takeover leaves the player on the title.
 */
#include "game/boot/title_root_component.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/popup_list.h"
#include "engine/view/text.h"
#include "game/assets/asset_manager.h"
#include "game/boot/management_manager.h"
#include "game/boot/opening_movie_data.h"
#include "game/boot/rested_finger.h"
#include "game/boot/terms_of_use_menu.h"
#include "game/boot/user_save_data.h"
#include "game/boot/way_in.h"
#include "game/common/option_manager.h"
#include "game/common/settings.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/system/opening_movie.h"
#include "game/movie/cri_movie_player.h"
#include "game/net/network_manager.h"
#include "game/net/requests/account_takeover_request.h"
#include "game/net/requests/login_to_member_center_request.h"
#include "game/net/stored_login.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/age_verification_menu.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/ui/common/web_view_manager.h"
#include "game/ui/list/list_view_sort.h"
#include "game/ui/list/ui_line_input.h"
#include "game/userdata/seen_records.h"

namespace game {
FIELDS(TitleRootComponent, tapArea, versionLabel, serverList, takeoverWindow, takeoverInput)
CALLABLE(TitleRootComponent, OnClickTitle, OnClickCacheClear, OnClickDataDelete, OnClickTakeover, OnClickTakeoverDecide,
         OnClickTakeoverCancel, OnChangeServer)

static constexpr size_t ShortestTakeoverCode = 4;

// ---- coming in
void TitleRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    ZqGameSdk::initWithSettings();
    // Taps stay off until beginStartUp, so no entry can begin while the opening movie holds up the
    // initialization.
    SetBoxCLient(false);
    takeoverWindow->isActive(false);
    versionLabel->text("Ver." + settings::text("app.version"));
    auto& servers = ManagementManager::servers().gameServers;
    // With one server or none there is nothing to choose, so the list stays hidden.
    serverList->gameObject().isActive(servers.size() > 1);
    serverList->items.clear();
    serverList->onChange.set(this, "OnChangeServer");
    for (auto& server : servers) serverList->items.push_back(server.title);
    // gameServer() is used as an index here, so an empty list has to be passed over.
    if (!servers.empty()) serverList->value(servers[ManagementManager::gameServer()].title, true);
    playOpeningMovie(whileAlive([this] { MeridelSceneManager::endInitialize(this); }));
}
// Each path has to lead to `then`, since the scene's initialization ends there. It runs at once
// when the option turns the movie off, when no movie is enabled, or when its .usm file isn't in
// the asset storage; otherwise the player gets it along with the movie.
void TitleRootComponent::playOpeningMovie(std::function<void()> then) {
    auto movie =
        OptionManager::GetNotPlayOpeningMovie() ? nullptr : table<OpeningMovieMaster>().GetEnableOpeningMovie(0);
    if (!movie || !AssetManager::isExistAssetStorage("Movie/" + movie->movieName + ".usm")) return then();
    OpeningMovieData(movie->movieName, true).OnStartBootMovie([then](const std::string& path, bool isCanSkip) {
        CRIMoviePlayer::Play(path, {.isCanSkip = isCanSkip}, then);
    });
}
void TitleRootComponent::beginStartUp() {
    SceneRootComponent::beginStartUp();
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    // Nothing waits for this login. A tap that comes before it is done lands in the first branch
    // of enter(), which asks for it again.
    ZqGameSdk::login();
    SetBoxCLient(true);
    showNotice();
}
void TitleRootComponent::showNotice() {
    auto& servers = ManagementManager::servers();
    auto ui = CommonUI::Instance();
    // The exchange stands last, so the notice counts as shown only when there is a UI and a
    // message to show.
    if (!ui || servers.noticeMessage.empty() || std::exchange(isNoticeShown, true)) return;
    ui->OpenNotificationDialog(servers.noticeTitle, servers.noticeMessage);
}
void TitleRootComponent::SetBoxCLient(bool isEnabled) {
    if (auto collider = tapArea->get<Collider>()) collider->isEnabled(isEnabled);
}
void TitleRootComponent::SetBoxclientBack() {
    if (auto title = world().find<TitleRootComponent>()) title->SetBoxCLient(true);
}
void TitleRootComponent::update() {
    // Set by enter() when the login was missing. Once it is there this only gives the tap back;
    // the player has to tap again to go in.
    if (!isWaitingForKit || !DataManager::isLogin) return;
    isWaitingForKit = false;
    SetBoxCLient(true);
}
void TitleRootComponent::OnChangeServer() {
    auto index = serverList->index();
    // A negative index means that nothing is chosen, and choosing the present server again must
    // not throw away its login.
    if (index < 0 || size_t(index) == ManagementManager::gameServer()) return;
    ManagementManager::chooseGameServer(size_t(index));
    DataManager::isLogin = false; // the other server has to get to know the player first
    // As isLogin is now false, enter() only starts the login and returns, and update() gives the
    // tap back afterwards.
    SetBoxCLient(false);
    run(enter());
}

// ---- the way in
void TitleRootComponent::OnClickTitle() {
    // Off before the task starts, so a second tap can't begin a second entry.
    SetBoxCLient(false);
    run(enter());
}

// Reading them opens their page, and the question stays. Without windows nobody can refuse.
static void askForTerms(std::function<void(bool)> tell) {
    using Clicked = TripleButtonDlgComponent::ResultClicked;
    using Page = NetworkManager::WebViewAddressType;
    auto ui = CommonUI::Instance();
    if (!ui) return tell(true);
    // A lambda can't name itself, so it is handed to itself as `again` and can listen anew after
    // the page was opened. MIDDLE is the reading; of the other results only RIGHT accepts, and the
    // rest count as a refusal.
    auto hear = [tell, ui](auto& again, Clicked clicked) -> void {
        if (clicked != Clicked::MIDDLE) return tell(clicked == Clicked::RIGHT);
        WebViewManager::OpenView(text("WEB_VIEW_TITLE_TERMS_OF_USE"), NetworkManager::getWebViewAddress(Page::TERMS),
                                 nullptr);
        ui->setCallbackTripleButtonDlg([again](Clicked clicked) { again(again, clicked); }); // it tells one tap
    };
    ui->OpenTripleButtonDlg(text("TITLE_TERMS"), text("TITLE_TERMS_MESSAGE"), text("TITLE_TERMS_DECLINE"),
                            text("TITLE_TERMS_READ"), text("TITLE_TERMS_ACCEPT"),
                            [hear](Clicked clicked) { hear(hear, clicked); });
    RestedFinger::await();
}

Task TitleRootComponent::enter() {
    if (!DataManager::isLogin) {
        isWaitingForKit = true;
        ZqGameSdk::login();
        co_return;
    }
    if (TermsOfUseMenu::isDue()) {
        bool isAccepted = co_await answer<bool>([](auto tell) { askForTerms(tell); });
        // The dialog doesn't close itself on an answer, so it is closed here for both of them.
        if (auto ui = CommonUI::Instance()) ui->CloseTripleButtonDlg();
        if (!isAccepted) {
            SetBoxCLient(true);
            co_return;
        }
        // Saved before the sign-in, so a player who is refused there isn't asked for the same
        // terms again on his next tap.
        TermsOfUseMenu::Save();
    }
    co_await enterGame([this] { SetBoxCLient(true); });
}

// ---- stored data
void TitleRootComponent::askToClear(const char* messageKey, std::function<void()> clear) {
    auto ui = CommonUI::Instance();
    // Without a UI nobody can confirm, so nothing is cleared.
    if (!ui) return;
    ui->OpenConfirmDialog("", text(messageKey), [ui, clear](bool isDecide) {
        ui->CloseConfirmDialog();
        if (!isDecide) return;
        // The clearing comes before the reboot, so that the new start reads what is left.
        clear();
        ManagementManager::reboot(false);
    });
}
void TitleRootComponent::OnClickCacheClear() {
    askToClear("TITLE_CACHE_CLEAR_MESSAGE", [] { ManagementManager::titleCacheClear(); });
}
void TitleRootComponent::OnClickDataDelete() {
    askToClear("TITLE_DATA_DELETE_MESSAGE", [] {
        UserSaveData::DeleteContinueData();
        AgeVerificationMenu::DeleteContinueData();
    });
}

// ---- an account from another device
void TitleRootComponent::OnClickTakeover() {
    takeoverWindow->isActive(true);
    takeoverInput->Init();
}
void TitleRootComponent::OnClickTakeoverCancel() { takeoverWindow->isActive(false); }
void TitleRootComponent::OnClickTakeoverDecide() {
    auto code = takeoverInput->GetText();
    // At least four characters, letters and digits only: "a1b2" passes, "ab1" is too short and
    // "ab-12" fails on the dash. The cast keeps bytes above 127 from reaching isalnum as negative
    // values, for which it isn't defined.
    bool isCode = code.size() >= ShortestTakeoverCode &&
                  std::ranges::all_of(code, [](char c) { return std::isalnum(uint8_t(c)); });
    if (isCode) {
        NetworkManager::getRequest<AccountTakeoverRequest>(whileAlive([this](auto& reply) {
            callbackInputDecide(reply);
        }))->beginRequest(code);
    } else if (auto ui = CommonUI::Instance()) {
        ui->OpenDetailInfoDialog("", "", text("TITLE_TAKEOVER_WRONG_CODE"));
    }
}
void TitleRootComponent::callbackInputDecide(const std::string& reply) {
    auto account = json::parse(reply);
    // Hides game::text in this method, which is why the error message below names the namespace. A
    // key that isn't there gives an empty string, so a reply without an account fails the check of
    // the user id.
    auto text = [&](const char* key) { return script::text(account, key).value_or(""); };
    if (!isUserId(text("userId"))) { // everything stays as it was
        auto ui = CommonUI::Instance();
        if (ui && reply != RequestBase::Failed)
            ui->OpenDetailInfoDialog("", "", game::text("NETWORK_ERROR_TIME_OVER_MESSAGE"));
        return;
    }
    takeoverWindow->isActive(false);
    // Has to come before the new account is stored: it removes the sign-up and friend code files
    // and most plain preferences, and would otherwise take the new ones along with the old.
    UserSaveData::ChangeUserDeleteData();
    ServantCommentManager::DeleteContinueData();
    NetworkManager::SetAuth(text("userId"), text("authKey"), text("secretKey"));
    LoginToMemberCenterRequest::storeLogin();
    // A missing genderType becomes 0, as atoi gives that for an empty string.
    NetworkManager::SetSignup(text("name"), std::atoi(text("genderType").c_str()));
    NetworkManager::WriteSignup();
    NetworkManager::SetFriendCode(text("friendCode"));
    NetworkManager::WriteFriendCode();
    UserSaveData::CreateContinueDeviceSaveData();
    // ChangeUserDeleteData has deleted the list sortings above, so the first ones are saved anew,
    // as signIn does after a sign-up.
    ListViewSort::FirstLoginSave();
    if (auto ui = CommonUI::Instance())
        ui->OpenNotificationDialog("", LocalizationManager::Format("TITLE_TAKEOVER_DONE", withoutMarkup(text("name"))));
}
}
