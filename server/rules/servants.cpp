/*
 * Keeps a player's servants, servant equipment and command codes: adds them, raises their level,
 * works out strength and abilities from master data, and clears up after those who go. Changes to
 * level or ascension here end in refreshStatus, which recomputes HP and ATK and carries the
 * results into the collection and the support list. For parting, freeServant checks whether one
 * may go, removeServant deletes the row, and leaveTraces then mends what still pointed to it. A
 * Row handed over by value still writes to the caller's row, and many helpers rely on that.
 * mendFigures brings a player's stored rows into line with the present master data.
 */
#include "server/rules/servants.h"
#include "server/rules/conditions.h"
#include "server/rules/guests.h"
#include "server/rules/parties.h"
#include "server/rules/people.h"
#include "server/rules/wallet.h"

namespace server {
bool isServantEquip(const Call& call, int64_t svtId) {
    auto type = call.master.find("mstSvt", svtId)["type"];
    return type == 6 || type == 8;
}
// Equipment and companions fill separate boxes, so isEquip picks which of the two is counted. The
// keepsake bit matters for equipment only, and rows for which hasLeft holds take no room in
// either.
size_t countServants(const Call& call, bool isEquip, std::string_view box) {
    constexpr int64_t Keepsake = 4; // a bit of the flag
    auto owned = call.player.all(box);
    return size_t(std::ranges::count_if(owned, [&](auto& row) {
        bool isKeepsake = call.master.find("mstSvt", row["svtId"])["flag"] & Keepsake;
        return isServantEquip(call, row["svtId"]) == isEquip && !(isEquip && isKeepsake) && !hasLeft(row);
    }));
}

// Filling the box exactly is allowed: with room for 100 and 98 there, 2 more pass and 3 are
// refused. Only "userSvt" is counted, not the storage.
void needRoom(const Call& call, size_t more, bool isEquip) {
    auto room = call.user()[isEquip ? "svtEquipKeep" : "svtKeep"];
    call.need(countServants(call, isEquip) + more <= size_t(room),
              isEquip ? "裝備持有數已達上限" : "夥伴持有數已達上限");
}

// An experience row belongs to the servant's expType and a level. Its "exp" is the total at which
// that level ends, so the row of the level before gives the start. addExp takes an empty row to
// mean that the table ends.
static Row growth(const MasterData& master, const Row& servant, int64_t lv) {
    auto type = master.find("mstSvt", servant["svtId"])["expType"];
    return master.find("mstSvtExp", {{"type", type}, {"lv", lv}});
}
static Row limitRow(const MasterData& master, const Row& servant) {
    return master.find("mstSvtLimit", {{"svtId", servant["svtId"]}, {"limitCount", servant["limitCount"]}});
}
// The curve is in thousandths of the way from base to maximum: with base 1000, maximum 5000 and
// curve 250, the result is 1000 + 250 * 4000 / 1000 = 2000. Multiplying before dividing keeps the
// integer division from losing the fraction early. The adjustments are counted in steps, whose
// worth a constant gives.
void setStrength(const MasterData& master, Row servant) {
    auto limit = limitRow(master, servant);
    auto curve = growth(master, servant, servant["lv"])["curve"];
    auto atLevel = [&](std::string_view from, std::string_view to) {
        return limit[from] + curve * (limit[to] - limit[from]) / 1000;
    };
    servant.set("hp", atLevel("hpBase", "hpMax") + servant["adjustHp"] * master.constant("STATUS_UP_ADJUST_HP"));
    servant.set("atk", atLevel("atkBase", "atkMax") + servant["adjustAtk"] * master.constant("STATUS_UP_ADJUST_ATK"));
}
// Without an owner, quests, bond and the general conditions count as met, so only level, ascension
// and the costume worn still decide. The result is an empty row when no version fits, and its
// columns then read as 0.
Row chooseSlot(const MasterData& master, const Player* owner, std::string_view table, const Row& servant, int64_t num,
               int64_t now) {
    Row best;
    auto hasTold = [&](int64_t quest, int64_t phase) { // the part of it that is asked for, or all of it
        if (!quest || !owner) return true;
        auto progress = owner->find("userQuest", {quest});
        return phase > 0 ? progress["questPhase"] >= phase : progress["clearNum"] > 0;
    };
    // The highest possible number lets any bond requirement pass when there is no owner to ask.
    auto bond = owner ? owner->find("userSvtCollection", {servant["svtId"]})["friendshipRank"] : INT64_MAX;
    // What the version itself asks for counts as a row of group 0.
    auto isReleased = [&](const Row& version) {
        bool isOpen = servant["lv"] >= version["condLv"] && servant["limitCount"] >= version["condLimitCount"] &&
                      bond >= version["condFriendshipRank"] &&
                      hasTold(version["condQuestId"], version["condQuestPhase"]);
        auto rows = inRow(master.all(std::string(table) + "Release",
                                     {{"svtId", version["svtId"]}, {"num", num}, {"priority", version["priority"]}}));
        // A costume is compared with the look the servant has now, so changing dispLimitCount can
        // change the skill. For a quest, condNum is the phase to be reached, and 0 asks for the
        // whole quest to be cleared.
        auto holds = [&](const Row& row) {
            constexpr int64_t questClear = 1, wearsCostume = 70;
            if (row["condType"] == wearsCostume) return servant["dispLimitCount"] == row["condNum"];
            if (row["condType"] == questClear) return hasTold(row["condTargetId"], row["condNum"]);
            return !owner || isMet(*owner, 0, row["condType"], row["condTargetId"], row["condNum"]);
        };
        return holdsAnyGroup(rows, holds, {{0, isOpen}});
    };
    auto isInForce = [=](const Row& version) {
        // With now at 0 the period isn't looked at, and a version without an end is in force at
        // all times, whatever its start. Both ends of a period still belong to it.
        return !now || !version["endedAt"] || (version["startedAt"] <= now && now <= version["endedAt"]);
    };
    // The release conditions come last, as they need further lookups and only matter for a version
    // that would win. With priorities 1, 2 and 3, of which 3 isn't released, the row of priority 2
    // is taken. Among equals the first one stays.
    for (auto& row : master.all(table, {{"svtId", servant["svtId"]}, {"num", num}}))
        if (isInForce(row) && (!best || row["priority"] > best["priority"]) && isReleased(row)) best = row;
    return best;
}
// The clamp keeps an ascension outside 0 to 4 from reading beyond the table. Ascensions 1 and 2
// share card 2.
static int64_t lastLook(const Row& servant) {
    constexpr int64_t cards[] = {1, 2, 2, 3, 4}; // by ascension
    return cards[std::clamp<int64_t>(servant["limitCount"], 0, 4)];
}
// After the third ascension this gives 1, 2, 3 and then the costumes' numbers. Entries of
// costumeIds that aren't above 0 are passed over.
std::vector<int64_t> looksOf(const Player& owner, const Row& servant) {
    std::vector<int64_t> looks;
    for (int64_t card = 1; card <= lastLook(servant); ++card) looks.push_back(card);
    for (auto costume : owner.find("userSvtCollection", {servant["svtId"]}).numbers("costumeIds"))
        if (costume > 0) looks.push_back(costume);
    return looks;
}
// Look 4 is kept for image and icon but becomes 3 in the other columns; other looks, costumes
// included, go into all five unchanged.
void showIn(Row servant, int64_t look) {
    constexpr int64_t lastCard = 4; // without a figure of its own
    for (auto column : {"imageLimitCount", "iconLimitCount"}) servant.set(column, look);
    for (auto column : {"dispLimitCount", "commandCardLimitCount", "portraitLimitCount"})
        servant.set(column, look == lastCard ? look - 1 : look);
}
void showAsHeIs(Row servant) {
    // This has to be a real copy, taken first: showIn overwrites the five columns, and the
    // player's choices would be lost with them. A column at 0 counts as not chosen and keeps the
    // default.
    auto chosen = servant.copy();
    showIn(servant, lastLook(servant));
    for (auto column :
         {"imageLimitCount", "iconLimitCount", "dispLimitCount", "commandCardLimitCount", "portraitLimitCount"})
        if (chosen[column]) servant.set(column, chosen[column]);
}
// Only the passives are given the time. Skills and the device are chosen with now at 0, so a
// period on their rows has no effect here.
void setAbilities(const MasterData& master, const Player* owner, Row servant, int64_t now) {
    for (int64_t slot = 1; slot <= 3; ++slot)
        servant.set("skillId" + std::to_string(slot),
                    chooseSlot(master, owner, "mstSvtSkill", servant, slot)["skillId"]);
    servant.set("treasureDeviceId", chooseSlot(master, owner, "mstSvtTreasureDevice", servant, 1)["treasureDeviceId"]);
    servant.set("classPassive", toList(passivesOf(master, owner, servant, now)));
}
std::vector<int64_t> passivesOf(const MasterData& master, const Player* owner, const Row& servant, int64_t now) {
    auto passives = master.find("mstSvt", servant["svtId"]).numbers("classPassive");
    // Several versions may share one place, and the set makes chooseSlot run once for it.
    std::set<int64_t> places;
    for (auto& row : master.all("mstSvtPassiveSkill", {{"svtId", servant["svtId"]}})) places.insert(row["num"]);
    for (auto place : places) { // one of its own takes the place of the class's
        auto own = chooseSlot(master, owner, "mstSvtPassiveSkill", servant, place, now)["skillId"];
        if (!own) continue;
        // Places count from 1. With one class passive and an own skill at place 3, the list grows
        // to {class, 0, own}, and the 0 is dropped at the end.
        passives.resize(std::max(passives.size(), size_t(place)));
        passives[size_t(place - 1)] = own;
    }
    // Empty places may go only after the loop, as removing them earlier would shift the places
    // still to be filled.
    std::erase(passives, 0);
    return passives;
}
// "funcId" and "svals" run side by side: the text at an index holds the numbers of the function at
// the same index. It is parsed only for functions of the wanted kind, and a skill or level that
// isn't found gives an empty list.
std::vector<std::vector<int64_t>> bonusesOf(const MasterData& master, int64_t skillId, int64_t lv, int64_t kind) {
    std::vector<std::vector<int64_t>> bonuses;
    auto skill = master.find("mstSkillLv", {{"skillId", skillId}, {"lv", lv}});
    auto functions = skill.numbers("funcId");
    for (size_t i = 0; i < functions.size(); ++i)
        if (master.find("mstFunc", functions[i])["funcType"] == kind)
            bonuses.push_back(toNumbers(engine::json::parse(skill.value("svals")[i].asText())));
    return bonuses;
}

// A svtId that master data doesn't know raises an exception instead of a refusal to the player.
// Levels below 1 are taken as 1. Room isn't checked here, so callers that care have to ask
// needRoom before.
Row addServant(Call& call, int64_t svtId, int64_t limitCount, int64_t lv, int64_t status) {
    if (!call.master.find("mstSvt", svtId)) throw std::runtime_error("no servant " + std::to_string(svtId));
    auto servant = call.player.add("userSvt", Row::of({{"svtId", svtId},
                                                       {"limitCount", limitCount},
                                                       {"lv", std::max<int64_t>(lv, 1)},
                                                       {"skillLv1", 1},
                                                       {"skillLv2", 1},
                                                       {"skillLv3", 1},
                                                       {"treasureDeviceLv1", 1},
                                                       {"status", status},
                                                       {"createdAt", call.now}}));
    // Experience is a running total, so one who starts at level 5 needs the total at which level 4
    // ends. With 0 he would stand below his own level, and addExp would have to make up the
    // difference first.
    servant.set("exp", servant["lv"] > 1 ? growth(call.master, servant, servant["lv"] - 1)["exp"] : 0);
    // Comes last, because it reads the level, ascension and ability levels set above and copies
    // them to the collection.
    refreshStatus(call, servant);
    return servant;
}
// The collection row is kept per kind of code: its first date stays, while getNum grows with each
// further copy.
Row addCommandCode(Call& call, int64_t commandCodeId) {
    auto code = call.player.add("userCommandCode",
                                Row::of({{"commandCodeId", commandCodeId}, {"status", 0}, {"createdAt", call.now}}));
    auto known = call.player.edit("userCommandCodeCollection", {commandCodeId});
    if (!known["createdAt"]) known.set("createdAt", call.now);
    known.set("status", 2);
    known.add("getNum", 1);
    return code;
}

// Finds both a member of a deck and the equipment a member wears. Decks whose "svts" isn't a list
// are passed over.
bool isInParty(const Call& call, int64_t userSvtId) {
    for (auto& deck : call.player.all("userDeck")) {
        auto members = Row(deck.value("deckInfo")).value("svts");
        if (!members.isArray()) continue;
        for (auto& member : members.items()) {
            Row slot(member);
            auto equips = slot.numbers("userSvtEquipIds");
            if (slot["userSvtId"] == userSvtId || std::ranges::count(equips, userSvtId)) return true;
        }
    }
    return false;
}
// Equipment is spared only the last check: it may go while a party wears it, and removeServant
// takes it out there. Lock, guest and favourite count for both kinds.
Row freeServant(Call& call, int64_t userSvtId) {
    auto servant = call.owned("userSvt", {userSvtId});
    call.need(servant["isLock"] != 1, "已鎖定");
    call.need(!isGuest(servant), "活動期間限定的夥伴");
    call.need(call.user()["favoriteUserSvtId"] != userSvtId, "已設為最愛");
    call.need(isServantEquip(call, servant["svtId"]) || !isInParty(call, userSvtId), "隊伍編成中");
    return servant;
}
void removeServant(Call& call, int64_t userSvtId) {
    // The row has to be fetched before it is removed, since leaveTraces needs its id and svtId.
    // leaveTraces must run after the removal, or the one who goes would still count as a remaining
    // copy.
    auto servant = call.player.find("userSvt", {userSvtId});
    call.player.remove("userSvt", {userSvtId});
    takeOut(call, userSvtId);
    leaveTraces(call, servant);
}
// Does none of freeServant's checks. The kind is looked up first, because the svtId can't be found
// once the row is gone.
Row sellOnArrival(Call& call, int64_t userSvtId) {
    auto kind = call.master.find("mstSvt", call.player.find("userSvt", {userSvtId})["svtId"]);
    giveQp(call, kind["sellQp"]);
    giveMana(call, kind["sellMana"]);
    removeServant(call, userSvtId);
    return Row::of({{"sellQp", kind["sellQp"]}, {"sellMana", kind["sellMana"]}});
}
// Pairs of the wrong size, numbers outside 0 to 127 and servants not yet in the collection are
// skipped, so a client's list can't create collection rows.
void hearVoices(Call& call, const Value& pairs) {
    if (!pairs.isArray()) return;
    for (auto& pair : pairs.items()) {
        auto numbers = toNumbers(pair);
        if (numbers.size() != 2 || numbers[1] < 0 || numbers[1] > 127) continue;
        if (!call.player.find("userSvtCollection", {numbers[0]})) continue;
        auto column = numbers[1] < 64 ? "voicePlayed" : "voicePlayed2";
        auto known = call.player.edit("userSvtCollection", {numbers[0]});
        // Voice 70 goes into voicePlayed2 as bit 70 % 64 = 6. The remainder is taken before the
        // shift, and the shift before the or. Unsigned arithmetic lets bit 63 be used too, and
        // hearing a voice again changes nothing.
        known.set(column, int64_t(uint64_t(known[column]) | uint64_t(1) << numbers[1] % 64));
    }
}
// Takes the first fitting row in the order in which the box lists them. With nobody left it
// returns an empty row.
Row oldestCompanion(const Call& call) {
    for (auto& servant : call.player.all("userSvt"))
        if (!isGuest(servant) && !isServantEquip(call, servant["svtId"])) return servant;
    return {};
}
void leaveTraces(Call& call, const Row& servant) {
    auto svtId = servant["svtId"], userSvtId = servant["id"];
    auto isCopy = [=](auto& other) { return other["svtId"] == svtId && !isGuest(other); };
    // Command codes belong to the svtId and not to one copy, so they stay as long as another copy
    // is in the box or the storage. Guests don't count as copies.
    bool isLast = std::ranges::none_of(call.player.all("userSvt"), isCopy) &&
                  std::ranges::none_of(call.player.all("userSvtStorage"), isCopy);
    if (isLast && call.player.find("userSvtCommandCode", {svtId})) // its command codes come off
        call.player.remove("userSvtCommandCode", {svtId});
    if (call.user()["favoriteUserSvtId"] == userSvtId)
        call.user().set("favoriteUserSvtId", oldestCompanion(call)["id"]);
    for (auto& leader : call.player.all("userSvtLeader")) {
        // Two cases share this loop. If he himself is lent, the slot loses him but keeps its
        // equipment; if he is the equipment worn there, only equipTarget1 is emptied.
        bool isLent = leader["userSvtId"] == userSvtId;
        if (!isLent && Row(leader.value("equipTarget1"))["userSvtId"] != userSvtId) continue;
        auto slot = call.player.edit("userSvtLeader", {leader["classId"], leader["supportDeckId"]});
        if (!isLent) {
            slot.set("equipTarget1", nullptr);
            continue;
        }
        slot.set("userSvtId", 0);
        slot.set("svtId", 0);
    }
    for (auto& event : call.player.all("eventSvtFatigue")) { // his bed is free
        // Works on a copy of the beds and writes the whole back through edit. The loop runs over
        // its own list of members, so a bed can be set to 0 inside it.
        auto beds = Row(event.value("recoveryUserSvtDic")).copy();
        for (auto& [place, id] : beds ? beds.whole().members() : std::vector<Value::Member>())
            if (toNumber(id) == userSvtId) {
                beds.set(place, 0);
                call.player.edit("eventSvtFatigue", {event["eventId"]}).set("recoveryUserSvtDic", beds.whole());
            }
    }
}

int64_t rarityOf(const Call& call, const Row& servant) { return limitRow(call.master, servant)["rarity"]; }
// Only the row for the present exceedCount is added, so it has to hold the whole gain up to that
// count: lvMax 80 and addLvMax 10 make 90. Both the rarity and lvMax come from the row of the
// present ascension.
int64_t levelCap(const Call& call, const Row& servant) {
    auto exceed = call.master.find("mstSvtExceed",
                                   {{"rarity", rarityOf(call, servant)}, {"exceedCount", servant["exceedCount"]}});
    return limitRow(call.master, servant)["lvMax"] + (servant["exceedCount"] ? exceed["addLvMax"] : 0);
}
// If levels end at totals of 100, 300 and 600, someone at level 1 with 50 who gets 300 has 350: he
// passes 100 and 300 and stops at level 3. With a cap of 2 he stops there, and his total is cut to
// 100, where level 2 starts.
void addExp(Call& call, Row servant, int64_t exp) {
    servant.add("exp", exp);
    auto cap = levelCap(call, servant);
    while (servant["lv"] < cap) {
        auto level = growth(call.master, servant, servant["lv"]);
        bool isLast = !growth(call.master, servant, servant["lv"] + 1);
        // Stops at the table's end or at a level without a positive total; otherwise such a 0
        // would be passed by any total, and levels would rise for nothing.
        if (isLast || level["exp"] <= 0 || servant["exp"] < level["exp"]) break;
        servant.add("lv", 1);
    }
    if (servant["lv"] >= cap) { // nothing is saved up beyond the cap
        auto start = cap > 1 ? growth(call.master, servant, cap - 1)["exp"] : 0;
        servant.set("exp", std::min(servant["exp"], std::max<int64_t>(start, 0)));
    }
    refreshStatus(call, servant);
}

bool mayMakeCostume(const Call& call, int64_t svtId, int64_t costumeId) {
    constexpr int64_t ofTheRight = 1;
    auto rows = call.master.all("mstSvtCostumeRelease",
                                {{"svtId", svtId}, {"costumeId", costumeId}, {"releaseType", ofTheRight}});
    return holdsAnyGroup(rows,
                         [&](auto& row) { return isMet(call, row["condType"], row["condTargetId"], row["condNum"]); });
}

// The end itself belongs to the next level: with start 100 and end 300, 350 becomes 299, 50
// becomes 100 and 200 stays. When end isn't above start, only the lower bound is kept.
static void keepWithin(Row row, std::string_view column, int64_t start, int64_t end) { // the last level has no end
    row.set(column, std::max(start, end > start ? std::min(row[column], end - 1) : row[column]));
}
// The end of one level is the start of the next, so the row before gives the lower bound; where
// there is none it reads as 0. Levels and ranks stay as they are, and only the points are moved.
static void mendLevels(Call& call) {
    auto userEnd = [&](int64_t lv) { return call.master.find("mstUserExp", {{"lv", lv}})["exp"]; };
    auto user = call.user();
    keepWithin(user, "exp", userEnd(user["lv"] - 1), userEnd(user["lv"]));
    for (auto& each : call.player.all("userEquip")) {
        auto end = [&](int64_t lv) {
            return call.master.find("mstEquipExp", {{"equipId", each["equipId"]}, {"lv", lv}})["exp"];
        };
        keepWithin(call.player.edit("userEquip", {each["id"]}), "exp", end(each["lv"] - 1), end(each["lv"]));
    }
    for (auto& each : call.player.all("userSvtCollection")) {
        auto kind = call.master.find("mstSvt", each["svtId"])["friendshipId"], rank = each["friendshipRank"];
        auto end = [&](int64_t of) {
            return call.master.find("mstFriendship", {{"id", kind}, {"rank", of}})["friendship"];
        };
        keepWithin(call.player.edit("userSvtCollection", {each["svtId"]}), "friendship", end(rank - 1), end(rank));
    }
}
static constexpr std::string_view Abilities[] = {"skillLv1", "skillLv2", "skillLv3", "treasureDeviceLv1"};
// Runs once for a value of present: the note is set at the start, and later calls return at once.
// The steps depend on their order, since the strengths are cleared before the servants are gone
// through and the gaps are filled last.
void mendFigures(Call& call) {
    constexpr int64_t present = 4; // counts how often the world's figures have changed
    if (call.player.notes()["figures"] == present) return;
    call.player.notes().set("figures", present);
    mendLevels(call);
    // raiseTo can't lower a figure, so old maxima above today's would stay for good if they
    // weren't cleared first.
    for (auto& known : call.player.all("userSvtCollection"))
        for (auto column : {"maxHp", "maxAtk"}) call.player.edit("userSvtCollection", {known["svtId"]}).set(column, 0);
    for (auto table : {"userSvt", "userSvtStorage"}) {
        for (auto& each : call.player.all(table)) {
            auto servant = call.player.edit(table, {each["id"]});
            auto last = call.master.find("mstSvt", servant["svtId"])["limitMax"];
            // Someone at level 65 where ascensions 0, 1 and 2 allow 50, 60 and 70 is raised to
            // ascension 2. The check against the last ascension ends the loop even if no cap is
            // high enough.
            while (servant["lv"] > levelCap(call, servant) && servant["limitCount"] < last)
                servant.add("limitCount", 1);
            keepWithin(servant, "exp", growth(call.master, servant, servant["lv"] - 1)["exp"],
                       growth(call.master, servant, servant["lv"])["exp"]);
            for (auto column : Abilities) servant.raiseTo(column, 1); // which the first cards don't bring along
            refreshStatus(call, servant);
        }
    }
    for (auto& each : call.player.all("userSvtCollection")) { // whom he has parted with is remembered as he was
        // Those still in the box or the storage got their strength back in the loop above. An
        // entry with a level but neither HP nor ATK is thus one without a row, and is worked out
        // from its best level and ascension, without adjustments.
        if (!each["maxLv"] || each["maxHp"] || each["maxAtk"]) continue;
        auto once = Row::of({{"svtId", each["svtId"]}, {"lv", each["maxLv"]}, {"limitCount", each["maxLimitCount"]}});
        setStrength(call.master, once);
        auto known = call.player.edit("userSvtCollection", {each["svtId"]});
        known.set("maxHp", once["hp"]);
        known.set("maxAtk", once["atk"]);
    }
}

// Strength comes first, as the maxima and the support list both use the new HP and ATK. The
// collection's figures only rise, so a weaker copy doesn't spoil the record of a stronger one.
void refreshStatus(Call& call, Row servant) {
    setStrength(call.master, servant);
    auto known = call.player.edit("userSvtCollection", {servant["svtId"]});
    if (!known["createdAt"]) known.set("createdAt", call.now);
    enum Collected : int64_t { Seen = 1, Owned = 2 };
    known.raiseTo("status", isGuest(servant) ? Seen : Owned);
    known.raiseTo("maxLv", servant["lv"]);
    known.raiseTo("maxHp", servant["hp"]);
    known.raiseTo("maxAtk", servant["atk"]);
    known.raiseTo("maxLimitCount", servant["limitCount"]);
    for (auto column : Abilities) known.raiseTo(column, servant[column]);
    // A support slot holds a description of the equipment, not just its id, so it has to be
    // written anew when that changes.
    for (auto& leader : call.player.all("userSvtLeader")) { // whom he lends wears it as it is now
        if (Row(leader.value("equipTarget1"))["userSvtId"] != servant["id"]) continue;
        call.player.edit("userSvtLeader", {leader["classId"], leader["supportDeckId"]})
            .set("equipTarget1", describeWorn(call.master, call.player.id(), servant["id"], servant).whole());
    }
}
}
