/*
 * Shows tutorial pictures as pages and notes on closing that they were seen. The public openings
 * turn their arguments into pages and flags for open(), which loads the mask and then one page
 * after another; the window appears when the last is in. UpdatePage() fades between pages, and
 * OnClickClose() sets the flags, sends a request if one is due and closes. `opening_` numbers the
 * openings, so that a load that arrives late can tell it is out of date. Loaded paths are gathered
 * in `loaded_` and given back together by releaseAll().
 */
#include "game/ui/common/tutorial_big_dialog.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/tutorial_event_set_request.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/masked_picture.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
FIELDS(TutorialImageLong, BaseImage, ScrollSide, collider, scrollV)
FIELDS(TutorialBigDialog, TutorialImagePrefab, TutorialImageLongPrefab, ImageRoot, PrevButton, NextButton, CloseButton,
       TouchMask)
CALLABLE(TutorialBigDialog, OnNextButton, OnPrevButton, OnBottomButton, OnClickClose, OnPageChange, showWindow)

namespace {
constexpr size_t HeightPart = 3; // of a long picture's name
constexpr float AlmostClear = 0.005f;

// The first object's name decides; an entry without objects counts as short.
bool isLong(const AssetData& entry) {
    auto names = entry.GetObjectNameList();
    return !names.empty() && names[0].find("_L_") != std::string::npos;
}
}

void TutorialBigDialog::releaseAll() {
    busy_ = {};
    // The window may be waiting to appear; it must not do so once its pages are gone.
    cancelCalls("showWindow");
    // Pages go before the assets whose textures they show.
    for (auto& page : ImagePageList_) destroy(page);
    ImagePageList_.clear();
    for (auto& path : loaded_) AssetManager::releaseAssetStorage(path);
    loaded_.clear();
    alphaTexAssetData_ = baseTexAssetData_ = nullptr;
    pages_.clear();
}
void TutorialBigDialog::Init() {
    isButtonEnable_ = false;
    AndroidBackKeyManager::ToastEnabled = false;
    gameObject().isActive(false);
    isFading_ = false;
    // Makes loads still under way outdated, so they add nothing to a dialog that was reset.
    ++opening_;
    releaseAll();
    BaseDialog::Init();
}

// ---- opening
std::vector<TutorialBigDialog::Page> TutorialBigDialog::pagesOf(const Images& images) {
    std::vector<Page> pages;
    for (auto id : images) pages.push_back({MaskedPicture::tutorialPath(id), MaskedPicture::tutorialName(id)});
    return pages;
}
std::vector<TutorialBigDialog::Page> TutorialBigDialog::pagesOf(const List<std::string>& pairs) {
    std::vector<Page> pages;
    // Path and texture name take turns. A last one without a partner is dropped: five strings make
    // two pages.
    for (size_t i = 0; pairs && i + 1 < pairs.size(); i += 2) pages.push_back({pairs[i], pairs[i + 1]});
    return pages;
}
void TutorialBigDialog::Open(const Images& images, Id flagId, Callback closeFunc, Callback endOpenFunc,
                             Callback endTurorialRequestFunc) {
    // Ids are looked up in storage before loading (`true`), unlike the pairs of strings below. The
    // flag is sent to the server on closing.
    open(pagesOf(images), true, {.flagId = flagId}, closeFunc, endOpenFunc, endTurorialRequestFunc,
         TutrialWindowSize::DEFAULT);
}
void TutorialBigDialog::Open(const Images& images, LocalId flagId, Callback closeFunc, Callback endOpenFunc,
                             Callback endTurorialRequestFunc) {
    open(pagesOf(images), true, {.localFlagId = flagId}, closeFunc, endOpenFunc, endTurorialRequestFunc,
         TutrialWindowSize::DEFAULT);
}
void TutorialBigDialog::Open(const Images& images, EventId flagId, int32_t eventId, Callback closeFunc,
                             Callback endOpenFunc, Callback endTurorialRequestFunc) {
    open(pagesOf(images), true, {.eventFlagId = flagId, .eventId = eventId}, closeFunc, endOpenFunc,
         endTurorialRequestFunc, TutrialWindowSize::DEFAULT);
}
void TutorialBigDialog::OpenWithAssets(const List<std::string>& images, Callback closeFunc, Callback endOpenFunc,
                                       Callback endTurorialRequestFunc) {
    open(pagesOf(images), false, {}, closeFunc, endOpenFunc, endTurorialRequestFunc, TutrialWindowSize::DEFAULT);
}
void TutorialBigDialog::OpenByConfigId(const List<std::string>& images, int32_t configId, Callback closeFunc,
                                       Callback endOpenFunc, Callback endTurorialRequestFunc) {
    // This flag is set through TutorialFlag on closing, without a request.
    open(pagesOf(images), false, {.configFlagId = configId}, closeFunc, endOpenFunc, endTurorialRequestFunc,
         TutrialWindowSize::DEFAULT);
}
void TutorialBigDialog::OpenAssets(const Images& images, TutrialWindowSize kind, Callback closeFunc) {
    // Passed as the callback for the end of opening, so a tap on the mask can't close a window
    // that is still coming.
    auto takeTaps = [this] {
        auto& press = TouchMask->ensure<UITouchPress>();
        press.onClick.set(this, "OnClickClose");
        TouchMask->parent()->isActive(true);
        AndroidBackKeyManager::AddBackBtn(TouchMask.get()); // it lies over the close button
    };
    open(pagesOf(images), true, {}, closeFunc, takeTaps, nullptr, kind);
    // Has to follow open(), which puts the button back at its base position.
    CloseButton->localPosition(miniCloseButtonPosition);
}
void TutorialBigDialog::open(std::vector<Page> pages, bool isChecked, Flags flags, Callback closeFunc,
                             Callback endOpenFunc, Callback endTurorialRequestFunc, TutrialWindowSize size) {
    // Comes before the fields are set: the end of a close resets the dialog and calls
    // `closeCallbackFunc_`, which must still be the old one.
    endClosing();
    ++opening_;
    releaseAll(); // of an opening that was never closed
    TouchMask->parent()->isActive(false);
    flags_ = flags;
    closeCallbackFunc_ = std::move(closeFunc);
    endOpenCallbackFunc_ = std::move(endOpenFunc);
    endTurorialRequestFunc_ = std::move(endTurorialRequestFunc);
    sizeKind_ = size;
    CloseButton->localPosition(baseCloseButtonPosition);
    pages_ = std::move(pages);
    isChecked_ = isChecked;
    isButtonEnable_ = isFading_ = false;
    currentIndex_ = 0;
    if (pages_.empty()) return callOnce(closeCallbackFunc_); // a row may name nothing: who waits goes on
    SetMask(false);
    LoadImages();
}

// ---- loading, one after another: the mask, then each page
void TutorialBigDialog::load(const std::string& path, std::function<void(const Ref<AssetData>&)> loaded) {
    bool isAccepted =
        AssetManager::loadAssetStorage(path, whileAlive([this, path, loaded, opening = opening_](auto& entry) {
                                           // Another opening or a reset came between: the asset is
                                           // given back here, as it never enters `loaded_`.
                                           if (opening != opening_) return AssetManager::releaseAssetStorage(path);
                                           loaded_.push_back(path);
                                           loaded(entry);
                                       }));
    if (!isAccepted) tellMissing(path);
}
void TutorialBigDialog::LoadImages() {
    loadIndex_ = 0;
    busy_ = BusySign(ConnectMark::Mode::LOAD);
    // The mask comes first because the pages are built with it.
    load(sizeKind_ == TutrialWindowSize::SMALL ? alphaMiniImgPath : alphaImgPath, [this](auto& entry) {
        alphaTexAssetData_ = entry;
        loadNext();
    });
}
void TutorialBigDialog::loadNext() {
    if (loadIndex_ == pages_.size()) {
        // The current index is 0 already, so the first page is shown without a fade.
        UpdatePage(0);
        return callLater("showWindow", FADE_TIME);
    }
    auto page = pages_[loadIndex_];
    // Ends the chain: no further page is loaded and the window isn't shown.
    if (isChecked_ && !AssetManager::isExistAssetStorage(page.path)) return tellMissing(page.path);
    load(page.path, [this, page](auto& entry) {
        if (!isLong(*entry)) {
            AddImg(entry, page.texture);
            // Raised after the page is added, since addPage() names it by this number: the first
            // is "Image0".
            ++loadIndex_;
            return loadNext();
        }
        auto go = [this, entry] {
            AddScrollImg(entry);
            ++loadIndex_;
            loadNext();
        };
        // The frame around long pictures is loaded for the first of them and kept for the others.
        if (baseTexAssetData_) return go();
        load(MaskedPicture::tutorialPath(baseImgNo), [this, go](auto& frame) {
            baseTexAssetData_ = frame;
            go();
        });
    });
}
void TutorialBigDialog::tellMissing(const std::string& path) {
    // Hides the dialog and leaves the pages loaded so far to the next releaseAll().
    gameObject().isActive(false);
    busy_ = {};
    auto hub = CommonUI::Instance();
    auto goOn = whileAlive([this] { callOnce(closeCallbackFunc_); }); // who asked for them goes on without them
    // Without the hub there is no window to report in, so the caller goes on at once.
    if (!hub) return goOn();
    hub->OpenNotificationDialog(
        "チュートリアル表示エラー",
        "マスタに登録されているチュートリアル画像が入っていません。\n チュートリアル画像ID : " + path, Callback(goOn));
}
Texture* TutorialBigDialog::alphaTexture() const {
    auto name = sizeKind_ == TutrialWindowSize::SMALL ? alphaMiniImgName : alphaImgName;
    // Null until the mask is loaded.
    return alphaTexAssetData_ ? alphaTexAssetData_->GetObject<Texture>(name) : nullptr;
}
GameObject& TutorialBigDialog::addPage(GameObject& seed) {
    auto& page = *createObject(&seed, ImageRoot);
    page.name("Image" + std::to_string(loadIndex_));
    page.layerOfAll(gameObject().layer());
    // Pages are added in loading order, so a place in this list is also the page's number.
    ImagePageList_.emplace_back(&page);
    return page;
}
void TutorialBigDialog::AddImg(const Ref<AssetData>& entry, const std::string& textureName) {
    auto& page = addPage(TutorialImagePrefab.seed(*this));
    MaskedPicture::show(page.ensure<TextureWidget>(), entry->GetObject<Texture>(textureName), alphaTexture());
    // Stays hidden until UpdatePage() turns to it.
    page.isActive(false);
}
void TutorialBigDialog::AddScrollImg(const Ref<AssetData>& entry) {
    auto& page = addPage(TutorialImageLongPrefab.seed(*this));
    auto& parts = page.ensure<TutorialImageLong>();
    MaskedPicture::of(*entry, HeightPart).showTop(*parts.ScrollSide, *parts.collider);
    // Relies on loadNext(), which has the frame loaded before it comes here.
    auto frame = baseTexAssetData_->GetObject<Texture>(MaskedPicture::tutorialName(baseImgNo));
    MaskedPicture::show(*parts.BaseImage, frame, alphaTexture());
    parts.scrollV->resetPosition();
    page.isActive(false);
}
void TutorialBigDialog::showWindow() {
    // The sign of loading stays up through the delay and goes as the window begins to open.
    busy_ = {};
    BaseDialog::Open([this] { EndOpen(); }, MaskType::MASK);
}
void TutorialBigDialog::EndOpen() {
    // Closing by button is possible from here on.
    isButtonEnable_ = true;
    refreshCurrent();
    callOnce(endOpenCallbackFunc_);
}

// ---- pages
void TutorialBigDialog::refreshCurrent() {
    // The cast turns a negative index into a huge one, so this check catches it too.
    if (size_t(currentIndex_) >= ImagePageList_.size()) return;
    auto& page = ImagePageList_[size_t(currentIndex_)];
    if (auto parts = page ? page->get<TutorialImageLong>() : nullptr) parts->scrollV->resetPosition();
}
void TutorialBigDialog::UpdatePage(int32_t dispIndex) {
    int32_t previous = std::exchange(currentIndex_, dispIndex);
    // Old and new page are both active during the fade: going from 1 to 2 of four pages hides 0
    // and 3.
    for (int32_t i = 0; i < int32_t(ImagePageList_.size()); ++i)
        ImagePageList_[size_t(i)]->isActive(i == dispIndex || i == previous);
    auto& page = *ImagePageList_.at(size_t(dispIndex));
    // Nothing to fade from, as with the first page of an opening.
    if (dispIndex == previous) {
        alphaOf(page, 1);
        return UpdateButtons();
    }
    // Holds off the page and close buttons until the fade has ended; a second fade would start
    // from a page half gone.
    isFading_ = true;
    Ptr<GameObject> last = ImagePageList_.at(size_t(previous));
    AlphaTween::begin(*last, FADE_TIME, 0).onFinished.clear(); // of when it came itself: it would hide the new page
    alphaOf(page, AlmostClear);
    AlphaTween::begin(page, FADE_TIME, 1).onFinished.set(whileAlive([this, last] {
        refreshCurrent();
        // The old page may have been destroyed meanwhile, so it is checked first.
        if (last) last->isActive(false);
        isFading_ = false;
        UpdateButtons();
    }));
}
void TutorialBigDialog::UpdateButtons() {
    auto name = [](GameObject& button, const char* key) { show(button.getBelow<Label>(), text(key)); };
    // The last page has the close button in place of the next one; a single page shows close
    // alone.
    bool isLast = currentIndex_ + 1 >= int32_t(ImagePageList_.size());
    CloseButton->isActive(isLast);
    NextButton->isActive(!isLast);
    PrevButton->isActive(currentIndex_ > 0);
    name(*NextButton, "TUTORIAL_IMAGE_DIALOG_NEXT");
    name(*PrevButton, "TUTORIAL_IMAGE_DIALOG_PREV");
    // The back key goes a page back until the last page, where it closes.
    AndroidBackKeyManager::AddBackBtn(isLast ? CloseButton.get() : PrevButton.get());
    AndroidBackKeyManager::ToastEnabled = true;
}
void TutorialBigDialog::OnNextButton() {
    // Checks the range itself, as UpdatePage() takes its index as given.
    if (isFading_ || currentIndex_ + 1 >= int32_t(ImagePageList_.size())) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    UpdatePage(currentIndex_ + 1);
}
void TutorialBigDialog::OnPrevButton() {
    if (isFading_ || currentIndex_ < 1) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    UpdatePage(currentIndex_ - 1);
}
void TutorialBigDialog::OnBottomButton() {
    // Does nothing before the last page, so the player has to page through first.
    if (!isFading_ && currentIndex_ + 1 == int32_t(ImagePageList_.size())) OnClickClose();
}
void TutorialBigDialog::OnPageChange(int32_t idx) {
    // Gives the sound for a valid, different page; turning to it isn't done here.
    if (idx >= 0 && idx < int32_t(ImagePageList_.size()) && idx != currentIndex_)
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
}

// ---- closing
void TutorialBigDialog::OnClickClose() {
    if (isFading_ || !isButtonEnable_) return;
    // Cleared at once, so a second tap while the answer is awaited sends no second request.
    isButtonEnable_ = false;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    if (flags_.localFlagId != LocalId::NULL_) TutorialFlag::Set(flags_.localFlagId);
    if (flags_.configFlagId > 0) TutorialFlag::SetConfigFlg(flags_.configFlagId);
    auto answered = whileAlive([this](const std::string&) { // whatever the answer is
        Call(endTurorialRequestFunc_);
        // Close() takes its argument by value, so the field is copied before it is overwritten.
        Close(closeCallbackFunc_);
    });
    // At most one request is sent: `flagId` goes first, and an event flag needs an event id other
    // than 0. With neither, the dialog closes at once and `endTurorialRequestFunc_` isn't called.
    if (flags_.flagId != Id::NULL_)
        NetworkManager::getRequest<TutorialSetRequest>(answered)->beginRequest(int32_t(flags_.flagId));
    else if (flags_.eventFlagId != EventId::NULL_ && flags_.eventId != 0)
        NetworkManager::getRequest<TutorialEventSetRequest>(answered)->beginRequest(int32_t(flags_.eventFlagId),
                                                                                    flags_.eventId);
    else
        Close(closeCallbackFunc_);
}
void TutorialBigDialog::Close(Callback callback) {
    // Replaces the callback given on opening: closing without one means that nobody is told.
    closeCallbackFunc_ = std::move(callback);
    isButtonEnable_ = false;
    BaseDialog::Close([this] {
        // Frees pages and assets before the callback, which may open the next tutorial.
        Init();
        callOnce(closeCallbackFunc_);
    });
}
}
