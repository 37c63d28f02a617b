#pragma once
// The reward of a tower's floor: who waits there, what he gives and says, then a tap. Servants and command codes among
// the rewards are presented afterwards.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"
#include "game/figure/stand_figure_r.h"
#include "game/quest/battle_outcome.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/item_icon.h"

namespace game {
class AssetData;

class TitleInfoEventTowerReward : public BaseMonoBehaviour {
public:
    enum class STATE : int32_t { NONE, PLAY, TOUCH_WAIT };
    static constexpr const char *SPRITE_NAME_TOWER = "tower_{0}_{1}", *SPRITE_NAME_BG = "Back/back{0:D5}",
                                *CLIP_NAME_TOWER_REWARD = "bit_floor_reward";
    Wired<ExUITexture> bgSprite;
    Wired<ItemIconComponent> itemIcon; // of the first gift
    Wired<Sprite> nameSprite;
    Wired<Label> floorLabel, rewardLabel;
    Wired<UIStandFigureR> standFigure;
    Ptr<GameObject> imageFrame; // for a first gift that is a servant
    float voiceStartTime = 0.5f;

    // The callback runs after all, or at once with no reward. A tower may have letters of its own for its floors: the
    // bundle's font "floor_2" is the second one's.
    void Open(Callback callback, const Ref<AssetData>& letters = {});
    void Close();
    void StartRewardAction(Callback callback);
    STATE state() const { return state_; }
    void update() override;
    COMPONENT(TitleInfoEventTowerReward)

private:
    std::string clipName() const;
    void showGifts();
    void loadFigure();
    void begin();
    void OnTouchDisp();
    STATE state_ = STATE::NONE;
    Callback endCallback;
    Ref<EventTowerReward> eventTowerReward;
    List<Ref<QuestRewardInfo>> resultEventTowerRewardInfo;
    Ptr<GameObject> screenTouchInfo;
};
}
