/*
 * Checks how a list's sort and filter settings are stored, read back, copied and deleted, how the
 * bonus button moves through its choices, which rows the filters pass and what text each kind has.
 * Every test runs on a fixture that empties the shared preferences before and after it, and the
 * tests that need master data fill small tables first. Settings travel through the preferences
 * under keys that end in the list's name, so a second object with the same name sees what the
 * first one saved. Many expectations are strings of filter or kind numbers, so renumbering an enum
 * breaks them.
 */
#include "engine/device/preferences.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/function_category.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_campaign.h"
#include "game/masterdata/tables/event/event_filter.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/masterdata/test_tables.h"
#include "game/ui/list/list_view_manager.h"
#include <gtest/gtest.h>

using namespace game;
using Filter = ListViewSort::FilterKind;
using Present = ListViewSort::PresentBoxFilterKind;
using Sort = ListViewSort::SortKind;
using Bonus = ListViewSort::BonusFilterKind;
using Ids = List<int32_t>;

// The preferences outlive a single test, so they are cleared at both ends: a value left by one
// test would otherwise be loaded as a setting by the next.
struct ListSorts : testing::Test {
    ListSorts() {
        Preferences::plain().removeAll();
        LocalizationManager::Initialize();
    }
    ~ListSorts() override { Preferences::plain().removeAll(); }
    Preferences& stored = Preferences::plain();
    TestTables tables;
    // Gives the numbers of the filters that are on, in rising order and each followed by a space,
    // so "0 40 49 " means three filters. The space at the end belongs to the expected strings.
    static std::string filtersOf(const ListViewSort& sort) {
        std::string on;
        for (int32_t i = 0; i < int32_t(Filter::SUM); ++i) {
            if (sort.GetFilter(Filter(i))) on += std::to_string(i) + " ";
        }
        return on;
    }
};

// The steps build on each other: save, load into a second object, change the master data, copy
// back from a menu, and delete last.
TEST_F(ListSorts, ComeBackAsTheyWereLeft) {
    tables.fill<FunctionCategoryMaster>(R"([{"id":12,"name":"a"},{"id":15,"name":"b"}])");
    ListViewSort sort("Party", Sort::LEVEL, false);
    sort.Save(); // never loaded: nothing is written
    EXPECT_FALSE(stored.has("SortKind-Party"));
    sort.Load();
    // With nothing stored, filters 40 and 41 are on. BONUS_INDIVIDUAL is 41, which is why 41 is
    // missing from the list read back further down.
    EXPECT_EQ(filtersOf(sort), "40 41 ");
    EXPECT_TRUE(sort.CheckFilterDefaultAll());

    sort.SetKind(Sort::ATK);
    sort.SetAscendingOrder(true);
    sort.SetFilter(Filter::CLASS_1_13, true);
    sort.SetFilter(Filter::COLLECTION_ENCOUNT, true);
    sort.SetFilter(Filter::BONUS_INDIVIDUAL, false);
    sort.SetFilter(Present::OTHER, true);
    sort.SetSvtEquipEffectFilter(15, true);
    sort.SetSvtEquipEffectFilter(99, true); // the master data know none
    sort.SetSmartSort(true);
    sort.SetChoiceSort(true);
    sort.SetFilter2Kind(2);
    sort.Save();
    // The table's ids are all written, 12 as 0 because it is off, while 99 leaves no trace because
    // the table has no such row.
    EXPECT_EQ(stored.getText("SvtEquipEffectFilterNew-Party"), R"({"12":0,"15":1})");

    // Built with LEVEL and descending order again, so the ATK and ascending order found below can
    // only have come from the store.
    ListViewSort again("Party", Sort::LEVEL, false);
    again.Load();
    EXPECT_EQ(again.Kind(), Sort::ATK);
    EXPECT_TRUE(again.IsAscendingOrder() && again.IsSmartSort() && again.IsChoiceSort());
    EXPECT_EQ(filtersOf(again), "0 40 49 ");
    EXPECT_TRUE(again.GetFilter(Present::OTHER));
    EXPECT_TRUE(again.GetSvtEquipEffectFilter(15));
    EXPECT_FALSE(again.GetSvtEquipEffectFilter(12) || again.GetSvtEquipEffectFilter(99));
    EXPECT_EQ(again.Filter2Kind(), 2);

    // New master data may come while the game runs.
    auto kept = ListViewSort::kept("Party", Sort::LEVEL, false);
    // The first kept call came before this table did. After the second, id 20 can be switched on,
    // and 15 is still on from what was saved.
    tables.fill<FunctionCategoryMaster>(R"([{"id":15,"name":"b"},{"id":20,"name":"c"}])");
    kept = ListViewSort::kept("Party", Sort::LEVEL, false);
    kept->SwitchSvtEquipEffectFilter(20);
    EXPECT_TRUE(kept->GetSvtEquipEffectFilter(15) && kept->GetSvtEquipEffectFilter(20));

    // A menu's copy brings back all but what belongs to the list itself.
    auto menu = make<ListViewSort>(again);
    // The copy starts with 0 here although its source holds 2. Set must therefore leave this value
    // alone, or the 2 expected below would be lost.
    EXPECT_EQ(menu->Filter2Kind(), 0);
    menu->SetAllNomalFilter(true);
    // Runs after everything was switched on, so CLASS_STATUS_UP ends off while COLLECTION_NOT_GET,
    // which is no class filter, stays on.
    menu->ClassFilterOFF();
    again.Set(*menu);
    EXPECT_EQ(again.Filter2Kind(), 2);
    EXPECT_FALSE(again.GetFilter(Filter::CLASS_STATUS_UP));
    EXPECT_TRUE(again.GetFilter(Filter::COLLECTION_NOT_GET));

    again.DeleteContinueData(); // two settings outlive it
    again.Load();
    // With its entry gone, the sort kind falls back to the LEVEL given to the constructor, not to
    // the ATK that was saved.
    EXPECT_EQ(again.Kind(), Sort::LEVEL);
    EXPECT_TRUE(again.IsChoiceSort() && again.GetFilter(Present::OTHER));
    EXPECT_FALSE(again.IsSmartSort());
}

TEST_F(ListSorts, ReadWhatOlderVersionsAndDamageLeft) {
    auto load = [&] {
        ListViewSort sort("Old", Sort::LEVEL, true);
        sort.Load();
        return filtersOf(sort);
    };
    // INT32_MIN has only bit 31 set, but widened to 64 bits with its sign it has bits 31 to 63.
    // The expected list is accordingly 31 to 49, without 40 and 41, the two that are on by
    // default.
    stored.setInt("SortFilter-Old", INT32_MIN);
    EXPECT_EQ(load(), "31 32 33 34 35 36 37 38 39 42 43 44 45 46 47 48 49 ");
    // Valid JSON of the wrong shape: a list where Save writes an object of ids. Together with the
    // "?" it must give the defaults, and not the bits put under SortFilter-Old above.
    stored.setText("SvtEquipEffectFilterNew-Old", R"(["no",{"object":1}])");
    stored.setText("SortFilterLongNew-Old", "?");
    EXPECT_EQ(load(), "40 41 ");

    stored.setInt("SmartSortOrder-PartyServant", 0);
    // Fills in only what has no entry: the stored 0 for PartyServant stays, while CombineServant10
    // gets 1.
    ListViewSort::SaveDefaultSmartSort();
    EXPECT_EQ(stored.getInt("SmartSortOrder-PartyServant"), 0);
    EXPECT_EQ(stored.getInt("SmartSortOrder-CombineServant10"), 1);
    ListViewSort::FirstLoginSave();
    EXPECT_EQ(stored.getInt("SmartSortOrder-Warehouse2"), 1);
}

TEST_F(ListSorts, TheBonusButtonStepsThroughWhatIsOnOffer) {
    tables.fill<EventMaster>(
        R"([{"id":7,"finishedAt":4000000000},{"id":8,"finishedAt":10},{"id":9,"finishedAt":4000000000}])");
    tables.fill<EventFilterMaster>(R"([{"eventId":21,"buttonText":"Fair"}])");
    tables.fill<ServantFilterMaster>(R"([{"id":1,"name":"Knights"},{"id":2},{"id":3}])");
    tables.fill<EventCampaignMaster>(R"([{"eventId":9,"target":27,"idx":1,"value":1500}])");
    // The campaigns pair up by position with the lists of servants below. Campaign 7 has an empty
    // list and 8 has ended, which leaves only 9 to be offered.
    const Ids events{21, 22}, filters{1, 2, 3}, campaigns{7, 8, 9}, finished{30};
    const List<Ids> servants{Ids{}, Ids{5}, Ids{5}}; // the first has no servants, the second is over

    // Both rounds expect the same steps, except that Warehouse2 has one more, 4:0, just before the
    // return to ALL.
    for (bool isWarehouse : {false, true}) {
        ListViewSort sort(isWarehouse ? "Warehouse2" : "Party", Sort::LEVEL, true);
        sort.ListViewKind(ListViewSort::ListKind::SERVANT_EQUIP);
        std::string steps;
        // The sort starts at ALL, so the test for ALL has to follow the first step. Each step is
        // noted as kind:id, as in 3:9 for campaign 9.
        do {
            sort.IncBonusKind2(events, filters, campaigns, servants, finished);
            steps += std::to_string(int32_t(sort.BonusKind2())) + ":" + std::to_string(sort.BonusKind2Id()) + " ";
        } while (sort.BonusKind2() != Bonus::ALL);
        EXPECT_EQ(steps, std::string("3:9 1:21 1:22 5:30 2:1 2:2 2:3 ") + (isWarehouse ? "4:0 " : "") + "0:0 ");

        steps.clear();
        do {
            // Here the events share a single step without an id, 1:0, while each servant filter
            // still has its own. Campaign 0 adds no step.
            sort.IncBonusKind(events, filters, 0, {});
            steps += std::to_string(int32_t(sort.BonusKind())) + ":" + std::to_string(sort.BonusKindId()) + " ";
        } while (sort.BonusKind() != Bonus::ALL);
        EXPECT_EQ(steps, std::string("1:0 2:1 2:2 2:3 ") + (isWarehouse ? "4:0 " : "") + "0:0 ");

        auto next = [&](Bonus kind, const Ids& offered) {
            return sort.GetBonusKindIncKind(kind, offered, filters, 7, Ids{5});
        };
        EXPECT_EQ(next(Bonus::ALL, events), Bonus::CAMPAIGN);
        // With no events on offer, EVENT is passed over and SERVANT comes next.
        EXPECT_EQ(next(Bonus::CAMPAIGN, {}), Bonus::SERVANT);
        EXPECT_EQ(next(Bonus::SERVANT, events), Bonus::ALL);
        EXPECT_EQ(sort.GetBonusKindIncKind(Bonus::EVENT, events, {}, 7, {}),
                  isWarehouse ? Bonus::CLOSE_EVENT : Bonus::ALL);
    }

    ListViewSort sort(Sort::LEVEL, true);
    auto text = [&](Bonus kind, int32_t id) {
        return sort.GetBonusKind2Text(kind, id, events, filters, campaigns, servants, finished);
    };
    auto get = [](const char* key) { return game::text(key); };
    // Event 21 has a row with a button text and 22 has none, so 22 gets the general words. Filter
    // 3 has no name either, and its id becomes part of the key.
    EXPECT_EQ(text(Bonus::EVENT, 21), "Fair");
    EXPECT_EQ(text(Bonus::EVENT, 22), get("SERVANT_SORT_BONUS_KIND_ONLY"));
    EXPECT_EQ(text(Bonus::SERVANT, 1), "Knights");
    EXPECT_EQ(text(Bonus::SERVANT, 3), get("SERVANT_SORT_BONUS_KIND_EVENT_3"));
    EXPECT_EQ(text(Bonus::FINISH_EVENT, 30), get("SERVANT_SORT_BONUS_KIND_FINISH_EVENT"));
    // The campaign's 1500 is in thousandths and is shown as 1.5.
    EXPECT_EQ(text(Bonus::CAMPAIGN, 9), LocalizationManager::Format("SERVANT_SORT_BONUS_KIND_CAMPAIGN_EXP", 1.5f));
    EXPECT_EQ(text(Bonus::EVENT, 99), get("SERVANT_SORT_BONUS_KIND_ALL"));

    sort.SetBonusKind2(Bonus::EVENT);
    sort.SetBonusKind2Id(99); // no longer on offer
    // Id 99 is not among the events, so both the kind and the id go back to their zero state; a
    // kept id would name a choice that is gone.
    sort.AlignBonusKind2(events, filters, campaigns, servants, finished);
    EXPECT_EQ(sort.BonusKind2(), Bonus::ALL);
    EXPECT_EQ(sort.BonusKind2Id(), 0);
}

TEST_F(ListSorts, LetRowsThroughByTheirGroups) {
    ListViewSort sort(Sort::LEVEL, true);
    EXPECT_FALSE(sort.IsUnSelectedAllTargetFilters({}));
    EXPECT_TRUE(sort.IsUnSelectedAllTargetFilters({Filter::CLASS_1_13, Filter::CLASS_ETC}));
    sort.SetFilter(Filter::CLASS_1_13, true);
    sort.SetFilter(Filter::RARITY_SSRARE, true);
    sort.SetFilter(Filter::NP_SUPPORT, true);
    EXPECT_FALSE(sort.IsUnSelectedAllTargetFilters({Filter::CLASS_1_13, Filter::CLASS_ETC}));
    // Each entry is class, type and whether it passes. Classes 1 and 13 share the filter that is
    // on, and 2 has its own, which is off. Class 8 needs CLASS_ETC, also off, unless its type
    // exempts it, as 3 does; 1001 is exempt too.
    for (auto [classId, type, passes] :
         {std::tuple(1, 1, true), {13, 1, true}, {2, 1, false}, {8, 1, false}, {8, 3, true}, {1001, 1, true}}) {
        auto servant = make<ServantEntity>();
        servant->classId = classId;
        servant->type = type;
        EXPECT_EQ(sort.IsMatchClassFilter(servant), passes) << classId;
    }
    EXPECT_FALSE(sort.IsMatchClassFilter(nullptr));
    EXPECT_TRUE(sort.IsMatchRarityFilter(5) && sort.IsMatchNPEffectFilter(-1));
    // Rarity 4 is a valid one whose filter is off, while 6 is out of range.
    EXPECT_FALSE(sort.IsMatchRarityFilter(4) || sort.IsMatchRarityFilter(6) || sort.IsMatchNPEffectFilter(1));
}

TEST_F(ListSorts, EveryKindHasItsWords) {
    auto unknown = LocalizationManager::GetUnknownName();
    std::string nameless;
    auto check = [&](const std::string& text, const char* group, int32_t kind) {
        EXPECT_TRUE(text.find('_') == text.npos) << text; // a key without a text shows as the key
        if (text == unknown) nameless += group + std::to_string(kind) + " ";
    };
    // Each loop runs one past the last kind, to 26, 50 and 15, so the bounds check in textOf is
    // tried as well.
    for (int32_t i = 0; i <= 26; ++i) check(ListViewSort::GetSortKindText(Sort(i)), "s", i);
    for (int32_t i = 0; i <= 50; ++i) check(ListViewSort::GetFilterKindText(Filter(i)), "f", i);
    for (int32_t i = 0; i <= 15; ++i) check(ListViewSort::GetPresentBoxFilterKindText(Present(i)), "p", i);
    // These are the gaps in the tables plus the one number past each end. A kind that gets a text,
    // or loses it, changes this string.
    EXPECT_EQ(nameless, "s17 s18 s26 f13 f14 f15 f16 f17 f18 f19 f20 f40 f41 f50 p15 ");
}
