// What the rows of the status tab do.
#include "engine/view/bars.h"
#include "game/assets/asset_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/format_text.h"
#include "game/common/option_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/status/switch_rows.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
using Kind = ServantStatusDialog::Kind;
static void sound(SystemSeKind kind) { SoundManager::playSystemSe(kind); }

// The rows are redrawn before the tab is armed again. Handlers that change something end here, and
// those that find nothing to change call armStatus alone.
void ServantStatusDialog::redrawStatus(Rows::InitMode mode) {
    statusTabListViewManager->SetMode(mode);
    armStatus();
}
// Receives the reports of the rows. What id means depends on the result: an index for pictures and
// command codes, a quest's id, a speed, a voice, or a number that tells buttons apart. Once the
// dialog is leaving, the tab isn't armed again; during isInit the report is dropped but the tab is
// armed.
void ServantStatusDialog::OnSelectStatus(Rows::ResultKind result, int32_t id) {
    using Result = Rows::ResultKind;
    if (isExit) return;
    if (isInit) return armStatus();
    switch (result) {
    case Result::SELECT: return armStatus();
    case Result::EQUIP1:
    case Result::EQUIP1_STATUS: return openEquipment();
    case Result::COMMAND:
    case Result::FACE:
    case Result::PORTRAIT: return choosePicture(result, id);
    case Result::COMMAND_CODE: return openCommandCode(id);
    case Result::SERVANT_QUEST: return OnClickServantQuest(id);
    case Result::TREASURE_DEVICE_SPEED: return OnClickTdSpeed(id);
    case Result::CHANGE_VOICE:
        // Choosing the voice already in use makes no sound and redraws nothing. Without an
        // argument this member reads, with one it sets, as do many others of the item.
        if (id == mainInfo->ChangeBattleVoiceSelect()) return armStatus();
        sound(SystemSeKind::DECIDE);
        mainInfo->ChangeBattleVoiceSelect(id);
        return redrawStatus(Rows::InitMode::COMMAND);
    case Result::RANDOM_LIMIT_COUNT_SUPPORT:
        sound(SystemSeKind::DECIDE);
        // The id may be -1 here, from the button that reflects the owner's setting; otherwise it
        // is the place in the list of choices.
        mainInfo->SetSupportRandomLimitCountByIndex(id);
        return redrawStatus(Rows::InitMode::RANDOM_LIMIT_COUNT_SUPPORT);
    case Result::RANDOM_LIMIT_COUNT_SETTING: return OnClickRandomLimitCountSetting(id == 1);
    case Result::RANDOM_LIMIT_COUNT_MASK: return OnclickRandomLimitCountMask(MaskType(id));
    }
}

// ---- pictures
void ServantStatusDialog::choosePicture(Rows::ResultKind place, int32_t index) {
    using Result = Rows::ResultKind;
    auto& item = *mainInfo;
    // Stages come first and costumes follow in one numbering, but a face has one stage more. With
    // CostumeIds 11 and 12, index 4 is 11 for a face and 12 for a portrait. The index must stay
    // below the stages plus the number of costumes, as it isn't checked here.
    int32_t stages = place == Result::FACE ? 4 : 3;
    int32_t picture = index < stages ? index : item.CostumeIds()[size_t(index - stages)];
    int32_t now = place == Result::FACE      ? item.IconLimitCount()
                  : place == Result::COMMAND ? item.CommandCardLimitCount()
                                             : item.PortraitLimitCount();
    if (picture == now) return armStatus();
    sound(SystemSeKind::DECIDE);
    if (place == Result::FACE) {
        item.IconLimitCount(picture);
        redrawStatus(Rows::InitMode::FACE);
    } else if (place == Result::PORTRAIT) {
        item.PortraitLimitCount(picture);
        redrawStatus(Rows::InitMode::PORTRAIT);
    } else {
        // Cards have assets of their own, so the choice is stored first and changeCommandCards
        // derives the folder from it, then redraws once that is loaded.
        item.CommandCardLimitCount(picture);
        changeCommandCards();
    }
}
void ServantStatusDialog::changeCommandCards() {
    auto folder =
        ServantAssetLoadManager::getCommandCardLoadFolderNameDisp(mainInfo->SvtId(), mainInfo->CommandCardLimitCount());
    // If the choice leads to the folder already held, only the rows need a redraw.
    if (folder == cardLoadAsset) return redrawStatus(Rows::InitMode::COMMAND);
    releaseAsset(cardLoadAsset);
    // The loading mark is for a real download; otherwise a plain mask is enough.
    busy = BusySign(AssetManager::isNeedDownload(folder) ? ConnectMark::Mode::LOAD : ConnectMark::Mode::MASK);
    // Set before the load begins, because the callback reads it: an empty name by then means the
    // cards were given up, and the rows are left alone.
    cardLoadAsset = folder;
    auto end = whileAlive([this](auto&) {
        busy = {};
        if (!cardLoadAsset.empty()) redrawStatus(Rows::InitMode::COMMAND);
    });
    // If the load doesn't start, the busy sign must be taken down here. The name is cleared too,
    // or the next choice of this folder would pass for one already loaded. The rows are still
    // redrawn, since the choice itself is stored.
    if (AssetManager::loadAssetStorage(folder, end)) return;
    busy = {};
    cardLoadAsset.clear();
    redrawStatus(Rows::InitMode::COMMAND);
}

// ---- what it wears opens a second dialog, over this one
static Kind nestedKind(Kind kind, Kind inFriend, Kind inFollower, Kind otherwise) {
    // Kinds other than FRIEND and FOLLOWER get the last argument, for which both callers give the
    // DROP kind.
    return kind == Kind::FRIEND ? inFriend : kind == Kind::FOLLOWER ? inFollower : otherwise;
}
void ServantStatusDialog::openEquipment() {
    auto hub = CommonUI::Instance();
    std::function<void(bool)> end = whileAlive([this](bool isChanged) { endNested(isChanged); });
    // This dialog hides itself once the second one is open, and endNested shows it again. Both
    // callbacks therefore have to be passed together.
    auto opened = whileAlive([this] { gameObject().isActive(false); });
    auto support = mainInfo->ServantLeaderData();
    // The player's own equipment is opened by its id. Failing that, the equipment in the leader
    // data is tried, and with neither the tap passes without a sound.
    if (hub && mainInfo->UserServant() && mainInfo->EquipTargetId1() > 0) {
        sound(SystemSeKind::DECIDE);
        hub->OpenServantEquipStatusDialog(Kind::SERVANT_EQUIP, mainInfo->EquipTargetId1(), true, end, opened);
    } else if (hub && support && support->equipTarget1 && support->equipTarget1->userSvtId > 0) {
        sound(SystemSeKind::DECIDE);
        hub->OpenServantEquipStatusDialog(
            nestedKind(kind, Kind::FRIEND_SERVANT_EQUIP, Kind::FOLLOWER_SERVANT_EQUIP, Kind::DROP_SERVANT_EQUIP),
            support->equipTarget1, end, opened);
    } else {
        armStatus();
    }
}
void ServantStatusDialog::openCommandCode(int32_t index) {
    auto hub = CommonUI::Instance();
    std::function<void(bool)> end = whileAlive([this](bool isChanged) { endNested(isChanged); });
    auto opened = whileAlive([this] { gameObject().isActive(false); });
    auto entry = mainInfo->UserServantCollection();
    auto support = mainInfo->ServantLeaderData();
    auto own = entry ? entry->getUserCommandCodeEntity(index) : nullptr;
    // Leader data is asked only when there is no collection entry. An empty slot of an own servant
    // thus ends in the warning below, never in a code from the leader data.
    auto lent = !entry && support ? support->getCommandCodeEntity(index) : nullptr;
    if (!hub || (!own && !lent)) {
        sound(SystemSeKind::WARNING);
        return armStatus();
    }
    sound(SystemSeKind::DECIDE);
    if (own)
        hub->OpenServantEquipStatusDialog(Kind::COMMAND_CODE, own, end, opened);
    else
        hub->OpenServantEquipStatusDialog(
            nestedKind(kind, Kind::FRIEND_COMMAND_CODE, Kind::FOLLOWER_COMMAND_CODE, Kind::DROP_COMMAND_CODE), lent,
            kind == Kind::FRIEND || kind == Kind::FOLLOWER, end, opened);
}
// Undoes the hiding done when the second dialog opened, whether or not anything changed there. A
// change redraws the rows and is kept in isModify.
void ServantStatusDialog::endNested(bool isChanged) {
    gameObject().isActive(true);
    if (isChanged) {
        statusTabListViewManager->SetMode(Rows::InitMode::MODIFY);
        isModify = true;
    }
    // The tab is armed in the callback of the close, not right away, so that it waits for the
    // second dialog.
    CommonUI::Instance()->CloseServantEquipStatusDialog(whileAlive([this] { armStatus(); }));
}

// ---- the servant's quests
void ServantStatusDialog::OnClickServantQuest(int32_t quest) {
    // If the opener doesn't take quests, the tree isn't asked at all, and the tap ends in the same
    // warning as a quest that isn't found.
    auto node = callbackFunc.takesQuest() ? QuestTree::Instance().GetQuestInfo(quest) : nullptr;
    auto hub = CommonUI::Instance();
    if (!node || !hub) {
        sound(SystemSeKind::WARNING);
        return armStatus();
    }
    sound(SystemSeKind::DECIDE);
    auto row = node->GetMine();
    // Kept for OnConfirmServantQuest, which is told only yes or no. Declining sets it back to 0.
    questId = quest;
    auto name = row->getQuestName();
    // Some names have a gap for the servant. It is filled before the name goes into the message,
    // and with an empty string if the servant has no row.
    if (name.find("{0}") != std::string::npos) {
        auto servant = table<ServantMaster>().getEntityFromId(row->getServantId());
        name = formatText(name, servant ? servant->getBattleName(false, -1) : std::string());
    }
    auto war = QuestTree::Instance().mfGetWarEntityByWarID(node->GetWarID());
    // Quests of another type than FRIENDSHIP take the first text. The war must be tested for null
    // before IsFolder is called, so a quest without a war shares INTERLUDE with those in a folder.
    // The key then reads, for example, SERVANT_STATUS_SERVANT_QUEST_INTERLUDE2_CONFIRM_MESSAGE.
    std::string about = node->GetQuestType() != int32_t(QuestEntity::enType::FRIENDSHIP) ? "RAINFORCEMENT"
                        : !war || war->IsFolder()                                        ? "INTERLUDE"
                                                                                         : "INTERLUDE2";
    auto key = "SERVANT_STATUS_SERVANT_QUEST_" + about + "_CONFIRM_";
    auto message = LocalizationManager::Format(key + "MESSAGE", name);
    if (callbackFunc.losesChanges) message += "\n\n" + text("SERVANT_STATUS_SERVANT_QUEST_LOSES_CHANGES");
    hub->OpenConfirmDialog(text(key + "TITLE"), message, text("SERVANT_STATUS_SERVANT_QUEST_CONFIRM_DECIDE"),
                           text("SERVANT_STATUS_SERVANT_QUEST_CONFIRM_CANCEL"),
                           whileAlive([this](bool isDecide) { OnConfirmServantQuest(isDecide); }),
                           {.fontSize = CONFIRM_DIALOG_MESSAGE_FONT_SIZE});
}
void ServantStatusDialog::OnConfirmServantQuest(bool isDecide) {
    auto hub = CommonUI::Instance();
    if (!isDecide) {
        questId = 0;
        hub->CloseConfirmDialog();
        return armStatus();
    }
    // The confirm dialog stays up until the fade is over, so its closing and the exit happen
    // behind black. The quest is handed over before Exit.
    hub->maskFadeout(MaskFade::Kind::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME, whileAlive([this] {
                         TerminalPramsManager::SetAutoResumeByQuestId(questId);
                         CommonUI::Instance()->CloseConfirmDialog();
                         Exit();
                     }));
}

// ---- settings
static void ask(const std::string& message, const char* decide, const char* cancel, std::function<void(bool)> answer,
                int32_t fontSize = 28, float messageY = 15) {
    // Only opens the question. Closing it is left to the answer, so each callback passed in must
    // call CloseConfirmDialog for both yes and no.
    if (auto hub = CommonUI::Instance())
        hub->OpenConfirmDecideDlg("", message, text(decide), text(cancel), std::move(answer),
                                  {.fontSize = fontSize, .messageY = messageY, .canMaskTouchClose = true});
}
void ServantStatusDialog::OnClickTdSpeed(int32_t speed) {
    if (speed == mainInfo->TreasureDeviceSpeedSelect()) return armStatus();
    sound(SystemSeKind::DECIDE);
    using Names = ServantStatusListViewItemDrawButton;
    auto message = LocalizationManager::Format("SERVANT_STATUS_TD_SPEED_DIALOG_MESSAGE",
                                               Names::GetTDSpeedLocalization(mainInfo->TreasureDeviceSpeedSelect()),
                                               Names::GetTDSpeedLocalization(speed));
    // Nothing is stored before the answer. After a yes redrawStatus arms the tab, but a no relies
    // on the callback of the close to do so.
    ask(message, "SERVANT_STATUS_TD_SPEED_DIALOG_DECIDE", "SERVANT_STATUS_TD_SPEED_DIALOG_CANCEL",
        whileAlive([this, speed](bool isDecide) {
            if (isDecide) {
                mainInfo->TreasureDeviceSpeedSelect(speed);
                redrawStatus(Rows::InitMode::COMMAND);
            }
            CommonUI::Instance()->CloseConfirmDialog(whileAlive([this] { armStatus(); }));
        }),
        27, 28);
}
void ServantStatusDialog::OnClickRandomLimitCountSetting(bool isOwn) {
    auto& item = *mainInfo;
    // Worked out once, before any question is asked, so that a later yes sets just what was asked
    // about.
    bool isOn = !(isOwn ? item.IsEnableOwnRandomSetting() : item.IsEnableSupportRandomSetting());
    // Captures copies and this, not the local references, because it may run after this method has
    // returned.
    auto change = [this, isOwn, isOn] {
        if (isOwn) {
            // The flag is set first, as the two calls after it are handed the item and should find
            // the new value. The support's switch doesn't concern that list.
            mainInfo->IsEnableOwnRandomSetting(isOn);
            charaGraphListViewManager->OnModifySvtRndomOwnSetting(*mainInfo);
            charaGraphListViewManager->SetEnableScroll(*mainInfo);
        } else {
            mainInfo->IsEnableSupportRandomSetting(isOn);
        }
    };
    sound(isOn ? SystemSeKind::DECIDE : SystemSeKind::CANCEL);
    constexpr int32_t SecretCostume = 12; // which nobody should show by accident
    auto& pictures = item.SupportRandomLimitCountList();
    // Asks only when switching on, for the player's own servant of this id, and if the costume is
    // among the choices. Switching off goes through at once. The list is tested for null before it
    // is searched.
    bool isDelicate = isOn && item.UserServant() && item.UserServant()->svtId == BalanceConfig::ServantIdRessa1 &&
                      pictures && std::ranges::find(pictures, SecretCostume) != pictures.end();
    if (!isDelicate) {
        change();
        return redrawStatus(Rows::InitMode::RANDOM_LIMIT_COUNT_SETTING);
    }
    ask(text("SERVANT_STATUS_RANDOM_LIMIT_COUNT_RESSA_CONFIRM_DIALOG_MESSAGE"),
        "SERVANT_STATUS_RANDOM_LIMIT_COUNT_RESSA_CONFIRM_DIALOG_DECIDE",
        "SERVANT_STATUS_RANDOM_LIMIT_COUNT_RESSA_CONFIRM_DIALOG_CANCEL", whileAlive([this, change](bool isDecide) {
            CommonUI::Instance()->CloseConfirmDialog();
            if (isDecide) change();
            // Redrawn after a no as well, which leaves the switch as it was and arms the tab
            // again.
            redrawStatus(Rows::InitMode::RANDOM_LIMIT_COUNT_SETTING);
        }));
}
void ServantStatusDialog::OnclickRandomLimitCountBattleMask() {
    // This way in doesn't pass through OnSelectStatus and its checks, so it has its own test for a
    // busy dialog.
    if (!isBusy()) OnclickRandomLimitCountMask(MaskType::RANDOM_LIMIT_COUNT_OTHER_SETTING);
}
void ServantStatusDialog::OnclickRandomLimitCountMask(MaskType type) {
    if (type == MaskType::NONE) return;
    if (type != MaskType::RANDOM_LIMIT_COUNT_OTHER_SETTING || OptionManager::GetRandomLimitCountOwn()) {
        sound(SystemSeKind::WARNING); // decided elsewhere
        return armStatus();
    }
    // With the servant's own switch off there is no setting to lead the player to.
    if (!mainInfo->IsEnableOwnRandomSetting()) return armStatus();
    sound(SystemSeKind::DECIDE);
    ask(text("SERVANT_STATUS_RANDOM_LIMIT_COUNT_DIALOG_SETTING_OWN"),
        "SERVANT_STATUS_RANDOM_LIMIT_COUNT_CONFIRM_DIALOG_DECIDE",
        "SERVANT_STATUS_RANDOM_LIMIT_COUNT_CONFIRM_DIALOG_CANCEL", whileAlive([this](bool isDecide) {
            CommonUI::Instance()->CloseConfirmDialog();
            if (isDecide) { // the player wants to see the switch, not to change it yet
                // The tab must be shown before the bar is set: EndBattleConfirm may have destroyed
                // the list, which is then made anew on showing, and the bar's value is worked out
                // for a row of it.
                SetTabKind(TabKind::STATUS);
                auto row = ServantStatusListViewItemDraw::Kind::RANDOM_LIMIT_COUNT_SETTING;
                statusTabListViewManager->scrollBar->value(statusTabListViewManager->GetScrillBarValue(row));
            }
            armStatus();
        }));
}
}
