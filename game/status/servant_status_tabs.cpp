// The tabs: which ones a kind has, and what is made when one is first shown.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/option_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/sound/sound_manager.h"
#include "game/status/battle_stage_list.h"
#include "game/status/flavor_text_list.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/random_limit_count_manager.h"

namespace game {
using Kind = ServantStatusDialog::Kind;

// Moves the dialog between its status, profile, battle and voice tabs. A tap is dropped while the
// dialog is busy; otherwise it reaches SetTabKind, which lets the battle and voice tabs start
// their loading, switches the panels, redraws the buttons and shows the list. A list is built on
// its first showing, noted in tabInitList, and only armed for input after that. The kind of dialog
// and its subject decide which buttons exist and which are grey. The music is lowered on the voice
// tab and comes back on the others.
void ServantStatusDialog::tapTab(TabKind tab) {
    if (isBusy()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    SetTabKind(tab);
}
void ServantStatusDialog::SetTabKind(TabKind tab) {
    // These two load first, and show their tab by themselves meanwhile.
    if (tab == TabKind::BATTLE && StartBattleLoad()) return;
    // StartVoiceLoad calls SetTabKind again once it has noted its voice list. That inner call gets
    // false here and goes on to show the tab, while the outer one stops.
    if (tab == TabKind::VOICE && StartVoiceLoad()) return;
    // This must come before tabKind is overwritten, since it needs to know which tab is being
    // left.
    if (tab != TabKind::VOICE && tabKind == TabKind::VOICE) StopVoice();
    tabKind = tab;
    statusTabBase->isActive(tab == TabKind::STATUS);
    profileTabBase->isActive(tab == TabKind::PROFILE);
    battleTabBase->isActive(tab == TabKind::BATTLE);
    voiceTabBase->isActive(tab == TabKind::VOICE);
    // The buttons are lit by comparing with tabKind, so the new value has to be in place already.
    layoutTabs();
    showList(tab);
    if (tab != TabKind::VOICE) restoreMusic();
    isInitTab = true;
}

// ---- buttons
void ServantStatusDialog::tabButton(TabKind tab, bool isShown, bool isUsable, const char* caption, bool isLit) {
    // Both arrays are indexed by TabKind and must keep its order. SUM has no button, so it must
    // not be passed.
    UICommonButton* buttons[] = {statusButton, profileButton, battleButton, voiceButton};
    Sprite* titles[] = {statusTitleSprite, profileTitleSprite, battleTitleSprite, voiceTitleSprite};
    auto& button = *buttons[size_t(tab)];
    button.gameObject().isActive(isShown);
    // A hidden button returns before its caption is used, which is why none can pass an empty one.
    if (!isShown) return;
    if (auto background = button.get<Sprite>()) background->spriteName(isLit ? "btn_bg_19" : "btn_bg_12");
    // The sprite name is put together from the caption and the state: an open tab with caption
    // status gives btn_txt_status_on.
    titles[size_t(tab)]->spriteName(std::string("btn_txt_") + caption + (isLit ? "_on" : "_off"));
    titles[size_t(tab)]->colour(isLit || isUsable ? Colour(1) : Colour{0.5f, 0.5f, 0.5f, 1});
    if (isLit || isUsable)
        button.SetColliderEnable(!isLit, true); // the open tab's own button does nothing
    else
        button.SetButtonEnableWithCollider(false);
}
// Each path through here sets all four buttons, as a button would otherwise keep its look from the
// last layout. Kinds with a fixed layout return from the switch; the others are decided by their
// subject below.
void ServantStatusDialog::layoutTabs() {
    auto tab = [this](TabKind which, const char* caption) { tabButton(which, true, true, caption, which == tabKind); };
    auto off = [this](TabKind which, const char* caption) { tabButton(which, true, false, caption, false); };
    auto none = [this](TabKind which) { tabButton(which, false, false, "", false); };
    auto only = [&](const char* caption) { // one tab, always open
        none(TabKind::STATUS);
        tabButton(TabKind::PROFILE, true, true, caption, true);
        none(TabKind::BATTLE);
        none(TabKind::VOICE);
    };
    switch (kind) {
    case Kind::COMBINE_MATERIAL:
    case Kind::CONFIRM_DIALOG_NOSVT:
    case Kind::COMBINE_MATERIAL_SELECTED: return only("detail");
    case Kind::ENEMY_COLLECTION_DETAIL: return only("profile");
    case Kind::FRIEND:
    case Kind::FOLLOWER:
    case Kind::DROP:
        tab(TabKind::STATUS, "status");
        // The profile stays visible but grey, so the row of tabs keeps its shape for a servant
        // that is not the player's own.
        off(TabKind::PROFILE, "profile");
        tab(TabKind::BATTLE, "battlecharacter");
        return off(TabKind::VOICE, "voice");
    case Kind::FRIEND_SERVANT_EQUIP:
    case Kind::FOLLOWER_SERVANT_EQUIP:
    case Kind::DROP_SERVANT_EQUIP:
    case Kind::NPC_FOLLOWER_SERVANT_EQUIP:
    case Kind::FRIEND_COMMAND_CODE:
    case Kind::FOLLOWER_COMMAND_CODE:
    case Kind::DROP_COMMAND_CODE:
        tab(TabKind::STATUS, "status");
        off(TabKind::PROFILE, "detail");
        none(TabKind::BATTLE);
        return none(TabKind::VOICE);
    default: break;
    }
    tab(TabKind::STATUS, "status");
    // Whatever is neither a command code nor equipment counts as a servant. The last test relies
    // on the order of Kind: a new value placed between those two would be taken for equipment.
    bool isServant = !mainInfo->CommandCode() && !mainInfo->EquipTargetData() && kind != Kind::SERVANT_EQUIP &&
                     kind != Kind::CONFIRM_DIALOG_EQUIP &&
                     !(kind >= Kind::STORAGE_SERVANT_EQUIP && kind <= Kind::COMBINE_SERVANT_EQUIP);
    if (!isServant) {
        tab(TabKind::PROFILE, "detail");
        none(TabKind::BATTLE);
        return none(TabKind::VOICE);
    }
    tab(TabKind::PROFILE, "profile");
    tab(TabKind::BATTLE, "battlecharacter");
    std::string artist, voice;
    bool isPlayVoice;
    // Only isPlayVoice matters here, and GetVoiceInfo sets it on every path. A servant without a
    // known voice actor gets a grey voice tab.
    mainInfo->GetVoiceInfo(artist, voice, isPlayVoice);
    isPlayVoice ? tab(TabKind::VOICE, "voice") : off(TabKind::VOICE, "voice");
}

// ---- what is on them
void ServantStatusDialog::armStatus() {
    statusTabListViewManager->SetMode(Rows::InitMode::INPUT,
                                      [this](Rows::ResultKind result, int32_t id) { OnSelectStatus(result, id); });
}
void ServantStatusDialog::armBattle() {
    battleTabListViewManager->SetMode(ServantStatusBattleListViewManager::InitMode::INPUT,
                                      [this](int32_t index) { OnSelectBattle(index); });
}
// Called when the tab is shown and again at the start of OnSelectVoice, so that the list takes the
// next tap.
void ServantStatusDialog::armVoice() {
    voiceTabListViewManager->SetMode(
        Voices::InitMode::INPUT, [this](Voices::ResultKind result, int32_t index) { OnSelectVoice(result, index); });
}
void ServantStatusDialog::showList(TabKind tab) {
    using Profile = ServantStatusFlavorTextListViewManager;
    // The exchange marks the list as made and hands back the old mark, so isNew is true once and
    // false afterwards.
    bool isNew = !std::exchange(tabInitList[size_t(tab)], true);
    switch (tab) {
    case TabKind::STATUS:
        if (isNew) {
            statusTabListViewManager->CreateList(mainInfo);
            // During the dialog's start these two modes are left out. A list made later passes
            // through both before it is armed.
            if (!isInit) {
                statusTabListViewManager->SetMode(Rows::InitMode::STATUS);
                statusTabListViewManager->SetMode(Rows::InitMode::COMMAND);
            }
        }
        return armStatus();
    case TabKind::PROFILE:
        if (isNew) {
            profileTabListViewManager->CreateList(mainInfo);
            profileTabListViewManager->OnFinishedReadEvent = [this](auto& comment) { readProfile(comment); };
        }
        // The next tap on the text does as little as this one.
        return profileTabListViewManager->SetMode(Profile::InitMode::INPUT);
    case TabKind::BATTLE:
        if (isNew) battleTabListViewManager->CreateList(*mainInfo);
        armBattle();
        // With random pictures possible, the selected stage follows the picture that shows. If
        // IndexOfStage finds none and gives -1, the first stage is taken. Forced pictures leave
        // the selection alone.
        if (RandomLimitCountManager::EnableRandomLimitCount() && !mainInfo->IsConvertOverwriteImage()) {
            confirmDispLv = std::max(0, battleTabListViewManager->IndexOfStage(mainInfo->DispLimitCount()));
            battleTabListViewManager->ChangeSelectIndex(confirmDispLv);
        }
        return SetupBattleMask();
    case TabKind::VOICE:
        if (isNew) voiceTabListViewManager->CreateList(*mainInfo, changeSvtVoiceIdList);
        lowerMusic();
        return armVoice();
    case TabKind::SUM: break;
    }
}
// std::erase returns how many entries it removed, so a comment that was not new ends here and is
// neither marked as open nor changes the badge again.
void ServantStatusDialog::readProfile(const Ref<ServantCommentEntity>& comment) {
    if (!std::erase(newProfileList, comment)) return;
    ServantCommentMaster::SetOpen(mainInfo->SvtId(), comment->id, comment->priority);
    SetProfileTabBadgeIcon();
}
void ServantStatusDialog::SetupBattleMask() {
    bool isForAll = OptionManager::GetRandomLimitCountOwn();
    // The mask covers an own servant whose pictures are random, by the option for all or by its
    // own switch. When both are on, the text speaks of the option for all.
    bool isMasked = mainInfo->UserServant() && (isForAll || mainInfo->IsEnableOwnRandomSetting());
    battleMaskBase->isActive(isMasked);
    if (isMasked)
        battleMaskInfoLabel->text(text(isForAll ? "SERVANT_STATUS_RANDOM_LIMIT_COUNT_INFO_ALL_SETTING_BATTLE"
                                                : "SERVANT_STATUS_RANDOM_LIMIT_COUNT_INFO_OWN_SETTING_BATTLE"));
}

// ---- music gives way to voices
void ServantStatusDialog::lowerMusic() {
    // Music already at or below LOW_VOLUME is left alone, because setting it would make it louder.
    if (isBgmLow || OptionManager::GetBgmVolume() <= BgmManager::LOW_VOLUME) return;
    isBgmLow = true;
    // When the sound is muted only the flag is set, so no volume is tried out.
    if (!OptionManager::GetVolumeMute()) OptionManager::TestBgmVolume(BgmManager::LOW_VOLUME);
}
void ServantStatusDialog::restoreMusic() {
    // The flag is cleared as it is read, so Recover runs once for each lowering and a second call
    // does nothing.
    if (std::exchange(isBgmLow, false)) OptionManager::Recover();
}
}
