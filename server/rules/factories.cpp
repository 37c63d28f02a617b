/*
 * Raises an amount of points by the player's shop levels, and hands out what an event yields by
 * the quests he has won. Both functions weigh the event's master rows against the player's own,
 * and the second also changes him, through give.
 */
#include "server/rules/factories.h"
#include "server/rules/gifts.h"

namespace server {
int64_t withFactories(const Call& call, int64_t eventId, int64_t amount) {
    int64_t rate = 1000;
    for (auto& factory : call.master.all("mstEventFactory", {{"eventId", eventId}})) {
        auto level = call.player.find("userShop", {factory["shopId"]})["num"];
        auto bonus = factory.numbers("calcValues");
        // Rates are in thousandths: bonuses of 100 and 250 make 1350, so an amount of 50 becomes
        // 67, rounded down. A level beyond the list takes its last entry.
        if (level > 0 && !bonus.empty()) rate += bonus[std::min(size_t(level), bonus.size()) - 1];
    }
    return amount * rate / 1000;
}

Value produce(Call& call, int64_t eventId, int64_t questId, bool isFirst) {
    struct Goods {
        int64_t type, all = 0, added = 0;
    };
    std::map<int64_t, Goods> goods;
    for (auto& row : call.master.all("mstEventConquestReward", {{"eventId", eventId}})) {
        // The quest's win must already stand in userQuest, or its own rows are left out here.
        if (row["questId"] && call.player.find("userQuest", {row["questId"]})["clearNum"] < 1) continue;
        auto& one = goods[row["objectId"]];
        one.type = row["objectType"];
        one.all += row["objectNum"];
        if (isFirst && row["questId"] == questId) one.added += row["objectNum"];
    }
    auto infos = Value::array();
    for (auto& [id, one] : goods) {
        Given given;
        give(call, given, one.type, id, one.all);
        infos.add(Value::dictionary({{"type", one.type},
                                     {"objectId", id},
                                     {"rewardNum", one.all},
                                     {"getNum", one.all},
                                     {"productNum", one.all},
                                     {"productAdd", one.added}}));
    }
    return infos;
}
}
