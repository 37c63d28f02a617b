#pragma once
// The player's own account book: what came in less what he paid, by item. QP, stones, prisms and friend points are
// items, too.
//
//     AccountBook book(server);
//     book.enter({{AccountBook::Stone, -30}});   // he has drawn: now he owns 30 less, and nothing else has changed
//
// Each entry is compared with what the server has and with what the client shows.
#include "game/masterdata/data_manager.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"
#include "journeys/journey.h"
#include "server/rules/gifts.h"

namespace journeys {
inline int64_t numberIn(std::string text) { // as a label has it: "+5,000"
    std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
    return text.empty() ? 0 : std::stoll(text);
}

class AccountBook {
public:
    enum Item : int64_t { Qp = 1, Stone, Mana, FriendPoint, RarePrism };
    using Sums = std::map<int64_t, int64_t>;

    explicit AccountBook(server::SampleServer& server) : server_(server) {}
    void open() { sums_ = owned(); }
    void enter(const Sums& change, Journey::Line line = Journey::Line::current()) {
        for (auto [item, num] : change) sums_[item] += num;
        std::erase_if(sums_, [](auto& sum) { return !sum.second; });
        auto where = std::string(line.file_name()) + ":" + std::to_string(line.line());
        EXPECT_EQ(owned(), sums_) << "on the server, " << where;
        EXPECT_EQ(shown(), sums_) << "in the client, " << where;
        sums_ = owned(); // one fault is told once
    }
    int64_t operator[](int64_t item) { return sums_[item]; }

    // What each enemy of the battle that he fights has on him.
    std::map<int64_t, Sums> drops() {
        return server_.look([](server::World& world) { return dropsOf(world.players().front()->all("battle").at(0)); });
    }
    // What it will bring him once it is won, and nobody is left standing.
    Sums spoils() {
        return server_.look([](server::World& world) {
            auto& player = *world.players().front();
            auto& master = world.master();
            auto battle = player.all("battle").at(0);
            server::MasterData::Columns phase{{"questId", battle["questId"]}, {"phase", battle["questPhase"]}};
            Sums sums{{Qp, master.find("mstQuestPhase", phase)["qp"]}};
            auto add = [&](const server::Row& gift) {
                if (gift["type"] == server::gift::ITEM) sums[gift["objectId"]] += gift["num"];
            };
            for (auto& [enemy, drops] : dropsOf(battle))
                for (auto& [item, num] : drops) sums[item] += num;
            auto quest = master.find("mstQuest", battle["questId"]);
            if (!player.find("userQuest", {quest["id"]})["clearNum"])
                for (auto& gift : master.all("mstGift", {{"id", quest["giftId"]}})) add(gift);
            return sums;
        });
    }

private:
    static std::map<int64_t, Sums> dropsOf(const server::Row& battle) {
        std::map<int64_t, Sums> all;
        for (auto& wave : battle.value("battleInfo")["enemyDeck"].items())
            for (auto& enemy : wave["svts"].items())
                for (auto& drop : enemy["dropInfos"].items())
                    if (server::Row gift(drop); gift["type"] == server::gift::ITEM)
                        all[server::Row(enemy)["uniqueId"]][gift["objectId"]] += gift["num"];
        return all;
    }
    Sums owned() {
        return server_.look([](server::World& world) {
            auto& player = *world.players().front();
            auto user = player.find("userGame");
            Sums sums{{Qp, user["qp"]},
                      {Stone, user["stone"]},
                      {Mana, user["mana"]},
                      {RarePrism, user["rarePri"]},
                      {FriendPoint, player.find("tblUserGame")["friendPoint"]}};
            for (auto& item : player.all("userItem")) sums[item["itemId"]] += item["num"];
            std::erase_if(sums, [](auto& sum) { return !sum.second; });
            return sums;
        });
    }
    static Sums shown() {
        auto user = game::UserGameMaster::getSelfUserGame();
        Sums sums{{Qp, user->qp}, {Stone, user->stone}, {Mana, user->mana}, {RarePrism, user->rarePri}};
        sums[FriendPoint] = game::table<game::TblUserMaster>().getUserIdEntity()->friendPoint;
        for (auto& item : game::table<game::UserItemMaster>().rows()) sums[item.itemId] += item.num;
        std::erase_if(sums, [](auto& sum) { return !sum.second; });
        return sums;
    }

    server::SampleServer& server_;
    Sums sums_;
};
}
