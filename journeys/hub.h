#pragma once
// The hub as a player goes through it, by finger: boards, places on the map, quests.
//
//     enterHub();
//     Hub hub(*this);
//     hub.chooseBoard(100);
//     hub.choosePlace(10001);
//     hub.chooseQuest(1000001); // leads to the choice of a party
#include "engine/view/test_finger.h"
#include "game/hub/quest_board_list_view_object.h"
#include "game/hub/scr_terminal_map.h"
#include "game/quest/map_control.h"
#include "journeys/journey.h"

namespace journeys {
class Hub {
public:
    explicit Hub(Journey& journey) : player(journey) {}

    void chooseBoard(int32_t warId, Journey::Line line = Journey::Line::current()) {
        choose([=](auto& row) { return row.AreaBoardInfo() && row.AreaBoardInfo()->warId == warId; },
               "the board of " + std::to_string(warId), line);
    }
    void chooseQuest(int32_t questId, Journey::Line line = Journey::Line::current()) {
        choose([=](auto& row) { return row.GetQuestID() == questId; }, "quest " + std::to_string(questId), line);
    }
    void choosePlace(int32_t spotId, Journey::Line line = Journey::Line::current()) {
        auto place = [=]() -> GameObject* {
            auto map = world().find<game::ScrTerminalMap>();
            return map && map->getDispRoot()->isShown() ? map->GetSpotGameObject(spotId) : nullptr;
        };
        player.waitUntil([&] { return place() != nullptr; }, "place " + std::to_string(spotId), line);
        player.tap(*place(), line);
    }
    void goBack(Journey::Line line = Journey::Line::current()) {
        player.wait(0.6); // what he has opened comes to rest
        player.tap("TitleInfo/backBtn", line);
    }
    void takeRewards(Journey::Line line = Journey::Line::current()) { // of a quest, one after the other
        player.see("點擊畫面繼續", line);
        for (int32_t i = 0; i < 20 && player.sees("點擊畫面繼續"); ++i) {
            player.tapAt({300, 190});
            player.wait(0.5);
        }
    }

private:
    // Turns the list until the row lies open, and taps it.
    template<class F> void choose(F isMeant, const std::string& what, Journey::Line line) {
        GameObject* row = nullptr;
        Vec3 place{};
        int32_t frames = 0, still = 0; // a list that comes turns to where he was
        player.waitUntil(
            [&] {
                auto before = std::exchange(row, nullptr);
                for (auto o : player.all("QuestBoardListViewObject")) {
                    auto item = o->get<game::QuestBoardListViewObject>()->GetItem();
                    if (item && item->quest_info && isMeant(*item->quest_info) && player.isOpen(*o) &&
                        std::abs(Finger::placeOf(*o).y) < 190) // not behind the list's edges
                        row = o;
                }
                bool isStill = row && row == before && row->position() == place;
                still = isStill ? still + 1 : 0;
                if (row) place = row->position();
                if (!row && ++frames % 60 == 0) player.drag({260, -60}, {260, frames % 600 < 300 ? 100 : -200});
                return still > 10;
            },
            what, line);
        player.tap(*row, line);
    }
    Journey& player;
};
}
