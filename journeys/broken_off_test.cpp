// Whatever breaks off a start, a sign-in or a battle, and whenever: the player still wins his first one and stands in
// the hub. Each number is another break; JOURNEY_BREAKS=1009 runs them all.
#include "game/boot/management_manager.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_terminal_map.h"
#include "game/net/network_manager.h"
#include "game/quest/map_control.h"
#include "game/scenes/meridel_scene_manager.h"
#include "journeys/fighter.h"

namespace journeys {
using Fault = server::SampleServer::Fault;
static constexpr int32_t Kinds = 3, All = 1009;

struct BrokenOff : Journey, testing::WithParamInterface<int32_t> {
    int32_t number = GetParam() * 131 % All, kind = number % Kinds, place = number / Kinds;
    uint64_t firstFrame = world().clock.frame;
    BrokenOff() { areAllSoundsThere = false; } // what is broken off may be their download

    // ---- what goes wrong
    std::string breakOff() { // as soon as its moment has come
        auto isNext = [](int32_t done, int32_t wanted) { return done + 1 >= wanted; };
        if (kind == 0) {
            if (world().clock.frame - firstFrame < uint64_t(place * 9)) return "";
            game::ManagementManager::reboot(place % 2);
            return "a new start at frame " + std::to_string(place * 9);
        }
        if (kind == 1) {
            static constexpr const char* answers[] = {
                "stay",        "retry",       "refresh_terminal", "invalid_battle", "login_again",   "return_title",
                "maintenance", "data_update", "invalid_user",     "reload_cache",   "something new", ""};
            auto request = 1 + place / int32_t(std::size(answers));
            if (!isNext(server.requests(), request)) return "";
            std::string answer = answers[size_t(place) % std::size(answers)];
            answer.empty() ? server.failNext(Fault::LostReply) : server.refuseNext(answer, "", "broken off");
            return "the answer " + answer + " to request " + std::to_string(request);
        }
        if (!isNext(server.downloads(), 1 + place / 3)) return "";
        server.failDownloads(std::array{Fault::LostReply, Fault::CutBody, Fault::Status500}[size_t(place) % 3], 2);
        return "download " + std::to_string(1 + place / 3);
    }

    // ---- what the player does: whatever brings him nearer to his battle
    bool chooseRow() {
        GameObject *board = nullptr, *quest = nullptr;
        for (auto o : all("QuestBoardListViewObject")) {
            auto item = o->get<game::QuestBoardListViewObject>()->GetItem();
            if (!item || !item->quest_info || !isOpen(*o)) continue;
            if (item->quest_info->GetQuestID() == 1000001) quest = o;
            auto area = item->quest_info->AreaBoardInfo();
            if (area && area->warId == 100) board = o;
        }
        return tapIfOpen(quest ? quest : board);
    }
    bool choosePlace() {
        auto map = world().find<game::ScrTerminalMap>();
        return map && map->getDispRoot()->isShown() && tapIfOpen(map->GetSpotGameObject(10001));
    }
    bool strike() {
        if (tapIfOpen("attackButton/click")) return true;
        bool isHand = false;
        for (int32_t card : {6, 7, 8, 1, 2, 3, 4, 5}) isHand |= tapIfOpen(Fighter::card(card));
        return isHand;
    }
    bool isWon() { // as the server knows, also when the break came before he could read of it
        return server.look([](server::World& world) {
            return std::ranges::any_of(world.players(), [](auto player) {
                auto quest = player->find("userQuest", {1000001});
                return quest && quest["clearNum"] > 0;
            });
        });
    }
    void act() {
        if (canTouch("entryNameInput") && tapIfOpen("entryNameInput")) type("小燈");
        for (auto way : {"ConnectMark/touchInfoBase", "DecideButton", "ErrorDialog/CloseButton", "OkBtn", "rightBtn",
                         "WebViewManager/CloseButton", "confirmBtn", "skipButton", "TitleScene/tapArea",
                         "partyStartButton", "ServantStatusDialog/backBtn"}) // he has tapped whoever helped him
            if (tapIfOpen(way)) return;
        if (sees("resultwindow")) Fighter::isReading(*this);
        if (!strike() && !chooseRow() && !choosePlace()) tapAt({0, 0}); // "tap to go on"
    }
};
INSTANTIATE_TEST_SUITE_P(Somewhere, BrokenOff,
                         testing::Range(0,
                                        std::getenv("JOURNEY_BREAKS") ? std::atoi(std::getenv("JOURNEY_BREAKS")) : 36));

TEST_P(BrokenOff, TheFirstBattleIsWonAllTheSame) {
    open();
    std::string what;
    auto isHome = [&] { // in the hub's list, or on the map that shows him the way on
        return (canTouch("QuestBoardListViewObject") || canTouch("林間小徑")) && !game::MeridelSceneManager::isBusy() &&
               isWon();
    };
    for (double end = world().clock.realTime + 400; !isHome();) {
        if (what.empty()) what = breakOff();
        act();
        wait(0.1);
        if (world().clock.realTime < end) continue;
        for (auto scene : world().roots()) what += (scene->isActive() ? "\nopen: " : "\nhidden: ") + scene->name();
        what += game::MeridelSceneManager::isBusy() ? "\nbusy" : "\nidle";
        what += game::NetworkManager::CommunicationIsBusy() ? " asks" : "";
        fail("he never came home from " + game::MeridelSceneManager::getNowSceneName() + " after " + what);
    }
}
}
