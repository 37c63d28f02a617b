/*
 * Makes the numbers, texts, icons and chests that the battle shows, each from a seed named in a
 * comma-separated list, by a fixed path or handed in. A kind or colour becomes a position in such
 * a list, at finds the seed there, and spawn makes the object. wake has the Spawner prepare
 * copies; when there is no Spawner, objects are created and destroyed directly. A seed that is not
 * found gives null, which callers must expect.
 */
#include "game/stage/effects/battle_effect_control.h"
#include "engine/scene/resources.h"
#include "engine/scene/text_form.h"
#include "game/assets/spawner.h"
#include "game/common/format_text.h"
#include "game/stage/panels/battle_servant_buff_icon_component.h"

namespace game {
FIELDS(BattleEffectControl, EffectList, damageObjectlist, buffTextObjectlist, buffTextClassIconObjectList,
       buffIconObject, avoidanceObject, avoidanceTextObject, invincibleObject)

static constexpr const char *ITEM_CHEST = "effect/obj_treasure_item01", *RARE_GLOW = "effect/obj_treasure_p",
                            *PRECIOUS_GLOW = "effect/obj_treasure_pp";

// ---- the store
GameObject* BattleEffectControl::at(const std::string& list, size_t index) {
    GameObject* found = nullptr;
    size_t i = 0;
    // Empty entries count as positions, so places after a gap stay valid: in "a,,c" index 1 gives
    // null and 2 gives c. An index past the end gives null as well.
    split(list, ',', [&](std::string_view path) {
        if (i++ == index && !path.empty()) found = Resources::object(path);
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
                             {ID::HEAL_NO, 6},
                             {ID::REGIST, 5},
                             {ID::TITLE_CRITICAL_MISS, 3},
                             {ID::STAR_DEAL, 50}})
        keep(getListEffect(id), count);
    for (auto list : {&damageObjectlist, &buffTextObjectlist, &buffTextClassIconObjectList}) {
        split(*list, ',', [&](std::string_view path) { keep(Resources::object(path), 12); });
    }
    for (auto path : {&avoidanceObject, &avoidanceTextObject, &invincibleObject}) keep(at(*path, 0), 3);
    keep(at(buffIconObject, 0), 12);
    for (auto path : {"effect/obj_treasure01", "effect/obj_treasure02", "effect/obj_treasure03", ITEM_CHEST, RARE_GLOW,
                      PRECIOUS_GLOW})
        keep(Resources::object(path), 4);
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
    // This makes the same choice as spawn: objects go back to the Spawner, and are destroyed only
    // when there is none.
    if (auto spawner = Spawner::Instance())
        spawner->Despawn(obj, true);
    else
        destroy(obj);
}

// ---- numbers and texts
GameObject* BattleEffectControl::getDamageObject(bool critical, bool week, bool resist) {
    // When several hold, critical comes before week and week before resist: a hit that is both
    // critical and week takes entry 1.
    return spawn(at(damageObjectlist, critical ? 1 : week ? 2 : resist ? 3 : 0));
}
void BattleEffectControl::setBuffIconObject(GameObject& row, const BattleBuffData::Icons& bufflist) {
    constexpr float STEP = -18;
    // Icons run from the row's origin towards negative x: 0, -18, -36.
    float place = 0;
    for (auto& buff : orEmpty(bufflist)) {
        auto made = spawn(at(buffIconObject, 0));
        auto icon = made ? made->get<BattleServantBuffIconComponent>() : nullptr;
        if (!icon) return;
        made->parent(&row);
        made->localPosition({place, 0, 0});
        icon->setIcon(buff);
        place += STEP;
    }
}
// Colours count from 1 and positions from 0: 3 gives 2, while 0 and anything below it share the
// first place with 1.
static size_t place(int32_t color) { return size_t(std::max(color - 1, 0)); }
GameObject* BattleEffectControl::getBuffTextObject(int32_t color) {
    auto found = at(buffTextObjectlist, place(color));
    // A colour without an entry of its own falls back on the first.
    return spawn(found ? found : at(buffTextObjectlist, 0));
}
GameObject* BattleEffectControl::getBuffTextClassIconObject(int32_t color) {
    auto found = at(buffTextClassIconObjectList, place(color));
    return spawn(found ? found : at(buffTextClassIconObjectList, 0));
}
void BattleEffectControl::SetSpecialInvincibleObject(GameObject* obj) {
    specialInvincibleObject_ = obj;
    // wake does not prepare this object, so it is done here, with the same count as the other
    // protections. Null brings back the usual one.
    if (auto spawner = Spawner::Instance(); spawner && obj) spawner->Precache(obj, 3);
}
GameObject* BattleEffectControl::getProtectionObject(const BattleActionData::DamageData& damage,
                                                     const std::string& text) {
    // Avoidance goes before invincibility. The special object is used only when the hit is marked
    // for it and one has been set.
    if (damage.getAvoidance()) return spawn(at(text.empty() ? avoidanceObject : avoidanceTextObject, 0));
    return spawn(damage.isSpecialInvincible && specialInvincibleObject_ ? specialInvincibleObject_.get()
                                                                        : at(invincibleObject, 0));
}

// The glow on a chest tells how rare the drop is.
GameObject* BattleEffectControl::getTreasureObject(int32_t rarity, GameObject* rootTr) {
    // Up to 999 the chest repeats every three and the glow changes with the band: 1, 4 and 7 all
    // use chest 02, the first plain, then rare, then precious. Above that one chest serves all,
    // and only 1001 and 1002 glow.
    bool isItem = rarity > 999;
    auto chest =
        spawn(Resources::object(isItem ? ITEM_CHEST : formatText("effect/obj_treasure{0:D2}", rarity % 3 + 1)));
    if (chest) chest->parent(rootTr);
    auto node = chest ? chest->find("treasure") : nullptr;
    bool isRare = isItem ? rarity == 1001 : rarity >= 3 && rarity <= 5;
    bool isPrecious = isItem ? rarity == 1002 : rarity >= 6 && rarity <= 8;
    if (node && (isRare || isPrecious)) spawn(Resources::object(isRare ? RARE_GLOW : PRECIOUS_GLOW))->parent(node);
    return chest;
}
}
