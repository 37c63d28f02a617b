#pragma once
// What a player is promised, he can have: whatever goes into his bags, his wardrobe and his parties comes from
// somewhere, rewards bring something, goods are called what they are, and helpers help.
//
// What players still own although it is handed out no more (its event is over, its summon has gone) stays in its table
// with "isPast": 1, or with an `endedAt` before the world begins.
#include "content/samples/builder/companions.h"

namespace samples {
constexpr std::string_view IsPast = "isPast"; // only for the builder

// The words for bags of rewards and for goods that are a set list what is in them, where nobody has written others.
void tellContents(Sources& tables);

// Throws a SourceError with the place of the first promise that nobody keeps. What only the server knows, such as what
// enemies drop, lies in the folder `world`.
void checkPromises(const Sources& tables, const std::filesystem::path& world);
}
