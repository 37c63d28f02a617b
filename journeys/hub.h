#pragma once
// The hub as a player goes through it, by finger: boards, places on the map, quests.
//
//     enterHub();
//     Hub hub(*this);
//     hub.chooseBoard(100);
//     hub.choosePlace(10001);
//     hub.chooseQuest(1000001); // leads to the choice of a party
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
    void goBack(Journey::Line line = Journey::Line::current()) { player.tap("TitleInfo/backBtn", line); }

private:
    // Turns the list until the row lies open, and taps it.
    template<class F> void choose(F isMeant, const std::string& what, Journey::Line line) {
        GameObject* row = nullptr;
        int32_t frames = 0;
        player.waitUntil(
            [&] {
                for (auto o : player.all("QuestBoardListViewObject")) {
                    auto item = o->get<game::QuestBoardListViewObject>()->GetItem();
                    if (item && item->quest_info && isMeant(*item->quest_info) && player.isOpen(*o)) row = o;
                }
                if (!row && ++frames % 60 == 0) player.drag({260, -60}, {260, frames % 600 < 300 ? 100 : -200});
                return row != nullptr;
            },
            what, line);
        player.tap(*row, line);
    }
    Journey& player;
};
}
