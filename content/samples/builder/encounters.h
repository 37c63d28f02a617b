#pragma once
// What a quest's page tells: whom one meets there, which missions count them, and how many things can be found. All of
// it follows from the battle (world/battles/, or whom the phase names) and from world/drops.json, as the server makes
// them, so no page promises what never comes.
//
// A quest has a page with a row { "questId": 1000008 } in mstViewQuestInfo.
#include "content/samples/builder/companions.h"

namespace samples {
void tellEncounters(Sources& tables, const std::filesystem::path& world);
}
