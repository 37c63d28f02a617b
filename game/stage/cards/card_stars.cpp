/*
 * Flies star objects between the critical counter and the cards, and hands each one to the card's
 * effects when it lands. How many fall comes from getPassStarCount in the card's data; fallStar
 * uses that count up and resets it, so moveupStars has to read it earlier. A deal runs as a named
 * task: marks off, stars down, then the cards count up. A refresh after a skill chains
 * PlayBackStar and a new fall through a callback. The stars that rise from the counter wait in
 * aubelist until the next fall gives them back.
 */
#include "game/stage/cards/card_stars.h"
#include "engine/core/random.h"
#include "engine/scene/motion.h"
#include "game/assets/spawner.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/vdr_logic.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/cards/hand_marks.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
FIELDS(CardStars, starTemplate)
CALLABLE(CardStars, checkPrevStars)

static constexpr int32_t HAND = BattlePerformanceCommandCard::DRAW_COMMAND_MAX, MAX_STAR_VIEW_COUNT = 99;

// ---- one star
GameObject* CardStars::getCollectCriticalTransform() const { return perf().statusPerf->getCollectStarPoint(); }
// Taken from the spawner, or created anew when there is none; either way it becomes a child of
// this object. The result can be null.
GameObject* CardStars::star() {
    auto spawner = Spawner::Instance();
    auto& seed = starTemplate.seed(*this);
    auto object = spawner ? spawner->Spawn(&seed) : createObject(&seed, &gameObject());
    if (object) object->parent(&gameObject());
    return object;
}
void CardStars::fly(GameObject& from, GameObject& to, std::function<void(GameObject*)> landed) {
    auto object = star();
    // Without an object the landing is reported at once with null, so the card still gets its call
    // for this star.
    if (!object) return landed(nullptr);
    object->localScale(Vec3(1));
    object->position(from.position());
    object->isActive(true);
    run(flyOne(object, from.position(), &to, std::move(landed)));
}
// In an arc, to a card that may itself still move.
Task CardStars::flyOne(Ptr<GameObject> star, Vec3 from, Ptr<GameObject> to, std::function<void(GameObject*)> landed) {
    // The sideways bend is up to a quarter of the distance, to either side.
    float time = randomRange(MIN_STAR_TWEEN_TIME, MAX_STAR_TWEEN_TIME), side = randomRange(-0.25f, 0.25f);
    co_await seconds(randomRange(0.0f, 0.2f));
    // The flight also ends when the star or its goal is destroyed, and the landing is reported
    // even then.
    for (double since = world().clock.time; star && to; co_await nextFrame()) {
        float part = std::min(float(world().clock.time - since) / time, 1.0f);
        // Measured anew each frame, so the star still ends on a card that has moved.
        auto way = to->position() - from;
        Vec3 across(-way.y, way.x, 0);
        // Squaring the part makes the star speed up: after half the time it has covered a quarter
        // of the way. The bend is 0 at both ends and greatest in the middle: 400 units with a side
        // of 0.25 swing out by 100.
        star->position(from + way * part * part + across * side * std::sin(part * 3.14159f));
        if (part >= 1) break;
    }
    landed(star);
}

// ---- onto the cards
void CardStars::waitFallStar() {
    // An earlier deal is stopped first, or two of them would switch marks and start counts side by
    // side.
    stop("stars");
    run(dealStars(), "stars");
}
Task CardStars::dealStars() {
    for (auto card : hand().views()) card->effects().setCriticalObject(false);
    co_await seconds(0.3);
    // The wait is left out when no card was given a star.
    if (fallStar(true)) co_await seconds(0.5);
    StartCountupCommandStar(true); // also of cards that have kept their stars
}
bool CardStars::fallStar(bool withFull) {
    // Stars still up from moveupStars go back to the spawner before the falling ones are taken.
    for (auto& rising : aubelist) Spawner::giveBack(rising.get());
    aubelist.clear();
    bool hasAny = false;
    for (int32_t slot = 0; slot < HAND; ++slot) {
        auto& card = hand().view(slot);
        // A full card that is passed over also skips the reset below, so its count stays in the
        // data.
        if (!card.getcommandData() || (!withFull && card.effects().IsMaxViewCritical())) continue;
        for (int32_t left = card.getcommandData()->getPassStarCount(); left > 0; --left) {
            hasAny = true;
            // The card is held by Ptr and checked on landing, because it may be gone before the
            // star arrives.
            fly(*getCollectCriticalTransform(), card.gameObject(),
                [shown = Ptr<BattleCommandComponent>(&card)](GameObject* star) {
                    if (shown) shown->effects().addCriticalBuff(star);
                });
        }
        card.getcommandData()->ResetPassStar();
    }
    hand().marks().updateBuffIcon();
    return hasAny;
}
void CardStars::PlayFallStar() { fallStar(false); }
void CardStars::StartCountupCommandStar(bool isZeroStart) {
    for (auto card : hand().views()) {
        if (!card->getcommandData() || card->effects().IsMaxViewCritical()) continue;
        // From zero for a new deal; otherwise the card's count is only brought up to date.
        isZeroStart ? card->effects().startCountUp() : card->effects().updateCount(false);
    }
}
void CardStars::UpdateCommandCriticalCount() {
    for (auto card : hand().views())
        if (card->getcommandData()) card->effects().updateCount(false);
}
void CardStars::ResetCardCriticalLabel() {
    for (auto card : hand().views()) card->effects().resetCriticalLabel();
}

// ---- and back
void CardStars::PlayBackStar(Callback callback) {
    for (int32_t slot = 0; slot < HAND; ++slot) {
        auto& card = hand().view(slot);
        bool hadStars = card.effects().checkCriticalPointValid();
        // A card with a valid chance sends back at least one star, even if it shows none.
        int32_t count = hadStars ? std::max(card.effects().shownStars(), 1) : 0;
        card.effects().setCriticalObject(false);
        for (; count > 0; --count) {
            fly(card.gameObject(), *getCollectCriticalTransform(),
                [shown = Ptr<BattleCommandComponent>(&card)](GameObject* star) {
                    if (shown) shown->effects().addCriticalBuff(star);
                });
        }
    }
    // A second call drops the wait of the first, and with it the first callback.
    stop("back");
    run(waitFunc(std::move(callback)), "back");
}
Task CardStars::waitFunc(Callback callback) {
    // Cleared before the wait so that only a press during it can cut it short, and again
    // afterwards so that this press is used up.
    hand().setAtkButtonFlg(false);
    co_await until(
        [this, end = world().clock.time + 0.5] { return hand().isPressAtkBtn() || world().clock.time >= end; });
    hand().setAtkButtonFlg(false);
    if (callback) callback();
}
// They burst out of the counter, and are gone once the cards get theirs.
void CardStars::moveupStars() {
    constexpr float LEFTMOST = -780, RIGHTMOST = 110, LOWEST = -130, HIGHEST = -30;
    aubelist.clear();
    int32_t stars = 0;
    for (int32_t slot = 0; slot < HAND; ++slot) {
        auto& card = hand().view(slot).getcommandData();
        if (card) stars += card->getPassStarCount();
    }
    if (stars < 1) return;
    auto counter = getCollectCriticalTransform();
    // One object for every five stars and one more: 4 stars give 1, 12 give 3.
    for (int32_t left = stars / 5 + 1; left > 0; --left) {
        auto object = star();
        if (!object) return;
        object->position(counter->position());
        object->isActive(true);
        aubelist.push_back(object);
        Vec3 way(randomRange(LEFTMOST, RIGHTMOST), randomRange(LOWEST, HIGHEST), 0);
        Motion::moveBy(*object,
                       {{"amount", way}, {"time", 0.3f}, {"delay", randomRange(0.0f, 0.1f)}, {"easetype", "OutQuad"}});
    }
    createObject("effect/ef_critlaunch", counter);
}

// The rules have dealt the stars anew already; here it is told.
void CardStars::PlayStarDirection(int32_t type) {
    using Direction = VDRPlayStarDirection::DirectionType;
    if (type == int32_t(Direction::Refresh)) {
        perf().statusPerf->gatherStars();
        // The new fall may start only after the wait, and whileAlive drops it if this component is
        // gone by then. The counter is dealt in there too, which is why this branch returns before
        // the update at the end.
        PlayBackStar(whileAlive([this] {
            PlayFallStar();
            StartCountupCommandStar(true);
            perf().statusPerf->dealStars();
        }));
        return;
    }
    // Added stars count on from what the cards show. Other kinds of change let nothing fall and
    // only correct the counts.
    if (type == int32_t(Direction::Add)) {
        PlayFallStar();
        StartCountupCommandStar(false);
    } else {
        UpdateCommandCriticalCount();
    }
    perf().statusPerf->updateCriticalPoint(MAX_STAR_VIEW_COUNT, true);
}
}
