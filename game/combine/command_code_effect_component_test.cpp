// Who waits for an effect hears its end once, whatever its clip says.
#include "engine/scene/layout.h"
#include "game/combine/command_code_effect_component.h"
#include <gtest/gtest.h>

using namespace game;

// Each case pairs a clip's marks with what must be told while it runs and what must follow once it
// is over. Something a mark has told already must not come again at the end, so the texts are
// compared whole, order included.
TEST(CommandCodeEffect, TellsWhatItsClipSaysAndWhatItForgets) {
    struct {
        const char *classes, *marks, *inTime, *atLast;
    } cases[]{{"ClipPlayer clip=show", "      0.2 PlayDetachEffect\n      0.4 EndEffectFunc\n", "detached ended ", ""},
              {"ClipPlayer clip=show", "      0.4 EndEffectFunc\n", "ended ", "detached "},
              {"ClipPlayer clip=show", "", "", "detached ended "},
              {"", "", "", "detached ended "}};
    for (auto& [classes, marks, inTime, atLast] : cases) {
        std::string told, clips = *classes ? std::string("  clips\n    show 1 Once\n") + marks : "";
        auto& made = buildTree(
            readLayout("CommandCodeEffectComponent " + std::string(classes) + "\n" + clips, "effect"), "effect");
        auto& effect = *world().addRoot(&made).get<CommandCodeEffectComponent>();
        effect.SetDetachEffect([&] { told += "detached "; });
        effect.SetEndEffectCallbak([&] { told += "ended "; });
        // Nine steps of 0.1 reach 0.9, past the marks at 0.2 and 0.4; the second nine reach 1.8.
        for (int32_t i = 0; i < 9; ++i) world().frame(0.1);
        // Without a clip only the final text is checked, not when it came.
        if (*classes) EXPECT_EQ(told, inTime) << marks;
        for (int32_t i = 0; i < 9; ++i) world().frame(0.1);
        EXPECT_EQ(told, std::string(inTime) + atLast) << marks;
        world().clear();
    }
}
