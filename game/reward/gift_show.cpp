/*
 * Plays the shows for gifts strictly one after the other, each awaited through its callback before
 * the next begins. showGifts() asks GotCards for the card behind a gift and chooses the show by
 * card, gift type and source, while showCards() plays the whole list of cards. Both hold a
 * Curtain: a show that wants the dark screen awaits fall() first, and the destructor undoes it
 * when the coroutine ends.
 */
#include "game/reward/gift_show.h"
#include "engine/core/answer.h"
#include "game/assets/asset_manager.h"
#include "game/common/format_text.h"
#include "game/hub/quest_clear_chain.h"
#include "game/hub/quest_reward_actions.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/reward/servant_reward_action.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/ask_player.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"

namespace game {
static constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;

namespace {
class Curtain { // falls before the first show and rises after the last
public:
    explicit Curtain(Ptr<GameObject> panel) : panel(panel) {}
    // A copy would raise the mask and bring back the music a second time.
    Curtain(const Curtain&) = delete;
    // Doing this in the destructor covers an exception or an abandoned coroutine as well as the
    // normal end.
    ~Curtain() {
        if (panel) panel->isActive(false);
        // If no show wanted the dark, neither the mask nor the music was touched.
        if (!isDown) return;
        if (!SoundManager::isPlayBgm(music)) SoundManager::playBgm(music); // it made way for a newcomer
        if (auto ui = CommonUI::Instance()) ui->maskFadein(FadeTime);
    }
    Task fall() {
        panel->isActive(true);
        // Only the first call fades and notes the music; later ones return at once, so the name
        // kept is that from before the first show. The flag is set before the wait, so a fade cut
        // short is still undone.
        if (std::exchange(isDown, true)) co_return;
        music = SoundManager::getBgmName();
        co_await answer<Told>(
            [](auto tell) { CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
    }
    const Ptr<GameObject> panel;

private:
    bool isDown = false;
    std::string music = BgmManager::GetMainBgmName();
};
}

static Task showCard(Ptr<GameObject> parent, Ref<QuestRewardInfo> card) {
    using Show = ServantRewardAction;
    // The fades are always on; the event flag is added only for a card that asks for the get
    // effect.
    int32_t flags = Show::FADE_IN | Show::FADE_OUT | (card->isDoGetEff() ? Show::EVENT_SVT_GET : Show::NONE);
    co_await answer<Told>(
        [&](auto tell) { Show::playAll(parent, List<Ref<QuestRewardInfo>>(std::vector{card}), flags, tell); });
}
// Guests of some events come later: only their words are heard now.
static Ref<EventServantEntity> visitOf(int64_t userSvtId) {
    // Null if the player doesn't own the row, if it has no event servant, or if that is of another
    // type than COND_JOIN.
    auto owned = table<UserServantMaster>().getEntityFromId(userSvtId);
    auto visit = owned ? owned->getEventServant(true) : nullptr;
    return visit && EventServantEntity::TYPE::COND_JOIN == visit->type ? visit : nullptr;
}
static bool isJoiningLater(const QuestRewardInfo& card) {
    return Gift::IsEventSvtJoin(card.type) && visitOf(card.userSvtId);
}
static Task tellJoining(int64_t userSvtId) {
    // Call this only after isJoiningLater() said yes: neither the owned row nor the visit is
    // checked here.
    auto visit = visitOf(userSvtId);
    bool isJoining = table<UserServantMaster>().getEntityFromId(userSvtId)->IsCondJoin();
    co_await tellPlayer(text(isJoining ? "SUMMON_EVENT_SERVANT_TITLE_JOIN" : "SUMMON_EVENT_SERVANT_TITLE_GET"),
                        isJoining ? visit->joinMessage : visit->getMessage);
}
static Ref<QuestRewardInfo> rewardOf(const GiftEntity& gift) {
    auto reward = make<QuestRewardInfo>();
    reward->type = gift.type;
    reward->objectId = gift.objectId;
    reward->num = gift.num;
    return reward;
}
static Task showItem(Ptr<GameObject> parent, Ref<GiftEntity> gift) {
    constexpr int32_t UsualEffect = 3;
    auto reward = rewardOf(*gift);
    auto item = table<ItemMaster>().getEntityFromId(gift->objectId);
    // An unknown item and an item whose script names no effect both get the usual one.
    auto id = item ? item->getScript("itemGetEffectId", UsualEffect) : UsualEffect;
    auto path = formatText(QuestClearChain::ITEM_GET_ASSET_NAME, id);
    auto effect = co_await answer<Ref<AssetData>>(
        [&](auto tell) { AssetManager::loadAssetStorage(path, [tell](const Ref<AssetData>& data) { tell(data); }); });
    auto seed = effect ? effect->GetObject<GameObject>(formatText(QuestClearChain::ITEM_GET_EFFECT_NAME, id)) : nullptr;
    // The parent may have gone during the load, so it is tested again here.
    Ptr<GameObject> object = parent ? createObject(seed, parent) : nullptr;
    if (auto action = object ? object->get<QuestRewardItemAction>() : nullptr) {
        action->Setup(reward);
        co_await answer<Told>([&](auto tell) { action->Play(false, tell); });
    }
    if (object) destroy(object);
    // Comes last, after the object made from this asset was destroyed, and uses the same path as
    // the load.
    AssetManager::releaseAssetStorage(path);
}
static Task showCostume(Ref<ServantCostumeEntity> costume) {
    co_await answer<Told>(
        [&](auto tell) { CommonUI::Instance()->OpenCostumeReleaseEffect(true, costume->name, tell); });
}

Task showGifts(Ptr<GameObject> panel, List<Ref<GiftEntity>> gifts, Ref<GotCards> got, bool isFromBox) {
    Curtain curtain(panel);
    std::set<int64_t> shown; // cards: several gifts may have brought the same kind
    for (auto& gift : orEmpty(gifts)) {
        // Null for a gift that brought neither a servant nor a command code, or that has no match
        // in the reply; the branches by gift type below handle it then.
        auto card = got->cardOf(*gift);
        // cardOf() builds a new card for each call, so changing the number affects this show
        // alone.
        if (card && isFromBox) card->num = gift->num; // a present may hold several, shown as one
        // Tested before the other card branches, or such a guest would get the full card show
        // already now.
        if (card && isJoiningLater(*card)) {
            co_await tellJoining(card->userSvtId);
        } else if (card && isFromBox && Gift::IsServant(card->type) && !Gift::IsEventSvtJoin(card->type) &&
                   (!card->isDoGetEff() || !shown.insert(card->userSvtId).second)) {
            // Reached for a servant from the box without a get effect, or whose owned id is in the
            // set already. Two gifts of the same servant find the same card: the first is inserted
            // and goes on to the full show, the second fails to insert and lands here. The screen
            // isn't darkened for this.
            co_await answer<Told>([&](auto tell) {
                CommonUI::Instance()->OpenSecretTreasureDeviceForSvtGet(card->objectId, [tell](bool) { tell(); });
            });
            // Waits until the step before it has closed, so the two don't overlap.
            co_await answer<Told>([&](auto tell) {
                EventTutorialMaster::CheckTutorial(-1, EventTutorialMaster::OpenType::SVT_GET, tell,
                                                   {.qId = card->objectId});
            });
        } else if (card) {
            co_await curtain.fall();
            co_await showCard(panel, card);
        } else if (Gift::IsEquip(gift->type)) {
            co_await curtain.fall();
            co_await answer<Told>(
                [&](auto tell) { CommonUI::Instance()->OpenEquipGetEffect(true, rewardOf(*gift), tell); });
        } else if (Gift::IsCostumeRelease(gift->type)) {
            // The gift's id packs servant and costume together: 10020030 splits into servant
            // 100200 and costume 30.
            auto costume = table<ServantCostumeMaster>().getEntityFromId(gift->objectId / 100, gift->objectId % 100);
            // Skipped before the curtain falls, so that an unknown costume doesn't darken the
            // screen for nothing.
            if (!costume) continue;
            co_await curtain.fall();
            co_await showCostume(costume);
        } else if (gift->objectId == BalanceConfig::LvExceedItemId ||
                   gift->objectId == BalanceConfig::FriendShipExceedItemId) {
            // The ids above were compared without regard to the type, and a gift of another type
            // could carry the same number.
            if (!Gift::IsItem(gift->type) || isFromBox) continue;
            co_await curtain.fall();
            co_await showItem(panel, gift);
        }
    }
}
// With no cards the curtain never falls and the panel is merely hidden.
Task showCards(Ptr<GameObject> panel, Ref<GotCards> got) {
    Curtain curtain(panel);
    for (auto& card : got->all()) {
        co_await curtain.fall();
        co_await showCard(panel, card);
    }
}
}
