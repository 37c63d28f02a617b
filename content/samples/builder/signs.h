#pragma once
// By what players tell things apart, where it follows from the things, so that nobody types it in:
//
// - Pop-ups of what strengthens somebody are blue, those of what weakens him pink (mstFunc).
// - Items lie on bronze; "bgImageId" 2 and 3 is silver and gold (mstItem).
// - Against each class the supports open with the one that has the advantage (mstClassRelation).
// - Quests that all players' beasts open (mstQuestRelease) are marked as hunts, on the board and in battle.
// - Lists of cards offer an event's bonuses where a card has one (mstFuncGroup), under the event's name.
//
// A column that is written all the same keeps its value.
#include "content/samples/builder/companions.h"

namespace samples {
void addSigns(Sources& tables);
}
