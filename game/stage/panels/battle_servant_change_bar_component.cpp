/*
 * Dresses an HP bar by swapping sprite names and sets marks along its length. Where the sprites
 * come from a gauge, cover has to run first: setBarType renames them, and setSplitHp measures the
 * front one to place its marks.
 */
#include "game/stage/panels/battle_servant_change_bar_component.h"
#include "engine/view/bars.h"
#include "engine/view/sprite.h"
#include "game/stage/panels/battle_hp_gauge_bar_component.h"

namespace game {
FIELDS(BattleServantChangeBarComponent, hpframe, frontHpBart, backHpBar, damageHpBart, splitSprite, splitTr, isBoss)

static Ptr<Sprite> frontOf(const ProgressBar& bar) { return dynamic_cast<Sprite*>(bar.foreground.get()); }
void BattleServantChangeBarComponent::cover(const BattleHpGaugeBarComponent& bar) {
    frontHpBart = frontOf(*bar.frontGauge);
    if (bar.damageGauge) damageHpBart = frontOf(*bar.damageGauge);
}
void BattleServantChangeBarComponent::setBarType(int32_t type, int32_t shiftIndex) {
    auto kind = std::to_string(type);
    auto show = [](const Ptr<Sprite>& sprite, const std::string& name) {
        if (sprite) sprite->spriteName(name);
    };
    if (isBoss) {
        show(hpframe, "mp_frame_" + kind);
        show(frontHpBart, "enemymp_" + kind);
        show(splitSprite, "mp_mark_" + kind);
        show(backHpBar, "mp_framebg_" + kind);
        return;
    }
    // With type 1 and 2 bars below, the front is hp_gauge_1_3 and hp_gauge_1_2 lies behind it;
    // with 0 below, the back gets an empty name.
    auto next = kind + "_" + std::to_string(shiftIndex + 1);
    show(hpframe, "hp_frame_" + kind);
    show(frontHpBart, "hp_gauge_" + next);
    show(damageHpBart, "hp_damage_" + next);
    show(backHpBar, shiftIndex > 0 ? "hp_gauge_" + kind + "_" + std::to_string(shiftIndex) : ""); // the next bar's
}
void BattleServantChangeBarComponent::setSplitHp(const List<int64_t>& split, int64_t maxHp) {
    // Old marks go before the checks, so an empty list or a maximum below 1 simply clears them.
    for (auto& mark : splitList) destroy(mark.get());
    splitList.clear();
    if (maxHp < 1 || !split || !splitSprite || !splitTr) return;
    splitSprite->gameObject().isActive(false);
    double width = frontHpBart ? double(frontHpBart->size().x) : 0;
    for (int64_t threshold : split) {
        auto mark = createObject(&splitSprite->gameObject(), splitTr.get());
        // At width 200 and 1000 HP, a threshold of 250 sits at 150, and one of 1000 at 0.
        mark->localPosition({float(width * double(maxHp - threshold) / double(maxHp)), 0, 0});
        mark->isActive(true);
        splitList.emplace_back(mark);
    }
}
}
