/*
 * Checks the wire formats from end to end: forms and replies are packed, unpacked and compared,
 * and signatures must fail with another key or after a change. Bodies and caches that are none
 * must be refused, by an empty result or a runtime_error. The last test pins names and a number
 * that both ends rely on.
 */
#include "game/net/wire/actions.h"
#include "game/net/wire/form.h"
#include "game/net/wire/reply.h"
#include <gtest/gtest.h>

using namespace game;
using namespace game::wire;
using engine::Value;

TEST(Form, EveryValueArrivesAndIsSigned) {
    // The values hold the form's own separators, a plus and a ready-made escape. "%41" must arrive
    // as these three characters and not as "A", so its sign is written as "%25".
    Fields fields{{"name", "星燈 & = + %41"}, {"empty", ""}, {"ids", "[12,34]"}};
    auto form = writeForm(fields);
    EXPECT_EQ(form, "empty=&ids=%5B12%2C34%5D&name=%E6%98%9F%E7%87%88%20%26%20%3D%20%2B%20%2541");
    EXPECT_EQ(readForm(form), fields);
    fields[std::string(AuthCode)] = signForm(fields, "secret");
    EXPECT_TRUE(isSigned(fields, "secret"));
    EXPECT_FALSE(isSigned(fields, "other"));
    // The code of the old fields is still in the map, so the changed value no longer fits it.
    fields["ids"] = "[12,35]";
    EXPECT_FALSE(isSigned(fields, "secret"));
    // Empty fields vanish, a field may lack its key or its "=", and a broken escape is kept.
    EXPECT_EQ(readForm("&&=x&a&b=1=2&c=%4"), (Fields{{"", "x"}, {"a", ""}, {"b", "1=2"}, {"c", "%4"}}));
}

TEST(Reply, ComesBackPlainAndSigned) {
    auto response = Value::array({successRecord("home", Value::dictionary({{"a", 1}}), "next")});
    auto cache = Value::dictionary({{"serverTime", int64_t(1700000000)}});
    auto plain = unpackReply(packReply(response, cache));
    ASSERT_TRUE(plain);
    EXPECT_EQ(plain->response[0]["nid"].asText(), "home");
    EXPECT_EQ(openCache(plain->cache)["serverTime"].asInt(), 1700000000);
    // packReply writes no "sign", so no key can make this reply count as signed.
    EXPECT_FALSE(isSigned(*plain, "secret"));

    auto sealed = unpackReply(packSignedReply(response, cache, "secret"));
    ASSERT_TRUE(sealed && sealed->cache.isText());
    EXPECT_TRUE(isSigned(*sealed, "secret"));
    EXPECT_FALSE(isSigned(*sealed, "other"));
    EXPECT_EQ(openCache(sealed->cache)["serverTime"].asInt(), 1700000000);
}

TEST(Reply, WhatIsNoneIsRefused) {
    for (auto body : {"", "<html>502</html>", "bm8ganNvbg==", "W10=", "e30="}) EXPECT_FALSE(unpackReply(body)) << body;
    // Blanks are passed over, so this is valid Base64 of 12 letters and 9 bytes. The cipher
    // refuses it, as 9 is no multiple of its 8-byte block.
    EXPECT_THROW(openCache("no cipher text"), std::runtime_error);
    EXPECT_THROW(openCache(Value()), std::runtime_error);
}

TEST(ResponseCommandKind, Names) {
    EXPECT_EQ(action::ServantCombine.replyName(), "combine_servant");
    // This name is the exception that getName sets by hand; the others are their enumerators in
    // small letters.
    EXPECT_EQ(ResponseCommandKind::getName(ResponseCommandKind::MISSION_NOTIFY), "event_mission_notify");
    EXPECT_EQ(int(ResponseCommandKind::EV_MISSION_REWARD), 49);
    EXPECT_EQ(path::PurchaseByBank.replyName(), "purchase_by_bank");
}
