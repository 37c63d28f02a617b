#pragma once
// What a server that has gone wrong might send: values of another kind, too large, missing, twice, in another order,
// and texts that are none. The same seed makes the same mistakes.
//
//     server.look([&](server::World& world) { return world.distort = Distorter::make(seed), 0; });
#include "engine/core/value.h"
#include "game/net/wire/response_command_kind.h"
#include <functional>
#include <memory>
#include <random>

namespace journeys {
class Distorter {
public:
    using Value = engine::Value;
    enum class Which : uint8_t { Later, First }; // First: where the data are, and who plays
    explicit Distorter(uint32_t seed, Which which = Which::Later) : random(seed), which(which) {}
    static std::function<void(Value&)> make(uint32_t seed, Which which = Which::Later) {
        return [distorter = std::make_shared<Distorter>(seed, which)](Value& rowsOrRecords) {
            distorter->distort(rowsOrRecords);
        };
    }

    size_t below(size_t count) { return random() % count; }
    void distort(Value& rowsOrRecords) {
        for (int32_t i = 0; i < 6; ++i) {
            if (rowsOrRecords.isDictionary()) {
                if (which == Which::Later) change(rowsOrRecords);
            } else if (isFirst(rowsOrRecords[size_t(0)]["nid"].asText()) == (which == Which::First)) {
                auto news = rowsOrRecords[size_t(0)]["success"];
                change(news, 1);
            }
        }
    }

private:
    void change(Value& whole, int32_t depth = 0) { // one thing, never all of it
        bool isList = whole.isArray() && !whole.items().empty();
        bool isBranch = isList || (whole.isDictionary() && !whole.members().empty());
        if (isBranch && (depth < 2 || below(8))) {
            if (depth > 0 && !below(6)) return isList ? stir(whole.items()) : stir(whole.members());
            if (isList) return change(whole.items()[below(whole.items().size())], depth + 1);
            return change(whole.members()[below(whole.members().size())].second, depth + 1);
        }
        auto odd = engine::json::parse( // anew: values share what they hold
            "[null,\"\",\"abc\",-1,0,1,1.5,9223372036854775807,-9223372036854775808,2147483648,1e300,[],{},true,\"7\","
            "[[[]]],99999999999999999999,\"\\u0000\\u202e[ff0000]{0}{9}%s\",\"\xf0\x9f\x80\xff\xc3\",\"../../x\"]");
        if (depth > 1) whole = odd.items()[below(odd.items().size())];
    }
    template<class Parts> void stir(Parts& parts) {
        auto one = below(parts.size());
        switch (below(4)) {
        case 0: parts.erase(parts.begin() + ptrdiff_t(one)); break;
        case 1: parts.push_back(parts[one]); break;
        case 2: std::reverse(parts.begin(), parts.end()); break;
        default: parts.erase(parts.begin() + ptrdiff_t(one), parts.end());
        }
    }
    static bool isFirst(const std::string& name) {
        using Kind = game::ResponseCommandKind;
        return name == Kind::getName(Kind::GAMEDATA_TOP) || name == Kind::getName(Kind::LOGIN_TO_MEMBER_CENTER);
    }
    std::mt19937 random;
    Which which;
};
}
