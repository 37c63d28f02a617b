#pragma once
// Fetches a mission's reward: is there room for it, the request, the shows, and the window that tells what came.
//
//     co_await receiveMissionReward(rewardPanel.get(), mission, true, [&] { isReceived = true; });
//
// `received` runs as soon as the player has it, before anything is shown. An event's missions have words of their own.
#include "engine/core/object.h"
#include "engine/core/task.h"

namespace game {
using namespace engine;
struct EventMissionEntity;
Task receiveMissionReward(Ptr<GameObject> panel, Ref<EventMissionEntity> mission, bool isOfEvent,
                          std::function<void()> received);
}
