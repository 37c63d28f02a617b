#include "game/stage/director/battle_pop_ups.h"
#include "engine/scene/tween.h"
#include "engine/view/camera.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/director/battle_performance.h"

namespace game {
FIELDS(BattlePopUps)

static const Colour WHITE{1, 0.98f, 0.92f, 1}, GOLD{1, 0.82f, 0.3f, 1}, GREEN{0.5f, 1, 0.6f, 1},
    PALE{0.75f, 0.82f, 1, 1}, RED{1, 0.55f, 0.45f, 1};
static std::string word(const char* key) { return LocalizationManager::Get(key); }

// ---- following
Vec3 BattlePopUps::toInterface(Vec3 place) const {
    auto camera = perf().actorcamera();
    auto& root = *perf().popupTr;
    if (!camera) return root.position();
    auto seen = camera->worldToViewport(place);
    auto& own = Camera::of(root.layer());
    auto there = own.viewportToWorld({seen.x, seen.y, 0});
    return {there.x, there.y, root.position().z};
}
void BattlePopUps::place(const Follower& follower) const {
    follower.object->position(toInterface(follower.actor->gameObject().position() + follower.place) + follower.offset);
}
void BattlePopUps::SetPopUpNodeObjectPosition(BattleActorControl& actor, GameObject& object, Vec3 offset) {
    std::erase_if(followers_, [&](auto& one) { return one.object.get() == &object; });
    // Where it is struck, as it stands now: the number doesn't sway with it.
    auto node = actor.NodeDamage();
    auto there = node ? node->position() : actor.gameObject().toWorld(actor.getHeadUpY());
    followers_.push_back({&object, &actor, there - actor.gameObject().position(), offset});
    place(followers_.back());
}
void BattlePopUps::lateUpdate() {
    std::erase_if(followers_, [](auto& one) { return !one.object || !one.actor; });
    for (auto& one : followers_) place(one);
}

// ---- what is said
GameObject* BattlePopUps::pop(BattleActorControl& actor, const std::string& text, Colour colour, int32_t size,
                              Vec3 offset, float rise) {
    auto holder = text.empty() ? nullptr : createObject("Battle/PopLabel", perf().popupTr);
    auto label = holder ? holder->getBelow<Label>() : nullptr;
    if (!label) return nullptr;
    label->text(text);
    label->colour(colour);
    label->fontSize(size);
    SetPopUpNodeObjectPosition(actor, *holder, offset);
    auto& moving = label->gameObject();
    moving.localScale({1.5f, 1.5f, 1});
    ScaleTween::begin(moving, 0.12f, {1, 1, 1});
    PositionTween::begin(moving, 0.8f, {0, rise, 0}).ease = Ease::OutQuad;
    auto& fade = AlphaTween::begin(moving, 0.3f, 0);
    fade.delay = 0.55f;
    fade.onFinished.set([shown = Ptr<GameObject>(holder)] { destroy(shown.get()); });
    return holder;
}
void BattlePopUps::popDamageObject(BattleActorControl& actor, BattleActionData::DamageData& damage, int32_t hit) {
    static constexpr std::array PLACES{Vec3(0, 0, 0), Vec3(30, 16, 0), Vec3(-30, 8, 0), Vec3(12, -14, 0)};
    auto place = PLACES[count_++ % PLACES.size()];
    if (damage.getInvincible()) return void(pop(actor, word("BATTLE_POP_INVINCIBLE"), PALE, 26, place));
    if (damage.getAvoidance()) return void(pop(actor, word("BATTLE_POP_AVOIDANCE"), PALE, 26, place));
    auto colour = damage.critical ? GOLD : damage.weak ? RED : damage.regist ? PALE : WHITE;
    pop(actor, formatText("{0:N0}", damage.getDamage(hit)), colour, damage.critical ? 34 : 26, place);
    const char* title = damage.critical ? "BATTLE_POP_CRITICAL"
                        : damage.weak   ? "BATTLE_POP_WEAK"
                        : damage.regist ? "BATTLE_POP_RESIST"
                                        : nullptr;
    if (title && hit == 0) pop(actor, word(title), colour, 20, place + Vec3(0, 30, 0));
}
void BattlePopUps::popHealObject(BattleActorControl& actor, int32_t heal) {
    pop(actor, formatText("+{0:N0}", heal), GREEN, 26, {});
}
void BattlePopUps::popBuffLabel(BattleActorControl& actor, const BattleActionData::BuffData& buff) {
    float lower = float(room<BattleActors>().getServantPosIndex(buff.targetId) % 2) * -20;     // beside his neighbour's
    pop(actor, buff.popLabel.value_or(""), buff.isMiss ? PALE : WHITE, 19, {0, lower, 0}, 64); // the next comes below
}
}
