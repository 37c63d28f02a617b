#pragma once
// A campaign told by a column of pictures to scroll, some of which are links. The caller hears every answer and closes
// the dialog. When a picture is missing in the asset storage, he hears "no" at once.
#include "game/assets/asset_data.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/common/busy_sign.h"

namespace engine {
class Collider;
class ScrollView;
class Texture;
class TextureWidget;
}

namespace game {
struct CampaignInfoEntity;
struct CampaignInformation;
struct MaskedPicture;

class CampaignInfoItem : public Component {
public:
    Wired<TextureWidget> baseText;
    Wired<Collider> collider;
    void SetCampaignInfo(const Ref<CampaignInformation>& info, const MaskedPicture& picture);
    void OnClick();
    COMPONENT(CampaignInfoItem)

private:
    Ref<CampaignInformation> target_;
};

class CampaignInfoDlg : public BaseDialog {
public:
    using onButtonDelgate = std::function<void(bool decide)>;
    static constexpr float FADE_TIME = 0.3f;
    static constexpr const char *alphaImgPath = "Tutorial/tutorial_alpha", *alphaImgName = "tutorial_alpha";
    static constexpr int32_t baseImgNo = 6, basePosX = 210; // the height of the first picture

    Template<CampaignInfoItem> ImagePrefab;
    Wired<GameObject> ImageRoot, ImageGrid, CancelButton, DecideButton, CloseButton, TouchMask;
    Wired<TextureWidget> BaseImg;
    Wired<ScrollView> ScrView;
    Wired<Label> DecideBtnLb, CancelBtnLb;

    void Init();
    void Open(const Ref<CampaignInfoEntity>& cInfo, const std::string& cancelBtnMsg, const std::string& decideBtnMsg,
              bool activeDecide, onButtonDelgate onClickButton);
    void Close(Callback callback = nullptr);
    void SetDecideActive(bool onOff);
    void SetBaseImage(Texture* tex); // another frame, hidden at first

    void OnDecideButton();
    void OnCancelButton();
    void OnClickClose();
    void showWindow();
    COMPONENT(CampaignInfoDlg)

private:
    void load(const std::string& path, std::function<void(const Ref<AssetData>&)> loaded);
    void loadNext();
    void addPicture(const Ref<AssetData>& entry);
    void showButtons();
    void giveUp();
    void refuse();
    List<Ref<CampaignInformation>> infoData_;
    std::vector<std::string> loaded_; // entries to release
    Ptr<Texture> mask_;
    std::vector<Ptr<GameObject>> ImagePageList_;
    size_t loadIndex_ = 0;
    float nextHeight_ = 0; // where the next picture goes
    bool isFading_ = false, isButtonEnable_ = false;
    onButtonDelgate btnCallbackFunc_;
    Callback closeCallbackFunc_;
    BusySign busy_;
};
}
