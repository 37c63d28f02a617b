#pragma once
// One record of a reply: what became of an action, or news that came along.
#include "engine/core/value.h"
#include "game/net/wire/response_command_kind.h"

namespace game {
// What a refusal asks of the client. Every part may be missing.
struct ResponseFailData : engine::Record {
    std::string action, title, detail;
    engine::List<std::string> domains; // other game servers, host only
    engine::Value all;                 // as the server wrote it
};

struct ResponseData : engine::Record {
    std::string resCode;
    std::string nid; // the name of its kind
    std::string usk; // the next user key; empty: the old one stays
    bool isEncrypt = false;
    engine::Value success; // deciphered already; null when the record has none
    engine::Ref<ResponseFailData> fail;

    bool isError() const;
    // The same, asked once for each reply: one success code says that the server no longer knows the battle, and the
    // one stored on the device is deleted.
    bool checkError() const;
    // Members of the success record, with a fallback for what it doesn't have. Numbers may come as texts.
    const engine::Value* find(std::string_view key) const;
    std::string text(std::string_view key, const std::string& fallback = "") const;
    int64_t number(std::string_view key, int64_t fallback = 0) const;

    bool isOf(ResponseCommandKind::Kind kind) const { return nid == ResponseCommandKind::getName(kind); }

    // From a record as the server wrote it. What is no record is a failure that reaches the caller.
    static engine::Ref<ResponseData> read(const engine::Value& record);
};
using ResponseList = engine::List<engine::Ref<ResponseData>>;
}
