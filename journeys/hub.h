#pragma once
// The hub as a player goes through it, by finger: boards, places on the map, quests.
//
//     enterHub();
//     Hub hub(*this);
//     hub.chooseBoard(100);
//     hub.choosePlace(10001);
//     hub.chooseQuest(1000001);
//     hub.chooseSupport();      // leads to the choice of a party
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
    void chooseTrial(int32_t questId, Journey::Line line = Journey::Line::current()) { // from the hub
        chooseBoard(9999, line);
        chooseBoard(questId >= 1003000 && questId <= 1003012 ? 1005 : 1002, line);
        chooseQuest(questId, line);
    }
    void makeFirstParty() { // as the guide leads through it, up to the way back
        player.waitForScene("PartyOrganizationScene");
        player.see("點選空位");
        player.wait(1);
        player.show("first-party-place");
        player.tap("tutorialPartyOrganizationChangeEmptyObject");
        player.see("讓最後召喚來的夥伴");
        player.wait(1);
        player.tap("tutorialNotificationMessage/mask");
        player.wait(1);
        player.show("first-party-newcomer");
        std::vector<Vec2> places;
        for (auto cell : player.all("PartyServantListViewObject")) places.emplace_back(cell->position());
        for (size_t i = 0; i < places.size() && !player.sees("按下「確定」"); ++i) { // the one that is pointed at
            player.tapAt(places[i]);
            player.wait(0.5);
        }
        player.see("按下「確定」");
        player.wait(1);
        player.show("first-party-decide");
        player.tap("tutorialPartyDecideButton");
        auto isStored = [&] { return player.canTouch("PartyOrganizationScene/TitleInfo/backBtnBgSprite"); };
        player.waitUntil(isStored, "the way back");
        player.wait(1);
    }
    void chooseSupport(Journey::Line line = Journey::Line::current()) { // the first one that may come along
        player.waitForScene("FollowerScene", line);
        auto offered = [&]() -> GameObject* { // some have nobody of the class that is shown
            for (auto row : player.all("FollowerSelectItemListViewObject"))
                if (auto skill = row->child("dispObject/skillBaseList1"); skill && player.isOpen(*skill)) return row;
            return nullptr;
        };
        player.tap(offered, "somebody who comes along", line);
        player.waitForScene("PartyOrganizationScene", line);
    }
    void chooseNextOutfit(const std::string& name, Journey::Line line = Journey::Line::current()) { // for the party
        player.tap("裝束", line);
        player.waitForScene("MasterFormationScene", line);
        player.wait(0.5);
        player.tapAt({280, -230});
        player.see(name, line);
        player.wait(0.5);
        player.tap("TitleInfo/backBtn", line);
        player.waitForScene("PartyOrganizationScene", line);
    }
    void choosePlace(int32_t spotId,
                     Journey::Line line = Journey::Line::current()) { // moves the map until it lies open
        int32_t frames = 0;
        auto place = [&]() -> GameObject* {
            auto map = world().find<game::ScrTerminalMap>();
            auto spot = map && map->getDispRoot()->isShown() ? map->GetSpotGameObject(spotId) : nullptr;
            if (!spot || player.isOpen(*spot) || ++frames % 40) return spot;
            auto away = Journey::placeOf(*spot);
            player.drag({0, 0}, -away * std::min(1.0f, 180 / std::max(glm::length(away), 1.0f)));
            return spot;
        };
        player.tap(place, "place " + std::to_string(spotId), line);
    }
    static bool showsPlace(int32_t spotId) { // on the map itself
        auto map = world().find<game::ScrTerminalMap>();
        auto spot = map ? map->GetSpotGameObject(spotId) : nullptr;
        return spot && std::ranges::any_of(spot->allBelow<engine::Widget>(false), &engine::Widget::isVisible);
    }
    // The one that every player has, up to the choice of a support.
    void enterFirstQuest(Journey::Line line = Journey::Line::current()) {
        chooseBoard(100, line);
        choosePlace(10001, line);
        chooseQuest(1000001, line);
    }
    // Up to its story; false when he has left himself no party for it.
    bool startFirstQuest(Journey::Line line = Journey::Line::current()) {
        enterFirstQuest(line);
        chooseSupport(line);
        player.tap("partyStartButton", line);
        player.waitUntil([&] { return player.canTouch("ScriptManager/skipButton") || player.canTouch("closeButton"); },
                         "the story", line);
        return player.canTouch("ScriptManager/skipButton");
    }
    void chooseEvent(size_t place, Journey::Line line = Journey::Line::current()) { // as the header's window lists them
        player.tap("mEventItemEventBtn", line);
        int32_t frames = 0;
        auto banner = [&]() -> GameObject* { // turns the list until it lies open
            auto banners = player.all("EventBannerWindowScrollItem");
            if (place < banners.size() && player.isOpen(*banners[place])) return banners[place];
            if (!banners.empty() && ++frames % 40 == 0) player.drag({0, -60}, {0, 20});
            return nullptr;
        };
        player.tap(banner, "an event's banner", line);
        player.waitForScene("EventRewardScene", line);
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
    // Taps the row, and turns the list as long as it doesn't lie open: to its end, and back.
    template<class F> void choose(F isMeant, const std::string& what, Journey::Line line) {
        constexpr double Look = 1.3, LongestList = 240; // seconds
        double next = world().clock.realTime + Look;
        std::vector<const void*> before;
        bool isDown = true;
        auto row = [&]() -> GameObject* { // cells take other rows while the list moves
            std::vector<const void*> shown;
            for (auto o : player.all("QuestBoardListViewObject")) {
                auto item = o->get<game::QuestBoardListViewObject>()->GetItem();
                if (item && item->quest_info && isMeant(*item->quest_info) && player.isOpen(*o)) return o;
                shown.push_back(item);
            }
            if (world().clock.realTime < next) return nullptr;
            if (std::exchange(before, shown) == shown) isDown = !isDown;
            isDown ? player.drag({260, -160}, {260, 100}, 0.15) : player.drag({260, 60}, {260, -200}, 0.15);
            next = world().clock.realTime + Look;
            return nullptr;
        };
        player.waitUntil([&] { return row() != nullptr; }, what, line, LongestList);
        player.tap(row, what, line);
    }
    Journey& player;
};
}
