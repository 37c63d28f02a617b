#pragma once
// What a quest's page tells: whom one meets there, which missions count them, and how many things can be found. All of
// it follows from the battle (world/battles/, or whom the phase names) and from world/drops.json, as the server makes
// them, so no page promises what never comes. Every quest has one that has a battle and can be played again.
//
// Where a phase is `isNpcOnly`, the battle's own "party" stands in the window before it as it fights.
//
// The last wave of whoever leads the others is announced as the last (mstStage).
#include "content/samples/builder/companions.h"

namespace samples {
void tellEncounters(Sources& tables, const std::filesystem::path& world);
}
