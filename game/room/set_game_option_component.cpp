/*
 * Runs the options page and the download of all assets. On entry the atlas is loaded before the
 * rows are refreshed, as switches may draw their titles from it. On the way out the choices that
 * still wait in the switches are handed over first, and then everything is saved with one request.
 * The download holds the room through all its steps, from the question to the player until the
 * picture is back.
 */
#include "game/room/set_game_option_component.h"
#include "engine/core/answer.h"
#include "engine/view/grid.h"
#include "engine/view/scroll_view.h"
#include "game/assets/asset_manager.h"
#include "game/assets/atlas_manager.h"
#include "game/boot/management_manager.h"
#include "game/common/option_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/room/blacklist_root_component.h"
#include "game/room/my_room_control.h"
#include "game/room/option_rows.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(SetGameOptionComponent, optionScroll, rows)
CALLABLE(SetGameOptionComponent, OnClickBlacklist)
FIELDS(FullDownloadControl)
CALLABLE(FullDownloadControl, OnClickFullDl)

// ---- the page
Task SetGameOptionComponent::enter() {
    co_await answer<Told>([](auto tell) { AtlasManager::LoadMyRoomAtlas(tell); });
    for (auto row : gameObject().allBelow<OptionRow>()) {
        row->gameObject().isActive(true); // those that this server doesn't offer hide themselves
        row->Refresh();
    }
    // Comes after the loop, when it is settled which rows have hidden themselves, so that the grid
    // is laid out for those that remain.
    rows->reposition();
    optionScroll->resetPosition();
    co_return;
}
void SetGameOptionComponent::reflectionGameOption(std::function<void()> stored) {
    // Has to come before SaveData(), which would otherwise miss the choices that still wait.
    for (auto row : gameObject().allBelow<OptionSwitch>()) row->store();
    SoundManager::stopSe("testSe", 0); // with which he tried the volume
    SoundManager::stopVoice("testVoice", 0);
    OptionManager::SaveData(std::move(stored));
}
Task SetGameOptionComponent::leave() {
    // Waits until the options are saved before the page is gone. quit() can't wait, so it starts
    // the same saving with a callback that does nothing.
    co_await answer<Told>([this](auto tell) { reflectionGameOption(tell); });
    AtlasManager::ReleaseMyRoomAtlas();
}
void SetGameOptionComponent::quit() {
    AtlasManager::ReleaseMyRoomAtlas();
    reflectionGameOption([] {});
}
void SetGameOptionComponent::OnClickBlacklist() {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    room().Open<BlacklistRootComponent>();
}

// ---- the download of everything
void FullDownloadControl::OnClickFullDl() {
    if (gameObject().getAbove<MyRoomControl>()->isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    run(download());
}
Task FullDownloadControl::download() {
    // Lives as long as this task, so it ends on either way out. Until then OnClickFullDl() turns
    // down another tap.
    auto holding = gameObject().getAbove<MyRoomControl>()->hold();
    auto ui = CommonUI::Instance();
    auto assets = AssetManager::Instance();
    assets->SetupAssetStorageAll();
    bool isWanted = false;
    // The size is known only after the setup above. With nothing to fetch, isWanted stays false
    // and the task ends the same way as when the player declines.
    if (AssetManager::getDownloadSize() < 1) {
        co_await tellPlayer({}, text("CONNECT_LATEST_MESSAGE"));
    } else {
        isWanted = co_await askPlayer(
            text("FULLDOWNLOAD_CONFIRM_TITLE"),
            LocalizationManager::Format("FULLDOWNLOAD_CONFIRM_MSG", assets->GetDownloadSizeString()),
            {.decide = text("FULLDOWNLOAD_CONFIRM_DECIDE"), .cancel = text("COMMON_CONFIRM_CANCEL")});
    }
    if (!isWanted) {
        assets->CancelDownloadAssetStorageAll();
        co_return;
    }
    constexpr auto FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
    // The screen is fully black before the download begins and the bar appears.
    co_await answer<Told>([ui](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
    assets->DownloadAssetStorageAll(ManagementManager::DownloadParallelMax());
    ui->SetLoadMode(ConnectMark::Mode::LOAD_BAR_CANCEL);
    // At least one frame passes before IsBusyLoad() is asked. The loop ends the same way whether
    // everything arrived or the player stopped it, and the clearing up below serves both.
    do co_await nextFrame();
    while (ui->IsBusyLoad());
    ui->SetLoadMode(ConnectMark::Mode::DEFAULT);
    assets->CancelDownloadAssetStorageAll();
    ui->maskFadein(FadeTime);
}
}
