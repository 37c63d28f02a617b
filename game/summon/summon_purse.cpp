/*
 * Writes the player's stones and friend points into two labels and dims the pair of icon and
 * number that the current kind of summon doesn't use.
 */
#include "game/summon/summon_purse.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(SummonPurse, currentStoneNumLb, currentPointNumLb, stoneNumInfo, pointNumInfo)

void SummonPurse::show(bool isForPoints) {
    auto self = UserGameMaster::getSelfUserGame();
    // Without a user record the labels and colours stay as they were.
    if (!self) return;
    currentStoneNumLb->text(formatText(text("SUMMON_HELD_STONES"), self->stone, self->chargeStone));
    currentPointNumLb->text(formatText(text("SUMMON_HELD_POINTS"), self->GetFriendPoint()));
    auto tint = [](bool isUsed, Widget& icon, Widget& number) {
        // The unused number is dimmed less than its icon, 0.68 against 0.375, to stay legible.
        constexpr float COLOR_VAL = 0.375f, Readable = 0.68f;
        icon.colour(Colour(Vec3(isUsed ? 1 : COLOR_VAL), 1));
        number.colour(Colour(Vec3(isUsed ? 1 : Readable), 1));
    };
    tint(!isForPoints, *stoneNumInfo, *currentStoneNumLb);
    tint(isForPoints, *pointNumInfo, *currentPointNumLb);
}
}
