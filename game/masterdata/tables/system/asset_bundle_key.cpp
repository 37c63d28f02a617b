/*
 * Registers the record's two text fields for reflection, and no table.
 */
#include "game/masterdata/tables/system/asset_bundle_key.h"

namespace game {
REFLECT(AssetbundleKeyEntity, decryptKey, id)
}
