/*
 * Checks icons, counters, class arrows, blinking marks, changing values, faders and sliding
 * windows against a few rows of made-up master data. Each test builds its components in the world,
 * feeds them and reads back sprite names, texts, places or alphas. Time passes only through
 * world().frame(), in steps of 0.125; that is an exact binary fraction, so the steps add up
 * without rounding. The tests of shared blinking and changing reboot the managers first, because
 * those keep one count for everything registered with them.
 */
#include "engine/core/test_log.h"
#include "engine/scene/resources.h"
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/class_relation.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/test_tables.h"
#include "game/ui/list/flashing_icon.h"
#include "game/ui/list/switch_parameter_display.h"
#include "game/ui/parts/event_item.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/mesh_sprites.h"
#include "game/ui/parts/servant_face_icon.h"
#include "game/ui/parts/small_icons.h"
#include "game/ui/parts/ui_icon_label.h"
#include "game/ui/parts/widget_fader.h"
#include <gtest/gtest.h>

using namespace game;
using Status = CollectionStatus::Kind;

// Gives every test the atlases, the texts and a scene. `tables` is declared before `scene` and
// filled in the constructor, so the rows are there before a test sets its first icon.
struct Icons : testing::Test {
    Icons() {
        scene.add<AtlasManager>();
        LocalizationManager::Initialize();
        // Servant 100 is the one that the faces show, and 200 is what it wears. Their rarities, 5
        // and 3, differ so that a test can tell whose stars are drawn.
        tables.fill<ServantMaster>(
            R"([{"id":100,"type":1,"classId":1,"limitMax":4},{"id":200,"type":6,"classId":1001,"limitMax":4}])");
        // Servant 100 has rows for several stages: 4 equals its limitMax and counts as full, 2
        // doesn't.
        tables.fill<ServantLimitMaster>(
            R"([{"svtId":100,"limitCount":4,"rarity":5},{"svtId":100,"limitCount":2,"rarity":5},{"svtId":100,"limitCount":0,"rarity":5},{"svtId":200,"limitCount":4,"rarity":3}])");
        tables.fill<ServantClassMaster>(R"([{"id":1,"iconImageId":1,"name":"Sword"}])");
        // Each item stands for one case: 1 is counted with "+", 201 with "x" and on a background
        // of its own, and 9 has no imageId.
        tables.fill<ItemMaster>(
            R"([{"id":1,"type":1,"imageId":5},{"id":201,"type":10,"imageId":201,"bgImageId":2},{"id":9,"type":12}])");
        ImageLimitCount::Initialize();
    }
    ~Icons() override {
        // Done here because the members, `tables` among them, are destroyed after this body:
        // components that still look something up while they go find their rows.
        world().clear();
        takeLog(); // pictures that only the drawn atlases have
    }
    TestTables tables;
    GameObject& scene = world().addRoot(new GameObject("scene"));
    static const std::string& nameOf(const Ptr<Sprite>& sprite) { return sprite->spriteName(); }
};

// The same servant at its full stage goes through six states of knowledge, so that whatever
// differs comes from the state alone. After that come the marks, an unknown servant, equipment,
// changing values and moved labels, on the same icon, which must drop what it showed before.
TEST_F(Icons, FacesShowWhatIsKnownOfTheServant) {
    auto& icon = scene.addChild("face").add<ServantFaceIconComponent>();
    // The strings are the sprite names and the label expected for a state; an empty one means that
    // nothing is drawn there.
    struct Case {
        Status status;
        std::string back, band, stars;
        bool hasClass, isMarked, isFull;
        std::string label;
    };
    auto level = make<IconLabelInfo>(IconKind::LEVEL, 80);
    for (auto& c : std::vector<Case>{
             {Status::NOT_GET, "img_frames_nodata", "", "", false, true, false, "80"},
             {Status::GET, "listframes3_bg", "listframes3_txt_servant", "rarity5_0", true, true, true, "80"},
             {Status::NPC, "listframes3_bg", "listframes3_txt_servant", "rarity5_0", true, true, false, "80"},
             {Status::HIDE, "listframes3_bg", "listframes3_txt_servant", "", false, true, false, "??"},
             {Status::SECRET, "listframes3_bg", "listframes3_txt_servant", "", false, false, false, "80"},
             {Status::DATA_LOST, "listframes6_bg", "", "", false, false, false, ""}}) {
        icon.Set(100, 4, -1, 0, level, nullptr, c.status, true, false);
        // Added to each check, since the loop would otherwise not tell which state failed.
        auto which = int32_t(c.status);
        EXPECT_EQ(nameOf(icon.backSprite), c.back) << which;
        EXPECT_EQ(nameOf(icon.typeSprite), c.band) << which;
        EXPECT_EQ(nameOf(icon.raritySprite), c.stars) << which;
        // It matters here just whether a class is shown, not which picture it has.
        EXPECT_EQ(!nameOf(icon.classSprite).empty(), c.hasClass) << which;
        EXPECT_EQ(icon.shiningIcon->widget->isEnabled(), c.isMarked) << which;
        EXPECT_EQ(icon.limitCountSprite->gameObject().isActive(), c.isFull) << which;
        EXPECT_EQ(icon.iconLabel->textLabel->text(), c.label) << which;
        EXPECT_EQ(icon.iconLabel->textLabel->isEnabled(), !c.label.empty()) << which; // else it would count in a list
    }
    // Both marks are asked for and the one for joining wins. Stage 2 of 4 also has to take away
    // the sign of a full servant, which was set in the loop.
    icon.Set(100, 2, -1, 0, level, nullptr, Status::GET, true, true);
    EXPECT_EQ(dynamic_cast<Sprite&>(*icon.shiningIcon->widget).spriteName(), "icon_eventjoin_01"); // before "new"
    EXPECT_FALSE(icon.limitCountSprite->gameObject().isActive());
    icon.iconLabel->Set(IconKind::EXTENTION_HP, 3000, 0, 500);
    EXPECT_EQ(icon.iconLabel->extentionTextLabel->text(), "+500");           // of what he wears
    icon.Set(424242, 0, -1, 0, nullptr, nullptr, Status::GET, false, false); // newer than the master data
    EXPECT_EQ(nameOf(icon.backSprite), "img_frames_nodata");

    // What a lent servant wears lies over the band, with the stars above it.
    auto support = make<ServantLeaderInfo>();
    // The worn 200 is at its own limit too, so it gets a sign of its own. The stars must still be
    // the servant's 5, not the 3 of what it wears.
    support->svtId = 100;
    support->limitCount = 4;
    support->equipTarget1 = make<EquipTargetInfo>();
    support->equipTarget1->svtId = 200;
    support->equipTarget1->limitCount = 4;
    icon.Set(support, nullptr, nullptr, false);
    EXPECT_TRUE(icon.IsUseEquip());
    EXPECT_EQ(nameOf(icon.typeSprite), "");
    EXPECT_EQ(nameOf(icon.rarity2Sprite), "rarity5_0");
    EXPECT_TRUE(icon.equipLimitCountSprite->gameObject().isActive());
    // The same record is changed and set again, so the icon must read it anew and show the empty
    // place.
    support->equipTarget1 = nullptr;
    icon.Set(support, nullptr, nullptr, false);
    EXPECT_TRUE(icon.noneEquipSprite->gameObject().isActive());

    // Two values take turns.
    icon.Set(100, 4, -1, 0, level, make<IconLabelInfo>(IconKind::HP, 9000), Status::GET, false, false);
    // A count of 1 shows the second of the two values, and 2 comes round to the first.
    icon.ParameterChange(1);
    EXPECT_EQ(icon.iconLabel->textLabel->text(), "9,000");
    icon.ParameterChange(2);
    EXPECT_EQ(icon.iconLabel->textLabel->text(), "80");

    // They can be moved for a while.
    auto& label = icon.iconLabel->gameObject();
    auto place = label.localPosition();
    // Moves add up: twice (1, -1) makes (2, -2). As many resets must end exactly where the label
    // began.
    for (int32_t time = 0; time < 2; ++time) icon.AdjustIconLabelPos(1, -1);
    EXPECT_EQ(label.localPosition(), place + Vec3(2, -2, 0));
    for (int32_t time = 0; time < 2; ++time) icon.ResetIconLabelPos();
    EXPECT_EQ(label.localPosition(), place);
}

// Goes through the ways a count is written, by item and by kind of gift, on one icon, so each call
// also has to remove what the last one left.
TEST_F(Icons, ItemsCountInTheirOwnWay) {
    auto& icon = scene.addChild("item").add<ItemIconComponent>();
    auto count = [&] { return icon.counterLabel->text(); };
    icon.SetItem(1, 1500);
    EXPECT_EQ(count(), "+1,500");
    icon.SetItem(201, 1500);
    EXPECT_EQ(count(), "x1,500");
    EXPECT_EQ(nameOf(icon.backSprite), "listframes2_bg");
    // 0 is a real count and is printed, while -1 means that no count is wanted.
    icon.SetItem(201, 0);
    EXPECT_EQ(count(), "x0");
    icon.SetItem(201, -1);
    EXPECT_EQ(count(), "");
    // A single servant needs no count. The joining one prints its number without the comma that
    // items have.
    icon.SetGift(Gift::Type::SERVANT, 100, 1);
    EXPECT_EQ(count(), "");
    EXPECT_EQ(nameOf(icon.typeSprite), "listframes3_txt_servant");
    icon.SetGift(Gift::Type::EVENT_SVT_JOIN, 100, 1200);
    EXPECT_EQ(count(), "x1200");
    EXPECT_TRUE(icon.svtJoinIcon->widget->isEnabled());
    icon.SetGiftDesignSize(Gift::Type::ITEM, 9, 12345); // has no picture of its own: its kind's
    EXPECT_EQ(count(), "x12,345");
    EXPECT_EQ(icon.counterLabel->fontSize(), ItemIconComponent::OVER_FIVE_LENGTH);
    // The mark came with the servant who joins and must go when an ordinary item follows.
    EXPECT_FALSE(icon.svtJoinIcon->widget->isEnabled());
    // These gifts have no item behind them, as the id of 0 shows, so picture and band come from
    // the kind of gift.
    icon.SetGift(Gift::Type::FRIENDSHIP, 0, 500);
    EXPECT_EQ(nameOf(icon.iconSprite), "12");
    EXPECT_EQ(count(), "+500");
    icon.SetGift(Gift::Type::USER_EXP, 0, 100);
    EXPECT_EQ(nameOf(icon.typeSprite), "listframes3_txt_expup");
    icon.SetGift(Gift::Type::EQUIP, 1, 1); // no player: no picture
    EXPECT_EQ(nameOf(icon.iconSprite), "");
    icon.Clear();
    EXPECT_EQ(nameOf(icon.backSprite), "listframes00_bg");
}

// Class 1 gets the up arrow against 2 and 3 and the down arrow against 4. Each pair has rows for
// both directions, because what the other class does to this one counts as well.
TEST_F(Icons, ArrowsTellHowClassesStand) {
    tables.fill<ClassRelationMaster>(R"([
        {"atkClass":1,"defClass":2,"advIconId":2},{"atkClass":2,"defClass":1},
        {"atkClass":1,"defClass":3,"advIconId":1},{"atkClass":3,"defClass":1},
        {"atkClass":1,"defClass":4},{"atkClass":4,"defClass":1,"advIconId":2}])");
    auto& icon = scene.addChild("arrows").add<ServantClassCompatibilityIconComponent>();
    using Mode = ServantClassCompatibilityIconComponent::DispMode;
    // Puts the visible arrows into one string, up before down, each with its picture and its x
    // without the fraction. A single comparison thus also fails for an arrow too many.
    auto shown = [&](List<int32_t> others, Mode mode) {
        icon.SetIcon(1, others, mode);
        std::string all;
        for (auto& arrow : {icon.upIconSprite, icon.downIconSprite}) {
            if (arrow->gameObject().isActive())
                all += arrow->spriteName() + "@" + std::to_string(int32_t(arrow->gameObject().localPosition().x)) + " ";
        }
        return all;
    };
    EXPECT_EQ(shown({2, 3}, Mode::EDIT), "img_arrow_1@-18 ");
    // With one arrow of each sort both are shown side by side, and this mode also draws them at
    // 0.8 of their size.
    EXPECT_EQ(shown({3, 4}, Mode::SUPPORT), "img_arrow_1@-18 img_arrow_4@-7 ");
    EXPECT_EQ(icon.upIconSprite->gameObject().localScale(), Vec3(0.8f));
    EXPECT_EQ(shown({4}, Mode::LIST), "img_arrow_4@-9 ");
    // Class 9 stands in no row, and the empty list has no opponent: neither may show an arrow.
    EXPECT_EQ(shown({9}, Mode::LIST), "");
    EXPECT_EQ(shown({}, Mode::LIST), "");
}

TEST_F(Icons, AllMarksBlinkAndAllValuesChangeTogether) {
    auto& manager = scene.add<FlashingIconManager>();
    auto& slow = scene.addChild("slow").add<FlashingIconComponent>();
    auto& fast = scene.addChild("fast").add<FlashingIconComponent>();
    manager.Reboot();
    SwitchParameterDisplayManager::Reboot();
    slow.Set();
    slow.SetFast(); // it blinks already
    fast.SetFast();
    // Two steps are 0.25 of time: the slow mark has reached 0.25 and the fast one 0.5. Had the
    // later SetFast() taken hold of the slow one, both would be at 0.5.
    for (int32_t i = 0; i < 2; ++i) world().frame(0.125);
    EXPECT_FLOAT_EQ(slow.widget->alpha(), 0.25f);
    EXPECT_FLOAT_EQ(fast.widget->alpha(), 0.5f);
    // Removed while it still blinks, so the manager has to manage without it in the frames that
    // follow.
    destroy(&slow.gameObject());
    fast.Clear();
    EXPECT_FALSE(fast.widget->isEnabled());

    // Sets the count back, since time has already passed in this test.
    SwitchParameterDisplayManager::Reboot();
    auto& icon = scene.addChild("face").add<ServantFaceIconComponent>();
    icon.Set(100, 4, -1, 0, make<IconLabelInfo>(IconKind::LEVEL, 80), make<IconLabelInfo>(IconKind::COST, 16),
             Status::GET, false, false);
    SwitchParameterDisplayManager::AddComponent(&icon);
    std::string values;
    for (int32_t i = 0; i < 24; ++i) {
        world().frame(0.125);
        float alpha = icon.iconLabel->textLabel->alpha();
        // Recording begins with the 16th frame, at time 2.0, where 80 is still full. It fades in
        // four steps to 2.5, where the text changes at alpha 0, and 16 is full again at 3.0, the
        // last frame.
        if (i >= 15) values += icon.iconLabel->textLabel->text() + "*" + std::to_string(int32_t(alpha * 100)) + " ";
    }
    EXPECT_EQ(values, "80*100 80*75 80*50 80*25 16*0 16*25 16*50 16*75 16*100 ");
}

TEST_F(Icons, BonusesGoOnChangingBehindAnotherScreen) {
    scene.add<FlashingIconManager>(); // keeps the time
    SwitchParameterDisplayManager::Reboot();
    auto& screen = scene.addChild("screen");
    auto& icon = screen.addChild("bonus").add<EventUpValIconComponent>();
    icon.Set({make<EventMargeItemUpValInfo>(1, 100), make<EventMargeItemUpValInfo>(1, 200)});
    std::string first = icon.paramLabel->text();
    auto pass = [](int32_t eighths) {
        while (eighths--) world().frame(0.125);
    };
    // 18 steps are 2.25, halfway through the fade from 2.0 to 2.5 that the test before shows.
    pass(18); // fading out
    screen.isActive(false);
    // Brings the time to 3.25 while the screen is hidden. The second bonus must then be there at
    // full alpha, not the first one still half faded.
    pass(8);
    screen.isActive(true);
    EXPECT_EQ(icon.paramLabel->alpha(), 1);
    EXPECT_NE(icon.paramLabel->text(), first);
    // 24 steps are a whole turn of 3.0; with two bonuses that leads back to the first.
    pass(24);
    EXPECT_EQ(icon.paramLabel->text(), first);
}

TEST_F(Icons, FadersTellTheirEndAndWindowsTakeTouchesOnlyWhenOpen) {
    auto& o = scene.addChild("white");
    auto& cover = o.add<Sprite>();
    auto& fader = o.add<WidgetFader>();
    std::string told;
    fader.FadeStart(Colour(1), 0.5f, true, [&] { told += "a"; }); // shows what is behind
    fader.FadeStart(Colour(1), 9, false, [&] { told += "b"; });   // too late: only the callback counts
    // Three steps are 0.375 of the 0.5 that the first call asked for, which leaves an alpha of
    // 0.25. With the 9 of the second call it would hardly have moved.
    for (int32_t i = 0; i < 3; ++i) world().frame(0.125);
    EXPECT_NEAR(cover.alpha(), 0.25f, 0.01f);
    for (int32_t i = 0; i < 3; ++i) world().frame(0.125);
    EXPECT_EQ(cover.alpha(), 0);
    // The cover is already gone, so the callback must come at once. "bc" shows this, and also that
    // "b" took the place of "a" instead of joining it.
    fader.FadeStart(Colour(1), 0.5f, true, [&] { told += "c"; }); // nothing to do
    EXPECT_EQ(told, "bc");

    auto& window = *buildTemplate("Window MoveWindowComponent openposition=100,0,0 contentscolliderlist=button\n"
                                  "  button Collider 0,0 50x50\n",
                                  "Window")
                        .release();
    // release() gave up ownership above, so the world has to take the window over and clears it
    // away with the rest.
    world().addRoot(&window);
    auto& slide = *window.get<MoveWindowComponent>();
    auto& button = *window.child("button")->get<Collider>();
    // A closed window must not take touches, even before it was first moved.
    EXPECT_FALSE(button.isEnabled());
    slide.tglWindow();
    // At 0.75 the window is still sliding and its button stays off; four steps later, at 1.25, it
    // has arrived at the openposition of the template and the button works.
    for (int32_t i = 0; i < 6; ++i) world().frame(0.125);
    EXPECT_FALSE(button.isEnabled());
    for (int32_t i = 0; i < 4; ++i) world().frame(0.125);
    EXPECT_TRUE(button.isEnabled() && slide.isOpen());
    EXPECT_EQ(window.localPosition().x, 100);
    // Closing works the other way round: the button is off at once, before the window has moved.
    slide.tglWindow();
    EXPECT_FALSE(button.isEnabled());
}
