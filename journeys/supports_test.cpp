// The player decides which of his servants others may borrow.
#include "journeys/hub.h"

namespace journeys {
struct Supports : Journey {
    void enter() {
        enterHub();
        become([](server::Player& player) {
            for (int64_t svtId : {100200, 100300, 100400, 9400010})
                player.add("userSvt",
                           server::Row::of({{"svtId", svtId}, {"lv", 1}, {"skillLv1", 1}, {"createdAt", 1}}));
        });
        tap("menuButton");
        tap("編隊");
        enterSupports();
    }
    void enterSupports() {
        tap("supportSelectBtn");
        waitForScene("SupportSelectScene");
        wait(0.5);
    }
    int64_t lent(int64_t place, const char* what = "userSvtId", int64_t deck = 1) { // as the server has it
        return server.look([=](server::World& world) {
            return int64_t(world.players().front()->find("userSvtLeader", {place, deck})[what]);
        });
    }
};

TEST_F(Supports, AreChosenAndStored) {
    enter();
    show("supports-1");
    tap("supportSelectObject9/touchServant"); // the one for other classes
    see("SupportServantListViewObject");
    wait(0.5);
    show("supports-2-servants");
    tap("SupportServantListViewObject");
    seeNoMore("SupportServantSelectMenu");
    wait(0.5);
    show("supports-3-edit");
    tap("supportSelectObject9/touchEquip");
    see("SupportServantEquipListMenu");
    wait(0.5);
    tap("1/20");
    wait(0.3);
    show("supports-4-equip");
    tap("SupportServantEquipListMenu/DecideButton");
    seeNoMore("SupportServantEquipListMenu");
    wait(0.5);
    show("supports-5");
    dragOnto("supportSelectObject9/touchEquip", "supportSelectObject1/touchEquip");
    wait(0.2);
    show("supports-6-dragging");
    wait(0.5);
    show("supports-6-dragged");
    tap("TitleInfo/backBtn"); // asks first
    wait(0.4);
    show("supports-7-question");
    tap("CancelConfirmMenu/cancelButton");
    tap("決定");
    waitUntil([&] { return lent(8) > 0; }, "the stored servant");
    wait(0.5);
    show("supports-8");
    tap("整理");
    wait(0.5);
    show("supports-9-menu");
    tap("copyButton");
    wait(0.6);
    show("supports-10-copy");
    tap("支援 Ⅱ");
    wait(0.6);
    show("supports-11-copy");
    tap("SupportSelectConfirmCopyMenu/decideButton");
    waitUntil([&] { return lent(8, "userSvtId", 2) > 0; }, "the copy");
    tap("rightObject");
    wait(1);
    show("supports-12-second");
    tap("namePanel");
    wait(0.5);
    show("supports-13-name");
    tap("nameInput");
    type("晨星");
    tap("SupportDeckNameInputMenu/decideButton");
    see("晨星");
    wait(0.5);
    tap("TitleInfo/backBtn");
    wait(0.5);
    show("supports-14-serving");
}
}
