#pragma once
// The little scene that follows on a fetched reward: talks, notices, pictures, a guide's words, the next mission. The
// master data say what happens at which level of a mission; nothing can be touched until it is over.
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/tables/event/event_mission_action.h"
#include "game/mission/mission_notify_manager.h"
#include <deque>
#include <optional>

namespace game {
// The screen of missions on which it plays. Each callback comes once, also when there is nothing to play.
class MissionActionScreen {
public:
    virtual ~MissionActionScreen() = default;
    virtual void stopSvtVoice() = 0;
    virtual void playEventMissionSvtVoice(const List<std::string>& voiceIds, Callback end) = 0;
    virtual void setNextMissionInfo(int32_t missionId, bool isOnWay, Callback end) = 0; // leads to it in the list
    virtual void playMusic() = 0;                                                       // again, after a talk
    virtual bool isEventReward() const { return false; }
    virtual int32_t guideSvtId() const { return 0; } // these two: of an event's rewards
    virtual std::string voiceAssetName() const { return {}; }
    virtual void endActions() {} // all is over, or broken off
};

class AutomatedAction : public SingletonMonoBehaviour<AutomatedAction> {
public:
    using Level = MissionProgressType::Type;
    Wired<GameObject> touchBlocker;

    // With `restrictMode` only the guide speaks: the mission's time is over. The screen is a component.
    template<class Screen> void SetMissionAction(Screen& screen, int32_t missionId, Level level, bool restrictMode) {
        begin(PtrBase(&screen), &screen, missionId, level, restrictMode);
    }
    void SetStatusMissionNotify(int32_t missionId, Level level, bool restrictMode); // banners wait for pictures to come
    void SetBackGroundUntouchable(bool on) { touchBlocker->isActive(on); }
    // When a mission leads to the hub, the guide may finish his words there: `callback` runs then, else at once.
    void SetCallbackforMissionVoice(Callback callback);
    bool speaksInHub() const { return voices_ > 0 && isGoneTerminal; }
    void TerminateMissionAction();
    // Kept as soon as a reward has come, so that the hub goes on with what follows even if the game ends before.
    static void SaveTerminalTransitionInfo(const MissionActionScreen& screen, int32_t missionId);
    COMPONENT(AutomatedAction)

private:
    using Action = Ref<EventMissionActionEntity>;
    void begin(PtrBase component, MissionActionScreen* screen, int32_t missionId, Level level, bool restrictMode);
    Task play();
    Task playTalk(Action action);
    Task playVoice(Action action);
    Task scroll(Action action);
    bool transitTerminal(const EventMissionActionEntity& action);
    void endVoice();
    MissionActionScreen* screen() const { return component_ ? screen_ : nullptr; }

    PtrBase component_;
    MissionActionScreen* screen_ = nullptr;
    std::deque<Action> actions_;
    std::optional<MissionNotifyPause> pause_;
    Callback afterVoiceCallback;
    int32_t voices_ = 0; // that are being said
    bool isGoneTerminal = false;
};
}
