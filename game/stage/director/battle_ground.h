#pragma once
// The ground on behalf of everybody else: it changes with a wave, a record, a treasure device or a graph, and shadows
// follow. Some quests put a machine on it (SlotEffectComponent), which their field's graph sets going.
#include "game/stage/director/director_room.h"
#include "game/stage/effects/loaded_entry.h"
#include "game/stage/field/battle_performance_bg.h"

namespace game {
class BattleGround : public DirectorRoom {
public:
    void showFirst();                              // the quest's, or the one on which the battle was interrupted
    void change(BattlePerformanceBg::BgInfo info); // the callback runs once
    bool isBusy() const { return changes_ > 0 || gimmickAssetData.isBusy(); }
    void playChangeBg(); // as the record says; its graph hears "END_LOAD"
    void playBgAnimation(const std::string& key, const std::string& animName, float fromTime);

    // ---- the quest's machine
    void LoadGimmickData(int32_t gimmickId);
    GameObject* CreateGimmickObj(); // nothing when there is none
    GameObject* gimmickObj() const { return gimmickObj_; }
    void ReleaseGimmickObj() { destroy(std::exchange(gimmickObj_, nullptr).get()); }
    void ShowSkillMessage(); // what it has drawn
    void releaseGimmickData() { gimmickAssetData.release(); }
    COMPONENT(BattleGround)

private:
    LoadedEntry gimmickAssetData;
    Ptr<GameObject> gimmickObj_;
    int32_t changes_ = 0; // under way
};
}
