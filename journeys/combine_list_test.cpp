// The player chooses whom to strengthen, and with what: by tapping, and by sliding over many cards.
#include "journeys/journey.h"

namespace journeys {
// Gives the player many cards on the server, opens the panel that raises a servant's level, and
// compares how many cards a stroke or a filter leaves chosen or shown. openLevelPanel prepares
// this for both tests and starts from the hub. The numbers they expect depend on the cards it
// adds, so whoever changes those has to count again.
struct MaterialLists : Journey {
    void openLevelPanel() {
        become([](server::Player& player) {
            player.edit("userGame").set("qp", 9000000);
            auto add = [&](int64_t svtId, int64_t lv) {
                player.add("userSvt", server::Row::of({{"svtId", svtId},
                                                       {"lv", lv},
                                                       {"exp", 0},
                                                       {"limitCount", 0},
                                                       {"hp", 2000},
                                                       {"atk", 1800},
                                                       {"skillLv1", 1},
                                                       {"skillLv2", 1},
                                                       {"skillLv3", 1},
                                                       {"treasureDeviceLv1", 1},
                                                       {"createdAt", 1}}));
            };
            // An even i gives 9700200 and an odd one 9700100, fifteen of each. The first test
            // reads this 15 from the list.
            for (int64_t i = 0; i < 30; ++i) add(i % 2 ? 9700100 : 9700200, 1);
            for (int64_t svtId : {9600100, 9600200, 100100, 100200, 100300}) add(svtId, 1);
            for (auto& owned : player.all("userSvt")) // far from his cap
                if (owned["svtId"] == 100100) player.edit("userSvt", {owned["id"]}).set("limitCount", 1);
        });
        tap("menuButton");
        tap("強化");
        waitForScene("CombineScene");
        // The entry may lie outside the visible part of the menu, so it is dragged into reach,
        // with a pause for the list to settle. After twelve drags the tap below is left to find it
        // or fail.
        for (int32_t i = 0; i < 12 && !canTouch("夥伴強化"); ++i) drag({260, -120}, {260, 30}, 0.4), wait(0.6);
        tap("夥伴強化");
        see("combineBtn");
    }
};

TEST_F(MaterialLists, TwentyCardsArePickedInOneStrokeAndRaiseALevel) {
    enterHub();
    openLevelPanel();
    tap("baseTouch");
    see("combineSvtManager");
    wait(1);
    show("combine_list_base");
    EXPECT_EQ(read("expUpClassInfoList8/numLabelList3"), "15") << "what every class can use is counted";
    tap("combineSvtManager/servantFaceIcon");
    see("combineBtn");
    wait(1);
    tap("selectMaterialSvtBtn");
    see("decideButton");
    wait(1);
    show("combine_list_material");
    drag({-426, 40}, {126, -140}, 0.8, 1.2); // over two rows
    EXPECT_EQ(read("selectInfoLabel"), "10/20");
    show("combine_list_picked");
    tap("全部取消");
    EXPECT_EQ(read("selectInfoLabel"), "0/20");
    // A longer stroke than the one before, so it has to pass the ten cards of two rows. It also
    // has to stop by itself before the 20 places are full.
    drag({-426, 40}, {126, -250}, 3, 1.2); // to the edge, where the list goes on
    auto picked = std::stoi(read("selectInfoLabel"));
    EXPECT_TRUE(picked > 10 && picked < 20) << picked << ": more would bring no further level";
    show("combine_list_full");
    tap("decideButton");
    tap("推薦");
    wait(0.5);
    show("combine_recommended");
    tap("★3");
    tap("RecommenededConfigDialog/decideButton");
    seeNoMore("RecommenededConfigDialog");
    wait(0.5);
    show("combine_list_question");
    tap("combineBtn");
    tap("exeCombineDlg/decideButton");
    // Taps first and looks afterwards, at each asking, since the result wants several taps before
    // it goes. The button alone isn't enough: the effect must be gone too.
    auto goOn = [&] {
        tapAt({300, 262});
        return canTouch("combineBtn") && !sees("CombineResultEffectComponent");
    };
    wait(6);
    show("combine_result");
    waitUntil(goOn, "the panel again", Line::current(), 60);
    returnToHub();
}

// Somebody at his cap needs no experience, so of all cards only the two bonuses are left to choose.
TEST_F(MaterialLists, ShowOnlyWhatCanBeChosenWhenThePlayerAsksForIt) {
    enterHub();
    auto cap = levelCap(100100, 1);
    // This comes before openLevelPanel, so only the copy he already owns is raised to the cap; the
    // one added there stays at level 1. openLevelPanel then sets limitCount to 1 for both, which
    // is why the cap was asked for with 1. The label with the cap on both sides therefore finds
    // the right card.
    become([=](server::Player& player) {
        for (auto& owned : player.all("userSvt"))
            if (owned["svtId"] == 100100) player.edit("userSvt", {owned["id"]}).set("lv", cap);
    });
    openLevelPanel();
    tap("baseTouch");
    tap(std::to_string(cap) + "/" + std::to_string(cap));
    tap("selectMaterialSvtBtn");
    see("CombineServantListMenu/servantFaceIcon");
    auto seen = [&] { return all("CombineServantListMenu/servantFaceIcon").size(); };
    auto everybody = seen();
    tap("combineSvtManager/filterButton");
    tap("全部選擇");
    tap("ServantFilterSelectMenu/DecideButton");
    seeNoMore("ServantFilterSelectMenu");
    EXPECT_EQ(seen(), everybody) << "all are all, whether they have a device or not";
    tap("combineSvtManager/filterButton");
    tap("全部解除");
    for (int32_t i = 0; i < 8 && !canTouch("可選擇"); ++i) drag({0, -100}, {0, 60}, 0.4), wait(0.6);
    tap("可選擇");
    tap("ServantFilterSelectMenu/DecideButton");
    seeNoMore("ServantFilterSelectMenu");
    show("combine_list_choosable");
    // These are the cards 9600100 and 9600200 from openLevelPanel.
    EXPECT_EQ(seen(), 2u);
}
}
