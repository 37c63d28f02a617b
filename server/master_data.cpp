/*
 * Turns the published file of one folder into tables of rows and looks rows up in them. The
 * constructor picks the version that holds at a given time, unpacks its data.bin and decodes it by
 * the protobuf descriptors: the container's fields are the tables, and readRow makes a Row of each
 * record. Lookups by number go through having, which indexes a column when it is first asked for.
 * The indices point into the rows, so the tables must stay as they are once the constructor is
 * done.
 */
#include "server/master_data.h"
#include "game/masterdata/record_plan.h"
#include "game/net/wire/compression.h"
#include <fstream>
#include <google/protobuf/descriptor.h>

namespace server {
using game::WireReader;
using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;

static std::string readFile(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error("the sample data lack " + file.string());
    return {std::istreambuf_iterator<char>(in), {}};
}

// A float lies on the wire as four raw bytes and is copied out; what is neither string nor float
// is read as an integer.
static Value readScalar(WireReader& in, const FieldDescriptor& column) {
    switch (column.cpp_type()) {
    case FieldDescriptor::CPPTYPE_STRING: return in.block();
    case FieldDescriptor::CPPTYPE_FLOAT: {
        float number;
        std::memcpy(&number, in.take(sizeof number).data(), sizeof number);
        return double(number);
    }
    default: return int64_t(in.number());
    }
}
static Row readRow(std::string_view bytes, const Descriptor& record) {
    auto row = Value::dictionary();
    // Protobuf may leave out fields that have their default value, so each column is put in first
    // as an empty list, an empty text or 0. This also puts the columns in descriptor order, which
    // the access by index() below relies on.
    for (int32_t i = 0; i < record.field_count(); ++i) {
        auto& column = *record.field(i);
        auto empty = column.is_repeated()                                   ? Value::array()
                     : column.cpp_type() == FieldDescriptor::CPPTYPE_STRING ? Value("")
                                                                            : Value(0);
        row.members().emplace_back(column.json_name(), empty);
    }
    WireReader in(bytes);
    while (!in.isAtEnd()) {
        // A tag holds the field number above its lowest three bits, the wire type: 18 is field 2
        // with type 2, a block with its length.
        auto tag = in.number();
        auto column = record.FindFieldByNumber(int32_t(tag >> 3));
        if (!column) {
            in.skip(uint32_t(tag & 7));
            continue;
        }
        auto& value = row.members()[size_t(column->index())].second;
        // Repeated numbers may come in one block or one by one. Strings have wire type 2 as well
        // but aren't packable, so they go to the last branch.
        bool isPacked = column->is_packable() && (tag & 7) == 2;
        if (!column->is_repeated()) {
            value = readScalar(in, *column);
        } else if (isPacked) {
            WireReader packed(in.block());
            while (!packed.isAtEnd()) value.add(readScalar(packed, *column));
        } else {
            value.add(readScalar(in, *column));
        }
    }
    return Row(row);
}

MasterData::MasterData(const std::filesystem::path& folder, int64_t now) : version_(readFile(folder / "version")) {
    // Each line holds a time and the version from then on, earliest first. With the lines "100 b"
    // and "200 c", 150 gives version b, begins_ 100 and ends_ 200. Without the file the loop
    // doesn't run and the version has no end.
    std::ifstream later(folder / "later");
    int64_t time;
    for (std::string version; later >> time >> version;) {
        if (now < time) {
            ends_ = time;
            break;
        }
        begins_ = time;
        version_ = version;
    }
    auto container = game::wire::bunzip2(readFile(folder / "MasterDataCachesOutput" / version_ / "data.bin"));
    auto& schema = game::recordDescriptor("mst_data");
    // Tables without rows get an entry, too, so that having throws only for names the schema
    // lacks.
    for (int32_t i = 0; i < schema.field_count(); ++i) tables_[schema.field(i)->json_name()];
    WireReader tables(container);
    while (!tables.isAtEnd()) {
        auto table = schema.FindFieldByNumber(int32_t(tables.number() >> 3));
        WireReader list(tables.block());
        auto& record = game::recordDescriptor(table->name());
        auto& rows = tables_[table->json_name()].rows;
        while (!list.isAtEnd()) {
            list.number();
            rows.push_back(readRow(list.block(), record));
        }
    }
}

const std::vector<Row>& MasterData::rows(std::string_view table) const {
    static const std::vector<Row> none;
    auto found = tables_.find(table);
    return found == tables_.end() ? none : found->second.rows;
}
// A misspelt column would read as 0 in every row, and whoever asks would take that for the answer.
static const Value& columnOf(const Row& row, std::string_view column) {
    auto value = row.whole().find(column);
    if (!value) throw std::logic_error("there is no column " + std::string(column) + " to look for");
    return *value;
}
const std::vector<const Row*>& MasterData::having(std::string_view table, std::string_view column,
                                                  int64_t number) const {
    static const std::vector<const Row*> none;
    auto found = tables_.find(table);
    if (found == tables_.end()) throw std::logic_error("there is no table " + std::string(table));
    auto& [rows, indices] = found->second;
    auto index = indices.find(column);
    if (index == indices.end()) {
        // The pointers stay good because rows no longer grows after the constructor.
        Index made;
        for (auto& row : rows) made[toNumber(columnOf(row, column))].push_back(&row);
        index = indices.emplace(column, std::move(made)).first;
    }
    auto those = index->second.find(number);
    return those == index->second.end() ? none : those->second;
}
static bool has(const Row& row, MasterData::Columns columns) {
    // The first column was matched by the index already, so the list must have at least that one.
    return std::ranges::all_of(columns.begin() + 1, columns.end(),
                               [&](auto& column) { return toNumber(columnOf(row, column.first)) == column.second; });
}
Row MasterData::find(std::string_view table, Columns columns) const {
    for (auto row : having(table, columns.begin()->first, columns.begin()->second)) {
        if (has(*row, columns)) return *row;
    }
    return {};
}
std::vector<Row> MasterData::all(std::string_view table, Columns columns) const {
    std::vector<Row> found;
    for (auto row : having(table, columns.begin()->first, columns.begin()->second)) {
        if (has(*row, columns)) found.push_back(*row);
    }
    return found;
}
int64_t MasterData::constant(std::string_view name) const {
    // A name that is in both tables has its value from mstConstant.
    for (auto table : {"mstConstant", "mstConstantLong"}) {
        for (auto& row : rows(table)) {
            if (row.value("name").asText() == name) return row["value"];
        }
    }
    throw std::logic_error("the sample data lack the constant " + std::string(name));
}
}
