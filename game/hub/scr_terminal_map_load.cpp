// What the map needs before it can be built, the change to another map of the war, and taking it all down.
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/header/title_info_control.h"
#include "game/hub/event_board_game.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_effect_component.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
// Brings the map's packs in and builds from them, one step calling the next: the war's pack, the
// map's own pack, atlases, effects, the picture, and a race's panels, until evTexLoad_Finish tells
// the graph. Entering a war and changing the map within it share the second half, buildFromPacks.
// The members that hold packs are filled by load and emptied by release, and the counter loads_
// tells a late arrival that it is no longer wanted. Objects on the map can be removed without
// giving back the packs, so the same war opens again without loading.
static void setLoadMode(ConnectMark::Mode mode) {
    if (auto ui = CommonUI::Instance()) ui->SetLoadMode(mode);
}
// A held pack isn't enough: it must be the one of this name, since the member may still hold that
// of another war, and it must not be empty.
static bool isLoaded(const Ref<AssetData>& asset, const std::string& name) {
    return asset && asset->IsSame(name) && !asset->IsEmpty();
}

// ---- names
int32_t ScrTerminalMap::packMapId() const {
    // A map can use another map's pack. If map 5 refers to map 3, the result is 3; with 0 it is 5
    // itself. mMapEnt must be set before.
    auto shared = mMapEnt->GetReferrerMapId();
    return shared > 0 ? shared : currentMapId;
}
std::string ScrTerminalMap::packName() const { return formatText(ASSETS_NAME_PACK, currentAssetId); }
std::string ScrTerminalMap::multiPackName() const {
    return formatText(ASSETS_NAME_PACK_MULTI_MAP, currentAssetId, packMapId());
}
GameObject* ScrTerminalMap::GetMapObject(const std::string& name) const {
    // The war's pack goes before the map's own, so a name that is in both is taken from the war's.
    auto found = mapAssetData ? mapAssetData->GetObject<GameObject>(name) : nullptr;
    return found || !mapMultiAssetData ? found : mapMultiAssetData->GetObject<GameObject>(name);
}

// ---- loading. What cannot be loaded is left out: the map then shows what it has.
void ScrTerminalMap::load(Asset ScrTerminalMap::* held, const std::string& name, Callback next) {
    // The counter is copied when the load starts. ReleaseMap with assets raises it, so what
    // arrives after that goes straight back instead of into a member, and its next step isn't
    // called.
    auto arrived = [self = Ptr<ScrTerminalMap>(this), held, next, load = loads_](const Asset& data) {
        if (!self || self->loads_ != load) return AssetManager::releaseAsset(data); // nobody needs it any more
        self.get()->*held = data;
        next();
    };
    // A load that can't start goes on at once. The member keeps what it had, which is why callers
    // release it first or ask only when it is empty.
    if (!AssetManager::loadAssetStorage(name, arrived)) next();
}
void ScrTerminalMap::release(Asset& held) {
    // The member is emptied before the pack goes back, so a second call finds nothing and can't
    // release it twice.
    if (auto asset = std::exchange(held, nullptr)) AssetManager::releaseAsset(asset);
}
void ScrTerminalMap::loadMultiPack(Callback next) {
    // A war whose map can't be changed has no second pack and goes straight on.
    if (!IsMapChangeable()) return next();
    release(mapMultiAssetData);
    load(&ScrTerminalMap::mapMultiAssetData, multiPackName(), std::move(next));
}
void ScrTerminalMap::takeMapRow() {
    currentMapImageId = mMapEnt->GetPrioredMapImageId();
    currentMapImageW = mMapEnt->mapImageW;
    currentMapImageH = mMapEnt->mapImageH;
}
void ScrTerminalMap::smfMap2d_LoadStart() {
    // Keeps the packs: LoadMap compares their names and loads only what doesn't fit.
    ReleaseMap(false);
    currentWarId = mWarInfo->GetWarID();
    currentMapId = mMapInfo->GetMapID();
    currentAssetId = mWarEnt->GetAssetId();
    takeMapRow();
    // If the event's data is out of date, the hub is refreshed instead and LoadMap is never called
    // from here.
    InitCheckUpdateRequest(whileAlive([this] { LoadMap(); }));
}
void ScrTerminalMap::LoadMap() {
    terminalScene->SetActionBGColl(true);
    DestroyMapObjs();
    // Used only where something was loaded: it ends the load mark and collects the atlases anew.
    // When the packs are still held, the atlases are too, and buildFromPacks is enough.
    auto build = [this] {
        setLoadMode(ConnectMark::Mode::DEFAULT);
        LoadAllAtlases();
        buildFromPacks();
    };
    if (!isLoaded(mapAssetData, packName())) {
        // Must stand before load: it raises the counter that load copies, and in the other order
        // the new pack would be turned away as a late one.
        ReleaseMap(true);
        setLoadMode(TerminalPramsManager::IsInvisibleConnectAndLoad() ? ConnectMark::Mode::DEFAULT
                                                                      : ConnectMark::Mode::LOAD);
        load(&ScrTerminalMap::mapAssetData, packName(), [this, build] { loadMultiPack(build); });
    } else if (IsMapChangeable() && !isLoaded(mapMultiAssetData, multiPackName())) {
        loadMultiPack(build);
    } else {
        buildFromPacks();
    }
}
void ScrTerminalMap::buildFromPacks() {
    LoadMapEffectPrefab();
    boardGame->LoadEventMapObject();
    if (auto seed = GetMapObject(formatText(ASSETS_NAME_MAP_GIMMICK, currentAssetId))) mapGimmickPrefab = seed;
    LoadMapImgTex(whileAlive([this] { LoadFinishMapPack(); }));
}
void ScrTerminalMap::LoadFinishMapPack() {
    // Holds for one load only. The next one shows its mark again unless somebody asks for the
    // contrary.
    TerminalPramsManager::IsInvisibleConnectAndLoad(false);
    // The graph is told last, when a race's panels are there as well.
    eventInfoAssetLoad([this] { mfCallFsmEvent("evTexLoad_Finish"); });
}

// One atlas of that name, or several with numbers behind it.
void ScrTerminalMap::takeAtlases(const Asset& pack, const std::string& name) {
    if (!pack) return;
    // The plain name wins and ends the search. Otherwise 1, 2, 3 and so on are put behind it until
    // one is missing: with 1, 2 and 4 in the pack, 4 isn't found.
    if (auto atlas = pack->GetObject<Atlas>(name)) return assetsAtlases.push_back(atlas);
    for (int32_t i = 1; auto atlas = pack->GetObject<Atlas>(name + std::to_string(i)); ++i)
        assetsAtlases.push_back(atlas);
}
void ScrTerminalMap::LoadAllAtlases() {
    // Emptied first, or a second call would put the same atlases in twice.
    assetsAtlases.clear();
    takeAtlases(mapAssetData, formatText(ASSETS_NAME_ATLAS, currentAssetId));
    takeAtlases(mapMultiAssetData, formatText(ASSETS_NAME_ATLAS_MULTI_MAP, currentAssetId, packMapId()));
}
void ScrTerminalMap::LoadMapEffectPrefab() {
    auto form = currentMapId <= MAP_UPPER_BOUND ? ASSETS_NAME_MAP_EFFECT : ASSETS_NAME_MAP_EFFECT_UPPER;
    auto seed = [&](size_t n) {
        return mapAssetData ? mapAssetData->GetObject<GameObject>(formatText(form, currentMapId, n)) : nullptr;
    };
    // The seeds are looked up only while the list is empty, so it must be cleared whenever another
    // map's effects are needed; changeMap and ReleaseMap do that. The numbers begin at 1 and end
    // at the first gap.
    if (mapEffectPrefabList.empty()) {
        for (size_t n = 1; auto found = seed(n); ++n) mapEffectPrefabList.push_back(found);
    }
    CreateMapEff();
}
void ScrTerminalMap::CreateMapEff() {
    for (auto& seed : mapEffectPrefabList) {
        auto object = createOnMap(seed, rootEffectP);
        auto effect = object ? object->get<MapEffectComponent>() : nullptr;
        if (!effect) continue;
        effect->Setup(rootEffectP, mapCamera);
        // Remembered here because DestroyMapEff goes through this list to take the effects away.
        mapEffectList.push_back(effect);
    }
}
void ScrTerminalMap::DestroyMapEff() {
    for (auto& effect : mapEffectList) {
        if (effect) destroy(&effect->gameObject());
    }
    mapEffectList.clear();
}
void ScrTerminalMap::LoadMapImgTex(Callback endCallback) {
    auto name = formatText(ASSETS_NAME_BG, currentMapImageId);
    auto bundle = MAP_IMAGE_ASSET_PATH + name;
    // Runs after a load and also when the picture is still held, since DestroyMapObjs has taken
    // the texture from the camera in either case.
    auto show = [this, name, endCallback] {
        if (!currentMapTexture && mapImgAssetData) currentMapTexture = mapImgAssetData->GetObject<Texture>(name);
        mapCamera->SetMapTexture(currentMapTexture, currentMapImageW, currentMapImageH);
        Call(endCallback);
    };
    if (isLoaded(mapImgAssetData, bundle)) return show();
    release(mapImgAssetData);
    // Cleared together with its pack, or show would keep the old texture and never look into the
    // new pack.
    currentMapTexture = nullptr;
    load(&ScrTerminalMap::mapImgAssetData, bundle, show);
}

// A race's panels in the title bar.
void ScrTerminalMap::eventInfoAssetLoad(Callback callback) {
    auto event = eventDetail();
    bool isRace = event && event->GetGaugeType() == int32_t(EventDetailEntity::EventGaugeType::EVENT_RACE);
    // The panels stay over a change of map within the war and are loaded only once, until
    // ReleaseMap gives them back.
    if (!isRace || mapInfoAssetData) return Call(callback);
    // The second pack is asked for only when the first is through, so the callback comes after
    // both.
    load(&ScrTerminalMap::mapInfoAssetData, "Terminal/Info", [this, callback] {
        load(&ScrTerminalMap::mapInfoEffectAssetData, "Effect/Race", [callback] { Call(callback); });
    });
}

// ---- another map of the same war
bool ScrTerminalMap::RequestMapChange(int32_t mapId, int32_t focusSpotId, int32_t playerSpotId) {
    // True means that a change has begun. The wishes are only written down here; the graph's event
    // leads to the change itself, and changeMap reads the map id.
    if (mapId == currentMapId) return false;
    auto event = table<EventMaster>().getEntityFromId(eventId());
    if (!event) return false;
    if (event->IsOpen(false)) {
        TerminalPramsManager::PlaySE_Decide();
        requestedMapId = mapId;
        requestFocusSpotId = focusSpotId;
        requestPlayerSpotId = playerSpotId;
        mfCallFsmEvent("evChange_Map");
        return true;
    }
    // The event has ended while the hub was open. The player is told, and closing the dialog
    // refreshes the scene, which no longer fits.
    if (auto ui = CommonUI::Instance())
        ui->OpenNotificationDialog(
            "", formatText(text("EVENT_REWARD_END_MESSAGE"), event->getEventName()),
            Callback(whileAlive([this] { terminalScene->mTerminalList->RefreshTerminalScene(); })));
    return false;
}
void ScrTerminalMap::smfSetMapChange() {
    auto ui = CommonUI::Instance();
    // Only a mask that is put up here is remembered. If the screen is covered already, whoever did
    // it must uncover it, and uncoverChange leaves it alone.
    isChangeCovered = ui && !ui->maskFadeIsDisp();
    if (!isChangeCovered) return changeMap();
    ui->maskFadeout(MaskFade::Kind::WHITE, MeridelSceneManager::DEFAULT_FADE_TIME, whileAlive([this] { changeMap(); }));
}
void ScrTerminalMap::changeMap() {
    isFirstFade = isFirstMap = false;
    currentMapTexture = nullptr;
    assetsAtlases.clear();
    mapEffectPrefabList.clear();
    // Objects go before the packs that their pictures and seeds come from.
    DestroyMapObjs();
    release(mapAssetData);
    release(mapMultiAssetData);

    auto actions = QuestAfterAction::Instance();
    // An id below 1 means that no map was asked for by hand; then the steps after a battle name
    // the map that they need. A requested id such as 4 goes before them.
    bool isFromAction = requestedMapId < 1 && actions;
    auto target = isFromAction ? mWarInfo->GetActionMap(actions->ActionMapTargetType, actions->ActionMapTargetId)
                               : mWarInfo->GetMap(requestedMapId < 1 ? currentMapId : requestedMapId);
    if (!target) { // no map has what the step needs
        target = mWarInfo->GetMap(currentMapId);
        actions->SkipToNextAction();
        isFromAction = false;
    }
    mMapInfo = target;
    currentMapId = mMapInfo->GetMapID();
    mMapEnt = mMapInfo->GetMine();
    // selectMap reads this on a later visit to open the map that was seen last.
    if (IsMapChangeable()) engine::Preferences::plain().setInt(GetSaveKey_PlayerMap(), currentMapId);
    // Used up. If it stayed, the next change for the steps would be taken for a wish of the
    // player.
    requestedMapId = -1;
    setHeader(isFromAction ? BeforeClearQuestIdForAction : 0);
    takeMapRow();
    // The names of the packs are made from the map's id and row, so both had to be set before
    // this.
    load(&ScrTerminalMap::mapAssetData, packName(), [this] {
        loadMultiPack([this] {
            LoadAllAtlases();
            buildFromPacks();
        });
    });
}

// ---- taking it down
// Things go at the end of the frame; nobody finds them by their name any more from now on.
static void destroyChildObjects(GameObject* parent) {
    // Goes through a copy of the list, because the children are being taken away during the loop.
    for (auto child : std::vector(parent->children())) {
        child->name("");
        child->isActive(false);
        destroy(child);
    }
}
void ScrTerminalMap::DestroyMapObjs() {
    mapButtonGrid->DestroyButtons();
    mapCamera->RemoveMapTexture();
    mapCamera->Scrl().SetScrlPos({0, 0});
    // These point at objects under the roots that are emptied below, and must not outlive them.
    playerIcon = nullptr;
    mFocusSpot = nullptr;
    gimmickList.clear();
    for (auto root : {&rootSpotP, &rootPathP, &rootRoadP, &rootGimmickP}) destroyChildObjects(*root);
    DestroyMapEff();
    boardGame->DestroyEventBoardGameObj();
}
// With false only what stands on the map goes and the packs stay for the next visit. With true
// everything that was loaded is given back as well.
void ScrTerminalMap::ReleaseMap(bool isWithAssets) {
    allMaskObj->isActive(false);
    DestroyMapObjs();
    if (!isWithAssets) return;
    // Loads still under way are cut off here: their packs are released on arrival, and their next
    // steps don't run.
    ++loads_;
    // Texture, atlases and seeds come out of the packs, so the map lets go of them before the
    // packs are released.
    currentMapTexture = nullptr;
    assetsAtlases.clear();
    mapEffectPrefabList.clear();
    mapGimmickPrefab = nullptr;
    boardGame->ReleaseAssets();
    for (auto held : {&mapAssetData, &mapMultiAssetData, &mapImgAssetData, &mapInfoAssetData, &mapInfoEffectAssetData})
        release(*held);
}
}
