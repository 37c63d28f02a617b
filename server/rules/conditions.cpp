#include "server/rules/conditions.h"

namespace server {
bool isMet(const Player& player, int64_t now, int64_t kind, int64_t target, int64_t value) {
    enum Kind : int64_t { None = 0, QuestClear = 1, Date = 12 };
    switch (kind) {
    case None: return true;
    case QuestClear: return player.find("userQuest", {target})["clearNum"] > 0;
    case Date: return now >= value;
    default: throw std::logic_error("the server can't judge condition " + std::to_string(kind));
    }
}
}
