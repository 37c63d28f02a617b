// The player looks through all that he owns: one card, and marks on many, which last however he leaves.
#include "engine/view/button.h"
#include "game/cards/chara_graph_list_menu.h"
#include "game/cards/servant_list_root_component.h"
#include "game/common/signed_in.h"
#include "game/net/requests/top_home_request.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/user_name_entry_component.h"
#include "journeys/whole_client.h"
#include "server/rules/servants.h"

namespace journeys {
using Scene = game::MeridelSceneManager;
using Row = game::CardListViewItem;

struct OwnedCards : WholeClient {
    Finger finger;

    // Of everything a few, as after some weeks.
    void giveCards(int32_t copies) {
        server.look([&](server::World& world) {
            auto& player = *world.players().front();
            const game::wire::Fields none;
            server::Call call{none, world, world.master(), player, world.now()};
            for (int32_t i = 0; i < copies; ++i) {
                for (int32_t kind = 100100; kind <= 101200; kind += 100)
                    server::addServant(call, kind, i % 4, 1 + (kind / 100 + i * 7) % 50);
                for (int32_t kind = 9400010; kind <= 9400040; kind += 10) server::addServant(call, kind, i % 3, 1 + i);
                for (int32_t kind = 8400010; kind <= 8400030; kind += 10) server::addCommandCode(call, kind);
            }
        });
        bool isThere = false;
        game::NetworkManager::getRequest<game::TopHomeRequest>([&](auto&) { isThere = true; })->beginRequest();
        runUntil([&] { return isThere; }, "the cards");
    }
    void openList() {
        Scene::pushScene(game::SceneList::Type::ServantList);
        waitFor("ServantListScene");
        runUntil([] { return !Scene::isBusy(); }, "the end of the change");
        frames(30);
    }
    void touch(GameObject& object) {
        finger.tap(object);
        frames(10);
    }
    void touch(const std::string& name) {
        auto object = world().findObject(name);
        ASSERT_TRUE(object && object->isShown()) << name << " is not on the screen";
        touch(*object);
    }
    static game::ServantListViewManager& list() { return *world().find<game::ServantListViewManager>(); }
    static game::ListViewObject& cell(int32_t place) { // as the player counts
        for (auto each : list().ObjectList())
            if (each->GetItem()->SortIndex() == place) return *each;
        throw std::runtime_error("no such cell");
    }
    static Row& row(int32_t place) { return *cell(place).GetItem<Row>(); }
    void touchCell(int32_t place) { touch(cell(place).gameObject()); }
    static auto stored(int64_t id) { return game::table<game::UserServantMaster>().getEntityFromId(id); }
};

TEST_F(OwnedCards, AreLookedAtAndMarked) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    game::CommonUI::Instance()->CloseUserNameEntry();
    giveCards(3);
    openList();
    show("cards-1-servants");
    EXPECT_EQ(list().ItemSum(), 38);

    touchCell(0); // one is looked at
    waitForWindow<game::ServantStatusDialog>();
    show("cards-2-status");
    touch(*world().find<game::ServantStatusDialog>()->gameObject().find("backBtnBgSprite"));
    frames(30);

    touch("lockTabButton");
    auto first = row(0).OwnedId(), second = row(1).OwnedId();
    touchCell(0);
    touchCell(1);
    touchCell(2);
    touchCell(2); // and back
    EXPECT_TRUE(row(0).IsDispLock());
    EXPECT_FALSE(stored(first)->IsLock()); // until he leaves the tab
    show("cards-3-lock");
    auto asked = server.requests();
    touch("servantEquipTabButton");
    frames(30);
    EXPECT_EQ(server.requests(), asked + 1); // for all of them
    EXPECT_TRUE(stored(first)->IsLock() && stored(second)->IsLock());
    show("cards-4-equipment"); // in the same tab
    touch("choiceTabButton");
    touch("commandCodeTabButton");
    frames(30);
    auto code = row(1).OwnedId();
    touchCell(1);
    show("cards-5-codes");

    touch(*world().findObject("backBtnBgSprite"));
    touch(*world().findObject("backBtnBgSprite")); // too often
    runUntil([&] { return game::table<game::UserCommandCodeMaster>().getEntityFromId(code)->IsChoice(); }, "the mark");
    waitFor("TerminalScene");
}
}
