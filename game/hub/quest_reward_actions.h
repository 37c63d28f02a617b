#pragma once
// The screens on which a reward appears: an item, a costume, tokens, an opening treasure box.
//
//     action->Setup(reward);
//     action->Play(false, [=] { destroy(action->gameObject()); });
//
// Each lies on the root of a downloaded effect. It plays the effect's clip, lets its label slide in and waits for a
// tap; the end is told when the screen is dark again. An effect without a clip, a label or a picture does without.
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/ui/state_manager.h"
#include "game/quest/battle_outcome.h"
#include <functional>

namespace engine {
class Atlas;
class ClipPlayer;
class Label;
class Sprite;
}
namespace game {
class ItemIconComponent;
class ScreenTouchInformationComponent;

// What they have in common.
class QuestRewardAction : public BaseMonoBehaviour {
public:
    enum class STATE : int32_t { NONE, PLAY, ITEM_LABEL, TOUCH_WAIT };
    static constexpr float MV_TIME = 0.25f; // of the label, in seconds
    STATE GetState() const { return state_; }

    void wake() override;
    void update() override;
    Ptr<GameObject> particlePrefab; // made beside the effect
    COMPONENT(QuestRewardAction)

protected:
    void prepare(); // hides the effect until it plays
    void begin(Callback endAct, float fadeInTime, bool isPlayingAtOnce = false);
    void setState(STATE state);
    ClipPlayer* player() const { return player_; }

    virtual void startClip();
    virtual void clipEnded() { setState(STATE::ITEM_LABEL); }
    virtual Label* label() const { return nullptr; }
    virtual bool hasLabelSound() const { return false; }
    virtual void touched() {}
    virtual bool readsTouches() const { return true; }
    void finish(bool isWhite, float time); // covers the screen, then tells the end

private:
    void slideLabel();
    STATE state_ = STATE::NONE;
    Ptr<ClipPlayer> player_;
    Ptr<GameObject> particleObj;
    Ptr<ScreenTouchInformationComponent> mScreenTouchInfo;
    Callback mEndAct;
};

class QuestRewardItemAction : public QuestRewardAction {
public:
    Wired<ItemIconComponent> mItemSp;
    Wired<Label> mItemLabel;
    Ptr<GameObject> mAppearEffObj;
    bool mLabelAnimate = true, mTreasureEffectOff = true, mGetSEonProgram = true;
    float mTreasureAnimStartTime = 1; // out of a box: this part of the clip is over already

    void Setup(const Ref<QuestRewardInfo>& reward);
    void Play(bool isFromTreasureBox, Callback endAct, float fadeInTime = 0); // 0: the usual time
    COMPONENT(QuestRewardItemAction)

private:
    void startClip() override;
    void clipEnded() override;
    Label* label() const override { return mItemLabel; }
    bool hasLabelSound() const override { return mGetSEonProgram; }
    void touched() override;
    bool mIsFromTreasureBox = false;
};

class QuestRewardCostumeAction : public QuestRewardAction {
public:
    Wired<ItemIconComponent> mItemSp;
    Wired<Label> mItemLabel;
    Ptr<GameObject> mAppearEffObj;
    void Setup(int32_t imageId, const std::string& itemName);
    void Play(Callback endAct, float fadeInTime = 0);
    COMPONENT(QuestRewardCostumeAction)

private:
    void startClip() override;
    Label* label() const override { return mItemLabel; }
};

class QuestRewardOrderGradeAction : public QuestRewardAction { // icon and words come with the effect
public:
    Wired<Label> mItemLabel;
    Ptr<GameObject> mAppearEffObj;
    void Setup() { prepare(); }
    void Play(Callback endAct, float fadeInTime = 0);
    COMPONENT(QuestRewardOrderGradeAction)

private:
    void startClip() override;
    Label* label() const override { return mItemLabel; }
    bool hasLabelSound() const override { return true; }
};

class QuestRewardTokenAction : public QuestRewardAction { // all of them at once
public:
    static constexpr int32_t TOKEN_EVENT_ID = 80285000, TOKEN_IMAGE_ID = 94047700, TOKEN_UNKNOWN_IMAGE_ID = 94047799;
    static constexpr const char *EVENT_UI_ASSET_NAME = "EventUI/Prefabs/80285",
                                *EVENT_UI_ATLAS_NAME = "DownloadEventUIAtlas8028500";
    WiredList<Sprite> tokenSprite{8};
    WiredList<Label> tokenName{8};

    void Init();
    void LoadData(Callback endAct) { LoadEventUI(std::move(endAct)); } // the pictures; then Setup()
    void Setup(const List<Ref<QuestRewardInfo>>& rewards);
    void Play(Callback endAct, float fadeInTime = 0);
    void DestroyData() { ReleaseEventUI(); }
    static int32_t imageOf(int32_t objectId);
    COMPONENT(QuestRewardTokenAction)

private:
    void LoadEventUI(Callback callback);
    void LoadEventUIEnd(const Ref<AssetData>& asset);
    void ReleaseEventUI();
    bool SetEventUI(Sprite& sprite, const std::string& name) const;
    void clipEnded() override { setState(STATE::TOUCH_WAIT); }
    bool isEventUILoad = false;
    std::vector<Callback> loadCallbacks_;
    Ref<AssetData> eventUIAssetData;
    Ptr<Atlas> eventUIDownloadAtlas;
};

class QuestRewardBoxAction : public QuestRewardAction { // opens before the first reward and leaves a white screen
public:
    enum class BOX_TYPE : int32_t { NORMAL, SILVER, GOLD };
    static constexpr float WHITE_OUT_TIME = 1, WHITE_IN_TIME = 1;
    Ptr<Atlas> normalAtlas, silverAtlas, goldAtlas;
    Ptr<Sprite> baseSprite, lockSprite, openSprite;
    void Setup(BOX_TYPE boxType, bool overwrite); // `overwrite`: the effect's own looks stay
    void Play(Callback endAct);
    COMPONENT(QuestRewardBoxAction)

private:
    void clipEnded() override { finish(true, WHITE_OUT_TIME); }
    bool readsTouches() const override { return false; }
};
}
