/*
 * Makes assets that hold either text or bytes: each maker fills one optional and leaves the other
 * unset, so even an empty string shows its kind.
 */
#include "game/assets/data_asset.h"

namespace game {
ASSET_TYPE(DataAsset, engine::Asset)

engine::Ptr<DataAsset> DataAsset::ofText(std::string text, std::string name) {
    auto asset = new DataAsset;
    asset->name(std::move(name));
    asset->textData = std::move(text);
    return asset;
}
engine::Ptr<DataAsset> DataAsset::ofBytes(std::string bytes, std::string name) {
    auto asset = new DataAsset;
    asset->name(std::move(name));
    asset->byteData = std::move(bytes);
    return asset;
}
}
