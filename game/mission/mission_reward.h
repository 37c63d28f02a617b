#pragma once
// Fetches a mission's reward: is there room for it, the request, the shows, and the window that tells what came.
//
//     auto isReceived = std::make_shared<bool>(false);
//     co_await receiveMissionReward(rewardPanel.get(), mission, isReceived);
#include "engine/core/object.h"
#include "engine/core/task.h"

namespace game {
using namespace engine;
struct EventMissionEntity;
Task receiveMissionReward(Ptr<GameObject> panel, Ref<EventMissionEntity> mission, std::shared_ptr<bool> isReceived);
}
