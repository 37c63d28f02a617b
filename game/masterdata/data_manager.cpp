/*
 * Keeps one instance of each entered table, fills them and changes them as the server's replies
 * ask. The tables are filled at once from bytes in memory, or over several frames from the
 * installed file. Both ways first cut the container into one list of encoded rows per table, hand
 * the lists out in the order of tables(), and let the tables prepare themselves only when all of
 * them are filled. The lists are views, so the container's bytes have to stay in place until the
 * last table has taken its rows. updateProtobufData() leaves its outcome in a variable of this
 * file, which starts as BUSY and is asked for separately.
 */
#include "game/masterdata/data_manager.h"
#include "engine/core/log.h"
#include "engine/core/task.h"
#include "engine/device/files.h"
#include "game/common/helpers/aside.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/local_record.h"
#include "game/common/manager_config.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/master_data_install.h"
#include "game/masterdata/stored_table.h"
#include "game/ui/common/common_ui.h"
#include <algorithm>
#include <google/protobuf/descriptor.h>

namespace game {
// A local static is made at its first use, so a table can be entered while other files' statics
// are still being initialised, in whatever order that happens.
static auto& entries() {
    static std::vector<TableEntry> all;
    return all;
}
bool TableEntry::enter(TableEntry entry) {
    entries().push_back(entry);
    return true;
}
// Made once, from what entries() holds at the first call; a table entered after that would not be
// in it. The transparent comparison lets findTable() search with a string_view without making a
// string.
static auto& registry() {
    static const auto all = [] {
        std::map<std::string, std::unique_ptr<DataMasterBase>, std::less<>> tables;
        for (auto& entry : entries()) {
            std::string name = entry.cacheName;
            if (!tables.emplace(name, entry.makeNamed()).second)
                throw std::logic_error("two tables are called " + name);
        }
        return tables;
    }();
    return all;
}

void DataManager::Initialize() {
    for (auto& [name, table] : registry()) table->Clear();
}
DataMasterBase* DataManager::findTable(std::string_view cacheName) {
    auto found = registry().find(cacheName);
    return found == registry().end() ? nullptr : found->second.get();
}
// The registry knows names only, so the class is first looked for among the entries. That search
// is linear; table<T>() keeps its result and so pays for it once.
DataMasterBase& DataManager::getMasterData(const std::type_info& table) {
    auto entry = std::ranges::find_if(entries(), [&](auto& entry) { return entry.type == table; });
    if (entry == entries().end()) engine::throwMissing(table.name());
    return *findTable(entry->cacheName);
}
std::vector<DataMasterBase*> DataManager::tables() {
    std::vector<DataMasterBase*> all;
    for (auto& [name, table] : registry()) all.push_back(table.get());
    // Higher priorities come first. The registry runs in the order of names and the sort is
    // stable, so tables of equal priority stay in that order and every run loads them alike.
    std::ranges::stable_sort(all, std::ranges::greater(), &DataMasterBase::priority);
    return all;
}
int32_t DataManager::getRevisionTotal() {
    int32_t total = 0;
    for (auto& [name, table] : registry()) total += table->Revision();
    return total;
}

namespace {
// The master data as they are stored: one list of rows for each table.
class Container {
public:
    explicit Container(std::string_view bytes) {
        WireReader in(bytes);
        while (!in.isAtEnd()) {
            auto tag = in.number();
            // The low three bits of a tag tell how the field is written, the rest is its number.
            // Tag 26 is 3 * 8 + 2: field 3, written as a length and that many bytes. Fields
            // written otherwise are stepped over.
            if ((tag & 7) == 2)
                lists_[tag >> 3] = in.block(); // of a field that comes twice, the last one counts
            else
                in.skip(uint32_t(tag & 7));
        }
    }
    std::string_view rowsOf(const DataMasterBase& table) {
        auto column = message_.FindFieldByName(table.rowType().name);
        if (!column) throw std::logic_error(std::string("the master data has no ") + table.rowType().name);
        // A field that the bytes don't contain gives an empty view here, so its table gets no rows
        // instead of causing a failure. Only a row type unknown to the schema is one.
        return lists_[uint64_t(column->number())];
    }

private:
    const google::protobuf::Descriptor& message_ = recordDescriptor("mst_data");
    std::unordered_map<uint64_t, std::string_view> lists_;
};
}

// True: it took its time. What is odd in one table keeps nobody out.
static bool prepare(DataMasterBase& table) {
    try {
        // When this throws, preProcess() is left out for this table, and the others still get
        // their turn.
        table.OnRevisionAction();
        return table.preProcess();
    } catch (const std::exception& failure) {
        engine::log::error(std::string("odd rows in ") + table.getCacheName() + ": " + failure.what());
        return false;
    }
}
void DataManager::load(std::string_view bytes) {
    Container container(bytes);
    for (auto table : tables()) {
        if (!table->isFromMasterData()) continue;
        auto records = container.rowsOf(*table);
        if (auto stored = dynamic_cast<StoredRows*>(table))
            stored->take(stored->read(records, StoredRecords::keep(records)));
        else
            table->load(records);
    }
    // A loop of its own, so that all tables are filled by the time one prepares itself. A failure
    // while filling goes to the caller; one in here is only logged.
    for (auto& [name, table] : registry()) prepare(*table);
}

static auto updateResult = DataManager::UpdateMasterDataResult::BUSY;
DataManager::UpdateMasterDataResult DataManager::getUpdateMasterDataResult() { return updateResult; }

static void initializeWhatLeansOnThem() {
    BalanceConfig::Initialize();
    LocalRecords::Initialize();
    ImageLimitCount::Initialize();
}

engine::Task DataManager::updateProtobufData(bool isUseTips) {
    updateResult = UpdateMasterDataResult::BUSY;
    auto ui = CommonUI::Instance();
    if (ui) ui->SetConnect(true);
    std::string bytes;
    std::optional<Container> container;
    std::shared_ptr<const engine::files::Reader> installed; // the same bytes, for rows that are asked for later
    try {
        Aside installing([] { return installedData(); }); // nobody else asks for them while the game starts
        co_await engine::until([&installing] { return installing.isDone(); });
        bytes = installing.result();
        installed = std::make_shared<engine::files::Reader>(getCachePBFileName());
        // Places within `bytes` are used below as places within the file, so the two must at least
        // be equally long.
        if (installed->size() != bytes.size()) throw std::runtime_error("their file has gone");
        container.emplace(bytes);
    } catch (const std::exception& failure) {
        engine::log::warn(std::string("the master data cannot be installed: ") + failure.what());
        updateResult = UpdateMasterDataResult::WRITE_ERROR;
        co_return;
    }
    // `container` now holds views into `bytes`, which must not change until the container is gone.
    co_await engine::endOfFrame();

    try {
        TimeSlice slice;
        uint32_t number = 0; // of the row that came last; the next table begins with it
        for (auto table : tables()) {
            if (!table->isFromMasterData()) continue;
            auto records = container->rowsOf(*table);
            if (auto stored = dynamic_cast<StoredRows*>(table)) {
                // Where this table's rows begin in the file. `fetch` adds its own offset: with
                // rows at 5000, a request for 20 reads from 5020. It holds a share of the reader,
                // which therefore stays open as long as a copy of `fetch` exists.
                auto place = uint64_t(records.data() - bytes.data());
                auto fetch = [=](uint64_t at, size_t length) { return installed->read(place + at, length); };
                Aside reading([=] { return stored->read(records, fetch); });
                co_await engine::until([&reading] { return reading.isDone(); });
                stored->take(reading.result());
                continue;
            }
            DataMasterBase::Loading rows(*table, records);
            // Counting goes on across tables, so that many short ones still make a pause between
            // them. After three rows numbered 0, 1 and 2, the next table's first row is 2 again. A
            // pause comes at multiples of WaitCount(), or earlier when the time slice is used up.
            for (auto next = number; rows.next(); ++next) {
                number = next;
                if (number % table->WaitCount() == 0 || slice.isOver()) co_await engine::nextFrame();
            }
            bool hasProfiles =
                table->getCacheName() == std::string_view("mstSvtProfile") && !table->getEntityList().empty();
            if (isUseTips && hasProfiles && ui && ManagerConfig::ServerDefaultType != "SCRIPT")
                ui->SetLoadMode(ConnectMark::Mode::LOAD_PROFILE_BOOT); // something to read while the rest loads
        }
        // The views go before the bytes that they point into.
        container.reset();
        bytes = {};
        for (auto& [name, table] : registry()) {
            if (prepare(*table)) co_await engine::endOfFrame();
        }
        // Comes last, when every table is filled and prepared.
        initializeWhatLeansOnThem();
    } catch (const std::exception& failure) {
        engine::log::warn(std::string("the master data are damaged: ") + failure.what());
        updateResult = UpdateMasterDataResult::WRITE_ERROR;
        co_return;
    }
    if (ui) ui->SetConnect(false); // after a failure it stays, until the player is asked
    updateResult = UpdateMasterDataResult::OK;
}

void DataManager::updateJsonData(const Value& cache) {
    using Change = bool (DataMasterBase::*)(const Value&);
    static constexpr std::pair<const char*, Change> sections[] = {{"deleted", &DataMasterBase::Deleted},
                                                                  {"updated", &DataMasterBase::Updated},
                                                                  {"replaced", &DataMasterBase::Replaced}};
    // The order is that of `sections`, whatever the order in the reply. A table named in two
    // sections is changed twice, and OnRevisionAction() runs after each change, even after one
    // that failed.
    for (auto& [section, change] : sections) {
        auto tables = cache.find(section);
        if (!tables || !tables->isDictionary()) continue; // some servers write an empty one as a list
        for (auto& [name, rows] : tables->members()) {
            auto table = findTable(name);
            if (!table) continue;
            if (auto stored = dynamic_cast<StoredRows*>(table)) stored->makeAll();
            try {
                (table->*change)(rows);
            } catch (const std::exception& failure) {
                engine::log::error("the rows of " + name + " are left out: " + failure.what());
            }
            table->OnRevisionAction();
        }
    }
}
}
