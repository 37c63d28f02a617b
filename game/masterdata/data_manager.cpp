#include "game/masterdata/data_manager.h"
#include <algorithm>
#include <google/protobuf/descriptor.h>

namespace game {
static auto& makers() {
    static std::vector<MakeTable> all;
    return all;
}
bool enterTable(MakeTable make) {
    makers().push_back(make);
    return true;
}
static auto& registry() {
    static const auto all = [] {
        std::map<std::string, std::unique_ptr<DataMasterBase>, std::less<>> tables;
        for (auto make : makers()) {
            auto table = make();
            std::string name = table->getCacheName();
            if (!tables.emplace(name, std::move(table)).second) throw std::logic_error("two tables are called " + name);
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
DataMasterBase& DataManager::getMasterData(DataNameKind::Kind kind) {
    auto name = DataNameKind::GetName(kind);
    auto table = name ? findTable(name) : nullptr;
    if (!table) engine::throwMissing(name ? name : "name of a table");
    return *table;
}
std::vector<DataMasterBase*> DataManager::tables() {
    std::vector<DataMasterBase*> all;
    for (auto& [name, table] : registry()) all.push_back(table.get());
    std::ranges::stable_sort(all, std::ranges::greater(), &DataMasterBase::priority);
    return all;
}
int32_t DataManager::getRevisionTotal() {
    int32_t total = 0;
    for (auto& [name, table] : registry()) total += table->Revision();
    return total;
}

void DataManager::load(std::string_view container, const std::function<void()>& pause) {
    std::unordered_map<uint64_t, std::string_view> lists; // of a field that comes twice, the last one counts
    WireReader in(container);
    while (!in.isAtEnd()) {
        auto tag = in.number();
        if ((tag & 7) == 2)
            lists[tag >> 3] = in.block();
        else
            in.skip(uint32_t(tag & 7));
    }
    auto& message = recordDescriptor("mst_data");
    uint64_t row = 0;
    for (auto table : tables()) {
        if (!table->isFromMasterData()) continue;
        auto column = message.FindFieldByName(table->rowType().name);
        if (!column) throw std::logic_error(std::string("the master data has no ") + table->rowType().name);
        table->load(lists[uint64_t(column->number())], [&] {
            if (++row % table->WaitCount() == 0 && pause) pause();
        });
    }
    for (auto& [name, table] : registry()) {
        table->OnRevisionAction();
        if (table->preProcess() && pause) pause();
    }
}

void DataManager::updateJsonData(const Value& cache) {
    using Change = bool (DataMasterBase::*)(const Value&);
    static constexpr std::pair<const char*, Change> sections[] = {{"deleted", &DataMasterBase::Deleted},
                                                                  {"updated", &DataMasterBase::Updated},
                                                                  {"replaced", &DataMasterBase::Replaced}};
    for (auto& [section, change] : sections) {
        auto tables = cache.find(section);
        if (!tables) continue;
        for (auto& [name, rows] : tables->members()) {
            auto table = findTable(name);
            if (!table) continue;
            (table->*change)(rows);
            table->OnRevisionAction();
        }
    }
}
}
