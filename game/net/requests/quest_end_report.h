#pragma once
// The base of reports that a quest is over. They are kept until the server has answered: when the game ends before
// that, the next start repeats the same one, and the server says once more what the quest has brought.
#include "game/net/request_base.h"
#include "game/net/sealed_file.h"
#include "game/net/wire/reply.h"

namespace game {
template<const wire::Action& A> class QuestEndReport : public JsonRequest<A> {
public:
    static bool isKept() { // one of this kind
        engine::Value kept;
        if (sealed::readEither(File, kept) != sealed::Result::Ok) return false;
        auto texts = kept.find("texts");
        auto key = texts && texts->isDictionary() ? texts->find("key") : nullptr;
        return key && key->isText() && key->asText() == A.key;
    }
    void repeat() {
        isRepeated_ = true;
        if (!this->beginRetryRequest(false)) this->failed();
    }
    DatFileName::FILE_NAME getParameterFileName() override { return File; }
    // What the server says of the quest is an answer. That it can't answer now is none. However it refuses a repeated
    // report, the player goes on: it would come again at each start.
    std::optional<std::string> resultOfRefusal(const ResponseFailData& fail) override {
        for (auto verdict : {wire::fail::InvalidBattle, wire::fail::RefreshTerminal, wire::fail::Stay}) {
            if (fail.action == verdict) sealed::remove(File);
        }
        if (!isRepeated_) return {};
        return RequestBase::Failed;
    }

private:
    static constexpr auto File = DatFileName::SCRIPT_SAVE;
    bool isRepeated_ = false;
};
}
