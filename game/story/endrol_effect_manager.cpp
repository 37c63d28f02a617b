/*
 * Draws the moments of the lights beforehand and starts each light when its moment comes.
 * SetEndRollTimes fills the list of times and the free places, update counts the time and takes
 * moments off the list, and InstansiateEffect uses up one place for each light. EndEffect only
 * drops the moments to come; lights already shining play out, and update destroys them.
 */
#include "game/story/endrol_effect_manager.h"
#include "engine/core/random.h"
#include "engine/core/world.h"
#include "engine/view/particles.h"

namespace game {
FIELDS(EndrolEffectManager, effectObject)

std::vector<Vec2> EndrolEffectManager::CalcGridPoint() {
    static constexpr float Width = 1024, Height = 576, Diamond = 44.5f, Names = 257;
    std::vector<Vec2> places;
    for (int32_t row = 0; row < 26; ++row) {
        for (int32_t column = 0; column < 23; ++column) {
            // Odd rows stand half a diamond, 22.25, further right: row 0 begins at x = -512, row 1
            // at -489.75.
            Vec2 place{-Width / 2 + Diamond * (float(column) + float(row % 2) / 2),
                       Height / 2 + 0.5f - Diamond / 2 * float(row)};
            if (std::abs(place.x) >= Names) places.push_back(place);
        }
    }
    return places;
}
void EndrolEffectManager::SetEndRollTimes(const Waves& waves, GameObject& parent) {
    objectParent = &parent;
    passageTime = 0;
    effectOccurrenceTime.clear();
    bgGridPointList = CalcGridPoint();
    // At least 0.1, or an overlap as long as the wave would keep the loop from ending. With length
    // 4, overlap 1 and allTime 60, waves begin at 0, 3, 6 and so on up to 57, and the last one is
    // cut to 3.
    auto step = std::max(waves.length - waves.overlap, 0.1f);
    for (float start = 0; start < waves.allTime; start += step) {
        auto length = std::min(waves.length, waves.allTime - start);
        for (auto left = randomRange(waves.least, waves.most + 1); left > 0; --left)
            effectOccurrenceTime.push_back(start + waves.waitTime + randomRange(0.0f, length));
    }
    std::ranges::sort(effectOccurrenceTime, std::greater());
}
void EndrolEffectManager::EndEffect() { effectOccurrenceTime.clear(); }
void EndrolEffectManager::update() {
    passageTime += float(world().clock.delta);
    // A long frame may pass several moments, hence a loop.
    while (!effectOccurrenceTime.empty() && effectOccurrenceTime.back() <= passageTime) {
        effectOccurrenceTime.pop_back();
        InstansiateEffect();
    }
    std::erase_if(shining, [](auto& effect) {
        auto particles = effect ? effect->template getBelow<ParticleSystem>() : nullptr;
        if (particles && particles->isAlive()) return false;
        destroy(effect.get());
        return true;
    });
}
void EndrolEffectManager::InstansiateEffect() {
    // Once the places are used up, the remaining moments pass without a light.
    if (bgGridPointList.empty() || !objectParent || !effectObject.size()) return;
    auto which = size_t(randomRange(0, int32_t(bgGridPointList.size())));
    auto& seed = effectObject[size_t(randomRange(0, int32_t(effectObject.size())))];
    auto& effect = *createObject(&seed, objectParent);
    effect.localPosition({bgGridPointList[which], 0});
    effect.isActive(true);
    bgGridPointList.erase(bgGridPointList.begin() + int64_t(which));
    shining.push_back(&effect);
}
}
