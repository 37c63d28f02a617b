// What a quest leads to, from its board to what opens next: a table of ways, each played by finger and held against
// what the log tells of scenes, windows, stories and requests.
#include "engine/core/log.h"
#include "game/common/per_player.h"
#include "game/userdata/user_game.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
// Plays quests by finger from their board to what follows them and holds the order of events
// against a table. The log hands its lines to note(), which turns those it knows into steps of
// `way`; goOn() does the next thing on the screen, and playOn() repeats it until the hub stays
// quiet or enough steps have come. A test enters the hub, prepares the player's past, then calls
// begin(), which empties `way` just before it opens the quest. EachWay compares the whole string,
// EachStep restarts after a given step, and the last tests make choices within stories.
enum class End { Victory, Defeat, Retreat, Again };

struct Way {
    std::string name;
    int32_t quest = 0;
    End end = End::Victory;
    int32_t paid = 0; // action points; below 0: a new level fills them up
    int32_t won = 0;  // how often it counts as won afterwards
    std::string steps;
    // Names the quests that must be won before this one is played. Among the shores these are the
    // ones ahead of it in the list: 1050006 gives 1050001 to 1050004, and 1050005, last in the
    // list, gives the other six. A quest in none of the lists gives none.
    std::vector<int64_t> wonBefore() const {
        if (quest == 5100003) return {5100001, 5100002};
        // Counts itself as won once already: with two more wins from `again` the table's 3 comes
        // out.
        if (quest == 1000008) return {1000001, 1000002, 1000008};
        static const std::vector<int64_t> shores{1050001, 1050002, 1050003, 1050004, 1050006, 1050007, 1050005};
        if (quest == 1050007) return {shores.begin(), shores.begin() + 4}; // he comes to the lock too early
        auto here = std::ranges::find(shores, quest);
        return here == shores.end() ? std::vector<int64_t>() : std::vector(shores.begin(), here);
    }
};
void PrintTo(const Way& way, std::ostream* out) { *out << way.name; }

// A line each: its name, the quest, how he fights, what it costs, how often it is won then, and what must happen in
// which order.
static std::vector<Way> ways() {
    static constexpr const char* TABLE
    = R"(
ToldBeforeAndAfter 1000001 victory 3 1 supports, party, QuestStartBlack, 0100000110, pays, battle, result, 0100000111, hub, rewards, steps
LostForGood 1000001 defeat 3 0 supports, party, QuestStartBlack, 0100000110, pays, battle, result, hub
GivenUp 1000001 retreat 3 0 supports, party, QuestStartBlack, 0100000110, pays, battle, result, hub
PlayedAgainAtOnce 1000008 again -1 3 supports, party, pays, battle, result, supports, party, pays, battle, result, hub
WordsAroundAWatch 5100003 victory 3 1 supports, party, hub, steps, PlayMessage, party, pays, battle, result, hub, PlayMessage, hub, rewards
LostAndThereAllTheSame 1050006 defeat 3 1 supports, party, 0105000610, pays, battle, result, 0105000615, hub, rewards
WonAndToldOtherwise 1050006 victory 3 1 supports, party, 0105000610, pays, battle, result, 0105000611, hub, rewards
StandingBeforeALock 1050007 victory 0 0 0105000718, hub
WordsThatChangeTheMap 5100001 victory 0 1 question, PlayMessage, told, rewards, steps
ToldOverTheMap 5100004 victory 0 1 question, PlayMessage, told, hub
ToldOnTheOtherShore 1050001 victory 0 1 question, steps, steps, 0105000110, told, hub, rewards
SupportAfterItsStory 1050002 victory 3 1 steps, steps, 0105000210, supports, party, pays, battle, result, 0105000211, hub, rewards
WhoLosesPaysNothing 1050002 defeat 0 0 steps, steps, 0105000210, supports, party, pays, battle, result, hub
WordsAloneOnTheOtherShore 1050003 victory 0 1 question, steps, steps, PlayMessage, told, rewards
StoriesOverTheMap 1050004 victory 3 1 supports, party, 0105000410, pays, battle, result, hub, 0105000413, short scene, hub, 0105000411, hub, rewards
AMovieBesideShortScenes 1050005 victory 3 1 supports, party, pays, battle, result, movie, 0105000513, short scene, 0105000511, short scene, hub, ChapterClear105, WarEpilogue105, rewards, question
)";
    std::vector<Way> ways;
    std::istringstream lines(TABLE + 1);
    std::string end;
    // The first five words fill the fields, and getline takes the rest of the line as the steps,
    // commas and blanks included. `way` serves for all lines, as each one sets every field anew.
    for (Way way;
         lines >> way.name >> way.quest >> end >> way.paid >> way.won && std::getline(lines >> std::ws, way.steps);) {
        static const std::map<std::string, End> ends{
            {"victory", End::Victory}, {"defeat", End::Defeat}, {"retreat", End::Retreat}, {"again", End::Again}};
        way.end = ends.at(end);
        ways.push_back(way);
    }
    return ways;
}

static void strengthen(server::Player& player) {
    for (auto& servant : player.all("userSvt")) {
        auto strong = player.edit("userSvt", {servant["id"]});
        strong.set("hp", 90000);
        strong.set("atk", 90000);
    }
    player.edit("userGame").set("carryOverActPoint", 9000);
}

struct Chain : Journey {
    std::string way; // so far
    int32_t steps = 0;

    Chain() {
        // The listener holds `this`, so the destructor has to take it off before the object goes;
        // the log would call into a dead one otherwise.
        listener = log::listen([this](log::Level, const std::string& line) { note(line); });
    }
    ~Chain() override {
        log::unlisten(listener);
        if (HasFailure()) std::cerr << "came so far: " << way << "\n";
    }

    void add(const std::string& step) {
        way += (way.empty() ? "" : ", ") + step;
        last = step;
        ++steps;
    }
    void note(const std::string& line) { // what nobody sees, or asks for on the side, is left out
        // Whole lines are looked up, so `request battlesetup` becomes `pays` while requests not
        // listed here leave no trace. Stories are kept by their id: `story 0100000110` adds
        // 0100000110.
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
        // The order is the precedence: the first button that is open gets the only tap of this
        // call. The question whether to skip stands before the skip button that brings it up, so
        // the next call answers it.
        static constexpr const char* WAYS[] = {"ScriptSelectRow",
                                               "errorDialog/CloseButton",
                                               "WebViewManager/CloseButton",
                                               "questOpenConfirmDialog/CancelButton",
                                               "costumeOpenConfirmDialog/CloseButton",
                                               "retryDialog/DecideButton",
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
        // isAgain allows one repetition. Later results find it set and go on without this tap, or
        // the quest would never end.
        if (end == End::Again && !isAgain && tapIfOpen("battleRetryConfirmComponent/confirm")) return isAgain = true;
        if (Fighter::isReading(*this)) return true;
        if (!sees("點擊畫面繼續")) return false;
        // Several windows of rewards in a row make one step, since `last` still names it while
        // nothing else comes between.
        if (last != "rewards") add("rewards");
        tapAt({300, 190});
        return true;
    }
    // Called again by goOn() while the attack button is there, so a victory is won strike by
    // strike, and a defeat is accepted only once isLost() says so. End::Again fights as
    // End::Victory does.
    void fight(End end) {
        Fighter fighter(*this);
        if (end == End::Retreat) return fighter.giveUp();
        if (end == End::Defeat) {
            fighter.fall();
            return fighter.isLost() ? fighter.acceptDefeat() : void();
        }
        fighter.openCards();
        fighter.strike();
    }
    // The scene's name alone isn't enough: a change may still run, or nothing may be there to
    // touch yet.
    bool isAtRest() {
        return game::MeridelSceneManager::getNowSceneName() == "TerminalScene" &&
               !game::MeridelSceneManager::isBusy() &&
               (canTouch("TitleInfo/backBtnBgSprite") || canTouch("QuestBoardListViewObject"));
    }
    // The condition itself plays: each look at it calls goOn(). Every move, and each look outside
    // a quiet hub, sets the end three seconds ahead, so something done at 10.0 allows an end after
    // 13.0, and a window closed at 12.5 shifts that to 15.5. With `until` it stops as soon as so
    // many steps are counted, before another tap.
    void playOn(End end, int32_t until = INT32_MAX) {
        double rest = world().clock.realTime + 3;
        auto isOver = [&] {
            if (steps >= until) return true;
            bool moves = goOn(end) || !isAtRest();
            if (moves) rest = world().clock.realTime + 3;
            return !moves && world().clock.realTime > rest;
        };
        waitUntil(isOver, "the end of the quest", Line::current(), 200);
    }
    void prepareFor(const Way& chosen) {
        auto before = chosen.wonBefore();
        if (!before.empty())
            become([&](server::Player& player) {
                strengthen(player);
                haveWon(player, before);
            });
    }
    // Turns a page only while the words are missing, so they are still on the screen when this
    // returns and a choice among them can be tapped.
    void readTo(const std::string& words) { // page by page
        auto isThere = [&] {
            bool isSeen = sees(words);
            if (!isSeen) tapIfOpen("messageManager/touchPress");
            return isSeen;
        };
        waitUntil(isThere, words, Line::current(), 60);
    }
    // Finds the way from the quest's number. 1000001 / 10000 is chapter 100, whose board is there
    // at once and whose place is 1000001 - 990000 = 10001; 1050006 is chapter 105, behind board
    // 52, and lies at 10521 on the second map; 5100003 is chapter 510, with board 51 behind 52 and
    // place 5102.
    void begin(int32_t quest) {
        Hub hub(*this);
        auto chapter = quest / 10000;
        bool isEast = quest >= 1050005 && quest <= 1050007;
        if (chapter != 100) hub.chooseBoard(52);
        hub.chooseBoard(chapter == 510 ? 51 : chapter);
        auto otherMap = [&] {
            auto buttons = all("MapButtonPrefab");
            return buttons.size() > 1 ? buttons[1] : nullptr;
        };
        if (isEast) tap(otherMap, "the button of the other shore");
        hub.choosePlace(chapter == 100     ? quest - 990000
                        : quest == 5100003 ? 5102
                        : chapter == 510   ? 5101
                        : isEast           ? 10521
                                           : 10511);
        // Cleared only here, so the way through the boards and the map isn't counted, while all
        // that chooseQuest() sets off is.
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
    bool isAgain = false;
    std::string last;
};

struct EachWay : Chain, testing::WithParamInterface<Way> {};
TEST_P(EachWay, IsTold) {
    auto& chosen = GetParam();
    enterHub();
    prepareFor(chosen);
    auto points = [] { return game::UserGameMaster::getSelfUserGame()->getAct(); };
    auto owned = points();
    begin(chosen.quest);
    playOn(chosen.end);
    EXPECT_EQ(way, chosen.steps);
    if (chosen.paid >= 0) EXPECT_EQ(owned - points(), chosen.paid);
    EXPECT_EQ(wins(chosen.quest), chosen.won);
    auto map = world().find<game::ScrTerminalMap>();
    if (map && map->isReady()) // no place is open, so it leads to the hub
        EXPECT_EQ(find("backBtnSprite")->get<Sprite>()->spriteName(), "img_return_terminal");
    returnToHub();
}
INSTANTIATE_TEST_SUITE_P(Quest, EachWay, testing::ValuesIn(ways()), [](auto& info) { return info.param.name; });

// A game that ends at any step goes on there: in the end the quest is won once, and everything came.
struct EachStep : Chain, testing::WithParamInterface<std::pair<int32_t, int32_t>> {};
TEST_P(EachStep, IsFollowedByTheNextAfterARestart) {
    auto [quest, step] = GetParam();
    // `chosen` refers into this vector, so it has to stay alive through the test.
    auto all = ways();
    auto& chosen = *std::ranges::find(all, quest, &Way::quest);
    enterHub();
    prepareFor(chosen);
    begin(quest);
    playOn(End::Victory, step);
    // `way` isn't emptied by the restart, so steps from before it count too; `before` marks where
    // they end in the message.
    auto before = way;
    restart();
    game::PlayerState::beginAnew(); // as in a new process
    playOn(End::Victory);
    EXPECT_EQ(wins(quest), 1) << way;
    std::istringstream steps(chosen.steps);
    // Only the presence of each step is asked, not its order or number, as a quest taken up again
    // may tell something twice.
    for (std::string told; std::getline(steps >> std::ws, told, ',');)
        EXPECT_NE(way.find(told), way.npos) << told << " never came: " << before << " |" << way.substr(before.size());
    returnToHub();
}
static std::vector<std::pair<int32_t, int32_t>> stepsOf() {
    std::vector<std::pair<int32_t, int32_t>> all;
    for (int32_t step : {3, 5, 6, 7, 8, 9, 10, 11, 12, 13})
        all.emplace_back(1050004, step); // 4: nobody knows whether it began
    for (int32_t step = 4; step <= 15; ++step) all.emplace_back(1050005, step);
    for (auto told : {std::pair(1050001, 5), {1050003, 5}, {5100001, 3}}) all.push_back(told); // reported, not answered
    return all;
}
INSTANTIATE_TEST_SUITE_P(Closed, EachStep, testing::ValuesIn(stepsOf()), [](auto& info) {
    return std::to_string(info.param.first) + "_" + std::to_string(info.param.second);
});

TEST_F(Chain, TheFirstChapterIsToldInOrderAndOnce) {
    constexpr int64_t Brightest = 48;
    enterHub();
    become([](server::Player& player) {
        strengthen(player);
        brightenLamp(player, Brightest);
    });
    std::string told;
    // 1000004 comes twice, and any story told again on its second play would show in the
    // comparison, which asks for each one once and in order.
    for (int32_t quest : {1000001, 1000002, 1000003, 1000004, 1000004, 1000005, 1000006, 1000007}) {
        begin(quest);
        playOn(End::Victory);
        returnToHub();
        std::istringstream steps(way);
        // Splitting at blanks leaves the comma on a step, so only its first ten characters are
        // taken: `0100000110,` gives 0100000110. The look for 01 drops the steps that aren't
        // stories of this chapter.
        for (std::string step; steps >> step;)
            if (step.starts_with("01")) told += step.substr(0, 10) + " ";
    }
    EXPECT_EQ(told,
              "0100000110 0100000111 0100000210 0100000211 0100000310 0100000311 0100000410 0100000420 0100000421 "
              "0100000510 0100000511 0100000610 0100000611 0100000710 0100000711 ");
}

// What he decided before the battle is known after it.
TEST_F(Chain, ADecisionIsRemembered) {
    enterHub();
    become([](server::Player& player) {
        strengthen(player);
        haveWon(player, {1000001});
    });
    begin(1000002);
    // Goes by hand from here, since goOn() would skip the story or take the first row open, and
    // the choice is what counts.
    Hub(*this).chooseSupport();
    tap("partyStartButton");
    readTo("悄悄靠近");
    tap("悄悄靠近");
    readTo("喀嚓");
    skipStory();
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    fighter.readResults();
    readTo("留下一隻手套");
}

// What he answers after a battle reaches the server, before the hub is there.
TEST_F(Chain, AnAnswerAfterTheBattleCounts) {
    constexpr int32_t Quest = 1050002;
    enterHub();
    become([](server::Player& player) { haveWon(player, {1050001}); });
    begin(Quest);
    readTo("對岸的蘆葦在動");
    skipStory();
    Hub(*this).chooseSupport();
    tap("partyStartButton");
    Fighter fighter(*this);
    while (fighter.strikes()) {
    }
    fighter.readResults();
    readTo("替它留一盞燈");
    tap("替它留一盞燈");
    readTo("天亮時");
    // The answer is given, so the rest can be played as usual; the log then has to show the
    // request for the route ahead of the hub.
    playOn(End::Victory);
    EXPECT_TRUE(way.ends_with("0105000211, route, hub, rewards")) << way;
    EXPECT_TRUE(server.look(
        [](server::World& world) { return bool(world.players().front()->find("userQuestRoute", {Quest, 2})); }));
}
}
