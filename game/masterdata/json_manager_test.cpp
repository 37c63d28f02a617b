/*
 * Checks that a record written as JSON, compact or indented, reads back with the same content.
 */
#include "game/masterdata/json_manager.h"
#include <gtest/gtest.h>

using namespace game;
namespace {
struct Kept : Record {
    std::string text;
    float rate = 0;
    double share = 0;
    List<float> place;
    Value any;
    REFLECTED(Kept)
};
// The order given here is the order of the keys in the indented text expected below.
REFLECT(Kept, text, rate, share, place, any)
}

TEST(Json, WhatIsWrittenIsReadBack) {
    Kept kept;
    kept.text = "第一行\n\"第二行\"\t\\\r\x01";
    kept.place = {0, 1, -0.5f};
    kept.any = engine::json::parse(R"({"a":["x\ny",1]})");
    // 0 and 1 are written without a point and come back as whole numbers, while 1e9 has an
    // exponent as a float but not as a double.
    for (double number : {0.0, 1.0, 0.1, -2.5, 1e9}) {
        kept.rate = float(number);
        kept.share = number;
        auto text = JsonManager::toJson(kept);
        auto back = JsonManager::Deserialize<Kept>(text);
        ASSERT_TRUE(back) << text;
        EXPECT_EQ(back->text, kept.text);
        EXPECT_EQ(back->rate, kept.rate);
        EXPECT_EQ(back->share, kept.share);
        EXPECT_EQ(back->place, kept.place);
        EXPECT_EQ(JsonManager::toJson(*back), text);
    }
}

TEST(Json, ForPeopleEachValueHasALine) {
    Kept kept;
    kept.text = "a\n{\"b\": [1]}";
    kept.place = {0.1f};
    kept.any = Value::dictionary();
    auto text = JsonHelper::ToJson(kept, true);
    EXPECT_EQ(text, R"({
    "text": "a\n{\"b\": [1]}",
    "rate": 0,
    "share": 0,
    "place": [
        0.1
    ],
    "any": {}
})");
    EXPECT_EQ(JsonHelper::ToJson(*JsonHelper::ToObject<Kept>(text)), JsonManager::toJson(kept));
    EXPECT_EQ(JsonHelper::ToObject(text)["place"][0].asDouble(), 0.1);
}
