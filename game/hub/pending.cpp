// Parts of the hub that are declared and still without their work. What they promise to tell, they tell at once, so
// that the hub goes on.
#include "engine/core/log.h"
#include "game/hub/quest_information_component.h"

namespace game {
FIELDS(QuestInformationComponent)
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
}
