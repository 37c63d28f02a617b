#pragma once
// For developers: what of the asset storage and the built-in folders is in memory, with the number of its users and the
// scene in which each was first seen. It is on the screen as long as the component is enabled.
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class AssetsInfo : public BaseMonoBehaviour {
public:
    struct dataInfo {
        std::string initScene;
        int32_t count = 0;
        std::string ToString() const; // "(2) - BattleScene"
    };
    using Table = Dict<std::string, dataInfo>; // by name
    struct AssetsInfoData {
        Table assets;
        std::string ToString() const { return getString(assets); }
        static std::string getString(const Table& table); // without what is always there
    };

    // Brings the table in line with the entries; those without content leave it.
    void getAssetInfo(const std::vector<Ref<AssetData>>& list, Table& table) const;
    void lateUpdate() override;
    COMPONENT(AssetsInfo)

private:
    void getAssetsInfo();
    std::string sceneName;
    AssetsInfoData currentAssets, currentResouces;
};
}
