// Whatever a data server or a damaged cache holds: lists, records of the journal, bundles.
#include "engine/core/asset.h"
#include "game/assets/asset_bundle.h"
#include "game/assets/asset_data.h"
#include "game/assets/asset_list.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace game;
    std::string bytes(reinterpret_cast<const char*>(data), size);
    AssetDataListInfo list;
    auto text = AssetDataListInfo::withChecksum(bytes); // the checksum alone would stop nearly all
    AssetDataListInfo::read(bytes, list);
    AssetDataListInfo::read(text, list);
    AssetData::fromRecord(bytes);
    auto fetch = [&](uint64_t at, size_t length) { return at < size ? bytes.substr(at, length) : std::string(); };
    if (auto parts = AssetBundle::unpack(size, fetch)) AssetBundle::read(*parts, "fuzz");
    releaseUnusedAssets();
    return 0;
}
