#pragma once
// What follows from an event's rows, so that its figures stand in one place:
//
// - Whoever runs in a race (mstEventRace) is cheered on from its start until the first of all arrives. The quests at
//   his place (mstSpotPath) say neither.
// - A campaign that makes a war's quests cheaper (mstEventCampaign) holds for all of them that can get cheaper.
// - The archive tells an event's stories to everybody once it is over; until then each player finds those he has heard.
// - "{0}" in an event's detail is how much its campaign makes of something: "1.5倍", or "一半".
//
// An event or a banner that opens a page which isn't there is a SourceError, and so is an event whose button or points
// lead to rewards (mstEventRewardScene) that it hasn't, or whose guide has no words for one of them
// (mstEventVoicePlay).
#include "content/samples/builder/companions.h"

namespace samples {
void addOfEvents(Sources& tables, const std::filesystem::path& pages);
}
