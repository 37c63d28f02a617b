#pragma once
// An event's board game: squares in a ring, numbered from 1. Quests that are released by a square wait there for the
// player's piece, and he throws no more dice before they are won.
#include "server/call.h"

namespace server {
void movePiece(Call& call, int64_t eventId, int64_t steps); // may be held back on its way
// Of a quest that was won for the first time; in a later round each quest of the board brings one that is still
// missing.
Value giveTokens(Call& call, int64_t questId, bool isLaterRound);
void movePieces(Call& call); // of players whose pieces lie with an event that has none any more
// The quest was won, or waits again: the piece that stands there may go on or not, and some squares send it elsewhere.
void settleSquare(Call& call, int64_t questId);
}
