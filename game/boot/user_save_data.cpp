#include "game/boot/user_save_data.h"
#include "engine/device/preferences.h"
#include "game/assets/asset_storage_cache.h"
#include "game/assets/atlas_manager.h"
#include "game/battle/battle_data.h"
#include "game/common/local_record.h"
#include "game/common/per_player.h"
#include "game/common/tutorial_flag.h"
#include "game/friends/follower_select_item_list_view_manager.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_super_boss.h"
#include "game/net/sealed_file.h"
#include "game/publisher/accounting_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/room/sound_player_component.h"
#include "game/shop/shop_root_component.h"
#include "game/story/script_manager.h"
#include "game/ui/list/list_view_sort.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
using engine::Preferences;

// Where the player stands in the tutorial, in a story and on the map.
static void deleteProgress() {
    for (auto shopHelp : {"AnonymousHelp", "RarePriHelp", "SpecialItemHelp"}) Preferences::plain().remove(shopHelp);
    TutorialFlag::DeleteContinueData();
    ScriptManager::DeleteContinueData();
    TerminalPramsManager::DeleteContinueData();
    ScrTerminalListTop::DeleteContinueData();
}

void UserSaveData::DeleteSaveData(bool clearAsset) {
    Preferences::sealed().removeAll(); // the battle and the story that he was in, too
    // Without these two the next start would take an older installation's files for new ones.
    Preferences::plain().removeAllBut({"TransitionSaveData", "AppVersion"});
    InitContinueData(true);
    DataManager::ClearCacheAll();
    if (clearAsset) AssetStorageCache::ClearCacheAll(true);
    Preferences::plain().save();
}
void UserSaveData::CreateContinueDeviceSaveData() {
    LocalRecords::CreateContinueDeviceSaveData();
    SoundPlayerComponent::CreateContinueDeviceSaveData();
}
void UserSaveData::LoginProcess() {
    LocalRecords::LoginProcess();
    SoundPlayerComponent::LoginProcess();
}
void UserSaveData::DeleteContinueData() {
    deleteProgress();
    BattleData::DeleteContinueData();
    QuestAfterAction::DeleteContinueData();
    table<EventSuperBossMaster>().DeleteContinueData();
    ShopRootComponent::DeleteContinueData();
    EventRewardSaveData::DeleteContinueData();
    ListViewSort::deleteAll();
    FollowerSelectItemListViewManager::DeleteContinueData();
    InitContinueData(true);
    Preferences::plain().save();
}
void UserSaveData::InitContinueData(bool isDeletingFiles) {
    PlayerState::beginAnew();
    TerminalPramsManager::InitLoad();
    if (isDeletingFiles) LocalRecords::DeleteSaveData();
    AccountingManager::ClearAll();
}
void UserSaveData::ChangeUserDeleteData() {
    ListViewSort::deleteAll();
    BattleData::deleteSaveData();
    BattleData::setReserveResumeBattle(false, 0, 0);
    deleteProgress();
    LocalRecords::DeleteSaveData();
    for (auto file : {DatFileName::SIGNUP_SAVE, DatFileName::FRIENDCODE_SAVE, // who he was, and what his battle paid
                      DatFileName::BATTLE_USE_CONTINUE_REQUEST_SAVE, DatFileName::BATTLE_COMMAND_SPELL_REQUEST_SAVE})
        sealed::remove(file);
    // What belongs to the device, or names its owner; all else was about the last player.
    Preferences::plain().removeAllBut({"AppVersion", "Assets", "GameServer", "LogoMain", "Option", "Transition",
                                       "UsePolicyConsent", "WaitingMarks-", "account", "serverControlFlag"});
    PlayerState::beginAnew();
    for (auto rows : DataManager::tables())
        if (!rows->isFromMasterData()) rows->Clear();
    if (auto atlases = AtlasManager::Instance())
        atlases->ReleaseNoneResidentUISkinAll(); // of how far the other had come
    Preferences::plain().save();
}
}
