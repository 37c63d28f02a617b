// What lies on the map: places, roads and decorations, the player's icon, and where the camera looks.
#include "game/hub/scr_terminal_map.h"
#include "engine/device/preferences.h"
#include "game/assets/asset_data.h"
#include "game/assets/master_figure_managers.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gender.h"
#include "game/common/ui/easing_object.h"
#include "game/figure/custom_2d_spline_mesh.h"
#include "game/figure/flat_figure.h"
#include "game/header/title_info_control.h"
#include "game/hub/event_board_game.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_gimmick_component.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/spot_large_component.h"
#include "game/hub/src_line_sprite.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/map/map_cond.h"
#include "game/quest/quest_tree.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"

namespace game {
// Builds the places, roads, paths and decorations of a war's map, then decides where the player's
// icon stands and what the camera looks at. The graph enters through smfMap2d_SpotMarkCreate,
// which needs the war, the map and their loaded assets in place, makes the places before anything
// that looks them up, and reports its end as an event. The player's place is kept in the
// preferences under keys made from currentWarId and currentMapId, so both must be right before a
// read or a save. Later taps and moves shift the same icon object and save the new place.
FIELDS(ScrTerminalMap, terminalScene, dispRoot, rootRoadP, rootSpotP, rootPathP, rootGimmickP, rootEffectP,
       rootEventObjP, spotMaskObj, allMaskObj, mapCamera, mapButtonGrid, spotLargeComponent, boardGame, servantRoot,
       worldBg, worldCamera, pfbBaseP, pfbLineP, pfbPlayerP, pfbPathLength)
CALLABLE(ScrTerminalMap, mcbfCheckSceneStatus, mcbfEarthTurns, mcbfZoomIn, mcbfZoomOut, mcbfWhiteOut_ToMap,
         mcbfWhiteIn_ToMap, mcbfWhiteOut, mcbfWhiteIn_ToWorld, mcbfSpotMaskStart, mcbfSpotMaskEnd, mcbfMapTouchEnable,
         MapTouchEnableAuto, mcbfMapTouchDisable, smfMap2d_SpotMarkCreate, smfMap2d_LoadStart, smfSetMapChange,
         smfSpotBtn_Click, smfSpot_SetPos, ForceOffSpotLarge)

using SpotDisp = MapControl::SpotInfo::DispType;
using RoadDisp = MapControl::SpotRoadInfo::DispType;
static engine::Preferences& preferences() { return engine::Preferences::plain(); }

// ---- where the player stands
std::string ScrTerminalMap::GetSaveKey_PlayerIcon(bool isMultiMap) const {
    // War 100 alone gives "TerminalPlayerIcon100"; with map 3 of a war with several maps it gives
    // "TerminalPlayerIcon100_3".
    auto key = SAVE_KRY_PLAYER_ICON + std::to_string(currentWarId);
    return isMultiMap ? key + "_" + std::to_string(currentMapId) : key;
}
std::string ScrTerminalMap::GetSaveKey_PlayerMap() const { return SAVE_KRY_PLAYER_MAP + std::to_string(currentWarId); }
std::string ScrTerminalMap::GetSaveKey_BaseMap() const { return SAVE_KRY_BASE_MAP + std::to_string(currentWarId); }
// A war with several maps keeps one place for each map. If the current map has none yet, the key
// of the whole war is tried, but just for the first map in the list, since a place saved there
// could not be told apart from one on another map. Other maps then answer -1.
int32_t ScrTerminalMap::GetPlayerSpotId() const {
    if (IsMapChangeable()) {
        auto key = GetSaveKey_PlayerIcon(true);
        if (preferences().has(key)) return int32_t(preferences().getInt(key));
        if (mWarInfo->GetMapList()[0]->GetMapID() != currentMapId) return -1;
    }
    return int32_t(preferences().getInt(GetSaveKey_PlayerIcon(false), -1));
}
// Writes under the same kind of key that GetPlayerSpotId tries first, so the next read finds this
// value before the key of the whole war.
void ScrTerminalMap::savePlayerSpot(int32_t spotId) {
    preferences().setInt(GetSaveKey_PlayerIcon(IsMapChangeable()), spotId);
}

// ---- building
struct ScrTerminalMap::Marks {
    // Candidates gathered while the places are made. They point at objects on the map and are used
    // within that one pass; each may stay null.
    SrcSpotBasePrefab *player = nullptr, *next = nullptr, *withImage = nullptr, *requested = nullptr;
};
// Turns a point of the picture, counted from its upper left with y running down, into a position
// counted from its middle with y running up. On a picture of 1000 by 800, the point (300, 100)
// becomes (-200, 300). The offsets are added afterwards, with y already running up.
Vec3 ScrTerminalMap::LocalPosFromCoord(float x, float y, float offsetX, float offsetY) const {
    float w = float(currentMapImageW), h = float(currentMapImageH); // from its upper left corner to its middle
    return {x - w / 2 + offsetX, h / 2 - y + offsetY, 0};
}
void ScrTerminalMap::smfMap2d_SpotMarkCreate() {
    // The ids come first because GetPlayerSpotId and savePlayerSpot build their keys from them.
    currentWarId = mWarInfo->GetWarID();
    currentMapId = mMapInfo->GetMapID();
    auto savedSpot = GetPlayerSpotId();
    // Saving 0 marks the map as visited, so the next read is no longer negative and this branch is
    // not taken again. The local savedSpot stays negative, so no place is picked by it in this
    // pass.
    if (savedSpot < 0 && (!preferences().has(GetSaveKey_PlayerMap()) || isFirstMap)) {
        isFirstFade = true;
        savePlayerSpot(0);
    }

    Marks marks;
    int32_t nextCount = 0;
    auto boardSpotId = boardGame->IsDispEventBoardGameUI() ? boardGame->GetEventBoardGameSpotId() : 0;
    SrcSpotBasePrefab* boardSpot = nullptr;
    for (auto& node : mMapInfo->GetSpotList()) {
        auto spot = mfMap2d_Create_SpotBySpotInfo(node);
        // Gray and hidden places are still made, so they can be found by name later, but they are
        // no candidates for the icon or the focus here.
        if (!spot || node->GetDispType() != SpotDisp::Normal) continue;
        if (node->GetSpotID() == savedSpot) marks.player = spot;
        if (node->GetSpotID() == boardSpotId) boardSpot = spot;
        // The first such place is taken, the second sets it back to null, and since the count goes
        // on rising a third cannot bring it back.
        if (node->IsNextDisp()) marks.next = ++nextCount == 1 ? spot : nullptr; // only when there is but one
        // With several such places the last in the list wins.
        if (node->GetMine()->GetPrioredImgId() != 0) marks.withImage = spot;
    }
    // Takes a request and clears it, so it holds for one showing of the map, even when its place
    // is not found. The places must exist by now, as the search goes by object name.
    auto requested = [this](int32_t& spotId) {
        auto object = spotId >= 0 ? GetSpotGameObject(spotId) : nullptr;
        spotId = -1;
        return object ? object->get<SrcSpotBasePrefab>() : nullptr;
    };
    // A requested place goes before the saved one, and it may be gray or hidden, since the search
    // does not look at the display type.
    if (auto spot = requested(requestPlayerSpotId)) marks.player = spot;
    marks.requested = requested(requestFocusSpotId);

    for (auto& road : mMapInfo->GetSpotRoadList()) mfMap2d_Create_LineBySpotID(road);
    gimmickList.clear();
    for (auto& gimmick : mMapInfo->GetMapGimmickList()) {
        // CreateMapGimmick may return null, so the list can hold empty entries, and whoever walks
        // it has to check for them.
        if (!boardGame->IsSkipCreateBoardGameGimmick(*gimmick)) gimmickList.push_back(CreateMapGimmick(gimmick));
    }
    chooseIconAndFocus(marks);
    boardGame->SetupEventBoardGame(boardSpot);
    // Sent last, when the icon, the focus and the board are set up, because the graph goes on from
    // here.
    mfCallFsmEvent("evMap2D_Mark_Create_Finish");
}
// The icon goes to the player's place, else to the single next place, else to one with an image of
// its own. The camera is decided apart from that: a return from a quest comes first, then the
// map's own camera offset when no place was really chosen, then the focus picked here, and last
// the icon's place.
void ScrTerminalMap::chooseIconAndFocus(const Marks& marks) {
    auto iconSpot = marks.player ? marks.player : marks.next;
    bool hasNoChoice = !iconSpot;
    if (hasNoChoice) iconSpot = marks.withImage;
    if (iconSpot) {
        SetPlayerIcon(&iconSpot->gameObject());
        // A place taken merely for its image is a stopgap, so it is not saved as the player's
        // choice.
        if (!hasNoChoice) savePlayerSpot(iconSpot->mfGetSpotID());
        if (isBoostWaiting()) playerIcon->isActive(false); // it comes after the race's effect
    }

    auto actions = QuestAfterAction::Instance();
    if (actions && actions->IsActiveCommand()) {
        // While actions are waiting to be shown, the camera stays with the requested place or the
        // icon instead of jumping ahead to the next place.
        mFocusSpot = marks.requested ? marks.requested : iconSpot;
        if (marks.requested) hasNoChoice = false;
    } else if (isBoostWaiting()) {
        mFocusSpot = iconSpot;
    } else {
        mFocusSpot = marks.next;
        if (marks.next) hasNoChoice = false;
    }

    // In automatic mode the place that StandOn stored last is looked up again, so the player comes
    // back to where he left.
    auto returnTo = TerminalPramsManager::IsAuto() && TerminalPramsManager::SpotId >= 0
                        ? GetSpotGameObject(TerminalPramsManager::SpotId)
                        : nullptr;
    float x = 0, y = 0;
    if (returnTo)
        mFocusSpot = returnTo->get<SrcSpotBasePrefab>();
    else if (hasNoChoice && table<MapCondMaster>().TryGetOnMapCameraOffset(currentMapId, x, y, 0, 0))
        return SetMapCamera(x, y, 0, SPOT_FOCUS_TIME_INTO_MAP, {});
    // Reached when neither a return nor a camera offset has settled the view. With no icon either,
    // the camera stays as it is.
    if (!mFocusSpot) mFocusSpot = iconSpot;
    if (mFocusSpot) SetMapCamera_FocusSpot(mFocusSpot, SPOT_FOCUS_TIME_INTO_MAP, {});
}

// ---- places
SrcSpotBasePrefab* ScrTerminalMap::mfMap2d_Create_SpotBySpotInfo(const Ref<MapControl::SpotInfo>& spotInfo) {
    auto row = spotInfo->GetMine();
    if (!row || row->HasFlag(SpotEntity::Flag::NOT_DISPLAY)) return nullptr;
    auto object = createOnMap(&pfbBaseP.seed(*this), rootSpotP);
    auto spot = object->get<SrcSpotBasePrefab>();
    auto type = spotInfo->GetDispType();
    // GetSpotGameObject searches by this name, so both have to use GetGobjName.
    object->name(SrcSpotBasePrefab::GetGobjName(row->id));
    // A hidden place is made at size 0 rather than left out, so it can still be looked up.
    object->localScale(Vec3(type == SpotDisp::None ? 0 : 1));
    object->localPosition(LocalPosFromCoord(float(row->x), float(row->y), 0, 0));
    // Must follow the line above, because a place that moves replaces the fixed position with a
    // point on its path.
    if (row->HasFlag(SpotEntity::Flag::MOVE_SPOT)) placeAlongPath(*object, *row, type != SpotDisp::None);

    auto nameOfsX = row->nameOfsX, nameOfsY = row->nameOfsY;
    // Both offsets go in as the row's values and may come back changed, so they are read into
    // locals first and used below.
    table<SpotAddMaster>().OverwriteNamePanelOffset(row->id, nameOfsX, nameOfsY);
    spot->mfSetCommopn(&gameObject());
    spot->mfSetSpotID(row->id);
    spot->mfSetQuestCount(spotInfo->GetQuestcount());
    spot->SetFreeQuestCount(spotInfo->GetFreeQuestCount());
    spot->mfSetAtlas(assetsAtlases);
    spot->mfSetSpotName(row->name, nameOfsX, -nameOfsY); // the picture's y runs down
    spot->mfSetPositions(row->questOfsX, -row->questOfsY, row->nextOfsX, -row->nextOfsY);
    // UpdateSpotGameObject later writes to this info through the place, so it must be set.
    spot->SetMapCtrl_SpotInfo(spotInfo);
    spot->SetUISacleSameCamera(mapCamera->GetCamera());
    spot->UpdateDisp(false);
    spot->SetContrast(type == SpotDisp::Gray ? SrcSpotBasePrefab::GRAY : SrcSpotBasePrefab::WHITE);
    spot->SetTouchType();
    // During the tutorial places are made without a working button.
    spot->SetBtnColliderEnable(!terminalScene->IsTutorialActive());
    return spot;
}
// A place that moves stands where its way is filled to.
void ScrTerminalMap::placeAlongPath(GameObject& spot, const SpotEntity& row, bool isShown) {
    GameObject* pathLength = nullptr;
    auto path = mfMap2d_Create_PathBySpotId(row.id, pathLength);
    if (path) {
        // The path answers in world coordinates, hence position and not localPosition.
        spot.position(path->GetPointAsWorldFlatten(path->GetPathRate()));
        path->gameObject().isActive(isShown);
    }
    if (!pathLength) return;
    // The label was made under the path root. It moves under the place first, because the offset
    // set next is measured from its parent.
    pathLength->parent(&spot);
    pathLength->localPosition(PATH_LENGTH_POS); // over his name, which the finish never reaches
}
// Reads a share of the way stored in thousandths: 250 gives 0.25 and 1000 gives 1. If the value is
// missing or outside 0 to 1000 it returns false and leaves rate alone, so the caller's default
// stands.
bool ScrTerminalMap::readPathRate(int32_t spotId, bool isLimit, float& rate) {
    using Type = SpotAddMaster::Type;
    constexpr int32_t Whole = 1000;
    int32_t value = -1;
    auto type = isLimit ? Type::PATH_POINT_RATIO_LIMIT : Type::PATH_POINT_RATIO;
    bool isThere = table<SpotAddMaster>().HasPrioredData(type, spotId, value) && value >= 0 && value <= Whole;
    if (isThere) rate = float(value) / Whole;
    return isThere;
}
// Makes the path of a moving place and fills it to its rate. pathLength is set just when a race
// still has distance left, and is null in all other cases. A missing row, asset or mesh gives
// null.
Custom2dSplineMesh* ScrTerminalMap::mfMap2d_Create_PathBySpotId(int32_t spotId, GameObject*& pathLength) {
    pathLength = nullptr;
    auto row = table<SpotPathMaster>().getEntityFromId(spotId);
    auto seed = row && mapAssetData
                    ? mapAssetData->GetObject<GameObject>(formatText(ASSETS_NAME_SPOT_PATH, row->pathId))
                    : nullptr;
    auto object = createOnMap(seed, rootPathP);
    // The mesh sits on the first child of the loaded object, not on the object itself.
    auto path = object && !object->children().empty() ? object->children()[0]->get<Custom2dSplineMesh>() : nullptr;
    if (!path) return nullptr;

    float rate = 0;
    // A fixed ratio for the place wins over the race. Without one, and when the path does not
    // follow a race, the rate stays 0.
    if (!readPathRate(spotId, false, rate) &&
        SpotPathEntity::ValueType::EVENT_RACE == SpotPathEntity::ValueType(row->valueType)) {
        // The default lies above a full way, so without a stored limit the goal rate can reach and
        // pass 1.
        float limit = 2;
        readPathRate(spotId, true, limit);
        // The last two digits of targetId are split off: 1234502 gives 12345 and 2. With a limit
        // of 0.75 and a goal rate of 0.9 the rate is 0.75, and a distance of 5000 leaves 1250 for
        // the label.
        rate = std::min(
            limit, table<EventRaceMaster>().GetGoalRate(row->targetId / 100, row->targetId % 100, row->targetValue));
        float remaining = (1 - rate) * float(row->distance);
        if (remaining > 0) pathLength = CreatePathLengthObject(int64_t(remaining));
    }
    // placeAlongPath reads this rate back to find where the place stands.
    path->SetPathRate(rate);
    path->CreateMesh();
    return path;
}
GameObject* ScrTerminalMap::CreatePathLengthObject(int64_t length) {
    auto object = createOnMap(&pfbPathLength.seed(*this), rootPathP);
    object->get<Label>()->text(formatText(text("EVENT_RACE_PATH_LENGTH"), length));
    return object;
}

// ---- roads and decorations
void ScrTerminalMap::mfMap2d_Create_LineBySpotID(const Ref<MapControl::SpotRoadInfo>& spotRoadInfo) {
    auto row = spotRoadInfo->GetMine();
    auto from = row ? table<SpotMaster>().getEntityFromId(row->srcSpotId) : nullptr;
    auto to = row ? table<SpotMaster>().getEntityFromId(row->dstSpotId) : nullptr;
    if (!from || !to) return;
    auto object = createOnMap(&pfbLineP.seed(*this), rootRoadP);
    auto line = object->get<srcLineSprite>();
    object->name(srcLineSprite::GetGobjName(row->id));
    line->SetMapCtrl_SpotRoadInfo(spotRoadInfo);
    // A hidden road is made with no breadth, much as hidden places get size 0.
    float broad = spotRoadInfo->GetDispType() == RoadDisp::None ? 0 : 1;
    line->mfSetITweenSize(broad, broad, 0);
    line->mfSetPos2(Vec2(LocalPosFromCoord(float(from->x), float(from->y), 0, 0)),
                    Vec2(LocalPosFromCoord(float(to->x), float(to->y), 0, 0)));
    // Asset 12 with image 3 gives "img_road0012_03". The name also picks which of the loaded
    // atlases is used.
    auto name = formatText(ASSETS_NAME_SPOT_ROAD, currentAssetId, row->imageId);
    line->mfSetAtlas(atlasHolding(assetsAtlases, name), name);
    line->SetContrast(spotRoadInfo->GetDispType() == RoadDisp::Gray ? srcLineSprite::GRAY : srcLineSprite::WHITE);
}
// All decorations come from the one loaded template and differ by what Setup is given. Null when
// the row, the template or its component is missing.
MapGimmickComponent* ScrTerminalMap::CreateMapGimmick(const Ref<MapControl::MapGimmickInfo>& mapGimmickInfo) {
    auto row = mapGimmickInfo->GetMine();
    auto object = row ? createOnMap(mapGimmickPrefab, rootGimmickP) : nullptr;
    auto gimmick = object ? object->get<MapGimmickComponent>() : nullptr;
    if (!gimmick) return nullptr;
    object->name(MapGimmickComponent::GetGobjName(row->id));
    object->localPosition(LocalPosFromCoord(float(row->x), float(row->y), 0, 0));
    gimmick->Setup(mapGimmickInfo, mapCamera, assetsAtlases, mapAssetData);
    return gimmick;
}

// ---- finding and refreshing places
GameObject* ScrTerminalMap::GetSpotGameObject(int32_t spotId) const {
    return rootSpotP->child(SrcSpotBasePrefab::GetGobjName(spotId));
}
// Copies the quest count and the next mark from the quest tree to a place already on the map.
// Places that were not made, or that the tree does not know, are passed over.
void ScrTerminalMap::UpdateSpotGameObject(int32_t spotId) {
    auto object = GetSpotGameObject(spotId);
    auto spot = object ? object->get<SrcSpotBasePrefab>() : nullptr;
    auto node = QuestTree::Instance().GetSpotInfo(spotId);
    if (!spot || !node) return;
    spot->mfSetQuestCount(node->GetQuestcount());
    spot->GetMapCtrl_SpotInfo()->IsNext(node->IsNext());
}
void ScrTerminalMap::UpdateAllSpotGameObject() {
    if (!mMapInfo) return;
    for (auto& node : mMapInfo->GetSpotList()) UpdateSpotGameObject(node->GetSpotID());
}
// The place last shown by the actions after a quest goes before the focus chosen when the map was
// built.
SrcSpotBasePrefab* ScrTerminalMap::GetFocusSpot() const {
    auto actions = QuestAfterAction::getInstance();
    auto shown = actions ? actions->GetLastDispSpot() : nullptr;
    return shown ? shown : mFocusSpot.get();
}
void ScrTerminalMap::smfSpotBtn_Click(GameObject* spotObject) {
    boardGame->isEventBoardGameQuestListView = true;
    StandOn(*spotObject->get<SrcSpotBasePrefab>());
    titleBar().setBackBtnSprite(true);
    titleBar().setBackBtnColliderEnable(false); // until the place has come near
    callOnce(mSpotClickAct);
    // Comes last, so the graph finds the place stored, the icon moved and the back button locked
    // when it opens the quest choice.
    mfCallFsmEvent("evSpotSelect_GoQuestSelect");
}

void ScrTerminalMap::StandOn(SrcSpotBasePrefab& spot) {
    spotTouchObj = &spot.gameObject();
    // chooseIconAndFocus reads this id when the map is built again in automatic mode.
    TerminalPramsManager::SpotId = spot.mfGetSpotID();
    SetPlayerIcon(spotTouchObj);
    savePlayerSpot(spot.mfGetSpotID());
}
// Brings in decorations whose condition has come true since the map was built. One that was never
// built is made now, one built hidden plays its appearance, and one already shown is left alone.
// Needs a current map.
void ScrTerminalMap::ShowDueGimmicks() {
    for (auto& node : mMapInfo->GetMapGimmickList()) {
        if (!QuestTree::Instance().CheckMapGimmickCond(*node)) continue;
        auto built = std::ranges::find_if(gimmickList, [&](auto& gimmick) {
            return gimmick && gimmick->GetMapCtrl_MapGimmickInfo()->GetMapGimmickId() == node->GetMapGimmickId();
        });
        if (built == gimmickList.end())
            gimmickList.push_back(CreateMapGimmick(node));
        else if (node->GetDispType() == MapControl::MapGimmickInfo::DispType::None)
            (*built)->SetDispAnim(true);
        // Set after the check above, so a further call does not play the appearance again.
        node->SetDispType(MapControl::MapGimmickInfo::DispType::Normal);
    }
}

// ---- the player's icon
// With his own face: a mark that only points at a place would send him there.
static void showOwnFace(GameObject& icon) {
    auto player = UserGameMaster::getSelfUserGame();
    auto place = icon.child("face");
    if (!player || !place) return;
    auto worn = table<UserEquipMaster>().getEntityFromId(player->getActiveUserEquipId());
    auto face = MasterFaceManager::CreatePrefab(place, UIMasterFaceRender::STATUS, Gender::Type(player->genderType),
                                                worn ? worn->equipId : 0, 41, {}); // above the mark
    // The face may have several objects, and all must share the mark's layer to be drawn along
    // with it.
    if (face) face->gameObject().layerOfAll(icon.layer());
}
// Puts the icon on a place, making it first if needed. It neither saves the place nor shows a
// hidden icon; callers do that themselves.
void ScrTerminalMap::SetPlayerIcon(GameObject* spotObject) {
    if (!playerIcon) { // the last one went with its place
        playerIcon = createOnMap(&pfbPlayerP.seed(*this), spotObject);
        showOwnFace(*playerIcon);
    }
    playerIcon->parent(spotObject);
    // Position, turn and size are relative to the parent, so they are set again after each change
    // of place.
    playerIcon->localPosition(PLAYER_ICON_POS);
    playerIcon->localEulerAngles({});
    playerIcon->localScale({PLAYER_ICON_SCL, PLAYER_ICON_SCL, 1});
    playerIcon->name(SrcSpotBasePrefab::SPOT_PLAYER_NAME);
}
void ScrTerminalMap::MovePlayerIcon(GameObject* spotObject, int32_t spotId, Callback endFunc, float time) {
    if (!playerIcon) {
        SetPlayerIcon(spotObject);
        return Call(endFunc);
    }
    // Read before the icon changes its parent, since SetPlayerIcon puts it at the goal at once.
    auto from = playerIcon->position();
    SetPlayerIcon(spotObject);
    // The place is saved on arrival, not at the start, and the exact offset is set again to clear
    // what the movement left over.
    auto end = [this, spotId, endFunc] {
        playerIcon->localPosition(PLAYER_ICON_POS);
        savePlayerSpot(spotId);
        Call(endFunc);
    };
    // The icon already stands at its goal, so without a duration just the ending is left to do.
    if (time <= 0) return end();
    auto& mover = playerIcon->ensure<MoveObject>();
    // Both ends are world positions, because the icon already belongs to the new place while it
    // still travels from the old one.
    mover.Play(from, playerIcon->position(), time, [&mover] { mover.gameObject().position(mover.Now()); }, end);
}
// Counterpart of the hiding in chooseIconAndFocus: the icon grows from 0 to 0.8 in a quarter of a
// second. An icon already visible does not play it again.
void ScrTerminalMap::ShowActivePlayerIcon() {
    if (!playerIcon || playerIcon->isActive()) return;
    playerIcon->isActive(true);
    auto& scaler = playerIcon->ensure<MoveObject>();
    scaler.Play({0, 0, 0}, {PLAYER_ICON_SCL, PLAYER_ICON_SCL, 1}, PLAYER_ICON_ACTIVE_ANIM_LENGTH,
                [&scaler] { scaler.gameObject().localScale(scaler.Now()); });
}

// ---- the camera
void ScrTerminalMap::SetMapCamera(float x, float y, float z, float time, Callback endAction) {
    mapCamera->Zoom().SetZoomSize(TerminalPramsManager::ZoomSize(), true);
    mapCamera->Scrl().StartAutoMove({x, y, z}, time, Easing::TYPE::SINUSOIDAL_IN_OUT, std::move(endAction));
}
void ScrTerminalMap::SetMapCamera_FocusSpot(SrcSpotBasePrefab* spot, float time, Callback endAction) {
    // The callback still runs, so a sequence waiting for the camera does not stall.
    if (!spot) return Call(endAction); // nothing to look at
    auto place = spot->gameObject().localPosition();
    // Aims at the middle of the picture standing on the place: at y 100 with a height of 80 the
    // camera goes to 140.
    SetMapCamera(place.x, place.y + float(spot->SpriteHeight() / 2), place.z, time, std::move(endAction));
}
}
