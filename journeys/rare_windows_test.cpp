// Windows that few players ever meet: each is reached as they would, left again, and works a second time.
#include "engine/device/device.h"
#include "engine/view/sprite.h"
#include "game/cards/card_list_view_item.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/mask_fade.h"
#include "game/ui/list/list_view_object.h"
#include "game/userdata/user_game.h"
#include "journeys/hub.h"

namespace journeys {
constexpr int32_t Guide = 800100, Robe = 12;

static GameObject* cardOf(Journey& player, const std::string& cells, int32_t kind) {
    for (auto cell : player.all(cells)) {
        auto card = cell->get<game::ListViewObject>()->GetItem<game::CardListViewItem>();
        if (card && card->SvtId() == kind) return cell;
    }
    return nullptr;
}

// Somebody fights otherwise in another costume: he hears what would change.
TEST_F(Journey, AnotherCostumeChangesSkills) {
    enterHub();
    become([](server::Player& player) {
        haveWon(player, {1000007});
        player.edit("userSvtCollection", {Guide}).setNumbers("costumeIds", {Robe});
    });
    tap("menuButton");
    tap("編隊");
    tap("svtListBtn");
    waitForScene("ServantListScene");
    wait(1);
    tap([this] { return cardOf(*this, "CardListViewObject", Guide); }, "the guide's card");
    see("ServantStatusDialog/statusButton");
    wait(1);
    tap("ServantStatusDialog/battleButton");
    wait(1);
    show("rare-stages");
    for (bool isTaken : {false, false, true}) {
        tap("守燈人");
        see("ServantStatusBattleConfirmDialog");
        see("照見破綻");
        wait(0.5);
        show("rare-other-skills");
        isTaken ? tap("ServantStatusBattleConfirmDialog/DecideButton") : pressBack();
        seeNoMore("ServantStatusBattleConfirmDialog");
        wait(0.5);
    }
    tap("ServantStatusDialog/statusButton");
    see("燈火通明");
    show("rare-changed");
    returnToHub();
}

// Who has no room for equipment buys some on the way.
TEST_F(Journey, RoomForEquipmentIsBoughtOnTheWay) {
    enterHub();
    become([](server::Player& player) {
        for (int32_t i = 0; i < 12; ++i)
            player.add("userSvt", server::Row::of({{"svtId", 9400010}, {"lv", 1}, {"createdAt", 1}}));
        player.edit("userGame").set("svtEquipKeep", 12);
    });
    auto room = [] { return game::UserGameMaster::getSelfUserGame()->svtEquipKeep; };
    Hub hub(*this);
    hub.enterFirstQuest();
    see("強化裝備");
    wait(0.5);
    tap("強化裝備");
    bool isMenuSeen = false;
    auto isThere = [&] {
        bool isDark = game::CommonUI::Instance()->maskFade->maskSprite->alpha() > 0.9f;
        isMenuSeen |= !isDark && sees("CombineMenuEntry");
        return !isDark && sees("先選擇要強化的裝備");
    };
    waitUntil(isThere, "what makes equipment stronger");
    EXPECT_FALSE(isMenuSeen) << "it leads there without a stop";
    returnToHub();
    auto before = room();
    for (bool isBought : {false, false, true}) {
        hub.enterFirstQuest();
        see("擴充上限");
        wait(0.5);
        show("rare-full");
        tap("擴充上限");
        see("ServantEquipFramePurchaseMenu");
        wait(0.5);
        show("rare-room");
        if (isBought) {
            tap("ServantEquipFramePurchaseMenu/decideButton");
            see("持有上限已擴充");
            wait(0.5);
            show("rare-more-room");
            tap("ServantEquipFramePurchaseMenu/closeButton");
        } else {
            pressBack();
        }
        seeNoMore("ServantEquipFramePurchaseMenu");
        EXPECT_EQ(room() > before, isBought);
        returnToHub();
    }
}

namespace {
struct Browser : engine::Device {
    static inline std::vector<std::string> pages;
    void openUrl(const std::string& address) override { pages.push_back(address); }
};
}
// A banner leads out of the game, but not unasked.
TEST_F(Journey, ABannerAsksBeforeItOpensTheBrowser) {
    engine::Device::use(std::make_unique<Browser>());
    enterHub();
    for (int32_t visit = 0; visit < 2; ++visit) {
        auto isThere = [&] {
            if (sees("LinkConfirmDialog")) return true;
            returnToHub();
            drag({300, 130}, {120, 130}, 0.15);
            wait(0.8);
            tap("TerminalBannerComponent");
            wait(1);
            return sees("LinkConfirmDialog");
        };
        waitUntil(isThere, "the banner that asks", Line::current(), 60);
        see("game-icons.net");
        wait(0.5);
        show("rare-link");
        if (visit) {
            tap("LinkConfirmDialog/OkButton");
            EXPECT_EQ(Browser::pages, std::vector<std::string>{"https://game-icons.net"});
        }
        tap("LinkConfirmDialog/CancelButton");
        seeNoMore("LinkConfirmDialog");
        EXPECT_EQ(int32_t(Browser::pages.size()), visit);
    }
    returnToHub();
    engine::Device::use(nullptr);
}
}
