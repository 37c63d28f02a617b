/*
 * Checks the reader and writer against nlohmann's MessagePack, with values on both sides of each
 * border where the head changes. Values are compared by way of JSON text, because the two
 * libraries have different value types. The second test reads bytes written by hand, where
 * dictionary values stay packed.
 */
#include "engine/core/message_pack.h"
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using engine::Value;
using namespace std::string_literals;

static std::string json(const Value& value) {
    std::string text;
    engine::json::write(text, value);
    return text;
}

// Both ways against another implementation.
TEST(MessagePack, EveryKindAndLength) {
    // The text lengths choose the head: 31 is the last that fits into one byte, 32 needs 8 bits,
    // 300 needs 16 and 70000 needs 32.
    nlohmann::json all = {nullptr,
                          true,
                          false,
                          1.5,
                          "",
                          std::string(31, 'a'),
                          std::string(32, 'b'),
                          std::string(300, 'c'),
                          std::string(70000, 'd'),
                          nlohmann::json::object(),
                          {{"a", {{"b", -1}}}, {"c", nullptr}}};
    // The last number of one width and the first of the next, each with its negative.
    for (int64_t n : {0, 1, 127, 128, 255, 256, 65535, 65536}) all.insert(all.end(), {n, -n});
    for (int64_t n : {int64_t(UINT32_MAX), int64_t(UINT32_MAX) + 1, INT64_MAX, INT64_MIN}) all.push_back(n);
    for (size_t n : {15, 16, 70000}) all.push_back(std::vector<int>(n, 7));
    // Twenty members are too many for a head of one byte, which ends at 15.
    nlohmann::json wide;
    for (int i = 0; i < 20; ++i) wide["key" + std::to_string(i + 10)] = i;
    all.push_back(wide);

    auto packed = nlohmann::json::to_msgpack(all);
    std::string bytes(packed.begin(), packed.end());
    // The five bytes behind the value must neither disturb the reading nor be read.
    auto value = engine::messagePack::read(bytes + std::string(5, '\0'));
    EXPECT_EQ(nlohmann::json::parse(json(value)), all);
    std::string written;
    engine::messagePack::write(written, value);
    EXPECT_EQ(nlohmann::json::from_msgpack(written), all);
    std::string_view rest(bytes);
    EXPECT_EQ(engine::messagePack::take(rest), bytes);
    // Cut before the head, right behind it, in the middle and one byte short: each must be refused
    // by both ways of reading.
    for (size_t length : {size_t(0), size_t(1), bytes.size() / 2, bytes.size() - 1}) {
        rest = std::string_view(bytes).substr(0, length);
        EXPECT_THROW(engine::messagePack::take(rest), std::runtime_error);
        EXPECT_THROW(engine::messagePack::read(bytes.substr(0, length)), std::runtime_error);
    }
    // 0x91 is a list of one item, so this is a million lists in each other. The depth limit has to
    // end it before the stack does.
    EXPECT_THROW(engine::messagePack::read(std::string(1000000, '\x91')), std::runtime_error);
}

// The literal is in pieces because a hex escape takes every hex digit that follows: \xa1 and a
// letter a in one piece would be a single escape.
TEST(MessagePack, ValuesThatStayPacked) {
    // [{"k": [1, 2], 7: true, "a": {"b": "c"}}, "end"]
    auto value = engine::messagePack::readOuter("\x92\x83\xa1k\x92\x01\x02\x07\xc3\xa1"
                                                "a\x81\xa1"
                                                "b\xa1"
                                                "c\xa3"
                                                "end"s);
    // Three pairs went in; the one with the number 7 as its key is left out.
    ASSERT_EQ(value[0].members().size(), 2u);
    // The packed list with its head, ready for read().
    EXPECT_EQ(value[0]["k"].asText(), "\x92\x01\x02");
    EXPECT_EQ(json(engine::messagePack::read(value[0]["a"].asText())), R"({"b":"c"})");
    EXPECT_EQ(value[1].asText(), "end");
    EXPECT_THROW(engine::messagePack::readOuter("\x82\xa1k\x01\xa1k\x02"s), std::runtime_error);
}
