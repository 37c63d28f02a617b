#pragma once
// What people do during a treasure device.
#include "game/stage/sequence/device_event.h"

namespace game {
class USVDRChrPlayAnimEvent : public DeviceEvent { // whom the track is bound to
public:
    std::string animationName;
    float playbackSpeed = 1;
    void fire() override;
    void end() override;
    void stop() override { end(); }
    COMPONENT(USVDRChrPlayAnimEvent)

protected:
    virtual Objects whom() const { return target() ? Objects{target()} : Objects{}; }
};
class USVDRPlayTargetAnimationEvent : public USVDRChrPlayAnimEvent {
public:
    EffectTarget target = EffectTarget::Target;
    COMPONENT(USVDRPlayTargetAnimationEvent)

protected:
    Objects whom() const override { return targets(target); }
};
// Shows or hides a side until the event's end, or until the device's. Its own player stays.
class USVDRChrDispChangeEvent : public DeviceEvent {
public:
    ChangeTarget target = ChangeTarget::Actor;
    bool IsDisp = false;
    void fire() override;
    void end() override;
    void stop() override { end(); }
    void undo() override { end(); }
    COMPONENT(USVDRChrDispChangeEvent)

private:
    std::vector<std::pair<Ptr<GameObject>, bool>> before_;
};
}
