/*
 * Loads a picture from the web for a dialog and shifts its panel's depth. loadBanner() starts
 * StartDownloadBanner(), which hands a texture to the callback or, on failure, calls loadBanner()
 * again until the tries are used up and the player is asked.
 */
#include "game/ui/common/banner_dialog.h"
#include "engine/core/log.h"
#include "engine/device/web_request.h"
#include "engine/view/panel.h"
#include "engine/view/texture.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_ui.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BannerDialog)

BannerDialog::BannerDialog() = default;
BannerDialog::~BannerDialog() = default;

void BannerDialog::usePanelDepth(int32_t panelDepth) {
    auto panel = TargetPanel();
    if (!panel) return;
    if (!keepPanelDepth_) keepPanelDepth_ = panel->depth();
    // The first depth seen is kept, so with 10 in the layout, 50 and then -1 lead back to 10.
    panel->depth(panelDepth < 0 ? *keepPanelDepth_ : panelDepth);
}
void BannerDialog::loadBanner(std::string url, Loaded loaded) {
    refuseInit = true;
    run(StartDownloadBanner(std::move(url), std::move(loaded)));
}
void BannerDialog::DestroyBannerWWW() { bannerWWW_.reset(); }

Task BannerDialog::StartDownloadBanner(std::string url, Loaded loaded) {
    bannerWWW_ = std::make_unique<WebRequest>(WebRequest::Order{.url = url});
    // DestroyBannerWWW() may drop the request meanwhile; the null test ends the wait then.
    co_await until([this] { return !bannerWWW_ || bannerWWW_->isDone(); });
    Ptr<Texture> texture;
    if (bannerWWW_ && bannerWWW_->isSuccess()) texture = Texture::fromFile(bannerWWW_->bytes(), url);
    DestroyBannerWWW();
    // Cleared before the callback, which may then hide the dialog.
    refuseInit = false;
    if (texture) {
        loaded(texture);
        co_return;
    }
    // Failures 1 to 3 load again; the fourth makes the count 4 and asks. As it is set back to 0
    // there, a yes brings four more tries.
    if (++bannerRetryCount_ <= BANNER_RETRY_MAX) {
        loadBanner(url, loaded);
        co_return;
    }
    bannerRetryCount_ = 0;
    auto hub = CommonUI::Instance();
    if (!hub) co_return;
    hub->OpenRetryDialog({}, text("NETWORK_ERROR_TIME_OVER_MESSAGE"), whileAlive([this, url, loaded](bool isRetry) {
                             if (isRetry)
                                 loadBanner(url, loaded);
                             else
                                 NetworkUi::current().reboot(false);
                         }));
}
}
