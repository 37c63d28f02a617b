// Makes a world as large as such games are after ten years out of the sample world: make_large_world BUILT OUTPUT,
// where BUILT is the build folder. It takes about a minute. measure_screens plays in it.
//
// Servants, quests, skills and what belongs to them are there many times, each copy with ids of its own.
#include "content/samples/builder/bundles.h"
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/tables.h"
#include "game/assets/asset_list.h"
#include "game/masterdata/record_plan.h"
#include "game/net/wire/compression.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include <google/protobuf/descriptor.h>
#include <google/protobuf/dynamic_message.h>
#include <iostream>
#include <set>

namespace fs = std::filesystem;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {
// Tables, player, faces and asset list all count with these and have to agree: copy n of a servant
// has the id plus n * 10'000, so copy 3 of 100100 is 130100.
constexpr int32_t ServantCopies = 40, ServantStep = 10'000;
constexpr size_t AssetCount = 29'000;

// `table` holds the things under `id`, and rows elsewhere point to them through `column`. Both
// move by the same multiple of `step`, so a copied row points at the copy with its own number.
// `step` has to be wider than the spread of the sample's ids, or copies can collide, and copies *
// `step` plus the id has to fit an int32: at 2'000'000 that allows at most 1073 copies.
struct Family { // tables whose rows name one of the things, or are it
    const char *table, *column;
    int32_t things, step; // how many there shall be, whatever the sample world grows to
    int32_t copies = 0;
};
// The order matters, since multiply() takes the first family that fits: a table with both svtId
// and questId grows with the servants, and its questId stays as it was. Servants have 0 things, so
// countCopies() leaves their fixed number of copies alone.
Family families[] = {{"mstSvt", "svtId", 0, ServantStep, ServantCopies},
                     {"mstQuest", "questId", 6000, 2'000'000},
                     {"mstSkill", "skillId", 30'000, 1'000'000},
                     {"mstTreasureDevice", "treaureDeviceId", 7000, 1'000'000},
                     {"mstFunc", "funcId", 24'000, 100'000}};

const FieldDescriptor* columnOf(const google::protobuf::Descriptor& record, std::string_view name) {
    for (int32_t i = 0; i < record.field_count(); ++i) {
        if (record.field(i)->json_name() == name && !record.field(i)->is_repeated()) return record.field(i);
    }
    return nullptr;
}

// Appends the copies to the list and gives back its new row count: n rows and c copies make n * (c
// + 1). A table that fits no family stays as it is.
int32_t multiply(const std::string& table, Message& list) {
    auto rows = list.GetDescriptor()->field(0);
    auto& access = *list.GetReflection();
    // Taken before anything is added, so that the loops below copy the original rows and not their
    // copies.
    int32_t count = access.FieldSize(list, rows);
    for (auto& family : families) {
        auto key = columnOf(*rows->message_type(), table == family.table ? "id" : family.column);
        if (!key || key->cpp_type() != FieldDescriptor::CPPTYPE_INT32) continue;
        auto number = table == "mstSvt" ? columnOf(*rows->message_type(), "collectionNo") : nullptr;
        auto rank = table == "mstQuest" ? columnOf(*rows->message_type(), "priority") : nullptr; // older ones lie below
        for (int32_t copy = 1; copy <= family.copies; ++copy) {
            for (int32_t i = 0; i < count; ++i) {
                auto& row = *access.AddMessage(&list, rows);
                row.CopyFrom(access.GetRepeatedMessage(list, rows, i));
                auto& fields = *row.GetReflection();
                auto move = [&](const FieldDescriptor* column, int32_t by) {
                    fields.SetInt32(&row, column, fields.GetInt32(row, column) + copy * by);
                };
                move(key, family.step);
                // 0 stays 0 in each copy; other numbers move by 100, so 5 becomes 305 in copy 3.
                if (number && fields.GetInt32(row, number)) move(number, 100);
                if (rank) move(rank, -100);
            }
        }
        break;
    }
    return access.FieldSize(list, rows);
}

using Tables = std::vector<std::pair<const FieldDescriptor*, std::unique_ptr<Message>>>;
// Has to run before multiply() changes the row counts. The division rounds down and the originals
// come on top: 7 quests give 6000 / 7 = 857 copies, in all 7 * 858 = 6006 rows. A family whose
// table is missing keeps 0 copies.
void countCopies(const Tables& tables) {
    for (auto& [table, list] : tables) {
        for (auto& family : families) {
            if (table->json_name() == family.table && family.things)
                family.copies =
                    family.things / list->GetReflection()->FieldSize(*list, list->GetDescriptor()->field(0));
        }
    }
}
void writeTables(const fs::path& output) {
    // Declared first so that it is destroyed last: messages made from its prototypes must not
    // outlive it.
    google::protobuf::DynamicMessageFactory factory;
    auto& container = game::recordDescriptor("mst_data");
    std::unique_ptr<Message> whole(factory.GetPrototype(&container)->New());
    // The path is relative, so the program has to be started in the folder above `content`.
    whole->ParseFromString(samples::makeTables("content/samples/tables"));
    Tables tables;
    for (int32_t i = 0; i < container.field_count(); ++i) {
        auto table = container.field(i);
        auto bytes = whole->GetReflection()->GetString(*whole, table);
        // A list without rows serializes to nothing; leaving it out also keeps countCopies() from
        // dividing by zero.
        if (bytes.empty()) continue;
        std::unique_ptr<Message> list(factory.GetPrototype(&game::recordDescriptor(table->name() + "Array"))->New());
        list->ParseFromString(bytes);
        tables.emplace_back(table, std::move(list));
    }
    // All counts are settled before the first table grows, because a table may refer to one that
    // stands later in the container.
    countCopies(tables);
    int32_t rows = 0;
    for (auto& [table, list] : tables) {
        rows += multiply(table->json_name(), *list);
        whole->GetReflection()->SetString(whole.get(), table, list->SerializeAsString());
    }
    auto data = whole->SerializeAsString();
    // The checksum of the uncompressed data, cut to 31 bits and with 0 turned into 1, so that the
    // version is a positive number that fits an int32.
    auto version = std::to_string(std::max(1u, game::Crc32::Compute(data) & 0x7fffffff));
    fs::remove_all(output / "MasterDataCachesOutput");
    samples::writeFile(output / "MasterDataCachesOutput" / version / "data.bin", game::wire::bzip2(data));
    samples::writeFile(output / "version", version);
    std::cout << rows << " rows, " << data.size() / 1'000'000 << " MB" << std::endl;
}

// What a new player owns there: 2,000 servants and as much equipment.
void writePlayer(const fs::path& output) {
    constexpr int64_t Cards = 2000, Copies = ServantCopies + 1;
    auto cards = engine::Value::array();
    auto add = [&](int64_t kind) {
        auto id = int64_t(cards.items().size()) + 1001;
        cards.add(engine::Value::dictionary(
            {{"id", id}, {"svtId", kind}, {"lv", 1 + id % 50}, {"skillLv1", 1}, {"skillLv2", 1}, {"skillLv3", 1}}));
    };
    // 12 and 41 have no common factor, so i runs through all 492 pairs of servant and copy before
    // one repeats. For i = 50 the servant is 100100 + 200 + 90'000 = 190300 and the equipment
    // 9400010 + 20 + 90'000 = 9490030.
    for (int64_t i = 0; i < Cards; ++i) {
        add(100100 + i % 12 * 100 + i % Copies * ServantStep);
        add(9400010 + i % 4 * 10 + i % Copies * ServantStep);
    }
    std::string text;
    engine::json::write(text, engine::Value::dictionary({{"userSvt", cards}}));
    samples::writeFile(output / "world" / "start.large.json", text);
}

// Everybody's face again, for each copy: "f_1001002" is the third face of 100100.
void copyFaces(const fs::path& drawn, const fs::path& sources) {
    for (std::string bundle : {"Faces/DownloadFace", "EquipFaces/DownloadEquipFace"}) {
        for (auto& picture : fs::recursive_directory_iterator(drawn / (bundle + ".bundle"))) {
            auto name = picture.path().stem().string(), atlas = picture.path().parent_path().stem().string();
            if (!name.starts_with("f_") || name.find_first_not_of("0123456789", 2) != name.npos) continue;
            for (int32_t copy = 1; copy <= ServantCopies; ++copy) {
                // A face number is the servant's id with one more digit, hence the step times ten:
                // 1001002 becomes 1201002 in copy 2, a face of 120100.
                auto id = std::stoll(name.substr(2)) + int64_t(copy) * ServantStep * 10;
                auto folder = sources / (bundle + std::to_string(copy) + ".bundle") / (atlas + ".atlas");
                fs::create_directories(folder);
                fs::copy(picture.path(), folder / ("f_" + std::to_string(id) + ".svg"));
            }
        }
    }
}

// The list of the storage: what there is, what else was made, and pictures of all copies, which share their files.
void writeList(const fs::path& served, const fs::path& more) {
    std::set<std::string> lines, names;
    auto add = [&](std::string_view version, const auto& entry, const std::string& name) {
        // The first entry of a name wins, so a generated name never replaces an entry listed
        // before it.
        if (!names.insert(name).second) return;
        lines.insert(std::string(version) + "," + std::string(entry.attrib) + "," + std::to_string(entry.size) + "," +
                     std::to_string(entry.crc) + "," + name +
                     (entry.keyType.empty() ? "" : "," + std::string(entry.keyType)));
    };
    for (auto& folder : {served, more}) {
        auto version = samples::readFile(folder / "version");
        auto file = folder / ("AssetStorage." + version + ".txt");
        auto text = game::DidAviZerevEvoz::MouseGame3(samples::readFile(file)).value();
        // The list written below takes its place; the one in `more` would otherwise be copied into
        // `served` by main().
        fs::remove(file);
        game::AssetDataListInfo list;
        game::AssetDataListInfo::read(text, list);
        for (auto& entry : list.dataList) add(entry.version, entry, std::string(entry.name));
        // The bound of 1000 ends the loop when the names with numbers can't fill the list up to
        // AssetCount.
        for (int32_t copy = 1; names.size() < AssetCount && copy <= 1000; ++copy) {
            for (auto& entry : list.dataList) {
                std::string name(entry.name);
                auto digits = name.find_first_of("0123456789");
                // Only names with at least six characters from the first digit on are copied, and
                // none from `more`, whose faces already belong to copies.
                if (names.size() >= AssetCount || digits == name.npos || digits + 6 > name.size() || folder == more)
                    continue;
                auto id = std::atoll(name.c_str() + digits) + int64_t(copy) * ServantStep;
                add(entry.version, entry, name.substr(0, digits) + std::to_string(id));
            }
        }
    }
    std::string body = "@sample\n";
    for (auto& line : lines) body += line + "\n";
    auto version = std::to_string(game::Crc32::Compute(body));
    samples::writeFile(served / ("AssetStorage." + version + ".txt"),
                       game::DidAviZerevEvoz::CatGame3(game::AssetDataListInfo::withChecksum(body)));
    samples::writeFile(served / "version", version);
    std::cout << lines.size() << " assets" << std::endl;
}
}

int main(int argc, char** argv) {
    if (argc != 3) {
        std::cerr << "usage: make_large_world BUILT OUTPUT\n";
        return 2;
    }
    fs::path built = argv[1], output = argv[2];
    try {
        auto served = output / "Android", sources = output / "sources", more = output / "more";
        writeTables(output);
        writePlayer(output);
        fs::remove_all(served);
        fs::copy(built / "content/served/Android", served, fs::copy_options::recursive);
        fs::remove_all(sources);
        copyFaces(built / "drawn/bundles", sources);
        samples::writeBundles({sources}, more, output / "package");
        writeList(served, more);
        // `more` has a `version` of its own; skipping existing files keeps the one that
        // writeList() has just written.
        fs::copy(more, served, fs::copy_options::recursive | fs::copy_options::skip_existing);
        for (auto& folder : {sources, more, output / "package"}) fs::remove_all(folder);
    } catch (const std::exception& failure) {
        std::cerr << failure.what() << "\n";
        return 1;
    }
}
