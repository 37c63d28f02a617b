/*
 * Settles a finished battle. The handler at the end checks the signature first, then books the win
 * or the loss, and lets the helpers add boss damage, records, seen films and heard voices to the
 * player's rows. Some of them also write into the answer. The battle's own row is removed last,
 * after all that is read from it.
 */
#include "game/net/wire/digest.h"
#include "server/rules/battles.h"
#include "server/rules/hunts.h"
#include "server/rules/servants.h"

namespace server {
// The client signs what it reports, so that nobody in between wins for it.
static bool isGenuine(const Call& call, const Row& result) {
    // The signed text is the player's id and the five columns, joined by colons, such as
    // 7:12:1:1:9:2. The client has to build the very same text, so neither the columns nor their
    // order can change on one side alone.
    std::string text = std::to_string(call.player.id());
    for (auto column : {"battleId", "battleResult", "winResult", "elapsedTurn", "recordType"})
        text += ":" + std::to_string(result[column]);
    return game::wire::isSameSecret(result.text("battleStatus"), game::wire::sign(text, call.player.secretKey()));
}

// What the player did to an event's bosses counts, won or lost.
static void woundBosses(Call& call, const Row& battle, Value& success) {
    auto told = call.json("superBossResult"), before = Value::array();
    if (!told.isArray()) return;
    for (auto& boss : battle.value("battleInfo")["superBossInfo"].items()) {
        for (auto& item : told.items()) {
            if (Row(item)["superBossId"] != Row(boss)["superBossId"]) continue;
            auto record = call.player.edit("userEventSuperBoss", {battle["eventId"], Row(boss)["superBossId"]});
            // Copied before the damage is added, because the answer shows the bosses as they were.
            before.add(record.copy().whole());
            // Negative damage counts as none, so a report can't heal a boss. The sum stops at
            // maxHp: 900 and 300 more of 1000 are stored as 1000.
            auto damage = std::max<int64_t>(Row(item)["addDamage"], 0);
            record.set("damage", std::min(record["damage"] + damage, Row(boss)["maxHp"]));
        }
    }
    if (before.items().empty()) return;
    constexpr int64_t showsBosses = 256;
    success.set("oldUserEventSuperBoss", before);
    success.set("resultDispFlag", showsBosses);
}

// The best battle of each quest. In a trial that counts the fallen, damage to those still standing decides between
// equals.
static bool isRecord(Call& call, int64_t questId, const Row& result) {
    constexpr int64_t knockdowns = 2;
    Row reached(result.value("recordValueJson"));
    if (!reached.whole().isDictionary()) return false;
    auto columns = result["recordType"] == knockdowns
                       ? std::vector<const char*>{"knockdownNum", "totalDamageToAliveEnemy"}
                       : std::vector<const char*>{"turnMaxDamage"};
    auto worth = [&](const Row& values) {
        std::vector<int64_t> numbers;
        for (auto column : columns) numbers.push_back(std::max<int64_t>(values[column], 0));
        return numbers;
    };
    // Vectors compare column by column, so {3, 500} beats {3, 400} but loses to {4, 0}. Without an
    // earlier record the best is all zeros, and as a tie is no record, a battle worth nothing
    // never becomes one.
    auto known = call.player.find("userQuestRecord", {questId, result["recordType"]});
    auto best = known ? worth(Row(known.value("recordValueJson"))) : std::vector<int64_t>(columns.size());
    if (worth(reached) <= best) return false;
    auto record = call.player.edit("userQuestRecord", {questId, result["recordType"]});
    record.set("recordValueJson", reached.copy().whole());
    record.set("updatedAt", call.now);
    return true;
}

// The films of treasure devices that the player saw for the first time: the next ones may go faster.
static void seeDevices(Call& call, const Value& played) {
    if (!played.isArray()) return;
    for (auto& each : played.items()) {
        auto servant = call.player.find("userSvt", {Row(each)["userSvtId"]});
        // Asks with find first, since edit would begin a new row for a servant that isn't in the
        // collection.
        if (!servant || !call.player.find("userSvtCollection", {servant["svtId"]})) continue;
        auto known = call.player.edit("userSvtCollection", {servant["svtId"]});
        auto seen = known.numbers("tdPlayed");
        if (std::ranges::count(seen, Row(each)["seqId"])) continue;
        seen.push_back(Row(each)["seqId"]);
        known.setNumbers("tdPlayed", seen);
    }
}

ANSWERS(action::BattleResult) {
    Row result(call.json("result"));
    // Works on a copy, so the column set below reaches the helpers without changing the player's
    // stored row.
    auto battle = runningBattle(call, result["battleId"]).copy();
    call.need(isGenuine(call, result), "戰鬥結果錯誤");
    battle.set("aliveUniqueIds", result.value("aliveUniqueIds")); // those leave nothing behind
    constexpr int64_t won = 1;
    auto success = Value::dictionary({{"battleId", battle["id"]}, {"battleResult", result["battleResult"]}});
    if (result["battleResult"] == won) {
        // A win replaces the short answer from above by that of winPhase. Whatever adds to the
        // answer has to come after this, as woundBosses does.
        success = winPhase(call, battle["questId"], battle["questPhase"], battle);
        success.set("isTrialQuestNewRecord", isRecord(call, battle["questId"], result));
    } else {
        noteResult(call.player.edit("userQuest", {battle["questId"]}), false);
    }
    tire(call, battle);
    woundBosses(call, battle, success);
    success.set("addDamagePoint", woundBeasts(call, battle));
    seeDevices(call, result.value("tdPlayed"));
    hearVoices(call, result.json("voicePlayedList"));
    auto flags = call.json("result")["svtCommonFlagList"];
    if (flags.isArray()) {
        // Each entry is a pair of servant id and flags. Entries of another length, and servants
        // that aren't in the collection, are passed over.
        for (auto& pair : flags.items()) {
            auto numbers = toNumbers(pair);
            if (numbers.size() == 2 && call.player.find("userSvtCollection", {numbers[0]}))
                call.player.edit("userSvtCollection", {numbers[0]}).set("svtCommonFlag", numbers[1]);
        }
    }
    call.player.remove("battle", {battle["id"]});
    return success;
}
}
