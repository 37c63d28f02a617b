#pragma once
// The map of a war, which the hub shows instead of the world: places, the roads between them, and the player's icon.
#include "game/common/base_mono_behaviour.h"
#include "game/quest/map_control.h"
#include <functional>

namespace engine {
class StateMachine;
}
namespace game {
class MapCamera;
class SrcSpotBasePrefab;
struct MapEntity;
struct WarEntity;

class ScrTerminalMap : public BaseMonoBehaviour {
public:
    static constexpr bool onePerScene = true;
    using Callback = std::function<void()>;

    // ---- the hub's changes between world and map
    void InitMapCamera();
    void ProcessMapCamera(bool isMapTouchEnabled); // each frame
    void SetCore(GameObject* core);                // the globe
    void SetDisp(bool isDisp);                     // the map, or else the world
    void ReleaseMap(bool isWithAssets);
    void Fadein_MapDisp_Start();
    void Quit(int32_t quitType);                              // a TerminalSceneComponent::QUIT_TYPE
    void AllMaskStart(bool isClearMask, bool isFixedAllMask); // covers the map
    void RemoveEventActionEffect() { DestroyEventActionEffect(); }
    void DestroyEventActionEffect();
    GameObject* getDispRoot() const { return dispRoot; }
    GameObject* GetSpotMaskObj() const { return spotMaskObj; }
    GameObject* GetAllMaskObj() const { return allMaskObj; }
    StateMachine* mfGetMyFsmP();

    // ---- what it shows; nothing before the first map
    const Ref<MapControl::WarInfo>& mfGetWarInfo() const { return mWarInfo; }
    const Ref<WarEntity>& mfGetWarEnt() const { return mWarEnt; }
    const Ref<MapEntity>& mfGetMapEnt() const { return mMapEnt; }
    int32_t BeforeClearQuestIdForAction = 0; // the quest whose clear is being shown

    // ---- places
    SrcSpotBasePrefab* GetFocusSpot() const;
    void SetSpotClickAct(Callback action); // at the next tap on a place, once
    void SetMapCamera_FocusSpot(SrcSpotBasePrefab* spot, float time, Callback endAction);
    void SetPlayerIcon(GameObject* spotObject);
    void MovePlayerIcon(GameObject* spotObject, int32_t spotId, Callback endFunc, float time);
    Vec3 LocalPosFromCoord(float x, float y, float offsetX, float offsetY) const; // of a place on the map's picture
    void UpdateAllSpotGameObject();

    // ---- wars with several maps
    bool IsMapChangeable() const { return mWarInfo && mWarInfo->IsMultiMap(); }
    bool RequestMapChange(int32_t mapId, int32_t focusSpotId, int32_t playerSpotId); // false: it stays

    void UpdateEventBoardGame(Callback callback);

    Wired<GameObject> dispRoot, spotMaskObj, allMaskObj;
    Wired<MapCamera> mapCamera;
    COMPONENT(ScrTerminalMap)

private:
    Ref<MapControl::WarInfo> mWarInfo;
    Ref<WarEntity> mWarEnt;
    Ref<MapEntity> mMapEnt;
};
}
