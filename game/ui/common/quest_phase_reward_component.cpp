/*
 * Plays a notice through a two-state machine. Open() picks the last reward, show() sets its icon,
 * and Play() stores the callback, sounds and enters PLAY, whose update() waits for the clip to end
 * and then reports. Init() has to come first, as it finds the clip player; without one PLAY ends
 * at its first update.
 */
#include "game/ui/common/quest_phase_reward_component.h"
#include "engine/core/log.h"
#include "engine/scene/clip_player.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/item_icon.h"

namespace game {
FIELDS(QuestPhaseRewardComponent, DISP_SE)

struct QuestPhaseRewardComponent::StatePlay : IState<QuestPhaseRewardComponent> {
    void begin(QuestPhaseRewardComponent& notice) override {
        auto player = notice.mAnimation_.get();
        if (!player) return;
        // Init() leaves the clip at speed 0, so time and speed are set below even when the player
        // already counts as playing.
        if (!player->isPlaying()) player->play();
        if (auto clip = player->current()) {
            clip->time = 0;
            clip->speed = 1;
        }
    }
    void update(QuestPhaseRewardComponent& notice) override {
        if (notice.mAnimation_ && notice.mAnimation_->isPlaying()) return;
        // Back to NONE before the callback runs, so that GetState() tells it the notice is over.
        notice.SetState(STATE::NONE);
        callOnce(notice.mEndAct_);
    }
};

QuestPhaseRewardComponent::QuestPhaseRewardComponent() : mFSM_(*this, int32_t(STATE::SIZEOF)) {}
void QuestPhaseRewardComponent::wake() {
    mFSM_.add(STATE::NONE, make<IState<QuestPhaseRewardComponent>>());
    mFSM_.add(STATE::PLAY, make<StatePlay>());
    mFSM_.setState(STATE::NONE);
}
void QuestPhaseRewardComponent::Init() {
    mAnimation_ = gameObject().getBelow<SimpleClipPlayer>();
    if (!mAnimation_) mAnimation_ = get<ClipPlayer>();
    if (!mAnimation_) return;
    // Played first so that current() has a clip; speed 0 then holds it at its start.
    mAnimation_->play();
    if (auto clip = mAnimation_->current()) clip->time = clip->speed = 0;
    mAnimation_->sample();
}
void QuestPhaseRewardComponent::Open(Callback callback) {
    auto& rewards = TerminalPramsManager::mQuestPhaseRewardInfos;
    // Only a null list skips the notice. An empty one still plays it, with item 0.
    if (!rewards) return Call(callback);
    show(rewards.isEmpty() ? 0 : rewards[rewards.size() - 1]->objectId, std::move(callback));
}
void QuestPhaseRewardComponent::show(int32_t itemImageId, Callback callback) {
    if (auto icon = gameObject().getBelow<ItemIconComponent>()) icon->SetItemImage(ImageItem::Id(itemImageId));
    run(Play(std::move(callback)));
}
Task QuestPhaseRewardComponent::Play(Callback end_act) {
    co_await nextFrame();
    mEndAct_ = std::move(end_act);
    SoundManager::playSe(DISP_SE);
    SetState(STATE::PLAY);
}
}
