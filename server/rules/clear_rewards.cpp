#include "server/rules/clear_rewards.h"
#include "server/rules/conditions.h"
#include "server/rules/gifts.h"
#include "server/world.h"

namespace server {
static Value costume(int64_t svtId, int64_t id) { return Value::dictionary({{"svtId", svtId}, {"costumeId", id}}); }
// Costumes that may be made from now on, by those whom the player has.
static Value openedCostumes(const Call& call, int64_t questId) {
    constexpr int64_t questClear = 1;
    auto opened = Value::array();
    for (auto& row : call.master.all("mstSvtCostumeRelease", {{"condType", questClear}, {"condTargetId", questId}}))
        if (call.player.find("userSvtCollection", {row["svtId"]})["status"] == 2 &&
            call.master.find("mstCombineCostume", {{"svtId", row["svtId"]}, {"costumeId", row["costumeId"]}}))
            opened.add(costume(row["svtId"], row["costumeId"]));
    return opened;
}

Value boostRewards(Call& call, int64_t itemId) {
    Given given;
    for (auto& item : call.world.sample("clears").items())
        if (itemId && Row(item)["itemId"] == itemId) giveAll(call, given, Row(item)["giftId"]);
    return given.rewardInfos;
}
void addClearRewards(Call& call, int64_t questId, int64_t phase, Value& success) {
    auto ofPhase = Value::array(), ofWar = Value::array(), worn = Value::array();
    for (auto& item : call.world.sample("clears").items()) {
        Row clear(item);
        if (clear["questId"] != questId || clear["phase"] != phase) continue;
        Given given;
        giveAll(call, given, clear["giftId"]);
        if (!clear.text("title").empty()) ofWar.add(item);
        for (auto& one : given.rewardInfos.items()) {
            auto id = Row(one)["objectId"];
            if (Row(one)["type"] == gift::COSTUME_GET)
                worn.add(costume(id / 100, id % 100));
            else if (clear.text("title").empty())
                ofPhase.add(one);
        }
    }
    success.set("resultQuestPhaseRewardInfos", ofPhase);
    success.set("warClearReward", ofWar);
    success.set("costumeGetAnnounce", worn);
    success.set("costumeReleaseAnnounce", openedCostumes(call, questId));
}
}
