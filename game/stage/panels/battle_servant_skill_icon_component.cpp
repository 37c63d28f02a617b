/*
 * Shows one skill with its picture, the turns until it is ready, and why its owner can't use it,
 * and passes taps on. SetSkillInfo does the main work and can be called again at any time: it
 * draws the charge first, then lets a seal or stun cover it, and ends with the rank-up effect,
 * whose tint depends on that mark. If both hold, a task shows them in turn. That task ends when
 * the panel is hidden, so each refresh checks whether it still runs.
 */
#include "game/stage/panels/battle_servant_skill_icon_component.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/effect/common_effect_component.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/stage/panels/battle_performance_player.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/master_skill_use.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
FIELDS(BattleServantSkillIConComponent, showType, skillIcon, turnNoLabel, root, turnNoLabelBase, flashIcon, rankupRoot,
       noActSprite, changeTimeSealSprite)
CALLABLE(BattleServantSkillIConComponent, OnClickIcon, OnLongTapIcon)
using RankUpState = BattleRankUpSkillInfoData::RankUpState;
static const Colour Grey(0.5f, 0.5f, 0.5f, 1);

void BattleServantSkillIConComponent::wake() {
    auto touch = gameObject().getBelow<UITouchPress>(true);
    if (!touch) return;
    touch->isLongPressFast = true;
    touch->onClick.set(this, "OnClickIcon");
    touch->onLongPress.set(this, "OnLongTapIcon");
}
// The skill must not be null. For the two turn counts 0 means that nothing holds him back; a
// negative one still does, but shows no number.
void BattleServantSkillIConComponent::SetSkillInfo(In<BattleSkillInfoData> skill, bool isActSkill,
                                                   int32_t sealSkillTurn, int32_t noActTurn) {
    skillInfo = skill;
    (root ? *root : gameObject()).isActive(true);
    if (skill->isItemIcon())
        AtlasManager::SetItem(skillIcon, skill->itemImageId);
    else
        AtlasManager::SetSkillIcon(skillIcon, skill->skillId());
    if (skill->isPassive && turnNoLabelBase) turnNoLabelBase->isActive(false);
    if (showType == SHOW_TYPE::NOTOUCH) {
        setCollider(false);
    } else if (!skill->isPassive) {
        skillIcon->colour(skill->isChargeOK() ? Colour(1) : Grey);
        setCollider(true);
        updateFlashSkill();
        changeTurnCount(skill->getChargeTurn());
    }
    if (noActSprite) {
        bool isSealed = sealSkillTurn != 0, isStunned = noActTurn != 0;
        noActSprite->gameObject().isActive(isSealed || isStunned);
        bool isBoth = isSealed && isStunned;
        // The task may have left the mark half faded, so it is stopped and the mark made fully
        // visible at once.
        if (!isBoth && takingTurns_ != 0) {
            stop(std::exchange(takingTurns_, 0));
            AlphaTween::begin(noActSprite->gameObject(), 0, 1);
        }
        // This clears the flag itself, so the flash stays off after the seal has ended until
        // setflashFlg(true) is called.
        if (isSealed || isStunned) setflashFlg(false);
        // Stored before showMark, which takes its number from here. The running task reads them
        // too and so picks up new counts at its next change.
        tweenNoSkillTurn = sealSkillTurn;
        tweenNoActTurn = noActTurn;
        if (isSealed != isStunned)
            showMark(isStunned);
        else if (isBoth && world().jobs.isRunning(takingTurns_))
            showMark(isStunShown_);
        else if (isBoth) // it has ended when the panel was hidden
            takingTurns_ = run(takeTurns());
        if ((isSealed || isStunned) && !isActSkill && !isBoth) setTurnLabel(isSealed ? sealSkillTurn : noActTurn);
    }
    UpdateSkillRankUpEffect();
}
// -1 only stops taps, 0 hides the whole icon, and other values change nothing.
void BattleServantSkillIConComponent::setNoSkill(int32_t val) {
    if (val == -1) setCollider(false);
    if (val == 0) (root ? *root : gameObject()).isActive(false);
}
void BattleServantSkillIConComponent::setflashFlg(bool flg) {
    flashFlg = flg;
    updateFlashSkill();
}
void BattleServantSkillIConComponent::updateFlashSkill() {
    if (flashIcon) flashIcon->isActive(skillInfo && flashFlg && skillInfo->isChargeOK());
}
void BattleServantSkillIConComponent::setCollider(bool flg) {
    if (auto touch = gameObject().getBelow<Collider>(true)) touch->isEnabled(flg);
}
// Where the number has no base of its own, the label itself is switched. At 0 or less the old text
// stays, but hidden.
void BattleServantSkillIConComponent::changeTurnCount(int32_t turn) {
    (turnNoLabelBase ? *turnNoLabelBase : turnNoLabel->gameObject()).isActive(turn > 0);
    if (turn > 0) turnNoLabel->text(std::to_string(turn));
}
// Two counts make one shown turn, rounded up: 4 and 3 give 2, 1 gives 1. -1 gives 0, which hides
// the number. Charge turns don't come through here, they are already whole.
void BattleServantSkillIConComponent::setTurnLabel(int32_t turn) { changeTurnCount((turn + 1) / 2); }

// ---- why its owner can't use it
void BattleServantSkillIConComponent::showMark(bool isStun) {
    isStunShown_ = isStun;
    noActSprite->spriteName(isStun ? "icon_sealact_skill" : "icon_sealact_seal");
    setTurnLabel(isStun ? tweenNoActTurn : tweenNoSkillTurn);
}
// A mark fades in and out, then the other one does.
Task BattleServantSkillIConComponent::takeTurns() {
    // Runs without end, until it is stopped or its object is hidden. The picture changes while the
    // mark is invisible, so the player sees no jump.
    for (bool isStun = false;; isStun = !isStun) {
        showMark(isStun);
        noActSprite->alpha(0);
        AlphaTween::begin(noActSprite->gameObject(), changeTimeSealSprite, 1).ease = Ease::OutCirc;
        // The tween doesn't hold the task up, so it waits just as long itself. At 0.5 seconds a
        // mark takes one second, and both together two.
        co_await seconds(changeTimeSealSprite);
        AlphaTween::begin(noActSprite->gameObject(), changeTimeSealSprite, 0).ease = Ease::InCirc;
        co_await seconds(changeTimeSealSprite);
    }
}

// ---- effects
void BattleServantSkillIConComponent::showChageEffect() {
    // The flag is cleared in the skill itself, so each charge flashes once, however often this is
    // called.
    if (skillInfo && std::exchange(skillInfo->isCharge, false)) procFlash();
}
void BattleServantSkillIConComponent::procFlash() {
    createObject("effect/ef_command_flash01", root ? root.get() : &gameObject());
}
RankUpState BattleServantSkillIConComponent::GetRankUpState() const {
    auto rising = skillInfo.as<BattleRankUpSkillInfoData>();
    // Skills of another kind give Undefined, which counts as not risen.
    return rising ? rising->GetRankUpState() : RankUpState::Undefined;
}
bool BattleServantSkillIConComponent::UpdateSkillRankUpEffect() {
    auto state = GetRankUpState();
    bool isRisen = state == RankUpState::RightAfterUp || state == RankUpState::AlreadyUp, isChanged = false;
    // An effect already there is kept, so repeated refreshes don't pile up copies. Init learns
    // whether the rise is an old one or has just happened.
    if (isRisen && !rankupEffect && rankupRoot) {
        auto shown = createObject("effect/data/effect/ef_skill_rankup01", rankupRoot.get());
        rankupEffect = shown ? shown->getBelow<CommonEffectComponent>() : nullptr;
        if (rankupEffect) rankupEffect->Init(state == RankUpState::AlreadyUp);
        isChanged = bool(rankupEffect);
    } else if (!isRisen && rankupEffect) {
        // The pointer is emptied before the effect is stopped, so a later rise creates a new one.
        std::exchange(rankupEffect, {})->Stop();
        isChanged = true;
    }
    if (auto mark = rankupEffect ? rankupEffect->gameObject().getBelow<Sprite>(true) : nullptr)
        mark->colour(noActSprite && noActSprite->gameObject().isActive() ? Grey : Colour(1));
    return isChanged;
}
void BattleServantSkillIConComponent::RemoveEffectClearRankUpBuff() {
    // Unlike the refresh above, this removes the effect at once, and only in state None; Undefined
    // leaves it.
    if (rankupEffect && GetRankUpState() == RankUpState::None) destroy(&std::exchange(rankupEffect, {})->gameObject());
}

// ---- taps
void BattleServantSkillIConComponent::OnClickIcon() { click(false); }
void BattleServantSkillIConComponent::OnLongTapIcon() { click(true); }
void BattleServantSkillIConComponent::click(bool isLong) {
    if (!skillInfo) return;
    // The same icon serves the party and the master, and what lies above it decides who gets the
    // tap. Under neither, nothing happens. A boost skill doesn't pass on whether the press was
    // long.
    if (auto party = gameObject().getAbove<BattlePerformancePlayer>())
        return party->onClickSkillIcon(skillInfo, isLong);
    auto master = gameObject().getAbove<MasterSkillUse>();
    if (!master) return;
    if (skillInfo->type == BattleSkillInfoData::TYPE::BOOST)
        master->clickBoostSkillIcon(skillInfo);
    else
        master->clickSkillIcon(skillInfo, isLong);
}
}
