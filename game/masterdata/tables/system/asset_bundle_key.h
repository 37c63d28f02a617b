#pragma once
// A bundle's key as the master data's schema has it. No table holds these rows: the keys that loading uses belong to
// the ciphers.
#include "engine/core/reflect.h"

namespace game {
struct AssetbundleKeyEntity : engine::Record {
    std::string decryptKey, id;
    REFLECTED(AssetbundleKeyEntity)
};
class AssetbundleKeyMaster {};
}
