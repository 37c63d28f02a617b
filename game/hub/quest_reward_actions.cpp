/*
 * Plays the screens that present a quest's rewards: items, costumes, a war's grade, board game
 * tokens and the box they come from. The base class drives them all: prepare() finds the clip and
 * hides the object, begin() shows it behind the fade, and update() moves it on from clip to touch.
 * An item may slide its label in between. A touch leads to finish(), which fades out and hands
 * control back through the callback given to Play. prepare() has to run before begin(), since
 * begin() plays the clip it found.
 */
#include "game/hub/quest_reward_actions.h"
#include "engine/core/log.h"
#include "engine/core/tell_each.h"
#include "engine/scene/clip_player.h"
#include "engine/view/atlas.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/common/helpers/show_part.h"
#include "game/common/manager_config.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/ui/easing_object.h"
#include "game/common/ui/screen_touch_information_component.h"
#include "game/common/ui/touch.h"
#include "game/effect/common_effect_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/item_icon.h"
#include <algorithm>

namespace game {
FIELDS(QuestRewardAction, particlePrefab)
FIELDS(QuestRewardItemAction, mItemSp, mItemLabel, mAppearEffObj, mLabelAnimate, mTreasureEffectOff, mGetSEonProgram,
       mTreasureAnimStartTime)
FIELDS(QuestRewardCostumeAction, mItemSp, mItemLabel, mAppearEffObj)
FIELDS(QuestRewardOrderGradeAction, mItemLabel, mAppearEffObj)
FIELDS(QuestRewardTokenAction, tokenSprite, tokenName)
FIELDS(QuestRewardBoxAction, normalAtlas, silverAtlas, goldAtlas, baseSprite, lockSprite, openSprite)

void QuestRewardAction::wake() {
    if (readsTouches()) CTouch::init();
    // A second wake must not add another particle object under this one.
    if (!particlePrefab || particleObj) return;
    particleObj = createObject(particlePrefab, &gameObject());
    if (auto widget = particleObj->getBelow<Widget>()) widget->depth(0);
}
void QuestRewardAction::prepare() {
    player_ = gameObject().getBelow<ClipPlayer>();
    if (auto effect = get<CommonEffectComponent>()) effect->SetEndlessEnable(true);
    gameObject().isActive(false);
    // The label stays hidden until slideLabel() brings it in.
    if (label()) label()->gameObject().isActive(false);
    // The touch hint is made once and kept, so a repeated prepare() only hides it again.
    if (!mScreenTouchInfo) {
        auto ui = CommonUI::Instance();
        auto made = ui ? ui->CreateScreeenTouchInfo(&gameObject()) : nullptr;
        mScreenTouchInfo = made ? made->getBelow<ScreenTouchInformationComponent>() : nullptr;
    }
    if (mScreenTouchInfo) mScreenTouchInfo->gameObject().isActive(false);
}

void QuestRewardAction::begin(Callback endAct, float fadeInTime, bool isPlayingAtOnce) {
    mEndAct = std::move(endAct);
    gameObject().isActive(true);
    // Playing at speed 0 holds the clip at its start while the mask clears; startClip() rewinds it
    // and sets the speed back to 1.
    if (player_ && player_->play()) player_->current()->speed = 0; // stands until the screen is clear
    auto play = whileAlive([this] { setState(STATE::PLAY); });
    if (isPlayingAtOnce) play();
    // A time of 0 or less means the default fade, which is what the box asks for by passing 0.
    auto time = fadeInTime > 0 ? fadeInTime : MeridelSceneManager::DEFAULT_FADE_TIME;
    auto ui = CommonUI::Instance();
    if (ui)
        ui->maskFadein(time, isPlayingAtOnce ? Callback() : play);
    else if (!isPlayingAtOnce)
        play();
}
void QuestRewardAction::startClip() {
    // Without a clip the state is PLAY all the same, and update() ends it as soon as no fade is
    // busy, so the flow doesn't get stuck.
    if (!player_ || !player_->play()) return;
    player_->current()->time = 0;
    player_->current()->speed = 1;
}

void QuestRewardAction::setState(STATE state) {
    // Set before the work below, because slideLabel() can call setState(TOUCH_WAIT) itself and
    // that later state must win.
    state_ = state;
    switch (state) {
    case STATE::PLAY: return startClip();
    case STATE::ITEM_LABEL: return slideLabel();
    case STATE::TOUCH_WAIT:
        if (mScreenTouchInfo) mScreenTouchInfo->gameObject().isActive(true);
        break;
    case STATE::NONE: break;
    }
}
void QuestRewardAction::update() {
    if (readsTouches()) CTouch::process();
    auto ui = CommonUI::Instance();
    // A clip shorter than the fade isn't taken as ended until the mask is done, so a touch can't
    // close the screen while it is still covered.
    if (state_ == STATE::PLAY && !(player_ && player_->isPlaying()) && !(ui && ui->maskFadeIsBusy())) clipEnded();
    // The state is read again here, so a clip that has just ended can accept a touch in the same
    // update.
    if (state_ == STATE::TOUCH_WAIT && CTouch::isTouchPush()) {
        touched();
        if (mScreenTouchInfo) mScreenTouchInfo->gameObject().isActive(false);
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        finish(false, MeridelSceneManager::DEFAULT_FADE_TIME);
    }
}

void QuestRewardAction::slideLabel() {
    if (hasLabelSound()) SoundManager::playSystemSe(SystemSeKind::GET_ITEM);
    // Nothing to slide, so go straight on to waiting for a touch.
    if (!label()) return setState(STATE::TOUCH_WAIT);
    auto& object = label()->gameObject();
    object.isActive(true);
    // The label's laid-out place is the goal. It starts at the same y and z but with x at the
    // screen width, so a label at (0, -120) comes in from (WIDTH, -120).
    auto to = object.localPosition();
    auto& mover = object.ensure<MoveObject>();
    auto follow = [&object, &mover] { object.localPosition(mover.Now()); };
    mover.Play({float(ManagerConfig::WIDTH), to.y, to.z}, to, MV_TIME, follow, whileAlive([this, to] {
                   // Puts the label exactly on its goal before touches count; while it slides, the
                   // state is ITEM_LABEL and update() ignores them.
                   label()->gameObject().localPosition(to);
                   setState(STATE::TOUCH_WAIT);
               }),
               0, Easing::TYPE::EXPONENTIAL_OUT);
}
void QuestRewardAction::finish(bool isWhite, float time) {
    // Leaves TOUCH_WAIT first, so another push during the fade-out can't finish twice.
    setState(STATE::NONE);
    // Taken out of the member, so that it runs once and a new begin() can store its own callback.
    auto end = std::exchange(mEndAct, {});
    if (auto ui = CommonUI::Instance())
        ui->maskFadeout(isWhite ? MaskFade::Kind::WHITE : MaskFade::Kind::BLACK, time, end);
    else
        Call(end);
}

// ---- an item
void QuestRewardItemAction::Setup(const Ref<QuestRewardInfo>& reward) {
    prepare();
    mItemSp->SetGift(Gift::Type(reward->type), reward->objectId, reward->num);
    // Defaults for a reward whose row isn't found: an empty name and the unit "x".
    std::string name, unit = "x";
    if (Gift::Type::ITEM == reward->type) {
        if (auto item = table<ItemMaster>().getEntityFromId(reward->objectId)) {
            name = item->name;
            unit = ItemType::GetCountableString(ItemType::Type(item->type));
        }
    } else if (Gift::Type::FRIENDSHIP == reward->type || Gift::Type::USER_EXP == reward->type) {
        // These two have no row to name them, so the name comes from the texts and the amount is
        // an increase: 50 points are formatted with "+" and 50.
        name = text(Gift::Type::FRIENDSHIP == reward->type ? "FRIENDSHIP_NAME" : "USER_EXP_NAME");
        unit = "+";
    } else if (auto equip = table<EquipMaster>().getEntityFromId(reward->objectId)) {
        name = equip->name;
    }
    mItemLabel->text(LocalizationManager::Format("QUEST_CLEAR_REWARD_GET", name, unit, reward->num));
    // Stays on until touched() turns it off, when the player leaves this screen.
    AndroidBackKeyManager::ToastEnabled = true;
}
void QuestRewardItemAction::Play(bool isFromTreasureBox, Callback endAct, float fadeInTime) {
    // Must be set before begin(): from a box the clip starts within that call, and startClip()
    // reads this flag.
    mIsFromTreasureBox = isFromTreasureBox;
    begin(std::move(endAct), fadeInTime, isFromTreasureBox);
}
void QuestRewardItemAction::startClip() {
    QuestRewardAction::startClip();
    // Comes after the base has rewound the clip to 0, which would otherwise undo the jump.
    if (mIsFromTreasureBox && player() && player()->current()) player()->current()->part(mTreasureAnimStartTime);
    // The effect is left out only when the item comes from a box and mTreasureEffectOff is set.
    show(mAppearEffObj, !mIsFromTreasureBox || !mTreasureEffectOff);
}
void QuestRewardItemAction::clipEnded() {
    // On this path slideLabel() takes care of the sound, so the one below is only for a label that
    // doesn't slide.
    if (mLabelAnimate) return setState(STATE::ITEM_LABEL);
    if (mGetSEonProgram) SoundManager::playSystemSe(SystemSeKind::GET_ITEM);
    setState(STATE::TOUCH_WAIT);
}
void QuestRewardItemAction::touched() { AndroidBackKeyManager::ToastEnabled = false; }

// ---- a costume
void QuestRewardCostumeAction::Setup(int32_t imageId, const std::string& itemName) {
    prepare();
    mItemSp->SetItemImage(ImageItem::Id(imageId));
    mItemLabel->text(LocalizationManager::Format("QUEST_CLEAR_COSTUME_GET", itemName));
}
void QuestRewardCostumeAction::Play(Callback endAct, float fadeInTime) { begin(std::move(endAct), fadeInTime); }
void QuestRewardCostumeAction::startClip() {
    QuestRewardAction::startClip();
    show(mAppearEffObj, true);
}

// ---- a cleared war's grade
void QuestRewardOrderGradeAction::Play(Callback endAct, float fadeInTime) { begin(std::move(endAct), fadeInTime); }
void QuestRewardOrderGradeAction::startClip() {
    QuestRewardAction::startClip();
    show(mAppearEffObj, false);
}

// ---- tokens of a board game
int32_t QuestRewardTokenAction::imageOf(int32_t objectId) {
    constexpr int32_t LastBeforeTheGap = 26;
    auto index = objectId - TOKEN_EVENT_ID;
    // Image numbers skip one after index 26: index 26 gives TOKEN_IMAGE_ID + 26, but 27 gives
    // TOKEN_IMAGE_ID + 28.
    return TOKEN_IMAGE_ID + index + (index > LastBeforeTheGap ? 1 : 0);
}
void QuestRewardTokenAction::Init() {
    auto hide = [](Widget& widget) {
        // Hides the parent, so the whole slot goes and not just its sprite or name.
        if (auto slot = widget.gameObject().parent()) slot->isActive(false);
    };
    for (size_t i = 0; i < tokenSprite.size(); ++i) hide(tokenSprite[i]);
    for (size_t i = 0; i < tokenName.size(); ++i) hide(tokenName[i]);
    // Setup() doesn't call this for tokens, so Init() has to come before Play().
    prepare();
}
// Answers at once if the asset is there, and otherwise queues the callback. Two calls before the
// answer cause one load, and both callbacks are told when it ends.
void QuestRewardTokenAction::LoadEventUI(Callback callback) {
    if (eventUIAssetData && !eventUIAssetData->IsEmpty()) return Call(callback);
    // Queued before loading starts, so an answer given within the call still reaches it.
    loadCallbacks_.push_back(std::move(callback));
    if (std::exchange(isEventUILoad, true)) return;
    bool isLoading = AssetManager::loadAssetStorage(
        EVENT_UI_ASSET_NAME, whileAlive([this](const Ref<AssetData>& asset) { LoadEventUIEnd(asset); }));
    // No load was started, so end it here with no asset; the waiting callbacks are told on failure
    // too, and a later call may try again.
    if (!isLoading) LoadEventUIEnd(nullptr);
}
void QuestRewardTokenAction::LoadEventUIEnd(const Ref<AssetData>& asset) {
    // Only the first answer to a load counts; one that comes after ReleaseEventUI() finds the flag
    // cleared and is ignored.
    if (!std::exchange(isEventUILoad, false)) return;
    eventUIAssetData = asset;
    eventUIDownloadAtlas = asset ? asset->GetObject<Atlas>(EVENT_UI_ATLAS_NAME) : nullptr;
    // The list is emptied before the calls, so a callback that asks again joins a new queue and
    // not the one being walked.
    tellEach(std::exchange(loadCallbacks_, {}));
}
void QuestRewardTokenAction::ReleaseEventUI() {
    // A load still under way is released by name, as there is no asset to hand back yet; a
    // finished one is released through its data.
    if (std::exchange(isEventUILoad, false))
        AssetManager::releaseAssetStorage(EVENT_UI_ASSET_NAME);
    else if (eventUIAssetData)
        AssetManager::releaseAsset(eventUIAssetData);
    eventUIAssetData = nullptr;
    eventUIDownloadAtlas = nullptr;
}
bool QuestRewardTokenAction::SetEventUI(Sprite& sprite, const std::string& name) const {
    bool isThere = !name.empty() && eventUIDownloadAtlas && eventUIDownloadAtlas->has(name);
    if (isThere) sprite.atlas(eventUIDownloadAtlas);
    sprite.spriteName(isThere ? name : "");
    // False only when the atlas is loaded and lacks the named picture. An empty name or a missing
    // atlas gives true, so true doesn't prove that a picture was set.
    return isThere || name.empty() || !eventUIDownloadAtlas;
}
void QuestRewardTokenAction::Setup(const List<Ref<QuestRewardInfo>>& rewards) {
    // Sorts a copy, so the caller's list keeps its order; a null list counts as empty.
    auto sorted = orEmpty(rewards).copy().items();
    std::ranges::stable_sort(sorted, {}, [](auto& reward) { return reward->objectId; });
    for (size_t i = 0; i < sorted.size(); ++i) {
        if (Gift::Type::EVENT_BOARD_GAME_TOKEN != sorted[i]->type) continue;
        // Needs the atlas from LoadEventUI() to show a picture. Sprites and names are checked
        // against their own sizes, and rewards beyond them are passed over.
        if (i < tokenSprite.size()) SetEventUI(tokenSprite[i], std::to_string(imageOf(sorted[i]->objectId)));
        // The label shows the plain index, without the gap in the image numbers: the token
        // labelled 27 uses the picture numbered 28 places on.
        if (i < tokenName.size()) tokenName[i].text(std::to_string(sorted[i]->objectId - TOKEN_EVENT_ID));
    }
}
void QuestRewardTokenAction::Play(Callback endAct, float fadeInTime) { begin(std::move(endAct), fadeInTime); }

// ---- the box that they come out of
void QuestRewardBoxAction::Setup(BOX_TYPE boxType, bool overwrite) {
    prepare();
    // With overwrite set, the sprites keep the look they already have.
    if (overwrite) return;
    auto [atlas, kind] = boxType == BOX_TYPE::GOLD     ? std::pair(goldAtlas, "g")
                         : boxType == BOX_TYPE::SILVER ? std::pair(silverAtlas, "s")
                                                       : std::pair(normalAtlas, "n");
    auto put = [&](const Ptr<Sprite>& sprite, const char* part) {
        // A box may lack one of the three sprites; the others are still dressed.
        if (!sprite) return;
        sprite->atlas(atlas);
        // Builds names such as "box_g_base" for gold or "box_s_lock" for silver. Each atlas must
        // hold the base, lock and open pictures under its own letter.
        sprite->spriteName(std::string("box_") + kind + "_" + part);
    };
    put(baseSprite, "base");
    put(lockSprite, "lock");
    put(openSprite, "open");
}
void QuestRewardBoxAction::Play(Callback endAct) { begin(std::move(endAct), 0); }
}
