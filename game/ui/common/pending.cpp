// Operations of the hub whose windows are still being built.
#include "engine/core/log.h"
#include "game/ui/common/common_ui.h"

namespace game {
GameObject* CommonUI::CreateMenu(GameObject*) {
    notBuilt("CommonUI.CreateMenu");
    return {};
}
GameObject* CommonUI::CreateMenu(const std::string&) {
    notBuilt("CommonUI.CreateMenu");
    return {};
}
GameObject* CommonUI::CreateScreeenTouchInfo(GameObject*) {
    notBuilt("CommonUI.CreateScreeenTouchInfo");
    return {};
}
void CommonUI::Reboot() { notBuilt("CommonUI.Reboot"); }
void CommonUI::OpenWarningDialog(Text, Text, Answer, bool, bool) { notBuilt("CommonUI.OpenWarningDialog"); }
void CommonUI::OpenErrorDialog(Text, Text, Answer, bool) { notBuilt("CommonUI.OpenErrorDialog"); }
void CommonUI::OpenRetryDialog(Text, Text, Answer, bool) { notBuilt("CommonUI.OpenRetryDialog"); }
void CommonUI::OpenRetryDialog(Text, Text, Text, Text, Answer, bool) { notBuilt("CommonUI.OpenRetryDialog"); }
void CommonUI::OpenRetryBootDialog(Text, Text, Answer, bool) { notBuilt("CommonUI.OpenRetryBootDialog"); }
void CommonUI::OpenDataUpdateDialog(Text, Text, Answer, bool) { notBuilt("CommonUI.OpenDataUpdateDialog"); }
bool CommonUI::isBusyDialog() const {
    notBuilt("CommonUI.isBusyDialog");
    return {};
}
bool CommonUI::isBusyDataUpdateDialog() const {
    notBuilt("CommonUI.isBusyDataUpdateDialog");
    return {};
}
void CommonUI::OpenConfirmDialog(Text, Text, Answer, int32_t, bool, MaskType) {
    notBuilt("CommonUI.OpenConfirmDialog");
}
void CommonUI::OpenConfirmDialog(Text, Text, bool, Answer, int32_t, bool, MaskType) {
    notBuilt("CommonUI.OpenConfirmDialog");
}
void CommonUI::OpenConfirmDialog(Text, Text, Text, Text, Answer, int32_t, bool, MaskType) {
    notBuilt("CommonUI.OpenConfirmDialog");
}
void CommonUI::OpenConfirmDialog(Text, Text, Text, Text, bool, Answer, int32_t, bool, MaskType) {
    notBuilt("CommonUI.OpenConfirmDialog");
}
void CommonUI::OpenConfirmDecideDlg(Text, Text, Text, Text, Answer, int32_t, float, float, int32_t, bool, MaskType,
                                    int32_t) {
    notBuilt("CommonUI.OpenConfirmDecideDlg");
}
void CommonUI::OpenConfirmDecideDlg(Text, Text, Text, Text, bool, Answer, Vec2, int32_t, float, int32_t, bool,
                                    MaskType) {
    notBuilt("CommonUI.OpenConfirmDecideDlg");
}
void CommonUI::OpenConfirmDialogOnFade(Text, Text, Text, Text, Answer, int32_t, bool, MaskType) {
    notBuilt("CommonUI.OpenConfirmDialogOnFade");
}
void CommonUI::CloseConfirmDialog(Action) { notBuilt("CommonUI.CloseConfirmDialog"); }
void CommonUI::OpenTripleButtonDlg(Text, Text, Text, Text, Text, std::function<void(AnyKind)>, int32_t, int32_t,
                                   int32_t, bool, Se, Se) {
    notBuilt("CommonUI.OpenTripleButtonDlg");
}
void CommonUI::CloseTripleButtonDlg(Action) { notBuilt("CommonUI.CloseTripleButtonDlg"); }
void CommonUI::setCallbackTripleButtonDlg(std::function<void(AnyKind)>) {
    notBuilt("CommonUI.setCallbackTripleButtonDlg");
}
void CommonUI::setStateTripleButtonDlgRightButton(bool) { notBuilt("CommonUI.setStateTripleButtonDlgRightButton"); }
void CommonUI::OpenSvtFrameShortDlg(int32_t, int32_t, AnyKind, bool, std::function<void(AnyKind)>) {
    notBuilt("CommonUI.OpenSvtFrameShortDlg");
}
void CommonUI::CloseSvtFrameShortDlg(Action) { notBuilt("CommonUI.CloseSvtFrameShortDlg"); }
void CommonUI::OpenMovieConfirmDialog(Text, Text, AnyKind, Answer, bool, MaskType) {
    notBuilt("CommonUI.OpenMovieConfirmDialog");
}
void CommonUI::CloseMovieConfirmDialog(Action) { notBuilt("CommonUI.CloseMovieConfirmDialog"); }
void CommonUI::OpenLinkConfirmDialog(Text, Answer, Text, Text, int32_t, int32_t, int32_t) {
    notBuilt("CommonUI.OpenLinkConfirmDialog");
}
void CommonUI::CloseLinkConfirmDialog(Action) { notBuilt("CommonUI.CloseLinkConfirmDialog"); }
void CommonUI::OpenNotificationDialog(Text, Text, Action, int32_t, int32_t, int32_t, bool, bool, int32_t, Se) {
    notBuilt("CommonUI.OpenNotificationDialog");
}
void CommonUI::OpenNotificationDialog(Text, Text, Action, float, float, int32_t, int32_t, int32_t, bool, bool, int32_t,
                                      Se) {
    notBuilt("CommonUI.OpenNotificationDialog");
}
void CommonUI::OpenNotificationDialogOnFade(Text, Text, Action, int32_t, int32_t, int32_t, bool, bool, int32_t, Se) {
    notBuilt("CommonUI.OpenNotificationDialogOnFade");
}
void CommonUI::OpenNotificationDialogWithScript(Text, Text, Action, const Value&, int32_t, int32_t, int32_t, bool, bool,
                                                Se) {
    notBuilt("CommonUI.OpenNotificationDialogWithScript");
}
void CommonUI::CloseNotificationDialog(Action) { notBuilt("CommonUI.CloseNotificationDialog"); }
bool CommonUI::IsActive_NotifiDialog() const {
    notBuilt("CommonUI.IsActive_NotifiDialog");
    return {};
}
void CommonUI::OpenPopupMessageDialog(Text) { notBuilt("CommonUI.OpenPopupMessageDialog"); }
void CommonUI::OpenDetailInfoDialog(Text, Text, Text) { notBuilt("CommonUI.OpenDetailInfoDialog"); }
void CommonUI::OpenDetailLongInfoDialog(Text, Text, Text) { notBuilt("CommonUI.OpenDetailLongInfoDialog"); }
void CommonUI::OpenDetailLongInfoDialogOnFade(Text, Text, Text) { notBuilt("CommonUI.OpenDetailLongInfoDialogOnFade"); }
void CommonUI::OpenLocationTermsOfUseDlg(Answer, bool) { notBuilt("CommonUI.OpenLocationTermsOfUseDlg"); }
void CommonUI::CloseLocationTermsOfUseDlg() { notBuilt("CommonUI.CloseLocationTermsOfUseDlg"); }
void CommonUI::OpenCampaignInfoDialog(const Ref<CampaignInfoEntity>&, Text, Text, bool, Answer) {
    notBuilt("CommonUI.OpenCampaignInfoDialog");
}
void CommonUI::CloseCampaignInfoDialg() { notBuilt("CommonUI.CloseCampaignInfoDialg"); }
void CommonUI::OpenClassCompatibilityMenu(Action) { notBuilt("CommonUI.OpenClassCompatibilityMenu"); }
void CommonUI::OpenClassCompatibilityMenu(int32_t, int32_t, Action) { notBuilt("CommonUI.OpenClassCompatibilityMenu"); }
void CommonUI::CloseClassCompatibilityMenu(Action) { notBuilt("CommonUI.CloseClassCompatibilityMenu"); }
void CommonUI::OpenItemDetailDialog(const Ref<ItemEntity>&, Answer) { notBuilt("CommonUI.OpenItemDetailDialog"); }
void CommonUI::OpenItemDetailDialog(Text, Text, Answer) { notBuilt("CommonUI.OpenItemDetailDialog"); }
void CommonUI::CloseItemDetailDialog() { notBuilt("CommonUI.CloseItemDetailDialog"); }
void CommonUI::OpenTutorialImageDialog(Images, TutorialFlag::Id, Action, Action, Action) {
    notBuilt("CommonUI.OpenTutorialImageDialog");
}
void CommonUI::OpenTutorialImageDialog(Images, TutorialFlag::LocalId, Action, Action, Action) {
    notBuilt("CommonUI.OpenTutorialImageDialog");
}
void CommonUI::OpenTutorialImageDialog(Images, TutorialFlag::EventId, int32_t, Action, Action, Action) {
    notBuilt("CommonUI.OpenTutorialImageDialog");
}
void CommonUI::OpenTutorialImageDialog(const List<int32_t>&, TutorialFlag::EventId, int32_t, Action, Action, Action) {
    notBuilt("CommonUI.OpenTutorialImageDialog");
}
void CommonUI::OpenImageDialogWithAssets(const List<std::string>&, Action, Action, Action) {
    notBuilt("CommonUI.OpenImageDialogWithAssets");
}
void CommonUI::OpenImageDialogAssets(const List<int32_t>&, AnyKind, Action) {
    notBuilt("CommonUI.OpenImageDialogAssets");
}
void CommonUI::OpenImageDialogByConfigId(const List<std::string>&, int32_t, Action, Action, Action) {
    notBuilt("CommonUI.OpenImageDialogByConfigId");
}
bool CommonUI::IsActive_TutorialBigDialog() const {
    notBuilt("CommonUI.IsActive_TutorialBigDialog");
    return {};
}
void CommonUI::OpenTutorialNotificationDialog(Text, TutorialFlag::Id, Action) {
    notBuilt("CommonUI.OpenTutorialNotificationDialog");
}
void CommonUI::InitTurotialArrowMark() { notBuilt("CommonUI.InitTurotialArrowMark"); }
void CommonUI::OpenTutorialArrowMark(Places, Angles, Rects, Action) { notBuilt("CommonUI.OpenTutorialArrowMark"); }
void CommonUI::CloseTutorialArrowMark(Action) { notBuilt("CommonUI.CloseTutorialArrowMark"); }
void CommonUI::OpenTutorialNotificationDialogArrow(Text, Places, Rects, Angles, Vec2, int32_t, Action) {
    notBuilt("CommonUI.OpenTutorialNotificationDialogArrow");
}
void CommonUI::CloseTutorialNotificationDialogArrow(Action) {
    notBuilt("CommonUI.CloseTutorialNotificationDialogArrow");
}
void CommonUI::OpenTutorialNotificationDialogBox(Text, Rects, Vec2, int32_t, TutorialFlag::Id, Action, Action) {
    notBuilt("CommonUI.OpenTutorialNotificationDialogBox");
}
void CommonUI::OpenEventTutorialNotificationDialog(Text, Rects, Vec2, Vec3, Action, Action) {
    notBuilt("CommonUI.OpenEventTutorialNotificationDialog");
}
void CommonUI::InitConnect() { notBuilt("CommonUI.InitConnect"); }
void CommonUI::SetConnect(bool) { notBuilt("CommonUI.SetConnect"); }
void CommonUI::SetMessageShow(bool) { notBuilt("CommonUI.SetMessageShow"); }
void CommonUI::SetLoadMode(ConnectMark::Mode) { notBuilt("CommonUI.SetLoadMode"); }
bool CommonUI::IsBusyLoad() const {
    notBuilt("CommonUI.IsBusyLoad");
    return {};
}
bool CommonUI::IsLoadMode(ConnectMark::Mode) const {
    notBuilt("CommonUI.IsLoadMode");
    return {};
}
void CommonUI::InitMaskClick() { notBuilt("CommonUI.InitMaskClick"); }
bool CommonUI::IsMaskClick() const {
    notBuilt("CommonUI.IsMaskClick");
    return {};
}
void CommonUI::SetLoadMiniProgress(float) { notBuilt("CommonUI.SetLoadMiniProgress"); }
void CommonUI::SetActiveMiniProgressCancelButton(bool) { notBuilt("CommonUI.SetActiveMiniProgressCancelButton"); }
bool CommonUI::maskFadeIsBusy() const {
    notBuilt("CommonUI.maskFadeIsBusy");
    return {};
}
bool CommonUI::maskFadeIsOnTop() const {
    notBuilt("CommonUI.maskFadeIsOnTop");
    return {};
}
bool CommonUI::maskFadeIsDisp() const {
    notBuilt("CommonUI.maskFadeIsDisp");
    return {};
}
MaskFade::Kind CommonUI::maskFadGetFadeoutKind() const {
    notBuilt("CommonUI.maskFadGetFadeoutKind");
    return {};
}
void CommonUI::maskFadeInit() { notBuilt("CommonUI.maskFadeInit"); }
bool CommonUI::maskFadeChangeColor(MaskFade::Kind, float, Action) {
    notBuilt("CommonUI.maskFadeChangeColor");
    return {};
}
bool CommonUI::maskFadeout(MaskFade::Kind, float, Action) {
    notBuilt("CommonUI.maskFadeout");
    return {};
}
bool CommonUI::maskFadein(float, Action) {
    notBuilt("CommonUI.maskFadein");
    return {};
}
void CommonUI::SetFadeMaskCollider(bool) { notBuilt("CommonUI.SetFadeMaskCollider"); }
void CommonUI::SetMaskFadeInitColor(MaskFade::Kind) { notBuilt("CommonUI.SetMaskFadeInitColor"); }
void CommonUI::setObiImgSize(int32_t, int32_t) { notBuilt("CommonUI.setObiImgSize"); }
void CommonUI::setObiImgSizeForIPhoneX(int32_t, int32_t) { notBuilt("CommonUI.setObiImgSizeForIPhoneX"); }
void CommonUI::initMaskPanel() { notBuilt("CommonUI.initMaskPanel"); }
void CommonUI::addLeftPlate(int32_t, int32_t) { notBuilt("CommonUI.addLeftPlate"); }
void CommonUI::addRightPlate(int32_t, int32_t) { notBuilt("CommonUI.addRightPlate"); }
void CommonUI::ShowLeftPlate() { notBuilt("CommonUI.ShowLeftPlate"); }
void CommonUI::HideLeftPlate() { notBuilt("CommonUI.HideLeftPlate"); }
void CommonUI::ShowRightPlate() { notBuilt("CommonUI.ShowRightPlate"); }
void CommonUI::HideRightPlate() { notBuilt("CommonUI.HideRightPlate"); }
GameObject* CommonUI::GetMaskImgLeftObject() const {
    notBuilt("CommonUI.GetMaskImgLeftObject");
    return {};
}
GameObject* CommonUI::GetMaskImgRightObject() const {
    notBuilt("CommonUI.GetMaskImgRightObject");
    return {};
}
bool CommonUI::PlayLogo(Action) {
    notBuilt("CommonUI.PlayLogo");
    return {};
}
void CommonUI::EndPlayLogo() { notBuilt("CommonUI.EndPlayLogo"); }
void CommonUI::SaveLoginResultHavingBonusDuringTutorial() {
    notBuilt("CommonUI.SaveLoginResultHavingBonusDuringTutorial");
}
void CommonUI::SetupLoginResultData(const List<int32_t>&) { notBuilt("CommonUI.SetupLoginResultData"); }
void CommonUI::SetMaterialAddSvts() { notBuilt("CommonUI.SetMaterialAddSvts"); }
void CommonUI::ClearLoginResultData() { notBuilt("CommonUI.ClearLoginResultData"); }
void CommonUI::StartServantEventJoinLeaveNotification(Action) {
    notBuilt("CommonUI.StartServantEventJoinLeaveNotification");
}
void CommonUI::StartLoginMessages(Action) { notBuilt("CommonUI.StartLoginMessages"); }
void CommonUI::StartLoginAndCampaignBonus(Action, Action, int32_t) { notBuilt("CommonUI.StartLoginAndCampaignBonus"); }
void CommonUI::StartTotalLoginBonus(Action, Action, int32_t) { notBuilt("CommonUI.StartTotalLoginBonus"); }
void CommonUI::StartSeqLoginBonus(Action, Action, int32_t) { notBuilt("CommonUI.StartSeqLoginBonus"); }
void CommonUI::StartCampaignBonus(Action, int32_t) { notBuilt("CommonUI.StartCampaignBonus"); }
void CommonUI::StartFriendPointNotification(Action) { notBuilt("CommonUI.StartFriendPointNotification"); }
bool CommonUI::isPointItem(Text) {
    notBuilt("CommonUI.isPointItem");
    return {};
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<PartyListViewItem>&, int32_t, StatusDialogEnd) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, int64_t, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<UserServantEntity>&, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<UserServantEntity>&, const List<int64_t>&,
                                       const Ref<QuestRestrictionInfo>&, StatusDialogEnd) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<UserServantCollectionEntity>&, StatusDialogEnd) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<ServantLeaderInfo>&, StatusDialogEnd) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<UserCommandCodeEntity>&, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<UserCommandCodeCollectionEntity>&, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, int32_t, StatusDialogEnd) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<GiftEntity>&, StatusDialogEnd) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::CloseServantStatusDialog(Action) { notBuilt("CommonUI.CloseServantStatusDialog"); }
void CommonUI::OpenServantEquipStatusDialog(AnyKind, int64_t, bool, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind, const Ref<UserServantEntity>&, bool, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind, const Ref<EquipTargetInfo>&, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind, const Ref<UserCommandCodeEntity>&, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind, const Ref<UserCommandCodeCollectionEntity>&, StatusDialogEnd,
                                            Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind, int32_t, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind, const Ref<CommandCodeEntity>&, bool, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::CloseServantEquipStatusDialog(Action) { notBuilt("CommonUI.CloseServantEquipStatusDialog"); }
void CommonUI::OpenEquipGraphListMenu(const Ref<PartyListViewItem>&, int32_t, const Ref<EventUpValSetupInfo>&,
                                      std::function<void(AnyKind result, const Ref<EquipGraphListViewItem>&)>) {
    notBuilt("CommonUI.OpenEquipGraphListMenu");
}
void CommonUI::CloseEquipGraphListMenu(Action) { notBuilt("CommonUI.CloseEquipGraphListMenu"); }
void CommonUI::OpenSupportServantEquipListMenu(
    const Ref<SupportServantData>&, int32_t, const Ref<EventUpValSetupInfo>&,
    std::function<void(AnyKind result, int32_t classPos, const Ref<SupportServantEquipListViewItem>&)>) {
    notBuilt("CommonUI.OpenSupportServantEquipListMenu");
}
void CommonUI::CloseSupportServantEquipListMenu(Action) { notBuilt("CommonUI.CloseSupportServantEquipListMenu"); }
Ref<ListViewSort> CommonUI::GetServantSortInfo() {
    notBuilt("CommonUI.GetServantSortInfo");
    return {};
}
void CommonUI::OpenServantSortSelectMenu(AnyKind, const Ref<ListViewSort>&, bool, Answer) {
    notBuilt("CommonUI.OpenServantSortSelectMenu");
}
void CommonUI::CloseServantSortSelectMenu(Action) { notBuilt("CommonUI.CloseServantSortSelectMenu"); }
Ref<ListViewSort> CommonUI::GetServantFilterInfo() {
    notBuilt("CommonUI.GetServantFilterInfo");
    return {};
}
void CommonUI::OpenServantFilterSelectMenu(AnyKind, const Ref<ListViewSort>&, Answer) {
    notBuilt("CommonUI.OpenServantFilterSelectMenu");
}
void CommonUI::OpenServantFilterSelectMenu(AnyKind, const Ref<ListViewSort>&, ListViewManager*, Answer) {
    notBuilt("CommonUI.OpenServantFilterSelectMenu");
}
void CommonUI::CloseServantFilterSelectMenu(Action) { notBuilt("CommonUI.CloseServantFilterSelectMenu"); }
Ref<ListViewSort> CommonUI::GetServantBonusFilterInfo() {
    notBuilt("CommonUI.GetServantBonusFilterInfo");
    return {};
}
void CommonUI::OpenServantBonusFilterSelectMenu(AnyKind, bool, bool, const Ref<ListViewSort>&, Answer) {
    notBuilt("CommonUI.OpenServantBonusFilterSelectMenu");
}
void CommonUI::CloseServantBonusFilterSelectMenu(Action) { notBuilt("CommonUI.CloseServantBonusFilterSelectMenu"); }
void CommonUI::OpenServantFramePurchaseMenu(ResultCall, Action) { notBuilt("CommonUI.OpenServantFramePurchaseMenu"); }
void CommonUI::CloseServantFramePurchaseMenu() { notBuilt("CommonUI.CloseServantFramePurchaseMenu"); }
void CommonUI::OpenServantEquipFramePurchaseMenu(ResultCall, Action) {
    notBuilt("CommonUI.OpenServantEquipFramePurchaseMenu");
}
void CommonUI::CloseServantEquipFramePurchaseMenu() { notBuilt("CommonUI.CloseServantEquipFramePurchaseMenu"); }
void CommonUI::OpenStonePurchaseMenu(ResultCall, Action) { notBuilt("CommonUI.OpenStonePurchaseMenu"); }
void CommonUI::CloseStonePurchaseMenu() { notBuilt("CommonUI.CloseStonePurchaseMenu"); }
void CommonUI::OpenStonePurchaseReciveMenu(AnyKind, Text) { notBuilt("CommonUI.OpenStonePurchaseReciveMenu"); }
void CommonUI::EndBuyBankItemNotificationRecive() { notBuilt("CommonUI.EndBuyBankItemNotificationRecive"); }
void CommonUI::OpenUserGameActRecoverMenu(ResultCall, Action) { notBuilt("CommonUI.OpenUserGameActRecoverMenu"); }
void CommonUI::CloseUserGameActRecoverMenu() { notBuilt("CommonUI.CloseUserGameActRecoverMenu"); }
void CommonUI::OpenApRecoverItemListDialog(int32_t, ResultCall, bool) {
    notBuilt("CommonUI.OpenApRecoverItemListDialog");
}
void CommonUI::OpenRpRecoverItemListDialog(int32_t, ResultCall, bool) {
    notBuilt("CommonUI.OpenRpRecoverItemListDialog");
}
void CommonUI::CloseRecoverItemListDialog() { notBuilt("CommonUI.CloseRecoverItemListDialog"); }
void CommonUI::OpenEventItemSelectDialog(const Rows<ItemEntity>&, Text, Text, Action,
                                         std::function<void(const Ref<ItemEntity>& selectedItem, int32_t spendNum)>,
                                         Action, bool) {
    notBuilt("CommonUI.OpenEventItemSelectDialog");
}
void CommonUI::CloseEventItemListDialog() { notBuilt("CommonUI.CloseEventItemListDialog"); }
void CommonUI::OpenUsrPresentList(bool, std::function<void(bool hasGetServant)>, Action) {
    notBuilt("CommonUI.OpenUsrPresentList");
}
void CommonUI::CloseUsrPresentList() { notBuilt("CommonUI.CloseUsrPresentList"); }
void CommonUI::OpenPresentBoxNotificationMenu(const Rows<UserPresentBoxEntity>&, ResultCall) {
    notBuilt("CommonUI.OpenPresentBoxNotificationMenu");
}
void CommonUI::ClosePresentBoxNotificationMenu() { notBuilt("CommonUI.ClosePresentBoxNotificationMenu"); }
void CommonUI::OpenMultiGiftGetDialog(Text, Text, Text, Text, const Rows<GiftEntity>&, int32_t, Answer) {
    notBuilt("CommonUI.OpenMultiGiftGetDialog");
}
void CommonUI::CloseMultiGiftGetDialg() { notBuilt("CommonUI.CloseMultiGiftGetDialg"); }
void CommonUI::OpenMasterMission(Answer, Action) { notBuilt("CommonUI.OpenMasterMission"); }
void CommonUI::OpenMasterMission(Answer, Action, AnyKind) { notBuilt("CommonUI.OpenMasterMission"); }
void CommonUI::CloseMasterMission() { notBuilt("CommonUI.CloseMasterMission"); }
void CommonUI::OpenMissionRewardGetDialog(const Rows<GiftEntity>&, Text, Answer) {
    notBuilt("CommonUI.OpenMissionRewardGetDialog");
}
void CommonUI::OpenMissionRewardGetDialog(const Ref<EventRewardSetEntity>&, Text, Answer) {
    notBuilt("CommonUI.OpenMissionRewardGetDialog");
}
void CommonUI::CloseMissionRewardGetDialog() { notBuilt("CommonUI.CloseMissionRewardGetDialog"); }
void CommonUI::OpenEventMissionListDialog(Text, Text, const Ref<EventDetailEntity>&, const Rows<EventMissionEntity>&,
                                          Action) {
    notBuilt("CommonUI.OpenEventMissionListDialog");
}
void CommonUI::CloseEventMissionListDialog(Action) { notBuilt("CommonUI.CloseEventMissionListDialog"); }
void CommonUI::OpenMasterProfile(Answer) { notBuilt("CommonUI.OpenMasterProfile"); }
void CommonUI::CloseMasterProfile() { notBuilt("CommonUI.CloseMasterProfile"); }
void CommonUI::OpenUserNameEntry(Action) { notBuilt("CommonUI.OpenUserNameEntry"); }
void CommonUI::CloseUserNameEntry() { notBuilt("CommonUI.CloseUserNameEntry"); }
void CommonUI::OpenServantCombineResult(AnyKind, int32_t, const Ref<UserServantEntity>&, int32_t, Answer) {
    notBuilt("CommonUI.OpenServantCombineResult");
}
void CommonUI::OpenServantCombineResult(AnyKind, int32_t, const Ref<UserServantEntity>&, const Ref<UserServantEntity>&,
                                        int32_t, Text, bool, int32_t, Answer) {
    notBuilt("CommonUI.OpenServantCombineResult");
}
void CommonUI::OpenServantEqCombineResult(AnyKind, int32_t, int32_t, int32_t, const Ref<UserServantEntity>&, int32_t,
                                          Answer) {
    notBuilt("CommonUI.OpenServantEqCombineResult");
}
void CommonUI::OpenLimitUpCombineResult(AnyKind, const Ref<UserServantEntity>&, Answer, const Ref<ServantChangeEntity>&,
                                        bool, int32_t) {
    notBuilt("CommonUI.OpenLimitUpCombineResult");
}
void CommonUI::OpenLimitUpCombineResult(AnyKind, const Ref<UserServantEntity>&, int32_t, Answer,
                                        const Ref<ServantChangeEntity>&, bool, int32_t) {
    notBuilt("CommonUI.OpenLimitUpCombineResult");
}
void CommonUI::OpenNameRevealResult(const Ref<ServantChangeEntity>&, const Ref<ServantChangeEntity>&, Answer) {
    notBuilt("CommonUI.OpenNameRevealResult");
}
void CommonUI::OpenSkillCombineResult(AnyKind, const Ref<UserServantEntity>&, int32_t, int32_t, Answer, int32_t,
                                      int32_t) {
    notBuilt("CommonUI.OpenSkillCombineResult");
}
void CommonUI::OpenNobleCombineResult(AnyKind, const Ref<UserServantEntity>&, int32_t, int32_t, Answer, int32_t,
                                      int32_t) {
    notBuilt("CommonUI.OpenNobleCombineResult");
}
void CommonUI::OpenFriendshipUp(const Ref<UserServantEntity>&, int32_t, Answer) {
    notBuilt("CommonUI.OpenFriendshipUp");
}
void CommonUI::OpenSecretTreasureDeviceForQuestClear(int32_t, int32_t, std::function<void(const std::string& message)>,
                                                     Answer) {
    notBuilt("CommonUI.OpenSecretTreasureDeviceForQuestClear");
}
void CommonUI::OpenSecretTreasureDeviceForSvtGet(int32_t, Answer) {
    notBuilt("CommonUI.OpenSecretTreasureDeviceForSvtGet");
}
void CommonUI::OpenPowerUp(Answer) { notBuilt("CommonUI.OpenPowerUp"); }
void CommonUI::OpenPowerUp(const Ref<UserServantEntity>&, Answer) { notBuilt("CommonUI.OpenPowerUp"); }
void CommonUI::OpenCostumeCombineResult(const Ref<UserServantEntity>&, int32_t, Text, Answer) {
    notBuilt("CommonUI.OpenCostumeCombineResult");
}
void CommonUI::OpenLvExceedCombineResult(const Ref<UserServantEntity>&, Answer) {
    notBuilt("CommonUI.OpenLvExceedCombineResult");
}
void CommonUI::OpenFriendshipExceedCombineResult(const Ref<UserServantEntity>&, Answer) {
    notBuilt("CommonUI.OpenFriendshipExceedCombineResult");
}
void CommonUI::OpenCommandCardExceedResult(const Ref<UserServantEntity>&, int32_t, int32_t, Answer) {
    notBuilt("CommonUI.OpenCommandCardExceedResult");
}
void CommonUI::CloseCombineResult() { notBuilt("CommonUI.CloseCombineResult"); }
void CommonUI::LoadCostumeReleaseEffect(Action) { notBuilt("CommonUI.LoadCostumeReleaseEffect"); }
void CommonUI::OpenCostumeReleaseEffect(bool, Text, Action, int32_t) { notBuilt("CommonUI.OpenCostumeReleaseEffect"); }
void CommonUI::ReleaseCostumeReleaseEffect() { notBuilt("CommonUI.ReleaseCostumeReleaseEffect"); }
void CommonUI::LoadEquipGetEffect(Action) { notBuilt("CommonUI.LoadEquipGetEffect"); }
void CommonUI::OpenEquipGetEffect(bool, const Ref<QuestRewardInfo>&, Action) {
    notBuilt("CommonUI.OpenEquipGetEffect");
}
void CommonUI::ReleaseEquipGetEffect() { notBuilt("CommonUI.ReleaseEquipGetEffect"); }
void CommonUI::OpenQuestPhaseReward(Action) { notBuilt("CommonUI.OpenQuestPhaseReward"); }
GameObject* CommonUI::CreateMissionNotify() {
    notBuilt("CommonUI.CreateMissionNotify");
    return {};
}
void CommonUI::setAllocMem(bool) { notBuilt("CommonUI.setAllocMem"); }
void CommonUI::switchingSoundInfo() { notBuilt("CommonUI.switchingSoundInfo"); }
void CommonUI::openNotificationForAnswer(Text, Text, Answer, int32_t, int32_t, int32_t, bool, Se) {
    notBuilt("CommonUI.openNotificationForAnswer");
}
}
