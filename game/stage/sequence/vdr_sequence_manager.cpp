#include "game/stage/sequence/vdr_sequence_manager.h"
#include "engine/scene/tween.h"
#include "engine/view/sprite.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/field/battle_action_camera.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(VDRSequenceManager, faderObject, way)
CALLABLE(VDRSequenceManager, OnClickSkip)

// ---- the battle
void VDRSequenceManager::setup(BattlePerformance& performance) { performance_ = &performance; }
Camera* VDRSequenceManager::mainCamera() const { return performance_ ? performance_->actorcamera() : nullptr; }
GameObject* VDRSequenceManager::getCameraTransform(const std::string& name) const {
    auto rig = performance_ ? performance_->actioncamera.get() : nullptr;
    return rig ? rig->gameObject().find(name) : nullptr;
}
GameObject* VDRSequenceManager::getCharacterPosition(const std::string& name) const {
    return performance_ ? performance_->getFieldMotionObject(name) : nullptr;
}

// ---- over it
Colour VDRSequenceManager::colour() const { return faderObject->colour(); }
void VDRSequenceManager::colour(Colour colour) { faderObject->colour(colour); }
void VDRSequenceManager::leave(Colour left, float time) {
    way->isActive(false);
    ScriptManager::closeNpCaptions();
    colour(left);
    if (left.a < 0.01f || time <= 0) return destroy(&gameObject());
    ColourTween::begin(faderObject->gameObject(), time, {left.r, left.g, left.b, 0}).onFinished.add(whileAlive([this] {
        destroy(&gameObject());
    }));
}
void VDRSequenceManager::OnClickSkip() {
    if (auto player = BattleSequenceManager::Instance()) player->skip();
}
}
