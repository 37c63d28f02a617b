// The hub itself: its life, the screen's frame, the overlay and the fade mask, the logo.
#include "engine/scene/resources.h"
#include "engine/view/panel.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "engine/view/ui_root.h"
#include "game/assets/assets_info.h"
#include "game/assets/movie_file_merge.h"
#include "game/boot/logo_main.h"
#include "game/common/common_function.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/movie/cri_movie_player.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_info.h"
#include "game/ui/common/campaign_info_dlg.h"
#include "game/ui/common/class_compatibility_menu.h"
#include "game/ui/common/common_confirm_dialog.h"
#include "game/ui/common/common_multi_item_get_dlg.h"
#include "game/ui/common/common_ui_windows.h"
#include "game/ui/common/debug_select_dialog.h"
#include "game/ui/common/detail_info_dialog.h"
#include "game/ui/common/developer_overlays.h"
#include "game/ui/common/error_dialog.h"
#include "game/ui/common/link_confirm_dialog.h"

#include "game/ui/common/movie_confirm_dialog.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/common/popup_message_dialog.h"
#include "game/ui/common/terms_of_use_dlg.h"
#include "game/ui/common/triple_button_dlg_component.h"
#include "game/ui/common/tutorial_arrow_menu.h"
#include "game/ui/common/tutorial_big_dialog.h"
#include "game/ui/common/tutorial_notification_message.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/ui/common/web_view_manager.h"

namespace game {
FIELDS(CommonUI, topImg, bottomImg, leftImg, rightImg, leftMaskPanel, rightMaskPanel, basePlateObj, baseMount,
       baseMountSystemUI, missionNotifyRoot, questPhaseRewardNotify, maskFade, connectMark, warningDialog, errorDialog,
       retryDialog, retryBootDialog, dataUpdateDialog, dummyErrorSelectDialog, debugSelectDialog, commonConfirmDialog,
       notifiDialog, popupMessageDialog, detailInfoDialog, movieConfirmDialog, linkConfirmDialog, termsOfUseDlg,
       tutorialNotificationDialog, tutorialBigDialog, tutorialNotificationMessage, tutorialArrowMenu)

void CommonUI::wake() { movieFileMerge_ = &gameObject().ensure<game::MovieFileMerge>(); }

GameObject* CommonUI::CreateMenu(GameObject* seed) {
    if (!seed) return nullptr;
    auto& menu = copy(*seed, baseMount);
    // Whatever rotation the copy has is replaced, so the menu stands upright under the mount.
    menu.localRotation(Rotation(1, 0, 0, 0));
    return &menu;
}
GameObject* CommonUI::CreateMenu(const std::string& path) {
    auto menu = CreateMenu(Resources::object("CommonUI/" + path));
    // Unlike the overload above, this one does not return null: without a prefab an empty child
    // with the path as its name takes its place. PlayLogo relies on that.
    return menu ? menu : &baseMount->addChild(path); // its component then makes what it needs
}
GameObject* CommonUI::CreateScreeenTouchInfo(GameObject* parent) {
    auto seed = Resources::object("CommonUI/ScreenTouchInfo");
    // Callers must reckon with null, both for a missing prefab and for a missing parent.
    if (!seed || !parent) return nullptr;
    auto& info = copy(*seed, parent);
    // The copy brings the layer of its prefab; it takes over that of its parent, to be drawn with
    // it.
    info.layer(parent->layer());
    return &info;
}
GameObject* CommonUI::CreateMissionNotify() {
    auto seed = Resources::object("CommonUI/MissionNotify");
    // Without the prefab there is no notice, and the caller gets null.
    if (!seed) return nullptr;
    auto& notice = copy(*seed, missionNotifyRoot);
    notice.layer(missionNotifyRoot->layer());
    return &notice;
}

std::vector<PtrBase*> CommonUI::createdWindows() {
    // Addresses of the hub's own pointers, not the windows, so that dropWindows can empty the
    // members themselves. A member for a new window made under baseMount belongs in this list too.
    return {&servantFramePurchaseMenu,
            &servantEquipFramePurchaseMenu,
            &equipGraphListMenu,
            &supportServantEquipListMenu,
            &servantSortSelectMenu,
            &servantFilterSelectMenu,
            &servantBonusFilterSelectMenu,
            &servantStatusDialog,
            &servantEquipStatusDialog,
            &stonePurchaseMenu,
            &userGameActRecoverMenu,
            &usrPresentListWindow,
            &commonMultiItemGetDlg,
            &campaignInfoDlg,
            &presentBoxNotificationMenu,
            &tripleButtonDialog,
            &svtFrameShortDialog,
            &userNameEntry,
            &combineResEffectComp,
            &classCompatibilityMenu,
            &recvDlgComp,
            &eventItemSelectDlgComp,
            &itemDetailDlgComp,
            &masterMissionComp,
            &missionRewardGetDlgComp,
            &masterProfileComp,
            &missionListDlgComp};
}
// What is hidden in the middle of its way tells that it has arrived. Here nobody may hear it any more.
static void silence(const GameObject& windows) {
    // Only dialogs on their way are closed, and with no callback; the idle ones have nothing left
    // to tell.
    for (auto dialog : windows.allBelow<BaseDialog>())
        if (dialog->IsBusy()) dialog->Close(nullptr);
}
void CommonUI::Reboot() {
    // Brings the hub back to its state at the start, without destroying it. Whatever could still
    // call back is stopped first; only then are the dialogs reset, the made windows dropped and
    // the overlay and the mask set back.
    if (WebViewManager::IsBusy()) {
        WebViewManager::OpenText({}, {}, nullptr); // in place of what was read: nobody hears of its end
        WebViewManager::Instance()->Close();
    }
    // Movies are disposed of while their objects still exist; dropWindows below destroys whatever
    // lies under baseMount.
    for (auto movie : gameObject().allBelow<CRIMoviePlayer>()) movie->Dispose();
    silence(gameObject());
    for (auto dialog : {&warningDialog, &errorDialog, &retryDialog, &retryBootDialog, &dataUpdateDialog})
        (*dialog)->Init();
    dummyErrorSelectDialog->Init();
    // The one dialog here that may be absent.
    if (debugSelectDialog) debugSelectDialog->Init();
    dropWindows();
    costumeReleaseEffectAssetData = equipGetEffectAssetData = nullptr; // the start empties them
    connectMark->Init();
    maskFade->Reboot();
}
void CommonUI::dropWindows() {
    // Silenced first and reset afterwards: Init alone would leave a dialog that is just opening or
    // closing with its callback.
    auto drop = [](auto& dialog) {
        silence(dialog->gameObject());
        dialog->Init();
    };
    // The queue is emptied before the dialog is closed, because the end of closing lets the next
    // question in, and its asker is gone.
    commonConfirmDialog->DropWaiting();
    drop(commonConfirmDialog);
    // Emptied ahead of its dialog as well, so that no stored notice outlives those who sent it.
    waitingNotices.clear();
    drop(notifiDialog);
    drop(popupMessageDialog);
    drop(detailInfoDialog);
    drop(tutorialBigDialog);
    drop(tutorialNotificationMessage);
    drop(movieConfirmDialog);
    drop(linkConfirmDialog);
    drop(termsOfUseDlg);
    // Closed by hand, since silence looks for nothing but BaseDialog components.
    if (tutorialArrowMenu->IsBusy()) tutorialArrowMenu->Close(nullptr);
    tutorialArrowMenu->Init();
    silence(*baseMount);
    // The members are emptied before the objects go, so none of them still names a window that is
    // being destroyed.
    for (auto window : createdWindows()) *window = PtrBase();
    // Walks over a copy of the list, as destroying a child may change the mount's own list in the
    // middle of the loop.
    for (auto window : std::vector(baseMount->children())) destroy(window); // they and all else that was made there
}

// ---- the screen's frame
namespace {
// The mask lies ten above the logo, so it can cover and uncover it.
constexpr int32_t LogoDepth = 500, LogoMaskDepth = 510;
constexpr int32_t Width = Screen::DesignWidth, Height = Screen::DesignHeight;
}
void CommonUI::setObiImgSize(int32_t heightSize, int32_t widthSize) {
    // Bands stand above and below or at the sides, not both: when both sizes are given, the height
    // wins. Two zeros take all four away.
    bool isHigh = heightSize >= 1, isWide = !isHigh && widthSize >= 1;
    auto band = [](Sprite& image, bool isShown, Vec2 size, Vec2 place) {
        image.gameObject().isActive(isShown);
        // A hidden band keeps its old size and place; they are set anew when it is shown.
        if (!isShown) return;
        image.size(size);
        image.gameObject().localPosition({place, 0});
    };
    // Each band is a little larger than asked and reaches over the edge of the design area: a
    // height of 40 gives 46, centred 2 inside the edge. That leaves no gap between band and
    // picture.
    band(*topImg, isHigh, {Width, heightSize + 6}, {0, Height / 2 - 2});
    band(*bottomImg, isHigh, {Width, heightSize + 6}, {0, -Height / 2 + 2});
    band(*leftImg, isWide, {widthSize + 3, Height}, {-Width / 2, 0});
    band(*rightImg, isWide, {widthSize + 3, Height}, {Width / 2, 0});
}
static void addPlate(GameObject& plate, GameObject& panel, int32_t x, int32_t y) {
    auto& twin = copy(plate, &panel);
    // Switched on by hand, as the plate it is copied from may itself be hidden.
    twin.isActive(true);
    twin.localPosition({x, y, 0});
}
void CommonUI::addLeftPlate(int32_t x, int32_t y) { addPlate(*basePlateObj, *leftMaskPanel, x, y); }
void CommonUI::addRightPlate(int32_t x, int32_t y) { addPlate(*basePlateObj, *rightMaskPanel, x, y); }
void CommonUI::setObiImgSizeForIPhoneX(int32_t, int32_t) {
    // The sizes passed in are not used: here plates stand at the sides in place of the bands.
    setObiImgSize(0, 0);
    // The plates are laid once. Children of the left panel show that it has been done, and a
    // second call would stack another set on top.
    if (!leftMaskPanel->children().empty()) return;
    auto plate = basePlateObj->ensure<Sprite>().size();
    // The middle of the inner column, so that its inner edge meets the edge of the screen: with a
    // design width of 1000 and a plate 200 wide it is 600, and the plate begins at 500.
    auto width = int32_t(plate.x), height = int32_t(plate.y), side = (width + Width) / 2;
    for (int32_t row = 0; row < WINDOW_OUTSIDE_PLATE_HEIGHT_NUM; ++row) {
        // Rows are built from the bottom up; row 0 has its middle half a plate above the lower
        // edge.
        int32_t y = -Height / 2 + height / 2 + row * height;
        // Two columns on each side, the outer one a plate's width further out. The left side
        // mirrors the right one by the sign of x.
        for (int32_t x : {side, side + width}) {
            addLeftPlate(-x, y);
            addRightPlate(x, y);
        }
    }
}
void CommonUI::update() {
    // The new version is stored in the same step as the old one is compared, so a change of the
    // screen leads to one rescaling and not to one in each frame.
    if (std::exchange(screenVersion, Screen::version()) != Screen::version())
        CommonFunction::ReScaleUiFunc(UIRoot::of(gameObject()));
}
GameObject* CommonUI::GetMaskImgLeftObject() const { return &leftImg->gameObject(); }
GameObject* CommonUI::GetMaskImgRightObject() const { return &rightImg->gameObject(); }

// ---- the connecting overlay
void CommonUI::InitConnect() { connectMark->Init(); }
// The overlay holds the state; the hub only passes the calls on, so that callers need not know the
// mark.
void CommonUI::SetConnect(bool isConnect) { connectMark->SetConnect(isConnect); }
void CommonUI::SetMessageShow(bool isShow) { connectMark->SetMessageShow(isShow); }
void CommonUI::SetLoadMode(ConnectMark::Mode mode) { connectMark->SetMode(mode); }
bool CommonUI::IsBusyLoad() const { return connectMark->IsBusy(); }
bool CommonUI::IsLoadMode(ConnectMark::Mode mode) const { return connectMark->IsMode(mode); }
void CommonUI::InitMaskClick() { connectMark->MaskClickInit(); }
bool CommonUI::IsMaskClick() const { return connectMark->IsMaskClick(); }
void CommonUI::SetLoadMiniProgress(float progress) { connectMark->SetMiniProgress(progress); }
void CommonUI::SetActiveMiniProgressCancelButton(bool enabled) {
    connectMark->SetActiveMiniProgressCancelButton(enabled);
}

// ---- the fade mask
bool CommonUI::maskFadeIsBusy() const { return maskFade->IsBusy(); }
bool CommonUI::maskFadeIsOnTop() const { return maskFade->IsOnTop(); }
bool CommonUI::maskFadeIsDisp() const { return maskFade->IsDisp(); }
MaskFade::Kind CommonUI::maskFadGetFadeoutKind() const { return maskFade->GetFadeoutKind(); }
void CommonUI::maskFadeInit() { maskFade->Init(); }
bool CommonUI::maskFadeChangeColor(MaskFade::Kind kind, float duration, Callback callback) {
    // The mask's own answer is handed back, and the callback is moved on to it; the hub remembers
    // neither.
    return maskFade->FadeChangeColor(kind, duration, std::move(callback));
}
bool CommonUI::maskFadeout(MaskFade::Kind kind, float duration, Callback callback) {
    return maskFade->Fadeout(kind, duration, std::move(callback));
}
bool CommonUI::maskFadein(float duration, Callback callback) { return maskFade->Fadein(duration, std::move(callback)); }
void CommonUI::SetFadeMaskCollider(bool enabled) { maskFade->SetMaskCollider(enabled); }
void CommonUI::SetMaskFadeInitColor(MaskFade::Kind kind) { maskFade->SetInitColor(kind); }

// ---- the logo: the white mask moves in front of it, and back when it has ended
bool CommonUI::PlayLogo(Callback callback) {
    // False means that no logo is played and the callback will not be called, so the caller has to
    // go on by himself. After true it is called when the logo has ended.
    if (!LogoMain::IsPLayLogo()) return false;
    // The logo is set up only when the screen is white, so its making and the moving of the mask
    // are not seen.
    maskFade->Fadeout(MaskFade::Kind::WHITE, MeridelSceneManager::DEFAULT_FADE_TIME, [this, callback] {
        if (!logoMain) {
            auto& screen = *CreateMenu("LogoMain");
            // Taken from the mount where CreateMenu puts it to the one for system screens, away
            // from the children dropWindows destroys.
            screen.parent(baseMountSystemUI);
            screen.ensure<Panel>().depth(LogoDepth);
            logoMain = &screen.ensure<LogoMain>();
        }
        auto& mask = maskFade->gameObject();
        // Parent and depth are remembered before the mask is moved; afterwards they would be those
        // of the logo, and EndPlayLogo could not put the mask back.
        maskParent = mask.parent();
        maskDepth = maskFade->Depth();
        SafeSetParent(mask, logoMain->gameObject());
        maskFade->Depth(LogoMaskDepth);
        logoMainCallback = callback;
        logoMain->Init(whileAlive([this] { EndPlayLogo(); }));
    });
    return true;
}
void CommonUI::EndPlayLogo() {
    SafeSetParent(maskFade->gameObject(), *maskParent); // before the logo goes, and the mask with it
    if (logoMain) logoMain->Quit();
    remove(logoMain);
    // Called while the screen is still white, so whatever the caller puts up is in place before
    // the mask clears.
    Call(logoMainCallback);
    constexpr float FadeTime = 0.5f; // nothing lies behind yet: longer, and the player would wait before a grey screen
    // The old depth comes back only after the fade. Lowered earlier, the mask could slip behind
    // what it still has to cover.
    maskFade->Fadein(FadeTime, [this] { maskFade->Depth(maskDepth); });
}

// ---- for the debug screens
template<typename T> static void flip(GameObject& hub) {
    // The first call adds the component, later ones switch it off and on again; it is not removed.
    if (auto info = hub.get<T>())
        info->isEnabled(!info->isEnabled());
    else
        hub.add<T>();
}
void CommonUI::switchingAllocMem() { flip<AllocMem>(gameObject()); }
void CommonUI::switchingAssetsInfo() { flip<AssetsInfo>(gameObject()); }
void CommonUI::switchingSoundInfo() { flip<SoundInfo>(gameObject()); }
}
