/*
 * Plays a buff on the master's corner: a text and a light are created beside it, the corner fades
 * in, and a task waits for the effect and fades it out. setMasterBuffEffectData just stores what
 * startMasterBuffEffect reads, so it comes first. play() and endMasterBuffEffect() share
 * isPlaying_ and the task named "buff"; the end can also be called from outside to cut the show
 * short. In the tactical position the corner stays up.
 */
#include "game/stage/panels/master_buff_effect.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/effect/effect_component.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/panels/battle_performance_master.h"

namespace game {
FIELDS(MasterBuffEffect)

BattlePerformanceMaster& MasterBuffEffect::master() const { return *get<BattlePerformanceMaster>(); }
void MasterBuffEffect::showButtons(bool isShown) const {
    for (auto button : {master().skillBtn.get(), master().menuBtn.get(), master().spellBtn.get()})
        button->isActive(isShown);
}
void MasterBuffEffect::setMasterBuffEffectData(const std::string& label, int32_t color, const Ids& effects) {
    masterBuffPopLabel = label;
    masterBuffPopLabelColor = color;
    masterBuffEffectList = effects;
}
void MasterBuffEffect::startMasterBuffEffect() {
    // A buff may start while the last one still runs, whose task would otherwise fade out and end
    // the new one.
    stop("buff");
    destroy(std::exchange(masterBuffPopLabelEffect, nullptr).get());
    destroy(std::exchange(masterBuffEffect, nullptr).get());
    auto& root = *master().master_root;
    auto over = root.parent();
    constexpr int32_t Colours = 3;
    int32_t colour = masterBuffPopLabelColor;
    // Numbers from 1 to 3 are accepted: 2 gives ef_poplabel02, while 0 or 7 falls back to
    // ef_poplabel01.
    if (colour < 1 || colour > Colours) colour = 1; // as over fighters
    masterBuffPopLabelEffect = createObject(formatText("effect/ef_poplabel{0:00}", colour), over, master().masterBtn);
    if (masterBuffPopLabelEffect) {
        auto place = masterBuffPopLabelEffect->localPosition();
        masterBuffPopLabelEffect->localPosition(place + Vec3(0, -42, 0));
        if (auto text = masterBuffPopLabelEffect->getBelow<Label>(true)) text->text(masterBuffPopLabel);
    }
    showButtons(false);
    masterBuffEffect = createObject("effect/ef_masterskill_buff", over, master().masterBtn);
    for (int32_t id : orEmpty(masterBuffEffectList)) {
        if (auto sound = BattleEffectUtility::getEffectSeName(id); !sound.empty())
            SoundManager::playSe("Battle", sound);
    }
    isPlaying_ = bool(masterBuffEffect);
    auto effect = masterBuffEffect ? masterBuffEffect->getBelow<EffectComponent>(true) : nullptr;
    root.isActive(true);
    alphaOf(root, masterIconHideAlpha);
    AlphaTween::begin(root, masterIconFadeTime, 1).ease = Ease::OutQuad;
    // With a result of 0 there is no task left to clear isPlaying_, and whoever polls it would
    // wait for ever.
    if (run(play(effect ? effect->endtime : 0), "buff") == 0) isPlaying_ = false;
}
Task MasterBuffEffect::play(float time) {
    // With an endtime of 2 this waits 2.25 s; the fade-out takes another 0.25 s after one more
    // frame.
    co_await seconds(masterIconFadeTime + time);
    isPlaying_ = false;
    // isPlaying_ is already false during this frame, so whoever polls it can move the battle on
    // before the position is checked.
    co_await nextFrame();
    if (master().director().isPositionTactical()) co_return; // it stays; the next phase brings the buttons
    AlphaTween::begin(*master().master_root, masterIconFadeTime, masterIconHideAlpha).ease = Ease::OutQuad;
    co_await seconds(masterIconFadeTime);
    endMasterBuffEffect();
}
void MasterBuffEffect::endMasterBuffEffect() {
    stop("buff");
    auto& root = *master().master_root;
    if (auto fade = root.get<AlphaTween>()) fade->isEnabled(false);
    showButtons(true);
    root.isActive(master().director().isPositionTactical());
    isPlaying_ = false;
    alphaOf(root, 1);
}
}
