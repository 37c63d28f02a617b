/*
 * Maps the server's failure texts to what the client does about them. find() picks the entry and
 * dialog() the kind of dialog; the entry's `leave` function then carries out the way out. Those
 * ways end in a new start, in the hub or in quitting the app.
 */
#include "game/net/failure_action.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_data.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/wire/reply.h"
#include "game/publisher/accounting_manager.h"

namespace game {

void startAnew(bool isLogin) {
    AccountingManager::RecoverStatusReset();
    // Set before the start is asked for, so that nobody begins new work in between;
    // NetworkManager::Initialize() lifts it.
    NetworkManager::IsRebootBlock(true);
    auto& ui = NetworkUi::current();
    if (ui.isDuringStartup())
        ui.quit();
    else
        ui.reboot(isLogin);
}

namespace {
void toTitle() { startAnew(false); }
void toLogin() { startAnew(true); } // with empty tables, like every start
void updateData() {
    // The cache has to be gone before the new start.
    DataManager::ClearCacheAll();
    startAnew(false);
}
// Both ways to the hub give up the battle: its save and the reserved resumption are dropped, so it
// isn't taken up again. Only the flag for the hub differs.
void toHub(bool isRefreshed) {
    AccountingManager::RecoverStatusReset();
    BattleData::deleteSaveData();
    BattleData::setReserveResumeBattle(false, 0, 0);
    if (auto loader = ServantAssetLoadManager::Instance()) loader->EndRetryTransition(); // there he chooses anew
    NetworkUi::current().returnToHub(isRefreshed);
}
void refreshHub() { toHub(true); }
void leaveBattle() { toHub(false); }
void forgetUser() {
    // The stored login goes first, so that the new start doesn't find the refused user again.
    NetworkManager::DeleteAuth();
    DataManager::isLogin = false;
    startAnew(false);
}
void updateApp() {
    NetworkUi::current().openStore();
    NetworkUi::current().quit();
}
using Kind = FailureAction::Kind;
}

const FailureAction& FailureAction::find(std::string_view text) {
    // Built once and never changed, so the references that find() returns stay valid. The values
    // are kind, isReboot, isUrgent and leave; entries that stop after the kind have no `leave` to
    // call.
    static const std::map<std::string_view, FailureAction> all{
        {wire::fail::Retry, {Kind::Repeat}},
        {wire::fail::ChangeDomain, {Kind::Repeat}},
        {wire::fail::Stay, {Kind::Stay}},
        {wire::fail::ReloadCache, {Kind::Leave, true, false, toLogin}},
        {wire::fail::ReturnTitle, {Kind::Leave, true, false, toTitle}},
        {wire::fail::Maintenance, {Kind::Leave, true, true, toTitle}},
        {wire::fail::DataUpdate, {Kind::Leave, true, true, updateData}},
        {wire::fail::RefreshTerminal, {Kind::Leave, false, false, refreshHub}},
        {wire::fail::InvalidBattle, {Kind::Leave, false, false, leaveBattle}},
        {wire::fail::InvalidUser, {Kind::Leave, true, false, forgetUser}},
        {wire::fail::LoginAgain, {Kind::Leave, true, false, toLogin}},
        {wire::fail::AppUpdate, {Kind::Leave, true, false, updateApp}},
    };
    auto known = all.find(text);
    return known != all.end() ? known->second : all.at(wire::fail::ReturnTitle);
}

NetworkUi::Dialog FailureAction::dialog() const {
    using Dialog = NetworkUi::Dialog;
    if (kind == Kind::Stay) return Dialog::Warning;
    if (kind == Kind::Leave) return Dialog::Error;
    // Only Repeat gets this far.
    return NetworkUi::current().isDuringStartup() ? Dialog::RetryBoot : Dialog::Retry;
}
}
