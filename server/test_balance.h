/*
 * Measures a quest by playing it through once for every seed from 1 up and averaging the results.
 * Balance owns a world with a single player and sets his party when it is built; fight brings the
 * servants to the quest's level, has the server's rules make a battle row and starts a TestBattle
 * from it. A Thinker hooks into the battle's stage: prepare orders skills or ends that phase, and
 * choose picks the cards. What each battle yields is gathered in an Outcome, whose sums are
 * divided at the end.
 */
#pragma once
// For tests and measurements: how hard a quest is for somebody of its recommended level who thinks before he strikes,
// and whom nobody helps. The sample server sets the battle up, and the rules play it without pictures.
#include "game/battle/test_battle.h"
#include "game/masterdata/tables/battle/card.h"
#include "game/masterdata/tables/battle/class_relation.h"
#include "game/masterdata/tables/system/constant.h"
#include "server/rules/battle_maker.h"
#include "server/rules/chance.h"
#include "server/rules/servants.h"
#include "server/world.h"

namespace server {
using namespace game;

// Whom a beginner has after the first summons: the guide, the swordsman of the first day, and two who come often.
constexpr int64_t GUIDE = 11, SWORDSMAN = 12, OTHERS[] = {100400, 101100};

// He aims at whoever falls soonest, keeps his skills for the last wave or for when he is hurt, and plays treasure
// devices before the cards that promise most.
class Thinker {
public:
    // Goes up with every call of choose, so it counts card selections; fight reads it once the
    // battle is over.
    int32_t turns = 0;

    // Both callbacks hold this object's address, so the Thinker must stay where it is and live as
    // long as the battle is played.
    explicit Thinker(TestBattle& battle) : battle_(battle) {
        battle.stage.tactics = [this](SilentStage&) { prepare(); };
        battle.stage.choose = [this](const Cards& cards) { return choose(cards); };
    }

private:
    static double health(BattleServantData& one) { return double(one.hp) / one.getMaxHp(); }
    // Orders at most one skill per call and returns at once. When no skill is left that it may
    // use, it ends the skill phase instead.
    void prepare() {
        auto& data = battle_.data;
        auto& logic = battle_.logic;
        Ref<BattleServantData> weakest, hurt;
        for (auto& enemy : data.getFieldEnemyServantList(true))
            if (enemy->isAlive() && (!weakest || enemy->hp < weakest->hp)) weakest = enemy;
        if (weakest) data.setTargetIndex(data.getServantIndex(true, weakest->uniqueId));
        for (auto& member : data.getFieldPlayerServantList())
            if (member->isAlive() && (!hurt || health(*member) < health(*hurt))) hurt = member;
        for (auto& member : data.getFieldPlayerServantList()) {
            // Skills are open in the last stage, or in any stage once the worst share of health is
            // below half: 4000 of 10000 is 0.4 and opens them. hurt is set here, because a living
            // member has passed the first test and so was seen by the loop above.
            if (!member->isAlive() || !member->isUseSkill() || !(data.isLastStage() || health(*hurt) < 0.5)) continue;
            // The insertion stands last in the condition, so a skill that isn't ready now isn't
            // marked as tried and can still be taken later in the turn.
            for (auto& skill : member->getActiveSkillInfos())
                if (skill->isUseSkill && skill->isChargeOK() && tried_.insert(skill.get()).second)
                    return logic.wantUseSkill(skill, hurt->uniqueId, -1);
        }
        logic.endSelectSkillFaze();
    }
    // Every treasure device on offer, from index 5 on, goes in front; the remaining places are
    // filled by trying all orders of the five ordinary cards. Without a device that makes 5 * 4 *
    // 3 = 60 orders, with one 20. Of equal promises the first found stays.
    Ids choose(const Cards& cards) {
        ++turns;
        tried_.clear();
        std::vector<int32_t> chosen, best;
        for (int32_t i = 5; i < int32_t(cards.size()); ++i)
            if (cards[i]) chosen.push_back(i);
        double most = -1;
        std::function<void()> complete = [&] {
            if (chosen.size() < 3) {
                for (int32_t i = 0; i < 5; ++i) {
                    if (std::ranges::count(chosen, i)) continue;
                    chosen.push_back(i);
                    complete();
                    chosen.pop_back();
                }
            } else if (auto value = promise(cards, chosen); value > most) {
                most = value;
                best = chosen;
            }
        };
        complete();
        return Ids(std::move(best));
    }
    // An estimate for comparing orders, not the damage that the battle will deal. The order
    // counts, because getAtk depends on the place and the first card's addAtk is added at all
    // three places. Three cards of one colour and one owner are worth 1.2 * 1.5 = 1.8 times their
    // sum.
    double promise(const Cards& cards, const std::vector<int32_t>& chosen) {
        auto target = battle_.data.getServantData(battle_.data.globaltargetId);
        auto first = table<CardMaster>().getEntityFromId(cards[chosen[0]]->type(), 1);
        double sum = 0;
        std::set<int32_t> owners, colours;
        for (int32_t place = 0; place < 3; ++place) {
            auto& card = cards[chosen[size_t(place)]];
            auto owner = battle_.data.getServantData(card->uniqueId);
            owners.insert(card->uniqueId);
            colours.insert(card->type());
            double damage = CardMaster::getAtk(card->type(), place) + (first ? first->addAtk / 1000.0 : 0);
            // Stars count as the chance of a critical hit in thousandths: with 500 stars and a
            // rate of 2 the average factor is 1 + 0.5 * 1 = 1.5.
            damage *= 1 + card->starcount / 1000.0 * (ConstantMaster::getRateValue("CRITICAL_ATTACK_RATE") - 1);
            if (target) damage *= ClassRelationMaster::getRate(owner->getClassId(), target->getClassId());
            sum += owner->atk * damage;
        }
        return sum * (colours.size() == 1 ? 1.2 : 1) * (owners.size() == 1 ? 1.5 : 1);
    }
    TestBattle& battle_;
    std::set<const void*> tried_; // in this turn: some skills do nothing now
};

class Balance {
public:
    // Calls the signup action directly, past World::answer, so no signature or cookie is needed.
    // The first two places take ids of servants that the player must already own after signup,
    // while OTHERS names kinds, for which addServant first makes rows.
    Balance() {
        Call call = ask({});
        findAction(game::wire::action::TopSignup.key)->second(call);
        auto deck = call.player.edit("userDeck", {1}).value("deckInfo");
        auto place = [&](size_t index, int64_t id) {
            Row(deck["svts"].items()[index]).set("userSvtId", id);
            Row(deck["svts"].items()[index]).set("isFollowerSvt", false);
        };
        place(0, GUIDE);
        place(1, SWORDSMAN);
        size_t index = 2;
        for (auto kind : OTHERS) place(index++, addServant(call, kind)["id"]);
    }
    struct Outcome {                                                 // on average
        double won = 0, turns = 0, hpLeft = 0, ours = 0, theirs = 0; // and how many treasure devices were seen
        // Whom nobody beats, or not in an evening, a player takes for broken.
        bool isPlayable() const { return won > 0.5 && turns <= 30; }
    };
    // The same arguments give the same seeds, so two measurements can be compared. times must be
    // at least 1, since the sums are divided by it.
    Outcome fight(int64_t questId, int64_t phase, int32_t times, std::function<void(TestBattle&)> instruct = {}) {
        grow(std::max<int64_t>(world_.master().find("mstQuest", questId)["recommendLv"], 1));
        Outcome sum;
        for (int32_t seed = 1; seed <= times; ++seed) {
            // Seeded before the row is made, so that what makeBattle draws by chance belongs to
            // the same sequence.
            chance::seed(uint32_t(seed));
            auto call = ask({{"questId", std::to_string(questId)}, {"questPhase", std::to_string(phase)}});
            auto row = makeBattle(call);
            row.set("id", seed);
            row.set("userId", player_.id());
            BattleData::DeleteContinueData();
            // isLoaded is true for the first battle of this Balance and false for all later ones.
            TestBattle battle(row.whole(), {.isLoaded = std::exchange(isFirst_, false)});
            Thinker thinker(battle);
            if (instruct) instruct(battle); // he may have to choose otherwise
            battle.stage.watch = [&](const BattleActionData& record) {
                if (record.treasureDvcId > 0) (battle.data.isEnemyID(record.actorId) ? sum.theirs : sum.ours) += 1;
            };
            if (!battle.play()) throw std::runtime_error("it stands still in " + battle.fsm().state());
            double hp = 0, most = 0;
            for (auto& member : battle.data.getPlayerServantList()) {
                // A member beaten below zero counts as 0, or he would eat into what the others
                // have left. With 3000 of 10000 and -500 of 10000 the party keeps 0.15.
                hp += std::max(member->hp, 0);
                most += member->getMaxHp();
            }
            sum.won += battle.data.isResultWin();
            sum.turns += thinker.turns;
            sum.hpLeft += hp / most;
        }
        for (auto value : {&sum.won, &sum.turns, &sum.hpLeft, &sum.ours, &sum.theirs}) *value /= times;
        return sum;
    }
    const MasterData& master() const { return world_.master(); }
    // With their phases. The prologue isn't among them, since it leads by the hand.
    std::vector<std::pair<int64_t, int64_t>> quests() {
        std::vector<std::pair<int64_t, int64_t>> all;
        // Both ends belong to the range that is left out.
        auto first = world_.master().constant("TUTORIAL_QUEST_ID1"),
             last = world_.master().constant("TUTORIAL_QUEST_ID3");
        for (auto& phase : world_.master().rows("mstQuestPhase"))
            if (!phase.numbers("encountSvtIds").empty() && !isStory(phase["questId"]) &&
                (phase["questId"] < first || phase["questId"] > last))
                all.emplace_back(phase["questId"], phase["phase"]);
        std::ranges::sort(all);
        return all;
    }

private:
    bool isStory(int64_t questId) const {
        constexpr int64_t noBattle = 2;
        return world_.master().find("mstQuest", questId)["flag"] & noBattle;
    }
    // The fields stay in a member, so they outlast this function; the next ask replaces them.
    Call ask(game::wire::Fields fields) {
        fields_ = std::move(fields);
        return {fields_, world_, world_.master(), player_, world_.now()};
    }
    // Starts from limitCount 0 every time, so a quest for lower levels also brings the servants
    // down again. With caps of 50, 60 and 70, level 65 ends at limitCount 2.
    void grow(int64_t lv) {
        auto call = ask({});
        for (auto& servant : player_.all("userSvt")) {
            if (isServantEquip(call, servant["svtId"])) continue;
            auto grown = player_.edit("userSvt", {servant["id"]});
            for (grown.set("limitCount", 0); levelCap(call, grown) < lv;) grown.add("limitCount", 1);
            grown.set("lv", lv);
            refreshStatus(call, grown);
        }
    }
    // Must stand before player_, which refers to a player inside it and is initialised after it.
    World world_{{}};
    Player& player_ = world_.createPlayer();
    game::wire::Fields fields_;
    bool isFirst_ = true;
};
}
