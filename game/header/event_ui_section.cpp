// The elements that an event's tables add to the header, and the picture behind the event area.
#include "engine/scene/tween.h"
#include "game/assets/atlas_manager.h"
#include "game/header/event_help.h"
#include "game/header/title_info_control.h"
#include "game/header/title_info_event_ui.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/masterdata/tables/event/event_ui.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/map/war_add.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/ui/parts/asset_textures.h"

namespace game {
using Area = EventUiEntity::DispAreaType;
using ValueType = EventInfoUIBase::ValueType;

// Both references are read without a check, so neither may be null. Rows with one id but different
// priorities count as different rows.
static bool isSame(const Ref<EventUiEntity>& a, const Ref<EventUiEntity>& b) {
    return a->id == b->id && a->priority == b->priority;
}
static bool holds(const std::vector<Ref<EventUiEntity>>& rows, const Ref<EventUiEntity>& row) {
    return std::ranges::any_of(rows, [&](auto& each) { return isSame(each, row); });
}

// The tree below the root is searched anew at each call, so panels need no registration when
// LoadEventUI makes them. Without a root the list is empty, which callers treat like having no
// panels.
std::vector<TitleInfoEventUIComponent*> TitleInfoControl::eventUIs() const {
    return eventUIRoot ? eventUIRoot->allBelow<TitleInfoEventUIComponent>() : std::vector<TitleInfoEventUIComponent*>();
}

// Keeps the present panels when they already match the table, or else removes them and builds new
// ones through CreateEventUI and LoadEventUI. The callback also runs on the paths that build
// nothing.
void TitleInfoControl::SetUpEventUIDisp(int32_t eventId, bool isMap, bool isEventReward, Callback callback) {
    int32_t warId = ShownMap::warId(), mapId = warId ? ShownMap::mapId() : 0;
    auto& table = game::table<EventUiMaster>();
    auto wanted = table.getDispList(eventId, warId, mapId);
    bool isHub = mEvScreenKind == ScreenFlag::TERMINAL;
    bool isTop = isHub && TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Top;
    bool isVorsa = isHub && TerminalPramsManager::DispState == TerminalPramsManager::eDispState::Vorsa;

    EventUiRows existing, kept;
    for (auto panel : eventUIs()) {
        if (panel->eventUIEntity) existing.push_back(panel->eventUIEntity);
    }
    if (!existing.empty()) {
        // Equal size plus "each wanted row exists" stands for equal sets, whatever the order. With
        // A and B present, wanting A and C passes the size test but fails on C, so the panels are
        // rebuilt.
        bool isMatching = existing.size() == wanted.size() &&
                          std::ranges::all_of(wanted, [&](auto& row) { return holds(existing, row); });
        // Matching panels are reused just for the event reward screen. They get their values
        // again, because the event's numbers may have changed while the rows stayed the same.
        if (isMatching && isEventReward) {
            for (auto panel : eventUIs()) OnEventUICreate(*panel, eventId);
            eventUIRoot->isActive(!isTop);
            return Call(callback);
        }
        for (auto panel : eventUIs()) {
            // The gate's panels survive at the top of the terminal, and their rows are remembered
            // in kept so that they aren't made a second time below.
            if (isTop && panel->eventUIEntity && panel->eventUIEntity->IsDispArea(Area::VORSA_GATE)) {
                kept.push_back(panel->eventUIEntity);
                continue;
            }
            panel->eventUIEntity = nullptr; // it no longer counts
            destroy(&panel->gameObject());
        }
    }

    bool isGatePending = isTop && !mEventEndTimeInfs.empty();
    if (isGatePending) { // those at the gate are made before the player goes there
        // Rows whose panels were kept must leave the list, or LoadEventUI would make a second
        // panel for them.
        std::erase_if(wanted, [&](auto& row) { return holds(kept, row); });
        for (auto& info : mEventEndTimeInfs) {
            for (auto& row : table.getDispList(info.event_id, warId, mapId)) {
                // Two running events can yield the same row. The first adds it to wanted, and the
                // second then finds it there and skips it.
                if (row->IsDispArea(Area::VORSA_GATE) && !holds(kept, row) && !holds(wanted, row))
                    wanted.push_back(row);
            }
        }
    }
    bool isNeeded = isMap || isEventReward || isVorsa;
    // At the top of the terminal the root stays hidden even when panels are needed. Panels for the
    // gate can therefore be loaded below without being seen.
    if (eventUIRoot) eventUIRoot->isActive(isNeeded && !isTop);
    if (!isNeeded && !isGatePending) {
        SetTouchEnable(true);
        return Call(callback);
    }
    // Touch stays off during the load. CreateEventUI and LoadEventUI turn it on again where they
    // finish, so a new early exit in them has to do so too.
    SetTouchEnable(false);
    // The lambda copies wanted and the flags, since the load may end after this function has
    // returned.
    AtlasManager::LoadEventUI(whileAlive([=, this, callback = std::move(callback)] {
        CreateEventUI(eventId, wanted, isMap, isEventReward, isVorsa, callback);
    }));
}

void TitleInfoControl::CreateEventUI(int32_t eventId, EventUiRows rows, bool isMap, bool isEventReward, bool isVorsa,
                                     Callback callback) {
    if (rows.empty() || !eventUIRoot) {
        SetTouchEnable(true);
        return Call(callback);
    }
    loadInfoAssetData(
        [=, this](int32_t) {
            // A missing prefab and a task that didn't start both fall through to the last two
            // lines. Once the task runs, it restores touch and calls back itself, so the return
            // prevents a second call.
            auto seed = GetPrefabFromInfoAsset("TitleInfoEventUIPrefab");
            // A hidden header starts no task: then they are made when it is shown anew.
            if (seed && run(LoadEventUI(eventId, seed, rows, isMap, isEventReward, isVorsa, callback))) return;
            SetTouchEnable(true);
            Call(callback);
        },
        eventId);
}

// The arguments are taken by value because they must live in the coroutine across each wait.
// References to the caller's rows could dangle after the first co_await.
Task TitleInfoControl::LoadEventUI(int32_t eventId, Ptr<GameObject> seed, EventUiRows rows, bool isMap,
                                   bool isEventReward, bool isVorsa, Callback callback) {
    for (auto& row : rows) {
        auto made = &copy(*seed, eventUIRoot);
        made->localScale({1, 1, 1});
        Ptr<TitleInfoEventUIComponent> panel = made->get<TitleInfoEventUIComponent>();
        if (!panel) continue;
        // The next row isn't copied until this panel's setup is done, so panels appear under the
        // root in the order of rows. The panel is checked again in the callback, as it may have
        // been destroyed meanwhile.
        co_await panel->AsyncSetup(row, isMap, isEventReward, isVorsa, whileAlive([this, panel, eventId] {
                                       if (panel) OnEventUICreate(*panel, eventId);
                                   }));
    }
    SetTouchEnable(true);
    Call(callback);
}

// Fills one panel with its starting values, but then passes the current spot to all panels. When
// three panels are reused, the three calls from SetUpEventUIDisp make nine spot updates.
void TitleInfoControl::OnEventUICreate(TitleInfoEventUIComponent& panel, int32_t eventId) {
    constexpr auto Init = EventInfoUIBase::SetType::Init;
    panel.SetValue(ValueType::EventId, eventId, Init);
    panel.SetValue(ValueType::ConquestInfos, TerminalPramsManager::eventConquestInfos, Init);
    panel.SetValue(ValueType::TotalBoxGacha, table<TotalBoxGachaMaster>().GetEventTotalCount(eventId), Init);
    DispEventUIForSpot(TerminalPramsManager::SpotId);
}

// ---- for screens
void TitleInfoControl::ReinitializeEventUI(int32_t eventId) {
    // Just the first panel found is filled again. SetEventUIValue and StartEventUIAnimation
    // address that same one.
    if (auto panels = eventUIs(); !panels.empty()) OnEventUICreate(*panels[0], eventId);
}
void TitleInfoControl::SetEventUIValue(ValueType type, const EventUiValue& value, EventInfoUIBase::SetType setType) {
    if (auto panels = eventUIs(); !panels.empty()) panels[0]->SetValue(type, value, setType);
}
void TitleInfoControl::StartEventUIAnimation(EventInfoUIBase::PlayType playType, Callback callback) {
    auto panels = eventUIs();
    // With no panel to animate the callback runs at once, so a screen waiting for the animation
    // isn't left hanging.
    if (panels.empty()) return Call(callback);
    panels[0]->PlayAnim(playType, [callback] { Call(callback); });
}
void TitleInfoControl::DispEventUIForSpot(int32_t spotId) {
    for (auto panel : eventUIs()) panel->SetDispEventUIForSpot(spotId);
}
// Asks the tables, not the panels, so the answer doesn't depend on what has been built. The war is
// tested before its ids are read, and without a shown war the answer is false.
bool TitleInfoControl::IsDispEventUIForSpot(int32_t spotId) {
    auto war = ShownMap::war();
    return table<SpotMaster>().isEntityExistsFromId(spotId) && war &&
           table<EventUiMaster>().IsDispEventUIForSpot(war->eventId, war->id, ShownMap::mapId(), spotId);
}

// ---- the picture behind it all
int32_t TitleInfoControl::GetEventTowerBackGroundId(int32_t eventId, int32_t towerId) {
    // An event without a war has no row to look up, and the result is then 0.
    auto war = table<WarMaster>().getByEventId(eventId);
    return war ? table<WarAddMaster>().GetEventTowerBackGroundId(war->id, WarAddEntity::WarOverwriteType::BG_IMAGE,
                                                                 towerId)
               : 0;
}
// Undoes what an earlier fade left behind: the inactive object, the tween and the lowered alpha.
// Id 12 loads "Back/back12".
void TitleInfoControl::SetupEventBgTexture(int32_t backGroundId, Callback callback) {
    if (!mEventBgTexture) return Call(callback);
    mEventBgTexture->gameObject().isActive(true);
    // A fade still in progress would go on lowering the alpha that the next line sets to 1.
    if (auto fade = mEventBgTexture->get<AlphaTween>()) fade->isEnabled(false);
    mEventBgTexture->alpha(1);
    // A false result means the image won't report back, so the callback has to be called here.
    if (!mEventBgTexture->SetAssetImage("Back/back" + std::to_string(backGroundId), callback)) Call(callback);
}
Task TitleInfoControl::StartEventBgTextureFadeOut() {
    co_await seconds(BalanceConfig::EventTowerFadeOutDelayTime);
    // The picture is cleared after the fade has finished, as clearing it earlier would make it
    // vanish at once.
    PlayEventBgTextureFadeOut(whileAlive([this] { ClearEventBgTexture(); }));
}
void TitleInfoControl::PlayEventBgTextureFadeOut(Callback callback) {
    if (!mEventBgTexture) return Call(callback);
    auto& fade = AlphaTween::begin(mEventBgTexture->gameObject(), BalanceConfig::EventTowerFadeOutPlayTime, 0);
    fade.ease = Ease::OutSine;
    fade.onFinished.set([callback] { Call(callback); });
}
// Hides the object before dropping its image. SetupEventBgTexture makes it active again for the
// next picture.
void TitleInfoControl::ClearEventBgTexture() {
    if (!mEventBgTexture) return;
    mEventBgTexture->gameObject().isActive(false);
    mEventBgTexture->ClearImage();
}
}
