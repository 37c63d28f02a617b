// Panels of the event area that share one place: each is shown for some seconds, then the next one fades in.
#include "engine/view/label.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_raid.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
// While one of these windows is open no new turn begins, as the player wouldn't see the panel
// change.
static bool isCovered() {
    auto ui = CommonUI::Instance();
    return ui && (ui->IsActive_UserPresentBoxWindow() || ui->IsActive_MasterMission());
}

void TitleInfoControl::InitEventAlphaAnim() {
    if (!mEventRoot) return;
    SetDispEventInfoGroup(0);
    mEventAlphaAnimTgt = 1;
    if (mEventAlphaAnimRoot) mEventAlphaAnimRoot->alpha(1);
    mEventAlphaAnimTimeOld = world().clock.realTime;
    if (!IsReprintLastWarRaid(GetActiveEventId())) CheckeSetupSuperBossHpAnim();
}

void TitleInfoControl::UpdateEventAlphaAnim() {
    if (!mEventRoot || !mEventAlphaAnimRoot || (!IsEventInfoGroups() && !alphaAnimForceDisp)) return;
    auto now = world().clock.realTime;
    // The target is read before the lines below may set it to 0, so a fade begins one frame after
    // its time has come.
    float alpha = mEventAlphaAnimRoot->alpha(), target = mEventAlphaAnimTgt;
    // A pause or a covering window doesn't stop the clock: if the interval has passed meanwhile,
    // the fade starts as soon as they end.
    if (!mIsPauseEventAlphaAnim && !isCovered() && now - mEventAlphaAnimTimeOld >= EVENT_ALPHA_ANIM_TIME_INTERVAL) {
        mEventAlphaAnimTgt = 0;
        mEventAlphaAnimTimeOld = now;
    }
    // Each frame covers a fixed share of the way that is left, so the fade slows down towards its
    // end.
    alpha += (target - alpha) * EVENT_ALPHA_ANIM_SPD_RATE;
    // The last bit would take long, so 0.01 counts as gone. The panels are exchanged only here,
    // while nothing can be seen, and the new one starts from 0.
    if (alpha <= 0.01f && mEventAlphaAnimTgt <= 0) {
        mEventAlphaAnimTgt = 1;
        mEventAlphaAnimTimeOld = now;
        NextDispEventInfoGroup();
        callOnce(onChangedEventGroup);
        alphaAnimForceNextCheck = alphaAnimForceDisp;
        alpha = 0;
    }
    mEventAlphaAnimRoot->alpha(alpha);
    // A forced turn ends only when the exchange has happened and the new panel is fully visible;
    // an alpha of 1 before the fade doesn't count.
    if (alpha >= 1 && alphaAnimForceDisp && alphaAnimForceNextCheck)
        alphaAnimForceDisp = alphaAnimForceNextCheck = false;
}

void TitleInfoControl::SetNextEventInfoGroupIndex() {
    if (++mEventInfoGroupIdx >= int32_t(mEventInfoGroups.size())) mEventInfoGroupIdx = 0;
}

void TitleInfoControl::SetDispEventInfoGroup(int32_t idx) {
    // Groups whose object is gone drop out first. The index may then be past the end, which the
    // min below corrects.
    std::erase_if(mEventInfoGroups, [](auto& group) { return !group; });
    if (mEventInfoGroups.empty()) return;
    bool isReprint = IsReprintLastWarRaid(GetActiveEventId()), isAnyPossible = false;
    for (auto& group : mEventInfoGroups) {
        // In a reprint the raid boss panel stays as it is, outside the turns; the index steps over
        // it further down.
        if (!isReprint || !group->IsEventRaidBoss()) group->gameObject().isActive(false);
        isAnyPossible = isAnyPossible || group->IsDispPossible();
    }

    // A negative `idx` means the one after the present. With three groups and the index at 2, -1
    // leads to 3, which wraps to 0, while an `idx` of 5 is cut to 2.
    mEventInfoGroupIdx = std::min(idx < 0 ? mEventInfoGroupIdx : idx, int32_t(mEventInfoGroups.size()) - 1);
    if (idx < 0) SetNextEventInfoGroupIndex();
    auto shown = [this] { return mEventInfoGroups[size_t(mEventInfoGroupIdx)].get(); };
    if (isReprint && shown()->IsEventRaidBoss()) SetNextEventInfoGroupIndex();
    // Looks on for a panel that has something to show, at most once around; if none has, all but a
    // reprint's raid boss stay hidden.
    for (size_t tries = 0; isAnyPossible && !shown()->IsDispPossible() && tries < mEventInfoGroups.size(); ++tries)
        SetNextEventInfoGroupIndex();

    if (defeatCntAlphaAnimChangeBtn) defeatCntAlphaAnimChangeBtn->isActive(IsEventInfoGroups() && shown()->isMovedPos);
    if (alphaAnimChangeBtn) alphaAnimChangeBtn->isActive(IsEventInfoGroups() && !shown()->isMovedPos);
    if (shown()->IsDispPossible()) shown()->gameObject().isActive(true);
}

void TitleInfoControl::SetEventGroupIdx(int32_t idx) {
    if (idx == mEventInfoGroupIdx) return;
    auto count = int32_t(mEventInfoGroups.size());
    // Set to the one before the wanted panel, because the fade that follows moves on by one. With
    // three groups, 0 gives 2, from where the next step wraps back to 0.
    mEventInfoGroupIdx = idx - 1 >= count ? 0 : idx - 1 < 0 ? count - 1 : idx - 1;
    OnClickEventAlphaAnimChangeBtn();
}

void TitleInfoControl::OnClickEventAlphaAnimChangeBtn() {
    // While a panel is already fading out, further clicks are ignored, sound included.
    if (!IsEventInfoGroups() || !alphaRoot() || !alphaRoot()->isActive() || mEventAlphaAnimTgt <= 0) return;
    mEventAlphaAnimTgt = 0;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
}
void TitleInfoControl::OnPressEventAlphaAnimChangeBtn() {
    // A press that is reported in the same frame as a release would leave the turns paused with no
    // release to come, so it doesn't count.
    if (world().clock.frame != mOnReleaseEventAlphaAnimFrameCount) mIsPauseEventAlphaAnim = true;
}
void TitleInfoControl::OnReleaseEventAlphaAnimChangeBtn() {
    mOnReleaseEventAlphaAnimFrameCount = world().clock.frame;
    mIsPauseEventAlphaAnim = false;
}

// ---- how long a raid lasts
void TitleInfoControl::SetInfoTextDisp(int32_t eventId) {
    // Zero makes the next InfoTextUpdate write the text at once instead of waiting for the
    // interval.
    infoTextDispOldTime = 0;
    if (!infoText) return;
    auto detail = eventId < 1 || IsReprintLastWarRaid(eventId) ? nullptr : eventDetailOf(eventId);
    infoText->gameObject().isActive(detail && detail->isRaidDefeatCount() &&
                                    table<EventRaidMaster>().GetRaidGorupMax(eventId) == 0);
}

void TitleInfoControl::InfoTextUpdate() {
    if (!infoText || !infoText->gameObject().isActive()) return;
    auto now = serverTime();
    if (!mRaidStatusList.empty() && mEvScreenKind == ScreenFlag::EVENT_MAP &&
        now - infoTextDispOldTime >= TIME_UPDATE_ITVL_SEC) {
        // The time left runs to the latest end among all raids of the event, whatever their order
        // in the table.
        int64_t end = 0;
        for (auto& raid : table<EventRaidMaster>().GetEventRaidEntityArrayFromEventId(GetActiveEventId()))
            end = std::max(end, raid->endedAt);
        infoText->effectColour(Colour(0, 0, 0, 1));
        // In the last second and after the end the text keeps what it said last.
        if (end - now >= 1)
            infoText->text(LocalizationManager::Format("EVENT_INFO_TXT", LocalizationManager::GetRestTime2(end)));
        infoTextDispOldTime = now;
    }
    // Runs on each call, outside the interval, so the text follows the map at once. Only the label
    // is switched: an inactive object would end this method at its first line and never come back.
    infoText->isEnabled(ShownMap::isFree());
}
}
