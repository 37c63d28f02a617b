#include "game/net/wire/digest.h"
#include "server/rules/battles.h"

namespace server {
// The client signs what it reports, so that nobody in between wins for it.
static bool isGenuine(const Call& call, const Row& result) {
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
            before.add(record.copy().whole());
            auto damage = std::max<int64_t>(Row(item)["addDamage"], 0);
            record.set("damage", std::min(record["damage"] + damage, Row(boss)["maxHp"]));
        }
    }
    if (before.items().empty()) return;
    constexpr int64_t showsBosses = 256;
    success.set("oldUserEventSuperBoss", before);
    success.set("resultDispFlag", showsBosses);
}

ANSWERS(action::BattleResult) {
    Row result(call.json("result"));
    auto battle = runningBattle(call, result["battleId"]);
    call.need(isGenuine(call, result), "戰鬥結果錯誤");
    constexpr int64_t won = 1;
    auto success = Value::dictionary({{"battleId", battle["id"]}, {"battleResult", result["battleResult"]}});
    if (result["battleResult"] == won) {
        success = winPhase(call, battle["questId"], battle["questPhase"], battle);
    } else {
        constexpr int64_t lost = 64 | 256;
        auto progress = call.player.edit("userQuest", {battle["questId"]});
        progress.set("status", progress["status"] | lost);
    }
    woundBosses(call, battle, success);
    auto flags = call.json("result")["svtCommonFlagList"];
    if (flags.isArray()) {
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
