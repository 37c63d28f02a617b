/*
 * Keeps a table from record names to handlers and runs the fitting one for each record of a reply;
 * records without a handler are passed over.
 */
#include "game/net/response_command_base.h"
#include "engine/core/log.h"
#include "game/net/mission_notify_response_command.h"

namespace game {
static auto& handlers() {
    // Built on first use, so add() works even while other static objects are being set up.
    static auto all = [] {
        std::map<std::string, std::unique_ptr<ResponseCommandBase>> first;
        auto& missions = ResponseCommandKind::getName(ResponseCommandKind::MISSION_NOTIFY);
        first.emplace(missions, std::make_unique<MissionNotifyResponseCommand>());
        return first;
    }();
    return all;
}
void ResponseCommandBase::add(const std::string& replyName, std::unique_ptr<ResponseCommandBase> handler) {
    if (handler)
        handlers().insert_or_assign(replyName, std::move(handler));
    else
        handlers().erase(replyName);
}
void ResponseCommandBase::runAll(const ResponseList& records) {
    for (auto record : records) {
        auto handler = handlers().find(record->nid);
        if (handler == handlers().end()) continue;
        try {
            // The handler runs while the table owns it, so it must not replace or remove itself in
            // run().
            handler->second->run(*record);
        } catch (const std::exception& failure) {
            engine::log::error("handling the reply record " + record->nid + ": " + failure.what());
        }
    }
}
}
