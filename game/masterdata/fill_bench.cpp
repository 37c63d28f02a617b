// How long the tables take to fill and to answer, against the libraries' own parsers on the same data. Prints each
// figure with its limit and fails when one is missed. One core, best of several runs.
#include "bench_records.pb.h" // the records below, by protobuf's own generator
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include <chrono>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/dynamic_message.h>
#include <malloc.h>
#include <random>
#include <rapidjson/memorystream.h>
#include <rapidjson/reader.h>

using namespace game;
using google::protobuf::Message;
using Column = google::protobuf::FieldDescriptor;

// ---- rows as the game's tables hold them: ids that count up, many zeros, short texts and lists, some scripts
struct Share {
    // The row type's name. It is also the name of its field in the container, and with "Array"
    // behind it that of the list message.
    const char* record;
    int32_t rows;
};
// 300000 rows in all. fillAll() names the same records once more for protobuf's parsers; a record
// that is added here has to be added there too, or the two sides no longer do the same work.
static constexpr Share shares[] = {
    {"SkillLvEntity", 60000},      {"AiEntity", 30000},          {"FunctionEntity", 20000},
    {"QuestReleaseEntity", 60000}, {"StageEntity", 20000},       {"QuestPhaseEntity", 20000},
    {"QuestEntity", 10000},        {"EffectEntity", 10000},      {"TreasureDvcLvEntity", 20000},
    {"SkillEntity", 20000},        {"SkillDetailEntity", 20000}, {"BuffEntity", 10000}};
// A fixed seed, so that each run of the program draws the same numbers and its figures can be
// compared with earlier ones.
static std::mt19937 random_(1);
// From 0 to limit - 1; the limit must be above 0.
static int32_t below(int32_t limit) { return int32_t(random_() % uint32_t(limit)); }

// Columns with this ending hold scripts: nine in ten are empty, the others look like
// {"up":42,"cond":"x"}. Other texts have 0 to 24 letters, so some fit into the string object and
// some need memory of their own.
static std::string someText(const Column& column) {
    if (column.name().ends_with("Xuyaoshiyongjsonchulidebianliang"))
        return below(10) ? "" : R"({"up":)" + std::to_string(below(100)) + R"(,"cond":"x"})";
    return std::string(size_t(below(25)), 'a');
}
static void fillRow(Message& row, int32_t id) {
    auto& set = *row.GetReflection();
    for (int32_t i = 0; i < row.GetDescriptor()->field_count(); ++i) {
        auto column = row.GetDescriptor()->field(i);
        bool isId = column->name() == "id" || column->name().ends_with("Id");
        // Ids take the row's number, which keeps keys distinct. Of the other numbers at least a
        // third are 0, the rest lie below 2000.
        int32_t number = isId ? id : below(3) ? below(2000) : 0;
        auto put = [&] {
            switch (column->type()) {
            case Column::TYPE_INT32:
                column->is_repeated() ? set.AddInt32(&row, column, number) : set.SetInt32(&row, column, number);
                break;
            case Column::TYPE_INT64:
                // Single values other than 0 are raised above 1600000000 and so take five bytes on
                // the wire, where the small numbers take one to three.
                column->is_repeated() ? set.AddInt64(&row, column, number)
                                      : set.SetInt64(&row, column, number ? 1600000000 + number : 0);
                break;
            case Column::TYPE_STRING:
                column->is_repeated() ? set.AddString(&row, column, someText(*column))
                                      : set.SetString(&row, column, someText(*column));
                break;
            default: break;
            }
        };
        // A list gets 0 to 3 values, a single column exactly one. Columns of types that `put`
        // doesn't know stay unset.
        for (int32_t n = column->is_repeated() ? below(4) : 1; n > 0; --n) put();
    }
}

static auto& factory = *new google::protobuf::DynamicMessageFactory; // outlives the schema
static std::unique_ptr<Message> make(const std::string& name) {
    return std::unique_ptr<Message>(factory.GetPrototype(&recordDescriptor(name))->New());
}
// The bytes of one list message, whose first field is the repeated row. Rows count from 1, so no
// id is 0.
static std::string listOf(const char* record, int32_t rows) {
    auto list = make(std::string(record) + "Array");
    auto column = list->GetDescriptor()->field(0);
    for (int32_t i = 1; i <= rows; ++i) fillRow(*list->GetReflection()->AddMessage(list.get(), column), i);
    return list->SerializeAsString();
}

// ---- what the rows' own fields take
static size_t sizeOf(const std::string& text) { return text.capacity() > 15 ? text.capacity() + 1 : 0; }
template<class T> static size_t sizeOf(const List<T>& list) {
    if (list.isEmpty()) return 0;
    // A list that isn't empty counts as a block outside the row, with a number, a vector and the
    // vector's elements. Three int32_t at a capacity of 3 make 4 + 24 + 12 = 40 bytes where a
    // vector takes 24.
    size_t size = sizeof(int32_t) + sizeof(std::vector<T>) + list.items().capacity() * sizeof(T);
    if constexpr (std::is_same_v<T, std::string>) {
        for (auto& text : list) size += sizeOf(text);
    }
    return size;
}
static size_t ownSize(const Record& row) {
    using engine::reflect::fieldAt;
    using engine::reflect::Kind;
    // The row's whole block, with what the allocator rounded up. This needs a row that is the
    // start of an allocation of its own.
    size_t size = malloc_usable_size(const_cast<Record*>(&row));
    // Fields of the parent types count too, so the walk goes up until there is no parent. Only
    // texts and lists have memory outside the row's block; the other kinds add nothing.
    for (auto type = &row.reflected(); type; type = type->parent()) {
        for (auto& field : std::span(type->fields, type->count)) {
            switch (field.kind) {
            case Kind::Text: size += sizeOf(fieldAt<std::string>(row, field)); break;
            case Kind::Texts: size += sizeOf(fieldAt<List<std::string>>(row, field)); break;
            case Kind::Int32s: size += sizeOf(fieldAt<List<int32_t>>(row, field)); break;
            case Kind::Int64s: size += sizeOf(fieldAt<List<int64_t>>(row, field)); break;
            default: break;
            }
        }
    }
    return size;
}

// ---- measuring
template<class Work> static double milliseconds(Work work) { // the best of several runs, each on empty tables
    double best = 1e9;
    for (int32_t i = 0; i < 9; ++i) {
        DataManager::Initialize();
        auto start = std::chrono::steady_clock::now();
        [[maybe_unused]] auto kept = work(); // freed after the clock has stopped
        best =
            std::min(best, std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    return best;
}
static bool isSound = true;
// One missed limit makes the whole program fail, but the remaining figures are still measured and
// printed.
static void report(const char* what, double figure, double limit, const char* unit) {
    bool isWithin = figure <= limit;
    isSound &= isWithin;
    printf("%-58s %8.2f %-6s at most %g%s\n", what, figure, unit, limit, isWithin ? "" : "  MISSED");
}
template<class List> static std::unique_ptr<List> parse(const std::string& bytes) {
    auto list = std::make_unique<List>();
    list->ParseFromString(bytes);
    return list;
}

static void fillAll() {
    auto container = make("mst_data");
    std::map<std::string, std::string> lists;
    int32_t rows = 0;
    for (auto& [record, count] : shares) {
        lists[record] = listOf(record, count);
        auto column = container->GetDescriptor()->FindFieldByName(record);
        // The container's field takes the finished bytes of the list. On the wire that is the same
        // as a nested message: a tag, a length and the bytes.
        container->GetReflection()->SetString(container.get(), column, lists[record]);
        rows += count;
    }
    auto bytes = container->SerializeAsString();
    double parsed = milliseconds([&] {
        using namespace ProtoData;
        return std::tuple(
            parse<SkillLvEntityArray>(lists["SkillLvEntity"]), parse<AiEntityArray>(lists["AiEntity"]),
            parse<FunctionEntityArray>(lists["FunctionEntity"]),
            parse<QuestReleaseEntityArray>(lists["QuestReleaseEntity"]), parse<StageEntityArray>(lists["StageEntity"]),
            parse<QuestPhaseEntityArray>(lists["QuestPhaseEntity"]), parse<QuestEntityArray>(lists["QuestEntity"]),
            parse<EffectEntityArray>(lists["EffectEntity"]),
            parse<TreasureDvcLvEntityArray>(lists["TreasureDvcLvEntity"]),
            parse<SkillEntityArray>(lists["SkillEntity"]), parse<SkillDetailEntityArray>(lists["SkillDetailEntity"]),
            parse<BuffEntityArray>(lists["BuffEntity"]));
    });
    double filled = milliseconds([&] {
        DataManager::load(bytes);
        return 0;
    });
    // The last timed run left the tables full. They are emptied first, so that the difference
    // between the two readings is what filling them adds.
    DataManager::Initialize();
    malloc_trim(0);
    auto before = mallinfo2();
    DataManager::load(bytes);
    auto after = mallinfo2();
    size_t own = 0, kept = 0;
    for (auto table : DataManager::tables()) {
        kept += table->getEntityList().size();
        for (auto& row : table->getEntityList()) own += ownSize(*row);
    }
    printf("%zu of %d rows, %.1f MB: protobuf parses them in %.1f ms, the tables are filled after %.1f ms\n", kept,
           rows, double(bytes.size()) / 1e6, parsed, filled);
    // A ratio, not a time, so that the limit means much the same on a fast and on a slow machine.
    // If the parser needs 100 ms, the tables may take 150.
    report("filled, against protobuf's parser", filled / parsed, 1.5, "times");
    // Bytes in use on the heap plus those in blocks mapped one by one, since large allocations
    // appear only in the second figure.
    report("memory, against the rows' own data",
           double(after.uordblks + after.hblkhd - before.uordblks - before.hblkhd) / double(own), 2, "times");
}

static void lookUp(int32_t rows, double limit) {
    auto& table = game::table<SkillLvMaster>();
    auto list = listOf("SkillLvEntity", rows);
    DataManager::Initialize();
    table.load(list);
    std::vector<std::pair<int32_t, int32_t>> keys;
    for (auto& row : table.rows()) keys.emplace_back(row.skillId, row.lv);
    // Without this the lookups would follow the order of the rows, and the processor's caches
    // would make them look faster than scattered ones are.
    std::ranges::shuffle(keys, random_);
    double best = 1e9;
    for (int32_t run = 0; run < 9; ++run) {
        auto start = std::chrono::steady_clock::now();
        size_t found = 0;
        for (int32_t i = 0; i < 300000; ++i) {
            // The keys are gone through in a circle: with 1000 rows each one is looked up 300
            // times, with 100000 three times.
            auto& [skillId, lv] = keys[size_t(i) % keys.size()];
            found += bool(table.getEntityFromId(skillId, lv));
        }
        // The keys come from the table itself, so every lookup must succeed. A single miss fails
        // the program, however fast the search was.
        isSound &= found == 300000;
        best = std::min(
            best, std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - start).count() / 300000);
    }
    report(("one row found among " + std::to_string(rows)).c_str(), best, limit, "ns");
}

static void applyReply() {
    auto& table = game::table<SkillLvMaster>();
    DataManager::Initialize();
    table.load(listOf("SkillLvEntity", 10000));
    std::string rows;
    // The reply is built from the table's own rows, so its members have the form that toJson()
    // writes.
    for (auto& row : table.rows()) rows += (rows.empty() ? "" : ",") + JsonManager::toJson(row);
    auto reply = R"({"updated":{"mstSkillLv":[)" + rows + "]}}";
    double parsed = milliseconds([&] {
        // A handler that drops every event: this measures reading the text alone, without building
        // any values.
        struct : rapidjson::BaseReaderHandler<> {
        } ignore;
        rapidjson::MemoryStream stream(reply.data(), reply.size());
        return rapidjson::Reader().Parse(stream, ignore).IsError();
    });
    double read = milliseconds([&] { return engine::json::parse(reply); });
    auto cache = engine::json::parse(reply);
    // The tables are emptied before each run, so the rows arrive in an empty table. `cache` is
    // parsed beforehand, and its parsing is not part of this figure.
    double applied = milliseconds([&] {
        DataManager::updateJsonData(cache);
        return 0;
    });
    printf("a reply with 10000 rows, %.1f MB: the JSON library parses it in %.1f ms, with its values in %.1f ms\n",
           double(reply.size()) / 1e6, parsed, read);
    report("a reply applied, against the JSON library's parser", applied / parsed, 3, "times");
}

int main() {
    fillAll();
    lookUp(1000, 100);
    lookUp(100000, 300);
    applyReply();
    return isSound ? 0 : 1;
}
