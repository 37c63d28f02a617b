/*
 * Builds a dialog out of assets that arrive one after another and lets the player answer yes or
 * no, or follow a picture's link. Open fills in the texts and starts a chain: first the alpha
 * mask, then the frame, then loadNext fetches the campaign's pictures in turn and addPicture hangs
 * them below one another. When the list is through, the column fades in and showWindow opens the
 * dialog proper. A load that cannot be had ends the chain in giveUp. The paths gathered in loaded_
 * along the way are released when Close has finished.
 */
#include "game/ui/common/campaign_info_dlg.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/texture_widget.h"
#include "game/assets/asset_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/linkable.h"
#include "game/ui/common/masked_picture.h"

namespace game {
FIELDS(CampaignInfoItem, baseText, collider)
CALLABLE(CampaignInfoItem, OnClick)
FIELDS(CampaignInfoDlg, ImagePrefab, ImageRoot, ImageGrid, CancelButton, DecideButton, CloseButton, TouchMask, BaseImg,
       ScrView, DecideBtnLb, CancelBtnLb)
CALLABLE(CampaignInfoDlg, OnDecideButton, OnCancelButton, OnClickClose, showWindow)

namespace {
// The name is cut at its underscores and counted from 0: "info" is 0, "0003" is 1, "640" is 2.
constexpr size_t HeightPart = 2; // of a picture's name, "info_0003_640"

// The tutorial name lends its number format; only its prefix is exchanged. sizeof counts the
// closing zero as well, so 10 - 1 = 9 characters are cut. One more would eat the first character
// after the prefix.
std::string picturePath(int32_t imageId) {
    return "CampaignInfo/info_" + MaskedPicture::tutorialName(imageId).substr(sizeof "tutorial_" - 1);
}
}

void CampaignInfoItem::SetCampaignInfo(const Ref<CampaignInformation>& info, const MaskedPicture& picture) {
    // Kept for OnClick, which does nothing as long as no campaign has been set.
    target_ = info;
    gameObject().isActive(true);
    picture.showTop(*baseText, *collider);
}
void CampaignInfoItem::OnClick() {
    if (target_) LinkableObject::follow(target_->urlOpenType, target_->url);
}

void CampaignInfoDlg::Init() {
    isButtonEnable_ = false;
    gameObject().isActive(false);
    BaseDialog::Init();
}
// A disabled button is grey and gets no taps, since its collider is off. OnDecideButton itself
// does not ask for this state.
void CampaignInfoDlg::SetDecideActive(bool onOff) {
    if (auto collider = DecideButton->get<Collider>()) collider->isEnabled(onOff);
    if (auto sprite = DecideButton->get<Sprite>()) sprite->colour(onOff ? Colour(1) : Colour(0.5f, 0.5f, 0.5f, 1));
}
void CampaignInfoDlg::Open(const Ref<CampaignInfoEntity>& cInfo, const std::string& cancelBtnMsg,
                           const std::string& decideBtnMsg, bool activeDecide, onButtonDelgate onClickButton) {
    TouchMask->parent()->isActive(false);
    infoData_ = cInfo->GetInfromation();
    isButtonEnable_ = false;
    SetDecideActive(activeDecide);
    DecideBtnLb->text(decideBtnMsg);
    CancelBtnLb->text(cancelBtnMsg);
    btnCallbackFunc_ = std::move(onClickButton);
    // The column starts at 210 and grows downwards from there.
    nextHeight_ = basePosX;
    loadIndex_ = 0;
    SetMask(false);
    showButtons();
    // The pictures are hung while their root is transparent; loadNext fades it in once the last
    // one is there.
    alphaOf(*ImageRoot, 0);
    // Taken before the first load, because a refused load runs giveUp at once, and that must find
    // the sign to drop it.
    busy_ = BusySign(ConnectMark::Mode::LOAD);
    // The mask comes first: the frame is shown through it, and so is any frame given to
    // SetBaseImage later.
    load(alphaImgPath, [this](auto& mask) {
        mask_ = mask->template GetObject<Texture>(alphaImgName);
        load(MaskedPicture::tutorialPath(baseImgNo), [this](auto& frame) {
            auto name = MaskedPicture::tutorialName(baseImgNo);
            MaskedPicture::show(*BaseImg, frame->template GetObject<Texture>(name), mask_);
            loadNext();
        });
    });
}
void CampaignInfoDlg::SetBaseImage(Texture* tex) {
    MaskedPicture::show(*BaseImg, tex, mask_);
    BaseImg->gameObject().layer(gameObject().layer());
    BaseImg->gameObject().isActive(false);
}
void CampaignInfoDlg::showButtons() {
    for (auto button : {CloseButton.get(), CancelButton.get(), DecideButton.get()}) button->isActive(true);
}
void CampaignInfoDlg::load(const std::string& path, std::function<void(const Ref<AssetData>&)> loaded) {
    bool isAccepted = AssetManager::loadAssetStorage(path, whileAlive([this, path, loaded](auto& entry) {
                                                         // A path is noted on arrival, not on request, so
                                                         // Close releases just what was delivered.
                                                         loaded_.push_back(path);
                                                         loaded(entry);
                                                     }));
    if (!isAccepted) giveUp();
}
void CampaignInfoDlg::giveUp() {
    gameObject().isActive(false);
    busy_ = {};
    // Taken out of the member, so that no later tap can call it too. The caller hears false when
    // the notice calls back.
    auto told = std::exchange(btnCallbackFunc_, nullptr);
    CommonUI::Instance()->OpenNotificationDialog("", text("SERVANT_STATUS_CANT_BE_SHOWN"), [told] {
        if (told) told(false);
    });
}
void CampaignInfoDlg::loadNext() {
    // Also the way out for a campaign without pictures. With three pictures the index runs 0, 1, 2
    // and the chain ends at 3.
    if (infoData_.isEmpty() || loadIndex_ == infoData_.size()) {
        isFading_ = true;
        AlphaTween::begin(*ImageRoot, FADE_TIME, 1).onFinished.set(whileAlive([this] {
            ScrView->resetPosition();
            isFading_ = false;
            showButtons();
        }));
        // Called by its name, hence its place in CALLABLE. The delay equals the fade's length, so
        // the window opens as the pictures become fully visible.
        return callLater("showWindow", FADE_TIME);
    }
    auto path = picturePath(infoData_[loadIndex_]->imageId);
    if (!AssetManager::isExistAssetStorage(path)) return giveUp();
    // One picture at a time: loadIndex_ still names the picture being fetched when addPicture
    // reads it, and the column keeps the list's order.
    load(path, [this](auto& entry) {
        addPicture(entry);
        ++loadIndex_;
        loadNext();
    });
}
void CampaignInfoDlg::addPicture(const Ref<AssetData>& entry) {
    auto picture = MaskedPicture::of(*entry, HeightPart);
    auto& page = *createObject(&ImagePrefab.seed(*this), ImageGrid);
    page.name("Image" + std::to_string(loadIndex_));
    page.layerOfAll(gameObject().layer());
    page.ensure<CampaignInfoItem>().SetCampaignInfo(infoData_[loadIndex_], picture);
    page.localPosition({0, nextHeight_, 0});
    // A picture 640 high at 210 puts the next one at -430.
    nextHeight_ -= float(picture.height);
    ImagePageList_.emplace_back(&page);
}
void CampaignInfoDlg::showWindow() {
    busy_ = {};
    BaseDialog::Open(
        [this] {
            // Only now do the buttons answer; taps during loading and opening are ignored.
            isButtonEnable_ = true;
            ScrView->resetPosition();
        },
        MaskType::MASK);
}

void CampaignInfoDlg::OnDecideButton() {
    if (isFading_ || !isButtonEnable_) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    // Called through a copy, as the callback may open the dialog anew and so replace the member.
    if (auto button = btnCallbackFunc_) button(true);
}
void CampaignInfoDlg::refuse() {
    if (isFading_ || !isButtonEnable_) return;
    // Cancel and close share this path, and the first tap on either silences all the buttons until
    // the next opening.
    isButtonEnable_ = false;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    if (auto button = btnCallbackFunc_) button(false);
}
void CampaignInfoDlg::OnCancelButton() { refuse(); }
void CampaignInfoDlg::OnClickClose() { refuse(); }
void CampaignInfoDlg::Close(Callback callback) {
    closeCallbackFunc_ = std::move(callback);
    isButtonEnable_ = false;
    BaseDialog::Close([this] {
        // The pages go before the assets whose textures they show. The caller is told last, after
        // Init, so he may open the dialog again from his callback.
        for (auto& page : ImagePageList_) destroy(page);
        ImagePageList_.clear();
        for (auto& path : loaded_) AssetManager::releaseAssetStorage(path);
        loaded_.clear();
        infoData_ = {};
        Init();
        callOnce(closeCallbackFunc_);
    });
}
}
