/*
 * Shows the event's daily points as a sequence that one tap ends. Open fills the labels and loads
 * the voice; once that has loaded, begin lifts the mask and starts music, clip and voice, and the
 * voice's callback turns on the touch hint. From then on update looks for a tap, which leads
 * through a white fade to Close and the caller's callback. state_ ties these steps together:
 * touches are read in TOUCH_WAIT and in no other state.
 */
#include "game/header/title_info_event_daily_point.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/ui/touch.h"
#include "game/header/event_help.h"
#include "game/hub/event_daily_point.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/reward_voice.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(TitleInfoEventDailyPoint, itemIcon, pointRoot, pointLabel, satisfyLabel, pointLabelRight, pointLabelLeft,
       voiceStartTime)

void TitleInfoEventDailyPoint::Open(Callback callback) {
    auto reward = TerminalPramsManager::eventDailyPoint;
    if (!reward || !reward->eventPointBehavior || reward->eventPointBehavior.isEmpty()) return Call(callback);
    auto behavior = reward->eventPointBehavior[0];
    if (!screenTouchInfo) screenTouchInfo = CommonUI::Instance()->CreateScreeenTouchInfo(&gameObject());
    // The hint may be left over from an earlier opening, so it is hidden until begin's callback
    // allows the tap.
    if (screenTouchInfo) screenTouchInfo->isActive(false);
    gameObject().isActive(true);
    endCallback = std::move(callback);
    state_ = STATE::NONE;

    itemIcon->SetItem(TerminalPramsManager::EventDailyPointItem, -1);
    for (auto label : {satisfyLabel.get(), pointLabel.get()})
        label->text(LocalizationManager::GetNumberFormat(reward->eventDailyPoint));
    center();
    gameObject().ensure<RewardVoice>().Load(
        behavior->svtId, behavior->limitCount, behavior->voiceIds, SvtVoiceType::Type::EVENT_DAILY_POINT,
        whileAlive([this, behavior] { begin(behavior->effectId, behavior->bgmId); }));
}

void TitleInfoEventDailyPoint::center() {
    auto &right = pointLabelRight->gameObject(), &left = pointLabelLeft->gameObject();
    // The designed positions are kept from the first call. Without them a second Open would add
    // the printed width to an already shifted label.
    if (!initialX_) initialX_ = Vec2(right.localPosition().x, pointRoot->localPosition().x);
    SetLocalPositionX(right, initialX_->x + pointLabel->printedSize().x);
    // The left part is measured as reaching leftwards from its position, by its scaled width.
    float from = left.localPosition().x - left.localScale().x * pointLabelLeft->size().x;
    float to = right.localPosition().x + pointLabelRight->printedSize().x;
    // If the parts reach from -50 to 150, their middle is 50, so the root moves 50 to the left of
    // its first place.
    SetLocalPositionX(*pointRoot, initialX_->y - (from + to) / 2);
}

void TitleInfoEventDailyPoint::begin(int32_t effectId, int32_t bgmId) {
    CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    auto music = bgmId > 0 ? table<BgmMaster>().getEntityFromId(bgmId) : nullptr;
    if (music) SoundManager::playBgm(music->fileName);
    playClip(&gameObject(), "bit_dedicate_reward_" + std::to_string(effectId));
    state_ = STATE::PLAY;
    get<RewardVoice>()->Begin(voiceStartTime, whileAlive([this] {
                                  if (screenTouchInfo) screenTouchInfo->isActive(true);
                                  state_ = STATE::TOUCH_WAIT;
                              }));
}

void TitleInfoEventDailyPoint::update() {
    if (state_ != STATE::TOUCH_WAIT) return;
    CTouch::process();
    if (CTouch::isTouchPush()) OnTouchDisp();
}

void TitleInfoEventDailyPoint::OnTouchDisp() {
    if (screenTouchInfo) screenTouchInfo->isActive(false);
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Leaving TOUCH_WAIT before the fade keeps a second tap from starting another fade and another
    // Close.
    state_ = STATE::NONE;
    CommonUI::Instance()->maskFadeout(MaskFade::Kind::WHITE, MeridelSceneManager::DEFAULT_FADE_TIME,
                                      whileAlive([this] { Close(); }));
}

void TitleInfoEventDailyPoint::Close() {
    state_ = STATE::NONE;
    if (auto voice = get<RewardVoice>()) voice->Stop();
    gameObject().isActive(false);
    callOnce(endCallback);
}
}
