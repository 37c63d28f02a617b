#pragma once
// The rows of the master data, as the server's rules ask for them. They are the very file that clients download.
#include "server/row.h"
#include <filesystem>

namespace server {
class MasterData {
public:
    explicit MasterData(const std::filesystem::path& folder); // of the built sample data

    const std::string& version() const { return version_; }
    const std::vector<Row>& rows(std::string_view table) const; // none for a table without rows
    // The first row whose columns have these numbers, all rows that have them.
    using Columns = std::initializer_list<std::pair<std::string_view, int64_t>>;
    Row find(std::string_view table, Columns columns) const;
    Row find(std::string_view table, int64_t id) const { return find(table, {{"id", id}}); }
    std::vector<Row> all(std::string_view table, Columns columns) const;
    int64_t constant(std::string_view name) const; // also of the 64-bit ones; throws when there is none

private:
    std::string version_;
    std::map<std::string, std::vector<Row>, std::less<>> tables_;
};
}
