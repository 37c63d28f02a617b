#pragma once
// Whoever plays day after day: what a day begins with, what he does on most of them, and his account book.
#include "game/combine/combine_widgets.h"
#include "journeys/account_book.h"
#include "journeys/befriender.h"
#include "journeys/combiner.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"
#include "journeys/shop.h"
#include "journeys/summoner.h"
#include "server/rules/missions.h"
#include "server/rules/people.h"
#include "server/rules/wallet.h"
#include <regex>

namespace journeys {
using Book = AccountBook;
struct Everyday : Shop, Summoner, Combiner, Befriender {
    struct Gift {
        int64_t object, num, type = server::gift::ITEM;
    };
    Book book{server};
    int32_t today = 0;

    void picture(const std::string& name) { show("day" + std::to_string(today) + "-" + name); }

    // ---- what each day begins with
    void wakeUp(int64_t daysLater) {
        server.clockOffset(daysLater * 86400);
        restart();
        comeBack();
    }
    void begin() {
        if (!started) { // he plays this day alone
            started = true;
            enterHub();
            become([this](server::Player& player) {
                for (int64_t quest = 1000001; quest <= (today > 4 ? 1000010 : 1000001); ++quest)
                    haveWon(player, {quest});
            });
            onServer([](server::Call& call) { server::countDeed(call, server::deed::FriendPointsSummoned, 10); });
            for (int32_t day = 1; day < today; ++day) wakeUp(day);
            book.open();
            return;
        }
        auto thanks = friendsThanks();
        wakeUp(today - 1);
        book.enter({{Book::FriendPoint, thanks}}); // whatever else a new day brings lies in the present box
    }
    int64_t friendsThanks() { // each borrows a servant once a day
        int64_t thanks = 0;
        onServer([&](server::Call& call) {
            thanks = call.master.constant("FRIEND_POINT") * int64_t(server::countFriends(call.player));
        });
        return thanks;
    }
    void send(std::initializer_list<Gift> gifts) { // by the makers, into his present box
        onServer([&](server::Call& call) {
            for (auto& gift : gifts) server::sendPresent(call, gift.type, gift.object, gift.num, "營運團隊的禮物");
        });
    }
    Book::Sums promised() { // of what lies in his present box; tickets stay there, and points aren't held
        Book::Sums sums;
        onServer([&](server::Call& call) {
            for (auto& present : call.player.all("userPresentBox"))
                if (present["giftType"] == server::gift::ITEM && present["objectId"] != Ticket &&
                    call.master.find("mstItem", present["objectId"])["type"] != server::item::EVENT_POINT &&
                    !server::isExpired(call, present))
                    sums[present["objectId"]] += present["num"];
        });
        return sums;
    }
    void takePresents() {
        auto expected = promised();
        tap("PlayerStatus/gift");
        see("UserPresentListViewObject");
        wait(0.5);
        readHelp();
        picture("presents");
        tap("全部領取");
        tap("UserPresentDialog/decideButton");
        wait(2);
        auto goOn = [&] {
            if (canTouch("全部領取")) return true;
            for (auto close :
                 {"ServantStatusDialog/backBtnBgSprite", "NotificationDialog/OkBtn", "evpDialog/closeButton"})
                tapIfOpen(close);
            tapAt({-350, -100});
            return false;
        };
        waitUntil(goOn, "the box again", Line::current(), 120);
        book.enter(expected);
        wait(0.5);
        pressBack();
        waitUntil([&] { return canTouch("QuestBoardListViewObject"); }, "the hub");
    }

    void readHelps() { // most screens explain themselves to whoever comes for the first time
        wait(1.2);
        readHelp();
        for (auto other : {"helpMenu/closeButton", "tutorialNotificationMessage/mask"})
            while (tapIfOpen(other)) wait(0.6);
    }

    void takeMission(const std::string& tab, const std::string& name) {
        tap("PlayerStatus/mission");
        see("MissionListViewObject");
        readHelps();
        tap(tab);
        wait(1);
        picture("missions");
        Shop::choose(name);
        see("MissionRewardGetDialog");
        picture("mission-reward");
        tap("MissionRewardGetDialog/closeButton");
        see("已領取");
        wait(0.5);
        pressBack();
        waitUntil([&] { return canTouch("QuestBoardListViewObject"); }, "the hub");
    }

    void enterRoom() {
        tap("menuButton");
        tap("個人室");
        waitForScene("MyRoomScene");
        see("返回標題");
        readHelps();
    }
    void patrol() { // a quest that stays open
        Hub hub(*this);
        hub.chooseBoard(100);
        hub.choosePlace(10008);
        hub.chooseQuest(1000008);
    }
    void buy(const std::string& goods) {
        Shop::choose(goods);
        tap("decideButton");
        wait(0.6);
        tapIfOpen("CommonConfirmDialog/DecideButton");
        tap("NotificationDialog/OkBtn");
        seeNoMore("NotificationDialog");
        wait(0.5);
    }
    void backTo(const std::string& what) {
        for (int32_t steps = 0; !canTouch(what); ++steps) {
            if (steps > 12) fail("no way back to " + what);
            pressBack();
            wait(1);
        }
    }
    void weakestFirst() { // of his cards
        tap("sortOrderButton");
        wait(0.6);
    }
    void chooseTab(const std::string& name) {
        tap(name + "/button");
        wait(0.5);
        readHelps();
    }
    Book::Sums cost() { // as the open panel says
        Book::Sums sums{{Book::Qp, -price()}};
        for (auto shown : all("LimitCntUpItemComponent")) {
            auto item = shown->get<game::LimitCntUpItemComponent>();
            sums[item->getItemId()] = -numberIn(item->needNumLb->text()); // a question names it again
        }
        return sums;
    }
    // One way to grow, from the menu to its result.
    void grow(const std::string& kind, int32_t svtId, Book::Sums items) {
        openPanel(kind);
        readHelps();
        Combiner::choose(svtId);
        wait(0.5);
        if (canTouch("NpCombineControl/selectMaterialSvtBtn")) { // his like
            tap("NpCombineControl/selectMaterialSvtBtn");
            wait(1);
            pick();
            tap("CombineViewInfo/decideButton");
            see("可以強化");
        }
        picture(kind);
        items[Book::Qp] -= price();
        tap("combineBtn");
        Combiner::agree();
        watch("combineBtn");
        book.enter(items);
        if (!sees("CombineMenuEntry")) pressBack();
        see("CombineMenuEntry");
    }

    // ---- all that the client knows of him, row by row
    using Tables = std::map<std::string, std::multiset<std::string>>;
    Tables tables() {
        Tables all;
        for (auto table : game::DataManager::tables()) {
            // What all players do to the week's bosses goes on by itself.
            if (table->isFromMasterData() || std::string_view(table->getCacheName()) == "totalEventRaid") continue;
            for (auto& row : table->getEntityList()) all[table->getCacheName()].insert(game::JsonManager::toJson(*row));
        }
        return all;
    }
    static void expectSame(const Tables& before, const Tables& after, const std::string& when) {
        std::vector<std::string> gone, come; // with their tables' names
        auto add = [](auto& rows, auto& tables, auto& others) {
            for (auto& [name, all] : tables)
                for (auto& row : all)
                    if (!others.contains(name) || !others.at(name).contains(row)) rows.push_back(name + " " + row);
        };
        add(gone, before, after);
        add(come, after, before);
        // Marks whose reply was lost and that nobody asks for again, and what the others do meanwhile.
        static const std::regex marks(R"x("(updatedAt|voicePlayed|totalDamage)":\d+,?)x");
        for (auto rows : {&gone, &come}) {
            for (auto& row : *rows) row = std::regex_replace(row, marks, "");
            std::ranges::sort(*rows);
        }
        if (gone == come) return;
        std::string told = when;
        for (auto& row : gone) told += "\nbefore: " + row;
        for (auto& row : come) told += "\nafter: " + row;
        ADD_FAILURE() << told;
    }

    // What the client has and what the server would tell it are the same.
    void expectNothingMissed(const std::string& when) {
        auto shown = tables();
        game::DataManager::updateJsonData(json::parse(server.look(
            [](server::World& world) { return game::JsonManager::toJson(world.players().front()->wholeCache()); })));
        expectSame(shown, tables(), when);
    }

    // ---- battles
    void fight(int64_t friendPoints = 0) {
        waitUntil(
            [&] {
                tapIfOpen("不使用並出發"); // some quests offer an item that brings more
                return canTouch("ScriptManager/skipButton") || canTouch("attackButton/click");
            },
            "story or battle");
        if (canTouch("ScriptManager/skipButton")) skipStory();
        Fighter fighter(*this);
        auto spoils = book.spoils();
        auto drops = book.drops();
        spoils[Book::FriendPoint] += friendPoints;
        while (fighter.isMyTurn()) {
            fighter.openCards();
            fighter.strike();
            waitUntil(
                [&] {
                    return fighter.isMyTurn() || fighter.isWon() || sees("TerminalScene") ||
                           canTouch("ScriptManager/skipButton");
                },
                "the next turn", Line::current(), 60);
        }
        if (auto battle = fighter.isWon() ? world().find<game::BattleData>() : nullptr)
            for (auto enemy : battle->getAliveEnemys()) // they flee with what they have
                for (auto& [item, num] : drops[enemy]) spoils[item] -= num;
        if (fighter.isWon())
            fighter.leave();
        else if (canTouch("ScriptManager/skipButton")) // the guided battles have no results
            skipStory();
        waitForScene("TerminalScene");
        book.enter(spoils);
    }

    static constexpr int64_t Ticket = 303, Sand = 8001;
    // What comes for help by one, and what ten draws cost
    const int64_t Stranger = constant("NOT_FRIEND_POINT"), Friend = constant("FRIEND_POINT");
    const int64_t TenDraws = rowOf("mstStoneShop", 102)["price"];
    bool started = false;
};
}
