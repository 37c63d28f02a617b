/*
 * Keeps the rows of the sample tables in memory, where a journey can change them, and a folder on
 * disk from which a data server can serve them. Row changes stay in memory until write or
 * writeOver encodes the tables as one protobuf message, compresses it and stores it under a
 * version. Changes to downloads go straight to disk instead: changeList rewrites the download list
 * under a longer version. A server that is already running hears of a write through its own
 * publish, so that call comes last. The folder is deleted together with the object.
 */
#pragma once
// What the data server has, for journeys on which it changes while they play:
//
//     OwnData data;                                      // at first the sample world's
//     data.find("mstShop", 80107).set("prices", …);
//     data.write();
//     server.publish();
#include "engine/core/content.h"
#include "engine/view/picture.h"
#include "game/assets/test_storage.h"
#include "game/masterdata/record_plan.h"
#include "game/net/wire/compression.h"
#include "server/master_data.h"
#include <fstream>
#include <google/protobuf/descriptor.h>

namespace journeys {
namespace fs = std::filesystem;
// Whoever serves from the folder has to be gone before this object is.
class OwnData {
public:
    using Rows = std::vector<server::Row>;

    // Tables are named by the schema's json names. One that has no rows in the sample gets no
    // entry, so rows() throws for it. The closing write() makes the folder complete before a
    // journey changes anything.
    OwnData() {
        auto built = engine::contentPath("served");
        server::MasterData master(built);
        auto& schema = game::recordDescriptor("mst_data");
        for (int32_t i = 0; i < schema.field_count(); ++i) {
            auto name = schema.field(i)->json_name();
            for (auto& row : master.rows(name)) tables_[name].push_back(row.copy());
        }
        fs::create_directories(folder / "Android");
        for (auto untouched : {"web", "movie"}) fs::create_directory_symlink(built / untouched, folder / untouched);
        for (auto& entry : fs::directory_iterator(built / "Android")) {
            auto copy = folder / "Android" / entry.path().filename();
            // Files are copied because changeList writes the version file in place; through a link
            // that would change the sample for everybody.
            entry.is_directory() ? fs::create_directory_symlink(entry, copy) : fs::copy(entry, copy);
        }
        write();
    }
    // Two objects with one folder would delete it under each other.
    OwnData(const OwnData&) = delete;
    // remove_all takes away the links, not what they point to. With an error code it reports
    // failure without throwing out of the destructor.
    ~OwnData() {
        std::error_code ignored;
        fs::remove_all(folder, ignored);
    }

    // Exists before the constructor's body runs, although it is declared further down: member
    // initializers come first.
    const fs::path folder = ownFolder();
    Rows& rows(const std::string& table) { return tables_.at(table); }
    // Gives the first row with this number in the column, or throws. The reference points into the
    // table's vector, so don't keep it once rows are added to or removed from that table.
    server::Row& find(const std::string& table, int64_t id, const char* column = "id") {
        auto& all = rows(table);
        auto found = std::ranges::find_if(all, [&](auto& row) { return row[column] == id; });
        if (found == all.end()) throw std::logic_error(table + " has no " + std::to_string(id));
        return *found;
    }
    // The copy goes to the end of the table, and the original keeps its number.
    void copy(const std::string& table, const char* column, int64_t id, int64_t copyId) {
        auto row = find(table, id, column).copy();
        row.set(column, copyId);
        rows(table).push_back(row);
    }
    // Takes away every row that matches, not just the first, and throws if there was none.
    void remove(const std::string& table, int64_t id, const char* column = "id") {
        if (!std::erase_if(rows(table), [&](auto& row) { return row[column] == id; }))
            throw std::logic_error(table + " has no " + std::to_string(id));
    }

    // In the place of the present data, under their version: the server doesn't know.
    void writeOver() const {
        // The version file still names the last write(), so the new bytes replace that data.bin.
        auto version = read(folder / "version");
        put(folder / "MasterDataCachesOutput" / version / "data.bin", game::wire::bzip2(container()));
    }
    void write() const {
        auto all = container();
        // The version follows from the uncompressed contents, so the same rows give the same
        // version. The + 1 keeps it above zero: a checksum of 4000000007 leaves 7 and becomes 8.
        auto version = std::to_string(game::Crc32::Compute(all) % 1'000'000'000 + 1);
        fs::remove_all(folder / "MasterDataCachesOutput");
        put(folder / "MasterDataCachesOutput" / version / "data.bin", game::wire::bzip2(all));
        put(folder / "version", version);
    }
    std::map<std::string, Rows>& tables() { return tables_; }

private:
    // Each table is a block under its field number in the schema, and inside it each row is a
    // block under field 1. The table is looked up by json name, its record type by the plain field
    // name.
    std::string container() const {
        auto& schema = game::recordDescriptor("mst_data");
        std::string all;
        for (int32_t i = 0; i < schema.field_count(); ++i) {
            auto table = tables_.find(schema.field(i)->json_name());
            if (table == tables_.end()) continue;
            auto& record = game::recordDescriptor(schema.field(i)->name());
            std::string list;
            for (auto& row : table->second) addBlock(list, 1, recordOf(row, record));
            addBlock(all, schema.field(i)->number(), list);
        }
        return all;
    }

public:
    // Downloads whose names begin so are new ones, though they hold the same.
    void renewDownloads(const std::string& beginning) const {
        changeList([&](std::string& body, const game::AssetDataListInfo& list, const std::string& version) {
            for (auto& entry : list.dataList) {
                if (!entry.name.starts_with(beginning)) continue;
                std::string old(entry.version); // what follows its point doesn't say where the file is
                // With the new list version 70, "ab.3" becomes "ab.70". The comma in the search
                // keeps "ab.3" from matching the start of "ab.31".
                body.replace(body.find(old + ","), old.size(), old.substr(0, old.find('.')) + "." + version);
            }
        });
    }
    // A download holds something else from now on. `bundle` is a ZIP file behind its length.
    void replaceDownload(const std::string& name, const std::string& bundle) const {
        changeList([&](std::string& body, const game::AssetDataListInfo& list, const std::string&) {
            auto entry = std::ranges::find(list.dataList, name, &game::AssetDataListInfo::Entry::name);
            auto begin = body.find(std::string(entry->version) + ",");
            // Replaces the columns from the place to the checksum; the name and what follows it
            // stay. The name has to be in the list already.
            body.replace(begin, body.find("," + name, begin) - begin, stored(bundle, std::string(entry->attrib)));
        });
    }
    // A new download: plain pictures of these names and sizes, as an atlas.
    using Pictures = std::vector<std::pair<std::string, engine::Vec2>>;
    void addAtlas(const std::string& entry, const std::string& atlas, const Pictures& pictures) const {
        std::string list = "1\n";
        game::Contents contents;
        for (auto& [name, size] : pictures) {
            auto width = int32_t(size.x), height = int32_t(size.y);
            // A picture of 520 by 80 gives "name 0 0 520 80": it starts at the corner because each
            // one has a file to itself.
            list += name + " 0 0 " + std::to_string(width) + " " + std::to_string(height) + "\n";
            contents.emplace_back(atlas + "/" + name + ".png", plate(width, height));
        }
        contents.emplace_back(atlas + ".atlas", list);
        changeList([&](std::string& body, const game::AssetDataListInfo&, const std::string&) {
            body += stored(game::bundleOf(contents), "GAME") + "," + entry + ",\n";
        });
    }

private:
    using Field = google::protobuf::FieldDescriptor;
    std::string stored(const std::string& bundle, const std::string& attribute) const { // what the list says of it
        // Size and checksum are those of the converted bytes, as they lie on disk, not of the
        // bundle handed in.
        auto bytes = game::DidAviZerevEvoz::CatGame4(bundle, "");
        auto crc = std::to_string(game::Crc32::Compute(bytes));
        // The checksum makes the name, so other contents get another file: 123 is stored as
        // Android/ow/own123.bin.
        auto place = "own" + crc;
        put(folder / "Android" / place.substr(0, 2) / (place + ".bin"), bytes);
        return place + "," + attribute + "," + std::to_string(bytes.size()) + "," + crc;
    }
    static std::string plate(int32_t width, int32_t height) { // with a frame, so that its edges are seen
        engine::Pixels pixels{width, height, {}};
        for (int32_t y = 0; y < height; ++y)
            for (int32_t x = 0; x < width; ++x) {
                // The distance to the nearest edge; 0 and 1 belong to the frame, which is
                // therefore two pixels wide.
                bool isFrame = std::min({x, y, width - 1 - x, height - 1 - y}) < 2;
                for (int32_t part : {255, isFrame ? 255 : 90, isFrame ? 255 : 140, isFrame ? 255 : 170})
                    pixels.rgba.push_back(uint8_t(part));
            }
        return engine::writePicture(pixels);
    }
    // The callback edits body, while list describes the text as it was before. The first line is
    // cut off here because withChecksum is given the body alone.
    template<class F> void changeList(F change) const {
        auto android = folder / "Android";
        auto version = read(android / "version");
        auto old = android / ("AssetStorage." + version + ".txt");
        auto text = game::DidAviZerevEvoz::MouseGame3(read(old)).value();
        game::AssetDataListInfo list;
        game::AssetDataListInfo::read(text, list);
        // Every change lengthens the version by a digit, 7 to 70 to 700, so it differs from those
        // before.
        version += "0";
        auto body = text.substr(text.find('\n') + 1);
        change(body, list, version);
        fs::remove(old);
        put(android / ("AssetStorage." + version + ".txt"),
            game::DidAviZerevEvoz::CatGame3(game::AssetDataListInfo::withChecksum(body)));
        put(android / "version", version);
    }
    static fs::path ownFolder() {
        // mkdtemp fills in the X's within this very string, so name is the finished path
        // afterwards.
        auto name = (fs::temp_directory_path() / "own-data-XXXXXX").string();
        if (!mkdtemp(name.data())) throw std::runtime_error("no folder for the data");
        return name;
    }
    // A file that can't be opened reads as an empty string.
    static std::string read(const fs::path& file) {
        std::ifstream in(file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }
    static void put(const fs::path& file, const std::string& bytes) {
        fs::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << bytes;
    }

    // A protobuf varint: seven bits to a byte, lowest first, with the high bit set while more
    // follow. 300 becomes AC 02, and zero is still one byte.
    static void addNumber(std::string& out, uint64_t number) {
        for (; number > 127; number >>= 7) out += char(number | 128);
        out += char(number);
    }
    static void addBlock(std::string& out, int32_t field, const std::string& bytes) {
        addNumber(out, uint64_t(field) << 3 | 2);
        addNumber(out, bytes.size());
        out += bytes;
    }
    static void add(std::string& out, const Field& column, const server::Value& value) {
        auto tag = uint64_t(column.number()) << 3;
        if (column.cpp_type() == Field::CPPTYPE_STRING) {
            addBlock(out, column.number(), value.asText());
        } else if (column.cpp_type() == Field::CPPTYPE_FLOAT) {
            // A column of floats may hold whole numbers in its row, so both kinds are converted
            // before the four bytes are written.
            auto number =
                float(value.kind() == server::Value::Double ? value.asDouble() : double(server::toNumber(value)));
            addNumber(out, tag | 5);
            out.append(reinterpret_cast<const char*>(&number), sizeof number);
        } else {
            addNumber(out, tag);
            // A negative number turns into a large unsigned one and takes ten bytes, as protobuf
            // has it for int32 and int64.
            addNumber(out, uint64_t(server::toNumber(value)));
        }
    }
    // Goes by the record's fields, not the row's: a column the record doesn't know is left out.
    // Repeated values get a tag apiece, and an empty list writes nothing.
    static std::string recordOf(const server::Row& row, const google::protobuf::Descriptor& record) {
        std::string bytes;
        for (int32_t i = 0; i < record.field_count(); ++i) {
            auto& column = *record.field(i);
            auto value = row.value(column.json_name());
            if (!column.is_repeated())
                add(bytes, column, value);
            else
                for (auto& item : value.items()) add(bytes, column, item);
        }
        return bytes;
    }

    // By json name.
    std::map<std::string, Rows> tables_;
};
}
