#pragma once
// The list of the asset storage, as text: a line with the checksum of the rest, one with the versions of the whole,
// then one for each entry.
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace game {
struct AssetDataListInfo {
    struct Entry { // parts of the text that was read
        std::string_view version, attrib, name, keyType;
        int32_t size = 0;
        uint32_t crc = 0;
        bool unloadTrue = false;
    };
    std::string masterVersion, dateVersion, buildVersion;
    bool hasHeader = false;
    std::vector<Entry> dataList;

    enum class Fault : uint8_t { None, EmptyFirstLine, NoChecksum, WrongChecksum, NoHeader };
    // `text` must live as long as the entries are read. Lines that are no entry are passed over.
    static Fault read(std::string_view text, AssetDataListInfo& info);

    static std::string withChecksum(const std::string& body);
};
}
