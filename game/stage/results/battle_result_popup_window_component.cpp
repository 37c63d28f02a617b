/*
 * Opens and closes small windows over a result page, and fills the one that compares a trial's
 * knockdowns with the record. Both ways go through the base window's animation, whose end gives
 * touches back or sends "END_PROC". The window has to sit below a BattleResultComponent, which is
 * used without a check.
 */
#include "game/stage/results/battle_result_popup_window_component.h"
#include "engine/scene/clip_player.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/common/ui/colours.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/results/battle_result_component.h"

namespace game {
FIELDS(BattleResultPopupWindowComponent, rootObj, titleAnim)
FIELDS(BattleResultKnockdownComponent, battleLabels, recordLabels, recordRenewalSp)

void BattleResultPopupWindowComponent::InitPopup() {
    setInitData(ACTIONTYPE::ALPHA, 0.15f, false);
    // Stays false until setData finds that the trial is open, so a window without data isn't
    // offered.
    isOpenPossible = false;
    if (rootObj) rootObj->isActive(false);
}
void BattleResultPopupWindowComponent::Open(EndCall call) {
    if (rootObj) rootObj->isActive(true);
    if (titleAnim) {
        titleAnim->stop();
        titleAnim->play();
    }
    auto& owner = *gameObject().getAbove<BattleResultComponent>();
    BattleWindowComponent::Open(whileAlive([&owner, call] {
        owner.setTouch(true);
        Call(call);
    }));
    SoundManager::playSystemSe(SeManager::SystemSeKind::STATUS_OPEN);
}
void BattleResultPopupWindowComponent::Close(EndCall call) {
    auto& owner = *gameObject().getAbove<BattleResultComponent>();
    // Touches are stopped before the animation starts. At its end the caller's callback runs
    // first, then the root is hidden, and only then does the state machine hear of it.
    owner.setTouch(false);
    BattleWindowComponent::Close(whileAlive([this, &owner, call] {
        Call(call);
        if (rootObj) rootObj->isActive(false);
        owner.fsm->send("END_PROC");
    }));
}

// ---- a trial's knockdowns
static void fill(WiredList<Label>& labels, const QuestKnockdownInfo& info, Colour colour) {
    std::array texts{formatText("{0:N0}", info.knockdownNum), text("BATTLE_KNOCKDOWN_COUNT_NAME"),
                     formatText("{0:N0}", info.totalDamage)};
    // The shorter of the two decides, so a layout with fewer labels than texts is filled as far as
    // it goes.
    for (size_t i = 0; i < std::min(labels.size(), texts.size()); ++i) {
        labels[i].text(texts[i]);
        labels[i].colour(colour);
    }
}
void BattleResultKnockdownComponent::setData(const QuestKnockdownResult& result) {
    static const Colour WHITE(1);
    fill(battleLabels, result.current, WHITE);
    // Only the record's side is coloured for a new best; this battle's figures stay white.
    fill(recordLabels, result.record, result.isNewRecord ? RaisedColour : WHITE);
    if (recordRenewalSp) recordRenewalSp->isActive(result.isNewRecord);
    isOpenPossible = result.isTrialOpen;
}
}
