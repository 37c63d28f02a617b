/*
 * Plays what happens on one command card and holds the effects it creates in the slots of
 * effectobj, where put() destroys the former effect when another takes its slot. The select stamp
 * differs: it is returned to the Spawner. Card data is read from the BattleCommandComponent on the
 * same object and may be null, so methods test it first. The critical counter runs from
 * startCountUp() or updateCount() through roll() to compCriticallabel(); a strike goes from a
 * flash to fadeoutEffect(), which hides the card and may leave a burn.
 */
#include "game/stage/cards/card_effects.h"
#include "engine/core/random.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/motion.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/material.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/spawner.h"
#include "game/battle/battle_servant_data.h"
#include "game/common/format_text.h"
#include "game/common/kinds/voice.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/card_markers.h"
#include "game/stage/director/battle_performance.h"
#include "game/ui/parts/drum_roll_label.h"

namespace game {
FIELDS(CardEffects, criticallabel, criticalObject, tr_criticaleffect, effect_cricomplete, effect_fullcricomplete)
CALLABLE(CardEffects, startMoveFloat, stopAnimation)
FIELDS(BattleSelectCommandComponent, markSprite)

using Slot = CardEffects::EFFECT_OBJ_TYPE;
using Loader = ServantAssetLoadManager;
static constexpr int32_t IN_FRONT = 400, COUNTER_DEPTH = 7; // over the card's own depth
static const Colour Grey(0.5f, 0.5f, 0.5f, 1);

void BattleSelectCommandComponent::setIndex(int32_t index) {
    static const char* const frameFileList[] = {"commandcard_select_1st", "commandcard_select_2nd",
                                                "commandcard_select_3rd"};
    markSprite->spriteName(frameFileList[std::clamp(index, 0, 2)]);
    // The tween is rewound before it plays, so the number pops again each time the mark is set.
    if (auto pop = markSprite->get<ScaleTween>()) {
        pop->isEnabled(true);
        pop->reset();
        pop->play();
    }
}

// ---- effects on the card
void CardEffects::precache() {
    auto spawner = Spawner::Instance();
    if (!spawner) return;
    spawner->Precache(&effect_cricomplete.seed(*this), 5);
    spawner->Precache(&effect_fullcricomplete.seed(*this), 5);
}
// Null empties the slot. The slot owns its effect, so the pointer mustn't be kept elsewhere as if
// it outlived the next put().
void CardEffects::put(Slot type, GameObject* effect) {
    if (auto before = std::exchange(slot(type), effect)) destroy(before);
}
void CardEffects::clear() {
    // Before the loop, because the stamp has to be given back; the loop would destroy it with the
    // rest.
    resetSelectStamp();
    for (auto& effect : effectobj) destroy(std::exchange(effect, nullptr).get());
}
void CardEffects::attachEffect(const std::string& name, int32_t index) {
    auto effect = createObject("effect/" + name, card().objectRoot);
    // The cast turns a negative index into a huge one, so a single comparison covers both ends.
    // Without a valid slot the effect stays under objectRoot and clear() doesn't reach it.
    if (effect && size_t(index) < effectobj.size()) put(Slot(index), effect);
}

// ---- chosen
void CardEffects::selectCard(int32_t targetIndex) {
    SetCardColor(Grey);
    stopFirstAura();
    auto& data = card().getcommandData();
    // A blank card, or one that can't act, still turns grey and loses its aura above, but nobody
    // speaks and no detail appears.
    if (!data || data->isBlank() || card().isDontAction() || card().isDontActionWithType()) return;
    speak();
    auto type = data->isQuick() ? "q" : data->isArts() ? "a" : data->isBuster() ? "b" : nullptr;
    // The effect's number counts from 1 with two digits: a quick card at targetIndex 1 gets
    // "effect/ef_commandup_q02". A card of no known type gets null, which clears what an earlier
    // choice left.
    put(Slot::COMMAND_UP_DETAIL, type ? createObject(formatText("effect/ef_commandup_{0}{1:00}", type, targetIndex + 1),
                                                     &card().nomalwidget->gameObject())
                                      : nullptr);
}
// Gathers the lines that suit the card, drops those without a voice, picks one at random and plays
// it under the card's uniqueId, the key by which the last line is looked up as well.
void CardEffects::speak() {
    using Line = Voice::BATTLE;
    auto& data = *card().getcommandData();
    auto& owner = card().owner();
    if (!owner) return;
    int32_t svt = data.svtId, limit = owner->getDispLimitCount(), other = owner->overwriteSvtVoiceId;
    std::vector<Line> lines;
    if (!data.isTreasureDvc()) {
        lines = {Line::CARD1, Line::CARD2, Line::CARD3};
        // CARD4 alone decides whether the second three are considered; whichever of them is
        // missing is dropped below.
        if (Loader::checkBattleVoice(svt, limit, other, Voice::getFileName(Line::CARD4)))
            lines.insert(lines.end(), {Line::CARD4, Line::CARD5, Line::CARD6});
    } else if (data.treasureDvc == ConstantMaster::getValue("HEROINE_CHANGECARDVOICE")) {
        lines = {Line::HEROINECHANGE_HCARD};
    } else {
        lines = {Line::HCARD1, Line::HCARD2, Line::HCARD3, Line::HCARD4, Line::HCARD5, Line::HCARD6};
    }
    // Filtered before the draw, so that the random index can only hit a line that exists.
    std::erase_if(lines, [&](Line line) { return !Loader::ExistsBattleVoice(svt, limit, other, int32_t(line)); });
    if (lines.empty()) return;
    auto chosen = size_t(randomRange(0, int32_t(lines.size())));
    // A repeated line gives way to its neighbour, wrapping at the end: with three lines and index
    // 2, (2 + 1) % 3 gives 0. With a single line the result is 0 again, so that one does repeat.
    if (Loader::GetLastVoiceType(data.uniqueId) == Voice::getFileName(lines[chosen]))
        chosen = (chosen + 1) % lines.size();
    std::string line = Voice::getFileName(lines[chosen]);
    int32_t flag = table<VoiceMaster>().getFlagRequestNumber(svt, "_" + line, false);
    // Only the player's own servants record the line as heard, not a follower's, and only where
    // the master gives the line a flag.
    if (flag != 0 && owner->followerType == Follower::Type::NONE && card().director())
        card().director()->data->AddServantVoicePlayed(svt, flag);
    Loader::playBattleVoice(svt, limit, other, line, 1, {}, data.uniqueId);
}
// Undoes selectCard() except for the first aura, which has to be added again with addFirstAura()
// if the card should glow.
void CardEffects::resetSelect() {
    Loader::StopVoice(card().getUniqueID());
    startComboCard();
    put(Slot::COMMAND_UP_DETAIL, nullptr);
}
// Unlike resetSelect(), this leaves the voice and the COMMAND_UP_DETAIL effect alone.
void CardEffects::startComboCard() {
    SetCardColor(Colour(1));
    resetSelectStamp();
}
void CardEffects::SetCardColor(Colour colour) {
    card().facetex->colour(colour);
    card().bg->colour(colour);
    card().markers().setCodeColour(colour);
}
// Doesn't use put(), which would destroy the former stamp instead of returning it. The new stamp
// must come from the Spawner too, since that is where it ends up.
void CardEffects::setSelectStamp(GameObject* stamp) {
    resetSelectStamp();
    slot(Slot::SELECT_MARK) = stamp;
}
// The slot is emptied in the same step, so a stamp can't be handed back twice.
void CardEffects::resetSelectStamp() { Spawner::giveBack(std::exchange(slot(Slot::SELECT_MARK), nullptr).get()); }
void CardEffects::setMoveMode() {
    stopFirstAura();
    resetSelectStamp();
}
void CardEffects::addFirstAura(const std::string& effect) {
    put(Slot::FIRST_AURA, createObject(effect, card().objectRoot));
}
void CardEffects::stopFirstAura() { put(Slot::FIRST_AURA, nullptr); }

// ---- in the hand
void CardEffects::startMoveFloat() {
    auto player = get<ClipPlayer>();
    if (!player || !player->play("anim_commandfloat")) return;
    player->current()->time = randomRange(0.0f, 0.2f); // each at its own pace
}
void CardEffects::stopAnimation() {
    if (auto player = get<ClipPlayer>()) player->stop();
    // Stopping the clip leaves the widget wherever the floating had moved it, so it is put back to
    // its origin.
    card().nomalwidget->gameObject().localPosition({});
    put(Slot::NOBLE_EFFECT, nullptr);
}
void CardEffects::playOpenNobleCard() {
    put(Slot::NOBLE_EFFECT, createObject("effect/ef_noblecard", &card().nomalwidget->gameObject()));
}
// This effect has its own pointer outside effectobj, so clear() doesn't remove it and it has to be
// released here.
void CardEffects::ReleaseNobleGaugeEffect() { destroy(std::exchange(nobleGaugeEffect, nullptr).get()); }

// ---- its chance of a critical hit
void CardEffects::setCriticalObject(bool flg) {
    if (criticalObject) criticalObject->isActive(flg);
}
void CardEffects::roll(int32_t count) {
    // Only a count that rises or stays equal ends with compCriticallabel() and its effect. From 30
    // to 50 it plays; from 50 to 30 the label gets an empty handler.
    bool isRising = count >= criticallabel->getCount();
    criticallabel->changeParam(
        count, false, isRising ? whileAlive([this] { compCriticallabel(); }) : DrumRollLabel::CompleteEventHandler());
}
void CardEffects::startCountUp() {
    auto& data = card().getcommandData();
    bool hasStars = data && data->starcount > 0 && criticallabel;
    setCriticalObject(hasStars);
    if (!hasStars) return;
    isCountUp = true;
    // The label must be at 0 before roll() compares against it; with an old, higher number left
    // there the count would pass for a falling one and never reach compCriticallabel(), which
    // clears isCountUp.
    resetCriticalLabel();
    roll(data->getCriticalPoint());
}
void CardEffects::updateCount(bool isNonAnimation) {
    auto& data = card().getcommandData();
    bool hasStars = data && data->starcount > 0 && criticallabel;
    if (!hasStars) return setCriticalObject(false);
    // A hidden counter may still hold an old number, so it starts again from 0. This must precede
    // setCriticalObject(true), since the test looks at whether the object is active.
    if (!checkCriticalPointValid()) criticallabel->setParam(0);
    int32_t point = data->getCriticalPoint();
    // Nothing to change, and a counter that is hidden stays hidden.
    if (point == criticallabel->getCount()) return;
    setCriticalObject(true);
    isNonAnimation ? criticallabel->ChangeParamNonAnimation(point, false) : roll(point);
}
// Shows the number it is given and not the card's own chance, so the label can differ from the
// command data until updateCount() brings them together.
void CardEffects::SetUntrueCount(int32_t count, bool isInitZero) {
    if (!criticallabel) return;
    if (isInitZero) criticallabel->setParam(0);
    setCriticalObject(true);
    roll(count);
}
void CardEffects::resetCriticalLabel() {
    if (!criticallabel) return;
    criticallabel->setParam(0);
    criticallabel->ChangeParamNonAnimation(0, true);
}
void CardEffects::compCriticallabel() {
    isCountUp = false;
    auto spawner = Spawner::Instance();
    // Chosen by the card's real chance, not by the number on the label, which SetUntrueCount() may
    // have set.
    auto& seed = IsMaxCritical() ? effect_fullcricomplete.seed(*this) : effect_cricomplete.seed(*this);
    auto effect = spawner ? spawner->Spawn(&seed) : nullptr;
    if (!effect || !tr_criticaleffect) return;
    effect->parent(tr_criticaleffect);
    effect->localPosition({});
    effect->localScale(Vec3(1));
    for (auto part : effect->allBelow<Widget>()) part->depth(part->depth() + card().depth() + COUNTER_DEPTH);
}
// Ten percent make a star, rounded down, but any chance above 0 is worth at least one: 35 gives 3,
// 5 gives 1, and 0 stays 0.
static int32_t starsOf(int32_t point) { return point < 1 ? point : std::max(point / 10, 1); }
int32_t CardEffects::getCriticalCount() const {
    auto& data = card().getcommandData();
    return data ? starsOf(data->getCriticalPoint()) : 0;
}
int32_t CardEffects::shownStars() const {
    // A hidden counter counts as no stars, whatever number its label still holds.
    return checkCriticalPointValid() ? starsOf(criticallabel->getFinalCount()) : 0;
}
bool CardEffects::IsMaxCritical() const {
    auto& data = card().getcommandData();
    return data && data->checkCriticalMax();
}
bool CardEffects::IsMaxViewCritical() const { return checkCriticalPointValid() && criticallabel->getCount() == 100; }
// Takes obj over and returns it to the Spawner; the caller mustn't use it afterwards.
void CardEffects::addCriticalBuff(GameObject* obj) {
    SoundManager::playSe("Battle", "ba12");
    Spawner::giveBack(obj);
}
void CardEffects::keepCounting() {
    auto& data = card().getcommandData();
    if (isCountUp && data && data->getCriticalPoint() > 0) setCriticalObject(true);
}
void CardEffects::setCounterDepth(int32_t basedepth) {
    if (!criticalObject) return;
    // Parts move by the difference to the last call, which keeps their order among themselves.
    // Base 20 shifts them by 27 at first; base 30 then makes counterDepth 37 and shifts them by 10
    // more.
    int32_t before = std::exchange(counterDepth, basedepth + COUNTER_DEPTH);
    for (auto part : criticalObject->allBelow<Widget>()) part->depth(part->depth() + counterDepth - before);
}

// ---- in a chain, and when it strikes
void CardEffects::flashComboType(const BattleComboData& combo) {
    if (combo.flash) flashTypeCard();
}
void CardEffects::flashComboSvt(int32_t index, const BattleComboData& combo) {
    // Places from 3 on flash in any case, and the test comes first so that sameflg isn't read
    // there. The index mustn't be negative.
    if (index >= 3 || combo.sameflg[size_t(index)]) flashServant();
}
// A copy of a part grows and fades.
GameObject* CardEffects::flash(Widget& part, float size) {
    // The copy goes beside nomalwidget, not under it, so it stays visible when fadeoutEffect()
    // sets that widget's alpha to 0. The caller has to put it into a slot, as nothing here removes
    // it after the fade.
    auto parent = card().nomalwidget->gameObject().parent();
    auto copied = createObject(&part.gameObject(), parent, &part.gameObject());
    // The original may be switched off, and the copy would be too, so both object and widget are
    // turned on.
    copied->isActive(true);
    auto shown = copied->getBelow<Widget>(true);
    shown->isEnabled(true);
    shown->depth(card().depth() + IN_FRONT);
    ColourTween::begin(*copied, 1, Colour(0));
    ScaleTween::begin(*copied, 1, {size, size, 1}).ease = Ease::OutQuad;
    return copied;
}
void CardEffects::flashTypeCard() {
    if (auto& data = card().getcommandData(); !data || data->isBlank()) return;
    put(Slot::ICON_FLASH, flash(*card().icon, 2));
}
void CardEffects::flashServant() {
    if (!card().getcommandData() || !card().facetex->mainTexture()) return;
    auto copied = flash(*card().facetex, 1.8f);
    // A material of its own makes the copy a white silhouette without touching the card's face.
    auto white = Material::create(Shader::find("Custom/Sprite-ScriptActionFigureSilhouette"));
    white->colour("_FilterColor", Colour(1));
    copied->get<TextureWidget>()->material(white);
    put(Slot::COMMAND_BURN, copied);
}
void CardEffects::flashType(bool flg) {
    flashTypeCard();
    if (flg) run(fadeoutEffect(false));
}
void CardEffects::playAttackEffect(bool flg) {
    flashTypeCard();
    playAddAttackEffect(flg);
}
void CardEffects::playAddAttackEffect(bool flg) {
    flashServant();
    if (flg) run(fadeoutEffect(false));
}
void CardEffects::playNpAttackEffect(float ftime) {
    // The card doubles in size while it makes two full turns. The fade below keeps its own delay,
    // whatever ftime is.
    Motion::scaleTo(gameObject(), {{"scale", Vec3(2, 2, 1)}, {"time", ftime + 0.1f}});
    Motion::rotateBy(gameObject(), {{"amount", Vec3(0, 0, 720)}, {"time", ftime}});
    run(fadeoutEffect(true));
}
Task CardEffects::fadeoutEffect(bool isTresure) {
    co_await seconds(0.6);
    card().nomalwidget->alpha(0);
    // Removes the silhouette that flashServant() left in this slot, after 0.6 of its 1 second
    // fade. The burn takes the slot over unless isTresure ends the task first.
    put(Slot::COMMAND_BURN, nullptr);
    if (isTresure) co_return;
    auto burn = createObject("effect/ef_commandburn_s01", &gameObject());
    if (!burn) co_return;
    burn->parent(gameObject().parent(), true); // it stays where the card burnt
    // Set after the change of parent, so the burn doesn't keep a scale that came from the card.
    burn->localScale(Vec3(1));
    put(Slot::COMMAND_BURN, burn);
}
void CardEffects::hideOutCard() {
    card().nomalwidget->alpha(0);
    // Needed besides the alpha, because effects under objectRoot or beside nomalwidget don't fade
    // with it.
    clear();
    card().markers().hideArrows();
}
}
