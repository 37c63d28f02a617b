/*
 * Plays the show after a draw from an event's box and reports whether the player wants to draw
 * again. Show starts play as a single task that loads the effects, lets the guide talk, fills the
 * prize slots, drops them through reveal, presents won costumes and talks once more. Taps and the
 * button only set flags, which say and reveal look at when they are ready: isTapped is cleared
 * before each talk and before the fall, isAgain once a show. Effects are held in two lists, so
 * that a tap can remove the brief ones and leave the others.
 */
#include "game/event/box_gacha_result_effect_component.h"
#include "engine/core/answer.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "game/common/format_text.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/event/event_reward_root_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/reward/gift_show.h"
#include "game/shop/shop_buy_item_list_view_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/common_message_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/uncovered.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/item_icon.h"

namespace game {
REFLECT(BoxGachaResult, giftIds, resultNumbers, rareIndex)
FIELDS(ResultItemComponent, itemIcon, bonusSprite)
FIELDS(BoxGachaResultEffectComponent, messageManager, resultWindow, resourcesPanel, skipCollider, rewardPanel,
       againLabel, multiGachaNumSprite, multiGachaTimeSprite, multiInfoTxtSprite, itemResourceComponent, results)
CALLABLE(BoxGachaResultEffectComponent, OnClickMultiGachaButton)

// ---- a prize
void ResultItemComponent::Set(int32_t eventId, int32_t baseId, int32_t giftId, int32_t no, bool isRare) {
    // The slot is only filled here and stays switched off until Drop. The box row decides the
    // picture: a gift shows its icon, with an amount only above one, so 5 is passed as 5 and 1 as
    // -1. Without a gift the row's reward set is tried, and failing both the icon is cleared, so
    // that a slot used before keeps no old picture.
    gameObject().isActive(false);
    bonusSprite->isActive(isRare);
    auto prize = table<BoxGachaBaseMaster>().getEntityFromId(baseId, no);
    if (auto gift = prize && prize->isGift() ? table<GiftMaster>().getDataById(giftId) : nullptr)
        itemIcon->SetGift(Gift::Type(gift->type), gift->objectId, gift->num > 1 ? gift->num : -1);
    else if (auto set = prize ? prize->getRewardSetData(eventId) : nullptr)
        itemIcon->SetItemImage(ImageItem::Id(set->iconId), set->bgImageId, -1, -1);
    else
        itemIcon->Clear();
}
void ResultItemComponent::Drop(bool isRare) {
    constexpr float FallTime = 0.12f, RareTime = 0.35f;
    auto& o = gameObject();
    o.isActive(true);
    o.localScale(Vec3(isRare ? 2.f : 1.35f));
    ScaleTween::begin(o, isRare ? RareTime : FallTime, Vec3(1)).ease = Ease::OutQuad;
}

// ---- the whole show
void BoxGachaResultEffectComponent::letterDraws(Sprite& number, Sprite& unit, GameObject& word, int32_t draws,
                                                int32_t eventId) {
    using Screen = EventRewardRootComponent;
    // letter has to come first, because the unit is shown only if the word has given way to a
    // picture. The two sprites are then centred as a pair: with middle pivots, a number 40 wide
    // and a unit 60 wide go to -30 and 20 and together cover -50 to 50.
    Screen::letter(number, formatText("img_gachatxt_{0:D2}", draws), word);
    bool hasUnit = !word.isActive() && Screen::setRewardInfoImg(&unit, "img_gachatxt_" + std::to_string(eventId));
    unit.gameObject().isActive(hasUnit);
    SetLocalPositionX(number, hasUnit ? -unit.size().x / 2 : 0);
    SetLocalPositionX(unit, number.size().x / 2);
}
void BoxGachaResultEffectComponent::wake() {
    // A tap can arrive through this collider or through the touch callback that say gives the
    // message; both end in isTapped.
    PointerListener::on(*skipCollider).onClick = [this] { isTapped = true; };
    AndroidBackKeyManager::AddBackKeyTarget(&messageManager->touchPress->gameObject()); // lies over that
}
void BoxGachaResultEffectComponent::Show(Draw draw, std::function<void(bool)> end) {
    gameObject().isActive(true);
    run(play(std::move(draw), std::move(end)), "show");
}
void BoxGachaResultEffectComponent::Quit() {
    // The task may be stopped in the middle of a wait, so its remains are cleared here, the made
    // effects before the assets they came from. end is not called on this way out.
    stop("show");
    clearEffects(true);
    effects.release();
    gameObject().isActive(false);
}
Task BoxGachaResultEffectComponent::play(Draw draw, std::function<void(bool)> end) {
    // say reads these two from the members, so they must be set before the first talk.
    speaker = draw.speaker;
    calm = draw.calm;
    isAgain = false;
    for (auto part : {&resultWindow, &resourcesPanel}) (*part)->isActive(false);
    BusySign busy(ConnectMark::Mode::LOAD);
    co_await answer<Told>([&](auto tell) { effects.loadOrTell({"Effect/BoxGacha"}, tell); });
    busy = {};
    auto& result = *draw.result;
    bool hasRare = result.rareIndex && !result.rareIndex.isEmpty();
    // A shortcut with an empty rareIndex goes straight to the prizes; one rare place is enough to
    // bring the talk back.
    if (!draw.isShortCut || hasRare) co_await say(draw.talk.beforeVoiceId, draw.talk.beforeTalkMessage, false);

    for (size_t i = 0; i < results.size(); ++i) {
        // The lists run side by side, and rareIndex holds places in them counted from 0, not box
        // numbers: a 2 marks the third prize. A draw of three fills slots 0 to 2 and leaves the
        // others hidden.
        bool isThere = i < result.resultNumbers.size() && i < result.giftIds.size();
        results[i].gameObject().isActive(false);
        if (isThere)
            results[i].Set(draw.eventId, draw.baseId, result.giftIds[i], result.resultNumbers[i],
                           std::ranges::count(orEmpty(result.rareIndex), int32_t(i)));
    }
    constexpr float openResultWindowTime = 0.1f;
    // Kept among the staying effects, because a tap during reveal clears the passing ones.
    getEffect("ef_boxitem_start", {200, 70, 0}, true);
    co_await seconds(openResultWindowTime);
    resultWindow->isActive(true);
    co_await reveal(draw.result);
    std::vector<Ref<GiftEntity>> costumes;
    for (int32_t place : orEmpty(result.rareIndex)) {
        // The cast turns a negative place into a huge one, so this test guards both ends of the
        // list.
        if (size_t(place) >= result.giftIds.size()) continue;
        auto gift = table<GiftMaster>().getDataById(result.giftIds[size_t(place)]);
        if (gift && Gift::IsCostumeRelease(gift->type)) costumes.push_back(gift);
    }
    if (!costumes.empty()) co_await showGifts(&*rewardPanel, List(costumes), make<GotCards>());

    resourcesPanel->isActive(draw.next > 0);
    againLabel->text(LocalizationManager::Format("BOX_GACHA_DRAW_AGAIN", draw.next));
    letterDraws(*multiGachaNumSprite, *multiGachaTimeSprite, againLabel->gameObject(), draw.next, draw.eventId);
    multiInfoTxtSprite->gameObject().isActive(EventRewardRootComponent::setRewardInfoImg(
        multiInfoTxtSprite, "img_txt_getpresent_" + std::to_string(draw.eventId)));
    itemResourceComponent->ShowHeld(draw.pays);
    co_await say(draw.talk.afterVoiceId, draw.talk.afterTalkMessage, true);
    // All is put away before end is told. A caller that answers with another Show at once would
    // otherwise have it switched off by these lines.
    clearEffects(true);
    gameObject().isActive(false);
    end(isAgain);
}
// Before the prizes the talk ends with its voice; after them it waits for the player, who looks at what he got.
// Words whose voice can't be heard are there until he has read them.
Task BoxGachaResultEffectComponent::say(std::string voiceId, std::string words, bool isLast) {
    // A voice that reports back within this time counts as not heard. After 0.1 seconds isSaid
    // stays false and the words wait for a tap; after 2 seconds it becomes true and the talk
    // before the prizes ends by itself.
    constexpr double Shortest = 0.3;
    co_await uncovered();
    // Cleared after the wait above, so that a tap made during it doesn't end the talk.
    isTapped = false;
    isSaid = words.empty();
    messageManager->Init();
    if (!words.empty()) {
        auto name = text("SCRIPT_ACTION_CODE_TALK");
        messageManager->SetTouchCallback(whileAlive([this] { isTapped = true; }));
        messageManager->SetMessageBlock((words.starts_with(name) ? "" : name + speaker + "\n") + words + "[k]");
    }
    auto begun = world().clock.time;
    guideVoice->boxGachaPlayVoice(voiceId, whileAlive([=, this] { isSaid |= world().clock.time - begun > Shortest; }));
    co_await until([=, this] { return isTapped || isAgain || (isSaid && !isLast); });
    guideVoice->stopVoice();
    Call(calm);
    messageManager->Quit();
}
Task BoxGachaResultEffectComponent::reveal(Ref<BoxGachaResult> result) {
    constexpr float DropTime = 0.025f, NextTime = 0.07f, RareTime = 0.6f;
    // The tap that ended the talk must not skip the prizes as well. Ten ordinary prizes take 10 x
    // (0.025 + 0.07) = 0.95 seconds, and a rare one takes 0.625 by itself. A tap is noticed at the
    // next prize: ordinary ones then drop without waiting, while a rare one still gets its full
    // entrance.
    isTapped = false;
    for (size_t i = 0; i < std::min(results.size(), result->resultNumbers.size()); ++i) {
        bool isRare = std::ranges::count(orEmpty(result->rareIndex), int32_t(i));
        auto& prize = results[i];
        auto place = gameObject().toLocal(prize.gameObject().position());
        if (isTapped && !isRare) {
            clearEffects(false);
            prize.Drop(false);
            continue;
        }
        getEffect("ef_boxitem_fall", place);
        co_await seconds(DropTime);
        getEffect(isRare ? "ef_boxitem_drop_rare" : "ef_boxitem_drop", place, isRare);
        SoundManager::playSystemSe(isRare ? SystemSeKind::GET_ITEM : SystemSeKind::DECIDE);
        prize.Drop(isRare);
        co_await seconds(isRare ? RareTime : NextTime);
    }
}
void BoxGachaResultEffectComponent::getEffect(const char* name, Vec3 place, bool isStaying) {
    auto& held = effects.entry();
    // If the bundle or the named effect isn't there, nothing is made and the show goes on without
    // it.
    auto made = createObject(held ? held->GetObject<GameObject>(name) : nullptr, &gameObject());
    if (!made) return;
    made->localPosition(place);
    (isStaying ? staying : passing).emplace_back(made);
}
void BoxGachaResultEffectComponent::clearEffects(bool all) {
    for (auto& effect : std::exchange(passing, {})) destroy(effect);
    if (!all) return;
    for (auto& effect : std::exchange(staying, {})) destroy(effect);
}
void BoxGachaResultEffectComponent::OnClickMultiGachaButton() {
    // Only the flag is set: the last talk sees it and ends, and play hands it to end.
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    isAgain = true;
}
}
