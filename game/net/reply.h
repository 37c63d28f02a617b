#pragma once
// A request and its answer, written as a value in a task:
//
//     auto reply = co_await replyTo<PurchaseRequest>(shopId, 1);
//     if (!reply) co_return; // refused, or dropped with a new start of the game: the player has been told why
//
// The values are those of the request's beginRequest(…). The answer's text is what the request promises: "ok", or the
// reply's record as JSON text.
#include "engine/core/answer.h"
#include "game/net/network_manager.h"

namespace game {
class Reply {
public:
    Reply() = default; // nobody answered
    Reply(std::string text) : text_(std::move(text)) {}
    explicit operator bool() const { return !text_.empty() && text_ != RequestBase::Failed; }
    const std::string& text() const { return text_; }

private:
    std::string text_;
};

// For what stands behind another call: co_await answer<Reply>([&](auto tell) { panel->request(tell); })
template<class Request, class... A> engine::Answer<Reply> replyTo(const A&... values) {
    return engine::answer<Reply>([&](auto tell) {
        auto request = NetworkManager::getRequest<Request>(tell);
        if constexpr (std::is_same_v<decltype(request->beginRequest(values...)), bool>) {
            if (!request->beginRequest(values...)) tell(std::string(RequestBase::Done)); // there is nothing to change
        } else {
            request->beginRequest(values...);
        }
    });
}
}
