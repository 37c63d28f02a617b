#pragma once
// Distortion and blur of the whole stage of a story.
#include "engine/core/record.h"

namespace engine {
class Material;
}
namespace game {
class ScriptActionRenderEffectController : public engine::Record {
public:
    explicit ScriptActionRenderEffectController(engine::Material* material);
    void Update(float delta);
    bool IsBusy() const;
    void SetDisable(); // the picture stays as it is
    void StopGaussianBlur(float sec);
};
}
