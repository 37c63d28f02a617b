// From the header into an event's rewards and shop, or to what the player has to do first.
#include "engine/core/log.h"
#include "engine/view/collider.h"
#include "game/common/scene_jump_info.h"
#include "game/common/signed_in.h"
#include "game/header/event_banner_window.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
static void tell(const std::string& message) {
    // The dialog has no title, and closing it leads nowhere: the callback is empty.
    CommonUI::Instance()->OpenNotificationDialog("", message, Callback([] {}), {.canMaskTouchClose = true});
}
static std::string endMessage(const Ref<EventEntity>& event) {
    return LocalizationManager::Format("EVENT_REWARD_END_MESSAGE", event->getEventName());
}

void TitleInfoControl::OnClickEventBtn() {
    // Clicks are dropped while the header's frame slides in or out.
    if (mIsMovingFrameInOut) return;
    // The window comes into question just outside a war and when the header shows more than a
    // shop. GetNowEventId() serves as a yes or no here; when the window is not opened, the
    // header's active event is used.
    bool hasChoice = !IsEventShopOnly() && mWarEventId <= 0 && mEventBannerWindow && !mEventEndTimeInfs.empty();
    if (hasChoice && mEventBannerWindow->GetNowEventId() == 0) {
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        return mEventBannerWindow->Open();
    }
    OnClickEventBtn(GetActiveEventId());
}

void TitleInfoControl::OnClickEventBtn(int32_t eventId) {
    auto detail = eventDetailOf(eventId);
    // OnClickShopBtn makes its own checks and plays its own sound, so this returns without
    // reaching the sound below.
    if (!detail || !detail->IsReward()) return OnClickShopBtn(eventId);
    auto event = table<EventMaster>().getEntityFromId(eventId);
    if (!event) return;
    auto now = serverTime();
    // Rewards open under the same rule as the shop, including its quest condition.
    if (IsEnableEventShopButton(event, detail, now)) {
        auto jump = make<SceneJumpInfo>("", eventId);
        jump->SetReturnNowScene();
        MeridelSceneManager::transitionScene(SceneList::Type::EventReward, MeridelSceneManager::FadeType::BLACK, jump);
    } else {
        // The message turns on the first end time, entry on the second. With ends at 1000 and
        // 2000, at 1500 a player who meets the condition still gets in, while another reads that
        // the event is over.
        tell(now < event->getEventEndedAt() ? formatText(detail->condMessage, event->getEventName())
                                            : endMessage(event));
    }
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
}

void TitleInfoControl::OnClickShopBtn(int32_t eventId) {
    auto detail = eventDetailOf(eventId);
    // An event with neither kind of shop ignores the click, without message or sound. With both
    // kinds, the event shop goes first.
    if (!detail || (!detail->IsExchangeShop() && !detail->IsEventShop())) return;
    auto event = table<EventMaster>().getEntityFromId(eventId);
    if (!event) return;
    auto now = serverTime();
    if (!IsEnableEventShopButton(event, detail, now))
        tell(now < event->getEventEndedAt() ? detail->shopCondMessage : endMessage(event));
    else if (detail->IsEventShop())
        EventItemListComponent::GoToEventShop(eventId);
    else
        EventItemListComponent::GoToShopEventItemExchange(eventId);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
}

bool TitleInfoControl::IsEnableEventShopButton(const Ref<EventEntity>& event, const EventDetail& detail,
                                               int64_t nowTime) {
    // An open purchase event skips both the time limit and the quest condition. Otherwise the
    // finish time is exclusive: with 2000, 1999 is open and 2000 is closed. The event must not be
    // null, so callers look it up first.
    return event->isPurchaseEventOpen() || (nowTime < event->getEventFinishedAt() && IsEnableEventShopButton(detail));
}
bool TitleInfoControl::IsEnableEventShopButton(const EventDetail& detail) {
    if (detail->shopCondQuestId == 0 || CondType::IsQuestClear(detail->shopCondQuestId)) return true;
    // A phase can stand in for the whole quest: with quest 7 and phase 2, clearing phase 2 is
    // enough. Phase 0 means that the quest itself has to be cleared.
    return detail->shopCondQuestPhase != 0 &&
           CondType::IsQuestPhaseClear(userId(), detail->shopCondQuestId, detail->shopCondQuestPhase);
}

// Switches just the collider and leaves the button's visibility alone. Without a button or a
// collider it does nothing.
void TitleInfoControl::SetEventBtnCollider(bool isEnable) {
    if (auto collider = mEventItemEventBtn ? mEventItemEventBtn->get<Collider>() : nullptr)
        collider->isEnabled(isEnable);
}
void TitleInfoControl::CloseEventBannerWindow() {
    // May be called at any time, as a missing window or one that is not busy is left alone.
    if (mEventBannerWindow && mEventBannerWindow->IsBusy()) mEventBannerWindow->Close({});
}
}
