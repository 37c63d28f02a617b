#include "game/present/gift_button_ctrl.h"
#include "engine/core/answer.h"
#include "engine/scene/clip_player.h"
#include "game/common/signed_in.h"
#include "game/common/ui/notice_number_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_present_box.h"

namespace game {
FIELDS(GiftButtonCtrl, giftNumberCounter, limitedPeriodSprite, giftSimpleAnimation, EnableTimeLimitedNotification)
CALLABLE(GiftButtonCtrl, OnBtnTouched)

void GiftButtonCtrl::InvalidateGiftInfo() {
    int32_t count = 0;
    bool hasLimited = false;
    table<UserPresentBoxMaster>().getValidItemInfo(userId(), count, hasLimited);
    giftNumberCounter->SetNumber(count);
    if (limitedPeriodSprite) limitedPeriodSprite->isActive(hasLimited && EnableTimeLimitedNotification);
    if (!giftSimpleAnimation) return;
    bool isNearlyFull = count >= BalanceConfig::PresentBoxMax - BalanceConfig::PresentBoxNearMaxOffset;
    giftSimpleAnimation->play(count < 1      ? "PlayerStatusGiftStopClip"
                              : isNearlyFull ? "PlayerStatusGiftSweatClip"
                                             : "PlayerStatusGiftAnimClip");
}
void GiftButtonCtrl::OnBtnTouched() {
    if (isOpen || !CommonUI::Instance() || (isTouchable && !isTouchable())) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (OnGiftOpen) OnGiftOpen();
    run(openBox(), "box");
}
Task GiftButtonCtrl::openBox() {
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
    struct Open {
        bool& isOpen;
        ~Open() { isOpen = false; }
    } open{isOpen = true};
    auto ui = CommonUI::Instance();
    auto darken = [ui](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, [tell] { tell(); }); };
    co_await answer<Told>(darken);
    bool hasGetServant = co_await answer<bool>([&](auto tell) {
        ui->OpenUsrPresentList(true, tell, whileAlive([this] { InvalidateGiftInfo(); }));
        ui->maskFadein(FadeTime);
    });
    co_await answer<Told>(darken);
    ui->CloseUsrPresentList();
    InvalidateGiftInfo();
    if (!OnGiftClose || OnGiftClose(hasGetServant)) ui->maskFadein(FadeTime);
}
}
