/*
 * Drives a skill icon through the frame loop and watches its mark: with two causes to show, the
 * mark must still change after the icon was hidden and shown again, and with one cause left it
 * must end at full alpha.
 */
#include "engine/scene/layout.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/stage/panels/battle_servant_skill_icon_component.h"
#include <gtest/gtest.h>

using namespace game;

TEST(SkillIcon, MarksTakeTurnsAgainAfterThePanelWasHidden) {
    auto& scene = world().addRoot(&buildTree(readLayout("scene\n"
                                                        "  icon BattleServantSkillIConComponent\n"
                                                        "    skillIcon Sprite\n"
                                                        "    turnNoLabel \"\" 20x20\n"
                                                        "    mark Sprite\n",
                                                        "test"),
                                             "scene"));
    auto& icon = *scene.getBelow<BattleServantSkillIConComponent>();
    auto& mark = *scene.find("mark")->get<Sprite>();
    icon.noActSprite = &mark;
    auto skill = make<BattleSkillInfoData>();
    auto run = [](double seconds) {
        // Subtracting 0.1 as a double leaves a tiny rest, so run(1) takes eleven frames, not ten;
        // treat the waits as approximate.
        for (; seconds > 0; seconds -= 0.1) world().frame(0.1);
    };
    icon.SetSkillInfo(skill, false, 4, 4);
    run(1);
    icon.SetSkillInfo(skill, false, 4, 4); // whatever changes on the panel
    EXPECT_TRUE(icon.turnNoLabel->gameObject().isActive());
    run(3); // the first one fades
    scene.isActive(false);
    run(1);
    scene.isActive(true);
    icon.SetSkillInfo(skill, false, 4, 4);
    auto first = mark.spriteName();
    run(7);
    EXPECT_NE(mark.spriteName(), first);

    run(4); // it fades, too
    // The seal count drops to 0 while the marks are changing over, and a fade under way must not
    // leave the mark half transparent.
    icon.SetSkillInfo(skill, false, 0, 4);
    run(3);
    EXPECT_EQ(mark.alpha(), 1);
    world().clear();
}
