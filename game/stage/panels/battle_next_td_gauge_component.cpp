/*
 * Builds two matching rows of pips, front and back, and recolours the front one as the turns run
 * down. setInitGauge must come first, since it makes the pips that setValue then counts and
 * changes; with no pips setValue does nothing.
 */
#include "game/stage/panels/battle_next_td_gauge_component.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/common_function.h"
#include "game/masterdata/localization_manager.h"

namespace game {
FIELDS(BattleNextTDgaugeComponent, gaugeFrontRoot, gaugeBackRoot, gaugeIcon, gaugebackIcon, width, room)

void BattleNextTDgaugeComponent::wake() {
    auto text = game::text("BATTLE_CHARGE");
    // Getting the key itself back means there is no such text, so a fixed caption is used.
    if (auto caption = gaugeBackRoot->getBelow<Label>()) caption->text(text == "BATTLE_CHARGE" ? "Charge" : text);
    // These are only patterns to copy from; the copies are switched on one by one.
    for (auto seed : {gaugeIcon.get(), gaugebackIcon.get()})
        if (seed) seed->isActive(false);
}
void BattleNextTDgaugeComponent::setHide() {
    gaugeFrontRoot->isActive(false);
    gaugeBackRoot->isActive(false);
}
void BattleNextTDgaugeComponent::setInitGauge(int32_t now, int32_t max, bool isSealed) {
    // The old pips go first, so the gauge can be set up again for another length.
    for (auto* pips : {&gaugeList, &gaugebackList}) {
        for (auto& pip : *pips) destroy(pip.get());
        pips->clear();
    }
    // A sealed device gets no pips at all, which also hides both rows below.
    int32_t count = isSealed ? 0 : max;
    for (auto root : {gaugeFrontRoot.get(), gaugeBackRoot.get()}) {
        root->isActive(count > 0);
        root->localScale(CommonFunction::reduced(count, room));
    }
    auto add = [this](std::vector<Ptr<GameObject>>& pips, GameObject* seed, GameObject& root, int32_t i) {
        auto pip = createObject(seed, &root);
        if (!pip) return;
        pip->localPosition({width * float(i), 0, 0});
        pip->isActive(true);
        pips.emplace_back(pip);
    };
    for (int32_t i = 0; i < count; ++i) {
        add(gaugeList, gaugeIcon, *gaugeFrontRoot, i);
        add(gaugebackList, gaugebackIcon, *gaugeBackRoot, i);
    }
    setValue(isSealed ? 0 : now);
}
void BattleNextTDgaugeComponent::setValue(int32_t turns) {
    int32_t count = int32_t(gaugeList.size());
    if (count == 0) return;
    // Fills from the left by the turns already waited: of 5 pips with 2 turns left, 0 to 2 are
    // filled and 3 and 4 are empty. At 0 turns all take the ready look.
    for (int32_t i = 0; i < count; ++i) changeGauge(i, turns == 0 ? 2 : i < count - turns ? 1 : 0);
    auto blink = gaugeFrontRoot->get<AlphaTween>();
    auto widget = gaugeFrontRoot->get<Widget>();
    if (!blink || !widget) return;
    // It blinks at one turn left and faster at none. Otherwise the opacity is set back to full, as
    // a tween stopped midway would leave the row half faded.
    bool isNear = turns == 0 || turns == 1;
    if (isNear)
        blink->duration = turns == 0 ? 0.3f : 0.7f;
    else
        widget->alpha(1);
    blink->isEnabled(isNear);
}
void BattleNextTDgaugeComponent::changeGauge(int32_t index, int32_t type) {
    // An index outside the row is ignored.
    if (index < 0 || size_t(index) >= gaugeList.size()) return;
    if (auto pip = gaugeList[size_t(index)]->getBelow<Sprite>(true))
        pip->spriteName(type == 2 ? "icon_count_02" : type == 1 ? "icon_count_01" : "icon_count_bg");
}
}
