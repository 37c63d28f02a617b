#pragma once
// A battle as a player fights it, by finger. Journeys that come through a battle use nothing else of it: whoever
// replaces one of its screens changes this file alone.
//
//     Fighter fighter(*this);
//     fighter.useSkill(1, 2);           // the second skill of the first in line
//     while (fighter.strikes()) {}      // a turn each, until the battle is decided
//     fighter.leave();
//
// Members, skills, enemies and cards count from 1, as they stand on the screen from the left.
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/scenes/meridel_scene_manager.h"
#include "journeys/journey.h"

namespace journeys {
class Fighter {
public:
    explicit Fighter(Journey& journey) : player(journey) { awaitTurn(); }

    bool isMyTurn() { return player.canTouch("attackButton/click"); }
    bool isWon() { return player.sees("resultwindow"); }                // and reads what it brought
    bool isLost() { return player.canTouch("contPerf/window/giveUp"); } // he is asked whether to go on
    bool isOutOfTime() { return player.canTouch("NotificationDialog/OkBtn"); } // he reads that nothing helps
    void awaitTurn() { // or the end of the battle; he has seen the treasure devices, and skips them
        constexpr double LONGEST = 90;
        do {
            player.waitUntil([&] { return isDecided() || isMyTurn() || player.canTouch("way/skip"); },
                             "the player's turn", Journey::Line::current(), LONGEST);
        } while (player.tapIfOpen("way/skip"));
        if (!isMyTurn() && !isDecided()) awaitTurn();
    }

    // A skill that is for one of the party goes to `target`.
    void useSkill(int32_t member, int32_t skill, int32_t target = 1) {
        beginSkill(member, skill, target);
        awaitTurn();
    }
    void beginSkill(int32_t member, int32_t skill, int32_t target = 1) { // and watches it
        player.tap("list_param" + std::to_string(member) + "/skillIcon" + std::to_string(skill) + "/touch");
        answer(target);
    }
    void useSpell(int32_t row, int32_t target = 1) {
        player.tap("spellBtn");
        player.wait(0.5);
        player.tap("tree_root/" + std::to_string(row) + "/back");
        player.tap("btn_ok");
        answer(target);
        awaitTurn();
    }
    void aimAt(int32_t enemy) { player.tap("svtParamList" + std::to_string(enemy) + "/back"); }
    void openCards() {
        player.tap("attackButton/click");
        auto explained = "tutorialNotificationMessage/mask"; // to whoever fights for the first time
        player.waitUntil([&] { return !player.tapIfOpen(explained) && !learns() && player.canTouch(card(1)); },
                         "the cards");
        player.wait(1.3); // until the devices are there, too
        while (player.tapIfOpen(explained)) player.wait(0.5);
    }
    bool learns() { // what the first battles ask for, a step each
        static constexpr std::pair<const char*, const char*> STEPS[] = {
            {"夥伴擁有技能", "list_param1/skillIcon2/touch"},
            {"兩倍速度", "highSpeedButton"},
            {"skillConfWindow/okButton", "skillConfWindow/okButton"},
            {"selectSvtWindow/servantTop1", "selectSvtWindow/servantTop1"},
            {"attackButton/click", "attackButton/click"}};
        if (player.sees("攻擊的目標可以自己選擇")) player.tapAt({-225, 80});
        for (auto& [sign, answer] : STEPS) {
            if (!player.sees(sign)) continue;
            player.tapIfOpen(answer);
            return true;
        }
        return false;
    }
    // The hand from the left, 1 to 5; 6 to 8: the devices of the party.
    static std::string card(int32_t number) {
        bool isDevice = number > 5;
        return (isDevice ? "npcardTr" : "cardTr") + std::to_string(isDevice ? number - 5 : number) + "/card/bg";
    }
    void choose(int32_t number) { player.tap(card(number)); }
    void closeCards() { player.tapTwice("backTacticalButton", {}, 0.3); } // the way on comes to the same place

    // A turn: treasure devices first, then the hand from the left. False once the battle is decided.
    bool strikes() {
        if (!isMyTurn()) return false;
        openCards();
        strike();
        awaitTurn();
        return isMyTurn();
    }
    void fall() { // his party is too weak, the one who came along as well
        for (auto& member : world().find<game::BattleData>()->getPlayerServantList())
            member->hp = member->atk = member->equipatk = 1;
        while (strikes()) {
        }
    }
    void strike() { // with open cards
        int32_t chosen = 0;
        for (int32_t number : {6, 7, 8, 1, 2, 3, 4, 5}) {
            if (chosen == 3 || !player.canTouch(card(number))) continue;
            choose(number);
            player.wait(0.1);
            if (player.tapIfOpen("sealedWindow/frame"))
                player.seeNoMore("sealedWindow/frame"); // he has read why not
            else
                ++chosen;
        }
    }

    bool hasDevice() {
        return player.canTouch(card(6)) || player.canTouch(card(7)) || player.canTouch(card(8));
    } // with open cards
    std::string turn() { return player.read("InfoComp/nokoriTurnLabel"); }
    std::string turnsLeft() { return player.read("turnEffectRoot/number"); } // while it is shown

    void riseAgain() { // for command spells
        player.tap("contPerf/commandSpellSprite");
        player.tap("useCheckWindow/yes");
        awaitTurn();
    }
    void acceptDefeat() {
        player.tap("contPerf/window/giveUp");
        player.tap("giveUpWindow/yes");
    }
    void giveUp() { // from his turn
        player.tap("menuBtn");
        player.tap("RetireButton");
        player.tap("checkRetireWindow/ok");
        player.see("戰鬥失敗");
        player.wait(0.5);
        player.tapAt({-480, 260}); // beside it
        player.seeNoMore("戰鬥失敗");
    }
    // For whoever wants out of any battle: one step on the way, and whether there was one.
    static bool isLeaving(Journey& player) {
        for (auto way : {"checkRetireWindow/ok", "RetireButton", "menuBtn"})
            if (player.canTouch(way)) return player.tapIfOpen(way);
        if (player.tapIfOpen("contPerf/window/giveUp")) {
            player.wait(0.5);
            return player.tapIfOpen("giveUpWindow/yes");
        }
        return isReading(player);
    }
    // After a battle, page by page: one step, and whether there was one.
    static bool isReading(Journey& player) {
        for (auto way : {"battleRetryConfirmComponent/cancel", "Friend/leftButton", "Items/next", "EventItems/next",
                         "DamageItems/next", "resultwindow/obj_fronttouch", "NotificationDialog/OkBtn",
                         "tutorialNotificationMessage/mask"})
            if (player.tapIfOpen(way)) return true;
        if (player.tapIfOpen("ServantStatusDialog/backBtnBgSprite")) return true;
        if (!player.sees("mCardParent")) return false;
        player.tapAt({0, -240}); // somebody new came: on with a tap anywhere
        return true;
    }
    void readUntil(const std::function<bool()>& isThere, const std::string& what) {
        auto reads = [&] {
            bool isOver = isThere();
            if (!isOver) isReading(player);
            return isOver;
        };
        player.waitUntil(reads, what);
    }
    void readResults() {
        for (int32_t i = 0; i < 200 && isWon(); ++i) {
            isReading(player);
            player.wait(0.3);
        }
    }
    void leave() { // and out, past the story that may follow
        readResults();
        auto tells = [&] { return player.canTouch("ScriptManager/skipButton"); };
        auto isOut = [] {
            auto scene = game::MeridelSceneManager::getNowSceneName();
            return !scene.empty() && scene != "BattleScene" && scene != "BattleScriptScene";
        };
        player.waitUntil([&] { return tells() || isOut(); }, "the story or the way out");
        if (tells()) player.skipStory();
    }

private:
    void answer(int32_t target) { // whatever is asked before a skill takes effect
        player.wait(0.5);
        if (player.tapIfOpen("skillConfWindow/okButton")) player.wait(0.5);
        if (player.tapIfOpen("CommonConfirmDialog/DecideButton")) player.wait(0.5);
        player.tapIfOpen("selectSvtWindow/servantTop" + std::to_string(target));
        player.wait(0.3);
    }
    bool isDecided() { return isWon() || isLost() || isOutOfTime(); }
    Journey& player;
};
}
