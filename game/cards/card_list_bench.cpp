// What a list of 2,000 own cards costs: opened, sorted by each kind, and scrolled.
//   build/card_list_bench
// Times are those of the main thread, without the time inside OpenGL's own calls. Opened in 10 ms, sorted in 5, and a
// frame of 1 ms while it scrolls are what it must keep.
#include "engine/scene/scenes.h"
#include "game/cards/chara_graph_list_menu.h"
#include "game/combine/check_combine_enalble_control.h"
#include "game/combine/combine_servant_list_menu.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/ui/list/bench_list.h"
#include "game/userdata/test_player.h"

using namespace game;
using CardKind = ServantListViewManager::Kind;
using Sort = ListViewSort::SortKind;

namespace {
// A player with 2,000 servants and 2,000 pieces of equipment, in front of their list.
struct OpenList {
    // The order matters: the tables must be loaded before kinds are picked from them, and the
    // player's rows must be in place before the scene opens and the list is built from them.
    OpenList() {
        bench::loadSampleTables();
        ImageLimitCount::Initialize();
        std::vector<int32_t> servants, equips;
        for (auto& row : table<ServantMaster>().getEntitys()) {
            if (row->IsOrganization()) servants.push_back(row->id);
            if (row->IsServantEquip()) equips.push_back(row->id);
        }
        std::string rows = "\"userSvt\":[";
        // Ids 1 to 2000 are servants, 2001 to 4000 equipment. All values follow from i, so each
        // run gets the same cards: i = 61 gives id 62, limitCount 1, level 2 and 2257 hp. Both
        // lists of kinds need at least one entry, as their size is the divisor.
        for (int32_t i = 0; i < 4000; ++i) {
            auto& kinds = i < 2000 ? servants : equips;
            rows += formatText(R"({"id":{0},"userId":100,"svtId":{1},"limitCount":{2},"lv":{3},"hp":{4},"atk":{3}})",
                               i + 1, kinds[size_t(i * 7) % kinds.size()], i % 4, i % 60 + 1, i * 37 % 9000) +
                    (i < 3999 ? "," : "]");
        }
        rows += ",\"userItem\":["; // he could strengthen any of them
        for (auto& item : table<ItemMaster>().getEntitys())
            rows += formatText(R"({"userId":100,"itemId":{0},"num":999},)", item->id);
        // Turns the comma after the last item into the closing bracket, so the item table must not
        // be empty.
        rows.back() = ']';
        player.rows(rows + R"(,"userGame":[{"userId":100,"qp":900000000}])");
        auto menu = Scenes::open("ServantListScene")->getBelow<CharaGraphListMenu>();
        menu->gameObject().isActive(true);
        list = menu->servantListViewManager;
        list->CreateList(CardKind::SERVANT, nullptr);
        // Lets the first opening finish here, outside the measured frames.
        bench::settle();
    }
    // Members are made in this order before the constructor's body runs, so the window is there
    // when the scene opens, and it is the last to go.
    bench::OpenWindow window;
    TestPlayer player;
    ServantListViewManager* list = nullptr;
};
using ListType = CombineServantListViewItem::Type;
// Id 1 is the first of the generated servants, so the base is a servant for each type of list.
CombineServantListViewManager::Wish wish(ListType type) {
    return {.type = type, .base = table<UserServantMaster>().getEntityFromId(1)};
}
template<class Step> void measure(benchmark::State& state, OpenList& screen, Step step) {
    bench::measureFrames(state, step);
    // Read after the last frame, so it tells the length the steps left the list with.
    state.counters["rows"] = double(screen.list->ItemSum());
}
template<class Step> void measure(benchmark::State& state, Step step) {
    OpenList screen;
    measure(state, screen, [&](int32_t frame) { step(*screen.list, frame); });
}
template<class Step> void measureMaterial(benchmark::State& state, Step step) {
    OpenList screen;
    auto& scene = screen.list->gameObject().root();
    // The menu of own cards is switched off so that its drawing doesn't add to the cost of the
    // material list.
    scene.getBelow<CharaGraphListMenu>()->gameObject().isActive(false);
    auto& menu = *BaseMonoBehaviour::createObject("Combine/ServantList", &scene)->get<CombineServantListMenu>();
    // A first opening before the measuring gives the sort and pick steps a filled list to work on.
    menu.Open(wish(ListType::MATERIAL));
    bench::settle();
    measure(state, screen, [&](int32_t frame) { step(menu, frame); });
}
}

// The numbers in the menu of the strengthening scene: how many could grow now, in each way.
static void CountGrowable(benchmark::State& state) {
    OpenList screen;
    measure(state, screen, [](int32_t) { benchmark::DoNotOptimize(CheckCombineEnalbleControl().count()); });
}
static void Open(benchmark::State& state) {
    // Each frame builds the whole list again; the kind is the number given with Arg() below.
    measure(state, [&](auto& list, int32_t) { list.CreateList(CardKind(state.range(0)), nullptr); });
}
static void SortBy(benchmark::State& state) {
    measure(state, [&](auto& list, int32_t) {
        // The kind is set ahead of the sorting in the same frame, so the first frame already sorts
        // by the one that is measured.
        ListViewSort::kept("Servant1", Sort::LEVEL, false)->SetKind(Sort(state.range(0)));
        list.sortAgain();
    });
}
static void Scroll(benchmark::State& state) {
    measure(state, [](auto& list, int32_t frame) { bench::flick(list, frame); });
}
// The same for material, of which many are picked.
static void OpenMaterial(benchmark::State& state) {
    measureMaterial(state, [&](auto& menu, int32_t) { menu.Open(wish(ListType(state.range(0)))); });
}
static void SortMaterial(benchmark::State& state) {
    measureMaterial(state, [&](auto& menu, int32_t) { menu.combineSvtManager->sortAgain(); });
}
static void PickMaterial(benchmark::State& state) { // as when the finger comes to another card
    measureMaterial(state, [&](auto& menu, int32_t frame) {
        auto& list = *menu.combineSvtManager;
        // The remainder wraps round at the end of the list, so any frame number finds a row. A
        // picked row may be tapped again to give it back, while another needs room; a frame whose
        // row is refused still counts in the times.
        auto row = list.GetItem(frame % list.ItemSum()).template as<CardListViewItem>();
        if (!row->IsCanNotSelect() && (row->IsSelect() || list.IsSelectEnable(*row))) list.SelectItem(*row);
    });
}
// With manual time the library takes the time reported for each iteration instead of reading its
// own clock. The fixed number of iterations keeps it from choosing one itself.
BENCHMARK(CountGrowable)->UseManualTime()->Iterations(50)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenMaterial)
    ->Arg(int(ListType::BASE))
    ->Arg(int(ListType::MATERIAL))
    ->Arg(int(ListType::SKILL_BASE))
    ->Arg(int(ListType::NP_BASE))
    ->UseManualTime()
    ->Iterations(50)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(SortMaterial)->UseManualTime()->Iterations(50)->Unit(benchmark::kMillisecond);
BENCHMARK(PickMaterial)->UseManualTime()->Iterations(500)->Unit(benchmark::kMillisecond);

BENCHMARK(Open)
    ->Arg(int(CardKind::SERVANT))
    ->Arg(int(CardKind::SERVANT_EQUIP))
    ->UseManualTime()
    ->Iterations(50)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(SortBy)
    ->Arg(int(Sort::LEVEL))
    ->Arg(int(Sort::NP_LEVEL))
    ->Arg(int(Sort::FRIENDSHIP))
    ->Arg(int(Sort::AMOUNT))
    ->Arg(int(Sort::HP_ADJUST))
    ->UseManualTime()
    ->Iterations(50)
    ->Unit(benchmark::kMillisecond);
BENCHMARK(Scroll)->UseManualTime()->Iterations(2000)->Unit(benchmark::kMillisecond);
