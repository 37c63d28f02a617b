#include "game/stage/effects/battle_effect_control.h"
#include "engine/core/log.h"
#include "engine/scene/resources.h"
#include "engine/scene/text_form.h"
#include "game/assets/spawner.h"
#include "game/common/format_text.h"

namespace game {
FIELDS(BattleEffectControl, EffectList, damageObjectlist, buffTextObjectlist, buffTextClassIconObjectList,
       buffIconObject, avoidanceObject, avoidanceTextObject, invincibleObject)

// ---- the store
GameObject* BattleEffectControl::at(const std::string& list, size_t index) {
    GameObject* found = nullptr;
    size_t i = 0;
    split(list, ',', [&](std::string_view path) {
        if (i++ == index) found = Resources::object(path);
    });
    return found;
}
void BattleEffectControl::wake() {
    auto spawner = Spawner::Instance();
    if (!spawner) return;
    auto keep = [&](GameObject* seed, int32_t count) {
        if (seed) spawner->Precache(seed, count);
    };
    for (auto [id, count] : {std::pair(ID::TITLE_CRITICAL, 5),
                             {ID::TITLE_WEEK, 5},
                             {ID::STAR, 50},
                             {ID::HEAL_NO, 3},
                             {ID::REGIST, 5},
                             {ID::STAR_DEAL, 50}})
        keep(getListEffect(id), count);
    for (auto list : {&damageObjectlist, &buffTextObjectlist, &buffTextClassIconObjectList})
        split(*list, ',', [&](std::string_view path) { keep(Resources::object(path), 5); });
}
GameObject* BattleEffectControl::spawn(GameObject* seed) {
    if (!seed) return nullptr;
    auto spawner = Spawner::Instance();
    return spawner ? spawner->Spawn(seed) : engine::createObject(seed, &gameObject());
}
GameObject* BattleEffectControl::getListEffect(ID id) { return at(EffectList, size_t(id)); }
GameObject* BattleEffectControl::getEffectInstantiate(ID id) { return spawn(getListEffect(id)); }
void BattleEffectControl::destroyInstantiate(GameObject* obj) {
    if (!obj) return;
    if (auto spawner = Spawner::Instance())
        spawner->Despawn(obj, true);
    else
        destroy(obj);
}

// ---- numbers and texts
GameObject* BattleEffectControl::getDamageObject(bool critical, bool week, bool resist) {
    return spawn(at(damageObjectlist, critical ? 1 : week ? 2 : resist ? 3 : 0));
}
GameObject* BattleEffectControl::setBuffIconObject(const BattleBuffData::Icons& bufflist) {
    if (!bufflist || bufflist.isEmpty()) return nullptr;
    constexpr float STEP = -44;
    auto& row = gameObject().addChild("BuffIcons");
    for (size_t i = 0; i < bufflist.size(); ++i) {
        auto icon = createObject(buffIconObject, &row);
        if (!icon) continue;
        icon->localPosition({STEP * float(i), 0, 0});
        notBuilt("BattleServantBuffIconComponent.setIcon");
    }
    return &row;
}
static size_t place(int32_t color) { return size_t(std::max(color - 1, 0)); }
GameObject* BattleEffectControl::getBuffTextObject(int32_t color) {
    auto found = at(buffTextObjectlist, place(color));
    return spawn(found ? found : at(buffTextObjectlist, 0));
}
GameObject* BattleEffectControl::getBuffTextClassIconObject(int32_t color) {
    auto found = at(buffTextClassIconObjectList, place(color));
    return spawn(found ? found : at(buffTextClassIconObjectList, 0));
}
GameObject* BattleEffectControl::getavoidanceObject() { return Resources::object(avoidanceObject); }
GameObject* BattleEffectControl::GetAvoidanceTextObject() { return Resources::object(avoidanceTextObject); }
GameObject* BattleEffectControl::getinvincibleObject() { return Resources::object(invincibleObject); }

// The glow on a chest tells how rare the drop is.
GameObject* BattleEffectControl::getTreasureObject(int32_t rarity, GameObject* rootTr) {
    bool isItem = rarity > 999;
    auto chest = createObject(
        isItem ? "effect/obj_treasure_item01" : formatText("effect/obj_treasure{0:D2}", rarity % 3 + 1), rootTr);
    auto node = chest ? chest->find("treasure") : nullptr;
    bool isRare = isItem ? rarity == 1001 : rarity >= 3 && rarity <= 5;
    bool isPrecious = isItem ? rarity == 1002 : rarity >= 6 && rarity <= 8;
    if (node && (isRare || isPrecious)) createObject(isRare ? "effect/obj_treasure_p" : "effect/obj_treasure_pp", node);
    return chest;
}
}
