#include "game/boot/title_root_component.h"
#include "engine/core/log.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/popup_list.h"
#include "game/assets/asset_manager.h"
#include "game/boot/management_manager.h"
#include "game/boot/opening_movie_data.h"
#include "game/boot/resume.h"
#include "game/boot/terms_of_use_menu.h"
#include "game/boot/user_save_data.h"
#include "game/cards/waiting_marks.h"
#include "game/common/option_manager.h"
#include "game/common/settings.h"
#include "game/common/tutorial_flag.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/system/opening_movie.h"
#include "game/movie/cri_movie_player.h"
#include "game/net/network_manager.h"
#include "game/net/requests/account_takeover_request.h"
#include "game/net/requests/top_home_request.h"
#include "game/net/requests/top_login_request.h"
#include "game/net/requests/top_signup_request.h"
#include "game/publisher/zq_game_sdk.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/shop/age_verification_menu.h"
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
static std::string textOf(const char* key) { return LocalizationManager::Get(key); }

// ---- coming in
void TitleRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    ZqGameSdk::initWithSettings();
    SetBoxCLient(false);
    takeoverWindow->isActive(false);
    versionLabel->text("Ver." + settings::text("app.version"));
    auto& servers = ManagementManager::servers().gameServers;
    serverList->gameObject().isActive(servers.size() > 1);
    serverList->items.clear();
    for (auto& server : servers) serverList->items.push_back(server.title);
    if (!servers.empty()) serverList->value(servers[0].title, true);
    playOpeningMovie(whileAlive([this] { MeridelSceneManager::endInitialize(this); }));
}
void TitleRootComponent::playOpeningMovie(std::function<void()> then) {
    auto movie = OptionManager::GetNotPlayOpeningMovie()
                     ? nullptr
                     : DataManager::getMasterData<OpeningMovieMaster>().GetEnableOpeningMovie(0);
    if (!movie || !AssetManager::isExistAssetStorage("Movie/" + movie->movieName + ".usm")) return then();
    OpeningMovieData(movie->movieName, true).OnStartBootMovie([then](const std::string& path, bool isCanSkip) {
        CRIMoviePlayer::Play(path, {.isCanSkip = isCanSkip}, then);
    });
}
void TitleRootComponent::beginStartUp() {
    SceneRootComponent::beginStartUp();
    ZqGameSdk::login();
    SetBoxCLient(true);
    showNotice();
}
void TitleRootComponent::showNotice() {
    auto& servers = ManagementManager::servers();
    auto ui = CommonUI::Instance();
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
    if (!isWaitingForKit || !DataManager::isLogin) return;
    isWaitingForKit = false;
    SetBoxCLient(true);
}
void TitleRootComponent::OnChangeServer() {
    if (auto index = serverList->index(); index >= 0) ManagementManager::chooseGameServer(size_t(index));
}

// ---- the way in
void TitleRootComponent::OnClickTitle() {
    SetBoxCLient(false);
    run(enter());
}

// Reading them opens their page, and the question stays. Without windows nobody can refuse.
static Pause termsAnswered(std::shared_ptr<std::optional<bool>> answer) {
    using Clicked = TripleButtonDlgComponent::ResultClicked;
    using Page = NetworkManager::WebViewAddressType;
    auto ui = CommonUI::Instance();
    if (!ui) *answer = true;
    auto hear = [answer, ui](auto& again, Clicked clicked) -> void {
        if (clicked != Clicked::MIDDLE) {
            *answer = clicked == Clicked::RIGHT;
            return;
        }
        WebViewManager::OpenView(textOf("WEB_VIEW_TITLE_TERMS_OF_USE"), NetworkManager::getWebViewAddress(Page::TERMS),
                                 nullptr);
        ui->setCallbackTripleButtonDlg([again](Clicked clicked) { again(again, clicked); }); // it tells one tap
    };
    if (ui)
        ui->OpenTripleButtonDlg(textOf("TITLE_TERMS"), textOf("TITLE_TERMS_MESSAGE"), textOf("TITLE_TERMS_DECLINE"),
                                textOf("TITLE_TERMS_READ"), textOf("TITLE_TERMS_ACCEPT"),
                                [hear](Clicked clicked) { hear(hear, clicked); });
    return until([answer] { return answer->has_value(); });
}

Task TitleRootComponent::enter() {
    if (!DataManager::isLogin) {
        isWaitingForKit = true;
        ZqGameSdk::login();
        co_return;
    }
    if (TermsOfUseMenu::isDue()) {
        auto answer = std::make_shared<std::optional<bool>>();
        co_await termsAnswered(answer);
        if (auto ui = CommonUI::Instance()) ui->CloseTripleButtonDlg();
        if (!**answer) {
            SetBoxCLient(true);
            co_return;
        }
        TermsOfUseMenu::Save();
    }

    auto result = std::make_shared<std::string>();
    auto note = [result](auto& text) { *result = text.empty() ? "ng" : text; };
    auto isAnswered = [result] { return !result->empty(); };
    co_await until([] { return !NetworkManager::CommunicationIsBusy(); }); // the game server gets to know the account
    for (bool isNew = false;;) {
        result->clear();
        NetworkManager::getRequest<TopLoginRequest>(note)->beginRequest();
        co_await until(isAnswered);
        if (*result != "do_signup" || std::exchange(isNew, true)) break;
        result->clear();
        NetworkManager::getRequest<TopSignupRequest>(note)->beginRequest();
        co_await until(isAnswered);
        if (*result == "ng") break;
        ListViewSort::FirstLoginSave();
    }
    bool isIn = *result != "ng" && *result != "do_signup";
    if (isIn && TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_END)) {
        result->clear();
        NetworkManager::getRequest<TopHomeRequest>(note)->beginRequest();
        co_await until(isAnswered);
        isIn = *result != "ng";
    }
    if (isIn) {
        WaitingMarks::sendLeftOver();
        co_await resumeOrEnterHub();
    } else {
        SetBoxCLient(true);
    }
}

// ---- stored data
void TitleRootComponent::askToClear(const char* messageKey, std::function<void()> clear) {
    auto ui = CommonUI::Instance();
    if (!ui) return;
    ui->OpenConfirmDialog("", textOf(messageKey), [ui, clear](bool isDecide) {
        ui->CloseConfirmDialog();
        if (!isDecide) return;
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
    bool isCode = code.size() >= ShortestTakeoverCode &&
                  std::ranges::all_of(code, [](char c) { return std::isalnum(uint8_t(c)); });
    if (isCode) {
        NetworkManager::getRequest<AccountTakeoverRequest>(whileAlive([this](auto& reply) {
            callbackInputDecide(reply);
        }))->beginRequest(code);
    } else if (auto ui = CommonUI::Instance()) {
        ui->OpenDetailInfoDialog("", "", textOf("TITLE_TAKEOVER_WRONG_CODE"));
    }
}
void TitleRootComponent::callbackInputDecide(const std::string& reply) {
    auto account = json::parse(reply);
    if (!account.isDictionary() || !account.find("userId")) return; // everything stays as it was
    auto text = [&](const char* key) {
        auto value = account.find(key);
        return value && *value ? value->text() : std::string();
    };
    takeoverWindow->isActive(false);
    UserSaveData::ChangeUserDeleteData();
    ServantCommentManager::DeleteContinueData();
    NetworkManager::SetAuth(text("userId"), text("authKey"), text("secretKey"));
    NetworkManager::WriteAuth();
    NetworkManager::SetSignup(text("name"), std::atoi(text("genderType").c_str()));
    NetworkManager::WriteSignup();
    NetworkManager::SetFriendCode(text("friendCode"));
    NetworkManager::WriteFriendCode();
    UserServantNewManager::CreateContinueDeviceSaveData(); // all that the account owns counts as seen
    UserServantCollectionManager::CreateContinueDeviceSaveData();
    ServantCommentManager::CreateContinueDeviceSaveData();
    UserEquipNewManager::CreateContinueDeviceSaveData();
    OtherUserNewManager::CreateContinueDeviceSaveData();
    UserCommandCodeNewManager::CreateContinueDeviceSaveData();
    UserCommandCodeCollectionManager::CreateContinueDeviceSaveData();
    notBuilt("SoundPlayerComponent.CreateContinueDeviceSaveData");
    ListViewSort::FirstLoginSave();
}
}
