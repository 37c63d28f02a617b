// Parts of the hub that are declared and still without their work. What they promise to tell, they tell at once, so
// that the hub goes on.
#include "engine/core/log.h"
#include "game/common/helpers/action_extensions.h"
#include "game/hub/base_core.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/quest_information_component.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"

namespace game {
FIELDS(BaseCore)
FIELDS(QuestBoardListViewManager)
FIELDS(QuestInformationComponent)
FIELDS(ScrPlayerStatus)
using Act = std::function<void()>;

// ---- the globe
void BaseCore::SetRotateY_PointInitAngle() {
    auto angles = gameObject().localEulerAngles();
    gameObject().localEulerAngles({angles.x, PointInitAngle, angles.z});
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
}
