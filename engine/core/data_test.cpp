// Records, lists, dictionaries, values and class descriptions.
#include "engine/core/log.h"
#include "engine/core/reflect.h"
#include "engine/core/test_log.h"
#include <gtest/gtest.h>

using namespace engine;

// Points to its own kind through next, so that one record can hold another.
struct Item : Record {
    int32_t id = 0;
    List<int64_t> counts;
    Ref<Item> next;
    REFLECTED(Item)
};
// REFLECT below lists only name for it: id, counts and next have to come from the description of
// Item.
struct NamedItem : Item {
    std::string name;
    REFLECTED(NamedItem)
};
REFLECT(Item, id, counts, next)
REFLECT(NamedItem, name)

TEST(Data, ReplacedRecordLivesForItsHolders) {
    auto row = make<NamedItem>();
    row->name = "old";
    // A second holder of the first record. When row takes a new one, the old record still has this
    // holder and stays.
    Ref<Item> shown = row;
    row = make<NamedItem>();
    EXPECT_EQ(shown.as<NamedItem>()->name, "old");
    // A plain Item is no NamedItem, so the cast gives an empty reference.
    EXPECT_FALSE(make<Item>().as<NamedItem>());
    EXPECT_THROW(Ref<Item>()->id, MissingThing);
}

TEST(Data, AnEmptyListCanBeGivenForHours) {
    // The shared body begins with 1 << 30 holders and the loop makes one round more than that: if
    // every round lost a holder, the count would reach 0 and a static object would be deleted.
    for (int64_t i = 0; i <= 1 << 30; ++i) List<std::string>::empty(); // as often as a day's play may ask
    EXPECT_TRUE(List<std::string>::empty().isEmpty());
}
TEST(Data, ListsShareAndCanBeAbsent) {
    List<int32_t> absent, list{1, 2}, same = list, other = list.copy();
    // Writes into the body that list and same share; other got its own elements before.
    same[1] = 5;
    EXPECT_EQ(list[1], 5);
    EXPECT_EQ(other[1], 2);
    EXPECT_FALSE(absent);
    EXPECT_THROW(absent.size(), MissingThing);
    // size_t(-1) is the largest index there is, so this also catches a check that would take it
    // for a negative number.
    EXPECT_THROW(list[size_t(-1)], MissingThing);
    EXPECT_THROW(divide(1, 0), std::domain_error);
    EXPECT_EQ(divide(INT32_MIN, -1), INT32_MIN);
}

TEST(Data, DictKeepsOrder) {
    Dict<std::string, int32_t> d{{"b", 1}, {"a", 2}, {"c", 3}};
    // A key that is there keeps its place: b stays first and only its value becomes 4.
    d.set("b", 4);
    // Takes the middle entry, so c moves from place 2 to 1 and its noted place must follow.
    EXPECT_TRUE(d.remove("a"));
    EXPECT_FALSE(d.add("c", 9));
    std::string order;
    for (auto& [key, value] : d) order += key + std::to_string(value);
    EXPECT_EQ(order, "b4c3");
    EXPECT_THROW(d["a"], MissingThing);
}

TEST(Data, DescriptionFindsInheritedFields) {
    auto row = make<NamedItem>();
    auto& type = row->reflected();
    // Writes by description and reads by name: both must reach the same member, though Item
    // declares it.
    reflect::fieldAt<int32_t>(*row, *type.find("id")) = 7;
    EXPECT_EQ(row->id, 7);
    EXPECT_EQ(type.parent()->name, std::string("Item"));
    EXPECT_EQ(type.parent()->parent(), nullptr);
    EXPECT_EQ(type.find("nothing"), nullptr);
}

TEST(Data, JsonRoundTrip) {
    // b stands before a, so sorted members would show, and the last number needs more than 32
    // bits.
    std::string text = R"({"b":[1,-2.5,true,null],"a":"\"é\n","n":9000000000})", out;
    json::write(out, json::parse(text));
    EXPECT_EQ(out, text);
    // Text that breaks off gives a value that counts as false; nothing is thrown.
    EXPECT_FALSE(json::parse(R"({"a":1)"));
    EXPECT_EQ(json::parse(R"([[],{"a":{"b":[1,{}]}},[2]])")[1]["a"]["b"][0].asInt(), 1);
    // Deep nesting is read up to a limit. Far beyond it the answer is a refusal, not an exhausted
    // stack.
    EXPECT_TRUE(json::parse(std::string(900, '[') + std::string(900, ']')));
    EXPECT_FALSE(json::parse(std::string(1000000, '[') + std::string(1000000, ']')));
    EXPECT_EQ(json::parse("\xEF\xBB\xBF[1]")[0].asInt(), 1) << "behind a byte order mark";
    // INT64_MAX has no exact double, so a whole number that took the way through one would come
    // back changed.
    for (int64_t n : {4294967295, 4294967296, 1L << 50, 1L << 62, INT64_MAX, INT64_MIN})
        EXPECT_EQ(json::parse(std::to_string(n)).asInt(), n);
    EXPECT_EQ(json::parse("9223372036854775808").asInt(), INT64_MIN) << "a mark in the last of 64 bits";
    // The first two halves make one character. The high half before the exclamation mark and the
    // low half behind it stand alone, and each becomes U+FFFD.
    EXPECT_EQ(json::parse(R"(["\\\ud83d\ude00\ud83d!\ude00"])")[0].asText(), "\\😀\uFFFD!\uFFFD")
        << "halves of characters";
}

TEST(Data, LogTellsTests) {
    log::warn("a");
    log::error("b");
    EXPECT_EQ(takeLog(), "a\nb\n");
}
