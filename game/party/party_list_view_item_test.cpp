/*
 * Checks how a party row judges, costs, changes and stores its members. The fixture fills small
 * tables with servants, equipment and four quest restrictions, and GoogleTest builds it anew for
 * each of its tests. A test describes a party as a list of servant ids; deck() turns that into a
 * stored deck and party() into a row, judged with whatever `quest` holds at that moment. Several
 * tests then write further table rows to change what the row or its quest finds. The last test
 * needs no tables and asks the shared utility instead.
 */
#include "engine/core/world.h"
#include "engine/device/preferences.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/party/party_list_view_indicator.h"
#include "game/party/party_list_view_item.h"
#include "game/party/party_organization_utility.h"
#include "game/party/party_servant_list_view_item.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

using namespace game;
using Condition = PartyListViewItem::DeckCondition;
using Menu = PartyListViewItem::MenuKind;

// Servants 1 to 6 of six kinds that cost 10 each, 7 is another copy of the first. Equipment 11 costs 3.
struct PartyRows : testing::Test {
    // Declared before `quest`, so that the player's tables are there before anything that may be
    // read from them and go after it.
    TestPlayer player;
    PartyListViewItem::Quest quest;
    PartyRows() {
        std::string kinds, stages, owned;
        for (int32_t n = 1; n <= 7; ++n) {
            auto svtId = std::to_string(n == 7 ? 500 : 499 + n);
            // Servant 7 shares kind 500 with servant 1, so its kind and stage are not written a
            // second time; only its own copy in `owned` is.
            if (n < 7) {
                kinds +=
                    R"({"id":)" + svtId + R"(,"baseSvtId":)" + svtId + R"(,"type":1,"cost":10,"cardIds":[1,1,2,3,3]},)";
                stages += R"({"svtId":)" + svtId + R"(,"limitCount":0,"rarity":3,"lvMax":50},)";
            }
            owned += R"({"id":)" + std::to_string(n) + R"(,"userId":100,"svtId":)" + svtId + R"(,"lv":10,"hp":100},)";
        }
        // The three built strings end in a comma, so a literal row has to follow each of them.
        // Quest n carries restriction n: a cost of at most 40, each servant once, servant kind 503
        // in the front line (servant 4, as 499 + 4 = 503), and a party of two.
        player.rows(R"("mstSvt":[)" + kinds + R"({"id":600,"baseSvtId":600,"type":6,"cost":3}],"mstSvtLimit":[)" +
                    stages + R"({"svtId":600,"limitCount":0,"rarity":3,"lvMax":20}],"userSvt":[)" + owned +
                    R"({"id":11,"userId":100,"svtId":600,"hp":5}],
                    "mstRestriction":[{"id":1,"type":3,"name":"{0}","targetVals":[40]},{"id":2,"type":6,"name":"once"},
                                      {"id":3,"type":8,"name":"front","targetVals":[503]},{"id":4,"type":10,"targetVals":[2]}],
                    "mstQuestRestriction":[{"questId":1,"restrictionId":1},{"questId":2,"restrictionId":2},
                                           {"questId":3,"restrictionId":3},{"questId":4,"restrictionId":4}],
                    "mstQuestPhase":[{"questId":1,"phase":1},{"questId":2,"phase":1},{"questId":3,"phase":1},
                                     {"questId":4,"phase":1}])");
        ImageLimitCount::Initialize();
    }
    // Who stands where, 0 for nobody, -1 for the support.
    static UserDeckEntity deck(const std::vector<int64_t>& members, int64_t equip = 0) {
        // The number of members may be smaller than six; the loop leaves the places behind them as
        // DeckServant made them.
        UserDeckEntity deck(100, 30, 1, 5);
        deck.deckInfo = make<DeckServant>(6, 5);
        for (size_t i = 0; i < members.size(); ++i) {
            auto& place = *deck.deckInfo->svts[i];
            // The support is marked by the flag alone and gets the id 0, as an empty place does,
            // so the flag has to be read first to tell them apart.
            place.isFollowerSvt = members[i] < 0;
            place.userSvtId = std::max<int64_t>(members[i], 0);
            if (i == 0) place.userSvtEquipIds = {equip};
        }
        return deck;
    }
    Ref<PartyListViewItem> party(const std::vector<int64_t>& members, int64_t equip = 0, int32_t maxCost = 100) {
        return PartyListViewItem::ofDeck(Menu::QUEST_START, 0, maxCost, deck(members, equip), quest);
    }
    // Rows made earlier keep the restriction that they were built with, so this comes before
    // party().
    void prepare(int32_t questId) { quest.restriction = make<QuestRestrictionInfo>(0, questId, 1); }
    // Looks the servant up at the time of the call and offers it for place `num` of this party. No
    // restriction is handed over here.
    static Ref<PartyServantListViewItem> picked(int64_t userSvtId, const PartyListViewItem& party, int32_t num) {
        auto servant = table<UserServantMaster>().getEntityFromId(userSvtId);
        return make<PartyServantListViewItem>(0, servant, party, num, false, nullptr);
    }
};

// The support costs nothing: {1, 2, -1, 3} has three own servants and costs 30, which fits a limit
// of 30 but not 29. In the fourth case servant 2 stands in place 3, behind the front line, so the
// leader counts as alone. For quest 1, four servants reach 40 exactly and a fifth makes 50.
TEST_F(PartyRows, TellWhyTheyCannotStart) {
    struct {
        std::vector<int64_t> members;
        int32_t maxCost, questId;
        Condition expected;
    } cases[] = {
        {{1, 2, -1, 3}, 30, 0, Condition::OK},
        {{1, 2, -1, 3}, 29, 0, Condition::COST_OVER},
        {{0, 0, -1}, 100, 0, Condition::EMPTY_DECK_MEMBER},
        {{1, 0, -1, 2}, 100, 0, Condition::LEADER_ONLY_DECK_MEMBER},
        {{0, 1, 0, -1}, 100, 0, Condition::SHORTAGE_DECK_MEMBER},
        {{1, 2, -1, 7}, 100, 0, Condition::SAME_SAERVANT},
        {{1, 2, -1, 3, 4}, 100, 1, Condition::OK},
        {{1, 2, -1, 3, 4, 5}, 100, 1, Condition::RESTICTION_COST_OVER},
        {{1, 2, -1, 4}, 100, 3, Condition::RESTICTION_FIXED_MY_SERVANT_POSITION}, // the fixed one waits behind
        {{1, 4, -1, 2}, 100, 3, Condition::OK},
    };
    for (auto& each : cases) {
        // Cleared in each round, so that a case with quest 0 is judged without a restriction
        // wherever it stands in the table.
        quest.restriction = nullptr;
        if (each.questId) prepare(each.questId);
        // The casts let a failure print plain numbers, and the pointer difference gives the
        // position of the case in the table.
        EXPECT_EQ(int32_t(party(each.members, 0, each.maxCost)->GetStartDeckCondition()), int32_t(each.expected))
            << "case " << &each - cases;
    }
}

TEST_F(PartyRows, CostFollowsMembersAndEquipment) {
    // Three servants at 10 and the equipment at 3 make 33; the leader's 100 hp and the equipment's
    // 5 make 105.
    auto row = party({1, 2, -1, 3}, 11);
    EXPECT_EQ(row->Cost(), 33);
    EXPECT_EQ(row->GetMember(0)->MargeHp(), 105);
    // Cards are counted by kind: 1, 1, 2, 3, 3 holds two of the first, one of the second and two
    // of the third.
    EXPECT_EQ(row->GetMember(0)->GetCommandCardList(), (List<int32_t>{2, 1, 2}));
    row->SetEquip(1, 11); // taken from the first
    EXPECT_EQ(row->GetWeareMember(11), 1);
    // Id 0 stands for no equipment, so the places without any must not be found as its wearers.
    EXPECT_EQ(row->GetWeareMember(0), -1);
    EXPECT_EQ(row->Cost(), 33);

    // From here the copy is changed step by step, while `row` has to keep its 33; that is checked
    // again below.
    auto copy = row->Clone();
    EXPECT_TRUE(copy->CompMember(*row));
    // Servant 5 takes the place of servant 2 at the same cost of 10, so the total stays while the
    // members differ.
    copy->SetMember(1, *picked(5, *copy, 1));
    EXPECT_EQ(copy->GetMember(1)->EquipUserSvtId(), 11); // stays with the place
    EXPECT_EQ(copy->Cost(), 33);
    EXPECT_FALSE(copy->CompMember(*row));
    // Swapping, unlike SetMember(), carries the equipment along with the servant: 11 goes from
    // place 1 to place 2 and the support comes to place 1.
    copy->SwapMember(1, 2);
    EXPECT_TRUE(copy->GetMember(1)->IsFollower());
    EXPECT_EQ(copy->GetMember(2)->EquipUserSvtId(), 11);
    // The leader gave up his equipment before, so only his own 10 leave the total: 33 - 10 = 23.
    copy->ClearMember(0);
    EXPECT_EQ(copy->Cost(), 23);
    copy->ClearMember();
    EXPECT_TRUE(copy->IsDeckEmpty() && copy->GetMember(1)->IsFollower());
    EXPECT_EQ(copy->Cost(), 0);
    EXPECT_EQ(row->Cost(), 33);
    // Equipment 11 is now on place 1 and goes with that servant, which leaves the leader's bare
    // 10.
    row->LeaderOnly();
    EXPECT_EQ(row->Cost(), 10);
    EXPECT_TRUE(row->GetMember(2)->IsFollower());
}

// Equipment that deepens a bond does so in every quest, not in an event's alone.
TEST_F(PartyRows, TellWhatTheirEquipmentAddsToBonds) {
    // The bonus is found along a chain: equipment kind 600 has skill 9, its level 1 has function
    // 9, and that function asks for trait 7, which the quest's phase has. `quest.setupInfo` stays
    // unset, so no event takes part.
    player.rows(R"("userSvt":[{"id":1,"userId":100,"svtId":500},{"id":11,"userId":100,"svtId":600,"skillLv1":1}],
                   "mstSvtSkill":[{"svtId":600,"num":1,"priority":1,"skillId":9}],
                   "mstSkill":[{"id":9,"name":"knots"}],
                   "mstSkillLv":[{"skillId":9,"lv":1,"funcId":[9],"svals":["[2,50,0]"]}],
                   "mstQuestPhase":[{"questId":1,"phase":1,"individuality":[7]}],
                   "mstFunc":[{"id":9,"questTvals":[7],"funcType":)" +
                std::to_string(int32_t(FuncList::TYPE::SERVANT_FRIENDSHIP_UP)) + "}]");
    prepare(1);
    EXPECT_EQ(party({1}, 11)->GetTotalEventPointInfo().size(), 1u);
    EXPECT_EQ(party({1})->GetTotalEventPointInfo().size(), 0u);
}

// The source gives the members and their equipment, the target its number and name. Index 2
// becomes deck number 3, as stored numbers count from 1.
TEST_F(PartyRows, AreStoredAsTheyStand) {
    auto source = party({1, -1, 2}, 11);
    auto target = PartyListViewItem::ofDeck(Menu::SELECT_PARTY, 2, 100, deck({3}), quest);
    target->SetDeckName("third");
    auto stored = target->GetUserDeck(source.get());
    EXPECT_EQ(stored->deckNo, 3);
    EXPECT_EQ(stored->name, "third");
    auto& places = stored->deckInfo->svts;
    EXPECT_EQ(places[0]->userSvtId, 1);
    EXPECT_EQ(places[0]->userSvtEquipIds, List<int64_t>{11});
    EXPECT_TRUE(places[1]->isFollowerSvt);
    EXPECT_EQ(places[2]->userSvtId, 2);
}

// The limit of two includes the support. Of the stored 1, 2, 3 and support, the first servant
// stays, the support moves up from place 3 to place 1, and place 2 is barred. That differs from
// what was stored, hence `isModified`.
TEST_F(PartyRows, KeepToALimitedNumber) {
    prepare(4);
    UserEventDeckEntity stored(100, 9, 1, 5);
    stored.deckInfo = deck({1, 2, 3, -1}).deckInfo;
    bool isModified = false;
    auto row = PartyListViewItem::ofLimitedNumber(isModified, Menu::NUM_RESTRICTION_QUEST_START, 0, 100, stored, quest);
    EXPECT_TRUE(isModified);
    EXPECT_EQ(row->GetMember(0)->SvtId(), 500);
    EXPECT_TRUE(row->GetMember(1)->IsFollower());
    EXPECT_TRUE(row->GetMember(2)->IsServantNumRestriction());
    EXPECT_EQ(int32_t(row->GetDeckCondition()), int32_t(Condition::OK));
    // Without the leader one member is left of the two that the quest demands.
    row->ClearMember(0);
    EXPECT_EQ(int32_t(row->GetDeckCondition()), int32_t(Condition::RESTRICTION_SERVANT_NUM));
}

// The choice is made for place 0, whose servant 1 would leave. That is why servant 7, of the same
// kind, is no duplicate there.
TEST_F(PartyRows, KnowWhoMayBePicked) {
    prepare(2);
    auto row = party({1, 2, -1});
    struct {
        int64_t servant;
        bool isBase, isParty, isSame;
    } cases[] = {{1, true, true, false}, {2, false, true, false}, {3, false, false, false}, {7, false, false, false}};
    for (auto& each : cases) {
        auto pick = picked(each.servant, *row, 0);
        EXPECT_EQ(pick->IsBase(), each.isBase) << each.servant;
        EXPECT_EQ(pick->IsParty(), each.isParty) << each.servant;
        EXPECT_EQ(pick->IsSame(), each.isSame) << each.servant;
    }
    EXPECT_TRUE(picked(7, *row, 1)->IsSame()); // its other copy stays in the party
    // Placing one copy must also update the mark on the other, which stands in a place that was
    // not touched.
    row->SetMember(1, *picked(7, *row, 1));
    EXPECT_TRUE(row->GetMember(0)->IsUniqueSvtRestriction());
}

// What a quest demands may go by traits, and those by how a servant looks.
TEST_F(PartyRows, JudgeSomebodyByHisNewLook) {
    // Rewrites the same servant with another picture; the kind, level and stage reached stay as
    // they are.
    auto looks = [&](int32_t picture) {
        player.rows(R"("userSvt":[{"id":1,"userId":100,"svtId":500,"lv":10,"limitCount":1,"dispLimitCount":)" +
                    std::to_string(picture) + "}]");
    };
    player.rows(R"("mstSvtLimit":[{"svtId":500,"limitCount":1,"rarity":3,"lvMax":50}],
                   "mstSvtLimitAdd":[{"svtId":500,"limitCount":0,"individuality":[8]},
                                     {"svtId":500,"limitCount":1,"individuality":[9]}],
                   "mstRestriction":[{"id":9,"type":1,"targetVals":[9],"rangeType":1}],
                   "mstQuestRestriction":[{"questId":1,"restrictionId":9}])");
    looks(1);
    prepare(1);
    auto row = party({1, 2, -1});
    auto choice = make<PartyServantListViewItem>(0, table<UserServantMaster>().getEntityFromId(1), *row, 3, false,
                                                 quest.restriction);
    // Starts with the look that the row was built with, then goes to the accepted one and back, so
    // that a mark has to be both removed and set again.
    for (bool isRefused : {true, false, true}) {
        looks(isRefused ? 1 : 2);
        // The tables alone change nothing in objects already built: the row and the choice each
        // hold their own verdict until their Modify().
        row->Modify();
        choice->Modify();
        EXPECT_EQ(row->GetMember(0)->IsQuestRestriction(), isRefused);
        EXPECT_EQ(choice->IsQuestRestriction(), isRefused);
    }
}

// Event 7 leaves it to the player whether the lent outfit is worn, event 8 doesn't.
TEST_F(PartyRows, KeepTheirOwnOutfitAfterAnEventThatForcesOne) {
    auto flag = std::to_string(int64_t(EventDetailEntity::Flag::EVENT_ONLY_EQUIP));
    // Both events carry the same flag; the script's forceOverwrite is what sets event 8 apart.
    player.rows(R"("mstEventDetail":[{"eventId":7,"flag":)" + flag + R"(},{"eventId":8,"flag":)" + flag + R"(}],
                   "mstEventEquipSkillRelease":[{"eventId":7,"priority":1},
                                                {"eventId":8,"priority":1,"script":{"forceOverwrite":1}}])");
    Preferences::plain().setText(PartyListViewIndicator::SAVE_KEY_LIMIT_EQUIP, "1");
    auto row = party({1, 2, -1});
    // Run once with merely looking at the events and once with also confirming the setting for
    // each, since the confirmed one may be written to the preferences.
    for (bool isStarted : {false, true}) {
        auto& indicator = world().addRoot(new GameObject("indicator")).add<PartyListViewIndicator>();
        // The forcing event comes first, so that anything it left behind would show in the answer
        // for event 7, which is asked last.
        for (auto eventId : {8, 7}) {
            indicator.SetEventId(nullptr, make<QuestRestrictionInfo>(eventId, 1, 1));
            indicator.DrawEventLimitEquip(*row, false);
            if (isStarted) indicator.SetEventLimitEquipSetting();
        }
        EXPECT_FALSE(indicator.IsUseEventLimitEquipUserWill(*row)) << isStarted;
    }
    // The indicators live in the shared world and would otherwise still be there for later tests.
    world().clear();
}

// Passing true records the explanation as shown but answers with the state before it, so the first
// call is false and the second true. Quest 1 with 23 and 4 and quest 12 with 3 and 4 give the same
// digits when joined, 1234, and must still be kept apart.
TEST(RestrictionExplanations, AreTheirOwnForEachQuestAndPhase) {
    auto& shown = PartyOrganizationUtility::Instance();
    EXPECT_FALSE(shown.IsDisplayedRestrictionDialog(1, 23, 4, true));
    EXPECT_TRUE(shown.IsDisplayedRestrictionDialog(1, 23, 4, false));
    EXPECT_FALSE(shown.IsDisplayedRestrictionDialog(12, 3, 4, false));
}
