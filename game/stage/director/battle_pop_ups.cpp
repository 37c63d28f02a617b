/*
 * Puts numbers, words and titles for damage, heals and buffs over the fighters and keeps them
 * there. Each pop-up is taken from the effect control, hung into the interface by show, and then
 * filled with its text. A tracking component carries it from the field's camera to the
 * interface's, so it follows its fighter. The list shown_ remembers what is up, so that an older
 * number or buff text moves up when a new one of its kind comes for the same fighter. Delayed
 * damage goes the same way after its wait.
 */
#include "game/stage/director/battle_pop_ups.h"
#include "engine/core/random.h"
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/actor_looks.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_effect_control.h"
#include "game/stage/effects/battle_ui_range_label.h"
#include "game/stage/effects/tracking_move_ctc_component.h"
#include "game/stage/panels/battle_servant_buff_icon_component.h"

namespace game {
FIELDS(BattlePopUps)

using Id = BattleEffectControl::ID;

// ---- from the field to the interface
Camera& BattlePopUps::uicamera() const { return Camera::of(perf().popupTr->layer()); }
// Depth is taken from popupTr, not from the field, so all pop-ups lie in one plane. Without a
// field camera the result is the middle of that plane.
Vec3 BattlePopUps::toInterface(Vec3 place) const {
    auto camera = perf().actorcamera();
    float z = perf().popupTr->position().z;
    if (!camera) return {0, 0, z};
    auto there = TrackingMoveCtCComponent::carryOver(*camera, uicamera(), place);
    return {there.x, there.y, z};
}
// How long one unit of height at this place is in the interface. If the foot lands at y 100 and
// the point above it at 160, the scale is 60. Without a field camera both fall together and it is
// 0.
float BattlePopUps::interfaceScale(Vec3 place) const {
    return glm::distance(toInterface(place), toInterface(place + Vec3(0, 1, 0)));
}

// ---- following
// Numbers and words stand still while their actor staggers or leaps: his height counts, not his pose. What hangs in the
// body of a larger one has its own node there.
static constexpr float ON_HIM = 0.72f, OVER_HIM = 0.9f; // of his height
// Gives the place relative to the actor, since the tracking adds his position itself. The node
// counts only for an actor who is part of another. For the rest, a head 2 units up and a height of
// 0.72 give 1.44.
static Vec3 seenFrom(BattleActorControl& actor, GameObject* node, float height) {
    auto& object = actor.gameObject();
    auto there = node && actor.isPartOfAnother() ? node->position() : object.toWorld(actor.getHeadUpY() * height);
    return there - object.position();
}
// Prefers the node en_target01 and otherwise takes the damage node or the top of the head. The
// distance is measured once, at this call; later movement of the node alone doesn't shift the
// object.
void BattlePopUps::SetPopUpNodeObjectPosition(BattleActorControl& actor, GameObject& object, Vec3 addPos) {
    auto node = actor.node("en_target01");
    auto place = node ? node->position() - actor.gameObject().position() : seenFrom(actor, actor.NodeDamage(), 1);
    auto& tracking = object.ensure<TrackingMoveCtCComponent>();
    tracking.Set(perf().actorcamera(), &uicamera(), &actor.gameObject(), place + addPos);
    tracking.startAct();
}
// They are wider than a fighter: neighbours who get something together take turns with the lines.
GameObject* BattlePopUps::show(BattleActorControl& actor, GameObject* made, Kind kind, Vec3 addPos, bool isShared,
                               float below) {
    // A null is handed on, so callers test the result of show and not that of the store.
    if (!made) return nullptr;
    float line = kind == Kind::BUFF ? 27 : isShared ? 34 : 38;
    // When shared, fighters with an odd index on their side start one line higher. Of three
    // neighbours the middle one stands 34 above the others.
    bool isBetween = isShared && data().getServantIndex(actor.IsEnemy(), actor.uniqueID()) % 2 != 0;
    made->parent(perf().popupTr);
    // Drops what is gone or switched off, and also this very object: if the store hands out one
    // that was used before, its old entry would make it shift itself.
    std::erase_if(shown_,
                  [made](auto& one) { return one.object.get() == made || !one.object || !one.object->isActive(); });
    // Shared lines are moved by two, which leaves the line between free for the neighbour. An even
    // fighter's numbers stand at 0 and 68, an odd one's at 34 and 102. Titles keep their place.
    for (auto& one : shown_) {
        if (one.actor.get() == &actor && one.kind == kind && kind != Kind::TITLE)
            one.object->get<TrackingMoveCtCComponent>()->shift({0, isShared ? 2 * line : line, 0});
    }
    // Added after the loop, so the new one isn't moved along with the old.
    shown_.push_back({made, &actor, kind});
    auto& tracking = made->ensure<TrackingMoveCtCComponent>();
    auto place =
        kind == Kind::BUFF ? seenFrom(actor, actor.NodeText(), OVER_HIM) : seenFrom(actor, actor.NodeDamage(), ON_HIM);
    // The last offset counts in the interface, the one before it in the field. A second title, 22
    // below, on a raised neighbour ends at 34 - 22 = 12.
    tracking.Set(perf().actorcamera(), &uicamera(), &actor.gameObject(), place + addPos,
                 {0, (isBetween ? line : 0) - below, 0});
    tracking.startAct();
    return made;
}
void BattlePopUps::clear() {
    // The list is emptied before anything is destroyed. Objects already gone or inactive are
    // passed over.
    for (auto& one : std::exchange(shown_, {}))
        if (one.object && one.object->isActive()) perf().effectcontrol->destroyInstantiate(one.object.get());
}

// ---- damage
void BattlePopUps::popDamageObject(BattleActorControl& actor, const Ref<BattleActionData::DamageData>& damage,
                                   const Number& asked) {
    auto number = asked;
    // The scatter works on a copy, so the caller's number keeps its place.
    if (number.isScattered) number.place.x += randomRange(-0.2f, 0.2f); // and not over each other
    damage->offSet = number.place;
    // A delay of 0 or less shows the number within this call. Otherwise the coroutine gets its own
    // copy of the number and its own hold on the damage.
    if (number.delay > 0)
        run(popLater(&actor, damage, number));
    else
        setPopUpObject(actor, *damage, number);
}
Task BattlePopUps::popLater(Ptr<BattleActorControl> actor, Ref<BattleActionData::DamageData> damage, Number number) {
    co_await seconds(number.delay);
    // The fighter may be gone after the wait; then the number is dropped.
    if (actor) setPopUpObject(*actor, *damage, number);
}
void BattlePopUps::setPopUpObject(BattleActorControl& actor, BattleActionData::DamageData& damage,
                                  const Number& number) {
    auto& store = *perf().effectcontrol;
    if (!number.sound.empty()) SoundManager::playSe("Battle", number.sound);
    if (damage.getInvincible() || damage.getAvoidance()) {
        // An avoided hit may carry its own wording in the buff's script. An invincible one has
        // none, and with empty text the object keeps the words it came with.
        auto text = damage.getAvoidance()
                        ? table<BuffMaster>().GetScriptStr(damage.defNoDamageBuffId, BuffMaster::KEY_AVOIDANCE_TEXT, "")
                        : "";
        auto word = show(actor, store.getProtectionObject(damage, text), Kind::NUMBER, number.place, number.isShared);
        if (auto label = word && !text.empty() ? word->getBelow<BattleUIRangeLabel>() : nullptr)
            label->SetAdjustLabelOffset(text, {});
        // A hit that does nothing stops here: no stagger, no number, no titles.
        return;
    }
    if (number.isHurt) actor.get<ActorMotions>()->sendDamageEvent();
    auto object = show(actor, store.getDamageObject(damage.critical, damage.weak, damage.regist), Kind::NUMBER,
                       number.place, number.isShared);
    if (auto label = object ? object->getBelow<BattleUIRangeLabel>() : nullptr) {
        bool isOver = number.npCharge > 0 && damage.isOverCharge;
        label->SetAdjustLabelOffset(
            formatText("{0:N0}", damage.getDamage(number.hit)),
            {.iconName = isOver ? GetOverChargeSpName(number.npCharge) : "", .damageCritical = damage.critical});
        // The text must be set first, as its printed width is used here. A width of 100 puts the
        // buff icons at -62, which is 12 beyond the left edge of the centred number.
        float edge = -label->GetLabelPrintedWidth() / 2 - 12;
        for (auto& [name, buffs] :
             {std::pair("attackerBuffs", &damage.atkbufflist), {"defenderBuffs", &damage.defbufflist}}) {
            auto row = object->find(name);
            if (!row) continue;
            // The row's own height is kept, so attacker's and defender's buffs stay on separate
            // lines.
            row->localPosition({edge, row->localPosition().y, 0});
            store.setBuffIconObject(*row, *buffs);
        }
    }
    if (number.hit > 0) return; // one title tells it of all hits
    float below = 0;
    // Critical rules out critical miss and weak rules out resisted, so at most two titles come up.
    // Critical and weak together stand at 0 and 22 below.
    for (auto [isSaid, id] : {std::pair(damage.critical, Id::TITLE_CRITICAL),
                              {!damage.critical && damage.isCriticalMiss, Id::TITLE_CRITICAL_MISS},
                              {damage.weak, Id::TITLE_WEEK},
                              {!damage.weak && damage.regist, Id::REGIST}}) {
        if (!isSaid) continue;
        show(actor, store.getEffectInstantiate(id), Kind::TITLE, number.place, number.isShared, below);
        below += 22;
    }
}

// ---- heals and buffs
std::string BattlePopUps::GetOverChargeSpName(int32_t npCharge) {
    // Whole steps of 100 above the first: 100 gives icon_oc_00, 200 gives icon_oc_01, and 250 is
    // cut down to icon_oc_01 as well.
    return formatText("icon_oc_{0:D2}", (npCharge - 100) / 100);
}
// The pointer leads into the caller's list and holds only as long as that list does. The first
// adjustment goes to the label, while lastPlace takes the position from the last.
static const BattleServantData::Adjustment* firstOf(const BattlePopUps::Adjustments& adjustments) {
    return adjustments.empty() ? nullptr : &adjustments.front();
}
static Vec3 lastPlace(const BattlePopUps::Adjustments& adjustments) {
    return adjustments.empty() ? Vec3() : adjustments.back().offSet;
}
void BattlePopUps::popHealObject(BattleActorControl& actor, const BattleActionData::HealData& heal, int32_t npCharge,
                                 const Adjustments& adjustments, bool isShared) {
    // A fighter who isn't visible gets no number, as it would hang over an empty place.
    if (!actor.get<ActorLooks>()->IsVisible()) return;
    auto object = show(actor, perf().effectcontrol->getEffectInstantiate(Id::HEAL_NO), Kind::NUMBER,
                       lastPlace(adjustments), isShared);
    auto label = object ? object->getBelow<BattleUIRangeLabel>() : nullptr;
    if (!label) return;
    label->SetAdjustLabelOffset(formatText("{0:N0}", heal.healPoint),
                                {.iconName = npCharge > 0 && heal.isOverCharge ? GetOverChargeSpName(npCharge) : "",
                                 .adjustment = firstOf(adjustments),
                                 .recovery = true,
                                 .ispopAdjustment = true});
}
void BattlePopUps::popBuffLabel(BattleActorControl& actor, const BattleActionData::BuffData& buff, Vec3 offset,
                                int32_t npCharge, const Adjustments& adjustments, bool isShared) {
    using Proc = BattleActionData::BuffData::BuffProcType;
    // Lifts the words of an instant death above other labels that overlap them.
    constexpr int32_t HIGH_PRIORITY_ADD_DEPTH = 1000;
    auto text = buff.popLabel.value_or("");
    if (text.empty() || !actor.get<ActorLooks>()->IsVisible()) return;
    // The buff's popColor chooses the object, so the colour is settled before the text is set.
    auto object = show(actor, perf().effectcontrol->getBuffTextObject(buff.popColor), Kind::BUFF,
                       offset + lastPlace(adjustments), isShared);
    auto label = object ? object->getBelow<BattleUIRangeLabel>() : nullptr;
    if (!label) return;
    label->SetAdjustLabelOffset(text,
                                {.iconName = npCharge > 0 && buff.isOverCharge ? GetOverChargeSpName(npCharge) : "",
                                 .adjustment = firstOf(adjustments),
                                 .ispopAdjustment = true});
    if (buff.procType == Proc::INSTANT_DEATH) label->AddLabelDepth(HIGH_PRIORITY_ADD_DEPTH);
    auto icon = object->getBelow<BattleServantBuffIconComponent>();
    if (!icon) return;
    icon->setImageId(buff.popIcon);
    constexpr float GAP = 14;
    // Text wider than its field counts as the field's width. Printed 80 in a field of 200, the
    // icon sits 40 + 14 = 54 left of the centre; printed 260, it sits 114 left.
    float width = std::min(label->GetLabelPrintedWidth(), label->textWidth);
    auto& words = label->textLabel->gameObject();
    // The positions of label and words are added because the words lie inside the label and the
    // icon is placed outside it.
    icon->gameObject().localPosition(label->gameObject().localPosition() + words.localPosition() -
                                     Vec3(width / 2 + GAP, 0, 0));
}
}
