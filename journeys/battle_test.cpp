// Battles as a player fights them: won over several waves, lost, given up, and gone on with after the game was closed.
#include "engine/view/input.h"
#include "engine/view/label.h"
#include "engine/view/renderer.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/figure/flat_figure.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/cards/battle_command_component.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/director/battle_actors.h"
#include "game/stage/panels/battle_np_gauge_system_component.h"
#include "game/stage/panels/battle_performance_player.h"
#include "game/stage/panels/battle_servant_param_component.h"
#include "game/ui/parts/drum_roll_label.h"
#include "journeys/fighter.h"
#include "journeys/hub.h"

namespace journeys {
// Fixture for the battles below. enter() prepares the server's rows first and only then walks
// through the hub into the quest, so strength is settled before the battle starts; after that a
// test drives the fight through a Fighter. Meanwhile frame() keeps watch over the charges, so a
// jumping charge fails whichever test is running.
struct Battle : Journey {
    struct Charge {
        game::BattleServantData* whose = nullptr;
        int32_t shown = 0;
        bool sinks = false;
    };
    // Keyed by the place of the panel in the party, not by servant. An entry outlives its frame,
    // and whose tells when somebody else has taken that place, so two servants' charges are never
    // compared.
    std::map<int32_t, Charge> charges;
    // A charge grows until a device takes all of it. One that sinks and rises again has jumped.
    void frame() override {
        Journey::frame();
        auto party = world().find<game::BattlePerformancePlayer>();
        for (size_t i = 0; party && i < party->list_param.size(); ++i) {
            auto& panel = party->list_param[i];
            auto whose = panel.getData().get();
            // A panel without data or without npcomp reads as 0, which also starts the watch
            // afresh.
            int32_t now = whose && panel.npcomp ? std::atoi(panel.npcomp->label->text().c_str()) : 0;
            auto& before = charges[int32_t(i)];
            // Something shown above 0 is needed to compare with. After 100, 60, 0 the charge may
            // rise again, because 0 ends the comparison; 100, 60, 80 is a failure.
            bool isSame = before.whose == whose && before.shown > 0;
            if (isSame && before.sinks && now > before.shown)
                ADD_FAILURE() << "the charge of member " << i + 1 << " jumps from " << before.shown << " to " << now;
            // Sinking is remembered while the number stands still, so 100, 60, 60, 80 is caught as
            // well. The rise itself clears it, and one jump is told once, not on each later frame.
            before = {whose, now, isSame && (now < before.shown || (before.sinks && now == before.shown))};
        }
    }
    // Enters the quest's battle with a party of that strength, whoever comes along included.
    void enter(int32_t questId, int64_t hp, int64_t attack) {
        enterHub();
        auto strengthen = [=](server::Row servant) {
            servant.set("hp", hp);
            servant.set("atk", attack);
        };
        server.look([&](server::World& world) {
            // Lent servants lie in other people's rows, so each person's are changed: whichever
            // support the hub picks then has the given strength.
            for (auto& person : world.people())
                for (auto& lent : person.value("userSvtLeaderHash").items()) {
                    strengthen(server::Row(lent));
                    server::Row(lent).set("equipTarget1", nullptr);
                }
        });
        become([=](server::Player& player) {
            // The rows from all() serve to find the ids; what is changed is the row that edit()
            // gives for each id.
            for (auto& servant : player.all("userSvt")) strengthen(player.edit("userSvt", {servant["id"]}));
            player.edit("userGame").set("carryOverActPoint", 9000); // he never tires
            // Quests after 1000001 are entered with that one already won, while 1000001 itself is
            // entered without any win added here.
            if (questId > 1000001) haveWon(player, {1000001});
        });
        begin(questId);
    }
    // Stops at the start button and waits for nothing after it. The test at the title needs this,
    // since it closes the game while the story is still on screen; begin() adds the waiting and
    // skipping.
    void setOut(int32_t questId) {
        Hub hub(*this);
        hub.chooseBoard(100);
        hub.choosePlace(questId == 1000001 ? 10001 : 10002);
        hub.chooseQuest(questId);
        hub.chooseSupport();
        tap("partyStartButton");
    }
    void begin(int32_t questId) {
        setOut(questId);
        // Either a story or the cards may come first, so both end the wait, and a story is skipped
        // only if it is what came.
        waitUntil([&] { return canTouch("ScriptManager/skipButton") || canTouch("attackButton"); }, "story or battle");
        if (canTouch("ScriptManager/skipButton")) skipStory();
    }
};

TEST_F(Battle, IsWonOverSeveralWavesAndWithDevices) {
    enter(1000002, 90000, 12); // too weak to win before somebody has his device ready
    Fighter fighter(*this);
    show("battle-1-tactics");
    fighter.useSkill(2, 1);
    see("en_ground/BillBoard"); // the aura of his buff
    fighter.awaitTurn();
    fighter.useSkill(2, 3);
    see("en_waist/EffectLook"); // and what another one looks like
    fighter.aimAt(2);
    fighter.openCards();
    show("battle-2-cards");
    fighter.strike();
    see("2nd Attack");
    see("card/battleCommand"); // what strikes lies beside it
    show("battle-3-strike");
    fighter.awaitTurn();
    bool hasDevice = false;
    int32_t turns = 1;
    // One turn has been played above, hence the count from 1. The limit keeps a battle that never
    // ends from running on: the loop then stops in his turn, and the check for the victory fails.
    for (; fighter.isMyTurn() && turns < 150; ++turns) {
        fighter.openCards();
        // True just once. exchange() runs only when a device is ready, and from then on it returns
        // true, so later devices are struck without being looked at again.
        bool isFirst = fighter.hasDevice() && !std::exchange(hasDevice, true);
        fighter.strike();
        if (isFirst) {
            see("way/skip");
            wait(2);
            show("battle-8-device");
            tap("way/skip"); // all of it happens, at once
            seeNoMore("way/skip");
            // The weak attack has served its purpose once a device was seen. Raising it in the
            // running battle lets the remaining waves fall in few turns.
            for (auto& member : world().find<game::BattleData>()->getPlayerServantList()) member->atk = 225;
        }
        fighter.awaitTurn();
    }
    EXPECT_TRUE(hasDevice);
    ASSERT_TRUE(fighter.isWon());
    fighter.leave();
    returnToHub();
}
TEST_F(Battle, SomeSkillsHaveAShowOfTheirOwn) {
    enter(1000002, 9000, 22);
    Fighter fighter(*this);
    // Only begun, not waited for: the show has to be seen while it runs, and awaitTurn() comes
    // after that. By then nothing of it may be left.
    fighter.beginSkill(2, 2);
    see("cutinRootTr/place1");
    see("先鋒號令　Lv.1");
    show("battle-6-skill");
    fighter.awaitTurn();
    EXPECT_FALSE(sees("cutinRootTr"));
    EXPECT_EQ(read("list_param2/skillIcon2/turnNoLabel"), "7"); // until he can use it again
    tap("skillBtn");                                            // the leader's own, in which he takes part
    tap("masterSkill2/touch");
    tap("skillConfWindow/okButton");
    tap("selectSvtWindow/servantTop1");
    see("UIMasterFigureTextureOld");
    // The figure in the show must be the one that fits the player's own row, so the two are
    // compared instead of naming a fixed value.
    EXPECT_EQ(find("UIMasterFigureTextureOld")->get<game::UIMasterFigureTextureOld>()->genderType,
              column("userGame", {}, "genderType"));
    show("battle-6-leader");
    fighter.awaitTurn();
}
TEST_F(Battle, WhoeverHoldsOnSaysSo) {
    enter(1000001, 1, 1);
    Fighter fighter(*this);
    fighter.useSkill(2, 3);
    bool holdsOn = false;
    // With 1 hp and 1 attack the party can neither take much nor win soon, so the enemies get
    // their blows in. The loop ends when the words were seen or when no further turn comes, and a
    // defeat without them fails below.
    while (!holdsOn && fighter.isMyTurn()) {
        fighter.openCards();
        fighter.strike();
        // The words pass quickly, so they are caught inside the condition and kept in holdsOn;
        // looking after the wait could be too late. The next turn or a defeat ends the wait too.
        waitUntil([&] { return (holdsOn = sees("撐住了！")) || fighter.isMyTurn() || fighter.isLost(); },
                  "the enemies' answer", Line::current(), 90);
    }
    EXPECT_TRUE(holdsOn);
    show("battle-10-holds-on");
}
TEST_F(Battle, ShowsWhoStandsThereAndWhatLastsOnHim) {
    enter(1000001, 9000, 22);
    Fighter fighter(*this);
    fighter.useSkill(2, 1);
    tap("list_param2/back");
    tap("StateBtn");
    see("攻擊力提升狀態");
    tap("list_param2/showBuffComponent/touch");
    see("buffConfWindow/detailLabel");
    // The first pass puts both fingers down, the second lifts them. Counting starts at 1 in each
    // pass and the order is the same, so each finger is lifted where it was pressed.
    for (bool isDown : {true, false}) { // with two fingers: a skill is asked about, and nothing covers the way out
        int32_t finger = 1;
        for (auto what : {"list_param2/skillIcon1/touch", "list_param2/showBuffComponent/touch"}) {
            // Input wants pixels, while placeOf() counts units from the middle of the screen. If
            // 1280 by 720 pixels were 576 units high, a unit would be 1.25 pixels, and the place
            // (100, 0) would be pressed at (765, 360).
            auto at = Vec2(Screen::width(), Screen::height()) / 2.0f +
                      placeOf(*find(what)) * (float(Screen::height()) / Screen::unitsHigh());
            isDown ? Input::press(finger++, at) : Input::lift(finger++, at);
        }
        // Both fingers stay down for a moment, so that the game runs with the two held at once
        // before they are lifted.
        wait(0.1);
    }
    wait(0.5);
    show("two-fingers");
    tap("skillConfWindow/btn_close");
    seeNoMore("skillConfWindow");
    auto name = read("confwindowComp/shortNameLabel");
    tap("list_param1/back"); // another one, without closing
    // The window stays open and only its content changes, so seeing it proves nothing; another
    // name does.
    waitUntil([&] { return read("confwindowComp/shortNameLabel") != name; }, "the other one's details");
    seeNoMore("buffConfWindow");
    show("battle-9-details");
    tap("AbillityBtn");
    tap("list_param3/back"); // nothing lasts on this one, which is told on the other tab alone
    wait(0.5);
    EXPECT_FALSE(sees("buffListView/nothingLabel"));
    tap("list_param3/back");
    seeNoMore("confwindowComp");
    waitUntil([&] { return fighter.isMyTurn(); }, "the way to the cards");
    EXPECT_EQ(read("list_param1/totalhplabel"), "9,000/9,000");
    fighter.strikes();
    wait(1.5);
    // The smallest share of hp among the three. Below 1 it shows that somebody was hurt, without
    // which the gauges would have been compared only while full.
    float least = 1;
    for (std::string member : {"list_param1", "list_param2", "list_param3"}) {
        auto share = shareIn(read(member + "/totalhplabel"));
        EXPECT_NEAR(fullness(member + "/frontGauge"), share, 0.01f) << member;
        // The label counts in hundredths of the gauge: "35" has to go with a slider filled to
        // 0.35.
        EXPECT_NEAR(fullness(member + "/sliderlist1"), float(numberIn(read(member + "/npcomp/label"))) / 100, 0.01f);
        least = std::min(least, share);
    }
    EXPECT_LT(least, 1);
}
TEST_F(Battle, WindowsThatOnlyTellCloseByATapBesideThem) {
    enter(1000001, 9000, 25);
    Fighter fighter(*this);
    // Checks more than the closing: the turn must be his again afterwards, so that the next window
    // can be opened from there.
    auto closes = [&](const std::string& window, Vec2 beside) {
        see(window);
        wait(0.5);
        tapAt(beside);
        seeNoMore(window);
        waitUntil([&] { return fighter.isMyTurn(); }, "his turn without " + window);
    };
    tap("spellBtn");
    closes("win_Spell", {-440, 0});
    tap("menuBtn");
    closes("win_Menu", {-480, 0});
    hold("svtParamList1/back");
    closes("win_EnemyConf", {0, -200});
    tap("list_param1/back");
    closes("confwindowComp", {508, 100});
    tap("menuBtn");
    tap("itemButton");
    see("itemListWindow/notgetLabel");
    wait(0.5);
    tapAt({-440, 0}); // one after the other, as its button does
    seeNoMore("itemListWindow");
    // The menu is not opened again before this. The tap beside the item list may close the list
    // alone, and the menu beneath it has to be there still.
    tap("volumeButton");
    see("setVolumeWindow/btn_close");
    wait(0.5);
    tapAt({-440, 0});
    seeNoMore("setVolumeWindow");
}
TEST_F(Battle, WaitsWhileHeThinks) {
    enter(1000001, 9000, 25);
    Fighter fighter(*this);
    fighter.strikes();
    wait(1);
    // Both are asked, for an actor may have the right animation chosen and yet stand still in it.
    for (auto actor : world().find<game::BattleActors>()->all()) { // nobody stands like a statue
        EXPECT_EQ(actor->fbxcomponent().animename, "wait") << actor->uniqueID();
        EXPECT_TRUE(actor->fbxcomponent().isPlaying()) << actor->uniqueID();
    }
    // Two quick taps have to leave the skills open, not open and fold them again.
    tapTwice("skillBtn");
    see("masterSkill1");
    wait(0.5);
    pressBack(); // folds them, and deals nothing
    seeNoMore("masterSkill1");
    wait(0.5);
    EXPECT_TRUE(fighter.isMyTurn());
    fighter.openCards();
    // The sprite's name tells how far the choice has come: it ends in 2 after one card and in 3
    // after two. A double tap that took the card back, or counted twice, would show here.
    auto left = [this] { return find("selectinfo_sprite")->get<Sprite>()->spriteName(); };
    tapTwice(Fighter::card(1)); // is chosen, and not let go of again
    wait(0.5);
    EXPECT_EQ(left(), "img_battle_select2");
    fighter.choose(1);
    EXPECT_EQ(left(), "img_battle_select3");
    fighter.closeCards();
    fighter.awaitTurn();
    pressBack();
    see("win_Retire/ok");
}
TEST_F(Battle, IsLostAndWonAllTheSame) {
    enter(1000001, 1, 25);
    Fighter fighter(*this);
    // Looked up anew at each call, since the object that stands there after the defeat need not be
    // the one from before.
    auto place = [] { return world().find<game::BattleActors>()->getServantObjectFromIndex(0, false)->position().x; };
    float before = place();
    fighter.fall();
    ASSERT_TRUE(fighter.isLost());
    show("battle-5-defeat");
    int32_t lastWords = 0;
    // Adds 1 for each id below 20 whose last voice was of this type. One is enough, whoever spoke
    // it.
    for (int32_t id = 0; id < 20; ++id) lastWords += game::ServantAssetLoadManager::GetLastVoiceType(id) == "B160";
    EXPECT_GT(lastWords, 0);
    tap("contPerf/stoneButton"); // who only looks what that costs finds back
    see("contPerf/useStone");
    wait(0.5);
    show("battle-5-stones");
    tap("contPerf/toSpells");
    fighter.riseAgain();
    if (!fighter.isMyTurn()) fail("look");
    EXPECT_TRUE(fighter.isMyTurn());
    EXPECT_NEAR(place(), before, 0.1f);
}
// What a battle has loaded, made and sounded goes with it. JOURNEY_BATTLES=50 fights longer.
TEST_F(Battle, LeavesNothingBehind) {
    // Takes stock as a map: each loaded asset under its name, and the number of all objects in the
    // world. When two such maps differ, the failure names the assets that stayed.
    auto left = [] {
        std::map<std::string, int32_t> things;
        for (auto& entry : game::AssetManager::entriesOf(game::AssetData::Type::ASSET_STORAGE)) {
            if (!entry->IsEmpty()) things[entry->Name()] = 1;
        }
        // A std::function, because it calls itself for the children.
        std::function<void(GameObject&)> count = [&](GameObject& object) {
            ++things["objects"];
            for (auto child : object.children()) count(*child);
        };
        for (auto root : world().roots()) count(*root);
        return things;
    };
    enter(1000001, 90000, 225);
    std::map<std::string, int32_t> before;
    // The stock after the second battle is compared with that after the last, so it takes at least
    // three for the comparison to tell anything.
    int32_t battles = std::getenv("JOURNEY_BATTLES") ? std::atoi(std::getenv("JOURNEY_BATTLES")) : 3;
    for (int32_t i = 1; i <= battles; ++i) {
        Fighter fighter(*this);
        fighter.useSkill(2, 1);
        fighter.strikes();
        // The one turn may or may not win the battle, and each end has its own way out to the hub.
        fighter.isWon() ? fighter.leave() : fighter.giveUp();
        returnToHub();
        wait(3);                     // what is unloaded goes a little later
        if (i == 2) before = left(); // the first battle brings what stays for all of them
        // enter() has begun the first battle, so each pass begins the next one, and the last pass
        // begins none: the stock is taken in the hub.
        if (i < battles) begin(1000001);
    }
    EXPECT_EQ(left(), before);
}
TEST_F(Battle, IsLostForGood) {
    enter(1000001, 1, 25);
    Fighter fighter(*this);
    fighter.openCards();
    fighter.strike();
    // Catches the middle of the dissolving: only values between 0.5 and 2 count. An empty place in
    // the list or an actor without a mesh gives 0 and so is passed over.
    auto isHalfGone = [](const Ptr<GameObject>& one) {
        auto body = one ? one->getBelow<SkinnedMeshRenderer>() : nullptr;
        auto from = body ? body->material()->number("_ClipSharpnessY") : 0;
        return from > 0.5f && from < 2;
    };
    // Watched for right after the strike, because it passes: waiting for the turn first could miss
    // it.
    waitUntil([&] { return std::ranges::any_of(world().find<game::BattleActors>()->PlayerActorList(), isHalfGone); },
              "the fallen to dissolve from the feet up");
    fighter.awaitTurn();
    fighter.fall();
    ASSERT_TRUE(fighter.isLost());
    fighter.acceptDefeat();
    returnToHub();
}
TEST_F(Battle, IsGivenUpAfterASpell) {
    enter(1000001, 9000, 25);
    Fighter fighter(*this);
    pressBack(); // asks whether he gives up
    see("win_Retire/ok");
    pressBack();
    seeNoMore("win_Retire/ok");
    fighter.useSpell(1, 2);
    ASSERT_TRUE(fighter.isMyTurn());
    fighter.giveUp();
    returnToHub();
    // A battle left open would be offered at the title, as the next test shows. After giving up,
    // the way back must lead past no such question.
    restart();
    comeBack(); // nothing is left to go on with
}
TEST_F(Battle, GoesOnAfterTheGameWasClosed) {
    enter(1000001, 9000, 25);
    Fighter fighter(*this);
    fighter.strikes();
    auto turn = fighter.turn();
    restart();
    tap("TitleScene/tapArea");
    tap("CommonConfirmDialog/DecideButton");
    fighter.awaitTurn();
    // Compared with what was read before, and then with the words themselves: one turn was played,
    // so it is the second. Two equal but wrong labels would pass the first check alone.
    EXPECT_EQ(fighter.turn(), turn);
    EXPECT_EQ(turn, "第2回合");
}
// He taps on while nothing seems to happen, five times a second and all over the screen. What the title asks then is
// still to be answered.
TEST_F(Battle, IsNotGivenUpByTappingOnAtTheTitle) {
    auto tapOn = [&](const char* answer) {
        static constexpr Vec2 places[] = {{-130, -152}, {-250, -164}, {0, -164}, {130, -152}, {250, -164}};
        tap("TitleScene/tapArea");
        // Six rounds over five places make thirty taps. Each takes 0.08 and a pause of 0.1, so he
        // taps on for more than five seconds in all.
        for (int32_t row = 0; row < 6; ++row)
            for (auto place : places) {
                drag(place, place, 0.08); // without a look
                wait(0.1);
            }
        // The answer must still be there to be given: none of the thirty taps may have answered in
        // his place.
        EXPECT_TRUE(sees(answer)) << answer;
        tap(answer);
    };
    open();
    tapOn("同意");
    enterName();
    readNews();
    setOut(1000001);
    see("ScriptManager/skipButton");
    // Closed in the middle of the story, before any turn. The title then offers another answer
    // than after the second restart, which comes in the battle itself.
    restart();
    tapOn("從中斷處繼續");
    skipStory();
    Fighter(*this).awaitTurn();
    restart();
    tapOn("繼續戰鬥");
    Fighter(*this).awaitTurn();
}
// Each card shows its chance of a critical hit, however the player comes to it.
TEST_F(Battle, TellsTheChancesOfItsCards) {
    enter(1000002, 90000, 12);
    Fighter fighter(*this);
    auto expectTold = [&](const char* when) {
        SCOPED_TRACE(when);
        wait(3);
        int32_t sum = 0;
        for (int32_t slot = 0; slot < 5; ++slot) {
            // Slots count from 0 here, while the cards on screen are named from 1: slot 0 is
            // cardTr1.
            auto& card = world().find<game::BattlePerformanceCommandCard>()->view(slot);
            auto shown = read("cardTr" + std::to_string(slot + 1) + "/card/percent");
            int32_t chance = card.getcommandData()->getCriticalPoint();
            // A card without a chance shows no text, which counts as 0. Otherwise the number that
            // the label is rolling towards is taken, not the digits it happens to show on the way.
            EXPECT_EQ(shown.empty() ? 0 : card.effects().criticallabel->getFinalCount(), chance) << slot;
            sum += chance;
        }
        // Without this, five empty cards with no chance at all would pass.
        EXPECT_GT(sum, 0);
    };
    auto& battle = *world().find<game::BattleData>();
    // Plays until there are points to share out among the cards, five turns at the most. The weak
    // attack set above keeps the battle from ending meanwhile.
    for (int32_t turn = 0; turn < 5 && battle.getTotalCriticalPoint() == 0; ++turn) {
        fighter.strikes();
        wait(3);
    }
    fighter.openCards();
    fighter.closeCards();
    fighter.awaitTurn();
    restart();
    tap("TitleScene/tapArea");
    tap("CommonConfirmDialog/DecideButton");
    fighter.awaitTurn();
    expectTold("after the next start");
    // Set in the battle's data, not by a blow, so that he falls within the player's turn. The
    // skill used next belongs to the first member, who still stands.
    world().find<game::BattleData>()->getFieldPlayerServantList()[1]->hp = 0;
    fighter.useSkill(1, 1);
    expectTold("when somebody has fallen in his turn");
    // With all enemies at 0 it takes only the next skill to win the wave, without a strike in
    // between. The cards checked afterwards are those of the wave that follows.
    for (auto& enemy : world().find<game::BattleData>()->getFieldEnemyServantList()) enemy->hp = 0;
    fighter.useSkill(1, 2);
    expectTold("when a skill has won the wave before");
}
}
