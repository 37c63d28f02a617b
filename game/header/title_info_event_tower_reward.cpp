/*
 * Presents the reward of a tower's floor as a chain of steps, each started when the one before has
 * ended. Open takes the reward from TerminalPramsManager, fills the labels and loads the
 * background; then come the figure, the voices and begin, which fades the screen in and starts the
 * clip. From there update leads on by state_: it waits for the clip to end, then for a tap. The
 * tap fades out and leads to Close, which plays the reward actions before the callback given to
 * Open. The steps after Open read eventTowerReward, so it has to be set first.
 */
#include "game/header/title_info_event_tower_reward.h"
#include "engine/view/font.h"
#include "game/common/ui/touch.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tower.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/reward/servant_reward_action.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/reward_voice.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(TitleInfoEventTowerReward, bgSprite, itemIcon, nameSprite, floorLabel, rewardLabel, standFigure, imageFrame,
       voiceStartTime)

void TitleInfoEventTowerReward::Open(Callback callback, const Ref<AssetData>& letters) {
    eventTowerReward = TerminalPramsManager::eventTowerReward;
    resultEventTowerRewardInfo = TerminalPramsManager::resultEventTowerRewardInfo;
    if (!eventTowerReward || eventTowerReward->eventId <= 0) return Call(callback);
    if (!screenTouchInfo) screenTouchInfo = CommonUI::Instance()->CreateScreeenTouchInfo(&gameObject());
    if (screenTouchInfo) screenTouchInfo->isActive(false);
    gameObject().isActive(true);
    // Hidden while it loads; begin shows it if the reward has a servant.
    standFigure->gameObject().isActive(false);
    endCallback = std::move(callback);
    // NONE keeps update idle during loading. With PLAY it would find no clip running and go
    // straight to waiting for a tap.
    state_ = STATE::NONE;

    auto& reward = *eventTowerReward;
    auto font = letters ? letters->GetObject<Font>("floor_" + std::to_string(reward.towerId)) : nullptr;
    // Without letters for this tower the title face is used.
    floorLabel->face(font ? font->face() : FontFace::Title);
    floorLabel->text(std::to_string(reward.floor));
    if (table<EventTowerMaster>().isEntityExistsFromId(reward.eventId, reward.towerId)) {
        nameSprite->spriteName(formatText(SPRITE_NAME_TOWER, reward.eventId, reward.towerId));
        nameSprite->makePixelPerfect();
    }
    showGifts();
    auto next = whileAlive([this] { loadFigure(); });
    // When SetAssetImage returns false, the next step is run here, so the chain goes on without
    // the picture.
    if (!bgSprite->SetAssetImage(formatText(SPRITE_NAME_BG, reward.bgId), next)) next();
}

std::string TitleInfoEventTowerReward::clipName() const {
    auto detail = eventDetailOf(eventTowerReward->eventId);
    auto own = detail ? detail->GetFloorRewardTemplateName() : std::nullopt;
    auto number = eventTowerReward->effectId;
    // Only with the common template: floor 100 of tower 2 plays "bit_floor_reward_3", whatever its
    // effectId says.
    if (!own && eventTowerReward->towerId == 2 && eventTowerReward->floor == 100) number = 3;
    return own.value_or(CLIP_NAME_TOWER_REWARD) + "_" + std::to_string(number);
}

void TitleInfoEventTowerReward::showGifts() {
    auto gifts = table<GiftMaster>().GetGiftListById(eventTowerReward->giftId);
    // With no gifts, label, icon and frame are left as they are.
    if (!gifts || gifts.isEmpty()) return;
    std::string lines;
    for (auto& gift : gifts) {
        std::string name, count;
        gift->GetInfo(name, count);
        if (!lines.empty()) lines += "\n";
        // Each gift gets a line of its own, while the icon and the frame below follow the first
        // gift alone.
        lines += count.empty() ? LocalizationManager::Format("EVENT_TOWER_REWARD_GET_2", name)
                               : LocalizationManager::Format("EVENT_TOWER_REWARD_GET", name, count);
    }
    rewardLabel->text(lines);
    itemIcon->SetGift(Gift::Type(gifts[0]->type), gifts[0]->objectId, gifts[0]->num);
    if (imageFrame) imageFrame->isActive(gifts[0]->type == int32_t(Gift::Type::SERVANT));
}

void TitleInfoEventTowerReward::loadFigure() {
    auto& reward = *eventTowerReward;
    auto ready = whileAlive([this] {
        auto& who = *eventTowerReward;
        gameObject().ensure<RewardVoice>().Load(who.svtId, who.limitCount, who.voiceIds,
                                                SvtVoiceType::Type::EVENT_TOWER_REWARD,
                                                whileAlive([this] { begin(); }));
    });
    // Without a servant the figure is skipped, but the chain still passes through the voice
    // loading to reach begin.
    if (reward.svtId <= 0) return ready();
    standFigure->SetCharacter(reward.svtId, reward.limitCount, 1, UIStandFigureR::OffsetKind::NORMAL,
                              Face::Type::NORMAL, ready);
}

void TitleInfoEventTowerReward::begin() {
    CommonUI::Instance()->maskFadein(MeridelSceneManager::DEFAULT_FADE_TIME);
    auto bgmId = eventTowerReward->bgmId;
    auto music = bgmId > 0 ? table<BgmMaster>().getEntityFromId(bgmId) : nullptr;
    if (music) SoundManager::playBgm(music->fileName);
    playClip(&gameObject(), clipName());
    standFigure->gameObject().isActive(eventTowerReward->svtId > 0);
    auto& voice = *get<RewardVoice>();
    // Set before Begin, so that the first line can already change the face.
    voice.onLine = [this](const ServantVoiceData& line) { standFigure->SetFace(Face::Type(line.face)); };
    voice.Begin(voiceStartTime, {});
    state_ = STATE::PLAY;
}

void TitleInfoEventTowerReward::update() {
    if (state_ == STATE::PLAY && !isClipPlaying(&gameObject())) {
        if (screenTouchInfo) screenTouchInfo->isActive(true);
        // The tap is looked for from the next update on, not in the one that ends the clip.
        state_ = STATE::TOUCH_WAIT;
    } else if (state_ == STATE::TOUCH_WAIT) {
        CTouch::process();
        if (CTouch::isTouchPush()) OnTouchDisp();
    }
}

void TitleInfoEventTowerReward::OnTouchDisp() {
    if (screenTouchInfo) screenTouchInfo->isActive(false);
    // Reset before the fade, so a second tap during it can't start another one.
    state_ = STATE::NONE;
    CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME,
                                      whileAlive([this] { Close(); }));
}

void TitleInfoEventTowerReward::Close() {
    state_ = STATE::NONE;
    if (auto voice = get<RewardVoice>()) voice->Stop();
    gameObject().isActive(false);
    // The callback waits for the reward actions. These are given the parent, since this object is
    // inactive by now.
    StartRewardAction(whileAlive([this] { callOnce(endCallback); }));
}

void TitleInfoEventTowerReward::StartRewardAction(Callback callback) {
    using Show = ServantRewardAction;
    if (resultEventTowerRewardInfo)
        Show::playAll(gameObject().parent(), resultEventTowerRewardInfo, Show::FADE_IN | Show::FADE_OUT, callback);
    else
        Call(callback);
}
}
