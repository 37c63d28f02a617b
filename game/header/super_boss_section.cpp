// Bosses that each player fights alone, in the event area.
#include "engine/view/panel.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_super_boss.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/map/war.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_event.h"

namespace game {

// Takes the result of the last fight out of the shared parameters, so it is shown once; of several
// entries the first counts. Since SetupSuperBoss calls this before its own checks, the result is
// gone even when that method returns early.
Ref<UserSuperBossEntity> TitleInfoControl::GetOldSuperBoss() {
    auto old = std::exchange(TerminalPramsManager::oldSuperBoss, {});
    return old && !old.isEmpty() ? old[0] : nullptr;
}

void TitleInfoControl::SetupSuperBoss(int32_t eventId, const EventDetail& detail) {
    superBossAnimeState = SuperBossAnimeState::NONE;
    auto old = GetOldSuperBoss();
    auto event = table<EventMaster>().getEntityFromId(eventId);
    auto war = table<WarMaster>().getEntityFromId(mWarId);
    bool isStoryOver = detail->IsTimeStatusRecord() && war && CondType::IsQuestClear(war->lastQuestId);
    auto now = serverTime();
    // Rows that exist already mean the bosses are set up. The end is exclusive: an event from 100
    // to 200 has bosses at 199 but none at 200.
    if (!mSuperBossStatusList.empty() || isStoryOver || !event || now < event->startedAt || now >= event->endedAt)
        return;

    auto& master = table<EventSuperBossMaster>();
    auto list = mCurrentBossesList ? mCurrentBossesList : master.GetCurrentListByEventId(eventId);
    mCurrentBossesList = {};
    std::vector<Ref<EventSuperBossEntity>> bosses;
    if (list) bosses = list.items();
    // The boss just fought may have dropped out of the current list; it is then added at the end
    // so that its damage can still be shown.
    bool isOldListed = !old || std::ranges::any_of(bosses, [&](auto& boss) { return boss->id == old->superBossId; });
    if (!isOldListed) {
        if (auto fought = master.getEntityFromId(eventId, old->superBossId)) bosses.push_back(fought);
    }

    float offset = detail->IsTimeStatusRecord() ? EVENT_TIME_STATUS_SUPERBOSS_OFFSET_Y : EVENT_SUPERBOSS_OFFSET_Y;
    // This counts panels, not rows, because the clicks below lead to panels: with A alive, B
    // cleared earlier and C alive, A gets 0, B none and C 1.
    int32_t added = 0;
    for (auto& boss : bosses) {
        Ptr<TitleInfoSuperBossStatusComponent> row;
        if (!boss->IsHidden()) {
            auto object =
                copyEventTemplate(EVENT_SUPER_BOSS_UI_STATUS, eventId, TITLE_INFO_EVENT_SUPER_BOSS_STATUS, bossGrid());
            row = object ? object->getBelow<TitleInfoSuperBossStatusComponent>() : nullptr;
            if (row) {
                row->Setup(boss, offset * float(added));
                mSuperBossStatusList.push_back(row);
            }
        }
        bool isOld = old && old->superBossId == boss->id;
        // A boss cleared earlier keeps its row but gets no panel; the one just beaten still needs
        // a panel for its last damage.
        if (boss->IsCleard() && !isOld) continue;

        auto object =
            copyEventTemplate(EVENT_SUPER_BOSS_UI_PREFAB, eventId, TITLE_INFO_EVENT_SUPER_BOSS_PREFAB, alphaRoot());
        auto panel = object ? object->getBelow<TitleInfoSuperBossComponent>() : nullptr;
        if (!panel) continue;
        panel->IsShowClearEvent = isOld;
        panel->Setup(boss);
        panel->gameObject().isActive(false);
        if (row) row->SetClickCallBack(whileAlive([this, added] { SetEventGroupIdx(added); }));
        if (isOld) {
            Callback onClear;
            if (boss->IsCleard() && row) {
                row->SetClearAnim();
                onClear = row->whileAlive([row] { row->StartClearAnim(); });
            }
            panel->SetDamageAnimation(old->damage, onClear);
            // The size before push_back is the index the panel is about to get: 2 when two groups
            // are already there.
            mBossAnimIdx = int32_t(mEventInfoGroups.size());
        }
        mEventInfoGroups.push_back(panel);
        ++added;
    }
    if (!mSuperBossStatusList.empty() && mBossStatusGrid) {
        auto& first = *mSuperBossStatusList[0];
        mBossStatusGrid->gameObject().localPosition(detail->IsTimeStatusRecord() ? first.GetBossGridPosition()
                                                                                 : BOSS_GRID_DEFAULT_POS);
        setBackBtnDepth(first.GetBackBtnDepth());
        layOutBossGrid(first.GetIconSprite()->size().y);
    }
}

void TitleInfoControl::CheckeSetupSuperBossHpAnim() {
    if (mBossAnimIdx < 0) return;
    SetDispEventInfoGroup(mBossAnimIdx);
    // The turns of the event area are paused, or it could fade to another group while the damage
    // is still to be shown.
    mIsPauseEventAlphaAnim = true;
}

void TitleInfoControl::CheckSuperBossHpAnim(Callback callback) {
    bool isInList = mBossAnimIdx >= 0 && mBossAnimIdx < int32_t(mEventInfoGroups.size());
    Ptr<TitleInfoSuperBossComponent> panel =
        isInList ? dynamic_cast<TitleInfoSuperBossComponent*>(mEventInfoGroups[size_t(mBossAnimIdx)].get()) : nullptr;
    // Without a panel the callbacks still run and the pause is lifted, so whatever waits for the
    // animation goes on.
    if (!panel) {
        Call(callback);
        ExecAdditionalCallbackforBossAnim();
        return ClearMssionNotifyPause();
    }
    SetTouchEnable(false);
    superBossAnimeState = SuperBossAnimeState::PLAY;
    auto effects = ShownMap::effects();
    panel->StartDamageAnimation(effects ? effects : EventRaidAssetData, whileAlive([this, panel, callback] {
                                    superBossAnimeState = SuperBossAnimeState::END;
                                    if (panel) panel->IsShowClearEvent = false;
                                    endBossAnimation(panel && !panel->IsAlive(), callback);
                                }));
}

void TitleInfoControl::SetAdditionalCallbackforBossAnim(Callback callback) {
    // An animation is still to come if an index is set or a result has not yet been taken by
    // SetupSuperBoss; then the callback is kept, otherwise it runs now.
    if (mBossAnimIdx < 0 && (!TerminalPramsManager::oldSuperBoss || TerminalPramsManager::oldSuperBoss.isEmpty()))
        return Call(callback);
    mAdditionalCallbackOnBossAnim = std::move(callback);
}
}
