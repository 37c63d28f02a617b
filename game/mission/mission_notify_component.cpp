/*
 * Runs one mission banner through a state machine. SetupAndPlay() fills the labels and icons,
 * stores three callbacks and enters FRAME_IN; easing leads to SHOWING, then time, a tap or a
 * finger leads to FRAME_OUT, and NONE is the end. A drag switches both later states to another
 * path: the banner follows the finger and afterwards drifts and fades instead of sliding up. On
 * entering FRAME_OUT it asks for its successor, and on leaving that state it reports that it is
 * gone.
 */
#include "game/mission/mission_notify_component.h"
#include "engine/scene/clip_player.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/screen.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/ui/easing_object.h"
#include "game/common/ui/notice_number_component.h"
#include "game/common/ui/touch.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/mission/mission_notify_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/item_icon.h"

namespace game {
FIELDS(MissionNotifyComponent, baseSp, clearSp, typeSp, noRoot, progressBarRoot, rewardMessage, noLabel,
       missionNameLabel, masterMissionNameLabel, progressLabel, progressBarUpSlider, progressBarNowSlider, itemIcon,
       noticeNumberPrefab, clearEffectPrefab)
CALLABLE(MissionNotifyComponent, OnClick, OnPress, OnDragStart)

// ---- the way of a banner
struct MissionNotifyComponent::StateFrameIn : IState<MissionNotifyComponent> {
    void begin(MissionNotifyComponent& that) override {
        SoundManager::playSe("mis1");
        that.FrameInOut(true, [&that] { that.SetState(STATE::SHOWING); });
    }
};

struct MissionNotifyComponent::StateShowing : IState<MissionNotifyComponent> {
    Vec2 now{}, step{}, stepBefore{};
    int32_t frames = 0; // of the drag

    void begin(MissionNotifyComponent& that) override {
        that.mShownSince = world().clock.realTime;
        // A drag may cut the slide-in short and leave the banner half transparent.
        that.baseSp->alpha(1);
        if (that.mClearEffect) that.mClearEffect->play();
    }
    void update(MissionNotifyComponent& that) override {
        if (that.mIsDragDone) return follow(that);
        // A finger resting on the banner holds it past the two seconds; it then leaves at the
        // first update after the release. The timer does not restart.
        if (!that.mIsPress && world().clock.realTime - that.mShownSince >= SHOWING_TIME)
            that.SetState(STATE::FRAME_OUT);
    }
    void follow(MissionNotifyComponent& that) {
        auto before = now;
        bool isOneFinger = CTouch::GetValidTouchCount() <= 1;
        if (isOneFinger) now = CTouch::getScreenPosition(CTouch::GetTouchPos());
        // The first frame only notes where the finger is. Without that, a finger at 300 would move
        // the banner by 300, since `now` begins at zero.
        if (frames++ > 0) {
            stepBefore = std::exchange(step, now - before);
            that.gameObject().localPosition(that.gameObject().localPosition() + Vec3(step, 0));
        }
        if (!isOneFinger) that.SetState(STATE::FRAME_OUT);
    }
    void end(MissionNotifyComponent& that) override { // the finger's speed goes on
        // The larger of the last two steps counts, because the last may be zero, for one when a
        // second finger ends the drag: 12 and then 0 still gives 12. Each axis is limited to 15,
        // so (40, -5) becomes (15, -5).
        auto& fling = glm::dot(step, step) >= glm::dot(stepBefore, stepBefore) ? step : stepBefore;
        that.mInertiaSpd = glm::clamp(fling, -FRAME_OUT_INERTIA_SPD_MAX, FRAME_OUT_INERTIA_SPD_MAX);
    }
};

struct MissionNotifyComponent::StateFrameOut : IState<MissionNotifyComponent> {
    Ptr<MissionNotifyComponent> next;

    void begin(MissionNotifyComponent& that) override {
        // The successor starts here, while this banner is still in place. The manager gives none
        // as long as a banner is busy, so this state must already count as FRAME_OUT.
        next = that.mFrameOutStartFunc ? that.mFrameOutStartFunc() : nullptr;
        // With a successor the slide-out waits in update() until that one has come in above it.
        if (!that.mIsDragDone && !next) leave(that);
        for (auto widget : that.gameObject().allBelow<Widget>()) widget->depth(widget->depth() + FRAME_OUT_OFS_DEPTH);
    }
    static void leave(MissionNotifyComponent& that) {
        that.FrameInOut(false, [&that] { that.SetState(STATE::NONE); });
    }
    void update(MissionNotifyComponent& that) override {
        constexpr float Unseen = 0.01f;
        if (that.mIsDragDone) {
            // Per frame the speed falls to 88 percent and the alpha to 85. From full alpha the
            // banner ends after 29 frames, having drifted 110 units per axis at most.
            that.mInertiaSpd *= DRAG_DONE_MV_SPD_RATE;
            that.gameObject().localPosition(that.gameObject().localPosition() + Vec3(that.mInertiaSpd, 0));
            that.baseSp->alpha(that.baseSp->alpha() * (1 - DRAG_DONE_ALP_SPD_RATE));
            if (that.baseSp->alpha() <= Unseen) that.SetState(STATE::NONE);
        } else if (next && next->GetState() != STATE::FRAME_IN) { // it lies over this one now
            next = nullptr;
            leave(that);
        }
    }
    void end(MissionNotifyComponent& that) override {
        // The manager destroys the banner in this callback, so nothing may follow it.
        if (that.mFrameOutEndAct) that.mFrameOutEndAct(that);
    }
};

void MissionNotifyComponent::wake() {
    auto top = Screen::DesignHeight / 2.0f, height = baseSp->size().y;
    // For a height of 100 the banner stands at top - 49 and hides at top + 50, just beyond the
    // upper edge.
    mFrameInPosY = top - height / 2 + FRAME_IN_POS_OFS_Y;
    mFrameOutPosY = top + height / 2;
    baseAtlas = baseSp->atlas();
    place(false, 1);
    mFSM.add(STATE::FRAME_IN, make<StateFrameIn>());
    mFSM.add(STATE::SHOWING, make<StateShowing>());
    mFSM.add(STATE::FRAME_OUT, make<StateFrameOut>());
    for (auto widget : gameObject().allBelow<Widget>()) widget->depth(widget->depth() + BASE_DEPTH);
}
void MissionNotifyComponent::place(bool isIn, float part) {
    auto at = gameObject().localPosition();
    // Both directions share one scale: 1 is fully in, 0 fully out. A quarter of the way out gives
    // 0.75 for position and alpha alike. x is left alone.
    auto shown = isIn ? part : 1 - part;
    at.y = glm::mix(mFrameOutPosY, mFrameInPosY, shown);
    gameObject().localPosition(at);
    baseSp->alpha(shown);
}
void MissionNotifyComponent::FrameInOut(bool isIn, Callback end) {
    auto& way = gameObject().ensure<EasingObject>();
    // At a scale of 2 the half second becomes 1, which passes in half a real second.
    auto time = (isIn ? FRAME_IN_TIME : FRAME_OUT_TIME) * float(world().clock.scale); // the same at any speed
    way.Play(time, [this, isIn, &way] { place(isIn, way.Now()); }, std::move(end), 0, Easing::TYPE::EXPONENTIAL_OUT);
}

// ---- its looks
void MissionNotifyComponent::SetupAndPlay(const MissionNotifyDispInfo& news, Callback dragged, Next leaves, Gone gone) {
    auto mission = table<EventMissionMaster>().getEntityFromId(news.eventMissionId);
    auto type = mission ? MissionType::Type(mission->GetMissionType()) : MissionType::Type::NONE;
    bool isMaster = MissionType::IsMasterMission(type);
    noLabel->text(std::to_string(news.dispNo));
    noRoot->isActive(!isMaster);
    masterMissionNameLabel->gameObject().isActive(isMaster);
    progressBarRoot->isActive(news.condition > 0);
    // 3 to 5 of 10 gives 0.3 and 0.5, and 12 of 10 is held at 1. A condition of 0 would divide by
    // zero.
    auto partOf = [&](int32_t progress) {
        return news.condition > 0 ? std::clamp(float(progress) / float(news.condition), 0.0f, 1.0f) : 0;
    };
    progressBarNowSlider->value(partOf(news.progressFrom));
    progressBarUpSlider->value(partOf(news.progressTo));
    progressLabel->text(formatText("{0:N0}/{1:N0}", news.progressTo, news.condition));
    bool isCleared = news.condition > 0 && news.progressTo >= news.condition;
    AtlasManager::SetMissionBoardNoticeSprite(baseSp, baseAtlas, isCleared, type == MissionType::Type::DAILY,
                                              news.banner_group);
    clearSp->gameObject().isActive(isCleared);
    if (isCleared) prepareEffect();
    // Gifts appear only for a cleared mission that hands them out directly; the icon shows the
    // first.
    auto gifts = isCleared && mission && mission->IsDirectReward()
                     ? orEmpty(table<GiftMaster>().GetGiftListById(mission->giftId))
                     : List<Ref<GiftEntity>>();
    bool hasReward = gifts && !gifts.isEmpty();
    rewardMessage->isActive(hasReward);
    if (hasReward) itemIcon->SetGift(Gift::Type(gifts[0]->type), gifts[0]->objectId, gifts[0]->num);
    auto& words = isMaster ? *masterMissionNameLabel : *missionNameLabel;
    words.width(hasReward ? MISSION_NAME_SIZE_WITH_ITEM : MISSION_NAME_SIZE_DEFAULT);
    WrapControlText::textAdjust(&words, news.message, words.fontSize());

    gameObject().name(gameObject().name() + noLabel->text());
    constexpr const char* Signs[] = {"",
                                     "master_mission_event",
                                     "master_mission_weekly",
                                     "master_mission_daily",
                                     "master_mission_extra",
                                     "master_mission_special"};
    auto kind = size_t(type);
    // Signs follows the numbers of MissionType::Type; the check keeps a larger one from reading
    // past the end.
    typeSp->spriteName(kind < std::size(Signs) ? Signs[kind] : "");
    typeSp->gameObject().isActive(true);

    mDragStartAct = std::move(dragged);
    mFrameOutStartFunc = std::move(leaves);
    mFrameOutEndAct = std::move(gone);
    SetState(STATE::FRAME_IN);
}
void MissionNotifyComponent::prepareEffect() { // it plays once the banner stands
    auto effect = createObject(&clearEffectPrefab.seed(*this), &clearSp->gameObject());
    if (!effect) return;
    for (auto widget : effect->allBelow<Widget>()) widget->depth(widget->depth() + clearSp->depth() + 1);
    mClearEffect = effect->getBelow<ClipPlayer>();
    if (mClearEffect) mClearEffect->stop();
}

// ---- its end
bool MissionNotifyComponent::IsRead() const {
    return mShownSince > 0 && world().clock.realTime - mShownSince >= READING_TIME;
}
void MissionNotifyComponent::Leave() {
    if (!IsBusy()) return;
    // Stopped first, or its end would put the leaving banner back into SHOWING.
    if (auto way = get<EasingObject>()) way->Stop();
    SetState(STATE::FRAME_OUT);
}

// ---- the finger
void MissionNotifyComponent::OnClick() {
    if (GetState() == STATE::SHOWING) SetState(STATE::FRAME_OUT);
}
void MissionNotifyComponent::OnPress(bool isPressed) {
    mIsPress = isPressed;
    if (mIsDragDone && GetState() == STATE::SHOWING) SetState(STATE::FRAME_OUT);
}
void MissionNotifyComponent::OnDragStart() {
    if (mIsDragDone || GetState() == STATE::FRAME_OUT) return;
    mIsDragDone = true;
    // A banner caught on its way in skips the rest of the slide, because only SHOWING follows the
    // finger.
    if (GetState() == STATE::FRAME_IN) {
        if (auto way = get<EasingObject>()) way->Stop();
        SetState(STATE::SHOWING);
    }
    Call(mDragStartAct);
}
}
