#pragma once
// Waves, turns, enemies still there, the time that a raid has left, and what was dropped: the chest grows with the best
// of it.
#include "game/battle/battle_data.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class BattlePerformanceInfoComponent : public BaseMonoBehaviour {
public:
    Ptr<Label> nokoriEnemyCountLabel, stockLabel, nowWaveLabel, maxWaveLabel, nokoriTurnLabel, nokoriTimeLabel;
    Ptr<Sprite> stockSprite, stockPSrpite, stockPPSrpite;
    Ptr<GameObject> waveShowObject, nokoriTurnObject, nokoriTimeObject;
    std::string stockEffectTemplate; // built in: the chest has grown
    float AdjustY = 24;              // how much higher the time stands while no turns show

    void Initialize();
    void setQuest(const BattleData& battle);    // the raid's time
    void setShowWave(int32_t now, int32_t max); // from 0
    void setShowTurn(const BattleData& battle, int32_t addturn);
    void updateNokoriEnemyCount(const BattleData& battle);
    void updateDropItemCount(const BattleData& battle, int32_t notYet); // so many of the last are on their way
    void update() override;
    COMPONENT(BattlePerformanceInfoComponent)

private:
    void setStockSprite(int32_t level);
    void showTurn(const std::string& text); // nothing: none
    void drawTime(int64_t left);
    int32_t stockIndex = 0;
    int64_t endsAt_ = 0, shownTime_ = -1; // 0: no raid
    Vec3 timeDefPos{};
};
}
