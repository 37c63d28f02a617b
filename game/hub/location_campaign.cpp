/*
 * Shows the campaign's button while it can be used, and leads the player from a tap to the gifts.
 * The whole course is one coroutine, take, which waits in turn for his consent, his decision, a
 * reading of the place, the server's reply and the gift dialog. Its steps share isGoingOn: each
 * leaves its outcome there, and take stops when it is false. The reading travels the same way,
 * from locate through place into the request. The button's visibility is worked out anew in each
 * update, so nothing here has to hide it by hand.
 */
#include "game/hub/location_campaign.h"
#include "engine/core/answer.h"
#include "engine/device/preferences.h"
#include "game/common/helpers/held_flag.h"
#include "game/common/signed_in.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/event_location_request.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(LocationCampaign, mLocationBtnRoot)
CALLABLE(LocationCampaign, OnClickLocation)

static CommonUI& ui() { return *CommonUI::Instance(); }

// ---- the button
void LocationCampaign::start() {
    // Only the first campaign on the list is used. Without one, campaign stays null and the button
    // is never shown.
    auto open = table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::LOCATION_CAMPAIGN), false);
    if (open && !open.isEmpty()) campaign = open[0];
    if (!campaign) return;
    // Acceptance is kept under the base event where there is one, so campaigns with the same base
    // count as one for the player. With a baseEventId of 0 the campaign's own id is used.
    auto id = campaign->baseEventId > 0 ? campaign->baseEventId : campaign->id;
    auto known = table<UserEventMaster>().getEntityFromIdNull(userId(), id);
    isAccepted = known && known->value > 0;
}
void LocationCampaign::update() {
    auto now = serverTime();
    auto hub = TerminalSceneComponent::Instance();
    bool isLeaving = hub && hub->TerminalMap() && !hub->TerminalMap()->isAway(); // into a war
    // Both ends are exclusive: at the very second of startedAt or endedAt there is no button. The
    // test for campaign comes first because the later ones read its times.
    mLocationBtnRoot->isActive(campaign && !isAccepted && !isLeaving && campaign->startedAt < now &&
                               now < campaign->endedAt &&
                               TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Top);
}
void LocationCampaign::OnClickLocation() {
    // Taps during a running course are dropped. A second course would share isGoingOn and place
    // with the first and upset both.
    if (isLocationBusy) return;
    TerminalPramsManager::PlaySE_Decide();
    run(take(), "take");
}

// ---- what a tap leads to
Task LocationCampaign::tell(std::string title, std::string message) {
    co_await tellPlayer(title, message, {.canMaskTouchClose = true});
}
// Leaves the outcome in isGoingOn. Where the device asks for the permission itself, its answer is
// the one that counts; elsewhere consent is a key in the preferences.
Task LocationCampaign::agree() {
    using Permissions = AndroidPermissionManager;
    auto& kept = engine::Preferences::plain();
    bool isAsked = Permissions::EnabledRuntimePermission(); // by the device, too; else the terms are all there is
    isGoingOn = isAsked ? Permissions::CheckPermission(Permission) ||
                              Permissions::ShouldShowRequestPermissionRationale(Permission)
                        : kept.has(LOCATION_TOS_AGREED_KEY);
    if (isGoingOn) co_return;
    isGoingOn = co_await answer<bool>([=](auto tell) { ui().OpenLocationTermsOfUseDlg(tell, !isAsked); });
    ui().CloseLocationTermsOfUseDlg();
    if (!isGoingOn) co_return;
    if (isAsked) {
        // The device's answer replaces the one given to the terms, so agreeing to the terms and
        // then refusing the permission ends the course.
        isGoingOn = co_await answer<bool>([](auto tell) { engine::Device::get().askPermission(Permission, tell); });
    } else {
        // Kept only after a yes. A refusal leaves no trace, so the terms are shown again at the
        // next tap, while a yes is asked for once.
        kept.setInt(LOCATION_TOS_AGREED_KEY, 1);
        kept.save();
    }
}
Task LocationCampaign::decide() {
    auto row = table<EventLocationCampaignMaster>().getEntityFromId(campaign->id);
    auto info = row ? table<CampaignInfoMaster>().getEntityFromId(row->infoId) : nullptr;
    // Still true from agree at this point. Without the reset, the early return below would let
    // take go on to read the place for a campaign that has no information.
    isGoingOn = false;
    if (!info) {
        co_await tell(text("LOCATION_DLG_FAIL_TITLE"),
                      text("LOCATION_DLG_OUTOF_AREA_MESSAGE") + text("LOCATION_DLG_ADDITIONAL_WARN_MESSAGE"));
        co_return;
    }
    isGoingOn = co_await answer<bool>([&](auto tell) {
        ui().OpenCampaignInfoDialog(info, text("LOCATION_CAMPAIGN_INFO_DLG_CANCEL"),
                                    text("LOCATION_CAMPAIGN_INFO_DLG_DECIDE"), true, tell);
    });
    ui().CloseCampaignInfoDialg();
}
// Asks as often as he likes, when it only took too long or was switched off.
Task LocationCampaign::locate() {
    using State = GeoLocation::State;
    while (true) {
        auto [state, reading] = co_await answer<std::pair<State, GeoLocation::Reading>>([this](auto tell) {
            // The callback holds its own copy of tell, since the answer may arrive long after
            // GetLocation has returned.
            GeoLocation::GetLocation([tell](State state, auto& reading) { tell({state, reading}); }, *this);
        });
        place = reading;
        // Written anew for each attempt, so the plain returns further down all leave it false and
        // take stops there.
        isGoingOn = state == State::SUCEED;
        if (isGoingOn) co_return;
        bool isOff = state == State::DISABLED_BY_USER;
        // Any other failure is final: he is told so and not asked again. Only a time-out or a
        // switched-off setting leads to the question below.
        if (!isOff && state != State::TIME_OUT) {
            co_await tell(campaign->name,
                          text("LOCATION_DLG_OUTOF_AREA_MESSAGE") + text("LOCATION_DLG_ADDITIONAL_WARN_MESSAGE"));
            co_return;
        }
        // The beginning shared by the three text keys, to which TITLE, MESSAGE and DECIDE are
        // added. A time-out, for one, asks with LOCATION_DLG_TIMEOUT_TITLE.
        auto key = std::string(isOff ? "LOCATION_DLG_DEVICE_OPTION_RETRY_" : "LOCATION_DLG_TIMEOUT_");
        auto message = text(key + "MESSAGE") + (isOff ? "" : text("LOCATION_DLG_ADDITIONAL_WARN_MESSAGE"));
        bool isAgain = co_await askPlayer(text(key + "TITLE"), message,
                                          {.decide = text(key + "DECIDE"), .cancel = text("COMMON_CONFIRM_CLOSE")});
        if (!isAgain) co_return;
    }
}
Task LocationCampaign::take() {
    // Nothing else in this class clears isLocationBusy. The flag depends on this object, which
    // lives across every wait and ends with each of the early returns.
    HeldFlag busy(isLocationBusy);
    co_await agree();
    if (!isGoingOn) co_return;
    // Checked before the campaign is presented, so that he does not decide on something his device
    // cannot do at the moment.
    if (!engine::Device::get().isLocationEnabled()) {
        co_await tell(text("LOCATION_DLG_DEVICE_OPTION_TITLE"), text("LOCATION_DLG_DEVICE_OPTION_MESSAGE"));
        co_return;
    }
    co_await decide();
    if (isGoingOn) co_await locate();
    // Serves both steps: a no in decide skips locate and ends here, as does a place that was not
    // found.
    if (!isGoingOn) co_return;

    using Request = EventLocationRequest;
    auto reply = co_await answer<Reply>([&](auto tell) {
        NetworkManager::getRequest<Request>(tell)->beginRequest(campaign->id, {place.latitude, place.longitude,
                                                                               place.altitude, place.horizontalAccuracy,
                                                                               place.verticalAccuracy, place.at});
    });
    if (!reply) co_return; // he has been told why
    // This reply counts as a success but holds a bare word in place of gifts, so it must be caught
    // before the text is deserialized. isAccepted stays false and the button remains for another
    // try.
    if (reply.text() == "ngParse") {
        co_await tell(text("LOCATION_DLG_FAIL_TITLE"), text("LOCATION_DLG_FAIL_MESSAGE"));
        co_return;
    }
    // Set before the gift dialog opens and not after it closes, so the next update already hides
    // the button while he looks at his gifts.
    isAccepted = true;
    auto got = JsonManager::Deserialize<Request::LocationGift>(reply.text());
    bool isOpening = co_await answer<bool>([&](auto tell) {
        ui().OpenMultiGiftGetDialog(text("LOCATION_GIFT_DLG_TITLE"), text("LOCATION_GIFT_DLG_DETAIL"),
                                    text("LOCATION_GIFT_DLG_CANCEL"), text("LOCATION_GIFT_DLG_DECIDE"), got->gifts,
                                    BalanceConfig::LocationRewardDlgColumn, tell);
    });
    ui().CloseMultiGiftGetDialg();
    // Called after the dialog has been closed, whatever he chose. The callback is optional.
    if (onGifts) onGifts(isOpening);
}
}
