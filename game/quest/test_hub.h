#pragma once
// For tests: builds the quest tree as the hub does, all frames at once.
#include "engine/core/world.h"
#include "game/common/base_mono_behaviour.h"
#include "game/quest/quest_tree.h"

namespace game {
// Gives the number of frames that it took.
inline int32_t inHub(const std::function<engine::Task(std::function<void()>)>& begin) {
    auto& hub = engine::world().addRoot(new engine::GameObject("hub"));
    bool isDone = false;
    hub.add<BaseMonoBehaviour>().run(begin([&] { isDone = true; }));
    int32_t frames = 0;
    for (; !isDone && frames < 100; ++frames) engine::world().frame(1.0 / 60);
    engine::world().destroyNow(hub);
    return isDone ? frames : -1;
}
inline int32_t enterHub() {
    return inHub([](auto end) { return QuestTree::Instance().Init(end); });
}
}
