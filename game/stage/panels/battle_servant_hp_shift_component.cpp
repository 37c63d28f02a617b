/*
 * Draws a boss's remaining HP bars as a row of icons copied from one template. setInitValue builds
 * the row and fills it, setValue redraws it from the combatant's counters, and the effect methods
 * play on a single icon. These and UpdateIcon look the icon up through icon(), which answers null
 * outside the row, so a wrong index does nothing.
 */
#include "game/stage/panels/battle_servant_hp_shift_component.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/common_function.h"
#include "game/effect/common_effect_component.h"

namespace game {
FIELDS(BattleServantHpShiftComponent, shiftIconClone, addPos, room, imageType)

std::string BattleServantHpShiftComponent::getSpriteName(int32_t number) const {
    return "hp_icon_" + std::to_string(imageType) + "_" + std::to_string(number);
}
GameObject* BattleServantHpShiftComponent::icon(int32_t index) const {
    return index >= 0 && size_t(index) < iconList.size() ? iconList[size_t(index)].get() : nullptr;
}
void BattleServantHpShiftComponent::setInitValue(const BattleServantData& combatant) {
    if (shiftIconClone) shiftIconClone->isActive(false);
    createIconList(combatant.GetMaxShiftIconCount());
    setValue(combatant);
    // Comes after setValue, which switches every icon on and would bring the hidden ones back.
    if (combatant.lowLimitShift > 0) UpdateHideInvalidIcon(combatant.GetMaxShiftIconPos());
}
void BattleServantHpShiftComponent::createIconList(int32_t count) {
    // A row of the right length is kept; a negative count means none.
    if (int32_t(iconList.size()) == std::max(count, 0)) return;
    for (auto& icon : iconList) destroy(icon.get());
    iconList.clear();
    gameObject().localScale(CommonFunction::reduced(count, room));
    for (int32_t i = 0; i < count && shiftIconClone; ++i) {
        auto icon = createObject(shiftIconClone.get(), &gameObject());
        icon->localPosition(addPos * float(i));
        iconList.emplace_back(icon);
    }
}
void BattleServantHpShiftComponent::setValue(const BattleServantData& combatant) {
    // With 3 icons, shiftSubCount 0 and shiftDeckIndex 1, full is 2: icons 0 and 1 are full, icon
    // 2 is empty.
    int32_t full = int32_t(iconList.size()) + combatant.shiftSubCount - combatant.shiftDeckIndex;
    for (int32_t i = 0; i < int32_t(iconList.size()); ++i) UpdateIcon(i, i >= full, true);
}
void BattleServantHpShiftComponent::UpdateHideInvalidIcon(int32_t position) {
    for (int32_t i = std::max(position + 1, 0); i < int32_t(iconList.size()); ++i) iconList[size_t(i)]->isActive(false);
}
void BattleServantHpShiftComponent::UpdateIcon(int32_t index, bool isEmpty, bool isShown) {
    auto object = icon(index);
    if (!object) return;
    // Full pictures are numbered from 2: index 0 with imageType 1 gives hp_icon_1_2, while number
    // 0 is the empty one.
    if (auto sprite = object->get<Sprite>()) sprite->spriteName(getSpriteName(isEmpty ? 0 : index + 2));
    object->isActive(isShown);
}
bool BattleServantHpShiftComponent::IsIconActive(int32_t index) const { return icon(index) && icon(index)->isShown(); }

void BattleServantHpShiftComponent::playShiftEffectBefore(const BattleServantData& combatant) {
    PlayShiftEffectGeneral(combatant.GetCurrentShiftPos(), {"hp_iconeffect_before_1_"});
}
void BattleServantHpShiftComponent::playShiftEffect(const BattleServantData& combatant) {
    int32_t index = combatant.GetCurrentShiftPos();
    PlayShiftEffectGeneral(index, {"hp_iconeffect_1_"});
    // Emptied once the effect has begun, and left hidden if it was hidden.
    if (icon(index)) UpdateIcon(index, true, icon(index)->isActive());
}
bool BattleServantHpShiftComponent::PlayShiftEffectGeneral(int32_t index, const EffectData& effect,
                                                           std::function<void(int32_t)> callback) {
    auto object = icon(index);
    if (!object) return false;
    // Holds its own copies, because the player may call it after this method has returned.
    auto told = [index, callback] {
        if (callback) callback(index);
    };
    auto entry = AssetManager::getAssetStorage(effect.prefixAsset);
    // Index 0 with hp_iconeffect_1_ looks for hp_iconeffect_1_2, the same number as in the icon's
    // full picture.
    auto seed = entry ? entry->GetObject<GameObject>(effect.prefixEffect + std::to_string(index + 2)) : nullptr;
    auto shown = createObject(seed, object);
    auto player = shown ? shown->getBelow<CommonEffectComponent>() : nullptr;
    if (player)
        player->Stop(true, told);
    else
        told();
    return true;
}
}
