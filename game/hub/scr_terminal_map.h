#pragma once
// The map of a war, which the hub shows instead of the world: places, the roads between them, and the player's icon.
//
// Its order of steps is a graph on the same object, which calls operations here by name and hears their ends as events:
//
//     evGo_Map        from outside: shows the map of the war that the hub has chosen
//     evGoBack_Earth  from outside: closes the chosen place, or leaves the map
//
// Places, roads and decorations are made anew each time the map is shown; what was loaded for them stays until the hub
// shows another war or the world. Where the player's icon stands is kept on the device for each map.
#include "game/hub/map_button_control.h"
#include "game/hub/map_parts.h"
#include "game/quest/map_control.h"
#include <functional>

namespace engine {
class StateMachine;
}
namespace game {
class AssetData;
class BaseCore;
class Custom2dSplineMesh;
class EventBoardGame;
class MapCamera;
class MapEffectComponent;
class MapGimmickComponent;
class SpotLargeComponent;
class SrcSpotBasePrefab;
class TerminalSceneComponent;
class TitleInfoControl;
class srcLineSprite;
struct EventDetailEntity;
struct EventScriptEntity;

class ScrTerminalMap : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    using Asset = Ref<AssetData>;

    static constexpr float PLAYER_ICON_SCL = 0.8f, PLAYER_ICON_ACTIVE_ANIM_LENGTH = 0.25f;
    static constexpr Vec3 PLAYER_ICON_POS{0, 40, 0}, PATH_LENGTH_POS{-108, -2, 0}; // from their place
    static constexpr float SPOT_FOCUS_TIME_INTO_MAP = 0.001f, SPOT_MASK_FADE_TIME = 0.25f;
    static constexpr const char *SAVE_KRY_PLAYER_ICON = "TerminalPlayerIcon",
                                *SAVE_KRY_PLAYER_MAP = "TerminalPlayerMap", *SAVE_KRY_BASE_MAP = "TerminalBaseMap";
    static constexpr int32_t MAP_UPPER_BOUND = 9999; // longer map ids take longer names
    static constexpr int64_t EVENT_RACE_RESULT_DISTANCE_MAX = 9999999;
    static constexpr const char *MAP_IMAGE_ASSET_PATH = "Terminal/MapImgs/",
                                *ASSETS_NAME_PACK = "Terminal/QuestMap/Capter{0:D4}",
                                *ASSETS_NAME_PACK_MULTI_MAP = "Terminal/QuestMap/Capter{0:D4}_{1:D4}",
                                *ASSETS_NAME_BG = "img_questmap_{0:D6}", *ASSETS_NAME_ATLAS = "QMap_Cap{0:D4}_Atlas",
                                *ASSETS_NAME_ATLAS_MULTI_MAP = "QMap_Cap{0:D4}_{1:D4}_Atlas",
                                *ASSETS_NAME_MAP_EFFECT = "MapEffect_{0:D4}_{1:D2}",
                                *ASSETS_NAME_MAP_EFFECT_UPPER = "MapEffect_{0:D6}_{1:D2}",
                                *ASSETS_NAME_MAP_GIMMICK = "MapGimmick_{0:D4}",
                                *ASSETS_NAME_SPOT_ROAD = "img_road{0:D4}_{1:D2}",
                                *ASSETS_NAME_SPOT_PATH = "MapSpotPath_{0}", *FIRST_FADE_TYPE_DURATION = "fadeIn";

    // ---- the hub's changes between world and map: scr_terminal_map_view.cpp
    void InitMapCamera();
    void ProcessMapCamera(bool isMapTouchEnabled); // each frame
    void SetCore(GameObject* core);                // the globe
    void SetDisp(bool isDisp);                     // the map, or else the world
    void Fadein_MapDisp_Start();
    void FrameInUI();
    void FrameOutUI(bool isForce);
    void Quit(int32_t quitType); // a TerminalSceneComponent::QUIT_TYPE
    bool IsEnabledToUseEventItem() const;
    GameObject* getDispRoot() const { return dispRoot; }
    GameObject* GetSpotMaskObj() const { return spotMaskObj; }
    GameObject* GetAllMaskObj() const { return allMaskObj; }

    // Covers the map. A clear mask only takes the touches; a fixed one is there at once.
    void AllMaskStart(bool isClearMask, bool isFixedAllMask);
    void AllMaskEnd(); // it fades away
    void ForceOffSpotLarge();

    // ---- the graph. The list keeps in step with it: it waits while the map comes or goes.
    StateMachine* mfGetMyFsmP();
    bool isAway();  // the hub shows the world, and nothing else is on its way
    bool isReady(); // the player may choose a place, or leave
    void mfCallFsmEvent(const std::string& eventName);
    void mfSetFsmValueInt(const std::string& name, int32_t value);
    int32_t mfGetFsmValueInt(const std::string& name);
    void mfSetFsmValueBool(const std::string& name, bool value);
    void mfSetFsmValueVector3(const std::string& name, Vec3 value);
    void mcbfCheckSceneStatus();
    void mcbfEarthTurns(); // the world is seen
    void mcbfZoomIn();     // into the war's mark on the globe; GO_NEXT, also when there is none
    void mcbfZoomOut();
    void mcbfWhiteOut_ToMap();
    void mcbfWhiteIn_ToMap();
    void mcbfWhiteOut();
    void mcbfWhiteIn_ToWorld();
    void mcbfSpotMaskStart();
    void mcbfSpotMaskEnd();
    void mcbfMapTouchEnable();
    void MapTouchEnableAuto(); // goes on where the player left for a quest
    void mcbfMapTouchDisable();

    // ---- whether what an event shows is still true
    bool IsCheckExpiration() const { return mIsCheckExpiration; }
    void IsCheckExpiration(bool is) { mIsCheckExpiration = is; }
    void CheckUpdateRequest(bool isFromTerminal, Callback callback);
    void InitCheckUpdateRequest(Callback callback); // before each load of a map
    void BeginRaidUpdateRequest(bool isFromTerminal, Callback callback);
    void StartRaidAnimation();
    void TerminalSceneRefresh(bool isFromTerminal);
    static bool IsDialogOnActive();

    // ---- what it shows; nothing before the first map
    const Ref<MapControl::WarInfo>& mfGetWarInfo() const { return mWarInfo; }
    const Ref<MapControl::MapInfo>& mfGetMapInfo() const { return mMapInfo; }
    const Ref<WarEntity>& mfGetWarEnt() const { return mWarEnt; }
    const Ref<MapEntity>& mfGetMapEnt() const { return mMapEnt; }
    const MapAtlases& GetAtlases() const { return assetsAtlases; }
    const Asset& GetAssetData() const { return mapAssetData; }
    const Asset& GetMultiMapAssetData() const { return mapMultiAssetData; }
    const Asset& GetMapImgAssetData() const { return mapImgAssetData; }
    const Asset& getMapInfoAssetData() const { return mapInfoAssetData; }
    const Asset& getMapInfoEffectAssetData() const { return mapInfoEffectAssetData; }
    GameObject* GetMapObject(const std::string& name) const; // a template that was loaded for the war or the map
    int32_t BeforeClearQuestIdForAction = 0;                 // the quest whose clear is being shown

    // ---- places, roads, decorations: scr_terminal_map.cpp
    void smfMap2d_SpotMarkCreate();
    SrcSpotBasePrefab* mfMap2d_Create_SpotBySpotInfo(const Ref<MapControl::SpotInfo>& spotInfo);
    Custom2dSplineMesh* mfMap2d_Create_PathBySpotId(int32_t spotId, GameObject*& pathLength);
    GameObject* CreatePathLengthObject(int64_t length);
    void mfMap2d_Create_LineBySpotID(const Ref<MapControl::SpotRoadInfo>& spotRoadInfo);
    MapGimmickComponent* CreateMapGimmick(const Ref<MapControl::MapGimmickInfo>& mapGimmickInfo);
    Vec3 LocalPosFromCoord(float x, float y, float offsetX, float offsetY) const; // of a place on the map's picture
    GameObject* GetSpotGameObject(int32_t spotId) const;
    void UpdateSpotGameObject(int32_t spotId);
    void UpdateAllSpotGameObject();
    SrcSpotBasePrefab* GetFocusSpot() const;
    void SetSpotClickAct(Callback action) { mSpotClickAct = std::move(action); } // at the next tap on a place, once
    void smfSpotBtn_Click(GameObject* spotObject);
    void StandOn(SrcSpotBasePrefab& spot); // the player goes there
    void ShowDueGimmicks();                // those whose condition has come true
    void smfSpot_SetPos(int32_t) { mfCallFsmEvent("evSpotSet_Finish"); }

    void SetMapCamera(float x, float y, float z, float time, Callback endAction);
    void SetMapCamera_FocusSpot(SrcSpotBasePrefab* spot, float time, Callback endAction);

    std::string GetSaveKey_PlayerIcon(bool isMultiMap) const;
    std::string GetSaveKey_PlayerMap() const;
    std::string GetSaveKey_BaseMap() const;
    int32_t GetPlayerSpotId() const; // -1: the player was never here
    void SetPlayerIcon(GameObject* spotObject);
    void MovePlayerIcon(GameObject* spotObject, int32_t spotId, Callback endFunc, float time);
    void ShowActivePlayerIcon();

    // ---- loading: scr_terminal_map_load.cpp
    void smfMap2d_LoadStart();
    void LoadMap();
    void ReleaseMap(bool isWithAssets);
    void DestroyMapObjs();
    void eventInfoAssetLoad(Callback callback); // what a race shows in the title bar
    bool IsMapChangeable() const { return mWarInfo && mWarInfo->IsMultiMap(); }
    bool RequestMapChange(int32_t mapId, int32_t focusSpotId, int32_t playerSpotId); // false: it stays
    void smfSetMapChange();

    // ---- what happens by itself before the player goes on: scr_terminal_map_actions.cpp
    void EventActionPlay();
    void AfterActionPlay();
    void ShowEventRaceBoostEffect(int32_t eventId, Callback callback);
    void EventScriptPlay();
    void EventScriptCaller(int32_t index);
    void OnEndEventScripts(const Ref<EventScriptEntity>& nowEventScriptEnt);
    void OnEveryActionEnd();
    void showEventScriptDlgs(Callback callback);
    void DestroyEventActionEffect();
    void RemoveEventActionEffect() { DestroyEventActionEffect(); }
    void UpdateEventBoardGame(Callback callback);

    void wake() override;
    void enable() override;
    void update() override;
    void destroyed() override;

    Wired<TerminalSceneComponent> terminalScene;
    Wired<GameObject> dispRoot, rootRoadP, rootSpotP, rootPathP, rootGimmickP, rootEffectP, rootEventObjP;
    Wired<GameObject> spotMaskObj, allMaskObj;
    Wired<MapCamera> mapCamera;
    Wired<MapButtonControl> mapButtonGrid;
    Wired<SpotLargeComponent> spotLargeComponent;
    Wired<EventBoardGame> boardGame;
    Ptr<GameObject> servantRoot, worldBg, worldCamera; // hidden while the map shows
    Template<SrcSpotBasePrefab> pfbBaseP;
    Template<srcLineSprite> pfbLineP;
    Template<Sprite> pfbPlayerP;
    Template<Label> pfbPathLength;
    COMPONENT(ScrTerminalMap)

private:
    TitleInfoControl& titleBar() const;
    int32_t eventId() const { return mWarInfo ? mWarInfo->GetEventId() : 0; }
    Ref<EventDetailEntity> eventDetail() const;
    bool isBoostWaiting() const; // a race's, which hides where the player stands until it was shown on its map
    void InitTitleInfo();
    void setHeader(int32_t beforeClearQuestId);
    void selectMap();
    void leaveBoards();
    void fadeMask(GameObject* mask, float alpha);
    BaseCore* visibleEarth() const;
    bool hasZoomedOut = false; // the world has faded in with it
    void changeMap();
    void uncoverChange(std::function<void()> then); // at once, unless changing the map has covered the screen
    bool isChangeCovered = false;

    struct Marks;
    void chooseIconAndFocus(const Marks& marks);
    void savePlayerSpot(int32_t spotId);
    void placeAlongPath(GameObject& spot, const SpotEntity& row, bool isShown);
    static bool readPathRate(int32_t spotId, bool isLimit, float& rate);

    void takeMapRow();
    std::string packName() const;
    std::string multiPackName() const;
    int32_t packMapId() const;
    void load(Asset ScrTerminalMap::* held, const std::string& name, Callback next);
    void loadMultiPack(Callback next);
    static void release(Asset& held);
    void takeAtlases(const Asset& pack, const std::string& name);
    void LoadAllAtlases();
    void LoadMapEffectPrefab();
    void CreateMapEff();
    void DestroyMapEff();
    void LoadMapImgTex(Callback endCallback);
    void LoadFinishMapPack();
    void buildFromPacks();
    Task WaitScriptLoad();

    void playRaceResult(const Ref<EventScriptEntity>& script);
    void queueRaceRewards(int32_t raceEventId, int32_t termId);

    Ref<MapControl::WarInfo> mWarInfo;
    Ref<MapControl::MapInfo> mMapInfo;
    Ref<WarEntity> mWarEnt;
    Ref<MapEntity> mMapEnt;
    int32_t currentWarId = -1, currentMapId = -1, currentAssetId = -1;
    int32_t currentMapImageId = 0, currentMapImageW = 0, currentMapImageH = 0;
    int32_t requestedMapId = 0, requestFocusSpotId = -1, requestPlayerSpotId = -1;
    bool isFirstFade = false, isFirstMap = false; // its first showing may come slowly; no map of the war was shown yet
    bool mIsCheckExpiration = false, isRaidMap = false;

    Asset mapAssetData, mapMultiAssetData, mapImgAssetData, mapInfoAssetData, mapInfoEffectAssetData;
    Ptr<Texture> currentMapTexture;
    MapAtlases assetsAtlases;
    std::vector<Ptr<GameObject>> mapEffectPrefabList;
    std::vector<Ptr<MapEffectComponent>> mapEffectList;
    Ptr<GameObject> mapGimmickPrefab;
    uint32_t loads_ = 0; // tells what arrives late

    std::vector<Ptr<MapGimmickComponent>> gimmickList;
    Ptr<GameObject> playerIcon, spotTouchObj, eventActionEffect;
    Ptr<SrcSpotBasePrefab> mFocusSpot;
    Callback mSpotClickAct;
    std::vector<Ref<EventScriptEntity>> eventScriptCallingList;
    int32_t eventScriptCallingIdx = 0;
};
}
