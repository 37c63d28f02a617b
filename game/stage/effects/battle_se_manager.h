#pragma once
// Sounds of the battle by category, each in a sheet of its own, "Battle" + category. "Effect" has those of effects that
// are shown by name.
//
//     sounds->LoadSoundAsset("Weapon", [=] { sounds->playBattleSe("BattleWeapon", "we01", 1, {}); });
#include "game/common/base_mono_behaviour.h"
#include <map>

namespace game {
class BattleSePlayer : public Record { // one sound; its callback runs once, at its end, and not when it is stopped
public:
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
    void LoadSoundAsset(const std::string& cat,
                        Callback callbackFunc); // answers once, also when there is no such sheet
    Ref<BattleSePlayer> playBattleSe(const std::string& assetName, const std::string& seName, float volume,
                                     Callback callback);
    void PlaySeByEffect(const std::string& effectName); // when one of the loaded sheets has a sound of that name
    void start() override;
    void destroyed() override;
    COMPONENT(BattleSeManager)

private:
    std::vector<std::string> sheets_;
    std::map<std::string, std::string> seToAssetTable; // the latest sheet that has it
};
}
