// Whoever publishes the game writes its texts anew. They count on their keys, and on the order of what each is told.
#include "game/common/format_text.h"
#include "journeys/journey.h"
#include "journeys/marked_texts.h"

namespace journeys {
// Plays with marked texts, from which the key of a shown text and the values put into it can be
// read back. Every journey here also looks for unfilled places as it goes.
struct Texts : Journey {
    Texts() : Journey({.data = worldWithMarkedTexts()}) { takesDownloads = true; }
    void open(const char* entry, const char* scene) {
        tap("menuButton");
        tap(entry);
        waitForScene(scene);
    }
    // "not seen" means that no such text is shown, while an empty answer means that it is shown
    // without values. Empty values are skipped.
    std::string valuesOf(const std::string& key) { // of the text that is shown now
        std::string values = "not seen";
        lookAtTexts([&](const ShownText& text) {
            if (text.key != key) return;
            values.clear();
            for (auto& value : text.values)
                if (!value.empty()) values += (values.empty() ? "" : ", ") + value;
        });
        return values;
    }
    void frame() override {
        Journey::frame();
        // Looking at all texts in every tenth frame is enough.
        if (++frames % 10) return;
        lookAtTexts([](const ShownText& text) {
            EXPECT_FALSE(text.hasGap) << text.key << " shows a place that nothing fills: " << text.words;
        });
    }
    int32_t frames = 0;
};

TEST_F(Texts, DownloadedOnesHearWhatTheyAreToTell) {
    server.look([](server::World& world) {
        // Set before the hub is entered. Of the 63 stones 21 are paid, which leaves 42 free ones.
        for (auto& [name, value] : world.sample("start")["userGame"].items()[0].members()) {
            if (name == "stone") value = 63;
            if (name == "chargeStone") value = 21;
            if (name == "mana") value = 500;
        }
    });
    enterHub();
    open("商店", "ShopScene");
    tap("夥伴保管庫擴充");
    tap("可保管的夥伴增加10位");
    tap("plusButton");
    EXPECT_EQ(valuesOf("SERVANT_STORAGE_PURCHASE_TITLE"), "");
    EXPECT_EQ(valuesOf("SERVANT_STORAGE_PURCHASE_MESSAGE"), "<MANA_NEED_INFO>, 20, 150");
    tap("decideButton");
    see("NotificationDialog");
    EXPECT_EQ(valuesOf("SERVANT_STORAGE_PURCHASE_RESULT"), "150");
    tap("NotificationDialog/OkBtn");
    returnToHub();
    open("召喚", "SummonScene");
    tap("singlePayBtn");
    see("confirmDlgInfo");
    auto price = rowOf("mstStoneShop", 101)["price"];
    // The price comes off the total and the free stones, while the paid ones stay 21. A price of 3
    // would give "3, 1, 63, 42, 21, 60, 39, 21".
    EXPECT_EQ(valuesOf("CONFIRM_PAYSUMMON_MSG"),
              game::formatText("{0}, 1, 63, 42, 21, {1}, {2}, 21", price, 63 - price, 42 - price));
    pressBack();
    returnToHub();
}
}
