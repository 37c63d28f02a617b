// What a quest leads to, from its board to what opens next: a table of ways, each played by finger and held against
// what the log tells of scenes, windows, stories and requests.
#include "engine/core/log.h"
#include "game/userdata/user_game.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
enum class End { Victory, Defeat, Retreat };

struct Way {
    std::string name;
    int32_t quest = 0;
    End end = End::Victory;
    int32_t paid = 0; // action points
    std::string steps;
};
void PrintTo(const Way& way, std::ostream* out) { *out << way.name; }

// A line each: its name, the quest, how it ends, what it costs, and what must happen in which order.
static std::vector<Way> ways() {
    static constexpr const char* TABLE
    = R"(
ToldBeforeAndAfter 1000001 victory 3 supports, party, QuestStartBlack, 0100000110, pays, battle, result, 0100000111, hub, rewards
LostForGood 1000001 defeat 3 supports, party, QuestStartBlack, 0100000110, pays, battle, result, hub
GivenUp 1000001 retreat 3 supports, party, QuestStartBlack, 0100000110, pays, battle, result, hub
WordsThatChangeTheMap 5100001 victory 0 question, PlayMessage, told, rewards, steps
ToldOverTheMap 5100004 victory 0 question, PlayMessage, told, hub
ToldOnTheOtherShore 1050001 victory 0 question, steps, steps, 0105000110, told, hub, rewards
SupportAfterItsStory 1050002 victory 3 steps, steps, 0105000210, supports, party, pays, battle, result, 0105000211, hub, rewards
WhoLosesPaysNothing 1050002 defeat 0 steps, steps, 0105000210, supports, party, pays, battle, result, hub
WordsAloneOnTheOtherShore 1050003 victory 0 question, steps, steps, PlayMessage, told, rewards
StoriesOverTheMap 1050004 victory 3 supports, party, 0105000410, pays, battle, result, hub, 0105000413, short scene, hub, 0105000411, hub, rewards
AMovieBesideShortScenes 1050005 victory 3 supports, party, pays, battle, result, movie, 0105000513, short scene, 0105000511, short scene, hub, rewards, question
)";
    std::vector<Way> ways;
    std::istringstream lines(TABLE + 1);
    std::string end;
    for (Way way; lines >> way.name >> way.quest >> end >> way.paid && std::getline(lines >> std::ws, way.steps);) {
        way.end = end == "victory" ? End::Victory : end == "defeat" ? End::Defeat : End::Retreat;
        ways.push_back(way);
    }
    return ways;
}

struct Chain : Journey {
    std::string way; // so far
    int32_t steps = 0;

    Chain() {
        listener = log::listen([this](log::Level, const std::string& line) { note(line); });
    }
    ~Chain() override { log::unlisten(listener); }

    void add(const std::string& step) {
        way += (way.empty() ? "" : ", ") + step;
        last = step;
        ++steps;
    }
    void note(const std::string& line) { // what nobody sees, or asks for on the side, is left out
        static const std::map<std::string, std::string> words{{"scene FollowerScene", "supports"},
                                                              {"scene PartyOrganizationScene", "party"},
                                                              {"scene BattleScene", "battle"},
                                                              {"scene BattleDemoScene", "short scene"},
                                                              {"scene TerminalScene", "hub"},
                                                              {"request battlesetup", "pays"},
                                                              {"request battleresult", "result"},
                                                              {"request battlescenario", "told"},
                                                              {"request battlerouteselect", "route"},
                                                              {"window scrollConfirmDialog", "question"},
                                                              {"window commonConfirmDialog", "question"},
                                                              {"movie movie/premiere", "movie"},
                                                              {"steps on the map", "steps"}};
        if (auto word = words.find(line); word != words.end()) return add(word->second);
        if (line.starts_with("story ")) add(line.substr(line.find_first_not_of("story ")));
    }

    // The next thing that whoever wants to come through does; false when there is nothing to do.
    bool goOn(End end) {
        static constexpr const char* WAYS[] = {"errorDialog/CloseButton",
                                               "TitleScene/tapArea",
                                               "TripleButtonDlgComponent/rightBtn",
                                               "ScriptSkipDialog/DecideButton",
                                               "ScriptManager/skipButton",
                                               "CommonConfirmDialog/DecideButton",
                                               "ScrollConfirmDialog/DecideButton",
                                               "messageManager/touchPress",
                                               "partyStartButton",
                                               "way/skip"};
        for (auto step : WAYS)
            if (tapIfOpen(step)) return true;
        if (canTouch("attackButton/click")) {
            fight(end);
            return true;
        }
        if (canTouch("FollowerSelectItemListViewObject")) {
            Hub(*this).chooseSupport();
            return true;
        }
        if (Fighter::isReading(*this)) return true;
        if (!sees("點擊畫面繼續")) return false;
        if (last != "rewards") add("rewards");
        tapAt({300, 190});
        return true;
    }
    void fight(End end) {
        Fighter fighter(*this);
        if (end == End::Retreat) return fighter.giveUp();
        if (end == End::Defeat) {
            fighter.fall();
            return fighter.acceptDefeat();
        }
        fighter.openCards();
        fighter.strike();
    }
    bool isAtRest() {
        return game::MeridelSceneManager::getNowSceneName() == "TerminalScene" &&
               !game::MeridelSceneManager::isBusy() &&
               (canTouch("TitleInfo/backBtnBgSprite") || canTouch("QuestBoardListViewObject"));
    }
    void playOn(End end, int32_t until = INT32_MAX) {
        double rest = world().clock.realTime + 3;
        auto isOver = [&] {
            if (steps >= until) return true;
            bool moves = goOn(end) || !isAtRest();
            if (moves) rest = world().clock.realTime + 3;
            return !moves && world().clock.realTime > rest;
        };
        waitUntil(isOver, "the end of the quest, after " + way, Line::current(), 200);
    }
    void begin(int32_t quest) {
        Hub hub(*this);
        auto chapter = quest / 10000;
        bool isEast = quest == 1050005;
        if (chapter != 100) hub.chooseBoard(52);
        hub.chooseBoard(chapter == 510 ? 51 : chapter);
        auto otherMap = [&] {
            auto buttons = all("MapButtonPrefab");
            return buttons.size() > 1 ? buttons[1] : nullptr;
        };
        if (isEast) tap(otherMap, "the button of the other shore");
        hub.choosePlace(chapter == 100 ? 10001 : chapter == 510 ? 5101 : isEast ? 10521 : 10511);
        way.clear();
        steps = 0;
        hub.chooseQuest(quest);
    }
    int64_t wins(int32_t quest) {
        return server.look([=](server::World& world) {
            return int64_t(world.players().front()->find("userQuest", {quest})["clearNum"]);
        });
    }

private:
    int32_t listener;
    std::string last;
};

struct EachWay : Chain, testing::WithParamInterface<Way> {};
TEST_P(EachWay, IsTold) {
    auto& chosen = GetParam();
    enterHub();
    auto points = [] { return game::UserGameMaster::getSelfUserGame()->getAct(); };
    auto before = points();
    begin(chosen.quest);
    playOn(chosen.end);
    EXPECT_EQ(way, chosen.steps);
    EXPECT_EQ(before - points(), chosen.paid);
    EXPECT_EQ(wins(chosen.quest), chosen.end == End::Victory);
    returnToHub();
}
INSTANTIATE_TEST_SUITE_P(Quest, EachWay, testing::ValuesIn(ways()), [](auto& info) { return info.param.name; });

// A game that ends at any step goes on there, and in the end the quest is won once and all was told.
struct EachStep : Chain, testing::WithParamInterface<int32_t> {};
TEST_P(EachStep, IsFollowedByTheNextAfterARestart) {
    constexpr int32_t Quest = 1050004;
    enterHub();
    begin(Quest);
    playOn(End::Victory, GetParam());
    auto before = way;
    restart();
    playOn(End::Victory);
    auto after = way.substr(before.size());
    EXPECT_EQ(wins(Quest), 1) << way;
    bool isResultLost = before.ends_with("result"); // it came, but nobody heard what it brought
    for (std::string told : {"0105000410", "0105000413", "short scene", "0105000411", "rewards"})
        if (told != "rewards" || !isResultLost)
            EXPECT_NE(way.find(told), way.npos) << told << " never came: " << before << " | " << after;
    returnToHub();
}
INSTANTIATE_TEST_SUITE_P(Closed, EachStep, testing::Range(3, 14));
}
