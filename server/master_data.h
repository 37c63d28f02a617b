#pragma once
// The rows of the master data, as the server's rules ask for them. They are the very file that clients download.
#include "server/row.h"
#include <filesystem>
#include <limits>
#include <unordered_map>

namespace server {
class MasterData {
public:
    // Of the built sample data; with a time, what is published then.
    explicit MasterData(const std::filesystem::path& folder, int64_t now = 0);
    bool isPublished(int64_t now) const { return begins_ <= now && now < ends_; }

    const std::string& version() const { return version_; }
    const std::vector<Row>& rows(std::string_view table) const; // none for a table without rows
    // The first row whose columns have these numbers, all rows that have them. The first column is looked up, so that a
    // world of ten years answers as fast as a small one. Throws when there is no such table or column.
    using Columns = std::initializer_list<std::pair<std::string_view, int64_t>>;
    Row find(std::string_view table, Columns columns) const;
    Row find(std::string_view table, int64_t id) const { return find(table, {{"id", id}}); }
    std::vector<Row> all(std::string_view table, Columns columns) const;
    int64_t constant(std::string_view name) const; // also of the 64-bit ones; throws when there is none

private:
    using Index = std::unordered_map<int64_t, std::vector<const Row*>>; // by the number in one column
    struct Table {
        std::vector<Row> rows;
        mutable std::map<std::string, Index, std::less<>> indices; // made when first asked for
    };
    const std::vector<const Row*>& having(std::string_view table, std::string_view column, int64_t number) const;
    std::string version_;
    int64_t begins_ = 0, ends_ = std::numeric_limits<int64_t>::max();
    std::map<std::string, Table, std::less<>> tables_;
};
}
