/*
 * Declares the hub through which screens reach shared dialogs, menus, result effects, the fade
 * mask, the connecting overlay and the side plates. A call to an opener goes to a window held in a
 * member. Windows from the layout sit in Wired members, and those made on demand sit in Ptr
 * members that are empty while nothing is open. Answers come back through callbacks, so an opener
 * returns long before the player has decided. Some groups need an order of calls: login data is
 * set up before its steps run, effect assets are loaded before they are played, and connection
 * marks come in pairs.
 */
#pragma once
// The one place through which every screen opens the windows that all of them share.
//
// The hub lives for the whole run, beside the screens. It keeps at most one of each window: some lie in its layout and
// are only hidden, the others are made when they are first opened and destroyed when they have closed. An opener passes
// its arguments on; what the window does is told by the window's own header. A callback that a closer takes runs when
// the window has gone.
//
// Windows lie in front of all screens. The fade mask covers most of them; what must be seen above it is opened with a
// form that ends in "OnFade", or with the depth DIALOG_ON_MASKFADE_DEPTH.
#include "engine/core/value.h"
#include "game/common/any_kind.h"
#include "game/common/kinds/system_se_kind.h"
#include "game/common/tutorial_flag.h"
#include "game/common/ui/rect.h"
#include "game/ui/common/connect_mark.h"
#include "game/ui/common/mask_fade.h"
#include "game/ui/common/some.h"
#include "game/ui/common/status_dialog_end.h"
#include "game/ui/common/window_options.h"

namespace game {
// Names are enough here, because the class holds the windows through pointer wrappers and its
// signatures pass references. A caller that wants to use a window itself, and not just the hub,
// must include that window's header. C++ cannot name an enum nested in a class that is merely
// declared, which is why kinds and results of these windows travel as AnyKind below.
class AssetData;
class CampaignInfoDlg;
class ClassCompatibilityMenu;
class CombineResultEffectComponent;
class CommonConfirmDialog;
class CommonMultiItemGetDlg;
class DebugSelectDialog;
class DetailInfoDialog;
class DummyErrorSelectDialog;
class EquipGraphListMenu;
class EquipGraphListViewItem;
class ErrorDialog;
class EventItemSelectDlgComponent;
class ItemDetailInfoComponent;
class LinkConfirmDialog;
class ListViewManager;
class ListViewSort;
class LogoMain;
class MasterMissionComponent;
class MissionListDlgComponent;
class MissionRewardGetDialog;
class MovieConfirmDialog;
class MovieFileMerge;
class MstProfileComponent;
class NotificationDialog;
class PartyListViewItem;
class PopupMessageDialog;
class PresentBoxNotificationMenu;
class QuestRestrictionInfo;
class RecoverDlgComponent;
class ServantBonusFilterSelectMenu;
class ServantEquipFramePurchaseMenu;
class ServantFilterSelectMenu;
class ServantFramePurchaseMenu;
class ServantFrameShortDlgComponent;
class ServantSortSelectMenu;
class ServantStatusDialog;
class StonePurchaseMenu;
class StonePurchaseNotificationMenu;
class SupportServantData;
class SupportServantEquipListMenu;
class SupportServantEquipListViewItem;
class TermsOfUseDlg;
class TripleButtonDlgComponent;
class TutorialArrowMenu;
class TutorialBigDialog;
class TutorialNotificationDialog;
class TutorialNotificationMessage;
class UserGameActRecoverMenu;
class UserNameEntryComponent;
class UserPresentBoxWindow;
struct CampaignInfoEntity;
struct CommandCodeEntity;
struct EquipTargetInfo;
struct EventDetailEntity;
struct EventMissionEntity;
struct EventRewardSetEntity;
struct EventUpValSetupInfo;
struct GiftEntity;
struct ItemEntity;
struct LoginBonusData;
struct LoginResultData;
struct QuestRewardInfo;
struct ServantChangeEntity;
struct ServantLeaderInfo;
struct UserCommandCodeCollectionEntity;
struct UserCommandCodeEntity;
struct UserPresentBoxEntity;
struct UserServantCollectionEntity;
struct UserServantEntity;

// A singleton, so the members below are state shared by all screens. A window left open by one
// screen is still in its member when the next screen looks.
class CommonUI : public SingletonMonoBehaviour<CommonUI> {
public:
    using Se = SystemSeKind;
    using MaskType = BaseDialog::MaskType;
    using Text = const std::string&; // an empty one stands for the window's own
    using Answer = std::function<void(bool isDecide)>;
    // Shortens the list parameters below. The elements are Refs, so passing on or copying such a
    // list does not copy the entities in it.
    template<class T> using Rows = List<Ref<T>>;

    // The first number is meant for the panel_depth parameters below: an opener that passes 201
    // gets its window above the fade mask, where the default of -1 names no particular depth.
    static constexpr int32_t DIALOG_ON_MASKFADE_DEPTH = 201, WINDOW_OUTSIDE_PLATE_HEIGHT_NUM = 6;
    static constexpr float FRIENDPOINT_NOTIFY_DIALOG_Y = 30;

    void wake() override;
    void update() override; // the bands follow the shape of the window
    // Overloaded with the form that takes a path. A string literal picks the path form, while a
    // plain nullptr picks this one, because the conversion to a pointer is preferred to building a
    // string.
    GameObject* CreateMenu(GameObject* seed);
    GameObject* CreateMenu(const std::string& path); // of a built-in template below CommonUI/
    GameObject* CreateScreeenTouchInfo(GameObject* parent);
    void Reboot();      // everything goes; nobody is told
    void dropWindows(); // the same for what screens have opened, when they end before they could close it

    // ---- what went wrong. One of these five is shown at a time, the others wait. With `isNetwrokRebootBlock` none is
    // shown once a new start is under way.
    void OpenWarningDialog(Text title, Text message, Answer func = nullptr, bool ableToCloseTapOutDialog = true,
                           bool isNetwrokRebootBlock = false);
    // Mind the fourth argument: here a bool after `func` is isNetwrokRebootBlock, but in
    // OpenWarningDialog() it is ableToCloseTapOutDialog. So (title, message, func, true) blocks
    // the dialog during a new start here, and merely allows closing by a tap outside there. To set
    // the block on a warning, five arguments are needed.
    void OpenErrorDialog(Text title, Text message, Answer func = nullptr, bool isNetwrokRebootBlock = false);
    void OpenRetryDialog(Text title, Text message, Answer func = nullptr, bool isNetwrokRebootBlock = false);
    // The form with its own button texts has no default for `func`, so a caller that wants no
    // answer passes nullptr itself. An empty std::function must be tested before it is called,
    // since calling it throws std::bad_function_call.
    void OpenRetryDialog(Text title, Text message, Text decideTxt, Text cancleTxt, Answer func,
                         bool isNetwrokRebootBlock = false);
    void OpenRetryBootDialog(Text title, Text message, Answer func = nullptr, bool isNetwrokRebootBlock = false);
    void OpenDataUpdateDialog(Text title, Text message, Answer func = nullptr, bool isNetwrokRebootBlock = false);
    bool isBusyDialog() const;
    bool isBusyDataUpdateDialog() const;

    // ---- questions. The window stays, without taking further taps, until it is closed here.
    void OpenConfirmDialog(Text title, Text message, Answer func, const QuestionOptions& options = {});
    // `options` comes by value here and by const reference in the shorter form. Whatever is
    // changed in it on the way to the dialog stays in this copy and does not reach the opener's
    // object.
    void OpenConfirmDialog(Text title, Text message, Text decideTxt, Text cancleTxt, Answer func,
                           QuestionOptions options = {});
    void OpenConfirmDecideDlg(Text title, Text message, Text decideTxt, Text cancleTxt, Answer func,
                              QuestionOptions options = {}); // "yes" sounds weighty
    void OpenConfirmDialogOnFade(Text title, Text message, Text decideText, Text cancelText, Answer func,
                                 QuestionOptions options = {});
    void CloseConfirmDialog(Callback callback = nullptr);

    void OpenTripleButtonDlg(Text title, Text message, Text cancelBtnMsg, Text middleBtnMsg, Text rightBtnMsg,
                             std::function<void(AnyKind)> callback, int32_t fontSize = 30, int32_t positionY = 10,
                             int32_t spacingY = 10, bool canMaskTouchClose = false, Se middleSe = Se::DECIDE2,
                             Se rightSe = Se::DECIDE2); // answers a TripleButtonDlgComponent::ResultClicked
    void CloseTripleButtonDlg(Callback closed_act = nullptr);
    // The dialog exists only between OpenTripleButtonDlg() and its closing, so this call and the
    // next one have something to act on only in that span. Open first, then adjust.
    void setCallbackTripleButtonDlg(std::function<void(AnyKind)> callback);
    void setStateTripleButtonDlgRightButton(bool disabled);
    void OpenSvtFrameShortDlg(int32_t haveSvtNum, int32_t maxSvtNum, AnyKind type, bool isQuest,
                              std::function<void(AnyKind)> callback);
    void CloseSvtFrameShortDlg(Callback closed_act = nullptr);
    void OpenMovieConfirmDialog(Text title, Text mainMessage, AnyKind mode, Answer func, bool canMaskTouchClose = false,
                                MaskType maskType = MaskType::CLEAR); // a MovieConfirmDialog::Mode
    void CloseMovieConfirmDialog(Callback callback = nullptr);
    // The texts are references, and a default of {} binds to a temporary that dies at the end of
    // the statement with the call. Anything needed later, such as the link when the button is
    // pressed, has to be copied. The last three parameters can be left out only from the right: to
    // give a font size, a depth and a line count must be given as well.
    void OpenLinkConfirmDialog(Text message, Answer func, Text linkPath, Text linkTexture = {},
                               int32_t panel_depth = -1, int32_t maxLine = 0, int32_t messageFontSize = 0);
    void CloseLinkConfirmDialog(Callback callback = nullptr);

    // ---- notices with one button. They close by themselves; `func` runs afterwards and may open the next one. One
    // that comes while another is read waits for its turn.
    void OpenNotificationDialog(Text title, Text message, Callback func = nullptr, const NoticeOptions& options = {});
    // Same arguments as the plain form, so a call can be moved above the fade mask by changing its
    // name alone. A notice that has to be read while the screen is faded out needs this form, or
    // the mask covers it.
    void OpenNotificationDialogOnFade(Text title, Text message, Callback func = nullptr,
                                      const NoticeOptions& options = {});
    void OpenNotificationDialogWithScript(Text title, Text message, Callback func, const Value& script,
                                          const NoticeOptions& options = {});
    // In place of a window or a screen that nobody has built yet: the player is told, then `closed` runs, which tells
    // whoever asked for it that the player has cancelled.
    void OpenNotBuiltDialog(Text operation, Callback closed = nullptr);
    void SelectNotificationDialog(bool result); // closes the notice, then runs what its opener gave
    void CloseNotificationDialog(Callback callback = nullptr);
    bool IsActive_NotifiDialog() const;

    // ---- more to read
    void OpenPopupMessageDialog(Text message); // where the player touched last
    void OpenDetailInfoDialog(Text name, Text info, Text detail);
    void OpenDetailLongInfoDialog(Text name, Text info, Text detail);
    void OpenDetailLongInfoDialogOnFade(Text name, Text info, Text detail);
    void OpenLocationTermsOfUseDlg(Answer callback, bool canMaskTouchClose = false);
    void CloseLocationTermsOfUseDlg();
    void OpenCampaignInfoDialog(const Ref<CampaignInfoEntity>& cInfo, Text closeMgs, Text decideMsg, bool activeDecide,
                                Answer callback);
    void CloseCampaignInfoDialg();
    void OpenClassCompatibilityMenu(Callback callback = nullptr);
    void OpenClassCompatibilityMenu(int32_t questId, int32_t questPhase, Callback callback = nullptr);
    void CloseClassCompatibilityMenu(Callback callback = nullptr); // without a menu nothing happens
    void OpenItemDetailDialog(const Ref<ItemEntity>& itemData, Answer callback);
    // For something to be described that has no ItemEntity at hand: the name and the text are
    // passed directly. CloseItemDetailDialog() serves both forms.
    void OpenItemDetailDialog(Text name, Text msg, Answer callback);
    void CloseItemDetailDialog();

    // ---- tutorials
    using Places = const Some<Vec2>&;
    using Rects = const Some<Rect>&;
    using Angles = const Some<float>&; // degrees; one for all places, or one for each
    using Images = const Some<TutorialFlag::ImageId>&;
    void OpenTutorialImageDialog(Images images, TutorialFlag::Id flagId, Callback closeCallback,
                                 Callback endOpenCallback = nullptr, Callback endTurorialRequestFunc = nullptr);
    // The type of the flag selects the overload: Id, LocalId or EventId. They are separate types,
    // so a flag of one sort cannot slip into the form for another, and a new sort of flag needs an
    // overload of its own.
    void OpenTutorialImageDialog(Images images, TutorialFlag::LocalId flagId, Callback closeCallback,
                                 Callback endOpenCallback = nullptr, Callback endTurorialRequestFunc = nullptr);
    // An event's flag does not identify a tutorial by itself, so this form asks for the event's id
    // as well. The same EventId with two different event ids stands for two tutorials.
    void OpenTutorialImageDialog(Images images, TutorialFlag::EventId flagId, int32_t eventId, Callback closeCallback,
                                 Callback endOpenCallback = nullptr, Callback endTurorialRequestFunc = nullptr);
    // Takes the pictures as plain numbers, so pictures can be shown that have no entry in
    // TutorialFlag::ImageId. The compiler checks nothing here; the numbers are the caller's
    // responsibility.
    void OpenTutorialImageDialog(const List<int32_t>& images, TutorialFlag::EventId flagId, int32_t eventId,
                                 Callback closeCallback, Callback endOpenCallback = nullptr,
                                 Callback endTurorialRequestFunc = nullptr);
    // Pairs of an asset's path and the name of a picture in it.
    void OpenImageDialogWithAssets(const List<std::string>& images, Callback closeCallback,
                                   Callback endOpenCallback = nullptr, Callback endTurorialRequestFunc = nullptr);
    // The form above needs two strings for one picture, so two pictures make a list of four. Here
    // the list holds numbers instead, and `kind` goes with all of them.
    void OpenImageDialogAssets(const List<int32_t>& images, AnyKind kind, Callback closeCallback);
    void OpenImageDialogByConfigId(const List<std::string>& images, int32_t configFlg, Callback closeCallback,
                                   Callback endOpenCallback = nullptr, Callback endTurorialRequestFunc = nullptr);
    bool IsActive_TutorialBigDialog() const;
    void OpenTutorialNotificationDialog(Text message, TutorialFlag::Id flagId, Callback callback);
    void InitTurotialArrowMark(); // takes all of them away
    // With three places, one angle turns all three arrows the same way, and three angles turn them
    // one by one. Two angles would fit neither reading, so keep the count at one or equal to the
    // places.
    void OpenTutorialArrowMark(Places posList, Angles ways, Rects rects, Callback callback = nullptr);
    void CloseTutorialArrowMark(Callback callback = nullptr);
    // The order differs from OpenTutorialArrowMark(): here the rects come before the angles, there
    // the angles come before the rects. Check this when a call is changed from one to the other,
    // above all with empty lists written as {}, which fit both types.
    void OpenTutorialNotificationDialogArrow(Text message, Places posList, Rects rects, Angles ways, Vec2 messagePos,
                                             int32_t fontSize, Callback callbackFunc = nullptr);
    void CloseTutorialNotificationDialogArrow(Callback callbackFunc = nullptr);
    void OpenTutorialNotificationDialogBox(Text message, Rects rects, Vec2 messagePos, int32_t fontSize,
                                           TutorialFlag::Id flagId, Callback callback, Callback opencallback = nullptr);
    // No flag is passed, unlike in the box form above. An opener that wants to remember that this
    // step was seen has to do so itself, for instance in `callback`.
    void OpenEventTutorialNotificationDialog(Text message, Rects rects, Vec2 messagePos, Vec3 touchObjPos,
                                             Callback callback, Callback opencallback = nullptr);
    static Vec2 GetTutorialBackArrowPos() { return {-430, 220}; } // points at the back button

    // ---- the connecting overlay
    void InitConnect();
    // Calls have to balance, because requests may overlap. With two requests the count runs 1, 2,
    // 1, 0, and the overlay is needed until the last step. A request that ends in failure must
    // also report false, or the overlay stays; one false too many would end it while another
    // request is still running.
    void SetConnect(bool isConnect); // one request more, or less, under way
    void SetMessageShow(bool isShow);
    void SetLoadMode(ConnectMark::Mode mode);
    bool IsBusyLoad() const;
    bool IsLoadMode(ConnectMark::Mode mode) const;
    void InitMaskClick();
    bool IsMaskClick() const;
    void SetLoadMiniProgress(float progress);
    void SetActiveMiniProgressCancelButton(bool enabled);

    // ---- the fade mask
    bool maskFadeIsBusy() const;
    bool maskFadeIsOnTop() const;
    bool maskFadeIsDisp() const;
    MaskFade::Kind maskFadGetFadeoutKind() const;
    void maskFadeInit();
    bool maskFadeChangeColor(MaskFade::Kind kind, float duration, Callback callback = nullptr);
    bool maskFadeout(MaskFade::Kind kind, float duration, Callback callback = nullptr);
    // Takes no kind, because it lifts the mask that is already there. maskFadGetFadeoutKind()
    // tells which kind the last fade-out used.
    bool maskFadein(float duration, Callback callback = nullptr);
    void SetFadeMaskCollider(bool enabled);
    void SetMaskFadeInitColor(MaskFade::Kind kind);

    // ---- what frames the design on screens of another shape
    void setObiImgSize(int32_t heightSize, int32_t widthSize);
    // Height comes first and width second, in this call and in setObiImgSize(), while
    // addLeftPlate() and addRightPlate() take x before y. All are int32_t, so swapped arguments
    // compile without a word.
    void setObiImgSizeForIPhoneX(int32_t heightSize, int32_t widthSize); // plates at both sides instead of bands
    void addLeftPlate(int32_t x, int32_t y);
    void addRightPlate(int32_t x, int32_t y);
    // isActive() with an argument sets the state instead of asking for it. It switches the whole
    // panel, so plates that were added to it appear and vanish together and need not be added
    // again. The panel is used without a test, so it must be wired in the layout before any of
    // these four calls.
    void ShowLeftPlate() { leftMaskPanel->isActive(true); }
    void HideLeftPlate() { leftMaskPanel->isActive(false); }
    void ShowRightPlate() { rightMaskPanel->isActive(true); }
    void HideRightPlate() { rightMaskPanel->isActive(false); }
    GameObject* GetLeftPlateObject() const { return leftMaskPanel; }
    GameObject* GetRightPlateObject() const { return rightMaskPanel; }
    GameObject* GetMaskImgLeftObject() const;
    GameObject* GetMaskImgRightObject() const;

    // ---- the logo at the start; false: not due, nothing happens
    bool PlayLogo(Callback callback);
    void EndPlayLogo();

    // ---- what a login brought. Each step shows what there is, one after another, and then runs `end_act`; with
    // nothing to show it does so at once.
    void SaveLoginResultHavingBonusDuringTutorial();
    // Call this before the Start steps below, which take what they show from the stored login
    // result. ClearLoginResultData() belongs after the last step, since clearing in between leaves
    // the remaining steps with nothing to show.
    void SetupLoginResultData(const List<int32_t>& eventSvtGets = {});
    void SetMaterialAddSvts();
    void ClearLoginResultData();
    // The steps do not wait for one another by themselves. To show them in sequence, start the
    // next one in the `end_act` of the one before; two calls in a row would start both. As a step
    // with nothing to show calls `end_act` at once, such a chain needs no checks of its own.
    void StartServantEventJoinLeaveNotification(Callback end_act);
    void StartLoginMessages(Callback end_act);
    void StartLoginAndCampaignBonus(Callback end_act, Callback onCloseLogin, int32_t panel_depth = -1);
    void StartTotalLoginBonus(Callback end_act, Callback onCloseLogin, int32_t panel_depth = -1);
    void StartSeqLoginBonus(Callback end_act, Callback onCloseLogin, int32_t panel_depth = -1);
    void StartCampaignBonus(Callback end_act, int32_t panel_depth = -1);
    void StartFriendPointNotification(Callback end_act);
    // Decides by the item's name and not by an id, so it depends on the exact text it is given.
    static bool isPointItem(Text itemName);

    // ---- servants and equipment
    void OpenServantStatusDialog(AnyKind kind, const Ref<PartyListViewItem>& partyItem, int32_t member,
                                 StatusDialogEnd callback);
    // The width of the number chooses the overload. An int64_t is the id of a servant the player
    // owns, an int32_t is a servant of the master data. So the literal 100 opens the master data
    // form, and int64_t{100} opens this one. Keep owned ids in 64 bits on the whole way here, or a
    // call quietly changes its meaning.
    void OpenServantStatusDialog(AnyKind kind, int64_t userSvtId, StatusDialogEnd callback,
                                 Callback openCallback = nullptr);
    // A bare nullptr does not compile as the second argument, because several overloads take a Ref
    // there and fit equally well. Pass a typed Ref even when it may be empty.
    void OpenServantStatusDialog(AnyKind kind, const Ref<UserServantEntity>& userSvtEntity, StatusDialogEnd callback,
                                 Callback openCallback = nullptr);
    void OpenServantStatusDialog(AnyKind kind, const Ref<UserServantEntity>& userSvtEntity,
                                 const List<int64_t>& equipIdList,
                                 const Ref<QuestRestrictionInfo>& questRestrictionInfo, StatusDialogEnd callback);
    void OpenServantStatusDialog(AnyKind kind, const Ref<UserServantCollectionEntity>& userSvtCollectionEntity,
                                 StatusDialogEnd callback);
    void OpenServantStatusDialog(AnyKind kind, const Ref<ServantLeaderInfo>& servantLeaderInfo,
                                 StatusDialogEnd callback);
    void OpenServantStatusDialog(AnyKind kind, const Ref<UserCommandCodeEntity>& userCommandCodeEntity,
                                 StatusDialogEnd callback, Callback openCallback = nullptr);
    void OpenServantStatusDialog(AnyKind kind, const Ref<UserCommandCodeCollectionEntity>& collectionEntity,
                                 StatusDialogEnd callback, Callback openCallback = nullptr);
    // Of the master data. Where there is no such servant, `callback` hears false and nothing opens.
    void OpenServantStatusDialog(AnyKind kind, int32_t svtId, StatusDialogEnd callback);
    void OpenServantStatusDialog(AnyKind kind, const Ref<GiftEntity>& gift, StatusDialogEnd callback);
    void CloseServantStatusDialog(Callback callback = nullptr);

    void OpenServantEquipStatusDialog(AnyKind kind, int64_t userSvtId, bool isUse, StatusDialogEnd callback,
                                      Callback openCallback = nullptr);
    void OpenServantEquipStatusDialog(AnyKind kind, const Ref<UserServantEntity>& userSvtEntity, bool isUse,
                                      StatusDialogEnd callback, Callback openCallback = nullptr);
    void OpenServantEquipStatusDialog(AnyKind kind, const Ref<EquipTargetInfo>& equipTargetInfo,
                                      StatusDialogEnd callback, Callback openCallback = nullptr);
    void OpenServantEquipStatusDialog(AnyKind kind, const Ref<UserCommandCodeEntity>& userCommandCodeEntity,
                                      StatusDialogEnd callback, Callback openCallback = nullptr);
    void OpenServantEquipStatusDialog(AnyKind kind, const Ref<UserCommandCodeCollectionEntity>& collectionEntity,
                                      StatusDialogEnd callback, Callback openCallback = nullptr);
    // This is the form without `isUse`. If the flag is forgotten for an owned piece of equipment,
    // its 64-bit id is silently cut to 32 bits and taken for a svtId: 4294967301, which is 2^32 +
    // 5, arrives as 5. With an owned id the flag must therefore be there.
    void OpenServantEquipStatusDialog(AnyKind kind, int32_t svtId, StatusDialogEnd callback,
                                      Callback openCallback = nullptr);
    void OpenServantEquipStatusDialog(AnyKind kind, const Ref<CommandCodeEntity>& entity, bool isUse,
                                      StatusDialogEnd callback, Callback openCallback = nullptr);
    void CloseServantEquipStatusDialog(Callback callback = nullptr);

    void OpenEquipGraphListMenu(const Ref<PartyListViewItem>& partyItem, int32_t member,
                                const Ref<EventUpValSetupInfo>& setupInfo,
                                std::function<void(AnyKind result, const Ref<EquipGraphListViewItem>&)> callback);
    void CloseEquipGraphListMenu(Callback callback = nullptr);
    // The answer carries a classPos of its own, so one callback can serve several class positions
    // without capturing the one it was opened with.
    void OpenSupportServantEquipListMenu(
        const Ref<SupportServantData>& supportServantData, int32_t classPos, const Ref<EventUpValSetupInfo>& setupInfo,
        std::function<void(AnyKind result, int32_t classPos, const Ref<SupportServantEquipListViewItem>&)> callback);
    void CloseSupportServantEquipListMenu(Callback callback = nullptr);

    // The menu's answer is just a yes or no. The sorting itself is fetched with this call, and the
    // two filter menus below have matching getters.
    Ref<ListViewSort> GetServantSortInfo();
    void OpenServantSortSelectMenu(AnyKind kind, const Ref<ListViewSort>& sort, bool isChoiceReverse, Answer callback);
    void CloseServantSortSelectMenu(Callback callback = nullptr);
    Ref<ListViewSort> GetServantFilterInfo();
    void OpenServantFilterSelectMenu(AnyKind kind, const Ref<ListViewSort>& sort, Answer callback);
    void OpenServantFilterSelectMenu(AnyKind kind, const Ref<ListViewSort>& sort, ListViewManager* listViewManager,
                                     Answer callback);
    void CloseServantFilterSelectMenu(Callback callback = nullptr);
    Ref<ListViewSort> GetServantBonusFilterInfo();
    // Two bools stand side by side, the servants' first and the equipment's second. Swapping them
    // compiles and turns on the wrong filter.
    void OpenServantBonusFilterSelectMenu(AnyKind kind, bool isServantBonusFilterEnable,
                                          bool isServantEquipBonusFilterEnable, const Ref<ListViewSort>& sort,
                                          Answer callback);
    void CloseServantBonusFilterSelectMenu(Callback callback = nullptr);

    // ---- buying and recovering. The callbacks hear the window's own Result.
    using ResultCall = std::function<void(AnyKind result)>;
    void OpenServantFramePurchaseMenu(ResultCall callback, Callback refreshCallback = nullptr);
    // Takes no callback, and neither do the other closers of the purchase windows. Code that has
    // to wait until the window has gone gets no signal from here.
    void CloseServantFramePurchaseMenu();
    void OpenServantEquipFramePurchaseMenu(ResultCall callback, Callback refreshCallback = nullptr);
    void CloseServantEquipFramePurchaseMenu();
    void OpenStonePurchaseMenu(ResultCall callback, Callback refreshCallback = nullptr);
    void CloseStonePurchaseMenu();
    void OpenStonePurchaseReciveMenu(AnyKind result, Text resultString); // an AccountingManager::Result
    void EndBuyBankItemNotificationRecive();
    void OpenUserGameActRecoverMenu(ResultCall callback, Callback refreshCallback = nullptr);
    void CloseUserGameActRecoverMenu();
    void OpenApRecoverItemListDialog(int32_t needAp, ResultCall callback, bool canMaskTouchClose = true);
    void OpenRpRecoverItemListDialog(int32_t needRp, ResultCall callback, bool canMaskTouchClose = true);
    void CloseRecoverItemListDialog();
    // There is one recvDlgComp and one closer for both recovery lists, so this is also true while
    // the RP list is open. It tells that a recovery list exists, not which of them.
    bool IsActive_ApRecvDlgComp() const { return bool(recvDlgComp); }
    // Choosing and closing are reported apart: `onSelect` hears the item and the amount to spend,
    // `onCloseDialogFunc` hears nothing. A player who closes without choosing is thus not reported
    // as a choice of zero.
    void OpenEventItemSelectDialog(const Rows<ItemEntity>& viewItemList, Text title, Text detail, Callback endOpenFunc,
                                   std::function<void(const Ref<ItemEntity>& selectedItem, int32_t spendNum)> onSelect,
                                   Callback onCloseDialogFunc, bool canMaskTouchClose = true);
    void CloseEventItemListDialog();
    bool IsActive_EventItemSelectDlgComp() const { return bool(eventItemSelectDlgComp); }

    // ---- presents, missions, profile
    void OpenUsrPresentList(bool isShowBg, std::function<void(bool hasGetServant)> callback,
                            Callback redisp_act = nullptr);
    void CloseUsrPresentList();
    bool IsActive_UserPresentBoxWindow() const { return bool(usrPresentListWindow); }
    void OpenPresentBoxNotificationMenu(const Rows<UserPresentBoxEntity>& presentList, ResultCall callback);
    void ClosePresentBoxNotificationMenu();
    // The text for closing comes before the text for deciding, as in OpenCampaignInfoDialog(). The
    // confirm dialogs have it the other way round, deciding first. All are plain texts, so a wrong
    // order shows only on the buttons.
    void OpenMultiGiftGetDialog(Text title, Text detail, Text closeMgs, Text decideMsg, const Rows<GiftEntity>& gifts,
                                int32_t columnCount, Answer callback);
    void CloseMultiGiftGetDialg();
    void OpenMasterMission(Answer callback, Callback redisp_act = nullptr); // on its own first tab
    void OpenMasterMission(Answer callback, Callback redisp_act, AnyKind typeIndex);
    void CloseMasterMission();
    bool IsActive_MasterMission() const { return bool(masterMissionComp); }
    // Null while the window is not open, so test the result or ask IsActive_MasterMission() first.
    // Do not keep the pointer: the window is destroyed after closing.
    MasterMissionComponent* masterMissionCompo() const { return masterMissionComp; }
    void OpenMissionRewardGetDialog(const Rows<GiftEntity>& rewards, Text rewardDetail, Answer callback);
    void OpenMissionRewardGetDialog(const Ref<EventRewardSetEntity>& reward, Text rewardDetail, Answer callback);
    void CloseMissionRewardGetDialog();
    void OpenEventMissionListDialog(Text title, Text subTitle, const Ref<EventDetailEntity>& eventDetail,
                                    const Rows<EventMissionEntity>& eventMissionEntList, Callback closeCallBack);
    void CloseEventMissionListDialog(Callback closeAct = nullptr);
    bool IsActive_MissionListDialog() const { return bool(missionListDlgComp); }
    void OpenMasterProfile(Answer callback);
    void CloseMasterProfile();
    bool IsActive_MasterProfile() const { return bool(masterProfileComp); }
    // `closed_act` is handed over here at the opening, since CloseUserNameEntry() takes no
    // callback.
    void OpenUserNameEntry(Callback closed_act);
    void CloseUserNameEntry();

    // ---- results, over the whole screen. `kind` is a CombineResultEffectComponent::Kind. The effect stays until
    // CloseCombineResult(), except where the comment says that it goes by itself.
    void OpenServantCombineResult(AnyKind kind, int32_t infoIdx, const Ref<UserServantEntity>& usrSvtData,
                                  int32_t baseCollectionLv, Answer callback);
    void OpenServantCombineResult(AnyKind kind, int32_t infoIdx, const Ref<UserServantEntity>& baseSvtData,
                                  const Ref<UserServantEntity>& resSvtData, int32_t svtId, Text voiceId,
                                  bool statusDisp, int32_t friendship, Answer callback);
    void OpenServantEqCombineResult(AnyKind kind, int32_t infoIdx, int32_t normalExp, int32_t addExp,
                                    const Ref<UserServantEntity>& usrSvtData, int32_t baseCollectionLv,
                                    Answer callback);
    void OpenLimitUpCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData, Answer callback,
                                  const Ref<ServantChangeEntity>& svtChange = nullptr, bool autoFadeout = true,
                                  int32_t displayType = 0);
    // The collection's count stands before the callback, which tells this form from the one above.
    // The trailing defaults are filled from the left, so a displayType can be given only together
    // with `svtChange` and `autoFadeout`.
    void OpenLimitUpCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData,
                                  int32_t baseCollectionLimitCnt, Answer callback,
                                  const Ref<ServantChangeEntity>& svtChange = nullptr, bool autoFadeout = true,
                                  int32_t displayType = 0);
    void OpenNameRevealResult(const Ref<ServantChangeEntity>& beforeSvtData,
                              const Ref<ServantChangeEntity>& afterSvtData, Answer callback);
    // The new id and level stand before the callback, the old pair after it. A rise from level 3
    // to 4 passes 4 as targetLv and 3 as targetLvOld. Callers that leave the old pair out pass
    // zeros.
    void OpenSkillCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData, int32_t targetId,
                                int32_t targetLv, Answer callback, int32_t targetIdOld = 0, int32_t targetLvOld = 0);
    void OpenNobleCombineResult(AnyKind kind, const Ref<UserServantEntity>& usrSvtData, int32_t targetId,
                                int32_t targetLv, Answer callback, int32_t targetIdOld = 0, int32_t targetLvOld = 0);
    void OpenFriendshipUp(const Ref<UserServantEntity>& usrSvtData, int32_t oldFriendShipRank,
                          Answer callback); // goes after the callback
    void OpenSecretTreasureDeviceForQuestClear(int32_t questId, int32_t phase,
                                               std::function<void(const std::string& message)> msgCallBack,
                                               Answer callback);            // goes before the callback
    void OpenSecretTreasureDeviceForSvtGet(int32_t svtId, Answer callback); // the same
    void OpenPowerUp(Answer callback); // of the heroine; false at once when the player hasn't her
    void OpenPowerUp(const Ref<UserServantEntity>& usrSvtData, Answer callback); // both go after the callback
    void OpenCostumeCombineResult(const Ref<UserServantEntity>& baseSvt, int32_t costumeId, Text costumeName,
                                  Answer callback);
    void OpenLvExceedCombineResult(const Ref<UserServantEntity>& usrSvtData, Answer callback);
    void OpenFriendshipExceedCombineResult(const Ref<UserServantEntity>& userSvtData, Answer callback);
    void OpenCommandCardExceedResult(const Ref<UserServantEntity>& userServantEntity, int32_t cardIndex,
                                     int32_t paramBefore, Answer callback);
    void CloseCombineResult();

    // Load first, and open from `callBack`, since loading takes time. `releaseAfter` tells whether
    // the asset goes after this showing. For two costumes in a row, load once, open with false,
    // then open with true. If the last showing had false, ReleaseCostumeReleaseEffect() has to
    // follow, or the asset stays in memory.
    void LoadCostumeReleaseEffect(Callback callBack);
    void OpenCostumeReleaseEffect(bool releaseAfter, Text itemString, Callback callBack, int32_t imageId = 23);
    void ReleaseCostumeReleaseEffect();
    // Follows the same order as the costume effect, but with an asset of its own. Releasing one
    // does not release the other.
    void LoadEquipGetEffect(Callback callBack);
    void OpenEquipGetEffect(bool releaseAfter, const Ref<QuestRewardInfo>& questRewardInfo, Callback callBack);
    void ReleaseEquipGetEffect();
    void OpenQuestPhaseReward(Callback callback);
    GameObject* CreateMissionNotify();

    // Inside this class the method's name hides the class of the same name, so the type has to be
    // written with game:: in front. The member movieFileMerge_ needs the same.
    game::MovieFileMerge* MovieFileMerge() const { return movieFileMerge_; } // the one downloader of movies

    // ---- for developers: lies over everything, or no longer
    void switchingAllocMem();
    void switchingAssetsInfo();
    void switchingSoundInfo();

    // ---- parts of the layout
    Wired<Sprite> topImg, bottomImg, leftImg, rightImg;
    Wired<GameObject> leftMaskPanel, rightMaskPanel, basePlateObj; // the plates' places, and what one looks like
    Wired<GameObject> baseMount, baseMountSystemUI, missionNotifyRoot, questPhaseRewardNotify;
    Wired<MaskFade> maskFade;
    Wired<ConnectMark> connectMark;
    // One type for all five lets openInTurn() treat any of them alike as a Ptr<ErrorDialog>. An
    // opening that has to wait outlasts the call that asked for it, while Text is a reference, so
    // the waiting work must own copies of its title and message.
    Wired<ErrorDialog> warningDialog, errorDialog, retryDialog, retryBootDialog, dataUpdateDialog;
    Wired<DummyErrorSelectDialog> dummyErrorSelectDialog;
    Ptr<DebugSelectDialog> debugSelectDialog;
    Wired<CommonConfirmDialog> commonConfirmDialog;
    Wired<NotificationDialog> notifiDialog;
    Wired<PopupMessageDialog> popupMessageDialog;
    Wired<DetailInfoDialog> detailInfoDialog;
    Wired<MovieConfirmDialog> movieConfirmDialog;
    Wired<LinkConfirmDialog> linkConfirmDialog;
    Wired<TermsOfUseDlg> termsOfUseDlg;
    Wired<TutorialNotificationDialog> tutorialNotificationDialog;
    Wired<TutorialBigDialog> tutorialBigDialog;
    Wired<TutorialNotificationMessage> tutorialNotificationMessage;
    Wired<TutorialArrowMenu> tutorialArrowMenu;
    Ptr<StonePurchaseNotificationMenu> stonePurchaseNotificationMenu;

    // ---- windows that exist while they are open
    Ptr<ServantFramePurchaseMenu> servantFramePurchaseMenu;
    Ptr<ServantEquipFramePurchaseMenu> servantEquipFramePurchaseMenu;
    Ptr<EquipGraphListMenu> equipGraphListMenu;
    Ptr<SupportServantEquipListMenu> supportServantEquipListMenu;
    Ptr<ServantSortSelectMenu> servantSortSelectMenu;
    Ptr<ServantFilterSelectMenu> servantFilterSelectMenu;
    Ptr<ServantBonusFilterSelectMenu> servantBonusFilterSelectMenu;
    // Two slots of the same class, so a servant's status and an equipment's status can be open
    // together. Each has its own closer, and closing one leaves the other as it is.
    Ptr<ServantStatusDialog> servantStatusDialog, servantEquipStatusDialog;
    Ptr<StonePurchaseMenu> stonePurchaseMenu;
    Ptr<UserGameActRecoverMenu> userGameActRecoverMenu;
    Ptr<UserPresentBoxWindow> usrPresentListWindow;
    Ptr<CommonMultiItemGetDlg> commonMultiItemGetDlg;
    Ptr<CampaignInfoDlg> campaignInfoDlg;
    Ptr<PresentBoxNotificationMenu> presentBoxNotificationMenu;
    Ptr<LogoMain> logoMain;
    Ptr<TripleButtonDlgComponent> tripleButtonDialog;
    Ptr<ServantFrameShortDlgComponent> svtFrameShortDialog;
    Ptr<UserNameEntryComponent> userNameEntry;
    // The single slot for the result effects, so there is room for one at a time. An effect that
    // does not go by itself must be closed with CloseCombineResult() before the next one is
    // opened.
    Ptr<CombineResultEffectComponent> combineResEffectComp;
    Ptr<ClassCompatibilityMenu> classCompatibilityMenu;
    Ptr<RecoverDlgComponent> recvDlgComp;
    Ptr<EventItemSelectDlgComponent> eventItemSelectDlgComp;
    Ptr<ItemDetailInfoComponent> itemDetailDlgComp;
    Ptr<MasterMissionComponent> masterMissionComp;
    Ptr<MstProfileComponent> masterProfileComp;
    Ptr<MissionRewardGetDialog> missionRewardGetDlgComp;
    Ptr<MissionListDlgComponent> missionListDlgComp;
    COMPONENT(CommonUI)

private:
    // Takes the member by reference, so that a window made from the template at `path` is stored
    // there and found again on the next call. It returns a reference, which lets an opener pass
    // its arguments on directly. A source file that calls these templates needs
    // common_ui_windows.h and the full class of the window.
    template<class T> T& shown(Ptr<T>& window, const std::string& path); // these in common_ui_windows.h
    template<class T> void remove(Ptr<T>& window);
    // The callback comes by value because closing may last longer than this call. The member comes
    // by reference so that it can be emptied, which the IsActive_ queries above rely on.
    template<class T> void closeThenCall(Ptr<T>& window, Callback callback);
    template<class T> void closeAndCall(Ptr<T>& window, Callback callback);

    // Returns the members through their common base, so one loop can deal with windows of
    // unrelated classes. The pointers lead into this object and are not owned by the list. A new
    // window member that is not in the list is passed over by such a loop.
    std::vector<PtrBase*> createdWindows();

    // Opens one of the dialogs that tell failures when none of them is busy.
    Task openInTurn(Ptr<ErrorDialog> dialog, std::function<void(Answer)> open, Answer func, bool isNetwrokRebootBlock);
    // For a servant known by id, limit count and level alone, with no entity of the player's
    // behind it.
    void openStatusOf(AnyKind kind, int32_t svtId, int32_t limitCount, int32_t lv, StatusDialogEnd callback);
    // Shows one bonus and then goes on with `next`, so several bonuses become a chain of calls.
    // `keyHead` is a bare pointer whose text is not owned here; a string literal is fit for it,
    // the buffer of a short-lived string is not.
    void showLoginBonus(const Ref<LoginBonusData>& bonus, const char* keyHead, int32_t panel_depth, Callback next);

    // Shared by the login steps, which run one after another over many frames. Replacing it while
    // a chain is running changes what the later steps find.
    Ref<LoginResultData> mLoginResult;
    // Lets update(), which runs each frame, place the bands anew only after the screen has
    // changed.
    uint32_t screenVersion = 0; // for which the bands were placed
    // Belongs to the notice being read now. Running it may open another notice, which stores its
    // own callback here, so the old one has to be taken out of the member before it is run.
    Callback closeNotificationCallback;
    // Openings that still have to happen, oldest first. If B and C arrive while A is being read,
    // both wait here, and B is shown after A. As they run later, they must hold their own copies
    // of the texts.
    std::deque<Callback> waitingNotices;
    void openNotice(Text title, Text message, Callback func, const Value& script, const NoticeOptions& options);
    void openNextNotice();
    // Kept from PlayLogo() until the logo has ended. When PlayLogo() returns false, its callback
    // will not run, so the caller must go on by itself.
    Callback logoMainCallback;
    Ptr<GameObject> maskParent; // where the fade mask hung before the logo took it
    // Goes together with maskParent: both are needed to put the mask back. With a wrong depth the
    // order of the windows would change, since those meant to be seen above the mask count on
    // where it lies.
    int32_t maskDepth = 0;
    // Hold the loaded assets between Load and Release, one for each effect.
    Ref<AssetData> costumeReleaseEffectAssetData, equipGetEffectAssetData;
    Ptr<game::MovieFileMerge> movieFileMerge_;
};
}
