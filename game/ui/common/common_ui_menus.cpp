// Windows that several screens use and other families build. An opener makes its window when there is none and hands
// its arguments on; see common_ui_windows.h for the ways in which they close.
#include "engine/core/log.h"
#include "game/cards/equip_graph_list_menu.h"
#include "game/cards/servant_bonus_filter_select_menu.h"
#include "game/cards/servant_filter_select_menu.h"
#include "game/cards/servant_sort_select_menu.h"
#include "game/common/kinds/gift.h"
#include "game/friends/support_servant_equip_list_menu.h"
#include "game/header/event_item_select_dlg.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/mission/master_mission_component.h"
#include "game/mission/mission_list_dlg_component.h"
#include "game/mission/mission_reward_get_dialog.h"
#include "game/party/party_list_view_item.h"
#include "game/present/present_box_notification_menu.h"
#include "game/present/user_present_box_window.h"
#include "game/publisher/accounting_manager.h"
#include "game/room/mst_profile_component.h"
#include "game/shop/recover_dlg_component.h"
#include "game/shop/servant_frame_short_dlg_component.h"
#include "game/shop/stone_purchase_menu.h"
#include "game/shop/stone_spending_menu.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/campaign_info_dlg.h"
#include "game/ui/common/class_compatibility_menu.h"
#include "game/ui/common/common_multi_item_get_dlg.h"
#include "game/ui/common/common_ui_windows.h"
#include "game/ui/common/item_detail_info_component.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/list/list_view_sort.h"
#include "game/userdata/user_servant.h"

namespace game {
// ---- the hub's own
void CommonUI::OpenMultiGiftGetDialog(Text title, Text detail, Text closeMgs, Text decideMsg,
                                      const Rows<GiftEntity>& gifts, int32_t columnCount, Answer callback) {
    // A window that is still open is used again: shown only builds one while the pointer is null,
    // so a second opening hands its new texts, gifts and callback to the same object instead of
    // laying another on top.
    shown(commonMultiItemGetDlg, "CommonMultiItemGetDlg")
        .Open(title, detail, closeMgs, decideMsg, gifts, columnCount, callback);
}
// The nullptr means that nobody is told when the window has gone. commonMultiItemGetDlg is already
// null while the window is still closing, so an opening in that time builds a new one and doesn't
// touch the old.
void CommonUI::CloseMultiGiftGetDialg() { closeThenCall(commonMultiItemGetDlg, nullptr); }
void CommonUI::OpenCampaignInfoDialog(const Ref<CampaignInfoEntity>& cInfo, Text closeMgs, Text decideMsg,
                                      bool activeDecide, Answer callback) {
    // activeDecide is passed on next to the text for the decide button; both texts have to be
    // given in either case, as the hub puts nothing in their place.
    shown(campaignInfoDlg, "CampaignInfoDlg").Open(cInfo, closeMgs, decideMsg, activeDecide, callback);
}
void CommonUI::CloseCampaignInfoDialg() { closeThenCall(campaignInfoDlg, nullptr); }
// For callers outside a quest: quest 0 and phase 0 go to the longer form, so that there is one
// place which opens the menu.
void CommonUI::OpenClassCompatibilityMenu(Callback callback) { OpenClassCompatibilityMenu(0, 0, callback); }
void CommonUI::OpenClassCompatibilityMenu(int32_t questId, int32_t questPhase, Callback callback) {
    shown(classCompatibilityMenu, "ClassCompatibilityMenu").Open(questId, questPhase, callback);
}
void CommonUI::CloseClassCompatibilityMenu(Callback callback) {
    // The check changes what the callback means. closeThenCall alone would run it at once when
    // there is no window; here a close without an open menu does nothing, and the callback isn't
    // run. A caller that must go on in both cases can't rely on this method.
    if (classCompatibilityMenu) closeThenCall(classCompatibilityMenu, callback);
}
void CommonUI::OpenUserNameEntry(Callback closed_act) {
    // The entry reports its own end, so the hub takes it away by itself. It goes before closed_act
    // runs: that one then finds userNameEntry null and may open the entry again. closed_act is
    // copied into the lambda because it's needed long after this call has returned.
    shown(userNameEntry, "UserNameEntry").open([this, closed_act] {
        CloseUserNameEntry();
        Call(closed_act);
    });
}
// Without a Close of the window: the object is destroyed directly and nobody is called. Calling it
// with no entry open does no harm, as remove checks the pointer first.
void CommonUI::CloseUserNameEntry() { remove(userNameEntry); }

// ---- the status of servants and equipment
static constexpr auto StatusDialog = "ServantStatusDialog";

void CommonUI::OpenServantStatusDialog(AnyKind kind, const Ref<PartyListViewItem>& partyItem, int32_t member,
                                       StatusDialogEnd callback) {
    // The overloads of this name differ only in what they describe the servant with. They all end
    // up at servantStatusDialog, so there is one such dialog at a time, and a second opening
    // replaces what the first one showed. Something shown from within it needs
    // OpenServantEquipStatusDialog, which has a pointer of its own.
    shown(servantStatusDialog, StatusDialog).Open(kind, partyItem, member, callback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, int64_t userSvtId, StatusDialogEnd callback,
                                       Callback openCallback) {
    // openCallback is handed on next to the callback for the end. The forms without such a
    // parameter leave it to the dialog's own Open to do without it.
    shown(servantStatusDialog, StatusDialog).Open(kind, userSvtId, callback, openCallback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, const Ref<UserServantEntity>& userSvtEntity,
                                       StatusDialogEnd callback, Callback openCallback) {
    shown(servantStatusDialog, StatusDialog).Open(kind, userSvtEntity, callback, openCallback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, const Ref<UserServantEntity>& userSvtEntity,
                                       const List<int64_t>& equipIdList,
                                       const Ref<QuestRestrictionInfo>& questRestrictionInfo,
                                       StatusDialogEnd callback) {
    // The list of equipment and the quest's restriction go along with the servant, for a caller
    // whose choice of equipment isn't the one stored with userSvtEntity. Both are passed by
    // reference; the hub keeps no copy.
    shown(servantStatusDialog, StatusDialog).Open(kind, userSvtEntity, equipIdList, questRestrictionInfo, callback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, const Ref<UserServantCollectionEntity>& userSvtCollectionEntity,
                                       StatusDialogEnd callback) {
    shown(servantStatusDialog, StatusDialog).Open(kind, userSvtCollectionEntity, callback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, const Ref<ServantLeaderInfo>& servantLeaderInfo,
                                       StatusDialogEnd callback) {
    shown(servantStatusDialog, StatusDialog).Open(kind, servantLeaderInfo, callback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, const Ref<UserCommandCodeEntity>& userCommandCodeEntity,
                                       StatusDialogEnd callback, Callback openCallback) {
    shown(servantStatusDialog, StatusDialog).Open(kind, userCommandCodeEntity, callback, openCallback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, const Ref<UserCommandCodeCollectionEntity>& collectionEntity,
                                       StatusDialogEnd callback, Callback openCallback) {
    shown(servantStatusDialog, StatusDialog).Open(kind, collectionEntity, callback, openCallback);
}
// Shows a servant or a piece of equipment that is known only by its id in the master data, perhaps
// not owned. The record decides which kind of description is built, so callers needn't know what
// svtId stands for.
void CommonUI::openStatusOf(AnyKind kind, int32_t svtId, int32_t limitCount, int32_t lv, StatusDialogEnd callback) {
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    // An unknown id opens nothing, but the callback still hears false, so a caller that waits for
    // the end of the dialog isn't left waiting. It's called without a check, so it has to be set.
    if (!servant) return callback(false);
    // Equipment and servants go to different forms of Open, picked by the type of the description:
    // EquipTargetInfo for the one, ServantLeaderInfo for the other. The same limit count and level
    // are filled into either.
    if (servant->IsServantEquip())
        shown(servantStatusDialog, StatusDialog).Open(kind, make<EquipTargetInfo>(svtId, limitCount, lv), callback);
    else
        OpenServantStatusDialog(kind, make<ServantLeaderInfo>(svtId, limitCount, lv), callback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, int32_t svtId, StatusDialogEnd callback) {
    // With no more than an id to go by, the dialog shows the lowest state: limit count 0 and level
    // 1.
    openStatusOf(kind, svtId, 0, 1, callback);
}
void CommonUI::OpenServantStatusDialog(AnyKind kind, const Ref<GiftEntity>& gift, StatusDialogEnd callback) {
    // The type has to be checked before the id is used: objectId is looked up among the servants
    // only for gifts that are servants. With another type the same number could match an unrelated
    // servant. Such a gift is answered with false and no dialog appears.
    if (!Gift::IsServant(gift->type)) return callback(false);
    // Unlike the form that takes an id alone, this one shows the state the gift comes in, with its
    // own limit count and level.
    openStatusOf(kind, gift->objectId, gift->limitCount, gift->lv, callback);
}
// Only this dialog is closed. One opened with OpenServantEquipStatusDialog has its own pointer and
// stays until its own close is called.
void CommonUI::CloseServantStatusDialog(Callback callback) { closeThenCall(servantStatusDialog, callback); }

// A second one, for what is shown from within the first.
void CommonUI::OpenServantEquipStatusDialog(AnyKind kind, int64_t userSvtId, bool isUse, StatusDialogEnd callback,
                                            Callback openCallback) {
    // The id is that of an owned piece, not of the master data, and it may have been used up or
    // sold since the caller read it. The lookup happens at the time of opening, so a stale id ends
    // in callback(false) and not in a dialog about nothing.
    auto equip = table<UserServantMaster>().getEntityFromId(userSvtId);
    if (!equip) return callback(false); // it has gone
    OpenServantEquipStatusDialog(kind, equip, isUse, callback, openCallback);
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind kind, const Ref<UserServantEntity>& userSvtEntity, bool isUse,
                                            StatusDialogEnd callback, Callback openCallback) {
    // The same template as for the first dialog, but kept in another pointer. So both can stand at
    // once, and closing the second leaves the first as it was.
    shown(servantEquipStatusDialog, StatusDialog).Open(kind, userSvtEntity, isUse, callback, openCallback);
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind kind, const Ref<EquipTargetInfo>& equipTargetInfo,
                                            StatusDialogEnd callback, Callback openCallback) {
    shown(servantEquipStatusDialog, StatusDialog).Open(kind, equipTargetInfo, callback, openCallback);
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind kind, const Ref<UserCommandCodeEntity>& userCommandCodeEntity,
                                            StatusDialogEnd callback, Callback openCallback) {
    shown(servantEquipStatusDialog, StatusDialog).Open(kind, userCommandCodeEntity, callback, openCallback);
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind kind, const Ref<UserCommandCodeCollectionEntity>& collectionEntity,
                                            StatusDialogEnd callback, Callback openCallback) {
    shown(servantEquipStatusDialog, StatusDialog).Open(kind, collectionEntity, callback, openCallback);
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind kind, int32_t svtId, StatusDialogEnd callback,
                                            Callback openCallback) {
    // No lookup here, unlike openStatusOf: svtId is taken to be equipment, because EquipTargetInfo
    // is built for it unseen. It appears with limit count 0 and level 1. For an id that may be a
    // servant, the form of OpenServantStatusDialog that takes an id sorts it out.
    OpenServantEquipStatusDialog(kind, make<EquipTargetInfo>(svtId, 0, 1), callback, openCallback);
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind kind, const Ref<CommandCodeEntity>& entity, bool isUse,
                                            StatusDialogEnd callback, Callback openCallback) {
    shown(servantEquipStatusDialog, StatusDialog).Open(kind, entity, isUse, callback, openCallback);
}
// When something is opened from this callback, the second dialog has been destroyed already, while
// the first may still be there.
void CommonUI::CloseServantEquipStatusDialog(Callback callback) { closeThenCall(servantEquipStatusDialog, callback); }

// ---- choosing, sorting, filtering
void CommonUI::OpenEquipGraphListMenu(const Ref<PartyListViewItem>& partyItem, int32_t member,
                                      const Ref<EventUpValSetupInfo>& setupInfo,
                                      std::function<void(AnyKind, const Ref<EquipGraphListViewItem>&)> callback) {
    // The choice comes back through the callback; the menu isn't closed by the hub at that point.
    // Whoever opened it calls CloseEquipGraphListMenu.
    shown(equipGraphListMenu, "EquipGraphListMenu").Open(partyItem, member, setupInfo, callback);
}
void CommonUI::CloseEquipGraphListMenu(Callback callback) { closeThenCall(equipGraphListMenu, callback); }
void CommonUI::OpenSupportServantEquipListMenu(
    const Ref<SupportServantData>& supportServantData, int32_t classPos, const Ref<EventUpValSetupInfo>& setupInfo,
    std::function<void(AnyKind, int32_t, const Ref<SupportServantEquipListViewItem>&)> callback) {
    // classPos tells the menu which place of the support list is being filled. As above, the
    // callback brings the choice and the closing is left to the opener.
    shown(supportServantEquipListMenu, "SupportServantEquipListMenu")
        .Open(supportServantData, classPos, setupInfo, callback);
}
void CommonUI::CloseSupportServantEquipListMenu(Callback callback) {
    closeThenCall(supportServantEquipListMenu, callback);
}

// These three ask the menu classes and not an open window, so a list can be sorted and filtered
// before any of the menus has been made.
Ref<ListViewSort> CommonUI::GetServantSortInfo() { return ServantSortSelectMenu::GetServantSortInfo(); }
Ref<ListViewSort> CommonUI::GetServantFilterInfo() { return ServantFilterSelectMenu::GetServantFilterInfo(); }
// The bonus filter has its own state although the method has the same name in both classes; mixing
// up the two classes would compile and return the wrong settings.
Ref<ListViewSort> CommonUI::GetServantBonusFilterInfo() { return ServantBonusFilterSelectMenu::GetServantFilterInfo(); }
void CommonUI::OpenServantSortSelectMenu(AnyKind kind, const Ref<ListViewSort>& sort, bool isChoiceReverse,
                                         Answer callback) {
    // Sorting and the two kinds of filter are separate windows with separate pointers; closing one
    // doesn't close the others.
    shown(servantSortSelectMenu, "ServantSortSelectMenu").Open(kind, sort, isChoiceReverse, callback);
}
void CommonUI::CloseServantSortSelectMenu(Callback callback) { closeThenCall(servantSortSelectMenu, callback); }
void CommonUI::OpenServantFilterSelectMenu(AnyKind kind, const Ref<ListViewSort>& sort, Answer callback) {
    // For a caller without a list to hand over. The menu gets nullptr as its list manager and has
    // to work from kind and sort alone.
    OpenServantFilterSelectMenu(kind, sort, nullptr, callback);
}
void CommonUI::OpenServantFilterSelectMenu(AnyKind kind, const Ref<ListViewSort>& sort,
                                           ListViewManager* listViewManager, Answer callback) {
    // listViewManager is a plain pointer that the hub neither owns nor keeps, so the list has to
    // live for as long as the menu may use it.
    shown(servantFilterSelectMenu, "ServantFilterSelectMenu").Open(kind, sort, listViewManager, callback);
}
void CommonUI::CloseServantFilterSelectMenu(Callback callback) { closeThenCall(servantFilterSelectMenu, callback); }
void CommonUI::OpenServantBonusFilterSelectMenu(AnyKind, bool isServantBonusFilterEnable,
                                                bool isServantEquipBonusFilterEnable, const Ref<ListViewSort>& sort,
                                                Answer callback) {
    // The kind in the signature has no name and goes no further: this menu is told what to offer
    // by the two flags, one for servants and one for equipment.
    shown(servantBonusFilterSelectMenu, "ServantBonusFilterSelectMenu")
        .Open(isServantBonusFilterEnable, isServantEquipBonusFilterEnable, sort, callback);
}
void CommonUI::CloseServantBonusFilterSelectMenu(Callback callback) {
    closeThenCall(servantBonusFilterSelectMenu, callback);
}

// ---- buying and recovering
void CommonUI::OpenServantFramePurchaseMenu(ResultCall callback, Callback refreshCallback) {
    // Room for servants and room for equipment are bought in two windows, each with its own
    // template and pointer. They take the same pair of callbacks: one for the result and one for a
    // refresh.
    shown(servantFramePurchaseMenu, "ServantFramePurchaseMenu").Open(callback, refreshCallback);
}
void CommonUI::CloseServantFramePurchaseMenu() { closeThenCall(servantFramePurchaseMenu, nullptr); }
void CommonUI::OpenServantEquipFramePurchaseMenu(ResultCall callback, Callback refreshCallback) {
    shown(servantEquipFramePurchaseMenu, "ServantEquipFramePurchaseMenu").Open(callback, refreshCallback);
}
void CommonUI::CloseServantEquipFramePurchaseMenu() { closeThenCall(servantEquipFramePurchaseMenu, nullptr); }
void CommonUI::OpenSvtFrameShortDlg(int32_t haveSvtNum, int32_t maxSvtNum, AnyKind type, bool isQuest,
                                    std::function<void(AnyKind)> callback) {
    // type comes in and a value of the same general kind goes out through the callback, which is
    // how the caller learns the choice. The dialog stays open until CloseSvtFrameShortDlg, whose
    // callback is the place to open what was chosen.
    shown(svtFrameShortDialog, "ServantFrameShortDlg").OpenShortSvt(haveSvtNum, maxSvtNum, type, isQuest, callback);
}
void CommonUI::CloseSvtFrameShortDlg(Callback closed) { closeThenCall(svtFrameShortDialog, closed); }
void CommonUI::OpenStonePurchaseMenu(ResultCall callback, Callback refreshCallback) {
    shown(stonePurchaseMenu, "StonePurchaseMenu").Open(callback, refreshCallback);
}
void CommonUI::CloseStonePurchaseMenu() { closeThenCall(stonePurchaseMenu, nullptr); }
void CommonUI::OpenStonePurchaseReciveMenu(AnyKind result, Text) {
    using Result = AccountingManager::Result;
    // These two results end here without a window, so EndBuyBankItemNotificationRecive isn't
    // called for them either. The result arrives as a general kind and is turned into the enum
    // first, so that it can be compared.
    if (isOneOf(Result(result), {Result::BLOCK, Result::INIT_ERROR})) return; // nobody waits for it any more
    // kindOf turns the result into what the notice shows; the text of the second parameter isn't
    // used. The notice closes itself through the lambda, so no caller has to do it.
    shown(stonePurchaseNotificationMenu, "StonePurchaseNotificationMenu")
        .Open(StonePurchaseNotificationMenu::kindOf(result), [this] { EndBuyBankItemNotificationRecive(); }, true);
}
void CommonUI::EndBuyBankItemNotificationRecive() { closeThenCall(stonePurchaseNotificationMenu, nullptr); }
void CommonUI::OpenUserGameActRecoverMenu(ResultCall callback, Callback refreshCallback) {
    shown(userGameActRecoverMenu, "UserGameActRecoverMenu").Open(callback, refreshCallback);
}
void CommonUI::CloseUserGameActRecoverMenu() { closeThenCall(userGameActRecoverMenu, nullptr); }
void CommonUI::OpenApRecoverItemListDialog(int32_t needAp, ResultCall callback, bool canMaskTouchClose) {
    // The lists for AP and for RP are two contents of one window. Opening one while the other
    // stands fills the same object anew, and CloseRecoverItemListDialog serves both.
    shown(recvDlgComp, "RecoverDlgComponent").OpenApRecvItemDlg(needAp, callback, canMaskTouchClose);
}
void CommonUI::OpenRpRecoverItemListDialog(int32_t needRp, ResultCall callback, bool canMaskTouchClose) {
    shown(recvDlgComp, "RecoverDlgComponent").OpenRpRecvItemDlg(needRp, callback, canMaskTouchClose);
}
void CommonUI::CloseRecoverItemListDialog() { closeThenCall(recvDlgComp, nullptr); }
void CommonUI::OpenEventItemSelectDialog(const Rows<ItemEntity>& items, Text title, Text detail, Callback opened,
                                         std::function<void(const Ref<ItemEntity>&, int32_t)> selected,
                                         Callback closeRequested, bool canMaskTouchClose) {
    // All three callbacks go on as they are. Neither a choice nor a wish to close shuts the window
    // from here; the opener answers them, normally with CloseEventItemListDialog.
    shown(eventItemSelectDlgComp, "EventItemSelectDlg")
        .OpenDlg(items, title, detail, opened, selected, closeRequested, canMaskTouchClose);
}
void CommonUI::CloseEventItemListDialog() { closeThenCall(eventItemSelectDlgComp, nullptr); }
void CommonUI::OpenItemDetailDialog(const Ref<ItemEntity>& item, Answer callback) {
    shown(itemDetailDlgComp, "ItemDetailInfoDlg").Open(item, callback);
}
void CommonUI::OpenItemDetailDialog(Text name, Text msg, Answer callback) {
    // The form for things without an item record: name and text are given directly. It shares the
    // window and the close with the form above, so the later opening wins.
    shown(itemDetailDlgComp, "ItemDetailInfoDlg").OpenItemMsgInfo(name, msg, callback);
}
void CommonUI::CloseItemDetailDialog() { closeThenCall(itemDetailDlgComp, nullptr); }

// ---- presents, missions, profile
void CommonUI::OpenUsrPresentList(bool isShowBg, std::function<void(bool)> callback, Callback redisp_act) {
    shown(usrPresentListWindow, "PresentBox").Open(isShowBg, callback, redisp_act);
}
void CommonUI::CloseUsrPresentList() { closeThenCall(usrPresentListWindow, nullptr); }
void CommonUI::OpenPresentBoxNotificationMenu(const Rows<UserPresentBoxEntity>& presentList, ResultCall callback) {
    // The menu reports a bool, while callers of the hub expect a result code. The bool is dropped
    // and every ending becomes CANCEL, so a caller can't tell the endings apart. The callback may
    // be left empty.
    shown(presentBoxNotificationMenu, "PresentBoxNotificationMenu").Open(presentList, [callback](bool) {
        if (callback) callback(PresentBoxNotificationMenu::Result::CANCEL);
    });
}
void CommonUI::ClosePresentBoxNotificationMenu() { closeThenCall(presentBoxNotificationMenu, nullptr); }
void CommonUI::OpenMasterMission(Answer callback, Callback redisp_act) {
    // Tab::NONE stands for no wish as to the tab, and the component picks by itself.
    OpenMasterMission(callback, redisp_act, MasterMissionComponent::Tab::NONE);
}
void CommonUI::OpenMasterMission(Answer callback, Callback redisp_act, AnyKind typeIndex) {
    shown(masterMissionComp, "MasterMission").Open(callback, redisp_act, typeIndex);
}
void CommonUI::CloseMasterMission() { closeThenCall(masterMissionComp, nullptr); }
void CommonUI::OpenMissionRewardGetDialog(const Rows<GiftEntity>& rewards, Text rewardDetail, Answer callback) {
    // Rewards come as a list of gifts or, in the form below, as a set; both use one window and one
    // close.
    shown(missionRewardGetDlgComp, "MissionRewardGetDialog").Open(rewards, rewardDetail, callback);
}
void CommonUI::OpenMissionRewardGetDialog(const Ref<EventRewardSetEntity>& reward, Text rewardDetail, Answer callback) {
    shown(missionRewardGetDlgComp, "MissionRewardGetDialog").Open(reward, rewardDetail, callback);
}
void CommonUI::CloseMissionRewardGetDialog() { closeThenCall(missionRewardGetDlgComp, nullptr); }
void CommonUI::OpenEventMissionListDialog(Text title, Text subTitle, const Ref<EventDetailEntity>& eventDetail,
                                          const Rows<EventMissionEntity>& missions, Callback goToMissions) {
    // The dialog only says whether the player wants to go to the missions, and the hub does the
    // rest. goToMissions is copied into the lambda, since the answer comes after this call has
    // returned.
    shown(missionListDlgComp, "MissionListDialog")
        .OpenEventMissionListDialog(title, subTitle, eventDetail, missions, [=, this](bool isGoing) {
            // With isGoing the close gets goToMissions and runs it once the dialog is gone, so the
            // next screen doesn't open beneath it. Otherwise nullptr goes in and closing is all
            // that happens.
            CloseEventMissionListDialog(isGoing ? goToMissions : nullptr);
        });
}
void CommonUI::CloseEventMissionListDialog(Callback closeAct) { closeThenCall(missionListDlgComp, closeAct); }
void CommonUI::OpenMasterProfile(Answer callback) {
    // The menu buttons are locked before the window appears, so that none can be pressed while it
    // comes up. CloseMasterProfile is the counterpart and has to be called, or they stay locked.
    MainMenuBar::SetMenuBtnColliderEnable(false, false);
    shown(masterProfileComp, "MasterProfile").get<MasterProfileWindow>()->ShowMstProfile(callback);
}
void CommonUI::CloseMasterProfile() {
    // Without a window there is nothing to undo: returning here keeps a stray close from unlocking
    // the menu buttons or starting the hub's music again.
    if (!masterProfileComp) return;
    MainMenuBar::SetMenuBtnColliderEnable(true, false);
    // Hiding needs the component, so it comes before remove, which destroys the object and clears
    // the pointer.
    masterProfileComp->hideMstProfile();
    remove(masterProfileComp);
    // The profile can be opened where there is no hub scene; only when there is one does its music
    // go on.
    if (auto hub = TerminalSceneComponent::Instance()) hub->playBgm();
}
}
