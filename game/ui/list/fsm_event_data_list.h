#pragma once
// Events of a state machine, each with a caption: a screen lists the captions and sends the event that is picked.
#include "engine/core/object.h"

namespace engine {
class StateMachine;
}
namespace game {
using namespace engine;

struct FsmEventData {
    std::string eventData = "none", title;
    const std::string& EventData() const { return eventData; }
    void EventData(std::string name) { eventData = std::move(name); }
    const std::string& Title() const { return title; }
    void Title(std::string caption) { title = std::move(caption); }
};

class FsmEventDataList : public Component {
public:
    Ptr<StateMachine> targetFSM;
    std::string events; // in a layout: "EVENT caption, OTHER_EVENT another caption"

    StateMachine* TargetFSM() const { return targetFSM; }
    void TargetFSM(StateMachine* machine) { targetFSM = machine; }
    int32_t Length() const { return int32_t(eventDataList.size()); }
    void Length(int32_t count) { eventDataList.resize(size_t(std::max(count, 0))); } // the first ones stay
    FsmEventData& Get(int32_t index) { return eventDataList.at(size_t(index)); }
    const std::string& GetEventData(int32_t index) { return Get(index).eventData; }
    const std::string& GetTitle(int32_t index) { return Get(index).title; }
    void SendEvent(int32_t index);
    void wake() override;
    COMPONENT(FsmEventDataList)

private:
    std::vector<FsmEventData> eventDataList;
};
}
