/*
 * Draws a super boss's health bar, plays its fall after a battle, and moves the boss's icon in a
 * row of its own. Setup chooses the bar's pictures and SetDisp draws the present health. For the
 * fall, SetDamageAnimation first puts the bar back to the earlier damage and out of its place;
 * StartDamageAnimation then runs a chain of slide, text fade, falling bar and fading remainder,
 * with a further callback when the boss is beaten. These steps share HPfrom, HPto and the split to
 * be crossed. The icon slides between inPos and outPos, which takePlaces has to set beforehand.
 */
#include "game/header/title_info_super_boss.h"
#include "game/common/ui/easing_object.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(TitleInfoSuperBossComponent, superBossIconSp, superBossHpFrame, superBossHpBg, hpBarUnderSprite,
       hpBarUpperSprite, hpBarWhiteSprite, hpBarSplitter, hpBarSplitPoint, hpBarSlider, hpBarSliderUnder,
       hpBarSliderWhite, totalHpLabel)
CALLABLE(TitleInfoSuperBossComponent, DoClearCallback, OnEndAnimation)
FIELDS(TitleInfoSuperBossStatusComponent, superBossIconSp, bossGridPosition, backBtnDepth, boxCollider)
CALLABLE(TitleInfoSuperBossStatusComponent, onClick, EntryAnim)

// ---- the health
static void setGaugePicture(Sprite* sprite, const std::string& name, int32_t gaugeId) {
    // A gauge id of 3 tries "event_superboss_hp_lower_3" first and falls back to the plain name; a
    // negative id uses the plain name directly.
    if (gaugeId < 0 || !AtlasManager::SetEventUI(sprite, name + "_" + std::to_string(gaugeId)))
        AtlasManager::SetEventUI(sprite, name);
}

void TitleInfoSuperBossComponent::Setup(const Ref<EventSuperBossEntity>& boss) {
    eventSuperBossEntity = boss;
    // Reset before the null check, so that without a boss none counts as met.
    isEncountSuperBoss = false;
    isCheckTutorial = true;
    if (!boss) return;
    eventBossStatusUiEntity = table<EventBossStatusUiMaster>().GetEntityFromEventIdAndIndex(boss->eventId, boss->id);
    int32_t gaugeId = eventBossStatusUiEntity ? eventBossStatusUiEntity->GetGaugeId() : -1;
    isEncountSuperBoss = boss->IsEncounted();
    setGaugePicture(hpBarUnderSprite, "event_superboss_hp_lower", gaugeId);
    setGaugePicture(hpBarUpperSprite, "event_superboss_hp_upper", gaugeId);
    setGaugePicture(hpBarWhiteSprite, "event_superboss_hp_white", gaugeId);
    setGaugePicture(hpBarSplitter, "event_superboss_hp_split_frame", gaugeId);
    setGaugePicture(hpBarSplitPoint, "event_superboss_hp_split", gaugeId);
    setGaugePicture(superBossHpFrame, "event_raid_hp_frame", gaugeId);
    setGaugePicture(superBossHpBg, "event_raid_hp_back", gaugeId);
    SetDisp();
}

int64_t TitleInfoSuperBossComponent::damageNow() const {
    // Kept within 0 and maxHp, so the health shown can't fall below zero when the damage exceeds
    // it.
    return std::clamp<int64_t>(eventSuperBossEntity->GetUserSuperBossEntity()->damage, 0, eventSuperBossEntity->maxHp);
}
float TitleInfoSuperBossComponent::GetHpSplitPositionX(int64_t split, int64_t maxHp) {
    // Splits are given as damage and measured leftwards from 0: with maxHp 1000, a split at 250
    // lies a quarter of the bar's length to the left. A maxHp of 0 would divide by zero, hence the
    // check.
    return maxHp > 0 ? -float(double(split) / double(maxHp) * SUPERBOSS_HP_BAR_LENGTH) : 0;
}
void TitleInfoSuperBossComponent::setHpText(int64_t hp) {
    totalHpLabel->text(
        LocalizationManager::Format("TITLE_INFO_SUPERBOSS_TOTALHP", LocalizationManager::GetNumberFormat(hp)));
}

void TitleInfoSuperBossComponent::SetDisp() {
    if (!eventSuperBossEntity || !IsDispPossible()) return;
    auto& boss = *eventSuperBossEntity;
    auto damage = damageNow();
    showEventPicture(superBossIconSp, SUPERBOSS_ICON_SPNAME_PREFIX + std::to_string(boss.iconId));
    superBossIconSp->alpha(1);

    size_t parts = boss.splitHp ? boss.splitHp.size() : 0;
    hpBarSplitter->gameObject().isActive(parts > 0);
    hpBarSplitPoint->gameObject().isActive(parts > 0);
    // Both lists are filled alike: the sprite already there becomes the first entry and copies are
    // made beside it for the others. Three parts need two copies, and a later call with three
    // makes none.
    for (auto [list, first] :
         {std::pair(&hpBarSplitterList, hpBarSplitter.get()), {&hpBarSplitPointList, hpBarSplitPoint.get()}}) {
        if (list->empty() && parts > 0) list->push_back(first);
        while (list->size() < parts)
            list->push_back(copy(first->gameObject(), first->gameObject().parent()).get<Sprite>());
    }
    for (size_t i = 0; i < parts; ++i) {
        Vec3 place{GetHpSplitPositionX(boss.splitHp[i], boss.maxHp), 0, 0};
        hpBarSplitterList[i]->gameObject().localPosition(place);
        hpBarSplitPointList[i]->gameObject().localPosition(place);
        // A split's point is visible until the damage reaches it.
        hpBarSplitPointList[i]->alpha(damage < boss.splitHp[i] ? 1 : 0);
    }
    // The white bar and the one beneath belong to the animation and are switched on in
    // SetDamageAnimation.
    hpBarSliderWhite->gameObject().isActive(false);
    hpBarSliderUnder->gameObject().isActive(false);
    setHpText(boss.maxHp - damage);
    totalHpLabel->alpha(1);
    totalHpLabel->effectColour(eventBossStatusUiEntity ? eventBossStatusUiEntity->GetTextEffectColor()
                                                       : boss.GetBossColor());
    hpBarSlider->value(ConvertHpToRate(damage, boss.maxHp));
}

// Call this before StartDamageAnimation, which relies on the rates, the split and originPos set
// here. The argument is the damage before the battle, not the health.
void TitleInfoSuperBossComponent::SetDamageAnimation(int64_t before, Callback onClear) {
    auto& boss = *eventSuperBossEntity;
    onClearCall = std::move(onClear);
    auto now = damageNow();
    HPfrom = std::clamp(ConvertHpToRate(before, boss.maxHp), 0.0f, 1.0f);
    HPto = std::clamp(ConvertHpToRate(now, boss.maxHp), 0.0f, 1.0f);
    HPsplitPoint = -1;
    HPsplitNo = -1;
    for (size_t i = 0; boss.splitHp && i < boss.splitHp.size(); ++i) {
        if (i < hpBarSplitPointList.size()) hpBarSplitPointList[i]->alpha(before < boss.splitHp[i] ? 1 : 0);
        // Keeps the first split in the list that this battle crossed, that is before < split <=
        // now. With splits at 250 and 500 and damage going from 100 to 600, that is 250; the point
        // of the other changes when SetDisp runs at the end.
        if (HPsplitNo >= 0 || before >= boss.splitHp[i] || boss.splitHp[i] > now) continue;
        HPsplitPoint = ConvertHpToRate(boss.splitHp[i], boss.maxHp);
        HPsplitNo = int32_t(i);
    }
    // All three bars start at the old health. The one beneath stays there while the others fall,
    // so the lost part remains visible until PlayHpDeletion fades it.
    hpBarSlider->value(HPfrom);
    for (auto bar : {hpBarSliderWhite.get(), hpBarSliderUnder.get()}) {
        bar->gameObject().isActive(true);
        bar->value(HPfrom);
    }
    hpBarWhiteSprite->alpha(0);
    hpBarUnderSprite->alpha(1);
    // Remembered before the shift, because the slide in StartDamageAnimation ends there.
    originPos = gameObject().localPosition();
    gameObject().localPosition(originPos + SUPERBOSS_ANIM_ROOT_POS);
    setHpText(boss.maxHp - before);
    // Invisible until PlayHpNameAlpha fades it in after the slide.
    totalHpLabel->alpha(0);
}

// ---- from the health before the battle to the present one
void TitleInfoSuperBossComponent::StartDamageAnimation(const Ref<AssetData>& effects, Callback end) {
    animEndCall = std::move(end);
    effects_ = effects;
    slide(gameObject(), originPos + SUPERBOSS_ANIM_ROOT_POS, originPos, ANIM_DURATION_FRAME_IN_BOSS, Ease::OutSine,
          whileAlive([this] { PlayHpNameAlpha(); }));
}
void TitleInfoSuperBossComponent::PlayHpNameAlpha() {
    fade(totalHpLabel->gameObject(), 0, 1, ANIM_DURATION_HP_NAME_ALPHA, Ease::InSine,
         whileAlive([this] { PlayHpCut(); }));
}

// Used both to start and to stop the loop, so that the two name the same sound.
static std::string fallingSound(int32_t eventId) {
    auto detail = eventDetailOf(eventId);
    return detail && (detail->isTower() || detail->IsTimeStatusRecord()) ? "ar60" : "ar12";
}

void TitleInfoSuperBossComponent::PlayHpCut() {
    // When the object isn't shown, the fall is skipped, but the chain goes on so that the
    // callbacks still run.
    if (!gameObject().isShown()) return PlayHpDeletion();
    SoundManager::playSeLoop(fallingSound(eventSuperBossEntity->eventId));
    gameObject().ensure<EasingObject>().Play(ANIM_DURATION_HP_CUT,
                                             whileAlive([this] { showCut(get<EasingObject>()->Now()); }),
                                             whileAlive([this] { PlayHpDeletion(); }));
}

static GameObject* copyEffect(const Ref<AssetData>& effects, const char* name, int32_t eventId, GameObject* parent) {
    // An event's own effect, with the event id after the name, goes before the common one.
    auto own = copyFrom(effects, std::string(name) + "_" + std::to_string(eventId), parent);
    return own ? own : copyFrom(effects, name, parent);
}

void TitleInfoSuperBossComponent::showCut(float t) {
    // From HPfrom 1 to HPto 0.5, t = 0.5 gives a rate of 0.75, and with maxHp 1000 the text shows
    // 750.
    float rate = HPfrom + (HPto - HPfrom) * t;
    hpBarSlider->value(rate);
    hpBarSliderWhite->value(rate);
    // Half a sine wave: the white bar is invisible at both ends and strongest, at 0.7, halfway.
    hpBarWhiteSprite->alpha(std::sin(t * std::numbers::pi_v<float>) * 0.7f);
    setHpText(int64_t(double(rate) * double(eventSuperBossEntity->maxHp)));
    // The rate falls, so the split is crossed once it is no longer above HPsplitPoint; -1 means
    // there is none to cross.
    if (HPsplitPoint < 0 || rate > HPsplitPoint) return;
    auto part = size_t(HPsplitNo);
    // Cleared at once, so that the following frames don't start the effect again.
    HPsplitPoint = -1;
    HPsplitNo = -1;
    if (part >= hpBarSplitterList.size()) return;
    auto& mark = hpBarSplitterList[part]->gameObject();
    // Made under the mark's own parent, so that the mark's local position holds for the effect
    // too.
    if (auto effect = copyEffect(effects_, SUPERBOSS_SPLIT_EFFECT_PREFAB, eventSuperBossEntity->eventId, mark.parent()))
        effect->localPosition(mark.localPosition() + SUPERBOSS_SPLIT_POS_DELTA);
    fade(hpBarSplitPointList[part]->gameObject(), 1, 0, ANIM_DURATION_SPLIT_ALPHA, Ease::OutSine);
}

void TitleInfoSuperBossComponent::PlayHpDeletion() {
    SoundManager::stopSe(fallingSound(eventSuperBossEntity->eventId), 0);
    // Writes the exact health in place of the last value worked out from the rate.
    setHpText(eventSuperBossEntity->maxHp - damageNow());
    // HPto was clamped, so a beaten boss has exactly 0 here.
    bool isClear = HPto <= 0;
    if (isClear) {
        if (auto effect =
                copyEffect(effects_, SUPERBOSS_CLEAR_EFFECT_PREFAB, eventSuperBossEntity->eventId, &gameObject()))
            effect->localPosition({});
    }
    // Both outcomes wait for this fade. A boss that survived goes straight to OnEndAnimation; a
    // beaten one takes the way through DoClearCallback.
    fade(hpBarUnderSprite->gameObject(), 1, 0, ANIM_DURATION_HP_DELETION, Ease::InSine, whileAlive([this, isClear] {
             if (!isClear) return OnEndAnimation();
             isEncountSuperBoss = false;
             // The method is named by a string, so renaming it means changing this and the
             // CALLABLE list as well.
             callLater("DoClearCallback", CLEAR_CALLBACK_DELAY);
         }));
}
void TitleInfoSuperBossComponent::DoClearCallback() {
    // The caller learns of the victory as the icon begins to fade; animEndCall follows only after
    // a further delay.
    callOnce(onClearCall);
    fade(superBossIconSp->gameObject(), 1, 0, ANIM_DURATION_SPLIT_ALPHA, Ease::InSine);
    callLater("OnEndAnimation", CLEAR_END_CALLBACK_DELAY);
}
void TitleInfoSuperBossComponent::OnEndAnimation() {
    callOnce(animEndCall);
    // Redraws the resting state, which also hides the two bars used for the animation.
    SetDisp();
}

// ---- the row
void TitleInfoSuperBossStatusComponent::Setup(const Ref<EventSuperBossEntity>& boss, float offset) {
    superBossEntity = boss;
    // Only kept here; takePlaces adds it when the icon is about to move.
    offsetY = offset;
    gameObject().name(gameObject().name() + std::to_string(boss->id));
    UpdateDisp();
}
void TitleInfoSuperBossStatusComponent::showIcon(const char* prefix) {
    bool isThere = showEventPicture(superBossIconSp, prefix + std::to_string(superBossEntity->iconId));
    // Without a picture the icon can't be tapped.
    boxCollider->isEnabled(isThere);
    auto size = superBossIconSp->size();
    // The box starts at the sprite's origin and reaches right: a width of 100 puts the centre at
    // 50 and covers 0 to 100.
    boxCollider->center({size.x / 2, 0, 0});
    boxCollider->size({size.x, size.y, 0});
}
void TitleInfoSuperBossStatusComponent::UpdateDisp() {
    if (!superBossEntity) return;
    bool isMet = superBossEntity->IsEncounted();
    // A boss not yet met leaves its row inactive.
    gameObject().isActive(isMet);
    if (isMet)
        showIcon(superBossEntity->IsCleard() ? SUPERBOSS_ICON_SPNAME_PREFIX_WIN : SUPERBOSS_ICON_SPNAME_PREFIX_BATTLE);
}
void TitleInfoSuperBossStatusComponent::onClick() {
    // A beaten boss, or a row without a callback, answers a tap with the warning sound alone.
    if (!clickCallBack || !superBossEntity || superBossEntity->IsCleard())
        return SoundManager::playSystemSe(SystemSeKind::WARNING);
    clickCallBack();
}

void TitleInfoSuperBossStatusComponent::takePlaces() {
    auto y = gameObject().localPosition().y;
    // With an offset of -20, a row at y = -40 gets -60. Called again at -60 it stays there, but
    // once moved to -100 it gets -120.
    if (!isPlaced_ || y != inPos.y) inPos = {0, y + offsetY, 0}; // where it stands already it doesn't creep on
    isPlaced_ = true;
    outPos = inPos + FRAME_ANIM_OUT_POS_DELTA;
}
void TitleInfoSuperBossStatusComponent::SetEntryAnim() {
    takePlaces();
    gameObject().localPosition(outPos);
    superBossIconSp->alpha(0);
    // Rows further down come in later: y = -100 adds 0.2 to the delay. The lower bound keeps a
    // high row from getting a negative one.
    callLater("EntryAnim", std::max(ENTRY_ANIM_DELAY - inPos.y / 500, 0.0f));
}
// Needs inPos and outPos from takePlaces; the icon fades in over the same time as the slide.
void TitleInfoSuperBossStatusComponent::FrameIn(Callback end) {
    slide(gameObject(), outPos, inPos, FRAME_ANIM_DURATION, Ease::OutQuad, std::move(end));
    fade(superBossIconSp->gameObject(), 0, 1, FRAME_ANIM_DURATION, Ease::OutQuad);
}
void TitleInfoSuperBossStatusComponent::FrameOut(Callback end) {
    slide(gameObject(), inPos, outPos, FRAME_ANIM_DURATION, Ease::OutSine, std::move(end));
    fade(superBossIconSp->gameObject(), 1, 0, FRAME_ANIM_DURATION, Ease::OutSine);
}
void TitleInfoSuperBossStatusComponent::SetClearAnim() {
    gameObject().isActive(true);
    // Shows the battle icon even if the boss already counts as beaten, so that StartClearAnim has
    // something to change from.
    showIcon(SUPERBOSS_ICON_SPNAME_PREFIX_BATTLE);
}
void TitleInfoSuperBossStatusComponent::StartClearAnim() {
    takePlaces();
    // The icons are exchanged after the fade out, while the sprite is invisible, and the new one
    // then comes in by the same way.
    FrameOut(whileAlive([this] {
        showIcon(SUPERBOSS_ICON_SPNAME_PREFIX_WIN);
        FrameIn();
    }));
}
}
