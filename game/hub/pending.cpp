// Parts of the hub that are declared and still without their work. What they promise to tell, they tell at once, so
// that the hub goes on.
#include "engine/core/log.h"
#include "game/common/helpers/action_extensions.h"
#include "game/hub/quest_information_component.h"
#include "game/hub/scr_player_status.h"

namespace game {
FIELDS(QuestInformationComponent)
FIELDS(ScrPlayerStatus)
using Act = std::function<void()>;

// ---- boards and the window beside them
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
bool QuestInformationComponent::IsDisplayQuestInformation(int32_t) { return false; }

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
