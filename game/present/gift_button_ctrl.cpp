/*
 * Shows on a button how many presents wait and leads through the present box and back.
 * InvalidateGiftInfo turns one count into number, picture and movement; it runs when the button is
 * enabled, whenever the box reports a change and after the box has closed. A touch starts openBox
 * on CommonUI, which darkens the screen, opens the box, waits for its end and lets OnGiftClose
 * decide whether the screen lights up again.
 */
#include "game/present/gift_button_ctrl.h"
#include "engine/core/answer.h"
#include "engine/scene/clip_player.h"
#include "engine/view/sprite.h"
#include "game/common/signed_in.h"
#include "game/common/ui/notice_number_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_present_box.h"

namespace game {
FIELDS(GiftButtonCtrl, giftNumberCounter, limitedPeriodSprite, giftPicture, giftSimpleAnimation,
       EnableTimeLimitedNotification)
CALLABLE(GiftButtonCtrl, OnBtnTouched)

void GiftButtonCtrl::InvalidateGiftInfo() {
    int32_t count = 0;
    bool hasLimited = false;
    table<UserPresentBoxMaster>().getValidItemInfo(userId(), count, hasLimited);
    giftNumberCounter->SetNumber(count);
    if (limitedPeriodSprite) limitedPeriodSprite->isActive(hasLimited && EnableTimeLimitedNotification);
    if (giftPicture) giftPicture->spriteName(count < 1 ? "status_icongift_open" : "status_icongift_close");
    if (!giftSimpleAnimation) return;
    // With a maximum of 300 and an offset of 20, for example, this begins at 280. An empty box is
    // tested first below and wins.
    bool isNearlyFull = count >= BalanceConfig::PresentBoxMax - BalanceConfig::PresentBoxNearMaxOffset;
    giftSimpleAnimation->play(count < 1      ? "PlayerStatusGiftStopClip"
                              : isNearlyFull ? "PlayerStatusGiftSweatClip"
                                             : "PlayerStatusGiftAnimClip");
}
void GiftButtonCtrl::OnBtnTouched() {
    // isOpen keeps a second touch from starting another task while the first still runs.
    if (isOpen || !CommonUI::Instance() || (isTouchable && !isTouchable())) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (OnGiftOpen) OnGiftOpen();
    CommonUI::Instance()->run(openBox(this));
}
// It doesn't end with the button: what that stands on may turn to something else behind the box.
Task GiftButtonCtrl::openBox(Ptr<GiftButtonCtrl> button) {
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
    button->isOpen = true;
    // A shared_ptr calls its deleter even when it holds null, so isOpen is reset at whichever
    // co_return the task ends. The button may be gone by then, hence the check.
    std::shared_ptr<void> open(nullptr, [button](void*) {
        if (button) button->isOpen = false;
    });
    auto ui = CommonUI::Instance();
    auto darken = [ui](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); };
    co_await answer<Told>(darken);
    if (!button) co_return; // another scene comes
    auto hasGetServant = co_await answer<std::optional<bool>>([&](auto tell) {
        ui->OpenUsrPresentList(
            true, [tell](bool isThere) { tell(isThere); },
            [button] {
                if (button) button->InvalidateGiftInfo();
            });
        ui->maskFadein(FadeTime);
    });
    // An empty result means that the box ended without an answer. If the button is still live, the
    // task goes on as if no servant had been received; otherwise the box is not closed from here.
    if (!hasGetServant && !(button && button->isLive())) co_return; // a present has led away
    co_await answer<Told>(darken);
    ui->CloseUsrPresentList();
    if (button) button->InvalidateGiftInfo();
    // Without a button or a callback the screen simply lights up again. The count is renewed
    // before the callback, which may lead to another scene.
    bool goesOn = !button || !button->OnGiftClose || button->OnGiftClose(hasGetServant.value_or(false));
    if (goesOn && !MeridelSceneManager::isBusy()) ui->maskFadein(FadeTime); // a full storage may lead elsewhere
}
}
