// The player looks at a servant: all tabs, other pictures, a mark, and back.
#include "engine/view/bars.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/user_name_entry_component.h"
#include "game/userdata/user_servant.h"
#include "journeys/journey.h"

using namespace journeys;
using game::ServantStatusDialog;

struct StatusJourney : Journey {
    static constexpr int64_t Servant = 12; // everybody begins with it
    std::vector<std::string> told;

    // The dialog's callback notes whether something changed, then asks CommonUI to close it, which
    // notes the closing in turn. So told holds two entries, in this order, once all is over. The
    // method returns only when the dialog exists and IsInit() has become false, so that taps don't
    // come too early.
    void openServant() {
        game::CommonUI::Instance()->OpenServantStatusDialog(
            ServantStatusDialog::Kind::NORMAL, Servant, [this](bool isModify) {
                told.push_back(isModify ? "changed" : "as before");
                game::CommonUI::Instance()->CloseServantStatusDialog([this] { told.push_back("closed"); });
            });
        runUntil(
            [] {
                auto dialog = world().find<ServantStatusDialog>();
                return dialog && !dialog->IsInit();
            },
            "the status dialog");
    }
    static game::UserServantEntity& row() {
        return *game::DataManager::getMasterData<game::UserServantMaster>().getEntityFromId(Servant);
    }
};

TEST_F(StatusJourney, LookAtAServant) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>(); // which every new player gets first
    game::CommonUI::Instance()->CloseUserNameEntry();
    // The tap on the choice button has to change something, so the mark must be unset at first for
    // the last checks to mean anything.
    ASSERT_FALSE(row().IsChoice());
    openServant();
    show("status");
    tap("choiceButton");
    tap("lockButton");
    tap("profileButton");
    show("status-profile");
    tap("battleButton");
    show("status-battle");
    tap("statusButton");
    frames(5);
    auto dialog = world().find<ServantStatusDialog>();
    // Scrolls down in sixths, from 1/6 to the end at 1, with a picture of each.
    for (int32_t part = 1; part <= 6; ++part) {
        dialog->statusTabListViewManager->scrollBar->value(float(part) / 6);
        show("status-rows-" + std::to_string(part));
    }
    dialog->OnClickCancel();
    runUntil([&] { return told.size() == 2; }, "the end");
    EXPECT_EQ(told, (std::vector<std::string>{"changed", "closed"}));
    EXPECT_TRUE(row().IsChoice());
    EXPECT_TRUE(row().IsLock());

    told.clear(); // nothing changes the second time, so nothing is sent
    openServant();
    world().find<ServantStatusDialog>()->OnClickCancel();
    // Read at once, without runUntil(): the callback has to come within OnClickCancel(), or told
    // would still be empty here.
    EXPECT_EQ(told.front(), "as before");
}
