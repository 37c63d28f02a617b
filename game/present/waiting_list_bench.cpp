// What the lists of 1,000 missions and of 400 presents cost: opened, and scrolled.
//   build/waiting_list_bench
// Times are those of the main thread, without the time inside OpenGL's own calls. Opened in 10 ms and a frame of 1 ms
// while it scrolls are what they must keep. To open the missions is also to count whose rewards wait, for the tabs.
#include "game/common/base_mono_behaviour.h"
#include "game/common/signed_in.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_mission_condition.h"
#include "game/mission/master_mission_component.h"
#include "game/present/user_present_box_window.h"
#include "game/ui/list/bench_list.h"
#include "game/userdata/test_player.h"

using namespace game;

namespace {
constexpr int32_t Missions = 1000, Presents = 400, Set = 100001;

// make gets 1 to count, not 0 to count - 1, so its number can serve as an id at once. A count of 0
// gives "[]".
template<class Make> std::string rows(int32_t count, Make make) {
    std::string all = "[";
    for (int32_t i = 1; i <= count; ++i) all += (i > 1 ? "," : "") + make(i);
    return all + "]";
}
template<class Table> void fill(const std::string& rows) {
    table<Table>().Replaced(json::parse(rows));
    table<Table>().OnRevisionAction();
}
// A player for whom all that waits, with the window of missions or of presents before him.
struct Waiting {
    // window and player are members, so both exist before this body runs and adds the player's
    // rows. The sample tables are loaded first; the two mission tables then get rows of their own
    // in their place.
    Waiting() {
        bench::loadSampleTables();
        fill<EventMissionMaster>(rows(Missions, [](int32_t i) {
            return formatText(R"({"id":{0},"missionTargetId":{1},"type":2,"dispNo":{0},"rewardType":1,"giftId":201,)"
                              R"("startedAt":0,"endedAt":4000000000,"closedAt":4000000000,"priority":{0}})",
                              i, Set);
        }));
        // Two rows for each mission: (i + 1) / 2 gives mission 1 for rows 1 and 2, and mission
        // 1000 for rows 1999 and 2000. Odd rows have progress type 2 and a target of 0; even rows
        // have type 4 and targets that go round 2, 1, 0.
        fill<EventMissionConditionMaster>(rows(2 * Missions, [](int32_t i) { // what opens each, and what it wants
            return formatText(R"({"id":{0},"missionId":{1},"missionTargetId":{2},"missionProgressType":{3},)"
                              R"("condGroup":1,"condType":1,"targetIds":[1000001],"targetNum":{4},)"
                              R"("conditionMessage":"通關任意關卡"})",
                              i, (i + 1) / 2, Set, i % 2 ? 2 : 4, i % 2 ? 0 : i % 3);
        }));
        // The progress types go round 4, 5, 3, so the missions are spread over three states rather
        // than all sharing one.
        TestPlayer::rows("\"userEventMission\":" + rows(Missions, [](int32_t i) {
                             return formatText(
                                 R"({"userId":100,"missionId":{0},"missionTargetId":{1},"missionProgressType":{2}})", i,
                                 Set, 3 + i % 3);
                         }));
        // Each fourth present has giftType 1, 100 of the 400; the others share the objects 201 to
        // 203. createdAt falls as the id rises, so present 1 is the newest and present 400 the
        // oldest.
        TestPlayer::rows("\"userPresentBox\":" + rows(Presents, [](int32_t i) {
                             return formatText(
                                 R"({"presentId":{0},"receiveUserId":100,"giftType":{1},"objectId":{2},"num":{0},)"
                                 R"("message":"開始旅途的禮物","createdAt":{3}})",
                                 i, i % 4 ? 2 : 1, i % 4 ? 201 + i % 3 : 100100, serverTime() - i);
                         }));
    }
    // The object is made without a parent and switched on before its component is fetched. The
    // path must lead to something, as the result is used untested.
    template<class T> T& open(const char* path) {
        auto& object = *BaseMonoBehaviour::createObject(path, nullptr);
        object.isActive(true);
        return object.ensure<T>();
    }
    bench::OpenWindow window;
    TestPlayer player;
};
template<class Step> void measure(benchmark::State& state, ListViewManager& list, Step step) {
    // What the caller did to prepare lies before the measured frames. The counter of rows shows
    // that the list was filled: a time for 0 rows would say nothing.
    bench::settle();
    bench::measureFrames(state, step);
    state.counters["rows"] = double(list.ItemSum());
}
void openMissions(MasterMissionListViewManager& list) {
    auto missions = table<EventMissionMaster>().getWeeklyMasterMissionList(Set);
    list.CreateList(missions, MasterMissionListViewManager::Tab::WEEKLY);
    // Nobody uses the status, so without DoNotOptimize the compiler might drop the work that is to
    // be measured.
    for (auto& mission : missions) benchmark::DoNotOptimize(MissionInfoMaker::GetProgStatus(*mission));
}
}

static void OpenMissions(benchmark::State& state) {
    Waiting waiting;
    auto& list = *waiting.open<MasterMissionComponent>("CommonUI/MasterMission").missionListViewManager;
    // Opened once beforehand, so the frames measure opening again and not what only the first time
    // costs.
    openMissions(list);
    measure(state, list, [&](int32_t) { openMissions(list); });
}
static void ScrollMissions(benchmark::State& state) {
    Waiting waiting;
    auto& list = *waiting.open<MasterMissionComponent>("CommonUI/MasterMission").missionListViewManager;
    openMissions(list);
    measure(state, list, [&](int32_t frame) { bench::flick(list, frame); });
}
static void OpenPresents(benchmark::State& state) {
    Waiting waiting;
    auto& list = *waiting.open<UserPresentBoxWindow>("CommonUI/PresentBox").userPresentListViewManager;
    // CreateList sorts, and Init fetches what it sorts by.
    list.Init();
    // The query for the presents is inside the step, so its cost counts as part of opening.
    auto open = [&](int32_t) { list.CreateList(table<UserPresentBoxMaster>().getVaildList(userId())); };
    open(0);
    measure(state, list, open);
}
static void ScrollPresents(benchmark::State& state) {
    Waiting waiting;
    auto& list = *waiting.open<UserPresentBoxWindow>("CommonUI/PresentBox").userPresentListViewManager;
    list.Init();
    // Made once, outside the step: the frames hold only the scrolling.
    list.CreateList(table<UserPresentBoxMaster>().getVaildList(userId()));
    measure(state, list, [&](int32_t frame) { bench::flick(list, frame); });
}
// With UseManualTime the library reports the time that the measuring code hands over for each
// iteration, not the one it takes itself. The fixed iterations keep runs comparable.
BENCHMARK(OpenMissions)->UseManualTime()->Iterations(50)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollMissions)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenPresents)->UseManualTime()->Iterations(50)->Unit(benchmark::kMillisecond);
BENCHMARK(ScrollPresents)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMillisecond);
