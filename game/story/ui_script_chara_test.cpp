// Figures of a story: how one image becomes another, and what effects leave behind.
#include "game/assets/test_storage.h"
#include "game/effect/common_effect_component.h"
#include "game/effect/program_effect_manager.h"
#include "game/masterdata/tables/servant/servant_script.h"
#include "game/masterdata/test_tables.h"
#include "game/story/ui_script_chara.h"
#include <gtest/gtest.h>

namespace game {
namespace {
// Every test begins with a character whose first picture is loaded and fully visible. told is
// emptied after that, so it holds just the words of the callbacks that ran in the test itself, in
// their order.
struct StoryFigures : StorageTest {
    TestTables tables;
    GameObject& stage = world().addRoot(new GameObject("stage"));
    UIScriptFigure* figure = nullptr;
    std::string told;

    StoryFigures() {
        tables.fill<ServantScriptMaster>(R"([{"id":1}])");
        for (std::string id : {"1001001", "1001002", "1001003"}) publish("CharaFigure/" + id, picture(id));
        publish("Wipe/circleOut", picture("circleOut"));
        publish("Wipe/circleIn", picture("circleIn"));
        publish("Image/1", picture("1"));
        publish("Effect/Talk/bit_talk_12",
                bundleOf({{"bit_talk_12.template.txt", "CommonEffectComponent loop=true endtime=0 losttime=1\n"}}));
        setUp();
        figure = &stage.addChild("figure").add<UIScriptFigure>();
        figure->SetCharacter("1001001", Face::Type::NORMAL, say("set "));
        runUntil([&] { return !told.empty(); });
        figure->SetAlpha(1);
        told.clear();
    }
    // Four by four pixels of four bytes make the 64 bytes. The name given here comes back as the
    // name of the texture, which is how seen() tells the pictures apart.
    static std::string picture(const std::string& name) {
        return bundleOf({{name + ".png", writePicture({4, 4, std::vector<uint8_t>(64, 255)})}});
    }
    std::function<void()> say(std::string what) {
        return [this, what] { told += what; };
    }
    // Time passes in steps of 0.05, and a broken step counts as a whole one: 0.12 gives three
    // frames. The small bound swallows what rounding leaves over, which would otherwise add a
    // frame.
    static void frames(double seconds) {
        for (; seconds > 1e-6; seconds -= 0.05) world().frame(0.05);
    }
    // The pictures that can be seen, with their alpha in tenths.
    std::string seen() const {
        std::string all;
        for (auto each : figure->gameObject().allBelow<UIStandFigureM>()) {
            // A figure has two renderers, and either may be empty, hidden or transparent. Leaving
            // those out means that a comparison with a single entry also proves that the old
            // picture is gone.
            if (each->textureList.empty() || !each->bodyRenderer->gameObject().isShown() || each->alpha() <= 0)
                continue;
            all += each->textureList[0]->name() + ":" + std::to_string(int32_t(std::lround(each->alpha() * 10))) + " ";
        }
        return all;
    }
};
}

TEST_F(StoryFigures, OneImageBecomesAnother) {
    for (std::string kind : {"normal", "fade", "blink", "crossFade"}) {
        // "normal" gets no time and has to be over as soon as its picture is loaded, while the
        // others must still be under way then.
        bool isSlow = kind != "normal";
        figure->ChangeCharacter(kind, isSlow ? 0.5f : 0, "1001002", Face::Type::NORMAL, say(kind));
        runUntil([&] { return !AssetManager::LoadIsBusy(); });
        EXPECT_EQ(figure->IsChange(), isSlow) << kind;
        frames(1.5);
        EXPECT_EQ(told, kind);
        EXPECT_EQ(seen(), "1001002:10 ") << kind;
        EXPECT_FALSE(figure->IsChange() || figure->IsBusyMoveAlpha()) << kind;
        // Goes back to the first picture, so that the next kind starts from the same state. It
        // also tries each kind without time and with an empty callback.
        figure->ChangeCharacter(kind, 0, "1001001", Face::Type::NORMAL, {});
        runUntil([&] { return !figure->IsChange(); });
        EXPECT_EQ(seen(), "1001001:10 ") << kind;
        told.clear();
    }
}
TEST_F(StoryFigures, TurnsAsFarAsItIsTold) {
    auto node = figure->gameObject().find("baseRoll1");
    // Starts the same turn twice without a reset between, so the second angle shows what happens
    // when the figure already stands at the target. SetRoll puts it back to 0 for the next case.
    auto halfWay = [&](auto start) { // of a turn that takes a second, and of the same once more
        std::string angles;
        for (int32_t i = 0; i < 2; ++i) {
            start();
            frames(0.5);
            angles += std::to_string(std::lround(node->localEulerAngles().z)) + " ";
            frames(1);
            EXPECT_FALSE(figure->IsRoll());
        }
        figure->SetRoll(0, {});
        return angles;
    };
    // A whole turn ends where it began, so the second one again runs from 0 to 360 and is at 180
    // half way.
    EXPECT_EQ(halfWay([&] { figure->StartRollEx(1, 360, {}); }), "180 180 ");
    // The angle is a target and not an addition: the first turn passes 135 on its way to 270, the
    // second has nowhere left to go and stays at 270.
    EXPECT_EQ(halfWay([&] { figure->StartRollEx(1, 270, {}); }), "135 270 ");
    // Half way from 0 to -60 is -30, read as 330. The second turn starts at 300, and half way from
    // there to -60 is 120.
    EXPECT_EQ(halfWay([&] { figure->StartRollEx(1, -60, {}); }), "330 120 "); // from 300, the other way round
    // StartRoll takes -60 as 300, so it goes forwards through 150, and the second call finds the
    // figure already there.
    EXPECT_EQ(halfWay([&] { figure->StartRoll(1, -60); }), "150 300 ");
}
TEST_F(StoryFigures, ALaterChangeTakesTheEarlierOnesPlace) {
    figure->ChangeCharacter("fade", 1, "1001002", Face::Type::NORMAL, say("a"));
    figure->ChangeCharacter("fade", 1, "1001003", Face::Type::NORMAL, say("b")); // before the first is there
    // The second call ends the first on the spot, so "a" is told although its picture has not
    // come. A caller who waits for that callback would otherwise hang.
    EXPECT_EQ(told, "a");
    // Loading has to be over first, so that the next half second falls into the fade and not into
    // the wait for the picture.
    runUntil([&] { return !AssetManager::LoadIsBusy(); });
    frames(0.5);
    figure->ChangeCharacter("crossFade", 1, "1001001", Face::Type::NORMAL, say("c")); // in the middle of it
    EXPECT_EQ(told, "ab");
    runUntil([&] { return !figure->IsChange(); });
    EXPECT_EQ(told, "abc");
    EXPECT_EQ(seen(), "1001001:10 ");
}
TEST_F(StoryFigures, EffectsGiveTheFigureBackAsTheirNameSays) {
    // lasts is how long the effect really runs, which need not be the time asked for: "erasure"
    // gets 0 and takes 2 seconds, "wipe" gets 1 and takes 5.
    struct Case {
        const char* name;
        float time, lasts;
        bool isSeenAfter;
    } cases[] = {{"erasure", 0, 2, false},          {"erasureReverse", 1, 1, false}, {"enemyErasure", 1, 1, false},
                 {"darkEnemyErasure", 1, 1, false}, {"flashErasure", 1, 1, false},   {"appearance", 1, 1, true},
                 {"appearanceReverse", 1, 1, true}, {"wipe", 1, 5, false},           {"darkWipe", 1, 5, false},
                 {"wipeTime", 1, 1, false},         {"wipeTimeRe", 1, 1, true},      {"flash", 1, 5, false}};
    auto& body = *figure->gameObject().getBelow<UIStandFigureM>();
    auto shader = [&] { return body.bodyRenderer->sharedMaterial()->shader()->name(); };
    auto usual = shader();
    auto isBusy = [&] { return ProgramEffectManager::IsBusy(figure->baseSpecialEffect); };
    for (auto& c : cases) {
        for (std::string way : {"whole", "stopped", "skipped"}) {
            auto what = c.name + (" " + way);
            // The alpha starts as the opposite of what is expected at the end, so an effect that
            // leaves it untouched fails.
            figure->SetAlpha(!c.isSeenAfter);
            figure->SetFilter("normal", {1, 0, 0, 1});
            figure->SetSpecialEffect({.name = c.name, .time = c.time, .isSkip = way == "skipped"});
            // Even a skipped effect counts as busy until the next frame has passed, so a caller
            // can wait for all of them in the same way.
            EXPECT_TRUE(isBusy()) << what;
            if (way != "skipped") {
                runUntil([&] { return ProgramEffectManager::IsStart(figure->baseSpecialEffect); });
                EXPECT_NE(shader(), usual) << what;
                frames(c.lasts * 0.5);
                EXPECT_TRUE(isBusy()) << what;
            }
            // The second half of the effect, and 1.3 seconds more for a sub effect that still
            // fades away. An effect of 2 seconds thus gets 1 and then 2.3.
            if (way == "whole") frames(c.lasts * 0.5 + 1.3);
            if (way == "stopped") ProgramEffectManager::Stop(figure->baseSpecialEffect);
            frames(0.05);
            EXPECT_FALSE(isBusy()) << what;
            EXPECT_EQ(shader(), usual) << what;
            EXPECT_EQ(body.alpha(), c.isSeenAfter) << what;
            // The effect works with another shader, so the filter set before it has to be there
            // again on the usual one.
            EXPECT_EQ(body.bodyRenderer->sharedMaterial()->colour("_FilterColor"), Colour(1, 0, 0, 1)) << what;
        }
    }
    figure->SetSpecialEffect({.name = "none"});
    EXPECT_FALSE(isBusy());
}
TEST_F(StoryFigures, ASubEffectGoesWithTheSweepAndIsWaitedFor) {
    figure->SetSpecialEffect({.name = "erasure", .time = 1});
    auto place = [&]() -> std::optional<float> {
        auto effect = figure->baseSpecialEffect->getBelow<CommonEffectComponent>();
        if (!effect) return {};
        return effect->gameObject().localPosition().y;
    };
    runUntil([&] { return place(); });
    frames(0.5);
    ASSERT_TRUE(place());
    EXPECT_TRUE(*place() < -50 && *place() > -766) << *place();
    // That makes 1.1 seconds for a sweep of 1: the sweep is over, but the manager stays busy as
    // long as the sub effect is there.
    frames(0.6);
    EXPECT_TRUE(place() && ProgramEffectManager::IsBusy(figure->baseSpecialEffect)) << "it fades away";
    frames(1.5);
    EXPECT_FALSE(place() || ProgramEffectManager::IsBusy(figure->baseSpecialEffect));
}
TEST_F(StoryFigures, APictureIsCutInStaysAndIsCutOut) {
    auto& image = stage.addChild("image").add<UIScriptImage>();
    image.SetCharacter("1", Face::Type::NORMAL, say("set"));
    runUntil([&] { return !told.empty(); });
    image.SetAlpha(0);
    auto alpha = [&] { return image.gameObject().getBelow<UIImageM>()->alpha(); };
    // Before any cut the picture counts as started and not as cutting, so waiting for either of
    // them ends at once.
    EXPECT_TRUE(!image.IsCut() && image.IsCutStart());
    image.SetCutin("circleOut", 1, 0, false, true);
    EXPECT_TRUE(image.IsCut() && !image.IsCutStart()) << "it is on its way";
    // With isPause the wipe stops at its beginning: IsCutStart turns true and IsCut false, and the
    // alpha stays 0 until ResumeCutin.
    runUntil([&] { return image.IsCutStart(); });
    EXPECT_TRUE(!image.IsCut() && alpha() == 0) << "it waits";
    image.ResumeCutin(false);
    EXPECT_TRUE(image.IsCut());
    frames(1.1);
    EXPECT_TRUE(!image.IsCut() && alpha() == 1);
    image.SetCutout(0.5f, false);
    EXPECT_TRUE(image.IsCut());
    frames(0.6);
    EXPECT_TRUE(!image.IsCut() && alpha() == 0);
}
TEST_F(StoryFigures, MovesComeToTheirEnds) {
    auto at = [&] { return Vec2(figure->gameObject().localPosition()); };
    figure->SetBasePosition({10, 0, 0});
    figure->MovePosition(0, {50, 0, 0});
    EXPECT_TRUE(at() == Vec2(50, 0) && !figure->IsMove());
    // The two seconds cover both ways, so the far point is reached after one. The way back leads
    // to 50, where the move began, and not to the base position of 10.
    figure->MoveReturnPosition(2, {90, 0, 0});
    frames(1);
    EXPECT_NEAR(at().x, 90, 4);
    EXPECT_TRUE(figure->IsMove());
    frames(1.1);
    EXPECT_TRUE(at() == Vec2(50, 0) && !figure->IsMove()) << "back to where it stood";
    figure->MoveAttack("normal", 0, {0, 0, 0});
    EXPECT_TRUE(figure->IsMove()) << "an attack without a time takes half a second";
    frames(0.6);
    EXPECT_TRUE(at() == Vec2(0, 0) && !figure->IsMove());
    // A duration of 0 does not end the shaking at once. The call with nothing but zeros stops it
    // and puts baseShake back to its place.
    figure->Shake(0, 0.05f, 10, 5);
    EXPECT_TRUE(figure->IsShake());
    figure->Shake(0, 0, 0, 0);
    EXPECT_TRUE(!figure->IsShake() && figure->baseShake->localPosition() == Vec3(0));
}
}
