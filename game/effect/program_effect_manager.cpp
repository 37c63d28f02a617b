/*
 * Creates effects from built-in layouts below a parent object and finds them again by searching
 * its direct children, so no list of running effects is kept. A new effect gets its settings
 * through Init, reports with started() that it is prepared, and begins to move in EffectResume. A
 * pause holds back that last step until Resume.
 */
#include "game/effect/program_effect_manager.h"

namespace game {
FIELDS(ProgramEffectComponent, effectName)

void ProgramEffectComponent::Init(float time, Colour color, float range, bool isSkipped, bool isPaused) {
    duration = time;
    effectColor = color;
    effectRange = range;
    isSkip = isSkipped;
    isPause = isPaused;
    gameObject().name("Effect(" + effectName + ")");
    if (auto parent = gameObject().parent()) SetLayer(parent->layer());
}
void ProgramEffectComponent::started() {
    // This and Resume share the start between them: whichever comes second, the preparation or the
    // end of the pause, calls EffectResume.
    isStart = true;
    if (!isPause) EffectResume();
}
void ProgramEffectComponent::Resume(bool isSkipped) {
    isSkip = isSkipped;
    // Resume on an effect that isn't paused only updates isSkip. Before started() it merely clears
    // the pause, and started() then sets the effect moving.
    bool wasPaused = std::exchange(isPause, false);
    if (isStart && wasPaused) EffectResume();
}
void ProgramEffectComponent::Stop() { destroy(&gameObject()); }
void ProgramEffectComponent::update() {
    UITweenRenderer::update();
    // The time also grows while the effect is paused or not yet prepared.
    totalTime += float(world().clock.delta);
}

std::vector<ProgramEffectComponent*> ProgramEffectManager::Get(GameObject* parent, Name effectName) {
    std::vector<ProgramEffectComponent*> found;
    for (auto child : parent ? parent->children() : std::vector<GameObject*>()) {
        auto effect = child->get<ProgramEffectComponent>();
        // An empty name matches each effect, and a null parent gives an empty result.
        if (effect && (effectName.empty() || effect->EffectName() == effectName)) found.push_back(effect);
    }
    return found;
}
bool ProgramEffectManager::IsStart(GameObject* parent, Name effectName) {
    // With no matching effect this is true, so a caller who waits for the start isn't held up by
    // an effect that doesn't exist.
    return std::ranges::all_of(Get(parent, effectName), [](auto effect) { return effect->IsStart(); });
}
static GameObject* create(const std::string& folder, GameObject* parent, const std::string& effectName, Vec3 pos,
                          float time, Colour color, float range, bool isSkip, bool isPause) {
    auto object = parent ? BaseMonoBehaviour::CreateObjectStatic(folder + effectName, parent) : nullptr;
    auto effect = object ? object->get<ProgramEffectComponent>() : nullptr;
    if (!effect) return nullptr;
    object->localPosition(pos);
    // The name has to be set before Init, which builds the object's name from it: "Flash" gives
    // "Effect(Flash)".
    effect->effectName = effectName;
    effect->Init(time, color, range, isSkip, isPause);
    return object;
}
GameObject* ProgramEffectManager::CreateMainEffect(GameObject* parent, Name effectName, Vec3 pos, float time,
                                                   Colour color, float range, bool isSkip, bool isPause) {
    return create("Effect/Program/", parent, effectName, pos, time, color, range, isSkip, isPause);
}
GameObject* ProgramEffectManager::CreateCharaEffect(GameObject* parent, Name effectName, Vec3 pos, float time,
                                                    Colour color, float range, bool isSkip, bool isPause) {
    return create("Effect/Program/Chara/", parent, effectName, pos, time, color, range, isSkip, isPause);
}
void ProgramEffectManager::Resume(GameObject* parent, Name effectName, bool isSkip) {
    for (auto effect : Get(parent, effectName)) effect->Resume(isSkip);
}
void ProgramEffectManager::Stop(GameObject* parent, Name effectName) {
    // Get returns a list of its own, so destroying the effects doesn't disturb the loop.
    for (auto effect : Get(parent, effectName)) effect->Stop();
}
}
