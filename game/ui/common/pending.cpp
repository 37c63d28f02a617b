// Operations of the hub whose windows are still being built.
#include "engine/core/log.h"
#include "game/ui/common/common_ui.h"

namespace game {
// The parameters have no names because the body reads none of them, and the function that takes an
// AnyKind isn't called. The text for notBuilt is written by hand as class and method, so renaming
// a method means changing its text too.
void CommonUI::OpenSvtFrameShortDlg(int32_t, int32_t, AnyKind, bool, std::function<void(AnyKind)>) {
    notBuilt("CommonUI.OpenSvtFrameShortDlg");
}
// The Action isn't run, so a caller that continues from it doesn't get any further through this
// call.
void CommonUI::CloseSvtFrameShortDlg(Action) { notBuilt("CommonUI.CloseSvtFrameShortDlg"); }
// The entity comes by const reference and isn't copied, so this call doesn't prolong its life.
void CommonUI::OpenCampaignInfoDialog(const Ref<CampaignInfoEntity>&, Text, Text, bool, Answer) {
    notBuilt("CommonUI.OpenCampaignInfoDialog");
}
// The spelling "Dialg" belongs to the method's name and is repeated in the text, so a search for
// either finds both.
void CommonUI::CloseCampaignInfoDialg() { notBuilt("CommonUI.CloseCampaignInfoDialg"); }
// Both overloads report the same text; the report alone doesn't tell whether the two numbers were
// given.
void CommonUI::OpenClassCompatibilityMenu(Action) { notBuilt("CommonUI.OpenClassCompatibilityMenu"); }
void CommonUI::OpenClassCompatibilityMenu(int32_t, int32_t, Action) { notBuilt("CommonUI.OpenClassCompatibilityMenu"); }
void CommonUI::CloseClassCompatibilityMenu(Action) { notBuilt("CommonUI.CloseClassCompatibilityMenu"); }
// The first argument picks the overload: an entity leads here, a pair of texts to the next one.
// The Answer comes last in both.
void CommonUI::OpenItemDetailDialog(const Ref<ItemEntity>&, Answer) { notBuilt("CommonUI.OpenItemDetailDialog"); }
void CommonUI::OpenItemDetailDialog(Text, Text, Answer) { notBuilt("CommonUI.OpenItemDetailDialog"); }
void CommonUI::CloseItemDetailDialog() { notBuilt("CommonUI.CloseItemDetailDialog"); }
// The first of ten overloads with one text between them. To learn which of them was reached, look
// at the caller and not at the report.
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<PartyListViewItem>&, int32_t, StatusDialogEnd) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
// The subject is an int64_t here and an int32_t in a later overload, so the declared type of a
// caller's variable can decide between them. Changing that type may move the call to the other
// body without a change at the call itself.
void CommonUI::OpenServantStatusDialog(AnyKind, int64_t, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
void CommonUI::OpenServantStatusDialog(AnyKind, const Ref<UserServantEntity>&, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantStatusDialog");
}
// Here the list and the restriction stand before the callback, so the third argument separates
// this overload from the previous one, which also starts with a UserServantEntity.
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
// The overloads for command codes take a closing Action after the StatusDialogEnd, as do some of
// the others; the two are separate callbacks, and neither is called.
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
// One method closes for all ten ways of opening. It isn't told which of them was used, so that has
// to be known from elsewhere when something is to be closed.
void CommonUI::CloseServantStatusDialog(Action) { notBuilt("CommonUI.CloseServantStatusDialog"); }
// The bool stands between the subject and the callbacks. Only some overloads of this name have it,
// so a call moved from one subject type to another may need an argument more or less.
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
// Besides the narrower number, the place of the callback tells this overload from the int64_t one:
// here it follows the number directly, there a bool comes between.
void CommonUI::OpenServantEquipStatusDialog(AnyKind, int32_t, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::OpenServantEquipStatusDialog(AnyKind, const Ref<CommandCodeEntity>&, bool, StatusDialogEnd, Action) {
    notBuilt("CommonUI.OpenServantEquipStatusDialog");
}
void CommonUI::CloseServantEquipStatusDialog(Action) { notBuilt("CommonUI.CloseServantEquipStatusDialog"); }
// The result and the chosen item would reach the caller together, in one call of the function.
// This body makes no such call and changes no selection.
void CommonUI::OpenEquipGraphListMenu(const Ref<PartyListViewItem>&, int32_t, const Ref<EventUpValSetupInfo>&,
                                      std::function<void(AnyKind result, const Ref<EquipGraphListViewItem>&)>) {
    notBuilt("CommonUI.OpenEquipGraphListMenu");
}
void CommonUI::CloseEquipGraphListMenu(Action) { notBuilt("CommonUI.CloseEquipGraphListMenu"); }
// The function given here takes a classPos between the result and the item, so one written for
// OpenEquipGraphListMenu doesn't fit.
void CommonUI::OpenSupportServantEquipListMenu(
    const Ref<SupportServantData>&, int32_t, const Ref<EventUpValSetupInfo>&,
    std::function<void(AnyKind result, int32_t classPos, const Ref<SupportServantEquipListViewItem>&)>) {
    notBuilt("CommonUI.OpenSupportServantEquipListMenu");
}
void CommonUI::CloseSupportServantEquipListMenu(Action) { notBuilt("CommonUI.CloseSupportServantEquipListMenu"); }
Ref<ListViewSort> CommonUI::GetServantSortInfo() {
    notBuilt("CommonUI.GetServantSortInfo");
    // The return type asks for a value, so the caller gets a default Ref. It has to be tested
    // before anything is read through it.
    return {};
}
void CommonUI::OpenServantSortSelectMenu(AnyKind, const Ref<ListViewSort>&, bool, Answer) {
    notBuilt("CommonUI.OpenServantSortSelectMenu");
}
void CommonUI::CloseServantSortSelectMenu(Action) { notBuilt("CommonUI.CloseServantSortSelectMenu"); }
Ref<ListViewSort> CommonUI::GetServantFilterInfo() {
    notBuilt("CommonUI.GetServantFilterInfo");
    // A new default Ref on each call: this getter and the one for sorting share no object, and a
    // change made through one result can't show up in the other.
    return {};
}
void CommonUI::OpenServantFilterSelectMenu(AnyKind, const Ref<ListViewSort>&, Answer) {
    notBuilt("CommonUI.OpenServantFilterSelectMenu");
}
// The list manager comes as a plain pointer and isn't stored, so this call puts no demand on how
// long it lives.
void CommonUI::OpenServantFilterSelectMenu(AnyKind, const Ref<ListViewSort>&, ListViewManager*, Answer) {
    notBuilt("CommonUI.OpenServantFilterSelectMenu");
}
void CommonUI::CloseServantFilterSelectMenu(Action) { notBuilt("CommonUI.CloseServantFilterSelectMenu"); }
Ref<ListViewSort> CommonUI::GetServantBonusFilterInfo() {
    notBuilt("CommonUI.GetServantBonusFilterInfo");
    return {};
}
// Two bools stand side by side; the compiler accepts them in either order, so check them against
// the declaration when you edit a call.
void CommonUI::OpenServantBonusFilterSelectMenu(AnyKind, bool, bool, const Ref<ListViewSort>&, Answer) {
    notBuilt("CommonUI.OpenServantBonusFilterSelectMenu");
}
void CommonUI::CloseServantBonusFilterSelectMenu(Action) { notBuilt("CommonUI.CloseServantBonusFilterSelectMenu"); }
// The ResultCall and the Action are two separate callbacks. Neither is called, so a caller must
// not count on one of them as a substitute for the other.
void CommonUI::OpenServantFramePurchaseMenu(ResultCall, Action) { notBuilt("CommonUI.OpenServantFramePurchaseMenu"); }
// Unlike the closing methods that take an Action, this one has no means of telling its caller when
// the closing is over.
void CommonUI::CloseServantFramePurchaseMenu() { notBuilt("CommonUI.CloseServantFramePurchaseMenu"); }
void CommonUI::OpenServantEquipFramePurchaseMenu(ResultCall, Action) {
    notBuilt("CommonUI.OpenServantEquipFramePurchaseMenu");
}
void CommonUI::CloseServantEquipFramePurchaseMenu() { notBuilt("CommonUI.CloseServantEquipFramePurchaseMenu"); }
void CommonUI::OpenStonePurchaseMenu(ResultCall, Action) { notBuilt("CommonUI.OpenStonePurchaseMenu"); }
void CommonUI::CloseStonePurchaseMenu() { notBuilt("CommonUI.CloseStonePurchaseMenu"); }
// "Recive" is part of the name that callers use, here and in EndBuyBankItemNotificationRecive.
// Correcting the spelling means changing every caller as well.
void CommonUI::OpenStonePurchaseReciveMenu(AnyKind, Text) { notBuilt("CommonUI.OpenStonePurchaseReciveMenu"); }
void CommonUI::EndBuyBankItemNotificationRecive() { notBuilt("CommonUI.EndBuyBankItemNotificationRecive"); }
void CommonUI::OpenUserGameActRecoverMenu(ResultCall, Action) { notBuilt("CommonUI.OpenUserGameActRecoverMenu"); }
void CommonUI::CloseUserGameActRecoverMenu() { notBuilt("CommonUI.CloseUserGameActRecoverMenu"); }
void CommonUI::OpenApRecoverItemListDialog(int32_t, ResultCall, bool) {
    notBuilt("CommonUI.OpenApRecoverItemListDialog");
}
// It has the same parameters as the Ap method above, so the compiler can't notice when one is
// called in place of the other.
void CommonUI::OpenRpRecoverItemListDialog(int32_t, ResultCall, bool) {
    notBuilt("CommonUI.OpenRpRecoverItemListDialog");
}
// A single closing method without arguments, while the recover lists have two opening ones, for Ap
// and Rp.
void CommonUI::CloseRecoverItemListDialog() { notBuilt("CommonUI.CloseRecoverItemListDialog"); }
// The two Actions have the same type and stand on either side of the function that takes the item
// and its number. If they are swapped, the call still compiles.
void CommonUI::OpenEventItemSelectDialog(const Rows<ItemEntity>&, Text, Text, Action,
                                         std::function<void(const Ref<ItemEntity>& selectedItem, int32_t spendNum)>,
                                         Action, bool) {
    notBuilt("CommonUI.OpenEventItemSelectDialog");
}
void CommonUI::CloseEventItemListDialog() { notBuilt("CommonUI.CloseEventItemListDialog"); }
// The middle callback carries a bool and the last one nothing; they aren't interchangeable for a
// caller that needs hasGetServant.
void CommonUI::OpenUsrPresentList(bool, std::function<void(bool hasGetServant)>, Action) {
    notBuilt("CommonUI.OpenUsrPresentList");
}
void CommonUI::CloseUsrPresentList() { notBuilt("CommonUI.CloseUsrPresentList"); }
void CommonUI::OpenPresentBoxNotificationMenu(const Rows<UserPresentBoxEntity>&, ResultCall) {
    notBuilt("CommonUI.OpenPresentBoxNotificationMenu");
}
void CommonUI::ClosePresentBoxNotificationMenu() { notBuilt("CommonUI.ClosePresentBoxNotificationMenu"); }
// Four texts in a row have the same type, so only their order gives them their roles; a swapped
// pair passes the compiler.
void CommonUI::OpenMultiGiftGetDialog(Text, Text, Text, Text, const Rows<GiftEntity>&, int32_t, Answer) {
    notBuilt("CommonUI.OpenMultiGiftGetDialog");
}
void CommonUI::CloseMultiGiftGetDialg() { notBuilt("CommonUI.CloseMultiGiftGetDialg"); }
void CommonUI::OpenMasterMission(Answer, Action) { notBuilt("CommonUI.OpenMasterMission"); }
// The AnyKind comes last here, behind both callbacks, while the other methods that take one have
// it in front.
void CommonUI::OpenMasterMission(Answer, Action, AnyKind) { notBuilt("CommonUI.OpenMasterMission"); }
void CommonUI::CloseMasterMission() { notBuilt("CommonUI.CloseMasterMission"); }
void CommonUI::OpenMissionRewardGetDialog(const Rows<GiftEntity>&, Text, Answer) {
    notBuilt("CommonUI.OpenMissionRewardGetDialog");
}
// A reward set replaces the list of gifts; the text and the Answer keep their places, so a call
// changes only in its first argument.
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
// It parts from the shorter overload at the fourth argument: a second UserServantEntity here, a
// number there. The Answer is last in both.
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
// Like the overload above except for one number between the entity and the Answer. Leaving that
// number out selects the other overload and need not be an error.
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
// The parameter list equals that of OpenSkillCombineResult: two numbers before the Answer and two
// after it. Only the name keeps the two apart.
void CommonUI::OpenNobleCombineResult(AnyKind, const Ref<UserServantEntity>&, int32_t, int32_t, Answer, int32_t,
                                      int32_t) {
    notBuilt("CommonUI.OpenNobleCombineResult");
}
void CommonUI::OpenFriendshipUp(const Ref<UserServantEntity>&, int32_t, Answer) {
    notBuilt("CommonUI.OpenFriendshipUp");
}
// Two functions with different duties: the first takes a message, the second is the Answer. Both
// are left uncalled.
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
// It gets no argument, so it can't be told which of the combine results is meant.
void CommonUI::CloseCombineResult() { notBuilt("CommonUI.CloseCombineResult"); }
// A caller that opens the effect from this Action doesn't reach OpenCostumeReleaseEffect, as the
// Action isn't run.
void CommonUI::LoadCostumeReleaseEffect(Action) { notBuilt("CommonUI.LoadCostumeReleaseEffect"); }
void CommonUI::OpenCostumeReleaseEffect(bool, Text, Action, int32_t) { notBuilt("CommonUI.OpenCostumeReleaseEffect"); }
void CommonUI::ReleaseCostumeReleaseEffect() { notBuilt("CommonUI.ReleaseCostumeReleaseEffect"); }
void CommonUI::LoadEquipGetEffect(Action) { notBuilt("CommonUI.LoadEquipGetEffect"); }
// The reward is only borrowed for the length of the call; nothing is kept here that
// ReleaseEquipGetEffect would have to give back.
void CommonUI::OpenEquipGetEffect(bool, const Ref<QuestRewardInfo>&, Action) {
    notBuilt("CommonUI.OpenEquipGetEffect");
}
void CommonUI::ReleaseEquipGetEffect() { notBuilt("CommonUI.ReleaseEquipGetEffect"); }
// The Action is the only thing passed in, so the caller hands over no quest or phase to choose by.
void CommonUI::OpenQuestPhaseReward(Action) { notBuilt("CommonUI.OpenQuestPhaseReward"); }
template<class T> T& CommonUI::shown(Ptr<T>&, const std::string&) {
    notBuilt("CommonUI.shown");
    return {};
}
template<class T> void CommonUI::remove(Ptr<T>&) {
    notBuilt("CommonUI.remove");
    return {};
}
template<class T> void CommonUI::closeThenCall(Ptr<T>&, Action) {
    notBuilt("CommonUI.closeThenCall");
    return {};
}
template<class T> void CommonUI::closeAndCall(Ptr<T>&, Action) {
    notBuilt("CommonUI.closeAndCall");
    return {};
}
}
