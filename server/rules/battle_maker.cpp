/*
 * Builds the whole record of one battle from a call: the player's party, its supports and the
 * waves of enemies. Whoever takes part is written twice, as a fighter with his strength and skills
 * and as a member of a deck with his place; the member's "userSvtId" names the fighter's "id". The
 * steps share growing lists and one counter, so their order counts: the party comes first, then
 * the drop bonus that its equipment gives, then the waves, whose drops use that bonus. Taking an
 * item along is paid for on the way, so building a battle also changes the player's rows.
 */
#include "server/rules/battle_maker.h"
#include "server/rules/campaigns.h"
#include "server/rules/chance.h"
#include "server/rules/conditions.h"
#include "server/rules/parties.h"
#include "server/rules/people.h"
#include "server/rules/servants.h"
#include "server/rules/wallet.h"

namespace server {
namespace {
// What a servant brings into battle beside its own row.
Row fighter(const Call& call, const Row& servant, int64_t id, int64_t userId) {
    // Works on a copy, as the row may belong to the player or to the master data. The two ids are
    // set in any case, while everything after them only fills gaps: a quest that tells a skill, a
    // level or a rate of its own keeps it.
    auto kind = call.master.find("mstSvt", servant["svtId"]);
    auto record = servant.copy();
    auto setIfMissing = [&](std::string_view column, Value value) {
        if (!record.value(column)) record.set(column, std::move(value));
    };
    record.set("id", id);
    record.set("userId", userId);
    for (int64_t slot = 1; slot <= 3; ++slot) {
        auto number = std::to_string(slot);
        setIfMissing("skillId" + number,
                     chooseSlot(call.master, &call.player, "mstSvtSkill", servant, slot)["skillId"]);
        setIfMissing("skillLv" + number, 1);
    }
    setIfMissing("treasureDeviceId",
                 chooseSlot(call.master, &call.player, "mstSvtTreasureDevice", servant, 1)["treasureDeviceId"]);
    // The player's rows name the level "treasureDeviceLv1", the battle "treasureDeviceLv". A row
    // with neither fights at level 1.
    setIfMissing("treasureDeviceLv", std::max<int64_t>(servant["treasureDeviceLv1"], 1));
    setIfMissing("individuality", kind.value("individuality"));
    // All that he has by himself: what else a row tells as "passiveSkill" comes on top.
    setIfMissing("classPassive", toList(passivesOf(call.master, &call.player, servant, call.now)));
    setIfMissing("starRate", kind["starRate"]);
    setIfMissing("deathRate", kind["deathRate"]);
    setIfMissing("criticalRate", 100);
    setIfMissing("tdRate", 1000); // thousandths: what a blow charges, struck and taken
    setIfMissing("tdAttackRate", 1000);
    return record;
}

// Serves for one battle only. Its lists and its counter just grow, so a second make() would repeat
// the party and pay for the item again.
class BattleMaker {
public:
    explicit BattleMaker(Call& call)
        : call_(call),
          questId_(call.number("questId")),
          phase_(call.number("questPhase")),
          chosenQuest_(chosenQuest()) {}

    Row make() {
        auto deck = chosenDeck();
        // When the world's sample for this quest has a "party", it replaces the deck's members and
        // the quest's own supports altogether. The deck is still read, since the outfit may come
        // from it.
        auto lent = Row(call_.world.sample("battles/" + std::to_string(chosenQuest_))).value("party");
        if (lent.isArray()) {
            for (auto& one : lent.items()) addLent(Row(one));
        } else {
            for (auto& member : deck["svts"].items()) addMember(Row(member));
            addOwnSupports(deck);
        }
        call_.need(!party_.items().empty(), "隊伍編成錯誤");
        // Must stand between party and waves: it reads the equipment among fighters_, and
        // dropsOf() multiplies by it when a wave is added.
        bonus_ = dropBonus();
        auto met = enemies(), waves = Value::array();
        for (auto& wave : met.items()) waves.add(addWave(wave));

        // A positive number is the outfit itself. With -1 the event lends one: "useEventEquip"
        // becomes true, and "userEquipId" still tells the deck's own.
        auto asked = call_.number("userEquipId"); // 0: the party's own
        // The lists for raids, bosses, shapes, called ones and forms are filled by addWave(), so
        // this can only be put together once the waves are done.
        auto info = Value::dictionary({{"dataVer", toNumber(Value(call_.master.version()))},
                                       {"userId", call_.player.id()},
                                       {"userEquipId", asked > 0 ? asked : Row(deck)["userEquipId"]},
                                       {"useEventEquip", asked == LentByTheEvent},
                                       {"myDeck", deckOf(party_)},
                                       {"enemyDeck", waves},
                                       {"userSvt", fighters_},
                                       {"raidInfo", raids_},
                                       {"startRaidInfo", raids_},
                                       {"superBossInfo", bosses_},
                                       {"transformDeck", deckOf(shapes_)},
                                       {"callDeck", Value::array({deckOf(called_)})},
                                       {"shiftDeck", Value::array({deckOf(forms_)})},
                                       {"boostItems", boostItems()}});
        return Row::of({{"battleInfo", info},
                        {"questId", questId_},
                        {"questPhase", phase_},
                        {"questSelect", chosenBranch()},
                        {"followerId", call_.number("followerId")},
                        {"followerType", followerType()},
                        {"followerClassId", call_.number("followerClassId")},
                        {"eventId", eventId()},
                        {"seed", chance::below(INT32_MAX)},
                        {"userCommandCode", commandCodes()}});
    }

private:
    std::vector<int64_t> choices() const {
        // Looks under questId_ and not chosenQuest_, because the constructor needs this answer to
        // find chosenQuest_. A phase without such a script gives an empty list.
        auto phase = call_.master.find("mstQuestPhase", {{"questId", questId_}, {"phase", phase_}});
        return Row(phase.json("script")).numbers("questSelect");
    }
    // What the player decided in the story comes back with the battle, whose end may tell of it.
    int64_t chosenBranch() const { return call_.number(choices().empty() ? "enemySelect" : "questSelect"); }
    // A phase may let the player choose among quests; its script names them.
    int64_t chosenQuest() const {
        auto choices = this->choices();
        // The index counts from 0. With the choices {101, 102}, 1 picks quest 102, while 2 or -1
        // falls back to the quest that was asked for.
        auto index = call_.number("questSelect");
        return index >= 0 && index < int64_t(choices.size()) ? choices[size_t(index)] : questId_;
    }
    Value chosenDeck() const {
        // The first source that fits wins: the deck that the call names, an empty one for a quest
        // of supports only, the event's deck, an empty one for a quest that sends supports, and
        // last the user's active deck. An empty deck gets its party later from addFollower() or
        // addOwnSupports().
        auto id = call_.number("activeDeckId");
        if (auto deck = call_.player.find("userDeck", {id})) return deck.value("deckInfo");
        if (isSupportOnly()) return emptyMembers(ownOutfit(), 1);
        auto number = questsParty(call_, chosenQuest_, phase_);
        if (auto deck = call_.player.find("userEventDeck", {eventId(), number})) return deck.value("deckInfo");
        if (questFlag() & (severalSupports | onlySupports)) return emptyMembers(ownOutfit(), 0);
        return call_.owned("userDeck", {call_.user()["activeDeckId"]}).value("deckInfo");
    }
    static constexpr int64_t LentByTheEvent = -1;
    int64_t ownOutfit() const { // below what an event lends
        auto chosen = call_.number("userEquipId");
        auto deck = call_.player.find("userDeck", {call_.user()["activeDeckId"]});
        // Both 0 and the -1 of an event's outfit fall through to the active deck. If that is
        // missing, too, the result is 0.
        return chosen > 0 ? chosen : Row(deck.value("deckInfo"))["userEquipId"];
    }
    int64_t questFlag() const { return termsOf(call_, call_.master.find("mstQuest", chosenQuest_), phase_)["flag"]; }
    bool isSupportOnly() const {
        constexpr int64_t supportOnly = 5;
        // One restriction of this type among those of the quest is enough.
        auto rules = call_.master.all("mstQuestRestriction", {{"questId", chosenQuest_}});
        return std::ranges::any_of(rules, [&](auto& rule) {
            return call_.master.find("mstRestriction", rule["restrictionId"])["type"] == supportOnly;
        });
    }

    static Value deckOf(const Value& members) {
        return Value::dictionary({{"svts", members}, {"followerType", 0}, {"stageId", 0}});
    }
    Row member(int64_t place, const Row& servant, const std::string& name, bool isFollower) {
        // One counter numbers party, enemies, forms and shapes, so no two of them get the same
        // number here. Callers that derive a fighter's id from lastUnique_ + 1 must do so before
        // this call; the first lent fighter is 2000001 and his member has the unique number 1.
        auto unique = ++lastUnique_;
        return Row::of({{"id", place},
                        {"uniqueId", unique},
                        {"userSvtId", servant["id"]},
                        {"userId", servant["userId"]},
                        {"userSvtEquipIds", toList(std::vector<int64_t>{0})},
                        {"isFollowerSvt", isFollower},
                        {"npcFollowerSvtId", 0},
                        {"name", name},
                        {"roleType", 1},
                        {"dropInfos", Value::array()},
                        {"npcId", 0},
                        {"enemyScript", Value::dictionary()},
                        {"infoScript", Value::dictionary()},
                        {"index", 0}});
    }
    std::string nameOf(const Row& servant) const {
        return call_.master.find("mstSvt", servant["svtId"]).text("battleName");
    }

    // Some quests say what somebody wears in them. Else he looks as chance has shown him to the player.
    Row dressed(const Row& servant) const {
        auto rules = Row(call_.master.find("mstQuestPhase", {{"questId", questId_}, {"phase", phase_}}).json("script"));
        // The two lists belong together by position. With the servants {7, 7, 9} and the costumes
        // {2, 11, 3}, servant 7 may wear 2 or 11: he keeps 11 if he wears it already, and
        // otherwise gets 2, the first that fits.
        auto kinds = rules.numbers("overwriteLimitCountSvtIds"), costumes = rules.numbers("overwriteLimitCounts");
        std::vector<int64_t> fitting;
        for (size_t i = 0; i < std::min(kinds.size(), costumes.size()); ++i)
            if (kinds[i] == servant["svtId"]) fitting.push_back(costumes[i]);
        // Copies of a row share their columns, so without this one the costume would be written
        // into the player's own row.
        auto changed = servant.copy();
        if (fitting.empty())
            showDrawn(changed, looksOf(call_.player, servant),
                      Row(call_.json("choiceRandomLimitCounts"))[std::to_string(servant["id"])]);
        else if (std::ranges::count(fitting, servant["dispLimitCount"]))
            showIn(changed, servant["dispLimitCount"]);
        else
            showIn(changed, fitting.front());
        return changed;
    }
    static void showDrawn(const Row& servant, const std::vector<int64_t>& possible, int64_t drawn) {
        // The number comes with the call. One that is not among the possible looks changes
        // nothing, and the servant keeps the look that he has.
        if (std::ranges::count(possible, drawn)) showIn(servant, drawn);
    }
    void addMember(const Row& slot) {
        // The borrowed servant has no row among the player's own, so he is looked up by the call's
        // follower. The slot gives only his place.
        if (slot["isFollowerSvt"]) return addFollower(slot["id"]);
        auto servant = call_.player.find("userSvt", {slot["userSvtId"]});
        // An empty slot adds nobody. A party in which nobody is left is refused in make().
        if (!servant) return;
        servant = dressed(servant);
        auto equips = slot.numbers("userSvtEquipIds");
        auto record = fighter(call_, servant, servant["id"], call_.player.id());
        record.setNumbers("equipTargetIds", equips);
        // Command codes and card values are kept for each kind of servant, by "svtId", so two
        // copies of the same servant bring the same ones.
        auto known = call_.player.find("userSvtCommandCode", {servant["svtId"]});
        record.setNumbers("userCommandCodeIds", known.numbers("userCommandCodeIds"));
        record.setNumbers("commandCardParam",
                          call_.player.find("userSvtCommandCard", {servant["svtId"]}).numbers("commandCardParam"));
        fighters_.add(record.whole());
        for (auto id : equips) {
            // Equipment becomes a fighter of its own, which is also how dropBonus() finds it. Ids
            // that are 0 or not the player's are passed over.
            if (auto equip = call_.player.find("userSvt", {id}))
                fighters_.add(fighter(call_, equip, id, call_.player.id()).whole()); // its skill counts, too
        }
        auto place = member(slot["id"], record, nameOf(servant), false);
        place.setNumbers("userSvtEquipIds", equips);
        party_.add(place.whole());
    }

    // Somebody whom the world brings is as strong as his level, and what his rank makes of that, in percent.
    void strengthen(Row told) const {
        // The row shares its columns with the caller's, so what is set here shows there. The usual
        // strength is worked out on a copy, so that "hp" or "atk" which the world told stays. A
        // usual hp of 12000 and a rank of 250 give 30000; without a rank it stays 12000. A rank
        // must tell both columns, as a missing one reads as 0 percent.
        auto usual = told.copy();
        setStrength(call_.master, usual);
        Row rank(Row(call_.world.sample("ranks")).value(told.text("rank")));
        for (auto column : {"hp", "atk"})
            if (!told.value(column)) told.set(column, usual[column] * (rank ? rank[column] : 100) / 100);
    }

    // A quest that shows how battles go brings the whole party.
    void addLent(const Row& source) {
        auto servant = source.copy();
        strengthen(servant);
        // The id has to be formed before member() raises the counter. The offset of 2000000 keeps
        // lent fighters apart from enemies, who start at 1000000.
        auto record = fighter(call_, servant, 2'000'000 + lastUnique_ + 1, call_.player.id());
        lendCodes(record, servant.numbers("commandCodes"));
        fighters_.add(record.whole());
        auto place = member(int64_t(party_.items().size()) + 1, record, nameOf(servant), false);
        party_.add(place.whole());
        if (auto shapes = servant.value("turnsInto"); shapes.isArray()) addShapes(shapes, place["uniqueId"]);
    }

    // By cards, in their order. Their own numbers could be those of the player's.
    void lendCodes(Row record, const std::vector<int64_t>& kinds) {
        std::vector<int64_t> codes;
        for (auto kind : kinds) {
            // A card without a code keeps its position as 0. If nothing is lent yet, the kinds {5,
            // 0, 8} become the ids {3000000, 0, 3000001}. The count of codes_ makes the next
            // number, so each code must be added before the next one is formed.
            codes.push_back(kind ? lentCode + int64_t(codes_.items().size()) : 0);
            if (kind) codes_.add(codeOf(codes.back(), kind, record["userId"]));
        }
        if (!codes.empty()) record.setNumbers("userCommandCodeIds", codes);
    }

    // The client tells only friends and followed players apart.
    int64_t followerType() const {
        auto id = call_.number("followerId");
        // For another player asFollower() decides the type. A support of the quest counts as NPC
        // even when the call names no follower, because the quest sends it by itself. Otherwise 0
        // stands for no support.
        if (auto person = call_.world.findPerson(id)) return Row(asFollower(call_, person, questId_, phase_))["type"];
        bool isSent = questFlag() & (severalSupports | onlySupports);
        return id > 0 || isSent ? int64_t(follower::NPC) : 0;
    }
    // The borrowed servant: another player's, or one that the quest lends.
    void addFollower(int64_t place) {
        auto id = call_.number("followerId");
        if (id <= 0) return;
        Row lent;
        // A quest's own offer goes before a player with the same id. It has to fit the chosen
        // quest and the phase as well.
        if (auto offer =
                call_.master.find("npcFollower", {{"id", id}, {"questId", chosenQuest_}, {"questPhase", phase_}})) {
            lent = lentByQuest(offer);
        } else {
            auto person = call_.world.findPerson(id);
            constexpr int64_t hasOwnSupports = 1 << 26;
            // Events with this flag keep a separate list of supports for each player, which then
            // replaces the usual one.
            bool isForEvent = call_.master.find("mstEventDetail", {{"eventId", eventId()}})["flag"] & hasOwnSupports;
            auto leaders = person.value(isForEvent ? "eventUserSvtLeaderHash" : "userSvtLeaderHash");
            call_.need(leaders.isArray(), "找不到支援");
            for (auto& leader : leaders.items()) {
                // The first leader is taken for want of a better one, and a later one of the
                // wanted class replaces him. If several are of that class, the last wins. The copy
                // keeps the look that is set below out of the other player's row.
                if (!lent || Row(leader)["classId"] == call_.number("followerClassId")) lent = Row(leader).copy();
            }
        }
        // Also catches an empty list of leaders and an offer whose servant is not in the table,
        // since a missing row reads as 0.
        call_.need(lent["svtId"] > 0, "找不到支援");
        showDrawn(lent, lent.numbers("randomLimitCountTargets"), call_.number("followerRandomLimitCount"));
        addSupport(place, lent, id);
    }
    // Who still goes by another name may have one of the quest's, and another device.
    void changeIdentity(Row lent, const Row& told) const {
        auto changes = call_.master.all("mstSvtChange", {{"svtId", lent["svtId"]}});
        // Only changes whose condition the player meets count, and of these only the highest
        // priority: with 1 and 3 both met, just what is told for priority 3 applies. The check for
        // an empty list must come before std::ranges::max, which needs at least one element.
        std::erase_if(changes, [&](auto& change) {
            return !isMet(call_, change["condType"], change["condTargetId"], change["condValue"]);
        });
        if (changes.empty() || !told) return;
        auto priority = std::ranges::max(changes, {}, [](auto& row) { return row["priority"]; })["priority"];
        for (auto [name, column] : {std::pair("name", "name"), {"td", "treasureDeviceId"}}) {
            auto others = told.value(name);
            if (!others.isArray()) continue;
            for (auto& other : others.items()) {
                auto value = Row(other).value("value");
                // An empty text or -1 says that this name or device stays as it was.
                bool isTold = value && value.text() != "" && toNumber(value) != -1;
                if (isTold && Row(other)["priority"] == priority) lent.set(column, value);
            }
        }
    }
    Row lentByQuest(const Row& offer) const {
        auto lent = call_.master.find("npcSvtFollower", offer["leaderSvtId"]).copy();
        Row script(offer.json("npcScript"));
        constexpr int64_t firstCostume = 11;
        // Only costumes from 11 on are put on here. With a lower number he looks as his own row
        // says.
        if (script["dispLimitCount"] >= firstCostume) showIn(lent, script["dispLimitCount"]);
        // An empty name lets addSupport() fall back to the servant's usual one. It comes before
        // changeIdentity(), which may still give another name.
        if (lent.text("name") == "NONE") lent.set("name", "");
        changeIdentity(lent, Row(script.value("svt_change")));
        auto cards = offer.numbers("svtEquipIds");
        if (auto card = cards.empty() ? Row() : call_.master.find("npcSvtEquip", cards[0])) {
            // Only the first card is worn. Its own id is derived from the offer's: offer 1234
            // gives 123451.
            auto id = offer["id"];
            lent.set("equipTarget1", describeWorn(call_.master, id, id * 100 + 51, card).whole());
        }
        return lent;
    }
    void addSupport(int64_t place, const Row& lent, int64_t id) {
        // Another player's servant brings a "userSvtId", one of the quest only his row's "id". The
        // owner is the follower's id and not the player's.
        auto record = fighter(call_, lent, lent["userSvtId"] ? lent["userSvtId"] : lent["id"], id);
        Row equip(lent.value("equipTarget1"));
        record.setNumbers("equipTargetIds", {equip["userSvtId"]});
        if (auto attached = lent.value("commandCode"); attached.isArray()) {
            std::vector<int64_t> kinds;
            for (auto& code : attached.items()) {
                auto card = size_t(Row(code)["idx"]);
                // Only cards with a code are listed, each with its index, but lendCodes() goes by
                // position. Codes at 0 and 3 therefore become four entries with zeros between
                // them.
                kinds.resize(std::max(kinds.size(), card + 1));
                kinds[card] = Row(code)["commandCodeId"];
            }
            lendCodes(record, kinds);
        }
        fighters_.add(record.whole());
        if (equip) {
            // The worn card joins the fighters so that its drop bonus counts, too. It does not
            // pass through fighter(), so its row must already bring its skills.
            auto worn = equip.copy();
            worn.set("id", equip["userSvtId"]);
            worn.set("userId", id);
            fighters_.add(worn.whole());
        }
        auto name = lent.text("name"); // as the list of supports has told it
        auto slot = member(place, record, name.empty() ? nameOf(lent) : name, true);
        slot.setNumbers("userSvtEquipIds", {equip["userSvtId"]});
        party_.add(slot.whole());
    }

    // Some quests send several supports, each to its own place unless the player has put it elsewhere.
    void addOwnSupports(const Value& deck) {
        if (!(questFlag() & (severalSupports | onlySupports))) return;
        for (auto& offer : call_.master.all("npcFollower", {{"questId", chosenQuest_}, {"questPhase", phase_}})) {
            auto place = Row(offer.json("npcScript"))["eventDeckIndex"];
            // The deck's slot names a support by the servant's "leaderSvtId", while the offer's
            // "id" becomes his owner. Without such a slot the place from the script holds.
            for (auto& slot : deck["svts"].items())
                if (Row(slot)["npcFollowerSvtId"] == offer["leaderSvtId"]) place = Row(slot)["id"];
            addSupport(place, lentByQuest(offer), offer["id"]);
        }
        // Supports were added in the order of the offers, after the members of the deck, so the
        // party is put back in the order of places.
        std::ranges::sort(party_.items(), {}, [](auto& member) { return Row(member)["id"]; });
    }

    Value enemies() const {
        auto told = call_.world.sample("battles/" + std::to_string(chosenQuest_));
        // Waves that the world tells for this phase go first, then a beast that all players hunt,
        // and last the bare list of enemies in the phase's row.
        if (auto waves = Row(told).value(std::to_string(phase_)); waves.isArray()) return waves;
        auto phase = call_.master.find("mstQuestPhase", {{"questId", chosenQuest_}, {"phase", phase_}});
        auto met = phase.numbers("encountSvtIds");
        call_.need(!met.empty(), "這個關卡沒有戰鬥");
        constexpr int64_t whileBeastStands = 27, partOfIt = 50; // comes to each battle
        if (auto hunt = call_.master.find("mstQuestRelease", {{"questId", chosenQuest_}, {"type", whileBeastStands}})) {
            auto beast = call_.master.find("mstEventRaid", {{"eventId", hunt["targetId"]}, {"day", hunt["value"]}});
            auto all = beast["maxHp"];
            auto script = Value::dictionary({{"raid", hunt["value"]}, {"hpBarType", 1}});
            // One battle gets a fiftieth of the beast: of 5000000 hp it brings 100000. The full
            // number travels in "ofAllPlayers" to addRaid(), which puts the known damage in place
            // of the 0. The script's "raid" becomes the day there.
            return Value::array({Value::array(
                {Value::dictionary({{"svtId", met[0]},
                                    {"name", beast.text("name")},
                                    {"hp", all / partOfIt},
                                    {"enemyScript", script},
                                    {"ofAllPlayers", Value::dictionary({{"maxHp", all}, {"totalDamage", 0}})}})})});
        }
        auto stages = call_.master.all("mstStage", {{"questId", chosenQuest_}, {"questPhase", phase_}});
        auto waves = Value::array();
        // A phase without stages still gets one wave. Each wave has three enemies and starts one
        // further in the list, going round at its end: {a, b} gives a, b, a and then b, a, b. The
        // remainder needs a list that is not empty, which was asked for above.
        for (size_t wave = 0; wave < std::max<size_t>(stages.size(), 1); ++wave) {
            auto line = Value::array();
            for (size_t i = 0; i < 3; ++i) line.add(Value::dictionary({{"svtId", met[(wave + i) % met.size()]}}));
            waves.add(line);
        }
        return waves;
    }
    Value addWave(const Value& told) {
        auto line = Value::array();
        // Counts down so that the last enemy of the line can be told; only he brings the quest's
        // own drops.
        auto last = told.items().size();
        for (auto& one : told.items()) {
            // What the world tells is read again for later battles, so the gaps are filled in a
            // copy.
            Row enemy = Row(one).copy();
            auto setIfMissing = [&](std::string_view column, int64_t value) {
                if (!enemy.value(column)) enemy.set(column, value);
            };
            setIfMissing("lv", std::max<int64_t>(1, call_.master.find("mstQuest", chosenQuest_)["recommendLv"]));
            setIfMissing("limitCount", 1); // their pictures are counted from here
            // Level and limit count must be set by now, because the strength follows from them.
            strengthen(enemy);
            setIfMissing("chargeTurn", 4);
            setIfMissing("maxActNum", 1);
            setIfMissing("displayType", 1);
            // Thousandths of what a blow charges: a device is ready about every third turn, or sooner where a quest
            // says so.
            auto charge = Row(call_.world.sample("battles/" + std::to_string(chosenQuest_)))["tdRate"];
            // Both rates have to be set before fighter() is called, which would fill them with
            // 1000, the players' value.
            setIfMissing("tdRate", charge ? charge : 3000);
            setIfMissing("tdAttackRate", 2000);
            auto record = fighter(call_, enemy, 1'000'000 + lastUnique_ + 1, 0);
            auto name = enemy.text("name");
            auto place = member(int64_t(line.items().size()) + 1, record, name.empty() ? nameOf(enemy) : name, false);
            for (auto column : {"enemyScript", "infoScript", "roleType", "npcId"}) {
                if (auto value = enemy.value(column)) place.set(column, value);
            }
            // Comes after the script was taken over from the enemy, since it reads the boss's
            // number there and may empty the script again.
            addBoss(place);
            place.set("dropInfos", dropsOf(enemy, --last == 0));
            fighters_.add(record.whole());
            line.add(place.whole());
            if (auto forms = enemy.value("forms"); forms.isArray()) addNumbered(forms_, forms);
            if (auto called = enemy.value("called"); called.isArray()) addNumbered(called_, called);
            if (auto shapes = enemy.value("turnsInto"); shapes.isArray()) addShapes(shapes, place["uniqueId"]);
            if (Row all(enemy.value("ofAllPlayers")); all) addRaid(all, place);
        }
        return deckOf(line);
    }
    int64_t eventId() const {
        // Goes by the quest that was asked for, not by the one chosen among its choices. A quest
        // outside any event gives 0.
        return call_.master.find("mstQuestGroup", {{"questId", questId_}, {"type", 1}})["groupId"];
    }
    // What equipment and the item that was taken along add to the drops of the quest's event.
    struct DropBonus {
        int64_t more = 0, thousandths = 0;
    };
    void addBonus(DropBonus& bonus, int64_t skillId) const {
        constexpr int64_t eventDropUp = 105, isRate = 2;
        // Of the four numbers the second tells the kind, the third the amount and the fourth the
        // event. A kind of 2 with 500 adds 500 thousandths; other kinds add to the number of
        // pieces.
        for (auto& values : bonusesOf(call_.master, skillId, 1, eventDropUp))
            if (values.size() == 4 && values[3] == eventId())
                (values[1] == isRate ? bonus.thousandths : bonus.more) += values[2];
    }
    DropBonus dropBonus() const {
        DropBonus bonus;
        for (auto& one : fighters_.items()) {
            if (!isServantEquip(call_, Row(one)["svtId"])) continue;
            for (auto skill : {"skillId1", "skillId2", "skillId3"}) addBonus(bonus, Row(one)[skill]);
        }
        // The item's "value" is the skill that it works through. The item is only looked up here;
        // boostItems() takes it from the player.
        if (auto item = call_.number("itemId")) addBonus(bonus, call_.master.find("mstItem", item)["value"]);
        return bonus;
    }
    // A boss keeps the wounds of earlier fights, and once it has fallen an ordinary enemy stands in its place.
    void addBoss(Row place) {
        auto id = Row(place.value("enemyScript"))["superBoss"];
        if (!id) return;
        auto boss = call_.master.find("mstEventSuperBoss", {{"eventId", eventId()}, {"id", id}});
        auto damage = call_.player.find("userEventSuperBoss", {eventId(), id})["damage"];
        // A boss that the table lacks has a maxHp of 0 and counts as fallen. The place shares its
        // columns with the caller's, so the emptied script reaches the wave.
        if (damage >= boss["maxHp"])
            place.set("enemyScript", Value::dictionary());
        else
            bosses_.add(Value::dictionary({{"superBossId", id},
                                           {"uniqueId", place["uniqueId"]},
                                           {"maxHp", boss["maxHp"]},
                                           {"totalDamage", damage}}));
    }
    // What all players have to bring down together, and what they have done so far.
    void addRaid(const Row& all, const Row& place) {
        auto info = all.copy();
        info.set("uniqueId", place["uniqueId"]);
        // The day has to be known before the row of the damage can be found. Without such a row
        // the damage that the wave told stays.
        info.set("day", Row(place.value("enemyScript"))["raid"]);
        if (auto known = call_.player.find("totalEventRaid", {eventId(), info["day"]}))
            info.set("totalDamage", known["totalDamage"]);
        raids_.add(info.whole());
    }
    // The further HP bars of a boss, or whom one calls: his script names them by their numbers from 1.
    void addNumbered(Value& all, const Value& told) {
        auto line = addWave(told);
        for (auto& one : line["svts"].items()) {
            auto form = Row(one).copy();
            // Counts on over all enemies of the battle: if the first has two forms, they are 1 and
            // 2, and the next enemy's begins with 3.
            form.set("npcId", int64_t(all.items().size()) + 1);
            all.add(form.whole());
        }
    }
    void addShapes(const Value& told, int64_t owner) { // what a skill turns him into, by numbers from 1
        int64_t number = 0;
        auto line = addWave(told);
        for (auto& one : line["svts"].items()) {
            auto shape = Row(one).copy();
            // A shape takes over the unique number of the one who turns into it, but keeps a
            // fighter's record of its own. Unlike npcId, the index begins at 1 again for each
            // owner.
            shape.set("uniqueId", owner);
            shape.set("index", ++number);
            shapes_.add(shape.whole());
        }
    }
    // A chest of bronze, silver or gold, by what lies in it. What only one event or quest knows falls as it looks.
    int64_t chestFor(const Row& drop) const {
        constexpr int64_t itself = 1000, item = 2;
        constexpr int64_t key = 6, eventItem = 15, dice = 26; // kinds of items
        // Anything but an item goes by its rarity: 1 and 2 give 0, 3 gives 1, and 4 or more gives
        // 2. Items go by their background picture, counted from 1.
        if (drop["type"] != item)
            return std::clamp<int64_t>(rarityOf(call_, Row::of({{"svtId", drop["objectId"]}})) - 2, 0, 2);
        auto kind = call_.master.find("mstItem", drop["objectId"]);
        bool isOwn = kind["type"] == key || kind["type"] == eventItem || kind["type"] == dice;
        return isOwn ? itself : std::max<int64_t>(kind["bgImageId"] - 1, 0);
    }
    Value dropsOf(const Row& enemy, bool isLast) const {
        auto drops = Value::array();
        auto add = [&](const Value* told) {
            if (!told) return;
            for (auto& one : told->items()) {
                auto drop = Row(one).copy();
                // The rate is in thousandths: 250 falls in about a quarter of the battles. A drop
                // that tells no rate is not drawn for.
                if (drop.value("rate") && chance::below(1000) >= drop["rate"]) continue;
                constexpr int64_t eventItem = 15;
                if (!drop.value("rarity")) drop.set("rarity", chestFor(drop));
                auto num = drop["num"];
                drop.set("originalNum", num);
                drop.set("isRateUp", false);
                bool isOfEvent =
                    drop["type"] == 2 && call_.master.find("mstItem", drop["objectId"])["type"] == eventItem;
                if (isOfEvent) {
                    // Pieces are added before the rate is applied, and fractions are cut off.
                    // Three pieces with one more and 500 thousandths give 4 * 1500 / 1000 = 6,
                    // while "originalNum" stays 3.
                    drop.set("num", (num + bonus_.more) * (1000 + bonus_.thousandths) / 1000);
                    drop.set("dropUpRate", 1000 + bonus_.thousandths);
                }
                drops.add(drop.whole());
            }
        };
        // Drops of the enemy's own replace the usual ones completely, so even an empty list means
        // that he leaves nothing.
        if (auto own = enemy.whole().find("drops")) {
            add(own);
            return drops;
        }
        auto& usual = call_.world.sample("drops");
        // Servants and quests share one dictionary here, so a quest must not have the number of an
        // enemy. Whoever is not listed adds nothing.
        add(usual.find(std::to_string(enemy["svtId"])));
        if (isLast) add(usual.find(std::to_string(chosenQuest_)));
        return drops;
    }

    void countGift() const { // at some events it is for whoever lends the support, and he takes only a few
        // The bit lies beyond 32 bits, so the 1 must be widened before the shift.
        constexpr int64_t isForFriends = int64_t(1) << 36;
        if (!(call_.master.find("mstEventDetail", {{"eventId", eventId()}})["flag"] & isForFriends)) return;
        auto used = call_.player.edit("eventBoostItemUsed", {eventId()});
        if (!used.value("usedCount")) used.set("usedCount", Value::array());
        auto owner = call_.number("followerId");
        // The list is built anew with one entry for each lender, the present one at the end. From
        // A with 2 and B with 1, a gift to A makes B with 1 and A with 3.
        int64_t count = 1;
        std::vector<Row> counts;
        for (auto& before : used.value("usedCount").items()) {
            if (Row(before)["userId"] == owner)
                count += Row(before)["count"];
            else
                counts.emplace_back(before);
        }
        counts.push_back(Row::of({{"userId", owner}, {"count", count}}));
        used.set("usedCount", toList(counts));
    }
    Value boostItems() const {
        auto id = call_.number("itemId");
        if (!id) return Value::array();
        // Paid only after the party and the waves have stood their checks. const covers just the
        // members of this class; the player behind call_ does change.
        payItem(call_, id, 1);
        countGift();
        auto skill = call_.master.find("mstItem", id)["value"];
        return Value::array({Value::dictionary({{"itemId", id}, {"skillId", skill}})});
    }
    static Value codeOf(int64_t id, int64_t kind, int64_t owner) {
        return Value::dictionary({{"id", id}, {"userId", owner}, {"commandCodeId", kind}});
    }
    Value commandCodes() const { // what the player owns, and what is lent
        // Codes are lent while the party is built, so this must be called after that. Lent ones
        // come first, with ids from 3000000 on.
        auto codes = codes_;
        for (auto& code : call_.player.all("userCommandCode"))
            codes.add(codeOf(code["id"], code["commandCodeId"], call_.player.id()));
        return codes;
    }

    Call& call_;
    // Members are initialised in the order of their declaration, and chosenQuest() reads call_,
    // questId_ and phase_. chosenQuest_ must therefore stay behind them.
    int64_t questId_, phase_, chosenQuest_;
    Value party_ = Value::array(), fighters_ = Value::array(), forms_ = Value::array(), codes_ = Value::array(),
          called_ = Value::array(), shapes_ = Value::array();
    // The last two are bits of a quest's flag. Either one makes the quest bring supports of its
    // own.
    static constexpr int64_t lentCode = 3'000'000, severalSupports = 1 << 28, onlySupports = 1 << 29;
    int64_t lastUnique_ = 0;
    DropBonus bonus_;
    Value bosses_ = Value::array(), raids_ = Value::array();
};
}

Row makeBattle(Call& call) { return BattleMaker(call).make(); }
}
