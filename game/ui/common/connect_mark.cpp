/*
 * Shows that the game is busy: a mask over the screen with a word and moving dots, and depending
 * on the mode a tip, servant profiles or a download bar. A mode comes from SetMode or from a hold,
 * which goes before it; show then lets SetDispMode rebuild the screen from one row of a table.
 * From there two tasks run side by side, Mark for the word and panel and Bar for the download.
 * They share isLoadPause_, isLoadCancel_ and isBusy_, and SetDispMode stops both before starting
 * new ones. Init has to come before the first mode.
 */
#include "game/ui/common/connect_mark.h"
#include "engine/core/random.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/bars.h"
#include "engine/view/graphics.h"
#include "engine/view/label.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"
#include "game/assets/movie_file_merge.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/servant/servant_profile.h"
#include "game/masterdata/tables/system/tips.h"
#include "game/net/network_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/cover_sign.h"
#include "game/ui/common/error_dialog.h"
#include "game/ui/common/notification_dialog.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ConnectMark, maskBase, markBase, tipsBase, profileBase, touchInfoBase, arrowInfo, progressBarBase,
       miniProgressBarBase, markLabel, tipsMessageLabel, tipsMessageLabel1, profileNameLabel, profileClassLabel,
       profileMessageLabel, friendCodeLabel, progressBarLabel, miniProgressBarLabel, loadCancelLabel,
       miniProgressLoadCancelLabel, markSprite, progressBarSlider, miniProgressBarSlider, loadBackTexture,
       loadCancelButton, miniProgressLoadCancelButton, loadCancelConfirmDialog, notificationDialog)
CALLABLE(ConnectMark, OnClickMask, OnClickCancel, OnClickLeftArrow, OnClickRightArrow, hideMark)

namespace {
enum class Panel { None, Tip, Profile };
// Unseen follows a download like the others and ends isBusy_ with it, but draws nothing. Large and
// Mini each have their own slider, label, cancel button and listener.
enum class BarKind { None, Unseen, Large, Mini };
const char* skyOf(Panel panel) { return panel == Panel::Tip ? "System/tips_back01" : "System/tips_back02"; }
// While files are still coming the bar can't pass 0.99, so a full bar is seen only once Bar has
// left its loop.
constexpr float DownloadShare = 0.99f; // the rest is for when all is done
constexpr const char* Animation = "connectMarkA";
// AlmostClear also serves as a test: a mark above it has already been seen by the player, one at
// or below it hasn't.
constexpr float AlmostClear = 0.005f, Moment = 0.15f; // seconds: so short a wait needs no mark
}
// One row of the table in look(). A new mode needs a row there; the rest of the class asks the row
// and seldom the mode itself.
struct ConnectMark::Look {
    Mode mode;
    const char* text;
    bool needsConnection; // shown only while requests are under way
    Panel panel;
    BarKind bar;
    bool canCancel, hasNotices;
    bool hasArrows() const { return bar == BarKind::Mini; }
};
const ConnectMark::Look& ConnectMark::look() const {
    static constexpr Look looks[] = {
        {Mode::DEFAULT, "CONNECTING", true, Panel::None, BarKind::None, false, false},
        {Mode::LOAD, "LOADING", false, Panel::None, BarKind::None, false, false},
        {Mode::LOAD_TIP, "LOADING", false, Panel::Tip, BarKind::None, false, false},
        {Mode::LOAD_PROFILE_BOOT, "LOADING", false, Panel::Profile, BarKind::None, false, false},
        {Mode::LOAD_BAR, "CONNECTING", false, Panel::None, BarKind::Unseen, false, false},
        {Mode::LOAD_BAR_CANCEL, "CONNECTING", false, Panel::Profile, BarKind::Mini, true, true},
        {Mode::LOAD_BAR_BOOT, "CONNECTING", false, Panel::None, BarKind::Large, false, false},
        {Mode::LOAD_BAR_PROFILE_BOOT, "CONNECTING", false, Panel::Profile, BarKind::Mini, false, false},
        {Mode::MASK, "CONNECTING", true, Panel::None, BarKind::None, false, false},
        {Mode::LOAD_MOVIE, "CONNECTING", false, Panel::Profile, BarKind::Mini, true, false},
    };
    // A mode without a row looks like DEFAULT, which is the first row and has to stay there.
    auto known = std::ranges::find(looks, mode_, &Look::mode);
    return known == std::end(looks) ? looks[0] : *known;
}

void ConnectMark::wake() {
    // Both cancel buttons are registered, since the mode decides later which of them is in use.
    for (auto button : {&loadCancelButton, &miniProgressLoadCancelButton})
        AndroidBackKeyManager::AddBackKeyTarget(&(*button)->gameObject());
}
void ConnectMark::Init() {
    for (auto part : {&maskBase, &tipsBase, &profileBase, &touchInfoBase, &arrowInfo}) (*part)->isActive(false);
    ReleaseBackImage();
    // Both modes and the count are reset before SetDispMode, which reads them: DEFAULT with no
    // request under way takes the branch that hides everything.
    mode_ = set_ = Mode::DEFAULT;
    holds_.clear();
    connectCount_ = 0;
    isMaskClickWait_ = isMaskClickTip_ = false;
    tipNum_ = -1;
    SetDispMode();
}
void ConnectMark::SetMode(Mode mode) {
    set_ = mode;
    // The mode is remembered even while a hold covers it, and comes into view when the last hold
    // ends.
    if (holds_.empty()) show(mode);
}
std::shared_ptr<void> ConnectMark::hold(Mode mode) {
    // Each hold gets a new number, so holds may end in any order. With 1 for LOAD and 2 for MASK,
    // ending 1 leaves MASK in view; ending 2 then brings back the mode from SetMode.
    holds_.emplace_back(++lastHold_, mode);
    show(mode);
    // The pointer itself is null and only its deleter matters: it runs when the last copy goes,
    // and a shared_ptr calls it even for null. Don't test the result for null to see whether a
    // hold exists. The mark may have been destroyed first, hence the check.
    return {nullptr, [mark = Ptr<ConnectMark>(this), id = lastHold_](void*) {
                if (mark) mark->release(id);
            }};
}
void ConnectMark::release(int32_t hold) {
    std::erase_if(holds_, [&](auto& one) { return one.first == hold; });
    show(holds_.empty() ? set_ : holds_.back().second);
}
BusySign::BusySign(ConnectMark::Mode mode) {
    if (auto ui = CommonUI::Instance()) held_ = ui->connectMark->hold(mode);
}
void ConnectMark::show(Mode mode) {
    // The same mode again would restart the word and the fade for nothing. With a bar it does
    // restart, because it stands for a new download.
    if (mode == mode_ && look().bar == BarKind::None) return;
    mode_ = mode;
    SetDispMode();
}
void ConnectMark::SetConnect(bool isConnect) {
    // An end without a beginning is ignored, so the count can't go below zero.
    if (!isConnect && connectCount_ == 0) return;
    connectCount_ += isConnect ? 1 : -1;
    // True only when the first request starts or the last one ends, since the bool counts as 1 or
    // 0: 0 to 1 gives 1 == 1 and 1 to 0 gives 0 == 0, but 1 to 2 gives 2 == 1. Requests in between
    // don't disturb the mark.
    if (connectCount_ == isConnect && look().needsConnection) SetDispMode();
}
void ConnectMark::SetMessageShow(bool isShow) { tipsMessageLabel1->gameObject().isActive(isShow); }
void ConnectMark::MaskClickInit() {
    // Mark sees this flag on its next round, up to about a second later, and only then asks for
    // the tap.
    isMaskClickWait_ = true;
    arrowInfo->isActive(false);
    miniProgressBarBase->isActive(false);
}
void ConnectMark::SetMiniProgress(float progress) { miniProgressBarSlider->value(progress); }
void ConnectMark::SetActiveMiniProgressCancelButton(bool enabled) {
    miniProgressLoadCancelButton->gameObject().isActive(enabled);
    miniProgressLoadCancelButton->isEnabled(enabled);
}

// ---- what a mode shows
void ConnectMark::SetDispMode() {
    auto& look = this->look();
    bool isConnected = !look.needsConnection || connectCount_ > 0;
    // MASK covers the screen even with no request under way; it then has no word, and Mark gets an
    // empty text.
    bool isShown = isConnected || mode_ == Mode::MASK;
    stop("mark");
    stop("bar");
    if (isShown) {
        isBusy_ = true;
        maskBase->isActive(true);
        run(Mark(isConnected ? text(look.text) : ""), "mark");
    } else {
        for (auto part : {&maskBase, &tipsBase, &profileBase, &touchInfoBase}) (*part)->isActive(false);
        ReleaseBackImage();
        // A mark in view fades and is switched off at the end of the tween; one that can't be seen
        // goes at once.
        if (markBase->isShown())
            AlphaTween::begin(*markBase, 0.2f, 0).onFinished.set(this, "hideMark");
        else
            hideMark();
    }
    progressBarBase->isActive(false);
    miniProgressBarBase->isActive(false);
    if (look.bar != BarKind::None) {
        isBusy_ = true;
        // Left over from an earlier download, either flag would stall the word or end the new bar
        // at once.
        isLoadPause_ = isLoadCancel_ = false;
        run(Bar(), "bar");
    } else if (!isShown) {
        // Only without a bar: otherwise Bar, or the notice it opens, decides when the work is
        // over.
        isBusy_ = false;
    }
    arrowInfo->isActive(look.hasArrows());
}
// Also called by its name when the fade ends, so it has to stay in the CALLABLE list.
void ConnectMark::hideMark() { markBase->isActive(false); }

Task ConnectMark::Mark(std::string text) {
    isMaskClickWait_ = isMaskClickTip_ = false;
    tipNum_ = -1;
    touchInfoBase->isActive(false);
    co_await nextFrame();
    showMark(text);
    auto panel = look().panel;
    auto sky = panel == Panel::None ? nullptr : Texture::load(skyOf(panel));
    if (sky && graphics().isOpen()) // else the panel would lie on the screen that is being left
        co_await until([sky] { return sky->handle() || Texture::areAllLoaded(); });
    showPanel();
    // No word means a bare mask: there are no dots to move, so the task ends.
    if (text.empty()) co_return;
    co_await nextFrame();

    auto icon = markSprite->get<ClipPlayer>();
    std::string dots;
    for (;;) {
        co_await seconds(1);
        if (isLoadPause_) {
            if (icon) icon->stop();
            // The dots and the icon stand still while a download is paused or a notice is open.
            co_await until([this] { return !isLoadPause_; });
            if (icon) icon->play(Animation);
        }
        co_await nextFrame();
        if (isMaskClickWait_) { // ready: only a tap goes on
            markBase->isActive(false);
            touchInfoBase->isActive(true);
            co_return;
        }
        // Goes from one dot to two and three and then back to none, a step about every second.
        dots = dots.size() == 3 ? "" : dots + ".";
        markLabel->text(text + dots);
    }
}
void ConnectMark::showMark(const std::string& text) {
    bool wasHidden = !markBase->isActive();
    markBase->isActive(!text.empty());
    markLabel->text(text);
    auto icon = markSprite->get<ClipPlayer>();
    if (text.empty()) {
        if (icon) icon->stop();
        return;
    }
    auto& other = *CommonUI::Instance()->maskFade->get<CoverSign>()->sign; // says the like in the same place
    // A mark that appears while the other sign is in view starts at that one's strength, so the
    // change from one to the other doesn't flicker. Otherwise it starts almost clear and waits for
    // Moment.
    if (wasHidden) alphaOf(*markBase, other.isShown() ? alphaOf(other) : AlmostClear);
    bool isRead = alphaOf(*markBase) > AlmostClear;
    auto& coming = AlphaTween::begin(*markBase, 0.2f, 1);
    coming.delay = isRead ? 0 : Moment;
    // Takes off hideMark, which an earlier fade-out may have left; it would switch the mark off
    // just as it has come in.
    coming.onFinished.clear();
    if (icon && (wasHidden || !icon->isPlaying())) icon->play(Animation);
}
void ConnectMark::showPanel() {
    auto& look = this->look();
    // The list is drawn anew only for a mode with profiles. It fails when there is none to show,
    // and the arrows then go too.
    bool hasProfile = look.panel == Panel::Profile && InitServantProfileList();
    profileBase->isActive(hasProfile);
    if (hasProfile) {
        SetServantProfile(svtProfileIndex_);
        auto friendCode = NetworkManager::GetDispFriendCode();
        friendCodeLabel->text(friendCode ? "ID : " + *friendCode : "");
        LoadBackImage(skyOf(look.panel));
    } else if (look.hasArrows()) {
        arrowInfo->isActive(false);
    }
    // Set only when a tip is really there, as it also allows OnClickMask to change the tip.
    isMaskClickTip_ = look.panel == Panel::Tip && SetTipMessage();
    tipsBase->isActive(isMaskClickTip_);
    if (isMaskClickTip_) LoadBackImage(skyOf(look.panel));
    if (look.panel == Panel::None) ReleaseBackImage();
}

// ---- the bar of a download
bool ConnectMark::hasMini() const { return look().bar == BarKind::Mini; }
void ConnectMark::showBar(float part) {
    if (look().bar == BarKind::Unseen) return;
    auto& bar = hasMini() ? *miniProgressBarSlider : *progressBarSlider;
    auto& label = hasMini() ? *miniProgressBarLabel : *progressBarLabel;
    auto& told = hasMini() ? OnMiniProgressBarChange : OnProgressBarChange;
    bar.value(part);
    // The listener gets the label's current text along with the share, so it can repeat the bar
    // elsewhere.
    if (told) told(part, label.text());
}
void ConnectMark::setCancelButton(bool isShown, bool isPressable) {
    auto& button = hasMini() ? *miniProgressLoadCancelButton : *loadCancelButton;
    button.gameObject().isActive(isShown);
    if (isShown) button.SetColliderEnable(isPressable, true);
}
Task ConnectMark::Bar() {
    auto look = this->look();
    for (auto label : {loadCancelLabel.get(), miniProgressLoadCancelLabel.get()})
        label->text(text("CONNECT_LOAD_CANCEL"));
    // The button is in sight from the start but can't be pressed until the size is known.
    // LOAD_MOVIE is the exception, as its cancel goes to another downloader.
    setCancelButton(look.canCancel, mode_ == Mode::LOAD_MOVIE);
    co_await nextFrame();
    miniProgressBarBase->isActive(hasMini());
    progressBarBase->isActive(look.bar == BarKind::Large);
    miniProgressBarLabel->text(text(AssetManager::IsOnline() ? "CONNECT_LOAD_MESSAGE3" : "CONNECT_LOAD_MESSAGE99"));
    progressBarLabel->text(text("CONNECT_LOAD_MESSAGE2"));
    showBar(0);
    co_await nextFrame();

    auto total = AssetManager::getDownloadSize();
    // Nothing to fetch. With notices the player is told so, and isBusy_ ends when he closes the
    // notice; without them it ends here.
    if (total < 1) {
        if (look.hasNotices)
            OpenNotification("CONNECT_LATEST_MESSAGE", false);
        else
            isBusy_ = false;
        co_return;
    }
    setCancelButton(look.canCancel, look.canCancel);
    float shown = 0;
    while (!isLoadCancel_ && AssetManager::getDownloadSize() > 0) {
        co_await nextFrame();
        // The share comes from what is left: with 200 in all and 50 left it's (1 - 0.25) * 0.99 =
        // 0.7425. Should more files join and 60 be left, 0.693 comes out and the bar stays, since
        // it only moves forward.
        float part = (1 - float(double(AssetManager::getDownloadSize()) / double(total))) * DownloadShare;
        if (part > shown) showBar(shown = part);
        co_await nextFrame();
        co_await seconds(0.1);
    }
    if (isLoadCancel_) {
        co_await until([] { return AssetManager::getDownloadSize() == 0; }); // those under way still end
        if (look.hasNotices)
            OpenNotification("CONNECT_CANCEL_MESSAGE", true);
        else
            isBusy_ = false;
        co_return;
    }
    co_await nextFrame();
    showBar(1);
    co_await nextFrame();
    co_await seconds(0.1);
    if (look.hasNotices)
        OpenNotification("CONNECT_COMPLET_MESSAGE", false);
    else
        isBusy_ = false;
}
void ConnectMark::OpenNotification(const char* key, bool isDecideSound) {
    // Stops the dots in Mark behind the notice. isBusy_ stays true until the notice has finished
    // closing, so whoever waits on it waits for the player too.
    isLoadPause_ = true;
    markBase->isActive(false);
    auto closed = [this](bool) { notificationDialog->Close([this] { isBusy_ = false; }); };
    notificationDialog->Open({}, text(key), closed,
                             {.sound = isDecideSound ? SystemSeKind::DECIDE : SystemSeKind::CANCEL});
}
void ConnectMark::OnClickCancel() {
    if (isLoadCancel_) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    // Movies are fetched by their own downloader, so the flags of this bar aren't touched.
    if (mode_ == Mode::LOAD_MOVIE) {
        auto hub = CommonUI::Instance();
        if (auto movies = hub ? hub->MovieFileMerge() : nullptr) movies->DownloadCancel();
        return;
    }
    AssetManager::pauseDownloadAssetStorage();
    isLoadPause_ = true;
    // Goes on as if the player had confirmed; the pause set just before holds the word still until
    // then.
    CallbackConfirmDialog(true);
}
void ConnectMark::CallbackConfirmDialog(bool isDecide) {
    (isDecide ? isLoadCancel_ : isLoadPause_) = isDecide;
    if (isDecide) AssetManager::cancelDownloadAssetStorage();
    // Needed after a cancel as well: Bar waits until the remaining size is 0, and paused downloads
    // would never get there.
    AssetManager::resumeDownloadAssetStorage(); // so that those under way can end
}

// ---- profiles and tips
bool ConnectMark::InitServantProfileList() {
    auto wars = ServantCommentManager::GetClearWarIdList();
    auto all = table<ServantProfileMaster>().GetChapterProgressEntityList(wars);
    if (all.empty()) return false;
    for (size_t i = 0; i < all.size(); ++i) std::swap(all[i], all[size_t(randomRange(0, int32_t(all.size())))]);
    // Shuffled first and cut afterwards, so that each showing picks other profiles out of all that
    // the cleared wars allow.
    all.resize(std::min(all.size(), size_t(PROFILE_MESSAGE_MAX_COUNT)));
    servantCommentEntityList_ = std::move(all);
    svtProfileIndex_ = 0;
    // Remembered once, before the label is first moved. SetServantProfile shifts it from this
    // place each time; measured anew, the shifts would add up.
    if (!svtProfileMsgPos_) svtProfileMsgPos_ = profileMessageLabel->gameObject().localPosition();
    return true;
}
void ConnectMark::SetServantProfile(int32_t index) {
    // The cast turns a negative index into a huge one, so one comparison covers both ends.
    if (size_t(index) >= servantCommentEntityList_.size()) return;
    auto& comment = *servantCommentEntityList_[size_t(index)];
    auto servant = table<ServantMaster>().getEntityFromId(comment.svtId);
    // Stays as it is for a comment whose servant isn't in the master data.
    auto name = LocalizationManager::GetUnknownName(), className = name;
    if (servant) {
        name = servant->GetName(ServantProfileLimitCountManager::GetLimitCount(servant->id),
                                ServantProfileEventJoinManager::GetIsNeedToCheckEventJoinName(*servant));
        if (name.empty()) name = servant->name;
        className = "職階：" + servant->getClassName();
    }
    profileNameLabel->text(name);
    profileClassLabel->text(className);
    auto& label = *profileMessageLabel;
    label.size({PROFILE_MESSAGE_WIDTH_MAX, PROFILE_MESSAGE_HEIGHT_MAX});
    WrapControlText::textAdjust(&label, comment.GetComment(), 22);
    auto place = *svtProfileMsgPos_;
    // Centres the text by half the unused width: if it's 40 narrower than the maximum, the label
    // moves right by 20 + 1.
    place.x += (PROFILE_MESSAGE_WIDTH_MAX - label.printedSize().x) * 0.5f + 1;
    label.gameObject().localPosition(place);
}
void ConnectMark::BeforeServantoProfile() {
    auto count = int32_t(servantCommentEntityList_.size());
    if (!count) return;
    // Adding count first keeps the number from going negative: with 5 profiles, index 0 gives (0 +
    // 5 - 1) % 5 = 4, the last.
    svtProfileIndex_ = (svtProfileIndex_ + count - 1) % count;
    SetServantProfile(svtProfileIndex_);
}
void ConnectMark::NextServantProfile() {
    auto count = int32_t(servantCommentEntityList_.size());
    if (!count) return;
    svtProfileIndex_ = (svtProfileIndex_ + 1) % count;
    SetServantProfile(svtProfileIndex_);
}
void ConnectMark::OnClickLeftArrow() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    BeforeServantoProfile();
}
void ConnectMark::OnClickRightArrow() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    NextServantProfile();
}
void ConnectMark::OnClickMask() {
    // The wish to go on comes before the change of a tip. It counts only once Mark has shown the
    // touch hint, so an early tap doesn't skip it.
    if (isMaskClickWait_ && touchInfoBase->isActive()) {
        isMaskClickWait_ = false;
        touchInfoBase->isActive(false);
    } else if (isMaskClickTip_ && SetTipMessage()) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
    }
}
bool ConnectMark::SetTipMessage() {
    auto& tips = table<TipsBattleMaster>();
    int32_t count = tips.getSum(), id = 1;
    if (count < 1) return false;
    if (count > 1) {
        // Ids run from 1 to count, the upper bound being left out. Drawing again until the tip
        // differs from the last needs at least two tips, hence the check above.
        do id = randomRange(1, count + 1);
        while (id == tipNum_);
    }
    auto tip = tips.getEntityFromId(id);
    if (!tip) return false;
    tipsMessageLabel->text(LocalizationManager::Format("CONNECT_TIP_MESSAGE", tip->comment));
    tipNum_ = id;
    return true;
}
void ConnectMark::LoadBackImage(const std::string& name) {
    // A picture that is already up is kept whatever name is asked for; ReleaseBackImage has to
    // come first for a change.
    if (loadBackTextureData_) return;
    loadBackTextureData_ = Texture::load(name);
    loadBackTexture->mainTexture(loadBackTextureData_);
    loadBackTexture->gameObject().isActive(bool(loadBackTextureData_));
}
void ConnectMark::ReleaseBackImage() {
    loadBackTexture->mainTexture(nullptr);
    loadBackTexture->gameObject().isActive(false);
    loadBackTextureData_ = nullptr;
}
}
