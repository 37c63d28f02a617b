// Tables filled from the master data and from replies.
#include "engine/core/test_log.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/row_index.h"
#include "game/masterdata/tables/cv.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/util/json_util.h>
#include <gtest/gtest.h>

using namespace game;

// Gives the wire bytes of a record message described in JSON, encoded by protobuf itself from the
// game's own schema. The factory is declared before the message because it owns the prototype and
// must outlive it.
static std::string message(const char* name, const std::string& json) {
    google::protobuf::DynamicMessageFactory factory;
    std::unique_ptr<google::protobuf::Message> made(factory.GetPrototype(&recordDescriptor(name))->New());
    EXPECT_TRUE(google::protobuf::util::JsonStringToMessage(json, made.get()).ok()) << json;
    return made->SerializeAsString();
}
// Writes each row as id, name and a space, in list order, so one comparison covers content and
// order. A row 3 without a name gives "3 ".
static std::string names(const CvMaster& table) {
    std::string all;
    for (auto& row : table.rows()) all += std::to_string(row.id) + row.name + " ";
    return all;
}

TEST(Keys, AreEqualHoweverTheyWereMade) {
    EXPECT_EQ(key(12, -3), Key::fromText("12:-3"));
    EXPECT_EQ(key("12", 3).text(), "12:3");
    EXPECT_EQ(key("12", 3), key(12, 3));
    // None of these is the usual spelling of a key of numbers, yet each must come back unchanged,
    // leading zeros and empty parts included.
    for (auto text : {"007", "-0", "1:2:3:4:5", "a:1", "", "5:"}) EXPECT_EQ(Key::fromText(text).text(), text);
    // An empty key counts as false, which is how the tables recognise a row without a key.
    EXPECT_FALSE(Key());
}

TEST(Tables, FirstRowOfAKeyWinsInTheMasterData) {
    CvMaster table;
    auto bytes =
        message("CvEntityArray", R"({"CvEntity":[{"id":7,"name":"a"},{"id":7,"name":"b"},{"id":5,"name":"c"}]})");
    table.load(bytes);
    EXPECT_EQ(names(table), "7a 5c ");
    EXPECT_EQ(table.getEntityFromId(5)->name, "c");
    EXPECT_EQ(table.getEntityFromKey("7")->name, "a");
    EXPECT_FALSE(table.getEntityFromId(6));
    for (size_t n = 1; n < bytes.size(); ++n) { // cut anywhere, it fails or gives whole rows
        try {
            table.load(std::string_view(bytes).substr(0, n));
            // An id of 0 would betray a row that was kept although its record was cut off before
            // the id.
            for (auto& row : table.rows()) EXPECT_NE(row.id, 0);
        } catch (WireError&) {
        }
    }
}

TEST(Tables, WhatIsOddInTheMasterDataCostsOnlyItself) {
    QuestPhaseDetailMaster quests;
    quests.load(message("QuestPhaseDetailEntityArray", R"({"QuestPhaseDetailEntity":[
        {"questId":7,"phase":1,"boardMessage":"[]"},
        {"questId":7,"phase":2,"boardMessage":"[1]"},
        {"questId":7,"phase":3,"boardMessage":"{\"list\":null,\"text\":{\"textString\":\"近日開放\"}}"}]})"));
    ASSERT_EQ(quests.rows().size(), 3u);
    // The row itself is found; only its unreadable column is absent.
    EXPECT_FALSE(quests.getEntityFromId(7, 2)->boardMessage);
    auto told = quests.getEntityFromId(7, 3)->boardMessage;
    EXPECT_EQ(told->text->textString, "近日開放");
    // Of the three columns only "[1]" is reported; "[]" passes without a word.
    EXPECT_EQ(std::ranges::count(takeLog(), '\n'), 1);
    EXPECT_EQ(JsonManager::Deserialize<BoardList>(JsonManager::toJson(*told))->text->textString, "近日開放")
        << "what the game writes itself comes back";

    // A list may have fields of a later schema: a number, a text.
    CvMaster table;
    // One foreign field stands before the record and one behind it, so skipping is tried in both
    // places.
    table.load("\x10\x05" + message("CvEntityArray", R"({"CvEntity":[{"id":7,"name":"a"}]})") + "\x1a\x01x");
    EXPECT_EQ(names(table), "7a ");
}

TEST(Tables, A0ThatARecordLeavesOutIs0) {
    ServantLimitMaster table;
    table.load(message("ServantLimitEntityArray", R"({"ServantLimitEntity":[{"svtId":7,"weaponColor":0}]})"));
    // The row's own default is white, so this passes only because the plan sets such fields to 0
    // before it reads the record.
    EXPECT_EQ(table.rows()[0].weaponColor, 0); // black
    table.Replaced(engine::json::parse(R"([{"svtId":7}])"));
    EXPECT_EQ(table.rows()[0].weaponColor, 0xffffff); // a reply that says nothing means white
}

TEST(Tables, AnIndexKnowsTheRowsOfASecondLoadWhileItGoesOn) {
    CvMaster table;
    RowIndex<CvEntity> byName{[](auto& row) { return int64_t(row.name[0]); }};
    auto bytes = message("CvEntityArray", R"({"CvEntity":[{"id":7,"name":"a"}]})");
    table.load(bytes);
    // Holding the old row also keeps its address in use, so the new row can't get the same one and
    // the comparison below means something.
    auto before = table.getEntityFromId(7); // whoever holds it keeps it
    EXPECT_EQ(byName.of(table, 'a').at(0), before.get());
    // This alone empties the table and raises the revision.
    DataMasterBase::Loading loading(table, bytes);
    ASSERT_TRUE(loading.next()); // as many rows as before, and others
    // next() has not returned false yet, so the raise at the end of the load is still to come; the
    // index must have noticed the one made at its start.
    EXPECT_EQ(byName.of(table, 'a').at(0), &table.rows()[0]);
}

// The steps share one table, so each starts from the rows the one before it left, and their order
// matters.
TEST(Tables, SectionsOfReplies) {
    CvMaster table;
    struct {
        const char* what;
        bool (DataMasterBase::*change)(const Value&);
        const char* rows;
        const char* then;
        int32_t revision;
    } steps[] = {
        {"replace", &DataMasterBase::Replaced, R"([{"id":1,"name":"a"},{"id":2,"name":"b"},{"id":1,"name":"x"}])",
         "1a 2b 1x ", 1},
        {"overwrite", &DataMasterBase::Updated, R"([{"id":1,"name":"c"},{"id":"3"}])", "2b 1x 1c 3 ", 2},
        {"twice in one", &DataMasterBase::Updated, R"([{"id":2,"name":"d"},{"id":2,"name":"e"}])", "1x 1c 3 2e ", 3},
        {"unknown", &DataMasterBase::Deleted, R"([{"id":9}])", "1x 1c 3 2e ", 3},
        {"delete", &DataMasterBase::Deleted, R"([{"id":9},{"id":3}])", "1x 1c 2e ", 4},
        {"nothing", &DataMasterBase::Updated, "[]", "1x 1c 2e ", 4}};
    // In "overwrite" the key 1 leads to 1a, the first of its two rows. So 1a goes, 1x stays where
    // it is, and 1c and 3 join the end. "unknown" and "nothing" change no row and leave the
    // revision alone.
    for (auto& [what, change, rows, then, revision] : steps) {
        (table.*change)(engine::json::parse(rows));
        EXPECT_EQ(names(table), then) << what;
        EXPECT_EQ(table.Revision(), revision) << what;
    }
    // A dictionary is no list of rows, so build() throws before Replaced() gets to Clear().
    EXPECT_THROW(table.Replaced(engine::json::parse(R"({"id":1})")), std::runtime_error);
    EXPECT_EQ(names(table), "1x 1c 2e "); // what is no list changes nothing
    // The row with id 1.5 stays with its id at 0, while the bare 7 has no columns to save and is
    // dropped.
    table.Replaced(engine::json::parse(R"([{"id":1,"name":"a"},{"id":1.5},7,{"id":2,"name":"b"}])"));
    EXPECT_EQ(names(table), "1a 0 2b ") << "an odd column costs only itself";
    // One line for the odd column, one for the 7.
    EXPECT_EQ(std::ranges::count(takeLog(), '\n'), 2);
}

TEST(Tables, RegistryAndContainer) {
    auto list = message("CvEntityArray", R"({"CvEntity":[{"id":7,"name":"a"}]})");
    // In the container each table is one column, whose text is the serialized list message of that
    // table.
    auto& column = *recordDescriptor("mst_data").FindFieldByName("CvEntity");
    google::protobuf::DynamicMessageFactory factory;
    std::unique_ptr<google::protobuf::Message> container(factory.GetPrototype(column.containing_type())->New());
    container->GetReflection()->SetString(container.get(), &column, list);
    DataManager::load(container->SerializeAsString());
    auto& table = game::table<CvMaster>();
    EXPECT_EQ(names(table), "7a ");
    DataManager::updateJsonData(engine::json::parse(
        R"({"replaced":{"mstCv":[{"id":8,"name":"r"}],"unknown":3},"updated":{"mstCv":[{"id":9,"name":"u"}]}})"));
    // Row 9 of the "updated" section must not show up here, and the unknown table with a 3 for its
    // rows must not stop the rest.
    EXPECT_EQ(names(table), "8r ");
    DataManager::Initialize();
    // The reference taken before Initialize() still works: the table is emptied, not replaced.
    EXPECT_EQ(table.rows().size(), 0u);
    // Although it inherits everything from CvMaster, it is a type of its own, and the registry's
    // entries go by type.
    struct Forgotten : CvMaster {}; // TABLE(…) is missing
    EXPECT_THROW(game::table<Forgotten>(), engine::MissingThing);
}
