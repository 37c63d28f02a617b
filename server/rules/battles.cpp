/*
 * Carries a quest from its start to its reward. beginBattle checks the phase, takes the price,
 * replaces the running battle and marks the try in userQuest; runningBattle finds that battle
 * again by its number. winPhase settles a victory: it first copies the old rows for the result,
 * then moves the progress on, then pays out, and for a real battle hands over to addOfBattle for
 * bonds, drops and supports. The status bits and questPhase in userQuest tie both ends together,
 * so what counts as a first victory has to be worked out before winPhase changes them.
 */
#include "server/rules/battles.h"
#include "server/rules/battle_maker.h"
#include "server/rules/board_game.h"
#include "server/rules/campaigns.h"
#include "server/rules/clear_rewards.h"
#include "server/rules/factories.h"
#include "server/rules/hunts.h"
#include "server/rules/matches.h"
#include "server/rules/missions.h"
#include "server/rules/people.h"
#include "server/rules/races.h"
#include "server/rules/servants.h"
#include "server/rules/towers.h"
#include "server/rules/wallet.h"

namespace server {
namespace {
enum Consume : int64_t { Ap = 1, Rp = 2, Items = 3, ApAndItems = 4 };
// ApAndItems passes here too: its items are taken when the battle begins, its points only with the
// victory. Any type but Rp and Items counts as paid in action points.
bool isPaidByWinner(const Call& call, const Row& quest, int64_t phase) { // in action points
    constexpr int64_t actConsumeBattleWin = 1 << 30;
    auto terms = termsOf(call, quest, phase);
    return terms["consumeType"] != Rp && terms["consumeType"] != Items && (terms["flag"] & actConsumeBattleWin);
}
// Takes what a try costs, before the battle is made. Raid points go by the plain actConsume of the
// terms, action points by actionCostOf, and items come on top for ApAndItems.
void payQuest(Call& call, const Row& quest, int64_t phase) {
    auto terms = termsOf(call, quest, phase);
    auto type = terms["consumeType"];
    auto points = type == Rp || type == Items ? 0 : actionCostOf(call, quest, phase);
    if (type == Rp) payRaidPoints(call, terms["actConsume"]);
    // Where only the winner pays, the player must still have enough now, but nothing is taken;
    // winPhase does that later.
    if (isPaidByWinner(call, quest, phase))
        call.need(actionPoints(call) >= points, "AP不足");
    else
        payActionPoints(call, points);
    if (type != Items && type != ApAndItems) return;
    auto price = call.master.find("mstQuestConsumeItem", {{"questId", quest["id"]}});
    auto ids = price.numbers("itemIds"), nums = price.numbers("nums");
    // The two lists belong together by position. With three ids and two nums only the first two
    // are paid, as the shorter list sets the end.
    for (size_t i = 0; i < std::min(ids.size(), nums.size()); ++i) payItem(call, ids[i], nums[i]);
}
// The highest phase number that the quest has, or 0 if it has none. needPhase takes it as the
// upper limit, winPhase to tell whether the whole quest is done.
int64_t lastPhase(const Call& call, int64_t questId) {
    int64_t last = 0;
    for (auto& phase : call.master.all("mstQuestPhase", {{"questId", questId}})) last = std::max(last, phase["phase"]);
    return last;
}
}

// Some quests set others back to where they were before their first try. What those brought was for once.
void setBackQuests(Call& call, int64_t questId) {
    for (auto other : call.master.find("mstQuestReset", {{"questId", questId}}).numbers("resetQuestIds")) {
        // A quest that hasn't been cleared keeps its progress, even if it stands between two
        // phases.
        if (!call.hasCleared(other)) continue;
        auto progress = call.player.edit("userQuest", {other});
        // With 0 here needPhase lets only phase 1 begin. clearNum stays as it is, so the first
        // rewards don't come again by this alone.
        progress.set("questPhase", 0);
        // The mark is added to the other bits. winPhase reads it as a later round, unless
        // RewardsAgain is set as well, and takes it away with the next victory.
        progress.set("status", progress["status"] | Call::SetBack);
        settleSquare(call, other);
    }
}

// Refuses a phase that the player may not begin now, and changes nothing. It must run before
// payQuest, so that a refused try costs nothing.
void needPhase(const Call& call, int64_t questId, int64_t phase) {
    auto quest = call.master.find("mstQuest", questId);
    auto openUntil = call.player.find("userQuest", {questId})["expireAt"];
    // The player's own expireAt goes before the dates of the quest: it keeps a closed quest open
    // and also opens one whose openedAt is still to come.
    bool isBoughtBack = openUntil >= Call::ForGood || openUntil > call.now;
    // A closedAt of 0 means that the quest has no end.
    bool isOver = quest["closedAt"] && quest["closedAt"] < call.now && !isBoughtBack;
    call.need(!isOver, "關卡已經結束");
    bool isOpen = quest && (quest["openedAt"] <= call.now || isBoughtBack);
    call.need(isOpen && call.master.find("mstQuestPhase", {{"questId", questId}, {"phase", phase}}), "關卡尚未開放");
    auto cleared = call.player.find("userQuest", {questId})["questPhase"];
    // Phases already cleared may be played again, and one beyond them. With two of three cleared
    // the limit is min(3, 3), so 1 to 3 pass; with all three it is min(4, 3) and stays at 3.
    call.need(phase <= std::min(cleared + 1, lastPhase(call, questId)), "關卡尚未開放");
}

// Order matters: the phase is checked first, then paid for, then the battle is made. The old
// battle goes only when the new one is ready, and the stored row is what the caller gets.
Row beginBattle(Call& call) {
    auto questId = call.number("questId"), phase = call.number("questPhase");
    needPhase(call, questId, phase);
    payQuest(call, call.master.find("mstQuest", questId), phase);
    auto battle = makeBattle(call);
    call.player.clear("battle"); // there is one at a time
    // A number that isn't one of the player's parties is passed over, and his earlier choice
    // stays.
    if (auto party = call.number("activeDeckId"); call.player.find("userDeck", {party}))
        call.user().set("activeDeckId", party); // the next quest offers it first
    setBackQuests(call, questId);
    auto progress = call.player.edit("userQuest", {questId});
    if (!progress["createdAt"]) progress.set("createdAt", call.now);
    // For a player at questPhase 3 who begins phase 1 again, this sets 0, so that he goes through
    // phases 1, 2 and 3 in turn. Beginning the latest cleared phase again leaves the progress
    // alone.
    if (phase < progress["questPhase"]) progress.set("questPhase", phase - 1); // it begins anew
    // Counts tries as they begin, so lost battles are among them.
    progress.add("challengeNum", 1);
    progress.set("lastStartedAt", call.now);
    progress.set("updatedAt", call.now);
    return call.player.add("battle", battle);
}
// Finds the battle by its number among the player's own. As beginBattle clears the earlier one,
// its number is refused here from then on, with a code of its own.
Row runningBattle(Call& call, int64_t battleId) {
    auto battle = call.player.find("battle", {battleId});
    if (!battle) throw Refusal{game::wire::fail::InvalidBattle, "", "戰鬥已經結束"};
    return battle;
}

namespace {
// A keepsake that the player has, wherever it lies.
Row keepsakeOf(Call& call, int64_t svtId) {
    // The carried cards are searched before the storage, and the first match is taken. Of several
    // copies only that one grows.
    for (auto box : {"userSvt", "userSvtStorage"})
        for (auto& card : call.player.all(box))
            if (card["svtId"] == svtId) return call.player.edit(box, {card["id"]});
    // An empty row tells giveKeepsakes that there is no card to grow.
    return {};
}
// What a servant gives up to a rank of his friendship, as the results show it. The keepsake that he has given grows
// with the bond: each further rank breaks its limit once.
void giveKeepsakes(Call& call, int64_t svtId, int64_t before, int64_t rank, Value& shown) {
    // Starts at rank 1 and not after the old rank, since a keepsake from an earlier rank has to
    // grow now and one that was missed is still due. The gifts of a rank have the id svtId * 100 +
    // rank: servant 1001 at rank 5 has 100105.
    for (int64_t reached = 1; reached <= rank; ++reached)
        for (auto& gift : call.master.all("mstGift", {{"id", svtId * 100 + reached}})) {
            // Other gifts are due only at ranks reached just now; for rank 6 to 8 those are 7 and
            // 8.
            bool isKeepsake = isServantGift(gift["type"]), isDue = reached > before;
            if (isKeepsake) { // once for all, also when it has gone since or still lies in the present box
                auto mark = "keepsake " + std::to_string(gift["objectId"]);
                // For a keepsake the mark alone decides, whatever the old rank was. It is set even
                // if the player already has the card, so losing that card later brings no second
                // one.
                isDue = !call.player.notes()[mark];
                call.player.notes().set(mark, 1);
            }
            Given given;
            if (auto kept = isKeepsake ? keepsakeOf(call, gift["objectId"]) : Row()) {
                // A keepsake from rank 5 has min(8 - 5, limitMax) at rank 8, so 3 if its limitMax
                // is 4.
                auto limit = std::min(rank - reached, call.master.find("mstSvt", kept["svtId"])["limitMax"]);
                // The limit is only ever raised here: a card that the player has brought further
                // himself stays as it is.
                if (kept["limitCount"] >= limit) continue;
                kept.set("limitCount", limit);
                refreshStatus(call, kept);
                // No card is added; the entry shows the old one under its own id with its new
                // limit.
                given.rewardInfos.add(Value::dictionary({{"type", gift["type"]},
                                                         {"objectId", gift["objectId"]},
                                                         {"num", 1},
                                                         {"userSvtId", kept["id"]},
                                                         {"limitCount", limit}}));
            } else if (isDue) {
                giveOrSend(call, given, gift);
            }
            for (auto reward : given.rewardInfos.items()) {
                reward.set("mstGiftId", gift["id"]);
                reward.set("targetSvtId", svtId);
                shown.add(reward);
            }
        }
}
// Bond points for everybody in the party, and what they bring. The guide's bond grows with the road instead.
Value addFriendship(Call& call, const Row& battle, int64_t points) {
    constexpr int64_t guide = 2;
    auto shown = Value::array();
    std::set<int64_t> done;
    for (auto& member : battle.value("battleInfo")["myDeck"]["svts"].items()) {
        auto servant = call.player.find("userSvt", {Row(member)["userSvtId"]});
        // Borrowed servants earn no bond here, nor do places without a card of the player. Bonds
        // belong to the kind, so two copies of one servant in the party earn once.
        if (Row(member)["isFollowerSvt"] || !servant || !done.insert(servant["svtId"]).second) continue;
        auto kind = call.master.find("mstSvt", servant["svtId"]);
        if (kind["type"] == guide) continue;
        auto known = call.player.edit("userSvtCollection", {servant["svtId"]});
        // The cap is the kind's own highest rank plus what the player has raised it by.
        auto cap = kind["maxFriendshipRank"] + known["friendshipExceedCount"];
        auto before = known["friendship"], rankBefore = known["friendshipRank"];
        known.add("friendship", points);
        // Points are totals that aren't spent on a rank, and the row of the present rank tells the
        // total needed to leave it. With 1000 and 3000 for ranks 0 and 1, going from 900 to 3400
        // passes both and ends at rank 2.
        while (known["friendshipRank"] < cap) {
            auto rank =
                call.master.find("mstFriendship", {{"id", kind["friendshipId"]}, {"rank", known["friendshipRank"]}});
            // A rank without a positive threshold ends the climb; otherwise it would run on to the
            // cap.
            if (rank["friendship"] <= 0 || known["friendship"] < rank["friendship"]) break;
            known.add("friendshipRank", 1);
        }
        giveKeepsakes(call, servant["svtId"], rankBefore, known["friendshipRank"], shown);
        // Whoever stands at the cap gains nothing beyond it, else a raised cap would be reached at once.
        if (known["friendshipRank"] < cap) continue;
        // The row of rank cap - 1 holds the total at which the cap is reached. If that is 3000,
        // 2900 + 500 is cut to 3000, while someone who had 3200 before keeps 3200.
        auto last = call.master.find("mstFriendship", {{"id", kind["friendshipId"]}, {"rank", cap - 1}})["friendship"];
        if (known["friendship"] > last) known.set("friendship", std::max(before, last));
    }
    return shown;
}
// Experience for the equip that was worn in this battle, found by the number in its record. If the
// player has no such equip, nothing happens.
void addEquipExp(Call& call, const Row& battle, int64_t exp) {
    auto id = Row(battle.value("battleInfo"))["userEquipId"];
    if (!call.player.find("userEquip", {id})) return;
    auto equip = call.player.edit("userEquip", {id});
    auto most = call.master.find("mstEquip", equip["equipId"])["maxLv"];
    equip.add("exp", exp);
    // As with bonds, the experience is a running total compared with the row of the present level,
    // so one battle can bring several levels. At the highest level the total still grows.
    while (equip["lv"] < most) {
        auto level = call.master.find("mstEquipExp", {{"equipId", equip["equipId"]}, {"lv", equip["lv"]}});
        if (level["exp"] <= 0 || equip["exp"] < level["exp"]) break;
        equip.add("lv", 1);
    }
}
// The enemy's place in the deck has only a number; its kind stands with the fighter of the same id
// in userSvt. An enemy with three traits counts four times: once for its kind and once for each
// trait.
void countEnemy(Call& call, const Row& battle, const Row& enemy) {
    for (auto& fighter : battle.value("battleInfo")["userSvt"].items()) {
        if (Row(fighter)["id"] != enemy["userSvtId"]) continue;
        auto kind = Row(fighter)["svtId"];
        countDeed(call, deed::EnemyDefeated, 1, kind, battle["eventId"]);
        for (auto trait : call.master.find("mstSvt", kind).numbers("individuality"))
            countDeed(call, deed::EnemyWithTrait, 1, trait, battle["eventId"]);
    }
}
// Whom the player need not keep: materials, by their stars, as he has set it.
bool isSoldOnArrival(const Call& call, const Row& found) {
    // One bit of the user's flag for each number of stars, from bit 13 for one star to bit 16 for
    // four. Three stars look at 13 + 3 - 1 = 15; five-star materials have no bit and are kept.
    constexpr int64_t material = 3, firstFlag = 13, most = 4;
    auto stars = rarityOf(call, found);
    return call.master.find("mstSvt", found["svtId"])["type"] == material && stars >= 1 && stars <= most &&
           (call.user()["flag"] >> (firstFlag + stars - 1) & 1);
}
// Gives the player what the enemies of all waves dropped and returns it as the result shows it.
// The drops were settled when the battle was made; here only who fell is decided.
Value collectDrops(Call& call, const Row& battle) {
    auto drops = Value::array();
    auto standing = battle.numbers("aliveUniqueIds");
    for (auto& wave : battle.value("battleInfo")["enemyDeck"].items()) {
        for (auto& enemy : wave["svts"].items()) {
            // Whoever isn't listed as alive has fallen, so an empty list means that everybody has.
            bool hasFallen = !std::ranges::count(standing, Row(enemy)["uniqueId"]);
            // An enemy with forceDropItem leaves its drops while still standing, but then it isn't
            // counted as defeated.
            if (!hasFallen && !Row(Row(enemy).value("enemyScript")).value("forceDropItem")) continue;
            if (hasFallen) countEnemy(call, battle, Row(enemy));
            for (auto& one : enemy["dropInfos"].items()) {
                // A copy, so that what is added for the result doesn't get into the record of the
                // battle.
                auto drop = Row(one).copy();
                Given given{.eventId = battle["eventId"]};
                give(call, given, drop["type"], drop["objectId"], drop["num"], drop["limitCount"], drop["lv"]);
                // The first reward speaks for the whole drop: whether it is new, and which card it
                // became.
                Row first(given.rewardInfos[size_t(0)]);
                drop.set("isNew", first["isNew"] != 0);
                drop.set("userSvtId", first["userSvtId"]);
                if (isSoldOnArrival(call, call.player.find("userSvt", {first["userSvtId"]}))) {
                    // The card is sold below, so the result must not point to it. What all cards
                    // of this drop bring adds up in its sellQp and sellMana.
                    drop.set("userSvtId", 0);
                    for (auto& card : given.rewardInfos.items()) {
                        auto paid = sellOnArrival(call, Row(card)["userSvtId"]);
                        for (auto column : {"sellQp", "sellMana"}) drop.add(column, paid[column]);
                    }
                }
                drops.add(drop.whole());
            }
        }
    }
    return drops;
}
// What fell in a larger number because of who fought.
Value raisedDrops(const Value& drops) {
    // 1000 is the plain rate, so only drops above it are told. Each object appears once, with the
    // rate of its first raised drop.
    auto raised = Value::array();
    std::set<int64_t> known;
    for (auto& drop : drops.items()) {
        if (Row(drop)["dropUpRate"] > 1000 && known.insert(Row(drop)["objectId"]).second)
            raised.add(Value::dictionary({{"itemId", Row(drop)["objectId"]}, {"dropUpRate", Row(drop)["dropUpRate"]}}));
    }
    return raised;
}
// The base amount for a battle with such a support. Without a known type it is 0, and
// friendPointsOf then leaves out the bonuses too.
int64_t friendPointsFor(const Call& call, int64_t followerType) {
    switch (followerType) {
    case follower::FRIEND: return call.master.constant("FRIEND_POINT");
    case follower::NOT_FRIEND: return call.master.constant("NOT_FRIEND_POINT");
    case follower::FOLLOW: return call.master.constant("FOLLOW_FRIEND_POINT");
    case follower::NPC:
    case follower::NPC_NO_TD: return call.master.constant("NPC_FRIEND_POINT");
    default: return 0;
    }
}
// As the list of supports has promised them: of what the party and the support bring, the largest of one kind counts
// and all of the other.
int64_t friendPointsOf(const Call& call, const Row& battle, const Row& quest) {
    auto usual = friendPointsFor(call, battle["followerType"]);
    if (!usual) return 0;
    // Of the first kind the largest value counts, of the second the sum. With a base of 25, values
    // of 50 and 75 for the first and 10 and 20 for the second, questGain gets 25 + 75 + 30 = 130.
    constexpr int64_t once = 104, each = 123;
    int64_t largest = 0, others = 0, helper = 0;
    for (auto& one : battle.value("battleInfo")["userSvt"].items()) {
        Row fighter(one);
        if (!fighter["userId"]) continue; // an enemy
        // The follower's id also stands on the card that his servant wears, so servant equips are
        // left out when looking for the helper.
        bool isHelper = fighter["userId"] == battle["followerId"] && !isServantEquip(call, fighter["svtId"]);
        if (isHelper && battle["followerType"] != follower::NPC) helper = fighter["svtId"];
        for (std::string slot : {"1", "2", "3"}) {
            auto bonuses = [&](int64_t kind) {
                return bonusesOf(call.master, fighter["skillId" + slot], fighter["skillLv" + slot], kind);
            };
            for (auto& values : bonuses(once)) largest = std::max(largest, values.empty() ? 0 : values[0]);
            for (auto& values : bonuses(each)) others += values.empty() ? 0 : values[0];
        }
    }
    return questGain(call, quest, battle["questPhase"], campaign::QuestFriendPoints, usual + largest + others, helper);
}
// Points in the event that the quest belongs to, and what they bring once they are reached.
Value earnEventPoints(Call& call, int64_t eventId, int64_t points) {
    auto reached = Value::array();
    for (auto& reward : addEventPoints(call, eventId, points)) {
        for (auto& gift : giftRows(call, reward["giftId"]))
            reached.add(Value::dictionary(
                {{"type", gift["type"]}, {"objectId", gift["objectId"]}, {"num", gift["num"]}, {"dropUpRate", 1000}}));
    }
    return reached;
}
// What the player now knows of the quest: whom he meets there, and what he can find. Places of what is still to be
// found stay empty.
void noteFindings(Call& call, int64_t questId, const Row& battle, const Value& drops) {
    auto places = call.master.find("mstViewQuestInfo", {{"questId", questId}});
    if (!places) return;
    auto known = call.player.edit("userQuestInfo", {questId});
    known.set("eventId", battle["eventId"]);
    // Items and servants are noted alike: the column, its number of places, and the test for which
    // drops belong there.
    for (auto [column, most, isMeant] : {std::tuple("dropItemIds", places["dropItemNum"], &isItemGift),
                                         {"dropSvtIds", places["dropSvtNum"], &isServantGift}}) {
        auto ids = known.numbers(column);
        // Empty places are marked -1. They go first so that finds close up: with three places, 7,
        // -1, -1 and a new 9 become 7, 9, -1.
        std::erase(ids, -1);
        for (auto& drop : drops.items()) {
            if (isMeant(Row(drop)["type"]) && !std::ranges::count(ids, Row(drop)["objectId"]))
                ids.push_back(Row(drop)["objectId"]);
        }
        // Fills up to the number of places, but cuts nothing if more has been found than there are
        // places.
        ids.resize(std::max(ids.size(), size_t(most)), -1);
        known.setNumbers(column, ids);
    }
    // All enemies listed for the quest count as met, whichever of them this battle had.
    std::vector<int64_t> met;
    for (auto& enemy : call.master.all("mstViewEnemy", {{"questId", questId}})) met.push_back(enemy["enemyId"]);
    known.setNumbers("enemyIds", met);
}
// The row as it is at this moment, in a list of one, or an empty list if there is none. It has to
// be asked for before the row is changed.
Value oldRows(const Call& call, std::string_view table, const Player::Key& key) {
    auto row = call.player.find(table, key);
    return row ? Value::array({row.copy().whole()}) : Value::array();
}
}

// In quests with this flag, the player's own servants must rest after a fight. The rests are kept
// in one record for each event.
void tire(Call& call, const Row& battle) {
    constexpr int64_t tires = 1 << 21;
    auto eventId = battle["eventId"];
    if (!(termsOf(call, call.master.find("mstQuest", battle["questId"]), battle["questPhase"])["flag"] & tires)) return;
    auto record = call.player.edit("eventSvtFatigue", {eventId});
    // Earlier rests are read first and those of this party written over them, so servants who
    // stayed out go on resting.
    std::map<int64_t, int64_t> restsUntil; // by kind of servant
    if (auto known = record.value("fatigueSvts"); known.isArray())
        for (auto& one : known.items()) restsUntil[Row(one)["svtId"]] = Row(one)["recoveryAt"];
    for (auto& member : battle.value("battleInfo")["myDeck"]["svts"].items()) {
        auto kind = call.player.find("userSvt", {Row(member)["userSvtId"]})["svtId"];
        auto time = call.master.find("mstEventSvtFatigue", {{"eventId", eventId}, {"svtId", kind}})["fatigueTime"];
        // At a time of 1000, a fatigueTime of 600 means rest until 1600. Kinds without a time for
        // this event don't tire.
        if (time > 0 && !Row(member)["isFollowerSvt"]) restsUntil[kind] = call.now + time;
    }
    auto tired = Value::array();
    // Rests that are over are dropped here, so the list doesn't grow without end.
    for (auto [svtId, recoveryAt] : restsUntil)
        if (recoveryAt > call.now) tired.add(Value::dictionary({{"svtId", svtId}, {"recoveryAt", recoveryAt}}));
    record.set("fatigueSvts", tired);
    if (!record.value("recoveryUserSvtDic").isDictionary()) record.set("recoveryUserSvtDic", Value::dictionary());
}

// What those who fought bring back from it, and who is thanked.
static void addOfBattle(Call& call, const Row& battle, int64_t friendshipExp, bool isFirstTime, Value& success) {
    auto questId = battle["questId"];
    auto quest = call.master.find("mstQuest", questId);
    success.set("myDeck", battle.value("battleInfo")["myDeck"]);
    success.set("friendshipExpBase", friendshipExp);
    success.set("friendshipRewardInfos", addFriendship(call, battle, friendshipExp));
    // The drops are handed out once and their list is kept, since raisedDrops and noteFindings
    // read it below.
    auto drops = collectDrops(call, battle);
    success.set("resultDropInfos", drops);
    success.set("dropUpInfos", raisedDrops(drops));
    noteFindings(call, questId, battle, drops);
    // Ten points for each action point in the quest's own row, so 20 give 200, before
    // withFactories has its say. The terms of the phase aren't asked.
    auto eventId = battle["eventId"], points = 10 * quest["actConsume"];
    success.set("resultEventRewardInfos", earnEventPoints(call, eventId, withFactories(call, eventId, points)));
    success.set("eventConquestInfos", produce(call, eventId, questId, isFirstTime));
    showPerson(call, battle["followerId"]);
    // Goes by the followerType noted in the battle, so a friendship made during the fight doesn't
    // change the amount.
    giveFriendPoint(call, friendPointsOf(call, battle, quest));
    for (auto column : {"followerId", "followerType", "followerClassId"}) success.set(column, battle[column]);
    // Must come before relationTo, which would otherwise not know of the newest answers. The
    // followerType copied above is then written over if the two are friends by now.
    hearAnswers(call); // whoever became a friend meanwhile isn't asked again
    auto relation = relationTo(call, battle["followerId"]);
    if (relation == FRIEND) success.set("followerType", int64_t(follower::FRIEND));
    success.set("followerStatus", relation == OFFERED ? 0 : relation); // who has asked himself can be answered
    // The other player earns something, too, and hears of it at the next login.
    if (auto lender = call.world.findPlayer(battle["followerId"]); lender && lender != &call.player) {
        // The lender gets the amount for NOT_FRIEND, whatever he is to the player. It is added
        // twice for two uses: to his account, and to the note of what he is still to be told.
        lender->notes().add("friendPoint", friendPointsFor(call, follower::NOT_FRIEND));
        lender->edit("tblUserGame").add("friendPoint", friendPointsFor(call, follower::NOT_FRIEND));
        lender->takeChanges();
    }
}
// Won and Lost stay once set, while the Latest pair tells only of this battle. A status of 160
// (Won and LatestWon) becomes 32 + 64 + 256 = 352 after a defeat; the other bits are kept.
void noteResult(Row progress, bool isWon) {
    enum Bit : int64_t { Won = 32, Lost = 64, LatestWon = 128, LatestLost = 256 };
    auto status = progress["status"] & ~(LatestWon | LatestLost);
    progress.set("status", status | (isWon ? Won | LatestWon : Lost | LatestLost));
}
// Works for quests without a battle as well: battle is then empty, and the equip, the price for
// winners and all of addOfBattle are left out.
Value winPhase(Call& call, int64_t questId, int64_t phase, const Row& battle) {
    auto rewards = call.master.find("mstQuestPhase", {{"questId", questId}, {"phase", phase}});
    auto equipId = battle ? Row(battle.value("battleInfo"))["userEquipId"] : 0;
    auto collections = Value::array();
    for (auto& known : call.player.all("userSvtCollection")) collections.add(known.copy().whole());
    // The first group named in the phase's script picks the row of event points to show; without
    // one it is group 0.
    auto sides = Row(rewards.json("script")).numbers("eventGroupId"); // whose points the result tells
    auto side = sides.empty() ? 0 : sides[0];
    auto progress = call.player.edit("userQuest", {questId}); // a quest without a battle begins here
    // These copies must be taken before anything below changes progress, money, levels or bonds,
    // as the result tells how things stood before.
    auto success = Value::dictionary({{"battleId", battle["id"]},
                                      {"eventId", battle["eventId"]},
                                      {"battleResult", 1},
                                      {"oldUserGame", oldRows(call, "userGame", {})},
                                      {"oldUserQuest", oldRows(call, "userQuest", {questId})},
                                      {"oldUserEquip", oldRows(call, "userEquip", {equipId})},
                                      {"oldUserEventPoint", oldRows(call, "userEventPoint", {battle["eventId"], side})},
                                      {"oldUserSvtCollection", collections}});

    bool givesAgain = progress["status"] & Call::RewardsAgain;
    // Both need the progress as it was before this victory, so they stand above the lines that
    // change it. RewardsAgain lets a quest count as new although clearNum is above 0, but a phase
    // already passed in this round doesn't.
    bool isFirst = (progress["clearNum"] < 1 || givesAgain) && progress["questPhase"] < phase;
    bool isLast = phase == lastPhase(call, questId), isLaterRound = (progress["status"] & Call::SetBack) && !givesAgain;
    if (!progress["createdAt"]) progress.set("createdAt", call.now);
    progress.set("questPhase", phase);
    if (isLast) progress.add("clearNum", 1);
    // SetBack goes with any victory. RewardsAgain stays until the last phase, so that the phases
    // before it can bring their first rewards again, too.
    auto waits = isLast ? Call::SetBack | Call::RewardsAgain : Call::SetBack;
    progress.set("status", progress["status"] & ~waits);
    noteResult(progress, true);
    if (isLast) settleSquare(call, questId);
    progress.set("updatedAt", call.now);

    auto quest = call.master.find("mstQuest", questId);
    // Takes at most what is there: if 40 are due and 35 are left, 35 go and the victory still
    // counts.
    if (battle && isPaidByWinner(call, quest, phase)) // before a new level fills them up
        payActionPoints(call, std::min(actionPoints(call), actionCostOf(call, quest, phase)));
    Given given;
    if (isFirst && isLast) giveAll(call, given, quest["giftId"]);
    // Campaigns may change the amount, so the result gets both this one and, as
    // originalPhaseClearQp, the plain one.
    auto qp = questGain(call, quest, phase, campaign::QuestQp, rewards["qp"]);
    auto exp = questGain(call, quest, phase, campaign::QuestExp, rewards["playerExp"]);
    giveQp(call, qp);
    success.set("masterLvRewardInfos", addUserExp(call, exp));
    if (battle) addEquipExp(call, battle, exp);
    success.set("phaseClearQp", qp);
    success.set("originalPhaseClearQp", rewards["qp"]);
    success.set("rewardInfos", given.rewardInfos);
    success.set("getJoinSvts", Value::array());
    // A quest that was set back brings tokens again when its last phase is won, though not the
    // other first rewards; the flag tells giveTokens which case it is.
    if (isLast && (isFirst || isLaterRound))
        success.set("resultEventBoardGameTokenRewardInfos", giveTokens(call, questId, isLaterRound));
    if (isFirst && isLast) climb(call, questId, success);
    if (isFirst) addClearRewards(call, questId, phase, success);
    if (isFirst && isLast) tellWinner(call, questId, success);
    refreshMissions(call); // they may begin with this victory
    // Comes after refreshMissions, so that missions opened by this victory are there when it is
    // counted.
    if (isLast) countDeed(call, deed::QuestWon, 1, questId, battle["eventId"]);
    if (isLast) helpSide(call, questId);
    if (isLast) passTime(call, battle["eventId"]);
    // Stays 0 without a battle or a boost item; of several items the last one counts. It is kept
    // outside the block because cheer needs it as well.
    int64_t used = 0;
    if (battle) {
        for (auto& item : battle.value("battleInfo")["boostItems"].items()) used = Row(item)["itemId"];
        success.set("resultBoostItemRewardInfos", boostRewards(call, used));
        // An event that ended during the fight adds only a message; nothing is held back for it.
        if (auto event = call.master.find("mstEvent", battle["eventId"]); event && event["endedAt"] < call.now) {
            success.set("eventEndTitle", event.text("name"));
            success.set("eventEndMessage", "活動在戰鬥期間結束了。\n這場戰鬥的獎勵仍會送達。");
        }
    }
    if (auto helped = cheer(call, questId, used); helped.isDictionary()) success.set("raceResult", helped);
    if (questId == call.master.constant("TUTORIAL_QUEST_ID4")) { // now he is told that he may have a favourite
        constexpr int64_t mayChooseFavourite = 1 << 5;
        call.user().set("tutorial1", call.user()["tutorial1"] | mayChooseFavourite);
    }
    // isFirst still holds what was worked out before the progress moved on; asking the quest's row
    // again here would give another answer.
    if (battle) addOfBattle(call, battle, rewards["friendshipExp"], isFirst && isLast, success);
    return success;
}
}
