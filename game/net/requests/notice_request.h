#pragma once
// A request whose success may still be a polite refusal: with another "status" than "0" its "title" and "message" are
// shown, and the callback gets "ng" when the player has closed them.
#include "game/net/network_ui.h"
#include "game/net/request_base.h"

namespace game {
template<const wire::Action& A, bool IsDecideSound> class NoticeRequest : public JsonRequest<A> {
public:
    void requestCompleted(const ResponseList& responses) override {
        for (auto record : responses) {
            if (!record->isOf(A.kind) || record->isError() || record->text("status", "0") == "0") continue;
            auto closed = [request = engine::Ref<NoticeRequest>(this)] { request->failed(); };
            return NetworkUi::current().openNotice(record->text("title"), record->text("message"), IsDecideSound,
                                                   closed);
        }
        JsonRequest<A>::requestCompleted(responses);
    }
};
}
