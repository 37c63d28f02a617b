/*
 * Leads a developer through nested lists: first the script bundles, then the objects in one of
 * them, then the chosen script in the player. Each level is a task that awaits the next, so
 * leaving one returns to the list before it. The object list is filtered by two switches and
 * passes on a line to start from; play() loads the script, lets branches be chosen if there are
 * some, and returns when it has ended.
 */
#include "game/debug/script_asset_list_view_menu.h"
#include "game/assets/asset_manager.h"
#include "game/debug/debug_list_view_menu.h"
#include "game/debug/script_branch_menu.h"
#include "game/masterdata/script.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(ScriptAssetListViewMenu, scriptBranchMenu)
using Item = ScriptObjectListViewItem;

// Null means that the script has no entry of its own or that there is no player;
// IsDefaultEncrypt() takes both as the default.
static Ref<ScriptEncryptEntity> keyOf(const Item& item) {
    auto player = ScriptManager::Instance();
    return player ? player->GetEncryptEntity(item.Name()) : nullptr;
}
bool Item::IsDefaultEncrypt() const { return !keyOf(*this); }
bool Item::IsExistKey() const {
    auto entry = keyOf(*this);
    // A key that isn't found and one that is empty count alike as missing.
    return entry && !DidAviZerevEvoz::GetAssetbundleKey(entry->keyType).value_or("").empty();
}
std::string Item::TitleText() const {
    auto entry = keyOf(*this);
    return entry ? Name() + " " + entry->keyType + " " + (IsExistKey() ? "〇" : "×") : Name();
}

Task ScriptAssetListViewMenu::Open() {
    auto bundles = AssetManager::getAssetStorageList("ScriptActionEncrypt");
    DebugOpened<DebugListWindow> list(*this);
    list->Show("素材劇本", DebugListWindow::lastParts(bundles));
    while (DebugPick pick = co_await list->pick()) {
        // The row's index is used for bundles directly, so the rows must keep its order.
        if (pick.isRow()) co_await openObjects(bundles.at(size_t(pick.index)));
    }
}
Task ScriptAssetListViewMenu::openObjects(std::string assetName) {
    // The values are positions in the list given to SetButtons() and must keep its order.
    enum Button : int32_t { READABLE, UNREADABLE, CHECK };
    DebugOpened<DebugListWindow> list(*this);
    // The title stands over an empty list while the bundle loads. It is the part after the last
    // slash; without a slash, npos + 1 is 0 and the whole name stays.
    list->Show(assetName.substr(assetName.rfind('/') + 1), {});
    auto bundle = co_await answer<Ref<AssetData>>([&](auto tell) {
        // If loading can't begin, the wait is ended with no bundle, and the list stays empty.
        if (!AssetManager::loadAssetStorage(assetName, tell)) tell();
    });
    // Releases the bundle however the task ends, also when it is dropped while waiting.
    std::shared_ptr<void> held(nullptr, [bundle](void*) {
        if (bundle) AssetManager::releaseAsset(bundle);
    });
    std::vector<Item> shown;
    auto fill = [&] {
        shown.clear();
        std::vector<DebugRow> rows;
        for (auto& name : bundle ? bundle->GetObjectNameList() : std::vector<std::string>()) {
            Item item{name};
            // A skipped object goes into neither list, so a row's index always fits shown. With
            // both switches off nothing is left.
            if (!(item.isReadable() ? DispEnableEncrypt : DispDisableEncrypt)) continue;
            rows.push_back({item.TitleText()});
            shown.push_back(item);
        }
        list->Show(assetName.substr(assetName.rfind('/') + 1), std::move(rows));
    };
    auto showSwitches = [&] {
        auto mark = [](bool isOn) { return isOn ? std::string("✓ ") : "□ "; };
        list->SetButtons({mark(DispEnableEncrypt) + "可讀", mark(DispDisableEncrypt) + "不可讀",
                          mark(ScriptChecker::GetScriptForceCheckOnSetting()) + "分歧"});
    };
    fill();
    showSwitches();
    list->SetInput("起始行", "", true);
    while (DebugPick pick = co_await list->pick()) {
        if (pick.isRow()) {
            // Text that isn't a number gives -1 as the line.
            co_await play(assetName, shown.at(size_t(pick.index)).path,
                          script::readNumber(list->GetText()).value_or(-1));
        } else if (pick.isButton(CHECK)) {
            // This switch doesn't filter, so the rows needn't be filled again.
            ScriptChecker::SetScriptForceCheckOnSetting(!ScriptChecker::GetScriptForceCheckOnSetting());
        } else if (pick.kind == DebugPick::Kind::BUTTON) {
            auto& isShown = pick.isButton(READABLE) ? DispEnableEncrypt : DispDisableEncrypt;
            isShown = !isShown;
            fill();
        }
        showSwitches();
    }
}
Task ScriptAssetListViewMenu::play(std::string assetName, std::string label, int32_t jumpLine) {
    if (!assetName.starts_with(ScriptManager::textPath) || label.empty()) co_return;
    auto startMode = ScriptChecker::GetStartModeForAssetStorage(assetName, label);
    // Cut at the first slash, unlike the title: "A/B/C" gives "B/C".
    auto scriptName = assetName.substr(assetName.find('/') + 1);
    std::string failure;
    ScriptBranchMenu::Rows branches;
    try {
        branches = co_await answer<ScriptBranchMenu::Rows>(
            [&](auto tell) { ScriptChecker::DebugScriptLoad(scriptName, label, tell); });
    } catch (const std::exception& e) {
        // A coroutine can't await inside a catch block, so the message is kept and shown after it.
        failure = e.what();
    }
    if (!failure.empty()) {
        co_await answer<bool>([&](auto tell) { CommonUI::Instance()->OpenErrorDialog("Exception", failure, tell); });
        co_return;
    }
    // Without branches the menu is skipped; leaving the menu without a choice plays nothing.
    if (!branches.empty() &&
        !co_await answer<bool>([&](auto tell) { scriptBranchMenu->Open(std::move(branches), tell); }))
        co_return;
    // Lasts until the end of this task, so over the whole playing and the start of the fade.
    DebugCover cover(*this);
    co_await answer<bool>([&](auto tell) { ScriptChecker::DebugPlay(startMode, scriptName, label, jumpLine, tell); });
    CommonUI::Instance()->maskFadein(0.1f);
}
}
