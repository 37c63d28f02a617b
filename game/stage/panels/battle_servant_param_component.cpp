/*
 * Keeps one combatant's status panel up to date: face and names, HP, the treasure device's charge,
 * skills, buffs and the marks of aiming. setData ties the panel to a combatant and registers it
 * there; initUpdateView then sets up what depends on who it is, while updateView decides whether
 * the panel is seen and refreshes what changes in battle. What is shown can lag behind the rules:
 * HP wait for a new bar that is still to be played, and the charge follows the blows. Without a
 * combatant the panel is hidden.
 */
#include "game/stage/panels/battle_servant_param_component.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/battle/battle_logic.h"
#include "game/common/common_function.h"
#include "game/common/format_text.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_effect_control.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/panels/battle_hp_gauge_bar_component.h"
#include "game/stage/panels/battle_next_td_gauge_component.h"
#include "game/stage/panels/battle_np_gauge_system_component.h"
#include "game/stage/panels/battle_performance_player.h"
#include "game/stage/panels/battle_servant_change_bar_component.h"
#include "game/stage/panels/battle_servant_show_buff_component.h"
#include "game/stage/panels/battle_servant_skill_icon_component.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/small_icons.h"

namespace game {
FIELDS(BattleServantParamComponent, root, targetMark, lockTargetMark, selectMark, hplabel, maxhplabel, totalhplabel,
       levelLabel, nameLabel, shortNameLabel, breakSprite, friendIcon, roleTypeSprite, facetex, hpGauge, hpChange,
       hpShift, clsIconComponent, npcomp, nextTdGauge, showBuffComponent, skillIcon, hpformatflg, index)
CALLABLE(BattleServantParamComponent, changeHp, (updateNp, const Ref<BattleServantData>&),
         (updateNp, const Ref<BattleServantData>&, const List<Arg>&, int32_t), updateTDGauge,
         (updateView, const Ref<BattleServantData>&), fixUpdateStatus, changeUpdateStatus, shiftUpdateStatus,
         updateBuffIconList, callSkillIcon, onClickEnemyTarget, onLongPressEnemyTarget)
using EffectData = BattleServantHpShiftComponent::EffectData;
static const Colour Grey(0.3f, 0.3f, 0.3f, 1);

static void text(const Ptr<Label>& label, const std::string& text) {
    if (label) label->text(text);
}
static void show(const Ptr<Sprite>& sprite, const std::string& name) {
    if (!sprite) return;
    sprite->gameObject().isActive(!name.empty());
    if (!name.empty()) sprite->spriteName(name);
}

// ---- whose it is
void BattleServantParamComponent::wake() {
    auto touch = gameObject().getBelow<UITouchPress>(true);
    if (!touch) return;
    // Here a tap goes to the party by unique id, and there is no long press. Without a party
    // above, the panel stands for a target and takes both.
    if (auto party = gameObject().getAbove<BattlePerformancePlayer>()) { // whose panels show their details
        touch->onClick.set(whileAlive([this, party] {
            if (data) party->onClickServant(data->uniqueId);
        }));
        return;
    }
    touch->isLongPressFast = true;
    // Bound by name, so a renamed handler has to be renamed here and in CALLABLE as well.
    touch->onClick.set(this, "onClickEnemyTarget");
    touch->onLongPress.set(this, "onLongPressEnemyTarget");
}
void BattleServantParamComponent::setData(In<BattleServantData> combatant) {
    // The old combatant has to drop this panel first, while data still points to him.
    if (data) data->delParamObject(&gameObject());
    data = combatant;
    // INIT differs from both OPEN and CLOSE, so the next turn plays its clip whichever way it
    // goes.
    modeWindow = WINDOW_MODE::INIT;
    if (data) data->addParamObject(&gameObject());
    if (!data && npcomp) npcomp->resetSlider();
    initUpdateView(0);
    updateView();
    // -1 aims at nobody: the marks go out and, in a multi-target battle, every part is bright
    // again.
    setTargetMark(-1, Ids::empty());
}
// Sets up what depends on who the combatant is. The bits in notUpdated name what to leave alone:
// TD_GAUGE keeps the turn gauge as it is, which a shift can ask for through NotShiftUpdateFlag.
void BattleServantParamComponent::initUpdateView(int32_t notUpdated) {
    if (!data) return;
    if (facetex) ServantAssetLoadManager::loadStatusFace(facetex, data->getSvtId(), data->getDispLimitCount());
    if (clsIconComponent) clsIconComponent->SetImage(data->getClassId(), data->frameType);
    text(levelLabel, data->getLevelLabel());
    text(nameLabel, data->getServantName());
    setShortName();
    int32_t hp = data->getNowHp(), maxHp = data->getMaxHp();
    if (hpGauge) hpGauge->setInitValue(hp, maxHp);
    // Bars still below the present one: a list of 3 with shiftDeckIndex 1 leaves 2, and no list
    // leaves 0.
    int32_t further = data->shiftDeckList ? int32_t(data->shiftDeckList.size()) - data->shiftDeckIndex : 0;
    if (hpChange && hpGauge) hpChange->cover(*hpGauge);
    if (hpChange) hpChange->setBarType(1, further);
    if (hpShift) hpShift->setInitValue(*data);
    show(breakSprite, "");
    updateHplabel(hp, maxHp, true);
    if (npcomp) {
        npcomp->setLineCount(3);
        npcomp->setMaxParam(data->getCountMaxNp());
        npcomp->InitSliderValue();
        npcomp->setNowParam(data->np);
        npcomp->setUseNp(data->isAddNpGauge());
    }
    if (!(notUpdated & TD_GAUGE)) InitNextTdGauge();
    updateSkillIcon();
    show(friendIcon, data->flgEventJoin                           ? "icon_eventjoin_02"
                     : data->followerType != Follower::Type::NONE ? "icon_support_02"
                                                                  : "");
    setRoleTyoe();
}
static void shorten(std::string& name) { // by its last letter
    // Bytes of the form 10xxxxxx continue a UTF-8 letter. They go first, then the byte that begins
    // it: é, stored as C3 A9, loses A9 and then C3.
    auto isRest = [&] { return !name.empty() && (name.back() & 0xC0) == 0x80; };
    while (isRest()) name.pop_back();
    if (!name.empty()) name.pop_back();
}
// A long name is squeezed into the room that the layout gives it, and cut where nobody could read it.
void BattleServantParamComponent::setShortName() {
    if (!shortNameLabel) return;
    // Measured once, since the label is widened below and would otherwise give its widened size as
    // the room next time.
    if (shortNameWidth_ < 1) shortNameWidth_ = shortNameLabel->size().x;
    constexpr float Narrowest = 0.4f;
    auto name = data->getServantShortName(), shown = name;
    // With room for 100, text up to 250 wide is only squeezed; wider text loses a letter at a
    // time, measured with the ellipsis, until it fits or no name is left.
    while (!name.empty() && shortNameLabel->textWidth(shown) * Narrowest > shortNameWidth_) {
        shorten(name);
        shown = name + "…";
    }
    shortNameLabel->text(shown);
    float needed = shortNameLabel->textWidth(shown);
    float wide = std::max(shortNameWidth_, needed);
    shortNameLabel->size({wide, shortNameLabel->size().y});
    shortNameLabel->gameObject().localScale(CommonFunction::squeezed(wide, shortNameWidth_));
}
void BattleServantParamComponent::setRoleTyoe() {
    show(roleTypeSprite, !data->isEnemy        ? ""
                         : data->roleType == 2 ? "enemy_icon_leader"
                         : data->roleType == 3 ? "servant_icon"
                                               : "");
}
void BattleServantParamComponent::updateView() {
    auto core = perf ? perf->data->getPart(BattleData::MULTI_TARGET_POS::CORE) : nullptr;
    bool isOver = core && core->isDead() && core->isLeader; // the others fall with it
    bool isShown = data && data->isAlive() && !isOver;
    auto& panel = root ? *root : gameObject();
    // A panel already hidden is not brought back for this: one that is still active stays until
    // its gauge has run down, and update then has it hidden.
    isFalling = !isShown && data && panel.isActive() && hpGauge && hpGauge->isMoving();
    panel.isActive(isShown || isFalling);
    setTouch(isShown); // whoever gets up again can be touched again
    if (!isShown) return;
    changeHp(data);
    // The rules are through with an action before its first blow is seen: the charge follows what is shown of it.
    if (npcomp && !(perf && perf->currentAction())) npcomp->setNowParam(data->np);
    updateTDGauge(data);
    updateSkillIcon();
    updateBuffIcon();
}
// Waits for the gauge to stop; updateView then finds nothing moving, clears isFalling and hides
// the panel unless the combatant is alive again.
void BattleServantParamComponent::update() {
    if (isFalling && !hpGauge->isMoving()) updateView();
}

// ---- HP
void BattleServantParamComponent::updateHplabel(int32_t now, int32_t max, bool isShowBroken) {
    auto number = [this](int32_t n) { return formatText(hpformatflg ? "{0:N0}" : "{0}", n); };
    // At 0 HP, when the combatant can still shift, the break picture takes the place of all the
    // numbers. Callers make sure that there is a combatant.
    bool isBroken = breakSprite && isShowBroken && now <= 0 && data->isShiftableServant();
    show(breakSprite, isBroken ? "hp_break_1" : "");
    for (auto label : {hplabel.get(), maxhplabel.get(), totalhplabel.get()})
        if (label) label->gameObject().isActive(!isBroken);
    text(hplabel, number(now));
    text(maxhplabel, number(max));
    constexpr int32_t TooLong = 1'000'000; // to stand beside each other
    // A maximum of 999,999 gives both numbers with a slash, 1,000,000 only the present HP.
    text(totalhplabel, max < TooLong ? number(now) + "/" + number(max) : number(now));
}
void BattleServantParamComponent::changeHp(const Ref<BattleServantData>& combatant) {
    // Without the last check the new bar's HP would appear before its effect has been played.
    if (!data || !combatant || isBarOnItsWay()) return;
    int32_t hp = combatant->getNowHp(), maxHp = combatant->getMaxHp();
    updateHplabel(hp, maxHp, true);
    if (hpGauge) hpGauge->setValue(std::max(hp, 0), maxHp);
}

// ---- the treasure device
void BattleServantParamComponent::updateNp(const Ref<BattleServantData>& combatant) {
    if (npcomp && combatant && checkId(combatant->uniqueId)) npcomp->changeParam(combatant->np);
}
// Takes the charge from the list handed in rather than from np, so it can rise in step with what
// is seen. A place outside the list changes nothing: place 2 needs at least 3 entries.
void BattleServantParamComponent::updateNp(const Ref<BattleServantData>& combatant, const List<Arg>& points,
                                           int32_t place) {
    bool isMeant = npcomp && combatant && checkId(combatant->uniqueId) && points;
    if (isMeant && place >= 0 && size_t(place) < points.size())
        npcomp->changeParam(int32_t(points[size_t(place)].whole()));
}
// Reads the panel's own combatant and ignores the one passed. Without a treasure device, or with
// it sealed, the gauge is hidden, not set to zero.
void BattleServantParamComponent::updateTDGauge(const Ref<BattleServantData>&) {
    if (!data || !nextTdGauge) return;
    if (!data->hasTreasureDvc() || data->isTDSeraled())
        nextTdGauge->setHide();
    else
        nextTdGauge->setValue(data->getNextTDTurn());
}
void BattleServantParamComponent::InitNextTdGauge() {
    if (data && nextTdGauge)
        nextTdGauge->setInitGauge(data->getNextTDTurn(), data->getMaxNextTDTurn(), data->isTDSeraled());
}

// ---- skills
void BattleServantParamComponent::updateSkillIcon() {
    if (!data || skillIcon.size() == 0) return;
    auto skills = data->getActiveSkillInfos();
    bool isRiseShown = false;
    for (size_t i = 0; i < skillIcon.size(); ++i) {
        skillIcon[i].setflashFlg(modeWindow == WINDOW_MODE::OPEN);
        if (i < skills.size() && skills[i]->isUseSkill)
            skillIcon[i].SetSkillInfo(skills[i], data->isUseSkill(), data->getSkillSealTurn(), data->getNotActTurn());
        else
            skillIcon[i].setNoSkill(0);
        isRiseShown |= skillIcon[i].showsRankUp();
    }
    // An effect that is made anew later begins where this one has got to.
    if (isRiseShown) data->BuffData()->skillChangeData->UpdateAddRightAfter(false);
}
void BattleServantParamComponent::callSkillIcon() {
    // The flag is cleared as it is read, so one charge sounds and flashes once however often this
    // is called.
    if (!data || !std::exchange(data->isChargeSkill, false)) return;
    SoundManager::playSe("Battle", "ba3");
    for (size_t i = 0; i < skillIcon.size(); ++i) skillIcon[i].showChageEffect();
}
void BattleServantParamComponent::turn(WINDOW_MODE mode) {
    bool isOpening = mode == WINDOW_MODE::OPEN;
    // The face fades even when the mode stays the same; only the clip below is held back then.
    if (facetex) ColourTween::begin(facetex->gameObject(), 0.4f, isOpening ? Colour(1) : Colour(1, 1, 1, 0));
    if (std::exchange(modeWindow, mode) == mode) return;
    auto player = get<ClipPlayer>();
    auto fold = player ? player->state("SvtW_StartClose") : nullptr;
    if (!fold) return;
    fold->speed = isOpening ? -1 : 1;
    player->play(fold->name);
}
void BattleServantParamComponent::setOpenMode() {
    // Comes before updateSkillIcon, which lets the icons flash only when the mode is already OPEN.
    turn(WINDOW_MODE::OPEN);
    setTouch(true);
    updateSkillIcon();
    for (size_t i = 0; i < skillIcon.size(); ++i) skillIcon[i].RemoveEffectClearRankUpBuff();
}
void BattleServantParamComponent::setCloseMode() {
    turn(WINDOW_MODE::CLOSE);
    for (size_t i = 0; i < skillIcon.size(); ++i) skillIcon[i].setflashFlg(false);
}

// ---- buffs
void BattleServantParamComponent::updateBuffIcon() {
    if (!data || !showBuffComponent) return;
    showBuffComponent->setBuffList(data->BuffData()->getShowServantParam());
    // After setBuffList, so that icons just filled are dimmed too when this part is not aimed at.
    if (perf && perf->data->isMultiTargetBattle && !isActiveHpBar)
        for (auto widget : showBuffComponent->gameObject().allBelow<Widget>()) widget->colour(Grey);
    wakeUp();
}
// Whom a treasure device has put to sleep wakes with the end of its stun.
void BattleServantParamComponent::wakeUp() {
    if (!data->isSleepWaitMode) return;
    int32_t stun = ConstantMaster::getValue("BRANWICK_STUN_BUFF_ID");
    for (auto& buff : data->BuffData()->getActiveList())
        if (buff->buffId == stun) return;
    // Cleared even if no actor is found, so the motion plays at most once for each sleep.
    data->SetIsSleepWaitMode(false);
    if (auto actor = perf ? perf->getServantActor(data->uniqueId) : nullptr)
        actor->get<ActorMotions>()->playAnimation("wait");
}
void BattleServantParamComponent::updateBuffIconList(const Ref<BattleServantData>& combatant, bool) {
    if (combatant && checkId(combatant->uniqueId)) updateBuffIcon();
}
void BattleServantParamComponent::changeUpdateStatus(const Ref<BattleServantData>&) {
    initUpdateView(0);
    updateBuffIcon();
}
void BattleServantParamComponent::showSideEffect(In<BattleActionData::BuffData> buff) {
    // One task works off the queue, so marks appear one after another. A buff that arrives
    // meanwhile only joins the queue and is picked up after the current wait.
    bool isShowing = world().jobs.isRunning(showingSideEffects_);
    if (!isShowing) sideEffectShowQueue.clear(); // left by somebody whose panel was hidden meanwhile
    sideEffectShowQueue.push_back(buff);
    if (!isShowing) showingSideEffects_ = run(popSideEffects());
}
Task BattleServantParamComponent::popSideEffects() {
    while (!sideEffectShowQueue.empty()) {
        auto buff = sideEffectShowQueue.front();
        sideEffectShowQueue.pop_front();
        auto at = clsIconComponent ? &clsIconComponent->gameObject() : &gameObject();
        // An effect is loaded when its id first comes up and kept in sideEffects_, where a later
        // buff with the same id finds it.
        if (int32_t id = buff->statusEffectId; id > 0) {
            auto& effect = sideEffects_[id];
            if (!effect.data()) effect.load(BattleEffectUtility::GetSideEffectPath(id));
            co_await until([&effect] { return !effect.isBusy(); });
            if (auto mark = createObject(effect.object("ef_enchant"), at)) mark->localScale(Vec3(1));
        }
        auto store = perf ? perf->effectcontrol.get() : nullptr;
        auto object = store && buff->popLabel ? store->getBuffTextClassIconObject(buff->popColor) : nullptr;
        if (object) object->parent(at);
        if (auto label = object ? object->getBelow<Label>(true) : nullptr) {
            label->text(*buff->popLabel);
            if (auto icon = object->getBelow<BattleServantBuffIconComponent>(true)) icon->setImageId(buff->popIcon);
        }
        co_await seconds(SideEffectShowWaitTime);
    }
}

// ---- marks
void BattleServantParamComponent::setTargetMark(int32_t uniqueId, const Ids& taunting) {
    if (!data || !targetMark) return;
    bool isTarget = data->uniqueId == uniqueId;
    // Both marks can be on here: a taunting target keeps this one, and its lock mark turns red.
    targetMark->isActive(isTarget);
    bool isLock = !taunting.isEmpty();
    bool isTaunting = std::ranges::count(taunting, data->uniqueId) && (data->isAlive() || data->isGuts());
    if (lockTargetMark) {
        lockTargetMark->isActive(isTaunting);
        if (auto mark = lockTargetMark->get<Sprite>())
            mark->colour(isTaunting && isTarget ? Colour(1, 0, 0, 1) : Colour(1));
    }
    // While somebody taunts, the brightness stays as it was before.
    if (isLock || !perf || !perf->data->isMultiTargetBattle) return;
    isActiveHpBar = isTarget || uniqueId == -1; // the parts of one body: only the one aimed at is bright
    for (auto widget : gameObject().allBelow<Widget>()) widget->colour(isActiveHpBar ? Colour(1) : Grey);
    // The loop above has painted the buff icons as well; this gives those not in effect their own
    // colour again.
    if (showBuffComponent && isActiveHpBar) showBuffComponent->UpdateActiveBuffList();
}
void BattleServantParamComponent::setTouch(bool flg) {
    // Switching on is refused for the dead or an empty panel, while switching off is always
    // allowed. Callers can therefore ask for touch without checking first, as choose does.
    if (flg && !(data && data->isAlive())) return;
    if (auto touch = (root ? *root : gameObject()).getBelow<Collider>(true)) touch->isEnabled(flg);
}
// Three states of one choice: marked and bright when picked, unmarked and grey when passed over,
// unmarked and bright once it has ended.
void BattleServantParamComponent::playSelectServant() { choose(true, true); }
void BattleServantParamComponent::playCloseSelectServant() { choose(false, false); }
void BattleServantParamComponent::playEndShowServant() { choose(false, true); }
void BattleServantParamComponent::choose(bool isMarked, bool isBright) {
    if (selectMark) selectMark->isActive(isMarked);
    if (facetex) ColourTween::begin(facetex->gameObject(), 0.4f, isBright ? Colour(1) : Grey);
    setTouch(true);
}
void BattleServantParamComponent::playAttackEffect() {
    // A flash still playing is taken away first, so quick attacks don't pile them up.
    if (effectobj) destroy(effectobj.get());
    effectobj = createObject("effect/ef_cwflash01", &gameObject()); // his face has folded away
}
void BattleServantParamComponent::playAddition() {
    if (!data || !std::exchange(data->isAddition, false)) return;
    createObject("Battle/Prefab/ef_add_enemy", clsIconComponent ? &clsIconComponent->gameObject() : &gameObject());
}

// ---- further HP bars
void BattleServantParamComponent::playShiftEffectBefore() {
    if (data && hpShift) hpShift->playShiftEffectBefore(*data);
}
void BattleServantParamComponent::playShiftEffect() {
    if (data && hpShift) hpShift->playShiftEffect(*data);
}
void BattleServantParamComponent::PlayShiftEffectGeneral(int32_t place, const EffectData& effect) {
    if (hpShift) hpShift->PlayShiftEffectGeneral(place, effect);
}
// The icon is shown empty at once, so that the effect plays on a visible one, and becomes full
// delay seconds later.
void BattleServantParamComponent::PlayUpShiftEffect(int32_t place, float delay, const EffectData& effect) {
    if (!hpShift) return;
    hpShift->UpdateIcon(place, true, true);
    hpShift->PlayShiftEffectGeneral(place, effect);
    run(raiseIcon(place, delay));
}
Task BattleServantParamComponent::raiseIcon(int32_t place, float delay) {
    co_await seconds(delay);
    hpShift->UpdateIcon(place, false, true);
}
void BattleServantParamComponent::PlayDownShiftEffect(int32_t place, const EffectData& effect) {
    if (!hpShift) return;
    hpShift->PlayShiftEffectGeneral(place, effect);
    hpShift->UpdateIcon(place, true, true);
}
void BattleServantParamComponent::UpdateShiftChange(int32_t gaugeIndex) {
    if (hpChange) hpChange->setBarType(1, gaugeIndex);
}
// Brings in a hidden icon as empty; one that is already visible keeps its state, so a full one
// isn't emptied.
void BattleServantParamComponent::ShowShiftIcon(int32_t place) {
    if (hpShift && !hpShift->IsIconActive(place)) hpShift->UpdateIcon(place, true, true);
}
void BattleServantParamComponent::UpdateShiftGaugeChangeHp(int32_t hp, int32_t maxHp) {
    if (!data) return;
    // The HP are the caller's, not the combatant's, so a bar can be filled step by step. The false
    // keeps the numbers visible even at 0.
    updateHplabel(hp, maxHp, false);
    if (hpGauge) hpGauge->setInitValue(hp, maxHp);
}
// A skill has given it another bar, which is still to be shown: until then the panel keeps the one before.
bool BattleServantParamComponent::isBarOnItsWay() const {
    auto isMine = [this](const Ref<BattleActionData>& record) {
        return record && record->ShiftGauge() && record->ShiftGauge()->TargetId == data->uniqueId;
    };
    // The bar may come with an action that follows, so the whole chain of afterActionData is
    // searched, not just the present one.
    for (auto record = perf ? perf->currentAction() : nullptr; record; record = record->afterActionData)
        if (isMine(record)) return true;
    return false;
}
// After a shift the numbers count up to the new bar.
void BattleServantParamComponent::shiftUpdateStatus(const Ref<BattleServantData>& combatant) {
    if (!data) return;
    auto record = perf ? perf->currentAction() : nullptr;
    bool isSkillShift = record && record->isSkillShift;
    // Has to precede initUpdateView, which reads the HP for the label and the gauge.
    if (isSkillShift) combatant->updateHp();
    initUpdateView(record ? record->NotShiftUpdateFlag() : 0);
    updateBuffIcon();
    // Without a running action the sound and the count go ahead; an action can forbid both. A
    // skill's shift sounds but doesn't count up.
    if (record && !record->IsUpdateShiftHp()) return;
    SoundManager::playSe("Battle", "ba30");
    if (!isSkillShift) run(countUp(), "count up");
}
Task BattleServantParamComponent::countUp() {
    double begun = world().clock.realTime;
    for (double part = 0; data && part < 1;) { // it may leave meanwhile
        // Runs on real time for 1.5 seconds: with 12000 HP, 6000 are shown after 0.75. The cap at
        // 1 makes the last step show the exact HP.
        part = std::min(1.0, (world().clock.realTime - begun) / 1.5);
        updateHplabel(int32_t(part * data->getNowHp()), data->getMaxHp(), true);
        co_await nextFrame();
    }
}

// ---- taps
void BattleServantParamComponent::onClickEnemyTarget() {
    if (!perf || !data || (perf->data->tutorialId == 3 && perf->data->tutorialState == 0)) return;
    perf->IsCalledByEnemyNameUI = true;
    perf->clickTarget(index);
}
void BattleServantParamComponent::onLongPressEnemyTarget() {
    if (perf && data) perf->longPressTarget(index);
}
}
