/*
 * Turns a folder of JSON tables into one protobuf container by reflection, so the schema alone
 * decides which columns a row may have. readTables gathers the rows in memory and lets further
 * steps add to them; pack makes messages of them, one list for each table, and puts the lists as
 * bytes into the container. writeTables checks the rows between these two, then packs them once
 * for now and once more for each return. A mistake ends the run with an exception, for a row with
 * its file and line.
 */
#include "content/samples/builder/tables.h"
#include "content/samples/builder/deeds.h"
#include "content/samples/builder/encounters.h"
#include "content/samples/builder/events.h"
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/kinds.h"
#include "content/samples/builder/levels.h"
#include "content/samples/builder/promises.h"
#include "content/samples/builder/returns.h"
#include "content/samples/builder/signs.h"
#include "content/samples/builder/values.h"
#include "game/masterdata/record_plan.h"
#include "game/net/wire/compression.h"
#include "game/net/wire/crc32.h"
#include <fstream>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/dynamic_message.h>
#include <map>
#include <set>

namespace samples {
using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {
// Converts rows of one file. It keeps the file just to name it in errors, and pack makes a new one
// for each row, as a table's rows may come from several files.
class TableMaker {
public:
    explicit TableMaker(const std::filesystem::path& file) : file_(file) {}

    // The row is a copy, because the returns change it and pack may be called again with the same
    // tables. The list's rows are taken to be its first field.
    void addRow(Message& list, const std::string& table, Json row, const std::vector<Return>& returns) const {
        for (auto& event : returns) event.move(table, row);
        fill(*list.GetReflection()->AddMessage(&list, list.GetDescriptor()->field(0)), row);
    }

private:
    [[noreturn]] void fail(const Json& at, const std::string& what) const { throw SourceError(file_, at.line, what); }

    void fill(Message& record, const Json& row) const {
        if (row.kind != Json::Object) fail(row, "a row is an object");
        // Views are enough here: the names belong to the row, which outlives the set.
        std::set<std::string_view> seen;
        for (size_t i = 0; i < row.items.size(); ++i) {
            auto &name = row.names[i], &value = row.items[i];
            // A mark for the builder and no column, so it is passed over before the schema is
            // asked.
            if (name.text == IsPast) continue;
            // Names and values are parallel lists, so a name can come twice. Without this test a
            // single column would keep the last value and a repeated one would gather both.
            if (!seen.insert(name.text).second) fail(name, "the column " + name.text + " stands twice");
            auto column = findColumn(*record.GetDescriptor(), name.text);
            if (!column) fail(name, record.GetDescriptor()->name() + " has no column " + name.text);
            if (!column->is_repeated()) {
                set(record, *column, value);
                continue;
            }
            // One item still needs its brackets: [5] is taken, 5 is refused. An empty list adds
            // nothing.
            if (value.kind != Json::List) fail(value, "the column " + name.text + " is a list");
            for (auto& item : value.items) set(record, *column, item);
        }
    }

    // Compares the JSON name, which can differ from the field's own name in the schema that
    // FindFieldByName would look for.
    static const FieldDescriptor* findColumn(const Descriptor& record, const std::string& name) {
        for (int32_t i = 0; i < record.field_count(); ++i) {
            if (record.field(i)->json_name() == name) return record.field(i);
        }
        return nullptr;
    }

    // Yes and no count as numbers, too. A fraction is refused, not cut.
    int64_t whole(const Json& value, int64_t low, int64_t high) const {
        if (value.kind != Json::Whole && value.kind != Json::Bool) fail(value, "a whole number is wanted here");
        if (value.whole < low || value.whole > high) fail(value, "the number does not fit");
        return value.whole;
    }

    // Sets the column, or adds an item when it is a list.
    void set(Message& record, const FieldDescriptor& column, const Json& value) const {
        auto& access = *record.GetReflection();
        bool isMany = column.is_repeated();
        // Protobuf ends the program when an accessor doesn't fit the column's type or its being
        // repeated, so both are settled before each call.
        switch (column.cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32: {
            // The range is tested before the cast: 3000000000 is an error and doesn't turn
            // negative.
            auto number = int32_t(whole(value, INT32_MIN, INT32_MAX));
            isMany ? access.AddInt32(&record, &column, number) : access.SetInt32(&record, &column, number);
            break;
        }
        case FieldDescriptor::CPPTYPE_INT64: {
            auto number = whole(value, INT64_MIN, INT64_MAX);
            isMany ? access.AddInt64(&record, &column, number) : access.SetInt64(&record, &column, number);
            break;
        }
        case FieldDescriptor::CPPTYPE_BOOL: {
            bool flag = whole(value, 0, 1);
            isMany ? access.AddBool(&record, &column, flag) : access.SetBool(&record, &column, flag);
            break;
        }
        case FieldDescriptor::CPPTYPE_FLOAT: {
            // Whole numbers may stand in a float column, but large ones lose digits: 16777217
            // becomes 16777216.
            auto number =
                float(value.kind == Json::Fraction ? value.fraction : double(whole(value, INT64_MIN, INT64_MAX)));
            isMany ? access.AddFloat(&record, &column, number) : access.SetFloat(&record, &column, number);
            break;
        }
        case FieldDescriptor::CPPTYPE_STRING: {
            // Whatever isn't a text is written out as JSON, so an object or a list here is no
            // mistake.
            auto text = value.kind == Json::Text ? value.text : value.write();
            isMany ? access.AddString(&record, &column, text) : access.SetString(&record, &column, text);
            break;
        }
        default: fail(value, "the schema has a type that no table uses");
        }
    }

    std::filesystem::path file_;
};

// The container's column whose table the server calls by this name.
const FieldDescriptor* findTable(const Descriptor& container, const std::string& name) {
    for (int32_t i = 0; i < container.field_count(); ++i) {
        if (container.field(i)->json_name() == name) return container.field(i);
    }
    return nullptr;
}
}

Sources readTables(const std::filesystem::path& folder) {
    // A directory is listed in no certain order. Sorting keeps the rows, and so the version number
    // made from their bytes, the same from run to run.
    std::set<std::filesystem::path> files;
    for (auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().extension() == ".json") files.insert(entry.path());
    }
    Sources tables;
    Deeds deeds(folder);
    for (auto& file : files) {
        auto rows = readJson(file);
        if (rows.kind != Json::List) throw SourceError(file, rows.line, "a table is a list of rows");
        auto name = file.filename().string();
        // Cuts at the first dot, so mstSvt.battle.json gives mstSvt. There is a dot, as the
        // extension was tested above.
        name.resize(name.find('.'));
        if (!findTable(game::recordDescriptor("mst_data"), name))
            throw SourceError(file, 1, "there is no table " + name);
        // Makes the entry even when the file has no rows.
        tables[name];
        // One written row can become rows of several tables, and each of those several levels.
        // Kinds are numbered last, level by level.
        for (auto& row : rows.items)
            for (auto& [table, columns] : deeds.told(file, name, std::move(row))) try {
                    for (auto& level : allLevels(columns)) {
                        numberKinds(table, level);
                        tables[table].push_back({file, std::move(level)});
                    }
                } catch (const std::invalid_argument& mistake) {
                    // An invalid_argument carries no place, so it gets the row's here.
                    throw SourceError(file, columns.line, mistake.what());
                }
    }
    // Each step works on what the steps before it left, so another order could miss rows. The loop
    // above is over by now and doesn't see what they add.
    addWhatFollows(tables);
    addSigns(tables);
    tellEncounters(tables, folder.parent_path() / "world");
    tellContents(tables);
    addOfEvents(tables, folder.parent_path() / "web");
    return tables;
}

static std::string pack(const Sources& tables, const std::vector<Return>& returns) {
    // Stands first so that it is destroyed last: messages made from its prototypes must not
    // outlive it.
    google::protobuf::DynamicMessageFactory factory;
    auto& container = game::recordDescriptor("mst_data");
    std::map<const FieldDescriptor*, std::unique_ptr<Message>> lists;
    for (auto& [name, rows] : tables) {
        auto table = findTable(container, name);
        // File names were tested in readTables, so an unknown table here comes from a step that
        // added rows.
        if (!table) throw std::logic_error("there is no table " + name);
        auto& list = lists[table];
        list.reset(factory.GetPrototype(&game::recordDescriptor(table->name() + "Array"))->New());
        for (auto& [file, row] : rows) TableMaker(file).addRow(*list, name, row, returns);
    }
    std::unique_ptr<Message> whole(factory.GetPrototype(&container)->New());
    for (auto& [table, list] : lists) {
        whole->GetReflection()->SetString(whole.get(), table, list->SerializeAsString());
    }
    return whole->SerializeAsString();
}

// Without returns, and without the checks that writeTables makes.
std::string makeTables(const std::filesystem::path& folder) { return pack(readTables(folder), {}); }

void writeFile(const std::filesystem::path& file, std::string_view content) {
    std::filesystem::create_directories(file.parent_path());
    std::ofstream out(file, std::ios::binary | std::ios::trunc);
    out.write(content.data(), std::streamsize(content.size()));
    // A stream doesn't throw by itself. This one test also catches a file that could not be
    // opened.
    if (!out.flush()) throw std::runtime_error("cannot write " + file.string());
}

void writeTables(const std::filesystem::path& folder, const std::filesystem::path& output) {
    auto tables = readTables(folder);
    // Both checks come before remove_all, so tables that they refuse leave the last output in
    // place.
    checkPromises(tables, folder.parent_path() / "world");
    checkValues(tables, folder.parent_path());
    std::filesystem::remove_all(output / "MasterDataCachesOutput");
    auto write = [&](const std::vector<Return>& returned) {
        auto packed = pack(tables, returned);
        // The checksum is of the uncompressed bytes. Its top bit is cleared to fit a positive
        // signed number, and 0 becomes 1: 0x80000000 gives 1.
        auto version = std::to_string(std::max(1u, game::Crc32::Compute(packed) & 0x7fffffff));
        writeFile(output / "MasterDataCachesOutput" / version / "data.bin", game::wire::bzip2(packed));
        return version;
    };
    // The argument is made first, so data.bin is there before the file that points to it.
    writeFile(output / "version", write({}));
    std::string later;
    std::vector<Return> returned;
    // Returns add up: the first container has one of them applied, the second two, and so on.
    for (auto& event : readReturns(folder)) {
        returned.push_back(event);
        later += std::to_string(event.publishedAt()) + " " + write(returned) + "\n";
    }
    writeFile(output / "later", later);
}
}
