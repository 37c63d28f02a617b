#include "game/event/box_gacha_result_effect_component.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/particles.h"
#include "engine/view/pointer.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/box_gacha.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/reward/gift_show.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/item_icon.h"

namespace game {
REFLECT(BoxGachaResult, giftIds, resultNumbers, rareIndex)
FIELDS(ResultItemComponent, itemIcon, bonusSprite, sparks)
FIELDS(BoxGachaResultEffectComponent, talkWindow, resultWindow, resourcesPanel, skipArea, rewardPanel, speakerLabel,
       wordsLabel, againLabel, results)
CALLABLE(BoxGachaResultEffectComponent, OnClickMultiGachaButton)

// ---- a prize
void ResultItemComponent::Set(int32_t eventId, int32_t baseId, int32_t giftId, int32_t no, bool isRare) {
    gameObject().isActive(false);
    bonusSprite->isActive(isRare);
    auto prize = table<BoxGachaBaseMaster>().getEntityFromId(baseId, no);
    if (auto gift = table<GiftMaster>().getDataById(giftId))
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
    if (isRare) sparks->play();
}

// ---- the whole show
void BoxGachaResultEffectComponent::wake() {
    PointerListener::on(*skipArea).onClick = [this] { isTapped = true; };
}
void BoxGachaResultEffectComponent::Show(Draw draw, std::function<void(bool)> end) {
    gameObject().isActive(true);
    run(play(std::move(draw), std::move(end)), "show");
}
void BoxGachaResultEffectComponent::Quit() {
    stop("show");
    gameObject().isActive(false);
}
Task BoxGachaResultEffectComponent::play(Draw draw, std::function<void(bool)> end) {
    speaker = draw.speaker;
    isAgain = false;
    for (auto part : {&talkWindow, &resultWindow, &resourcesPanel}) (*part)->isActive(false);
    auto& result = *draw.result;
    bool hasRare = result.rareIndex && !result.rareIndex.isEmpty();
    if (!draw.isShortCut || hasRare) co_await say(draw.talk.beforeVoiceId, draw.talk.beforeTalkMessage, false);

    for (size_t i = 0; i < results.size(); ++i) {
        bool isThere = i < result.resultNumbers.size() && i < result.giftIds.size();
        results[i].gameObject().isActive(false);
        if (isThere)
            results[i].Set(draw.eventId, draw.baseId, result.giftIds[i], result.resultNumbers[i],
                           std::ranges::count(orEmpty(result.rareIndex), int32_t(i)));
    }
    resultWindow->isActive(true);
    co_await reveal(draw.result);
    std::vector<Ref<GiftEntity>> costumes;
    for (int32_t place : orEmpty(result.rareIndex)) {
        auto gift = table<GiftMaster>().getDataById(result.giftIds[size_t(place)]);
        if (gift && Gift::IsCostumeRelease(gift->type)) costumes.push_back(gift);
    }
    if (!costumes.empty()) co_await showGifts(&*rewardPanel, List(costumes), make<GotCards>());

    resourcesPanel->isActive(draw.next > 0);
    againLabel->text(LocalizationManager::Format("BOX_GACHA_DRAW_AGAIN", draw.next));
    co_await say(draw.talk.afterVoiceId, draw.talk.afterTalkMessage, true);
    gameObject().isActive(false);
    end(isAgain);
}
// Before the prizes the talk ends with its voice; after them it waits for the player, who looks at what he got.
Task BoxGachaResultEffectComponent::say(std::string voiceId, std::string words, bool isLast) {
    isTapped = isSaid = false;
    speakerLabel->text(speaker);
    wordsLabel->text(words);
    talkWindow->isActive(!words.empty());
    guideVoice->boxGachaPlayVoice(voiceId, whileAlive([this] { isSaid = true; }));
    co_await until([=, this] { return isTapped || isAgain || (isSaid && !isLast); });
    guideVoice->stopVoice();
    talkWindow->isActive(false);
}
Task BoxGachaResultEffectComponent::reveal(Ref<BoxGachaResult> result) {
    constexpr float NextTime = 0.1f, RareTime = 0.6f;
    isTapped = false;
    for (size_t i = 0; i < std::min(results.size(), result->resultNumbers.size()); ++i) {
        bool isRare = std::ranges::count(orEmpty(result->rareIndex), int32_t(i));
        results[i].Drop(isRare);
        if (isTapped && !isRare) continue;
        SoundManager::playSystemSe(isRare ? SystemSeKind::GET_ITEM : SystemSeKind::DECIDE);
        co_await seconds(isRare ? RareTime : NextTime);
    }
}
void BoxGachaResultEffectComponent::OnClickMultiGachaButton() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE2);
    isAgain = true;
}
}
