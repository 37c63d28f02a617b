#pragma once
// Handlers for reply records that come along with any reply, whatever was asked: news, not answers. Each is registered
// once for the name of its record; it runs after the changed rows are in the tables and before the request completes.
// What it throws is logged and keeps nobody from going on.
#include "game/net/response_data.h"

namespace game {
class ResponseCommandBase {
public:
    virtual ~ResponseCommandBase() = default;
    virtual void run(const ResponseData& record) = 0;

    // In place of the one that the name has; nothing: it has none any more.
    static void add(const std::string& replyName, std::unique_ptr<ResponseCommandBase> handler);
    static void runAll(const ResponseList& records);
};
}
