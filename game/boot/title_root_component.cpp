#include "game/boot/title_root_component.h"
#include "engine/view/collider.h"
#include "game/boot/meridel_scene_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/top_home_request.h"
#include "game/net/requests/top_login_request.h"
#include "game/net/requests/top_signup_request.h"
#include "game/publisher/zq_game_sdk.h"

namespace game {
FIELDS(TitleRootComponent, tapArea)
CALLABLE(TitleRootComponent, OnClickTitle)

void TitleRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    ZqGameSdk::initWithSettings();
    SetBoxCLient(false);
    MeridelSceneManager::endInitialize(this);
}
void TitleRootComponent::beginStartUp() {
    SceneRootComponent::beginStartUp();
    ZqGameSdk::login();
    SetBoxCLient(true);
}
void TitleRootComponent::SetBoxCLient(bool isEnabled) {
    if (tapArea) tapArea->isEnabled(isEnabled);
}
void TitleRootComponent::SetBoxclientBack() {
    if (auto title = world().find<TitleRootComponent>()) title->SetBoxCLient(true);
}
void TitleRootComponent::OnClickTitle() {
    SetBoxCLient(false);
    run(enter());
}
Task TitleRootComponent::enter() {
    if (!DataManager::isLogin) {
        ZqGameSdk::login();
        SetBoxCLient(true);
        co_return;
    }
    co_await until([] { return !NetworkManager::CommunicationIsBusy(); }); // the game server gets to know the account
    auto result = std::make_shared<std::string>();
    auto note = [result](auto& text) { *result = text.empty() ? "ng" : text; };
    auto isAnswered = [result] { return !result->empty(); };
    NetworkManager::getRequest<TopLoginRequest>(note)->beginRequest();
    co_await until(isAnswered);
    if (*result == "do_signup") {
        result->clear();
        NetworkManager::getRequest<TopSignupRequest>(note)->beginRequest();
        co_await until(isAnswered);
        if (*result != "ng") {
            result->clear();
            NetworkManager::getRequest<TopLoginRequest>(note)->beginRequest();
            co_await until(isAnswered);
        }
    }
    if (*result == "ng" || *result == "do_signup") {
        SetBoxCLient(true);
        co_return;
    }
    MeridelSceneManager::transitionScene(SceneList::Type::Terminal);
}
}
