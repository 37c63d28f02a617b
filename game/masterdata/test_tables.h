#pragma once
// For tests: tables of the registry, filled with rows written as JSON and emptied again at the end of the test.
#include "game/masterdata/data_manager.h"

namespace game {
struct TestTables {
    TestTables() { DataManager::Initialize(); }
    ~TestTables() { DataManager::Initialize(); }
    template<class Table> Table& fill(std::string_view rows) {
        auto& table = game::table<Table>();
        table.Replaced(engine::json::parse(rows));
        table.OnRevisionAction();
        table.preProcess();
        return table;
    }
};
}
