// Towers in the event area, and what conquered quests brought.
#include "engine/view/grid.h"
#include "game/header/event_conquest.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_tower.h"
#include "game/header/title_info_event_tower_reward.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/parts/asset_textures.h"

namespace game {

void TitleInfoControl::SetEventItemInfo(bool isDisp) {
    for (auto root : {mEventRoot.get(), towerRoot.get()}) {
        if (root) root->isActive(isDisp);
    }
}
// The callback is run even when there is no tower, so a chain of steps that waits for it goes on.
void TitleInfoControl::EventTowerOpen(Callback callback) {
    if (mTitleInfoEventTower)
        mTitleInfoEventTower->Open(std::move(callback));
    else
        Call(callback);
}
// The roots are shown before the grid is looked for, so they appear without one too. The grid's
// place has the event root's own offset taken off: with the root at x 30, the grid's x is 30 less
// than that of BOSS_GRID_TOWER_POS, and under that root the two cancel out.
void TitleInfoControl::placeBesideTower() {
    SetEventItemInfo(true);
    if (!mBossStatusGrid) return;
    auto offset = mEventRoot ? mEventRoot->localPosition() : Vec3();
    mBossStatusGrid->gameObject().isActive(true);
    mBossStatusGrid->gameObject().localPosition(BOSS_GRID_TOWER_POS - offset);
}

// Loads the templates, copies the tower from them if there is none yet, loads the effects, then
// runs the callback. The copy may fail, so callers have to test mTitleInfoEventTower again in
// their callback. detail must not be null, since its event id is read at once.
void TitleInfoControl::withTower(const EventDetail& detail, bool isPlaced, Callback callback) {
    loadInfoAssetData(
        [=, this](int32_t) {
            // The copy is made once and kept. With a tower already there, neither its
            // eventDetailEntity nor the grid is touched here, so isPlaced counts just when the
            // copy is made.
            if (!mTitleInfoEventTower) {
                auto parent = towerRoot ? towerRoot.get() : mEventRoot.get();
                mTitleInfoEventTower =
                    copyOf<TitleInfoEventTower>(TitleInfoAssetData, "TitleInfoEventTowerPrefab", parent);
                if (mTitleInfoEventTower) mTitleInfoEventTower->eventDetailEntity = detail;
                if (mTitleInfoEventTower && isPlaced) placeBesideTower();
            }
            loadOnce(mEventTowerEffectAssetData, EVENT_TOWER_EFFECT_PATH, *this, callback);
        },
        detail->eventId);
}

void TitleInfoControl::SetupEventTower(const EventDetail& detail, bool isTerminal) {
    // The order of the tests keeps a null detail from being read. On the terminal, the tower of an
    // event other than the map's is hidden, not removed, so a later call finds it again.
    if (!detail || !detail->isTower() || (isTerminal && detail->eventId != mWarEventId)) {
        ClearEventBgTexture(); // he may have gone on before it had faded
        if (mTitleInfoEventTower) mTitleInfoEventTower->gameObject().isActive(false);
        return;
    }
    mIsEventTowerOpen = true;
    if (mTitleInfoEventTower) SetEventItemInfo(true);
    withTower(detail, !isTerminal, whileAlive([this] { EventTowerOpen({}); }));
}
void TitleInfoControl::SetupEventTowerEventRewardScene(int32_t eventId) {
    SetupEventTower(eventDetailOf(eventId), false);
}

void TitleInfoControl::InitEventTowerDisp(const EventDetail& detail, Callback callback) {
    withTower(detail, false, whileAlive([=, this] {
                  InitEventBgTexture(detail->eventId);
                  if (detail->eventId == mWarEventId) return EventTowerOpen(callback);
                  if (mTitleInfoEventTower) mTitleInfoEventTower->gameObject().isActive(false); // another map is shown
                  Call(callback);
              }));
}
void TitleInfoControl::InitEventBgTexture(int32_t eventId) {
    // Hidden first, so that the return below, or a picture id of 0, leaves no old picture on show.
    // towerId is tested before IsOpenedNextTower gets it.
    if (mEventBgTexture) mEventBgTexture->gameObject().isActive(false);
    auto towerId = TitleInfoEventTower::lastTower(eventId);
    if (TerminalPramsManager::DispState != TerminalPramsManager::eDispState::Vorsa || towerId <= 0 ||
        !mTitleInfoEventTower || !TitleInfoEventTower::IsOpenedNextTower(eventId, towerId))
        return;
    if (auto picture = GetEventTowerBackGroundId(eventId, towerId); picture > 0) SetupEventBgTexture(picture);
}

void TitleInfoControl::EventTowerStart(const EventDetail& detail, Callback callback) {
    if (detail->eventId != mWarEventId) {
        if (mTitleInfoEventTower) mTitleInfoEventTower->gameObject().isActive(false);
        return Call(callback);
    }
    mIsEventTowerOpen = true;
    SetTouchEnable(false);
    // Touches are off until end runs, so every path in this callback must reach it. busy is
    // captured to live as long as this callback; end does not use it and so does not hold on to
    // it.
    withTower(detail, true, whileAlive([=, this, busy = BusySign(ConnectMark::Mode::LOAD)] {
                  auto end = whileAlive([=, this] {
                      SetTouchEnable(true);
                      Call(callback);
                  });
                  if (!mTitleInfoEventTower) return end();
                  run(StartEventBgTextureFadeOut());
                  mTitleInfoEventTower->Open(end, mEventTowerEffectAssetData);
              }));
}

// ---- the reward of a floor
void TitleInfoControl::EventTowerRewardOpen(GameObject* parent, Callback callback) {
    if (!TerminalPramsManager::eventTowerReward) return Call(callback);
    auto open = whileAlive([this, parent = Ptr(parent), callback] {
        // Read again, because the load may finish after another call has cleared it.
        auto reward = TerminalPramsManager::eventTowerReward;
        if (!mTitleInfoEventTowerReward && reward) {
            auto detail = eventDetailOf(reward->eventId);
            auto name = detail ? detail->GetFloorRewardTemplateName() : std::nullopt;
            mTitleInfoEventTowerReward = copyOf<TitleInfoEventTowerReward>(
                mEventTowerEffectAssetData, name.value_or(EVENT_TOWER_EFFECT_PREFAB), parent);
        }
        if (mTitleInfoEventTowerReward)
            mTitleInfoEventTowerReward->Open(callback, mEventTowerEffectAssetData);
        else
            Call(callback);
        // Cleared on both branches, so a second call finds nothing and goes straight to its
        // callback.
        TerminalPramsManager::eventTowerReward = nullptr;
        TerminalPramsManager::resultEventTowerRewardInfo = {};
    });
    loadOnce(mEventTowerEffectAssetData, EVENT_TOWER_EFFECT_PATH, *this, open);
}

// ---- conquests
static bool hasConquest(int32_t EventConquestInfo::* number) {
    // The caller picks the field to look at, rewardNum or productAdd. One entry above 0 is enough:
    // 0, 0, 3 gives true, 0, 0 gives false, and a missing list gives false too.
    auto& infos = TerminalPramsManager::eventConquestInfos;
    return infos && std::ranges::any_of(infos, [&](auto& info) { return (*info).*number > 0; });
}

void TitleInfoControl::EventConquestRewardOpen(GameObject* parent, Callback callback) {
    if (!hasConquest(&EventConquestInfo::rewardNum)) return Call(callback);
    loadInfoAssetData(
        [this, parent = Ptr(parent), callback](int32_t) {
            // A reference to the member, so that the copy made below is kept in it and opened
            // again next time.
            auto& window = eventInfoConquestGetComponent;
            if (!window)
                window = copyOf<EventInfoConquestGetComponent>(TitleInfoAssetData, "TitleInfoEventConquestGetPrefab",
                                                               parent);
            if (window)
                window->Open(callback);
            else
                Call(callback);
        },
        0);
}
void TitleInfoControl::EventProductivityGrowthDialogOpen(GameObject* parent, Callback callback) {
    if (!hasConquest(&EventConquestInfo::productAdd)) return Call(callback);
    loadInfoAssetData(
        [this, parent = Ptr(parent), callback](int32_t) {
            // A failed copy leaves the member null: the callback still runs, and the next call
            // tries the copy once more.
            auto& dialog = eventInfoProductivityGrowthDialog;
            if (!dialog)
                dialog = copyOf<EventInfoProductivityGrowthDialog>(TitleInfoAssetData,
                                                                   "TitleInfoProductivityGrowthDialogPrefab", parent);
            if (dialog)
                dialog->Open(callback);
            else
                Call(callback);
        },
        0);
}
}
