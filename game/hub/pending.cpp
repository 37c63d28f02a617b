// Parts of the hub that are declared and still without their work. What they promise to tell, they tell at once, so
// that the hub goes on.
#include "engine/core/log.h"
#include "engine/scene/graph.h"
#include "engine/view/sprite.h"
#include "game/common/format_text.h"
#include "game/common/helpers/action_extensions.h"
#include "game/hub/base_core.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_gimmick_component.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_information_component.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_line_sprite.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/stand_figure_slide_component.h"
#include "game/masterdata/tables/map/map.h"
#include "game/masterdata/tables/map/war.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(BaseCore)
FIELDS(MapCamera)
FIELDS(MapGimmickComponent)
FIELDS(QuestBoardListViewManager)
FIELDS(QuestInformationComponent)
FIELDS(ScrPlayerStatus)
FIELDS(ScrTerminalMap, dispRoot, spotMaskObj, allMaskObj, mapCamera)
FIELDS(SrcSpotBasePrefab)
FIELDS(srcLineSprite)
FIELDS(StandFigureSlideComponent)
using Act = std::function<void()>;

// ---- the globe
void BaseCore::SetRotateY_PointInitAngle() {
    auto angles = gameObject().localEulerAngles();
    gameObject().localEulerAngles({angles.x, PointInitAngle, angles.z});
}

// ---- the map
void MapScroll::StartAutoMove(Vec3, float, Easing::TYPE, Act endAct, bool) {
    notBuilt("MapScroll.StartAutoMove");
    Call(endAct);
}
void MapZoom::StartAutoZoom(float, float, Easing::TYPE, Act endAct) {
    notBuilt("MapZoom.StartAutoZoom");
    Call(endAct);
}
void ScrTerminalMap::InitMapCamera() { notBuilt("MapCamera.Init"); }
void ScrTerminalMap::ProcessMapCamera(bool) { notBuilt("MapCamera.Process"); }
void ScrTerminalMap::SetCore(GameObject*) { notBuilt("ScrTerminalMap.SetCore"); }
void ScrTerminalMap::SetDisp(bool isDisp) { dispRoot->isActive(isDisp); }
void ScrTerminalMap::ReleaseMap(bool) { allMaskObj->isActive(false); }
void ScrTerminalMap::Fadein_MapDisp_Start() { notBuilt("ScrTerminalMap.Fadein_MapDisp_Start"); }
void ScrTerminalMap::Quit(int32_t) { notBuilt("ScrTerminalMap.Quit"); }
void ScrTerminalMap::AllMaskStart(bool, bool) { allMaskObj->isActive(true); }
void ScrTerminalMap::DestroyEventActionEffect() {}
StateMachine* ScrTerminalMap::mfGetMyFsmP() { return get<StateMachine>(); }
SrcSpotBasePrefab* ScrTerminalMap::GetFocusSpot() const { return nullptr; }
void ScrTerminalMap::SetSpotClickAct(Callback) { notBuilt("ScrTerminalMap.smfSpotBtn_Click"); }
void ScrTerminalMap::SetMapCamera_FocusSpot(SrcSpotBasePrefab*, float, Callback endAction) {
    notBuilt("ScrTerminalMap.SetMapCamera");
    Call(endAction);
}
void ScrTerminalMap::SetPlayerIcon(GameObject*) { notBuilt("ScrTerminalMap.SetPlayerIcon"); }
void ScrTerminalMap::MovePlayerIcon(GameObject*, int32_t, Callback endFunc, float) {
    notBuilt("ScrTerminalMap.MovePlayerIcon");
    Call(endFunc);
}
Vec3 ScrTerminalMap::LocalPosFromCoord(float x, float y, float offsetX, float offsetY) const {
    auto& map = mfGetMapEnt();
    float w = map ? float(map->mapImageW) : 0, h = map ? float(map->mapImageH) : 0;
    return {x - w / 2 + offsetX, h / 2 - y + offsetY, 0}; // from the picture's upper left corner to its middle
}
void ScrTerminalMap::UpdateAllSpotGameObject() { notBuilt("ScrTerminalMap.UpdateAllSpotGameObject"); }
bool ScrTerminalMap::RequestMapChange(int32_t, int32_t, int32_t) {
    notBuilt("ScrTerminalMap.RequestMapChange");
    return false;
}
void ScrTerminalMap::UpdateEventBoardGame(Callback callback) {
    notBuilt("ScrTerminalMap.UpdateEventBoardGame");
    Call(callback);
}

// ---- what lies on it
std::string SrcSpotBasePrefab::GetGobjName(int32_t id) { return formatText("Spot_{0:D2}", id); }
int32_t SrcSpotBasePrefab::SpriteHeight() const {
    auto sprite = gameObject().getBelow<Sprite>();
    return sprite ? sprite->height() : 0;
}
void SrcSpotBasePrefab::SetTouchType(MapControl::SpotInfo::TouchType type) {
    if (mMapCtrl_SpotInfo) mMapCtrl_SpotInfo->SetTouchType(type);
}
void SrcSpotBasePrefab::SetBtnColliderEnable(bool) { notBuilt("SrcSpotBasePrefab.SetBtnColliderEnable"); }
void SrcSpotBasePrefab::SetState(STATE, Act endAct) {
    notBuilt("SrcSpotBasePrefab.SetState");
    Call(endAct);
}
void SrcSpotBasePrefab::SetQaaScaleAnimQuick(bool isDisp) { gameObject().localScale(Vec3(isDisp ? 1 : 0)); }
void SrcSpotBasePrefab::SetQaaColorAnimQuick(bool) { notBuilt("SrcSpotBasePrefab.SetContrast"); }
void SrcSpotBasePrefab::SetSpotUIwithImgId(int32_t) { notBuilt("SrcSpotBasePrefab.SetSpotUI"); }
void SrcSpotBasePrefab::SelectSpot(bool) { notBuilt("SrcSpotBasePrefab.SelectSpot"); }
std::string srcLineSprite::GetGobjName(int32_t id) { return formatText("Spot_Line_{0:D2}", id); }
void srcLineSprite::SetState(STATE, Act end_act) {
    notBuilt("srcLineSprite.SetState");
    Call(end_act);
}
std::string MapGimmickComponent::GetGobjName(int32_t id) { return formatText("MapGimmick_{0:D2}", id); }
void MapGimmickComponent::SetState(STATE, Act endAct) {
    notBuilt("MapGimmickComponent.SetState");
    Call(endAct);
}
void MapGimmickComponent::SetDispAnim(bool isDisp) { SetDispAnimQuick(isDisp); }
void MapGimmickComponent::SetDispAnimQuick(bool isDisp) { gameObject().isActive(isDisp); }
void MapGimmickComponent::SetMoveAnim(Vec3 posTo, float, Easing::TYPE, Act callback) {
    gameObject().localPosition(posTo);
    Call(callback);
}

// ---- boards and the window beside them
bool QuestBoardListViewManager::SetMode(InitMode mode, Act end_act, bool) {
    initMode = mode == InitMode::EXIT || mode == InitMode::FADE_OUT ? InitMode::NONE : mode;
    gameObject().isActive(initMode != InitMode::NONE);
    Call(end_act);
    return true;
}
void QuestBoardListViewManager::SetupDisp() { notBuilt("QuestBoardListViewObject.SetupDisp"); }
bool QuestInformationComponent::Setup(int32_t, DisplayScene) {
    notBuilt("QuestInformationComponent.Setup");
    return false;
}
void QuestInformationComponent::Open() {}
bool QuestInformationComponent::AutoOpen(int32_t, DisplayScene) { return false; }
void QuestInformationComponent::Close() { settedQuestId = -1; }
void QuestInformationComponent::CloseWindow(bool) { Close(); }
bool QuestInformationComponent::isListBuilding() const { return false; }
void QuestInformationComponent::SetResetReady(bool) {}
void ScrTerminalListTop::SelectedQuest() { notBuilt("ScrTerminalListTop.SelectedQuest"); }
ListViewObject* ScrTerminalListTop::GetFocusQuest() const {
    auto rows = mQuestBoardListViewManager->ObjectList();
    return rows.empty() ? nullptr : rows[0];
}
void ScrTerminalListTop::ShowingInfoAllOff() { notBuilt("QuestBoardListViewManager.SetShowingInfoAllOff"); }
void ScrTerminalListTop::InfoSettedUp(int32_t) { notBuilt("ScrTerminalListTop.InfoSettedUp"); }
void ScrTerminalListTop::ReleaseAsset() { notBuilt("QuestBoardListViewManager.ReleaseAsset"); }

// ---- the player's strip
void ScrPlayerStatus::SetCloseGiftAct(std::function<bool(bool)>) { notBuilt("ScrPlayerStatus.SetCloseGiftAct"); }
void ScrPlayerStatus::SetRecoverAct(Act) { notBuilt("ScrPlayerStatus.SetRecoverAct"); }
void ScrPlayerStatus::FrameIn(bool) { notBuilt("ScrPlayerStatus.FrameIn"); }
void ScrPlayerStatus::FrameOut(bool) {}
void ScrPlayerStatus::mfInitUserData() { notBuilt("ScrPlayerStatus.mfInitUserData"); }
void ScrPlayerStatus::DisableAllBtn() { notBuilt("ScrPlayerStatus.DisableAllBtn"); }
void ScrPlayerStatus::EnableAllBtn() {}
bool ScrPlayerStatus::IsCommandSpellActive() const { return false; }
bool ScrPlayerStatus::IsLocationBusy() const { return false; }
void ScrPlayerStatus::OpenMasterMission(Act callback, int32_t) {
    notBuilt("ScrPlayerStatus.OpenMasterMission");
    Call(callback);
}
int64_t ScrPlayerStatus::GetMstMissionStarts() { return 0; }

// ---- the servant
void StandFigureSlideComponent::Setup(const Ref<UserServantEntity>&, int32_t, Callback end_act) {
    notBuilt("StandFigureSlideComponent.Setup");
    Call(end_act);
}
void StandFigureSlideComponent::SlideIn(Callback end_act) {
    mIsFrameIn = true;
    Call(end_act);
}
void StandFigureSlideComponent::SlideOut(Callback end_act, bool) {
    mIsFrameIn = false;
    Call(end_act);
}
void StandFigureSlideComponent::OnClickBtn() { Call(mBtnAct); }
bool StandFigureSlideComponent::IsMoving() const { return false; }
}
