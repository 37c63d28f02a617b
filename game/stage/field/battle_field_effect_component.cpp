/*
 * Turns numbers into entries of two comma lists: an effect is created below root2D, a colour
 * becomes the ambient light of the scene. The effect is an object of its own, replaced at each
 * change, whereas the light is shared by the whole scene and has to be put back in the end.
 */
#include "game/stage/field/battle_field_effect_component.h"
#include "engine/scene/text_form.h"
#include "engine/view/light.h"

namespace game {
FIELDS(BattleFieldEffectComponent, root2D, fieldeffect, ambientlist)
CALLABLE(BattleFieldEffectComponent, setFieldEffect, setAmbientColor)

static std::vector<std::string> listed(const std::string& text) {
    std::vector<std::string> found;
    split(text, ',', [&](std::string_view one) { found.emplace_back(one); });
    return found;
}
std::vector<std::string> BattleFieldEffectComponent::getFieldEffects() const { return listed(fieldeffect); }
void BattleFieldEffectComponent::setFieldEffect(int32_t index) {
    // The old effect goes before the index is looked at, so an index outside the list simply
    // clears the field.
    destroy(std::exchange(viewobject, nullptr).get());
    auto known = getFieldEffects();
    if (index < 0 || size_t(index) >= known.size()) return;
    viewobject = createObject(known[size_t(index)], root2D);
    if (!viewobject) return;
    viewobject->layerOfAll(layerOf("Battle2D"));
    viewobject->isActive(true);
}
int32_t BattleFieldEffectComponent::getAmbientColors() const { return int32_t(listed(ambientlist).size()); }
void BattleFieldEffectComponent::setAmbientColor(int32_t index) {
    auto colours = listed(ambientlist);
    Colour light(1);
    // An index outside the list, or a text that can't be read as a colour, leaves the present
    // light as it is.
    if (index >= 0 && size_t(index) < colours.size() && colour(colours[size_t(index)], light)) SceneLight::ambient(light);
}
// The light outlasts this component, so it returns to white for whatever comes next.
void BattleFieldEffectComponent::destroyed() { SceneLight::ambient(Colour(1)); }
}
