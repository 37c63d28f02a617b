#include "game/assets/asset_list.h"
#include "game/net/wire/crc32.h"
#include <charconv>

namespace game {
static constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";

static std::string_view trimmed(std::string_view text) {
    auto first = text.find_first_not_of(" \t");
    if (first == text.npos) return {};
    return text.substr(first, text.find_last_not_of(" \t") + 1 - first);
}
static std::string_view nextField(std::string_view& line) {
    auto end = std::min(line.find(','), line.size());
    auto field = line.substr(0, end);
    line.remove_prefix(std::min(end + 1, line.size()));
    return field;
}
template<class N> static bool readNumber(std::string_view text, N& n) {
    auto end = text.data() + text.size();
    return !text.empty() && std::from_chars(text.data(), end, n) == std::from_chars_result{end, {}};
}

AssetDataListInfo::Fault AssetDataListInfo::read(std::string_view text, AssetDataListInfo& info) {
    while (text.starts_with(ByteOrderMark)) text.remove_prefix(ByteOrderMark.size());
    while (text.ends_with(ByteOrderMark)) text.remove_suffix(ByteOrderMark.size());
    auto end = text.find_first_of("\r\n");
    if (end == text.npos || end < 2) return Fault::EmptyFirstLine;
    if (text[0] != '~') return Fault::NoChecksum;
    uint32_t checksum = 0;
    auto body = text.substr(end + 1);
    if (!readNumber(text.substr(1, end - 1), checksum) || Crc32::Compute(body) != checksum) return Fault::WrongChecksum;

    while (!body.empty()) {
        auto length = std::min(body.find_first_of("\r\n"), body.size());
        auto line = body.substr(0, length);
        body.remove_prefix(std::min(length + 1, body.size()));
        if (line.starts_with('@')) {
            line.remove_prefix(1);
            info.hasHeader = true;
            info.masterVersion = nextField(line);
            info.dateVersion = nextField(line);
            info.buildVersion = nextField(line);
            continue;
        }
        if (line.empty() || line[0] == '~' || (line.size() > 1 && line[1] == '~')) continue;
        Entry entry;
        entry.version = trimmed(nextField(line));
        entry.attrib = trimmed(nextField(line));
        bool isSound = readNumber(trimmed(nextField(line)), entry.size) && entry.size >= 0;
        isSound = readNumber(trimmed(nextField(line)), entry.crc) && isSound;
        entry.name = trimmed(nextField(line));
        entry.keyType = trimmed(nextField(line));
        entry.unloadTrue = !nextField(line).empty();
        if (isSound && !entry.name.empty()) info.dataList.push_back(entry);
    }
    return info.hasHeader ? Fault::None : Fault::NoHeader;
}
std::string AssetDataListInfo::withChecksum(const std::string& body) {
    return "~" + std::to_string(Crc32::Compute(body)) + "\n" + body;
}
}
