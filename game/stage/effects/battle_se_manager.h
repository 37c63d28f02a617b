#pragma once
// Sounds of the battle that lie in an archive for each category, "Audio/Battle" + category.
//
//     sounds->LoadSoundAsset("Weapon", [=](auto&) { sounds->playBattleSe("BattleWeapon", "we01", 1, {}); });
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"
#include <map>

namespace game {
class SePlayer;

class BattleSePlayer : public Record { // one sound; its callback runs once, at its end, and not when it is stopped
public:
    using Callback = std::function<void()>;
    BattleSePlayer(std::string assetName, std::string seName, float volume, Callback callback);
    void Play();
    void Stop();

private:
    std::string assetName_, seName_;
    float volume_;
    Callback callback_;
    Ref<Record> player_;
};

class BattleSeManager : public SingletonMonoBehaviour<BattleSeManager> {
public:
    using LoadHandler = std::function<void(const Ref<AssetData>&)>;
    void LoadSoundAsset(const std::string& cat, LoadHandler callbackFunc); // answers once; nothing: no such archive
    std::string archiveOf(const std::string& seName) const;                // of those loaded; the latest
    Ref<BattleSePlayer> playBattleSe(const std::string& assetName, const std::string& seName, float volume,
                                     BattleSePlayer::Callback callback);
    void PlaySeByEffect(const std::string& effectName); // when one of the loaded archives has a sound of that name
    void destroyed() override;
    COMPONENT(BattleSeManager)

private:
    void LoadEndAsset(const Ref<AssetData>& data);
    std::vector<std::string> assetStorageList;
    std::map<std::string, std::string> seToAssetTable;
};
}
