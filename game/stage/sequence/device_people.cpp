#include "game/stage/sequence/device_people.h"
#include "game/stage/actors/actor_motions.h"

namespace game {
FIELDS(USVDRChrPlayAnimEvent, animationName, playbackSpeed)
FIELDS(USVDRPlayTargetAnimationEvent, target)
FIELDS(USVDRChrDispChangeEvent, target, IsDisp)

void USVDRChrPlayAnimEvent::fire() {
    for (auto object : whom()) {
        auto motions = object->get<ActorMotions>();
        if (!motions || !motions->checkAnimation(animationName)) continue;
        motions->setTimeScale(playbackSpeed);
        motions->playAnimation(animationName);
    }
}
void USVDRChrPlayAnimEvent::end() {
    for (auto object : whom()) {
        if (auto motions = object->get<ActorMotions>()) motions->setTimeScale(1);
    }
}

void USVDRChrDispChangeEvent::fire() {
    for (auto object : side(target)) {
        if (actor() && object == &actor()->gameObject()) continue;
        before_.emplace_back(object, object->isActive());
        object->isActive(IsDisp);
    }
}
void USVDRChrDispChangeEvent::end() {
    for (auto& [object, wasShown] : std::exchange(before_, {})) {
        if (object) object->isActive(wasShown);
    }
}
}
