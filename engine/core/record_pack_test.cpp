/*
 * Checks the saved form of records by way of JSON, then that reading and writing again gives the
 * same bytes. The second test reads what another class wrote, and data that must fail.
 */
#include "engine/core/message_pack.h"
#include "engine/core/record_pack.h"
#include <gtest/gtest.h>

using namespace engine;

namespace {
struct Slot : Record {
    int32_t id = -1;
    bool isReady = true;
    REFLECTED(Slot)
};
struct Common : Record {
    int64_t turns = 0;
    REFLECTED(Common)
};
// Holds a field for each way of saving: short key, whole name, not saved, absent and inherited.
struct Save : Common {
    int32_t wave = 0, LIMIT = 100, shown = 7;
    std::string name;
    std::optional<std::string> note;
    List<int32_t> ids, absent;
    List<uint8_t> log;
    Value voices;
    Ref<Slot> best, none;
    List<Ref<Slot>> slots;
    REFLECTED(Save)
};
struct Older : Record { // what a version before it saved
    int32_t wave = 0, gone = 3;
    REFLECTED(Older)
};
REFLECT_SAVED(Slot, "ab", id, isReady)
REFLECT_SAVED(Common, "Z", turns)
REFLECT_SAVED(Save, "a .bcdefghij", wave, LIMIT, shown, name, note, ids, absent, log, voices, best, none, slots)
REFLECT_SAVED(Older, "aX", wave, gone)
}

TEST(RecordPack, SavesUnderShortKeysAndReadsItBack) {
    Save save;
    // Too large for 32 bits, so a narrowed Int64 would show.
    save.turns = 1ll << 40;
    save.wave = 2;
    save.shown = 9;
    save.name = "a";
    save.ids = {1, -70000};
    save.log = {0, 200};
    save.voices = Value::dictionary({{"v1", 5}});
    save.best = make<Slot>();
    save.best->id = 4;
    save.slots = {save.best, nullptr};
    auto bytes = messagePack::write(save);
    std::string json;
    engine::json::write(json, messagePack::read(bytes));
    // "shown" is left out, LIMIT keeps its name, and the base's "Z" comes last.
    EXPECT_EQ(json, R"({"a":2,"LIMIT":100,"b":"a","c":null,"d":[1,-70000],"e":null,"f":[0,200],"g":{"v1":5},)"
                    R"("h":{"a":4,"b":true},"i":null,"j":[{"a":4,"b":true},null],"Z":1099511627776})");

    // Bytes after the first value don't disturb the reading.
    auto back = messagePack::readRecord<Save>(bytes + "more");
    // The 9 was never saved, so the new record keeps its default.
    EXPECT_EQ(back->shown, 7);
    EXPECT_FALSE(back->absent);
    EXPECT_EQ(back->slots[0]->id, 4);
    EXPECT_EQ(messagePack::write(*back), bytes);
}

TEST(RecordPack, OtherVersionsAndDamage) {
    Older older;
    older.wave = 5;
    // Only "a" is known to both classes; "X" is passed over.
    auto save = messagePack::readRecord<Save>(messagePack::write(older));
    EXPECT_EQ(save->wave, 5);
    EXPECT_EQ(save->LIMIT, 100);
    std::string bytes;
    messagePack::write(bytes, Value::dictionary({{"a", "text"}}));
    EXPECT_THROW(messagePack::readRecord<Save>(bytes), std::runtime_error);
    EXPECT_THROW(messagePack::readRecord<Save>("\x05"), std::runtime_error);
}
