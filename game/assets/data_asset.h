#pragma once
// A loaded text or loaded bytes: what a plain file or a text of a bundle becomes.
#include "engine/core/asset.h"
#include <optional>

namespace game {
class DataAsset : public engine::Asset {
public:
    static engine::Ptr<DataAsset> ofText(std::string text, std::string name);
    static engine::Ptr<DataAsset> ofBytes(std::string bytes, std::string name);
    const std::optional<std::string>& text() const { return textData; } // nothing when it holds bytes
    const std::optional<std::string>& bytes() const { return byteData; }
    ASSET(DataAsset)

private:
    std::optional<std::string> textData, byteData;
};
}
