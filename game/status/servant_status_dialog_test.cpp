/*
 * Checks which kind of status dialog each subject leads to, how the dialog opens and closes
 * through the hub, and the sums behind the profile's scrolling and the marks of strengthening. The
 * dialog tests share a fixture that fills a small set of master rows first, since the subjects are
 * looked up there. Callbacks write to a common log, so that a test can compare which of them came
 * and in what order. The scrolling and gauge tests need no player.
 */
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/status/flavor_text_list.h"
#include "game/status/servant_status_dialog.h"
#include "game/status/status_gauges.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/test_player.h"

using namespace game;
using For = ServantStatusDialog::Kind;

// The rows give one servant for each type that the kinds tell apart: 500 fights, 510 is material,
// 600 is equipment and 700 is an enemy. Code 900 stands for command codes.
struct StatusDialog : HubTest {
    TestPlayer player;
    StatusDialog() {
        player.rows(
            R"("mstSvt":[{"id":500,"baseSvtId":500,"type":1,"limitMax":4},{"id":510,"type":3},{"id":600,"type":6,"limitMax":4},
                                 {"id":700,"type":9}],
            "mstSvtLimit":[{"svtId":500,"limitCount":0,"lvMax":20}],"mstCommandCode":[{"id":900,"name":"Code"}])");
        ImageLimitCount::Initialize();
    }
    // Goes through another player's support, so the item has no own row and the kind can only
    // follow from the servant itself.
    static Ref<ServantStatusListViewItem> servant(int32_t svtId) {
        auto support = make<ServantLeaderInfo>();
        support->svtId = svtId;
        return make<ServantStatusListViewItem>(support, false);
    }
};

TEST_F(StatusDialog, KindsFollowWhatIsShown) {
    auto code = make<ServantStatusListViewItem>(table<CommandCodeMaster>().getEntityFromId(900), false);
    auto material = servant(510), equip = servant(600), enemy = servant(700), fighter = servant(500);
    // Each case holds the kind asked for, the subject and the kind expected. General kinds give
    // way to the subject: PARTY with equipment 600 becomes SERVANT_EQUIP. Kinds that already name
    // their subject, such as NPC_FOLLOWER_SERVANT_EQUIP, stay as they are.
    const std::tuple<For, Ref<ServantStatusListViewItem>, For> cases[] = {
        {For::CONFIRM_DIALOG_SVT, code, For::CONFIRM_DIALOG_COMMAND_CODE},
        {For::CONFIRM_DIALOG_SVT, equip, For::CONFIRM_DIALOG_EQUIP},
        {For::CONFIRM_DIALOG_SVT, material, For::CONFIRM_DIALOG_NOSVT},
        {For::CONFIRM_DIALOG_SVT, fighter, For::CONFIRM_DIALOG_SVT},
        {For::DROP, equip, For::DROP_SERVANT_EQUIP},
        {For::FOLLOWER_COMMAND_CODE, code, For::FOLLOWER_COMMAND_CODE},
        {For::PARTY, code, For::COMMAND_CODE},
        {For::PARTY, equip, For::SERVANT_EQUIP},
        {For::NPC_FOLLOWER_SERVANT_EQUIP, equip, For::NPC_FOLLOWER_SERVANT_EQUIP},
        {For::NORMAL, material, For::COMBINE_MATERIAL},
        {For::COMBINE_MATERIAL_SELECTED, material, For::COMBINE_MATERIAL_SELECTED},
        {For::NORMAL, enemy, For::ENEMY_COLLECTION_DETAIL},
    };
    // The number printed on failure is the kind asked for, which together with the expected one
    // points to the case.
    for (auto& [asked, subject, kind] : cases)
        EXPECT_EQ(ServantStatusDialog::KindOf(asked, *subject), kind) << int32_t(asked);
}

TEST_F(StatusDialog, EverySubjectOpensAndCloses) {
    auto end = [this](bool) { heard.push_back("end"); };
    auto support = make<ServantLeaderInfo>();
    support->svtId = 500;
    hub.OpenServantStatusDialog(For::FRIEND, support, end);
    frames();
    auto dialog = world().find<ServantStatusDialog>();
    ASSERT_TRUE(dialog && !dialog->IsInit());
    EXPECT_FALSE(dialog->markBase->isActive()); // somebody else's
    EXPECT_FALSE(dialog->statusTabListViewManager->ObjectList().empty());
    dialog->OnClickTabProfile(); // a greyed tab takes no taps, but nothing breaks either
    // A support has neither an own servant row nor an own command code, so Exit() has nothing to
    // send and tells the caller at once. That is why "end" stands before "closed" in the log.
    dialog->OnClickCancel();
    hub.CloseServantStatusDialog(say("closed"));
    frames(0.1);
    EXPECT_EQ(took(), (Lines{"end", "closed"}));
    EXPECT_FALSE(world().find<ServantStatusDialog>());

    hub.OpenServantStatusDialog(For::NORMAL, int64_t(12345), end); // one that has gone
    // No frames pass in between: for a missing row the caller is told within the call itself.
    EXPECT_EQ(took(), Lines{"end"});
    hub.CloseServantStatusDialog();
    frames(0.1);

    bool isTold = false;
    hub.OpenServantEquipStatusDialog(For::NORMAL, table<CommandCodeMaster>().getEntityFromId(900), true, end,
                                     [&] { isTold = true; });
    frames();
    EXPECT_TRUE(isTold);
    // A command code fills just one row of the status tab.
    EXPECT_EQ(world().find<ServantStatusDialog>()->statusTabListViewManager->ObjectList().size(), 1u);
    hub.CloseServantEquipStatusDialog();
    takeLog();
}

TEST(StatusProfile, ScrollsBySteps) {
    using Column = ServantStatusFlavorTextListViewManager;
    for (auto [distance, seconds] : {std::pair(500.0f, 1.0f), {3000.0f, 1.5f}, {5000.0f, 2.0f}})
        EXPECT_FLOAT_EQ(Column::GetAutoScrollMoveDuration(distance), seconds);
    // Halfway through, at 1 of 2, the eased move has covered half of 300. The end is compared with
    // a tolerance of 1, as the curve needn't land exactly on 300.
    EXPECT_FLOAT_EQ(Column::DoMoveEaseInOut(1, 2, 0, 300), 150);
    EXPECT_NEAR(Column::DoMoveEaseInOut(2, 2, 0, 300), 300, 1);
}

TEST(StatusGauges, MarksStandBehindTheNameWhereverItsLabelIsHeld) {
    for (auto pivot : {Pivot::Left, Pivot::Center, Pivot::Right}) {
        auto& name = world().addRoot(new GameObject("name")).ensure<Label>();
        name.pivot(pivot);
        name.size({300, 24});
        name.alignment(Align::Left);
        name.text("月光");
        auto marks = BaseMonoBehaviour::CreateObjectStatic(ServantSkillStrengthStatus::PATH, &name.gameObject());
        marks->get<ServantSkillStrengthStatus>()->Set(name, 0, 2, 24, 1, {24, 22});
        // The expected place is the label's left edge, then the printed text, then a gap of 2.
        // With a pivot offset of 0.5 the edge of the 300 wide label lies at -150. Left alignment
        // matters, because the printed width is counted from that edge.
        EXPECT_FLOAT_EQ(marks->localPosition().x, -300 * name.pivotOffset().x + name.printedSize().x + 2);
    }
}

TEST(StatusGauges, MarksOfStrengthening) {
    using Marks = ServantSkillStrengthStatus;
    EXPECT_EQ(Marks::GetIconCnt(3), 2);
    // With status 3 as the highest there are two marks. Status 0 and 99 light both, 1 lights one
    // and 2 none, so the count doesn't simply rise with the status.
    for (auto [status, lit] : {std::pair(0, 2), {1, 1}, {2, 0}, {99, 2}})
        EXPECT_EQ(Marks::GetStrengthenedCnt(status, 3), lit);
}
