/*
 * Tests the stage in small scenes. A typical one builds a tree from a written layout, lets the
 * clock run in frames of 0.05 s and compares what the components show or report. Stage clears the
 * world after each test, so that nothing is left for the next. Its build and run are static, which
 * lets Weapons use them too, although it stands on StorageTest like Grounds and loads bundles that
 * it publishes first.
 */
#include "engine/core/test_log.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/layout.h"
#include "engine/scene/timeline.h"
#include "engine/view/camera.h"
#include "engine/view/light.h"
#include "engine/view/sprite.h"
#include "game/assets/test_storage.h"
#include "game/battle/test_battle.h"
#include "game/battle/test_buffs.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_point_upper.h"
#include "game/masterdata/test_tables.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/stage/cards/card_markers.h"
#include "game/stage/director/battle_banners.h"
#include "game/stage/director/battle_devices.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/field/battle_action_camera.h"
#include "game/stage/field/battle_performance_bg.h"
#include "game/stage/field/field_motion_manager.h"
#include "game/stage/results/battle_result_event_points.h"
#include "game/stage/sequence/battle_sequence_manager.h"
#include "game/stage/sequence/device_shows.h"
#include "game/stage/sequence/device_sounds.h"
#include "game/stage/windows/battle_select_servant_window.h"
#include "game/stage/windows/battle_window_component.h"
#include "game/ui/parts/small_icons.h"
#include <gtest/gtest.h>

using namespace game;

struct Stage : testing::Test {
    ~Stage() override { world().clear(); }
    static GameObject& build(const std::string& layout) {
        return world().addRoot(&buildTree(readLayout(layout, "test"), "scene"));
    }
    static void run(double seconds) {
        // What is left after repeated subtraction is rarely exactly zero. The small bound keeps
        // that rest from adding a frame, so run(0.2) makes four.
        for (; seconds > 1e-6; seconds -= 0.05) world().frame(0.05);
    }
};

// Graphs and buttons call operations by name, and all components of the object hear them.
TEST_F(Stage, AnOperationStandsOnOneComponentOnly) {
    // Each text names the components that stand together on one object. Names are compared only
    // within a text, so the two objects may share an operation.
    for (auto classes :
         {"BattlePerformance BattleRecords BattleActors BattleHits BattlePopUps BattleDrops BattleCutIns "
          "BattleSkillCutIns "
          "BattleVoices BattleBanners BattleGround BattleDevices BattleEndings BattleFades BattleReports "
          "BattleFieldEffectComponent BattleHitStopControl",
          "BattleActorControl BattleFBXComponent ActorMotions ActorLooks ActorAuras ActorVoice ActorDeath "
          "ActorSwaps"}) {
        std::map<std::string_view, std::string> owners;
        std::istringstream names(classes);
        for (std::string name; names >> name;) {
            auto type = findType(name);
            ASSERT_TRUE(type) << name;
            // Parents are searched as well, so an operation that two of the components inherit
            // from the same class is also reported.
            for (; type; type = type->parent) {
                for (auto& operation : type->operations) {
                    auto [known, isNew] = owners.emplace(operation.name, name);
                    // The same component may meet a name twice on its way up, as when it declares
                    // again what its parent has. Only a second component is an error.
                    EXPECT_TRUE(isNew || known->second == name)
                        << operation.name << ": " << known->second << ", " << name;
                }
            }
        }
    }
}

TEST_F(Stage, ABattleClipCallsItsMarksAndTellsItsEnd) {
    auto& scene = build("scene\n"
                        "  actor BattleFBXComponent\n"
                        "    model ClipPlayer\n"
                        "      part\n"
                        "      clips\n"
                        "        wait 1 Loop\n"
                        "          part x  0 0  1 1\n"
                        "        attack_a 0.5\n"
                        "          part x  0 0  0.5 1\n");
    auto& fbx = *scene.getBelow<BattleFBXComponent>();
    std::string heard;
    fbx.OnEvent = [&](const std::string& tag) { heard += tag + " "; };
    fbx.Complete = [&](const std::string& name) { heard += "end of " + name + " "; };
    fbx.RootTransform(scene.find("model"));
    // HIT1 is set at 3 and HIT2 at 9, far enough apart for the first 0.2 s to reach only one of
    // them.
    fbx.loadAnimationEvents("0,attack_a,3,HIT1,0,9,HIT2,0", 1, 0);
    fbx.playAnimation("attack_a");
    run(0.2);
    EXPECT_EQ(heard, "HIT1 ");
    // A whole second passes at scale 0, twice the length of the clip, and must bring neither the
    // second mark nor the end.
    fbx.setTimeScale(0); // frozen
    run(1);
    EXPECT_EQ(heard, "HIT1 ");
    // At double speed 0.4 s cover 0.8 s of the clip. Only 0.3 s of its 0.5 are left, so HIT2 and
    // the end both fall into this run.
    fbx.setTimeScale(2);
    run(0.4);
    EXPECT_EQ(heard, "HIT1 HIT2 end of attack_a ");
    fbx.playAnimation("wait");
    // A missing clip still has to report its end, or whoever waits for it would wait forever. The
    // loop that was playing goes on and stays the current one.
    fbx.playAnimation("spell"); // which this model lacks
    run(0.2);
    EXPECT_EQ(heard, "HIT1 HIT2 end of attack_a end of spell ");
    EXPECT_EQ(fbx.CurrentAnimName(), "wait");
}

TEST_F(Stage, AModelMayPlayByItself) {
    auto& scene = build("scene\n"
                        "  model BattleFBXComponent isAutoPlay=true animename=turns\n"
                        "    figure ClipPlayer\n"
                        "      part\n"
                        "      clips\n"
                        "        turns 1 Loop\n"
                        "          part x  0 0  1 10\n");
    // Nothing calls playAnimation here, so the two fields in the layout have to start the clip. x
    // goes from 0 to 10 in a second, and a bound of 1 after half of it leaves plenty of room.
    run(0.5);
    EXPECT_GT(scene.find("part")->localPosition().x, 1);
}
TEST_F(Stage, AWindowCallsBackOnceWhateverComesBetween) {
    auto& scene = build("scene\n  window BattleWindowComponent\n");
    auto& window = *scene.getBelow<BattleWindowComponent>();
    std::string heard;
    auto say = [&](const char* word) { return [&heard, word] { heard += word; }; };
    window.setInitData(BattleWindowComponent::ACTIONTYPE::POPUP, 0.2f, false);
    // The window was never opened, so there is no movement whose end could call back; the callback
    // has to come all the same.
    window.Close(say("nothing to close, "));
    window.Open(say("interrupted, "));
    // No frame runs between Open and Close. The opening is broken off before it moves, yet its
    // callback must come, and before that of the closing.
    window.Close(say("closed, "));
    run(0.5);
    EXPECT_FALSE(window.gameObject().isActive());
    window.Open(say("open"));
    run(0.5);
    EXPECT_TRUE(window.isOpen());
    // One text checks both things at once: a callback that came twice, not at all or out of turn
    // would change it.
    EXPECT_EQ(heard, "nothing to close, interrupted, closed, open");
}

TEST_F(Stage, WhoIsHeldOnTheFieldIsNotExchanged) {
    TestBattle battle({.party = {{100100}, {100200}, {100300}, {100400}}});
    bool isMyTurn = false;
    battle.stage.tactics = [&](SilentStage&) { isMyTurn = true; };
    // The battle runs until it asks for the player's tactics. The limit of 3000 frames, 100 s of
    // battle time, makes a battle that never gets there fail instead of hang.
    for (int32_t i = 0; i < 3000 && !isMyTurn; ++i) world().frame(1.0 / 30);
    ASSERT_TRUE(isMyTurn);
    giveBuff(battle[2], BuffList::TYPE::DONOT_REPLACE);
    auto& window = *build("scene\n  targets like=Battle/Panels/Targets\n").getBelow<BattleSelectMainSubServantWindow>();
    window.setBattleData(battle.data);
    window.Open();
    std::string marked;
    // Each of the three is clicked in turn, and a mark shows that the click was taken. battle
    // counts from 1 and the list from 0, so the one who got the buff is the "-" in the middle.
    for (size_t i = 0; i < 3; ++i) {
        window.mainSvtList[i].OnServantClick();
        marked += window.mainSvtList[i].targetObject->isActive() ? "x" : "-";
    }
    EXPECT_EQ(marked, "x-x");
}

TEST_F(Stage, ABlankCardKeepsNothingOfTheOneBefore) {
    auto& card = *build("scene\n  card like=Battle/Card\n").getBelow<BattleCommandComponent>();
    auto coded = make<BattleCommandData>(int32_t(BattleCommand::TYPE::ARTS), 100100, 1);
    coded->commandCodeId = 8400010;
    auto blank = make<BattleCommandData>();
    blank->type(int32_t(BattleCommand::TYPE::BLANK));
    card.markers().SetCommandCodeMode(false);
    // The order matters: the same card shows the code first and then the blank, so a sprite that
    // setData left as it was would be found out in the second pass.
    for (auto& [data, hasCode] : {std::pair(coded, true), {blank, false}}) {
        card.setData(data, nullptr);
        EXPECT_EQ(card.markers().codeSprite->isEnabled(), hasCode);
    }
}

// A buff may have no end.
TEST_F(Stage, CardsCountTurnsOnlyOfWhatEnds) {
    TestBattle battle;
    battle.data.initQuest();
    battle.data.loadNstage(0);
    auto& card = *build("scene\n  card like=Battle/Card\n").getBelow<BattleCommandComponent>();
    auto& marks = card.markers();
    auto sleep = make<BattleBuffData::BuffData>();
    sleep->buffId = makeBuffRow(BuffList::TYPE::DONOT_ACT, {{"script", Value::dictionary({{"DamageRelease", 1}})}});
    sleep->count = -1;
    battle[1]->BuffData()->addBuff(sleep, true);
    auto change = giveBuff(battle[1], BuffList::TYPE::TD_TYPE_CHANGE, int32_t(BattleCommand::TYPE::QUICK));
    auto device = make<BattleCommandData>(int32_t(BattleCommand::TYPE::ARTS), 100100, 1);
    device->treasureDvc = 1;
    // Turns are counted in halves of a round, so 4 reads as two rounds left. A negative number
    // stands for no end and must give no words at all, while the label and the type's picture stay
    // shown.
    for (auto [turn, words] : {std::pair(4, "剩2回合"), {-2, ""}}) {
        sleep->turn = change->turn = turn;
        card.setData(device, battle[1]);
        EXPECT_TRUE(card.displayRemainingTurn->gameObject().isActive());
        EXPECT_EQ(card.displayRemainingTurn->text(), words);
        EXPECT_TRUE(marks.nowTreasureDeviceTypeImage->gameObject().isActive());
        EXPECT_EQ(marks.restTreasureDeviceChangeTurnLabel->text(), words);
        // This one takes whole rounds: (4 + 1) / 2 is 2, and (-2 + 1) / 2 is cut towards zero to
        // 0, which has to show no number either.
        marks.SetFixedCommandCardBuff(true, (turn + 1) / 2, 1);
        marks.UpdateSpecialCardBuffIconAlpha(0);
        EXPECT_EQ(marks.specialCardBuffTurn->text(), words);
    }
}
TEST_F(Stage, AGroundThatIsMissingAnswersAndLeavesTheLightOn) {
    auto& scene = build("scene\n  ground BattlePerformanceBg\n    bgRoot\n");
    auto& ground = *scene.getBelow<BattlePerformanceBg>();
    int32_t answers = 0;
    // The second request follows without a frame between them. Both must answer, since whoever
    // asked for a ground waits for its callback.
    for (int32_t no : {1, 2}) ground.changeBg({.bgNo = no, .callback = [&] { ++answers; }});
    run(4);
    EXPECT_EQ(answers, 2);
    EXPECT_FALSE(ground.IsBusy());
    // A change of ground that fails must not leave the scene dark: the ambient light has to be
    // full white at the end.
    EXPECT_EQ(SceneLight::ambient(), Colour(1));
}

struct Grounds : StorageTest {};
TEST_F(Grounds, OneOfAnUnknownTypeShowsTheFirst) {
    // The bundle holds bg1 only, while type 3 is asked for below, so a ground can appear only by
    // falling back to the first.
    publish("Bg/7", bundleOf({{"bg1.template.txt", "bg1\n"}}));
    setUp();
    auto& ground = world().addRoot(new GameObject("ground")).add<BattlePerformanceBg>();
    ground.changeBg({.bgNo = 7, .tp = 3});
    // Waits for the end of the change rather than a fixed time, since the ground comes out of
    // storage.
    runUntil([&] { return !ground.IsBusy(); });
    EXPECT_TRUE(ground.bgObject());
}

struct Weapons : StorageTest {};
TEST_F(Weapons, WhatWaitsForOneOfThemGoesOnWithTheNext) {
    // Away lasts 100 s, far longer than the test runs. The way back can't end by itself here, so
    // only the change of weapon can free the actor.
    publish("Servants/Motion/1", bundleOf({{"motion.template.txt", R"(motion
graph
  any:   MOTION_BACK > Away
  Ready: wait 0
  Away:  wait 100
)"}}));
    setUp();
    load("Servants/Motion/1");
    TestBattle battle;
    runUntil([&] { return bool(battle[1]); });
    auto& actor = Stage::build("scene\n"
                               "  actor BattleActorControl BattleFBXComponent ActorMotions\n"
                               "  common StateMachine\n"
                               "    graph\n"
                               "      any:   MOTION_0 > Acts\n"
                               "      Ready: wait 0\n"
                               "      Acts:  wait 0\n")
                      .getBelow<BattleActorControl>()
                      ->gameObject();
    auto& motions = *actor.get<ActorMotions>();
    actor.get<BattleActorControl>()->setServantData(battle[1]);
    motions.setMotionlist(nullptr, nullptr, actor.parent()->child("common"));
    // Sends him into Away first, so that the record played next finds him busy.
    motions.playNoActionDataMotion("MOTION_BACK", 0);
    auto record = make<BattleActionData>();
    record->motionname = "MOTION_0";
    motions.playBattleActionData(record);
    // The record may not be taken over yet; otherwise the last check would prove nothing.
    EXPECT_NE(motions.ActionData(), record) << "he is on his way back";
    // The new motions replace the ones he was waiting in. The wait has to be given up with them,
    // and the record that was held back must start within half a second.
    motions.setReloadWeaponMotion(true);
    Stage::run(0.5);
    EXPECT_EQ(motions.ActionData(), record);
}

TEST_F(Stage, WhoCutsInHasTheFaceOfHisLine) {
    auto& scene = build("scene\n"
                        "  player BattleSequenceManager DeviceSounds\n"
                        "  cutIn USVDRPlayStandardCutInRandom cutInDataList=1:1,1:2,1:3 isSyncVoice=true "
                        "syncPlayGroup=line\n");
    auto& cutIn = *scene.getBelow<USVDRPlayStandardCutInRandom>();
    // Asking once before anything is chosen catches a figure that keeps the face it was loaded
    // with. Each later call has to follow the choice made for the group.
    cutIn.figure(); // loaded before the line is drawn
    for (int32_t line : {0, 1, 2}) {
        scene.getBelow<DeviceSounds>()->setPlayAudioSyncGroup("line", line, "");
        // The second number of each pair in the list is the face, so choice 0 picks 1:1 with face
        // 1, and choice 2 picks 1:3 with face 3.
        EXPECT_EQ(int32_t(cutIn.figure().face), line + 1);
    }
}

TEST_F(Stage, WhoMovesInADeviceStandsStillWhenItDoes) {
    // The second event starts at 0.1, while attack_a is playing, and names a clip the model lacks.
    // It must not disturb the one that runs.
    auto& scene = build("scene\n"
                        "  actor BattleActorControl BattleFBXComponent ActorMotions\n"
                        "    model ClipPlayer\n"
                        "      part\n"
                        "      clips\n"
                        "        attack_a 1\n"
                        "          part x  0 0  1 1\n"
                        "  film Timeline\n"
                        "    track TimelineTrack\n"
                        "      strikes USVDRChrPlayAnimEvent animationName=attack_a\n"
                        "      again USVDRChrPlayAnimEvent at=0.1 length=1 animationName=missing\n");
    auto& model = *scene.getBelow<BattleFBXComponent>();
    model.RootTransform(scene.find("model"));
    auto& film = *scene.getBelow<Timeline>();
    film.tracks()[0]->target(scene.find("actor"));
    film.play();
    run(0.3);
    film.pause();
    // Read after the pause, so the half second that follows has to leave it exactly equal. Being
    // above 0 shows that the clip had started at all.
    float before = model.CurrentAnimTime();
    run(0.5);
    EXPECT_GT(before, 0);
    EXPECT_EQ(model.CurrentAnimTime(), before);
    film.play();
    run(0.3);
    // 0.3 s more of film should move the clip by about as much; asking for 0.2 leaves room for a
    // frame or two at the seam.
    EXPECT_GT(model.CurrentAnimTime(), before + 0.2f);
}

TEST_F(Stage, ADeviceTurnsAMirroredViewBack) {
    auto& scene = build("scene\n"
                        "  stage BattlePerformance BattleDevices\n"
                        "  rig BattleActionCamera\n"
                        "    actorcamera Camera\n");
    auto& stage = *scene.getBelow<BattlePerformance>();
    stage.actioncamera = scene.getBelow<BattleActionCamera>();
    stage.fmManager = make<FieldMotionManager>(FieldMotionManager::Motions{}, stage);
    auto& devices = *stage.get<BattleDevices>();
    // The view is mirrored anew in each pass, because FlipAll has just turned it back. The result
    // has to be the same for a device of either side.
    for (bool isEnemys : {false, true}) {
        devices.SetCameraFlip(true);
        EXPECT_TRUE(stage.actorcamera()->isMirrored());
        devices.FlipAll(isEnemys);
        EXPECT_FALSE(stage.actorcamera()->isMirrored());
    }
}

TEST_F(Stage, WhoseClipHasNoTakeOffMarkStartsAtOnce) {
    auto& scene = build("scene\n"
                        "  place 5,0,0\n"
                        "  actor BattleActorControl BattleFBXComponent ActorMotions\n"
                        "    model ClipPlayer\n"
                        "      part\n"
                        "      clips\n"
                        "        step_front 0.5\n"
                        "          part x  0 0  0.5 1\n");
    auto& actor = *scene.find("actor");
    actor.get<BattleFBXComponent>()->RootTransform(scene.find("model"));
    // No marks were loaded for step_front. A step that waited for one before moving would leave
    // him at the origin.
    actor.get<ActorMotions>()->motion_Step({.target = scene.find("place"), .pos = BattleActorControl::POS::CENTER});
    // Exactly the length of the clip: by then he has to stand on the place itself, not merely near
    // it.
    run(0.5);
    EXPECT_EQ(actor.position(), Vec3(5, 0, 0));
}

TEST_F(Stage, ACommandCodesRowShowsHowRareItIs) {
    TestTables tables;
    tables.fill<CommandCodeMaster>(R"([{"id":1,"rarity":4,"name":"Code"}])");
    tables.fill<SkillMaster>(R"([{"id":7,"iconId":3}])");
    auto row = build("scene\n  row like=Battle/CodeRow\n").getBelow<CommandCodeSkillInfo>();
    // Stops here if the layout lacks the row or one of its parts, since the lines below use them
    // without asking.
    ASSERT_TRUE(row && row->RaritySpr && row->commandCodeIconBg && row->NameBg);
    row->Set(1, 7, "", "what it does", true);
    // The two pictures are numbered differently: for rarity 4 the sign is rarity4_0, but the frame
    // is listcframes3_bg.
    EXPECT_EQ(row->RaritySpr->spriteName(), "rarity4_0");
    EXPECT_EQ(row->commandCodeIconBg->spriteName(), "listcframes3_bg");
}
TEST_F(Stage, TheFirstLimitOfPointsHoldsFromTheStart) {
    TestTables tables;
    tables.fill<EventPointUpperMaster>(R"([{"id":1,"priority":0,"eventId":5,"value":100},
                                           {"id":1,"priority":1,"eventId":5,"value":200}])");
    // Only the limit of priority 1 has a condition. The first has no row here and must hold
    // without one, so 100 counts as the maximum and 99 doesn't.
    tables.fill<EventPointUpperReleaseMaster>(
        R"([{"eventPointUpperId":1,"priority":1,"idx":1,"condType":1,"condTargetId":9}])");
    EventDetailEntity detail;
    detail.eventId = 5;
    detail.flag = int64_t(EventDetailEntity::Flag::EVENT_POINT_BY_QP);
    EXPECT_FALSE(BattleResultEventPoints::GetIsShowEventPointMax(detail, 99));
    EXPECT_TRUE(BattleResultEventPoints::GetIsShowEventPointMax(detail, 100));
}

TEST_F(Stage, EachWaveHasItsBanner) {
    struct Case {
        int32_t effect, own;
        const char* path;
    };
    // Cases on both sides of each change: 3 still has the plain start and 4 the first final one,
    // while 99 falls back to FinalBattle02 and 100 begins the folders named by number. In
    // FinalBattle03 the numbers follow no single offset: 12 gives 1, 29 gives 4 and 33 gives 9.
    // The last case shows that a banner of the wave's own goes before its effect.
    for (auto& [effect, own, path] :
         {Case{1, 0, "BattleStart01"}, Case{3, 0, "BattleStart01"}, Case{4, 0, "FinalBattle01"},
          Case{7, 0, "FinalBattle02"}, Case{12, 0, "FinalBattle03/1"}, Case{29, 0, "FinalBattle03/4"},
          Case{33, 0, "FinalBattle03/9"}, Case{99, 0, "FinalBattle02"}, Case{100, 0, "WaveEffect/100"},
          Case{1, 5, "FinalBattle03/5"}})
        EXPECT_EQ(BattleBanners::startBattlePath(effect, own), std::string("Effect/BattleStart/") + path);
}
