// What a battle did to a raid's bosses, played in the header one after the other.
#include "engine/core/log.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_raid_boss.h"
#include "game/header/title_info_event_raid_status.h"
#include "game/mission/mission_notify_manager.h"
#include "game/net/requests/raid_auto_update_request.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/base_dialog.h"
#include "game/userdata/conditions/cond_type.h"

namespace game {
// Gives null for an empty entry as well as for a panel of another kind, so callers need one test
// for both.
static TitleInfoEventRaidBossComponent* bossOf(const Ptr<TitleInfoEventInfoComponent>& group) {
    return dynamic_cast<TitleInfoEventRaidBossComponent*>(group.get());
}

void TitleInfoControl::ClearMssionNotifyPause() { MissionNotifyManager::Instance().CancelPause(); }
void TitleInfoControl::ExecAdditionalCallbackforBossAnim() { callOnce(mAdditionalCallbackOnBossAnim); }
void TitleInfoControl::SetAdditionalCallbackForEventRaidBossAnim(Callback callback) {
    // A negative index means no boss animation is waiting, so the callback runs now. Otherwise it
    // is stored, replacing any stored before, until the animation ends or turns out to be
    // impossible.
    if (mBossAnimIdx < 0) return Call(callback);
    mAdditionalCallbackOnBossAnim = std::move(callback);
}

// The panel of a boss that is gone leaves the turns.
void TitleInfoControl::endBossAnimation(bool isGone, const Callback& callback) {
    // Ends the pause that SetJumbleRaidDamageAnimation began, and the turns take the present
    // moment as their old time.
    mIsPauseEventAlphaAnim = false;
    mEventAlphaAnimTimeOld = world().clock.realTime;
    // The index was set before the animation ran, so it is checked against the list as it is now.
    if (isGone && mBossAnimIdx >= 0 && mBossAnimIdx < int32_t(mEventInfoGroups.size())) {
        // The entry is copied first, because erase destroys the one in the list and removeObject
        // still needs it.
        auto gone = mEventInfoGroups[size_t(mBossAnimIdx)];
        // The index steps back so that the following panel comes next. If the panel at 2 goes, the
        // index becomes 1 and the former panel 3 moves to 2. If the panel at 0 goes, it becomes -1
        // and the next is 0.
        mEventInfoGroupIdx = mBossAnimIdx - 1;
        mEventInfoGroups.erase(mEventInfoGroups.begin() + mBossAnimIdx);
        removeObject(gone);
        SetDispEventInfoGroup(-1);
        if (mEventAlphaAnimRoot) mEventAlphaAnimRoot->alpha(0); // the next one fades in, also when it is alone
        mEventAlphaAnimTgt = 1;
        alphaAnimForceDisp = alphaAnimForceNextCheck = true;
    }
    // The index and touch must be reset before the callback. PlayEventRaidDefeatedEffect may start
    // the next boss from inside it, which sets a new index and turns touch off, and a later reset
    // would wipe out both.
    mBossAnimIdx = -1;
    SetTouchEnable(true);
    Call(callback);
    ExecAdditionalCallbackforBossAnim();
    ClearMssionNotifyPause();
}

// Plays the animation prepared for the panel at mBossAnimIdx. Setup or
// SetJumbleRaidDamageAnimation has to choose that index beforehand.
void TitleInfoControl::CheckEventRaidBossHpAnim(Callback callback) {
    bool isInList = mBossAnimIdx >= 0 && mBossAnimIdx < int32_t(mEventInfoGroups.size());
    Ptr<TitleInfoEventRaidBossComponent> panel = isInList ? bossOf(mEventInfoGroups[size_t(mBossAnimIdx)]) : nullptr;
    // When there is nothing to play, the callbacks still run and the mission news is released, so
    // callers can go on as after an animation.
    if (!panel || !panel->IsDispPossible()) {
        Call(callback);
        ExecAdditionalCallbackforBossAnim();
        return ClearMssionNotifyPause();
    }
    SetTouchEnable(false);
    ShownMap::isCheckingExpiration(false);
    // The shown map's own effects come first, and the event's raid assets serve when it has none.
    auto effects = ShownMap::effects();
    auto pause = std::make_shared<MissionNotifyPause>(); // news would lie over the boss
    // The lambda captures pause without using it, which keeps the pause alive until the
    // animation's callback is released.
    panel->StartDamageAnimation(effects ? effects : EventRaidAssetData,
                                whileAlive([this, panel, pause, callback = std::move(callback)] {
                                    RaidAutoUpdateRequest::UpdateAccessTime();
                                    ShownMap::isCheckingExpiration(true);
                                    // The panel may have disappeared during the animation. It then
                                    // counts as not gone, and no entry is removed from the list on
                                    // its behalf.
                                    endBossAnimation(panel && panel->IsClear(), callback);
                                }));
}

// ---- bosses that other players beat meanwhile
static Ref<EventRaidEntity> justBeaten(int32_t eventId) {
    auto raids = table<EventRaidMaster>().GetEventRaidEntityArrayFromEventId(eventId);
    // Returns the first raid in table order that has started, is dead, counts as just defeated and
    // hasn't been told yet. Null ends the chain in PlayEventRaidDefeatedEffect.
    for (size_t i = 0; raids && i < raids.size(); ++i) {
        auto& raid = raids[i];
        if (serverTime() >= raid->startedAt && CondType::IsOpen(CondType::Kind::RAID_DEAD, eventId, raid->day) &&
            raid->IsJustDefeated() && !TerminalPramsManager::IsPlayedEventRaidDefeatedEffect(eventId, raid->day))
            return raid;
    }
    return nullptr;
}

// For raids with groups this calls itself once per beaten boss. With two to tell and isReset true,
// the first pass plays one, the second plays the other, and the third finds none and finishes.
void TitleInfoControl::PlayEventRaidDefeatedEffect(int32_t eventId, bool isReset, Callback callback) {
    if (table<EventRaidMaster>().GetRaidGorupMax(eventId) > 0) {
        if (auto raid = justBeaten(eventId)) { // each pass marks one as told
            mIsPlayedJumbleRaidDefeatedEffect = true;
            // A boss already chosen during setup is played before any other. The next pass gets
            // isReset as true, so it can't take this path again.
            bool isArmed = !isReset && mBossAnimIdx >= 0;
            if (!isArmed && !SetJumbleRaidDamageAnimation(raid, {})) return Call(callback);
            return CheckEventRaidBossHpAnim(whileAlive([=, this] {
                // The chain goes on if the raid was marked as played, or after the armed pass.
                // Without this test a raid that can't be marked would be found again endlessly.
                if (TerminalPramsManager::IsPlayedEventRaidDefeatedEffect(eventId, raid->day) || isArmed)
                    PlayEventRaidDefeatedEffect(eventId, isReset || isArmed, callback);
                else
                    Call(callback); // it couldn't be shown
            }));
        }
        // The flag is read and cleared together, so a chain that told several bosses asks for one
        // request at its end.
        if (std::exchange(mIsPlayedJumbleRaidDefeatedEffect, false))
            TerminalPramsManager::IsjumbleRaidHomeTopRequest = true;
        if (mBossAnimIdx < 0)
            Call(callback);
        else
            CheckEventRaidBossHpAnim(callback);
        if (isReset) onChangedEventGroup = whileAlive([this] { UpdateJumbleRaidUi(); });
        return;
    }
    // Raids without groups have no chain: unless a reset is asked for, the waiting animation is
    // simply played.
    if (!isReset) return CheckEventRaidBossHpAnim(std::move(callback));
    auto redraw = whileAlive([this, callback] {
        for (auto& group : mEventInfoGroups) {
            if (auto boss = bossOf(group))
                boss->SetDisp();
            else if (group)
                group->UpdateDisp(); // the seven nights have a panel of their own
        }
        Call(callback);
    });
    // While panels take turns, the redraw and the callback inside it wait for the next change.
    // Otherwise both happen now.
    if (IsEventInfoGroups())
        onChangedEventGroup = redraw; // as they change anyway
    else
        redraw();
}

// Prepares the animation and turns to the boss's panel, while CheckEventRaidBossHpAnim starts it.
// Without both a panel and a row it returns false and changes nothing.
bool TitleInfoControl::SetJumbleRaidDamageAnimation(const Ref<EventRaidEntity>& raid, Callback onClear) {
    auto panelAt = std::ranges::find_if(mEventInfoGroups, [&](auto& group) {
        auto boss = bossOf(group);
        return boss && boss->IsTargetRaid(raid->eventId, raid->day);
    });
    auto rowAt = std::ranges::find_if(mRaidStatusList,
                                      [&](auto& row) { return row && row->IsTargetRaid(raid->eventId, raid->day); });
    if (panelAt == mEventInfoGroups.end() || rowAt == mRaidStatusList.end()) return false;
    Ptr<TitleInfoEventRaidBossComponent> panel = bossOf(*panelAt);
    auto row = *rowAt;
    // The distance from the start is the panel's place, so the third panel gives 2. The turns are
    // paused next, to keep that panel in view.
    mBossAnimIdx = int32_t(panelAt - mEventInfoGroups.begin());
    mIsPauseEventAlphaAnim = true;
    SetDispEventInfoGroup(mBossAnimIdx);
    panel->SetDamageAnimation(whileAlive([=, this] {
        // This starts the row's clear animation and returns, so onClear runs without waiting for
        // that animation to end.
        advanceSubGroup(raid, panel, row);
        Call(onClear);
    }));
    return true;
}

// The next boss takes the place of the fallen one; after the last the rows below move up.
void TitleInfoControl::advanceSubGroup(const Ref<EventRaidEntity>& raid, Ptr<TitleInfoEventRaidBossComponent> panel,
                                       Ptr<TitleInfoEventRaidStatusComponent> row) {
    if (!row) return;
    row->StartClearAnim(whileAlive([=, this]() mutable {
        // If the sub-group has another boss, the panel is set up for it and the list of rows stays
        // as it is.
        if (auto next = table<EventRaidMaster>().GetNextSubGroupEntity(raid)) {
            if (panel) panel->Setup(next->eventId, mWarId, next->day, true, false);
            return;
        }
        // The row is looked up after its animation, since the list may have changed while it
        // played.
        auto at = std::ranges::find(mRaidStatusList, row);
        if (at == mRaidStatusList.end()) return;
        // Erase returns the entry after the removed one. Of rows A, B, C and D, losing B leaves
        // this at C, so C and D move up and A stays.
        at = mRaidStatusList.erase(at);
        removeObject(row);
        for (; at != mRaidStatusList.end(); ++at) (*at)->MoveUp((*at)->getIconSprite()->size().y);
    }));
}

void TitleInfoControl::UpdateJumbleRaidUi() {
    for (auto& group : mEventInfoGroups) {
        if (auto boss = bossOf(group)) boss->SetDisp();
    }
    for (auto& row : mRaidStatusList) {
        if (row) row->UpdateDisp();
    }
}

// Sends the rows out once the death quest of each raid is cleared. SetupNormalRaid calls it after
// the beaten row's clear animation, so that the animation can be seen first. Without a list of
// raids nothing happens.
void TitleInfoControl::CheckAllRaidBossClear(int32_t eventId) {
    auto& master = table<EventRaidMaster>();
    auto raids = master.GetEventRaidEntityArrayFromEventId(eventId);
    bool isAll =
        raids && std::ranges::all_of(raids, [&](auto& raid) {
            return clsQuestCheck::Instance().IsQuestClear(master.GetRaidDeadQuestId(eventId, raid->day), false);
        });
    if (!isAll) return;
    for (auto& row : mRaidStatusList) {
        if (row) row->FrameOut();
    }
}
}
