#pragma once
// A dialog that shows pictures from the web and may be raised for one showing.
//
// A picture is tried four times; then the player is asked whether to go on or to start anew. While one is on its way,
// nothing hides the dialog.
#include "game/ui/common/base_dialog.h"

namespace engine {
class Texture;
class WebRequest;
}

namespace game {
class BannerDialog : public BaseDialog {
public:
    static constexpr int32_t BANNER_RETRY_MAX = 3;
    BannerDialog();
    ~BannerDialog() override;
    COMPONENT(BannerDialog)

protected:
    using Loaded = std::function<void(Ptr<Texture> texture)>;
    void usePanelDepth(int32_t panelDepth); // below 0: the layout's
    void loadBanner(std::string url, Loaded loaded);
    void DestroyBannerWWW();

private:
    Task StartDownloadBanner(std::string url, Loaded loaded);
    std::unique_ptr<WebRequest> bannerWWW_;
    int32_t bannerRetryCount_ = 0;
    std::optional<int32_t> keepPanelDepth_;
};
}
