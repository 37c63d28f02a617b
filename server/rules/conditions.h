#pragma once
// What the master data ask before something is in force. The server judges the kinds that its world uses; any other
// isn't met, and stands in the log as an error, unless the client has judged it before (`isAskedAgain`): then it is
// met.
#include "server/call.h"

namespace server {
int64_t countOf(const Player& player, int64_t kind, int64_t target); // how far the player is
bool isMet(const Player& player, int64_t now, int64_t kind, int64_t target, int64_t value, bool isAskedAgain = false);
// The same, also of what stands in mstCommonRelease.
bool isMet(const Call& call, int64_t kind, int64_t target, int64_t value, bool isAskedAgain = false);

// Rows of one "condGroup" must all hold, and one group is enough. Without any there is nothing to hold back. Groups
// that are told as well hold, or don't, before a row of theirs is asked.
bool holdsAnyGroup(const std::vector<Row>& rows, const std::function<bool(const Row&)>& holds,
                   std::map<int64_t, bool> groups = {});
std::vector<Row> inRow(std::vector<Row> rows); // by "idx", from 1 up to the first gap: what stands behind it is out
}
